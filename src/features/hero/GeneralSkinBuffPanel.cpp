/*
 * Requests the buffs of the given origins and opens the panel when the list arrives, with one row
 * for each buff id.
 */
#include "features/hero/GeneralSkinBuffPanel.h"

#include <map>

#include "engine/widgets/ScrollView.h"
#include "player/UserBuff.h"
#include "player/widgets/BuffCommon.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GeneralSkinBuffPanel)

void GeneralSkinBuffPanel::OpenUI(const std::string& title, const std::string& des,
                                  const std::vector<BuffDef::OriginType>& type) {
  const bool isBeside = !type.empty() && type[0] == BuffDef::OriginType::RANGER;
  // Holds copies, because title and des are references that may no longer be valid when the answer
  // comes.
  auto open = [title, des, isBeside](const pb::BuffList& buffs) {
    UIManager::Open(BuffsOfKind{title, des, buffs, isBeside});
  };
  UserBuff& buffs = UserBuff::instance();
  buffs.GetBuffListRequest(type, {&buffs, open});
}

void GeneralSkinBuffPanel::Show(const BuffsOfKind& gains) {
  Popup->SetTitle(gains.title);
  LabDes->SetText(gains.description);
  LabDes->SetActive(gains.description != gains.title);
  if (gains.isBeside) Popup->Get<Widget>()->SetAnchor(Pivot::Right, {-16, 0});
  // Adds up the values of the same id: 10 and 15 make one row of 25. Zeros are left out, so a list
  // of nothing but zeros shows No instead of empty gains. The map also sorts the rows by id.
  std::map<int, int64_t> totals;
  for (const pb::BuffMsg& buff : gains.buffs.bufflist()) {
    if (buff.val() != 0) totals[buff.buffid()] += buff.val();
  }
  Grid->Clear();
  for (auto [buff, value] : totals) Grid->AddItem<BuffCommon>(false)->Init(buff, value);
  Grid->Reposition();
  Have->Get<ScrollView>()->ResetPosition();
  Have->SetActive(!totals.empty());
  No->SetActive(totals.empty());
}
