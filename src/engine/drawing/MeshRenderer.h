// Draws a mesh in the scene.
//
// The mesh is shared by all copies of its object; who rewrites vertices or colours at run time asks for
// `OwnMesh` and tells it what has changed. A mesh outside the view costs only the test of its bounds, and one
// that looks as in the last frame only the copying of its points.
#pragma once

#include <array>

#include "engine/drawing/Mesh.h"
#include "engine/drawing/Renderable.h"

class MeshRenderer : public Renderable {
  COMPONENT(MeshRenderer, Renderable, mesh, color, texture, textureScale, textureOffset, textureScroll)
 public:
  const std::shared_ptr<Mesh>& GetMesh() const { return mesh; }
  void SetMesh(std::shared_ptr<Mesh> value) { mesh = std::move(value); }
  // A mesh that no other object draws: a copy of the shared one, made at the first call.
  Mesh& OwnMesh();

  Color color;  // tints all of it
  std::shared_ptr<Texture> texture;
  // The texture repeats so often over the mesh's uv from 0 to 1, and wanders by so many lengths a second.
  Vector2 textureScale{1, 1}, textureOffset, textureScroll;

  void Draw(Painter& painter) override;

 private:
  struct Look {
    uint64_t mesh = 0;
    uint32_t placement = 0;
    Color color;
    std::array<Vector3, 4> view;  // where the camera stands and looks
    float orthographicSize = 0, fieldOfView = 0;
    Vector2 screen;
    bool operator==(const Look&) const = default;
  };
  void Place(Painter& painter);
  void PlaceDeep(Painter& painter);
  template<class F>
  void DrawView(Painter& painter, const Mesh::View& view, const std::vector<int>& triangles, const F& place);
  Canvas& CanvasFor(Painter& painter) const;
  bool IsFlat() const;
  void PlaceTexture(const Mesh::View& view, std::vector<Vertex>& vertices) const;

  std::shared_ptr<Mesh> mesh;
  Look look;                     // as last drawn
  bool isStill = false;          // it looks as in the last frame
  std::unique_ptr<Stamp> ready;  // what stands still, from its second frame on
};
