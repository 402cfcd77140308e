#include "city/MapUtil.h"

#include "engine/Text.h"

Cell MapUtil::CellAt(Vector3 point) {
  return {static_cast<int>(RoundToEven(point.x)), static_cast<int>(RoundToEven(point.z))};
}
