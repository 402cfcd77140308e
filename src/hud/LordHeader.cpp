/*
 * Keeps the header in step with the player's state: messages redraw the lord and his energy, while
 * a change of power is counted through to the new number. The number reaches its label through
 * ShowPower, so the background's width follows along during the count. OnEnable and OnLanguage
 * kill a running count before they set the power, or its next step would write an older number
 * over theirs.
 */
#include "hud/LordHeader.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "features/hero/UserGeneral.h"
#include "player/UserEnergy.h"
#include "player/rewards/ResFly.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/Refresher.h"

REGISTER_COMPONENT(LordHeader)

namespace {

constexpr float kCountSeconds = 1.36f;

// Takes the length of the number without separators and allows 8 for every three digits. Up to 8
// digits get 260; 9 digits get 14 * 9 + 8 * 3 + 132 = 282.
int WidthFor(int64_t power) {
  const int digits = static_cast<int>(Concat(power).size());
  return digits <= 8 ? 260 : 14 * digits + 8 * (digits / 3) + 132;
}

}  // namespace

void LordHeader::OnStart() {
  Refresher::On(this, {MsgDef::MSG_USERGENERAL_UPDATE}, &LordHeader::ShowLord);
  Refresher::On(this, {MsgDef::MSG_ENERGY_UPDATE}, &LordHeader::ShowEnergy);
  Listen(MsgDef::MSG_POWER_UPDATE, &LordHeader::OnPowerChanged);
  Listen(MsgDef::MSG_LANGUAGE_CHANGE, &LordHeader::OnLanguage);
}

void LordHeader::OnEnable() {
  ShowLord();
  ShowEnergy();
  tweener.Kill();
  ShowPower(UserGeneral::instance().Power);
  ResFly::InTargetPool(ResFly::Power, LabPower->object);
}

void LordHeader::ShowLord() {
  const UserGeneral& lord = UserGeneral::instance();
  const pb::UserGeneralMsg& record = lord.UserGeneralMsg();
  LabLevel->SetText(Concat(record.level()));
  SliderExp->SetValue(lord.GetExpSlider());
  Photo->Init(record);
  // An expiry of 0 or 1 counts as not active. That only greys the icon; the level is written all
  // the same.
  const bool isActive = record.vipexpiretime() > 1;
  vipIcon->SetGrey(!isActive);
  vipLable->SetText(Concat("VIP ", record.viplevel()));
  VipNode->SetActive(UserGeneral::IsVipOpen());
}

void LordHeader::ShowEnergy() {
  const UserEnergy& energy = UserEnergy::instance();
  const int max = energy.GetMaxEnergy(UserEnergy::PVE);
  SliderEnergy->SetPart(energy.CurPveEnergy(), max);
}

void LordHeader::ShowPower(int64_t power) {
  LabPower->SetText(NumberUtils::GetNumberFormatComma(power));
  PowerBg->SetWidth(WidthFor(power));
}

// Each language groups digits in its own way.
void LordHeader::OnLanguage(const Message&) {
  tweener.Kill();
  ShowPower(UserGeneral::instance().Power);
}

void LordHeader::OnPowerChanged(const Message& message) {
  const int64_t power = UserGeneral::instance().Power;
  tweener.Kill();
  // No count is started while the header is hidden, since OnEnable sets the current power when it
  // comes back.
  if (!object->IsActive()) return;
  // The message carries the change and not the total: with a power of 1500 and a change of 200 it
  // counts from 1300 to 1500.
  tweener = Tween::Number<int64_t>(this, power - MsgDef::MSG_POWER_UPDATE.In(message), power, kCountSeconds,
                                   [this](int64_t n) { ShowPower(n); })
                .Play();
  powerUpdateEffect->Play();
}
