// The lord changes how he shows himself, and looks at other lords.
#include "engine/widgets/TextInput.h"
#include "features/hero/UserGeneral.h"
#include "proto/GeneralMsg.pb.h"
#include "standin/world/Map.h"
#include "tests/city/CityOnScreen.h"

namespace {

TEST_F(CityOnScreenTest, TheLordTakesAnotherName) {
  UserGeneral& lord = UserGeneral::instance();
  constexpr int kRenameItem = 1040011;
  // The server sends the lord's record first, as the test needs a name to compare with and to
  // offer again.
  server.WithPlayer(
      [](Player& player) { player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, player.state.general()); });
  ASSERT_TRUE(
      Shows([&] { return owned.GetItemAmout(kRenameItem) > 0 && !lord.UserGeneralMsg().name().empty(); }));
  // A copy, because the record itself changes with the renaming.
  const std::string before = lord.UserGeneralMsg().name();
  const int items = owned.GetItemAmout(kRenameItem);
  UIManager::instance().OpenUI(UIConst::generalRenamePanel);
  ASSERT_TRUE(Shows([] { return UIManager::instance().GetUI(UIConst::generalRenamePanel) != nullptr; }));
  auto* input = UIManager::instance().GetUI(UIConst::generalRenamePanel)->object->InChildren<TextInput>(true);
  // The cases are his present name, one that is too short, a blank at either end, and both kinds
  // of slash. None may change the name or lead to an error from the server.
  for (const char* refused : {before.c_str(), "Bo", " Bob", "Bob ", "B/ob", "B\\ob"}) {
    input->SetText(refused);
    Taps({"GeneralRenamePanel/BtnItem"});
    EXPECT_EQ(std::ranges::count(Heard(), std::string_view(MsgDef::MSG_NET_STATUSERROR)), 0)
        << refused << " was sent";
    EXPECT_EQ(lord.UserGeneralMsg().name(), before);
  }
  input->SetText("Old Bob");
  // The answer to the renaming gets lost, so the new name has to arrive by another way than the
  // reply.
  server.SpoilNext(ProtoDef::GENERAL_CHANGE_NAME, {.lost = true, .isLast = true});  // the login tells of it
  Taps({"GeneralRenamePanel/BtnItem"});
  EXPECT_TRUE(Shows([&] { return lord.UserGeneralMsg().name() == "Old Bob"; }));
  // Exactly one item is gone: a request repeated after the loss must not be paid for twice.
  EXPECT_TRUE(Shows([&] { return owned.GetItemAmout(kRenameItem) == items - 1; }));
  EXPECT_TRUE(Shows([] { return UIManager::instance().GetUI(UIConst::generalRenamePanel) == nullptr; }));
}

// The first answer is a refusal, after which the panel stays open with the text still in it. The
// second tap sends the same text, is accepted and closes the panel.
TEST_F(CityOnScreenTest, AMottoStaysInItsFieldUntilItIsTaken) {
  UIManager& ui = UIManager::instance();
  UserGeneral::instance();
  ui.OpenUI(UIConst::generalChangeCatchPanel);
  Play("until GeneralChangeCatchPanel\nwait 1");
  auto* input = ui.GetUI(UIConst::generalChangeCatchPanel)->object->InChildren<TextInput>(true);
  input->SetText("Slow and steady");
  // Spoils the next answer only, so the second tap below meets a server that behaves normally.
  server.SpoilNext(ProtoDef::GENERAL_CHANGE_CATCH, {.status = 1});
  Taps({"GeneralChangeCatchPanel/ConfirmButton"});
  ASSERT_TRUE(ui.GetUI(UIConst::generalChangeCatchPanel));
  EXPECT_EQ(input->Text(), "Slow and steady");
  Taps({"GeneralChangeCatchPanel/ConfirmButton"});
  EXPECT_TRUE(Shows([&] { return ui.GetUI(UIConst::generalChangeCatchPanel) == nullptr; }));
}

// Three requests are sent without waiting in between, the middle one for a lord who does not
// exist. A reply handed to the wrong asker would show up as a swapped or misplaced name.
TEST_F(CityOnScreenTest, EachAnswerAboutAnotherLordReachesWhoAsked) {
  const std::vector<int64_t> owners = server.WithPlayer([](Player& player) {
    std::vector<int64_t> found;
    // Walks along y = 300 one grid at a time until two cities are found. The last grid may add
    // more than are needed, hence the check for at least two.
    for (int x = 5; x < WorldMapRules::kTiles && found.size() < 2; x += WorldMapRules::kGrid) {
      for (const pb::WorldPointMsg& point : WorldMapRules::Grid(player, player.state.serverid(), x, 300)) {
        if (point.pointtype() == pb::WorldPointMsg::PLAYER_CITY) found.push_back(point.owner().uid());
      }
    }
    return found;
  });
  ASSERT_GE(owners.size(), 2u);
  std::vector<std::string> names(3);
  const int64_t nobody = 7;
  const int64_t asked[] = {owners[0], nobody, owners[1]};
  for (size_t i = 0; i < 3; ++i) {
    UserGeneral& lord = UserGeneral::instance();
    // The index is captured by value, so each callback writes to its own place, while the names
    // are shared by reference.
    lord.GetOtherGeneralInfoRequest(
        asked[i], {&lord, [&names, i](const auto& view) { names[i] = view.general().name(); }});
  }
  // Only the two real lords are waited for. The wait can't include the middle one, whose name
  // stays empty.
  ASSERT_TRUE(Shows([&] { return !names[0].empty() && !names[2].empty(); }));
  EXPECT_NE(names[0], names[2]);
  EXPECT_TRUE(names[1].empty());
}

}  // namespace
