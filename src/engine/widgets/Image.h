// Pictures on a panel.
#pragma once

#include "engine/theme/Sprites.h"
#include "engine/widgets/Widget.h"

enum class Fill { None, Horizontal, Vertical, Radial };
std::span<const std::string_view> EnumNames(Fill);

// A sprite, by name. No name shows nothing.
class Image : public Widget {
  COMPONENT(Image, Widget, sprite, fill, fillAmount, flipped, saturation, keepAspect)
 public:
  const std::string& SpriteName() const { return sprite; }
  void SetSprite(std::string name);
  void SetFillAmount(float value) { fillAmount = Clamp01(value); }
  bool IsGrey() const { return saturation <= 0 || isShadeGrey; }
  void SetGrey(bool value) { saturation = value ? 0.0f : 1.0f; }
  void SetSaturation(float value) { saturation = Clamp01(value); }
  // How a button shows its state, over the picture's own colour and saturation.
  void SetShade(const Color& color, bool isGrey) {
    shade = color;
    isShadeGrey = isGrey;
  }
  void SetFlipped(bool value) { flipped = value; }
  void MakePixelPerfect();  // takes the picture's own size

  void Draw(Painter& painter) override;

 private:
  const Sprite* Found(bool isDrawing = false) const;

  std::string sprite;
  Fill fill = Fill::None;  // how a part of the picture shows: from the left, from below, or clockwise
  float fillAmount = 1;
  bool flipped = false;
  float saturation = 1;
  Color shade;
  bool isShadeGrey = false;
  bool keepAspect = false;  // fits into the widget instead of filling it

  mutable std::shared_ptr<const Sprite> found;
  mutable std::string foundName;
  mutable int edition = -1;
};

// A texture: a loaded picture, or what a camera has drawn.
class Picture : public Widget {
  COMPONENT(Picture, Widget, covers)
 public:
  const std::shared_ptr<Texture>& GetTexture() const { return texture; }
  void SetTexture(std::shared_ptr<Texture> value) {
    texture = std::move(value);
    greyed = nullptr;
  }
  // A texture that goes on changing stays as it was when it was first drawn in grey.
  void SetGrey(bool value) {
    isGrey = value;
    greyed = nullptr;
  }
  void SetCovers(bool value) { covers = value; }
  void MakePixelPerfect();
  void Draw(Painter& painter) override;

 private:
  const std::shared_ptr<Texture>& Shown();

  std::shared_ptr<Texture> texture;
  std::shared_ptr<Texture> greyed;  // made when it is first drawn
  bool isGrey = false;
  bool covers = false;  // cuts the picture to the widget's proportions instead of stretching it
};

// Draws a sprite into a rectangle in an object's own units.
void DrawSprite(Painter& painter, const SceneObject& object, const Rect& area, std::string_view sprite,
                const Color& tint);
