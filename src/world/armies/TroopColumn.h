// Troops as a column of small soldiers: a line or two for each kind, one behind the other, with a banner in
// front. The armies of the world map and the troops that march through panels both are such columns.
//
//   column->SetTroops(march.thumbnail(), 0);
//   column->Turn(direction);
//
// Its object looks along the way. All that comes from the server is checked here: what no line can be made
// for is left out, with one line in the log.
#pragma once

#include <google/protobuf/repeated_ptr_field.h>

#include "engine/device/Audio.h"
#include "world/armies/WorldMapArmySprite.h"

namespace pb {
class WorldMarchThumbnail;
}

class TroopColumn : public Component {
  COMPONENT(TroopColumn, Component, lines, banner, armyAudio, goonAudio, gunnerAudio)
 public:
  static constexpr int kLooks = 8;  // kinds of troops, and what else can march
  // Lines stand so many times as far apart as their distances say, since soldiers are as large as they are.
  static constexpr float kSpread = 2.4f;
  static constexpr float kLineSize = 0.8f;  // of a line that is seen

  // One line of soldiers, the front first.
  struct ArmyData {
    int type = 0;   // the kind of troops, less 1
    int look = 1;   // 1 to 8
    int row = 0;    // where it fights
    int group = 0;  // 0 and 1: few soldiers; 2 and 3: many
    WorldMapArmySprite* sprite = nullptr;
  };
  using Troops = google::protobuf::RepeatedPtrField<pb::WorldMarchThumbnail>;

  // The first line stands at `front` along the way.
  void SetTroops(const Troops& troops, float front);
  // One line that isn't made of the march's troops: carts, scouts, bandits.
  void SetLook(int look);
  const std::vector<ArmyData>& Lines() const { return currentArmies; }

  void Turn(Vector3 dir);
  int Sector() const { return sector; }
  void SetFlag(const Color& cloth);
  void SetSpeed(float speed);

  // All run to the target, which lies ahead. `shift` moves the places where they fight to the right and on.
  void Attack(bool isWide, Vector2 shift, bool random);
  void Reset();

  void PlayAttackAudio();
  void StopAudio();

 private:
  void Clear();
  void AddLine(ArmyData line);
  void Arrange(float front);
  void PlayAudio(const char* name, AudioSource* source);
  void PlayGuns() { PlayAudio("U_073", goonAudio); }

  std::vector<WorldMapArmySprite*> lines;  // those that there are
  WorldMapArmySprite* banner = nullptr;
  AudioSource *armyAudio = nullptr, *goonAudio = nullptr, *gunnerAudio = nullptr;

  std::vector<ArmyData> currentArmies;
  int sector = 1;
  bool isLoud = false;  // sounds may still be on their way
};
