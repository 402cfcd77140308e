// What the short tips of the toast overlay say.
#pragma once

#include "engine/drawing/Camera.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

// A gain that rises over a thing in the scene and fades: "+120" over a farm.
class ResAddTip3D : public Component {
  COMPONENT(ResAddTip3D, Component, label)
 public:
  void Init(const std::string& text, SceneObject* target, const Color& color);

 protected:
  void OnLateFrame() override { Follow(); }

 private:
  void Follow();

  Label* label = nullptr;
  Ref<SceneObject> mTarget;
};

class PowerTip : public Component {
  COMPONENT(PowerTip, Component, label)
 public:
  void Init(int64_t changeValue);

 protected:
  void Show(std::string_view key, int64_t changeValue);

 private:
  Label* label = nullptr;
};

class ExpTip : public PowerTip {
  COMPONENT(ExpTip, PowerTip)
 public:
  void Init(int64_t changeValue);
};

// A gain of the wishing well, with its multiplier from 2 on.
class WellResTip : public Component {
  COMPONENT(WellResTip, Component, icon, text, beishu)
 public:
  void Init(int resKey, int value, int times);

 private:
  Image* icon = nullptr;
  Label* text = nullptr;
  Label* beishu = nullptr;
};
