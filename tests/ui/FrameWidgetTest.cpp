// Popup frames, tabs, count sliders and the other small widgets, touched as a player does.
#include "core/time/TimeUtils.h"
#include "engine/drawing/Canvas.h"
#include "engine/values/Clock.h"
#include "tests/ui/UiFixture.h"
#include "ui/Emoji.h"
#include "ui/MapLinks.h"
#include "ui/PlayerText.h"
#include "ui/ScreenFit.h"
#include "ui/UiUtils.h"
#include "ui/widgets/BaseBar.h"
#include "ui/widgets/BasePage.h"
#include "ui/widgets/TabBars.h"
#include "ui/widgets/TimeCompent.h"
#include "ui/widgets/UIButtonClick.h"
#include "ui/widgets/UILableWithCtrButton.h"

namespace {

// One panel class serves the whole suite: a test's markup binds the pointers it needs through
// field='...', and the others stay null, so a test may touch just those that its own markup names.
class FramePanel : public BasePanel {
  COMPONENT(FramePanel, BasePanel, popup, bar, tabs, simple, steps, dots, Tapped)
 public:
  void OnShow(const Args&) override {}
  void Tapped() { ++taps; }
  BasePopup* popup = nullptr;
  BaseBar* bar = nullptr;
  BaseTabNew* tabs = nullptr;
  BaseSimpleTab* simple = nullptr;
  UILableWithCtrButton* steps = nullptr;
  BasePage* dots = nullptr;
  int taps = 0;
  // Answers yes for every name, because no markup here fills all six pointers.
  bool IsOptional(std::string_view) const override { return true; }
};
REGISTER_COMPONENT(FramePanel)

class FrameWidgetTest : public UiFixture {};

// Finds the first node with this name below the component, in the order of the walk. Hidden nodes
// count too, which lets a test fetch a button before it is shown. The walk isn't stopped at a
// match, so the check for an earlier find keeps later nodes of the same name from replacing it.
// Without a match the result is null, and callers that dereference it at once rely on the name
// being there.
SceneObject* Part(const Component* top, std::string_view name) {
  SceneObject* found = nullptr;
  top->object->Walk(true, [&](const SceneObject& node) {
    if (!found && node.Name() == name) found = const_cast<SceneObject*>(&node);
  });
  return found;
}

TEST_F(FrameWidgetTest, PopupsAreAsHighAsTheirContent) {
  auto* panel = Show<FramePanel>(
      "<FramePanel dock='fill'><Popup field='popup'><Label name='message' "
      "dock='fill'/></Popup></FramePanel>");
  auto* message = Part(panel, "message")->Get<Label>();
  std::string text = "A line.";
  std::vector<int> heights;
  for (int lines : {1, 10, 60}) {
    // Builds the text anew for each size by counting the loop's own copy of the number down to
    // zero.
    for (text.clear(); lines > 0; --lines) text += "A line.\n";
    message->SetText(text);
    // The height is read two frames after the text has changed, which gives the popup time to
    // measure its content again.
    Steps(2);
    heights.push_back(panel->popup->Get<Widget>()->Height());
  }
  // One line gives the least height, 260, and sixty lines the greatest, 680. Ten lines must lie
  // between them, or the popup would be jumping from one bound to the other instead of growing
  // with its text.
  EXPECT_EQ(heights.front(), 260);
  EXPECT_GT(heights[1], 400);
  EXPECT_LT(heights[1], 680);
  EXPECT_EQ(heights.back(), 680);

  // What doesn't fit scrolls, and a popup without buttons can be answered.
  float top = message->object->Position().y;
  // The label still has the sixty lines of the loop's last pass here, so there is something to
  // scroll.
  Drag(Part(panel, "Content"), {0, 60});
  EXPECT_GT(message->object->Position().y, top);
  EXPECT_TRUE(Part(panel, "BtnOk")->IsActive());

  // It comes back into sight when less is left of it.
  message->SetText("A line.");
  Steps(3);
  EXPECT_LT(std::abs(message->object->Position().y - Part(panel, "Content")->Parent()->Position().y), 130);
}

TEST_F(FrameWidgetTest, PopupsMeasureWhatIsLeftOfTheirContent) {
  auto* panel = Show<FramePanel>(
      "<FramePanel dock='fill'><Popup field='popup'><Widget height='300'/>"
      "<Column name='part' fit='true'><Widget height='80'/><Widget name='more' height='400'/></Column>"
      "</Popup></FramePanel>");
  // Lays the popup out once with all parts in place, 300 + 80 + 400 = 780, so that the hidden part
  // has to be taken out of a height that was already measured. Without it 380 are left.
  Widget::ArrangePending();
  Part(panel, "more")->SetActive(false);
  Steps(2);
  EXPECT_LT(panel->popup->Get<Widget>()->Height(), 640);
  // Passing true looks at hidden objects as well, so not even an inactive scroll view may remain.
  EXPECT_FALSE(panel->popup->object->InChildren<ScrollView>(true)) << "nothing is there to scroll";
}

TEST_F(FrameWidgetTest, TabsShareOneTextSize) {
  auto* panel =
      Show<FramePanel>("<FramePanel dock='fill'><SimpleTabs field='simple' width='360'/></FramePanel>");
  // Fills the bar anew and returns the text size that each tab's caption ended up with.
  auto sizes = [&](const std::vector<BaseSimpleTabItemData>& tabs) {
    panel->simple->InitTab(tabs, 0, [](int) {});
    Steps(2);
    std::vector<int> found;
    for (Label* label : panel->simple->object->AllInChildren<Label>()) {
      // A tab holds other labels too, such as the one in its badge, and their sizes would spoil
      // the comparison.
      if (label->Name() == "lab") found.push_back(label->Lines().FinalSize());
    }
    return found;
  };
  // Three tabs share 360 units, 120 for each, which is too narrow for the long word at full size.
  // The size it shrinks to must then be used for its short neighbours as well.
  std::vector<int> shrunk = sizes({{"Day"}, {"Reinforcements"}, {"Month"}});
  ASSERT_EQ(shrunk.size(), 3u);
  EXPECT_LT(shrunk[1], Theme::kPlainText);
  EXPECT_EQ(shrunk, std::vector<int>(3, shrunk[1]));
  // The same bar with short words goes back to the full size, so the smaller one isn't carried
  // over from the call before.
  EXPECT_EQ(sizes({{"Day"}, {"Week"}, {"Month"}}), std::vector<int>(3, Theme::kPlainText));
}

TEST_F(FrameWidgetTest, TextsCanBeReadOnEveryGround) {
  // Brightness as the eye weighs it: the channels are made linear with a power of 2.2, and green
  // counts most, blue least.
  auto luminance = [](const Color& c) {
    return 0.2126f * std::pow(c.r, 2.2f) + 0.7152f * std::pow(c.g, 2.2f) + 0.0722f * std::pow(c.b, 2.2f);
  };
  // The usual contrast ratio, from 1 for equal colours to 21 for black on white (1.05 / 0.05).
  // Taking the larger value as the numerator makes the order of the two colours irrelevant.
  auto contrast = [&](const Color& a, const Color& b) {
    float high = luminance(a), low = luminance(b);
    return (std::max(high, low) + 0.05f) / (std::min(high, low) + 0.05f);
  };
  const Color parchment = Color::Rgb(0xdccaa0), wood = Color::Rgb(0x3f2c1e);
  // Colours that a text may bring along are tried beside the theme's own. Unchanged, black on wood
  // has a contrast of about 1.5 and pure green on parchment about 1.2, so Readable has to alter
  // them to reach 4.5.
  for (Color color :
       {Theme::kText, Theme::kDimmed, Theme::kTitle, Theme::kGood, Theme::kWarning, Theme::kLink,
        Color{1, 0, 0, 1}, Color{0, 1, 0, 1}, Color(), Color{0, 0, 0, 1}, Color::Rgb(0xd2c4ab)}) {
    EXPECT_GE(contrast(Theme::Readable(color, Theme::Ground::Parchment), parchment), 4.5f);
    EXPECT_GE(contrast(Theme::Readable(color, Theme::Ground::Wood), wood), 4.5f);
  }
}

TEST_F(FrameWidgetTest, PopupsCloseAndReturn) {
  auto* panel = Show<FramePanel>(
      "<FramePanel dock='fill'><Popup field='popup' title='Old'>"
      "<ConfirmButton slot='buttons' click='Tapped'/></Popup></FramePanel>");
  std::string heard;
  // The title given here takes the place of the one in the markup. There is no third argument, and
  // so the return button stays hidden.
  panel->popup->InitPopup("New", [&] { heard += "close "; });
  SceneObject* back = Part(panel, "BtnReturn");
  EXPECT_EQ(Part(panel, "title")->Get<Label>()->Text(), "New");
  EXPECT_FALSE(back->IsActive());
  Tap(Part(panel, "CloseButton"));
  // Replaces both handlers: closing now has none, and the return button appears because it has
  // one. The tap on it below needs this call first.
  panel->popup->InitPopup("New", nullptr, [&] { heard += "return "; });
  Tap(back);
  Tap(Part(panel, "CloseButton"));
  Tap(Part(panel, "ConfirmButton"));
  // The close button was tapped twice but heard once, since the second InitPopup dropped the first
  // handler. Neither tap hides the popup by itself, so the confirm button can still be tapped
  // afterwards.
  EXPECT_EQ(heard, "close return ");
  EXPECT_EQ(panel->taps, 1);
}

TEST_F(FrameWidgetTest, AmountsComeFromSliderButtonsAndField) {
  auto* panel = Show<FramePanel>(
      "<FramePanel width='800' height='200'><CountSlider field='bar' width='800'/></FramePanel>");
  std::vector<int64_t> heard;
  auto hear = [&](int64_t value) { heard.push_back(value); };
  auto* input = panel->object->InChildren<UINumInput>();
  auto* slider = panel->object->InChildren<Slider>();
  panel->bar->Init(0, 1000, 300, hear);
  panel->bar->Init(0, 1000, 300, hear);  // as a panel does that is opened again
  Tap(Part(panel, "BoxColliders"));      // minus
  EXPECT_EQ(panel->bar->GetValue(), 299);
  // Each Init tells the starting amount once, and the tap on minus adds a single 299. Had the
  // second Init added its listeners to those of the first, the tap would be heard or counted
  // twice.
  EXPECT_EQ(heard, (std::vector<int64_t>{300, 300, 299}));
  input->Select(true);
  input->OnText("2");
  EXPECT_EQ(panel->bar->GetValue(), 2) << "the first digit takes the place of the whole number";
  // The text is now 2999, above the greatest amount: the value is held at 1000 while the text is
  // left alone, so that typing isn't disturbed.
  input->OnText("999");
  EXPECT_EQ(panel->bar->GetValue(), 1000);
  EXPECT_EQ(input->Text(), "2999") << "the player's own text";
  // Minus starts from the amount in force, 1000 - 1 = 999, and not from the 2999 in the field,
  // which is then rewritten.
  Tap(Part(panel, "BoxColliders"));
  EXPECT_EQ(input->Text(), "999") << "a button leaves him in the field";
  // Twenty digits don't fit into 64 bits, so the amount has to stop at the upper bound instead of
  // wrapping round.
  input->OnText("99999999999999999999");
  EXPECT_EQ(panel->bar->GetValue(), 1000) << "longer than any number";
  input->Select(false);
  EXPECT_EQ(input->Text(), "1,000") << "the amount that is in force, grouped";
  Tap(input->object);
  input->OnKey(Key::Backspace);
  EXPECT_EQ(input->Text(), "") << "a tap has selected all of it";
  // With a least amount of 100, the digits pass through 1 and 15 on the way to 150. If the field
  // corrected its text to 100 after the first digit, 150 could never be typed.
  panel->bar->Init(100, 5000, 100, hear);
  Tap(input->object);
  for (const char* digit : {"1", "5", "0"}) input->OnText(digit);
  EXPECT_EQ(panel->bar->GetValue(), 150) << "digit by digit, the first ones below the least";
  panel->bar->Init(0, 1000, 1000, hear);
  input->Select(false);
  EXPECT_EQ(slider->Value(), 1);
  // The drag goes far past the slider's left end, and the amount has to stop at the least one.
  Drag(slider->object, {-2000, 0});
  EXPECT_EQ(panel->bar->GetValue(), 0);

  // Each amount that the bar shows is the one it gives back, also where single precision ends.
  panel->bar->Init(1, 7, 1, hear);
  // Seven amounts lie on positions a sixth apart. A third has no exact float, so the way back has
  // to round: 1 + 6 * 0.3333 must give 3, where cutting off the fraction could give 2.
  for (int value = 1; value <= 7; ++value) {
    slider->onChange(slider, static_cast<float>(value - 1) / 6, true);
    EXPECT_EQ(panel->bar->GetValue(), value);
  }
  // Three thousand million is more than a signed 32-bit number holds, so the way from position to
  // amount has to be 64 bits wide throughout.
  panel->bar->Init(0, 3'000'000'000, 0, hear);
  slider->onChange(slider, 1, true);
  EXPECT_EQ(panel->bar->GetValue(), 3'000'000'000);

  // With equal bounds a position would be 0 divided by 0. The bar stands full if there is an
  // amount, as with 5, and empty if it is 0; with nothing to choose, the slider no longer takes
  // touches.
  panel->bar->Init(5, 5, 5, hear);
  EXPECT_EQ(slider->Value(), 1);
  EXPECT_FALSE(slider->Get<Collider>()->IsEnabled());
  panel->bar->Init(0, 0, 0, hear);
  EXPECT_EQ(slider->Value(), 0);
}

TEST_F(FrameWidgetTest, ALongLineShowsWhereThePlayerTypes) {
  // Runs once for a plain field and once for a password field, whose label doesn't simply show the
  // text.
  for (const char* kind : {"false", "true"}) {
    auto* panel = Show<FramePanel>(
        Concat("<FramePanel><TextField width='120' name='field' password='", kind, "'/></FramePanel>"));
    auto* input = Part(panel, "field")->Get<TextInput>();
    Look();
    Tap(input->object);
    input->OnText("A very long line and its end");
    size_t length = input->label->Text().size();
    // With the caret at the end, the label holds just a part of the text that is narrower than the
    // field.
    EXPECT_LT(input->label->Lines().PrintedSize().x, 120);
    EXPECT_EQ(input->label->FittedText().size(), length);  // nothing is cut at the end
    input->OnKey(Key::Home);
    // The part handed to the label depends on the caret: at the start of the line it has more
    // characters than at the end.
    EXPECT_GT(input->label->Text().size(), length);
    input->Select(false);
    // Cutting concerns the label alone. The field keeps the whole text, and Text returns it
    // unmasked for a password too.
    EXPECT_EQ(input->Text(), "A very long line and its end");
  }
}

TEST_F(FrameWidgetTest, AFieldOfSeveralLinesFollowsItsCaretAndTheFinger) {
  auto* panel = Show<FramePanel>(
      "<FramePanel><TextField width='300' height='120' name='field' multiline='true' label.align='topLeft'/>"
      "</FramePanel>");
  auto* input = Part(panel, "field")->Get<TextInput>();
  auto shown = [&] { return input->label->Text(); };
  Tap(input->object);
  // The ninth line gets no line break; with one, the caret would stand in an empty tenth line and
  // the three lines in view would be others.
  for (int line = 1; line <= 9; ++line) input->OnText(Concat("line ", line, line < 9 ? "\n" : ""));
  EXPECT_EQ(shown(), "line 7\nline 8\nline 9");
  // Drags far beyond the nine lines, so the view has to stop at the first one.
  Drag(input->object, {0, -2000});
  EXPECT_EQ(shown(), "line 1\nline 2\nline 3");
  // A tap puts the caret where the finger is.
  Tap(input->object);
  input->OnText("!");
  EXPECT_EQ(shown(), "line 1\nline 2!\nline 3");
  input->OnKey(Key::Down);
  input->OnKey(Key::Down);
  input->OnText("?");
  EXPECT_EQ(shown(), "line 2!\nline 3\nline 4?");
  input->OnKey(Key::End);
  // The addition wraps without any line break of its own. To keep the caret in sight, the field
  // has to count the lines as they are laid out, not the breaks in the text.
  input->OnText(" goes on and on, until it takes another line or two");
  EXPECT_EQ(input->label->FittedText(), shown()) << "nothing is cut off";
  EXPECT_TRUE(shown().ends_with("another line or two"));
}

TEST_F(FrameWidgetTest, AnEmojiIsOneCharacterOfAField) {
  auto* panel = Show<FramePanel>("<FramePanel><TextField width='300' name='field'/></FramePanel>");
  auto* input = Part(panel, "field")->Get<TextInput>();
  input->label->SetEmoji(&DefaultEmojiProvider::instance());
  // The first kind is a sprite tag in square brackets, taken from the provider so that it is one
  // that exists.
  const std::string face = Concat('[', DefaultEmojiProvider::instance().GetAllEmojis()[0], ']');
  // Each of these is a single picture made of several code points: four people with three joiners
  // between them, two regional letters, and a hand with a skin tone.
  const std::string family = "👨‍👩‍👧‍👦", flag = "🇩🇪", thumb = "👍🏽";
  input->Select(true);
  for (const std::string& emoji : {face, family, flag, thumb}) {
    // Steps over the emoji in both directions and deletes it. "a" plus emoji, Left, "b" gives "ab"
    // plus emoji; Right and Backspace then leave "ab". A key that moved or deleted by code point
    // or byte would leave a piece behind.
    input->OnText(Concat("a", emoji));
    input->OnKey(Key::Left);
    input->OnText("b");
    input->OnKey(Key::Right);
    input->OnKey(Key::Backspace);
    EXPECT_EQ(input->Text(), "ab") << emoji;
    input->SetText("");
  }
  // Four characters fit: the sprite tag, the letter, the family and the flag. The thumb is dropped
  // whole, and the rest of the same input is still accepted.
  input->characterLimit = 4;
  input->OnText(Concat(face, "a", family, flag, thumb));
  EXPECT_EQ(input->Text(), Concat(face, "a", family, flag));
  // A letter with a combining accent is two code points as well, yet here Backspace takes just the
  // last one, unlike with an emoji.
  input->SetText("e\u0301");
  input->OnKey(Key::Backspace);
  EXPECT_EQ(input->Text(), "e") << "of a letter the accent goes first";
}

TEST_F(FrameWidgetTest, TabsTellThePanelAndShowWhichIsChosen) {
  auto* panel =
      Show<FramePanel>("<FramePanel dock='fill'><TabScreen field='tabs' highest='0'/></FramePanel>");
  // A second panel from the same markup with another choice shows that the bars don't share their
  // state.
  auto* other =
      Show<FramePanel>("<FramePanel dock='fill'><TabScreen field='tabs' highest='0'/></FramePanel>");
  std::vector<int> chosen;
  auto choose = [&](int tab) { chosen.push_back(tab); };
  panel->tabs->InitTab("", "Bag", {{"All"}, {"Gifts"}, {"Gear"}}, 1, choose, nullptr);
  other->tabs->InitTab(
      "", "Shop", {{"All"}, {"Gifts"}, {"Gear"}}, 0, [](int) {}, nullptr);
  // Both panels fill the same area, so the second one is hidden before taps are meant for the
  // first.
  other->SetActive(false);
  Steps(30);
  Tap(panel->tabs->GetTabByIndex(2));
  Tap(panel->tabs->GetTabByIndex(2));
  // The tab chosen by InitTab is told as well, hence the 1. The second tap on the open tab tells
  // nothing.
  EXPECT_EQ(chosen, (std::vector<int>{1, 2}));
  auto isShown = [](FramePanel* of, int tab) {
    // Asks for the label's own switch, since the second panel is hidden and nothing in it would
    // count as active on the whole.
    return Part(of->tabs->GetTabByIndex(tab)->Get<BaseTabNewItem>(), "LabA")->IsActiveSelf();
  };
  EXPECT_FALSE(isShown(panel, 1));
  EXPECT_TRUE(isShown(panel, 2));
  EXPECT_TRUE(isShown(other, 0));
  int bar = Part(panel, "height_widget")->Get<Widget>()->Height();
  EXPECT_EQ(panel->tabs->GetTabByIndex(0)->Get<Widget>()->Height(), bar / 3);

  // Hidden and shown again, the same tab is chosen anew; here only once the bar has slid in.
  panel->SetActive(false);
  panel->SetActive(true);
  panel->tabs->PlayAniCompleteSetTab = true;
  panel->tabs->InitTab("", "Bag", {{"All"}, {"Gifts"}, {"Gear"}}, 2, choose, nullptr);
  EXPECT_EQ(chosen.size(), 2u);
  Steps(30);
  EXPECT_EQ(chosen.back(), 2);
}

TEST_F(FrameWidgetTest, BarsWithManyTabsScrollAndAllHaveBadges) {
  auto* panel = Show<FramePanel>(
      "<FramePanel dock='fill'><TabScreen field='tabs'><SimpleTabs field='simple' width='600'/></TabScreen>"
      "</FramePanel>");
  std::vector<BaseTabNewData> entries;
  for (int tab = 0; tab < 20; ++tab) entries.push_back({Concat("Tab ", tab)});
  int chosen = -1;
  auto choose = [&](int tab) { chosen = tab; };
  // Without the slide-in the bar stands in its place at once, and two frames are enough before
  // positions are compared.
  panel->tabs->PlayAni = false;
  panel->tabs->InitTab("", "Many", entries, 0, choose, nullptr);
  panel->simple->InitTab(entries, 0, choose);
  Steps(2);
  // Both kinds of bar run through the same steps by way of their common base class.
  for (TabBar* bar : {static_cast<TabBar*>(panel->tabs), static_cast<TabBar*>(panel->simple)}) {
    auto* view = bar->GetTabByIndex(0)->InParents<ScrollView>();
    auto isInSight = [&](int tab) { return view->View().IsVisible(*bar->GetTabByIndex(tab)->Get<Widget>()); };
    EXPECT_FALSE(isInSight(19));
    bar->SetTab(19);
    EXPECT_TRUE(isInSight(19));
    EXPECT_FALSE(isInSight(0));
    // Pulls the list back towards its first tab: the finger moves down on a vertical bar and to
    // the right on a horizontal one. The frames that follow let it come to rest, so that no tap
    // hits a moving list.
    Drag(bar->GetTabByIndex(19), view->movement == Movement::Vertical ? Vector2(0, -400) : Vector2(400, 0));
    Steps(100);
    // Goes back from the last tab to the last one that is in sight, and the tap then goes to the
    // tab before it.
    int tab = 19;
    while (!isInSight(tab)) --tab;
    Tap(bar->GetTabByIndex(tab - 1));
    EXPECT_EQ(chosen, tab - 1);
    // The badge shows at most 99, so 1234 becomes "99", and a count of 0 hides it. This holds
    // wherever tab 3 has been scrolled to.
    bar->ShowNumber(3, 1234);
    auto* badge = bar->GetTabByIndex(3)->Get<TabItem>()->redNumber;
    EXPECT_EQ(badge->object->InChildren<Label>(true)->Text(), "99");
    bar->ShowNumber(3, 0);
    EXPECT_FALSE(badge->object->IsActiveSelf());
  }
}

TEST_F(FrameWidgetTest, StepsGoRoundInAListAndInARange) {
  auto* panel = Show<FramePanel>("<FramePanel><StepLabel field='steps'/></FramePanel>");
  SceneObject *plus = Part(panel, "plus"), *minus = Part(panel, "minus");
  auto after = [&](SceneObject* button) {
    Tap(button);
    return panel->steps->Value();
  };
  // A range is given as least, greatest and current amount; with the flag set, 25 is followed by 1
  // and the other way round.
  panel->steps->Init(1, 25, 25, true, nullptr);
  EXPECT_EQ(after(plus), 1);
  EXPECT_EQ(after(minus), 25);
  // For a list the second argument is an index, not a value: 0 stands for 10, and one step back
  // goes round to 30.
  panel->steps->Init({10, 20, 30}, 0, true, nullptr);
  EXPECT_EQ(after(minus), 30);
  // Starts at 20 without going round. At 30 a further tap changes nothing, and the button shows
  // that by being unusable.
  panel->steps->Init({10, 20, 30}, 1, false, nullptr);
  EXPECT_EQ(after(plus), 30);
  EXPECT_EQ(after(plus), 30);
  EXPECT_FALSE(plus->Get<Button>()->IsUsable());
}

TEST_F(FrameWidgetTest, PageDotsShowTheOpenPage) {
  auto* panel = Show<FramePanel>("<FramePanel><PageDots field='dots'/></FramePanel>");
  // Pages count from one, so page 2 of 4 marks the second dot, and four dots have three lines
  // between them.
  panel->dots->Init(2, 4, 60);
  std::string shown;
  for (SceneObject* piece : Part(panel, "GridItem")->Children())
    shown += piece->Child("IsCur")->IsActive() ? 'x' : '.';
  EXPECT_EQ(shown, ".x..");
  EXPECT_EQ(Part(panel, "GridLine")->ChildCount(), 3);
  EXPECT_EQ(Part(panel, "GridLine")->Child(0)->Get<Widget>()->Width(), 42);
}

TEST_F(FrameWidgetTest, AClickAreaTakesOneTapAtATime) {
  auto* panel = Show<FramePanel>(
      "<FramePanel><Widget name='area' width='100' height='100' also='UIButtonClick' "
      "click='Tapped'/></FramePanel>");
  SceneObject* area = Part(panel, "area");
  Tap(area);
  Steps(1, 0.2f);
  Tap(area);
  Steps(1, 0.1f);
  Tap(area);
  // Three taps count as two: the one after a pause of 0.2 seconds is taken, the one that follows
  // after 0.1 seconds comes too soon.
  EXPECT_EQ(panel->taps, 2);
}

TEST_F(FrameWidgetTest, TimesCountDownAndUp) {
  auto* label = Show<Label>("<Label also='TimeCompent'/>");
  auto* time = label->Get<TimeCompent>();
  time->SecUpdate();
  EXPECT_EQ(label->Text(), "00:00:00");
  // The device clock and the server time are both set to 1000, so that time passes only where the
  // test advances it and the texts can be compared to the second.
  Clock::Freeze(1000);
  TimeUtils::SetServerTime(1000);
  auto pass = [](int seconds) {
    Clock::Advance(std::chrono::seconds(seconds));
    Steps(1);
  };
  // Starts with 59 seconds already gone and counts up: two more make 61, shown as 01:01.
  time->InitStartTime(59, true, "For");
  EXPECT_EQ(label->Text(), "For 00:59");
  pass(2);
  EXPECT_EQ(label->Text(), "For 01:01");
  int ends = 0;
  time->onOver.Add(time, [&] { ++ends; });
  time->InitEndTime(TimeUtils::GetCurrentTimeSec() + 90, "Ends in");
  EXPECT_EQ(label->Text(), "Ends in 01:30");
  // Another tab is shown for a while.
  label->SetActive(false);
  // A minute passes while the label is hidden. The text is right as soon as it is shown again,
  // without another frame, so it must come from the end time and not from counting updates.
  pass(60);
  label->SetActive(true);
  EXPECT_EQ(label->Text(), "Ends in 00:30");
  pass(29);
  EXPECT_EQ(ends, 0);
  // Goes two seconds past the end, to show that the end is told once and not again with each later
  // second.
  for (int second = 0; second < 3; ++second) pass(1);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(label->Text(), "Ends in 00:00") << "it doesn't count on";
  // The clock is shared by the whole process, and a frozen one would reach into the tests that
  // follow.
  Clock::Unfreeze();
}

TEST_F(FrameWidgetTest, CoordinatesBecomeMapLinksThatCanBeFollowed) {
  auto* label = Show<Label>("<Label/>");
  Utils::ConvertCoord(label, "Meet me");
  EXPECT_EQ(label->Text(), "Meet me[-]");
  Utils::ConvertCoord(label, "12:345");
  // The coordinates turn into a link that carries x and y and is underlined and coloured, while
  // the text to be read stays 12:345.
  EXPECT_NE(label->Text().find("*12*345][u][00519d]12:345[-][/u][/url]"), std::string::npos);
  std::vector<int> seen;
  // Records the target instead of moving a map. A link without a kingdom is noted as 0.
  Utils::focusWorldPoint = [&](int x, int y, std::optional<int> kingdom) {
    seen = {x, y, kingdom.value_or(0)};
  };
  // OpenUrl is given just the label and finds the link under the current touch, so the finger
  // stays down for all the cases below.
  Input::FingerDown(0, UIManager::instance().Camera_2D().WorldToScreen(label->object->Position()));
  Steps(1);
  EXPECT_TRUE(Utils::OpenUrl(label));
  EXPECT_EQ(seen, (std::vector<int>{12, 345, 0}));
  label->SetText("[url=Vornish_bookmark*7*8*9*$]a place[/url]");
  EXPECT_TRUE(Utils::OpenUrl(label));
  // The link names the kingdom first, then x and y: 7*8*9 leads to x 8, y 9 in kingdom 7.
  EXPECT_EQ(seen, (std::vector<int>{8, 9, 7}));
  // One link has too few parts and a letter for a number, one has a foreign prefix, and one text
  // has no link at all.
  for (const char* bad :
       {"[url=Vornish_bookmark*7*x]a place[/url]", "[url=elsewhere]a place[/url]", "a place"}) {
    label->SetText(bad);
    EXPECT_FALSE(Utils::OpenUrl(label)) << bad;
  }
  // The callback and the finger both outlive the test, and the callback refers to a local
  // variable, so both are taken back here.
  Utils::focusWorldPoint = nullptr;
  Input::FingerUp(0, {});
}

TEST_F(FrameWidgetTest, EmojiAreFoundWhereTheyStand) {
  EmojiSource& all = DefaultEmojiProvider::instance();
  std::string text = "hi[#065][#001][#066][#01][";
  EXPECT_EQ(all.MatchEmoji(text, 2).sprite, "#065");
  EXPECT_EQ(all.MatchEmoji(text, 8).length, 6u);
  // These places are a plain letter, the inside of a tag, a number without a sprite, a tag with
  // two digits instead of three, and a bracket that ends the text.
  for (size_t none : {0, 3, 14, 20, 25}) EXPECT_EQ(all.MatchEmoji(text, none).length, 0u) << none;
  // The filter asks the full source first and keeps a match if the function returns true, so #001
  // is now treated as no emoji.
  FilterEmojiProvider some(
      all, [](std::string_view, const EmojiSource::Match& emoji) { return emoji.sprite != "#001"; });
  EXPECT_EQ(some.MatchEmoji(text, 8).length, 0u);
  EXPECT_EQ(some.MatchEmoji(text, 2).length, 6u);
}

TEST_F(FrameWidgetTest, PlayersWriteEmojiButNoTags) {
  for (const char* text : {"[ff0000]a", "a[-]", "[u]a", "[url=map*1*2]a[/url]", "[#[ff0000]a", "[#001][u]",
                           "[", "[ff0000]דוד"}) {
    TextLayout shown, plain;
    for (TextLayout* layout : {&shown, &plain}) {
      layout->SetEmoji(&DefaultEmojiProvider::instance());
      // The added "-]" would complete an open bracket at the end of a player's text to the tag
      // "[-]". AsWritten has to prevent that too, not just tags that are complete in themselves.
      layout->SetText(Concat(AsWritten(text), "-]"));
    }
    // The second layout reads no tags at all and serves as the measure: equal widths mean that no
    // character was swallowed as a tag.
    plain.SetStyle({.markup = false});
    EXPECT_EQ(shown.Width(), plain.Width()) << text;
    EXPECT_EQ(shown.Emojis().size(), Concat(text).starts_with("[#001]") ? 1u : 0u) << text;
  }
}

TEST_F(FrameWidgetTest, LongTextsFillTheirPageAndScroll) {
  auto* page = Show<Widget>("<Widget width='400' height='200'><LongText name='rules'/></Widget>");
  auto* text = page->object->InChildren<Label>();
  std::string rules;
  for (int i = 0; i < 30; ++i) rules += "Whoever holds the throne for eight hours is king. ";
  text->SetText(rules);
  Steps(1);
  // The text keeps the width of its page and grows in height alone, to more than twice the page,
  // so the drag has something to move.
  EXPECT_EQ(text->Width(), 400);
  EXPECT_GT(text->Height(), 400);
  const float top = text->object->Position().y;
  Drag(Part(page, "rules"), {0, 100});
  EXPECT_GT(text->object->Position().y, top);
}

TEST_F(FrameWidgetTest, SmallHelpers) {
  EXPECT_EQ(UiUtils::AddBrackets("AB", "Bob"), "[AB]Bob");
  EXPECT_EQ(UiUtils::AddBrackets("", "Bob"), "Bob");
  // A link that was closed again is passed over, and the one still open at the end of the text
  // counts.
  EXPECT_EQ(UiUtils::GetUrlFromText("[url=a]x[/url] [url=abc*1*2][u]here"), "abc*1*2");
  // The last tag has no closing bracket. The result is then empty and doesn't fall back to the
  // link before it.
  EXPECT_EQ(UiUtils::GetUrlFromText("[url=a]x[url=abc"), std::nullopt);
  // The longer a button is held, the faster it repeats: 4 more presses between 0.86 and 2 seconds,
  // but 99 more in the ten seconds after that.
  for (auto [seconds, count] : {std::pair{0.45f, 1}, {0.86f, 3}, {2.0f, 7}, {11.95f, 106}}) {
    EXPECT_EQ(UiUtils::GetPressCount(seconds), count) << seconds;
  }
}

TEST_F(FrameWidgetTest, EdgesFollowTheScreen) {
  struct Case {
    const char* edges;
    float width, center;
  };
  float screen = static_cast<float>(UiUtils::screenWidth());
  // On a screen 1000 wide, the second case reaches from -400 to the middle, 400 wide, and the
  // third from 440 to 490, so 50 wide around 465.
  for (const Case& c :
       {Case{"LeftAdd='20' RightAdd='-20'", screen - 40, 0},
        Case{"RightTarget='center' LeftAdd='100'", screen / 2 - 100, (100 - screen / 2) / 2 + 25},
        Case{"LeftTarget='rightScreen' LeftAdd='-60' RightAdd='-10'", 50, screen / 2 - 35}}) {
    auto* outer = Show<Widget>(
        Concat("<Widget dock='fill'><Widget name='fit' also='FitWidget' ", c.edges, "/></Widget>"));
    auto* fitted = outer->object->Child(0)->Get<Widget>();
    EXPECT_NEAR(fitted->Width(), c.width, 1) << c.edges;
    EXPECT_NEAR(fitted->object->LocalPosition().x, c.center, 26) << c.edges;
  }
}

}  // namespace
