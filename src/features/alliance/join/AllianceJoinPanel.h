// The alliances that a player can join: those that the server recommends, or those that he searches.
#pragma once

#include <memory>

#include "engine/widgets/Button.h"
#include "features/alliance/AllianceFlag.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"

class TextInput;

// Alliances that the server recommends.
struct AllianceChoice {
  static constexpr UIDataInfo& panel = UIConst::AllianceJoinPanel;
  std::shared_ptr<pb::RecommendAllianceResp> list;
};

class AllianceJoinPanel : public PanelWith<AllianceChoice> {
  COMPONENT(AllianceJoinPanel, PanelWith<AllianceChoice>, input, loopGrid, emptyTip, Search, JoinQuickly)
 public:
  using List = std::shared_ptr<pb::RecommendAllianceResp>;

  void OnApplied(int allianceId, int code);

 protected:
  void Show(const AllianceChoice& recommended) override;
  void OnCreate() override;

 private:
  void ShowRows() { loopGrid->RefreshData(); }
  void ShowList(const List& newList);
  void AskAbout(int allianceId);
  void Search();
  void JoinQuickly();

  TextInput* input = nullptr;
  UILoopGrid* loopGrid = nullptr;
  SceneObject* emptyTip = nullptr;
  List list;  // the manager keeps the same one for a moment, with what happens to it here
};

class AllianceJoinInfoListItem : public LoopGridItem<pb::AllianceBasicInfo> {
  COMPONENT(AllianceJoinInfoListItem, LoopGridItem<pb::AllianceBasicInfo>, flag, nameLabel, requirementLabel,
            powerLabel, numberLabel, languageLabel, joinButton, joinButtonLabel, Join, Visit)
 protected:
  void Show(const pb::AllianceBasicInfo& alliance) override;

 private:
  const pb::AllianceBasicInfo& Alliance() const { return m_datas.At<pb::AllianceBasicInfo>(m_index); }
  void Join();
  void Visit();

  AllianceFlag* flag = nullptr;
  Label *nameLabel = nullptr, *requirementLabel = nullptr, *powerLabel = nullptr, *numberLabel = nullptr,
        *languageLabel = nullptr, *joinButtonLabel = nullptr;
  Button* joinButton = nullptr;
};
