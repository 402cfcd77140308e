// The pages of events, which the event centre shows one at a time. An event tells of its own where it lives:
//
//   const EventPage pass{{.templateId = ActivityManager::BATTLE_PASS,
//                         .templatepath = "BattlePassUI",
//                         .introPath = "BattlePassIntroUI",
//                         .ask = [](const ActivityPointer& event) { BattlePassManager::instance()... }}};
//
// The page "BattlePassUI" is a layout whose class derives from ActivityTemplate; the intro is shown while the
// event is closed, and derives from ActivityIntroTemplate. An event without a page may tell the rest.
#pragma once

#include <map>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/events/ActivityVO.h"

class ActivityContent;

struct UIDataInfo;

struct ActivityTemplateVO {
  int templateId;  // the event, or the type of several in ConfEvent
  std::string_view templatepath = {};
  std::string_view introPath = {};
  bool (*isIntro)() = nullptr;  // the intro is shown also now, while the event is open
  // After each login while the event is open, and when a round begins: its manager asks for what it has to
  // know.
  void (*ask)(const ActivityPointer& event) = nullptr;
  std::vector<UIDataInfo*> panels = {};  // about a round, with which they close
};

class EventPage {
 public:
  explicit EventPage(const ActivityTemplateVO& page);
};

// What pages and intros share: the event, and its picture behind them.
class EventView : public Component {
  COMPONENT(EventView, Component, bg)
 public:
  const ActivityPointer& Event() const { return vo; }
  bool IsOptional(std::string_view) const override { return true; }

 protected:
  EventView() = default;
  void ShowEvent(const ActivityPointer& event, const std::string& background);
  ActivityContent* Content() const;
  void OnDestroy() override;

  Picture* bg = nullptr;
  ActivityPointer vo;

 private:
  void ShowBackground(std::shared_ptr<Texture> texture);
  void Release();
  std::string shown;  // the picture that is in use
};

class ActivityTemplate : public EventView {
  COMPONENT(ActivityTemplate, EventView, lblTitle, lblDuration, lblEnd, OnClickInfo)
 public:
  Action ClickInfo;  // the page's own button for the rules

  virtual void Show(const ActivityPointer& event);
  virtual void Hide();
  void OnClickInfo() const {
    if (ClickInfo) ClickInfo();
  }

 protected:
  void OnEnable() override;
  virtual void SecUpdate() {}  // once a second while shown
  // For points of which nobody tells: again and again while shown, and when something new waits anywhere.
  virtual void AskAgain() {}

  Label *lblTitle = nullptr, *lblDuration = nullptr;

 private:
  void Tick();
  void ShowEnd();
  void OnNews(const Message&);

  Label* lblEnd = nullptr;  // "Ends in 3D 01:01:01"
  int secondsShown = 0;
};

class ActivityIntroTemplate : public EventView {
  COMPONENT(ActivityIntroTemplate, EventView)
 public:
  virtual void Show(const ActivityPointer& event);
};

// The pages that have been loaded, and which of them is shown.
class ActivityTemplateManager {
 public:
  using Loaded = std::function<void(ActivityTemplate* page)>;
  static ActivityTemplateManager& Instance();

  static const ActivityTemplateVO* GetTemplateInfo(int id);
  // Hides the page before it, and gives this one; none for an event without a page.
  void Load(const ActivityTemplateVO* templateInfo, const Loaded& callback);
  void Unload(const ActivityTemplateVO* templateInfo);  // hides it
  void UnloadAll();                                     // they go with the panel that holds them

 private:
  std::map<int, Ref<ActivityTemplate>> templateDic;  // by event
  const ActivityTemplateVO* currentTemplateInfo = nullptr;
};
