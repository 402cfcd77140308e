/*
 * Holds the one renderer in use: a SoftwareRenderer made at the first request, until Use destroys
 * it and puts another in its place.
 */
#include "engine/drawing/Renderer.h"

#include "engine/drawing/SoftwareRenderer.h"

namespace {
std::unique_ptr<Renderer>& TheRenderer() {
  static auto* renderer = new std::unique_ptr<Renderer>(std::make_unique<SoftwareRenderer>(nullptr));
  return *renderer;
}
}  // namespace

Renderer& Renderer::Current() {
  return *TheRenderer();
}

void Renderer::Use(std::unique_ptr<Renderer> renderer) {
  TheRenderer() = std::move(renderer);
}
