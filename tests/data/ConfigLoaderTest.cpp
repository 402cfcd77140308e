/*
 * Feeds the table loader and the language texts small tables written in the test and checks what
 * comes out. The first test replaces ConfigLoader::source and answers each request by hand; others
 * go through LoadTables. Loader, language and preferences are shared by the whole process, so a
 * test sets the tables and the language it needs before it looks.
 */
#include <gmock/gmock.h>

#include "core/MsgDef.h"
#include "data/tables/ItemTables.h"
#include "engine/widgets/Label.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "tests/data/TableFixture.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Keeps the data of each message of one type while it lives; it registers its own address, so it
// mustn't be copied or moved.
struct Heard {
  explicit Heard(std::string_view type) : type(type) { Dispatcher::Add(type, this, &Heard::OnMessage); }
  ~Heard() { Dispatcher::Remove(type, this, &Heard::OnMessage); }
  void OnMessage(const Message& message) { messages.push_back(message.data); }
  std::string_view type;
  std::vector<Value> messages;
};

// Keeps lines of every level, so a check that nothing was logged covers plain information too.
struct LogLines {
  LogLines() : subscription(Log::Subscribe([this](auto& text, auto&, auto) { lines.push_back(text); })) {}
  ~LogLines() { Log::Unsubscribe(subscription); }
  std::vector<std::string> lines;
  int subscription;
};

TEST(ConfigLoaderTest, AllTablesArriveInAnyOrderAndMissingOnesCount) {
  std::vector<std::pair<std::string, std::function<void(std::string)>>> asked;
  // Only notes the requests, so the test decides when and in which order the tables arrive.
  ConfigLoader::source = [&](const std::string& table, auto done) { asked.emplace_back(table, done); };
  Heard complete(MsgDef::MSG_CONFIG_LOAD_COMPLETE);
  ConfigLoader& loader = ConfigLoader::instance();
  LogLines log;
  EXPECT_TRUE(loader.IsConfigLoadComplete());
  loader.LoadAllConfig();
  loader.LoadConfigList();
  ASSERT_EQ(asked.size(), 156u);
  EXPECT_EQ(asked[2].first, "ConfAllianceSpeed");
  EXPECT_TRUE(ConfigLoader::Get<ConfItem>().dict.empty());

  std::reverse(asked.begin(), asked.end());
  for (auto& [table, done] : asked) {
    EXPECT_FALSE(loader.IsConfigLoadComplete());
    // ConfGem comes empty and ConfHero as garbage; both still count as arrived, or the loading
    // would never be complete.
    done(table == "ConfGem" ? "" : table == "ConfHero" ? "no table" : PackText(table, "Id\n7\n"));
  }
  EXPECT_EQ(complete.messages.size(), 1u);
  EXPECT_TRUE(loader.IsConfigLoadComplete());
  EXPECT_TRUE(ConfigLoader::Get<ConfItem>().dict.contains(7));
  EXPECT_EQ(loader.Get("ConfGem"), nullptr);
  EXPECT_EQ(loader.Get("ConfItem")->Count(), 1u);
  EXPECT_THAT(log.lines,
              ElementsAre("the table ConfHero can't be used: it is cut short", "加载配置文件ConfGem不存在"));

  log.lines.clear();
  loader.LoadConfigList();
  EXPECT_EQ(complete.messages.size(), 1u);
  // A second round only complains, once for each of the 156 tables, and sends no second
  // completion.
  EXPECT_EQ(log.lines.size(), 156u);
  EXPECT_EQ(log.lines[0], "duplicated ConfAllianceBuilding");
}

TEST(ConfigLoaderTest, RowsOutliveANewLogin) {
  LoadTables({{"ConfItem", "Id\tIcon\n7\tapple\n"}});
  const ConfItem::Item* row = ConfigLoader::Get<ConfItem>().dict.TryGetValue(7);
  ConfigLoader::instance().Clear();
  EXPECT_TRUE(ConfigLoader::Get<ConfItem>().dict.empty());
  LoadTables({{"ConfItem", "Id\tIcon\n7\tpear\n"}});
  EXPECT_EQ(row->Icon, "apple");
  EXPECT_EQ(ConfigLoader::Get<ConfItem>().dict.at(7).Icon, "pear");
  LoadTables({{"ConfItem", "Id\tIcon\n7\tapple\n"}});
  // The same content as at first gives the very same row, not a copy, so a pointer taken before a
  // new login still fits.
  EXPECT_EQ(ConfigLoader::Get<ConfItem>().dict.TryGetValue(7), row);
}

TEST(LanguageTest, TextsByKeyWithCodesAndPlaceholders) {
  LoadTables({{"ConfLanguage",
               "Id\tEN\tKO\n"
               "1001\tCastle\t\n"
               "codes\tone\\ntwo &quot;a&quot; &amp;gt; &lt;b&gt; &apos;\n"
               "hello\t#{a} and #{b} of #{c}\n"}});
  auto* label = SceneObject::Create("label")->Add<Label>();
  ASSERT_TRUE(label->Class().Field("key")->parse(*label, "1001"));
  EXPECT_FALSE(Language::ConfigReady());
  Heard change(MsgDef::MSG_LANGUAGE_CHANGE);
  UseLanguage(LanguageType::EN);
  EXPECT_EQ(label->Text(), "Castle");
  EXPECT_TRUE(Language::ConfigReady());
  EXPECT_EQ(change.messages.at(0).Or(LanguageType::CN), LanguageType::EN);

  EXPECT_EQ(Language::GetLang(1001), "Castle");
  EXPECT_EQ(Language::GetLang("\uFEFF1001"), "Castle");
  // The codes are decoded in one pass: the ampersand that comes out of a code doesn't begin
  // another one.
  EXPECT_EQ(Language::GetLang("codes"), "one\ntwo \"a\" &gt; <b> '");
  // a is filled in first, and the #{b} it brings is then replaced as well; null leaves its
  // placeholder standing.
  EXPECT_EQ(Language::GetLang("hello", {{"a", "#{b}"}, {"b", 5}, {"c", nullptr}}), "5 and 5 of #{c}");

  LogLines log;
  EXPECT_EQ(Language::GetLang(""), "");
  EXPECT_TRUE(log.lines.empty());
  EXPECT_EQ(Language::GetLang("\uFEFFnone"), "none");
  EXPECT_THAT(log.lines, ElementsAre("none 这个key没有，找策划看看表"));

  ConfigLoader::instance().Clear();
  EXPECT_EQ(Language::GetLang(1001), "Castle");
  LoadTables({{"ConfLanguage", "Id\tEN\tKO\n1001\tCastle\t\n"}});
  UseLanguage(LanguageType::KO);
  // An empty cell stays empty; neither the key nor the English text steps in.
  EXPECT_EQ(Language::GetLang(1001), "");
  UseLanguage(static_cast<LanguageType>(9));
  // 9 names no language of the table, so the key itself is shown.
  EXPECT_EQ(Language::GetLang(1001), "1001");
  EXPECT_EQ(change.messages.size(), 3u);
}

TEST(LanguageTest, LocalesAndLoadingTexts) {
  EXPECT_EQ(Language::GetLanguageTypeWithString("ja_JP"), LanguageType::JA);
  for (auto* locale : {"en_GB", "zh_HK", "", "JA_JP"}) {
    EXPECT_EQ(Language::GetLanguageTypeWithString(locale), LanguageType::EN) << locale;
  }
  EXPECT_EQ(Language::LocaleOf(LanguageType::TW), "zh_TW");

  NuvraSettings::locale = "ja_JP";
  UseLanguage(LanguageType::FR);
  EXPECT_EQ(Language::instance().Type(), LanguageType::FR);
  // A stored word that isn't taken for a language gives way to the locale, ja_JP.
  Preferences::SetString("LanguageType", "French");
  Language::instance().RefreshMyDict();
  EXPECT_EQ(Language::instance().Type(), LanguageType::JA);

  UseLanguage(LanguageType::CN);
  EXPECT_THAT(Language::GetLoadingText("loading2"), testing::AllOf(HasSubstr("{0}"), HasSubstr("{1}")));
  std::string_view chinese = Language::GetLoadingText("loading1");
  UseLanguage(LanguageType::NONE);
  EXPECT_NE(Language::GetLoadingText("loading1"), chinese);
  EXPECT_EQ(Language::GetLoadingText("none"), "");
}

}  // namespace
