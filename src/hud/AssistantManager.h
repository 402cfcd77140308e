// What the assistant on the main screen tells the player: the things he can act on now, and one sentence in
// a speech bubble. Features bring both (AssistantHint.h); this puts them in order.
#pragma once

#include "core/Singleton.h"
#include "hud/AssistantHint.h"

class BaseBuilding;

class AssistantManager : public BaseGameSingleton<AssistantManager> {
  COMPONENT(AssistantManager, BaseGameSingleton<AssistantManager>)
 public:
  static constexpr int HIDE_BUBBLE_TIME = 60;  // seconds

  // The list, upwards. A multiple of 1000 is a section's title, an id that ends in 1 the line between two
  // rows.
  static std::vector<int> GetAssistantList();
  static AssistantRow Look(int id);  // an empty one where there is nothing to tell

  static std::string GetBubbleText();  // may be empty
  bool IsShowBubble() const { return isShowBubble; }
  void ResetBubbleTime();  // silences the bubble for a while

  // Leads to what a free builder should do next: a building that the city may still have, or the lowest one
  // that can be raised.
  static void BuildingAssistantFunction();
  // Brings a building to the middle of the screen, and taps it if wanted.
  static void ShowBuilding(BaseBuilding& building, bool isTapped);
  static void ShowUpgrade(BaseBuilding& building);  // and points at the button that raises it

 protected:
  void ClearData() override;

 private:
  void ShowBubble();

  bool isShowBubble = true;
};
