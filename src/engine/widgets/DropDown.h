// A choice out of a list that opens below the button. The chosen text shows in `label`.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"

class DropDown : public Component {
  COMPONENT(DropDown, Component, label, onChange)
 public:
  Label* label = nullptr;

  void Clear();
  void Add(std::string text, std::function<void()> action = nullptr);
  const std::string& Value() const { return value; }
  // Fires the change event too.
  void SetValue(const std::string& text);
  Event<std::string> onChange;

  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }

 protected:
  void OnEnable() override;
  void OnDisable() override { Close(); }

 private:
  struct Choice {
    std::string text;
    std::function<void()> action;
  };
  void OnTapped(Collider*);
  void Open();
  void Close();

  std::vector<Choice> choices;
  std::string value;
  Ref<SceneObject> list;
};
