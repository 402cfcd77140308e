// The messages that are no more than a number or two, as most requests are:
//
//   Ask(this, ProtoDef::OPEN_SERVER_BOX, Plain::Int32(box), ...);
#pragma once

#include "proto/CommonMsg.pb.h"

namespace Plain {

inline pb::Int32Req Int32(int value) {
  pb::Int32Req message;
  message.set_param(value);
  return message;
}

inline pb::Int64Req Int64(int64_t value) {
  pb::Int64Req message;
  message.set_param(value);
  return message;
}

inline pb::LongPairMsg Pair(int64_t id, int64_t value) {
  pb::LongPairMsg message;
  message.set_id(id);
  message.set_val(value);
  return message;
}

inline pb::StringPairMsg Texts(const std::string& key, const std::string& value = {}) {
  pb::StringPairMsg message;
  message.set_key(key);
  message.set_value(value);
  return message;
}

}  // namespace Plain
