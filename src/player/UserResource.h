// What the player owns: resources, items and troops, and the requests that change them.
//
//   UserResource::instance().GetResourceByType(RewardIds::FOOD)
//
// The server tells every amount, at the login and whenever one changes; nothing is reckoned here. Changes are
// told by "MSG_USERRESOURCE_UPDATE", "MSG_USERITEM_UPDATE" and "MSG_USERARMY_UPDATE".
//
// What ids stand for is told by data/RewardIds.h, what gold costs by player/GoldPrices.h, and rewards are
// shown by player/Rewards.h.
#pragma once

#include "core/Singleton.h"
#include "engine/values/OrderedMap.h"
#include "player/UserArmyMsg.h"
#include "player/UserItem.h"

namespace pb {
class UserArmyMsg;
class UserItemList;
class UserResourceMsg;
}  // namespace pb

class UserResource : public BaseGameSingleton<UserResource> {
  COMPONENT(UserResource, BaseGameSingleton<UserResource>)
 public:
  // In the order in which the server first told of them. Entries keep their place in memory for good, and
  // stay until the next login.
  const sintlong& Resource() const { return resource; }
  const OrderedMap<int, UserItem>& Items() const { return items; }
  OrderedMap<int, UserItem>& Items() { return items; }  // the bag takes back NewAdd
  const OrderedMap<int, UserArmyMsg>& Armys() const { return armys; }

  int64_t GetResourceByType(int type) const { return resource.ValueOr(type, 0); }
  int GetItemAmout(int id) const;
  static const ConfItem::Item* GetItemData(int id);

  // Collecting what buildings have produced. The buildings show it at once, the amounts come later.
  void GetResType(int resourceType);          // from every building; "MSG_BUILD_REAPTYPERESOURCE"
  void GetResSingleType(int64_t buildingID);  // "MSG_BUILD_REAPSINGLERESOURCE"

  // The chosen item is that of a box whose content the player picks. Rewards are shown when they arrive.
  void UseItem(int id, int num, int chosenID = 0);
  void UseItemForHero(int heroID, int id, int num, int chosenID = 0);
  // Buys one for gold, and uses it at once if wanted, on a hero if one is given.
  void BuyItem(int itemID, bool use, int heroID = 0);
  // What a cost lacks, for gold. Anything but food, wood, stone, ore and items is left out.
  void ResourceBuyRequest(const sintlong& resources, const sintint& items);

  // Troops. "Immediately" pays gold instead of waiting.
  void TrainArmy(int armyID, int num, bool immediately);
  void GetTrainArmy(int armyID);  // collects those whose training is over
  void PromotionArmy(int armyID, int num, bool immediately);
  void DelArmy(int armyID, int num);
  void HealArmyRequest(const sintint& counts, bool immediately);
  void GetHealArmyRequest();  // collects the healed
  sintint GetWoundedArmy() const;
  sintint GetHealingArmy() const;
  // Whether the training panels stay open after a training has begun.
  static bool IsNewTrain();

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnRecvLoginMsg(const Message& message);
  void OnRecvResourceMsg(const Message& message);
  void OnRecvItemMsg(const Message& message);
  void OnRecvItemsMsg(const Message& message);
  void OnRecGetResourcesMsg(const Message& message);
  void OnRecGetResourceMsg(const Message& message);
  void OnBuyItemMsg(const Message& message);

  void OnPushArmyMsg(const Message& message);
  void OnPushArmysMsg(const Message& message);
  void OnGetArmyMsg(const Message& message);
  void OnRecvGetHealArmy(const Message& message);

  void UpdateUserRes(const pb::UserResourceMsg* userRes);
  void UpdateUserItem(const pb::UserItemList& list, bool noteNewAdd);
  void SetItemsKeyValue(int key, int value, bool noteNewAdd);
  void SetArmyKeyValue(const pb::UserArmyMsg& army);
  void ArmysChanged();

  sintlong resource;
  OrderedMap<int, UserItem> items;
  OrderedMap<int, UserArmyMsg> armys;
};
