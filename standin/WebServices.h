// What the client asks for over HTTP, as routes for an HttpServer.
#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "standin/HttpServer.h"

// Where the other services are, as "host:port". Asked for with each request, since ports are known late.
struct WebAddresses {
  std::function<std::string()> account;
  std::function<std::string()> info;
  std::function<std::string()> bundles;
  std::function<std::string()> game;
};

// The client's profile, the logins, the price list and the trade orders.
HttpServer::Routes AccountRoutes(const WebAddresses& addresses);

// Which game server an account plays on.
HttpServer::Routes InfoRoutes(const WebAddresses& addresses);

// The files below a folder that looks as the client asks for it: TARGET/VERSION/manifest.bin and
// TARGET/VERSION/assets/NAME.
HttpServer::Routes BundleRoutes(const std::filesystem::path& folder);

// The game server's command port: a command's text in, its result out.
HttpServer::Routes CommandRoutes(std::function<std::string(const std::string& command)> run);
