// What the king has done: the boxes that he has given, or the skills that he and his officials have used.
//
//   UIManager::Open(ReignHistory(boxes));
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "proto/ActivityMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"

struct KingBattleRecordVO {
  std::string iconBg, icon, dateLabel, desLabel;
};

struct ReignHistory {
  static constexpr UIDataInfo& panel = UIConst::kingBattleHistoryPanel;
  explicit ReignHistory(const pb::KingdomBoxHistoryResp& boxes);
  explicit ReignHistory(const pb::KingdomSkillHistoryResp& skills);

  std::vector<KingBattleRecordVO> records;
  const char* nothing;  // the text's key for an empty list
};

class kingBattleHistoryItem : public LoopGridItem<KingBattleRecordVO> {
  COMPONENT(kingBattleHistoryItem, LoopGridItem<KingBattleRecordVO>, bg, icon, dateLabel, desLabel)
 protected:
  void Show(const KingBattleRecordVO& data) override;

 private:
  Image *bg = nullptr, *icon = nullptr;
  Label *dateLabel = nullptr, *desLabel = nullptr;
};

class KingBattleHistoryPanel : public PanelWith<ReignHistory, BaseUI> {
  using Base = PanelWith<ReignHistory, BaseUI>;
  COMPONENT(KingBattleHistoryPanel, Base, grid, LabNo)
 protected:
  void OnCreate() override;
  void Show(const ReignHistory& history) override;

 private:
  UILoopGrid* grid = nullptr;
  Label* LabNo = nullptr;
  std::vector<KingBattleRecordVO> ItemList;
};
