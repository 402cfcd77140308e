// Draws on the graphics processor, through what OpenGL ES 2 and OpenGL 2.1 have in common.
#pragma once

#include "engine/drawing/Renderer.h"

struct SDL_Window;

class GlRenderer {
 public:
  static void SetWindowAttributes();                            // before the window opens
  static std::unique_ptr<Renderer> Create(SDL_Window* window);  // none when the driver can't do it
};
