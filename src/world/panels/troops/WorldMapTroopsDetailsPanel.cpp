/*
 * Shows the troops of a march, or the reinforcements of a user, depending on whether param holds a
 * march id. For a march it takes two steps: Show asks for the rally march, and only the matching
 * reply makes OnRallyMarch ask for the report. For a user the report is asked for at once. Both
 * ways end in the callback that ShowAnswer builds, and the handlers compare what arrives with
 * param to tell whether it still concerns this panel.
 */
#include "world/panels/troops/WorldMapTroopsDetailsPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "proto/Report.pb.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(WorldMapTroopsDetailsPanel)

void WorldMapTroopsDetailsPanel::OnCreate() {
  Listen(MsgDef::MSG_RALLY_MARCH_REQ, &WorldMapTroopsDetailsPanel::OnRallyMarch);
  for (auto event : {MsgDef::MSG_SERVER_PUSH_MARCH, MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH}) {
    Listen(event, &WorldMapTroopsDetailsPanel::OnMarch);
  }
}

void WorldMapTroopsDetailsPanel::Show(const MarchArmyDetailParam& asked) {
  param = asked;
  // All three stay hidden until the report is in, so nothing from an earlier target is seen
  // meanwhile.
  players->SetActive(false);
  total->SetActive(false);
  none->SetActive(false);
  const bool isMarch = param.marchId != 0;
  popup->SetTitle(Language::GetLang(isMarch ? "troops_detail_title2" : "troops_detail_title1"));
  isMarch ? WorldMap::instance().SendRallyMarchReq(param.marchId, 0)
          : WorldMap::instance().SendScoutReinforce(param.userUid, param.inCity, ShowAnswer());
}

// It is still under way.
void WorldMapTroopsDetailsPanel::OnRallyMarch(const Message& message) {
  auto* march = MsgDef::MSG_RALLY_MARCH_REQ.In(message);
  // The check for 0 keeps a panel that was opened for a user out of the march's second step.
  if (!march || param.marchId == 0 || march->marchid() != param.marchId) return;
  WorldMap::instance().SendScoutRally(param.marchId, ShowAnswer());
}

Granted<pb::ScoutReprot> WorldMapTroopsDetailsPanel::ShowAnswer() {
  // Keeps a copy of param as it was when asking, so a late answer is dropped if Show has since
  // been called for another march or user.
  auto show = [this, asked = param](const pb::ScoutReprot& report) {
    if (param.marchId != asked.marchId || param.userUid != asked.userUid) return;
    std::vector<RallyUIItem> rows;
    for (const pb::ScoutReprotPlayerInfo& player : report.playerinfos()) {
      // An entry without army, heroes and march has nothing to show. If all entries are like that,
      // the list counts as empty even though the report names players.
      if (!player.has_armyinfo() && player.heroinfos().empty() && !player.has_march()) continue;
      rows.push_back(RallyUIItem::Troops(std::make_shared<const pb::ScoutReprotPlayerInfo>(player)));
    }
    none->SetActive(rows.empty());
    // With a single row the sum would only repeat it, so it takes two rows to show the total.
    total->SetActive(rows.size() > 1);
    total->SetText(Concat(Language::GetLang("mail_pvp_total_num"), " ",
                          NumberUtils::GetNumberFormatComma(report.alltotalnum()),
                          report.allbelike() ? "+" : ""));
    players->SetActive(true);
    players->CompareWith(report);
    players->Show(std::move(rows));
  };
  return {this, show};
}

// What was told no longer holds once the troops have arrived or turned back.
void WorldMapTroopsDetailsPanel::OnMarch(const Message& message) {
  auto* march = MsgDef::MSG_SERVER_PUSH_MARCH.In(message);
  if (!march || param.marchId == 0 || march->marchid() != param.marchId) return;
  // Compares by the order of the enum's values: whatever lies from ARRIVED up to ENCAMPING closes
  // the panel.
  if (march->marchstate() >= pb::WorldMarchResp::ARRIVED &&
      march->marchstate() <= pb::WorldMarchResp::ENCAMPING) {
    CloseSelf();
  }
}
