// Everybody who took part in a battle, attackers first: their heroes, and what became of their troops.
#pragma once

#include "features/mail/UserMail.h"
#include "player/widgets/WorldMapHeroItem.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

namespace pb {
class DBReportFightUnit;
class DBReportHeroFightUnit;
class DBReportJoiner;
class DBReportMarch;
}  // namespace pb

// UIConst::mailChatDetailPanel shows the same above the chat.
struct BattleDetails {
  static constexpr UIDataInfo& panel = UIConst::mailDetailPanel;
  ReportPtr report;
};

// A line of the list: a player, up to three of his heroes, what his troops' figures mean, or one kind of
// them.
struct MailDetailRow : ILoopGridItem {
  enum Kind { Player, Heroes, Captions, Unit } kind = Player;
  const pb::DBReportJoiner* player = nullptr;
  bool isOffensive = false;
  int first = 0;  // of the heroes, or the unit
};

class MailDetailHeroItem : public Component {
  COMPONENT(MailDetailHeroItem, Component, worldMapHeroItem, killed)
 public:
  void SetData(const pb::DBReportHeroFightUnit& hero);

 private:
  WorldMapHeroItem* worldMapHeroItem = nullptr;
  Label* killed = nullptr;
};

class MailDetailArmyItem : public Component {
  COMPONENT(MailDetailArmyItem, Component, armyIcon, uiName, uiKilling, uiInjured, uiKilled, uiSurplus)
 public:
  void SetData(const pb::DBReportFightUnit& unit);

 private:
  Image* armyIcon = nullptr;
  Label *uiName = nullptr, *uiKilling = nullptr, *uiInjured = nullptr, *uiKilled = nullptr,
        *uiSurplus = nullptr;
};

class MailDetailPlayer : public LoopGridItem<MailDetailRow> {
  COMPONENT(MailDetailPlayer, LoopGridItem<MailDetailRow>, attacker, defender, uiPlayerName, head, heroRow,
            heroes, captions, army)
 public:
  static constexpr size_t kHeroes = 3;

 protected:
  void Show(const MailDetailRow& row) override;

 private:
  SceneObject *head = nullptr, *heroRow = nullptr, *captions = nullptr, *attacker = nullptr,
              *defender = nullptr;
  Label* uiPlayerName = nullptr;
  std::vector<MailDetailHeroItem*> heroes;
  MailDetailArmyItem* army = nullptr;
};

class MailDetailPanel : public PanelWith<BattleDetails> {
  COMPONENT(MailDetailPanel, PanelWith<BattleDetails>, players)
 protected:
  void Show(const BattleDetails& details) override;

 private:
  void Add(const pb::DBReportMarch& side, bool isOffensive);

  UILoopGrid* players = nullptr;
  ReportPtr report;
  std::vector<MailDetailRow> rows;
};
