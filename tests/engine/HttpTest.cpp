/*
 * Runs the HTTP client against a small server on the loopback address, which sends fixed texts
 * from its own thread. The tests drive the client themselves: Finished calls UpdateAll until the
 * request is done, and then status, error, body and files are compared. The server can cut an
 * answer short or stay silent, so broken and stalled transfers can be told from complete ones.
 */
#include "engine/network/Http.h"

#include <gtest/gtest.h>

#include <asio.hpp>
#include <map>
#include <thread>

#include "engine/files/Files.h"
#include "tests/TestFolder.h"

using namespace std::chrono_literals;

namespace {

// Answers each request line with a fixed text and closes; an unknown one stays without an answer.
class Server {
 public:
  using Answers = std::map<std::string, std::string>;
  // The thread starts in the body, when the acceptor and the flag that Run uses have been built.
  explicit Server(Answers answers) : answers(std::move(answers)) {
    thread = std::thread([this] { Run(); });
  }
  ~Server() {
    // Run sits in accept, so the flag alone wouldn't reach it. The connection wakes it, and as the
    // flag was set before, it returns; otherwise join would wait forever.
    isEnding = true;
    asio::ip::tcp::socket(io).connect(acceptor.local_endpoint());
    thread.join();
  }
  std::string Url(std::string path) { return "http://127.0.0.1:" + std::to_string(port) + path; }

 private:
  void Run() {
    // Keeps these sockets open until the server ends. Destroying them would close the connection,
    // and the client would see an end instead of silence.
    std::vector<asio::ip::tcp::socket> unanswered;
    while (true) {
      auto socket = acceptor.accept();
      if (isEnding) return;
      std::string request;
      // With an error code, a client that hangs up early causes no exception, which would end the
      // whole program if it left the thread.
      asio::error_code error;
      // The blank line ends the headers, and the requests here have no body after it.
      asio::read_until(socket, asio::dynamic_buffer(request), "\r\n\r\n", error);
      // "GET /ok HTTP/1.1" is looked up as "GET /ok".
      auto answer = answers.find(request.substr(0, request.find(" HTTP")));
      if (answer == answers.end()) {
        unanswered.push_back(std::move(socket));
      } else {
        // The socket closes at the end of this turn of the loop, which leaves /half with 5 of its
        // 50 promised bytes.
        asio::write(socket, asio::buffer(answer->second), error);
      }
    }
  }
  Answers answers;
  std::atomic<bool> isEnding{false};
  asio::io_context io;
  // Port 0 lets the system choose a free port, which the next member reads back. The order of
  // these members matters: each is built from the one before.
  asio::ip::tcp::acceptor acceptor{io, {asio::ip::address_v4::loopback(), 0}};
  int port = acceptor.local_endpoint().port();
  std::thread thread;
};

// Has no limit of its own, so the request must end by an answer, a failure or its stall time.
HttpRequest Finished(HttpRequest request) {
  while (!request.IsDone()) HttpRequest::UpdateAll(1s);
  return request;
}

}  // namespace

TEST(Http, TellsAnswersStatusesAndBrokenTransfersApart) {
  Server server(
      {{"GET /ok", "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello"},
       {"HEAD /ok", "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\n"},
       {"GET /moved", "HTTP/1.1 302 Found\r\nLocation: /ok\r\nContent-Length: 0\r\n\r\n"},
       {"GET /away", "HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n"},
       {"GET /none", "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone"},
       {"GET /half", "HTTP/1.1 200 OK\r\nContent-Length: 50\r\n\r\nhello"}});
  // Status and network error are independent: 404 is a complete answer, though no success, while
  // /half has status 200 and still fails for its missing bytes. The redirect to a file isn't
  // followed, so its 302 remains.
  struct {
    const char* path;
    bool isNetworkError;
    int status;
    const char* body;
  } cases[] = {{"/ok", false, 200, "hello"},
               {"/moved", false, 200, "hello"},
               {"/away", true, 302, ""},
               {"/none", false, 404, "gone"},
               {"/half", true, 200, "hello"}};
  for (auto& c : cases) {
    HttpRequest request = Finished(HttpRequest::Get(server.Url(c.path)));
    EXPECT_EQ(request.IsNetworkError(), c.isNetworkError) << c.path;
    EXPECT_EQ(request.Status(), c.status) << c.path;
    EXPECT_EQ(request.Body(), c.body) << c.path;
    EXPECT_EQ(request.IsSuccess(), request.Error().empty()) << c.path;
    EXPECT_EQ(request.IsSuccess(), !c.isNetworkError && c.status < 400) << c.path;
  }
  HttpRequest head = Finished(HttpRequest::Head(server.Url("/ok")));
  EXPECT_TRUE(head.IsSuccess());
  // A HEAD answer has no body, so the 5 comes from the Content-Length header.
  EXPECT_EQ(head.TotalBytes(), 5);

  HttpRequest refused = Finished(HttpRequest::Get("http://127.0.0.1:1/"));
  EXPECT_TRUE(refused.IsNetworkError());
  // No answer came, so there is no status to report.
  EXPECT_EQ(refused.Status(), 0);
  EXPECT_TRUE(Finished(HttpRequest::Get("file:///etc/passwd")).IsNetworkError());
}

TEST(Http, AFileAppearsOnlyWhenItIsWhole) {
  Server server({{"GET /ok", "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello"},
                 {"GET /none", "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone"},
                 {"GET /half", "HTTP/1.1 200 OK\r\nContent-Length: 50\r\n\r\nhello"}});
  for (const char* path : {"/ok", "/none", "/half"}) {
    HttpOptions options;
    // Skips the slash, since joining an absolute path such as "/ok" would replace the folder
    // instead of extending it.
    options.file = TestFolder() / "bundles" / (path + 1);
    HttpRequest request = Finished(HttpRequest::Get(server.Url(path), options));
    EXPECT_EQ(Files::Exists(options.file), request.IsSuccess()) << path;
    // The name used during the transfer must be gone after a failure too.
    EXPECT_FALSE(Files::Exists(options.file.native() + ".part")) << path;
  }
  EXPECT_EQ(Files::Read(TestFolder() / "bundles/ok"), "hello");
}

TEST(Http, AnAnswerLongerThanItsLimitIsRefused) {
  Server server(Server::Answers{{"GET /ok", "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello"}});
  HttpOptions options;
  // The limit itself is still allowed: 5 bytes pass with 5 and fail with 4, and then the body is
  // empty, not cut.
  options.maxBytes = 5;
  EXPECT_TRUE(Finished(HttpRequest::Get(server.Url("/ok"), options)).IsSuccess());
  options.maxBytes = 4;
  HttpRequest request = Finished(HttpRequest::Get(server.Url("/ok"), options));
  EXPECT_TRUE(request.IsNetworkError());
  EXPECT_EQ(request.Error(), "the answer is longer than 4 bytes");
  EXPECT_EQ(request.Body(), "");
}

TEST(Http, AStalledTransferEndsAndACancelledOneIsForgotten) {
  // The server knows no answers, so it leaves every request in silence.
  Server server({});
  HttpOptions options;
  options.stall = 1s;
  // The result is dropped at once, and the request after it must still run to its own end.
  HttpRequest::Get(server.Url("/cancelled"), options);
  HttpRequest request = Finished(HttpRequest::Get(server.Url("/silent"), options));
  EXPECT_TRUE(request.IsNetworkError());
  EXPECT_EQ(request.Status(), 0);
  EXPECT_FALSE(request.Error().empty());
}

TEST(Http, QueryValuesAreEscaped) {
  // A space becomes %20, so a plus has to be escaped to stay a plus. The ü is two bytes in UTF-8
  // and gives two escapes.
  EXPECT_EQ(PercentEncode("a b&c=ü+-._~"), "a%20b%26c%3D%C3%BC%2B-._~");
}
