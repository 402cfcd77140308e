// The buttons of all features on the main screen, in the four places where they stand. Each is asked anew
// after the messages that concern it, once a frame at most, whether it is shown or not.
#pragma once

#include <unordered_map>

#include "engine/widgets/Boxes.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "hud/HudEntry.h"
#include "ui/widgets/RedPoint.h"

class HudButtonItem : public Component {
  COMPONENT(HudButtonItem, Component, glow, icon, caption, badge, dot, Press)
 public:
  void Init(const HudButton& shown);
  void ShowTexts();  // in the language of now
  void Refresh();
  void ShowCurrent();  // what changes by itself
  void Press();
  bool IsOptional(std::string_view) const override { return true; }

 private:
  const HudButton* button = nullptr;
  Image* glow = nullptr;
  Image* icon = nullptr;
  Label* caption = nullptr;
  RedPoint* badge = nullptr;
  SceneObject* dot = nullptr;
};

class HudButtons : public Component {
  COMPONENT(HudButtons, Component, pane, events, warnings, map, paneButton, eventButton, warningButton,
            mapButton, total, WatchTowerFlash)
 public:
  // As a tap on the button does; nothing for a feature that the game lacks.
  void Open(std::string_view name);
  // All of them, when what every feature depends on has changed: the scene, for one.
  void RefreshAll();
  void ShowTotal(bool isFolded);
  // Events from this order on are offers. On the map, and where they need a second row, they are folded until
  // the player wants to see them, and again in the next scene.
  static constexpr int kOffers = 30;
  void FoldOffers(bool isFolded);
  bool CanFoldOffers() const;
  bool AreOffersFolded() const { return areOffersFolded && CanFoldOffers(); }
  int CountCallingOffers() const;  // those with a dot
  // They step aside while buttons stand over a thing in the scene, which they would lie on.
  void ShowEvents(bool value) { areEventsWanted = value; }
  // Those of the map's corner, which a speech would cut in half.
  void ShowMap(bool isShown) { map->object->SetActive(isShown); }
  void ShowCurrent();

 protected:
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLateFrame() override;

 private:
  void OnMessage(const Message& message);
  void OnLanguage(const Message&);
  void CountEvents();
  ChildLayout* PlaceOf(const HudButton& button) const;  // none for what stands somewhere by itself
  HudButtonItem* Create(const HudButton& button) const;
  void Warn();
  void StopHorn();

  ChildLayout *pane = nullptr, *events = nullptr, *warnings = nullptr, *map = nullptr;
  HudButtonItem *paneButton = nullptr, *eventButton = nullptr, *warningButton = nullptr, *mapButton = nullptr;
  RedPoint* total = nullptr;  // on the button that unfolds the pane
  Widget* WatchTowerFlash = nullptr;

  struct Entry {
    const HudButton* button;
    HudButtonItem* item;
    bool isDue;
  };
  std::vector<Entry> entries;
  std::unordered_map<std::string, std::vector<size_t>> concerned;  // by message
  bool isAnyDue = false, isFolded = false;
  bool isAlarmDue = false;
  bool areEventsWanted = true, areOffersFolded = true, isPointed = false;
  bool areEventsMany = false;  // more than a row of them
};
