// The curtain of clouds while the scene changes: they close, the new scene loads behind them, and they open.
#pragma once

#include "ui/BaseUI.h"

// One of the two movements. Docked children fade, the others come from the sides or leave to them. It counts
// as ended after a while, whatever becomes of them, so that the curtain never stays.
class LoadingSceneAni : public Component {
  COMPONENT(LoadingSceneAni, Component, opens, AniEnd)
 public:
  bool Doed = false;
  std::function<void()> EndCallBack;
  void AniEnd();
  bool IsHalfOver() const;

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

 private:
  bool opens = false;
  float time_Enable = 0;          // seconds left
  std::vector<Vector3> covering;  // where each child hides the screen
};

class LoadingScenePanel : public BasePanel {
  COMPONENT(LoadingScenePanel, BasePanel, openAni, closeAni)
 public:
  void OnShow(const Args& args) override;
  // The new scene stands. The panel closes itself once the clouds are gone.
  void Hide();
  bool IsClosed() const { return closeAni->Doed; }

 protected:
  void OnCreate() override;
  void OnFrame() override;

 private:
  void Play(LoadingSceneAni& shown, LoadingSceneAni& hidden);

  LoadingSceneAni *openAni = nullptr, *closeAni = nullptr;
  bool loadsceneed = false;
};
