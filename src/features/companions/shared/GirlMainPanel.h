// What the two panels of the companions have in common; the server chooses which of them opens.
//
// The panel lies over the garden in which the chosen companion stands. It asks for her dress and shows how
// far that has come, plays a meeting, and makes way while she puts on a dress that affection has won.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/widgets/Panel.h"
#include "features/companions/scene/GirlImage.h"
#include "proto/BeautyMsg.pb.h"
#include "ui/BaseUI.h"

class GirlMainPanel : public BasePanel {
  COMPONENT(GirlMainPanel, BasePanel, GirlImage, AnimatorPaPa, AnimatorLock, Loading, GirlPanel,
            AutoChangeSkinHideEffect, AutoChangeSkinGuide, AutoChangeSkinGuideClick, GetShowGirl, GuideFinish,
            BtnBuffClick)
 public:
  // The one that is open, or none.
  static GirlMainPanel* Shown() { return shown; }
  // Whom it shows; 0 while none is open.
  static int ShownGirl() { return shown ? shown->GetShowGirl() : 0; }

  virtual int GetShowGirl() const = 0;
  void RefreshModel(int skinId);  // 0: the dress that she wears
  // For whom it shows. Each says so when she hasn't joined yet.
  static void ChangeName();
  static void Meet();
  // Leads to how she joins the player: with a pack, or as his castle grows.
  static void WinHer();

  // Whom the player gave roses last, and who is shown first.
  static constexpr char kLastGirl[] = "playCardGirlId";

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

  // In the order of their table.
  static std::vector<int> AllGirls();
  // What is on display, a companion or a dress, has become the player's.
  virtual void OnWon() = 0;
  // The cards make way for a new dress.
  virtual void OnDressing(bool isDressing) = 0;

 private:
  struct Listener {
    std::string_view type;
    void (GirlMainPanel::*method)(const Message&);
  };
  static const Listener kListeners[];
  void OnRecvUserGirlSkinUpdate(const Message&) { RefreshModel(0); }
  void OnRecvGirlShowSkin(const Message& message);
  void OnRecvNewGirl(const Message& message);
  void OnRecvGirlPapa(const Message& message);
  void OnLoadGirlStart(const Message& message);
  void OnLoadGirlDone(const Message&) { EndLoading(); }
  void OnRecvGetNewSkin(const Message& message);
  void OnRecvAutoCdStart(const Message& message);
  void OnRecvAutoCdFinish(const Message& message);
  void OnCloseUI(const Message& message);

  Routine Func(pb::RewardMsg rewardMsg);
  void ShowProgress();
  void EndLoading();
  void Dim(bool isDimmed);
  void GuideFinish();
  void BtnBuffClick();

  ::GirlImage* GirlImage = nullptr;
  Animator* AnimatorPaPa = nullptr;     // the curtain of a meeting; its parent shows while that goes on
  SceneObject* AnimatorLock = nullptr;  // over a dress that isn't the player's
  SceneObject* Loading = nullptr;
  Panel* GirlPanel = nullptr;  // all that is dimmed while she changes
  std::vector<SceneObject*> AutoChangeSkinHideEffect;
  SceneObject *AutoChangeSkinGuide = nullptr, *AutoChangeSkinGuideClick = nullptr;

  int showGirlSkinId = 0;  // asked for last
  int getNewSkin = 0;
  bool loading = false;
  std::string loadingAssetName;
  RoutineHandle meeting;
  inline static Ref<GirlMainPanel> shown;
};
