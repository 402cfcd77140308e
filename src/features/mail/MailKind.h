// What the kinds of mail are: where they are listed, what shows them and what the player can do with one.
#pragma once

#include <string_view>

// The tabs of the mailbox. The server says to which one a mail belongs.
enum class MailTab { None, BATTLE, RETPOR, ALLIANCE, SYSTEM, SCOUT, FAVORITES };

enum class MailType {
  BATTLE_REPORT = 101,
  SCOUT,
  SCOUT_REVERSE,
  BE_SCOUTED,
  MONSTER = 200,
  RESOURCE,
  RESOURCE_SEND,
  SEND_RESOURCE,
  ALLIANCE_MARKET,
  RALLY_BOSS,
  MASSACRE,
  BARBARIAN,
  BOSS_CALL_PERSONAL_WAR,
  BOSS_CALL_ALLIANCE_WAR,
  BOSS_ROOKIE,
  FIND_NPC,
  ALLIANCE_MAIL = 301,
  ALLIANCE_SYSTEM_MAIL,
  ALLIANCE_DONATE,
  SYSTEM = 401,
  GM_CLIENT_VERSION,
  GM_CLIENT_FORWARD,
  GM,
  GM_405,
  SYSTEM_GIFT,
};

struct MailKind {
  MailType type;
  std::string_view view;  // the layout that shows it; none: nothing does
  // All mails of the kind stand in the list as one, and are read and deleted together.
  bool isShrunk = false;
  bool needsReport = false;  // is asked for when it is shown
  bool canTranslate = false, canShare = false;
  // Whose words its texts are: the game's, in every language, or somebody's own.
  enum Words { Keys, OwnWords, OwnWordsUnderKey } words = Keys;

  bool CanFavorite() const { return !isShrunk; }

  // None for a type that this edition doesn't know; such mails aren't listed.
  static const MailKind* Find(int type);
  static bool IsShrunk(int type);
};
