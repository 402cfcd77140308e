// What the build makes of a translator's files.
#include "tools/pack/Translations.h"

#include <gmock/gmock.h>

#include "tests/TestFolder.h"
#include "tests/data/TableFixture.h"

namespace {

// Packs a small English text table together with a German bag.tsv that each test supplies, and
// checks the merged table, the faults and the lists under content/missing. Pack() writes the
// German file, runs the merge and leaves its findings in faults and whole; Built() then reads the
// lists from the build folder. Both use the same folders throughout a test, so checks must follow
// the Pack() call they belong to.
struct TranslationsTest : testing::Test {
  const PackFolders folders{TestFolder() / "source", TestFolder() / "build"};
  const std::vector<TableText::File> english{
      {"texts/bag.tsv", "Id\tEN\tCN\nfull\tFull\t满\nleft\t{0} left\t剩余{0}\n"},
      {"texts/city.tsv", "Id\tEN\tCN\nwall\tWall\t墙\n"}};
  std::vector<std::string> faults;
  std::string whole;

  TableRows<ConfLanguage::Item> Pack(const std::string& german) {
    const auto file = folders.source / "content/texts/DE/bag.tsv";
    ContentPacker::WriteFile(file, "Id\tEN\tDE\n" + german);
    const TableType& type = *TableList::Find("ConfLanguage");
    Translations translations(folders, english);
    // Both packing steps below get this list, so faults of an earlier call would otherwise be
    // counted again.
    faults.clear();
    std::string table = translations.AddTo(TableText::Pack(type, english, faults), faults);
    whole = translations.WholeLanguages();
    return TableRows<ConfLanguage::Item>(std::make_shared<PackedTable>(type, table));
  }
  std::string Built(const std::string& name) const {
    return ContentPacker::ReadFile(folders.build / "content/missing" / name);
  }
};

TEST_F(TranslationsTest, WhatIsMissingIsListedAndShownInEnglish) {
  // The second column is the English that was translated: "Only {0} left" differs from today's
  // "{0} left", so left is outdated, while wall is absent.
  auto texts = Pack("full\tFull\tVoll\nleft\tOnly {0} left\tNur {0} übrig\n");
  EXPECT_THAT(faults, testing::IsEmpty());
  EXPECT_EQ(texts.at("full").DE, "Voll");
  EXPECT_EQ(texts.at("left").DE, "Nur {0} übrig") << "it is outdated, and still better than English";
  EXPECT_EQ(texts.at("wall").DE, "Wall");
  EXPECT_EQ(texts.at("wall").TW, "墙");
  EXPECT_EQ(whole, "2,1");
  const std::string outdated = "# Outdated: Only {0} left = Nur {0} übrig\nleft\t{0} left\t\n";
  EXPECT_EQ(Built("DE.tsv"), "Id\tEN\tDE\n# bag.tsv\n" + outdated + "# city.tsv\nwall\tWall\t\n");
  EXPECT_EQ(Built("DE/bag.tsv"), "Id\tEN\tDE\nfull\tFull\tVoll\n" + outdated);

  // Now each English column matches and wall is there, so German joins whole as 3 and the lists
  // have nothing left to name.
  Pack("full\tFull\tVoll\nleft\t{0} left\tNoch {0}\nwall\tWall\tMauer\n");
  EXPECT_EQ(whole, "2,1,3");
  EXPECT_EQ(Built("DE.tsv"), "Id\tEN\tDE\n");
  EXPECT_EQ(Built("DE/bag.tsv"), "");
}

TEST_F(TranslationsTest, FaultsAreNamedWithTheirLine) {
  // The English text has no {1}, so the German one is refused and English is shown.
  EXPECT_EQ(Pack("left\tAll {1} of {0}\t{1} von {0}\n").at("left").DE, "{0} left") << "it takes other values";
  Pack("full\tFull\tVoll\nlost\tLost\tWeg\n");
  ASSERT_EQ(faults.size(), 1);
  EXPECT_THAT(faults[0], testing::EndsWith("DE/bag.tsv:3: lost: there is no such text in English"));
  for (const char* broken : {"left\t{0} left\tNoch {0} {0:?Tag}\n", "left\t{0} left\tNoch\n",
                             "left\t#{time} left\tNoch {time}\n", "left\t[FF0000]{0}[-] left\tNoch {0}\n"}) {
    Pack(broken);
    ASSERT_EQ(faults.size(), 1) << broken;
    EXPECT_THAT(faults[0], testing::HasSubstr("DE/bag.tsv:2: ")) << broken;
  }
}

}  // namespace
