// Solids by name: game data that names a model always shows something that fits.
//
// A name is matched by the words in it, the longest known one first, so "building_castle_3" is a castle. The
// last number is its level: higher ones are larger and richer. Unknown names give a neutral solid whose shape
// and colour differ from name to name. A road's last one or two numbers are its shape ("_2_5" runs straight
// on), so what stands before them must not end with a number of its own.
//
// The object of a model carries what its users look for by name:
// - the solid itself stands on a child named like the model, with a soft shadow below it;
// - buildings have the hidden children "building" (scaffolding) and "feixu" (ruin), and the level
//   board "grade" with "up", "muban", "zhong", "zuo" and "you";
// - figures and monsters have an Animator with the states "idle", "walk", "lookaround", "attack" and "death";
//   their limbs are children by the names of their joints (People.h). Motions.h tells what else some can do.
//
// Models stand on the ground around their middle; buildings fill the cells of their Footprint. Monsters,
// bosses and map visitors are made 100 or 10 times as large, since the world map scales them down by as much.
#pragma once

#include <string>
#include <string_view>

#include "engine/drawing/Canvas.h"
#include "engine/models/Solids.h"
#include "engine/scene/Component.h"

class Models {
 public:
  // Builds it as a part of another one.
  static void Make(Solids& solids, std::string_view name);
  // The solid alone; the same one at each call.
  static const std::shared_ptr<Mesh>& Solid(std::string_view name);
  // A stored template of the whole object, to be copied.
  static SceneObject* Template(std::string_view name);
  static SceneObject* Create(std::string_view name, SceneObject* parent);
  // Width and depth in cells.
  static Vector2 Footprint(std::string_view name);
  // A square picture of the solid on clear ground, for icons and for sprites on a map. Drawn once and kept.
  static const std::shared_ptr<Texture>& Picture(std::string_view name, int pixels = 128);
  // What a solid that stands still covers when the sun is low: dark on clear ground, and where it lies. Drawn
  // once and kept.
  struct Shadow {
    std::shared_ptr<Texture> picture;
    Vector2 size, offset;  // along x and z
  };
  static const Shadow& ShadowOf(std::string_view name);
  // Whether a word of the name is known.
  static bool IsKnown(std::string_view name);

  // The number in it whose digits begin there; 0: none does.
  static int NumberAt(std::string_view name, size_t begin);

  using Build = void (*)(Solids& solids, int grade, std::string_view name);
  // Sorting orders: ground -100, flat things on it -90, shadows -80, everything else 0.
  enum class Kind { Building, Land, Figure, Flat, Ground };
  static Kind KindOf(std::string_view name);
  struct Family {
    std::string_view word;
    Kind kind;
    Vector2 cells;
    Build build;           // grade: 1 to 5
    bool isVague = false;  // "stone" in "stone_wall": counts only when no other word does
    float scale = 1;
    const char* motions = nullptr;  // of figures: Motions.h; none: what their limbs suggest
    // Adds what else belongs to its object, given what its limbs hang on.
    void (*finish)(SceneObject& solid) = nullptr;
  };
  // Adds families or, for a known word, replaces them. The rows must last.
  static bool Add(const Family* rows, size_t count);
  template<size_t count>
  static bool Add(const Family (&rows)[count]) {
    return Add(rows, count);
  }
};

// A model laid out in a scene or panel: <Model name="building_castle_3"/>
class Model : public Component {
  COMPONENT(Model, Component, model, shown)
 public:
  // None: the object's own name.
  void SetModel(std::string name);
  SceneObject* Shown() const { return shown; }
  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void OnCreate() override;

 private:
  std::string model;
  Ref<SceneObject> shown;
};
