// Alliances are founded, found and changed as a player does it, on their screens.
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TextInput.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/join/AllianceBeInvitedPanel.h"
#include "features/alliance/join/AllianceJoinPanel.h"
#include "features/alliance/join/AllianceVisitPanel.h"
#include "features/alliance/settings/AllianceForm.h"
#include "features/alliance/settings/AllianceNameInput.h"
#include "features/alliance/settings/AllianceSettingPanel.h"
#include "standin/Commands.h"
#include "standin/alliance/Alliances.h"
#include "tests/city/CityOnScreen.h"

namespace {

TEST_F(CityOnScreenTest, AnAllianceIsFoundedUnderAFreeName) {
  NewAllianceManager& alliance = NewAllianceManager::instance();
  UIManager::instance().OpenUI(UIConst::AllianceCreationPanel);
  ASSERT_TRUE(Shows([] { return AllianceForm::instance != nullptr; }));
  AllianceForm& form = *AllianceForm::instance;
  const std::vector<AllianceNameInput*> inputs = form.object->AllInChildren<AllianceNameInput>();
  AllianceNameInput &tag = *inputs.at(0), &name = *inputs.at(1);
  const std::string create = "AllianceCreationPanel/chargeCreateAllianceButton";

  // Both fields drop what they don't allow while it is typed: R3E-D loses its digit and its
  // hyphen, Dust-Riders its hyphen.
  Play("type tagInput R3E-D\ntype nameInput Dust-Riders\nwait 1");
  EXPECT_EQ(tag.Text(), "RED") << "letters only";
  EXPECT_EQ(name.Text(), "DustRiders");
  ASSERT_TRUE(Shows([&] { return tag.Refusal() != nullptr; })) << "somebody has this tag";
  // A tap on the button while the tag is refused must not found anything.
  Taps({create});
  EXPECT_EQ(alliance.AllianceId, 0);

  // What the server says about an earlier text doesn't count for the one that stands there.
  TextInput& field = *tag.object->InChildren<TextInput>();
  // Set within one frame, so the server's word on RDR or OAK can come in after RDX has replaced
  // them. Checked twice, at once and after two seconds, because an old refusal could linger or a
  // late one arrive.
  field.SetText("RDR");
  field.SetText("OAK");
  field.SetText("RDX");
  FrameLoop::Step(0.1f);
  EXPECT_EQ(tag.Refusal(), nullptr);
  Play("wait 2");
  EXPECT_EQ(tag.Refusal(), nullptr);
  const std::string flag = form.GetAllianceFlagData();
  // Founding takes two taps: the button opens a question, and the alliance is founded when that is
  // confirmed.
  Taps({create, "ConfirmPanel/BtnFree"});
  ASSERT_TRUE(Shows([&] { return alliance.AllianceId > 0; }));
  EXPECT_EQ(alliance.MyRank, AllianceRank::R6);
  // Read from the server's own record, so the test doesn't merely see what the client believes it
  // has sent.
  const auto record = server.WithPlayer([](Player& player) { return Alliances::Own(player); });
  EXPECT_EQ(record.tag(), "RDX");
  EXPECT_EQ(record.flag(), flag);
}

// He is asked whether to use his charter just as an alliance accepts him.
TEST_F(CityOnScreenTest, WhoIsAcceptedIsDoneWithFounding) {
  constexpr int kCharter = 1040015;
  auto charters = [&] { return server.WithPlayer([](Player& player) { return player.Count(kCharter); }); };
  // Brings the count to exactly one, whatever he had: with none it gives 1, with three it gives
  // -2.
  server.WithPlayer([](Player& player) { player.Give(kCharter, 1 - player.Count(kCharter)); });
  UIManager::instance().OpenUI(UIConst::AllianceCreationPanel);
  Play("until AllianceCreationPanel\nwait 1\ntype tagInput RDX\ntype nameInput Dusters\nwait 2");
  Taps({"AllianceCreationPanel/chargeCreateAllianceButton"});
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::confirmPanel));
  // The charter must not be spent while the question is still open.
  EXPECT_EQ(charters(), 1);
  // The last number is the rank he gets. Joining from outside has to close the form and also the
  // question on top of it, which could otherwise still be confirmed.
  server.WithPlayer([](Player& player) { Command::Run(player, "alliance 9001 10"); });
  EXPECT_TRUE(Shows([] { return !UIManager::instance().Opening(UIConst::AllianceCreationPanel); }));
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::confirmPanel));
}

TEST_F(CityOnScreenTest, AnAllianceIsFoundedThoughTheAnswerIsLost) {
  // The server founds the alliance but its reply never arrives. The client still has to learn of
  // it and close the form, or he would be stuck before a form for something he already has.
  server.SpoilNext(ProtoDef::ALLIANCE_CREATION, {.lost = true, .isLast = true});
  UIManager::instance().OpenUI(UIConst::AllianceCreationPanel);
  Play("until AllianceCreationPanel\nwait 1\ntype tagInput RDX\ntype nameInput Dusters\nwait 2");
  Taps({"AllianceCreationPanel/chargeCreateAllianceButton", "ConfirmPanel/BtnFree"});
  ASSERT_TRUE(Shows([] { return NewAllianceManager::instance().AllianceId > 0; }));
  EXPECT_TRUE(Shows([] { return !UIManager::instance().Opening(UIConst::AllianceCreationPanel); }));
}

TEST_F(CityOnScreenTest, WhoHasAppliedWaitsForAnAnswer) {
  NewAllianceManager& alliance = NewAllianceManager::instance();
  alliance.GetAllianceJoinListRequest();
  // Tells for each row's join button, from top to bottom, whether it can be used. The result is
  // also empty when the panel isn't there, and the end of the test relies on that.
  auto buttons = [] {
    std::vector<bool> usable;
    auto* panel = UIManager::instance().Get<AllianceJoinPanel>(UIConst::AllianceJoinPanel);
    if (!panel) return usable;
    for (auto* row : panel->object->AllInChildren<AllianceJoinInfoListItem>()) {
      for (auto* button : row->object->AllInChildren<Button>()) {
        if (button->object->Name() == "joinButton") usable.push_back(button->IsUsable());
      }
    }
    return usable;
  };
  // More than two rows have to be there before the test looks at the first and second by index.
  ASSERT_TRUE(Shows([&] { return buttons().size() > 2; }));
  Play("tap \"[OAK]Old Oaks\" 690 -14");
  // Applying disables the button of that one row; the row above stays usable.
  ASSERT_TRUE(Shows([&] { return !buttons()[1]; }));
  EXPECT_TRUE(buttons()[0]);

  constexpr int kOfficersLookEvery = 30;
  // Passes the time up to the next full half minute. If the clock is 12 seconds past one, 30 - 12
  // = 18 pass; exactly on one, it is a whole 30.
  Pass(static_cast<int>(kOfficersLookEvery - server.Now() % kOfficersLookEvery));
  ASSERT_TRUE(Shows([&] { return alliance.AllianceId > 0; }));
  EXPECT_TRUE(Shows([&] { return buttons().empty(); })) << "he is done looking";
  // An invitation that has waited for the main screen.
  UIManager::Open(AllianceInvitation());
  EXPECT_TRUE(Shows([] { return !UIManager::instance().Opening(UIConst::AllianceBeInvitedPanel); }));
}

TEST_F(CityOnScreenTest, AnInvitationComesAlsoAfterTheLoginsPopups) {
  // Called for its effect alone: the manager has to exist before the invitation arrives.
  NewAllianceManager::instance();
  UIManager::instance().OpenUI(UIConst::mainPanel);
  FrameLoop::Step(0.1f);
  server.WithPlayer([](Player& player) { Command::Run(player, "invite 9001"); });
  EXPECT_TRUE(Shows([] { return UIManager::instance().Opening(UIConst::AllianceBeInvitedPanel); }));
}

// Two were tapped before the server answered.
TEST_F(CityOnScreenTest, AnAllianceThatIsVisitedGivesWayToTheNext) {
  // Opens a visit and waits until its name stands on the panel. Both visits have the same id and
  // differ in name, and the first is left open, so the second passes only if the open panel takes
  // on the new data.
  auto shown = [](const char* name) {
    auto alliance = std::make_shared<pb::AllianceBasicInfo>();
    alliance->set_allianceid(9001);
    alliance->set_name(name);
    UIManager::Open(AllianceVisit{alliance});
    return Shows([name] {
      auto* panel = UIManager::instance().GetUI(UIConst::AllianceVisitPanel);
      auto is = [name](const Label* label) { return label->Text() == name; };
      return panel && std::ranges::any_of(panel->object->AllInChildren<Label>(), is);
    });
  };
  EXPECT_TRUE(shown("Riders"));
  EXPECT_TRUE(shown("Ropers")) << "whoever applied would join another one than he sees";
}

TEST_F(CityOnScreenTest, OfficersChangeWhatTheirAllianceTells) {
  NewAllianceManager& alliance = NewAllianceManager::instance();
  // Changes the rank on the server and waits until the client has heard of it. Without that wait
  // the next step could still run under the old rank.
  auto join = [&](AllianceRank rank) {
    const std::string command = Concat("alliance 9001 ", static_cast<int>(rank));
    server.WithPlayer([&](Player& player) { Command::Run(player, command); });
    return Shows([&] { return alliance.MyRank == rank; });
  };
  auto record = [&] { return server.WithPlayer([](Player& player) { return Alliances::Own(player); }); };
  ASSERT_TRUE(join(AllianceRank::R4));
  auto open = [](const auto& own) { UIManager::Open(AllianceSettings{own}); };
  // The settings need the alliance's full info, so they are opened from the answer to this request
  // and not at once.
  alliance.GetAllianceInfoRequest(alliance.AllianceId, {&alliance, open});
  ASSERT_TRUE(Shows([] { return AllianceForm::instance != nullptr; }));
  AllianceForm& form = *AllianceForm::instance;
  const std::string name = record().name();

  Play("type powerInput 007\nwait 1");
  form.object->Call("OnModifyNameButtonClick");
  // The input starts with the present name and typing appends to it, hence name + "Riders" below.
  Play("until AllianceSettingNamePanel\nwait 1\ntype AllianceSettingNamePanel/input Riders\nwait 1");
  Taps({"AllianceSettingNamePanel/LabCost"});
  EXPECT_TRUE(Shows([&] { return record().name() == name + "Riders"; }));
  // The new name is sent by its own panel, while the power limit typed before it stays in the form
  // until OK. Then 007 arrives as the number 7.
  EXPECT_EQ(record().powerlimit(), 0) << "all else waits until he confirms";
  form.object->Call("OnOKButtonClick");
  EXPECT_TRUE(Shows([&] { return record().powerlimit() == 7; }));
  EXPECT_EQ(record().name(), name + "Riders");

  // He is demoted while the form stays open, so its buttons still work and the rank has to be
  // checked when he confirms.
  ASSERT_TRUE(join(AllianceRank::R3));
  form.object->Call("OnNextButtonClick");
  form.object->Call("OnOKButtonClick");
  // Nothing is expected to happen, so there is no change to wait for. Two seconds give a wrongly
  // sent request the time to show in the record.
  Play("wait 2");
  EXPECT_EQ(record().condition(), 0) << "his rank doesn't allow it";
}

}  // namespace
