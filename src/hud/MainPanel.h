// The main screen, which stays over the city and the world map: the lord, his resources, and the buttons of
// every feature (HudEntry.h).
//
// It shows where the player is; whoever wants to go somewhere asks world/Travel.h.
#pragma once

#include "core/RectPoint.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "hud/HudButtons.h"
#include "ui/BaseUI.h"
#include "world/Travel.h"
#include "world/WorldMapCompass.h"

class MainPanel : public BasePanel {
  COMPONENT(MainPanel, BasePanel, gold, UTCTime, UTCIcon, aside, BtnCity, BtnWorld, worldOnly, Assistant,
            questLine, Move, BottomLeft, BottomRight, chatBar, labelXY, compass, curState, moveState,
            FocusWorldPoint, SwitchToWorldInMyCity, SwitchToCity, ChangeComActive, InWorldMap, BtnWorldClick,
            BtnCityClick, BtnBackCityClick, BtnMoveClick, BtnMoveClickByType, ChangeBottomActive,
            GeneralIconClick, BtnOpenBag, OnOpenAllianceButtonClick, BtnMailClick, QuestClick, VipClick,
            SkillClick, OpenBuildingListPanel, PurchaseClick, PurchaseNewClick, ActivityClick, OnClickConsume,
            SevenDayRewadClick, BtnWatchTowerClick, BtnWatchTowerHelpClick, BtnSearchClick, BtnCollectClick,
            BtnMonsterSearchClick, BtnMiniMapClick, BtnHallClick, OpenCMDPanel, BtnRebate1Click,
            BtnRebate2Click, BtnSmallClick, BtnContinuousClick, BtnUranaiClick, BtnZeroBuyClick,
            BtnRebateCostGoldClick, BtnPurchaseOptainalClick, AddMarch)
 public:
  enum CurUIState : int { NONE, CITY, WORLD };
  enum MoveState : int { EXPAND = 1, COLLECT };  // of the buttons at the bottom right

  inline static Ref<MainPanel> Instance;

  int curState = CITY;  // what it shows: the new one only once its scene stands
  bool InWorldMap() const { return curState == WORLD; }

  // For scripts and the guide, by name.
  void FocusWorldPoint(int x, int y, int serverId, bool isCity, bool switchToWorld);
  void SwitchToWorldInMyCity() { Travel::ToOwnTile(); }
  void SwitchToWorld(std::function<void()> action = nullptr);  // on the world map the action doesn't run
  void SwitchToCity() { Travel::Home(); }

  void ChangeComActive();  // what belongs to the scene; after setting `curState`

  void BtnMoveClickByType(int state);
  // Unfolds the buttons and gives the one of this name; none while there is no main screen.
  static SceneObject* Unfold(const std::string& button);
  // The buttons over a building may stand where the assistant and the quest line do.
  void MakeWay(bool isRingOpen);
  // Nothing but his resources is shown while the player looks for a place on the map: the buttons there go
  // wherever he does.
  void StepAside(bool isPlacing);
  void ChangeBottomActive(bool isActive);
  // The same, when there is a main screen.
  static void ShowBottom(bool isActive) {
    if (Instance) Instance->ChangeBottomActive(isActive);
  }
  void BtnBackCityClick();  // home over the map
  // One panel at a time: closes the last that was named here, if it is open.
  void ChangeCurUI(UIDataInfo* ui);

  void OnShow(const Args& args) override;
  std::vector<const ClassInfo*> Companions() const override {
    return {&Widget::StaticClass(), &Panel::StaticClass(), &HudButtons::StaticClass()};
  }

 protected:
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDestroy() override;
  void OnFrame() override;
  void SecUpdate() override;

 private:
  void OnRoleChanged(const Message& message);
  void ROLEGUIDUpdate(const Message& message);
  void ShowScene();
  void ShowMarches();
  void ShowFocus();
  void ShowTile();
  void OnLanguage(const Message&) { ShowTile(); }
  void ChooseFlyTarget();
  void OnResourceLevel(const Message&);

  void BtnWorldClick();
  void BtnCityClick();
  void BtnMoveClick();
  void AddMarch();  // for developers: fills the map, with twice as many each time

  // What scripts and the guide press by name.
  void GeneralIconClick() { Open("GeneralIcon"); }
  void BtnOpenBag() { Open("BtnBag"); }
  void OnOpenAllianceButtonClick() { Open("BtnAlliance"); }
  void BtnMailClick() { Open("BtnMail"); }
  void QuestClick() { Open("BtnMission"); }
  void VipClick() { Open("BtnVip"); }
  void SkillClick() { Open("BtnSkill"); }
  void OpenBuildingListPanel() { Open("BtnBuild"); }
  void PurchaseClick() { Open("BtnPurchase"); }
  void PurchaseNewClick() { Open("BtnPurchaseNew"); }
  void ActivityClick() { Open("BtnActivity"); }
  void OnClickConsume() { Open("btnConsume"); }
  void SevenDayRewadClick() { Open("BtnSevenReward"); }
  void BtnWatchTowerClick() { Open("BtnWatchtowerAttack"); }
  void BtnWatchTowerHelpClick() { Open("BtnWatchtowerHelp"); }
  void BtnSearchClick() { Open("BtnCollect"); }
  void BtnCollectClick() { Open("BtnCollect"); }
  void BtnMonsterSearchClick() { Open("BtnMonsterSearch"); }
  void BtnMiniMapClick() { Open("BtnMiniMap"); }
  void BtnHallClick() { Open("BtnHall"); }
  void OpenCMDPanel() { Open("BtnCMD"); }
  void BtnRebate1Click() { Open("BtnRebate1"); }
  void BtnRebate2Click() { Open("BtnRebate2"); }
  void BtnSmallClick() { Open("BtnSmall"); }
  void BtnContinuousClick() { Open("BtnContinuous"); }
  void BtnUranaiClick() { Open("BtnUranai"); }
  void BtnZeroBuyClick() { Open("BtnZeroBuy"); }
  void BtnRebateCostGoldClick() { Open("BtnRebateCostGold"); }
  void BtnPurchaseOptainalClick() { Open("BtnPurchaseOptainal"); }
  void Open(std::string_view entry) { Buttons().Open(entry); }
  HudButtons& Buttons() const { return *Get<HudButtons>(); }

  Panel* gold = nullptr;  // above panels in which gold is spent
  Label* UTCTime = nullptr;
  Image* UTCIcon = nullptr;
  SceneObject* aside = nullptr;  // all but the resources
  SceneObject *BtnCity = nullptr, *BtnWorld = nullptr;
  SceneObject* worldOnly = nullptr;
  SceneObject *Assistant = nullptr, *questLine = nullptr;
  SceneObject* Move = nullptr;  // the buttons that can be folded away
  SceneObject *BottomLeft = nullptr, *BottomRight = nullptr, *chatBar = nullptr;
  Label* labelXY = nullptr;
  WorldMapCompass* compass = nullptr;

  Ref<SceneObject> RainEffect;  // over the city and the map alike
  MoveState moveState = EXPAND;
  bool isFirst = true;                        // the world map hasn't been seen yet
  Vector2Int curFocusPoint{-1, -1}, curHome;  // as the coordinates and the compass tell them
  int num = 1;                                // of the marches that AddMarch made up last
  UIDataInfo* curUI = nullptr;
};
