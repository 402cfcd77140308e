/*
 * Turns layout texts in XML into trees of scene objects, keeps one such tree per name as a
 * template and hands out copies of it. A source function supplies the text for a name. The builder
 * goes through the elements recursively: it adds the element's class, applies the attributes, then
 * builds the children; an element that names another layout becomes a copy of that layout's
 * template. Links between objects are queued and made once the whole tree stands, because they may
 * point to parts that come later. Problems are collected as lines of text, and building goes on
 * unless the XML can't be parsed.
 */
#include "engine/scene/Layout.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <set>

#include "engine/files/Files.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/widgets/Collider.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Widget.h"

namespace {

Layout::Source& TheSource() {
  static auto* source = new Layout::Source;
  return *source;
}

// A null entry stands for a layout whose XML couldn't be parsed.
std::map<std::string, SceneObject*, std::less<>>& Templates() {
  static auto* templates = new std::map<std::string, SceneObject*, std::less<>>;
  return *templates;
}

// Built from texts that have changed since.
std::vector<SceneObject*>& Replaced() {
  static auto* replaced = new std::vector<SceneObject*>;
  return *replaced;
}

// Builds one layout file into a tree of objects.
class Builder {
 public:
  // The own name is the file name without folder and extension: "ui/Shop.xml" gives "Shop". The
  // text and file are kept as views, so both must outlive the builder.
  Builder(std::string_view text, std::string_view file, std::vector<std::string>& faults)
      : text(text), file(file), ownName(file.substr(file.rfind('/') + 1)), faults(faults) {
    ownName = ownName.substr(0, ownName.find('.'));
  }

  SceneObject* Build() {
    pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) {
      Fault(result.offset, result.description());
      return nullptr;
    }
    pugi::xml_node root = document.document_element();
    SceneObject* object = SceneObject::CreateTemplate(root.name());
    Fill(object, root, true);
    // The links come before the report on empty fields, which would otherwise name the fields they
    // are about to fill.
    for (auto& later : bindings) later();
    ReportEmptyFields();
    return object;
  }

 private:
  void Fault(ptrdiff_t position, const std::string& what) {
    size_t length = std::min(static_cast<size_t>(std::max<ptrdiff_t>(position, 0)), text.size());
    auto line = 1 + std::count(text.begin(), text.begin() + length, '\n');
    faults.push_back(Concat(file, ":", line, ": ", what));
  }
  void Fault(pugi::xml_node node, const std::string& what) { Fault(node.offset_debug(), what); }

  // Works on an object that exists already: the template root, a fresh child or the copy of an
  // included layout. The order matters: classes first, so that attributes find their fields, then
  // one OnFieldsChanged for the values together, then the children.
  void Fill(SceneObject* object, pugi::xml_node node, bool isRoot) {
    Component* main = nullptr;
    std::string_view element = node.name();
    SceneObject* included = isRoot ? nullptr : FindLayout(element);
    if (included) {
      const ClassInfo* type = ClassInfo::Find(element);
      // A copy brings its components along, so none is added: the one of the class that shares the
      // layout's name is looked up, or else the first is taken.
      main = type ? object->Get(*type) : nullptr;
      if (!main && !object->Components().empty()) main = object->Components().front();
    } else if (const ClassInfo* type = ClassInfo::Find(element); type && type->create) {
      main = object->Add(*type);
    } else if (element != "Object" && element != "Slot") {
      Fault(node, Concat("there is no class or layout ", element));
    }
    if (!included) own.push_back(object);
    // Extra classes come after the main one, and fields are searched from the last component back,
    // so a field that both have goes to the extra.
    for (std::string_view extra : Split(node.attribute("also").as_string())) AddExtra(object, node, extra);
    for (pugi::xml_attribute attribute : node.attributes()) Apply(object, main, node, attribute);
    for (Component* component : object->Components()) component->OnFieldsChanged();

    // Children written inside an included layout go into its part named Slot, or straight under
    // its outermost object if it has none.
    SceneObject* slot = included ? Part(object, "Slot") : object;
    for (pugi::xml_node child : node.children()) {
      if (child.type() == pugi::node_element) AddChild(SlotFor(child, object, slot ? slot : object), child);
    }
    // It is taken now, and mustn't be found as the slot of the layout around it.
    if (included && slot) slot->SetName("Content");
  }

  // Picks the parent for a child. With a slot attribute it is the named part of the outer object;
  // if there is no such part, the fault is noted and the child still gets the usual place.
  SceneObject* SlotFor(pugi::xml_node child, SceneObject* outer, SceneObject* otherwise) {
    std::string_view name = child.attribute("slot").as_string();
    if (name.empty()) return otherwise;
    SceneObject* slot = Part(outer, name);
    if (!slot) {
      Fault(child, Concat("there is no slot ", name));
      return otherwise;
    }
    // A slot may be inactive in its layout until something is put into it.
    slot->SetActive(true);
    return slot;
  }

  void AddChild(SceneObject* parent, pugi::xml_node node) {
    // The name falls back from name to field to the element itself, so a plain Slot element is
    // called Slot and can be found as one. A field of "title,caption" gives the name title.
    std::string name = node.attribute("name").as_string(node.attribute("field").as_string(node.name()));
    name.resize(std::min(name.size(), name.find(',')));  // of several fields the first
    SceneObject* included = FindLayout(node.name());
    SceneObject* object = included ? included->Copy(parent) : SceneObject::Create(name, parent);
    if (included) {
      // This must happen before Fill, so that just the components that came with the copy are
      // listed. Those that this file adds to it afterwards remain open to its own links.
      object->Walk(true, [&](const SceneObject& part) {
        otherFiles.insert(part.Components().begin(), part.Components().end());
      });
    }
    object->SetName(name);
    Fill(object, node, false);
  }

  // Null means that the element is to be taken as a class or a plain object. That holds for the
  // layout's own name too, which would otherwise include itself without end.
  SceneObject* FindLayout(std::string_view name) {
    if (name == ownName || name == "Slot" || name == "Object") return nullptr;
    if (Templates().count(name)) return Templates().find(name)->second;
    // The source is asked first because Template logs an error for an unknown name, and most class
    // names needn't have a layout.
    return TheSource() && TheSource()(name) ? Layout::Template(name) : nullptr;
  }

  // Searches depth first: a child, then all below it, then the next child. The object itself isn't
  // tested.
  static SceneObject* Part(SceneObject* object, std::string_view name) {
    for (SceneObject* child : object->Children()) {
      if (child->Name() == name) return child;
      if (SceneObject* part = Part(child, name)) return part;
    }
    return nullptr;
  }

  // "a,b" gives a and b, and an empty list gives no parts. Blanks aren't trimmed, so "a, b" has a
  // second part that starts with one. The parts are views, valid as long as the text they came
  // from.
  static std::vector<std::string_view> Split(std::string_view list) {
    std::vector<std::string_view> parts;
    while (!list.empty()) {
      size_t comma = list.find(',');
      parts.push_back(list.substr(0, comma));
      list = comma == std::string_view::npos ? std::string_view() : list.substr(comma + 1);
    }
    return parts;
  }

  void AddExtra(SceneObject* object, pugi::xml_node node, std::string_view className) {
    const ClassInfo* type = ClassInfo::Find(className);
    if (!type || !type->create) {
      // The element is built without the class, so that later faults in the file are found as
      // well.
      Fault(node, Concat("there is no class ", className));
    } else if (!object->Get(*type)) {
      object->Add(*type);
    }
  }

  void Apply(SceneObject* object, Component* main, pugi::xml_node node, pugi::xml_attribute attribute) {
    std::string_view name = attribute.name();
    std::string value = attribute.as_string();
    // The type of the initial value decides how the text is read; the setter runs just when that
    // works.
    auto parsed = [&](auto initial, auto set) {
      if (detail::ParseValue(value, initial)) {
        set(initial);
      } else {
        Fault(node, Concat(name, "=\"", value, "\" can't be read"));
      }
    };
    // These were used elsewhere: name in AddChild, also in Fill and slot in SlotFor.
    if (name == "name" || name == "also" || name == "slot") return;
    if (name == "optional") {
      // Splits the attribute's own text rather than the local value, because the set keeps views.
      // The document holds that text as long as the builder lives.
      for (std::string_view field : Split(attribute.as_string())) optional.emplace(object, field);
    } else if (name == "field") {
      // Copies the value, since this runs long after Apply has returned.
      bindings.push_back([=, this] {
        for (std::string_view field : Split(value)) BindField(object, main, node, field);
      });
    } else if (name == "template") {
      object->SetActive(false);
    } else if (name == "active") {
      parsed(true, [&](bool active) { object->SetActive(active); });
    } else if (name == "tag") {
      object->tag = value;
    } else if (name == "layer") {
      int layer = LayerByName(value);
      if (layer < 0) return Fault(node, Concat("there is no layer ", value));
      object->SetLayer(layer);
    } else if (name == "position") {
      parsed(Vector2(), [&](Vector2 position) { object->SetLocalPosition(position); });
    } else if (name == "position3D") {
      parsed(Vector3(), [&](Vector3 position) { object->SetLocalPosition(position); });
    } else if (name == "rotation") {
      parsed(Vector3(), [&](Vector3 degrees) { object->SetLocalEuler(degrees); });
    } else if (name == "scale") {
      parsed(1.0f, [&](float scale) { object->SetLocalScale({scale, scale, scale}); });
    } else if (!ApplyEvent(object, node, name, value) && !ApplyField(object, node, name, value)) {
      Fault(node, Concat(node.name(), " has no attribute ", name));
    }
  }

  // Takes the attribute as an event: tap becomes onTap. The result says whether there is such an
  // event, not whether its method was found; that shows when the queued link is made.
  bool ApplyEvent(SceneObject* object, pugi::xml_node node, std::string_view name, const std::string& value) {
    std::string event = Concat("on", static_cast<char>(std::toupper(name[0])), name.substr(1));
    auto find = [&]() -> std::pair<Component*, const FieldInfo*> {
      // The last one first: a button's tap counts, not that of the tap area below it.
      for (size_t i = object->Components().size(); i-- > 0;) {
        Component* component = object->Components()[i];
        const FieldInfo* field = component->Class().Field(event);
        if (field && field->bind) return {component, field};
      }
      return {nullptr, nullptr};
    };
    auto [component, field] = find();
    if (!field) {
      // No component has the event, but a collider would, so the object gets one. This is how a
      // plain picture can be made to react to a tap.
      const FieldInfo* tap = Collider::StaticClass().Field(event);
      if (!tap || !tap->bind) return false;
      component = object->Add<Collider>();
      field = tap;
    }
    bindings.push_back([=, this, component = component, field = field] {
      // The first colon splits the value: "Open:shop:2" calls Open with the text "shop:2". Without
      // a colon there is no fixed text, and the call may pass the source.
      size_t colon = value.find(':');
      std::string method = value.substr(0, colon);
      // The nearest match wins, starting with the object itself.
      for (SceneObject* owner = object; owner; owner = owner->Parent()) {
        for (Component* target : owner->Components()) {
          const MethodInfo* found = target->Class().Method(method);
          // Components that came with an included layout don't count as owners, except on the
          // object that carries the attribute.
          if (!found || (owner != object && otherFiles.count(target))) continue;
          if (target == component && event == "on" + method) continue;  // it raises the event itself
          BoundCall call;
          call.target = target;
          call.method = found;
          call.hasText = colon != std::string::npos;
          if (call.hasText) call.text = value.substr(colon + 1);
          field->bind(*component, call);
          return;
        }
      }
      Fault(node, Concat("no enclosing class has a method ", method));
    });
    return true;
  }

  // Tries the object's components, then the parts of an included layout, and last a widget added
  // for the purpose. An unreadable value still returns true: the attribute is known and its fault
  // is told, so the caller mustn't report it as unknown.
  bool ApplyField(SceneObject* object, pugi::xml_node node, std::string_view name, const std::string& value) {
    for (size_t i = object->Components().size(); i-- > 0;) {
      Component* component = object->Components()[i];
      const FieldInfo* field = component->Class().Field(name);
      if (!field) continue;
      if (!field->parse(*component, value)) Fault(node, Concat(name, "=\"", value, "\" can't be read"));
      return true;
    }
    if (ApplyBelow(object, node, name, value)) return true;
    // An existing widget was searched above without success, so a second one wouldn't help.
    const FieldInfo* field = object->Get<Widget>() ? nullptr : Widget::StaticClass().Field(name);
    if (!field) return false;
    if (!field->parse(*object->Add<Widget>(), value))
      Fault(node, Concat(name, "=\"", value, "\" can't be read"));
    return true;
  }

  // What an included layout's outermost object lacks belongs to the first part of it that has it: a button's
  // text to its label.
  bool ApplyBelow(SceneObject* object, pugi::xml_node node, std::string_view name, const std::string& value) {
    if (!FindLayout(node.name())) return false;
    // A part's name goes before a field's. "title.color" sets color on the part title; what
    // follows the first dot is passed on, so "row.title.color" looks for title below row.
    size_t dot = name.find('.');
    if (SceneObject* part = Part(object, name.substr(0, dot))) {
      return ApplyToPart(part, node, dot == std::string_view::npos ? "" : name.substr(dot + 1), value);
    }
    bool isApplied = false;
    object->Walk(true, [&](const SceneObject& below) {
      for (Component* component : below.Components()) {
        // The walk can't be stopped, so the flag keeps later parts from taking the value as well.
        // References are passed over; they are linked through the field attribute.
        const FieldInfo* field = isApplied ? nullptr : component->Class().Field(name);
        if (!field || field->isReference) continue;
        isApplied = true;
        if (!field->parse(*component, value)) Fault(node, Concat(name, "=\"", value, "\" can't be read"));
        // Fill notifies the outermost object alone, so a changed part has to be told here.
        component->OnFieldsChanged();
      }
    });
    return isApplied;
  }

  // A part named without a field takes its text or picture.
  bool ApplyToPart(SceneObject* part, pugi::xml_node node, std::string_view name, const std::string& value) {
    if (name.empty()) name = part->Get<Label>() ? "text" : "sprite";
    if (!ApplyField(part, node, name, value)) return false;
    for (Component* component : part->Components()) component->OnFieldsChanged();
    return true;
  }

  // Puts this object into a field of the nearest enclosing object that has it as a reference or
  // list. The search starts at the parent and passes over components from included layouts, whose
  // fields belong to their own files.
  void BindField(SceneObject* object, Component* main, pugi::xml_node node, std::string_view name) {
    for (SceneObject* owner = object->Parent(); owner; owner = owner->Parent()) {
      for (Component* target : owner->Components()) {
        const FieldInfo* field = target->Class().Field(name);
        if (!field || !(field->isReference || field->isList) || otherFiles.count(target)) continue;
        Value value = main;
        if (const ClassInfo* wanted = field->componentClass()) {
          Component* found = object->Get(*wanted);
          // For an included layout the wanted component may sit deeper in the copy; for other
          // elements it must be on the object itself.
          value = found || !FindLayout(node.name()) ? found : object->InChildren(*wanted, true);
        } else if (field->isReference || field->isList) {
          value = object;
        }
        // Just the search for a component can come out empty, so componentClass() isn't null in
        // this branch.
        if (value.IsNone()) {
          Fault(node, Concat("field ", name, " wants a ", field->componentClass()->name));
        } else {
          field->assign(*target, value);
        }
        return;
      }
    }
    Fault(node, Concat("no enclosing class has a field ", name));
  }

  // Fields that the classes list and the layout leaves empty. Included layouts have told their own.
  void ReportEmptyFields() {
    for (const SceneObject* object : own) {
      for (const Component* component : object->Components()) {
        for (const FieldInfo* field : component->Class().Fields()) {
          if (!field->isReference || !field->read(*component).IsNone()) continue;
          // Two ways keep a field quiet: its class calls it optional, or the element lists it, as
          // in optional="icon,badge".
          if (component->IsOptional(field->name) || optional.count({object, field->name})) continue;
          faults.push_back(
              Concat(file, ": field ", field->name, " of ", component->Class().name, " is empty"));
        }
      }
    }
  }

  std::string_view text, file;
  std::string_view ownName;  // in its own file a layout's name means the class
  std::vector<std::string>& faults;
  pugi::xml_document document;
  std::vector<std::function<void()>> bindings;  // made when the whole tree stands
  std::vector<const SceneObject*> own;          // not from included layouts
  std::set<const Component*> otherFiles;        // from included layouts
  std::set<std::pair<const SceneObject*, std::string_view>> optional;
};

}  // namespace

// Templates that are built already stay in use until Renew or ForgetAll.
void Layout::SetSource(Source source) {
  TheSource() = std::move(source);
}

// Lists the files once but reads a text whenever it is asked for. After Renew a changed file is
// seen, while a new one needs another ReadFrom. Names are without folders; if two files share one,
// the first that the walk meets is kept.
void Layout::ReadFrom(const std::string& folder) {
  std::map<std::string, std::filesystem::path, std::less<>> files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.path().extension() == ".xml") files.emplace(entry.path().stem().string(), entry.path());
  }
  SetSource([files = std::move(files)](std::string_view name) -> std::optional<std::string> {
    auto found = files.find(name);
    if (found == files.end()) return std::nullopt;
    return Files::Read(found->second.string());
  });
}

SceneObject* Layout::Build(std::string_view text, std::string_view file, std::vector<std::string>& faults) {
  return Builder(text, file, faults).Build();
}

// Without a stored template this fetches the whole text from the source, just to see whether there
// is one.
bool Layout::Has(std::string_view name) {
  return Templates().count(name) || (TheSource() && TheSource()(name));
}

// Builds at the first request, which may build included layouts on the way. The result is the
// stored tree itself, shared by all who ask, so use Create for an object to change.
SceneObject* Layout::Template(std::string_view name) {
  auto& templates = Templates();
  if (auto found = templates.find(name); found != templates.end()) return found->second;
  std::optional<std::string> text = TheSource() ? TheSource()(name) : std::nullopt;
  if (!text) {
    Log::Error("there is no layout ", name);
    return nullptr;
  }
  std::vector<std::string> faults;
  SceneObject* built = Build(*text, name, faults);
  for (const std::string& fault : faults) Log::Error(fault);
  // Null is stored too, so a layout that can't be parsed is reported once and not tried again
  // until the templates are dropped. An unknown name isn't stored and is looked up afresh each
  // time.
  return templates.emplace(name, built).first->second;
}

SceneObject* Layout::Create(std::string_view name, SceneObject* parent) {
  SceneObject* stored = Template(name);
  return stored ? stored->Copy(parent) : nullptr;
}

// Destroys the trees, including those that Renew set aside, so no pointer from Template may be
// used afterwards.
void Layout::ForgetAll() {
  for (auto& [name, stored] : Templates()) {
    if (stored) stored->DestroyNow();
  }
  for (SceneObject* stored : Replaced()) stored->DestroyNow();
  Templates().clear();
  Replaced().clear();
}

// Sets the old trees aside instead of destroying them, so pointers to them hold until ForgetAll.
// The next request builds from the current text; copies made earlier stay as they are.
void Layout::Renew() {
  for (auto& [name, stored] : Templates()) {
    if (stored) Replaced().push_back(stored);
  }
  Templates().clear();
}
