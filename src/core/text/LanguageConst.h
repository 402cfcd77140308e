// Text keys that several panels share.
//
// For panels in C++ that set such a text themselves; layouts name the key.
#pragma once

#include <string_view>

// Gives the keys of shared texts names that the compiler checks, so that a misspelt name stops the
// build instead of reaching the lookup as an unknown key. A member holds the key and not the words
// on the screen; the words come from a language lookup made with it. The members are compile-time
// views of string literals, so they need no object and no set-up and stay valid for the whole run.
// Apart from bag_tap_5, each key is spelled exactly like its member.
struct LanguageConst {
  static constexpr std::string_view bag_tap_1 = "bag_tap_1";
  static constexpr std::string_view bag_tap_2 = "bag_tap_2";
  static constexpr std::string_view bag_tap_3 = "bag_tap_3";
  static constexpr std::string_view bag_tap_4 = "bag_tap_4";
  // The string decides which text is looked up, not the member's name: code that uses bag_tap_5
  // asks for collect_all_btn. Renaming the member therefore changes nothing on the screen, while
  // changing the string selects another text.
  static constexpr std::string_view bag_tap_5 = "collect_all_btn";
  static constexpr std::string_view bag_tip_1 = "bag_tip_1";
  static constexpr std::string_view bag_tip_2 = "bag_tip_2";
  static constexpr std::string_view bag_tip_3 = "bag_tip_3";
  static constexpr std::string_view bag_tip_haved_1 = "bag_tip_haved_1";
  static constexpr std::string_view bag_tip_get_1 = "bag_tip_get_1";
  static constexpr std::string_view army_train = "army_train";
  static constexpr std::string_view army_train_1 = "army_train_1";
  static constexpr std::string_view army_train_2 = "army_train_2";
  static constexpr std::string_view army_update = "army_update";
  static constexpr std::string_view army_update_1 = "army_update_1";
  static constexpr std::string_view army_detail = "army_detail";
  static constexpr std::string_view army_build_tip = "army_build_tip";
  static constexpr std::string_view army_hp = "army_hp";
  static constexpr std::string_view army_attack = "army_attack";
  static constexpr std::string_view army_def = "army_def";
  static constexpr std::string_view army_power = "army_power";
  static constexpr std::string_view army_load = "army_load";
  static constexpr std::string_view army_cost_food = "army_cost_food";
  static constexpr std::string_view army_march_speed = "army_march_speed";
  static constexpr std::string_view army_train_tip_1 = "army_train_tip_1";
  static constexpr std::string_view army_train_tip_2 = "army_train_tip_2";
  static constexpr std::string_view army_train_tip_3 = "army_train_tip_3";
  static constexpr std::string_view army_train_tip_4 = "army_train_tip_4";
  static constexpr std::string_view army_train_tip_5 = "army_train_tip_5";
  static constexpr std::string_view buildingBuild_1 = "buildingBuild_1";
  static constexpr std::string_view buildingBuild_2 = "buildingBuild_2";
  static constexpr std::string_view buildingUpgrade_11 = "buildingUpgrade_11";
  static constexpr std::string_view science_tip_1 = "science_tip_1";
  static constexpr std::string_view science_tip_2 = "science_tip_2";
  static constexpr std::string_view science_tip_3 = "science_tip_3";
  static constexpr std::string_view science_tip_4 = "science_tip_4";
  static constexpr std::string_view science_tap_1 = "science_tap_1";
  static constexpr std::string_view science_tap_2 = "science_tap_2";
  static constexpr std::string_view science_tap_3 = "science_tap_3";
  static constexpr std::string_view science_des_tap_1 = "science_des_tap_1";
  static constexpr std::string_view science_des_tap_2 = "science_des_tap_2";
  static constexpr std::string_view science_des_tap_3 = "science_des_tap_3";
  // The science_tip row goes on here from science_tip_4 above; the science_tap and science_des_tap
  // keys stand between its two halves.
  static constexpr std::string_view science_tip_5 = "science_tip_5";
  static constexpr std::string_view science_tip_6 = "science_tip_6";
  static constexpr std::string_view science_tip_7 = "science_tip_7";
  static constexpr std::string_view science_tip_8 = "science_tip_8";
  static constexpr std::string_view science_tip_9 = "science_tip_9";
};
