// What stands on the world map: who is told apart from whom, and what each point does while it is seen.
#include "core/Login.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "proto/ActivityMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "tests/net/FarEnd.h"
#include "tests/player/InAlliance.h"
#include "tests/world/WorldFixture.h"
#include "world/marches/WorldMapMarch.h"
#include "world/points/WorldMapOverlay.h"
#include "world/points/WorldMapPoints.h"
#include "world/points/WorldPointBuilding.h"
#include "world/points/WorldPointNpc.h"
#include "world/points/WorldPointPlaces.h"

namespace {

using Point = pb::WorldPointMsg;
// The player's id and alliance, against which owners in the tests count as himself, friend or
// stranger.
constexpr int kMe = 11, kMyAlliance = 5;

// A test builds a point message for the tile in focus, hands it to WorldMapPoints as if the server
// had told of it, runs a few frames and reads back from the terrain what stands there. Make, Show
// and TextsOver all go by the same focus, so a test that moves it must do so before making the
// point and leave it until the point is shown.
class PointsTest : public WorldSceneTest {
 protected:
  PointsTest() {
    ::Login::instance().SetUserID(kMe);
    BeInAlliance(kMyAlliance);
    // The tile the camera looks at is used, so that what is put there is in view and gets an
    // object.
    focus = TheCamera().GetFocusPoint();
  }

  Point Make(Point::WorldPointType type, int side = 1) const {
    Point point;
    point.set_pointtype(type);
    // The id is derived from the tile, so two points on different tiles differ as long as y stays
    // below 1200. The same tile gives the same id again, which makes a second message an update.
    point.set_pointid(focus.x * 1200 + focus.y);
    point.mutable_point()->set_x(focus.x);
    point.mutable_point()->set_y(focus.y);
    point.mutable_point()->set_k(kOwn);
    point.set_width(side);
    point.set_height(side);
    return point;
  }
  // The name is the same for all owners, so differences in a label come from id, alliance and tag.
  static void Own(Point& point, int uid, int aid, const std::string& tag) {
    point.mutable_owner()->set_uid(uid);
    point.mutable_owner()->set_name("Kit");
    point.mutable_owner()->set_aid(aid);
    point.mutable_owner()->set_tag(tag);
  }
  // Tells the client of it, and gives what then stands there.
  std::shared_ptr<const ShowPointInfo> Show(const Point& point) const {
    WorldMapPoints::instance().LoadWorldOnePoint(point);
    // The point isn't looked up until four short frames have passed, which gives its object and
    // label time to appear.
    for (int i = 0; i < 4; ++i) FrameLoop::Step(0.02f);
    return Terrain().GetGridInfo(focus.x, focus.y).showInfo;
  }
  template<class T>
  T* ShowAs(const Point& point) const {
    // The result is a bare pointer to a part of the shown object, so it is good just while that
    // object stands. It is null if nothing is shown or the object has no such part.
    auto shown = Show(point);
    return shown ? shown->pointBase->object->Get<T>() : nullptr;
  }
  // All texts that are seen over it, the topmost first.
  std::string TextsOver(const Point& point) const {
    auto shown = Show(point);
    std::string texts;
    // The word none tells a point without a label apart from one whose label has no texts, which
    // gives an empty string.
    if (!shown || !shown->label3d) return "none";
    for (Label* label : shown->label3d->object->AllInChildren<Label>()) texts += label->Text() + ";";
    return texts;
  }

  Vector2Int focus;
};

TEST_F(PointsTest, ACityTellsWhoseItIs) {
  struct Case {
    int uid, aid;
    const char *tag, *name;
    uint32_t color;
  };
  // The colour goes by player and alliance id, the brackets by the tag. The fourth case has
  // alliance 8 without a tag: it is red like the fifth but has no brackets.
  for (auto [uid, aid, tag, name, color] : {Case{kMe, kMyAlliance, "OAK", "worldmap_mycity_name", 0xFFEB04},
                                            {3, kMyAlliance, "OAK", "[OAK]Kit", 0x00FF00},
                                            {4, 0, "", "Kit", 0xFFFFFF},
                                            {5, 8, "", "Kit", 0xFF0000},
                                            {6, 8, "FOX", "[FOX]Kit", 0xFF0000}}) {
    Point city = Make(Point::PLAYER_CITY, 2);
    city.set_level(12);
    Own(city, uid, aid, tag);
    EXPECT_EQ(TextsOver(city), Concat(name, ";12;"));
    // The first label below the overlay is the name, the level comes after it. TextsOver has just
    // shown the city, so the overlay exists.
    auto* label = Terrain().GetGridInfo(focus.x, focus.y).showInfo->label3d->object->InChildren<Label>();
    EXPECT_EQ(label->GetColor(), Color::Rgb(color)) << name;
  }
  // Whoever joins the foe's alliance sees him as a friend at once.
  BeInAlliance(8);
  // The city of the last case, of alliance 8, is still standing. No frame runs between the message
  // and the check, so the label has to be recoloured while the message is handled.
  MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE.Send(0);
  auto* label = Terrain().GetGridInfo(focus.x, focus.y).showInfo->label3d->object->InChildren<Label>();
  EXPECT_EQ(label->GetColor(), Color::Rgb(0x00FF00));
}

TEST_F(PointsTest, ArtifactsTakeTurns) {
  Point city = Make(Point::PLAYER_CITY, 2);
  city.mutable_expandinfo()->set_offcierid(3);
  city.mutable_expandinfo()->mutable_artifactinfo()->add_artifactlist(7);
  auto shown = Show(city);
  // The cast isn't checked: it relies on a city's label being of this class.
  auto& overlay = static_cast<WorldMapItem_3D&>(*shown->label3d);
  ASSERT_EQ(overlay.DisplayNames().size(), 2u);
  EXPECT_TRUE(overlay.DisplayNames()[0].isPost) << "the office comes first";
  EXPECT_EQ(overlay.DisplayNames()[1].id, 7);
}

TEST_F(PointsTest, NamesFollowTheLanguage) {
  Point visitor = Make(Point::NPC_VISIT, 1);
  visitor.set_monsterid(1);
  auto shown = Show(visitor);
  // The name is found in two steps: visitor 1 has the name 5, and text 5 is Mine or Grube. The
  // tables arrive after the visitor is shown, so the label has to take its text anew when the
  // language changes.
  LoadTables({{"ConfMapNpc", "Id\tName\n1\t5\n"}, {"ConfLanguage", "Id\tEN\tDE\n5\tMine\tGrube\n"}});
  for (auto [language, name] : {std::pair{LanguageType::DE, "Grube"}, {LanguageType::EN, "Mine"}}) {
    UseLanguage(language);
    EXPECT_EQ(shown->label3d->object->InChildren<Label>()->Text(), name);
  }
  // A finger on the name means the visitor.
  const Label& name = *shown->label3d->object->InChildren<Label>();
  // The label stands in the 3D scene, so its place is turned into screen coordinates, which is
  // what NamedAt takes.
  const Vector2 finger = UIManager::instance().Camera_3D().WorldToScreen(name.object->Position());
  EXPECT_EQ(WorldMapPoints::instance().NamedAt(finger), focus);
  EXPECT_FALSE(WorldMapPoints::instance().NamedAt(finger + Vector2{90, 0})) << "beside a short name";
}

TEST_F(PointsTest, AnAllianceBuildingTellsItsState) {
  // The marches are called up and given a frame before the message goes out, so that they are
  // there to receive march 3. The cases below depend on its being known.
  WorldMapMarch::instance();
  FrameLoop::Step(0);
  pb::WorldMarchResp march;
  march.set_marchid(3);
  march.set_allianceid(8);
  march.set_marchstate(pb::WorldMarchResp::ENCAMPING);
  MsgDef::MSG_SERVER_PUSH_MARCH.Send(march);
  struct Case {
    Point::WorldPointType type;
    int level, marchId, aid;
    const char* state;
  };
  // Level 0 means still being built. From level 1 on the march decides for a tower: one of its own
  // alliance 8 is a garrison, the same march at a building of alliance 9 is tearing it down, and
  // id 0 means nobody is there. The last three show that depot, hospital and wood field have
  // states of their own.
  for (auto [type, level, marchId, aid, state] :
       {Case{Point::ALLIANCE_TOWER, 0, 3, 8, "alliance_build_state_building;"},
        {Point::ALLIANCE_TOWER, 1, 3, 8, "alliance_build_state_garrisoned;"},
        {Point::ALLIANCE_TOWER, 1, 3, 9, "alliance_build_state_dismantling;"},
        {Point::ALLIANCE_TOWER, 1, 0, 8, "alliance_build_state_no_garrisoned;"},
        {Point::ALLIANCE_DEPOT, 1, 0, 8, "alliance_warehouse_4;"},
        {Point::ALLIANCE_HOSPITAL, 1, 0, 8, ""},
        {Point::ALLIANCE_RESOURCE_WOOD, 1, 3, 8, "time_item_state1;"}}) {
    Point building = Make(type, 2);
    building.set_level(level);
    building.set_marchid(marchId);
    building.set_allianceid(aid);
    building.set_atag("FOX");
    const std::string texts = TextsOver(building);
    EXPECT_TRUE(texts.starts_with("[FOX] ")) << texts;
    // What follows the first semicolon is the state, as the name comes first. Should there be no
    // semicolon, npos plus one is 0 and the whole text is compared, so a failure shows it in full.
    EXPECT_EQ(texts.substr(texts.find(';') + 1), state) << "type " << type << ", level " << level;
    // Dust rises while its own alliance builds it.
    auto* dust = dynamic_cast<WorldAllianceBuilding*>(
        Terrain().GetGridInfo(focus.x, focus.y).showInfo->pointBase.Get());
    EXPECT_EQ(dust->IsBuilding(), level == 0);
  }
}

TEST_F(PointsTest, ACityIsShieldedAsLongAsTheServerSays) {
  Point city = Make(Point::PLAYER_CITY, 2);
  // The shield ends five seconds after the fixture's time, so it is up while the widths are
  // measured.
  city.set_shieldtime(kNow + 5);
  struct Case {
    int level;
    float scale;
  };
  for (auto [level, scale] : {Case{10, 0.4f}, {20, 0.45f}, {40, 0.7f}}) {
    // The width follows the building level in the owner's record, not the level of the point,
    // which isn't set here.
    city.mutable_owner()->set_buildlevel(level);
    EXPECT_NEAR(ShowAs<WorldPointBuilding>(city)->ShieldWidth() / 6.4f, scale, 0.001f);
  }
  // The child is fetched after the last showing, so that it belongs to the object now standing.
  SceneObject* bubble = ShowAs<WorldPointBuilding>(city)->object->Child("shield");
  EXPECT_TRUE(bubble->IsActive());
  // One second past the end, a single frame is enough to take the bubble down, without a new
  // message from the server.
  SetTime(kNow + 6);
  FrameLoop::Step(0.02f);
  EXPECT_FALSE(bubble->IsActive());
}

TEST_F(PointsTest, OnlyThePlayersOwnCityLands) {
  Point city = Make(Point::PLAYER_CITY, 2);
  city.set_iscitymove(true);
  Own(city, 3, 0, "");
  // The flag for a moved city is set in both messages; the owner is what makes the difference.
  EXPECT_FALSE(ShowAs<WorldPointBuilding>(city)->IsLanding());
  Own(city, kMe, 0, "");
  auto* own = ShowAs<WorldPointBuilding>(city);
  EXPECT_TRUE(own->IsLanding());
  EXPECT_FALSE(own->Get<MapSprite>()->IsEnabled()) << "it is still in the air";
  // These frames last 1.8 seconds, longer than the landing takes. The sprite comes on when it is
  // over, and the city rests just above the ground.
  for (int i = 0; i < 90; ++i) FrameLoop::Step(0.02f);
  EXPECT_FALSE(own->IsLanding());
  EXPECT_TRUE(own->Get<MapSprite>()->IsEnabled());
  EXPECT_NEAR(own->object->Position().y, 0.02f, 0.001f);
}

TEST_F(PointsTest, AMonsterFightsAndDies) {
  Point monster = Make(Point::MONSTER);
  monster.set_monsterid(1);
  auto* figure = ShowAs<WorldPointNpc>(monster);
  // The facing is kept to compare it with that of another monster on the same tile.
  const int facing = figure->Facing();
  EXPECT_EQ(figure->Animation(), "lookaround");
  // An unchanged message must not build the figure anew, or its animation would start over with
  // each update.
  EXPECT_EQ(ShowAs<WorldPointNpc>(monster), figure) << "told again, it is the same";
  monster.set_level(3);
  monster.set_monsterid(2);
  EXPECT_EQ(ShowAs<WorldPointNpc>(monster)->Facing(), facing) << "who stands on one tile looks the same way";

  // The figure is fetched again, since the change of monster may have replaced the one held
  // before.
  figure = ShowAs<WorldPointNpc>(monster);
  // The call goes by name and returns whether something took it. The target lies five units along
  // x, which is where the figure should turn.
  ASSERT_TRUE(figure->object->Call("Attack", {figure->object->Position() + Vector3(5, 0, 0)}));
  for (int i = 0; i < 40; ++i) FrameLoop::Step(0.02f);
  EXPECT_EQ(figure->Animation(), "attack");
  // Models look towards -z.
  const Vector3 front = figure->object->Child("avatar")->Rotation() * Vector3(0, 0, -1);
  // An x of 1 means the front points straight at the target.
  EXPECT_NEAR(front.x, 1, 0.01f);
  figure->object->Call("Dead");
  EXPECT_EQ(figure->Animation(), "death");
}

TEST_F(PointsTest, AFieldTellsWhoGathersThere) {
  Point field = Make(Point::RESOURCE);
  // A field without an owner is told apart before alliances are looked at.
  EXPECT_EQ(WorldPointResource::OwnerOf(field), WorldPointResource::Nobody);
  struct Case {
    int uid, aid;
    int64_t mine;
    WorldPointResource::Owner owner;
  };
  // The player's own id counts even without an alliance. The last case has 0 on both sides, and
  // that isn't a match: two players without an alliance are no friends.
  for (auto [uid, aid, mine, owner] : {Case{kMe, 0, 0, WorldPointResource::Own},
                                       {3, 5, 5, WorldPointResource::Friend},
                                       {3, 8, 5, WorldPointResource::Other},
                                       {3, 0, 0, WorldPointResource::Other}}) {
    Own(field, uid, aid, "");
    BeInAlliance(mine);
    EXPECT_EQ(WorldPointResource::OwnerOf(field), owner);
  }
}

TEST_F(PointsTest, TowersFireAtAnotherAlliancesThrone) {
  struct Case {
    int since, next, pause;
  };
  // The first number is the seconds since the start, negative if it is still to come. From 900 on
  // the pause is 200, so at 950 the next salvo is due at 1,100, in 150 seconds. Before that the
  // pause is 600: at -650 the next is due at -600, in 50.
  for (auto [since, next, pause] : {Case{950, 150, 200}, {900, 0, 200}, {0, 0, 600}, {-650, 50, 600}}) {
    EXPECT_EQ(KingBattleManager::instance().TimeInterval(kNow - since), next) << since;
    EXPECT_EQ(KingBattleManager::instance().getTimeInterValCdTime(kNow - since), pause) << since;
  }

  TheCamera().QuickLocatePoint(600, 600, 0);
  FrameLoop::Step(0.02f);
  // The throne goes here and the tower to 604, 604, each made and shown while the focus is on its
  // own tile. The throne has to be known first, as its alliance decides whether the tower fires.
  focus = {598, 598};
  Point throne = Make(Point::THRONE, 4);
  throne.set_allianceid(8);
  throne.mutable_owner()->set_uid(3);
  Show(throne);
  focus = {604, 604};
  Point tower = Make(Point::DARKNESS, 2);
  tower.set_abuildid(1);
  // At kNow 898 seconds have passed, so 900 is reached in the second of the four seconds below.
  // The next salvo after it would be due 200 seconds later, so the count is exactly one.
  tower.set_firetime(kNow - 898);
  auto salvos = [&](int allianceId, bool isWar) {
    // The clock is set back for each run, so that all three pass the same moment of the firing
    // plan.
    SetTime(kNow);
    pb::LoginKingActInfo war;
    war.set_actstate(static_cast<int>(isWar ? KingBattleManager::KingBattleState::BigBattle
                                            : KingBattleManager::KingBattleState::King));
    Receive(ProtoDef::PUSH_KINGINFO, war);
    tower.set_allianceid(allianceId);
    auto* shown = ShowAs<WorldPointTower>(tower);
    // The tower may be the same object in the next run and keep its count, so the difference is
    // taken.
    const int before = shown->Salvos();
    for (int second = 1; second <= 4; ++second) {
      SetTime(kNow + second);
      FrameLoop::Step(0.02f);
    }
    return shown->Salvos() - before;
  };
  // Against this run the second changes just the tower's alliance and the third just the state of
  // the war, so each shows one condition by itself.
  EXPECT_EQ(salvos(9, true), 1);
  EXPECT_EQ(salvos(8, true), 0) << "its own alliance holds the throne";
  EXPECT_EQ(salvos(9, false), 0) << "there is no war";
}

TEST_F(PointsTest, WhatAnotherKingdomTellsChangesNothingHere) {
  Point city = Make(Point::PLAYER_CITY, 2);
  city.set_level(4);
  Show(city);
  Point other = city;
  other.mutable_point()->set_k(kRight);
  // A point of type NONE would empty the tile if it were taken for this kingdom's. Tile and id are
  // the same, so the kingdom is what keeps the city standing.
  other.set_pointtype(Point::NONE);
  Show(other);
  EXPECT_TRUE(Terrain().GetGridInfo(focus.x, focus.y).pointMsg);
  other = city;
  other.mutable_point()->set_k(99);  // there is none
  // The level is changed so that a message wrongly taken in would show as 5 instead of 4.
  other.set_level(5);
  Show(other);
  EXPECT_EQ(Terrain().GetGridInfo(focus.x, focus.y).pointMsg->level(), 4);

  // The answer about a grid replaces what it told before.
  pb::WorldPointLoadResp answer;
  *answer.mutable_reqpoint() = city.point();
  // The answer names the grid by the city's place and lists no points, so the city told of before
  // has to go.
  WorldMapPoints::instance().LoadWorldPoints(answer);
  EXPECT_FALSE(Terrain().GetGridInfo(focus.x, focus.y).pointMsg);
}

TEST_F(PointsTest, AGridThatIsntAnsweredIsAskedForAgain) {
  FarEnd server({ProtoDef::LOGINREQ});
  // Listening starts before connecting, so the login can't be missed.
  Hear({MsgDef::MSG_LOGIN_SUCCESS_DATA});
  GameSocketClient::instance().connectLogin = true;
  GameSocketClient::instance().Connect("127.0.0.1", server.Port(), "account", 1);
  ASSERT_TRUE(StepUntil([&] { return !Heard().empty(); }));
  pb::LoginResponseMsg reply;  // the far end's names no kingdom
  reply.set_serverid(kOwn);
  Login(reply);
  WorldMapPoints::instance().Reload();
  // Several requests have to be out before they are counted, so that a late one of the first round
  // is less likely to pass for a repeat.
  ASSERT_TRUE(StepUntil([&] { return server.Seen(ProtoDef::WORLDMAP_LOADPOINT) > 3; }));
  const int asked = server.Seen(ProtoDef::WORLDMAP_LOADPOINT);
  for (int second = 1; second <= 12; ++second) {
    // Clock and frame both advance by a second, so a wait measured by either one runs out within
    // the twelve rounds.
    SetTime(kNow + second);
    FrameLoop::Step(1);
  }
  ASSERT_TRUE(StepUntil([&] { return server.Seen(ProtoDef::WORLDMAP_LOADPOINT) > asked; }));
}

}  // namespace
