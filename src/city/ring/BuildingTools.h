// What the player does with things that are no ordinary buildings: trees and rocks to clear away, decorations
// to take down, ruins to open, and whole runs of road.
#pragma once

#include "city/BaseBuilding.h"

class BuildingTools {
 public:
  // By its kind: clears it away for a part of its cost, takes it down after a question, or opens it. With a
  // run of road selected, all of it.
  static void Building_DelOrRecover(BaseBuilding& building, SceneObject* ring);

  // The straight run of road through this piece moves as one from now on, and turns about the selected piece.
  static void SelBuildLine(BaseBuilding& piece);
  static void TurnLine();
};
