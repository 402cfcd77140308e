// Opens, stacks and closes every panel of the client.
//
//   UIManager::instance().OpenUI(UIConst::bagPanel);
//   UIManager::Open(BankPlan{.id = 3});   // one that takes parameters, see PanelWith.h
//   UIManager::Tell("equipment_tip_1", level);
//
// Panels that share an `Exclusive` key are shown strictly one after another. Depths are given out per layer,
// from fixed base depths in steps of 10.
#pragma once

#include <deque>
#include <functional>
#include <map>

#include "core/Singleton.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/widgets/UiRoot.h"
#include "ui/BaseUI.h"
#include "ui/UIConst.h"

class UIManager : public CM_Singleton<UIManager> {
  COMPONENT(UIManager, CM_Singleton<UIManager>)
 public:
  void OpenUI(UIDataInfo& info, Args args = {});
  // Opens the panel that these parameters are for.
  template<class Params>
  static void Open(Params params) {
    instance().OpenUI(Params::panel, {std::move(params)});
  }
  // Opens a panel about one thing; without a building it doesn't show.
  template<class Thing>
  static void Open(PanelAbout<Thing>& panel, const std::type_identity_t<Thing>& thing) {
    instance().OpenUI(static_cast<UIDataInfo&>(panel), {thing});
  }
  template<class Thing>
  static void Open(PanelAbout<Thing>& panel, std::type_identity_t<Thing>* thing) {
    instance().OpenUI(static_cast<UIDataInfo&>(panel), {thing});
  }
  template<class Thing>
  void OpenUI(PanelAbout<Thing>& panel, Args args = {}) = delete;
  // Calls back once the panel is shown, or when its layout can't be loaded. Never for a request that has to
  // wait for an exclusive key.
  void OpenUIWithCallback(UIDataInfo& info, std::function<void()> finished, bool async, Args args = {});
  void OpenPanelWithParent(UIDataInfo& info, BaseUI* parent, Args args = {});

  void CloseUI(UIDataInfo& info);
  void CloseUI(UIDataInfo& info, float delay);
  void CloseTo(UIDataInfo& info);  // the panels opened after it, then it
  void ClearUI();                  // before a scene switch: all but what lasts
  void CleartAllUI();              // before a new login: also those that still wait for a key
  void ClearPopUI();               // those that the back key would close
  bool CloseCurBackUI();

  BaseUI* GetUI(const UIDataInfo& info) const;  // shown or hidden
  BaseUI* GetUI(const std::string& name) const;
  template<class T>
  T* Get(const UIDataInfo& info) const {
    return dynamic_cast<T*>(GetUI(info));
  }
  bool Opening(const UIDataInfo& info) const;
  // Whether the game has this panel, that is, its layout. What leads to one that it lacks isn't offered.
  static bool HasPanel(const UIDataInfo& info);
  bool CanDragMap() const;
  bool CanDragCamera3D() const;
  bool ContainFullScreenPanel() const;
  // The main screen is shown, and the player does nothing else: no window, no question, no buttons over a
  // building or a tile, no place that he chooses.
  bool MainUI_NotCanBack() const;
  const std::vector<Ref<BaseUI>>& CurUIs() const { return curUIs; }

  void SetPanelDepth(BaseUI& panel);  // on top of its layer
  int CurUIPanelDepth(const UIDataInfo& info);
  void ResetUIPanelDepth();
  static int GetMinDefaultDepth(UILayType layer);

  static void ShowLog(const std::string& text);  // a toast
  // A toast with the text of this key, and the values in its places.
  template<class... Values>
  static void Tell(std::string_view key, const Values&... values) {
    ShowLog(Text::Format(Language::GetLang(key), values...));
  }
  static void UILog(const std::string& message);

  static constexpr int kFlatOrder = 20;  // of the camera that draws flat panels, on top of all others
  void CreateBaseUI();
  SceneObject* _2DParent() { return Root(parent2d, "UI", LayerUI, kFlatOrder).object; }
  SceneObject* _3DParent() { return Root(parent3d, "3DUI", Layer3DUI, 10).object; }
  Camera& Camera_2D() { return Root(parent2d, "UI", LayerUI, kFlatOrder).GetCamera(); }
  Camera& Camera_3D() { return Root(parent3d, "3DUI", Layer3DUI, 10).GetCamera(); }

 private:
  struct UIOpenData {
    UIDataInfo* info;
    Args args;
  };
  UiRoot& Root(Ref<UiRoot>& cached, const char* name, int layer, int cameraOrder);
  // A panel on its way: its layout is being loaded, or it waits for the picture behind it.
  struct PendingOpen {
    UIDataInfo* info;
    std::vector<std::pair<Args, std::function<void()>>> requests;
    bool isLoaded = false;
  };
  PendingOpen* Pending(const UIDataInfo& info);
  PendingOpen TakePending(const UIDataInfo& info);
  void Load(UIDataInfo& info, std::function<void()> finished, bool async, Args args);
  void Loaded(UIDataInfo& info, SceneObject* stored);
  Routine ShowOverBlur(UIDataInfo* info, SceneObject* stored);
  void ShowNew(const PendingOpen& opened, SceneObject* stored, SceneObject* blur);
  BaseUI* Instantiate(UIDataInfo& info, SceneObject* stored);
  void AddBackground(BaseUI& panel);
  static void PutBehind(BaseUI& panel, SceneObject* background);
  void Show(BaseUI* panel, const Args& args);
  void ReleaseKey(UIDataInfo& info);
  void CloseThose(const std::function<bool(const UIDataInfo&)>& isSkipped,
                  const std::function<bool(const UIDataInfo&)>& isKept);
  void Remove(BaseUI& panel);
  void RestackLayer(std::vector<BaseUI*> panels, UILayType layer, int& top);
  std::vector<BaseUI*> Shown() const;

  Ref<UiRoot> parent2d, parent3d;
  std::vector<Ref<BaseUI>> curUIs;  // every panel that exists, shown or hidden, oldest first
  std::map<int, UIDataInfo*> ExclusiveUIS;
  std::map<int, std::deque<UIOpenData>> ExclusiveQueue;
  std::vector<PendingOpen> pendingOpens;
};
