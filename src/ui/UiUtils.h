// Small operations that most panels share.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/widgets/Boxes.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/UiRoot.h"

class UiUtils {
 public:
  static constexpr float tweenTime = 0.26f;

  static UiRoot& root();
  // Of the screen, in units.
  static int screenWidth() { return root().ActiveWidth(); }
  static int screenHeight() { return root().ActiveHeight(); }

  static void Clear(SceneObject* parent);  // destroys its children at once
  // Each T below the object, depth first.
  template<class T, class Visit>
  static void TraverseChild(const SceneObject* parent, Visit&& visit) {
    for (size_t i = 0; i < parent->Children().size(); ++i) {
      SceneObject* child = parent->Children()[i];
      if (T* found = child->Get<T>()) visit(found);
      TraverseChild<T>(child, visit);
    }
  }

  // A table filled in this frame finds its texts' final sizes at the frame's end.
  static Routine Resposition(Table* table);

  // Off: grey, and taps go through to what lies behind.
  static void disabledButton(Button* button, const Color& disabledColor = {0.5f, 0.5f, 0.5f, 1});
  static void enabledButton(Button* button);

  static std::string ConstNumber(int number) { return std::to_string(number); }
  static std::string AddBrackets(std::string_view first, std::string_view second);  // [first]second
  static std::string GetUserNameWithAllianceTag(std::string_view name, std::string_view tag);
  // The same of a player or an alliance, as the server tells of them.
  template<class Named>
  static std::string NameOf(const Named& who) {
    return AddBrackets(who.tag(), who.name());
  }
  // The address of the last link in a text.
  static std::optional<std::string> GetUrlFromText(std::string_view text);
  // How many steps a button has made that was held for so many seconds: ever faster, up to ten a second.
  static int GetPressCount(float pressTime);
};
