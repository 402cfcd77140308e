// Fills a grid with the icons of goods, in place of what it has shown.
//
//   <UIGrid_SLG field="rewards" height="110"><ItemCommon/></UIGrid_SLG>
//
//   ShowGoods(*rewards, row->Reward);    // what a row of ConfReward gives; 0: nothing
//   ShowKinds(*rewards, row->ItemShow);  // "1000001,1020101": these, without their counts
//
// A grid that scrolls goes back to its beginning by ShowFromStart.
#pragma once

#include <string_view>

#include "data/tables/Cells.h"

class UIGrid_SLG;

void ShowGoods(UIGrid_SLG& grid, int reward);
void ShowGoods(UIGrid_SLG& grid, const sintint& goods);  // ids to counts
void ShowKinds(UIGrid_SLG& grid, std::string_view ids);
