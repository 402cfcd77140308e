// Parameters, switches, texts and system mail.
#pragma once

#include "data/tables/Table.h"

// Global parameters; each reader parses the value as a number or list.
struct ConfParameter {
  struct Item {
    std::string_view Id;
    std::string_view Value;
  };
  TableRows<Item> dict;
};

// Feature switches.
struct ConfSwitch {
  struct Item {
    int Id;
    std::string_view Name;
    int Switch, Test_Switch;
    std::string_view Version, Platform, Server, Close;
    int AB_test;
  };
  TableRows<Item> dict;
};

// Display texts, one row per key and one column per language.
struct ConfLanguage {
  struct Item {
    std::string_view Id;
    std::string_view CN, EN, DE, FR, RU, JA, KO, TW;
  };
  TableRows<Item> dict;
};

// Texts shown while the game loads; built into the program.
struct ConfLanguageLoad {
  struct Item {
    std::string_view Id;
    std::string_view CN, EN, DE, FR, RU, JA, KO, TW;
  };
  TableRows<Item> dict;
};

// Languages that an alliance can declare.
struct ConfLanguageType {
  struct Item {
    int Id;
    std::string_view Name;  // the language's own name, shown unchanged
    int Order;
    std::string_view Type;  // language code
  };
  TableRows<Item> dict;
};

// Filtered texts.
struct ConfFilterChar {
  struct Item {
    int Id;
    std::string_view Str_Content;
  };
  TableRows<Item> dict;
};

// System mail templates.
struct ConfSystemMail {
  struct Item {
    int Id;
    int Name;
    int Title;  // text key of the mail title
    int Desc, Reward;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};
