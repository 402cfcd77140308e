// What floats over a point of the world map. Each kind of point names the layout of its overlay
// (WorldPointKinds.cpp); the classes of those layouts are here.
#pragma once

#include <string>
#include <vector>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "ui/pinned/BaseItem_3D.h"
#include "world/GridClickInfo.h"

namespace pb {
class WorldMarchResp;
}

class AllianceFlag;

class WorldMapOverlay : public BaseItem_3D {
  COMPONENT(WorldMapOverlay, BaseItem_3D)
 public:
  // With the PointInfo that it tells of. Also to tell of it anew.
  void Init(SceneObject* target, const Value& data) override;
  // What the player himself has to do with the point shows in it, so that it changes with him.
  virtual bool TellsOfPlayer() const { return true; }
  // With the point's name or level. A finger on it means the point.
  virtual const Widget* Plate() const { return nullptr; }

 protected:
  virtual void ShowPoint() {}
  // For those that show texts.
  void ShowAgainInOtherLanguages();

  bool IsMine() const;          // the owner is the player
  bool IsOfMyAlliance() const;  // the building is
  static int64_t MyAlliance();  // 0 for none
  // Heights on the map, in units of a wide screen: a squarer one shows the map larger, but not its texts.
  static float OnMap(float height);
  // Below the middle of a point that is so many tiles wide, clear of its picture.
  static float BelowFoot(float side) { return OnMap(-15.6f * side) - 15; }

  std::shared_ptr<const pb::WorldPointMsg> point;

 private:
  void OnLanguage(const Message&) {
    if (point) ShowPoint();
  }
};

// Whose city or camp it is, and his artifacts and office one after the other.
class WorldMapItem_3D : public WorldMapOverlay {
  COMPONENT(WorldMapItem_3D, WorldMapOverlay, level_name_fixed, fixedNameLabel, fixedLevelNameLabel,
            fixed_sign, fixed_own, artifact, artifactGlow, artifactIcon)
 public:
  struct DisplayContent {
    int id;
    bool isPost;  // an office of the kingdom, else an artifact
  };
  const std::vector<DisplayContent>& DisplayNames() const { return displayNames; }
  const Widget* Plate() const override { return level_name_fixed; }

 protected:
  void OnCreate() override { ShowAgainInOtherLanguages(); }
  void ShowPoint() override;
  void SecUpdate() override;

 private:
  std::string OwnerName() const;
  void SetPlayerName(const std::string& text);
  void ShowSign();
  void UpdateArtifact();

  Image* level_name_fixed = nullptr;
  Label *fixedNameLabel = nullptr, *fixedLevelNameLabel = nullptr;
  Image *fixed_sign = nullptr, *fixed_own = nullptr;
  SceneObject* artifact = nullptr;
  Image *artifactGlow = nullptr, *artifactIcon = nullptr;

  std::vector<DisplayContent> displayNames;
  size_t i = 0;   // of the one that is shown next
  int count = 0;  // seconds since the last one came
};

// The level of a monster, a field or a camp of bandits.
class WorldMapItem_3D1 : public WorldMapOverlay {
  COMPONENT(WorldMapItem_3D1, WorldMapOverlay, levelCenter, centerLevelLabel)
 public:
  bool TellsOfPlayer() const override { return false; }
  const Widget* Plate() const override { return levelCenter; }

 protected:
  void ShowPoint() override;

 private:
  Image* levelCenter = nullptr;
  Label* centerLevelLabel = nullptr;
};

// Who has called a boss, what is left of it and when it leaves.
class WorldMapItem_3D_Boss : public WorldMapOverlay {
  COMPONENT(WorldMapItem_3D_Boss, WorldMapOverlay, texts, nameLabel, slider, sliderLabel, timeLabel)
 public:
  bool TellsOfPlayer() const override { return false; }
  const Widget* Plate() const override { return texts; }

 protected:
  void OnCreate() override { ShowAgainInOtherLanguages(); }
  void ShowPoint() override;
  void SecUpdate() override { UpdateTime(); }

 private:
  void ShowHealth(int64_t current, int bossId);
  void UpdateTime();

  Widget* texts = nullptr;
  Label* nameLabel = nullptr;
  ProgressBar* slider = nullptr;
  Label *sliderLabel = nullptr, *timeLabel = nullptr;
  int leaveTime = 0;
};

// The name and state of an alliance's building, or the name of a visitor.
class WorldMapBuildingItem : public WorldMapOverlay {
  COMPONENT(WorldMapBuildingItem, WorldMapOverlay, lines, onlyName, onlyNameLabel, keyLabel, visitorLabel,
            resource_go, resource_sign, resourceLabel, superEncamp, encampLabel, allianceFlag)
 public:
  const Widget* Plate() const override {
    if (visitorLabel->object->IsActiveSelf()) return visitorLabel;
    return onlyName;
  }

 protected:
  void OnCreate() override { ShowAgainInOtherLanguages(); }
  void ShowPoint() override;
  void SecUpdate() override;

 private:
  void ShowVisitor();
  void UpdateKeyLabelByAlliance();
  std::string_view StateOf(const pb::WorldMarchResp& march) const;
  void ResourceLoad();
  void UpdateSuperEncamp(bool hasMarch);
  bool IsField() const;

  SceneObject* lines = nullptr;
  Image* onlyName = nullptr;
  Label *onlyNameLabel = nullptr, *keyLabel = nullptr, *visitorLabel = nullptr;
  SceneObject* resource_go = nullptr;
  Image* resource_sign = nullptr;
  Label* resourceLabel = nullptr;
  SceneObject* superEncamp = nullptr;
  Label* encampLabel = nullptr;
  AllianceFlag* allianceFlag = nullptr;
};
