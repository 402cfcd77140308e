#include "core/GameUtils.h"

#include <random>

#include "core/TimeUtils.h"
#include "engine/Concat.h"

std::string GameUtils::CreateRandomPurchaseId(std::string_view userId) {
  return Concat(userId, TimeUtils::GetCurrentTimeSec(), GetRandomString(6, true, true, true, false, ""));
}

std::string GameUtils::GetRandomString(int length, bool useNum, bool useLow, bool useUpp, bool useSpe,
                                       std::string_view custom) {
  std::string alphabet(custom);
  if (useNum) alphabet += "0123456789";
  if (useLow) alphabet += "abcdefghijklmnopqrstuvwxyz";
  if (useUpp) alphabet += "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
  if (useSpe) alphabet += "!\"#$%&'()*+,-./:;<=>?@[\\]^_`{|}~";
  std::string text;
  if (alphabet.empty()) return text;
  std::random_device source;  // the system's secure one
  std::uniform_int_distribution<size_t> index(0, alphabet.size() - 1);
  while (static_cast<int>(text.size()) < length) text += alphabet[index(source)];
  return text;
}
