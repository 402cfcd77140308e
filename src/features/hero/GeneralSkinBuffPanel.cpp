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
  auto open = [title, des, isBeside](const pb::BuffList& buffs) {
    UIManager::instance().OpenUI(UIConst::GeneralSkinBuffPanel, {title, des, buffs, isBeside});
  };
  UserBuff::instance().GetBuffListRequest(open, type);
}

void GeneralSkinBuffPanel::OnShow(const Args& args) {
  Popup->InitPopup(args[0].ToText(), [this] { CloseSelf(); });
  LabDes->SetText(args[1].ToText());
  // The ranger's own panel stays in view.
  if (args[3].ToBool()) Popup->Get<Widget>()->SetAnchor(Pivot::Right, {-16, 0});
  std::map<int, int64_t> totals;
  if (auto* buffs = args[2].As<pb::BuffList>()) {
    for (const pb::BuffMsg& buff : buffs->bufflist()) {
      if (buff.val() != 0) totals[buff.buffid()] += buff.val();
    }
  }
  Grid->Clear();
  for (auto [buff, value] : totals) Grid->AddItem<BuffCommon>(false)->Init(buff, value);
  Grid->Reposition();
  Have->Get<ScrollView>()->ResetPosition();
  Have->SetActive(!totals.empty());
  No->SetActive(totals.empty());
}
