// Fights against whoever is no player: monsters, bandits, bosses and barbarians.
#pragma once

#include "features/mail/views/MailListPanel.h"
#include "features/mail/views/MailPosition.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/lists/PooledLayouts.h"

namespace pb {
class DBReportJoiner;
}

// One who took part, with a few numbers and what they are.
class MailFightPlayer : public Component {
  COMPONENT(MailFightPlayer, Component, generalPhoto, playerName, captions, values)
 public:
  using Numbers = std::vector<std::pair<std::string_view, std::string>>;
  void Init(const pb::DBReportJoiner& joiner, const Numbers& numbers);

 private:
  GeneralPhoto* generalPhoto = nullptr;
  Label* playerName = nullptr;
  std::vector<Label*> captions, values;
};

class MailFightItem : public MailCard {
  COMPONENT(MailFightItem, MailCard, picture, label_monster, label_point, label_time, victory, defeat,
            captions, values, label_fail, resTable, playerGrid)
 public:
  static int HeightOf(const UserMailMsg& mail);

 protected:
  void Show(const UserMailMsg& mail) override;

 private:
  Image* picture = nullptr;
  Label *label_monster = nullptr, *label_time = nullptr;
  MailPosition* label_point = nullptr;
  SceneObject *victory = nullptr, *defeat = nullptr;
  std::vector<Label*> captions, values;  // of the three figures
  Label* label_fail = nullptr;
  UIGrid_SLG* resTable = nullptr;    // what a hunter has won
  UIGrid_SLG* playerGrid = nullptr;  // all who fought, where many do
};

class MailFightPanel : public MailListPanel<MailFightItem> {
  COMPONENT(MailFightPanel, MailListPanel<MailFightItem>)
};
