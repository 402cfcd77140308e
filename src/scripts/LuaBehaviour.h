// An object that a script drives:
//
//   <LuaPanel also="LuaBehaviour" mLuaScript="ui/HelpPanel.lua" mInjections="list,btnClose"> ... </LuaPanel>
//
// The script returns a table, its module. The module finds this component in `module`, the object in
// `gameObject`, and the named objects below it under their names; its functions are called with the module
// first: Awake, OnEnable, Start, Update(seconds), LateUpdate(seconds), OnDisable, OnDestroy and the others of
// kFunctions in the source file. One that the module lacks isn't called.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/script/Script.h"
#include "engine/widgets/Collider.h"
#include "ui/BaseUI.h"

class LuaBehaviour : public Component {
  COMPONENT(LuaBehaviour, Component, mLuaScript, mInjections, mAssetName, SetData, OnDataChange,
            OnCallLuaFunction, ExecuteLuaFunction, Init, OnActive, OnInactive, OnAnimationEvent,
            OnTriggerEnter, OnTriggerExit, OnControllerColliderHit, GetLuaModule, SetAssetCompleteName,
            GetAssetCompleteName, LuaFileChange, OnButtonClick, OnToggleClick, OnPointerEnter, OnPointerExit,
            OnPointerDown, OnPointerUp, OnClick, OnDrag, OnSelect, OnBeginDrag, OnEndDrag, OnLongPressBegin,
            OnLongPressEnd)
 public:
  std::string mLuaScript;   // the path of the script
  std::string mInjections;  // names of objects below this one
  std::string mAssetName;   // whatever the scripts keep here

  // Sets a field of the module and tells it.
  void SetData(const std::string& key, const Value& value);
  void OnDataChange(const std::string& key, const Value& value);
  // With the object alone.
  void OnCallLuaFunction(const Value& obj, const std::string& functionName);
  // With the module and the parameter; a warning when there is no such function.
  void ExecuteLuaFunction(const std::string& functionName, const Value& param);
  ScriptTable GetLuaModule() const { return mLuaModule; }
  void SetAssetCompleteName(const std::string& prefix, const std::string& name) {
    mAssetName = prefix + name;
  }
  std::string GetAssetCompleteName() const { return mAssetName; }

  void Init() { Call("Init"); }
  void OnActive() { Call("OnActive"); }
  void OnInactive() { Call("OnInactive"); }
  // Called by name, by whoever plays the animation or moves the object.
  void OnAnimationEvent(const std::string& type) { Call("OnAnimationEvent", {type}); }
  void OnTriggerEnter(SceneObject* other) { Call("OnTriggerEnter", {other}); }
  void OnTriggerExit(SceneObject* other) { Call("OnTriggerExit", {other}); }
  void OnControllerColliderHit(SceneObject* other) { Call("OnControllerColliderHit", {other}); }

  // Each adds one more callback, called with the module, what the event tells (a point, or nothing) and
  // `data`. Nothing without an object.
  using Object = SceneObject*;
  using Function = ScriptFunction;
  void OnButtonClick(Object obj, const Function& callBack, const Value& data);
  void OnToggleClick(Object obj, const Function& luaFunction);  // called with the new value alone
  void OnPointerDown(Object obj, const Function& callBack, const Value& data);
  void OnPointerUp(Object obj, const Function& callBack, const Value& data);
  void OnClick(Object obj, const Function& callBack, const Value& data);
  void OnBeginDrag(Object obj, const Function& callBack, const Value& data);
  void OnDrag(Object obj, const Function& callBack, const Value& data);
  void OnEndDrag(Object obj, const Function& callBack, const Value& data);
  void OnPointerEnter(Object obj, const Function& callBack, const Value& data);
  void OnPointerExit(Object obj, const Function& callBack, const Value& data);
  void OnSelect(Object obj, const Function& callBack, const Value& data);
  // Once a press has lasted half a second, and at the end of such a press.
  void OnLongPressBegin(Object obj, const Function& callBack, const Value& data);
  void OnLongPressEnd(Object obj, const Function& callBack, const Value& data);

  // For development: the script has changed on disk and is loaded anew in the next frame.
  void LuaFileChange(const std::string& fullPath, const std::string& name);

 protected:
  void OnCreate() override { InitLuaScript(); }
  void OnEnable() override { Call("OnEnable"); }
  void OnStart() override { Call("Start"); }
  void OnFrame() override;
  void OnLateFrame() override;
  void OnDisable() override { Call("OnDisable"); }
  void OnDestroy() override;

 private:
  using LuaEvent = std::function<void(const Value& told)>;
  // Whether something holds for an object, and who hears when that begins or ends.
  struct Watch {
    Ref<Collider> collider;
    std::function<bool(Collider*)> holds;
    LuaEvent begins, ends;
    bool held = false;
  };

  void InitLuaScript();
  void SetLuaFunctions();
  void Call(std::string_view function, const Args& args = {});
  LuaEvent EventOf(const Function& callBack, const Value& data);
  void OnEvent(Object obj, Event<Collider*> Collider::*event, const Function& callBack, const Value& data);
  void AddWatch(Object obj, std::function<bool(Collider*)> holds, LuaEvent begins, LuaEvent ends);

  ScriptTable mLuaModule;
  std::map<std::string_view, ScriptFunction> functions;
  std::vector<Watch> watches;
  std::vector<SceneObject*> children;
  bool needReloadLua = false;
};

// A panel whose logic is the script of the LuaBehaviour on its object: OnShow(module, {parameters}).
class LuaPanel : public BaseUI {
  COMPONENT(LuaPanel, BaseUI)
 public:
  void OnShow(const Args& args) override;
};
