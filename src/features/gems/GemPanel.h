// Gems: the page that sets them into the lord's equipment, the one that smelts them, and the catalogue.
//
//   GemPanel::OpenUI(piece->equipId, 2);   // at this piece's second socket
#pragma once

#include "features/gems/GemInlay.h"
#include "features/gems/GemSmelting.h"
#include "player/widgets/Catalogue.h"
#include "ui/BaseUI.h"
#include "ui/widgets/TabBars.h"

class GemPanel : public BasePanel {
  COMPONENT(GemPanel, BasePanel, baseTab, Panel1, Panel2, Panel3)
 public:
  static void OpenUI(int64_t equipId, int tag);  // 0: the first
  void OnShow(const Args& args) override;

 private:
  void TabClick(int barTab);

  BaseTabNew* baseTab = nullptr;
  GemInlay* Panel1 = nullptr;
  GemSmelting* Panel2 = nullptr;
  Catalogue* Panel3 = nullptr;
  int64_t defaultEquipId = 0;
  int defaultTag = 0;
};
