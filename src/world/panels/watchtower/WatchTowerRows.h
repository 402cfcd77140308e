// The rows of the watch tower's lists. Each takes its march from the watch tower's model.
//
//   MARCH: WatchTowerPanelItemType1 in the first list; in the others a view by the march's kind
//   BUILDING: WatchTowerPanelItemType4
#pragma once

#include <memory>

#include "ui/lists/UILoopGrid.h"
#include "world/panels/watchtower/WatchTowerParts.h"

namespace pb {
class WatchTowerBuild;
}

struct WatchTowerPanelGridData : ILoopGridItem {
  enum Type { MARCH, BUILDING };
  Type type = MARCH;
  int64_t marchId = 0;
  std::shared_ptr<const pb::WatchTowerBuild> watchTowerBuild = {};

  int64_t Key() const {
    return watchTowerBuild ? -((int64_t{watchTowerBuild->x()} << 32) + watchTowerBuild->y()) : marchId;
  }
};
using WatchTowerCell = LoopGridItem<WatchTowerPanelGridData>;

// At the player himself.
class WatchTowerPanelItemType1 : public WatchTowerCell {
  COMPONENT(WatchTowerPanelItemType1, WatchTowerCell, SprBg, Source, LabMarchType, To, Clock, BtnArrow,
            BtnArrowClick)
 public:
  static int64_t KeyOf(const WatchTowerPanelGridData& row) { return row.Key(); }

 protected:
  void Show(const WatchTowerPanelGridData& row) override;

 private:
  void BtnArrowClick();

  Image* SprBg = nullptr;
  WatchTowerSide* Source = nullptr;
  Label* LabMarchType = nullptr;
  WatchTowerPlace* To = nullptr;
  WatchTowerClock* Clock = nullptr;
  SceneObject* BtnArrow = nullptr;  // to his troops
  int64_t id = 0;
};

// One march of or against the alliance; also a raid of barbarians, who are known by their bar.
class WatchTowerPanelItemType2 : public Component {
  COMPONENT(WatchTowerPanelItemType2, Component, Left, Right, Icon, Clock, BtnLeftClick, BtnRightClick)
 public:
  void Init(const pb::WatchTowerResp& march);

 private:
  void BtnLeftClick();  // to where it is now
  void BtnRightClick();

  WatchTowerSide *Left = nullptr, *Right = nullptr;
  Image* Icon = nullptr;
  WatchTowerClock* Clock = nullptr;
  int64_t id = 0;
};

// A rally that waits for its time: who joins it, and who stands by the one it is against.
class WatchTowerPanelItemType3 : public Component {
  COMPONENT(WatchTowerPanelItemType3, Component, SprBg, LabAttackName, Target, AttackMainPhoto,
            DefendMainPhoto, AttackGrid, DefendGrid, upNum, downNum, Clock, BtnArrow, TraRallyType,
            BtnArrowClick)
 public:
  void Init(const pb::WatchTowerResp& leader);

 private:
  void ShowAttackers(const pb::WatchTowerResp& leader);
  void ShowDefenders(const pb::WatchTowerResp& leader);
  void BtnArrowClick();

  Image* SprBg = nullptr;
  Label* LabAttackName = nullptr;
  WatchTowerSide* Target = nullptr;
  WatchTowerPhoto *AttackMainPhoto = nullptr, *DefendMainPhoto = nullptr;
  std::vector<WatchTowerPhoto*> AttackGrid, DefendGrid;
  Label *upNum = nullptr, *downNum = nullptr;
  WatchTowerClock* Clock = nullptr;
  SceneObject* BtnArrow = nullptr;
  SceneObject* TraRallyType = nullptr;  // a super rally
  int64_t id = 0;
  bool isMeOrFriend = false;
};

// A building of the alliance that is damaged, or at which somebody works.
class WatchTowerPanelItemType4 : public Component {
  COMPONENT(WatchTowerPanelItemType4, Component, IconWorldPoint, LabAttackName, LabTargetPos, AttackGrid,
            SliderTime, LabTime, BtnArrowClick)
 public:
  WatchTowerPanelItemType4();
  ~WatchTowerPanelItemType4() override;
  void Init(const pb::WatchTowerBuild& building);
  // The crew's leader. `isSpecial`: it holds the building with all its strength.
  void Init(const pb::WatchTowerResp& leader, bool isSpecial);

 private:
  void RefreshUI();
  void SecUpdate();
  void ShowWork(double part, std::string text);
  void BtnArrowClick();

  WorldPointIcon* IconWorldPoint = nullptr;
  Label *LabAttackName = nullptr, *LabTime = nullptr;
  WatchTowerPlace* LabTargetPos = nullptr;
  std::vector<WatchTowerPhoto*> AttackGrid;
  ProgressBar* SliderTime = nullptr;

  std::unique_ptr<pb::WatchTowerBuild> build;
  std::unique_ptr<pb::WatchTowerResp> crew;  // none: nobody works there
  bool isSpecial = false, isHealthKnown = false;
  int maxHp = 0;
};

// Rows of different kinds in one list. The view of a kind is made when it is first needed.
class WatchTowerPanelPanel2GridItem : public WatchTowerCell {
  COMPONENT(WatchTowerPanelPanel2GridItem, WatchTowerCell)
 public:
  static int64_t KeyOf(const WatchTowerPanelGridData& row) { return row.Key(); }

 protected:
  void Show(const WatchTowerPanelGridData& row) override;

 private:
  template<class View>
  View& Use(Ref<View>& view);

  Ref<WatchTowerPanelItemType2> Type2Cache;
  Ref<WatchTowerPanelItemType3> Type3Cache;
  Ref<WatchTowerPanelItemType4> Type4Cache;
};
