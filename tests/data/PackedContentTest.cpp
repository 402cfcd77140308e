// The game's own content, as the build packs it, goes from the bundle server to the screen.
#include "data/bundles/PictureSheets.h"
#include "data/tables/BuildingTables.h"
#include "engine/drawing/PackedPictures.h"
#include "engine/input/Input.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "net/GameSocketClient.h"
#include "proto/LoginMsg.pb.h"
#include "scripts/LuaManager.h"
#include "standin/Folders.h"
#include "standin/GameServer.h"
#include "tests/data/BundleFixture.h"
#include "tests/data/TableFixture.h"
#include "ui/UIManager.h"
#include "world/terrain/MapPicture.h"

namespace {

// Serves the packed bundles, updates from them and loads the tables, so each test starts with its
// configuration complete. A constructor can't use the ASSERT macros, so a failed update is
// reported here but the test still goes on.
struct PackedContentTest : BundleFixture {
  PackedContentTest() : BundleFixture(Folders::Bundles()) {
    EXPECT_EQ(Update(), "msg_bundle_initsuccess");
    ConfigLoader::instance().LoadAllConfig();
    ConfigLoader::instance().LoadConfigList();
    // Loading goes on over several passes of the loop, and a test that started earlier could find
    // tables missing.
    RunUntil([] { return ConfigLoader::instance().IsConfigLoadComplete(); });
  }
};

}  // namespace

TEST_F(PackedContentTest, AllTablesLoadAndTextsComeInEachLanguage) {
  for (const TableType* type : TableList::Loaded()) {
    EXPECT_TRUE(ConfigLoader::instance().Get(type->name)) << type->name;
  }
  UseLanguage(LanguageType::EN);
  EXPECT_EQ(Language::GetLang("gamesetting_help"), "Help");
  // The same key gives the other text right after the switch, with no reload by the test.
  UseLanguage(LanguageType::CN);
  EXPECT_EQ(Language::GetLang("gamesetting_help"), "帮助");
}

// The game looks for them by these names, and without a packed one it draws.
TEST_F(PackedContentTest, PicturesOfTheMapAreAsTheGameWouldDrawThem) {
  // The packed name holds the model, the scale times 10,000 and the degrees: 1.2 becomes 12000 and
  // 0.0125 becomes 125.
  const struct {
    const char* model;
    float scale, degrees;
    const char* packed;
  } kPictures[] = {{"tree_3", 1.2f, 0, "map tree_3 12000 0 0"},  // with a shadow
                   {"stroller_2_3", 1, 90, "map stroller_2_3 10000 90 0"},
                   {"monster_1", 0.0125f, 15, "map monster_1 125 15 0"}};
  // These must be made before the sheets are loaded. Afterwards a packed picture could be used in
  // place of a drawn one, and the test would compare it with itself.
  std::vector<std::shared_ptr<const MapPicture>> drawn;
  for (const auto& picture : kPictures)
    drawn.push_back(MapPicture::Of(picture.model, picture.scale, picture.degrees));
  PictureSheets::Load();
  RunUntil([] { return !PackedPictures::isComing; });
  for (size_t i = 0; i < drawn.size(); ++i) {
    // Ends the test when the picture is missing, as its texture is read right below.
    ASSERT_TRUE(PackedPictures::Has(kPictures[i].packed)) << kPictures[i].packed;
    const PackedPicture packed = PackedPictures::Of(kPictures[i].packed, {});
    EXPECT_EQ(packed.texture->Width(), drawn[i]->texture->Width());
    const std::vector<uint32_t> pixels = packed.texture->Pixels(), wanted = drawn[i]->texture->Pixels();
    // The loop below uses one index for both lists, so their sizes have to agree first.
    ASSERT_EQ(pixels.size(), wanted.size());
    size_t others = 0;  // the colours of nearly clear pixels are rounded once more
    for (size_t at = 0; at < pixels.size(); ++at) others += pixels[at] != wanted[at];
    // About one pixel in 500 may differ: with 65,536 pixels the limit is 132, so 131 pass. Below
    // 500 pixels the limit is 1 and no difference is allowed.
    EXPECT_LT(others, 1 + pixels.size() / 500) << kPictures[i].packed;
    EXPECT_EQ(packed.low, drawn[i]->low);
    EXPECT_EQ(packed.high, drawn[i]->high);
  }
}

TEST_F(PackedContentTest, ScriptsReadRowsOfTables) {
  auto eval = [](const std::string& text) { return LuaManager::Env().Run("return " + text, "test")[0]; };
  auto& buildings = ConfigLoader::Get<ConfBuilding>().dict;
  // The packed table must hold a building with a cost, since both the row and its first cost are
  // read at once.
  auto row =
      std::find_if(buildings.begin(), buildings.end(), [](auto& item) { return !item.CostResource.empty(); });
  auto [resource, amount] = *row->CostResource.begin();
  // For a row with Id 12 the script text is ConfigLoader.Get('ConfBuilding', 12), to which the
  // checks append a field.
  std::string building = Concat("ConfigLoader.Get('ConfBuilding', ", row->Id, ")");
  EXPECT_EQ(eval(building + ".Model").ToText(), row->Model);
  EXPECT_EQ(eval(Concat(building, ".CostResource[", resource, "]")).ToInt(), amount);
  EXPECT_EQ(eval("ConfigLoader.Get('ConfLanguage', 'gamesetting_help').EN").ToText(), "Help");
  // A missing row and a missing table both give nil and no error. Lua evaluates the right side
  // only when the left one is nil or false, so this one result covers both.
  EXPECT_TRUE(eval("ConfigLoader.Get('ConfBuilding', 5) or ConfigLoader.Get('None', 5)").IsNone());
}

TEST_F(PackedContentTest, ScriptsOpenAPanelThatTalksToTheServer) {
  UseLanguage(LanguageType::EN);
  UIManager::instance().CreateBaseUI();
  // Collects from before the scripts load, so that errors while loading are counted at the end as
  // well.
  LogLines log;
  LuaManager::instance().LoadLua();

  GameServer game;
  game.Start();
  // Set before Connect, so that the login request already carries this id.
  GameSocketClient::hooks.describePlayer = [](pb::LoginReq& request) { request.set_uuid("player"); };
  GameSocketClient& client = GameSocketClient::instance();
  client.connectLogin = true;
  // The condition never holds, so the loop simply runs up to its limit. The wait after closing the
  // panel works the same way.
  RunUntil([] { return false; }, 1);
  client.Connect("127.0.0.1", game.Port(), "account", 1);
  // The panel shows text that comes from the server, so the login has to reach the server before
  // it is opened.
  RunUntil([&] { return game.Seen().size() > 0; });

  LuaManager::Call("GameSettingPanel_Community");
  BaseUI* panel = UIManager::instance().GetUI("HelpPanel");
  ASSERT_TRUE(panel);
  // Finds an object below the panel by name. The walk doesn't stop at a match, so the last of
  // several wins, and an unknown name gives null. Walk hands out const objects, hence the cast.
  auto part = [&](const char* name) {
    SceneObject* found = nullptr;
    panel->object->Walk(true, [&](const SceneObject& below) {
      if (below.Name() == name) found = const_cast<SceneObject*>(&below);
    });
    return found;
  };
  auto text = [&](const char* name) { return part(name)->Get<Label>()->Text(); };
  EXPECT_EQ(text("answer"), Language::GetLang("help_community_text"));
  // The help text is there at once, but the towns stay empty until the server has answered.
  RunUntil([&] { return !text("towns").empty(); });
  EXPECT_TRUE(text("towns").starts_with("Towns of this account: ")) << text("towns");

  Collider* rules = part("rules")->Get<Collider>();
  // The handler is called directly, so neither pointer input nor hit testing takes part.
  rules->onClick(rules, rules);
  EXPECT_EQ(text("answer"), Language::GetLang("help_rules_text"));
  EXPECT_EQ(part("rules")->Get<Image>()->SpriteName(), "tab_on");
  // The Ref turns false once the panel is destroyed, whereas the plain pointer would dangle and
  // couldn't be tested.
  Ref<BaseUI> closed = panel;
  Collider* close = part("close")->Get<Collider>();
  close->onClick(close, close);
  RunUntil([] { return false; }, 300);
  EXPECT_FALSE(closed);
  // Script errors end up in the log, so the steps above could pass in spite of one if this weren't
  // checked.
  EXPECT_EQ(log.Count("traceback"), 0) << testing::PrintToString(log.lines);
}
