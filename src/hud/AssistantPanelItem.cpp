/*
 * Draws the rows of the assistant's list. A cell switches on one of three parts by its data's
 * type, and the part for something to act on asks AssistantManager by id for its contents. It asks
 * again after certain messages and about once a second, and keeps the answer, so that a press acts
 * on what was last shown. Which of two progress texts appears depends on the panel's showText,
 * which all rows share.
 */
#include "hud/AssistantPanelItem.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/scene/Time.h"
#include "engine/theme/ThemeIcons.h"
#include "hud/AssistantPanel.h"
#include "ui/Refresher.h"

REGISTER_COMPONENT(AssistantPanelItem)
REGISTER_COMPONENT(AssistantPanelItemContent)

namespace {

constexpr float kFadeSeconds = 0.2f;
constexpr Color kPlain = Color::Rgb(0xecc381), kFree = Color::Rgb(0x98ff1e);

void ShowText(Label& label, const std::string& text) {
  label.object->SetActive(!text.empty());
  label.SetText(text);
}

}  // namespace

void AssistantPanelItem::Show(const AssistantPanelItemData& data) {
  using Data = AssistantPanelItemData;
  Title->SetActive(data.Type == Data::Title);
  Content->object->SetActive(data.Type == Data::Content);
  Line->SetActive(data.Type == Data::Line);
  if (data.Type == Data::Content) Content->Init(data.Id);
  if (data.Type != Data::Title) return;
  // An id of 3000 gives section 3 by integer division, and so "icon_title_3" and
  // "assistant_title_3".
  const int section = data.Id / 1000;
  Icon->SetSprite(Concat("icon_title_", section));
  LabTitle->SetText(Language::GetLang(Concat("assistant_title_", section)));
}

// ---- one thing to act on

void AssistantPanelItemContent::OnCreate() {
  Refresher::On(
      this, {MsgDef::MSG_QUEUE_UPDATE, MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH, MsgDef::MSG_USERSKILL_UPDATE},
      &AssistantPanelItemContent::RefreshUI);
  Listen(MsgDef::MSG_ASSISTANT_CHANGE, &AssistantPanelItemContent::ChangeText);
}

void AssistantPanelItemContent::Init(int newId) {
  id = newId;
  // The number belongs to the panel, so filling one row puts the others back to the first text as
  // well, at their next refresh.
  if (AssistantPanel::instance) AssistantPanel::instance->showText = 1;
  RefreshUI();
}

void AssistantPanelItemContent::OnFrame() {
  passed += Time::Frame();
  // RefreshUI zeroes the time whatever called it, so a message after 0.9 seconds puts this
  // question off by another full second.
  if (passed > 1) RefreshUI();
}

void AssistantPanelItemContent::OnDisable() {
  // A row that is switched off in the middle of a fade would come back with a half transparent
  // text. The tween has to go first, or it could write its own alpha over the 1.
  tweenAlpha.Kill();
  LabSlider->SetAlpha(1);
}

void AssistantPanelItemContent::RefreshUI() {
  passed = 0;
  row = AssistantManager::Look(id);
  ShowText(*LabLeft, row.name);
  LeftIcon->object->SetActive(!row.icon.empty());
  if (!row.icon.empty()) LeftIcon->SetSprite(row.icon);
  ShowText(*LabCenter, row.state);
  LabCenter->SetColor(row.isFree ? kFree : kPlain);
  ShowText(*LabRight, row.button.press ? "" : row.note);

  // A negative progress means that there is no bar; 0 still shows an empty one.
  Slider->object->SetActive(row.progress >= 0);
  if (row.progress >= 0) Slider->SetValue(row.progress);
  const bool isOther = AssistantPanel::instance && AssistantPanel::instance->showText == 2;
  const std::string& text =
      isOther && !row.otherProgressText.empty() ? row.otherProgressText : row.progressText;
  if (!text.empty()) LabSlider->SetText(text);

  BtnGreen->SetActive(row.button.press && row.button.isGreen);
  BtnBrown->SetActive(row.button.press && !row.button.isGreen);
  (row.button.isGreen ? LabBtnGreen : LabBtnBrown)->SetText(row.button.caption);
}

void AssistantPanelItemContent::ChangeText(const Message&) {
  if (!object->IsActive() || row.otherProgressText.empty()) return;
  auto faded = [this] {
    RefreshUI();
    tweenAlpha = Tween::Alpha(LabSlider, 1, kFadeSeconds).Play();
  };
  // One handle serves both halves, 0.2 seconds out and 0.2 in, so killing it stops whichever runs.
  // The text changes between them, at alpha 0, where nobody sees it jump.
  tweenAlpha.Kill();
  tweenAlpha = Tween::Alpha(LabSlider, 0, kFadeSeconds).OnComplete(faded).Play();
}

void AssistantPanelItemContent::Press() {
  const AssistantRow::Button pressed = row.button;  // the row may show something else meanwhile
  if (!pressed.press) return;
  pressed.press();
  if (pressed.closesList && AssistantPanel::instance) AssistantPanel::instance->Hide();
}

// ---- pictures

namespace {

// A string literal can't be a template argument, so the signs are named arrays. Each instantiation
// is a function that takes the brush alone, as the table wants it.
template<const char* sign>
void Draw(SignBrush& brush) {
  brush.Sign(sign, {0, 0}, 1);
}
constexpr char kBuilding[] = "hammer", kResearch[] = "flask", kTraining[] = "sword", kSkills[] = "star",
               kMarches[] = "flag", kTrade[] = "wagon", kGifts[] = "gift", kEnergy[] = "bolt";

constexpr ThemeIcons::Sign kPictures[] = {
    {"icon_title_1", "", Draw<kBuilding>},
    {"icon_title_2", "", Draw<kResearch>},
    {"icon_title_3", "", Draw<kTraining>},
    {"icon_title_4", "", Draw<kSkills>},
    {"icon_title_5", "", Draw<kMarches>},
    {"icon_title_6", "", Draw<kTrade>},
    {"bubble_tail", "",
     [](SignBrush& b) {
       b.Piece(Shape::Polygon({{16, 16}, {16, -10}, {-18, -6}}), {0xf4e6c8, 0xe6d3ac});
     }},
    {"icon_title_7", "", Draw<kGifts>},
    {"icon_title_8", "", Draw<kEnergy>},
};
const bool kAreAdded = ThemeIcons::Add(kPictures);

}  // namespace
