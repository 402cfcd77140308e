/*
 * Lists the offices of one kingdom on two tabs, good and bad, below the names of the kingdom and
 * its king. Show sets the kingdom and the first tab, and requests the kingdom's info if there is
 * none yet; RefreshLeft draws the head and RefreshRight the list, each on its own message. The
 * cells read the kingdom and the player from the panel through Shown(). If a player was given, a
 * tap on an office starts his appointment; otherwise it opens the office's details.
 */
#include "features/throne/hall/KingBattleOfficialPanel.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/Kingdom.h"
#include "features/throne/hall/KingBattleOfficialInfoPanel.h"
#include "player/PlayerInfo.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(KingBattleOfficialPanelItem)
REGISTER_COMPONENT(KingBattleOfficialPanel)

namespace {

KingBattleManager& Manager() {
  return KingBattleManager::instance();
}

}  // namespace

// ---- an office

void KingBattleOfficialPanelItem::Show(const ConfEventKingBattleOfficial::Item* const& office) {
  const KingdomOffices& offices = handleUI<KingBattleOfficialPanel>()->Shown();
  const pb::SimpleUserProfileResp* holder = KingBattleOfficialInfo::HolderOf(*office, offices.server);
  card->Init(*office, holder);
  // Lit only while a player is to be placed, on vacant offices too, but not on the one the viewer
  // holds himself: Appoint ignores a tap there.
  Red->SetActive(offices.player && !(holder && holder->uid() == PlayerInfo::Uid()));
}

void KingBattleOfficialPanelItem::ItemClick() {
  // m_index is used only once this test has passed.
  if (!IsIndexExit()) return;
  const auto* office = m_datas.At<const ConfEventKingBattleOfficial::Item*>(m_index);
  const KingdomOffices& offices = handleUI<KingBattleOfficialPanel>()->Shown();
  if (offices.player) return KingBattleOfficialInfo::Appoint(*office, *offices.player);
  UIManager::Open(KingdomOffice{.id = office->Id, .server = offices.server});
}

// ---- the panel

void KingBattleOfficialPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_KING_BATTLE_OFFICIAL_UPDATE}, &KingBattleOfficialPanel::RefreshRight);
  RefreshOn({MsgDef::MSG_KING_BATTLE_KINGDOM_UPDATE}, &KingBattleOfficialPanel::RefreshLeft);
  // The grid gets the address of loopData, so ShowTab refills the same vector and then only has to
  // reset the grid.
  LoopGrid->CreateScrollView<KingBattleOfficialPanelItem>(&loopData);
}

void KingBattleOfficialPanel::Show(const KingdomOffices& offices) {
  shown = offices;
  // Without a player the good offices come first; with one, he has to be in the viewer's alliance
  // for that. HasAlliance is needed because two players without an alliance could otherwise match
  // by their ids.
  const bool isFriend =
      !shown.player || (PlayerInfo::HasAlliance() && shown.player->aid() == PlayerInfo::AllianceId());
  curTab = isFriend ? KingBattleManager::GOOD_OFFICIAL : KingBattleManager::BAD_OFFICIAL;
  // Tabs count from 0 and office types from 1: tab 0 shows type 1, tab 1 shows type 2.
  tabs->InitTab({{Language::GetLang("king_office_good")}, {Language::GetLang("king_office_bad")}}, curTab - 1,
                [this](int tab) { ShowTab(tab + 1); });
  RefreshLeft();
  ShowTab(curTab);
  // Info that is already there isn't requested again; RefreshLeft has just drawn it.
  if (Manager().KingdomOf(shown.server).KingdomInfo) return;
  Manager().GetKingdomInfoRequest({this, [this] { RefreshLeft(); }}, shown.server);
}

void KingBattleOfficialPanel::RefreshLeft() {
  const auto& info = Manager().KingdomOf(shown.server).KingdomInfo;
  if (!info) return;
  const pb::SimpleUserProfileResp& king = info->kinginfo().kinginfo();
  // Server 0 has to be turned into the real number of the player's kingdom before it is shown.
  LabKingdomName->SetText(Text::Format(Language::GetLang("king_hall_panel_2"),
                                       KingBattleManager::GetKingdomName(info->name()),
                                       shown.server > 0 ? shown.server : PlayerInfo::Kingdom()));
  LabKingName->SetText(UiUtils::NameOf(king));
  GeneralImage->Init(king.head(), BaseDepth() + 1);
}

void KingBattleOfficialPanel::ShowTab(int tab) {
  curTab = tab;
  loopData.clear();
  for (const auto& office : ConfigLoader::Get<ConfEventKingBattleOfficial>().dict) {
    // Pointers into the config table, which therefore has to outlive the list.
    if (office.Type == curTab) loopData.push_back(&office);
  }
  LoopGrid->ResetToBegin();
}

// An update changes the holders but not which offices a tab has, so the rows are redrawn without
// refilling loopData.
void KingBattleOfficialPanel::RefreshRight() {
  LoopGrid->RefreshData();
}

void KingBattleOfficialPanel::BtnKingClick() {
  auto* king =
      ConfigLoader::Get<ConfEventKingBattleOfficial>().dict.First<&ConfEventKingBattleOfficial::Item::Type>(
          int{KingBattleManager::KING});
  // Does nothing while a player is to be placed: the king's own office isn't given away here.
  if (king && !shown.player) UIManager::Open(KingdomOffice{.id = king->Id, .server = shown.server});
}

void KingBattleOfficialPanel::BtnInfoClick() {
  ConfirmPanel::OpenConfirmPanel(nullptr, Language::GetLang("king_hall_panel_17"),
                                 Language::GetLang("king_hall_panel_35"));
}
