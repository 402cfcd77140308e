/*
 * Ranks 1 to 3 show a medal and blank the number, 4 and above show the number, and for 0 or below
 * hasPoints chooses the sign.
 */
#include "player/widgets/ShowRank.h"

#include "core/text/NumberUtils.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

void ShowRank(Image& medal, Label& number, int rank, bool hasPoints) {
  const bool hasMedal = rank >= 1 && rank <= 3;
  medal.SetActive(hasMedal);
  if (hasMedal) medal.SetSprite(Concat("icon_rank_", rank));
  number.SetText(hasMedal    ? ""
                 : rank > 0  ? NumberUtils::GetNumberFormatComma(rank)
                 : hasPoints ? "999+"
                             : "-");
}
