/*
 * Finds the cell nearest to a scene point; 2.5 rounds to 2, but 3.5 to 4.
 */
#include "city/MapUtil.h"

#include "engine/text/Text.h"

Cell MapUtil::CellAt(Vector3 point) {
  return {static_cast<int>(RoundToEven(point.x)), static_cast<int>(RoundToEven(point.z))};
}
