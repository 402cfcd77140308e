// The flat things of the scene: sprites, lines and shadows.
#pragma once

#include "engine/drawing/MeshRenderer.h"

// Soft grey-scale pictures for effects; colours tint them.
struct ScenePictures {
  static const std::shared_ptr<Texture>& Dot();    // fades to its edge
  static const std::shared_ptr<Texture>& Spark();  // a star of four rays
  static const std::shared_ptr<Texture>& Ring();
  static const std::shared_ptr<Texture>& Petal();
  static const std::shared_ptr<Texture>& Chevron();  // four arrow heads that point along v, for routes
};

// A picture by its sprite's name, standing in the scene or turned to the viewer. A name that nothing is known
// of draws nothing.
class SpriteRenderer : public Renderable {
  COMPONENT(SpriteRenderer, Renderable, sprite, color, alpha, flipX, flipY, size, offset, facesCamera)
 public:
  const std::string& Sprite() const { return sprite; }
  void SetSprite(std::string name);

  Color color;
  float alpha = 1;
  bool flipX = false, flipY = false;
  // In the object's units. Without a size of its own, 100 pixels of the picture are one unit.
  Vector2 size;
  Vector2 offset;  // from the object to the picture's middle, in its own plane
  bool facesCamera = false;

  void Draw(Painter& painter) override;
  void OnFieldsChanged() override;

 private:
  void FindPicture();

  std::string sprite;
  std::shared_ptr<Texture> texture;
  Vector2 natural;
  int edition = -1;  // of the library when the picture was looked up
};

// A cloth that waves in the wind, from its pole along x. One that shows no mesh of its own.
class ClothRenderer : public MeshRenderer {
  COMPONENT(ClothRenderer, MeshRenderer, size, cloth)
 public:
  Vector2 size{1, 1};
  Color cloth;

  void Draw(Painter& painter) override;
};

// A line through points in the object's units, as wide all the way.
class LineRenderer : public Renderable {
  COMPONENT(LineRenderer, Renderable, width, startColor, endColor, isClosed, isFlat, texture, textureLength,
            textureScroll, points)
 public:
  std::vector<Vector3> points;
  float width = 0.1f;
  Color startColor, endColor;
  void SetColor(const Color& color) { startColor = endColor = color; }
  bool isClosed = false;
  // Lies on the ground; otherwise its width always faces the viewer.
  bool isFlat = false;
  // Repeats along the line, once in so many units, and wanders by so many of its lengths a second.
  std::shared_ptr<Texture> texture;
  float textureLength = 1, textureScroll = 0;

  void Draw(Painter& painter) override;
};

// A soft dark patch on the ground below a solid; with a picture, the shadow that this shows.
class ShadowRenderer : public Renderable {
  COMPONENT(ShadowRenderer, Renderable, size, alpha, picture, offset)
 public:
  Vector2 size{1, 1};  // along x and z
  float alpha = 0.5f;
  std::shared_ptr<Texture> picture;
  Vector2 offset;  // from the object to the picture's middle

  void Draw(Painter& painter) override;
};
