// Draws a mesh in the scene.
//
// The mesh is shared by all copies of its object; who rewrites vertices or colours at run time asks for
// `OwnMesh` and tells it what has changed. A mesh outside the view costs only the test of its bounds.
#pragma once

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
  void DrawDeep(Painter& painter);
  template<class F>
  void DrawView(Painter& painter, const Mesh::View& view, const std::vector<int>& triangles,
                const F& place) const;
  void PlaceTexture(const Mesh::View& view, std::vector<Vertex>& vertices) const;

  std::shared_ptr<Mesh> mesh;
};
