// The texts of the player's language.
//
//   label->SetText(Language::GetLang("bag_tap_1"));
//   label->SetText(Language::GetLang(item->Name));                          // a text key of a data table
//   label->SetText(Language::GetLang("union_tip_3", {{"name", "Bob"}}));    // "#{name}" becomes "Bob"
//   label->SetText(Text::Format(Language::GetLang("army_build_tip"), 5));   // "{0}" becomes "5"
//
// Labels with a `key` in their layout show its text by themselves and follow a change of the language.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Singleton.h"
#include "data/tables/SystemTables.h"
#include "engine/values/Value.h"

enum class LanguageType { NONE, CN, EN, DE, FR, RU, JA, KO, TW };

class Language : public CM_Singleton<Language> {
  COMPONENT(Language, CM_Singleton<Language>)
 public:
  // Placeholders and what takes their place, in this order. One without a value stays.
  using Pairs = std::vector<std::pair<std::string, Value>>;

  // The text of a key; a key without a text is logged and gives itself.
  static std::string GetLang(std::string_view id, const Pairs& pairs = {});
  static std::string GetLang(int id, const Pairs& pairs = {});
  static bool IsHaveLanguageKey(std::string_view id) { return instance().texts.contains(id); }
  // Whether there are texts yet.
  static bool ConfigReady() { return !instance().texts.empty(); }

  // A text that the program has built in, for as long as no table is loaded. Empty when there is none.
  static std::string_view GetLoadingText(std::string_view id);

  // "zh_CN" and the like; whatever isn't known is English.
  static LanguageType GetLanguageTypeWithString(std::string_view locale);
  // The other way round; empty for NONE.
  static std::string_view LocaleOf(LanguageType type);

  // The language that the device remembers under "LanguageType", else that of its locale.
  LanguageType Type() const { return type; }
  void SetType(LanguageType value) { type = value; }
  void ReadType();  // anew; from now on texts are written as that language does
  // Reads the type anew, takes the texts of that language from the loaded tables, and tells everybody with
  // "MSG_LANGUAGE_CHANGE".
  void RefreshMyDict();

 protected:
  void OnCreate() override;

 private:
  static LanguageType StoredType();

  // The loaded table stays as it is while the next login loads it anew.
  TableRows<ConfLanguage::Item> texts;
  std::string_view ConfLanguage::Item::*column = nullptr;
  LanguageType type = LanguageType::NONE;
};
