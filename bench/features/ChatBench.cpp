// What a new line costs in a long conversation and in a short one, while the window shows it.
#include "bench/Ratio.h"
#include "data/Language.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/values/Log.h"
#include "features/chat/ChatManager.h"
#include "features/chat/ui/ChatFrame.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/ChatMsg.pb.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "ui/UIManager.h"

namespace {

// Shared by both conversations, so that no two lines have the same id and each is a second later
// than the one before.
int64_t written = 0;

pb::ChatInfo LineOf(int64_t partner) {
  pb::ChatInfo line;
  line.set_fromuid(partner);
  line.set_fromname("Bob");
  line.set_fromico("1");
  line.set_message("The fields around 600:600 are full again, send your people while it lasts [#003]");
  line.set_source("en&3&1500&0&0&0&&12");
  line.set_msgid(++written);
  line.set_time(static_cast<int>(1'700'000'000 + written));
  return line;
}

// The push is serialized into the packet's bytes, so listeners get it in that form and not as a
// finished message.
void Hear(const pb::SendMessage2PlayerResp& push) {
  GameBase::Packet packet;
  packet.PacketCmdID = ProtoDef::PUSH_PERSONAL_MESSAGE;
  packet.data = GameBase::Bytes(push.SerializeAsString());
  Dispatcher::Send(Packet(ProtoDef::PUSH_PERSONAL_MESSAGE), packet);
}

void Fill(int64_t partner, int count) {
  pb::SendMessage2PlayerResp push;
  for (int i = 0; i < count; ++i) *push.add_chatinfo() = LineOf(partner);
  Hear(push);
}

// Each line is a push of its own with a frame after it, unlike the single large push with which
// Fill prepares a conversation.
void Listen(int64_t partner) {
  constexpr int kLines = 40;
  ChatPlayerVO player;
  player.id = partner;
  ChatFrame::OpenUI({.partner = player});
  for (int i = 0; i < kLines; ++i) {
    Fill(partner, 1);
    FrameLoop::Step(0.02f);
  }
}

// Both conversations grow by 40 lines with each call of Listen, so the short one has 300 after
// five calls and the long one 10,200: they stay far apart.
RATIO(ALineInALongConversation, 1.3) {
  constexpr int64_t kShort = 101, kLong = 102;
  Log::SetLevel(Log::Level::Warning);
  Layout::ReadFrom(Folders::Source() + "/src");
  LoadGameTables();
  Language::instance().RefreshMyDict();
  UIManager::instance().CreateBaseUI();
  ChatManager::instance();
  FrameLoop::Step(0);
  Fill(kShort, 100);
  Fill(kLong, 10'000);
  return MeasureRatio([] { Listen(kLong); }, [] { Listen(kShort); }, 11);
}

}  // namespace
