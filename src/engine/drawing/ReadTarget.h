// A target for pictures whose pixels are asked for, to be put on a page with others. The processor draws into
// it: a graphics processor would have to finish all that it was given before it could answer, and the game
// would wait.
#pragma once

#include "engine/drawing/Canvas.h"

std::shared_ptr<Texture> ReadTarget(int width, int height);
