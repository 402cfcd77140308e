// The tutorial over everything else: it speaks, points at what to tap, and takes all other taps meanwhile.
//
// What a step does is told by its kind (GuideKinds.h). A step is armed once the player can complete it; a tap
// on an armed one runs its action, waits for the server's answer if the step names one, and goes on. What is
// missing is looked for again, and passed over in the end: nobody is ever stuck in a step.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/tutorial/GuidePointer.h"
#include "features/tutorial/NoviceGuid.h"
#include "ui/BaseUI.h"

// One who speaks, on the left or on the right.
class GuideSpeech : public Component {
  COMPONENT(GuideSpeech, Component, figure, speaker, context)
 public:
  void Say(int role, const std::string& text);

 private:
  Picture* figure = nullptr;
  Label *speaker = nullptr, *context = nullptr;
};

class NoviceGuidPanel : public BasePanel {
  COMPONENT(NoviceGuidPanel, BasePanel, dialog_left, dialog_right, blackdialog, context3, guidPos, blackLabel,
            middle, tarpos_label, shades, SkipGa, curGuidID, NextNovice, SkipGuid, ShowBlack)
 public:
  void OnShow(const Args& args) override;

  SceneObject* middle = nullptr;  // of the screen

  // For the kinds of steps.
  void Speak(bool isLeft, int role, const std::string& text);
  void ShowText(const std::string& text);
  void PointAt(SceneObject* target, Action onTap);  // and arms the step
  void Arm(Action onTap = nullptr);
  void Complete() { Arm(), NextNovice(); }
  void After(float seconds, Action then);  // unless the step is over by then
  // In the next frame; after some seconds the step is passed over. `open` runs from time to time meanwhile.
  void TryAgain(Action open = nullptr);
  bool IsFirstTry() const { return searched == 0; }
  // The tap goes to what it was meant for.
  static void Tap(SceneObject* target);

 protected:
  void OnCreate() override;
  void OnFrame() override;

 private:
  void ShowNovice();
  void StopSearch();
  void NextNovice();
  void NextTrueNovice();
  void SkipGuid();
  void ShowBlack();
  void PlaceShades();
  void PlaceLabel();
  void OnPacket(const Message& message);

  GuideSpeech *dialog_left = nullptr, *dialog_right = nullptr;
  SceneObject* blackdialog = nullptr;
  Label* context3 = nullptr;
  GuidePointer* guidPos = nullptr;
  Widget* blackLabel = nullptr;
  Label* tarpos_label = nullptr;
  std::vector<Widget*> shades;  // around what is pointed at, shown by a tap beside it
  SceneObject* SkipGa = nullptr;
  Label* curGuidID = nullptr;

  bool Doed = false;  // armed
  Action CallBack;    // of the tap
  int curWaitingCMD = 0;
  int unanswered = 0;
  float wait = 0, searched = 0, opens = 0;  // seconds
  Action afterWait;
};
