/*
 * Draws an office as a card and answers questions about it from the records that KingBattleManager
 * keeps for a kingdom. RecordOf is the base: HolderOf reads the player from its result and
 * IsLocked the time. Appoint works on the player's own kingdom (server 0), runs its checks through
 * these and asks for confirmation before a request goes out.
 */
#include "features/throne/hall/KingBattleOfficialInfo.h"

#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/Kingdom.h"
#include "player/PlayerInfo.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/PlayerText.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(KingBattleOfficialInfo)

void KingBattleOfficialInfo::Init(const Office& office, const pb::SimpleUserProfileResp* holder) {
  Bg->SetSprite(office.Type == KingBattleManager::BAD_OFFICIAL ? "official_bad" : "official_good");
  LabOfficial->SetText(Language::GetLang(office.Name));
  Have->SetActive(holder != nullptr);
  No->SetActive(!holder);
  if (!holder) return Icon->SetSprite(std::string(office.Icon));
  photo->Init(*holder);
  LabName->SetText(UiUtils::NameOf(*holder));
}

// An office without a record gets the shared default instance, which has no player and a time of
// 0, so callers need no null check.
const pb::KingdomOfficial& KingBattleOfficialInfo::RecordOf(const Office& office, int server) {
  auto* record = KingBattleManager::instance().KingdomOf(server).KingdomOfficialInfo.TryGetValue(office.Id);
  return record ? *record : pb::KingdomOfficial::default_instance();
}

const pb::SimpleUserProfileResp* KingBattleOfficialInfo::HolderOf(const Office& office, int server) {
  const pb::KingdomOfficial& record = RecordOf(office, server);
  return record.has_player() ? &record.player() : nullptr;
}

// With a record time of 1000, a server time of 940 leaves 60 seconds; at 1000 the office is still
// locked, from 1001 it is free.
bool KingBattleOfficialInfo::IsLocked(const Office& office) {
  const int left = RecordOf(office, 0).time() - TimeUtils::ServerTime();
  if (left >= 0) UIManager::Tell("king_hall_panel_22", TimeUtils::GetDDHHMMSS(left));
  return left >= 0;
}

void KingBattleOfficialInfo::Appoint(const Office& office, const pb::SimpleUserProfileResp& player) {
  KingBattleManager& manager = KingBattleManager::instance();
  const pb::SimpleUserProfileResp* holder = HolderOf(office, 0);
  // The player's own office isn't given away: the tap ends here without a tip.
  if (holder && holder->uid() == PlayerInfo::Uid()) return;
  if (manager.KingdomOf().GetOfficialByUser(player.uid()) > 0) return UIManager::Tell("king_hall_panel_28");
  if (IsLocked(office)) return;
  const std::string title = Language::GetLang(office.Name);
  const std::string question =
      holder
          ? Text::Format(Language::GetLang("king_hall_panel_26"), AsWritten(UiUtils::NameOf(*holder)), title,
                         AsWritten(UiUtils::NameOf(player)))
          : Text::Format(Language::GetLang("king_hall_panel_25"), title, AsWritten(UiUtils::NameOf(player)));
  // The answer comes later, when both references may be gone, so the callback keeps copies of the
  // two ids.
  ConfirmPanel::OpenConfirmPanel(
      [id = office.Id, uid = player.uid()] {
        KingBattleManager::instance().AppointOfficialRequest(id, uid, {});
      },
      Language::GetLang("king_hall_panel_17"), question);
}
