// Texts that can't be read whole where they stand. Translations are longer than the text a layout was made
// with, so this is asked in each language:
//
//   PANEL_LANGUAGE=DE ./test -R AllPanels
#pragma once

#include <set>
#include <string>

#include "engine/scene/SceneObject.h"

// Each with its place; none when all can be read.
std::set<std::string> TextFaults(const SceneObject& panel);
