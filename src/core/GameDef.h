// The size of the screen in the units of the interface.
#pragma once

struct GameDef {
  inline static int DesignScreenWidth = 1334, DesignScreenHeight = 750;
  inline static int ActiveScreenWidth = 1334, ActiveScreenHeight = 750;

  // Wider screens keep the design's height, narrower ones its width; the other side grows.
  static int GetRealScreenWidth();
  static int GetRealScreenHeight();
};
