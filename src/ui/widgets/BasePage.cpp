/*
 * Builds a strip with one piece a page and a line for each page after the first. Every call clears
 * both grids and fills them anew.
 */
#include "ui/widgets/BasePage.h"

#include "ui/UiUtils.h"

REGISTER_COMPONENT(BasePage)

namespace {
constexpr int kGapInLine = 18;
}

void BasePage::Init(int cur, int max, int width) {
  for (Grid* grid : {GridItem, GridLine}) {
    UiUtils::Clear(grid->object);
    grid->cellWidth = static_cast<float>(width);
  }
  for (int page = 1; page <= max; ++page) {
    // Three pages give Left, Middle and Right. A single page takes Middle and is marked as current
    // whatever cur says.
    bool isMiddle = max == 1 || (page > 1 && page < max);
    SceneObject* piece = (isMiddle ? Middle : page == 1 ? Left : Right)->Copy(GridItem->object);
    piece->SetActive(true);
    bool isCurrent = max == 1 || page == cur;
    if (SceneObject* mark = piece->Child("IsCur")) mark->SetActive(isCurrent);
    if (SceneObject* mark = piece->Child("NotCur")) mark->SetActive(!isCurrent);
    if (page == 1) continue;
    SceneObject* line = Line->object->Copy(GridLine->object);
    line->SetActive(true);
    // Shorter than the distance between pieces: at a width of 60 the line has 42.
    line->Get<Widget>()->SetWidth(width - kGapInLine);
  }
  GridItem->Reposition();
  GridLine->Reposition();
}
