// Asks before an item, or gold where the player has none, is spent on a march. The dialog goes when the march
// is no longer under way.
#pragma once

#include "data/tables/ItemTables.h"
#include "engine/widgets/Image.h"
#include "ui/dialogs/QuestionPanel.h"

namespace pb {
class WorldMarchResp;
}

class ConfirmPanelProp : public QuestionPanel {
  COMPONENT(ConfirmPanelProp, QuestionPanel, CostIcon, CostLabel, BtnUse, BtnCostGlod, PriceLabel, BtnClick)
 public:
  static void OpenConfirmPanelProp(Action action, const std::string& title, const std::string& des,
                                   int costNum, const ConfItem::Item& item, const pb::WorldMarchResp& res);
  void OnShow(const Args& args) override;
  void BtnClick() { Answer(confirmAction); }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnMarch(const Message& message);

  Image* CostIcon = nullptr;  // the item
  Label* CostLabel = nullptr;
  SceneObject* BtnUse = nullptr;
  SceneObject* BtnCostGlod = nullptr;
  Label* PriceLabel = nullptr;
  Action confirmAction;
  int64_t marchId = 0;
};
