/*
 * Files the server's buffs under the effect they act on, and turns single buffs into texts for
 * panels. The login replaces the whole store; pushes merge into it through the same ParseBuffMsg
 * and then send MSG_BUFF_UPDATE. The static GetBuffContent methods work from ConfEffectBuff and
 * the values handed in, not from the player's own buffs.
 */
#include "player/UserBuff.h"

#include <cmath>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "proto/LoginMsg.pb.h"

REGISTER_COMPONENT(UserBuff)

namespace {

const ConfEffectBuff::Item* FindBuff(int id) {
  auto* buff = ConfigLoader::Row<ConfEffectBuff>(id);
  if (!buff) Log::Error(id, "不是buff");
  return buff;
}

bool IsNumber(const ConfEffectBuff::Item& buff) {
  return buff.ValueType == 1;
}

bool IsTime(const ConfEffectBuff::Item& buff) {
  return buff.Id == BuffDef::Buff_FREE_TIME || buff.Id == BuffDef::Buff_HELP_TIME;
}

std::string TimeOf(int seconds) {
  constexpr int kMinute = 60, kHour = 3600;
  // Whole minutes below an hour get the short text, so 300 gives 5 minutes; 90 and 3600 go to
  // GetTimeDesc.
  if (seconds >= kHour || seconds % kMinute != 0) return TimeUtils::GetTimeDesc(seconds);
  return Text::Format(Language::GetLang("time_minutes"), seconds / kMinute);
}

std::string NumberOf(const ConfEffectBuff::Item& buff, int64_t value) {
  if (IsTime(buff)) return TimeOf(static_cast<int>(value));
  if (IsNumber(buff)) return NumberUtils::GetNumberFormatComma(value);
  // ValueType is the amount that makes 100%, with 10000 in place of 0: a value of 250 is 2.5% for
  // type 0 and 25% for type 1000.
  double whole = buff.ValueType != 0 ? buff.ValueType : 10000;
  return Text::Number(static_cast<double>(value) * 100 / whole) + "%";
}

UserBuff::Content Describe(const ConfEffectBuff::Item& buff, std::string value, bool showSmallIcon) {
  return {std::string(showSmallIcon ? buff.Icon : buff.ItemIcon), Language::GetLang(buff.Name),
          std::move(value)};
}

}  // namespace

void UserBuff::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserBuff::OnRecvLogin);
  Listen(Packet(ProtoDef::PUSH_BUFF_MSG), &UserBuff::OnRecvBuffMsg);
  Listen(Packet(ProtoDef::PUSH_BUFF_LIST_MSG), &UserBuff::OnRecvBuffListMsg);
}

void UserBuff::OnRecvLogin(const Message& message) {
  buffValues.clear();
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!login) return;
  for (const pb::BuffMsg& buff : login->bufflist().bufflist()) ParseBuffMsg(buff);
}

void UserBuff::OnRecvBuffMsg(const Message& message) {
  ParseBuffMsg(GameBase::Packet::Read<pb::BuffMsg>(message));
  Dispatcher::Send(MsgDef::MSG_BUFF_UPDATE);
}

void UserBuff::OnRecvBuffListMsg(const Message& message) {
  auto list = GameBase::Packet::Read<pb::BuffList>(message);
  for (const pb::BuffMsg& buff : list.bufflist()) ParseBuffMsg(buff);
  Dispatcher::Send(MsgDef::MSG_BUFF_UPDATE);
}

void UserBuff::ParseBuffMsg(const pb::BuffMsg& buffMsg) {
  auto* buff = ConfigLoader::Row<ConfEffectBuff>(buffMsg.buffid());
  // Buffs of the same Type share one BuffValue, which is told the buff's id with its value. Ids
  // without a row are skipped here without a log.
  if (buff) buffValues[buff->Type].LoadData(buffMsg.buffid(), buffMsg.val());
}

const BuffValue& UserBuff::GetBuffValue(int type) const {
  // One shared value keeps the returned reference valid without adding an entry to the map.
  // References to found entries end when a login or ClearData empties it.
  static const BuffValue none;
  auto found = buffValues.find(type);
  return found == buffValues.end() ? none : found->second;
}

void UserBuff::GetBuffListRequest(const std::vector<BuffDef::OriginType>& types,
                                  Granted<pb::BuffList> action) {
  pb::MultiInt32Req request;
  for (BuffDef::OriginType type : types) request.add_params(static_cast<int>(type));
  Ask(this, ProtoDef::GET_BUFF_LIST_BY_TYPE, request, action);
}

UserBuff::Content UserBuff::GetBuffContent(int id, int64_t value, bool showPlus, bool showSmallIcon) {
  auto* buff = FindBuff(id);
  if (!buff) return {};
  // The sign comes from AddType alone, hence the abs below: -500 with a negative AddType shows one
  // minus, not two.
  std::string text = buff->AddType < 0 ? "-" : showPlus && buff->AddType > 0 ? "+" : "";
  return Describe(*buff, text + NumberOf(*buff, std::abs(value)), showSmallIcon);
}

UserBuff::Content UserBuff::GetBuffContent(int id, int64_t curValue, int64_t nextValue,
                                           const std::string& curColor, const std::string& addColor,
                                           bool showSmallIcon) {
  auto* buff = FindBuff(id);
  if (!buff) return {};
  const bool isLess = buff->AddType < 0;
  const int64_t delta = nextValue - curValue;
  // A current value of 0 gets no minus.
  std::string current = (isLess && curValue >= 1 ? "-" : "") + NumberOf(*buff, curValue);
  std::string added = NumberOf(*buff, delta);
  // A negative delta brings its own minus from NumberOf. Going from 500 to 750 with ValueType 0
  // and a positive AddType shows 5%, then +2.5%.
  if (delta >= 0) added.insert(0, isLess ? "-" : "+");
  // Comes after the signs, so that they are coloured too. If either colour is empty, both parts
  // stay plain.
  if (!curColor.empty() && !addColor.empty()) {
    current = Concat("[", curColor, "]", current, "[-]");
    added = Concat("[", addColor, "]", added, "[-]");
  }
  return Describe(*buff, current + " " + added, showSmallIcon);
}

bool UserBuff::IsValueBuff(int id) {
  auto* buff = FindBuff(id);
  return buff && IsNumber(*buff);
}
