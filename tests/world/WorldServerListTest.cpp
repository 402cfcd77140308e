/*
 * Checks how tiles, kingdoms and the server list fit together on a world made of maps of 1200 by
 * 1200 tiles. The fixture loads a small table of kingdom places, logs the player in to kingdom 7
 * and lets the list's Init run before a test begins. Offsets are then counted from that kingdom,
 * and Open plays the server's answer about which kingdoms are open.
 */
#include "world/WorldServerList.h"

#include "tests/player/PlayerFixture.h"
#include "world/WorldMapDef.h"

namespace {

class WorldServerListTest : public PlayerTest {
 protected:
  // Kingdom 7 is the player's; 8 lies above it, 9 left of it, 10 at no readable place.
  WorldServerListTest() {
    LoadTables({{"ConfServerList", "Id\tPos\n7\t5,5\n8\t5,6\n9\t4,5\n10\tnowhere\n"}});
    Start<::Login>();
    pb::LoginResponseMsg reply;
    reply.set_serverid(7);
    Login(reply);
    ::Login::instance().StartRoutine(servers.Init());
    // Init runs as a routine that goes on with the frames, so two of them pass before a test uses
    // the list.
    FrameLoop::Step(0);
    FrameLoop::Step(0);
  }
  void Open(std::initializer_list<int> ids) {
    pb::ServerListResp list;
    for (int id : ids) list.add_servers()->set_serverid(id);
    servers.RecvServerListInfo(list);
  }
  WorldServerList servers;
};

TEST_F(WorldServerListTest, TilesBelongToKingdomsAcrossTheirEdges) {
  EXPECT_EQ(WorldMapUtils::PointToId(3, 7), 3607);
  EXPECT_EQ(WorldMapUtils::IdToPoint(3607), (Vector2Int{3, 7}));
  // Positions are rounded down and not towards zero: -0.5 belongs to tile -1.
  EXPECT_EQ(WorldMapUtils::PositionToPoint({-0.5f, 3, 2.9f}), (Vector2Int{-1, 2}));
  EXPECT_EQ(servers.ResizeToMapPos(-1, 1200), (Vector2Int{1199, 0}));
  EXPECT_EQ(servers.ResizeToMapPos(-1200, -1201), (Vector2Int{0, 1199}));

  struct Case {
    int x, y, kingdom;
  };
  // At x -1200 the tile is still the last one of kingdom 9; at -1201 it would be in a kingdom at
  // 3,5, which the table doesn't have, so the answer is 0.
  for (auto [x, y, kingdom] : {Case{0, 0, 7},
                               {1199, 1199, 7},
                               {600, 1200, 8},
                               {-1, 0, 9},
                               {-1200, 1199, 9},
                               {-1201, 0, 0},
                               {1200, 0, 0},
                               {-1, -1, 0}}) {
    EXPECT_EQ(servers.GetServerId(x, y), kingdom) << x << "," << y;
  }
  EXPECT_EQ(servers.GetMapOffset(7), (Vector2Int{0, 0}));
  EXPECT_EQ(servers.GetMapOffset(9), (Vector2Int{-1, 0}));
  EXPECT_EQ(servers.GetMapPos(10), (Vector2Int{0, 0}));
  // One step in x is worth 100000 and one in y is worth 1, so (1, 2) lies 100002 beyond (0, 0).
  EXPECT_EQ(WorldServerList::PosToPosId(1, 2) - WorldServerList::PosToPosId(0, 0), 100002);
  EXPECT_TRUE(servers.IsMyMap(7));
  EXPECT_FALSE(servers.IsMyMap(8));
}

TEST_F(WorldServerListTest, OnlyOpenKingdomsAreNeighbours) {
  Open({7, 8});
  // The eight places go round the kingdom: the first is above it, the seventh left of it. Those
  // without an open kingdom hold -1.
  EXPECT_EQ(servers.GetNeighbourIdLocal(7), (std::vector{8, -1, -1, -1, -1, -1, -1, -1}));
  Open({7, 8, 9});
  EXPECT_TRUE(servers.GetNeighbourIdLocal(10).empty());  // it has no place; asking drops what was known
  EXPECT_EQ(servers.GetNeighbourIdLocal(7), (std::vector{8, -1, -1, -1, -1, -1, 9, -1}));
}

TEST_F(WorldServerListTest, TheListIsLaidOutAsASpiral) {
  Open({3, 1, 5, 2, 4});
  EXPECT_EQ(servers.serverMatrix.side, 15);
  EXPECT_EQ(servers.sortedServerInfos.front()->serverid(), 1);
  // Ids are sorted first, then wind outwards from (5, 5): right, up, and left twice. (4, 5) would
  // be next and is still empty.
  const Vector2Int expected[] = {{5, 5}, {6, 5}, {6, 6}, {5, 6}, {4, 6}};
  for (int i = 0; i < 5; ++i) EXPECT_EQ(servers.serverMatrix.At(expected[i].x, expected[i].y).id, i + 1);
  EXPECT_EQ(servers.serverMatrix.At(4, 5).state, 0);
  Open({});
  EXPECT_EQ(servers.serverMatrix.side, 0);
  EXPECT_FALSE(servers.IsServerIdOpened(1));
}

}  // namespace
