/*
 * Converts between the game's languages and ISO codes, and sends texts to the server for
 * translation into the language that is set at the time of the call.
 */
#include "features/chat/TranslatorManager.h"

#include <algorithm>

#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"

namespace {
// By LanguageType.
constexpr std::string_view kCodes[] = {"", "zh-CN", "en", "de", "fr", "ru", "ja", "ko", "zh-TW"};
}  // namespace

std::string_view TranslatorManager::ConvetLangToISO(LanguageType type) {
  // A negative value becomes a huge one here, so one comparison covers both ends: 3 gives "de", 9
  // lies outside and gives "en".
  const auto place = static_cast<size_t>(type);
  return place < std::size(kCodes) ? kCodes[place] : "en";
}

LanguageType TranslatorManager::ConvertISOToLangType(std::string_view code) {
  // Needs an exact match, whose index is the enum's value. "de-AT" isn't in the table and gives
  // EN.
  auto found = std::ranges::find(kCodes, code);
  return found == std::end(kCodes) ? LanguageType::EN : static_cast<LanguageType>(found - std::begin(kCodes));
}

void TranslatorManager::Translate(const Wanted& wanted, Granted<std::string> then) {
  pb::TranslateReq request;
  request.set_source(std::string(ConvetLangToISO(wanted.from)));
  request.set_target(std::string(ConvetLangToISO(Language::instance().Type())));
  request.set_q(wanted.text);
  request.set_texttype(true);
  request.set_idseq(wanted.id);
  Ask(
      then.Owner(), ProtoDef::TRANSLATOR_API, request, [then](const auto& reply) { then(reply.q()); },
      then.Refused());
}
