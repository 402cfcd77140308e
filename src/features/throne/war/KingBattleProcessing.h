// How the great battle goes and who becomes king: the throne as it stands, what has happened, and the kings
// before this one. The leader of the alliance that has won names the king here.
#pragma once

#include "features/alliance/AllianceFlag.h"
#include "player/widgets/GeneralPhoto.h"
#include "proto/ActivityMsg.pb.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"
#include "ui/widgets/TimeCompent.h"

class KingBattleCombatrecordGridItem : public LoopGridItem<pb::KingCityBattleLog> {
  COMPONENT(KingBattleCombatrecordGridItem, LoopGridItem<pb::KingCityBattleLog>, icon, res, time)
 public:
  static std::string TextOf(const pb::KingCityBattleLog& log);  // empty for one that tells nothing

 protected:
  void Show(const pb::KingCityBattleLog& log) override;

 private:
  Image* icon = nullptr;
  Label *res = nullptr, *time = nullptr;
};

struct PreviousKing {
  int number;  // 1: the first one
  pb::KingInfo info;
};

class KingBattlePreviousGridItem : public LoopGridItem<PreviousKing> {
  COMPONENT(KingBattlePreviousGridItem, LoopGridItem<PreviousKing>, generalPhoto, time_label, index_label,
            name_label)
 protected:
  void Show(const PreviousKing& king) override;

 private:
  GeneralPhoto* generalPhoto = nullptr;
  Label *time_label = nullptr, *index_label = nullptr, *name_label = nullptr;
};

class KingBattleProcessing : public Component {
  COMPONENT(KingBattleProcessing, Component, tabs, zhengfuga, lishijiluga, lijieguowangga, lishijiluGrid,
            lijieguowangGrid, noLog, noKings, btn_setting, curKing, curKingName, curKingAlliance,
            curKingAllianceName, des, kingsettingTime, btn_green, btn_gray, SettingKing)
 protected:
  void OnCreate() override;
  void OnStart() override;

 private:
  enum Tab { State, Log, Kings };
  void ToogleChangeValue(int tab);
  void AskForPage();
  void OnPhase();
  void BaseInfo();
  void ShowState();
  void ShowButton(const char* text, bool isGreen);
  void ShowKing(const pb::KingInfo& king);
  void SettingKing();
  void GetPeople();
  void SetKing(const pb::SimpleUserProfileResp& profile);

  BaseSimpleTab* tabs = nullptr;
  SceneObject *zhengfuga = nullptr, *lishijiluga = nullptr, *lijieguowangga = nullptr;  // by tab
  UILoopGrid *lishijiluGrid = nullptr, *lijieguowangGrid = nullptr;
  SceneObject *noLog = nullptr, *noKings = nullptr;
  SceneObject* btn_setting = nullptr;  // who is king
  GeneralPhoto* curKing = nullptr;
  AllianceFlag* curKingAlliance = nullptr;
  Label *curKingName = nullptr, *curKingAllianceName = nullptr, *des = nullptr;
  TimeCompent* kingsettingTime = nullptr;
  Label *btn_green = nullptr, *btn_gray = nullptr;  // the same button; grey, it only tells why not
  int shownTab = State;
  std::vector<pb::KingCityBattleLog> lishijiluList;
  std::vector<PreviousKing> lijieguowangList;
};
