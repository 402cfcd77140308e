/*
 * Keeps two sets of march records in step with the server's messages: the player's own in
 * `myMarchJob`, those around the camera in `marchLineLib`. A login fills the own ones, and later
 * pushes replace or drop them one by one. Pushes about seen marches go through SeedMarchLine and
 * Forget, which also have WorldMapFootManager draw or remove the lines. GetMarchArmy and GiveBack
 * lend pooled army objects to those lines.
 */
#include "world/marches/WorldMapMarch.h"

#include <cmath>
#include <unordered_set>

#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/ObjectPool.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/bundles/AssetLoader.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "engine/values/Random.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "startup/Game.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/Travel.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapDef.h"
#include "world/armies/WorldMapMarchArmyBase.h"
#include "world/marches/WorldMapFootManager.h"

REGISTER_COMPONENT(WorldMapMarch)

void WorldMapMarch::OnStart() {
  BaseGameSingleton::OnStart();
  // The login reply has to be handled before the greeting, because OnGreeted compares the new
  // `myMarchJob` with `beforeLogin`.
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &WorldMapMarch::OnLogin);
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &WorldMapMarch::OnGreeted);
  Listen(MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH, &WorldMapMarch::OnMyMarch);
  Listen(MsgDef::MSG_WORLD_CAMP_TEMPLATES_RESP, &WorldMapMarch::OnFormations);
  Listen(MsgDef::MSG_WATCH_TOWER_MARCH, &WorldMapMarch::OnLocate);
  Listen(MsgDef::MSG_SERVER_PUSH_MARCHES, &WorldMapMarch::OnMarches);
  Listen(MsgDef::MSG_SERVER_PUSH_MARCH, &WorldMapMarch::OnMarch);
  Listen(MsgDef::MSG_SERVER_PUSH_TIP, &WorldMapMarch::OnTip);
}

void WorldMapMarch::ClearData() {
  marchLineLib.clear();
  // The older copy wins: when data is cleared twice before a greeting, `beforeLogin` still holds
  // what the open panels know.
  if (beforeLogin.empty()) beforeLogin.swap(myMarchJob);
  myMarchJob.clear();
}

WorldMapMarch::Record WorldMapMarch::GetMarchResp(int64_t marchId) const {
  if (auto* own = myMarchJob.TryGetValue(marchId)) return *own;
  auto* seen = marchLineLib.TryGetValue(marchId);
  return seen ? (*seen)->Shared() : nullptr;
}

// ---- the player's own

void WorldMapMarch::OnLogin(const Message& message) {
  myMarchJob.clear();
  if (auto* reply = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message)) {
    for (const pb::WorldMarchResp& march : reply->marchs().marchs()) {
      myMarchJob[march.marchid()] = std::make_shared<const pb::WorldMarchResp>(march);
    }
  }
  if (Travel::IsOnMap()) {
    UIManager::instance().OpenUI(UIConst::worldMapMarchStatePanel);
  }
}

// A march may have been hurried, called back or come home unheard, and panels about it are open.
void WorldMapMarch::OnGreeted(const Message&) {
  auto stage = [](const pb::WorldMarchResp& march) {
    return std::tuple(march.marchstate(), march.starttime(), march.endtime());
  };
  // Emptied as it is read, so that the next ClearData can keep a fresh copy. Only marches known
  // before are walked, so one that is new since then isn't announced here.
  for (const auto& [id, march] : std::exchange(beforeLogin, {})) {
    auto* now = myMarchJob.TryGetValue(id);
    pb::WorldMarchResp told = now ? **now : *march;
    // A march that the login no longer lists is told as home, with the rest of its last record as
    // it was.
    if (!now) told.set_marchstate(pb::WorldMarchResp::ARRIVED_HOME);
    // An end that went from 500 to 440 is told; a march with the same state and times stays quiet.
    // OnMyMarch hears this as well, which leaves `myMarchJob` with the same content.
    if (stage(told) != stage(*march)) MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH.Send(std::move(told));
  }
}

void WorldMapMarch::OnMyMarch(const Message& message) {
  auto* march = MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH.In(message);
  if (!march) return;
  if (march->marchstate() == pb::WorldMarchResp::ARRIVED_HOME) {
    myMarchJob.erase(march->marchid());
  } else {
    // A new record is stored and the old one left alone, so whoever still holds the old pointer
    // sees no change under his hands.
    myMarchJob[march->marchid()] = std::make_shared<const pb::WorldMarchResp>(*march);
  }
}

std::vector<int> WorldMapMarch::FormationsOfHero(int heroId) const {
  std::vector<int> formations;
  for (auto& [id, formation] : formationLib) {
    const bool isIn =
        std::ranges::count(formation->heros(), heroId, [](auto& place) { return place.value(); }) > 0;
    if (isIn) formations.push_back(id);
  }
  return formations;
}

void WorldMapMarch::OnFormations(const Message& message) {
  auto* formations = MsgDef::MSG_WORLD_CAMP_TEMPLATES_RESP.In(message);
  if (!formations) return;
  // The answer replaces all formations, so any that it doesn't name are gone.
  formationLib.clear();
  for (const pb::CampTemplate& formation : formations->templates()) {
    formationLib[formation.id()] = std::make_shared<const pb::CampTemplate>(formation);
  }
}

WorldMapMarch::Marches WorldMapMarch::GetMyMarchSplitMarketList() const {
  Marches others;
  for (auto& [id, march] : myMarchJob) {
    // Only the map is new; the records are shared with `myMarchJob`.
    if (march->type() != pb::WorldMarchResp::ALLIANCE_MARKETER) others[id] = march;
  }
  return others;
}

// ---- those around the camera

void WorldMapMarch::OnMarches(const Message& message) {
  auto* pushed = MsgDef::MSG_SERVER_PUSH_MARCHES.In(message);
  if (!pushed || !WorldMapCamera::Instance) return;
  // Well inside the kingdom the server tells all that are near, so the others have gone.
  const Vector2Int focus = WorldMapCamera::Instance->GetFocusPoint();
  constexpr Vector2Int kEdge = WorldMapDef::WorldWhiteGridOffset, kSize = WorldMapDef::WorldMapSize;
  // The focus must be further than kEdge from all four sides. Nearer to one, a march missing from
  // the list keeps its record and its line.
  if (focus.x > kEdge.x && focus.y > kEdge.y && focus.x < kSize.x - kEdge.x && focus.y < kSize.y - kEdge.y) {
    std::unordered_set<int64_t> listed;
    for (const pb::WorldMarchResp& march : pushed->marchs()) listed.insert(march.marchid());
    for (auto& [id, march] : marchLineLib) {
      if (!listed.contains(id)) Forget(int64_t{id});
    }
  }
  // With `false` no starting sound plays for marches that merely come into view.
  for (const pb::WorldMarchResp& march : pushed->marchs()) SeedMarchLine(march, false);
}

void WorldMapMarch::OnMarch(const Message& message) {
  auto* march = MsgDef::MSG_SERVER_PUSH_MARCH.In(message);
  if (!march) return;
  if (march->marchstate() == pb::WorldMarchResp::ARRIVED_HOME) {
    // Dropping a march needs no camera, so it is done even where a new record would be passed
    // over.
    Forget(march->marchid());
  } else if (WorldMapCamera::Instance) {
    SeedMarchLine(*march, true);
  }
}

void WorldMapMarch::Forget(int64_t marchId) {
  if (marchLineLib.erase(marchId) > 0) WorldMapFootManager::instance().RemoveDirtyFootPrint(marchId);
}

void WorldMapMarch::SeedMarchLine(const pb::WorldMarchResp& march, bool isStartMarch) {
  auto record = std::make_shared<const pb::WorldMarchResp>(march);
  std::shared_ptr<WorldMapMarchVO>& seen = marchLineLib[march.marchid()];
  if (seen) {
    // The leg that is over ends first, with its fight.
    WorldMapFootManager::instance().UpdateOnceFootPrints(seen);
    seen->Seed(std::move(record));
  } else {
    // The sound comes first, because `record` is empty once the next line has moved it.
    if (isStartMarch && march.marchstate() == pb::WorldMarchResp::MARCHING) PlayOtherStartMarchAudio(record);
    seen = std::make_shared<WorldMapMarchVO>(std::move(record));
    const bool isOnItsWay = march.marchstate() == pb::WorldMarchResp::MARCHING ||
                            march.marchstate() == pb::WorldMarchResp::RETURNING;
    if (isOnItsWay && !seen->HasLeg()) {
      Log::Warning("the march ", march.marchid(), " of type ", static_cast<int>(march.type()),
                   " can't be shown on its way");
    }
  }
  // Now with the new record: a line that ended above is made anew for the next leg, and one that
  // is still there is shown again if its state or end point has changed.
  WorldMapFootManager::instance().UpdateOnceFootPrints(seen);
}

// ---- going to a march

void WorldMapMarch::GotoMarchArmy(int64_t marchId) {
  // Sends only the request; the camera moves in OnLocate, when MSG_WATCH_TOWER_MARCH comes in.
  WorldMap::instance().SendRallyMarchReq(marchId, 1);
}

void WorldMapMarch::OnLocate(const Message& message) {
  auto* march = MsgDef::MSG_WATCH_TOWER_MARCH.In(message);
  if (!march) return;
  // The record is copied, since the message may be gone when the callback runs. The place is
  // worked out only then, as the army may have moved on.
  Travel::OnMap([march = *march] {
    if (!WorldMapCamera::Instance) return;
    const Vector2 place = PresentPlace(march);
    WorldMapCamera::Instance->QuickLocate(place.x, place.y);
    Game::instance().StartRoutine(WorldMap::instance().GotoArmy(march));
  });
}

// ---- times

int WorldMapMarch::CalcMarchTime(double normalOne, double normalTwo, double blackLand, double speed) {
  // Without the parameter the percentage is 0, and `part` then counts black land as taking no
  // time.
  const int percent = Parameters::Int("MapBlackLandMarchParam", 0);
  // Each part of the route is rounded up by itself.
  auto part = [](double tiles, double pace) {
    // Time grows more slowly than length: before rounding, 16 times the tiles take 8 times as
    // long, since 16 to the power of 0.75 is 8. A part without length or speed adds nothing.
    return tiles > 0 && pace > 0 ? std::ceil(std::pow(tiles * WorldMapDef::DistancePara, 0.75) * 100 / pace)
                                 : 0;
  };
  const double time =
      part(normalOne, speed) + part(normalTwo, speed) + part(blackLand, percent * speed / 100);
  // The bounds give even an empty route one second and keep the result within what an int can
  // hold.
  return static_cast<int>(std::clamp(time, 1.0, 1e9));
}

// ---- what the server has to say

void WorldMapMarch::OnTip(const Message& message) {
  auto* tip = MsgDef::MSG_SERVER_PUSH_TIP.In(message);
  if (!tip) return;
  const std::string text = Language::GetLang(Concat(tip->key()));
  if (tip->value() == 1) ConfirmPanel::OpenNotice(text);
  // A tip with any value but 0 or 1 shows nothing.
  if (tip->value() == 0) UIManager::ShowLog(text);
}

// ---- armies

WorldMapMarchArmyBase* WorldMapMarch::GetMarchArmy(int skinId, SceneObject* troop) {
  constexpr int kInAdvance = 5;
  auto find = [this](const std::string& name, const char* layout, int inAdvance) -> ObjectPool* {
    if (ObjectPool* pool = ObjectPoolManager::Get(name)) return pool;
    SceneObject* stored = nullptr;
    if (Layout::Has(layout)) {
      AssetLoader::LoadAsset<SceneObject>(
          layout, [&](SceneObject* loaded) { stored = loaded; }, false);
    }
    return stored ? &ObjectPoolManager::AddObjectPool(name, stored, object, inAdvance) : nullptr;
  };
  // All skins share one layout but each has a pool of its own, so armies are used again only
  // within their skin. Without that layout the usual army takes over.
  ObjectPool* pool = skinId > 0 ? find(Concat("troopSkin_", skinId), "WorldMapMarchArmySkin", 0) : nullptr;
  if (!pool) pool = find("defaultTroopSkin", "WorldMapMarchArmy", kInAdvance);
  // Given back before the spawn, so that the same army can be used again. This happens without a
  // pool too, which leaves the troop object empty.
  GiveBack(troop->InChildren<WorldMapMarchArmyBase>(true));
  if (!pool) return nullptr;
  SceneObject* spawned = pool->Spawn();
  spawned->SetParent(troop);
  spawned->SetLocalPosition({});
  spawned->SetLocalRotation({});
  spawned->SetLocalScale({1, 1, 1});
  auto* army = spawned->Get<WorldMapMarchArmyBase>();
  // GiveBack returns the army by this pointer, and destroys one that has none.
  if (army) army->pool = pool;
  return army;
}

// Armies wait below this manager, since the lines come and go.
void WorldMapMarch::GiveBack(WorldMapMarchArmyBase* army) {
  if (!army) return;
  // Once this manager is destroyed there is no place left for armies to wait in, so they go for
  // good.
  if (!army->pool || IsDestroyed()) return army->object->Destroy();
  army->object->SetParent(instance().object);
  army->pool->Despawn(army->object);
}

// ---- for developers

void WorldMapMarch::OnAddMarch(int addNum) {
  const pb::LoginResponseMsg& own = Login::instance().loginMsg();
  constexpr int kReach = 300, kSeconds = 300;
  for (int i = 0; i < addNum; ++i) {
    pb::WorldMarchResp march;
    // The ids are random, so two can be alike; the later march then takes over the entry of the
    // earlier one.
    march.set_marchid(10000 + Random::Shared().Int(1, 9999));
    march.set_owneruid(own.gameuid());
    march.set_ownername(own.general().name());
    march.mutable_startpoint()->set_x(own.x());
    march.mutable_startpoint()->set_y(own.y());
    march.mutable_targetpoint()->set_x(own.x() + Random::Shared().Int(-kReach, kReach));
    march.mutable_targetpoint()->set_y(own.y() + Random::Shared().Int(-kReach, kReach));
    march.set_starttime(TimeUtils::GetCurrentTimeSec());
    march.set_endtime(march.starttime() + kSeconds);
    march.set_totaltime(kSeconds);
    march.mutable_targetpointinfo()->set_width(1);
    pb::SimpleUserProfileResp& owner = *march.mutable_owner();
    owner.set_name(own.general().name());
    owner.set_k(own.serverid());
    owner.set_x(own.x());
    owner.set_y(own.y());
    owner.set_level(10);
    owner.set_uid(PlayerInfo::Uid());
    for (int type = 1; type <= 4; ++type) {
      pb::WorldMarchThumbnail& troops = *march.add_thumbnail();
      troops.set_type(type);
      troops.set_num(101010);
    }
    march.add_heroes(1030016);
    // Takes the same way as a pushed march, so it is among those seen and not in `myMarchJob`,
    // although the player is its owner.
    SeedMarchLine(march, true);
  }
}
