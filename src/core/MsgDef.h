// The names of the events that managers and panels send each other, and what they carry: see Told.h.
//
// A few names differ from their constants: what hears them counts on the value. A received packet is an event
// too: "MSGP_" followed by its opcode when its status is 0, and "MSGP_" alone for every packet.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/Told.h"

// Declared without their definitions, so this header pulls in none of the headers that hold them.
// A scoped enum declared like this has int beneath it; its definition must not choose another base
// type, or the two no longer agree.
enum class Enum_CityTime;
enum class Enum_CityWeather;
enum class LanguageType;
enum class MailTab;
// A name is enough for the payload types from here on, as they serve as template arguments and
// Told objects are made without their size. Code that builds a payload or reads its members must
// include the definition itself.
struct ActivityVO;
struct AllianceBuildEdges;
struct BaseSimpleTabAndInt;
struct BaseTabNewAndInt;
struct BoolAndInt;
struct ConfEquipment;
struct ConfRangerEquipment;
struct ConsoleLine;
struct GemChange;
struct IntAndInt;
struct UIDataInfo;
struct UserHeroMsg;
class BaseBuilding;
class UserQueueMsg;
class WorldMapATGrid;
namespace pb {
// Generated message classes. If one is renamed in its .proto, the old declaration still compiles
// here, and the error shows up where a sender or listener uses the payload. Rename both together.
class AllianceLeaderResp;
class AllianceMember;
class ArtifactInfoList;
class BeautyMeetResp;
class ChapterQuestInfoResp;
class CollectResList;
class CollectResMsg;
class EmptyResp;
class Int32Resp;
class Int64Resp;
class Key2ValueInt32;
class KingCityNewActInfoResp;
class KingCityRankResp;
class KingCityStateInfoResp;
class KingWarActivityUIResp;
class KingWarBoxAppointItem;
class KingWarBoxAppointResp;
class KingWarRankListResp;
class KingdomSkill;
class LoginKingActInfo;
class LoginResponseMsg;
class NpcVisitActivityUIResp;
class NpcVisitRanklistResp;
class PointMsg;
class RangerSkillInfo;
class RewardMsg;
class RoleCountOfServer;
class ScoutReprot;
class SeverInfo;
class ValidateMyMarchResp;
class WareHouseFetchResp;
class WareHouseInfoListResp;
class WorldCampTemplatesResp;
class WorldMapTeleportResp;
class WorldMarchLoadResp;
class WorldMarchReq;
class WorldMarchResp;
class WorldMarchTimeResp;
class WorldMiniMapResp;
class WorldPointLoadResp;
class WorldPointMsg;
class WorldPushAllianceBuilds;
class WorldSearchResp;
}  // namespace pb

// Two kinds of constants stand here. A Told has a name and the type of what it carries, and is
// sent through its own Send, as Login does with MSG_LOGIN_SUCCESS_DATA. A plain string_view is a
// bare name for Dispatcher::Send; it says nothing of a payload in its type. Listen takes either
// kind. A new event needs a text that no other one has, since events with the same text cannot be
// told apart by name.
struct MsgDef {
  // Login, connection and scenes
  static constexpr std::string_view MSG_ERROR_GLOBAL_HANDLE = "MSG_ERROR_GLOBAL_HANDLE";
  static constexpr std::string_view MSG_LOADING_OK = "MSG_LOADING_OK";
  // Login sends this one update after LOGIN_CONNECTION_SUCCESS or LOGIN_RELOGIN_SUCCESS. A manager
  // can therefore drop its old data on one of those and take the new data here, without wiping
  // what it has just received.
  static constexpr Told<pb::LoginResponseMsg> MSG_LOGIN_SUCCESS_DATA{"MSG_LOGIN_SUCCESS_DATA"};
  static constexpr Told<std::string> MSG_CONNECT_SUCCESS{"MSG_CONNECT_SUCCESS"};
  static constexpr Told<std::string> MSG_CONNECT_ERROR{"MSG_CONNECT_ERROR"};
  // Used bare, it stands for packets of every opcode, so a listener has to sort them itself. With
  // an opcode behind it, it names one kind: 1001 gives "MSGP_1001".
  static constexpr std::string_view MSG_RECEIVE_PROTOCOL = "MSGP_";
  // Has the same text as MSG_RECEIVE_PROTOCOL. The two constants are one event to whoever listens
  // by name; choosing this one does not narrow it to chat packets.
  static constexpr std::string_view MSG_CHAT_RECEIVE_PROTOCOL = "MSGP_";
  static constexpr Told<std::string> MSG_PRELOAD_SCENE{"MSG_PRELOAD_SCENE"};
  static constexpr Told<std::string> MSG_POSTLOAD_SCENE{"MSG_POSTLOAD_SCENE"};
  static constexpr std::string_view MSG_PRE_DESTROY_GLOBAL = "MSG_PRE_DESTROY_GLOBAL";
  // A raw pointer hands over no ownership. A listener must not delete the object, and should copy
  // what it needs later. If the event is sent with a delay, the object has to live until it is
  // delivered.
  static constexpr Told<UserQueueMsg*> MSG_QUEUE_UPDATE{"MSG_QUEUE_UPDATE"};
  static constexpr std::string_view MSG_BUFF_UPDATE = "MSG_BUFF_UPDATE";
  static constexpr Told<UIDataInfo*> MSG_OPENUI{"MSG_OPENUI"};
  // Opening and closing carry the same type, so using one constant for the other still compiles.
  // The name alone keeps them apart.
  static constexpr Told<UIDataInfo*> MSG_CLOSEUI{"MSG_CLOSEUI"};
  // The text starts with "MSGP_", the prefix of packets, and not with "MSG_" like the constant. No
  // opcode follows, so code that picks packets by this prefix must not try to read one here.
  static constexpr std::string_view MSG_TIP_VISIBLE_CHANGE = "MSGP_TIP_VISIBLE_CHANGE";
  // The row travels as one payload and may be empty, so a listener should check before it takes
  // the first element.
  static constexpr Told<std::vector<pb::RoleCountOfServer>> MSG_ROLELIST{"MSG_ROLELIST"};
  static constexpr std::string_view MSG_RELOGIN_SERVER = "MSG_RELOGIN_SERVER";
  // Carries a text, unlike MSG_RELOGIN_SERVER, which is a bare name. The two are sent in different
  // ways and cannot simply be swapped.
  static constexpr Told<std::string> MSG_RELOGIN_CLIENT{"MSG_RELOGIN_CLIENT"};
  static constexpr Told<std::vector<pb::SeverInfo>> MSG_SERVERLIST{"MSG_SERVERLIST"};
  static constexpr Told<pb::Key2ValueInt32> MSG_SERVER_PUSH_TIP{"MSG_SERVER_PUSH_TIP"};
  static constexpr std::string_view MSG_SDK_AUTOLOGIN = "MSG_SDK_AUTOLOGIN";
  static constexpr Told<std::string> MSG_SDK_RCHARGE{"MSG_SDK_RCHARGE"};
  static constexpr std::string_view MSG_SDK_BIND_SUCCEED = "MSG_SDK_BIND_SUCCEED";

  // Settings
  static constexpr Told<LanguageType> MSG_LANGUAGE_CHANGE{"MSG_LANGUAGE_CHANGE"};
  // Carries no value: AudioManager reads the option from GameSetting when it hears this. The new
  // value must be stored there before the event is sent, or the old one is applied again.
  static constexpr std::string_view MSG_MUSIC_SETTING_CHANGE = "MSG_MUSIC_SETTING_CHANGE";
  // AudioManager answers this with the same method as the music event, and that method reads both
  // options. After a change of both, either event brings both up to date.
  static constexpr std::string_view MSG_SOUND_SETTING_CHANGE = "MSG_SOUND_SETTING_CHANGE";

  // World map and marches
  static constexpr Told<pb::WorldPointLoadResp> MSG_WORLD_LOAD_POINTS{"MSG_WORLD_LOAD_POINTS"};
  // The grid is lent for reading: listeners may not change it through this pointer, and it must
  // still exist when the event is delivered.
  static constexpr Told<const WorldMapATGrid*> MSG_WORLD_TERRITORY_CHANGED{"MSG_WORLD_TERRITORY_CHANGED"};
  // Points at the whole list instead of carrying it. The vector must outlive the delivery, and
  // must not grow or shrink while a listener walks through it, as that would invalidate the
  // listener's iterators.
  static constexpr Told<const std::vector<AllianceBuildEdges>*> MSG_WT_MOVINGLINE_CHANGED{
      "MSG_WT_MOVINGLINE_CHANGED"};
  // Comes without a list, unlike MSG_WT_MOVINGLINE_CHANGED. A listener that has to take lines away
  // must know from its own state which ones it drew.
  static constexpr std::string_view MSG_WT_MOVINGLINE_REMOVE = "MSG_WT_MOVINGLINE_REMOVE";
  static constexpr Told<pb::WorldPointMsg> MSG_WORLD_MONSTER_NEED_REMOVE{"MSG_WORLD_MONSTER_NEED_REMOVE"};
  static constexpr Told<pb::WorldMapTeleportResp> MSG_CITY_MOVE{"MSG_CITY_MOVE"};
  static constexpr Told<pb::Int32Resp> MSG_RESOURCE_LEVEL{"MSG_RESOURCE_LEVEL"};
  static constexpr Told<pb::WareHouseFetchResp> MSG_WAREHOUSE_FETCH{"MSG_WAREHOUSE_FETCH"};
  static constexpr Told<pb::WareHouseInfoListResp> MSG_WAREHOUSE_INFO_LIST{"MSG_WAREHOUSE_INFO_LIST"};
  static constexpr Told<pb::PointMsg> MSG_CITY_MOVE_GET_POINT{"MSG_CITY_MOVE_GET_POINT"};
  static constexpr Told<pb::WorldMarchReq> MSG_WORLD_MARCH{"MSG_WORLD_MARCH"};
  // Several march and rally events below carry this same type. The compiler cannot notice a wrong
  // constant among them, so check the name when adding a sender or a listener.
  static constexpr Told<pb::WorldMarchResp> MSG_SERVER_PUSH_MARCH{"MSG_SERVER_PUSH_MARCH"};
  static constexpr Told<pb::WorldPointMsg> MSG_SERVER_PUSH_POINT{"MSG_SERVER_PUSH_POINT"};
  static constexpr Told<pb::WorldMarchResp> MSG_SERVER_PUSH_CHANGE_MARCH{"MSG_SERVER_PUSH_CHANGE_MARCH"};
  // Two letters away from MSG_SERVER_PUSH_MARCH, but with another payload type: WorldMarchLoadResp
  // here, WorldMarchResp there. A handler written for one cannot read the other.
  static constexpr Told<pb::WorldMarchLoadResp> MSG_SERVER_PUSH_MARCHES{"MSG_SERVER_PUSH_MARCHES"};
  static constexpr Told<pb::WorldMarchTimeResp> MSG_WORLD_MARCH_TIME{"MSG_WORLD_MARCH_TIME"};
  static constexpr Told<pb::WorldSearchResp> MSG_WORLD_MONSTER_SEARCH{"MSG_WORLD_MONSTER_SEARCH"};
  static constexpr Told<pb::ScoutReprot> MSG_PLAYER_ARMY_DETAIL{"MSG_PLAYER_ARMY_DETAIL"};
  // Has its own name although MSG_PLAYER_ARMY_DETAIL carries the same type, so a listener can tell
  // the two kinds of report apart without looking inside.
  static constexpr Told<pb::ScoutReprot> MSG_PLAYER_REINFORCE_ARMY_DETAIL{"MSG_PLAYER_REINFORCE_ARMY_DETAIL"};
  static constexpr Told<pb::WorldCampTemplatesResp> MSG_WORLD_CAMP_TEMPLATES_RESP{
      "MSG_WORLD_CAMP_TEMPLATES_RESP"};
  static constexpr Told<pb::ValidateMyMarchResp> MSG_CHECK_MY_MARCH_IS_OK{"MSG_CHECK_MY_MARCH_IS_OK"};
  // The spelling is the same in the constant and in its text. Renaming the constant is a matter
  // for the compiler; changing the text silently cuts off whoever listens by the text itself.
  static constexpr Told<pb::WorldMarchResp> MSG_MARCH_RALLY_JOINE{"MSG_MARCH_RALLY_JOINE"};
  static constexpr Told<pb::WorldMarchResp> MSG_RALLY_MARCH_REQ{"MSG_RALLY_MARCH_REQ"};
  // A bare name, so it does not say which rally is meant. MSG_RALLY_START, in contrast, carries a
  // march.
  static constexpr std::string_view MSG_RALLY_DISSOLVE_MAECH = "MSG_RALLY_DISSOLVE_MAECH";
  static constexpr Told<pb::WorldMarchResp> MSG_RALLY_START{"MSG_RALLY_START"};
  static constexpr Told<pb::WorldMiniMapResp> MSG_MINIMAP_LIST{"MSG_MINIMAP_LIST"};
  static constexpr std::string_view MSG_USERARMY_UPDATE = "MSG_USERARMY_UPDATE";
  static constexpr std::string_view MSG_USERSTATE_UPDATE = "MSG_USERSTATE_UPDATE";
  static constexpr Told<pb::ScoutReprot> MSG_SCOUT_RALLY{"MSG_SCOUT_RALLY"};
  static constexpr Told<pb::WorldPointMsg> MSG_LEADER_POINT{"MSG_LEADER_POINT"};
  static constexpr Told<int> MSG_RALLY_UPDATE{"MSG_RALLY_UPDATE"};
  static constexpr Told<pb::ScoutReprot> MSG_SCOUT_ALLIANCE_BUILD{"MSG_SCOUT_ALLIANCE_BUILD"};
  static constexpr Told<pb::WorldMarchResp> MSG_WATCH_TOWER_MARCH{"MSG_WATCH_TOWER_MARCH"};
  static constexpr Told<pb::WorldMarchResp> MSG_RALLY_CAMP_MARCH{"MSG_RALLY_CAMP_MARCH"};

  // Research
  static constexpr std::string_view MSG_SCIENCE_UPDATE = "MSG_SCIENCE_UPDATE";
  static constexpr Told<int> MSG_SCIENCE_OPENTAG{"MSG_SCIENCE_OPENTAG"};
  static constexpr Told<int> MSG_SCIENCE_OPENRESEARCH{"MSG_SCIENCE_OPENRESEARCH"};

  // Items, equipment and gems
  static constexpr std::string_view MSG_USERITEM_UPDATE = "MSG_USERITEM_UPDATE";
  // ARowOf reaches this header through Told.h. Like Told it accepts a type that is merely declared
  // here; reading the row's fields takes the definition of ConfEquipment.
  static constexpr Told<ARowOf<ConfEquipment>> MSG_EQUIP_SEL{"MSG_EQUIP_SEL"};
  static constexpr std::string_view MSG_USEREQUIP_UPDATE = "MSG_USEREQUIP_UPDATE";
  static constexpr std::string_view MSG_USERGEMMAP_UPDATE = "MSG_USERGEMMAP_UPDATE";
  // Not to be confused with MSG_USERGEMMAP_UPDATE just above, which is a bare name. This one
  // carries a bool that its sender has to supply.
  static constexpr Told<bool> MSG_USERGEM_UPDATE{"MSG_USERGEM_UPDATE"};
  static constexpr Told<GemChange> MSG_GEM_PUT_ON_OR_OFF{"MSG_GEM_PUT_ON_OR_OFF"};
  static constexpr Told<int> MSG_GEM_UPGRADE{"MSG_GEM_UPGRADE"};

  // Resources and buildings
  static constexpr std::string_view MSG_USERRESOURCE_UPDATE = "MSG_USERRESOURCE_UPDATE";
  // Carries a CollectResList, where MSG_BUILD_REAPSINGLERESOURCE carries one CollectResMsg. A
  // listener that shows both needs a handler for each.
  static constexpr Told<pb::CollectResList> MSG_BUILD_REAPTYPERESOURCE{"MSG_BUILD_REAPTYPERESOURCE"};
  static constexpr Told<pb::CollectResMsg> MSG_BUILD_REAPSINGLERESOURCE{"MSG_BUILD_REAPSINGLERESOURCE"};
  // The building is lent, not given. A listener that wants it after the delivery must find it
  // again by other means, since this pointer does not keep it alive.
  static constexpr Told<BaseBuilding*> MSG_BUILD_NEW{"MSG_BUILD_NEW"};
  static constexpr Told<BaseBuilding*> MSG_BUILD_UPDATEBYSERVER{"MSG_BUILD_UPDATEBYSERVER"};
  static constexpr std::string_view MSG_BUILD_MOVEREBACK = "MSG_BUILD_MOVEREBACK";
  static constexpr Told<int> MSG_REAPRESOURCES{"MSG_REAPRESOURCES"};
  // One letter shorter than MSG_REAPRESOURCES, and wider: int64_t instead of int. A value such as
  // 5000000000 fits here, while a conversion to 32 bits would leave 705032704.
  static constexpr Told<int64_t> MSG_REAPRESOURCE{"MSG_REAPRESOURCE"};
  static constexpr std::string_view MSG_ROAD_UPDATEPOS = "MSG_ROAD_UPDATEPOS";
  static constexpr std::string_view MSG_WALL_UPDATE = "MSG_WALL_UPDATE";

  // Watch tower
  static constexpr std::string_view MSG_WATCH_TOWER_MAIN_UPDATE = "MSG_WATCH_TOWER_MAIN_UPDATE";
  // Panels 1, 2 and 4 have a name each, so a listener for one of them is not called for the
  // others. There is no such name for a panel 3.
  static constexpr std::string_view MSG_WATCH_TOWER_PANEL1_ADD_OR_REMOVE =
      "MSG_WATCH_TOWER_PANEL1_ADD_OR_REMOVE";
  static constexpr std::string_view MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE =
      "MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE";
  static constexpr std::string_view MSG_WATCH_TOWER_PANEL4_ADD_OR_REMOVE =
      "MSG_WATCH_TOWER_PANEL4_ADD_OR_REMOVE";
  static constexpr Told<int64_t> MSG_WATCH_TOWER_CHANGE{"MSG_WATCH_TOWER_CHANGE"};
  static constexpr Told<int> MSG_CASTE_UPDATE{"MSG_CASTE_UPDATE"};

  // Mail
  static constexpr Told<MailTab> MSG_MAIL_REDPOINT_UPDATE{"MSG_MAIL_REDPOINT_UPDATE"};
  // The text ends in "_REFRESH" while the constant ends in "_UPDATE". Listen through the constant,
  // or use exactly this text where the constant cannot be reached; a name built from the
  // constant's spelling hears nothing.
  static constexpr Told<MailTab> MSG_MAIL_LIST_UPDATE{"MSG_MAIL_LIST_REFRESH"};
  // Here too the text says "_REFRESH". The payload is a row of 64-bit numbers, so one event can
  // cover several entries at once, or none.
  static constexpr Told<std::vector<int64_t>> MSG_MAIL_UPDATE{"MSG_MAIL_REFRESH"};
  static constexpr std::string_view MSG_MAIL_900 = "MSG_MAIL_900";
  static constexpr std::string_view MSG_MAIL_TRANSLATE_COMPLETE = "MSG_MAIL_TRANSLATE_COMPLETE";

  // Heroes and the lord
  static constexpr std::string_view MSG_USERHERO_UPDATE = "MSG_USERHERO_UPDATE";
  // A shared pointer: a listener that keeps a copy keeps the hero's object alive. All holders see
  // the same object, so a change made by one is visible to the others.
  static constexpr Told<std::shared_ptr<UserHeroMsg>> MSG_USERHERO_NEW{"MSG_USERHERO_NEW"};
  static constexpr std::string_view MSG_USERGENERAL_UPDATE = "MSG_USERGENERAL_UPDATE";
  static constexpr std::string_view MSG_GENERAL_RENAME_SUCCESS = "MSG_GENERAL_RENAME_SUCCESS";
  static constexpr std::string_view MSG_GENERAL_TALENT_UPDATE = "MSG_GENERAL_TALENT_UPDATE";
  static constexpr std::string_view MSG_VIP_UPDATE = "MSG_VIP_UPDATE";
  // The constant says "ADD", the text "UPDATE". Search for both spellings before changing either,
  // as a listener that uses the text does not turn up under the constant.
  static constexpr Told<int64_t> MSG_GENERAL_EXP_ADD{"MSG_GENERAL_EXP_UPDATE"};
  static constexpr std::string_view MSG_USERSKILL_UPDATE = "MSG_USERSKILL_UPDATE";
  static constexpr Told<pb::ArtifactInfoList> MSG_GET_GENERAL_ARTIFACT_EQUIP_INFO{
      "MSG_GET_GENERAL_ARTIFACT_EQUIP_INFO"};

  // Alliance
  static constexpr std::string_view MSG_ALLIANCE_HELP_COUNT_UPDATE = "MSG_ALLIANCE_HELP_COUNT_UPDATE";
  static constexpr std::string_view MSG_ALLIANCE_APPROVAL_COUNT_UPDATE = "MSG_ALLIANCE_APPROVAL_COUNT_UPDATE";
  static constexpr Told<pb::WorldPushAllianceBuilds> MSG_ALLIANCE_BUILD_LIST{"MSG_ALLIANCE_BUILD_LIST"};
  static constexpr Told<pb::WorldPushAllianceBuilds> MSG_REMOVE_ALLIANCE_BUILD{"MSG_REMOVE_ALLIANCE_BUILD"};
  static constexpr Told<pb::AllianceLeaderResp> MSG_ALLIANCE_LEADER_INFO{"MSG_ALLIANCE_LEADER_INFO"};
  // The text speaks of "MYALLIANCE", not of an id. The level event below keeps its own name as its
  // text, so one cannot be derived from the other by pattern.
  static constexpr Told<int> MSG_ALLIANCE_ALLIANCE_ID_UPDATE{"MSG_ALLIANCE_MYALLIANCE_UPDATE"};
  static constexpr Told<int> MSG_ALLIANCE_ALLIANCE_LEVEL_UPDATE{"MSG_ALLIANCE_ALLIANCE_LEVEL_UPDATE"};
  static constexpr std::string_view MSG_ALLIANCE_MY_RANK_UPDATE = "MSG_ALLIANCE_MY_RANK_UPDATE";
  static constexpr Told<int> MSG_ALLIANCE_STORE_ITEM_CLICK{"MSG_ALLIANCE_STORE_ITEM_CLICK"};
  static constexpr std::string_view MSG_ALLIANCE_GIFT_TIME_OUT = "MSG_ALLIANCE_GIFT_TIME_OUT";
  static constexpr std::string_view MSG_ALLIANCE_GIFT_PANEL1_COUNT_UPDATE =
      "MSG_ALLIANCE_GIFT_PANEL1_COUNT_UPDATE";
  // Panel 3 has two events that differ in the last word: this one and the one ending in "_COVER".
  // They are separate names, and a listener that needs both must register for both.
  static constexpr std::string_view MSG_ALLIANCE_GIFT_PANEL3_COUNT_UPDATE =
      "MSG_ALLIANCE_GIFT_PANEL3_COUNT_UPDATE";
  static constexpr std::string_view MSG_ALLIANCE_GIFT_PANEL3_COUNT_COVER =
      "MSG_ALLIANCE_GIFT_PANEL3_COUNT_COVER";
  static constexpr std::string_view MSG_ALLIANCE_SCIENCE_UPDATE = "MSG_ALLIANCE_SCIENCE_UPDATE";
  static constexpr std::string_view MSG_ALLIANCE_DONATE_UPDATE = "MSG_ALLIANCE_DONATE_UPDATE";

  // Quests
  static constexpr std::string_view MSG_MAINQUEST_UPDATE = "MSG_MAINQUEST_UPDATE";
  static constexpr std::string_view MSG_SIDEQUEST_UPDATE = "MSG_SIDEQUEST_UPDATE";
  static constexpr std::string_view MSG_DAILYQUEST_UPDATE = "MSG_DAILYQUEST_UPDATE";
  static constexpr std::string_view MSG_CHAPTERQUEST_UPDATE = "MSG_CHAPTERQUEST_UPDATE";
  // Brings a ChapterQuestInfoResp along. MSG_CHAPTERQUEST_UPDATE above is bare, so a listener to
  // that one has to get the present state from elsewhere.
  static constexpr Told<pb::ChapterQuestInfoResp> MSG_CHAPTERQUEST_INFO_UPDATE{
      "MSG_CHAPTERQUEST_INFO_UPDATE"};
  static constexpr std::string_view MSG_ACHIEVEMENTQUEST_UPDATE = "MSG_ACHIEVEMENTQUEST_UPDATE";

  // Beauties
  static constexpr std::string_view MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE =
      "MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE_";
  static constexpr Told<int> MSG_GIRL_SEND_FLOWR{"MSG_GIRL_SEND_FLOWR"};
  // The text leaves out the "CUR" of the constant.
  static constexpr std::string_view MSG_GIRL_USERGIRL_CURSKIN_UPDATE = "MSG_GIRL_USERGIRL_SKIN_UPDATE";
  static constexpr std::string_view MSG_GIRL_USERGIRLEQUIP_UPDATE = "MSG_GIRL_USERGIRLEQUIP_UPDATE";
  static constexpr std::string_view MSG_GIRL_GET_NEW_GIRL = "MSG_GIRL_GET_NEW_GIRL";
  static constexpr Told<int> MSG_GIRL_GET_NEW_SKILL{"MSG_GIRL_GET_NEW_SKILL"};
  static constexpr Told<int> MSG_GIRL_GET_NEW_SKIN_PART1{"MSG_GIRL_GET_NEW_SKIN_PART1"};
  // Both parts carry an int, so nothing but the constant's number tells them apart. A listener for
  // the whole sequence needs to register for part 1 as well.
  static constexpr Told<int> MSG_GIRL_GET_NEW_SKIN_PART2{"MSG_GIRL_GET_NEW_SKIN_PART2"};
  static constexpr Told<int> MSG_GIRL_SEND_TEXT{"MSG_GIRL_SEND_TEXT"};
  static constexpr std::string_view MSG_GIRL_SHOP_INFO_UPDATE = "MSG_GIRL_SHOP_INFO_UPDATE";
  static constexpr std::string_view MSG_GIRL_SHOP_TIME_UPDATE = "MSG_GIRL_SHOP_TIME_UPDATE";
  static constexpr Told<BoolAndInt> MSG_GIRL_LOAD_MODEL{"MSG_GIRL_LOAD_MODEL"};
  // Names no model, unlike MSG_GIRL_LOAD_MODEL, which carries a BoolAndInt. Whoever answers this
  // must remember what it loaded.
  static constexpr std::string_view MSG_GIRL_UNLOAD_MODEL = "MSG_GIRL_UNLOAD_MODEL";
  static constexpr std::string_view MSG_GIRL_SHOW_GIRL_CHANGE = "MSG_GIRL_SHOW_GIRL_CHANGE";
  static constexpr Told<int> MSG_GIRL_SHOW_SKIN{"MSG_GIRL_SHOW_SKIN"};
  static constexpr Told<int> MSG_GIRL_ACTION{"MSG_GIRL_ACTION"};  // a GirlGesture::AnimEvent
  static constexpr Told<pb::BeautyMeetResp> MSG_GIRL_PAPA{"MSG_GIRL_PAPA"};
  static constexpr Told<int> MSG_GIRL_SEND_ROSE{"MSG_GIRL_SEND_ROSE"};
  // Three names lie close together: LOAD_MODEL carries a BoolAndInt, while LOADING_MODEL and
  // MODEL_LOADED carry a text. Mixing up the last two compiles.
  static constexpr Told<std::string> MSG_GIRL_LOADING_MODEL{"MSG_GIRL_LOADING_MODEL"};
  static constexpr Told<std::string> MSG_GIRL_MODEL_LOADED{"MSG_GIRL_MODEL_LOADED"};
  static constexpr std::string_view MSG_GIRL_AUTO_CD_START = "MSG_GIRL_AUTO_CD_START";
  static constexpr std::string_view MSG_GIRL_AUTO_CD_FINISH = "MSG_GIRL_AUTO_CD_FINISH";
  static constexpr std::string_view MSG_GIRL_AUTO_CD_GUIDE = "MSG_GIRL_AUTO_CD_GUIDE";
  // Carries a bool, its neighbour MSG_THIRD_PHOTO_SELECT an int. In C++ an int turns into a bool
  // without a word, so 3 would become true and its value would be lost.
  static constexpr Told<bool> MSG_THIRD_TITTLE_SELECT{"MSG_THIRD_TITTLE_SELECT"};
  static constexpr Told<int> MSG_THIRD_PHOTO_SELECT{"MSG_THIRD_PHOTO_SELECT"};

  // Player state
  static constexpr std::string_view MSG_VIPSHOPRECORD_UPDATE = "MSG_VIPSHOPRECORD_UPDATE";
  static constexpr std::string_view MSG_SEVENDAY_REWARD = "MSG_SEVENDAY_REWARD";
  static constexpr std::string_view MSG_WALL_DESTORY = "MSG_WALL_DESTORY";
  static constexpr std::string_view MSG_ENERGY_UPDATE = "MSG_ENERGY_UPDATE";
  static constexpr Told<int64_t> MSG_POWER_UPDATE{"MSG_POWER_UPDATE"};

  // Start-up, commands and notices
  static constexpr std::string_view MSG_ASSET_INITSUCCESS = "MSG_ASSET_INITSUCCESS";
  static constexpr Told<std::string> MSG_CMD_SEND{"MSG_CMD_SEND"};
  static constexpr Told<std::string> MSG_CMD_BUFF{"MSG_CMD_BUFF"};
  static constexpr Told<std::string> MSG_NET_STATUSERROR{"MSG_NET_STATUSERROR"};
  static constexpr Told<std::string> MSG_LOG_UIMSG{"MSG_LOG_UIMSG"};

  // Chat
  static constexpr std::string_view LOGIN_CONNECTION_SUCCESS = "login_connection_success";
  // Login sends this when the player was logged in before the reply came; otherwise it sends
  // LOGIN_CONNECTION_SUCCESS. Exactly one of the two follows a successful reply, so code that must
  // run after every login listens to both.
  static constexpr std::string_view LOGIN_RELOGIN_SUCCESS = "LOGIN_RELOGIN_SUCCESS";
  static constexpr std::string_view CHAT_CONNECTING = "CHAT_CONNECTING";
  static constexpr std::string_view CHAT_CONNECT_SUCCESS = "CHAT_CONNECT_SUCCESS";
  static constexpr std::string_view CHAT_CONNECT_ERROR = "CHAT_CONNECT_ERROR";
  // Separate from MSG_NET_STATUSERROR, although both carry a text. A listener to one does not hear
  // the other's errors.
  static constexpr Told<std::string> CHAT_NET_STATUSERROR{"CHAT_NET_STATUSERROR"};
  static constexpr std::string_view CHAT_SEARCH_RESULT = "CHAT_SEARCH_RESULT";
  static constexpr std::string_view MSG_APPEND = "MSG_APPEND";
  static constexpr std::string_view MSG_CHAT_TYPE_APPEND = "MSG_CHAT_TYPE_APPEND";
  static constexpr std::string_view MSG_FRIEND_APPEND = "MSG_FRIEND_APPEND";
  // Lower case in the text, upper case in the constant. Texts that differ in case are different
  // strings, so a listener that writes the name out must keep the lower case.
  static constexpr std::string_view CHAT_TYPE_CHANGE = "chat_type_change";
  static constexpr std::string_view CHAT_READ_SUCCESS = "chat_read_success";

  // Roles
  static constexpr Told<pb::SeverInfo> MSG_ROLE_CREATE{"MSG_ROLE_CREATE"};
  // Login clears its logged-in flag on this and on MSG_ROLE_CREATE, so the next successful reply
  // counts as a first login. It uses one handler for both although their payload types differ;
  // that works because the handler takes the raw Message and does not read it.
  static constexpr Told<pb::RoleCountOfServer> MSG_ROLE_CHANGE{"MSG_ROLE_CHANGE"};

  // Store
  static constexpr std::string_view MSG_USERPURCHASE_UPDATE = "MSG_USERPURCHASE_UPDATE";
  static constexpr std::string_view MSG_FIRSTCHAGE_UPDATE = "MSG_FIRSTCHAGE_UPDATE";
  static constexpr Told<int> MSG_PURCHASETAB_CHANGE{"MSG_PURCHASETAB_CHANGE"};
  static constexpr std::string_view MSG_RECHARGE_ACTION_UPDATE = "MSG_RECHARGE_ACTION_UPDATE";

  // Assistant and market
  static constexpr std::string_view MSG_DAY_COUNT_UPDATE = "MSG_DAY_COUNT_UPDATE";
  static constexpr std::string_view MSG_ASSISTANT_CHANGE = "MSG_ASSISTANT_CHANGE";
  static constexpr std::string_view MSG_ASSISTANT_BUBBLE = "MSG_ASSISTANT_BUBBLE";
  static constexpr std::string_view MSG_ALL_UPDATE = "MSG_ALL_UPDATE";
  static constexpr std::string_view MSG_MARKET_TRADE_START = "MSG_MARKET_TRADE_START";
  static constexpr std::string_view MSG_MARKET_TRADE_FINISH = "MSG_MARKET_TRADE_FINISH";
  static constexpr Told<int> MSG_MARKET_NEW_MERCHANT{"MSG_MARKET_NEW_MERCHANT"};
  // Shared and const: a listener may hold on to the member as long as it likes, but cannot change
  // it through this pointer. It may also be null, which a listener should check before use.
  static constexpr Told<std::shared_ptr<const pb::AllianceMember>> MSG_MARKET_PANEL2_SELECT_PART1{
      "MSG_MARKET_PANEL2_SELECT_PART1"};
  // The second part is a bare name, so whatever was chosen in part 1 has to be remembered by the
  // listener.
  static constexpr std::string_view MSG_MARKET_PANEL2_SELECT_PART2 = "MSG_MARKET_PANEL2_SELECT_PART2";

  // Scripts and lists
  static constexpr Told<int64_t> MSG_OPEN_ARMY_PANEL{"msg_open_army_panel"};
  // The text is the constant in lower case, as it is for MSG_OPEN_ARMY_PANEL. Both carry an
  // int64_t, so a listener can tell which of several it concerns.
  static constexpr Told<int64_t> MSG_CLOSE_ARMY_PANEL{"msg_close_army_panel"};
  static constexpr std::string_view MSG_LOAD_ACTIVITYLIST = "msg_load_activitylist";

  // Events
  static constexpr std::string_view MSG_ACTIVITY_LOAD_OPEN_SERVER = "msg_activity_load_open_server";
  // From here to MSG_BATTLEPASS_OPEN_BOX the texts are the constants in lower case. A new event in
  // this group may follow that, but the constant remains the way to name it in native code.
  static constexpr std::string_view MSG_ACTIVITY_LOAD_OPEN_EXCHANGE = "msg_activity_load_open_exchange";
  static constexpr std::string_view MSG_ACTIVITY_LOAD_WEST_SERVER = "msg_activity_load_west_server";
  static constexpr std::string_view MSG_ACTIVITY_LOAD_WEST_RANK = "msg_activity_load_west_rank";
  // Shared but not const: listeners get the same object, and what one of them changes the next one
  // finds changed. Copy it before altering it for one panel's use.
  static constexpr Told<std::shared_ptr<ActivityVO>> MSG_ACTIVITY_CALENDAR_INDEX{
      "msg_activity_calendar_index"};
  static constexpr std::string_view MSG_ACTIVITY_LOAD_BATTLEPASS = "msg_activity_load_battlepass";
  static constexpr Told<pb::KingWarActivityUIResp> MSG_ACTIVITY_LITTLE_THRONE_OPEN_UI{
      "msg_activity_little_throne_open_ui"};
  static constexpr Told<pb::RewardMsg> MSG_ACTIVITY_LITTLE_THRONE_GET_REWARD{
      "msg_activity_little_throne_get_reward"};
  static constexpr Told<pb::KingWarBoxAppointResp> MSG_AWARD_ALLOCATION_INFO{"msg_award_allocation_info"};
  // Carries one KingWarBoxAppointItem, whereas MSG_AWARD_ALLOCATION_INFO carries a
  // KingWarBoxAppointResp. The endings "_INFO" and "_RESP" do not reveal this: the type named Resp
  // belongs to the other event.
  static constexpr Told<pb::KingWarBoxAppointItem> MSG_AWARD_ALLOCATION_RESP{"msg_award_allocation_resp"};
  static constexpr Told<pb::RewardMsg> MSG_BATTLEPASS_OPEN_BOX{"msg_battlepass_open_box"};

  // Tutorial and main screen
  static constexpr std::string_view ROLEGUIDCHANGE = "ROLEGUIDCHANGE";
  static constexpr std::string_view MSG_MAINPANEL_MOVESTATE_CHANGE = "MSG_MAINPANEL_MOVESTATE_CHANGE";

  // Bundles and tables
  static constexpr std::string_view MSG_INIT_ASSET_BUNDLES = "msg_init_asset_bundles";
  static constexpr std::string_view MSG_BUNDLE_INITSUCCESS = "msg_bundle_initsuccess";
  // Success is a bare name and failure carries a bool. Code that waits for the bundles should
  // listen to both, or it goes on waiting after a failure.
  static constexpr Told<bool> MSG_BUNDLE_INITFAIL{"msg_bundle_initfail"};
  static constexpr std::string_view MSG_CONFIG_LOAD_COMPLETE = "msg_config_load_complete";
  static constexpr std::string_view MSG_GAME_EXIT = "msg_game_exit";

  // Chat connection, city and tabs
  static constexpr std::string_view MSG_ASSET_LOAD_PERCENT = "MSG_ASSET_LOAD_PERCENT";
  // The enum is merely declared in this header. That is enough to pass a value on, but comparing
  // it with one of its enumerators takes the definition.
  static constexpr Told<Enum_CityTime> MSG_CITYTIME_CHANGE{"MSG_CITYTIME_CHANGE"};
  static constexpr Told<Enum_CityWeather> MSG_CITYWEATHER_CHANGE{"MSG_CITYWEATHER_CHANGE"};
  static constexpr Told<BaseTabNewAndInt> MSG_BASE_TAB_NEW_SELECT{"MSG_BASE_TAB_NEW_SELECT"};
  // A payload type of its own, not the one of MSG_BASE_TAB_NEW_SELECT. A panel that holds both
  // kinds of tabs needs two handlers.
  static constexpr Told<BaseSimpleTabAndInt> MSG_BASE_SIMPLE_TAB_SELECT{"MSG_BASE_SIMPLE_TAB_SELECT"};
  static constexpr std::string_view MSG_ONLINE_REWARD_GET = "MSG_ONLINE_REWARD_GET";
  // Upper case, while the text of MSG_CONFIG_LOAD_COMPLETE is in lower case. The case cannot be
  // guessed from the kind of event; look it up here.
  static constexpr std::string_view MSG_LOAD_LUA_COMPLETE = "MSG_LOAD_LUA_COMPLETE";

  // Boss events
  static constexpr std::string_view MSG_BARBARIANINFO_UPDATE = "MSG_BARBARIANINFO_UPDATE";
  static constexpr std::string_view MSG_BARBARIANRANK_UPDATE = "MSG_BARBARIANRANK_UPDATE";
  static constexpr std::string_view MSG_ACTIVITY_BOSS_UI_INFO = "MSG_ACTIVITY_BOSS_UI_INFO";
  static constexpr std::string_view MSG_ACTIVITY_BOSS_DAMAGE_REWARD = "MSG_ACTIVITY_BOSS_DAMAGE_REWARD";
  static constexpr std::string_view MSG_ACTIVITY_BOSS_DAMAGE_REWARD_UPDATE_RED =
      "MSG_ACTIVITY_BOSS_DAMAGE_REWARD_UPDATE_RED";
  static constexpr std::string_view MSG_ACTIVITY_BOSS_ALLIANCE_RANKLIST =
      "MSG_ACTIVITY_BOSS_ALLIANCE_RANKLIST";
  static constexpr std::string_view MSG_ACTIVITY_BOSS_REWARD_ALLOCATION =
      "MSG_ACTIVITY_BOSS_REWARD_ALLOCATION";
  static constexpr std::string_view MSG_ACTIVITY_BOSS_REWARD_ALLOCATION_SUCCESS =
      "MSG_ACTIVITY_BOSS_REWARD_ALLOCATION_SUCCESS";
  // The NEW_BOSS events repeat names of the BOSS events above but are separate ones. A panel that
  // serves both has to listen to each set.
  static constexpr std::string_view MSG_ACTIVITY_NEW_BOSS_UI_INFO = "MSG_ACTIVITY_NEW_BOSS_UI_INFO";
  static constexpr std::string_view MSG_ACTIVITY_NEW_BOSS_DAMAGE_REWARD =
      "MSG_ACTIVITY_NEW_BOSS_DAMAGE_REWARD";
  static constexpr std::string_view MSG_ACTIVITY_NEW_BOSS_DAMAGE_REWARD_UPDATE_RED =
      "MSG_ACTIVITY_NEW_BOSS_DAMAGE_REWARD_UPDATE_RED";

  // Bank and skins
  static constexpr Told<int> MSG_BANK_UPDATE{"MSG_BANK_UPDATE"};
  static constexpr Told<int> MSG_MY_CASTLE_SKIN_UPDATE{"MSG_MY_CASTLE_SKIN_UPDATE"};
  // Being a plain name, it can be handed to AfterLogin::Tell, which keeps the view and not a copy
  // of the text. That works since a literal lasts for the whole run. After a login it comes
  // without a payload, so listeners must read the state themselves.
  static constexpr std::string_view MSG_SKIN_STATE_UPDATE = "MSG_SKIN_STATE_UPDATE";
  static constexpr std::string_view MSG_LOAD_CITY_SCENE = "MSG_LOAD_CITY_SCENE";

  // Broadcasts and fortune telling
  static constexpr std::string_view MSG_BROADCAST_MESSAGE = "MSG_BROADCAST_MESSAGE";
  static constexpr std::string_view MSG_URANAI_SET_GIFT_SUCCESS = "MSG_URANAI_SET_GIFT_SUCCESS";
  // The text has "PUSH_DAILY_STATE" where the constant has "DAILY_STATE_UPDATE", so the words
  // differ in order too. Replacing just the ending does not lead from one to the other.
  static constexpr std::string_view MSG_URANAI_DAILY_STATE_UPDATE = "MSG_URANAI_PUSH_DAILY_STATE";

  // Daily training
  static constexpr std::string_view DAILY_TRAIN_INFO_UPDATE = "DAILY_TRAIN_INFO_UPDATE";
  // The daily training names lack the "MSG_" prefix, in the constant and in the text. A search for
  // that prefix passes them by.
  static constexpr std::string_view DAILY_TRAIN_DETAIL_INFO_UPDATE = "DAILY_TRAIN_DETAIL_INFO_UPDATE";
  static constexpr std::string_view DAILY_TRAIN_SHOPRECORD_UPDATE = "DAILY_TRAIN_SHOPRECORD_UPDATE";
  static constexpr Told<int> DAILY_TRAIN_STARTBATTLE{"DAILY_TRAIN_STARTBATTLE"};
  static constexpr Told<int> DAILY_TRAIN_BOX{"DAILY_TRAIN_BOX"};

  // Item tips

  // Throne war and visits
  static constexpr Told<pb::NpcVisitActivityUIResp> MSG_VISIT_NPC_OPEN_UI{"MSG_VISIT_NPC_OPEN_UI"};
  static constexpr Told<pb::NpcVisitRanklistResp> MSG_VISIT_NPC_RANK{"MSG_VISIT_NPC_RANK"};
  static constexpr Told<pb::EmptyResp> MSG_VISIT_NPC_OPEN_BOX{"MSG_VISIT_NPC_OPEN_BOX"};
  // This and the next two are bare: they say that something changed, not what it is now. The
  // events that follow them carry the data, so a listener can draw from the payload directly.
  static constexpr std::string_view MSG_KING_BATTLE_KINGDOM_UPDATE = "MSG_KING_BATTLE_KINGDOM_UPDATE";
  static constexpr std::string_view MSG_KING_BATTLE_OFFICIAL_UPDATE = "MSG_KING_BATTLE_OFFICIAL_UPDATE";
  static constexpr std::string_view MSG_KING_BATTLE_BOX_UPDATE = "MSG_KING_BATTLE_BOX_UPDATE";
  static constexpr Told<pb::KingCityNewActInfoResp> MSG_KING_BATTLE_OPEN_UI{"MSG_KING_BATTLE_OPEN_UI"};
  static constexpr Told<pb::KingWarRankListResp> MSG_KING_BATTLE_OPEN_RANK_UI{"MSG_KING_BATTLE_OPEN_RANK_UI"};
  static constexpr Told<pb::KingdomSkill> MSG_KING_UPDATE_SKILL{"MSG_KING_UPDATE_SKILL"};
  static constexpr Told<pb::LoginKingActInfo> MSG_KINGACTINFO_UPDATE{"MSG_KINGACTINFO_UPDATE"};
  // Written without underscores after "MSG_", like MSG_KINGBASEPAGEINFOUPDATE below. A search for
  // "KING_" finds neither.
  static constexpr Told<pb::KingCityRankResp> MSG_KINGRANKINFOUPDATE{"MSG_KINGRANKINFOUPDATE"};
  static constexpr Told<pb::KingCityStateInfoResp> MSG_KINGBASEPAGEINFOUPDATE{"MSG_KINGBASEPAGEINFOUPDATE"};
  // Carries the message type Int64Resp and not a plain int64_t. A sender has to wrap the number in
  // it, and a listener to unwrap it.
  static constexpr Told<pb::Int64Resp> MSG_KING_PUSH_MONEY{"MSG_KING_PUSH_MONEY"};

  // Spending and offers
  static constexpr std::string_view MSG_CONSUME_MESSAGE = "MSG_CONSUME_MESSAGE";
  static constexpr Told<int> MSG_PURCHASE_OPTIONAL_SELECT_BOX{"MSG_PURCHASE_OPTIONAL_SELECT_BOX"};
  // Carries an int just like MSG_PURCHASE_OPTIONAL_SELECT_BOX. A number sent under the wrong one
  // of the two still compiles and is then read with the other's meaning.
  static constexpr Told<int> MSG_PURCHASE_OPTIONAL_SELECT_AWARD_INDEX{
      "MSG_PURCHASE_OPTIONAL_SELECT_AWARD_INDEX"};
  static constexpr Told<int> MSG_PURCHASE_OPTIONAL_SELECT_ADD_AWARD_OK{
      "MSG_PURCHASE_OPTIONAL_SELECT_ADD_AWARD_OK"};
  static constexpr Told<bool> MSG_PURCHASE_OPTIONAL_GET_FREE_BOX{"MSG_PURCHASE_OPTIONAL_GET_FREE_BOX"};

  // Ranger
  static constexpr std::string_view MSG_RANGER_NAME_UPDATE = "MSG_RANGER_NAME_UPDATE";
  static constexpr std::string_view MSG_RANGER_EXP_UPDATE = "MSG_RANGER_EXP_UPDATE";
  static constexpr std::string_view MSG_RANGER_MODEL_UPDATE = "MSG_RANGER_MODEL_UPDATE";
  // Has the same payload type as MSG_RANGER_SKILL_PRESS_EXP_ITEM further down. The longer name
  // belongs to skills, so take care which of the two completion offers.
  static constexpr Told<IntAndInt> MSG_RANGER_PRESS_EXP_ITEM{"MSG_RANGER_PRESS_EXP_ITEM"};
  static constexpr Told<ARowOf<ConfRangerEquipment>> MSG_RANGER_EQUIP_ITEM_CHANGE_SELECT{
      "MSG_RANGER_EQUIP_ITEM_CHANGE_SELECT"};
  // Same row type as the event above, different name: a listener to the selection is not called
  // for this one.
  static constexpr Told<ARowOf<ConfRangerEquipment>> MSG_RANGER_EQUIP_PART_QUALITY_CHANGE{
      "MSG_RANGER_EQUIP_PART_QUALITY_CHANGE"};
  static constexpr std::string_view MSG_RANGER_EQUIP_GROP_OPEN_CLOSE_UPDATE =
      "MSG_RANGER_EQUIP_GROP_OPEN_CLOSE_UPDATE";
  static constexpr std::string_view MSG_RANGER_EQUIP_MELTING_UPDATE = "MSG_RANGER_EQUIP_MELTING_UPDATE";
  static constexpr std::string_view MSG_RANGER_EQUIP_HAS_CHANGE = "MSG_RANGER_EQUIP_HAS_CHANGE";

  // Spending and free offers
  static constexpr Told<int> MSG_CONSUME_UPDATE_POINT{"MSG_CONSUME_UPDATE_POINT"};
  static constexpr std::string_view MSG_CONSUME_LOAD_RANK = "MSG_CONSUME_LOAD_RANK";
  static constexpr std::string_view MSG_ZERO_BUY_OPEN_UI = "MSG_ZERO_BUY_OPEN_UI";
  static constexpr std::string_view MSG_ZERO_BUY_GET_HERO = "MSG_ZERO_BUY_GET_HERO";
  static constexpr std::string_view MSG_ZERO_BUY_GET_REWARD = "MSG_ZERO_BUY_GET_REWARD";
  // Spelled "ZEROBUY" in one word, unlike the three names above it. Search for both spellings when
  // looking for the events of this offer.
  static constexpr std::string_view MSG_ZEROBUY_REDPOINT_PUSH = "MSG_ZEROBUY_REDPOINT_PUSH";

  // Ranger skills
  static constexpr Told<pb::RangerSkillInfo> MSG_RANGER_SKILL_UPGRADE{"MSG_RANGER_SKILL_UPGRADE"};
  // Four skill events carry a RangerSkillInfo: upgrade and reset, each with and without "STAR".
  // One method can serve them all if it treats them alike; if not, register one for each, as the
  // payload type does not tell which came.
  static constexpr Told<pb::RangerSkillInfo> MSG_RANGER_SKILL_STAR_UPGRADE{"MSG_RANGER_SKILL_STAR_UPGRADE"};
  static constexpr Told<pb::RangerSkillInfo> MSG_RANGER_SKILL_RESET{"MSG_RANGER_SKILL_RESET"};
  static constexpr Told<pb::RangerSkillInfo> MSG_RANGER_SKILL_STAR_RESET{"MSG_RANGER_SKILL_STAR_RESET"};
  static constexpr Told<IntAndInt> MSG_RANGER_SKILL_PRESS_EXP_ITEM{"MSG_RANGER_SKILL_PRESS_EXP_ITEM"};
  // Bare, so a listener must know from the last press which skill is meant.
  static constexpr std::string_view MSG_RANGER_SKILL_STOP_UPGRADE = "MSG_RANGER_SKILL_STOP_UPGRADE";

  // Mini-games
  static constexpr std::string_view MSG_WILD_SHOOTING_INFO_UPGRADE = "MSG_WILD_SHOOTING_INFO_UPGRADE";
  static constexpr std::string_view MSG_SLOT_INFO_UPDATE = "MSG_SLOT_INFO_UPDATE";
  // The text ends in a small "s" that the constant lacks. It is part of the name: a listener that
  // writes the text out without it hears nothing.
  static constexpr std::string_view MSG_SLOT_RANK_INFO_UPDATE = "MSG_SLOT_RANK_INFO_UPDATEs";

  // Main screen, statues and monster research
  static constexpr Told<int> MSG_MAIN_RED_CLICK{"MSG_MAIN_HIDE_RED"};
  // The three statue selections all carry an int. What the number refers to follows from the
  // constant alone, so a shared handler could not tell a map from a statue or a building.
  static constexpr Told<int> MSG_STATUE_MAIN_PANEL1_MAP_SELECT{"MSG_STATUE_MAIN_PANEL1_MAP_SELECT"};
  static constexpr Told<int> MSG_STATUE_MAIN_PANEL1_STATUE_SELECT{"MSG_STATUE_MAIN_PANEL1_STATUE_SELECT"};
  static constexpr Told<int> MSG_STATUE_MAIN_PANEL1_BUILDING_SELECT{"MSG_STATUE_MAIN_PANEL1_BUILDING_SELECT"};
  // Carries the line itself, not its place in a list, so a listener can show it without access to
  // the console. Reading its fields takes the definition of ConsoleLine.
  static constexpr Told<ConsoleLine> MSG_CLICK_CONSOLE_LOG_ITEM{"MSG_CLICK_CONSOLE_LOG_ITEM"};
  static constexpr std::string_view MSG_MONSTER_RESEARCH_DATA = "MSG_MONSTER_RESEARCH_DATA";
};
