// Builds solids out of simple shapes: what the towns, fields and figures of the scene are made of.
//
// Lengths are units of the scene, y is up, and each shape is given by the middle of its foot. The front of a
// model looks towards -z. Colours vary a little from face to face and darken towards the ground; the same
// seed gives the same solid.
#pragma once

#include <functional>
#include <initializer_list>
#include <span>
#include <string>

#include "engine/drawing/Mesh.h"

class Solids {
 public:
  explicit Solids(uint32_t seed = 1) : random(seed * 2654435761u + 12345) {}

  // What follows stands at this point, turned about the vertical axis and scaled, until the next call.
  Solids& At(Vector3 foot, float degrees = 0, float scale = 1);
  // The same on top of the place in force; Back returns to the one before.
  Solids& Push(Vector3 foot, float degrees = 0, float scale = 1);
  Solids& Back();
  // The same for a limb: turned about its joint, from which it hangs down. Ends with Back too.
  Solids& Bend(Vector3 joint, Vector3 degrees);
  // A limb that can move by itself: FinishLimbs keeps it apart under this name.
  Solids& Joint(const char* name, Vector3 joint, Vector3 degrees = {});
  // From now on joints are turned by so much more. Given by its name, which may be none of the pose's.
  using PoseOf = std::function<Vector3(std::string_view joint)>;
  Solids& Pose(PoseOf value) {
    pose = std::move(value);
    return *this;
  }
  // For a limb that stands upright again, whatever it hangs on.
  Vector3 Upright() const;

  // Shapes
  Solids& Block(Vector3 foot, Vector3 size, Color color, float top = 1);  // top: how much narrower it ends
  Solids& Round(Vector3 foot, float radius, float height, Color color, float top = 1, int sides = 8);
  Solids& Cone(Vector3 foot, float radius, float height, Color color, int sides = 8) {
    return Round(foot, radius, height, color, 0, sides);
  }
  Solids& Dome(Vector3 foot, float radius, Color color, float height = 1, int sides = 8);
  Solids& Ball(Vector3 middle, Vector3 radius, Color color, int sides = 7);

  // Bodies, limbs and clothes: soft in the light, and without the shade that buildings have at their feet.
  // A skin runs through rings, each as wide (along x) and deep as it says. Two equal ones make an edge there,
  // or a change of colour.
  struct Ring {
    Vector3 at;
    float wide, deep;
    Color color;
    float lift = 0;   // its sides stand higher than front and back by so much, as a hat's brim does
    float folds = 0;  // how deep the folds of cloth are, as a part of its width: one to four sides
  };
  // Under: what looks down has this colour, as bellies do.
  Solids& Skin(std::span<const Ring> rings, int sides = 10, const Color* under = nullptr);
  Solids& Skin(std::initializer_list<Ring> rings, int sides = 10, const Color* under = nullptr) {
    return Skin(std::span(rings.begin(), rings.size()), sides, under);
  }
  Solids& Egg(Vector3 middle, Vector3 radius, Color color, int sides = 8);
  // Colours what stands around a point of this limb so far, less and less up to the radius.
  Solids& Stain(Vector3 middle, float radius, Color color, float strength);
  // A round bar from one point to another.
  Solids& Bar(Vector3 from, Vector3 to, float radius, Color color, float top = 1, int sides = 6);

  // Roofs; the ridge runs along x. They reach over their walls by the eaves.
  Solids& Gable(Vector3 foot, Vector3 size, Color roof, Color wall, float eaves = 0.15f);
  Solids& Hip(Vector3 foot, Vector3 size, Color roof, float ridge = 0, float eaves = 0.15f);

  // Flat details on the sides of the last Block.
  enum Side { Front = 1, Right = 2, BackSide = 4, Left = 8, AllSides = 15 };
  // x: from the middle along the side; y: from the foot.
  Solids& Patch(int sides, float x, float y, float width, float height, Color color);
  Solids& Windows(int sides, int count, float y, float width, float height, Color color);
  Solids& Door(float x, float width, float height, Color color);
  Solids& Beams(Color color, float width = 0.07f);  // timber along the edges

  // Parts of buildings and of the land
  Solids& House(Vector3 foot, Vector3 size, Color wall, Color roof, float roofHeight);
  Solids& Chimney(Vector3 foot, float height);
  Solids& Battlements(Vector3 foot, Vector3 size, Color color, int perSide = 3);
  Solids& Tower(Vector3 foot, float radius, float height, Color wall, Color roof);
  Solids& Steps(Vector3 foot, Vector3 size, Color color, int count = 3);   // up from the front
  Solids& Plinth(Vector3 foot, Vector3 size, Color color, int count = 2);  // steps all round
  Solids& Ground(Vector3 middle, float width, float depth, Color color);   // a flat tile
  // A wide ground whose colour wanders smoothly between two, in so many cells each way.
  Solids& Meadow(Vector3 middle, float width, float depth, int cells, Color one, Color other);
  Solids& Rows(Vector3 middle, float width, float depth, int count, Color soil, Color crop, float height);
  Solids& Water(Vector3 middle, float radius, int sides = 10);
  Solids& Tree(Vector3 foot, float size);
  Solids& Pine(Vector3 foot, float size);
  Solids& Rock(Vector3 foot, float size, Color color);
  Solids& Tent(Vector3 foot, float size, Color cloth);
  Solids& Flag(Vector3 foot, float height, Color cloth);                 // its cloth is a limb
  Solids& Smoke(Vector3 mouth) { return Joint("smoke", mouth).Back(); }  // rises here in the city
  Solids& Fence(Vector3 from, Vector3 to, Color color);
  Solids& Barrel(Vector3 foot, float size = 1);
  Solids& Crates(Vector3 foot, float size = 1);

  // 0 to 1; the same row of numbers for the same seed.
  float Chance();
  float Between(float low, float high) { return low + (high - low) * Chance(); }

  std::shared_ptr<Mesh> Finish();

  struct Limb {
    std::string path;                                       // "hip/breast/head"; the trunk has none
    Matrix place;                                           // in the model
    size_t parent = 0;                                      // the limb that it hangs on
    std::shared_ptr<Mesh> mesh = std::make_shared<Mesh>();  // around its joint
  };
  // To be called before building; then the limbs, each behind the one that it hangs on.
  void KeepLimbs() { keepsLimbs = true; }
  std::vector<Limb> FinishLimbs();

 private:
  void Face(std::initializer_list<Vector3> corners, Color color);
  void Face(const Vector3* corners, int count, Color color);
  void Soft(const Vector3* points, int rings, int sides, const Ring* colors, const Color* under);

  struct Place {
    Matrix matrix;
    size_t limb = 0;
  };
  std::vector<Place> places{Place()};
  std::vector<Limb> limbs{Limb()};
  bool keepsLimbs = false;
  PoseOf pose;
  uint32_t random;
  Vector3 wallFoot, wallSize;  // of the last Block
  float wallTop = 1;
  int patches = 0;  // on it so far
};

// The warm colours that everything is painted with.
namespace paint {
constexpr Color Plaster = Color::Rgb(0xF4E4C1), Cream = Color::Rgb(0xFFF3D9), Timber = Color::Rgb(0x8A5A3B),
                Plank = Color::Rgb(0xC08A57), DarkWood = Color::Rgb(0x5E3D2B), Tile = Color::Rgb(0xD9623F),
                Brick = Color::Rgb(0xB9583F), Slate = Color::Rgb(0x5F7FA8), Teal = Color::Rgb(0x3E9C93),
                Plum = Color::Rgb(0x8B5C8E), Straw = Color::Rgb(0xE8C268), Stone = Color::Rgb(0xC9C0AE),
                DarkStone = Color::Rgb(0x8F8A83), Grass = Color::Rgb(0x93BF5C), Leaf = Color::Rgb(0x6FA84A),
                DarkLeaf = Color::Rgb(0x3F7F4C), Soil = Color::Rgb(0xA87848), Sand = Color::Rgb(0xE6CF9C),
                Gold = Color::Rgb(0xF5BE3B), Iron = Color::Rgb(0x7E8794), Coal = Color::Rgb(0x43414A),
                Glass = Color::Rgb(0x58758C), Lamp = Color::Rgb(0xFFD873), Lake = Color::Rgb(0x5DB5D6),
                Red = Color::Rgb(0xD2453D), White = Color::Rgb(0xFBF8F0), Skin = Color::Rgb(0xF0BC94),
                Cloth = Color::Rgb(0xEFDDB8);
}  // namespace paint
