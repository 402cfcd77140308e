// Asks before an item, or gold where the player has none, is spent on a march. The dialog goes when the march
// is no longer under way.
#pragma once

#include "engine/widgets/Image.h"
#include "ui/PanelWith.h"
#include "ui/dialogs/QuestionPanel.h"

struct MarchItemToSpend {
  static constexpr UIDataInfo& panel = UIConst::confirmPanelProp;
  Action action;
  std::string title, message;
  int count = 1;
  int item = 0;
  int64_t marchId = 0;
};

using MarchItemQuestion = PanelWith<MarchItemToSpend, QuestionPanel>;

class ConfirmPanelProp : public MarchItemQuestion {
  COMPONENT(ConfirmPanelProp, MarchItemQuestion, CostIcon, CostLabel, BtnUse, BtnCostGlod, PriceLabel,
            BtnClick)
 public:
  void BtnClick() { Answer(confirmAction); }

 protected:
  void Show(const MarchItemToSpend& cost) override;
  void OnCreate() override;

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
