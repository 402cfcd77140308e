// One player chosen from a list: who becomes king, gets an office or a chest.
//
//   UIManager::Open(PlayerChoice{.title = officeName, .players = {list.begin(), list.end()},
//                                .chosen = [this](const auto& player) { Appoint(player); }});
#pragma once

#include <functional>
#include <vector>

#include "engine/widgets/TextInput.h"
#include "player/widgets/GeneralPhoto.h"
#include "proto/WorldMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

struct PlayerChoice {
  static constexpr UIDataInfo& panel = UIConst::KingBattleSelPeoplePanel;
  std::string title;
  std::vector<pb::RankData> players = {};
  std::function<void(const pb::SimpleUserProfileResp& player)> chosen = nullptr;
  bool findsAnybody = false;  // a search asks the server, and not only the list
};

class KingBattleSelPeopleGridItem : public LoopGridItem<pb::RankData> {
  COMPONENT(KingBattleSelPeopleGridItem, LoopGridItem<pb::RankData>, generalPhoto, playerName, score1, score2,
            SelClick)
 public:
  static int64_t KeyOf(const pb::RankData& player) { return player.info().uid(); }

 protected:
  void Show(const pb::RankData& player) override;

 private:
  void SelClick();
  GeneralPhoto* generalPhoto = nullptr;
  Label *playerName = nullptr, *score1 = nullptr, *score2 = nullptr;  // points, power
};

class KingBattleSelPeoplePanel : public PanelWith<PlayerChoice> {
  COMPONENT(KingBattleSelPeoplePanel, PanelWith<PlayerChoice>, basePopup, LoopGrid, nobody, searchPeopleValue,
            InputSubMit)
 public:
  void SelPeople(const pb::SimpleUserProfileResp& player);

 protected:
  void OnCreate() override;
  void Show(const PlayerChoice& newChoice) override;

 private:
  void ShowPlayers(std::vector<pb::RankData> players);
  void InputSubMit();

  BasePopup* basePopup = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  SceneObject* nobody = nullptr;
  TextInput* searchPeopleValue = nullptr;
  PlayerChoice choice;
  std::vector<pb::RankData> loopData;
};
