/*
 * Declares a sample that opens the skin shop for group 1.
 */
#include "features/skins/GeneralSkinPanel.h"
#include "features/skins/GeneralSkinShopPanel.h"
#include "tests/ui/PanelSamples.h"

const PanelSample skinShop{SkinsOfGroup{1}};
