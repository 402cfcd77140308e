// An alliance is founded as a player does it, in the form.
#include "engine/widgets/TextInput.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/settings/AllianceForm.h"
#include "features/alliance/settings/AllianceNameInput.h"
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

  // The digit and the hyphen fall out of the tag, and the hyphen out of the name. The wait lets
  // the typed tag be checked.
  Play("type tagInput R3E-D\ntype nameInput Dust-Riders\nwait 1");
  EXPECT_EQ(tag.Text(), "RED") << "letters only";
  EXPECT_EQ(name.Text(), "DustRiders");
  ASSERT_TRUE(Shows([&] { return tag.Refusal() != nullptr; })) << "somebody has this tag";
  Taps({create});
  EXPECT_EQ(alliance.AllianceId, 0);

  // What the server says about an earlier text doesn't count for the one that stands there.
  TextInput& field = *tag.object->InChildren<TextInput>();
  // Three texts follow each other without a frame between them, so answers to the first two may
  // arrive when RDX already stands there. The check after one frame catches a refusal left over
  // from RED, the one after two seconds catches a late answer.
  field.SetText("RDR");
  field.SetText("OAK");
  field.SetText("RDX");
  FrameLoop::Step(0.1f);
  EXPECT_EQ(tag.Refusal(), nullptr);
  Play("wait 2");
  EXPECT_EQ(tag.Refusal(), nullptr);
  // Taken before founding, so that the server's record is compared with what the form showed at
  // the tap.
  const std::string flag = form.GetAllianceFlagData();
  Taps({create});
  // The id turns positive once the client knows of its alliance; the server's record is read after
  // that.
  ASSERT_TRUE(Shows([&] { return alliance.AllianceId > 0; }));
  EXPECT_EQ(alliance.MyRank, AllianceRank::R6);
  const auto record = server.WithPlayer([](Player& player) { return Alliances::Own(player); });
  EXPECT_EQ(record.tag(), "RDX");
  EXPECT_EQ(record.flag(), flag);
}

}  // namespace
