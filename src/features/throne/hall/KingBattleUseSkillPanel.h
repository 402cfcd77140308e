// A skill of the kingdom: what it does and costs, and who may use it. Some are used on a player: by his name,
// or on his city on the map.
#pragma once

#include "data/tables/EventWarTables.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TextInput.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

namespace pb {
class KingdomSkill;
}

struct KingdomSkillUse {
  static constexpr UIDataInfo& panel = UIConst::kingBattleUseSkillPanel;
  int id = 0;  // row of ConfEventKingBattleSkill
};

class KingBattleUseSkillPanel : public PanelWith<KingdomSkillUse> {
  COMPONENT(KingBattleUseSkillPanel, PanelWith<KingdomSkillUse>, popup, icon, desLabel, oneLabel, twoLabel,
            threeLabel, fourLabel, timeLabel, timeGo, btnUse, input, UseSkill)
 public:
  // The key of the text that says why a skill can't be used now; empty when it can.
  static std::string_view Refusal(const ConfEventKingBattleSkill::Item& row);

 protected:
  void OnCreate() override;
  void Show(const KingdomSkillUse& use) override;
  void SecUpdate() override;

 private:
  enum Target { Nobody, City, Name };
  static Target TargetOf(int id);
  void RefreshUI();
  void UseSkill();
  void UseSkillByMove() const;

  BasePopup* popup = nullptr;
  Image* icon = nullptr;
  Label *desLabel = nullptr, *oneLabel = nullptr, *twoLabel = nullptr, *threeLabel = nullptr,
        *fourLabel = nullptr;  // cost, pause, uses left, offices
  Label* timeLabel = nullptr;
  SceneObject* timeGo = nullptr;
  Image* btnUse = nullptr;
  TextInput* input = nullptr;
  const ConfEventKingBattleSkill::Item* data = nullptr;
};
