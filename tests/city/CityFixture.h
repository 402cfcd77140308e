// A city of a few kinds of buildings, whose rows are its level and type: farm 3 is row 1503.
#pragma once

#include "city/BuildingKinds.h"
#include "city/CityManager.h"
#include "player/UserBuff.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "tests/player/PlayerFixture.h"

// Gives a test the city manager over small tables, and a login with the buildings that the test
// names. The manager is a singleton, so tests reach the same object through city as the program
// does.
class CityTest : public PlayerTest {
 protected:
  CityTest() {
    LoadTables({{"ConfBuilding", Rows()},
                {"ConfBuildingAmount", "Id\tBuildNum\n1\t15:2\n2\t15:2\n3\t15:3\n"},
                {"ConfParameter", "Id\tValue\nBuildingList1\t1501,2801\nBuildingList2\t1501\n"},
                {"ConfEffectBuff", "Id\tType\tValueType\n1\t1050380\t10000\n2\t1050380\t1\n"},
                {"ConfArmy", "Id\tArmyType\tUnLockLimit\n1020001\t1\t1\n1020002\t1\t3\n1020003\t2\t1\n"}});
    // The tables are loaded by now, so a manager finds its rows from the start.
    Start<CityManager, UserResource, UserQueue, UserBuff>();
  }
  // The hook is static and outlives the test, so a darkness set by one test has to be taken back.
  ~CityTest() override { CityGrid::isInBlack = {}; }

  static constexpr int kFarm = 1501, kCamp = 401, kRoad = 2801, kRuin = 1500, kTree = 3001;

  // Production counts from kNow: a farm has nothing to collect until the test moves the time on.
  static pb::UserBuildingMsg At(int64_t id, int row, int x, int y, OP op = OP::NONE) {
    pb::UserBuildingMsg building;
    building.set_id(id);
    building.set_itemid(row);
    building.set_x(x);
    building.set_y(y);
    building.set_op(static_cast<int>(op));
    building.set_collecttime(kNow);
    return building;
  }
  // The list stands for the whole city, so a second login without a building removes it.
  void LoginWith(std::initializer_list<pb::UserBuildingMsg> buildings) {
    pb::LoginResponseMsg reply;
    for (auto& building : buildings) *reply.mutable_buildinglist()->add_buildinglist() = building;
    Login(reply);
  }
  // Needs an id that the city knows, as the pointer is dereferenced.
  BaseBuilding& Building(int64_t id) { return *city.Building(id); }

  CityManager& city = CityManager::instance();

 private:
  static std::string Rows() {
    std::string rows = "Id\tBuildingType\tLevel\tGridX\tGridY\tLimit\tOutput\tRecovery\n";
    auto add = [&](int type, int level, int size, std::string rest) {
      rows += Concat(type * 100 + level, '\t', type, '\t', level, '\t', size, '\t', size, '\t', rest, '\n');
    };
    for (int level = 1; level <= 3; ++level) {
      // Castle 3 asks for farm 2 and camp 1; the 0 between them asks for nothing.
      add(1, level, 4, level == 3 ? "1502;0;401\t\t0" : "\t\t0");
      // At 3600 an hour a farm yields one a second, and it is full at 1000.
      add(15, level, 3, "\t1000001,3600,1000\t0");
    }
    add(15, 0, 3, "\t\t0");
    add(2, 1, 2, "\t\t0");
    add(4, 1, 3, "\t\t0");
    add(28, 1, 1, "\t\t0");
    add(30, 1, 1, "\t\t1");
    return rows;
  }
};
