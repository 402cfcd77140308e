/*
 * Lets one Player object be played by many accounts and roles, by exchanging its whole content.
 * Enter has Choose find out whom the login means, first the account and then the role in it. Swap
 * puts the one who leaves into resting, and into a file if there is one, and fetches the other
 * from there or begins him anew. The account's name and the list of its other roles travel inside
 * the player, as a kept LoginReq and RoleChangeResp, so Choose writes them again after a swap.
 */
#include "standin/Roles.h"

#include <algorithm>
#include <array>
#include <functional>

#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "engine/values/Concat.h"
#include "standin/Rules.h"

namespace {

constexpr int kFirstRole = 100001;

// An account's key alone stands for the role that it played last.
std::string KeyOf(const std::string& account, int64_t role = 0) {
  // "abc" alone gives "abc/0", and its role 100002 gives "abc/100002". Choose never goes to a role
  // 0 by number, so the two can't meet.
  return account + "/" + std::to_string(role);
}

pb::RoleCountOfServer Describe(const Player& player) {
  constexpr int Castle = 1;
  pb::RoleCountOfServer role;
  *role.mutable_server() = Roles::Kingdom(player, player.state.serverid());
  pb::SimpleUserProfileResp& profile = *role.mutable_player();
  profile.set_k(player.state.serverid());
  profile.set_uid(player.state.gameuid());
  profile.set_level(player.state.general().level());
  profile.set_power(player.state.power());
  profile.set_head(player.state.general().photo());
  profile.set_name(player.state.general().name());
  profile.set_x(player.state.x());
  profile.set_y(player.state.y());
  profile.set_buildlevel(player.BuildingLevel(Castle));
  return role;
}

}  // namespace

pb::SeverInfo Roles::Kingdom(const Player& player, int id) {
  pb::SeverInfo server;
  server.set_serverid(id);
  server.set_ip("127.0.0.1");
  server.set_port(player.port);
  struct Known {
    const char *name, *king;
    int face;
  };
  constexpr std::array<Known, kKingdoms> kKnown{{{"Marchland", "Old Jasper", 1030004},
                                                 {"Silver Creek", "Abigail", 1030002},
                                                 {"Red Mesa", "Old Quincy", 1030006},
                                                 {"Lonely Pines", "Ruth", 1030003},
                                                 {"Gold Hollow", "Doc Rosa", 1030007}}};
  // Ids outside 1 to 5 borrow the nearest name and king, so the index stays in the array, while
  // flag and uid still follow the id: 3 gives Red Mesa, flag 4 and uid 900002.
  const Known& known = kKnown[static_cast<size_t>(std::clamp(id, 1, kKingdoms) - 1)];
  server.set_name(known.name);
  server.set_flag(id % 30 + 1);
  server.mutable_king()->set_name(known.king);
  server.mutable_king()->set_head(known.face);
  server.mutable_king()->set_uid(900000 + id - 1);
  return server;
}

pb::RoleChangeResp Roles::Of(Player& player) {
  // A copy, as the kept list holds only the others; the player himself is described afresh and
  // comes last.
  pb::RoleChangeResp roles = player.Kept<pb::RoleChangeResp>();
  // Where they live may have another port by now.
  for (auto& role : *roles.mutable_roles())
    *role.mutable_server() = Kingdom(player, role.server().serverid());
  *roles.add_roles() = Describe(player);
  return roles;
}

void Roles::Enter(Player& player, const pb::LoginReq& login) {
  // This comes first, since it may replace the whole player; the language and the server's name
  // belong to whoever comes in.
  Choose(player, login);
  const int number = Text::Parse<int>(login.lang()).value_or(0);
  const auto* language = ServerTable<ConfLanguageType>().dict.TryGetValue(number);
  if (language && !language->Type.empty()) {
    player.state.mutable_profile()->set_lang(std::string(language->Type));
  }
  pb::UserGeneralMsg& lord = *player.state.mutable_general();
  lord.set_servername(Kingdom(player, player.state.serverid()).name());
}

void Roles::Choose(Player& player, const pb::LoginReq& login) {
  // Testers play any account by its number.
  const std::string name =
      login.accountid() == 0 ? login.uuid() : Concat(login.uuid(), "#", login.accountid());
  std::string& account = *player.Kept<pb::LoginReq>().mutable_uuid();
  if (account.empty()) account = name;
  if (account != name) {
    Swap(player, KeyOf(account), KeyOf(name));
    // Kept is asked again because account now refers to the message of the one who left.
    player.Kept<pb::LoginReq>().set_uuid(name);
  }
  const int64_t current = player.state.gameuid();
  pb::RoleChangeResp others = Of(player);
  // The current role is among the others here, so an account with one role gets 100002 for its
  // second.
  const int64_t wanted = login.isnew() ? kFirstRole + others.roles_size() : login.gameuid();
  if (wanted == 0 || wanted == current) return;
  auto* list = others.mutable_roles();
  auto known = std::find_if(list->begin(), list->end(),
                            [&](const auto& role) { return role.player().uid() == wanted; });
  if (known == list->end() && !login.isnew()) return;  // he has no such role
  // The list becomes that of the one who comes: going from 100001 to 100002 takes out 100002 and
  // leaves 100001, which Of had added.
  if (known != list->end()) list->erase(known);
  Swap(player, KeyOf(name, current), KeyOf(name, wanted));
  player.Kept<pb::LoginReq>().set_uuid(name);
  player.Kept<pb::RoleChangeResp>() = others;
  if (!login.isnew()) return;
  player.state.set_gameuid(wanted);
  player.state.set_serverid(login.serverid());
  player.state.set_currentserver(login.serverid());
  player.state.mutable_profile()->set_serverid(login.serverid());
  player.state.mutable_kingdom()->set_originalkingdom(login.serverid());
  player.state.mutable_kingdom()->set_currentkingdom(login.serverid());
  player.state.mutable_general()->set_serverid(login.serverid());
  player.state.mutable_general()->set_name("Governor " + std::to_string(others.roles_size() + 1));
}

void Roles::Swap(Player& player, const std::string& leaves, const std::string& comes) {
  Player next;
  next.now = player.now;
  next.port = player.port;
  // Memory is asked before the file, and extract takes him out so that he isn't kept twice.
  if (auto known = resting.extract(comes)) {
    next = std::move(known.mapped());
    // The one who rested still has the time at which he left.
    next.now = player.now;
  } else if (saved.empty() || !next.Load(FileOf(comes))) {
    next.Begin();
  }
  // Saving has to come before the move below, which empties the player.
  if (!saved.empty()) player.Save(FileOf(leaves));
  resting.insert_or_assign(leaves, std::move(player));
  player = std::move(next);
}

// Accounts are named by the client, so their names stay out of paths.
std::filesystem::path Roles::FileOf(const std::string& key) const {
  std::filesystem::path path = saved;
  path += "-" + std::to_string(std::hash<std::string>()(key));
  return path;
}
