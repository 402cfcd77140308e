// Scene templates from layout texts.
//
//   <BagPanel width="1334" height="750">
//     <Column dock="fill" gap="8">
//       <Label field="selItemName" size="28"/>
//       <Button field="btnUse" click="UseItem" key="bag_use"/>
//     </Column>
//   </BagPanel>
//
// An element is an object with the component of that class, or, where a layout of that name exists, a copy of
// it. The children go into the copy's part named "Slot", or into the part that a child names by `slot`, which
// then is shown; without such a part they go into its outermost object.
// - `field` puts the component (or the object, as the field wants) into that field of the nearest enclosing
//   component that has one; several are separated by commas. A field of another class takes the first part
//   of that class below: a button's label.
// - An event's name without "on" (`click`, `change`, `submit`) calls that method of the nearest component
//   that has it, this one first; "TabClick:3" hands it the fixed text "3".
// - What stands inside an included layout belongs to this file's classes: a frame around it has fields and
//   methods for its own file only.
// - `name`, `tag`, `layer`, `active`, `position`, `rotation`, `scale` belong to the object; `template="true"`
//   marks a row template, which stays inactive; `also="Collider"` adds components; `optional="a,b"` names
//   fields that may stay empty.
// - Every other attribute is a listed field of one of the object's components. In an included layout it is
//   also the name of a part, for that part's text or sprite (`icon="search"`, `title.size="26"` for any other
//   field), or else a field of the first component in it that has one: a button takes its label's text.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class SceneObject;

class Layout {
 public:
  // Where layout texts come from: none when there is no layout of that name.
  using Source = std::function<std::optional<std::string>(std::string_view name)>;
  static void SetSource(Source source);
  // Takes the layouts from the ".xml" files of a folder and those below it.
  static void ReadFrom(const std::string& folder);

  static bool Has(std::string_view name);
  // The stored template of that name, built at the first call. None, with a log line, when there is no such
  // layout or it can't be read.
  static SceneObject* Template(std::string_view name);
  // A copy of it in the scene.
  static SceneObject* Create(std::string_view name, SceneObject* parent);
  static void ForgetAll();
  // The texts have changed: from now on templates are built anew. Those that somebody holds stay.
  static void Renew();

  // Builds a template and tells every fault as "file:line: what". Faulty parts are left out.
  static SceneObject* Build(std::string_view text, std::string_view file, std::vector<std::string>& faults);
};
