// What the caravan has brought from each place of its trip. A place that it has been to opens to its goods.
// While it is away, the window follows it.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "proto/WorldMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"

class MarketInfoPanelItemReward : public Component {
  COMPONENT(MarketInfoPanelItemReward, Component, icon, keyLabel, valueLabel)
 public:
  void Init(int key, int64_t value);  // goods, or with a value below 0 a merchant

 private:
  Image* icon = nullptr;
  Label *keyLabel = nullptr, *valueLabel = nullptr;
};

class MarketInfoPanelItem : public Component {
  COMPONENT(MarketInfoPanelItem, Component, states, stateLabel, nameLabel, arrowRight, arrowDown, rewards,
            TitleClick)
 public:
  void Init(const pb::MarketDetail& detail, bool isOpen, Action onFold);
  bool IsOpen() const { return arrowState == DOWN; }

 private:
  enum ArrowState { NONE, RIGHT, DOWN };  // DOWN: its goods are shown
  void ShowFold();
  void TitleClick();

  std::vector<SceneObject*> states;  // their pictures
  Label *stateLabel = nullptr, *nameLabel = nullptr;
  SceneObject *arrowRight = nullptr, *arrowDown = nullptr;
  UIGrid_SLG* rewards = nullptr;
  ArrowState arrowState = NONE;
  int count = 0;  // of the rewards
  Action foldAction;
};

struct MarketTrip {
  static constexpr UIDataInfo& panel = UIConst::MarketInfoPanel;
  pb::WorldMarketDetailResp rewards;
  bool isUnderWay = false;  // none of those that mails tell of
};

class MarketInfoPanel : public PanelWith<MarketTrip> {
  COMPONENT(MarketInfoPanel, PanelWith<MarketTrip>, table, none)
 protected:
  void OnCreate() override;
  void Show(const MarketTrip& trip) override;

 private:
  void OnMarch(const Message& message);
  void Follow(const Message&);
  void ShowPlaces(const pb::WorldMarketDetailResp& trip);
  std::vector<MarketInfoPanelItem*> places;
  bool isUnderWay = false;
  UITable_SLG* table = nullptr;
  SceneObject* none = nullptr;
};
