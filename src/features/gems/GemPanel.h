// Gems: the page that sets them into the lord's equipment, the one that smelts them, and the catalogue.
//
//   UIManager::Open(GemSockets{piece->equipId, 2});   // at this piece's second socket
#pragma once

#include "features/gems/GemInlay.h"
#include "features/gems/GemSmelting.h"
#include "player/widgets/Catalogue.h"
#include "ui/PanelWith.h"
#include "ui/widgets/TabBars.h"

struct GemSockets {
  static constexpr UIDataInfo& panel = UIConst::GemPanel;
  int64_t equipId = 0;  // 0: the first piece
  int socket = 0;
  static GemSockets From(const Args&) { return {}; }
};

class GemPanel : public PanelWith<GemSockets> {
  COMPONENT(GemPanel, PanelWith<GemSockets>, baseTab, Panel1, Panel2, Panel3)
 protected:
  void Show(const GemSockets& start) override;

 private:
  void TabClick(int barTab);

  BaseTabNew* baseTab = nullptr;
  GemInlay* Panel1 = nullptr;
  GemSmelting* Panel2 = nullptr;
  Catalogue* Panel3 = nullptr;
  int64_t defaultEquipId = 0;
  int defaultTag = 0;
};
