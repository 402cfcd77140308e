/*
 * Starts real game servers on the loopback address and talks to them over TCP, with a client that
 * frames its requests by hand and checks what comes back. The fixture fixes the server's clock, so
 * the absolute times in the replies can be turned into the seconds that Advance needs. Pushes and
 * replies share one stream; the client sets aside frames that nobody asked for yet, so tests may
 * await them in another order than they came in. The tests cover the city, training, saving,
 * changes of account and deliberate disturbances.
 */
#include "standin/GameServer.h"
#include "standin/rules/TroopRules.h"

#include <zlib.h>

#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "proto/MailMsg.pb.h"

namespace {

using asio::ip::tcp;

// The plainest client there can be: it writes a request and reads frames, one after the other.
class Client {
 public:
  struct Frame {
    int opcode = 0;
    int status = 0;
    std::string body;
    bool sound = false;  // the checksum is the body's
  };

  // Throws std::system_error if the server doesn't take the connection, which the test of bad days
  // relies on.
  explicit Client(const GameServer& server) {
    socket.connect(tcp::endpoint(asio::ip::address_v4::loopback(), server.Port()));
  }

  void Send(int opcode, const google::protobuf::Message& message) {
    // Forgets the frames put aside for earlier requests, so that an old push can't be taken for a
    // new one. Frames still unread in the socket are not dropped.
    passed.clear();
    std::string body = message.SerializeAsString();
    // The length is given because the head contains zero bytes, at the first of which the string
    // would otherwise end.
    std::string frame("\x0A\xAA\0\0\0\0\0\0\x34\0\0\0\0", 13);
    frame[3] = static_cast<char>(opcode >> 8);
    frame[4] = static_cast<char>(opcode);
    // The length of a request has two bytes, high one first, so a body can have at most 65535.
    frame[11] = static_cast<char>(body.size() >> 8);
    frame[12] = static_cast<char>(body.size());
    asio::write(socket, asio::buffer(frame + body));
  }

  // None once the connection is closed.
  std::optional<Frame> Read() {
    // The head of a reply is two bytes longer than that of a request, as its length has four
    // bytes: opcode at 3, status at 5, checksum at 7, length at 11.
    std::string head(15, '\0');
    asio::error_code error;
    asio::read(socket, asio::buffer(head), error);
    if (error) return {};
    auto number = [&](size_t at, int width) {
      uint32_t value = 0;
      // The high byte comes first: 01 02 is 1 * 256 + 2 = 258. Without the cast, bytes from 0x80
      // on could be negative and spoil the bits above them.
      for (int i = 0; i < width; ++i) value = value << 8 | static_cast<uint8_t>(head[at + i]);
      return value;
    };
    Frame frame{static_cast<int16_t>(number(3, 2)), static_cast<int16_t>(number(5, 2)), "", false};
    frame.body.resize(number(11, 4));
    asio::read(socket, asio::buffer(frame.body), error);
    if (error) return {};
    // 78 9C is how a zlib stream of the usual compression level begins; other bodies are taken as
    // plain.
    if (frame.body.starts_with("\x78\x9C")) Inflate(frame.body);
    uint32_t sum = 0;
    // The checksum is that of the unpacked body, so this has to come after Inflate. Of each byte
    // the low seven bits count: 81 and 02 give 1 + 2 = 3.
    for (char byte : frame.body) sum += byte & 0x7F;
    frame.sound = sum == number(7, 4);
    return frame;
  }

  // The next frame of an opcode that has come since the last request: pushes arrive before the reply.
  template<class Message>
  Message Await(int opcode) {
    Message message;
    while (auto frame = Next(opcode)) {
      EXPECT_EQ(frame->status, 0);
      EXPECT_TRUE(message.ParseFromString(frame->body));
      return message;
    }
    ADD_FAILURE() << "the connection ended before a frame " << opcode;
    return message;
  }

  pb::LoginResponseMsg Login(const char* account = "player-1") {
    pb::LoginReq request;
    request.set_uuid(account);
    Send(ProtoDef::LOGINREQ, request);
    return Await<pb::LoginResponseMsg>(ProtoDef::LOGINREQ);
  }

 private:
  // Takes the earliest frame of the opcode that was put aside, and otherwise reads on, keeping
  // what it passes over. None means the connection has closed.
  std::optional<Frame> Next(int opcode) {
    auto found = std::ranges::find(passed, opcode, &Frame::opcode);
    while (found == passed.end()) {
      std::optional<Frame> frame = Read();
      if (!frame || frame->opcode == opcode) return frame;
      passed.push_back(*std::move(frame));
      // Adding to the vector can move its frames and make the old iterator invalid, so it is set
      // again.
      found = passed.end();
    }
    Frame frame = std::move(*found);
    passed.erase(found);
    return frame;
  }

  // Returns nothing because ASSERT_EQ can only be used in a void function. There is room for 1
  // MiB; a larger body fails the check and stays packed.
  static void Inflate(std::string& body) {
    std::string plain(1 << 20, '\0');
    uLongf size = plain.size();
    ASSERT_EQ(uncompress(reinterpret_cast<Bytef*>(plain.data()), &size,
                         reinterpret_cast<const Bytef*>(body.data()), body.size()),
              Z_OK);
    body = plain.substr(0, size);
  }

  std::vector<Frame> passed;
  asio::io_context io;
  // Must stay below io: members are made in the order they are declared, and the socket needs it.
  tcp::socket socket{io};
};

class GameServerTest : public testing::Test {
 protected:
  void SetUp() override {
    server.SetClock(1'700'000'000, 0);
    server.Start();
  }

  GameServer server;
};

pb::BuildingReqMsg For(int64_t building) {
  pb::BuildingReqMsg request;
  request.set_id(building);
  return request;
}

}  // namespace

TEST_F(GameServerTest, LogsInAndRaisesABuilding) {
  Client client(server);
  pb::LoginResponseMsg login = client.Login();
  EXPECT_EQ(login.servertime(), 1'700'000'000);
  ASSERT_GT(login.buildinglist().buildinglist_size(), 0);
  EXPECT_GT(login.userwall().health(), 0);
  pb::UserBuildingMsg castle = login.buildinglist().buildinglist(0);

  client.Send(ProtoDef::BUILDING_UPGRADE, For(castle.id()));
  EXPECT_EQ(client.Await<pb::UserBuildingMsg>(ProtoDef::BUILDING_UPGRADE).state(), 2);
  // This push came before the reply awaited above and was put aside meanwhile.
  auto queue = client.Await<pb::UserQueueMsg>(ProtoDef::PUSH_QUEUE_MSG);
  EXPECT_EQ(queue.targetid(), castle.id());
  EXPECT_LT(client.Await<pb::UserResourceMsg>(ProtoDef::PUSH_USERRESOURCE_MSG).food(),
            login.resource().food());

  constexpr int RuinedHospital = 1011900;
  pb::Int64Resp ruin;
  for (const pb::UserBuildingMsg& building : login.buildinglist().buildinglist()) {
    if (building.itemid() == RuinedHospital) ruin.set_param(building.id());
  }
  client.Send(ProtoDef::C2S_BUILDING_RESTORE, ruin);
  // Not Await, which would count the refusal as a failure.
  auto refused = client.Read();
  ASSERT_TRUE(refused);
  EXPECT_NE(refused->status, 0) << "one builder can't do two jobs";

  // Advance takes seconds while finishtime is a moment, so the start of the clock is subtracted.
  server.Advance(queue.finishtime() - 1'700'000'000);
  auto raised = client.Await<pb::UserBuildingMsg>(ProtoDef::PUSH_USERBUILDING_MSG);
  EXPECT_EQ(raised.op(), 3);
  EXPECT_EQ(raised.itemid(), queue.itemid());
  // The push of the upgrade's start is no longer among the frames put aside, so this is a later
  // one. An itemid of 0 shows that the builder is free again.
  EXPECT_EQ(client.Await<pb::UserQueueMsg>(ProtoDef::PUSH_QUEUE_MSG).itemid(), 0);
}

TEST_F(GameServerTest, TheCityTakesOnlyWhatItHasRoomFor) {
  constexpr int Farm = 1011501;
  constexpr int Saloon = 1012101;
  constexpr int WatchTower = 1010301;
  Client client(server);
  const pb::UserBuildingMsg castle = client.Login().buildinglist().buildinglist(0);
  auto isBuilt = [&](int row, int x, int y) {
    pb::BuildingReqMsg request;
    request.set_itemid(row);
    request.set_x(x);
    request.set_y(y);
    client.Send(ProtoDef::BUILDING_BUILD, request);
    auto frame = client.Read();
    while (frame && frame->opcode != ProtoDef::BUILDING_BUILD) frame = client.Read();
    return frame && frame->status == 0;
  };
  EXPECT_FALSE(isBuilt(Farm, castle.x(), castle.y())) << "taken ground";
  EXPECT_FALSE(isBuilt(Farm, 60, 4)) << "beyond the city";
  EXPECT_FALSE(isBuilt(Saloon, 4, 4)) << "there is one already";
  EXPECT_FALSE(isBuilt(WatchTower, 4, 4)) << "the castle is too low";
  // The same ground on which the saloon and the tower were refused, so it wasn't the place that
  // stood in their way.
  EXPECT_TRUE(isBuilt(Farm, 4, 4));
}

TEST_F(GameServerTest, TrainsTroopsAndHandsThemOver) {
  Client client(server);
  client.Login();
  int troop = TroopRules::Get().troops.begin()->first;
  pb::BuildingReqMsg request;
  request.mutable_item1()->set_itemid(troop);
  request.mutable_item1()->set_itemcount(20);
  client.Send(ProtoDef::C2S_BUILDING_TRAINARMY, request);
  auto training = client.Await<pb::UserArmyMsg>(ProtoDef::C2S_BUILDING_TRAINARMY);
  EXPECT_EQ(training.training(), 20);

  server.Advance(training.trainfinishtime() - 1'700'000'000);
  pb::BuildingReqMsg collect;
  collect.set_itemid(troop);
  client.Send(ProtoDef::C2S_BUILDING_GETARMY, collect);
  auto home = client.Await<pb::UserArmyMsg>(ProtoDef::C2S_BUILDING_GETARMY);
  // The troops join the others when they are collected; the count from the start of the training
  // didn't include them.
  EXPECT_EQ(home.freecount(), training.freecount() + 20);
  EXPECT_EQ(home.training(), 0);
}

TEST_F(GameServerTest, KeepsThePlayerInItsFile) {
  std::filesystem::path file = std::filesystem::temp_directory_path() / "marchland_player_test.json";
  // A file left by a run that broke off would otherwise bring its own player along.
  std::filesystem::remove(file);
  int64_t castle = 0;
  {
    GameServer first(file);
    first.Start();
    Client client(first);
    castle = client.Login().buildinglist().buildinglist(0).id();
    pb::BuildingReqMsg move = For(castle);
    move.set_x(5);
    move.set_y(4);
    client.Send(ProtoDef::BUILDING_MOVE, move);
    client.Await<pb::UserBuildingMsg>(ProtoDef::BUILDING_MOVE);
  }
  GameServer second(file);
  second.Start();
  EXPECT_EQ(Client(second).Login().buildinglist().buildinglist(0).x(), 5);
  std::filesystem::remove(file);
}

TEST_F(GameServerTest, WhoComesBackAfterAnotherPlayerFindsHisEventsAsTheyAre) {
  constexpr int kRounds = 14 * 86400;
  // Counts the mails of whoever logged in last, so the same call speaks of a different player
  // after each login.
  auto rewards = [&] {  // by mail, of the event of spending
    return server.WithPlayer([](Player& player) {
      return std::ranges::count_if(player.Kept<pb::UserMailList>().maillist(), [](const auto& mail) {
        return mail.has_paramlist() && mail.paramlist().pairlist(0).value() == "2401101";
      });
    });
  };
  Client client(server);
  client.Login();
  server.WithPlayer([](Player& player) { player.Pay({{Player::Gold, 600}}); });
  client.Login("player-2");
  // The events end while the second player is logged in, so the first one's reward has to be
  // settled when he returns.
  server.Advance(kRounds);
  EXPECT_EQ(rewards(), 0) << "he has spent nothing";
  // The second round shows that coming back again doesn't bring the reward twice.
  for (int login = 0; login < 2; ++login) {
    client.Login();
    EXPECT_EQ(rewards(), 1);
    const auto told = server.WithPlayer([](Player& player) { return player.Kept<pb::LoginPushMsg>(); });
    for (const pb::CostActivityInfoResp& event : told.costactivityinforesp()) {
      // The event he finds is the current one, still to end and with his score at zero, not the
      // one he spent his gold in.
      EXPECT_GT(event.endtimesec(), server.Now());
      EXPECT_EQ(event.score(), 0);
    }
    client.Login("player-2");
  }
}

TEST_F(GameServerTest, HasBadDays) {
  Client client(server);
  // SpoilNext affects one frame of the opcode, whereas SetBadDay holds until it is set again.
  server.SpoilNext(ProtoDef::LOGINREQ, {.status = 1030});
  pb::LoginReq login;
  login.set_uuid("player-1");
  client.Send(ProtoDef::LOGINREQ, login);
  EXPECT_EQ(client.Read()->status, 1030);
  // Frames now arrive in bits, and the client has to put them together; asio::read goes on until
  // its buffer is full.
  server.SetBadDay({.pieces = 1});
  client.Login();
  client.Await<pb::LoginPushMsg>(ProtoDef::PUSH_LOGIN_PUSH);
  server.SetBadDay({});

  server.SpoilNext(ProtoDef::HEARTBEAT, {.lost = true});
  server.SpoilNext(ProtoDef::HEARTBEAT, {.wrongChecksum = true});
  client.Send(ProtoDef::HEARTBEAT, pb::ItemSpecMsg());
  client.Send(ProtoDef::HEARTBEAT, pb::ItemSpecMsg());
  // Three requests bring two frames: the first reply is lost, the second has a wrong checksum and
  // the third is as it should be.
  client.Send(ProtoDef::HEARTBEAT, pb::ItemSpecMsg());
  EXPECT_FALSE(client.Read()->sound);
  EXPECT_TRUE(client.Read()->sound);

  server.SetBadDay({.late = true});
  client.Send(ProtoDef::C2S_WALL_INFO, pb::BuildingReqMsg());
  EXPECT_EQ(server.Connections(), 1);
  // The end of the bad day lets the delayed reply go, so it can be read now.
  server.SetBadDay({});
  EXPECT_EQ(client.Read()->opcode, ProtoDef::C2S_WALL_INFO);
  // Seven bytes are less than the 15 of a head, so the very first read fails.
  server.SetBadDay({.breakAfter = 7});
  client.Send(ProtoDef::HEARTBEAT, pb::ItemSpecMsg());
  EXPECT_FALSE(client.Read()) << "half a frame, and then nothing";

  server.SetBadDay({.refuse = true});
  EXPECT_THROW(Client{server}, std::system_error);
  server.SetBadDay({});
  // The server has come through all of this and still accepts a new client.
  Client(server).Login();
}
