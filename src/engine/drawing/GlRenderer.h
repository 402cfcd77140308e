// Draws on the graphics processor, through what OpenGL ES 2 and OpenGL 2.1 have in common.
#pragma once

#include "engine/drawing/Renderer.h"

struct SDL_Window;

class GlRenderer {
 public:
  // Before the window opens. So many samples a pixel smooth the edges of solids; 0 for none.
  static void SetWindowAttributes(int samples);
  static std::unique_ptr<Renderer> Create(SDL_Window* window);  // none when the driver can't do it
  static bool IsProcessor();  // the driver has no graphics processor: the other one does its work
};
