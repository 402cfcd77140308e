#include "world/armies/WorldMapMarchHero.h"

#include "engine/text/Text.h"
#include "engine/theme/Sprites.h"
#include "proto/WorldMsg.pb.h"
#include "world/armies/WorldMapMarchArmyBase.h"

REGISTER_COMPONENT(WorldMapMarchHero)

namespace {

using March = pb::WorldMarchResp;

constexpr float kEach = 3, kFade = 0.8f;  // seconds

// By the quality of the hero.
constexpr const char* kFrames[] = {"props_gray", "props_green", "props_blue", "props_purple", "props_orange"};

constexpr int kRallies[] = {March::ALLIANCE_RALLY_BATTLE,  March::RALLY_BOSS,
                            March::RALLY_KING_WAR,         March::BOSS_CALL_PERSONAL_WAR,
                            March::BOSS_CALL_ALLIANCE_WAR, March::ROOKIE_BOSS_PERSONAL_WAR,
                            March::KING_CITY_LEADER_MARCH};

// The portrait under a name of its own: in the scene a hero's icon would show the whole figure. Empty while
// the frame has no time to draw it.
std::string FaceOf(std::string_view icon) {
  static const std::shared_ptr<Atlas> faces = [] {
    auto atlas = std::make_shared<Atlas>("MarchHeroes");
    SpriteLibrary::Add(atlas);
    return atlas;
  }();
  std::string name = Concat("march_", icon);
  if (!SpriteLibrary::Has(name)) {
    const std::shared_ptr<const Sprite> drawn = SpriteLibrary::FindInTime(icon);
    if (!drawn) return {};
    Sprite face = *drawn;
    face.name = name;
    faces->Add(std::move(face));
  }
  return name;
}

}  // namespace

void WorldMapMarchHero::Show(const std::vector<const ConfHero::Item*>& value, WorldMapMarchArmyBase* newArmy,
                             bool update) {
  if (!update && isShown) {
    Repeat(&WorldMapMarchHero::updateHeroIco, kEach, kEach);
    return SetActive(!heros.empty());
  }
  isShown = true;
  heros = value;
  army = newArmy;
  StopRepeating(&WorldMapMarchHero::updateHeroIco);
  fade.Kill();
  SetAlpha(1);
  object->SetLocalScale({1, 1, 1});
  SetActive(!heros.empty());
  if (heros.empty()) {
    currentIndex = 0;
  } else {
    Place();
    ShowHero();
  }
  if (heros.size() > 1) {
    ++currentIndex;
    Repeat(&WorldMapMarchHero::updateHeroIco, kEach, kEach);
  }
  ShowSign();
}

void WorldMapMarchHero::Hide() {
  SetActive(false);
  StopRepeating(&WorldMapMarchHero::updateHeroIco);
  fade.Kill();
  SetAlpha(1);
  currentIndex = 0;
}

// Over the middle of the column, which looks along the way.
void WorldMapMarchHero::Place() {
  if (!army) return;
  object->SetLocalRotation(army->ArmyRootObject->LocalRotation());
  Vector3 place = heroBorder->LocalPosition();
  place.z = army->GetHeroPosZ(place);
  place.y = army->GetHeroPosY(place);
  heroBorder->SetLocalPosition(place);
}

void WorldMapMarchHero::ShowHero() {
  const ConfHero::Item& shown = *heros[currentIndex % heros.size()];
  icon = shown.Icon;
  ShowFace();
  if (shown.Quality >= 0 && shown.Quality < static_cast<int>(std::size(kFrames))) {
    heroQuality->SetSprite(kFrames[shown.Quality]);
  }
}

// Many heroes come into view with their armies at once; each is drawn when a frame has time.
void WorldMapMarchHero::ShowFace() {
  std::string face = FaceOf(icon);
  StopRepeating(&WorldMapMarchHero::ShowFace);
  constexpr float kNextFrame = 0.01f;
  if (face.empty()) Repeat(&WorldMapMarchHero::ShowFace, kNextFrame, kNextFrame);
  heroIco->SetSprite(std::move(face));
}

void WorldMapMarchHero::ShowSign() {
  const bool isRally = army && army->res && army->res->Resp().strokes() == 0 &&
                       std::ranges::count(kRallies, army->res->Type()) > 0;
  hero->SetActive(!isRally);
  rallyMarch->SetActive(isRally);
}

void WorldMapMarchHero::updateHeroIco() {
  Fade(1, 0, [this] {
    if (currentIndex > 0 && !heros.empty()) ShowHero();
    Fade(0, 1, [this] { ++currentIndex; });
  });
}

// With its frame, which is no empty box while the heroes change.
void WorldMapMarchHero::SetAlpha(float alpha) {
  heroIco->alpha = heroQuality->alpha = alpha;
}

void WorldMapMarchHero::Fade(float from, float to, std::function<void()> then) {
  fade.Kill();
  fade = Tween::Number<float>(this, from, to, kFade, [this](float alpha) { SetAlpha(alpha); })
             .OnComplete(std::move(then))
             .Play();
}
