// The player's city as the player sees and touches it.
#include "city/opening/CityAni_Guid.h"
#include "city/opening/HomeMap_Guid.h"
#include "city/panels/BuildingListPanel.h"
#include "city/panels/BuildingWorkerPanel.h"
#include "city/panels/TroopForm.h"
#include "city/ring/BuildingTools.h"
#include "city/view/CityCameraController.h"
#include "data/RewardIds.h"
#include "engine/input/Input.h"
#include "engine/widgets/Button.h"
#include "features/tutorial/NoviceGuid.h"
#include "player/UserEnergy.h"
#include "player/UserWall.h"
#include "tests/city/CityOnScreen.h"
#include "ui/BackKey.h"

namespace {

// Follows an upgrade from the ring of buttons to its end. The scaffolding, the view's part
// "building", shows whether the view keeps up with the server.
TEST_F(CityOnScreenTest, TheCastleIsUpgradedAndHurriedWithGold) {
  EXPECT_FALSE(View(castle).Part("building")->IsActive());
  // A bare "BtnUpgrade" is the button in the ring; the one in the panel has the same name and
  // needs its path.
  Taps({At(castle), "BtnUpgrade", "BuildingUpgradePanel/BtnUpgrade"});
  EXPECT_TRUE(Shows([&] { return View(castle).Part("building")->IsActive(); })) << "scaffolding stands";
  EXPECT_EQ(UIManager::instance().GetUI(UIConst::buildingUpgradePanel), nullptr);

  // The camp's own upgrade needs a builder and a higher castle, so that its button does nothing.
  BaseBuilding* camp = city.GetMaxBuildByType(BuildingType::MOB_CAMP);
  Taps({At(camp), "BtnUpgrade", "BuildingUpgradePanel/BtnUpgrade"});
  EXPECT_EQ(camp->state, BuildingState::NORMAL);
  // The refused upgrade leaves the panel open, where it would cover the next taps.
  UIManager::instance().CloseUI(UIConst::buildingUpgradePanel);

  const int64_t gold = owned.GetResourceByType(RewardIds::GOLD);
  Taps({At(castle), "BtnSpeedUpGold", "\"OK\""});
  EXPECT_TRUE(Shows([&] { return castle->level == 2 && !View(castle).Part("building")->IsActive(); }));
  // Waited for on its own, since the gold may change in another frame than the building.
  EXPECT_TRUE(Shows([&] { return owned.GetResourceByType(RewardIds::GOLD) < gold; }));
  ExpectSameCity();
}

TEST_F(CityOnScreenTest, AButtonAsksForNothingTwice) {
  // With the reply lost, the first request stays unanswered while the button is tapped again.
  server.SpoilNext(ProtoDef::BUILDING_UPGRADE, {.lost = true});
  Taps({At(castle), "BtnUpgrade", "BuildingUpgradePanel/BtnInstant", "\"OK\""});
  // The first confirmation has to be gone, or the check after the second tap would find the old
  // panel.
  ASSERT_EQ(UIManager::instance().GetUI(UIConst::spendGoldPanel), nullptr);
  Taps({"BuildingUpgradePanel/BtnInstant"});
  EXPECT_EQ(UIManager::instance().GetUI(UIConst::spendGoldPanel), nullptr) << "the answer isn't there yet";
}

TEST_F(CityOnScreenTest, AnUpgradeWhoseReplyWasLostIsntOfferedAgain) {
  server.SpoilNext(ProtoDef::BUILDING_UPGRADE, {.lost = true});
  Taps({At(castle), "BtnUpgrade", "BuildingUpgradePanel/BtnUpgrade"});
  // The panel has to close although the reply to its order doesn't come.
  EXPECT_TRUE(Shows([&] { return !UIManager::instance().GetUI(UIConst::buildingUpgradePanel); }));
}

TEST_F(CityOnScreenTest, TheSecondBuilderIsHiredForGold) {
  constexpr int kUsualHire = 1040033;
  // Without the items that hire a builder, gold is the way that is left.
  TakeAway({1040036, 1040035, kUsualHire});
  const int64_t gold = owned.GetResourceByType(RewardIds::GOLD);
  const int price = UserResource::GetItemData(kUsualHire)->Price;
  // Entry 1 is the second builder, who is null until hired.
  EXPECT_EQ(queues.GetBuildingQueue()[1], nullptr);
  UIManager::instance().OpenUI(UIConst::buildingWorkerPanel);
  // The panel opens over several frames, so the script waits for the button before it taps.
  Play("until BtnHireGold\nwait 0.5");
  Taps({"BtnHireGold", "\"OK\""});
  // An assertion, because the queue is dereferenced below.
  ASSERT_TRUE(Shows([&] { return queues.GetBuildingQueue()[1] != nullptr; }));
  EXPECT_TRUE(Shows([&] { return owned.GetResourceByType(RewardIds::GOLD) == gold - price; }));
  const int left = queues.GetBuildingQueue()[1]->expireTime - TimeUtils::GetCurrentTimeSec();
  constexpr int kDay = 86400;
  // The hire lasts two days, 172800 seconds; a minute is allowed for the time that the test itself
  // takes.
  EXPECT_NEAR(left, 2 * kDay, 60);
  EXPECT_EQ(BuilderHire::HireTime(left), 2 * kDay);
  // Rounds to the nearest day: 86340 and 86401 both give 86400. Rounding up would make two days of
  // the second, rounding down would make none of the first.
  for (int dayLeft : {kDay - 60, kDay + 1}) {
    EXPECT_EQ(BuilderHire::HireTime(dayLeft), kDay) << "a bar that is full at first, also if the clock lags";
  }
}

TEST_F(CityOnScreenTest, FoodIsCollectedAndFiftySoldiersAreTrained) {
  const int64_t food = owned.GetResourceByType(RewardIds::FOOD);
  // Ten minutes of production, so that the bubble over the farms has something to collect.
  Pass(600);
  Taps({"resIconTips"});
  EXPECT_TRUE(Shows([&] { return owned.GetResourceByType(RewardIds::FOOD) > food; }));

  BaseBuilding* camp = city.GetMaxBuildByType(BuildingType::MOB_CAMP);
  // The first army in the camp's list is the one that the form offers when it opens.
  const int soldier = CityManager::GetBuildTrainArmys(camp)[0]->Id;
  Taps({At(camp), "BtnTraining"});
  Play("type TrainingArmyPanel/baseBar/Input 50\nwait 0.5\ntap trainPanel/btn_train\nwait 1");
  ASSERT_TRUE(Shows([&] { return owned.Armys().at(soldier).training == 50; }));
  // Read after the order: soldiers in training aren't counted as free, and the later comparison
  // needs the number before they join.
  const int64_t before = owned.Armys().at(soldier).freeCount;
  const Ref<SceneObject> form = SceneObject::Find("TrainingArmyPanel")->InChildren<TroopForm>(true)->object;
  // The form is hidden while the camp is training, and comes back when the hour below has passed.
  EXPECT_FALSE(form->IsActive());
  Pass(3600);
  EXPECT_TRUE(Shows([&] { return form->IsActive(); })) << "for the next ones";
  // The bubble lies in the city, behind this panel.
  UIManager::instance().CloseUI(UIConst::trainingArmyPanel);
  Taps({"armyIconTips"});
  // The soldiers are expected among the free ones after the tap on their bubble, not merely after
  // the time is up.
  EXPECT_TRUE(Shows([&] { return owned.Armys().at(soldier).freeCount == before + 50; }));
}

TEST_F(CityOnScreenTest, TheWallIsRepairedAndItsFirePutOut) {
  const auto& wall = UserWall::instance().WallData();
  // Read before the repair. The last check expects this amount less one item's price, so the
  // repair itself must cost no gold.
  const int64_t gold = owned.GetResourceByType(RewardIds::GOLD);
  const int item = ItemThatDoes(BuffDef::FIRE_EXTINGUISHER), count = owned.GetItemAmout(item);
  UIManager::Open(UIConst::wallPanel, city.GetMaxBuildByType(BuildingType::GATE));
  // The wall's data may still be null when the panel opens.
  ASSERT_TRUE(Shows([&] { return wall && wall->fireTime > 0; }));
  const int health = wall->health;
  Taps({"WallPanel/btn_repair"});
  EXPECT_TRUE(Shows([&] { return wall->health > health; }));
  EXPECT_FALSE(UserWall::instance().CanRepairWall()) << "not twice in a row";
  // The repair leaves the fire burning, which is what the next button is for.
  EXPECT_GT(wall->fireTime, 0);

  Taps({"WallPanel/btn_Extinguishing"});
  // Both conditions in one wait: the fire is out and exactly one item is used.
  EXPECT_TRUE(Shows([&] { return wall->fireTime == 0 && owned.GetItemAmout(item) == count - 1; }));
  Taps({"WallPanel/btn_Extinguishing"});
  EXPECT_EQ(owned.GetItemAmout(item), count - 1) << "nothing burns";

  // With no item left, the same button has to offer gold.
  TakeAway({item});
  server.WithPlayer([](Player& player) {
    // The fire is lit on the server, by the server's clock, and pushed, so that the client learns
    // of it in the usual way.
    player.state.mutable_userwall()->set_firetime(static_cast<int32_t>(player.now) + 600);
    player.Push(ProtoDef::PUSH_USERWALL_MSG, player.state.userwall());
  });
  ASSERT_TRUE(Shows([&] { return wall->fireTime > 0; }));
  Taps({"WallPanel/btn_Extinguishing", "\"OK\""});
  EXPECT_TRUE(Shows([&] { return wall->fireTime == 0; }));
  EXPECT_TRUE(Shows([&] {
    return owned.GetResourceByType(RewardIds::GOLD) == gold - UserResource::GetItemData(item)->Price;
  }));
}

// Looks for a pixel where the two ways of reading a tap differ: the ground under it belongs to
// something else, but the castle's picture covers it.
TEST_F(CityOnScreenTest, ATapOnARoofMeansTheHouseAndNotWhatLiesBehind) {
  HomeMap& map = *HomeMap::instance;
  const Vector3 middle = castle->UICompent->object->Position();
  bool isRoofMet = false;
  // Goes up the castle in steps of 0.2. The height of the roof needn't be known, as one such pixel
  // is enough.
  for (float height = 1; height < 6; height += 0.2f) {
    const Vector2 pixel(Camera::Main()->WorldToScreen(middle + Vector3(0, height, 0)));
    const BaseBuilding* behind = city.GetBuildingByPoint(map.GetTouchPoint(pixel, {0.5f, 0, 0.5f}));
    isRoofMet = isRoofMet || (behind != castle && map.GetTouchBuild(pixel, false) == castle);
  }
  EXPECT_TRUE(isRoofMet);
}

TEST_F(CityOnScreenTest, ANewBuildingIsNotOfferedAPlaceBehindAHouse) {
  HomeMap& map = *HomeMap::instance;
  // Ground is hidden if a touch on its pixel meets a building's picture.
  auto isHidden = [&](Vector3 ground) {
    return map.GetTouchBuild(Vector2(Camera::Main()->WorldToScreen(ground)), false) != nullptr;
  };
  // Serves as a sample for the size and kind of the new building.
  const BaseBuilding& farm = *city.OfType(BuildingType::FARMLAND).front();
  const Cell middle = farm.StartPos();
  std::optional<Vector3> behind;
  for (int x = 1; x < 60 && !behind; ++x) {
    for (int y = 1; y < 60 && !behind; ++y) {
      // Wanted is ground that the grid calls free but that a house covers on the screen.
      if (!city.CanPutDown(x, y, farm.BuildData()->GridX, farm.BuildData()->GridY, 0)) continue;
      // Shifts the farm's own position by the difference in cells, which keeps its offset from the
      // starting cell: from 10 to 14, a position of 11.5 becomes 15.5.
      const Vector3 ground =
          farm.GetPos() + Vector3(static_cast<float>(x - middle.x), 0, static_cast<float>(y - middle.y));
      if (isHidden(ground)) behind = ground;
    }
  }
  ASSERT_TRUE(behind);
  // Brings the hidden place to the middle of the view, where the new building would be suggested.
  CityCameraController::Instance->MoveToTransCenter(*behind, false, 0);
  FrameLoop::Step(0.1f);
  ASSERT_TRUE(map.NewBuild(farm.buildingConfigID));
  ASSERT_TRUE(Shows([&] { return UIManager::instance().GetUI(UIConst::BuildingConfirmPanel) != nullptr; }));
  const Vector3 place = map.curBuilding->GetPos();
  // The building in hand has to go first, or the touch would meet it and its own place would seem
  // hidden. The position has been copied for that reason.
  map.ClearOnBuilding();
  EXPECT_FALSE(isHidden(place));
}

TEST_F(CityOnScreenTest, ANewFarmFindsItsPlace) {
  const size_t count = city.MyAllBuildings().size();
  HomeMap& map = *HomeMap::instance;
  BuildingListPanel::OpenUI(0);
  Taps({"buildtype_15"});
  ASSERT_TRUE(map.IsPlacing());

  // The distance from the building in hand to the castle, so that the drag drops it on taken
  // ground.
  const Cell onto = castle->StartPos() - map.curBuilding->StartPos();
  Drag(map.curBuilding, onto.x, onto.y);
  Taps({"BuildingConfirmPanel/RoundButton"});
  // The button refuses with one toast and leaves the building in hand, so the player can go on
  // dragging.
  EXPECT_TRUE(map.IsPlacing());
  EXPECT_EQ(toasts, (std::vector<std::string>{Language::GetLang("buildingBuild_2")}));

  Drag(map.curBuilding, 2, -14);
  Taps({"BuildingConfirmPanel/RoundButton"});
  // The manager's list grows first and the views follow in a wait of their own.
  EXPECT_TRUE(Shows([&] { return !map.IsPlacing() && city.MyAllBuildings().size() == count + 1; }));
  EXPECT_TRUE(Shows([&] { return Views().size() == count + 1; }));
  ExpectSameCity();

  auto farms = city.OfType(BuildingType::FARMLAND);
  // The new farm is recognised by its state, as the older ones aren't under construction.
  BaseBuilding* farm = *std::ranges::find(farms, BuildingState::BUILDING, &BaseBuilding::state);
  Taps({At(farm)});
  EXPECT_TRUE(Shows([&] { return farm->state == BuildingState::NORMAL; })) << "the last minute is free";
}

// Refreshes the grid in the middle of its cards' entrance, which must not leave a card stuck at a
// height on its way.
TEST_F(CityOnScreenTest, CardsThatAreFilledAgainWhileTheyDropRestInTheirFrames) {
  BuildingListPanel::OpenUI(0);
  ASSERT_TRUE(Shows([] { return UIManager::instance().GetUI(UIConst::buildingListPanel) != nullptr; }));
  auto* grid = UIManager::instance().GetUI(UIConst::buildingListPanel)->object->InChildren<UILoopGrid>();
  for (int i = 0; i < 5; ++i) {
    FrameLoop::Step(0.05f);
    grid->RefreshData();
  }
  Play("wait 1");
  auto cards = grid->object->AllInChildren<BuildingListPanelItem>();
  // Without cards the loop below would check nothing.
  ASSERT_GT(cards.size(), 3u);
  // The moving part is the card's first child; at rest its height within the frame is 0.
  for (auto* card : cards) EXPECT_EQ(card->object->Child(0)->LocalPosition().y, 0);
}

TEST_F(CityOnScreenTest, TheRingOpensWhereABuildingWasDropped) {
  BaseBuilding* store = city.GetMaxBuildByType(BuildingType::STORE);
  const Cell start = store->StartPos();
  auto* row = store->BuildData();
  Cell way{-8, 0};
  while (!city.CanPutDown(start.x + way.x, start.y + way.y, row->GridX, row->GridY, store->id)) ++way.y;
  // The building is selected by a tap before it can be dragged.
  Taps({At(store)});
  Drag(store, way.x, way.y);
  EXPECT_NE(store->StartPos(), start);
  const Vector2 at = Camera::Main()->WorldToScreen(store->GetPos()), middle = Camera::Main()->PixelSize() / 2;
  // The camera follows: the store ends up within a quarter of half the screen's height from the
  // middle.
  EXPECT_LT((at - middle).Length(), middle.y / 4);
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::buildingFunctionPanel));
}

TEST_F(CityOnScreenTest, ABuildingLeftOverOthersGoesBackWhenThePlayerTurnsToAnotherThing) {
  BaseBuilding* store = city.GetMaxBuildByType(BuildingType::STORE);
  // The castle's ground is taken, so a store dropped there can't land and stays in the air.
  const Cell onto = castle->StartPos() - store->StartPos();
  Taps({At(store)});
  Drag(store, onto.x, onto.y);
  ASSERT_TRUE(store->Moving);
  HomeMap::instance->ClearOnBuilding();  // as the main screen's buttons do
  EXPECT_FALSE(store->Moving);
  // The manager puts the store back at once, while its view may need some frames.
  EXPECT_TRUE(Shows([&] { return View(store).object->LocalPosition() == store->GetPos(); }));

  Taps({At(store)});
  Drag(store, onto.x, onto.y);
  ASSERT_TRUE(store->Moving);
  // The back key's handler returns true if it had something to put back. The second call finds
  // nothing and returns false, which leaves the key to others.
  EXPECT_TRUE(BackKey::scene());
  EXPECT_FALSE(store->Moving);
  EXPECT_FALSE(BackKey::scene());
  ExpectSameCity();
}

TEST_F(CityOnScreenTest, ARoadGoesOnPieceByPiece) {
  auto built = [&] {  // beside the one in hand
    return std::ranges::count_if(city.OfType(BuildingType::ROAD_1),
                                 [](auto* piece) { return piece->state != BuildingState::OnBuilding; });
  };
  const auto before = built();
  ASSERT_TRUE(HomeMap::instance->NewBuild(city.OfType(BuildingType::ROAD_1).front()->buildingConfigID));
  for (int piece = 1; piece <= 2; ++piece) {
    // The same button builds the piece in hand and brings the next one, so the city stays in
    // placing mode.
    Taps({"BuildingConfirmPanel/RoundButton"});
    EXPECT_TRUE(Shows([&] { return built() == before + piece; }));
    EXPECT_TRUE(HomeMap::instance->IsPlacing());
  }
}

TEST_F(CityOnScreenTest, ARunOfRoadMovesAsOne) {
  std::map<BaseBuilding*, Cell> pieces;
  // Remembers where the 19 pieces from x = 22 to 40 stand, to compare them one by one after the
  // move.
  for (int x = 22; x <= 40; ++x) pieces[city.Building(city.BuildingAt({x, 27}))] = {x, 27};
  BaseBuilding* first = city.Building(city.BuildingAt({22, 27}));
  Taps({At(first), "BtnSelLine"});
  // Three cells aside and three down still lies over other buildings, so the run can't land yet.
  Drag(first, 3, -3);
  EXPECT_TRUE(first->Moving) << "over other buildings it stays in the air";
  Drag(first, 0, -8);
  ASSERT_TRUE(Shows([&] { return !first->Moving; }));
  // The distance is measured and not assumed, since a drag on the screen can end a cell beside the
  // one aimed at. What counts is that it is the same for the whole run.
  const Cell way = first->StartPos() - Cell{22, 27};
  EXPECT_LT(way.y, -5);
  for (auto& [piece, start] : pieces) EXPECT_EQ(piece->StartPos(), start + way);
  ExpectSameCity();
}

TEST_F(CityOnScreenTest, ARunOfRoadTurnsWithoutAPieceThatIsGone) {
  Taps({At(city.Building(city.BuildingAt({22, 27}))), "BtnSelLine"});
  ASSERT_GT(HomeMap::instance->LineBuilding.size(), 2u);
  // Deletes a piece from the middle of the selected line, whose entry in LineBuilding would
  // otherwise be null.
  city.Building(city.BuildingAt({30, 27}))->DelBuilding(false);
  BuildingTools::TurnLine();
  EXPECT_EQ(std::ranges::count(HomeMap::instance->LineBuilding, nullptr), 0);
}

TEST_F(CityOnScreenTest, AFlingGoesAsFarWhenPowerIsSaved) {
  const SceneObject& view = *CityCameraController::Instance->object;
  // Flings the view and returns how far it glides in the second after the finger is lifted.
  auto glide = [&](int framesPerSecond) {
    const float frame = 1 / static_cast<float>(framesPerSecond);
    // The finger's speed is the same at both rates, 1200 units a second: 20 units a frame at 60
    // frames, 40 at 30.
    const Vector2 middle = Camera::Main()->PixelSize() / 2, way{1200 * frame * UiRoot::PixelsPerUnit(), 0};
    Input::FingerDown(0, middle);
    for (int i = 1; i <= 4; ++i) {
      Input::FingerMove(0, middle + way * static_cast<float>(i));
      FrameLoop::Step(frame);
    }
    // Taken just before the finger is lifted, so that the drag itself isn't counted.
    const Vector3 released = view.LocalPosition();
    Input::FingerUp(0, middle + way * 4);
    for (int i = 0; i < framesPerSecond; ++i) FrameLoop::Step(frame);
    return (view.LocalPosition() - released).Length();
  };
  const float usual = glide(60);
  EXPECT_GT(usual, 1);
  // The glide may depend on time but not on the number of frames.
  EXPECT_NEAR(glide(30), usual, 0.2f);
}

TEST_F(CityOnScreenTest, TheViewStaysWithinTheCity) {
  const Camera& camera = *Camera::Main();
  // Moves two fingers along one line and returns the size of the view afterwards. They start 30
  // pixels from the middle: 120 spreads them to 150, and -28 brings them together to 2.
  auto pinch = [&](float pixels) {
    const Vector2 middle = camera.PixelSize() / 2;
    auto at = [&](float share) { return Vector2{30 + pixels * share, 0}; };
    for (int finger : {0, 1}) Input::FingerDown(finger, finger ? middle + at(0) : middle - at(0));
    for (float share = 0; share <= 1; share += 0.1f) {
      for (int finger : {0, 1}) Input::FingerMove(finger, finger ? middle + at(share) : middle - at(share));
      FrameLoop::Step(0.02f);
    }
    for (int finger : {0, 1}) Input::FingerUp(finger, finger ? middle + at(1) : middle - at(1));
    // A second for the camera to come to rest before its size is read.
    for (int i = 0; i < 20; ++i) FrameLoop::Step(0.05f);
    return camera.orthographicSize;
  };
  // The order counts: the second pinch starts from the near view that the first one left.
  const float usual = camera.orthographicSize, near = pinch(120), far = pinch(-28);
  EXPECT_LT(near, usual);
  EXPECT_GT(far, near);
  for (Vector2 way : {Vector2{900, 0}, {0, 600}, {-900, 0}, {0, -600}}) {
    // Four long drags in a row push the view against that edge of the city.
    for (int i = 0; i < 4; ++i) Play(Concat("drag ", At(castle), ' ', way.x, ' ', way.y));
    EXPECT_TRUE(CityCameraController::Instance->IsInBound()) << way.x << ' ' << way.y;
  }
}

// A login builds the city anew, also while the player holds a building that isn't there yet.
TEST_F(CityOnScreenTest, AThingAtTheEdgeIsBroughtAsNearFromAfar) {
  CityCameraController& view = *CityCameraController::Instance;
  Camera& camera = *Camera::Main();
  // Sends the camera to the city's corner, where its bounds hold it back, and returns where it
  // came to rest.
  auto visit = [&] {
    view.MoveToTransCenter(HomeMap::instance->RightUp->Position(), true, 0.2f);
    Play("wait 1");
    return view.object->Position();
  };
  camera.orthographicSize = 24;
  const Vector3 fromAfar = visit();
  // The first visit starts from a wide view, the second from where the first ended. Both have to
  // stop at the same place.
  EXPECT_LT((visit() - fromAfar).Length(), 0.1f);
}

TEST_F(CityOnScreenTest, ALoginLeavesWhatIsPlacedInHand) {
  BuildingListPanel::OpenUI(0);
  Taps({"buildtype_15"});
  ASSERT_TRUE(HomeMap::instance->IsPlacing());
  // Changes the castle on the server without a push. When the client shows x = 6, the new login
  // has surely been taken in.
  server.WithPlayer([&](Player& player) { player.Building(castle->id).set_x(6); });
  server.DropConnections();
  EXPECT_TRUE(Shows([&] { return castle->StartPos().x == 6; }));
  EXPECT_TRUE(HomeMap::instance->IsPlacing());
  Taps({"BuildingConfirmPanel/RoundButton"});
  EXPECT_TRUE(Shows([&] { return !HomeMap::instance->IsPlacing(); }));
  // The views were built anew by the login, and have to match the manager's list again, including
  // the new farm.
  EXPECT_TRUE(Shows([&] { return Views().size() == city.MyAllBuildings().size(); }));
  ExpectSameCity();
}

TEST_F(CityOnScreenTest, ABuildingWhoseOrderWasHeardLeavesTheHandThoughItsReplyWasLost) {
  const size_t count = city.MyAllBuildings().size();
  ASSERT_TRUE(HomeMap::instance->NewBuild(city.OfType(BuildingType::FARMLAND).front()->buildingConfigID));
  // The order reaches the server but its reply doesn't come back, so the client has to learn of
  // the building in another way.
  server.SpoilNext(ProtoDef::BUILDING_BUILD, {.lost = true, .isLast = true});
  Taps({"BuildingConfirmPanel/RoundButton"});
  EXPECT_TRUE(Shows([&] { return !HomeMap::instance->IsPlacing(); }));
  // Exactly one more: the building in hand must not remain beside the one that the server made.
  EXPECT_EQ(city.MyAllBuildings().size(), count + 1);
}

TEST_F(CityOnScreenTest, TheOpeningWaitsForTheTutorialAndLeavesTheCityAsItWas) {
  NoviceGuid::instance().Play(1);
  // Counts how often the show reports back. The checks below depend on the running total.
  int steps = 0;
  auto next = [&] { ++steps; };
  auto scaffolding = [&] { return View(castle).Part("building")->IsActive(); };
  CityAni_Guid::Show("CityAni", 0, next);
  ASSERT_TRUE(Shows([&] { return steps == 1; }));
  // The show waits at its stop and reports once, however long the tutorial takes.
  Play("wait 3");
  EXPECT_EQ(steps, 1);
  EXPECT_FALSE(scaffolding());

  // The number leads on to a later part of the running show. The scaffolding appears in the
  // picture, though no upgrade was ordered.
  CityAni_Guid::Show("CityAni", 10, next);
  EXPECT_TRUE(Shows(scaffolding));
  ASSERT_TRUE(Shows([&] { return steps == 2; }));
  CityAni_Guid::Show("CityAni", 20, next);
  ASSERT_TRUE(Shows([&] { return steps == 3; }));
  EXPECT_FALSE(scaffolding());
  EXPECT_TRUE(toasts.empty()) << "nothing was finished";
  CityAni_Guid::Show("CityAni", 26, next);
  // The last part reports and then removes the show.
  EXPECT_TRUE(Shows([&] { return steps == 4 && !CityAni_Guid::current; }));

  CityAni_Guid::Show("CityAni", 10, next);
  EXPECT_TRUE(Shows(scaffolding));
  CityAni_Guid::current->Skip();
  EXPECT_TRUE(Shows([&] { return !CityAni_Guid::current; }));
  EXPECT_FALSE(scaffolding());
  // A skipped show doesn't report, so the count stays at 4.
  EXPECT_EQ(steps, 4);
  CityAni_Guid::Show("NoSuchShow", 0, next);
  EXPECT_TRUE(Shows([&] { return steps == 5; })) << "the tutorial goes on without it";

  CityAni_Guid::Show("CityAni", 10, next);
  EXPECT_TRUE(Shows(scaffolding));
  // Leaving the scene in mid-show must take the show along, and leave the castle's state as it
  // was.
  Scenes::LoadAsync("Login");
  EXPECT_TRUE(Shows([&] { return !CityAni_Guid::current; })) << "it goes with the city";
  EXPECT_EQ(castle->state, BuildingState::NORMAL);
}

TEST_F(CityOnScreenTest, ACityOfNobodyIsShownAsItIsWritten) {
  auto* preview = SceneObject::Create("preview")->Add<HomeMap_Guid>();
  // The component fills itself with a default city when it is added.
  EXPECT_GT(preview->object->ChildCount(), 10) << "the city that everybody begins with";
  // Entries are separated by semicolons, each a row and its cell. Two of the four are shown: the
  // second names no cell, and 5 is no row of a building.
  preview->CreateCityByStirng("1010101,28,28;1010201;1011501,16,29;5,1,1");
  // The count also shows that the default city was cleared away first.
  ASSERT_EQ(preview->object->ChildCount(), 2);
  EXPECT_TRUE(preview->object->Child(0)->Get<BuildingModel>()->Model());
  preview->object->DestroyNow();
}

}  // namespace
