// Draws smooth pictures out of simple shapes: the frames, buttons and icons of the interface.
//
// A shape tells how far a point lies outside its edge (below 0 inside), so that edges, outlines and shadows
// of any width come out smooth at any size. Points are in units from the lower left corner, y up.
#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <vector>

#include "engine/drawing/Canvas.h"
#include "engine/drawing/Pixels.h"

class Shape {
 public:
  // Of four points at a time, which takes hardly longer than one.
  using Floats = pixels::Floats;
  using Distance = std::function<Floats(Floats x, Floats y)>;
  // One that only tells it of a single point.
  explicit Shape(std::function<float(Vector2)> distance);

  static Shape Circle(Vector2 center, float radius);
  static Shape Box(const Rect& area, float cornerRadius = 0);
  static Shape Line(std::initializer_list<Vector2> points, float width);
  static Shape Polygon(std::vector<Vector2> points);
  static Shape Star(Vector2 center, int rays, float outer, float inner, float degrees = 90);

  float At(Vector2 point) const { return distance(Floats{} + point.x, Floats{} + point.y)[0]; }
  Shape Grown(float by) const;
  Shape Edge(float width) const;  // a line along the edge, half of it outside
  Shape Moved(Vector2 by) const;
  Shape Turned(float degrees, Vector2 around = {}) const;
  Shape Scaled(float factor) const;

  friend Shape operator|(const Shape& a, const Shape& b);  // both
  friend Shape operator&(const Shape& a, const Shape& b);  // what they share
  friend Shape operator-(const Shape& a, const Shape& b);  // the first without the second

 private:
  friend class Sketch;
  // Nothing of the shape lies outside, so that a small one costs little on a large picture.
  struct Bounds {
    Vector2 low{-1e9f, -1e9f}, high{1e9f, 1e9f};
    Bounds Grown(float by) const { return {low - Vector2{by, by}, high + Vector2{by, by}}; }
  };
  Shape(Distance distance, const Bounds& bounds) : distance(std::move(distance)), bounds(bounds) {}
  Floats At(Floats x, Floats y) const { return distance(x, y); }
  static Bounds Around(const std::vector<Vector2>& points);

  Distance distance;
  Bounds bounds;
};

class Sketch {
 public:
  Sketch(float width, float height, float pixelsPerUnit);
  ~Sketch();
  Sketch(const Sketch&) = delete;

  // A colour that runs from the top of `area` to its bottom; without an area, over the whole picture.
  void Fill(const Shape& shape, const Color& top, const Color& bottom, const Rect& area = {});
  void Fill(const Shape& shape, const Color& color) { Fill(shape, color, color); }
  // Strongest at the shape's edge, and gone at `reach` outside it or, for Shade, inside it.
  void Shadow(const Shape& shape, float reach, const Color& color);
  void Shade(const Shape& shape, float reach, const Color& color);

  // A solid piece in one go: a soft shadow and a dark rim around it, its colour running from its top to its
  // bottom, light on the edges that face up left and shade on the others. With a `size` of 1 the rim is 1.7
  // units wide.
  void Relief(const Shape& shape, const Color& top, const Color& bottom, float size = 1);

  float Width() const { return width; }
  float Height() const { return height; }
  int Columns() const { return columns; }
  int Rows() const { return rows; }
  const std::vector<uint32_t>& Pixels();
  std::shared_ptr<Texture> Finish();

 private:
  template<class Cover>
  void Paint(const Cover& cover, const Color& top, const Color& bottom, Rect area, const Shape& shape,
             float reach);

  Shape::Floats ColumnsAt(int column) const;
  static void Over(Color& below, const Color& color, float alpha);

  float width, height, scale;
  int columns, rows;
  std::vector<Color> paint;  // premultiplied, rows from the top
  std::vector<uint32_t> pixels;
};
