/*
 * Loads a script, keeps the table it returns as the component's module, and passes host events on
 * to script functions. InitLuaScript runs the script, sets its fields, caches the functions the
 * host calls and ends with Awake; after that, Call serves the cached functions, while
 * ExecuteLuaFunction looks them up in the module when called. Some input has an engine event and
 * gets a listener at once; pointer over, selection and long press become watches that OnFrame
 * polls. A changed file only sets a flag, and OnFrame reloads before it walks the watches.
 */
#include "scripts/LuaBehaviour.h"

#include "data/bundles/AssetLoader.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/text/Text.h"
#include "engine/values/Clock.h"
#include "engine/values/Log.h"
#include "engine/widgets/Button.h"
#include "scripts/LuaManager.h"

REGISTER_COMPONENT(LuaBehaviour)
REGISTER_COMPONENT(LuaPanel)

namespace {

// What the host calls. A function that a reloaded script no longer has stays the old one.
constexpr std::string_view kFunctions[] = {"Awake",
                                           "OnEnable",
                                           "Start",
                                           "Update",
                                           "LateUpdate",
                                           "OnDestroy",
                                           "OnDisable",
                                           "OnReload",
                                           "OnTransformChildrenChanged",
                                           "Init",
                                           "OnActive",
                                           "OnInactive",
                                           "OnDataChange",
                                           "OnTriggerExit",
                                           "OnTriggerEnter",
                                           "OnControllerColliderHit",
                                           "OnAnimationEvent"};

constexpr std::chrono::milliseconds kLongPress{500};

// Searches depth first and returns the first match, or null; the object itself isn't tested. With
// children A and X, where A also holds an X, the one inside A is found, because A's subtree comes
// before the next child.
SceneObject* FindBelow(const SceneObject& object, std::string_view name) {
  for (SceneObject* child : object.Children()) {
    if (child->Name() == name) return child;
    if (SceneObject* found = FindBelow(*child, name)) return found;
  }
  return nullptr;
}

bool IsUnderPointer(Collider* collider) {
  return Input::UnderPointer() == collider;
}

}  // namespace

void LuaBehaviour::InitLuaScript() {
  // On a reload the old module hears OnDestroy through the functions still cached; on the first
  // load none are cached and this does nothing.
  Call("OnDestroy");
  if (mLuaScript.empty()) return;
  std::string text = AssetLoader::LoadLua(mLuaScript).value_or("");
  if (text.empty()) {
    Log::Error("LuaBehaviour载入lua脚本错误:", mLuaScript, " object:", Name());
    return;
  }
  Args returned;
  if (!LuaManager::Try([&] { returned = LuaManager::Env().Run(text, mLuaScript); })) return;
  if (returned.empty()) Log::Error("Lua脚本没有返回Table对象：", mLuaScript);
  if (!returned.empty()) mLuaModule = returned[0].Or(ScriptTable());
  if (!mLuaModule) return;

  // The fields are set before Awake, so Awake can already use them. `module` and `gameObject` come
  // last and win over an injected object of the same name.
  for (std::string_view name : Text::Split(mInjections, ',')) mLuaModule.Set(name, FindBelow(*object, name));
  mLuaModule.Set("module", this);
  mLuaModule.Set("gameObject", object);
  SetLuaFunctions();
  // Watches of the old script go before Awake runs, since Awake may register new ones.
  watches.clear();
  Call("Awake");
}

void LuaBehaviour::SetLuaFunctions() {
  for (std::string_view name : kFunctions) {
    // The keys are views of the literals in kFunctions, which outlive the map. A function that the
    // script puts into its module later isn't seen by Call until the next load.
    if (auto function = mLuaModule[name].Or(ScriptFunction())) functions[name] = function;
  }
}

void LuaBehaviour::Call(std::string_view function, const Args& args) {
  auto found = functions.find(function);
  if (found == functions.end()) return;
  Args all(mLuaModule);
  for (const Value& value : args) all.Add(value);
  LuaManager::Try([call = found->second, &all] { call(all); });
}

void LuaBehaviour::OnFrame() {
  // The flag is cleared first, so a script that fails to load isn't tried again each frame. The
  // old script hears OnReload, then OnDestroy; the new one hears Awake, then Init.
  if (std::exchange(needReloadLua, false)) {
    Call("OnReload");
    InitLuaScript();
    Init();
  }
  for (size_t i = 0; i < watches.size(); ++i) {  // a callback may add more
    // A collider that is gone counts as not holding, so a watch that held still gets its end once.
    // `held` starts as false: a condition that is true at the first check fires `begins`.
    bool holds = watches[i].collider && watches[i].holds(watches[i].collider);
    if (holds == std::exchange(watches[i].held, holds)) continue;
    // A copy, because the callback may add a watch, and the growing vector would move the function
    // that is running.
    LuaEvent event = holds ? watches[i].begins : watches[i].ends;
    if (event) event({});
  }
  // Children are compared only for a script that wants to know. The stored list starts empty, so
  // an object that has children gets one call in its first frame.
  if (functions.count("OnTransformChildrenChanged") && children != object->Children()) {
    children = object->Children();
    Call("OnTransformChildrenChanged");
  }
  Call("Update", {Time::Frame()});
}

void LuaBehaviour::OnLateFrame() {
  Call("LateUpdate", {Time::Frame()});
}

void LuaBehaviour::OnDestroy() {
  Call("OnDestroy");
  functions.clear();
  mLuaModule = {};
}

void LuaBehaviour::SetData(const std::string& key, const Value& value) {
  // Stored first, so that the script's OnDataChange already reads the new value in the module.
  mLuaModule.Set(key, value);
  OnDataChange(key, value);
}

void LuaBehaviour::OnDataChange(const std::string& key, const Value& value) {
  Call("OnDataChange", {key, value});
}

void LuaBehaviour::OnCallLuaFunction(const Value& obj, const std::string& functionName) {
  LuaManager::Try([&] { mLuaModule.Call(functionName, Args(obj)); });
}

void LuaBehaviour::ExecuteLuaFunction(const std::string& functionName, const Value& param) {
  LuaManager::Try([&] {
    auto function = mLuaModule ? mLuaModule[functionName].Or(ScriptFunction()) : ScriptFunction();
    if (!function) return Log::Warning("Not Found Match Function In LuaBehaviour");
    function({mLuaModule, param});
  });
}

void LuaBehaviour::LuaFileChange(const std::string& /*fullPath*/, const std::string& name) {
  std::string script = mLuaScript;
  std::replace(script.begin(), script.end(), '\\', '/');
  if (name + ".lua" != script) return;
  Log::Info("重载脚本：", name);
  needReloadLua = true;
}

LuaBehaviour::LuaEvent LuaBehaviour::EventOf(const Function& callBack, const Value& data) {
  // The module is read when the event comes, not when the callback is registered, so after a
  // reload the callback gets the new module.
  return [this, callBack, data](const Value& told) {
    LuaManager::Try([&] { callBack({mLuaModule, told, data}); });
  };
}

void LuaBehaviour::OnEvent(Object obj, Event<Collider*> Collider::*event, const Function& callBack,
                           const Value& data) {
  if (!obj || !mLuaModule) return;
  (obj->GetOrAdd<Collider>()->*event).Add(this, [call = EventOf(callBack, data)](Collider*) {
    call(Input::PointerPosition());
  });
}

void LuaBehaviour::OnPointerDown(Object obj, const Function& callBack, const Value& data) {
  OnEvent(obj, &Collider::onPress, callBack, data);
}
void LuaBehaviour::OnPointerUp(Object obj, const Function& callBack, const Value& data) {
  OnEvent(obj, &Collider::onRelease, callBack, data);
}
void LuaBehaviour::OnClick(Object obj, const Function& callBack, const Value& data) {
  OnEvent(obj, &Collider::onClick, callBack, data);
}
void LuaBehaviour::OnBeginDrag(Object obj, const Function& callBack, const Value& data) {
  OnEvent(obj, &Collider::onDragStart, callBack, data);
}
void LuaBehaviour::OnEndDrag(Object obj, const Function& callBack, const Value& data) {
  OnEvent(obj, &Collider::onDragEnd, callBack, data);
}
void LuaBehaviour::OnDrag(Object obj, const Function& callBack, const Value& data) {
  if (!obj || !mLuaModule) return;
  obj->GetOrAdd<Collider>()->onDrag.Add(
      this, [call = EventOf(callBack, data)](Collider*, Vector2 moved) { call(moved); });
}

void LuaBehaviour::OnButtonClick(Object obj, const Function& callBack, const Value& data) {
  if (!obj || !mLuaModule) return;
  obj->GetOrAdd<Button>()->onClick.Add(this, [call = EventOf(callBack, data)] { call({}); });
}
void LuaBehaviour::OnToggleClick(Object obj, const Function& luaFunction) {
  if (!obj || !mLuaModule) return;
  obj->GetOrAdd<Toggle>()->onChange.Add(
      this, [luaFunction](bool value) { LuaManager::Try([&] { luaFunction({value}); }); });
}

void LuaBehaviour::AddWatch(Object obj, std::function<bool(Collider*)> holds, LuaEvent begins,
                            LuaEvent ends) {
  if (!obj || !mLuaModule) return;
  watches.push_back({obj->GetOrAdd<Collider>(), std::move(holds), std::move(begins), std::move(ends)});
}

void LuaBehaviour::OnPointerEnter(Object obj, const Function& callBack, const Value& data) {
  AddWatch(obj, IsUnderPointer, EventOf(callBack, data), {});
}
void LuaBehaviour::OnPointerExit(Object obj, const Function& callBack, const Value& data) {
  AddWatch(obj, IsUnderPointer, {}, EventOf(callBack, data));
}
void LuaBehaviour::OnSelect(Object obj, const Function& callBack, const Value& data) {
  AddWatch(obj, [](Collider* collider) { return Input::Selected() == collider; }, EventOf(callBack, data),
           {});
}

// Whether a press has lasted long enough.
static std::function<bool(Collider*)> LongPress(LuaBehaviour* owner, SceneObject* obj) {
  // This runs before AddWatch has checked the object, so it needs its own check; AddWatch then
  // drops the empty function.
  if (!obj) return {};
  // Start of the current press, empty when there is none; the listeners and the returned test
  // share it. Pressed at 10.0 s, the test first holds in a frame after 10.5 s. A tap of 0.2 s
  // never holds, so neither begin nor end is told.
  auto since = std::make_shared<std::optional<std::chrono::microseconds>>();
  Collider& collider = *obj->GetOrAdd<Collider>();
  auto end = [since](Collider*) { since->reset(); };
  collider.onPress.Add(owner, [since](Collider*) { *since = Clock::RealNow(); });
  collider.onRelease.Add(owner, end);
  collider.onCancel.Add(owner, end);
  return [since](Collider* pressed) {
    // Leaving the object ends the press for good: coming back doesn't resume it without a new
    // onPress.
    if (*since && !IsUnderPointer(pressed)) since->reset();
    return *since && Clock::RealNow() - **since > kLongPress;
  };
}
void LuaBehaviour::OnLongPressBegin(Object obj, const Function& callBack, const Value& data) {
  AddWatch(obj, LongPress(this, obj), EventOf(callBack, data), {});
}
void LuaBehaviour::OnLongPressEnd(Object obj, const Function& callBack, const Value& data) {
  AddWatch(obj, LongPress(this, obj), {}, EventOf(callBack, data));
}

void LuaPanel::OnShow(const Args& args) {
  if (auto* behaviour = Get<LuaBehaviour>()) behaviour->ExecuteLuaFunction("OnShow", args);
}
