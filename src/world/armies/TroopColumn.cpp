/*
 * Turns a march's list of troops into lines of soldiers and passes orders on to them. SetTroops
 * and SetLook fill currentArmies from a fixed pool of line sprites, and Arrange then sets them one
 * behind the other and puts up the banner. Turn, SetSpeed, Attack and Reset reach the lines that
 * are in currentArmies at that moment, so they have to follow the filling. The sounds of a fight
 * load on their own, and isLoud decides whether a clip that arrives late may still play.
 */
#include "world/armies/TroopColumn.h"

#include "core/settings/GameSetting.h"
#include "data/bundles/AssetLoader.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "proto/WorldMsg.pb.h"
#include "world/armies/MarchHeading.h"

REGISTER_COMPONENT(TroopColumn)

namespace {

using Place = WorldMapArmySprite::Place;

constexpr int kRider = 2;  // the type whose lines stand farther apart
constexpr int kCart = 5;   // the first look that is none of troops

// How many stand in a line, and how far apart.
struct Drill {
  int few, many;
  float apart;
  bool isFile = false;  // one behind the other
};
// Indexed by look - 1. A count may go up to 6: beyond that the first line would reach slot 7,
// where the second one begins.
constexpr Drill kDrills[TroopColumn::kLooks] = {{3, 5, 0.46f}, {2, 4, 0.56f},      {3, 5, 0.54f},
                                                {3, 5, 0.46f}, {2, 2, 1.5f, true}, {2, 2, 1.5f, true},
                                                {2, 2, 0.6f},  {5, 5, 0.46f}};

std::vector<Place> PlacesOf(int look, int group) {
  const Drill& drill = kDrills[look - 1];
  const int count = group < 2 ? drill.few : drill.many;
  const bool isSecond = group % 2 == 1;
  std::vector<Place> places;
  for (int i = 0; i < count; ++i) {
    // From the middle outwards, as the slots are numbered; a second line stands in the gaps of the first.
    const int side = i % 2 == 0 ? 1 : -1;
    // Three soldiers 0.46 apart stand at 0, -0.46 and 0.46. An even count has nobody in the
    // middle, so four stand at 0.5, -0.5, 1.5 and -1.5 times the distance.
    const float across = (static_cast<float>((i + 1) / 2 * side) + (count % 2 == 0 ? 0.5f : 0)) * drill.apart;
    const Vector2 at = drill.isFile
                           ? Vector2{0, -drill.apart * static_cast<float>(i)}
                           : Vector2{across + (isSecond ? drill.apart / 2 : 0), i % 2 ? 0.05f : -0.04f};
    places.push_back({isSecond ? i + 7 : i + 1, at});
  }
  return places;
}

// Between a line and the next one.
float StepBetween(int type, int next) {
  // The two lines of one entry share their type and stand closer than lines of different kinds,
  // except for riders, who get 0.4 either way.
  if (type == next) return type == kRider ? 0.4f : 0.2f;
  return type == kRider || next == kRider ? 0.4f : 0.3f;
}

// The places around a target that lies ahead, in tiles from the column's object. They form arcs on the
// column's side of it, one for each kind of troops.
Vector3 AttackPoint(int row, int point, bool isWide) {
  // kPoints is one less than the slots, so that points 0 and 11 lie right at the ends, 80 degrees
  // to either side. In row 0 around a narrow target the middle of the arc is about 1.5 - 1.0 = 0.5
  // ahead of the column, and row 1 lies 0.62 farther back.
  constexpr float kAhead = 1.5f, kHalfArc = 80 * kDegree, kPoints = WorldMapArmySprite::kSlots - 1;
  const float radius = (isWide ? 1.4f : 1.0f) + 0.62f * static_cast<float>(row);
  const float angle = (static_cast<float>(point) / kPoints * 2 - 1) * kHalfArc;
  return {radius * std::sin(angle), 0, kAhead - radius * std::cos(angle)};
}

}  // namespace

// ---- who marches

void TroopColumn::Clear() {
  currentArmies.clear();
  for (WorldMapArmySprite* line : lines) line->SetActive(false);
  banner->SetActive(false);
}

void TroopColumn::AddLine(ArmyData line) {
  // SetTroops looks for room once for an entry, which may need two lines.
  if (currentArmies.size() >= lines.size()) return;
  line.sprite = lines[currentArmies.size()];
  line.sprite->SetSoldiers(PlacesOf(line.look, line.group));
  line.sprite->object->SetLocalScale({kLineSize, kLineSize, kLineSize});
  line.sprite->SetActive(true);
  currentArmies.push_back(line);
}

// The number chooses the groups: 1500 make one thin line (0), 5000 one full line (2), 12000 two
// thin ones (0 and 1) and 60000 two full ones (2 and 3). Rows count the accepted entries alone, so
// an unknown type leaves no empty arc.
void TroopColumn::SetTroops(const Troops& troops, float front) {
  constexpr int kFew = 1999, kMany = 9999, kTwoLines = 49999;
  Clear();
  int row = 0;
  for (const pb::WorldMarchThumbnail& entry : troops) {
    if (currentArmies.size() >= lines.size()) {
      Log::Warning("an army has more lines than are shown");
      break;
    }
    if (entry.type() < 1 || entry.type() > kLooks) {
      Log::Warning("an army has troops of an unknown kind: ", entry.type());
      continue;
    }
    const ArmyData line{entry.type() - 1, entry.type(), row++, entry.num() <= kFew ? 0 : 2};
    if (entry.num() <= kMany) {
      AddLine(line);
      continue;
    }
    const int first = entry.num() <= kTwoLines ? 0 : 2;
    // Both lines share a row and thus an arc; their slots differ, so no two soldiers are given the
    // same point.
    for (int group : {first, first + 1}) AddLine({line.type, line.look, line.row, group});
  }
  Arrange(front);
}

void TroopColumn::SetLook(int look) {
  Clear();
  AddLine({0, std::clamp(look, 1, kLooks), 0, 0});
  Arrange(0);
}

void TroopColumn::Arrange(float front) {
  float z = front;
  for (size_t i = 0; i < currentArmies.size(); ++i) {
    // Lines of types 0 and 2 with a front of 0 lie at 0 and -0.4 * 2.4 = -0.96.
    currentArmies[i].sprite->object->SetLocalPosition({0, 0, z * kSpread});
    if (i + 1 < currentArmies.size()) z -= StepBetween(currentArmies[i].type, currentArmies[i + 1].type);
  }
  // Clear has hidden the banner, so carts and the like go without it.
  if (currentArmies.empty() || currentArmies.front().look >= kCart) return;
  constexpr Place kAlone[] = {{1, {}}};
  banner->SetSoldiers(kAlone);
  banner->SetActive(true);
  banner->object->SetLocalPosition({0.16f, 0, front * kSpread - 0.1f});
}

// ---- how

void TroopColumn::Turn(Vector3 dir) {
  sector = MarchHeading::Sector(dir);
  const MarchHeading heading = MarchHeading::Of(sector);
  for (const ArmyData& line : currentArmies) {
    line.sprite->ChangeSprite(Concat("Army", line.look, "_walk"), heading.direction, heading.isMirrored);
  }
  // Its cloth would be a line when seen from in front or from behind.
  banner->ChangeSprite("ArmyBanner", std::clamp(heading.direction, 2, 4), heading.isMirrored);
}

void TroopColumn::SetFlag(const Color& cloth) {
  banner->color = cloth;
}

void TroopColumn::SetSpeed(float speed) {
  for (const ArmyData& line : currentArmies) line.sprite->SetSpeed(speed);
}

void TroopColumn::Attack(bool isWide, Vector2 shift, bool random) {
  for (const ArmyData& line : currentArmies) {
    Vector3 points[WorldMapArmySprite::kSlots];
    for (int i = 0; i < WorldMapArmySprite::kSlots; ++i) {
      // Fixed in the scene at this moment: if the column moves on, the targets stay.
      points[i] = object->ToWorld(AttackPoint(line.row, i, isWide) + Vector3(shift.x, 0, shift.y));
    }
    line.sprite->Attack(points, random);
  }
}

void TroopColumn::Reset() {
  for (const ArmyData& line : currentArmies) line.sprite->Reset();
}

// ---- sounds

void TroopColumn::PlayAttackAudio() {
  isLoud = true;
  auto has = [this](std::initializer_list<int> types) {
    return std::ranges::any_of(
        currentArmies, [&](const ArmyData& line) { return std::ranges::count(types, line.type) > 0; });
  };
  PlayAudio("U_075", armyAudio);
  if (has({1})) Repeat(&TroopColumn::PlayGuns, 1, 0);
  if (has({2, 4})) PlayAudio("U_074", gunnerAudio);
}

// The callback keeps the bare pointer, so the name has to outlive the load, as a literal does.
void TroopColumn::PlayAudio(const char* name, AudioSource* source) {
  if (!GameSetting::instance().Sound()) return;
  // The source holds the clip, so the loader may count it as given back.
  auto play = [self = Ref<TroopColumn>(this), source, name](const std::shared_ptr<AudioClip>& clip) {
    AssetLoader::UnloadAsset(name);
    // Nothing of the column may be touched before this check: it may be gone, or StopAudio may
    // have run while the clip was loading.
    if (!clip || !self || !self->isLoud) return;
    source->SetClip(clip);
    source->isLooping = true;
    source->Play();
  };
  AssetLoader::LoadAsset<AudioClip>(name, play, true);
}

void TroopColumn::StopAudio() {
  isLoud = false;
  StopRepeating(&TroopColumn::PlayGuns);
  for (AudioSource* source : {armyAudio, goonAudio, gunnerAudio}) {
    source->Stop();
    source->SetClip(nullptr);
  }
}
