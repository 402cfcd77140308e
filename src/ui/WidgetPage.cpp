#include "ui/WidgetPage.h"

#include "core/NumberUtils.h"
#include "core/TimeUtils.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(WidgetPage)
REGISTER_COMPONENT(WidgetRow)
REGISTER_COMPONENT(WidgetTile)

void WidgetPage::OnShow(const Args&) {
  tabs->InitTab("", "Widgets", {{"Buttons"}, {"Choices"}, {"Texts"}, {"Lists"}}, 0,
                [this](int page) { ShowPage(page); }, [this] { CloseSelf(); });
  UiUtils::disabledButton(greyButton);
  choice->Clear();
  for (const char* text : {"Castle", "城堡", "Замок"}) choice->Add(text);
  amount->Init(0, 1000, 300, [this](int64_t count) {
    progress->SetValue(static_cast<float>(count) / 1000);
    progress->object->InChildren<Label>(true)->SetText(Concat(NumberUtils::GetNumberFormatComma(count), " / 1,000"));
  });
  steps->Init({1, 5, 10, 50}, 0, true, [this] { Say(Concat("Times ", steps->Value())); });
  dots->Init(2, 4, 60);
  clock->InitEndTime(TimeUtils::GetCurrentTimeSec() + 3600, "Ends in");

  std::vector<std::string> names;
  for (int i = 1; i <= 100000; ++i) names.push_back(Concat("Row ", NumberUtils::GetNumberFormatComma(i)));
  rows->CreateScrollView<WidgetRow>(std::move(names));
  std::vector<int> numbers(500);
  for (int i = 0; i < 500; ++i) numbers[i] = i + 1;
  tiles->CreateScrollView<WidgetTile>(std::move(numbers));
}

void WidgetPage::ShowPage(int page) {
  for (int i = 0; i < 4; ++i) pages->Child(i)->SetActive(i == page);
}

void WidgetPage::OnButton(const std::string& name) {
  Say(Concat("[f6dea0]", name, "[-] tapped, ", ++taps, " taps so far"));
}

void WidgetPage::OnChoice(const std::string& name) {
  Say(name + " changed");
}

void WidgetPage::OnSearch() {
  Say("Searched for " + search->Text());
}

void WidgetPage::OpenPopup() {}

void WidgetPage::OpenListPage() {}

void WidgetRow::OnGo() {
  object->InParents<WidgetPage>()->Say("Off to " + title->Text());
}

void WidgetTile::Show(const int& number) {
  static constexpr const char* kIcons[] = {"food", "wood", "stone", "ore", "gem", "gift", "coin"};
  frame->SetSprite(Concat("item_", number % 7));
  icon->SetSprite(kIcons[number % 7]);
  count->SetText(std::to_string(number));
}

void WidgetTile::OnTap() {
  object->InParents<WidgetPage>()->Say("Tile " + count->Text());
}
