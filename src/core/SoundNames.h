// The clips that the game plays by name. Data tables name others.
#pragma once

// Ties each occasion in the game to the name of the clip played for it, so that calling code names
// the occasion and not the clip. Several occasions share one clip, so a clip's name doesn't tell
// which of them asked for it, and a new recording under that name changes them all. To give a
// single occasion another sound, change its text here. The constants are character arrays: `==`
// between two of them compares addresses, so compare them as std::string_view.
struct SoundNames {
  // The interface
  static constexpr char ui_button_click[] = "U_001";
  static constexpr char ui_button_back[] = "U_002";
  static constexpr char open_general_panel[] = "U_019";
  static constexpr char open_general_upgrade_panel[] = "U_018";
  // dailyChallenge_8 and dailyChallenge_9 name this clip too.
  static constexpr char recieveReward[] = "U_020";
  static constexpr char get_online_reward[] = "U_040";
  static constexpr char battle_won[] = "battle_won";
  static constexpr char battle_lost[] = "battle_lost";
  // The same clip as collect_gold.
  static constexpr char rank_give_like[] = "U_039";
  static constexpr char NEW_CHAT[] = "U_042";

  // Music
  static constexpr char music_login[] = "music_login";
  static constexpr char music_city[] = "music_city";
  static constexpr char music_world[] = "music_world";
  // Both battles name one clip, so code that compares clip names sees no change from one to the
  // other.
  static constexpr char music_world_smallBattle[] = "bg_worldbattle";
  static constexpr char music_world_KingBattle[] = "bg_worldbattle";

  // The city
  static constexpr char building_startbuild[] = "U_003";
  static constexpr char building_construct[] = "U_006";
  static constexpr char building_finished[] = "U_004";
  static constexpr char building_destroyed[] = "U_005";
  static constexpr char building_add_res_effect[] = "U_021";
  static constexpr char city_click_floor[] = "U_007";
  static constexpr char collect_food[] = "U_035";
  static constexpr char collect_wood[] = "U_036";
  static constexpr char collect_stood[] = "U_037";
  static constexpr char collect_ori[] = "U_038";
  static constexpr char collect_gold[] = "U_039";
  static constexpr char collect_elixir[] = "collect_elixir";
  static constexpr char collect_gem[] = "collect_gem";
  static constexpr char hospital_heal[] = "U_029";
  static constexpr char science_research[] = "U_028";
  static constexpr char train_army_1[] = "U_023";
  // The clips of 2 and 3 are crossed, U_025 here and U_024 below, so the clip can't be worked out
  // from the number.
  static constexpr char train_army_2[] = "U_025";
  static constexpr char train_army_3[] = "U_024";
  static constexpr char train_army_4[] = "U_026";
  static constexpr char train_end[] = "U_027";
  static constexpr char equip_build[] = "U_030";
  static constexpr char equip_geted[] = "U_031";
  static constexpr char gem_create[] = "U_032";
  static constexpr char general_equip[] = "U_033";

  // The world
  static constexpr char world_click_player_city[] = "U_069";
  static constexpr char world_click_alliance_fort[] = "U_068";
  static constexpr char world_click_alliance_flag[] = "U_070";
  static constexpr char world_click_march_army[] = "U_071";
  static constexpr char world_click_resource_army[] = "U_072";
  static constexpr char world_start_march[] = "U_063";
  static constexpr char world_start_scout[] = "U_081";
  static constexpr char march_speedUp[] = "U_079";
  static constexpr char cityMove[] = "U_078";
  static constexpr char alliance_help[] = "U_080";
  static constexpr char TROOP_GOON[] = "U_073";
  static constexpr char TROOP_GUNNER[] = "U_074";
  static constexpr char TROOP_ARMY[] = "U_075";
  // These two differ only in the ending, which belongs to the name: U_041 alone is neither of
  // them.
  static constexpr char watchtower_circle[] = "U_041-circle";
  static constexpr char watchtower_end[] = "U_041-end";

  // Events and small games
  static constexpr char dailyChallenge_1[] = "U_082";
  static constexpr char dailyChallenge_2[] = "U_017";
  // 3, 4, 5, 8 and 9 reuse the clips of world_click_alliance_fort, ui_button_click,
  // world_click_march_army and, for the last two, recieveReward.
  static constexpr char dailyChallenge_3[] = "U_068";
  static constexpr char dailyChallenge_4[] = "U_001";
  static constexpr char dailyChallenge_5[] = "U_071";
  static constexpr char dailyChallenge_6[] = "U_083";
  static constexpr char dailyChallenge_7[] = "U_084";
  static constexpr char dailyChallenge_8[] = "U_020";
  static constexpr char dailyChallenge_9[] = "U_020";
  // Here the clip's number is 86 plus that of the constant: kingBattle_3 is U_089.
  static constexpr char kingBattle_1[] = "U_087";
  static constexpr char kingBattle_2[] = "U_088";
  static constexpr char kingBattle_3[] = "U_089";
  static constexpr char kingBattle_4[] = "U_090";
  static constexpr char findNPC_1[] = "U_091";
  static constexpr char findNPC_2[] = "U_092";
  static constexpr char uranai_1[] = "U_085";
  static constexpr char uranai_2[] = "U_086";
  // Up to 11 the clip's number is 93 more than the constant's, so 7 gives U_100. From 12 on the
  // names change to wild_shooting_ with 11 taken off, so 14 gives wild_shooting_3.
  static constexpr char wildShootingAudio1[] = "U_094";
  static constexpr char wildShootingAudio2[] = "U_095";
  static constexpr char wildShootingAudio3[] = "U_096";
  static constexpr char wildShootingAudio4[] = "U_097";
  static constexpr char wildShootingAudio5[] = "U_098";
  static constexpr char wildShootingAudio6[] = "U_099";
  static constexpr char wildShootingAudio7[] = "U_100";
  static constexpr char wildShootingAudio8[] = "U_101";
  static constexpr char wildShootingAudio9[] = "U_102";
  static constexpr char wildShootingAudio10[] = "U_103";
  static constexpr char wildShootingAudio11[] = "U_104";
  static constexpr char wildShootingAudio12[] = "wild_shooting_1";
  static constexpr char wildShootingAudio13[] = "wild_shooting_2";
  static constexpr char wildShootingAudio14[] = "wild_shooting_3";
};
