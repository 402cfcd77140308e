#include "sdk/nuvra/NuvraFormatUtils.h"

#include "engine/values/Log.h"
#include "sdk/nuvra/NuvraSettings.h"

namespace {

constexpr std::string_view kLanguages[][2] = {
    {"ko", "ko_KR"}, {"ja", "ja_JP"}, {"en", "en_US"}, {"ru", "ru_RU"}, {"th", "th_TH"},
    {"vi", "vi_VN"}, {"id", "id_ID"}, {"fr", "fr_FR"}, {"de", "de_DE"},
};
constexpr std::string_view kRegions[] = {"",      "zh_CN", "zh_TW", "ko_KR", "ja_JP",
                                         "en_US", "ru_RU", "th_TH", "vi_VN", "id_ID"};

std::string_view LocaleOf(std::string_view device) {
  auto has = [&](std::string_view part) { return device.find(part) != device.npos; };
  if (has("zh")) {
    return !has("CN") && (has("TW") || has("HK") || has("MO")) ? "zh_TW" : "zh_CN";
  }
  for (auto& [language, locale] : kLanguages) {
    if (has(language)) return locale;
  }
  auto region = static_cast<size_t>(NuvraSettings::serverType);
  return region > 0 && region < std::size(kRegions) ? kRegions[region] : device;
}

}  // namespace

std::string NuvraFormatUtils::GetGameLocale(std::string_view deviceLocale) {
  std::string locale(LocaleOf(deviceLocale));
  Log::Info("NuvraFormatUtils -> GetGameLocale():locale = ", locale);
  return locale;
}

std::string NuvraFormatUtils::UrlEncode(std::string_view text) {
  constexpr char kDigits[] = "0123456789abcdef";
  std::string encoded;
  for (unsigned char c : text) {
    if ((c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' || c == '_' ||
        c == '.') {
      encoded += static_cast<char>(c);
    } else if (c == ' ') {
      encoded += "%2b";
    } else {
      encoded += {'%', kDigits[c >> 4], kDigits[c & 15]};
    }
  }
  return encoded;
}
