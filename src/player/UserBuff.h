// The player's buffs: every bonus from buildings, research, equipment, the alliance and the rest. Changes are
// told by "MSG_BUFF_UPDATE".
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "core/Singleton.h"
#include "net/Granted.h"
#include "player/BuffDef.h"
#include "player/BuffValue.h"

namespace pb {
class BuffList;
class BuffMsg;
}  // namespace pb

class UserBuff : public BaseGameSingleton<UserBuff> {
  COMPONENT(UserBuff, BaseGameSingleton<UserBuff>)
 public:
  // Of an effect that the player has no buff of, all is 0.
  const BuffValue& GetBuffValue(int type) const;

  // Asks for the buffs that come from these sources.
  void GetBuffListRequest(const std::vector<BuffDef::OriginType>& types, Granted<pb::BuffList> action);

  // How a panel shows a buff. The texts are empty for an id that is no buff.
  struct Content {
    std::string icon, name, value;
  };
  static Content GetBuffContent(int id, int64_t value, bool showPlus = false, bool showSmallIcon = false);
  // With what the next level adds. The colours, such as "6fca4b", may be empty.
  static Content GetBuffContent(int id, int64_t curValue, int64_t nextValue, const std::string& curColor,
                                const std::string& addColor, bool showSmallIcon = false);
  // Whether it is a plain number and not a rate.
  static bool IsValueBuff(int id);

 protected:
  void OnStart() override;
  void ClearData() override { buffValues.clear(); }

 private:
  void OnRecvLogin(const Message& message);
  void OnRecvBuffMsg(const Message& message);
  void OnRecvBuffListMsg(const Message& message);
  void ParseBuffMsg(const pb::BuffMsg& buffMsg);

  std::unordered_map<int, BuffValue> buffValues;  // by effect
};
