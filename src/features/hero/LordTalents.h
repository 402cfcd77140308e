// What the lord has learnt: levels of talents on one of two pages, and the skills that some of them unlock.
// A part of UserGeneral.
//
// Talents are told apart by their line (ConfPlayerTalent.Type), of which each row is one level.
// "MSG_GENERAL_TALENT_UPDATE" carries their levels, "MSG_USERSKILL_UPDATE" follows it and each change of a
// skill.
#pragma once

#include <vector>

#include "data/tables/PlayerTables.h"
#include "engine/values/OrderedMap.h"
#include "net/Packet.h"

namespace google::protobuf {
template<class T>
class RepeatedPtrField;
}
namespace pb {
class GeneralTalentList;
class GeneralTalentMsg;
class LoginResponseMsg;
class UserSkillMsg;
}  // namespace pb

class LordTalents {
 public:
  LordTalents();
  virtual ~LordTalents();

  sintint Talents;  // the level of each line on the current page
  int CurTalentIndex = 0;
  // As the server told of them: when each was used, and until when it works.
  const OrderedMap<int, std::shared_ptr<const pb::UserSkillMsg>>& MySkills() const { return mySkills; }

  int CurTalentPoint() const;  // not spent yet
  int GetTalentLevelByType(int talentGroup) const { return Talents.ValueOr(talentGroup, 0); }
  static const std::vector<const ConfPlayerTalent::Item*>& GetByTag(int talentTag);
  static const std::vector<const ConfPlayerTalent::Item*>& GetByType(int talentType);
  // The levels of a line in their order, and the one to learn next, or the last.
  struct Line {
    std::vector<const ConfPlayerTalent::Item*> items;
    const ConfPlayerTalent::Item* curItem = nullptr;
  };
  Line GetDatasByTalentType(int talentType) const;
  bool CanDrawPreLine(const ConfPlayerTalent::Item& curItem) const;  // it may be learnt
  bool CanDrawLineEffect(const ConfPlayerTalent::Item& curItem) const;
  std::vector<const ConfPlayerSkill::Item*> MySkill() const;  // those that may be used
  bool IsActive(const ConfPlayerSkill::Item& skill) const;
  // The first talent that brings the skill, or none.
  static const ConfPlayerTalent::Item* TalentOf(const ConfPlayerSkill::Item& skill);

  void ActiveTalent(int groupID, int level);
  void ExchangeTalent(int indexID);
  void ResetTalent(int itemID, bool im);  // with gold or for nothing instead of an item
  void UseSkill(int skillID);

 protected:
  virtual int Level() const = 0;  // the lord's
  void TakeLogin(const pb::LoginResponseMsg& login);
  // The server's packets about talents and skills.
  static const std::vector<int>& Packets();
  void Take(const GameBase::Packet& packet);

 private:
  void TakeSkill(const pb::UserSkillMsg& skill);
  void SetTalentValues(const google::protobuf::RepeatedPtrField<pb::GeneralTalentMsg>& list);

  OrderedMap<int, std::shared_ptr<const pb::UserSkillMsg>> mySkills;
};
