// Every panel that has a layout opens on a wide screen, shows each of its tabs with texts that can be read
// whole (TextFaults.h), and goes without a trace.
// What it needs for that stands in PanelSamples.h. A panel has a test of its own, by its name, as soon as its
// layout exists.
//
// To look at them all: PANEL_PICTURES=FOLDER PANEL_SIZE=1334x750 ./test -R AllPanels saves a picture of each,
// in Chinese with PANEL_LANGUAGE=CN.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>

#include "data/bundles/Assets.h"
#include "engine/device/Display.h"
#include "engine/drawing/Canvas.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/theme/Sprites.h"
#include "engine/values/Log.h"
#include "engine/widgets/Button.h"
#include "features/bank/BankSecondPanel.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "tests/data/TableFixture.h"
#include "tests/engine/BlankRenderer.h"
#include "tests/ui/PanelSamples.h"
#include "tests/ui/TextFaults.h"
#include "ui/UIManager.h"
#include "ui/widgets/TabBars.h"

namespace {

// Opens and closes each panel that has a layout, as one test per panel, and gathers what is wrong
// with it on the way. SetUp() prepares the screen, tables and language, partly from environment
// variables. OpenAndClose() then moves the panel on frame by frame, while its helpers add to
// errors, dead, small and texts instead of failing at once. The test goes through this twice,
// compares the number of scene objects after each round, and reports the gathered faults last.
int ObjectsInScene() {
  int count = 0;
  for (SceneObject* root : SceneObject::Roots()) root->Walk(true, [&](const SceneObject&) { ++count; });
  return count;
}

const PanelSample plan{BankPlan{.id = 1320001}};

// Matches the file stems of the layouts with the uIName of the known panels. A layout whose stem
// is no panel's name, such as that of a widget, yields no test.
std::vector<std::string> PanelsWithLayouts() {
  std::set<std::string> layouts;
  for (const auto& file : std::filesystem::recursive_directory_iterator(Folders::Source() + "/src")) {
    if (file.path().extension() == ".xml") layouts.insert(file.path().stem());
  }
  std::vector<std::string> panels;
  for (UIDataInfo* info : UIConst::All()) {
    // The developers' login is a part of the first scene.
    if (info != &UIConst::loginPanel && layouts.count(info->uIName)) panels.push_back(info->uIName);
  }
  return panels;
}

// The pictures that the game takes from its bundles.
void AddPictures() {
  auto atlas = std::make_shared<Atlas>("pictures");
  for (const std::string& folder :
       {Folders::Source() + "/content/pictures", Folders::Build() + "/content/pictures/files"}) {
    // Both folders must exist, since the iterator throws on a missing one.
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
      std::string kind = file.path().extension(), name = file.path().stem();
      if (kind != ".png" && kind != ".jpg") continue;
      std::ifstream stream(file.path(), std::ios::binary);
      std::string bytes(std::istreambuf_iterator<char>(stream), {});
      // A picture goes by its file name without folder or ending; what doesn't give a sprite is
      // left out.
      if (auto sprite = AssetAs<Sprite>(ReadPicture(bytes, name))) atlas->Add(*sprite);
    }
  }
  SpriteLibrary::Add(atlas);
}

class AllPanelsTest : public testing::TestWithParam<std::string> {
 protected:
  void SetUp() override {
    // Pictures need a renderer that paints, so the blank one is used only when none are asked for.
    if (!pictures) Renderer::Use(std::make_unique<BlankRenderer>());
    // What can't be read keeps its default: "1334" alone sets wide and leaves high at 1080.
    if (const char* size = std::getenv("PANEL_SIZE")) std::sscanf(size, "%dx%d", &wide, &high);
    Display::Resize(wide, high);
    if (pictures) AddPictures();
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadGameTables();
    // The place in this list is cast to LanguageType, so the order must follow that enum: "DE"
    // stands at 3 and becomes LanguageType 3. A language put in the middle would shift those
    // behind it.
    static constexpr std::string_view kLanguages[] = {"", "CN", "EN", "DE", "FR", "RU", "JA", "KO", "TW"};
    const auto* chosen = std::ranges::find(kLanguages, language ? language : "EN");
    ASSERT_NE(chosen, std::end(kLanguages)) << "there is no such PANEL_LANGUAGE";
    UseLanguage(static_cast<LanguageType>(chosen - kLanguages));
    ui.CreateBaseUI();
    subscription = Log::Subscribe([this](auto& text, auto&, Log::Level level) {
      if (level == Log::Level::Error) errors += Concat("\n  ", text);
    });
  }
  // The callback holds a pointer to this fixture, which is destroyed after the test; a later error
  // would otherwise be written into freed memory.
  void TearDown() override { Log::Unsubscribe(subscription); }

  // Each frame counts as a tenth of a second, so 30 of them make 3 seconds of game time.
  void Frames(int count) {
    for (int i = 0; i < count; ++i) FrameLoop::Step(0.1f);
  }
  void OpenAndClose(UIDataInfo& info) {
    const PanelSample::Opening sample = PanelSample::Of(info);
    ui.OpenUI(info, sample.Parameters());
    Frames(3);
    // A sample can declare that its panel doesn't come up; then it is a fault if it does.
    EXPECT_EQ(ui.GetUI(info) == nullptr, sample.isAbsent) << "see PanelSamples.h";
    if (BaseUI* panel = ui.GetUI(info)) {
      if (!info.backPNGName.empty()) {
        // The layout is 750 units high, so at 2400x1080 the width must reach 750 * 2400 / 1080 =
        // 1666.7, less one unit for rounding.
        EXPECT_GE(panel->Get<Widget>()->Width(),
                  750.0f * static_cast<float>(wide) / static_cast<float>(high) - 1)
            << "its background doesn't fill the screen";
      }
      ReadTexts(panel);
      SavePicture(info.uIName);
      OpenTabs(*panel);
      for (Collider* tapped : panel->object->AllInChildren<Collider>()) {
        constexpr float kThumb = 44;
        if (tapped->onClick.IsEmpty() || !tapped->object->IsActive()) continue;
        // The shorter side decides: an area of 200 by 40 is reported. Areas that are inactive or
        // have no click handler were passed over above.
        if (std::min(tapped->Size().x, tapped->Size().y) < kThumb)
          small += Concat("\n  ", PathOf(*tapped->object));
      }
      // This runs after the tabs were opened, so it sees the buttons in the state that the last
      // tab left. One that can't be used may lack a handler.
      for (Button* button : panel->object->AllInChildren<Button>()) {
        if (button->onClick.IsEmpty() && button->IsUsable()) dead += Concat("\n  ", PathOf(*button->object));
      }
    }
    UIDataInfo::clearMemory = true;  // closing destroys it; what came up meanwhile may have asked otherwise
    ui.CloseUI(info);
    // Messages that the panel caused are shown in a panel of their own, which would otherwise
    // count as left behind.
    ui.CloseUI(UIConst::uiLogPanel);
    Frames(30);
  }
  // Changing a tab can destroy the panel or the bar, so both are held by Ref and tested again
  // before each step. The inner loop ends at the first index without a tab.
  void OpenTabs(BaseUI& panel) {
    Ref<BaseUI> open = &panel;
    for (Ref<TabBar> bar : panel.object->AllInChildren<TabBar>()) {
      for (int tab = 0; open && bar && bar->GetTabByIndex(tab); ++tab) {
        bar->SetTab(tab);
        Frames(1);
        ReadTexts(open);
        if (open) SavePicture(Concat(open->info->uIName, "-", bar->Name(), tab));
      }
    }
  }

  void ReadTexts(const Ref<BaseUI>& panel) {
    Frames(10);  // what moves arrives
    // The set keeps one entry for a text that is found on several tabs or in both rounds.
    if (panel) texts.merge(TextFaults(*panel->object));
  }

  void SavePicture(const std::string& name) {
    if (!pictures) return;
    Frames(10);
    std::filesystem::create_directories(pictures);
    Canvas::Main().SavePicture(Concat(pictures, "/", name, ".png"));
  }

  int wide = 2400, high = 1080;
  const char* pictures = std::getenv("PANEL_PICTURES");
  const char* language = std::getenv("PANEL_LANGUAGE");
  UIManager& ui = UIManager::instance();
  // Climbs to the root first, so the path reads from there down, as in "root/window/button".
  static std::string PathOf(const SceneObject& object) {
    return object.Parent() ? Concat(PathOf(*object.Parent()), "/", object.Name()) : object.Name();
  }
  std::string errors, dead, small;
  std::set<std::string> texts;  // that can't be read whole
  int subscription = 0;
};

TEST_P(AllPanelsTest, OpensAndClosesWithoutATrace) {
  // The name was taken from UIConst::All() in PanelsWithLayouts(), so the search finds it. One
  // star is for the iterator, the other for the pointer it yields.
  UIDataInfo& info = **std::ranges::find(UIConst::All(), GetParam(), &UIDataInfo::uIName);
  OpenAndClose(info);  // what it shares with others comes up now
  int before = ObjectsInScene();
  OpenAndClose(info);
  // Fewer objects than before are allowed; only growth from one round to the next is a leak.
  EXPECT_LE(ObjectsInScene(), before) << "something stays behind";
  EXPECT_EQ(ui.GetUI(info), nullptr);
  EXPECT_EQ(errors, "");
  EXPECT_EQ(dead, "") << "these buttons do nothing";
  EXPECT_EQ(small, "") << "these are too small for a thumb";
  for (const std::string& text : texts) ADD_FAILURE() << text;
}

// The list is made while tests are registered, before any SetUp(), so it can't rely on loaded
// tables. The panel's name becomes part of the test's name and must be unique there, made of
// letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Panels, AllPanelsTest, testing::ValuesIn(PanelsWithLayouts()),
                         [](const auto& panel) { return panel.param; });

}  // namespace
