/*
 * Turns the three kinds of alliance log entries into lines with a time, a background and coloured
 * text. Each LogLineOf picks a sentence by the entry's type, fills it through Say with names,
 * goods and places coloured by In, and hands it to Tell, which puts the time in front. Types it
 * doesn't know go through Unknown, so an entry still gives a line. Nothing is kept between calls.
 */
#include "features/alliance/logs/AllianceLogLines.h"

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/AllianceTables.h"
#include "data/tables/ShopTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/alliance/AllianceRank.h"
#include "features/alliance/NewAllianceManager.h"
#include "ui/PlayerText.h"
#include "ui/UiUtils.h"

namespace {

// Backgrounds are views of literals, which last as long as the program, so a line may refer to
// them freely.
constexpr std::string_view kGood = "log_bg_green", kPlain = "log_bg_gray", kBad = "log_bg_red";
constexpr std::string_view kWho = "D3C182", kWhom = "FFFFFF", kPost = "35ACEA", kThing = "A46FC2",
                           kPlace = "EACE35";

// In("FFFFFF", "Ann") gives "[FFFFFF]Ann[-]"; the last tag ends the colour.
std::string In(std::string_view color, std::string_view text) {
  return Concat('[', color, ']', text, "[-]");
}

// AsWritten gets the bare name, before the tags are added, so that it never handles the tags of
// In.
std::string Name(std::string_view color, std::string_view player) {
  return In(color, AsWritten(player));
}

// At(12, 34) gives "(X:12, Y:34)".
std::string At(int x, int y) {
  return Concat("(X:", x, ", Y:", y, ')');
}

// The parts fill the translated text in the order given, so their order must suit the text behind
// the key.
template<class... Parts>
std::string Say(const char* key, const Parts&... parts) {
  return Text::Format(Language::GetLang(key), parts...);
}

template<class Entry>
AllianceLogLine Tell(const Entry& log, std::string_view background, const std::string& content) {
  return {log.time(), background,
          Concat("[EBDEC0]", TimeUtils::GetTimeSecondsDes(log.time()), "  ", content)};
}

// Reports the type in the log and still returns a line, with the time but no sentence.
template<class Entry>
AllianceLogLine Unknown(const Entry& log, std::string_view background, const char* reason) {
  Log::Error(reason, log.type());
  return Tell(log, background, "");
}

// The table's row holds a language key, not the name. A missing row gives an empty string, which
// callers can test.
template<class Table>
std::string NameOf(int id) {
  auto* row = ConfigLoader::Row<Table>(id);
  return row ? Language::GetLang(row->Name) : "";
}

std::string Post(int rank) {
  // A rank without a row shows an error text in place of the title, so the sentence keeps all its
  // parts.
  const auto* row = NewAllianceManager::GetAllianceOfficialData(rank);
  return In(kPost, row ? Language::GetLang(row->ShortName) : "Rank错误");
}

std::string Goods(int shopItemId) {
  auto* row = ConfigLoader::Row<ConfShopAlliance>(shopItemId);
  return In(kThing, row ? RewardIds::GetItemNameById(row->ItemId) : "");
}

// Chooses between three sentences. Any step down from R6 is a handover and names no ranks.
// Otherwise 3 to 4 is a promotion and 4 to 3 a demotion, with the old rank before the new; equal
// ranks count as a promotion.
std::string NewRank(const pb::AllianceMemberLog& log) {
  const std::string who = Name(kWho, log.whoname()), whom = Name(kWhom, log.toname());
  if (log.oldrank() > log.newrank() && log.oldrank() == static_cast<int>(AllianceRank::R6)) {
    return Say("alliance_log_hand_over", who, whom);
  }
  const bool isUp = log.oldrank() <= log.newrank();
  return Say(isUp ? "alliance_log_promote" : "alliance_log_demote", who, whom, Post(log.oldrank()),
             Post(log.newrank()));
}

}  // namespace

AllianceLogLine LogLineOf(const pb::AllianceMemberLog& log) {
  // These numbers come with the entry, so their order is fixed: Join is 1, NewLeader 6. An unset
  // type, 0, falls to the default.
  enum { Join = 1, Leave, Rank, KickOut, Creation, NewLeader };
  const std::string who = Name(kWho, log.whoname());
  switch (log.type()) {
    case Join:
      return Tell(log, kGood, Say("alliance_log_join_aln", who));
    case Leave:
      return Tell(log, kPlain, Say("alliance_log_leave_aln", who));
    case Rank:
      return Tell(log, kGood, NewRank(log));
    case KickOut:
      // The names change places here: toname comes first, in the colour of the one who acts, and
      // whoname second.
      return Tell(log, kBad,
                  Say("alliance_log_kick_out", Name(kWho, log.toname()), Name(kWhom, log.whoname())));
    case Creation:
      return Tell(log, kGood, Say("alliance_log_create_aln", who));
    case NewLeader:
      return Tell(log, kGood, Say("alliance_panel_31", who));
    default:
      return Unknown(log, kGood, "服务器返回了未约定的MemberLog类型：");
  }
}

AllianceLogLine LogLineOf(const pb::AllianceEventLog& log) {
  enum { Research = 1, Researched, Restock, Build, Built, Purchase };
  const std::string who = Name(kWho, log.whoname());
  switch (log.type()) {
    case Research:
      return Tell(log, kGood,
                  Say("alliance_log_research_science", who,
                      In(kThing, NameOf<ConfAllianceResearch>(log.scienceid()))));
    case Researched: {
      // The row is needed for the level as well as the name. Without it the name is empty and the
      // level 0.
      auto* science = ConfigLoader::Row<ConfAllianceResearch>(log.scienceid());
      return Tell(
          log, kGood,
          Say("alliance_log_science_level_up", In(kWho, NameOf<ConfAllianceResearch>(log.scienceid())),
              In(kThing, std::to_string(science ? science->Level : 0))));
    }
    case Restock:
      return Tell(log, kGood, Say("alliance_log_stock_item", who, Goods(log.shopitemid())));
    case Build:
      return Tell(log, kGood,
                  Say("alliance_log_building", who, In(kPost, NameOf<ConfAllianceBuilding>(log.buildeid())),
                      In(kPlace, At(log.buildex(), log.buildey()))));
    case Built: {
      const std::string building = NameOf<ConfAllianceBuilding>(log.buildeid());
      // Without a name the sentence would have a gap, so the id is logged and the line shows only
      // its time.
      if (building.empty()) {
        Log::Error("log.BuildeId=", log.buildeid());
        return Tell(log, kGood, "");
      }
      return Tell(log, kGood, Say("alliance_log_science_build_finish", In(kPost, building)));
    }
    case Purchase:
      return Tell(log, kGood, Say("alliance_log_store_item", who, Goods(log.shopitemid()), log.shopnum()));
    default:
      return Unknown(log, kGood, "服务器返回了未约定的EventLog类型：");
  }
}

AllianceLogLine LogLineOf(const pb::AllianceBattleLog& log) {
  enum { AttackCity = 1, AttackBuilding, CityAttacked, BuildingAttacked };
  // toalliancetag is put before whichever player is on the other side: toname when a city was
  // attacked by us, whoname when we were attacked. The result has been through AsWritten already,
  // so it is coloured with In and not with Name.
  auto tagged = [&](const std::string& player) {
    return AsWritten(UiUtils::GetUserNameWithAllianceTag(player, log.toalliancetag()));
  };
  // Joins a coloured target and its coordinates, each in its own colour. The target must be ready
  // for display, as it is not passed through AsWritten here.
  auto placed = [](std::string_view color, std::string_view target, int x, int y) {
    return Concat(In(color, target), In(kWho, At(x, y)));
  };
  // Looked up for all types but used by the two about buildings. It is empty if the id has no row.
  const std::string building = NameOf<ConfAllianceBuilding>(log.buildeid());
  switch (log.type()) {
    // This case takes its place from buildex and buildey, the other three from frombuildx and
    // frombuildy.
    case AttackCity:
      return Tell(log, kPlain,
                  Say("alliance_log_attack_city", Name(kWho, log.whoname()),
                      placed(kWhom, tagged(log.toname()), log.buildex(), log.buildey())));
    case AttackBuilding:
      return Tell(
          log, kPlain,
          Say("alliance_log_attack_aln_building", Name(kWho, log.whoname()), Name(kWhom, log.toalliancetag()),
              placed(kWhom, building, log.frombuildx(), log.frombuildy())));
    case CityAttacked:
      return Tell(log, kBad,
                  Say("alliance_log_city_attacked", Name(kWho, log.toname()),
                      placed(kWhom, tagged(log.whoname()), log.frombuildx(), log.frombuildy())));
    case BuildingAttacked:
      // The building comes first, as it is the one attacked, and in the colour kPost instead of
      // the kWhom of an attack on another's.
      return Tell(
          log, kBad,
          Say("alliance_log_aln_building_attacked",
              placed(kPost, building, log.frombuildx(), log.frombuildy()), In(kWhom, tagged(log.whoname()))));
    default:
      return Unknown(log, kPlain, "服务器返回了未约定的BattleLog类型：");
  }
}
