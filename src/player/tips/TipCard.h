// A card that explains one thing: its icon, name and description, and below them whatever else there is to
// say. It is as high as its content, and scrolls what the screen has no room for.
//
//   card->Begin(itemId);
//   card->AddTitle(Language::GetLang("boxtips_1"));
//   card->AddIcons({{1000001, 500}});
//   card->End();
//
// ItemTips.h fills it for everything that has an id. Any panel may hold one; where a tap beside the panel
// closes it, a tap on the card does as well.
#pragma once

#include <functional>

#include "data/tables/Cells.h"
#include "engine/widgets/Boxes.h"
#include "engine/widgets/ScrollView.h"
#include "player/widgets/ItemCommon.h"

class TipCard : public Component {
  COMPONENT(TipCard, Component, icon, itemName, des, head, view, rows, title, text, line, iconBox, iconCell,
            choiceCell, star)
 public:
  void Begin(int id);  // with what is generally known of the id
  void Begin(const std::string& sprite, int quality, const std::string& name);
  void SetDescription(const std::string& description);
  void SetNeededLevel(int level);  // of the lord, in place of a description
  ItemCommon& Icon() const { return *icon; }

  void AddTitle(const std::string& title);
  Label& AddText(const std::string& text);
  void AddLine(const std::string& sprite, const std::string& name, const std::string& value,
               bool isGrey = false);
  // What a buff gives. For the bonus of a set: from how many pieces on.
  void AddEffect(int buff, int64_t value, int pieces = 0, bool isGrey = false);
  void AddEffects(const sintint& effects, bool isBeside = false);  // under their title, see TipKind.h
  void AddStars(int lit, int all);
  void AddIcons(const sintint& amounts);  // each explains itself at a tap

  // Icons of which one can be chosen. What it stands for is then explained on another card.
  using Explanation = std::function<void(TipCard&)>;
  struct Choice {
    std::function<void(ItemCommon&)> show;
    Explanation explain;
  };
  void AddChoices(const std::vector<Choice>& choices);
  std::function<void(const Explanation&)> onChosen;
  void Choose(ItemCommon& chosen, const Explanation& explain);

  // A text that tells, until then, how long it takes to a server time.
  void AddTimedText(const std::string& text);
  void SetReadyAt(int serverTime);

  void End();

 private:
  SceneObject* AddRow(const SceneObject* rowTemplate);
  SceneObject* AddIconBox(size_t count);
  void ShowTimeLeft();

  ItemCommon* icon = nullptr;
  Label *itemName = nullptr, *des = nullptr;
  Widget* head = nullptr;
  ScrollView* view = nullptr;
  Table* rows = nullptr;
  // Templates of the rows and of what is in them.
  SceneObject *title = nullptr, *text = nullptr, *line = nullptr, *iconBox = nullptr, *iconCell = nullptr,
              *choiceCell = nullptr, *star = nullptr;

  std::vector<Ref<ItemCommon>> choices;
  Ref<Label> timedLabel;
  std::string timedText;
  int readyAt = 0;
};

class TipChoice : public Component {
  COMPONENT(TipChoice, Component, icon, Click)
 public:
  void Click();
  ItemCommon* icon = nullptr;
  TipCard::Explanation explain;
};
