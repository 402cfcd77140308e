// Covers a part of a panel while it waits for an answer or a large asset: a turning circle that takes the
// taps, if wanted with a shade and a short text.
//
//   Indicator::Instance().Show(ProtoDef::RankList, {.trigger = list, .POS = INDICATOR_POS::LIST});
//   Indicator::Instance().Hide(ProtoDef::RankList);
//
// There is one indicator a key; the key is mostly the opcode of the awaited answer.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

// What is covered.
enum class INDICATOR_POS { BUTTON = 1, CUSTOM, LIST, DIALOG, SCREEN };

struct IndicatorVO {
  static constexpr const char* FULL_SCREEN = "FULL_SCREEN";

  Ref<SceneObject> trigger;  // the object to cover
  INDICATOR_POS POS = INDICATOR_POS::BUTTON;
  std::vector<Ref<SceneObject>> mutexArray{};  // further controls that take no taps meanwhile
  bool Mask = true;                            // a shade over the area
  int Depth = 99;      // outside of any panel; in one it lies on top of what it covers
  float delay = 0.5f;  // seconds until the shade shows and taps are taken
  bool isCollider = true;
  bool isNet = false;  // doesn't turn
  std::string content{};
};

// The picture: Indicator.xml.
class IndicatorCircle : public Component {
  COMPONENT(IndicatorCircle, Component, circle, mask, indiCollider, lblContent)
 public:
  SceneObject* circle = nullptr;
  Image* mask = nullptr;
  Collider* indiCollider = nullptr;
  Label* lblContent = nullptr;
  bool isTurning = false;

 protected:
  void OnFrame() override;
};

// On the covered object.
class IndicatorView : public Component {
  COMPONENT(IndicatorView, Component)
 public:
  // Ignored while it shows already.
  void Show(const std::string& mutex, const IndicatorVO& request);
  void Hide();
  void UpdateContent(const std::string& content);
  bool IsShown() const { return indicator && indicator->object->IsActiveSelf(); }

 protected:
  void OnDestroy() override;

 private:
  void Fit();
  void BlockTouch();
  template<class T>
  void SwitchOff(const SceneObject* control);
  void DelayShow();

  Ref<IndicatorCircle> indicator;
  IndicatorVO vo;
  std::string mutexName;
  std::vector<Ref<Component>> switchedOff;
};

class Indicator {
 public:
  static Indicator& Instance();

  static std::string GetMutexName(int ProtoDefID);
  void Show(int ProtoDefID, const IndicatorVO& vo) { Show(GetMutexName(ProtoDefID), vo); }
  void Show(const std::string& mutexKey, const IndicatorVO& vo);
  void Hide(int ProtoDefID) { Hide(GetMutexName(ProtoDefID)); }
  void Hide(const std::string& mutexKey);
  // To change its text; none when nothing shows under the key.
  IndicatorView* GetIndicator(int key) const { return GetIndicator(std::to_string(key)); }
  IndicatorView* GetIndicator(const std::string& key) const;
  void UnSubscribe(const std::string& mutex) { indicatorDic.erase(mutex); }
  void Clear();  // hides all

  // Several may ask for the same one; it hides when the last of them is done.
  void ShowCustom(const std::string& key, SceneObject* covered, SceneObject* indicator);
  void HideCustom(const std::string& key);

 private:
  std::map<std::string, Ref<IndicatorView>> indicatorDic;
  int dialogIndicatorCount = 0;
};
