/*
 * Records what a panel shows and tells how two such records differ. Of walks the labels, tab bars
 * and, if asked, buttons and images in sight, and files each text under its place, a path without
 * digits. Differences compares two looks place by place and uses a third one to leave out what
 * changes by itself.
 */
#include "tests/monkey/Look.h"

#include <algorithm>
#include <iterator>
#include <regex>

#include "engine/device/Display.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TextInput.h"
#include "ui/BaseUI.h"
#include "ui/widgets/TabBars.h"

namespace {

// Pages that have slid away are there too.
bool IsInSight(const SceneObject& object) {
  Camera* camera = Camera::OfLayer(object.Layer());
  if (!object.IsActive() || !camera) return false;
  const auto pixel = Vector2(camera->WorldToScreen(object.Position()));
  return pixel.x >= 0 && pixel.y >= 0 && pixel.x < Display::Width() && pixel.y < Display::Height();
}

}  // namespace

std::string Look::WithoutDigits(const std::string& text) {
  std::string words;
  // The parameter is unsigned because isdigit is undefined for negative values, which the bytes of
  // UTF-8 text can be as plain char.
  std::ranges::copy_if(text, std::back_inserter(words), [](unsigned char c) { return !std::isdigit(c); });
  return words;
}

std::string Look::PathBelow(const SceneObject& object, const SceneObject& top) {
  // Climbs from the object up to the top, which must be the object itself or above it, since no
  // missing parent is caught.
  return &object == &top ? "" : Concat(PathBelow(*object.Parent(), top), "/", object.Name());
}

Look Look::Of(const BaseUI& panel, Numbers numbers) {
  // Matches times such as "1D 02:03:04", "12:34" and "5M 30S", which would differ between any two
  // looks. Static, because building a regex is slow.
  static const std::regex time(R"((\d+ ?D ?)?\d+:\d\d(:\d\d)?|\d+ ?[DHMS]\b( ?\d+ ?[DHMS]\b)*)",
                               std::regex::optimize);
  Look look;
  auto add = [&](const char* kind, const Component& part, const std::string& text) {
    if (text.empty() || !IsInSight(*part.object)) return;
    // "Row1" and "Row2" fall together here, and a multiset keeps equal texts apart, so the order
    // of rows doesn't matter but their number does.
    look.places[kind + WithoutDigits(PathBelow(*part.object, *panel.object))].insert(text);
  };
  for (Label* label : panel.object->AllInChildren<Label>()) {
    if (label->object->InParents<TextInput>()) continue;
    add("", *label,
        numbers == kWithNumbers ? std::regex_replace(label->Text(), time, "TIME")
                                : WithoutDigits(label->Text()));
  }
  // The chosen tab keeps its digits even in a look without numbers.
  for (TabBar* bar : panel.object->AllInChildren<TabBar>()) add("tab of ", *bar, Concat(bar->GetTab()));
  if (numbers == kWithNumbers) {
    for (Button* button : panel.object->AllInChildren<Button>())
      add("button ", *button, button->IsUsable() ? "on" : "off");
    // Chests, ticks and red dots have no words.
    for (Image* image : panel.object->AllInChildren<Image>()) add("picture ", *image, image->SpriteName());
  }
  return look;
}

std::string Look::Differences(const Look& first, const Look& second, const Look& third) {
  constexpr int kTold = 12;
  std::string differences;
  int count = 0;
  auto tell = [&](const std::string& place, const auto& mine, const auto& others, char sign) {
    std::vector<std::string> only;
    // Works because multisets are sorted. Duplicates count: two of "a" against one leaves one "a".
    std::ranges::set_difference(mine, others, std::back_inserter(only));
    for (const std::string& text : only) {
      if (++count <= kTold) differences += Concat("\n    ", sign, " ", place, ": \"", text, "\"");
    }
  };
  // A place that a look lacks counts as empty, so all its texts are told as differences.
  auto at = [](const Look& look, const std::string& place) {
    auto found = look.places.find(place);
    return found == look.places.end() ? std::multiset<std::string>() : found->second;
  };
  std::set<std::string> names;
  for (const Look* look : {&first, &second}) {
    for (const auto& [place, texts] : look->places) names.insert(place);
  }
  for (const std::string& place : names) {
    // The second and third look show the same state at different times; where they disagree, the
    // first proves nothing.
    if (at(second, place) != at(third, place)) continue;
    tell(place, at(first, place), at(second, place), '-');
    tell(place, at(second, place), at(first, place), '+');
  }
  // Counting goes on past the twelve that are told, so the last line gives the full number.
  return count > kTold ? Concat(differences, "\n    ... ", count) : differences;
}
