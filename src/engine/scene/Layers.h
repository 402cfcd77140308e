// The fixed layers of scene objects. Cameras draw some of them, and rays test some of them.
#pragma once

#include <cstdint>
#include <string_view>

enum Layer : int {
  LayerDefault = 0,
  LayerUI = 5,
  Layer3DUI = 6,
  LayerWorldGround = 10,
  LayerWorldItem = 11,
  LayerWorldPoint = 12,
  LayerWorldScreenBound = 13,
  LayerRTModel = 15,
  LayerCityFloor = 16,
  LayerCityBound = 17,
};

// By the name that data and scripts use; -1 for an unknown one.
int LayerByName(std::string_view name);
constexpr uint32_t LayerMask(int layer) {
  return 1u << layer;
}
constexpr uint32_t AllLayers = ~0u;
