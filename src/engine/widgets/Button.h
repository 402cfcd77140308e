// Things to tap: buttons, toggles and sliders.
#pragma once

#include "engine/widgets/Collider.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/ProgressBar.h"

class Label;

// Shows whether it is enabled and pressed by its sprite and by colours; taps count only while it is enabled.
class Button : public Component {
  COMPONENT(Button, Component, normalSprite, pressedSprite, disabledSprite, pressedColor, disabledColor,
            onClick, target, sound, lookTime)
 public:
  bool IsUsable() const { return isUsable; }
  void SetUsable(bool value);  // off: grey look, no taps
  // One handler, told when `SetUsable` changes something.
  std::function<void(bool)> onUsableChanged;

  Event<> onClick;
  void Click();  // runs the click list from code

  void SetDisabledColor(const Color& value) { disabledColor = value; }
  void SetSprites(std::string normal, std::string pressed = {}, std::string disabled = {});
  // Heard for every button that is tapped; the game plays its click sound.
  static std::function<void(Button&)> onAnyClick;
  // Runs every tap, or leaves it out; the game lets no button ask for the same thing twice.
  static std::function<void(Button&, const std::function<void()>& tap)> aroundTap;
  const std::string& Sound() const { return sound; }

  // Seconds that the player needs to see what has come up here under his finger.
  float lookTime = 0.3f;

  void OnFieldsChanged() override { ShowState(); }
  bool IsOptional(std::string_view) const override { return true; }
  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void ShowState();
  void OnPressed(Collider*);
  void OnReleased(Collider*);
  void OnTapped(Collider*);
  Image* Face() const;

  std::string normalSprite, pressedSprite, disabledSprite;
  Color pressedColor{0.85f, 0.85f, 0.85f, 1}, disabledColor{0.75f, 0.75f, 0.75f, 1};
  Image* target = nullptr;  // none: the sprite on the same object
  std::string sound;        // none: the common one
  bool isUsable = true, isPressed = false;
};

// On or off. In a group, which is one within its panel, a tap never leaves all off; code may.
class Toggle : public Component {
  COMPONENT(Toggle, Component, value, group, activeSprite, inactiveSprite, onChange, onClick)
 public:
  bool Value() const { return value; }
  void SetValue(bool newValue);
  int Group() const { return group; }
  void SetGroup(int newGroup) { group = newGroup; }

  // Fires whenever the value really changes, by code too, inside the set. In a group both values are set
  // first; then the one going off is told, then the one going on.
  Event<bool> onChange;
  // Fires on taps only, after the change.
  Event<> onClick;

  void OnFieldsChanged() override { ShowValue(); }
  bool IsOptional(std::string_view) const override { return true; }
  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }

 protected:
  void OnEnable() override;

 private:
  void OnTapped(Collider*);
  void ShowValue();
  Toggle* OtherOn() const;

  bool value = false;
  int group = 0;                     // 0: none
  Widget* activeSprite = nullptr;    // shown while on
  Widget* inactiveSprite = nullptr;  // shown while off
};

class Slider : public ProgressBar {
  COMPONENT(Slider, ProgressBar, steps, thumb)
 public:
  int steps = 0;  // 0: any value
  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }

 protected:
  void OnEnable() override;
  void ShowValue() override;

 private:
  void OnPressed(Collider*);
  void OnDragged(Collider*, Vector2);
  void FollowPointer();
  Widget* thumb = nullptr;
};
