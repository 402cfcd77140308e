// What grows on the ground that nobody has built on yet, and who walks there: scenery without any behaviour.
//
// Paths are worn between the buildings, and hedges, gardens, groves and staked-out plots fill the rest of the
// land. Where the player builds they give way. All of it is pictures, drawn in a few calls.
#pragma once

#include "city/view/CityPaths.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/values/Random.h"
#include "world/terrain/MapPicture.h"

class CityGarden : public Renderable {
  COMPONENT(CityGarden, Renderable)
 public:
  static constexpr int KindCount = 15;  // of plants
  void Draw(Painter& painter) override;
  static void DrawPictures();  // all that it shows, for the packing

 protected:
  void OnStart() override;
  void OnFrame() override;

 private:
  struct Plant {
    Vector3 at;
    uint8_t kind;
    bool isMirrored;
  };
  // Goes along the paths and into the houses at their ends.
  struct Walker {
    Cell from, to;
    float way = 0;     // from one cell to the next
    float inside = 0;  // seconds that he stays in a house
    int look = 0;
  };
  void Grow();
  void OnFogMoved(const Message&) { Grow(); }
  void PlantBlock(Vector3 corner, float away, std::array<int, KindCount>& left);
  bool Put(Vector3 at, int kind, Cell size = {1, 1});
  void SendWalkers();
  void Walk(Walker& walker, float seconds);
  void WearGround();
  const MapPicture* PictureOf(const Walker& walker, bool& isMirrored);
  void DrawPicture(Painter& painter, const MapPicture& picture, Vector3 at, bool isMirrored) const;

  CityPaths paths;
  std::vector<Plant> plants;  // far ones first
  std::vector<Walker> walkers;
  // Of the plants by kind, then of the people's steps.
  std::vector<std::shared_ptr<const MapPicture>> pictures;
  size_t found = 0;  // so many of them
  MeshRenderer* worn = nullptr;
  uint32_t edition = 0;  // of the buildings' ground
  float quiet = 0;       // seconds since it last changed
  Random chance{5};
};
