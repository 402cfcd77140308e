// Bosses that somebody has called to the world map: how much of them is left, for how long they stay, and the
// rally against them, which only he or his alliance can begin.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "world/GridClickInfo.h"

class BossPointPanel : public PanelWith<GridClickInfo> {
  COMPONENT(BossPointPanel, PanelWith<GridClickInfo>, btnAttack, rewardGrid, hpLabel, hpSlider, labelXY,
            desLabel, timeLabel, bossNameLabel, modelTexture, OnBtnAttackClick)
 public:
  void Show(const GridClickInfo& tile) override;

 protected:
  struct Boss {
    int nameId = 0;
    std::string_view model = {};
    int64_t hp = 0, fullHp = 0;
    int leaveTime = 0;
    int reward = 0;                      // row of ConfReward
    bool isMine = false, isOpen = true;  // whose rally it is, and whether he can begin it
    std::string hint = {};               // tells others whose it is
  };
  virtual Boss Find(const pb::WorldPointMsg& point) const = 0;
  virtual bool IsUnderAttack() const = 0;  // by the player

  void SecUpdate() override;

 private:
  void OnBtnAttackClick();

  Button* btnAttack = nullptr;
  UIGrid_SLG* rewardGrid = nullptr;
  Label* hpLabel = nullptr;
  ProgressBar* hpSlider = nullptr;
  Label *labelXY = nullptr, *desLabel = nullptr, *timeLabel = nullptr, *bossNameLabel = nullptr;
  Image* modelTexture = nullptr;

  GridClickInfo gridInfo;
  int leaveTime = 0;
};

// Of a player or of an alliance.
class WorldMapBossPanel : public BossPointPanel {
  COMPONENT(WorldMapBossPanel, BossPointPanel, bossPersonalImage, bossAllianceImage)
 public:
  void Show(const GridClickInfo& tile) override;

 protected:
  Boss Find(const pb::WorldPointMsg& point) const override;
  bool IsUnderAttack() const override;

 private:
  SceneObject *bossPersonalImage = nullptr, *bossAllianceImage = nullptr;
};

// The one that new players call.
class WorldMapNewbieBossPanel : public BossPointPanel {
  COMPONENT(WorldMapNewbieBossPanel, BossPointPanel)
 protected:
  Boss Find(const pb::WorldPointMsg& point) const override;
  bool IsUnderAttack() const override;
};
