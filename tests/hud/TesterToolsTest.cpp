// The log console and the command panel: who gets them, and what they do.
#include "engine/input/RawInput.h"
#include "features/hero/UserGeneral.h"
#include "hud/tools/CMDPanel.h"
#include "hud/tools/ConsolePanel.h"
#include "hud/tools/DeveloperTests.h"
#include "hud/tools/GmAccess.h"
#include "hud/tools/VornConsole.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "standin/HttpServer.h"
#include "tests/city/PlayedCity.h"
#include "tests/ui/UiFixture.h"

namespace {

struct Finger : UiFixture {
  using UiFixture::Tap;
};

// Each test starts from a fresh set of layouts read from the source folder. The console app id is
// global, so its first value is stored before the constructor body runs and put back in the
// destructor.
class TesterToolsTest : public PlayedCityTest {
 protected:
  TesterToolsTest() {
    Layout::ForgetAll();
    Layout::ReadFrom(Folders::Source() + "/src");
    Start<UserGeneral>();
  }
  ~TesterToolsTest() override { NuvraSettings::vornAppId = appId; }
  // Log lines, logins and key changes show their effect only once frames have run, so the checks
  // below wait three steps of 0.1 s.
  void Frames(int count = 3) {
    for (int i = 0; i < count; ++i) FrameLoop::Step(0.1f);
  }

  const std::string appId = NuvraSettings::vornAppId;
  UIManager& ui = UIManager::instance();
};

TEST_F(TesterToolsTest, OnlyTestersHaveTheConsole) {
  auto* config = SceneObject::Create("Console")->Add<VornConsoleConfig>();
  config->maxLogs = 1000;
  Frames();
  auto marked = [&](int flag) {
    pb::LoginResponseMsg reply = server.WithPlayer([](Player& player) { return player.state; });
    reply.mutable_profile()->set_nationalflag(flag);
    Login(reply);
    Frames();
    return ui.Opening(UIConst::vornConsoleButton);
  };
  Dispatcher::Send(MsgDef::MSG_ASSET_INITSUCCESS);
  // The order matters: without the flag there must be no console data yet. The flagged login
  // creates it, and the assertion guards the dereference below.
  EXPECT_FALSE(marked(0));
  EXPECT_FALSE(VornConsoleData::instance());
  ASSERT_TRUE(marked(1));

  VornConsoleData& data = *VornConsoleData::instance();
  auto repeats = [&](std::string_view text) {
    auto found = std::ranges::find(data.collapseLogs, text, &ConsoleLine::message);
    return found == data.collapseLogs.end() ? 0 : found->num;
  };
  for (int i = 0; i < 3; ++i) Log::Warning("again");
  Frames();
  EXPECT_EQ(std::ranges::count(data.logs, "again", &ConsoleLine::message), 3);
  EXPECT_EQ(repeats("again"), 3);
  for (int i = 0; i < 1001; ++i) Log::Warning("line ", i);
  Frames();
  EXPECT_EQ(data.collapseLogs.size(), 1000u);
  EXPECT_EQ(repeats("again") + repeats("line 0"), 0);
  Log::Warning("line 1000");
  Frames();
  EXPECT_EQ(repeats("line 1000"), 2) << "counted after others were dropped";
  config->object->DestroyNow();
}

TEST_F(TesterToolsTest, CommandsTravelWhole) {
  std::map<std::string, std::string> asked;
  HttpServer commands("command port", {{"/api", [&](const HttpServer::Request& request) {
                                          asked = {request.query.begin(), request.query.end()};
                                          return HttpServer::Reply{.body = R"({"code":0,"result":"done"})"};
                                        }}});
  commands.Start();
  CMDPanel::port = commands.Port();
  GmAccess::password = "first";
  GmAccess::otherPassword = "second";
  NuvraSettings::vornAppId = "marchland-trunk";
  ui.OpenUI(UIConst::cmdPanel);
  Frames();
  BaseUI* panel = ui.GetUI(UIConst::cmdPanel);
  ASSERT_TRUE(panel);
  auto history = [&] {
    std::vector<std::string> lines;
    for (CMDItem* item : panel->object->AllInChildren<CMDItem>()) {
      lines.push_back(item->object->InChildren<Label>()->Text());
    }
    return lines;
  };
  for (const char* server : {"", "127.0.0.1"}) {
    GmAccess::otherServer = server;
    // Every command adds two items to the panel, one for what was sent and one for the answer.
    const size_t before = history().size();
    // An ampersand, an equals sign, a space and a character beyond ASCII would each be cut or
    // altered in a query that isn't escaped.
    MsgDef::MSG_CMD_SEND.Send("say a&b=c 金");
    ASSERT_TRUE(StepUntil([&] { return history().size() == before + 2; }));
    EXPECT_EQ(asked["command"], "say a&b=c 金");
    // An empty other server goes with the first password, a named one with the second.
    EXPECT_EQ(asked["_pass"], *server ? "second" : "first");
  }
  EXPECT_TRUE(history()[0].ends_with("==>>done"));
  EXPECT_TRUE(history()[1].starts_with("say a&b=c 金==>>"));
}

TEST_F(TesterToolsTest, AKeyOrAShakeOpensTheWindowOfAScene) {
  auto* console = Layout::Create("VornConsole", ui._2DParent())->Get<VornConsole>();
  Frames();
  EXPECT_FALSE(console->IsVisible());
  RawInput::Pretend('`', true);
  Frames();
  EXPECT_TRUE(console->IsVisible());
  // The key is let go before it is pressed again, as it is the new press that closes the window.
  RawInput::Pretend('`', false);
  Log::Warning("seen");
  Frames();
  EXPECT_EQ(std::ranges::count(console->Lines(), "seen", &ConsoleLine::message), 1);
  Frames();
  RawInput::Pretend('`', true);
  Frames();
  EXPECT_FALSE(console->IsVisible());
  RawInput::Pretend('`', false);
  RawInput::Pretend(Vector3{0, 2, 0});
  Frames();
  EXPECT_TRUE(console->IsVisible());
  // The pretended input is global, so the shake is ended before the next test.
  RawInput::Pretend(Vector3{});
  console->object->DestroyNow();
}

TEST(DeveloperTestsTest, BlocksAndDirectionsAreNumbered) {
  EXPECT_EQ(TestGame::GetBlockNo(-1, 0), 990100);
  EXPECT_EQ(TestGame::GetBlockNo(239, 240), 1000101);
  EXPECT_EQ(TestGame::GetMapIndex(990100).x, -1);
  EXPECT_EQ(TestGame::GetMapIndex(990100).y, 0);
  // Opposite directions lie four numbers apart.
  EXPECT_EQ(TestGame::Rotate({0, 0, 1}), 1);
  EXPECT_EQ(TestGame::Rotate({0, 0, -1}), 5);
  G::Clear();
  G::Add(std::make_shared<int>(10));
  G::Add(std::make_shared<int>(9));
  // The first object of a type stays when another is added, and a type that was never added gives
  // null.
  EXPECT_EQ(*G::Get<int>(), 10);
  EXPECT_EQ(G::Get<float>(), nullptr);
}

}  // namespace
