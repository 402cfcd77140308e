/*
 * Keeps a local copy of the bookmarks in step with the server. Requests go out through the Send
 * methods, and the answers come back to the handlers that OnStart registers. An answer to a change
 * makes its handler ask for the list, and UpdateCollectList then replaces the copy as a whole.
 * Lookups by At read that copy alone, so they can lag behind the server until the list has come.
 */
#include "world/bookmarks/Collect.h"

#include "data/Language.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldServerList.h"

REGISTER_COMPONENT(Collect)

namespace {

void LogReply(const char* what, const google::protobuf::Message& reply) {
  // Asked first, so that the text of a long list is not built when nobody logs it.
  if (Log::Enabled(Log::Level::Info)) Log::Info(what, reply.ShortDebugString());
}

}  // namespace

Collect::Collect() = default;
// Defined here because the header only declares PBPointCollect, and destroying the vector needs
// the whole type.
Collect::~Collect() = default;

void Collect::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &Collect::OnGreeted);
  Listen(Packet(ProtoDef::COLLECT_REP), &Collect::OnRecvWorldCollectListResp);
  Listen(Packet(ProtoDef::COLLECT_ADD), &Collect::OnRecvCollectAdd);
  Listen(Packet(ProtoDef::COLLECT_DELETE), &Collect::OnRecvCollectDel);
  Listen(Packet(ProtoDef::COLLECT_UPDATE), &Collect::OnRecvCollectUpdate);
}

void Collect::ClearData() {
  // hasLooked stays set, so that OnGreeted asks for the list again after the next login.
  collectList.clear();
}

const pb::PBPointCollect* Collect::At(const GridClickInfo& tile) const {
  // Where something stands, its own point counts rather than the tile asked for.
  const Vector2Int place = tile.pointMsg ? Vector2Int{tile.pointMsg->point().x(), tile.pointMsg->point().y()}
                                         : WorldServerList::ResizeToMapPos(tile.x, tile.y);
  return At(tile.k, place);
}

// The pointer leads into collectList, so it must not be kept: a new list or an added bookmark can
// make it invalid.
const pb::PBPointCollect* Collect::At(int kingdom, Vector2Int place) const {
  for (const pb::PBPointCollect& one : collectList) {
    if (one.k() == kingdom && one.x() == place.x && one.y() == place.y) return &one;
  }
  return nullptr;
}

void Collect::SendCollectRep() {
  NetworkService::GameClientSend(ProtoDef::COLLECT_REP, pb::EmptyReq());
}
void Collect::SendCollectAdd(const pb::PBPointCollect& point, Granted<> then) {
  // Only an add can tell its caller of success; updates and deletions are just sent.
  Ask(this, ProtoDef::COLLECT_ADD, point, [then] { then(); });
}
void Collect::SendCollectUpdate(const pb::PBPointCollect& point) {
  NetworkService::GameClientSend(ProtoDef::COLLECT_UPDATE, point);
}
void Collect::SendCollectDel(const pb::WorldCollectDeleteReq& points) {
  NetworkService::GameClientSend(ProtoDef::COLLECT_DELETE, points);
}

void Collect::UpdateCollectList(const pb::WorldCollectListResp& list) {
  collectList.assign(list.points().begin(), list.points().end());
  // Set for an empty list too: what counts is that one has come.
  hasLooked = true;
}

// One may have been saved or deleted unheard.
void Collect::OnGreeted(const Message&) {
  if (hasLooked) SendCollectRep();
}

void Collect::OnRecvWorldCollectListResp(const Message& message) {
  const auto list = GameBase::Packet::Read<pb::WorldCollectListResp>(message);
  LogReply("接收到服务器收藏夹列表：：：", list);
  UpdateCollectList(list);
}

void Collect::OnRecvCollectAdd(const Message& message) {
  const auto point = GameBase::Packet::Read<pb::PBPointCollect>(message);
  // Shown at once, without waiting for the list. That list replaces the copy, so the new bookmark
  // does not stay in it twice.
  collectList.push_back(point);
  SendCollectRep();
  UIManager::Tell("collect_add_des");
  LogReply("增加收到消息：：：", point);
}

void Collect::OnRecvCollectUpdate(const Message& message) {
  // The answer is only logged; collectList keeps the old entry until the new list is there.
  LogReply("修改收到消息：：：", GameBase::Packet::Read<pb::PBPointCollect>(message));
  SendCollectRep();
  UIManager::Tell("collect_update_des");
}

void Collect::OnRecvCollectDel(const Message& message) {
  // Until the list comes, At still finds the deleted bookmark.
  LogReply("删除收到消息：：：", GameBase::Packet::Read<pb::PBPointCollect>(message));
  SendCollectRep();
  UIManager::Tell("collect_delete_des");
}
