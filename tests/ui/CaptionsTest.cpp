// The captions of the buttons over buildings, and those of what monsters drop, can be read whole in each
// language. A panel is opened with one building and one monster; these are all.
#include <set>

#include "city/ring/RingButtons.h"
#include "data/ConfigLoader.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "engine/widgets/Label.h"
#include "standin/GameTables.h"
#include "tests/data/TableFixture.h"
#include "tests/ui/TextFaults.h"
#include "tests/ui/UiFixture.h"

namespace {

class CaptionsTest : public UiFixture {
 protected:
  CaptionsTest() {
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadGameTables();
    parent = Show<Panel>("<Panel width='1334' height='750'/>")->object;
  }
  // The label of this name in a layout of its own.
  void Read(std::string_view layout, std::string_view label, const std::string& text) {
    SceneObject* object = Layout::Create(layout, parent);
    object->Descendant(label)->Get<Label>()->SetText(text);
    Steps(1);
    for (const std::string& fault : TextFaults(*object)) ADD_FAILURE() << fault;
    object->DestroyNow();
  }
  SceneObject* parent = nullptr;
};

template<class Table>
void AddLoot(std::set<std::string>& keys) {
  for (const auto& row : ConfigLoader::Get<Table>().dict) {
    for (std::string_view entry : Text::Split(row.RewardIconList, ';')) {
      const auto parts = Text::Split(entry, ',');
      if (parts.size() > 2) keys.emplace(parts[2]);
    }
  }
}

TEST_F(CaptionsTest, CanBeReadWholeInEachLanguage) {
  std::set<std::string> captions, loot;
  for (const RingButton* button : RingButtons::All()) captions.emplace(button->caption);
  AddLoot<ConfMapMonster>(loot);
  AddLoot<ConfMapBandit>(loot);
  EXPECT_GT(loot.size(), 3u);
  for (int language = 1; language <= 8; ++language) {
    UseLanguage(static_cast<LanguageType>(language));
    for (const std::string& key : captions) Read("RingButton", "caption", Language::GetLang(key));
    for (const std::string& key : loot) Read("WorldMapResourceItem", "label", Language::GetLang(key));
  }
}

}  // namespace
