// An alliance as everybody may see it: its flag and name, how it does, and what it announces.
#pragma once

#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "features/alliance/AllianceFlag.h"

namespace pb {
class AllianceBasicInfo;
}

class AllianceCard : public Component {
  COMPONENT(AllianceCard, Component, flag, nameLabel, levelLabel, progressBar, progressLabel, powerLabel,
            leaderNameLabel, languageLabel, numberLabel, messageLabel)
 public:
  void Init(const pb::AllianceBasicInfo& info);

 private:
  void ShowProgress(int level, int64_t exp);

  AllianceFlag* flag = nullptr;
  Label *nameLabel = nullptr, *levelLabel = nullptr;
  ProgressBar* progressBar = nullptr;
  Label *progressLabel = nullptr, *powerLabel = nullptr, *leaderNameLabel = nullptr, *languageLabel = nullptr,
        *numberLabel = nullptr, *messageLabel = nullptr;
};
