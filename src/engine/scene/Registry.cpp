/*
 * Keeps the table of classes by name, describes each class with its inherited fields, and parses
 * layout text into field values. Registration stores only a getter; the description is built when
 * StaticClass is first called, for instance through Find, and its argument for the base builds the
 * base first. The constructor depends on that order, since it copies the base's ancestors and
 * fields.
 */
#include "engine/scene/Registry.h"

#include <mutex>

#include "engine/scene/Component.h"
#include "engine/theme/Theme.h"
#include "engine/values/Log.h"

namespace {
// Filled while static objects are built, in any order.
std::unordered_map<std::string_view, const ClassInfo& (*)()>& Classes() {
  static std::unordered_map<std::string_view, const ClassInfo& (*)()> classes;
  return classes;
}

// For two parts, "1, 2" gives 1 and then 2, with the leading space dropped, while "1,2,3" fails
// because "3" is left over. On failure the numbers already read stay written.
bool ParseNumbers(std::string_view text, std::initializer_list<float*> parts) {
  for (float* part : parts) {
    size_t comma = text.find(',');
    std::string_view number = text.substr(0, comma);
    while (!number.empty() && number.front() == ' ') number.remove_prefix(1);
    if (!detail::ParseValue(number, *part)) return false;
    text = comma == std::string_view::npos ? std::string_view() : text.substr(comma + 1);
  }
  return text.empty();
}
}  // namespace

ClassInfo::ClassInfo(std::string_view name, const ClassInfo* base, Component* (*create)(), FrameHooks hooks,
                     void (*describe)(ClassInfo&))
    : name(name), base(base), create(create), hooks(hooks) {
  if (base) {
    ancestors = base->ancestors;
    // Depth is the class's own index in its ancestors: 0 for a class without a base, 1 for one
    // derived from it. That lets IsA compare a single entry.
    depth = ancestors.size();
    allFields = base->allFields;
  }
  ancestors.push_back(this);
  if (describe) describe(*this);
  // The map sorts by name, so the order list decides the sequence. The pointers hold because map
  // entries don't move.
  for (std::string_view field : order) allFields.push_back(&fields.at(field));
}

bool ClassInfo::Register(std::string_view name, const ClassInfo& (*get)()) {
  bool isNew = Classes().emplace(name, get).second;
  if (!isNew) Log::Error("a second class ", name, " is left out: layouts and scripts reach the first one");
  return isNew;
}

const ClassInfo* ClassInfo::Find(std::string_view name) {
  auto found = Classes().find(name);
  return found == Classes().end() ? nullptr : &found->second();
}

std::vector<const ClassInfo*> ClassInfo::All() {
  std::vector<const ClassInfo*> all;
  for (auto& [name, get] : Classes()) all.push_back(&get());
  // The table has no fixed order, so sorting makes the result repeatable.
  std::sort(all.begin(), all.end(), [](auto* a, auto* b) { return a->name < b->name; });
  return all;
}

const FieldInfo* ClassInfo::Field(std::string_view name) const {
  // The search starts at the class itself, so its field hides one of the same name in a base.
  for (const ClassInfo* info = this; info; info = info->base) {
    if (auto found = info->fields.find(name); found != info->fields.end()) return &found->second;
  }
  return nullptr;
}

const MethodInfo* ClassInfo::Method(std::string_view name) const {
  for (const ClassInfo* info = this; info; info = info->base) {
    if (auto found = info->methods.find(name); found != info->methods.end()) return &found->second;
  }
  return nullptr;
}

bool detail::ParseValue(std::string_view text, bool& out) {
  if (text != "true" && text != "false") return false;
  out = text == "true";
  return true;
}

bool detail::ParseValue(std::string_view text, std::string& out) {
  out = text;
  return true;
}

bool detail::ParseValue(std::string_view text, Vector2& out) {
  return ParseNumbers(text, {&out.x, &out.y});
}

bool detail::ParseValue(std::string_view text, Vector3& out) {
  return ParseNumbers(text, {&out.x, &out.y, &out.z});
}

bool detail::ParseValue(std::string_view text, Color& out) {
  if (const Color* named = Theme::Find(text)) {
    out = *named;
    return true;
  }
  // Serves as the fallback for Parse: getting it back means that the text was no colour. Theme
  // names are tried first and win.
  Color unreadable{-1, -1, -1, -1};
  Color parsed = Color::Parse(text, unreadable);
  if (parsed == unreadable) return false;
  out = parsed;
  return true;
}
