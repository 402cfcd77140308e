/*
 * Checks that the generated protobuf classes keep their values through bytes and JSON, and that
 * chosen fields have the exact numbers and types of the wire format. One test walks the .proto
 * files on disk, looks their descriptors up in the generated pool and fills each top-level message
 * by reflection, so a message added to a schema is covered without a change here. The other reads
 * short JSON texts into messages found by name and compares their serialized bytes with a table.
 */
#include <google/protobuf/util/message_differencer.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "net/Messages.h"
#include "standin/Folders.h"

namespace {

using google::protobuf::Descriptor;
using google::protobuf::DescriptorPool;
using google::protobuf::FieldDescriptor;
using google::protobuf::FileDescriptor;
using google::protobuf::Message;
using google::protobuf::MessageFactory;

std::unique_ptr<Message> New(const Descriptor* type) {
  return std::unique_ptr<Message>(MessageFactory::generated_factory()->GetPrototype(type)->New());
}

std::vector<const FileDescriptor*> Schemas() {
  std::vector<const FileDescriptor*> schemas;
  for (auto& file : std::filesystem::directory_iterator(Folders::Source() + "/src/proto")) {
    if (file.path().extension() != ".proto") continue;
    // The pool knows a file by the path that was given to protoc, as in proto/LoginMsg.proto, not
    // by its place on disk.
    std::string name = "proto/" + file.path().filename().string();
    schemas.push_back(DescriptorPool::generated_pool()->FindFileByName(name));
    EXPECT_TRUE(schemas.back()) << name;
  }
  return schemas;
}

// Sets every field, down to a depth, to values that show a lost bit, sign or letter.
void Fill(Message& message, int depth = 3) {
  auto* reflection = message.GetReflection();
  auto* type = message.GetDescriptor();
  for (int i = 0; i < type->field_count(); ++i) {
    auto* field = type->field(i);
    int number = field->number();
    // Picks the setter or the adder by the field's label, because protobuf treats a setter on a
    // repeated field as a fatal error. A list gets two elements, so that a lost one shows.
    auto set = [&](auto setter, auto adder, auto value) {
      if (field->is_repeated()) {
        (reflection->*adder)(&message, field, value);
        (reflection->*adder)(&message, field, value);
      } else {
        (reflection->*setter)(&message, field, value);
      }
    };
    using R = google::protobuf::Reflection;
    switch (field->cpp_type()) {
      case FieldDescriptor::CPPTYPE_INT32:
        set(&R::SetInt32, &R::AddInt32, -number);
        break;
      // 2^60 plus a small number needs more than the 53 bits of a double, so JSON that passed it
      // through a double would change it.
      case FieldDescriptor::CPPTYPE_INT64:
        set(&R::SetInt64, &R::AddInt64, (int64_t{1} << 60) + number);
        break;
      case FieldDescriptor::CPPTYPE_BOOL:
        set(&R::SetBool, &R::AddBool, true);
        break;
      case FieldDescriptor::CPPTYPE_FLOAT:
        set(&R::SetFloat, &R::AddFloat, number + 0.1f);
        break;
      case FieldDescriptor::CPPTYPE_DOUBLE:
        set(&R::SetDouble, &R::AddDouble, number + 0.1);
        break;
      case FieldDescriptor::CPPTYPE_ENUM:
        set(&R::SetEnumValue, &R::AddEnumValue, 1);
        break;
      // Quotes test the escaping in JSON, the other letters test UTF-8, and the field's name tells
      // swapped fields apart.
      case FieldDescriptor::CPPTYPE_STRING:
        set(&R::SetString, &R::AddString, "\"Ünï\" " + field->name());
        break;
      case FieldDescriptor::CPPTYPE_MESSAGE:
        // Ends the descent for types that contain themselves. With the default of 3, the message
        // and three levels below it are filled; message fields of the lowest level stay unset.
        if (depth == 0) break;
        Fill(field->is_repeated() ? *reflection->AddMessage(&message, field)
                                  : *reflection->MutableMessage(&message, field),
             depth - 1);
        break;
      default:
        FAIL() << field->full_name() << " has a type that the protocol doesn't use";
    }
  }
}

TEST(Schema, MessagesSurviveBytesAndJson) {
  for (auto* schema : Schemas()) {
    for (int i = 0; i < schema->message_type_count(); ++i) {
      auto sent = New(schema->message_type(i)), read = New(schema->message_type(i)),
           shown = New(schema->message_type(i));
      Fill(*sent);
      EXPECT_TRUE(Messages::Parse(0, sent->SerializeAsString(), *read));
      EXPECT_TRUE(google::protobuf::util::MessageDifferencer::Equals(*sent, *read)) << sent->GetTypeName();
      EXPECT_TRUE(Messages::FromJson(Messages::ToJson(*sent), *shown));
      EXPECT_TRUE(google::protobuf::util::MessageDifferencer::Equals(*sent, *shown)) << sent->GetTypeName();
    }
  }
}

// Bytes as the server writes them: numbers with gaps, two-byte tags, packed lists, the odd widths.
TEST(Schema, BytesAreTheServers) {
  // The bytes begin with a tag: field number times 8 plus wire type, seven bits a byte, lowest
  // first. D8 01 is 0x58 + 1 * 128 = 216, so field 27 as a varint. FA 01 is 250, field 31 with a
  // length, which makes the list packed. A varint of -1 takes ten bytes because it is written as
  // 64 bits.
  struct {
    const char* type;
    const char* json;
    // Bytes that contain a zero are given with their length, since a plain literal would end at
    // the zero.
    std::string bytes;
  } cases[] = {
      {"WorldPointMsg", R"({"isCityMove": true})", "\xD8\x01\x01"},
      {"WorldPointMsg", R"({"rallyBossIdList": [1, 2]})", "\xFA\x01\x02\x01\x02"},
      {"WorldPointMsg", R"({"k": -1})", "\x20\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\x01"},
      {"WorldMarchResp", R"({"marchState": "OCCUPY", "rallyType": 1})", "\x50\x0B\xA0\x02\x01"},
      {"MarchSpeedUp", R"({"x": 1})", std::string("\x0D\0\0\x80\x3F", 5)},
      {"UserResourceMsg", R"({"rangerDiamond": "5000000000"})", "\x90\x01\x80\xE4\x97\xD0\x12"},
      {"WatchTowerResp", R"({"superEndTime": 1})", "\xA8\x02\x01"},
      {"PaymentReq", R"({"items": [7]})", "\x22\x01\x07"},
      {"DBMarketMarkets", R"({"marketIds": [7]})", "\x12\x01\x07"},
      {"GoldBankTakeMoneyResp", R"({"gainMoney": "1"})", "\x18\x01"},
      {"LoginReq", R"({"pf": "KESHOV", "sign": "s"})", "\x38\x01\xC2\x01\x01s"},
      {"LoginPushMsg", R"({"ChooseActivityInfoResp": {}})", std::string("\x5A\0", 2)},
      {"SlotMachineChipResp", R"({"chip": "5"})", "\xC0\x01\x05"},
      {"DBReportReward", R"({"reward": {}})", std::string("\x3A\0", 2)},
      {"MultiDayCountMsg", R"({"dayCounts": [{"type": 4}]})", "\x12\x02\x08\x04"},
      {"BeautyEquipListResp", R"({"beautyEquips": [{"equipId": 7}]})", "\x12\x02\x08\x07"},
      {"DailyTrainRankingReq", R"({"type": 1, "amount": 50})", "\x08\x01\x28\x32"},
      {"KingCityBattleLog", R"({"allianceId": 1})", "\x20\x01"},
      {"NewGeneralCityMsg", R"({"energyRestone": 1})", "\x50\x01"},
      {"UsedBuffMsg", R"({"bonus": 1})", std::string("\x19\0\0\0\0\0\0\xF0\x3F", 9)},
  };
  for (auto& c : cases) {
    auto message = New(DescriptorPool::generated_pool()->FindMessageTypeByName(std::string("pb.") + c.type));
    ASSERT_TRUE(Messages::FromJson(c.json, *message)) << c.json;
    EXPECT_EQ(message->SerializeAsString(), c.bytes) << c.type << c.json;
  }
}

}  // namespace
