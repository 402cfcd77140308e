/*
 * Draws the fog over the city as a grid whose corners are darker the fewer open cells lie around
 * them. CreateMesh has to come first, as it makes the cells and the corners. SetAllData and
 * SetData change cells only; the picture follows with UpdateMesh, which asks for further physics
 * steps until the cleared parts have faded.
 */
#include "city/view/BlackGridMesh.h"

#include "engine/values/Log.h"

REGISTER_COMPONENT(BlackGridMesh)

namespace {
constexpr int kDark = 210, kStep = 5;  // a step of the physics clears so much
}

void BlackGridMesh::CreateMesh() {
  if (!data.empty()) return;
  // Width and height count corners, so there is one cell fewer each way. With 5 by 4 and an
  // expSize of 1 there are 12 cells but 7 by 6 corners, as the border has no cells of its own.
  data.assign(static_cast<size_t>(width - 1) * static_cast<size_t>(height - 1), 0);
  Mesh& mesh = OwnMesh();
  const int columns = width + 2 * expSize, rows = height + 2 * expSize;
  for (int row = -expSize; row < height + expSize; ++row) {
    for (int column = -expSize; column < width + expSize; ++column) {
      mesh.vertices.push_back({static_cast<float>(column), 0, static_cast<float>(row)});
    }
  }
  for (int row = 0; row + 1 < rows; ++row) {
    for (int column = 0; column + 1 < columns; ++column) {
      int corner = row * columns + column;
      mesh.triangles.insert(mesh.triangles.end(), {corner, corner + columns, corner + 1,  //
                                                   corner + columns, corner + columns + 1, corner + 1});
    }
  }
  mesh.colors.assign(mesh.vertices.size(), {0, 0, 0, 0});
  // In the same order as the vertices, which UpdateMesh relies on. Starting at 0 makes the first
  // update show the fog at full strength at once.
  alphas.assign(mesh.vertices.size(), 0);
  mesh.ShapeChanged();
  UpdateMesh();
}

bool BlackGridMesh::IsOpen(int column, int row) const {
  // Beyond its last row the fog thins out.
  if (row >= height - 1) return column >= 0 && column < width;
  if (column < 0 || row < 0 || column >= width - 1) return false;
  return data[static_cast<size_t>(row * (width - 1) + column)] > 0;
}

bool BlackGridMesh::IsInBlack(int x, int y) const {
  // Map cells are counted from 1 here, fog cells from 0. The far rows that IsOpen calls open for
  // the sake of the fading edge still count as covered.
  return y - 1 >= height - 1 || !IsOpen(x - 1, y - 1);
}

void BlackGridMesh::SetAllData(bool enable) {
  CreateMesh();
  data.assign(data.size(), enable);
}

void BlackGridMesh::SetData(int index, bool enable) {
  if (index < 0 || index >= static_cast<int>(data.size())) return Log::Error("the fog has no cell ", index);
  const int cells = width - 1;
  // One index sets a block of up to 2 by 2 cells, cut off at the edges. With 4 cells a row, index
  // 5 sets 5, 6, 9 and 10.
  for (int row = index / cells; row <= std::min(index / cells + 1, height - 2); ++row) {
    for (int column = index % cells; column <= std::min(index % cells + 1, cells - 1); ++column) {
      data[static_cast<size_t>(row * cells + column)] = enable;
    }
  }
}

int BlackGridMesh::GetAlpha(int x, int y) const {
  int open = 0;
  for (int row = y - 1; row <= y + 1; ++row) {
    for (int column = x - 1; column <= x + 1; ++column) open += IsOpen(column, row);
  }
  // None of the nine cells open gives 210, three give 140 and all nine give 0.
  return kDark - open * kDark / 9;
}

void BlackGridMesh::UpdateMesh() {
  if (data.empty()) return;
  needUpate = false;
  Mesh& mesh = OwnMesh();
  size_t corner = 0;
  for (int row = -expSize; row < height + expSize; ++row) {
    for (int column = -expSize; column < width + expSize; ++column, ++corner) {
      const int wanted = GetAlpha(column, row);
      int& alpha = alphas[corner];
      // Compared before the step, so one more pass follows the last change and finds nothing left
      // to do. Clearing goes down by 5 without passing its goal, 210 to 140 in 14 steps; darkening
      // happens at once.
      needUpate = needUpate || wanted < alpha;
      alpha = wanted < alpha ? std::max(wanted, alpha - kStep) : wanted;
      mesh.colors[corner].a = static_cast<float>(alpha) / 255;
    }
  }
  mesh.ColorsChanged();
}

void BlackGridMesh::OnFixedFrame() {
  if (needUpate) UpdateMesh();
}
