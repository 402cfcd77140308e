/*
 * Keeps one player: his login message in state, and further messages in others by name. Begin or
 * Load fills them and Save writes them. Goods are known by id, and Reward and Pay change them
 * through Give, which also marks what has changed. TakePushes turns those marks into messages with
 * the new totals and hands them over with the pushes that were already waiting. What he can't do
 * or afford is thrown as a Refusal.
 */
#include "standin/Player.h"

#include <cmath>
#include <fstream>
#include <limits>
#include <nlohmann/json.hpp>

#include "data/tables/PlayerTables.h"
#include "engine/values/Log.h"
#include "net/Messages.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/requests/Missions.h"
#include "standin/rules/CityRules.h"
#include "standin/rules/ItemRules.h"
#include "standin/world/Map.h"

namespace {

// The key in the saved file for the list of begun features; the other keys there are message
// names.
constexpr char Begun[] = "begun";

enum Kind { Resource = 100, Troop = 102, Item = 104 };

int KindOf(int id) {
  // The leading digits tell the kind: 1000001 / 10000 = 100, a resource.
  return id / 10000;
}

// The field of UserResourceMsg that holds a resource.
const google::protobuf::FieldDescriptor* FieldOf(int id) {
  // The ids don't follow the order of the fields, so each is listed. For an id that isn't here,
  // Count gives 0 and Give changes nothing.
  static const std::map<int, int> numbers{
      {1000000, 5},  {1000001, 1},  {1000002, 4},  {1000003, 2},  {1000004, 3},  {1000006, 6},
      {1000007, 7},  {1000008, 9},  {1000009, 8},  {1000010, 11}, {1000011, 10}, {1000016, 12},
      {1000017, 13}, {1000018, 14}, {1000019, 15}, {1000020, 16}, {1000024, 17}, {1000025, 18}};
  auto found = numbers.find(id);
  if (found == numbers.end()) return nullptr;
  return pb::UserResourceMsg::descriptor()->FindFieldByNumber(found->second);
}

// The entry of a list whose key has this value, none if it has none.
template<class List, class Key>
auto* Find(List& list, int64_t value, Key key) {
  for (auto& entry : list) {
    if ((entry.*key)() == value) return &entry;
  }
  // The cast gives both returns the same pointer type, which is const for a const list.
  return static_cast<std::remove_reference_t<decltype(*list.begin())>*>(nullptr);
}

// What one of a resource or item costs a lord of this level in gold; 0 when it can't be bought.
double GoldFor(int id, int lordLevel) {
  if (const ItemRule* item = ItemRules::Get().items.Find(id)) return std::max(item->price, 0);
  auto* level = ServerTable<ConfPlayerLevel>().dict.TryGetValue(lordLevel);
  if (!level) return 0;
  // The table says how much one gold buys, so the price is the inverse: at 200 food for a gold,
  // one food costs 0.005. An entry below 1 counts as not for sale, which also avoids dividing by
  // zero.
  const std::map<int, int> perGold{{1000001, level->FoodToTime},
                                   {1000002, level->WoodToTime},
                                   {1000003, level->StoneToTime},
                                   {1000004, level->IronToTime}};
  auto amount = perGold.find(id);
  return amount == perGold.end() || amount->second < 1 ? 0 : 1.0 / amount->second;
}

using Json = nlohmann::json;

}  // namespace

// Takes the opening time of the server from now, so now must be set before this is called.
void Player::Begin() {
  state.Clear();
  others.clear();
  state.set_gameuid(100001);
  state.set_accountid(1001);
  state.set_serverid(1);
  state.set_currentserver(1);
  state.set_x(WorldMapRules::kFirstHomeX);
  state.set_y(WorldMapRules::kFirstHomeY);

  state.mutable_profile()->set_serverid(1);
  state.mutable_profile()->set_lang("en");
  state.mutable_kingdom()->set_originalkingdom(1);
  state.mutable_kingdom()->set_currentkingdom(1);

  pb::UserGeneralMsg& general = *state.mutable_general();
  general.set_name("Governor");
  general.set_serverid(1);
  general.set_level(1);
  general.set_photo(1);

  pb::UserResourceMsg& resources = *state.mutable_resource();
  resources.set_gold(10000);
  resources.set_food(500000);
  resources.set_wood(500000);
  resources.set_stone(200000);
  resources.set_ore(200000);

  state.mutable_chapterquestinfo()->set_id(1);
  state.mutable_activitydatainfo()->mutable_allactinfos()->set_serveropentime(static_cast<int32_t>(now));
  // Present though empty, as the client tells an absent part from an empty one.
  state.mutable_unreadamount();
  state.mutable_armylist();
  state.mutable_questlist();
  state.mutable_sciencelist();
  state.mutable_userherolist();
  state.mutable_talentlist();
  state.mutable_equipmentlist();
  state.mutable_statelist();
  state.mutable_marchs();
  state.mutable_exchangedatainfo();
  state.mutable_functioninfo();
  state.mutable_loginkingactinfo();
  general.mutable_fightingequip();
  general.mutable_developmentequip();

  // The list is emptied first, so that Run finds no feature already begun.
  begun.clear();
  Beginning::Run(*this, begun);
  TakePushes();  // the login tells of it all
}

bool Player::Load(const std::filesystem::path& path) {
  std::ifstream file(path);
  if (!file) return false;
  Json json = Json::parse(file, nullptr, false);
  if (!json.is_object()) json = Json::object();
  for (const auto& [name, content] : json.items()) {
    // A key is a message's type name, which may be followed by "/" and more to tell several of one
    // type apart. Keys of no known type are passed over, such as the list of begun features.
    const auto* type = google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(
        name.substr(0, name.find('/')));
    if (!type) continue;
    std::unique_ptr<google::protobuf::Message> message(
        google::protobuf::MessageFactory::generated_factory()->GetPrototype(type)->New());
    if (Messages::FromJson(content.dump(), *message)) others[name] = std::move(message);
  }
  // The login message is taken out of others, as it lives on in state. Left there, its old content
  // would overwrite the new one in Save.
  auto login = others.extract(state.GetTypeName());
  if (login.empty()) {
    Log::Warning("the player in ", path.string(), " can't be read");
    return false;
  }
  state = static_cast<pb::LoginResponseMsg&>(*login.mapped());
  // Features that came after the player was saved still have something for it to begin with.
  begun = json.value(Begun, Beginning::All());
  Beginning::Run(*this, begun);
  TakePushes();
  return true;
}

void Player::Save(const std::filesystem::path& path) const {
  Json json{{state.GetTypeName(), Json::parse(Messages::ToJson(state))}};
  for (const auto& [name, message] : others) json[name] = Json::parse(Messages::ToJson(*message));
  json[Begun] = begun;
  // The text goes to a file beside the old one, which is replaced only when all of it is written.
  // A failed write thus leaves the last good save in place.
  std::filesystem::path beside = path;
  beside += ".new";
  std::ofstream file(beside);
  file << json.dump(1);
  // Closing writes out what is still buffered, so file is tested only after it.
  file.close();
  std::error_code error;
  if (file) std::filesystem::rename(beside, path, error);
  if (!file || error) Log::Error("the player can't be saved in ", path.string());
}

void Player::Welcome() {
  // Greeting runs first, so that what it changes in the kept message still goes out with the push.
  Greeting::Run(*this);
  Push(ProtoDef::PUSH_LOGIN_PUSH, Kept<pb::LoginPushMsg>());
}

int64_t Player::Count(int id) const {
  if (KindOf(id) == Resource) {
    const auto* field = FieldOf(id);
    return field ? state.resource().GetReflection()->GetInt64(state.resource(), field) : 0;
  }
  if (KindOf(id) == Item) {
    const auto* item = Find(state.items().itemlist(), id, &pb::ItemSpecMsg::itemid);
    return item ? item->itemcount() : 0;
  }
  if (KindOf(id) == Troop) {
    // Only the free troops count, so those that are bound elsewhere can't be spent.
    const auto* army = Find(state.armylist().armylist(), id, &pb::UserArmyMsg::armyid);
    return army ? army->freecount() : 0;
  }
  const Goods::Kind* kind = Goods::Find(KindOf(id));
  return kind ? kind->count(*this, id) : 0;
}

// A negative amount takes away, but for resources, items and troops never below zero: 50 taken
// from 30 leaves 0. Callers that must not take too much go through Pay, which checks first.
void Player::Give(int id, int64_t amount) {
  if (id == LordExp) return GiveLordExp(amount);
  int64_t total = std::max<int64_t>(Count(id) + amount, 0);
  if (KindOf(id) == Resource) {
    const auto* field = FieldOf(id);
    if (!field) return;
    state.resource().GetReflection()->SetInt64(state.mutable_resource(), field, total);
    resourcesChanged = true;
  } else if (KindOf(id) == Item) {
    auto& items = *state.mutable_items()->mutable_itemlist();
    pb::ItemSpecMsg* item = Find(items, id, &pb::ItemSpecMsg::itemid);
    if (!item) {
      item = items.Add();
      item->set_itemid(id);
    }
    // The field has 32 bits, so the count stops at 2147483647 instead of wrapping round.
    item->set_itemcount(static_cast<int32_t>(std::min<int64_t>(total, std::numeric_limits<int32_t>::max())));
    itemsChanged.insert(id);
  } else if (KindOf(id) == Troop) {
    Army(id).set_freecount(total);
    troopsChanged.insert(id);
  } else if (const Goods::Kind* kind = Goods::Find(KindOf(id))) {
    // Other kinds get the change itself, not the total, and keep their own limits.
    kind->give(*this, id, amount);
  } else {
    Log::Info("game server: nothing is known of ", id);
  }
}

pb::RewardMsg Player::Reward(const Amounts& amounts, int64_t times) {
  pb::RewardMsg reward;
  for (const auto& [id, amount] : amounts) {
    Give(id, amount * times);
    // Only goods given as a reward count as gained for the missions; a plain Give doesn't tell
    // them.
    Missions::Count(*this, Missions::Gain, id, amount * times);
    pb::ItemSpecMsg& entry = *reward.add_itemlist();
    entry.set_itemid(id);
    entry.set_itemcount(static_cast<int32_t>(amount * times));
  }
  return reward;
}

void Player::Give(const Amounts& amounts, double times) {
  for (const auto& [id, amount] : amounts)
    Give(id, static_cast<int64_t>(static_cast<double>(amount) * times));
}

void Player::Pay(const Amounts& cost, int64_t times) {
  // Everything is checked before anything is taken, so a refusal leaves him with all he had. Each
  // entry is checked by itself, so an id should stand in the cost only once.
  for (const auto& [id, amount] : cost) {
    if (Count(id) < amount * times) throw Refusal("not enough of " + std::to_string(id), Refusal::TooFew);
  }
  for (const auto& [id, amount] : cost) {
    Give(id, -amount * times);
    Paid::Tell(*this, id, amount * times);
  }
}

void Player::GiveLordExp(int64_t exp) {
  if (exp < 1) return;
  const auto& levels = ServerTable<ConfPlayerLevel>().dict;
  pb::UserGeneralMsg& general = *state.mutable_general();
  general.set_exp(general.exp() + exp);
  // Exp counts within a level. If the first level needs 100 and the second 150, then 260 exp lead
  // to the third with 10 left. Without a next level the rest just gathers. The level is read anew
  // each round, as a reward may itself hold LordExp and come back here.
  while (true) {
    auto* now = levels.TryGetValue(general.level());
    auto* next = levels.TryGetValue(general.level() + 1);
    if (!now || !next || general.exp() < now->Exp) break;
    general.set_exp(general.exp() - now->Exp);
    general.set_level(next->Id);
    GivePower(next->FightValue - now->FightValue);
    pb::GeneralUpgradeMsg reached;
    reached.set_level(next->Id);
    if (auto* reward = RewardRules::Get().rewards.Find(next->UpgradeReward)) {
      *reached.mutable_reward() = Reward(*reward);
    }
    Push(ProtoDef::PUSH_GENERAL_UPGRADE, reached);
  }
  Push(ProtoDef::PUSH_USERGENERAL_UPDATE, general);
}

double Player::Price(int id, int64_t amount) const {
  // Nothing costs nothing, even of goods that can't be bought. PayAtOnce relies on this for what
  // the player has in full.
  if (amount == 0) return 0;
  double each = GoldFor(id, state.general().level());
  if (each <= 0 || amount < 0) throw Refusal(std::to_string(id) + " can't be bought");
  return static_cast<double>(amount) * each;
}

// Takes what the player has of the cost and charges gold for the rest and for the time that is
// skipped.
void Player::PayAtOnce(const Amounts& cost, double times, int64_t seconds) {
  constexpr int64_t GoldPerHour = 150;
  double gold = 0;
  Amounts held;
  for (const auto& [id, amount] : cost) {
    int64_t need = static_cast<int64_t>(std::ceil(static_cast<double>(amount) * times));
    int64_t have = std::min(Count(id), need);
    held.emplace_back(id, have);
    gold += Price(id, need - have);
  }
  // The sum is rounded up once, not each good by itself, so small shortages share one gold.
  int64_t price = static_cast<int64_t>(std::ceil(gold));
  // Also rounded up: 60 seconds give (9000 + 3599) / 3600 = 3 gold for 2.5.
  if (seconds > 0) price += (seconds * GoldPerHour + 3599) / 3600;
  // The gold goes first: if it is short, Pay throws before any of the held goods are taken.
  Pay({{Gold, price}});
  Pay(held);
}

void Player::PayItem(int id, bool withGold) {
  // Takes one of the item, or its price in gold rounded up to a whole number.
  Pay(withGold ? Amounts{{Gold, static_cast<int64_t>(std::ceil(Price(id, 1)))}} : Amounts{{id, 1}});
}

void Player::GivePower(int64_t power) {
  if (power == 0) return;
  state.set_power(state.power() + power);
  pb::LongPairMsg message;
  message.set_id(state.gameuid());
  // The client is told the new total, not the change.
  message.set_val(state.power());
  Push(ProtoDef::PUSH_POWER_MSG, message);
}

pb::UserBuildingMsg& Player::Building(int64_t id) {
  auto* building = Find(*state.mutable_buildinglist()->mutable_buildinglist(), id, &pb::UserBuildingMsg::id);
  // An id from a request may name nothing he has, so this throws and callers needn't check for
  // null.
  if (!building) throw Refusal("no building " + std::to_string(id));
  return *building;
}

pb::UserQueueMsg& Player::Queue(int id) {
  auto* queue = Find(*state.mutable_queuelist()->mutable_queuelist(), id, &pb::UserQueueMsg::qid);
  if (!queue) throw Refusal("no queue " + std::to_string(id));
  return *queue;
}

// Unlike Building and Queue this adds a missing entry, so troops of a new kind can be given. Count
// looks for itself, as it mustn't add any.
pb::UserArmyMsg& Player::Army(int id) {
  auto& armies = *state.mutable_armylist()->mutable_armylist();
  pb::UserArmyMsg* army = Find(armies, id, &pb::UserArmyMsg::armyid);
  if (!army) {
    army = armies.Add();
    army->set_armyid(id);
  }
  return *army;
}

// The highest level among the buildings of this type, 0 if he has none. Buildings without a rule
// are passed over.
int Player::BuildingLevel(int type) const {
  int level = 0;
  for (const pb::UserBuildingMsg& building : state.buildinglist().buildinglist()) {
    const BuildingRule* rule = CityRules::Get().buildings.Find(building.itemid());
    if (rule && rule->type == type) level = std::max(level, rule->level);
  }
  return level;
}

std::vector<std::pair<int, std::string>> Player::TakePushes() {
  if (resourcesChanged) Push(ProtoDef::PUSH_USERRESOURCE_MSG, state.resource());
  if (!itemsChanged.empty()) {
    pb::UserItemList items;
    // However often an item changed since the last call, it appears once, with the count it has
    // now. An item that is used up is sent with 0.
    for (int id : itemsChanged) {
      pb::ItemSpecMsg& item = *items.add_itemlist();
      item.set_itemid(id);
      item.set_itemcount(static_cast<int32_t>(Count(id)));
    }
    Push(ProtoDef::PUSH_USERITEMS_MSG, items);
  }
  if (!troopsChanged.empty()) {
    pb::UserArmyList armies;
    for (int id : troopsChanged) *armies.add_armylist() = Army(id);
    Push(ProtoDef::PUSH_USERARMYSMSG, armies);
  }
  // The marks are cleared so that the next call doesn't tell the same changes again.
  resourcesChanged = false;
  itemsChanged.clear();
  troopsChanged.clear();
  return std::exchange(pushes, {});
}
