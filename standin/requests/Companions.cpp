// The companions who advise the lord: their affection, levels and stars, what they wear, and their shop.
#include <algorithm>
#include <random>

#include "data/tables/BeautyTables.h"
#include "net/ProtoDef.h"
#include "proto/BeautyMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Commands.h"
#include "standin/DayCounts.h"
#include "standin/Requests.h"
#include "standin/Rules.h"

namespace {

using Girl = pb::UserBeautyMsg;

// The first two are item ids, kCastle is the building whose level Join reads, and kStars and
// kParts bound the arrays in Wear. A sixth star would therefore need a sixth entry in its stages,
// and a fifth part another setter and another flag.
constexpr int kRose = 1000016, kStarCoin = 1000019, kCastle = 1, kStars = 5, kParts = 4;
// The first number is the key under which DayCounts keeps the meetings left today, the second is
// what midnight sets it to.
constexpr int kMeetings = 5, kMeetingsADay = 3;
constexpr int64_t kDay = 86400;

// The companions live inside the same message that Info sends as its reply. This hands out a
// reference into it, so a change made through Girls or Own is kept without a further step.
auto& Girls(Player& player) {
  return *player.Kept<pb::BeautyInfosResp>().mutable_userbeautylist();
}

const ConfBeauty::Item& RowOf(const Girl& girl) {
  return ServerTable<ConfBeauty>().dict.at(girl.beautyid());
}

// Finds the companion for the requests that change or visit her. It throws if she isn't there, so
// the handlers call it before they pay or change anything.
Girl& Own(Player& player, int id) {
  for (Girl& girl : Girls(player)) {
    if (girl.beautyid() == id) return girl;
  }
  throw Refusal("she hasn't joined the player");
}

bool Has(const Girl& girl, int skin) {
  return std::ranges::any_of(girl.skinids(), [&](auto& own) { return own.skinid() == skin; });
}

// Sends a copy of her whole record, so it has to come after the last change that the client should
// see.
void TellOf(Player& player, const Girl& girl) {
  pb::BeautyListResp changed;
  *changed.add_userbeautylist() = girl;
  player.Push(ProtoDef::PUSH_USERGIRL_UPDATE, changed);
}

pb::BeautyInfosResp Info(Player& player, const pb::BeautyInfosReq&) {
  return player.Kept<pb::BeautyInfosResp>();
}

pb::BeautyRenameResp Rename(Player& player, const pb::BeautyRenameReq& request) {
  constexpr int kPaper = 1044004;
  // The size is counted in bytes, and a letter takes at most four of them in UTF-8: 12 * 4 = 48.
  // Plain Latin names may thus be longer than twelve letters.
  constexpr size_t kLongest = 48;  // twelve letters of any kind
  Girl& girl = Own(player, request.beautyid());
  if (request.beautyname().empty() || request.beautyname().size() > kLongest) throw Refusal("no such name");
  if (request.itemid() != kPaper) throw Refusal("a name takes another item");
  // The name is set after the payment, so if that throws she keeps her old one.
  player.PayItem(kPaper, request.immediately());
  girl.set_beautyname(request.beautyname());
  pb::BeautyRenameResp reply;
  reply.set_beautyid(girl.beautyid());
  reply.set_beautyname(girl.beautyname());
  return reply;
}

// ---- affection

pb::BeautySendRoseResp SendRose(Player& player, const pb::BeautySendRoseReq& request) {
  // Affection for one rose at gear 1. Gear 2 doubles it.
  constexpr int kEach = 5;
  Girl& girl = Own(player, request.beautyid());
  const ConfBeauty::Item& row = RowOf(girl);
  const bool isKnown = request.gear() == 1 || request.gear() == 2;
  if (!isKnown || (request.count() != 1 && request.count() != 5)) throw Refusal("no such gift");
  // Refused before the roses are paid, since at the maximum nothing could be won.
  if (girl.beautynice() >= row.MaxAffection) throw Refusal("she couldn't like him more");
  player.Pay({{kRose, request.count()}});
  // Five roses at gear 2 are worth 5 * 2 * 5 = 50, but with 20 left to the maximum she gains 20.
  // The reply tells what was really won, not what the roses were worth.
  const int won = std::min(kEach * request.gear() * request.count(), row.MaxAffection - girl.beautynice());
  girl.set_beautynice(girl.beautynice() + won);
  const std::vector<int> skins = NumberList(row.Skin), needs = NumberList(row.SkinPhase);
  // The first dress is hers from the day she joins, so the phases are shifted by one: needs[0]
  // unlocks skins[1], needs[1] unlocks skins[2]. With needs of 100 and 300, an affection of 120
  // brings skins[1] alone. The second bound keeps i + 1 inside the list if there are more phases
  // than dresses.
  for (size_t i = 0; i < needs.size() && i + 1 < skins.size(); ++i) {
    // The loop goes through the phases from the first on each gift, so without the test for what
    // she owns a dress would be added again with the next rose.
    if (girl.beautynice() >= needs[i] && !Has(girl, skins[i + 1]))
      girl.add_skinids()->set_skinid(skins[i + 1]);
  }
  pb::BeautySendRoseResp reply;
  reply.set_beautyid(girl.beautyid());
  reply.set_addnice(won);
  reply.set_beautynice(girl.beautynice());
  return reply;
}

// A talk or a walk in the garden, and something to remember it by.
pb::BeautyMeetResp Meet(Player& player, const pb::BeautyMeetReq& request) {
  // Nothing about her changes here; the lookup refuses a companion who hasn't joined before a
  // meeting is used up.
  const Girl& girl = Own(player, request.beautyid());
  // The count belongs to the player, not to one companion: three meetings with the same one leave
  // none for the others that day.
  const int64_t left = DayCounts::Of(player, kMeetings).value();
  if (left < 1) throw Refusal("there is no time for another meeting today");
  DayCounts::Set(player, kMeetings, left - 1);
  pb::BeautyMeetResp reply;
  reply.set_beautyid(girl.beautyid());
  *reply.mutable_reward() = player.Reward({{kRose, 3}, {kStarCoin, 20}, {1000001, 5000}});
  return reply;
}

pb::BeautyDressResp Dress(Player& player, const pb::BeautyDressReq& request) {
  constexpr int64_t kWait = 600;
  Girl& girl = Own(player, request.beautyid());
  if (!Has(girl, request.skinid())) throw Refusal("she has no such dress");
  if (request.iscd()) {
    // The field holds the moment the wait ends, not the moment she changed. Changed at 1000, it
    // reads 1600, and the next such request passes from 1600 on.
    if (girl.dresstime() > player.now) throw Refusal("she has only just changed");
    girl.set_dresstime(Player::Moment(player.now + kWait));
  }
  girl.set_skinid(request.skinid());
  pb::BeautyDressResp reply;
  reply.set_beautyid(girl.beautyid());
  reply.set_skinid(girl.skinid());
  reply.set_dresstime(girl.dresstime());
  return reply;
}

// ---- levels and stars

const ConfBeautyLevel::Item* LevelOf(int girl, int level) {
  using Item = ConfBeautyLevel::Item;
  // A record whose level was never set reads 0 and is treated as level 1. Callers test the result
  // for null, which is how they learn that a level has no row.
  return ServerTable<ConfBeautyLevel>().dict.First<&Item::BeautyID, &Item::Level>(girl, std::max(level, 1));
}

// The price stands in the row of the level she leaves: going from 3 to 4 pays the ResourceCost of
// row 3. The row of level 4 has to exist too, so the last row is never paid for.
pb::BeautyUpStarResp UpLevel(Player& player, const pb::BeautyUpStarReq& request) {
  Girl& girl = Own(player, request.beautyid());
  const int level = std::max(girl.beautylevel(), 1);
  // Both rows are looked up before the payment, so nothing is taken from a player whose companion
  // can't rise.
  auto* now = LevelOf(girl.beautyid(), level);
  if (!now || !LevelOf(girl.beautyid(), level + 1)) throw Refusal("she has reached the highest level");
  player.Pay(ToAmounts(now->ResourceCost));
  girl.set_beautylevel(level + 1);
  pb::BeautyUpStarResp reply;
  *reply.mutable_userbeautyinfo() = girl;
  return reply;
}

pb::BeautyUpStarResp UpStar(Player& player, const pb::BeautyUpStarReq& request) {
  Girl& girl = Own(player, request.beautyid());
  // The list is indexed by the stars she has: the first star costs costs[0], the fifth costs[4].
  const std::vector<int> costs = NumberList(RowOf(girl).StarCost);
  // The shorter of the two limits counts. With three prices in the list she stops at three stars,
  // and the index below stays inside the list.
  if (girl.beautystar() >= std::min<int>(kStars, static_cast<int>(costs.size()))) {
    throw Refusal("she has all stars");
  }
  player.Pay({{kStarCoin, costs[static_cast<size_t>(girl.beautystar())]}});
  girl.set_beautystar(girl.beautystar() + 1);
  // Wear picks its list of pieces by the star count, so flags left from the star before would
  // block the parts of the new list.
  girl.set_equippart1(false);  // the next star asks for other pieces
  girl.set_equippart2(false);
  girl.set_equippart3(false);
  girl.set_equippart4(false);
  pb::BeautyUpStarResp reply;
  *reply.mutable_userbeautyinfo() = girl;
  return reply;
}

// ---- equipment

pb::UserBeautyEquipMsg& Stock(Player& player, int piece) {
  // Refuses unknown ids first, so a request can't leave an entry for a piece that isn't in the
  // table.
  if (!ServerTable<ConfBeautyEquipment>().dict.contains(piece)) throw Refusal("there is no such piece");
  auto& held = *player.Kept<pb::BeautyInfosResp>().mutable_beautyequips();
  for (pb::UserBeautyEquipMsg& one : held) {
    if (one.equipid() == piece) return one;
  }
  // A piece the player never had gets an entry with the count 0. Callers can then add, subtract
  // and copy it into a reply without a special case.
  held.Add()->set_equipid(piece);
  return *held.rbegin();
}

// Reads the count without making an entry, unlike Stock, and so works on a const player and for
// ids that aren't in the table.
int64_t CountPieces(const Player& player, int piece) {
  for (const pb::UserBeautyEquipMsg& one : player.Kept<pb::BeautyInfosResp>().beautyequips()) {
    if (one.equipid() == piece) return one.itemnum();
  }
  return 0;
}

// An unknown piece is passed over here, where Stock would throw. The push carries the new total
// rather than the difference.
void GivePieces(Player& player, int piece, int64_t amount) {
  if (!ServerTable<ConfBeautyEquipment>().dict.contains(piece)) return;
  pb::UserBeautyEquipMsg& stock = Stock(player, piece);
  // The amount may be negative, and the count stops at zero: 2 held and -5 given leaves 0.
  stock.set_itemnum(static_cast<int32_t>(std::max<int64_t>(stock.itemnum() + amount, 0)));
  pb::BeautyEquipListResp changed;
  *changed.add_beautyequips() = stock;
  player.Push(ProtoDef::PUSH_USERGIRL_EQUIP_UPDATE, changed);
}

// The piece of the same quality that stands in for it.
int StandIn(int piece) {
  const auto& pieces = ServerTable<ConfBeautyEquipment>().dict;
  // The list in the parameter is tried in its order, and the first piece of equal Quality wins.
  for (int other : NumberList(Parameter("BeautyEquipment"))) {
    if (pieces.at(other).Quality == pieces.at(piece).Quality) return other;
  }
  throw Refusal("nothing stands in for this piece");
}

// Puts on one piece of the list that belongs to her present star count. The piece leaves the stock
// for good and becomes a flag on her record, which UpStar clears again.
pb::BeautyUpEquipResp Wear(Player& player, const pb::BeautyUpEquipReq& request) {
  Girl& girl = Own(player, request.beautyid());
  const ConfBeauty::Item& row = RowOf(girl);
  const std::string_view stages[]{row.StarEquip1, row.StarEquip2, row.StarEquip3, row.StarEquip4,
                                  row.StarEquip5};
  // Has to stand before the index below: stages has the entries 0 to 4, and five stars would read
  // past its end.
  if (girl.beautystar() >= kStars) throw Refusal("she wears all there is");
  const std::vector<int> pieces = NumberList(stages[girl.beautystar()]);
  // Parts are numbered from 1 in the request. A 0 becomes -1 and, as an unsigned size, a huge
  // number, so the single comparison below refuses it along with parts that are too high.
  const auto part = static_cast<size_t>(request.partid() - 1);
  if (part >= kParts || part >= pieces.size()) throw Refusal("there is no such part");
  using Set = void (Girl::*)(bool);
  // The message has a separate setter for each part. Pointers to them let the part number choose
  // one, in the same order as the flags in worn.
  static constexpr Set kSet[kParts]{&Girl::set_equippart1, &Girl::set_equippart2, &Girl::set_equippart3,
                                    &Girl::set_equippart4};
  const bool worn[kParts]{girl.equippart1(), girl.equippart2(), girl.equippart3(), girl.equippart4()};
  if (worn[part]) throw Refusal("she wears it already");
  const int used = request.ismagic() ? StandIn(pieces[part]) : pieces[part];
  // A reference into the kept stock, so the subtraction below is stored and the reply can copy the
  // new count.
  pb::UserBeautyEquipMsg& stock = Stock(player, used);
  if (stock.itemnum() < 1) throw Refusal("the player has none", Refusal::TooFew);
  stock.set_itemnum(stock.itemnum() - 1);
  (girl.*kSet[part])(true);
  pb::BeautyUpEquipResp reply;
  reply.set_beautyid(girl.beautyid());
  reply.set_partid(request.partid());
  reply.set_up(true);
  *reply.add_changeequip() = stock;
  return reply;
}

pb::BeautyComposeEquipResp Compose(Player& player, const pb::BeautyComposeEquipReq& request) {
  auto* row = ServerTable<ConfBeautyEquipment>().dict.TryGetValue(request.toequipid());
  std::map<int, int> parts;
  // The list names a piece once for each one needed, so 7,7,7 becomes three of piece 7. An id
  // without a row gives an empty list and is refused just below.
  for (int part : NumberList(row ? row->Compose : std::string_view())) ++parts[part];
  if (parts.empty()) throw Refusal("it can't be combined");
  // The stock is checked for each part before any is taken; otherwise a shortage of the second
  // part would come after the first was spent.
  for (auto [part, count] : parts) {
    if (CountPieces(player, part) < count) throw Refusal("there are too few", Refusal::TooFew);
  }
  // The result joins the map as minus one, so the loop below, which subtracts, adds it: 0 - (-1) =
  // 1. It must follow the check above, which is meant for the ingredients. One loop then also
  // reports the new piece in the reply.
  parts[row->Id] -= 1;
  pb::BeautyComposeEquipResp reply;
  for (auto [part, count] : parts) {
    pb::UserBeautyEquipMsg& stock = Stock(player, part);
    stock.set_itemnum(stock.itemnum() - count);
    *reply.add_changelist() = stock;
  }
  return reply;
}

// ---- their shop

pb::BeautyShopInfoResp& Shop(Player& player) {
  // Eight hours, 28800 seconds.
  constexpr int64_t kFresh = kDay / 3;
  constexpr size_t kGoods = 6;
  auto& shop = player.Kept<pb::BeautyShopInfoResp>();
  // While the time of the next change lies ahead, the kept goods stand, less what was bought. A
  // player without a shop has 0 here, so the first call draws one.
  if (shop.freshtime() > player.now) return shop;
  // Rounds up to the next multiple of 28800, so the shop changes at fixed times however late it is
  // opened. At 100000 the division gives 3, and the next change is at 4 * 28800 = 115200.
  shop.set_freshtime(Player::Moment((player.now / kFresh + 1) * kFresh));
  shop.clear_shopinfos();
  std::vector<const ConfBeautyShop::Item*> rest;
  for (const ConfBeautyShop::Item& row : ServerTable<ConfBeautyShop>().dict) rest.push_back(&row);
  // Seeded once and shared by later calls and by the players, so each draw continues the same
  // sequence.
  static std::mt19937 random(std::random_device{}());
  // Draws without putting back, so no row is offered twice. A table with fewer than six rows ends
  // the loop early.
  while (!rest.empty() && static_cast<size_t>(shop.shopinfos_size()) < kGoods) {
    std::vector<int> weights;
    // Built anew for each draw, because the indexes must match what is left in rest.
    for (auto* row : rest) weights.push_back(row->Weight);
    // The chance is a row's weight over the sum of what is left: with weights 1 and 3 the second
    // is chosen three times in four.
    const auto chosen = std::discrete_distribution<ptrdiff_t>(weights.begin(), weights.end())(random);
    shop.add_shopinfos()->set_shopid(rest[static_cast<size_t>(chosen)]->Id);
    rest.erase(rest.begin() + chosen);
  }
  return shop;
}

pb::BeautyShopInfoResp ShopInfo(Player& player, const pb::BeautyShopInfoReq&) {
  return Shop(player);
}

// Draws nothing by request: it returns the goods on offer, which change here only if their time
// has come.
pb::BeautyShopRefreshResp ShopRefresh(Player& player, const pb::BeautyShopRefreshReq&) {
  const pb::BeautyShopInfoResp& shop = Shop(player);
  pb::BeautyShopRefreshResp reply;
  reply.set_freshtime(shop.freshtime());
  *reply.mutable_shopinfos() = shop.shopinfos();
  return reply;
}

pb::BeautyShopBuyResp ShopBuy(Player& player, const pb::BeautyShopBuyReq& request) {
  // Going through Shop first replaces goods whose time is up, so something seen in an older
  // selection is refused as gone.
  auto& goods = *Shop(player).mutable_shopinfos();
  auto good = std::ranges::find_if(goods, [&](auto& one) { return one.shopid() == request.shopid(); });
  if (good == goods.end()) throw Refusal("it isn't on offer", Refusal::Gone);
  const ConfBeautyShop::Item& row = ServerTable<ConfBeautyShop>().dict.at(request.shopid());
  // A pair of numbers, the item to pay with and the amount. The size is checked before either is
  // read.
  const std::vector<int> cost = NumberList(row.Cost);
  if (cost.size() != 2) throw Refusal("it has no price");
  player.Pay({{cost[0], cost[1]}});
  player.Give(row.ItemID, row.Num);
  // An offer can be bought once. It stays away until the next change of the shop.
  goods.erase(good);
  pb::BeautyShopBuyResp reply;
  reply.set_shopid(request.shopid());
  return reply;
}

// ---- what happens by itself

Girl Joining(const ConfBeauty::Item& row) {
  Girl girl;
  girl.set_beautyid(row.Id);
  girl.set_beautylevel(1);
  // Only the first dress of the row is given; the rest of the list is passed over. Written as a
  // loop, this also copes with a row that has no dresses.
  for (int skin : NumberList(row.Skin)) {
    if (girl.skinids().empty()) girl.add_skinids()->set_skinid(skin);
  }
  return girl;
}

// They join the lord as his castle grows.
void Join(Player& player) {
  const int castle = player.BuildingLevel(kCastle);
  for (const ConfBeauty::Item& row : ServerTable<ConfBeauty>().dict) {
    // An Unlock below 1 marks a companion whom the castle doesn't bring. GiveDress can still add
    // her.
    if (row.Unlock < 1 || row.Unlock > castle) continue;
    // Makes the function repeatable: whoever has joined, by whatever way, isn't added a second
    // time.
    if (std::ranges::any_of(Girls(player), [&](auto& girl) { return girl.beautyid() == row.Id; })) continue;
    *Girls(player).Add() = Joining(row);
    // The last entry is the one just added.
    TellOf(player, *Girls(player).rbegin());
  }
}

// The value of her level plus that of the affection skills she has reached. With needs of 100 and
// 300, an affection of 150 counts the first skill and not the second. A level without a row counts
// as 0.
int64_t PowerOf(const Girl& girl) {
  const ConfBeauty::Item& row = RowOf(girl);
  auto* level = LevelOf(girl.beautyid(), girl.beautylevel());
  int64_t power = level ? level->FightValue : 0;
  const std::vector<int> skills = NumberList(row.AffectionSkill), needs = NumberList(row.SkillPhase);
  for (size_t i = 0; i < skills.size() && i < needs.size(); ++i) {
    if (girl.beautynice() >= needs[i]) power += ServerTable<ConfBeautySkill>().dict.at(skills[i]).FightValue;
  }
  return power;
}

// Adds up the power from nothing and passes on just the change since the last count. From 5000 to
// 5300 the lord gains 300, and a second run gains him 0. Code that raises a level or affection
// thus needn't touch his power itself.
void CountPower(Player& player) {
  int64_t power = 0;
  for (const Girl& girl : Girls(player)) power += PowerOf(girl);
  pb::GeneralPowerMsg& counted = player.Kept<pb::GeneralPowerMsg>();
  player.GivePower(power - counted.beautypower());
  // Remembers what has been passed on; without it the same power would be given again at the next
  // count.
  counted.set_beautypower(power);
}

// What their levels and skills do for the lord.
Amounts OfGirls(const Player& player) {
  Amounts buffs;
  // Appends without merging, so a buff that comes from two companions stands in the list twice.
  auto add = [&](const sintint& given) {
    for (const auto& buff : ToAmounts(given)) buffs.push_back(buff);
  };
  for (const Girl& girl : player.Kept<pb::BeautyInfosResp>().userbeautylist()) {
    const ConfBeauty::Item& row = RowOf(girl);
    if (auto* level = LevelOf(girl.beautyid(), girl.beautylevel())) add(level->EffectBuff);
    const std::vector<int> ofLove = NumberList(row.AffectionSkill), needs = NumberList(row.SkillPhase);
    for (size_t i = 0; i < ofLove.size() && i < needs.size(); ++i) {
      if (girl.beautynice() >= needs[i]) add(ServerTable<ConfBeautySkill>().dict.at(ofLove[i]).EffectBuff);
    }
    const std::vector<int> ofStars = NumberList(row.StarSkill);
    // Star skills go by their position: with two stars the skills at 0 and 1 count. Affection
    // skills above go by thresholds instead.
    for (size_t i = 0; i < ofStars.size() && static_cast<int>(i) < girl.beautystar(); ++i) {
      add(ServerTable<ConfBeautySkill>().dict.at(ofStars[i]).EffectBuff);
    }
  }
  return buffs;
}

// One is with him from the start, and knows him a little.
void Begin(Player& player) {
  // The first in the table's order, whatever her Unlock says. Join finds her already there later
  // on.
  const ConfBeauty::Item& first = *ServerTable<ConfBeauty>().dict.begin();
  Girl& girl = *Girls(player).Add();
  girl = Joining(first);
  girl.set_beautynice(90);
  for (auto [id, count] : Amounts{{kRose, 60}, {kStarCoin, 320}, {1300101, 3}, {1300201, 1}, {1300001, 1}}) {
    player.Give(id, count);
  }
}

// A dress is owned or not, so the count is 0 or 1.
int64_t CountDresses(const Player& player, int skin) {
  return std::ranges::any_of(player.Kept<pb::BeautyInfosResp>().userbeautylist(),
                             [&](auto& girl) { return Has(girl, skin); });
}

// To her for whom it was made. She joins the lord with it, if she hasn't yet.
void GiveDress(Player& player, int skin, int64_t amount) {
  // Dresses are only ever given here: zero or a negative amount takes nothing away, and an amount
  // of 5 does the same as 1.
  if (amount < 1) return;
  for (const ConfBeauty::Item& row : ServerTable<ConfBeauty>().dict) {
    if (std::ranges::count(NumberList(row.Skin), skin) == 0) continue;
    auto& all = Girls(player);
    auto known = std::ranges::find_if(all, [&](auto& girl) { return girl.beautyid() == row.Id; });
    // Settled before Add, because adding to the list may invalidate the iterator and changes where
    // the end is.
    const bool isNew = known == all.end();
    Girl& girl = isNew ? *all.Add() : *known;
    if (isNew) girl = Joining(row);
    // Joining may just have given her this very dress, if it is the first in her list; the test
    // keeps it from being there twice.
    if (!Has(girl, skin)) girl.add_skinids()->set_skinid(skin);
    TellOf(player, girl);
  }
}

std::string Admire(Player& player, std::istringstream& words) {
  int affection = 0;
  // A missing or unreadable number leaves 0, so the bare command resets the affection.
  words >> affection;
  for (Girl& girl : Girls(player)) {
    // Kept between 0 and each companion's own maximum, so one number serves for those with
    // different limits.
    girl.set_beautynice(std::clamp(affection, 0, RowOf(girl).MaxAffection));
    TellOf(player, girl);
  }
  return "ok";
}
const Command admire{"admire", "admire 390: the affection of all companions who have joined", Admire};

// Ties two kinds of goods to the functions that count and give them, so that rewards can hold
// pieces and dresses.
const Goods pieces{130, {CountPieces, GivePieces}}, dresses{131, {CountDresses, GiveDress}};
constexpr int kOrigin = 8;
const Buffs::Source girls{kOrigin, OfGirls};
const Beginning beginning{"companions", Begin};
// Both can run any number of times: Join skips those who are there, and CountPower passes on
// differences.
const Due joining(Join), power(CountPower);
// Sets the count rather than adding to it, so meetings not used today don't carry over.
const DayCounts::Midnight day{[](Player& player) { DayCounts::Set(player, kMeetings, kMeetingsADay); }};
const Requests requests{
    {ProtoDef::GIRL_INFO, Info},          {ProtoDef::GIRL_CHANGE_NAME, Rename},
    {ProtoDef::GIRL_SEND_ROSE, SendRose}, {ProtoDef::GIRL_UP_EQUIP, Wear},
    {ProtoDef::GIRL_DRESS, Dress},        {ProtoDef::GIRL_COMPOSE_EQUIP, Compose},
    {ProtoDef::GIRL_SHOP_INFO, ShopInfo}, {ProtoDef::GIRL_SHOP_REFRESH, ShopRefresh},
    {ProtoDef::GIRL_SHOP_BUY, ShopBuy},   {ProtoDef::GIRL_MEET, Meet},
    {ProtoDef::GIRL_UP_STAR, UpStar},     {ProtoDef::GIRL_UP_LEVEL, UpLevel},
};

}  // namespace
