/*
 * Keeps a mail as the bytes it came in and makes of them what the player reads. ReadList cuts a
 * mailbox into mails, and the constructor picks out their numbers; Msg() parses the whole message
 * at the first need and keeps it. For each text HasOwnWords tells whether it is literal or a key;
 * keys go through Translated, which draws on one list of parameters for title, subtitle and
 * content together.
 */
#include "features/mail/UserMailMsg.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/wire_format_lite.h>

#include <array>
#include <map>

#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/mail/MailKind.h"
#include "proto/MailMsg.pb.h"
#include "ui/PlayerText.h"

namespace {

using google::protobuf::io::CodedInputStream;
using Format = google::protobuf::internal::WireFormatLite;

CodedInputStream Open(std::string_view bytes) {
  return CodedInputStream(reinterpret_cast<const uint8_t*>(bytes.data()), static_cast<int>(bytes.size()));
}

// The numbers of a message, by their fields.
using Numbers = std::array<int64_t, pb::UserMailMsg::kReportIdFieldNumber + 1>;

// An absent field stays 0 and a repeated one keeps its last value. Fields beyond reportId's number
// are skipped, so a number that the constructor wants must not lie above it.
Numbers ReadNumbers(std::string_view bytes) {
  Numbers numbers{};
  CodedInputStream stream = Open(bytes);
  while (uint32_t tag = stream.ReadTag()) {
    const auto field = static_cast<size_t>(Format::GetTagFieldNumber(tag));
    uint64_t number = 0;
    if (field >= numbers.size() || Format::GetTagWireType(tag) != Format::WIRETYPE_VARINT) {
      if (!Format::SkipField(&stream, tag)) break;
    } else if (stream.ReadVarint64(&number)) {
      numbers[field] = static_cast<int64_t>(number);
    }
  }
  return numbers;
}

// ---- placeholders

// What a text uses up of a mail's parameters, in order.
struct Parameter {
  int number;  // of its placeholder
  bool isKey;  // it is itself the key of a text
};
// The order goes by number, not by place, and a repeated placeholder counts once: "{1} beats {0},
// {1}!" takes two parameters, the one for {0} first.
std::vector<Parameter> ParametersOf(const std::string& text) {
  constexpr int kPlaceholders = 4;
  std::vector<Parameter> parameters;
  for (int number = 0; number < kPlaceholders; ++number) {
    for (bool isKey : {false, true}) {
      const std::string placeholder = Concat(isKey ? "{l" : "{", number, "}");
      if (text.find(placeholder) != std::string::npos) parameters.push_back({number, isKey});
    }
  }
  return parameters;
}

// Searches on behind each replacement: "a" to "aa" makes "aabaa" of "aba" instead of running for
// ever. `what` must not be empty.
void ReplaceAll(std::string& text, std::string_view what, std::string_view with) {
  for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size()) {
    text.replace(at, what.size(), with);
  }
}

// What the keepers write comes from a web page.
std::string Unescaped(std::string text) {
  ReplaceAll(text, "\\n", "\n");
  ReplaceAll(text, "&lt;", "<");
  ReplaceAll(text, "&gt;", ">");
  ReplaceAll(text, "&amp;", "&");
  ReplaceAll(text, "&apos;", "'");
  ReplaceAll(text, "&quot;", "\"");
  return text;
}

}  // namespace

UserMailMsg::UserMailMsg(std::string_view source) : bytes(source) {
  using Fields = pb::UserMailMsg;
  const Numbers numbers = ReadNumbers(source);
  auto number = [&](int field) { return static_cast<int>(numbers[static_cast<size_t>(field)]); };
  id = numbers[Fields::kIdFieldNumber];
  reportId = numbers[Fields::kReportIdFieldNumber];
  mailType = number(Fields::kMailTypeFieldNumber);
  tag = number(Fields::kTagFieldNumber);
  sendTime = number(Fields::kSendTimeFieldNumber);
  isUnread = number(Fields::kStatusFieldNumber) == 1;
  isFavorite = number(Fields::kIsFavoritesFieldNumber) == 1;
  rewardStatus = number(Fields::kRewardStatusFieldNumber);
}

UserMailMsg::UserMailMsg(const pb::UserMailMsg& source) : UserMailMsg(source.SerializeAsString()) {}

// Stands here because the header only declares pb::UserMailMsg, and the unique_ptr needs the full
// type to delete it.
UserMailMsg::~UserMailMsg() = default;

std::optional<std::vector<MailPtr>> UserMailMsg::ReadList(std::string_view bytes) {
  constexpr uint32_t kMail = GOOGLE_PROTOBUF_WIRE_FORMAT_MAKE_TAG(pb::UserMailList::kMailListFieldNumber,
                                                                  Format::WIRETYPE_LENGTH_DELIMITED);
  std::vector<MailPtr> mails;
  CodedInputStream stream = Open(bytes);
  while (uint32_t tag = stream.ReadTag()) {
    uint32_t size = 0;
    if (tag != kMail) {
      if (!Format::SkipField(&stream, tag)) return {};
      continue;
    }
    if (!stream.ReadVarint32(&size)) return {};
    // With one byte each for tag and size, a first mail of 5 bytes starts at 2 and the next tag at
    // 7. Skip fails when the size runs past the end, so the slice stays within `bytes`.
    const auto start = static_cast<size_t>(stream.CurrentPosition());
    if (!stream.Skip(static_cast<int>(size))) return {};
    mails.push_back(std::make_shared<UserMailMsg>(bytes.substr(start, size)));
  }
  // ReadTag gives 0 at the proper end and for a broken tag alike; this tells them apart.
  if (!stream.ConsumedEntireMessage()) return {};
  return mails;
}

const pb::UserMailMsg& UserMailMsg::Msg() const {
  if (message) return *message;
  message = std::make_unique<pb::UserMailMsg>();
  // A failure is logged once: the message stays with whatever was read and isn't parsed again.
  if (!message->ParseFromString(bytes)) Log::Error("mail ", id, " can't be read");
  return *message;
}

// A shrunk kind shares the negative of its type, so type 7 gives -7 whatever the id. The sign
// keeps it apart from positive ids.
int64_t UserMailMsg::KeyInList() const {
  return MailKind::IsShrunk(mailType) ? -mailType : id;
}

bool UserMailMsg::HasOwnWords(Part part) const {
  const MailKind* kind = MailKind::Find(mailType);
  if (!kind || kind->words == MailKind::Keys) return false;
  return kind->words == MailKind::OwnWords || part != SubTitle;
}

bool UserMailMsg::IsPlayers() const {
  return HasOwnWords(Content) && !HasOwnWords(SubTitle);
}

// Looks up the texts of the other parts too, since those before `part` decide where its parameters
// start. With {0} in the title, {0} and {l1} in the subtitle and {0} in the content, the content
// begins at index 3 of four.
std::string UserMailMsg::Translated(Part part) const {
  const std::string* keys[] = {&Msg().title(), &Msg().subtitle(), &Msg().content()};
  std::string texts[std::size(keys)];
  std::vector<Parameter> parameters[std::size(keys)];
  for (int i = Title; i <= Content; ++i) {
    if (HasOwnWords(static_cast<Part>(i))) continue;
    texts[i] = Language::GetLang(*keys[i]);
    parameters[i] = ParametersOf(texts[i]);
  }
  const auto& given = Msg().paramlist().pairlist();
  const size_t count = parameters[Title].size() + parameters[SubTitle].size() + parameters[Content].size();
  std::string& text = texts[part];
  // When the numbers differ, no parameter can be told its place, so the text keeps its
  // placeholders.
  if (count != static_cast<size_t>(given.size())) {
    if (count > 0) {
      Log::Warning("邮件参数对不上数量=", given.size(), "标题id=", *keys[Title],
                   "标题参数=", parameters[Title].size(), "副标题id=", *keys[SubTitle],
                   "副标题参数=", parameters[SubTitle].size(), "正文id=", *keys[Content],
                   "正文参数=", parameters[Content].size());
    }
    return text;
  }
  // Also keeps `values` from being empty, which rbegin() below relies on.
  if (parameters[part].empty()) return text;
  int next = 0;
  for (int i = Title; i < part; ++i) next += static_cast<int>(parameters[i].size());
  std::map<int, std::string> values;
  for (auto [number, isKey] : parameters[part]) {
    const std::string& value = given[next++].value();
    values.emplace(number, isKey ? Language::GetLang(value) : AsWritten(value));
  }
  ReplaceAll(text, "{l", "{");
  std::vector<Text::Argument> arguments;
  // Arguments go by position, so gaps are filled: for a text with just {2}, values[0] and
  // values[1] come out as empty strings.
  for (int number = 0; number <= values.rbegin()->first; ++number) arguments.emplace_back(values[number]);
  return Text::Format(text, arguments);
}

std::string UserMailMsg::GetTitle(bool needTrans) const {
  if (!HasOwnWords(Title)) return Translated(Title);
  const std::string& title = needTrans && translation.isShown ? translation.title : Msg().title();
  return IsPlayers() ? AsWritten(title) : title;
}

std::string UserMailMsg::GetSubTitle() const {
  if (HasOwnWords(SubTitle)) return Msg().subtitle();
  return IsPlayers() ? AsWritten(Translated(SubTitle)) : Translated(SubTitle);  // his name is no key
}

std::string UserMailMsg::GetContent(bool needTrans) const {
  if (!HasOwnWords(Content)) return Translated(Content);
  if (!IsPlayers()) return Unescaped(Msg().content());
  return AsWritten(needTrans && translation.isShown ? translation.content : Msg().content());
}
