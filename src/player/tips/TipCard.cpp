/*
 * Builds a card from copies of row templates and fits its height to them. Begin empties the card
 * and sets the head, the Add methods append rows in the order of the calls, and End measures it
 * all, so rows added after End aren't counted in the height. A tap on a choice goes from
 * TipChoice::Click to Choose and on to whoever set onChosen. A timed text is rewritten by a
 * repeating call, which the next Begin stops.
 */
#include "player/tips/TipCard.h"

#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "player/UserBuff.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(TipCard)
REGISTER_COMPONENT(TipChoice)

namespace {

constexpr int kHighest = 640, kHeadHeight = 96, kNameHeight = 36;
constexpr int kIconsInLine = 5, kIconPitch = 94;
constexpr int kShadow = 6;  // of the last row
constexpr float kFaded = 0.5f;

}  // namespace

void TipCard::Begin(int id) {
  // The other Begin does the clearing, so it has to run first; icon, colour and description are
  // then replaced by those of the id.
  Begin("", 0, RewardIds::GetCommonItemName(id));
  icon->InitItem(id, -1);
  // The quality is read from the icon, which knows it only after InitItem.
  itemName->SetColor(RewardIds::GetItemColorByQuality(icon->GetQuality()));
  SetDescription(RewardIds::GetCommonItemDes(id));
}

void TipCard::Begin(const std::string& sprite, int quality, const std::string& name) {
  UiUtils::Clear(rows->object);
  choices.clear();
  // Stops the countdown of the thing shown before. Together with dropping the label below, this
  // keeps an old time from being written into the new content.
  SetReadyAt(0);
  timedLabel = nullptr;
  icon->InitOther(sprite, 0, quality);
  itemName->SetText(name);
  itemName->SetColor(RewardIds::GetItemColorByQuality(quality));
  SetDescription("");
}

// Many things have nothing more to tell than their name.
void TipCard::SetDescription(const std::string& description) {
  // Compares with the name on the card, so the name has to be set before the description.
  des->SetText(description == itemName->Text() ? "" : description);
}

void TipCard::SetNeededLevel(int level) {
  SetDescription(Text::Format(Language::GetLang("equipment_tip_1"), level));
}

SceneObject* TipCard::AddRow(const SceneObject* rowTemplate) {
  SceneObject* row = rowTemplate->Copy(rows->object);
  row->SetActive(true);
  return row;
}

void TipCard::AddTitle(const std::string& newTitle) {
  AddRow(title)->Get<Label>()->SetText(newTitle);
}

Label& TipCard::AddText(const std::string& newText) {
  Label& label = *AddRow(text)->Get<Label>();
  label.SetText(newText);
  // The height depends on the wrapped text, so it is measured after the text is set.
  label.SetHeight(label.HeightAt(label.Width()));
  return label;
}

void TipCard::AddLine(const std::string& sprite, const std::string& name, const std::string& value,
                      bool isGrey) {
  SceneObject* row = AddRow(line);
  row->Child("icon")->SetActive(!sprite.empty());
  row->Child("icon")->Get<Image>()->SetSprite(sprite);
  for (auto [part, content] : {std::pair("name", &name), std::pair("value", &value)}) {
    row->Child(part)->Get<Label>()->SetText(*content);
  }
  if (isGrey) row->Get<Widget>()->SetAlpha(kFaded);
}

// With pieces above 0 the name gets the number in front, as in "(3) name".
void TipCard::AddEffect(int buff, int64_t value, int pieces, bool isGrey) {
  const UserBuff::Content gain = UserBuff::GetBuffContent(buff, value, true, true);
  AddLine(gain.icon, pieces > 0 ? Text::Format("({0}) {1}", pieces, gain.name) : gain.name, gain.value,
          isGrey);
}

void TipCard::AddEffects(const sintint& effects, bool isBeside) {
  AddTitle(Language::GetLang(isBeside ? "gem_panel_31" : "bag_tap_3"));
  for (auto [buff, value] : effects) AddEffect(buff, value);
}

SceneObject* TipCard::AddIconBox(size_t count) {
  SceneObject* box = AddRow(iconBox);
  // Rounded up to full lines: 7 icons give (7 + 4) / 5 = 2 lines and a height of 188, none give a
  // height of 0.
  const int lines = (static_cast<int>(count) + kIconsInLine - 1) / kIconsInLine;
  box->Get<Widget>()->SetHeight(lines * kIconPitch);
  return box;
}

void TipCard::AddStars(int lit, int all) {
  SceneObject* box = AddRow(iconBox);
  box->Get<Widget>()->SetHeight(star->Get<Widget>()->Height());
  auto* grid = box->Get<Grid>();
  // Only this copy's grid is changed; boxes for icons still get the template's settings.
  grid->maxPerLine = 0;
  grid->cellWidth = grid->cellHeight = 0;
  for (int i = 0; i < all; ++i) {
    SceneObject* one = star->Copy(box);
    one->SetActive(true);
    one->Get<Image>()->SetSprite(i < lit ? "hero_star" : "hero_star_unlock");
  }
  grid->Reposition();
}

void TipCard::AddIcons(const sintint& amounts) {
  SceneObject* box = AddIconBox(amounts.size());
  for (auto [id, amount] : amounts) {
    SceneObject* cell = iconCell->Copy(box);
    cell->SetActive(true);
    cell->Get<ItemCommon>()->InitItem(id, amount);
  }
  box->Get<Grid>()->Reposition();
}

void TipCard::AddChoices(const std::vector<Choice>& newChoices) {
  SceneObject* box = AddIconBox(newChoices.size());
  for (const Choice& choice : newChoices) {
    SceneObject* object = choiceCell->Copy(box);
    object->SetActive(true);
    auto* cell = object->Get<TipChoice>();
    choice.show(*cell->icon);
    cell->explain = choice.explain;
    // Remembered so that Choose can move the selection from one icon to another.
    choices.emplace_back(cell->icon);
  }
  box->Get<Grid>()->Reposition();
}

// Without a listener a tap changes nothing, not even the selection.
void TipCard::Choose(ItemCommon& chosen, const Explanation& explain) {
  if (!onChosen) return;
  for (const Ref<ItemCommon>& choice : choices) {
    // Compares the icons themselves rather than their ids, so of two icons for the same thing only
    // the tapped one is marked.
    if (choice) choice->Sel(choice.Get() == &chosen);
  }
  onChosen(explain);
}

void TipChoice::Click() {
  auto* card = object->InParents<TipCard>();
  // An empty explanation stops here, because calling an empty std::function throws.
  if (card && explain) card->Choose(*icon, explain);
}

void TipCard::AddTimedText(const std::string& newText) {
  timedText = newText;
  // End fixes the card's height once and ShowTimeLeft doesn't measure again, so the line for the
  // time is reserved now.
  timedLabel = &AddText(newText + "\n ");  // with room for the time
  timedLabel->SetText(newText);
}

// May be called before or after AddTimedText, but after Begin, which sets it back to 0. The old
// repetition is stopped first so that two never run together.
void TipCard::SetReadyAt(int serverTime) {
  readyAt = serverTime;
  StopRepeating(&TipCard::ShowTimeLeft);
  if (readyAt > 0) Repeat(&TipCard::ShowTimeLeft, 0, 1);
}

void TipCard::ShowTimeLeft() {
  // The time may be set before there is a label to show it.
  if (!timedLabel) return;
  const int left = readyAt - TimeUtils::ServerTime();
  timedLabel->SetText(left <= 0 ? timedText
                                : Concat(timedText, " ",
                                         Text::Format(Language::GetLang("artifact_spec_cooldowncd"),
                                                      TimeUtils::GetDDHHMMSS(left))));
}

// The order matters. Pending layout is settled first because the description's height depends on
// its width; then the head, the rows and the card get their sizes; the second pass hands the
// card's new height down before the view is scrolled back to its start.
void TipCard::End() {
  Widget::ArrangePending();
  // A description 80 high gives 36 + 80 = 116; a short or empty one leaves the minimum of 96.
  head->SetHeight(std::max(kHeadHeight, kNameHeight + des->HeightAt(des->Width())));
  const bool hasRows = rows->object->ChildCount() > 0;
  view->SetActive(hasRows);
  rows->Reposition();
  auto* card = Get<Widget>();
  const Margin &above = head->GetMargin(), &around = view->Get<Widget>()->GetMargin();
  // Without rows the view's bottom margin still counts, while its top margin and the shadow don't.
  float height = above.top + static_cast<float>(head->Height()) + above.bottom + around.bottom;
  if (hasRows) height += around.top + rows->ContentHeight() + kShadow;
  // Rounded up so that no fraction of a row is cut off. Beyond 640 the rows scroll.
  card->SetHeight(std::min(static_cast<int>(std::ceil(height)), kHighest));
  Widget::ArrangePending();
  // The bounds still describe the former rows and would put the start in the wrong place.
  view->ForgetContentBounds();
  view->ResetPosition();
}
