// The player's ranger: level, stars, skills and equipment, and the requests that change them.
//
//   RangerManager::instance().RangerMainInfoRequest({this, [this] { Open(); }});
//
// The server tells of the ranger only when it is asked, so whoever opens a panel about the ranger asks first.
//
// "MSG_RANGER_NAME_UPDATE", "MSG_RANGER_EXP_UPDATE" and "MSG_RANGER_MODEL_UPDATE" tell of a new name, level
// and star. "MSG_RANGER_SKILL_UPGRADE", "…_RESET", "…_STAR_UPGRADE" and "…_STAR_RESET" carry the skill, a
// pb::RangerSkillInfo. "MSG_RANGER_EQUIP_HAS_CHANGE" tells that a piece was made, upgraded, put on or taken
// off, "MSG_RANGER_EQUIP_MELTING_UPDATE" that some were melted.
#pragma once

#include <map>
#include <memory>
#include <queue>

#include "core/Singleton.h"
#include "engine/values/OrderedMap.h"
#include "features/ranger/RangerRules.h"
#include "net/Granted.h"
#include "net/ProtoDef.h"

namespace pb {
class ItemSpecMsg;
class RangerBaseInfo;
class RangerEquipInfo;
class RangerSkillInfo;
}  // namespace pb

// Records never change: a new one takes the place of an old one. So a panel may keep what it was given.
using RangerPiece = std::shared_ptr<const pb::RangerEquipInfo>;
using RangerSkill = std::shared_ptr<const pb::RangerSkillInfo>;

enum RangerSkillType {
  NONE = 0,
  SKILL1 = 1740100,
  SKILL2 = 1740200,
  SKILL3 = 1740300,
  SKILL4 = 1740400,
  SKILL5 = 1740500,
  SKILL6 = 1740600,
  SKILL7 = 1740700,
  SKILL8 = 1740800,
  SKILL9 = 1740900,
  SKILL10 = 1741000,
};

// One part of the body in one group of equipment.
struct RangerEquipMsgData {
  int commonEquipId = 0;                // the row of level 0, which is the one that is made
  std::vector<RangerPiece> equipInfos;  // those that the player owns, in the order in which they came
};
using RangerEquipParts = OrderedMap<int, RangerEquipMsgData>;

class RangerManager : public BaseGameSingleton<RangerManager>, public RangerRules {
  COMPONENT(RangerManager, BaseGameSingleton<RangerManager>, GetRangerName)
 public:
  RangerManager();
  ~RangerManager() override;

  // Empty until the server has told of the ranger.
  const pb::RangerBaseInfo& RangerBaseInfo() const { return *record; }
  std::string GetRangerName() const;
  int64_t GetRangerPower() const;
  int64_t GetNeedExpToLevel(int level) const;

  static bool IsRangerMainSwitch();
  static bool IsRangerSkillSwitch();
  static bool IsRangerEquipmentSwitch();

  // The figure on the panel; empty while there is no ranger.
  std::string GetRangerModel() const;
  // The rider on the map, of any player's ranger.
  static std::string GetRangerModel(int rangerStarId);
  static bool HasRanger(int rangerStarId);

  // ---- skills
  // By the row of its level; none when the ranger has no such skill.
  RangerSkill GetSkillInfo(int skillId) const;
  int GetExtraSkillLevel() const;  // an artifact raises every skill
  // The skill levels that are asked for were chosen all at once, not item by item. The panel that shows the
  // skill then closes.
  bool isQuickUpgrade = false;

  // ---- equipment
  // By group and part, in the order of the tables.
  const OrderedMap<int, RangerEquipParts>& GetRangerEquips() const { return rangerEquipsDic; }
  const RangerEquipParts& GetRangerEquipsDataByOrder(int gropId) const;  // empty for an unknown group
  const RangerEquipMsgData* GetRangerEquipsDataByOrderAddParts(int gropId, int part) const;  // or none
  // The piece that stands for the part: the worn one, else the best. While there is none it is a new record
  // of the row of level 0, with the id -1.
  static RangerPiece GetRangerEquipsEquipInfo(const RangerEquipMsgData& datas);
  bool RangerEquipPartHasOnLine(int part) const;          // something is worn there, of whichever group
  std::vector<RangerPiece> GetEquipMeltingInfos() const;  // all that aren't worn

  // ---- requests; an action runs when the server has granted it
  void RangerMainInfoRequest(Granted<> action);
  void RangerChangeNameRequest(const std::string& name, int itemId, bool isUseGold, Granted<> action);
  void RangerLevelUpgradeRequest(const sintint& cost, Granted<> action);
  void RangerStarUpgradeRequest();

  void RangerSkillUpgradeRequest(int skillType, const std::vector<pb::ItemSpecMsg>& itemList,
                                 Granted<> action = {});
  void RangerSkillStarUpgradeRequest(int skillType);
  // With the item, or with its price in gold.
  void RangerSkillLevelRestRequest(int skillType, int itemId, bool isCost);
  void RangerSkillStarRestRequest(int skillType, int itemId, bool isCost);

  void SendMakeEquipMsg(int ModelId);
  void SendUpgradeEquipMsg(int64_t equipId);
  void SendEquipOneLineOutLineMsg(int64_t equipId);  // puts it on, in place of another, or takes it off
  void RangerEquip_Melting(const std::vector<int64_t>& items);

 protected:
  void OnStart() override;
  void ClearData() override { rangerEquipsDic.clear(); }

 private:
  void OnLogin(const Message& message);
  void TakeRecord(const Message& message);
  void OnInfo(const Message& message);
  void OnLevel(const Message& message);
  void OnStar(const Message& message);
  void OnSkillLevel(const Message& message);
  void OnSkillStar(const Message& message);
  void OnSkillReset(const Message& message);
  void OnMade(const Message& message);
  void OnUpgraded(const Message& message);
  void OnWorn(const Message& message);

  bool TakeSkill(const pb::RangerSkillInfo& skill);
  void AskAboutSkill(Op<pb::RangerSkillOperateReq, pb::RangerSkillInfo> opcode, int skillType, int itemId = 0,
                     bool isCost = false);
  void UpdateRangerEquipsData();
  RangerEquipMsgData* PlaceOf(const pb::RangerEquipInfo& piece);
  void Replace(const RangerPiece& piece);

  std::unique_ptr<pb::RangerBaseInfo> record;
  OrderedMap<int, RangerEquipParts> rangerEquipsDic;
};
