// Chests that an alliance has won, beside the members who can get them. Officers mark a member and a chest:
//
//   board->Show(members, chests);
//   if (board->Member() && board->Chest()) Give(board->Member(), board->Chest());
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "ui/lists/UILoopGrid.h"

struct AllocationPlayer {
  int64_t uid = 0;
  int official = 0;  // his rank
  std::string name;
  int64_t score = 0;
  bool isAllocation = false;  // he can't get any (more)
};

struct AllocationAward {
  int rewardId = 0;
  std::string title;
  bool isAllocation = false;  // it has been given
  std::string name;           // to whom
};

class AllocationPlayerItem : public LoopGridItem<AllocationPlayer> {
  COMPONENT(AllocationPlayerItem, LoopGridItem<AllocationPlayer>, leftLabel, middleLabel, rightLabel,
            select_bg, selfBtn, OnSelfBtn)
 public:
  void OnSelfBtn();

 protected:
  void Show(const AllocationPlayer& player) override;

 private:
  Label *leftLabel = nullptr, *middleLabel = nullptr, *rightLabel = nullptr;  // post, name, score
  SceneObject* select_bg = nullptr;
  Button* selfBtn = nullptr;
};

class AllocationAwardItem : public LoopGridItem<AllocationAward> {
  COMPONENT(AllocationAwardItem, LoopGridItem<AllocationAward>, upLabel, downLabel, box, selectState, selfBtn,
            OnSelfBtn, BoxDes)
 public:
  void OnSelfBtn();
  void BoxDes();  // shows what is in it

 protected:
  void Show(const AllocationAward& award) override;

 private:
  Label *upLabel = nullptr, *downLabel = nullptr;
  Image* box = nullptr;
  SceneObject* selectState = nullptr;
  Button* selfBtn = nullptr;
};

class AllocationBoard : public Component {
  COMPONENT(AllocationBoard, Component, leftGrid, rightGrid)
 public:
  // Whoever can get a chest stands first, by his score, and so do the chests that are left. What was marked
  // stays so at its new place; without a member the first one is.
  void Show(std::vector<AllocationPlayer> players, std::vector<AllocationAward> awards);
  void Clear();  // marks nothing

  int64_t Member() const { return curUid; }  // 0: nobody
  int Chest() const { return curRewardId; }  // 0: none

  void Choose(const AllocationPlayer& player);
  void ChooseBox(int index);
  bool IsChosen(const AllocationPlayer& player) const { return player.uid == curUid; }
  bool IsChosenBox(int index) const { return index == boxIndex; }

 protected:
  void OnCreate() override;

 private:
  void FindChosen();

  UILoopGrid *leftGrid = nullptr, *rightGrid = nullptr;
  std::vector<AllocationPlayer> leftList;
  std::vector<AllocationAward> rightList;
  int64_t curUid = 0;
  int curRewardId = 0;
  int boxIndex = -1;  // among chests of the same kind
};
