/*
 * Runs the client socket against a plain asio socket on this machine, the far end. The client
 * reports through callbacks, which the tests turn into futures; the far end uses blocking calls,
 * so io is never run. In what Wait returns, an empty text means success or a regular end, anything
 * else bytes, a failure or a timeout.
 */
#include "engine/network/Socket.h"

#include <gtest/gtest.h>

#include <asio.hpp>
#include <future>

namespace {

using asio::ip::tcp;

class SocketTest : public testing::TestWithParam<const char*> {
 protected:
  // Gives up after 5 seconds, so a lost callback fails the test instead of hanging it.
  static std::string Wait(std::future<std::string> result) {
    return result.wait_for(std::chrono::seconds(5)) == std::future_status::ready ? result.get()
                                                                                 : "nothing came";
  }
  std::string Read() {
    // Shared with the callback, which may come after Wait has given up.
    auto result = std::make_shared<std::promise<std::string>>();
    socket.Read([result](std::string_view bytes, const std::string& failure) {
      result->set_value(std::string(bytes) + failure);
    });
    return Wait(result->get_future());
  }

  asio::io_context io;
  Socket socket;
};

TEST_P(SocketTest, TalksUntilTheFarEndIsGone) {
  tcp::acceptor acceptor(io);
  // Port 0 lets the system choose a free one, read back below for Connect.
  tcp::endpoint endpoint(asio::ip::make_address(GetParam()), 0);
  asio::error_code error;
  acceptor.open(endpoint.protocol(), error);
  if (!error) acceptor.bind(endpoint, error);
  if (error) GTEST_SKIP() << "no such addresses here: " << error.message();
  acceptor.listen();

  auto connected = std::make_shared<std::promise<std::string>>();
  socket.Connect(GetParam(), acceptor.local_endpoint().port(), 30000,
                 [=](const std::string& failure) { connected->set_value(failure); });
  tcp::socket farEnd = acceptor.accept();
  ASSERT_EQ(Wait(connected->get_future()), "");
  EXPECT_TRUE(socket.IsConnected());
  EXPECT_TRUE(socket.IsAlive());

  // More than the platform takes at once, so that the second text has to wait.
  const std::string large(8'000'000, 'a');
  socket.Write(large, {});
  socket.Write("b", {});
  // asio::read waits until the buffer is full, so its size has to match both texts exactly.
  std::string received(large.size() + 1, '\0');
  asio::read(farEnd, asio::buffer(received));
  EXPECT_TRUE(received == large + "b");

  // The 10 leaves out the literal's closing zero.
  asio::write(farEnd, asio::buffer("last words", 10));
  farEnd.close();
  EXPECT_EQ(Read(), "last words");
  // No bytes and no failure mark the end of the stream.
  EXPECT_EQ(Read(), "");
  EXPECT_FALSE(socket.IsAlive());
}

TEST_F(SocketTest, AFailedWriteLeavesWhatCameBefore) {
  tcp::acceptor acceptor(io, tcp::endpoint(asio::ip::address_v4::loopback(), 0));
  auto connected = std::make_shared<std::promise<std::string>>();
  socket.Connect("127.0.0.1", acceptor.local_endpoint().port(), 30000,
                 [=](const std::string& failure) { connected->set_value(failure); });
  tcp::socket farEnd = acceptor.accept();
  ASSERT_EQ(Wait(connected->get_future()), "");
  asio::write(farEnd, asio::buffer("last words", 10));
  // A lingering time of 0 turns the close into a reset.
  farEnd.set_option(asio::socket_base::linger(true, 0));  // the close tells the client of an error
  farEnd.close();
  auto written = std::make_shared<std::promise<std::string>>();
  socket.Write("too late", [=](const std::string& failure) { written->set_value(failure); });
  EXPECT_NE(Wait(written->get_future()), "");
  // The failed write doesn't close the client, so the bytes that had arrived can still be read;
  // the read after them meets the end.
  EXPECT_TRUE(socket.IsConnected());
  EXPECT_EQ(Read(), "last words");
  Read();
  EXPECT_FALSE(socket.IsAlive());
}

TEST_F(SocketTest, NothingCompletesAfterTheClose) {
  tcp::acceptor acceptor(io, tcp::endpoint(asio::ip::address_v4::loopback(), 0));
  auto connected = std::make_shared<std::promise<std::string>>();
  socket.Connect("127.0.0.1", acceptor.local_endpoint().port(), 30000,
                 [=](const std::string& failure) { connected->set_value(failure); });
  tcp::socket farEnd = acceptor.accept();
  ASSERT_EQ(Wait(connected->get_future()), "");
  // Still waiting when Close comes; its callback must never run.
  socket.Read([](auto, auto&) { ADD_FAILURE(); });
  socket.Close();
  char byte;
  asio::error_code error;
  // Blocks until the close has reached the far end.
  farEnd.read_some(asio::buffer(&byte, 1), error);
  EXPECT_EQ(error, asio::error::eof);
  EXPECT_FALSE(socket.IsAlive());
}

INSTANTIATE_TEST_SUITE_P(Addresses, SocketTest, testing::Values("127.0.0.1", "::1"));

}  // namespace
