// The hall of fame: a card for the leader of each ranking, and behind each card the whole list.
#pragma once

#include "features/alliance/AllianceFlag.h"
#include "features/rankings/RankManager.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

struct RankingsToShow {
  static constexpr UIDataInfo& panel = UIConst::RankPanel;
  bool canReturn = false;  // to the panel that it covers
  // Builds the parameters from a general argument list, whose first entry becomes canReturn.
  static RankingsToShow From(const Args& args) { return {args[0].ToBool()}; }
};

// Whose place it is: an alliance's flag or a player's portrait.
class RankFace : public Component {
  COMPONENT(RankFace, Component, GeneralPhoto, AllianceFlag)
 public:
  void Init(const pb::RankData* data, RankManager::RankType type);                  // none: empty
  static std::string NameOf(const pb::RankData& data, RankManager::RankType type);  // "[TAG]name"

 private:
  ::GeneralPhoto* GeneralPhoto = nullptr;
  ::AllianceFlag* AllianceFlag = nullptr;
};

// The card of one ranking's leader. It keeps only the type, which is enough to send a like, to
// choose the button and to open the list.
class RankPanelPanel1Item : public Component {
  COMPONENT(RankPanelPanel1Item, Component, face, BtnLikeNormal, BtnLikeGray, LabTitle, LabName,
            BtnLikeNormalClick, BtnLikeGrayClick, ItemClick)
 public:
  void Init(const pb::RankData& data, RankManager::RankType newType);

 protected:
  void OnCreate() override;

 private:
  void RefreshGiveLike();
  // The button stays as it is until the day count's message calls RefreshGiveLike.
  void BtnLikeNormalClick() { RankManager::instance().RankGiveLikeRequest(type); }
  void BtnLikeGrayClick();
  void ItemClick();

  RankFace* face = nullptr;
  SceneObject *BtnLikeNormal = nullptr, *BtnLikeGray = nullptr;
  Label *LabTitle = nullptr, *LabName = nullptr;
  RankManager::RankType type = {};
};

// Serves both as a row of the scrolling list, filled through Show, and as the player's own place,
// filled by the panel through Init.
class RankPanelPanel2Item : public LoopGridItem<pb::RankData> {
  COMPONENT(RankPanelPanel2Item, LoopGridItem<pb::RankData>, RankIcon, LabRank, Lab1, Lab2, LabServer,
            LabValue, LabSecond, ArrowUp, ArrowDown, face, Bg, isMyRank, ItemClick)
 public:
  void Init(const pb::RankData* newData, RankManager::RankType newType);  // none: dashes

 protected:
  void OnCreate() override;
  void Show(const pb::RankData& row) override;

 private:
  // Reads data and type, so Init sets both before calling it.
  void ShowValues();
  void ItemClick();
  bool isMyRank = false;  // from the layout: the player's own place, below the list
  SceneObject* Bg = nullptr;
  Image* RankIcon = nullptr;
  Label *LabRank = nullptr, *Lab1 = nullptr, *Lab2 = nullptr;
  Label *LabServer = nullptr, *LabValue = nullptr, *LabSecond = nullptr;
  SceneObject *ArrowUp = nullptr, *ArrowDown = nullptr;
  RankFace* face = nullptr;
  // A copy, so a later click doesn't depend on the message that Init was given.
  pb::RankData data;
  RankManager::RankType type = {};
};

// Holds two pages, of which one is active at a time: Panel1 with the cards and Panel2 with a list.
class RankPanel : public PanelWith<RankingsToShow> {
  COMPONENT(RankPanel, PanelWith<RankingsToShow>, Panel1, Panel2, Tabs, Items, Title, LabTitle_1, LabTitle_2,
            LabTitle_3, LabTitle_4, LabTitle_Server, LoopGrid, BottomItem)
 public:
  // The cards stay visible until the list is there, at once if RankManager still has a fresh one.
  void OpenList(RankManager::RankType ranking);
  // Rows get only their data from the list, so they ask here which ranking it belongs to.
  RankManager::RankType ShownType() const { return type; }
  static int64_t OwnId(RankManager::RankType type);  // 0: the player isn't in any alliance

 protected:
  void OnCreate() override;
  void Show(const RankingsToShow& params) override;

 private:
  void ShowPanel1();
  void TabClick(int index);
  void ShowLeaders(const pb::RankMainUIResp& leaders);
  void ShowPanel2(const RankManager::List& list);

  SceneObject *Panel1 = nullptr, *Panel2 = nullptr;
  BaseTabNew* Tabs = nullptr;
  UIGrid_SLG* Items = nullptr;
  BaseTitle* Title = nullptr;
  Label *LabTitle_1 = nullptr, *LabTitle_2 = nullptr, *LabTitle_3 = nullptr, *LabTitle_4 = nullptr;
  Label* LabTitle_Server = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  RankPanelPanel2Item* BottomItem = nullptr;

  bool canReturn = false;
  // Kept while a list is open, and set back to LOCAL each time the panel is shown anew.
  RankManager::View view = RankManager::View::LOCAL;
  // Taken from the list that arrived, not from the card that was clicked, so it matches the rows.
  RankManager::RankType type = {};
  // The panel's own copy, sorted by rank; the list from RankManager is shared and constant and
  // can't be sorted in place.
  std::vector<pb::RankData> rows;
};
