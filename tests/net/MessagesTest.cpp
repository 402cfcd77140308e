/*
 * Checks the table of opcodes against the messages made from it, and how messages are read from
 * bytes and JSON and written to the log. Reading tolerates fields and kinds it doesn't know, but a
 * broken input must leave the target as it was.
 */
#include "net/Messages.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/values/Log.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

TEST(ProtoDef, EveryOpcodeHasItsMessages) {
  std::set<std::string_view> names;
  for (auto& opcode : ProtoDef::All()) {
    // The insertion fails for a name that occurs twice.
    EXPECT_TRUE(names.insert(opcode.name).second) << opcode.name;
    EXPECT_EQ(ProtoDef::Find(opcode.name), &opcode);
    EXPECT_EQ(ProtoDef::Find(opcode.number)->number, opcode.number);
    // An opcode without a message name must yield null, and one with a name must yield a message.
    EXPECT_EQ(opcode.request.empty(), !Messages::NewRequest(opcode.number)) << opcode.name;
    EXPECT_EQ(opcode.reply.empty(), !Messages::NewReply(opcode.number)) << opcode.name;
  }
  EXPECT_EQ(Messages::NewRequest(ProtoDef::LOGINREQ)->GetTypeName(), "pb.LoginReq");
  EXPECT_EQ(Messages::NewReply(ProtoDef::PUSH_LOGIN_PUSH)->GetTypeName(), "pb.LoginPushMsg");
  EXPECT_FALSE(ProtoDef::Find(309));
  EXPECT_FALSE(ProtoDef::Find("NOTHING"));
  EXPECT_FALSE(Messages::NewReply(309));
}

TEST(Messages, ParsingDropsUnknownFieldsAndKeepsUnknownKinds) {
  pb::WorldMarchResp march;
  // Field 9, which marches don't have, then type 30, which has no name.
  ASSERT_TRUE(Messages::Parse(ProtoDef::PUSH_WORLDMARCHRESP, "\x48\x05\x88\x01\x1E", march));
  // 0x48 is field 9 and is gone with its value 5. 0x88 0x01 makes 136, which is field 17, and its
  // value 0x1E is 30.
  EXPECT_EQ(march.SerializeAsString(), "\x88\x01\x1E");
  EXPECT_EQ(Messages::ToJson(march), R"({"type":30})");
  pb::WorldMarchResp read;
  ASSERT_TRUE(Messages::FromJson(R"({"type":30,"marchId":"123","later":1})", read));
  EXPECT_EQ(read.type(), 30);
  EXPECT_EQ(read.marchid(), 123);
}

TEST(Messages, AMalformedBodyChangesNothing) {
  pb::WorldMarchResp march;
  march.set_marchid(7);
  std::vector<std::string> lines;
  int log =
      Log::Subscribe([&](const std::string& text, const std::string&, Log::Level) { lines.push_back(text); });
  // The first two bytes are a whole field; the next two announce 80 bytes that don't follow. It
  // thus fails after something has been read.
  EXPECT_FALSE(Messages::Parse(10552, "\x08\x09\x7A\x50", march));
  Log::Unsubscribe(log);
  EXPECT_THAT(lines, ElementsAre(AllOf(HasSubstr("10552"), HasSubstr("4 bytes"))));
  EXPECT_FALSE(Messages::FromJson(R"({"marchId":"9","type":)", march));
  EXPECT_EQ(march.marchid(), 7);
}

TEST(Messages, TheLogShowsNoSecrets) {
  pb::LoginReq login;
  login.set_uuid("player");
  login.set_sign("hidden");
  login.set_pushtoken("hidden");
  pb::LoginFBtoken device;
  device.set_token("hidden");
  EXPECT_THAT(Concat(LogText(login)), AllOf(HasSubstr("player"), Not(HasSubstr("hidden"))));
  EXPECT_THAT(Concat(LogText(device)), Not(HasSubstr("hidden")));
  // Hiding happens in the log text only; the message that is sent keeps its secret.
  EXPECT_EQ(login.sign(), "hidden");
}

}  // namespace
