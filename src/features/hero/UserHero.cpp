/*
 * Keeps one shared record for each hero the tables know and brings it in line with the server.
 * Login and hero packets both end in UpdateHero, which makes unknown heroes through Put, copies
 * news into known ones and then sends one event. MyHeros holds what is known in this session,
 * while records outlives a login, so that a HeroRecord held elsewhere goes on being updated. The
 * queries filter MyHeros, and the requests send a BuildingReqMsg built by About.
 */
#include "features/hero/UserHero.h"

#include <algorithm>
#include <array>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Looks.h"
#include "engine/widgets/Image.h"
#include "features/hero/HeroStars.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/SwitchServerData.h"
#include "player/UserWall.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(UserHero)

namespace {

pb::BuildingReqMsg About(int64_t id) {
  pb::BuildingReqMsg request;
  request.set_id(id);
  return request;
}

}  // namespace

void UserHero::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserHero::OnLogin);
  // These three packets carry the same message, a single hero's record, so one handler serves
  // them.
  for (int opcode : std::initializer_list<int>{ProtoDef::C2S_HEROSHARD_BUY, ProtoDef::PUSH_USERHEROMSG,
                                               ProtoDef::C2S_HERO_CONTROL}) {
    Listen(Packet(opcode), &UserHero::OnHero);
  }
  Listen(Packet(ProtoDef::C2S_WALL_HERO_LEAVE), &UserHero::OnLeftWall);
}

void UserHero::OnLogin(const Message& message) {
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!login) return;
  // With the map empty, UpdateHero finds no earlier record and takes the path through Put, so a
  // login opens no level windows. The objects themselves stay in records.
  MyHeros.clear();  // of those whom somebody has asked for meanwhile, nothing was known
  UpdateHero(login->userherolist().userherolist());
}

void UserHero::OnHero(const Message& message) {
  // Wrapped in an array of one so that UpdateHero can treat it like the list from a login.
  UpdateHero(std::array{GameBase::Packet::Read<pb::UserHeroMsg>(message)});
}

template<class List>
void UserHero::UpdateHero(const List& heroes) {
  if (heroes.empty()) return;
  HeroRecord added;
  for (const pb::UserHeroMsg& told : heroes) {
    HeroRecord known = Find(told.heroid());
    if (!known) {
      known = Put(UserHeroMsg(told));
      // Put gives nothing for a hero without a row in ConfHero, and such a hero is skipped.
      if (!known) continue;
      if (known->IsOwned()) added = known;
      continue;
    }
    // Both comparisons need the old state and level, so they have to come before CloneFrom
    // overwrites them.
    if (!known->IsOwned() && told.state() != UserHeroMsg::kNotOwned) added = known;
    if (known->level != told.level()) {
      // The old star count was already limited by CloneFrom, while the new one comes straight from
      // the packet and gets its upper limit here.
      UIManager::Open(ReachedHeroLevel{told.heroid(), known->level, told.level(), known->heroStar,
                                       std::min(told.herostar(), UserHeroMsg::kMostStars)});
    }
    known->CloneFrom(told);
  }
  if (added) {
    MsgDef::MSG_USERHERO_NEW.Send(added);
  } else {
    Dispatcher::Send(this, MsgDef::MSG_USERHERO_UPDATE, {}, 0);
  }
}

// ---- who there is

HeroRecord UserHero::Find(int heroID) const {
  auto found = MyHeros.find(heroID);
  return found == MyHeros.end() ? nullptr : found->second;
}

// A hero not heard of gets a record at level 1 with 1 star, marked as not owned. It is stored in
// MyHeros, so later calls, and a later packet about him, use the same object.
HeroRecord UserHero::GetData(int heroID) {
  if (HeroRecord known = Find(heroID)) return known;
  UserHeroMsg unknown(heroID, 1, 1);
  unknown.state = UserHeroMsg::kNotOwned;
  return Put(unknown);
}

HeroRecord UserHero::Put(const UserHeroMsg& hero) {
  if (!hero) return nullptr;
  HeroRecord& record = records[hero.heroId];
  // The object is made once and afterwards overwritten in place. Putting a new pointer here
  // instead would leave earlier holders with a record that no longer changes.
  if (!record) record = std::make_shared<UserHeroMsg>();
  *record = hero;
  return MyHeros[hero.heroId] = record;
}

bool UserHero::ContainHeroID(int heroID) const {
  const HeroRecord hero = Find(heroID);
  // Having a record isn't enough, since heroes with nothing but shards have one too.
  return hero && hero->IsOwned();
}

int UserHero::GetHeroClipCount(int heroId) const {
  const HeroRecord hero = Find(heroId);
  return hero ? hero->debris : 0;
}

HeroRecords UserHero::GetOwnedHero() const {
  HeroRecords owned;
  for (auto& [id, hero] : MyHeros) {
    if (hero->IsOwned()) owned.push_back(hero);
  }
  return owned;
}

HeroRecords UserHero::GetOwnedIdleHero(int armyType) const {
  HeroRecords idle;
  for (auto& [id, hero] : MyHeros) {
    const bool isFree = !hero->march && (hero->state == 0 || hero->state == 1);
    // The test of *hero makes sure that there is a config row before ArmyType is read from it.
    if (isFree && *hero && hero->ConfigData()->ArmyType == armyType) idle.push_back(hero);
  }
  return idle;
}

HeroRecords UserHero::GetWallHero() const {
  HeroRecords guards(4);
  const auto& wall = UserWall::instance().WallData();
  // Without wall data the loop doesn't run, and the four places stay null.
  for (size_t i = 0; wall && i < guards.size(); ++i) guards[i] = Find(wall->heroes[i]);
  return guards;
}

void UserHero::SortHeroList(HeroRecords& heroes) {
  auto rank = [](const UserHeroMsg& hero) {
    auto* row = hero.ConfigData();
    // Compared from left to right, with the greater first: one who can be summoned at quality 1
    // comes before an owned hero of quality 4. A hero without a config row ranks below quality 0,
    // and the id settles ties, so the order doesn't depend on how the list came in.
    return std::tuple(hero.CanCall(), row ? row->Quality : -1, hero.level, hero.heroId);
  };
  // Each is ranked once: the rules walk tables.
  std::vector<std::pair<decltype(rank(UserHeroMsg())), HeroRecord>> ranked;
  // Entries are dereferenced unchecked, so the list must hold no null. The result of GetWallHero
  // can hold some and doesn't fit here as it is.
  for (HeroRecord& hero : heroes) ranked.emplace_back(rank(*hero), hero);
  std::sort(ranked.begin(), ranked.end(), [](auto& a, auto& b) { return a.first > b.first; });
  for (size_t i = 0; i < heroes.size(); ++i) heroes[i] = ranked[i].second;
}

void UserHero::SetHeroQuality(Image& sprite, int quality) {
  static constexpr const char* kFrames[] = {"props_gray", "props_green", "props_blue", "props_purple",
                                            "props_orange"};
  // Quality 2 gives props_blue. A value outside 0 to 4 leaves the sprite as it was.
  if (quality >= 0 && quality < std::ssize(kFrames)) sprite.SetSprite(kFrames[quality]);
}

void UserHero::SetHeroQualityLevelBack(Image& sprite, int quality) {
  const std::string_view back = Looks::HeroLevelBack(quality);
  if (!back.empty()) sprite.SetSprite(std::string(back));
}

// ---- the two ways in which stars go

bool UserHero::IsSecondHero() {
  constexpr int kStarsByHero = 28;
  return SwitchServerData::instance().GetSwitchBool(kStarsByHero);
}

const ConfHeroStarV2::Item* UserHero::GetHeroStarV2Excel(int heroId, int star) {
  for (const ConfHeroStarV2::Item& row : ConfigLoader::Get<ConfHeroStarV2>().dict) {
    // A row is picked by hero and star together, so the table is searched from the start. The
    // pointer leads into the loaded table, and the caller doesn't own it.
    if (row.HeroID == heroId && row.Star == star) return &row;
  }
  return nullptr;
}

const ConfHeroShard::Item* UserHero::GetHeroShardExcel(int heroId) {
  for (const ConfHeroShard::Item& row : ConfigLoader::Get<ConfHeroShard>().dict) {
    if (row.HeroId == heroId) return &row;
  }
  return nullptr;
}

// ---- requests

void UserHero::HeroControl(int heroID, int type, int itemID, int num) {
  pb::BuildingReqMsg request = About(heroID);
  // The kind of action travels in the request's own itemid; the item to spend and its number go
  // into item1.
  request.set_itemid(type);
  request.mutable_item1()->set_itemid(itemID);
  request.mutable_item1()->set_itemcount(num);
  NetworkService::GameClientSend(ProtoDef::C2S_HERO_CONTROL, request);
}

// The answer doesn't tell who stands on the wall now.
void UserHero::HeroWallControl(int heroID) {
  Ask(this, ProtoDef::C2S_WALL_HEROCONTROL, About(heroID), [this, heroID] {
    // Looked up again when the answer comes, because MyHeros may have been cleared since the
    // request. His ArmyType decides which place on the wall he takes.
    const HeroRecord hero = Find(heroID);
    if (hero && *hero) UserWall::instance().SetHero(hero->ConfigData()->ArmyType, heroID);
  });
}

void UserHero::HeroWallDown(int heroID) {
  NetworkService::GameClientSend(ProtoDef::C2S_WALL_HERO_LEAVE, About(heroID));
}

void UserHero::OnLeftWall(const Message& message) {
  // Here the answer does bring the whole wall, so it replaces the local one and no single place
  // has to be worked out.
  const auto wall = GameBase::Packet::Read<pb::UserWallMsg>(message);
  UserWall::instance().SetWall(&wall);
}

void UserHero::BuyHeroShard(int itemID) {
  NetworkService::GameClientSend(ProtoDef::C2S_HEROSHARD_BUY, About(itemID));
}

void UserHero::UpHeroStar(const UserHeroMsg& hero) {
  // The answer only brings up the text. The hero's record isn't touched here.
  Ask(this, ProtoDef::C2S_HEROSTAT_UPLEVEL, About(hero.heroId),
      [] { UIManager::Tell("hero_upstar_success"); });
}
