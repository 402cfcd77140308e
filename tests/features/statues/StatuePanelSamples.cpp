/*
 * Declares a sample that opens the statue panel without choosing a slot.
 */
#include "features/statues/StatueMainPanel.h"
#include "tests/ui/PanelSamples.h"

const PanelSample statueSlots{StatueSlots()};
