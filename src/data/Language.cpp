/*
 * Finds texts by key in the column of the player's language. ReadType settles the language, and
 * RefreshMyDict then picks the column, takes the rows from ConfigLoader, translates the labels and
 * sends the change message. Until a refresh has found rows, GetLang gives back the keys and labels
 * get empty texts. GetLoadingText works without this, from the built-in rows.
 */
#include "data/Language.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/LoadingTexts.h"
#include "engine/device/Device.h"
#include "engine/files/Preferences.h"
#include "engine/text/Text.h"
#include "engine/text/Writing.h"
#include "engine/values/Log.h"
#include "engine/widgets/Label.h"
#include "sdk/SDKManager.h"
#include "sdk/nuvra/NuvraFormatUtils.h"
#include "sdk/nuvra/NuvraSettings.h"

REGISTER_COMPONENT(Language)

namespace {

constexpr std::string_view kByteOrderMark = "\uFEFF";

// A template, because the loaded table and the built-in one have different row types with the same
// language columns.
template<class Item>
struct LanguageColumn {
  LanguageType type;
  std::string_view locale;
  std::string_view Item::*text;
};
template<class Item>
constexpr LanguageColumn<Item> kLanguages[] = {
    {LanguageType::CN, "zh_CN", &Item::CN}, {LanguageType::EN, "en_US", &Item::EN},
    {LanguageType::DE, "de_DE", &Item::DE}, {LanguageType::FR, "fr_FR", &Item::FR},
    {LanguageType::RU, "ru_RU", &Item::RU}, {LanguageType::JA, "ja_JP", &Item::JA},
    {LanguageType::KO, "ko_KR", &Item::KO}, {LanguageType::TW, "zh_TW", &Item::TW},
};

// The column as a member pointer; null for NONE and for numbers that aren't in the list.
template<class Item>
std::string_view Item::*ColumnOf(LanguageType type) {
  for (auto& language : kLanguages<Item>) {
    if (language.type == type) return language.text;
  }
  return nullptr;
}

// Goes on behind the inserted text, so a replacement is not searched again: with "&amp;" to "&",
// "&amp;amp;" becomes "&amp;" and stays so.
void ReplaceAll(std::string& text, std::string_view from, std::string_view to) {
  for (size_t at = text.find(from); at != text.npos; at = text.find(from, at + to.size())) {
    text.replace(at, from.size(), to);
  }
}

}  // namespace

LanguageType Language::GetLanguageTypeWithString(std::string_view locale) {
  for (auto& language : kLanguages<ConfLanguage::Item>) {
    if (language.locale == locale) return language.type;
  }
  return LanguageType::EN;
}

std::string_view Language::LocaleOf(LanguageType type) {
  for (auto& language : kLanguages<ConfLanguage::Item>) {
    if (language.type == type) return language.locale;
  }
  return "";
}

void Language::OnCreate() {
  CM_Singleton::OnCreate();
  ReadType();
  Label::translate = [](const std::string& key) { return ConfigReady() ? GetLang(key) : ""; };
}

// The stored number comes first, then the locale of NuvraSettings, and the device's locale last.
LanguageType Language::StoredType() {
  auto stored = Text::Parse<int64_t>(Preferences::GetString("LanguageType"));
  if (stored) return static_cast<LanguageType>(*stored);
  if (!NuvraSettings::locale.empty()) return GetLanguageTypeWithString(NuvraSettings::locale);
  // The phone's side is not up yet.
  return GetLanguageTypeWithString(NuvraFormatUtils::GetGameLocale(Device::Locale()));
}

void Language::ReadType() {
  // Overwrites what SetType has put there, so a choice lasts beyond this only if it is stored
  // under "LanguageType".
  type = StoredType();
  Writing::Use(LocaleOf(type));
}

void Language::RefreshMyDict() {
  ReadType();
  const std::string locale(LocaleOf(type));
  if (!locale.empty() && !SDKManager::IsDestroyed()) SDKManager::instance().ChangeLanguage(locale);
  column = ColumnOf<ConfLanguage::Item>(type);
  // Without a column the rows are left empty too. GetLang relies on this: if it finds a row,
  // column isn't null.
  texts = column ? ConfigLoader::Get<ConfLanguage>().dict : TableRows<ConfLanguage::Item>();
  // Labels are translated after column and texts are set, and before the message, so its receivers
  // see labels already in the new language. The roots are copied, in case the list changes during
  // the walk.
  for (SceneObject* root : std::vector(SceneObject::Roots())) {
    for (Label* label : root->AllInChildren<Label>(true)) label->Translate();
  }
  MsgDef::MSG_LANGUAGE_CHANGE.Send(type);
}

std::string Language::GetLang(std::string_view id, const Pairs& pairs) {
  if (id.empty()) return "";
  std::string cleaned;
  if (id.find(kByteOrderMark) != id.npos) {
    cleaned = id;
    ReplaceAll(cleaned, kByteOrderMark, "");
    // From here id points into cleaned, which therefore has to live as long as id is used.
    id = cleaned;
  }
  const Language& language = instance();
  auto* row = language.texts.TryGetValue(id);
  if (row == nullptr) {
    Log::Info(id, " 这个key没有，找策划看看表");
    return std::string(id);
  }

  std::string text(row->*language.column);
  // Most of the work is skipped for a text without a backslash or "&", since no code can be in it.
  if (text.find('\\') != text.npos || text.find('&') != text.npos) {
    // "&amp;" comes after "&lt;", so that an escaped entity is shown and not decoded.
    static constexpr std::pair<std::string_view, std::string_view> kCodes[] = {
        {"\\n", "\n"},   {"&lt;", "<"},    {"&gt;", ">"},       {"&amp;", "&"},
        {"&apos;", "'"}, {"&quot;", "\""}, {"&shy;", "\u00AD"}, {"&nbsp;", "\u00A0"}};
    for (auto [code, character] : kCodes) ReplaceAll(text, code, character);
  }
  // Values go in after the decoding, so a "&lt;" inside a value stays as it is. A value that
  // itself contains "#{b}" is filled by a later pair named b, but not by an earlier one.
  for (auto& [name, value] : pairs) {
    if (!value.IsNone()) ReplaceAll(text, Concat("#{", name, "}"), value.ToText());
  }
  return text;
}

std::string Language::GetLang(int id, const Pairs& pairs) {
  return GetLang(std::string_view(Concat(id)), pairs);
}

std::string_view Language::GetLoadingText(std::string_view id) {
  auto* row = LoadingTexts().TryGetValue(id);
  if (row == nullptr) return "";
  auto column = ColumnOf<ConfLanguageLoad::Item>(instance().type);
  // English stands in when the language has no column or its cell is empty.
  return column == nullptr || (row->*column).empty() ? row->EN : row->*column;
}
