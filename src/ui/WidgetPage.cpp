/*
 * Fills a demonstration page with sample data and lets its widgets report what happens to them.
 * OnShow sets up each widget and its callback, and most callbacks end in Say, which writes the
 * status line. List items have no link to their page: they look it up among their parents when
 * tapped. Two buttons open further panels, a popup with a cost and a page with lists, which fill
 * themselves in their own OnShow.
 */
#include "ui/WidgetPage.h"

#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/files/Preferences.h"
#include "engine/theme/Theme.h"
#include "engine/theme/ThemeFaces.h"
#include "ui/Emoji.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(WidgetPage)
REGISTER_COMPONENT(WidgetRow)
REGISTER_COMPONENT(WidgetTile)
REGISTER_COMPONENT(WidgetPicture)
REGISTER_COMPONENT(WidgetPopup)
REGISTER_COMPONENT(WidgetMessage)
REGISTER_COMPONENT(WidgetListPage)

void WidgetPage::OnShow(const Args&) {
  tabs->InitTab(
      "", "Widgets", {{"Buttons"}, {"Choices"}, {"Texts"}, {"Lists"}, {"Pictures"}}, 0,
      [this](int page) { ShowPage(page); }, [this] { CloseSelf(); });
  UiUtils::disabledButton(greyButton);
  simple->InitTab({{"Day"}, {"Week"}, {"Month"}}, 0, [this](int tab) { Say(Concat("Tab ", tab)); });
  strip->InitTab(
      {"Attack", "Defence"}, [this](int tab) { Say(Concat("Tab ", tab)); }, nullptr, 0, 180);
  choice->Clear();
  for (const char* text : {"English", "中文"}) choice->Add(text);
  if (Language::instance().Type() == LanguageType::CN) choice->SetValue("中文");
  // The bar's range is 0 to 1000, so dividing by 1000 gives the progress as a fraction: the
  // initial 300 becomes 0.3.
  amount->Init(0, 1000, 300, [this](int64_t count) {
    progress->SetValue(static_cast<float>(count) / 1000);
    progress->object->InChildren<Label>(true)->SetText(
        Concat(NumberUtils::GetNumberFormatComma(count), " / 1,000"));
  });
  steps->Init({1, 5, 10, 50}, 0, true, [this] { Say(Concat("Times ", steps->Value())); });
  dots->Init(2, 4, 60);
  // The end time is absolute, in seconds: one hour from now.
  clock->InitEndTime(TimeUtils::GetCurrentTimeSec() + 3600, "Ends in");

  emoji->SetText("Emoji: [#001] [#007] [#014] [#025] [#038] [#048] [#053]");
  EmojiManager::ProcessEmoji(emoji);

  // Both sets of names go into one list, so each picture item must be able to find its sprite by
  // name alone.
  std::vector<std::string> sprites(Theme::Names().begin(), Theme::Names().end());
  sprites.insert(sprites.end(), ThemeFaces::Names().begin(), ThemeFaces::Names().end());
  pictures->CreateScrollView<WidgetPicture>(std::move(sprites));
  std::vector<std::string> names;
  for (int i = 1; i <= 100000; ++i) names.push_back(Concat("Row ", NumberUtils::GetNumberFormatComma(i)));
  rows->CreateScrollView<WidgetRow>(std::move(names));
  std::vector<int> numbers(500);
  for (int i = 0; i < 500; ++i) numbers[i] = i + 1;
  tiles->CreateScrollView<WidgetTile>(std::move(numbers));
  // Comes last, to replace anything the callbacks above may have said during the setup.
  Say("Tap something");
}

void WidgetPage::ShowPage(int page) {
  // The five matches the tabs given in OnShow and needs as many children below pages. A new tab
  // has to be added in all three places.
  for (int i = 0; i < 5; ++i) pages->Child(i)->SetActive(i == page);
}

void WidgetPage::OnButton(const std::string& name) {
  Say(Concat("[f6dea0]", name, "[-] tapped, ", ++taps, " taps so far"));
}

void WidgetPage::OnChoice(const std::string& name) {
  Say(name + " changed");
}

void WidgetPage::OnLanguage() {
  // Anything but "English" counts as Chinese, so a third entry in the drop-down would need its own
  // case here.
  const LanguageType chosen = choice->Value() == "English" ? LanguageType::EN : LanguageType::CN;
  // Choosing the current language again neither writes the preference nor refreshes the
  // dictionary.
  if (chosen == Language::instance().Type()) return;
  Preferences::SetString("LanguageType", Concat(chosen));
  Language::instance().RefreshMyDict();
}

void WidgetPage::OnSearch() {
  Say("Searched for " + search->Text());
}

void WidgetPage::OpenPopup() {
  // Static, so each tap hands over the same object; its two fields are merely set to the same
  // values again.
  static UIDataInfo popup("WidgetPopup", true);
  popup.backPNGName = "uibg_blur";
  popup.popType = UIPopType::Window;
  UIManager::instance().OpenUI(popup);
}

void WidgetPage::OpenListPage() {
  static UIDataInfo page("WidgetListPage", true);
  page.backPNGName = "uibg_blur";
  page.popType = UIPopType::FullScreen;
  UIManager::instance().OpenUI(page);
}

void WidgetRow::OnGo() {
  // The row must sit below a WidgetPage, because the result of the search is used without a check.
  object->InParents<WidgetPage>()->Say("Off to " + title->Text());
}

void WidgetTile::Show(const int& number) {
  static constexpr const char* kIcons[] = {"food", "wood", "stone", "ore", "gem", "gift", "coin"};
  // The remainder picks both frame and icon, so they repeat every seven tiles: 8 gives item_1 and
  // wood. The 7 must stay the length of kIcons.
  frame->SetSprite(Concat("item_", number % 7));
  icon->SetSprite(kIcons[number % 7]);
  count->SetText(std::to_string(number));
}

void WidgetTile::OnTap() {
  object->InParents<WidgetPage>()->Say("Tile " + count->Text());
}

void WidgetPicture::Show(const std::string& name) {
  picture->SetSprite(name);
  // Frames stretch, signs don't.
  auto sprite = SpriteLibrary::Find(name);
  // Fits the picture into 120 by 76 without ever enlarging it. A borderless sprite of 240 by 76
  // gets the scale 0.5 and becomes 120 by 38; one with a border takes the full 120 by 76.
  float scale = std::min({1.0f, 120 / sprite->size.x, 76 / sprite->size.y});
  Vector2 size = sprite->border.IsEmpty() ? sprite->size * scale : Vector2{120, 76};
  picture->SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
  title->SetText(name);
}

void WidgetPopup::OnShow(const Args&) {
  amount->Init(1, 2000, 250, [this](int64_t count) {
    // Each unit costs 120 food, so the initial 250 come to 30,000.
    cost->SetText(Concat("Food: ", NumberUtils::GetNumberFormatComma(count * 120)));
  });
}

void WidgetPopup::Train() {
  CloseSelf();
}

void WidgetListPage::OnShow(const Args&) {
  // Showing the panel again would otherwise append another 300 messages.
  texts.clear();
  for (int i = 1; i <= 300; ++i) {
    std::string text = Concat("Message ", i);
    // Adds 0 to 3 lines to the first. The number in the tag stays between 10 and 59, so it has two
    // digits after the fixed 0: message 3 starts its second line with [#031].
    for (int line = 0; line < i % 4; ++line)
      text += "\n[#0" + std::to_string(10 + (i * 7 + line) % 50) + "] 援军已到达城堡";
    texts.push_back(text);
  }
  messages->numOfRows = [this](KListView*) { return static_cast<int>(texts.size()); };
  // Row 0 holds message 1, hence row + 1. The height must follow the same remainder as the number
  // of added lines: row 2 has three of them and is 150 high.
  messages->heightForRowAtIndexPath = [](KListView*, int row) { return 60.0f + 30 * ((row + 1) % 4); };
  messages->itemForRowAtIndexPath = [this](KListView* list, int row) {
    auto* message = list->Take(item);
    message->SetData(texts[row]);
    // Eight less than the height of the row, which leaves a gap between messages: 142 of 150 for
    // row 2.
    message->Get<Widget>()->SetHeight(52 + 30 * ((row + 1) % 4));
    return message;
  };
  messages->ReloadData();

  std::map<int, std::vector<std::string>> data;
  data[0] = {"Capacity", "Power"};
  // Key 0 above holds the titles, the others the values of a level: level 3 gets 1500 and 360.
  for (int level = 1; level <= 12; ++level) data[level] = {Concat(level * 500), Concat(level * level * 40)};
  levels->Init(data, 9, levels->Get<Widget>()->Width(), false);
}

void WidgetListPage::Choose(const std::string& text) {
  chosen->SetText(text);
  EmojiManager::ProcessEmoji(chosen);
}

void WidgetMessage::SetData(Value value) {
  text->SetText(value.ToText());
  EmojiManager::ProcessEmoji(text);
}

void WidgetMessage::OnTap() {
  object->InParents<WidgetListPage>()->Choose(text->Text());
}
