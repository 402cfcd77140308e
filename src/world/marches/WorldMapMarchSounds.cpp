// What a march sounds like: a horn first, and then the tread of its kind.
#include "core/AudioManager.h"
#include "data/bundles/AssetLoader.h"
#include "engine/motion/Tween.h"
#include "proto/WorldMsg.pb.h"
#include "world/marches/WorldMapMarch.h"

namespace {

using March = pb::WorldMarchResp;

// Orders and records number their types alike.
const char* TreadOf(int type) {
  // Wagons and scouts have treads of their own; all other types, unknown numbers included, get
  // "U_071".
  const bool hasWagons =
      type == March::GATHER_RESOURCE || type == March::ALLIANCE_TRADE || type == March::ALLIANCE_MARKETER;
  return hasWagons ? "U_072" : type == March::SCOUT ? "U_081" : "U_071";
}

// When the horn can't be played, next doesn't run either, so the tread is left out too.
void PlayHorn(std::function<void()> next) {
  static const std::string kHorn = "U_063";
  if (!AudioManager::instance().PlayEffect(kHorn)) return;
  // The clip is loaded just to learn its length. The asset is given back at once, while the shared
  // pointer keeps the clip for the rest of the call.
  auto follow = [next = std::move(next)](const std::shared_ptr<AudioClip>& horn) {
    AssetLoader::UnloadAsset(kHorn);
    if (horn) Sequence().Pause(horn->Length()).Call(next).Unscaled().Play();
  };
  AssetLoader::LoadAsset<AudioClip>(kHorn, std::move(follow), true);
}

}  // namespace

void WorldMapMarch::PlayStartMarchAudio(const pb::WorldMarchReq& req) {
  // Takes a copy of the order, since the tread sounds after the horn, when the caller's order may
  // be gone.
  PlayHorn([req] { instance().PlayMarchAudio(req); });
}

void WorldMapMarch::PlayMarchAudio(const pb::WorldMarchReq& req) {
  const bool isScout = req.marchtype() == pb::WorldMarchReq::SCOUT;
  AudioManager::instance().PlayEffect(TreadOf(isScout ? 0 : req.marchtype()));
}

void WorldMapMarch::PlayOtherStartMarchAudio(Record res) {
  // A scout is heard without the horn.
  if (res->type() == March::SCOUT) return PlayClickMarchAudio(*res, false);
  PlayHorn([res] { instance().PlayClickMarchAudio(*res, false); });
}

void WorldMapMarch::PlayClickMarchAudio(const pb::WorldMarchResp& res, bool isLoop) {
  const char* tread = TreadOf(res.type());
  if (isLoop) {
    AudioManager::instance().PlayLoopEffect(tread);
  } else {
    AudioManager::instance().PlayEffect(tread);
  }
}

// The loop is found by its tread, so the record must have the type with which it was started.
void WorldMapMarch::StopClickMarchAudio(const pb::WorldMarchResp& res) {
  AudioManager::instance().StopLoopEffect(TreadOf(res.type()));
}
