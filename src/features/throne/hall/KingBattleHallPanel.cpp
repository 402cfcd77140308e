/*
 * Shows the hall of one kingdom's king and leads from there to his skills, offices, chests and
 * settings. OpenUI fetches the kingdom's record first and opens the panel when it has come;
 * Refresh then fills the labels from the manager and runs again on each of the events named in
 * OnCreate. The panel keeps only the server's number and the list of skills, so what it shows of
 * the king is always read from the manager. The buttons for offices and chests likewise ask for
 * their data before they open the next panel.
 */
#include "features/throne/hall/KingBattleHallPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/Kingdom.h"
#include "features/throne/hall/KingBattleAllocationBoxPanel.h"
#include "features/throne/hall/KingBattleOfficialPanel.h"
#include "features/throne/hall/KingBattleUseSkillPanel.h"
#include "features/throne/reign/KingBattleHistoryPanel.h"
#include "hud/HudEntry.h"
#include "player/PlayerInfo.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/Travel.h"
#include "world/WorldMapDef.h"

REGISTER_COMPONENT(KingBattleHallPanelItem)
REGISTER_COMPONENT(KingBattleHallPanel)

namespace {

KingBattleManager& Manager() {
  return KingBattleManager::instance();
}

// The kingdom is read when the button is clicked, not when this constant is built at the start of
// the program.
const HudEntry hall{{.name = "BtnHall",
                     .place = HudPlace::Map,
                     .order = 60,
                     .icon = "crown",
                     .caption = "king_hall_panel_1",
                     .open = [] { KingBattleHallPanel::OpenUI(PlayerInfo::Kingdom()); },
                     .isShown = [] { return Manager().IsKing(); },
                     .changedBy = {MsgDef::MSG_KINGACTINFO_UPDATE}}};

}  // namespace

// ---- skills

void KingBattleHallPanelItem::Show(const ConfEventKingBattleSkill::Item* const& skill) {
  Icon->SetSprite(std::string(skill->Icon));
  LabName->SetText(Language::GetLang(skill->Name));
  LabDes->SetText(KingBattleManager::GetSkillDes(skill->Id));
}

// In every hall they are those of the player's own kingdom, of which he may not know yet.
void KingBattleHallPanelItem::BtnClick() {
  if (!IsIndexExit()) return;
  // The id is copied now, because the item may show another skill by the time a reply comes.
  auto open = [id = m_datas.At<const ConfEventKingBattleSkill::Item*>(m_index)->Id] {
    UIManager::Open(KingdomSkillUse{id});
  };
  // Opens at once if the record is there; otherwise the same function runs after the reply has
  // stored it.
  if (Manager().KingdomOf().KingdomInfo) return open();
  Manager().GetKingdomInfoRequest({this, open}, 0);
}

// ---- the hall

void KingBattleHallPanel::OpenUI(int server) {
  // The manager is the request's owner, since there is no panel yet to own it.
  Manager().GetKingdomInfoRequest({&Manager(), [server] { UIManager::Open(KingdomHall{server}); }}, server);
}

void KingBattleHallPanel::OnCreate() {
  RefreshOn(
      {MsgDef::MSG_KING_BATTLE_KINGDOM_UPDATE, MsgDef::MSG_KING_PUSH_MONEY, MsgDef::MSG_KINGACTINFO_UPDATE},
      &KingBattleHallPanel::Refresh);
  for (const auto& skill : ConfigLoader::Get<ConfEventKingBattleSkill>().dict) loopData.push_back(&skill);
  // By Order, then by Id, so that skills with the same Order keep a fixed sequence.
  std::ranges::sort(loopData, {}, [](auto* skill) { return std::pair(skill->Order, skill->Id); });
  LoopGrid->CreateScrollView<KingBattleHallPanelItem>(&loopData);
}

void KingBattleHallPanel::Show(const KingdomHall& shown) {
  // Must be set before Refresh, which looks up the kingdom by it.
  serverId = shown.server;
  Refresh();
}

// Compares with the real number, so a serverId of 0 doesn't count as the own kingdom here, unlike
// in KingdomOf. Pass OpenUI the real one, as the hall's button does.
bool KingBattleHallPanel::IsOwnKing() const {
  return serverId == PlayerInfo::Kingdom() && KingBattleManager::IsMeKing();
}

void KingBattleHallPanel::Refresh() {
  const auto& info = Manager().KingdomOf(serverId).KingdomInfo;
  if (!info) return;  // a new login asks for it again
  const pb::SimpleUserProfileResp& king = info->kinginfo().kinginfo();
  IconCountry->SetSprite(KingBattleManager::GetKindomFlagIcon(info->flag()));
  LabCountry->SetText(Text::Format(Language::GetLang("king_hall_panel_2"),
                                   KingBattleManager::GetKingdomName(info->name()), serverId));
  IconKing->Init(king);
  LabKing->SetText(Text::Format(Language::GetLang("king_hall_panel_3"), UiUtils::NameOf(king)));
  LabNotice->SetText(info->notice());
  LabKingdomCoin->SetText(NumberUtils::GetNumberFormatComma(info->kingdomcoin()));
  // Set anew at each refresh, so the king's parts come and go when his office changes while the
  // hall is open.
  for (SceneObject* part : TypeKingYes) part->SetActive(IsOwnKing());
}

void KingBattleHallPanel::BtnInfoClick() {
  ConfirmPanel::OpenConfirmPanel(nullptr, RewardIds::GetResourceNameByType(RewardIds::KINGDOM_COIN),
                                 Language::GetLang("king_hall_panel_9"));
}

void KingBattleHallPanel::BtnNoticeClick() {
  // Visitors and players who aren't king get no reaction from the notice.
  if (IsOwnKing()) UIManager::instance().OpenUI(UIConst::KingBattleNoticePanel);
}

void KingBattleHallPanel::BtnSkillRecordClick() {
  Manager().SendGetSkillHistoryList(
      {this, [](const pb::KingdomSkillHistoryResp& history) { UIManager::Open(ReignHistory(history)); }}, 0);
}

void KingBattleHallPanel::BtnOfficialClick() {
  // The offices are stored before the callback opens their panel. The request is made for the
  // hall's kingdom, not the player's own.
  Manager().GetOfficialInfoRequest({this, [this] { UIManager::Open(KingdomOffices{.server = serverId}); }},
                                   serverId);
}

void KingBattleHallPanel::BtnSettingClick() {
  UIManager::instance().OpenUI(UIConst::KingBattleSettingPanel);
}

void KingBattleHallPanel::BtnGiftClick() {
  // The allocation panel counts the chests left from these lists, so they have to come first. Kind
  // stays at its default, BigKing, and no player is chosen yet.
  Manager().SendGetBoxInfo({this, [this] { UIManager::Open(KingdomBoxes{.server = serverId}); }}, serverId);
}

void KingBattleHallPanel::BtnJumpClick() {
  constexpr Vector2Int kThrone = WorldMapDef::WorldThronePos;
  UIManager::instance().ClearPopUI();
  // The target is the tile next to the throne's position, one less in x.
  Travel::ToTile(kThrone.x - 1, kThrone.y);
}
