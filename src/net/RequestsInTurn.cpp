#include "net/RequestsInTurn.h"

#include <google/protobuf/message.h>

#include <deque>
#include <unordered_map>

#include "net/Network.h"
#include "net/NetworkService.h"

namespace {

struct Request {
  std::shared_ptr<const google::protobuf::Message> data;
  GameBase::ReplyCallback callBack;
};

// By opcode; the first of each is under way.
std::unordered_map<int, std::deque<Request>> lines;

}  // namespace

void RequestsInTurn::Send(int cmdId, const google::protobuf::Message& data,
                          GameBase::ReplyCallback callBack) {
  NetworkService::Client client = NetworkService::GameClient();
  if (!client) return;
  std::deque<Request>& line = lines[cmdId];
  // The connection may have been given up, and its requests with it.
  if (!client->ContainCMD(cmdId)) line.clear();
  std::shared_ptr<google::protobuf::Message> copy(data.New());
  copy->CopyFrom(data);
  line.push_back({std::move(copy), std::move(callBack)});
  if (line.size() == 1) return SendFirst(cmdId);
  if (NetworkService::onRequest) NetworkService::onRequest(cmdId);
}

void RequestsInTurn::SendFirst(int cmdId) {
  NetworkService::GameClientSend(cmdId, *lines[cmdId].front().data,
                                 [cmdId](bool success, const GameBase::Packet& packet) {
                                   std::deque<Request>& line = lines[cmdId];
                                   if (line.empty()) return;
                                   Request answered = std::move(line.front());
                                   line.pop_front();
                                   if (!line.empty()) SendFirst(cmdId);
                                   if (answered.callBack) answered.callBack(success, packet);
                                 });
}
