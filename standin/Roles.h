// Whom the game server keeps besides the one who plays: other accounts, and the other roles of his own.
#pragma once

#include <filesystem>
#include <map>
#include <string>

#include "standin/Player.h"

class Roles {
 public:
  // Beside this file those who don't play are kept; without one they last as long as the server.
  explicit Roles(std::filesystem::path saved) : saved(std::move(saved)) {}

  // Whom the login asks for takes the place of the player.
  void Enter(Player& player, const pb::LoginReq& login);

  static constexpr int kKingdoms = 5;  // that are open, from 1
  static pb::SeverInfo Kingdom(const Player& player, int id);
  // The player himself, and the account's others.
  static pb::RoleChangeResp Of(Player& player);

 private:
  void Choose(Player& player, const pb::LoginReq& login);
  void Swap(Player& player, const std::string& leaves, const std::string& comes);
  std::filesystem::path FileOf(const std::string& key) const;

  std::filesystem::path saved;
  std::map<std::string, Player> resting;
};
