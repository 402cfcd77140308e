/*
 * Queues requests by opcode and matches each reply to the request at the front. Send stores a
 * request and sends it if nothing of its opcode is ahead; Answer takes the front one off, if it
 * was the one sent, and sends the next. Callbacks go through RunLater and check their owner only
 * when they run.
 */
#include "net/Ask.h"

#include <google/protobuf/message.h>

#include <deque>

#include "engine/values/Log.h"
#include "net/Network.h"
#include "net/NetworkService.h"

struct Asking::Request {
  Ref<Component> owner;
  std::shared_ptr<const google::protobuf::Message> data;
  Answered then;
  Refused refused;
};

struct Asking::Line {
  std::deque<Request> requests;
  bool isFirstSent = false;  // else a request of somebody else is under way
};

namespace {

// Behind the events that have been sent so far.
void RunLater(Action action) {
  NetworkService::instance();  // runs it
  Dispatcher::Send(NetworkService::kAnswered, std::move(action), -1);
}

}  // namespace

std::unordered_map<int, Asking::Line>& Asking::Lines() {
  static std::unordered_map<int, Line> lines;
  return lines;
}

void Asking::Send(Component* owner, int opcode, const google::protobuf::Message& data, Answered then,
                  Refused refused) {
  // Requests may wait in the line long after the caller's message is gone, so they keep a copy of
  // the same concrete type.
  std::shared_ptr<google::protobuf::Message> copy(data.New());
  copy->CopyFrom(data);
  Request request{owner, std::move(copy), std::move(then), std::move(refused)};
  NetworkService::Client client = NetworkService::GameClient();
  if (!client) return Refuse(std::move(request), kUnanswered);
  Line& line = Lines()[opcode];
  line.requests.push_back(std::move(request));
  if (line.requests.size() == 1 && !client->ContainCMD(opcode)) return SendFirst(line, opcode);
  // A request that has to wait is only announced here; a later Answer sends it.
  if (NetworkService::onRequest) NetworkService::onRequest(opcode);
}

void Asking::SendFirst(Line& line, int opcode) {
  line.isFirstSent = true;
  NetworkService::SendAny(opcode, *line.requests.front().data);
}

void Asking::Answer(const GameBase::Packet& packet) {
  const int opcode = packet.PacketCmdID;
  auto found = Lines().find(opcode);
  if (found == Lines().end() || found->second.requests.empty()) return;
  Line& line = found->second;
  NetworkService::Client client = NetworkService::GameClient();
  const bool isUnderWay = client && client->ContainCMD(opcode);
  // If the flag is false, the reply belongs to a request sent outside this queue. The front
  // request then stays where it is, and is sent below once the opcode is free.
  if (std::exchange(line.isFirstSent, false)) {
    Request answered = std::move(line.requests.front());
    line.requests.pop_front();
    if (packet.Status != 0) {
      Refuse(std::move(answered), packet.Status);
    } else {
      RunLater([answered = std::move(answered), packet] {
        if (!answered.owner || answered.then(packet)) return;
        Log::Error(Concat("the reply to ", packet.PacketCmdID, " can't be read"));
        if (answered.refused) answered.refused(kUnanswered);
      });
    }
  }
  if (!line.requests.empty() && !isUnderWay) SendFirst(line, opcode);
}

void Asking::GiveUp(int opcode) {
  // Taking the line out also resets isFirstSent, so the next Send for this opcode starts with an
  // empty queue.
  Line line = std::exchange(Lines()[opcode], {});
  for (Request& request : line.requests) Refuse(std::move(request), kUnanswered);
}

void Asking::Refuse(Request request, int status) {
  if (!request.refused) return;
  RunLater([request = std::move(request), status] {
    if (request.owner) request.refused(status);
  });
}

void Asking::GiveUp() {
  for (auto& [opcode, line] : std::exchange(Lines(), {})) {
    for (Request& request : line.requests) Refuse(std::move(request), kUnanswered);
  }
}
