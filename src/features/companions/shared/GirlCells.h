// What the pages of both panels list: the skills that affection brings, and dresses.
#pragma once

#include <functional>

#include "engine/drawing/Particles.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "features/companions/GirlRecords.h"

class NewGirlPanelPanel1Item : public Component {
  COMPONENT(NewGirlPanelPanel1Item, Component, LabName, LabDes, LabUnlock, Icon, Lock, Line, Effect)
 public:
  void Init(int girlId, int newSkillId, const GirlSkill& girlSkill, bool isLast);

 protected:
  void OnCreate() override;

 private:
  void OnNewSkill(const Message& message);

  Label *LabName = nullptr, *LabDes = nullptr, *LabUnlock = nullptr;
  Image* Icon = nullptr;
  SceneObject *Lock = nullptr, *Line = nullptr;
  Particles* Effect = nullptr;
  int skillId = 0;
};

class NewGirlPanelPanel3Item : public Component {
  COMPONENT(NewGirlPanelPanel3Item, Component, Icon, Cur, ItemClick)
 public:
  void Init(int newId, bool have, int curSkin, std::function<void(int)> newAction);
  void ItemClick();

  ::Toggle* Toggle = nullptr;  // on: the dress that is looked at

 protected:
  void OnCreate() override { Toggle = Get<::Toggle>(); }

 private:
  Image* Icon = nullptr;
  SceneObject* Cur = nullptr;  // she wears it
  int id = 0;
  std::function<void(int)> action;
};
