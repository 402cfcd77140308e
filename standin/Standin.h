// Every outside service of the client on this machine, joined to each other. ./run starts one beside the
// client; a test starts as much of it as it needs.
#pragma once

#include <filesystem>

#include "engine/device/PhoneChannel.h"
#include "standin/GameServer.h"
#include "standin/HttpServer.h"
#include "standin/PhoneSdk.h"

class Standin {
 public:
  // The bundles that the build has packed, and the file that keeps the player. Both may be empty.
  Standin(const std::filesystem::path& bundles, const std::filesystem::path& player,
          PhoneSdk::Deliver deliver = PhoneChannel::Deliver);
  ~Standin();

  // On free ports, but for the command port, which has its usual number unless it is taken. From then on the
  // phone answers; phone.Start() follows once the object exists that it speaks to first.
  void Start(uint16_t commandPort = 8070);

  // Real services that the client is sent to instead of those here, as "host:port".
  struct {
    std::string info, bundles, game;
  } elsewhere;

  GameServer game;
  HttpServer account;  // its address is the one setting that the client needs
  HttpServer info;
  HttpServer bundles;
  HttpServer commands;
  PhoneSdk phone;
};
