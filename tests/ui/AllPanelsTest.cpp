// Every panel that has a layout opens without arguments, lives for some frames and goes without a trace.
// Panels are covered as soon as their layout exists.
#include <gtest/gtest.h>

#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/values/Log.h"
#include "tests/data/TableFixture.h"
#include "ui/UIManager.h"
#include "standin/Folders.h"

namespace {

int ObjectsInScene() {
  int count = 0;
  for (SceneObject* root : SceneObject::Roots()) root->Walk(true, [&](const SceneObject&) { ++count; });
  return count;
}

class AllPanelsTest : public testing::Test {
 protected:
  void SetUp() override {
    Layout::ReadFrom(Folders::Source() + "/src");
    ConfigLoader::source = ConfigLoader::FromFolder(Folders::Tables());
    ConfigLoader::instance().LoadAllConfig();
    ConfigLoader::instance().LoadConfigList();
    UseLanguage(LanguageType::EN);
    ui.CreateBaseUI();
    subscription = Log::Subscribe([this](auto& text, auto&, Log::Level level) {
      if (level == Log::Level::Error) errors += Concat("\n  ", text);
    });
  }
  void TearDown() override { Log::Unsubscribe(subscription); }

  void Frames(int count) {
    for (int i = 0; i < count; ++i) FrameLoop::Step(0.1f);
  }
  void OpenAndClose(UIDataInfo& info) {
    UIDataInfo::clearMemory = true;  // closing destroys it
    // The list of buildings is opened on a tab and a building.
    ui.OpenUI(info, &info == &UIConst::buildingListPanel ? Args{1, 0} : Args());
    Frames(3);
    if (BaseUI* panel = ui.GetUI(info); panel && !info.backPNGName.empty()) {
      EXPECT_GE(panel->Get<Widget>()->Width(), UiRoot::kDesignWidth)
          << "its background doesn't fill the screen";
    }
    ui.CloseUI(info);
    ui.CloseUI(UIConst::uiLogPanel);
    Frames(30);
  }

  UIManager& ui = UIManager::instance();
  std::string errors;
  int subscription = 0;
};

TEST_F(AllPanelsTest, OpenAndCloseWithoutATrace) {
  int tried = 0;
  for (UIDataInfo* info : UIConst::All()) {
    // The developers' login is a part of the first scene.
    if (info == &UIConst::loginPanel || !Layout::Has(info->uIName)) continue;
    SCOPED_TRACE(info->uIName);
    ++tried;
    errors.clear();
    OpenAndClose(*info);  // what it shares with others comes up now
    int before = ObjectsInScene();
    OpenAndClose(*info);
    EXPECT_EQ(ObjectsInScene(), before) << "something stays behind";
    EXPECT_EQ(ui.GetUI(*info), nullptr);
    EXPECT_EQ(errors, "");
  }
  EXPECT_GT(tried, 20);
}

}  // namespace
