// A small HTTP server with a table of routes: GET and HEAD.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "standin/Server.h"

class HttpServer : public Server {
 public:
  struct Request {
    std::string path;                          // decoded, without the query
    std::map<std::string, std::string> query;  // decoded
  };
  struct Reply {
    int status = 200;
    std::string body{};
    std::string type = "application/json";
  };
  using Handler = std::function<Reply(const Request&)>;
  // A path that ends in "/" serves everything below it.
  using Routes = std::vector<std::pair<std::string, Handler>>;

  HttpServer(std::string name, Routes routes) : Server(std::move(name)), routes(std::move(routes)) {}
  ~HttpServer() override { Stop(); }

  // Every request is answered with this status and no body, until it is set back to 0.
  void FailWith(int status);
  // From now on this path has this answer. A later one for the same path replaces it.
  void Answer(const std::string& path, Reply reply);
  // What was asked for, newest last.
  std::vector<Request> Seen();

 protected:
  void OnData(Connection& connection) override;

 private:
  Reply Serve(const std::string& target);

  Routes routes;
  std::map<std::string, Reply> fixed;
  std::vector<Request> seen;
  int failure = 0;
};
