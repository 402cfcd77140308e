/*
 * Plays the game's server for one logged-in connection at a time, with a clock that can be set and
 * replies that can be spoilt on purpose. Update is the centre: it moves the player's time on, runs
 * the due steps and sends the pushes they leave, and ticks, requests and logins all pass through
 * it. Serve wraps what Answer returns in a frame; Answer deals with heartbeats and logins itself
 * and gives other requests to their registered handlers.
 */
#include "standin/GameServer.h"

#include <utility>

#include "data/tables/SystemTables.h"
#include "engine/values/Log.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "standin/Events.h"
#include "standin/Requests.h"
#include "standin/Rules.h"

namespace {

constexpr auto TickTime = std::chrono::milliseconds(200);

int64_t SystemTime() {
  return std::chrono::duration_cast<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch())
      .count();
}

// Logins are for the connection, not for the player.
bool IsDeed(int opcode) {
  const Opcode* row = ProtoDef::Find(opcode);
  return row && row->kind == Opcode::Kind::Acts && opcode > ProtoDef::C2S_ReConnect;
}

}  // namespace

GameServer::GameServer(std::filesystem::path saved)
    : Server("game server"), saved(std::move(saved)), clockBase(SystemTime()) {
  player.now = Time();
  // The parameter of the same name has been moved from, so the member has to be named with this.
  if (this->saved.empty() || !player.Load(this->saved)) player.Begin();
  Due::Run(player);
}

void GameServer::SpoilNext(int opcode, const Fault& fault) {
  // Faults wait in a queue for each opcode, and each one spoils a single request.
  Do([&] { faults[opcode].push_back(fault); });
}

void GameServer::SpoilNothing() {
  Do([&] { faults.clear(); });
}

void GameServer::Push(int opcode, const google::protobuf::Message& message, int16_t status) {
  Do([&] {
    if (session) session->Send(ReplyFrame(static_cast<int16_t>(opcode), status, message.SerializeAsString()));
  });
}

void GameServer::SetClock(int64_t now, double speed) {
  Do([&] {
    clockBase = now;
    // The elapsed time is counted from here, so the new speed doesn't apply to time that has
    // already passed.
    clockSet = Clock::now();
    clockSpeed = speed;
    Update();
  });
}

void GameServer::Advance(int64_t seconds) {
  Do([&] {
    clockBase += seconds;
    Update();
  });
}

int64_t GameServer::Now() {
  return Do([&] { return Time(); });
}

std::vector<int> GameServer::Seen() {
  return Do([&] { return seen; });
}

std::vector<int> GameServer::HeardAgain() {
  // Empties the list, so each repetition is reported once.
  return Do([&] { return std::exchange(heardAgain, {}); });
}

void GameServer::NoteDeed(const RequestFrame& request) {
  if (!IsDeed(request.opcode)) return;
  std::pair<int, std::string> deed(request.opcode, request.body);
  // Only the same opcode with the same bytes as before the latest login counts. Repeating
  // something within one session doesn't.
  if (earlierDeeds.contains(deed)) heardAgain.push_back(request.opcode);
  deeds.insert(std::move(deed));
}

int64_t GameServer::Time() const {
  std::chrono::duration<double> elapsed = Clock::now() - clockSet;
  // With a base of 1000 and a speed of 60, 2.5 real seconds later it is 1150.
  return clockBase + static_cast<int64_t>(elapsed.count() * clockSpeed);
}

void GameServer::OnStart() {
  Tick();
}

void GameServer::OnStop() {
  timer.cancel();
  Save();
}

void GameServer::Tick() {
  timer.expires_after(TickTime);
  timer.async_wait([this](const asio::error_code& error) {
    // Cancelling the timer ends the wait with an error; returning here keeps it from being set
    // again.
    if (error || !running) return;
    Update();
    Save();
    if (player.lostAt != 0 && player.now >= player.lostAt) {
      // Cleared so that the connection breaks once and not again at each later tick.
      player.lostAt = 0;
      if (session) session->Close();
    }
    Tick();
  });
}

void GameServer::Update() {
  // Has to come before Time(), and sets the skipped seconds to 0 so that they are added only once.
  clockBase += std::exchange(player.skipped, 0);
  player.now = Time();
  Due::Run(player);
  Flush();
}

void GameServer::Flush() {
  for (const auto& [opcode, body] : player.TakePushes()) {
    // A push is taken as a sign that there is something to save. While nobody is logged in, pushes
    // are taken off the queue and dropped.
    changed = true;
    if (session) session->Send(ReplyFrame(static_cast<int16_t>(opcode), 0, body));
  }
}

void GameServer::Save() {
  if (!changed || saved.empty()) return;
  changed = false;
  player.Save(saved);
}

// The bytes may hold several requests or only part of one. All whole ones are served, and the rest
// stays for the next call.
void GameServer::OnData(Connection& connection) {
  while (auto request = TakeRequest(connection.received)) Serve(connection, *request);
}

void GameServer::OnClosed(Connection& connection) {
  // When a new login has taken over, the older connection may close later and must not end the new
  // session.
  if (session != &connection) return;
  session = nullptr;
  player.hereSince = 0;
}

void GameServer::Serve(Connection& connection, const RequestFrame& request) {
  player.now = Time();
  if (request.opcode != ProtoDef::HEARTBEAT) seen.push_back(request.opcode);
  Fault fault = NextFault(request.opcode);
  // A fault with a status replaces the answer, so the request isn't carried out. One that is only
  // lost lets it take effect and withholds the reply.
  auto [status, body] = fault.status != 0 ? std::pair(fault.status, fault.body) : Answer(connection, request);
  std::string frame = ReplyFrame(request.opcode, status, body);
  if (fault.wrongChecksum) frame[ReplyChecksumAt] ^= 1;
  // The reply is newer than what was pushed while it was made. To a login nothing is known before its reply.
  const bool isLogin = request.opcode == ProtoDef::LOGINREQ || request.opcode == ProtoDef::C2S_ReConnect;
  if (!isLogin && !fault.lost) Flush();
  if (!fault.lost) connection.Send(std::move(frame));
  if (fault.isLast) {
    heardAgain.clear();  // until here it was the player who did the same again
    connection.Finish();
  }
  Flush();
}

std::pair<int16_t, std::string> GameServer::Answer(Connection& connection, const RequestFrame& request) {
  try {
    switch (request.opcode) {
      case ProtoDef::HEARTBEAT: {
        pb::StatusMessageResp time;
        time.set_statuscode(static_cast<int32_t>(player.now));
        return {0, time.SerializeAsString()};
      }
      case ProtoDef::LOGINREQ:
      case ProtoDef::C2S_ReConnect:
        return {0, Login(connection, request.body)};
    }
    // Comes after the cases above, so heartbeats and logins are the only requests served without a
    // session.
    if (session != &connection) throw Refusal("nobody is logged in");
    NoteDeed(request);
    // What has come due since the last tick comes first, so that the request meets the city as it is now.
    Update();
    // A handler may change the player without pushing anything, so Flush alone wouldn't notice it.
    changed = true;
    if (const Requests::Handler* handler = Requests::Find(request.opcode)) {
      return {0, (*handler)(player, request.body)};
    }
    Log::Info(name, ": request ", request.opcode, " has an empty answer");
    return {};
  } catch (const Refusal& refusal) {
    Log::Info(name, ": request ", request.opcode, " refused: ", refusal.what());
    return {refusal.status, ""};
  }
}

std::string GameServer::Login(Connection& connection, const std::string& body) {
  pb::LoginReq login;
  if (!login.ParseFromString(body) || login.uuid().empty()) throw Refusal("a login without an account");
  if (session && session != &connection) session->Close();
  // Brings the player who was here up to date before Enter may put another in his place.
  Update();
  player.port = Port();
  roles.Enter(player, login);
  Due::Run(player);  // for who was away while another one played
  // The reply carries the whole state, so what was queued before it is dropped.
  player.TakePushes();
  session = &connection;
  player.hereSince = player.now;
  // What was done since the last login becomes the measure for NoteDeed, and a new record begins.
  earlierDeeds = std::exchange(deeds, {});
  player.Welcome();
  player.state.set_servertime(static_cast<int32_t>(player.now));
  // Built anew from the table, as the entries would otherwise double with each login. A choice
  // kept with the player overrides the table's value.
  player.state.clear_switchlist();
  for (const ConfSwitch::Item& row : ServerTable<ConfSwitch>().dict) {
    pb::SwitchMsg& entry = *player.state.mutable_switchlist()->add_switchlist();
    entry.set_switchid(row.Id);
    entry.set_isopen(row.Switch != 0);
    for (const pb::SwitchMsg& chosen : player.Kept<pb::SwitchList>().switchlist()) {
      if (chosen.switchid() == row.Id) entry.set_isopen(chosen.isopen());
    }
  }
  *player.state.mutable_activitydatainfo()->mutable_allactinfos() = TimedEvent::List(player);
  return player.state.SerializeAsString();
}

GameServer::Fault GameServer::NextFault(int opcode) {
  const bool hasOwn = !faults[opcode].empty();
  // A fault meant for this very opcode goes first. Those for any deed are used only when there is
  // none and the request is a deed.
  std::deque<Fault>& waiting = faults[hasOwn || !IsDeed(opcode) ? opcode : AnyDeed];
  if (waiting.empty()) return {};
  Fault fault = std::move(waiting.front());
  waiting.pop_front();
  return fault;
}
