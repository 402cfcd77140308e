/*
 * Shows a pushed battle notice as a banner that slides in from the upper edge, stays a while and
 * leaves. BattleMessageModel listens for the packet and opens the notice; Show then picks title,
 * icon, sound and text from kKinds by its type. Hide sends the banner away early, and OpenMail
 * leads to the report when the notice has one.
 */
#include "features/mail/BattleMessagePanel.h"

#include "core/AudioManager.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/mail/UserMail.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "ui/PlayerText.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BattleMessagePanel)
REGISTER_COMPONENT(BattleMessageModel)

namespace {

using Notice = pb::BattleMessage;

// Named arrays, because Show tells victory from defeat by comparing the addresses of these titles.
// A row of kKinds with its own literal of the same text might not be recognised.
constexpr char kWon[] = "battlemessage_v", kLost[] = "battlemessage_d";
constexpr char kBattle[] = "ic_tishitubiao_zhandou", kHunt[] = "ic_tishitubiao_daguai",
               kCamp[] = "ic_tishitubiao_manzuyingdi", kHome[] = "ic_tishitubiao_huijia";

struct Kind {
  Notice::Type type;
  const char *title, *icon, *description;
};
constexpr Kind kKinds[] = {
    {Notice::PVP_WIN, kWon, kBattle, "battlemessage_pvp_v"},
    {Notice::PVP_LOSE, kLost, kBattle, "battlemessage_pvp_d"},
    {Notice::PVP_RALLY_WIN, kWon, kBattle, "battlemessage_pvp_a_v"},
    {Notice::PVP_RALLY_LOSE, kLost, kBattle, "battlemessage_pvp_a_d"},
    {Notice::PVE_WIN, kWon, kHunt, "battlemessage_pve_v"},
    {Notice::PVE_LOSE, kLost, kHunt, "battlemessage_pve_d"},
    {Notice::PVE_RALLY_BOSS_WIN, kWon, kCamp, "battlemessage_pve_m_v"},
    {Notice::PVE_RALLY_BOSS_LOSE, kLost, kCamp, "battlemessage_pve_m_d"},
    {Notice::ARRIVE_HOME, "battlemessage_home_tittle", kHome, "battlemessage_home"},
    {Notice::RALLY_MARCH_START, "battlemessage_start_tittle", kCamp, "battlemessage_start_des"},
    {Notice::RALLY_MARCH_CANCEL, "battlemessage_cancel_tittle", kCamp, "battlemessage_cancel_des"},
};

constexpr float kOut = 70, kIn = -70;  // below the upper edge of the screen
constexpr float kSlides = 0.6f, kStays = 3;

}  // namespace

void BattleMessageModel::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_BATTLEMESSAGE), &BattleMessageModel::OnNotice);
}

void BattleMessageModel::OnNotice(const Message& message) {
  UIManager::Open(BattleNotice{GameBase::Packet::Read<Notice>(message)});
}

void BattleMessagePanel::Show(const BattleNotice& notice) {
  mBattleMessage = notice.message;
  // A banner still on its way has to be stopped first, or the end of its sequence would close the
  // panel under the new notice.
  mSequence.Kill();
  battleTr->SetLocalPosition({0, kOut, 0});
  // Slides in for 0.6 seconds, waits 3 and slides out for 0.6, so the panel closes itself after
  // about 4.2 seconds.
  mSequence =
      Sequence()
          .Append(Tween::MoveLocalAxis(battleTr, Tween::Y, kIn, kSlides))
          .Append(Tween::MoveLocalAxis(battleTr, Tween::Y, kOut, kSlides).Delay(kStays).OnComplete([this] {
            CloseSelf();
          }))
          .Play();
  btn_mail->SetActive(mBattleMessage.mailid() > 0);
  auto kind = std::ranges::find(kKinds, mBattleMessage.type(), &Kind::type);
  // A type without a row gets an empty text and no sound, while the slide already started goes on.
  if (kind == std::end(kKinds)) return des->SetText("");
  const bool isWon = kind->title == kWon, isLost = kind->title == kLost;
  // Coming home and the start or cancelling of a rally are neither won nor lost, so they play no
  // sound.
  if (isWon || isLost) {
    AudioManager::instance().PlayEffect(isWon ? AudioManager::battle_won : AudioManager::battle_lost);
  }
  tittle->SetText(Language::GetLang(kind->title));
  tittle->SetColor(isLost ? Theme::kWarning : Theme::kGood);
  icon->SetSprite(kind->icon);
  des->SetText(Description(kind->description));
}

std::string BattleMessagePanel::Description(std::string_view key) const {
  std::vector<std::string> values;
  for (const pb::StringPairMsg& value : mBattleMessage.params()) {
    // A value of "L" marks the key as the name of a text to be looked up in the player's language;
    // otherwise the key itself is what gets shown. The order of the params is the order of the
    // places in the format.
    values.push_back(value.value() == "L" ? Language::GetLang(value.key()) : AsWritten(value.key()));
  }
  return Text::Format(Language::GetLang(key), std::vector<Text::Argument>(values.begin(), values.end()));
}

void BattleMessagePanel::Hide() {
  // Ends the running sequence so that two tweens don't move the banner at once. The new one starts
  // from wherever the banner is now.
  mSequence.Kill();
  mSequence =
      Tween::MoveLocalAxis(battleTr, Tween::Y, kOut, kSlides).OnComplete([this] { CloseSelf(); }).Play();
}

void BattleMessagePanel::OpenMail() {
  if (mBattleMessage.mailid() > 0) {
    UserMail::instance().OpenMailPanel(mBattleMessage.mailid(), mBattleMessage.mailtype());
  }
}
