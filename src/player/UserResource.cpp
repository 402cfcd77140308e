/*
 * Mirrors the amounts that the server tells. A login fills resources, items and troops, and later
 * packets overwrite single entries with absolute amounts, not differences; resources and items
 * then send one message for the whole batch. The item and resource requests leave these maps
 * alone, as new amounts arrive in packets of their own. Replies to using or buying an item serve
 * only to show the rewards.
 */
#include "player/UserResource.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/Messages.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/BuffDef.h"
#include "player/Rewards.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(UserResource)

namespace {

// Items with a BagType above this never get the NewAdd mark.
constexpr int kLastBagTab = 4;

struct ResourceField {
  int type;
  int64_t (pb::UserResourceMsg::*amount)() const;
};
using Amounts = pb::UserResourceMsg;
// Pairs each resource type with the getter that reads its amount. UpdateUserRes walks this table,
// so a type without a line here never enters the map and GetResourceByType gives 0 for it. The
// order also decides where the types stand in the map when they are first added.
constexpr ResourceField kResourceFields[] = {
    {RewardIds::FOOD, &Amounts::food},
    {RewardIds::STONE, &Amounts::stone},
    {RewardIds::ORE, &Amounts::ore},
    {RewardIds::WOOD, &Amounts::wood},
    {RewardIds::GOLD, &Amounts::gold},
    {RewardIds::HEROEXP, &Amounts::heroexp},
    {RewardIds::HEROMEDAL, &Amounts::heromedal},
    {RewardIds::GEMEXP, &Amounts::gemexp},
    {RewardIds::INGOT, &Amounts::ingot},
    {RewardIds::ALLIANCEDONATION_PERSONAL, &Amounts::alliancedonation},
    {RewardIds::ALLIANCECASTING_PERSONAL, &Amounts::alliancecasting},
    {RewardIds::FLOWER, &Amounts::beautyrose},
    {RewardIds::EQUIPMENT_MATERIAL, &Amounts::equipmaterial},
    {RewardIds::DAILYTRAINCOIN, &Amounts::dailytraincoin},
    {RewardIds::GIRL_STAR, &Amounts::beautycoin},
    {RewardIds::URANAI, &Amounts::divinationcoin},
    {RewardIds::RANGER_EQUIPMENT_COIN, &Amounts::rangersilver},
    {RewardIds::RANGER_EQUIPMENT_GOLD, &Amounts::rangerdiamond},
};

// Fills only item1. The request's own itemid stays free for the chosen item of a box, which the
// callers set.
pb::BuildingReqMsg AboutItem(int id, int num) {
  pb::BuildingReqMsg request;
  request.mutable_item1()->set_itemid(id);
  request.mutable_item1()->set_itemcount(num);
  return request;
}

bool Does(const ConfItem::Item& item, BuffDef::Type effect) {
  return item.EffectBuff.find(Concat(effect)) != std::string_view::npos;
}

// Boxes show what was in them in a window, all else in a toast.
void ShowWhatCame(const ConfItem::Item& item, const pb::RewardMsg& reward) {
  // Tested first, so a box of the player's choice keeps the server's order even if it has the
  // random effect too.
  if (Does(item, BuffDef::USEITEM_USERSEL)) return Rewards::ShowRewardWindow(reward);
  if (Does(item, BuffDef::USEITEM_RANDOM)) {
    pb::RewardMsg sorted = reward;
    // Sorting by id gives the window a fixed order, and being stable it leaves entries with the
    // same id as they came. It works on a copy, since the reward itself is const.
    std::stable_sort(sorted.mutable_itemlist()->begin(), sorted.mutable_itemlist()->end(),
                     [](auto& a, auto& b) { return a.itemid() < b.itemid(); });
    return Rewards::ShowRewardWindow(sorted);
  }
  if (Does(item, BuffDef::MARKETER_RANDOM_ITEM)) return Rewards::ShowRewardWindow(reward);
  Rewards::ShowRewardTips(reward, "");
}

}  // namespace

void UserResource::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserResource::OnRecvLoginMsg);
  Listen(Packet(ProtoDef::PUSH_USERRESOURCE_MSG), &UserResource::OnRecvResourceMsg);
  Listen(Packet(ProtoDef::PUSH_USERITEM_MSG), &UserResource::OnRecvItemMsg);
  Listen(Packet(ProtoDef::PUSH_USERITEMS_MSG), &UserResource::OnRecvItemsMsg);
  Listen(Packet(ProtoDef::C2S_ITEM_BUY), &UserResource::OnBuyItemMsg);
  Listen(Packet(ProtoDef::C2S_BUILDING_GETRESOURCE), &UserResource::OnRecGetResourcesMsg);
  Listen(Packet(ProtoDef::C2S_BUILDING_GETBUILDINGRESOURCE), &UserResource::OnRecGetResourceMsg);
  // The replies to training and promoting are read by the same handler as the server's own push
  // about a troop.
  for (int opcode : std::initializer_list<int>{ProtoDef::PUSH_USERARMYMSG, ProtoDef::C2S_BUILDING_TRAINARMY,
                                               ProtoDef::C2S_PROMOTION_ARMY}) {
    Listen(Packet(opcode), &UserResource::OnPushArmyMsg);
  }
  Listen(Packet(ProtoDef::PUSH_USERARMYSMSG), &UserResource::OnPushArmysMsg);
  Listen(Packet(ProtoDef::C2S_BUILDING_GETARMY), &UserResource::OnGetArmyMsg);
  Listen(Packet(ProtoDef::BUILDING_GETHEALARMY), &UserResource::OnRecvGetHealArmy);
}

// Sends no message: listeners hear of the change when the login reply has filled the maps again.
void UserResource::ClearData() {
  resource.clear();
  items.clear();
  armys.clear();
}

void UserResource::OnRecvLoginMsg(const Message& message) {
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!login) return;
  // Without resources in the reply null is passed, which leaves the map as it is but still tells
  // the listeners.
  UpdateUserRes(login->has_resource() ? &login->resource() : nullptr);
  // Nothing is marked as new here. After ClearData all amounts start from 0, so otherwise the
  // whole bag would look freshly gained.
  UpdateUserItem(login->items(), false);
  // Each troop is set first and ArmysChanged is called once after the loop, not once for each.
  for (const pb::UserArmyMsg& army : login->armylist().armylist()) SetArmyKeyValue(army);
  ArmysChanged();
}

// ---- resources

void UserResource::OnRecvResourceMsg(const Message& message) {
  auto amounts = GameBase::Packet::Read<pb::UserResourceMsg>(message);
  UpdateUserRes(&amounts);
  Log::Info("10001资源更新内容：：：", LogText(amounts));
}

// Expects a complete set of amounts: a field that the message leaves out reads as its default and
// overwrites what was there.
void UserResource::UpdateUserRes(const pb::UserResourceMsg* userRes) {
  for (const ResourceField& field : kResourceFields) {
    if (userRes) resource[field.type] = (userRes->*field.amount)();
  }
  Dispatcher::Send(this, MsgDef::MSG_USERRESOURCE_UPDATE, {}, 0);
}

// Names a resource type in itemid, while GetResSingleType names a building in id; the two also
// differ in opcode. Both tell the buildings before the request goes out.
void UserResource::GetResType(int resourceType) {
  MsgDef::MSG_REAPRESOURCES.Send(resourceType);
  pb::BuildingReqMsg request;
  request.set_itemid(resourceType);
  NetworkService::GameClientSend(ProtoDef::C2S_BUILDING_GETRESOURCE, request);
}

void UserResource::GetResSingleType(int64_t buildingID) {
  MsgDef::MSG_REAPRESOURCE.Send(buildingID);
  pb::BuildingReqMsg request;
  request.set_id(buildingID);
  NetworkService::GameClientSend(ProtoDef::C2S_BUILDING_GETBUILDINGRESOURCE, request);
}

// Passes the reply on to the buildings without touching the amounts kept here.
void UserResource::OnRecGetResourcesMsg(const Message& message) {
  MsgDef::MSG_BUILD_REAPTYPERESOURCE.Send(GameBase::Packet::Read<pb::CollectResList>(message));
}

void UserResource::OnRecGetResourceMsg(const Message& message) {
  MsgDef::MSG_BUILD_REAPSINGLERESOURCE.Send(GameBase::Packet::Read<pb::CollectResMsg>(message));
}

void UserResource::ResourceBuyRequest(const sintlong& resources, const sintint& items) {
  pb::PurchaseFasterMsg request;
  // With no resources given, that part of the request is left unset instead of being sent as four
  // zeros.
  if (!resources.empty()) {
    pb::UserResourceMsg& wanted = *request.mutable_resource();
    // Missing and negative amounts become 0: food 300 and wood -50 are sent as food 300 and wood,
    // stone and ore 0.
    auto amount = [&](int type) { return std::max<int64_t>(resources.ValueOr(type, 0), 0); };
    wanted.set_wood(amount(RewardIds::WOOD));
    wanted.set_stone(amount(RewardIds::STONE));
    wanted.set_ore(amount(RewardIds::ORE));
    wanted.set_food(amount(RewardIds::FOOD));
  }
  for (auto [id, count] : items) {
    // The given map may mix in ids of other reward types; these are dropped, and the request is
    // sent even if none remain.
    if (RewardIds::GetRewardTypeByID(id) != RewardIds::RewardType::ITEM) continue;
    pb::ItemSpecMsg& item = *request.add_item();
    item.set_itemid(id);
    item.set_itemcount(count);
  }
  NetworkService::GameClientSend(ProtoDef::RESOURCE_BUY, request);
}

// ---- items

int UserResource::GetItemAmout(int id) const {
  // An item never owned and one used up both give 0; only the map itself tells them apart.
  auto* item = items.TryGetValue(id);
  return item ? item->ItemAmout : 0;
}

const ConfItem::Item* UserResource::GetItemData(int id) {
  return ConfigLoader::Row<ConfItem>(id);
}

void UserResource::OnRecvItemMsg(const Message& message) {
  auto item = GameBase::Packet::Read<pb::ItemSpecMsg>(message);
  auto* owned = items.TryGetValue(item.itemid());
  // An unchanged amount ends here, so it neither sends a message nor clears NewAdd, which the
  // comparison in SetItemsKeyValue would do.
  if (owned && owned->ItemAmout == item.itemcount()) return;
  // Wrapped in a list of one, so that single items take the same path as many.
  pb::UserItemList list;
  *list.add_itemlist() = item;
  UpdateUserItem(list, true);
}

void UserResource::OnRecvItemsMsg(const Message& message) {
  UpdateUserItem(GameBase::Packet::Read<pb::UserItemList>(message), true);
}

void UserResource::UpdateUserItem(const pb::UserItemList& list, bool noteNewAdd) {
  for (const pb::ItemSpecMsg& item : list.itemlist()) {
    SetItemsKeyValue(item.itemid(), item.itemcount(), noteNewAdd);
  }
  Dispatcher::Send(this, MsgDef::MSG_USERITEM_UPDATE, {}, 0);
}

void UserResource::SetItemsKeyValue(int key, int value, bool noteNewAdd) {
  auto* row = GetItemData(key);
  UserItem* item = items.TryGetValue(key);
  if (!item) {
    // An id without a table row is not added, but an entry that already exists still gets its new
    // amount below.
    if (!row) return;
    item = &items[key];
    item->ItemID = key;
  }
  // Has to come before the amount is overwritten, as it compares old with new. Going from 3 to 5
  // sets the mark and from 5 to 4 clears it; an entry just created starts at 0, so any positive
  // amount marks it.
  if (noteNewAdd && row && row->BagType <= kLastBagTab) item->NewAdd = item->ItemAmout < value;
  item->ItemAmout = value;
}

void UserResource::UseItem(int id, int num, int chosenID) {
  pb::BuildingReqMsg request = AboutItem(id, num);
  request.set_itemid(chosenID);
  // Also guards the next line: the check fails when the table has no row for the id, so the row
  // may be dereferenced after it. Keep this order.
  if (!UserItem{id, num}.CanUseInBagByVersion()) return UIManager::Tell("common_not_open");
  const ConfItem::Item& item = *GetItemData(id);
  const auto opcode =
      Does(item, BuffDef::USEITEM_USERSEL) ? ProtoDef::C2S_ITEM_USERSEL : ProtoDef::C2S_ITEM_USE;
  // The handler holds a reference to the table row, not a copy, so the row must still exist when
  // the answer comes.
  Ask(this, opcode, request, [&item](const auto& rewards) { ShowWhatCame(item, rewards); });
}

// Unlike UseItem, this checks no version and passes no handler, so it shows no rewards.
void UserResource::UseItemForHero(int heroID, int id, int num, int chosenID) {
  pb::BuildingReqMsg request = AboutItem(id, num);
  request.set_id(heroID);
  request.set_itemid(chosenID);
  Ask(this, ProtoDef::C2S_ITEM_USE, request, {});
}

// Without a hero, id is sent as 0. The reply arrives at OnBuyItemMsg, whether or not the item is
// used at once.
void UserResource::BuyItem(int itemID, bool use, int heroID) {
  pb::BuildingReqMsg request;
  request.set_id(heroID);
  request.set_itemid(itemID);
  request.set_isimmediately(use);
  NetworkService::GameClientSend(ProtoDef::C2S_ITEM_BUY, request);
}

void UserResource::OnBuyItemMsg(const Message& message) {
  Rewards::ShowRewardTips(GameBase::Packet::Read<pb::RewardMsg>(message), "");
}
