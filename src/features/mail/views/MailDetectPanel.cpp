/*
 * Fills the view of a scout's report from dBReportFight, which Init has to set before Show runs.
 * Show hands the place to MailDetectMain, lists what is stored there, then makes a row for each
 * player of whom something is known. Last it settles whether the part for an empty place or the
 * one for an unknown player appears. Both IsKnown and the number of playerinfos steer this, so a
 * change to either touches the rows and those parts alike.
 */
#include "features/mail/views/MailDetectPanel.h"

#include "core/text/NameAndLevel.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/RewardIds.h"
#include "data/tables/WorldTables.h"
#include "engine/scene/Layout.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/mail/battle/MailPvPPanel.h"
#include "proto/Report.pb.h"
#include "ui/PlayerText.h"
#include "ui/UiUtils.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/troops/MailDetectPlayerDetail.h"

REGISTER_COMPONENT(MailDetectMain)
REGISTER_COMPONENT(MailDetectPanel)

namespace {

using Point = pb::WorldPointMsg;

// One of the three is enough: an army, heroes or a march. The heroes are a list, so their number
// is asked for and not their presence.
bool IsKnown(const pb::ScoutReprotPlayerInfo& player) {
  return player.has_armyinfo() || player.heroinfos_size() > 0 || player.has_march();
}

}  // namespace

// ---- the place

void MailDetectMain::SetData(const pb::ScoutReprot& report) {
  const pb::ScoutReprotOtherMessage& seen = report.othermessage();
  ShowPlace(report);
  uiPoint->Show(seen.point().x(), seen.point().y());
  // A city value of 0 hides the defence, and two lines further the fire as well, whatever its end
  // time. The labels are filled all the same, hidden or not.
  uiDefendGO->SetActive(seen.cityvalue() >= 1);
  uiDefendValue->SetText(Text::Format(Language::GetLang("mail_detect_defensevalue_value"),
                                      NumberUtils::GetNumberFormatComma(seen.cityvalue()),
                                      NumberUtils::GetNumberFormatComma(seen.citymaxvalue())));
  uiDefendSlider->SetPart(seen.cityvalue(), seen.citymaxvalue());
  uiBurningGO->SetActive(seen.cityvalue() >= 1 && seen.fireendtime() >= 1);
  uiBurningspeed->SetText(
      Text::Format(Language::GetLang("mail_detect_burningspeed_value"), seen.firespeed()));
  uiBurningtime->SetText(TimeUtils::GetDDHHMMSS(seen.fireendtime()));
}

// Goes by the kind of place, and for fields and camps by whether somebody holds them. The branch
// for a holder has to stand before those two, which are then reached only when nobody is there.
void MailDetectMain::ShowPlace(const pb::ScoutReprot& report) {
  const pb::ScoutReprotOtherMessage& seen = report.othermessage();
  const int x = seen.point().x(), y = seen.point().y(), type = report.pointtype();
  // Only these three kinds can show a player's photo. For the others isHeld stays false, even if
  // playerinfos has entries.
  const bool isPlayers = type == Point::PLAYER_CITY || type == Point::ENCAMPMENT || type == Point::RESOURCE;
  const bool isHeld = isPlayers && report.playerinfos_size() > 0;
  photo->SetActive(isHeld);
  otherIcon->SetActive(!isHeld);
  // Emptied first, since a type that no branch below knows would otherwise leave the former name
  // standing.
  uiPlayerName->SetText("");
  if (type == Point::ALLIANCE_TOWER || type == Point::ALLIANCE_FLAG) {
    otherIcon->InitAllianceBuildingIcon(seen.targetitemid());
    uiPlayerName->SetText(Language::GetLang(type == Point::ALLIANCE_TOWER ? "alliance_fort_name"
                                                                          : "alliance_btn_alliance_flag"));
  } else if (type == Point::DARKNESS || type == Point::THRONE) {
    type == Point::THRONE ? otherIcon->InitKingBattle() : otherIcon->InitWorldBuildingIcon(x, y);
    uiPlayerName->SetText(WorldMapMarch::GetWorldPointName_WorldBuilding(x, y));
  } else if (isHeld) {
    // The first in the list counts as the holder; isHeld has made sure that there is one.
    const pb::SimpleUserProfileResp& owner = report.playerinfos(0).userprofile();
    photo->Init(owner);
    uiPlayerName->SetText(NameAndLevel(AsWritten(owner.name()), owner.level()));
  } else if (type == Point::RESOURCE) {  // whoever gathered there has left
    auto* field = ConfigLoader::Row<ConfMapResource>(seen.targetitemid());
    // The icons are numbered from 1, beginning with food: a Resource equal to FOOD gives 1, and
    // FOOD + 2 gives 3. A field that the table lacks gets a sign and a general title.
    field ? otherIcon->InitResIcon(field->Resource - RewardIds::FOOD + 1) : otherIcon->InitSign("gather");
    uiPlayerName->SetText(field ? Language::GetLang(field->Name) : Language::GetLang("worldmap_res_title"));
  } else if (type == Point::ENCAMPMENT) {
    otherIcon->InitSign("tent");
    uiPlayerName->SetText(Language::GetLang("worldmap_info_camp_level"));
  }
}

// ---- the whole report

void MailDetectPanel::Show() {
  const pb::ScoutReprot& report = dBReportFight->scoutreprot();
  main->SetData(report);
  ShowStores(report.othermessage());
  ShowPlayers(report);
  emptyTroops->SetActive(report.playerinfos().empty());
  // For a single player of level 1 or more of whom nothing is known. ShowPlayers makes no row for
  // him, and emptyTroops stays hidden because the list isn't empty.
  bottom->SetActive(report.playerinfos_size() == 1 && !IsKnown(report.playerinfos(0)) &&
                    report.playerinfos(0).userprofile().level() >= 1);
}

void MailDetectPanel::ShowStores(const pb::ScoutReprotOtherMessage& seen) {
  const pb::UserResourceMsg& stores = seen.rewardallreadyget();
  // Without the message its getter gives a default one with all amounts 0, so the loop below adds
  // nothing and the old items are still cleared.
  resources->SetActive(seen.has_rewardallreadyget());
  resources->Clear();
  for (auto [id, amount] : {std::pair(RewardIds::FOOD, stores.food()),
                            {RewardIds::WOOD, stores.wood()},
                            {RewardIds::STONE, stores.stone()},
                            {RewardIds::ORE, stores.ore()}}) {
    if (amount != 0) {
      resources->AddItem<MailPvPResourceItem>(false)->Init(id, NumberUtils::GetNumberFormatKMBT(amount));
    }
  }
  resources->Reposition();
}

void MailDetectPanel::ShowPlayers(const pb::ScoutReprot& report) {
  // A total is shown from two players on. The plus is added when the report sets allbelike.
  uiTotalForce->SetActive(report.playerinfos_size() >= 2);
  uiTotalForce->SetText(Concat(Language::GetLang("mail_pvp_total_num"), ' ',
                               NumberUtils::GetNumberFormatComma(report.alltotalnum()),
                               report.allbelike() ? "+" : ""));
  // Copied once and shared by all rows, so that none of them depends on this call still running.
  const auto self = std::make_shared<const pb::ScoutReprotPlayerInfo>(report.selfplayerinfo());
  UiUtils::Clear(players);
  for (const pb::ScoutReprotPlayerInfo& player : report.playerinfos()) {
    if (!IsKnown(player)) continue;
    SceneObject* row = Layout::Create("MailDetectPlayerDetail", players);
    Widget::ArrangePending();  // its width decides how much stands in a line
    // The braces make a pointer to this player that shares ownership of the whole report. Nothing
    // is copied, and the report lives as long as a row holds on to it.
    row->Get<MailDetectPlayerDetail>()->SetData({dBReportFight, &player}, self, true);
  }
}

void MailDetectPanel::OnClickPlayerDetail() {
  const auto& seen = dBReportFight->scoutreprot().playerinfos();
  // With several players it would be open whose details are meant, so the tap does something only
  // for exactly one.
  if (seen.size() == 1) UserGeneral::instance().GeneralOtherViewRequest(seen[0].userprofile().uid());
}
