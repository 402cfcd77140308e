// What a new player has done after a while: his institute stands, and a monster is beaten.
#pragma once

#include "features/quests/UserMission.h"
#include "standin/Commands.h"
#include "standin/requests/Missions.h"
#include "tests/city/CityOnScreen.h"

class FirstQuestsTest : public CityOnScreenTest {
 protected:
  FirstQuestsTest() {
    const int64_t ruin = city.GetMaxBuildByType(BuildingType::RESEARCH_INSTITUTE)->id;
    server.WithPlayer([=](Player& player) {
      Command::Run(player, Concat("building ", ruin, " 1"));
      constexpr int kCoyote = 1230001;
      Missions::Count(player, Missions::Hunt, kCoyote);
    });
    EXPECT_TRUE(Shows([this] { return missions.MainMission && missions.MainMission->IsReady(); }));
  }
  UserMission& missions = UserMission::instance();
};
