// Fog over the parts of the city that aren't open yet. It lies on the ground and thins out at its edges; what
// opens clears slowly.
//
// Cell (0, 0) of the fog is cell (1, 1) of the city.
#pragma once

#include <vector>

#include "engine/drawing/MeshRenderer.h"

class BlackGridMesh : public MeshRenderer {
  COMPONENT(BlackGridMesh, MeshRenderer, width, height, expSize)
 public:
  // A cell of the city. What lies outside the fog counts as covered.
  bool IsInBlack(int x, int y) const;

  // Opens or covers all cells, or a block of 2 x 2 from its first one on. UpdateMesh then shows it.
  void SetAllData(bool enable);
  void SetData(int index, bool enable);
  void UpdateMesh();

  int GetAlpha(int x, int y) const;  // that a corner of cells is to have, of 255

 protected:
  void OnCreate() override { CreateMesh(); }
  void OnFixedFrame() override;

 private:
  void CreateMesh();
  bool IsOpen(int column, int row) const;

  int width = 61, height = 61;  // corners; cells are one less
  int expSize = 0;              // so far it runs on around them
  std::vector<char> data;       // by rows; above 0: open
  std::vector<int> alphas;      // of the corners, as shown
  bool needUpate = false;       // it is still clearing
};
