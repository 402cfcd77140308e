// A boss that can be called to the world map: who he is, how many calls are left, how far the next one is,
// and the way to him.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "features/events/boss/BossActivityManager.h"

class BossCallView : public Component {
  COMPONENT(BossCallView, Component, picture, bossNameLabel, callNumberLabel, sliderScore, scoreNumberLabel,
            moreCallsLabel, callBtn, goBtn, ClickCall, ClickGo)
 public:
  void ClickCall();
  void ClickGo();

 protected:
  BossCallView() = default;
  void ShowBoss(int name, std::string_view model);
  template<class Info>
  void ShowCalls(const Info& info, int maxScore, bool isOver = false) {
    ShowScore(info.calltimes(), info.score(), maxScore);
    ShowMoreCalls(isOver);
    const bool isThere = info.has_bossinfo();
    if (isThere) standing = info.bossinfo().point();
    callBtn->SetActive(isOver || !isThere);
    callBtn->SetUsable(!isOver && info.calltimes() > 0);
    goBtn->SetActive(!isOver && isThere);
  }
  virtual bool MayCall() const;  // tells the player why not
  virtual void AskForPlace(const BossActivityManager::Place& then) = 0;
  // What the map calls to the place that the player chooses there.
  virtual std::pair<BossType, int> Called() const = 0;

  Button *callBtn = nullptr, *goBtn = nullptr;
  Label* bossNameLabel = nullptr;

 private:
  void ShowScore(int calls, int64_t score, int maxScore);
  void ShowMoreCalls(bool isOver);  // how the player gets them

  Image* picture = nullptr;
  Label *callNumberLabel = nullptr, *scoreNumberLabel = nullptr, *moreCallsLabel = nullptr;
  ProgressBar* sliderScore = nullptr;
  pb::PointMsg standing;  // where he is
};
