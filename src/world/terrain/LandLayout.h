// What the land of the world map looks like: the same 240 x 240 tiles again and again, which join on every
// side, and a dark one of the same size in the middle of each kingdom.
//
// Places are those inside a block, 0 to 240 on each axis. Everything here is worked out once and never
// changes, so the client and whoever places something on the map agree on where water is.
#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "core/RectPoint.h"
#include "engine/values/Math.h"
#include "world/GridClickInfo.h"

class LandLayout {
 public:
  static constexpr int kSize = 240, kCell = 10, kCells = kSize / kCell;

  static const LandLayout& Normal();
  static const LandLayout& Black();  // around the throne
  // Where no kingdom lies, with a beach along the sides where one does.
  enum Shore : int { ShoreLeft, ShoreRight, ShoreLow, ShoreHigh };
  static const LandLayout& Sea(int shores);  // a bit for each
  // Works both out beside the game when it is asked first; true once they are there.
  static bool IsReady();
  // Of a tile within a kingdom.
  static const LandLayout& At(int mapX, int mapY);

  // What stands on the land: a picture on its first tile and so many more each way.
  struct Piece {
    uint8_t look = 0;  // of Looks()
    uint8_t size = 1;
    Vector2Int tile;
    Vector2 place;  // where it touches the ground
  };
  struct Look {
    const char* model;
    float scale;
    uint32_t tint;
  };
  static const std::vector<Look>& Looks();

  ToolWorld::GridType TypeAt(int x, int y) const { return types[Index(x, y)]; }
  int PieceAt(int x, int y) const { return pieceOf[Index(x, y)] - 1; }  // its number, or -1
  const Piece& GetPiece(int number) const { return pieces[static_cast<size_t>(number)]; }
  // The numbers of those whose first tile lies in a cell of 10 x 10 tiles.
  const std::vector<int>& PiecesIn(int cellX, int cellY) const { return cells[Cell(cellX, cellY)].pieces; }

  // What is painted on the ground, in layers from below: the soil, tufts and flowers, banks, water, its
  // light.
  static constexpr int kLayers = 5;
  struct Paint {
    std::vector<Vector2> points;
    std::vector<Color> colors;
    std::vector<int> triangles;
    Vector2 low, high;  // around all points
  };
  const Paint& PaintOf(int layer, int cellX, int cellY) const {
    return cells[Cell(cellX, cellY)].paints[layer];
  }

 private:
  enum class Kind { Normal, Black, Sea };
  explicit LandLayout(Kind kind, int shores = 0);

  struct CellData {
    std::vector<int> pieces;
    std::array<Paint, kLayers> paints;
  };
  static size_t Index(int x, int y) { return static_cast<size_t>(x * kSize + y); }
  static size_t Cell(int x, int y) { return static_cast<size_t>(x * kCells + y); }

  void PaintSoil();
  void PaintTufts();
  void PaintRivers();
  void PaintShores(int shores);
  void PaintLakes();
  void PlacePieces();
  bool Place(int look, int size, ToolWorld::GridType type, int x, int y, float jitter);
  Paint& PaintAround(int layer, Vector2 place);
  float Darkness(Vector2 at) const;  // how far the dark land has taken over, 0 to 1
  Paint& Fill(int layer, const std::vector<Vector2>& outline, const Color& color);
  // Of the second colour where the land is dark.
  void Ribbon(int layer, const std::vector<Vector2>& way, float width, const Color& color,
              const Color& dark = {});
  float Chance();

  Kind kind;
  uint32_t random = 20111;
  std::vector<ToolWorld::GridType> types;
  std::vector<int16_t> pieceOf;  // number + 1, 0: none
  std::vector<Piece> pieces;
  std::vector<CellData> cells;
};
