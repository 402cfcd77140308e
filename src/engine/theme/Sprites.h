// Pictures by name, as layouts, tables and code know them.
//
// A name is looked for in the atlases, then in the source, then in the theme. A name that neither has still
// gives a picture: a tile in a colour of its own, with an emblem that fits the name or its initials.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/Canvas.h"

// Distances from the four sides, in units.
struct Border {
  float left = 0, top = 0, right = 0, bottom = 0;
  static constexpr Border All(float width) { return {width, width, width, width}; }
  bool IsEmpty() const { return left <= 0 && top <= 0 && right <= 0 && bottom <= 0; }
};

// How a sprite that shows an amount is cut: from the left, from below, or clockwise from the top.
enum class Filling { Right, Up, Clockwise };

struct Sprite {
  std::string name;
  std::shared_ptr<Texture> texture;
  Vector2 size;     // natural, in units
  Border border;    // keeps its size while the middle stretches
  Border overhang;  // how far shadow and glow reach beyond the widget; not part of the size

  // Fills a rectangle of `width` x `height` units whose corners lie at these pixels: lower left, upper left,
  // upper right, lower right.
  void Draw(Canvas& canvas, const Vector2 (&corners)[4], float width, float height, const Color& top = {},
            const Color& bottom = {}) const;

  // The first part of the whole picture; the amount is 0 to 1.
  void DrawFilled(Canvas& canvas, const Vector2 (&corners)[4], Filling filling, float amount,
                  const Color& color = {}) const;

  // The same picture with less colour: 0 is grey, 1 as it is.
  std::shared_ptr<const Sprite> WithSaturation(float saturation) const;
  // None while the frame has no time to make it.
  std::shared_ptr<const Sprite> WithSaturationInTime(float saturation) const;

 private:
  mutable std::map<int, std::shared_ptr<const Sprite>> faded;  // by hundredths
};

// Sprites that are loaded and dropped together.
class Atlas {
 public:
  explicit Atlas(std::string name) : name(std::move(name)) {}
  const std::string& Name() const { return name; }

  // A known name keeps its place. Each call tells the listeners; Replace does so once for all.
  void Add(Sprite sprite);
  void Replace(std::vector<Sprite> all);

  std::shared_ptr<const Sprite> Find(std::string_view sprite) const;  // none for an unknown name
  const std::vector<std::string>& Names() const { return names; }     // in order

  int OnChange(std::function<void()> listener);  // the number is for StopListening
  void StopListening(int number) { listeners.erase(number); }

 private:
  void Put(Sprite sprite);
  void Tell();

  std::string name;
  std::vector<std::string> names;
  std::map<std::string, std::shared_ptr<const Sprite>, std::less<>> sprites;
  std::map<int, std::function<void()>> listeners;
  int lastListener = 0;
};

class SpriteLibrary {
 public:
  // None for an empty name only.
  static std::shared_ptr<const Sprite> Find(std::string_view name);
  // For what is drawn anew in each frame: also none while another thread paints it.
  static std::shared_ptr<const Sprite> FindInTime(std::string_view name);
  // Has it made in spare time.
  static void Prepare(std::string_view name);
  static void AwaitPainter();              // for tests: blocks until that thread has nothing left
  static bool Has(std::string_view name);  // a picture made for it, not a tile

  // Sprites are found in any of the added atlases, the last one first.
  static void Add(std::shared_ptr<Atlas> atlas);
  static void Remove(const std::string& atlas);
  // An atlas by its name. A missing one is asked for by the handler, which answers inside the call.
  static std::shared_ptr<Atlas> FindAtlas(const std::string& name);
  static void SetAtlasHandler(std::function<std::shared_ptr<Atlas>(const std::string& name)> handler);

  // Where single pictures come from: none for a name that it doesn't know.
  using Source = std::function<std::shared_ptr<const Sprite>(std::string_view name)>;
  static void SetSource(Source source);
  // The source has other pictures now.
  static void Renew();

  // How finely the theme's sprites are drawn. Follows the screen.
  static void SetPixelsPerUnit(float scale);
  // Changes whenever a name may give another picture, so that widgets can keep theirs until then.
  static int Edition();
};
