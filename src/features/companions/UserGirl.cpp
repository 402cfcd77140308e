/*
 * Answers what the panels ask about the companions by joining the server's records in userGirl
 * with the config rows. Find is the way to a record, and its null, meaning that she hasn't joined,
 * becomes 0, false or a config default in the getters built on it. Skills, dresses and rewards
 * come from tables that TheTables derives from ConfBeauty on demand and keeps. The talk methods
 * keep one text cursor per companion, announce who speaks, and only then move her cursor on.
 */
#include "features/companions/UserGirl.h"

#include <algorithm>
#include <limits>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "engine/values/Random.h"
#include "features/companions/shared/GirlMainPanel.h"
#include "player/RoleData.h"
#include "player/SwitchServerData.h"
#include "proto/BeautyMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(UserGirl)

namespace {

// Who has no row comes last.
std::vector<int> ByOrder(std::vector<int> girls) {
  // Companions of equal Order keep the sequence they came in: ascending ids from GetHaveGirl, the
  // table's own sequence from GetNoGirl.
  std::ranges::stable_sort(girls, {}, [](int girl) {
    auto* row = ConfigLoader::Row<ConfBeauty>(girl);
    return row ? row->Order : std::numeric_limits<int>::max();
  });
  return girls;
}

}  // namespace

UserGirl::UserGirl() = default;
UserGirl::~UserGirl() = default;

void UserGirl::ClearData() {
  // The dress has to be read before userGirl is emptied, for afterwards GetGirlCurSkin could only
  // find the default one. If the companion on display hasn't joined, wornBefore keeps its earlier
  // value. The derived tables and the text cursors stay, since they come from config and not from
  // the login.
  const int shown = GirlMainPanel::ShownGirl();
  if (IsHaveGirl(shown)) wornBefore = GetGirlCurSkin(shown);
  isGetGirlInfo = isGetGirlShopInfo = false;
  userGirl.clear();
  userGirlEquip.clear();
  userGirlShop.clear();
  girlShopNextTime = 0;
  shopRenewal.Cancel();
}

// ---- who there is

const pb::UserBeautyMsg* UserGirl::Find(int girlId) const {
  auto found = userGirl.find(girlId);
  return found == userGirl.end() ? nullptr : &found->second;
}

std::vector<int> UserGirl::GetHaveGirl() const {
  std::vector<int> girls;
  for (auto& [id, girl] : userGirl) girls.push_back(id);
  return ByOrder(girls);
}

std::vector<int> UserGirl::GetNoGirl() const {
  std::vector<int> girls;
  for (const ConfBeauty::Item& row : ConfigLoader::Get<ConfBeauty>().dict) {
    if (!IsHaveGirl(row.Id)) girls.push_back(row.Id);
  }
  return ByOrder(girls);
}

int UserGirl::GetGirlLove(int girlId) const {
  auto* girl = Find(girlId);
  return girl ? girl->beautynice() : 0;
}

int UserGirl::GetGirlStar(int girlId) const {
  auto* girl = Find(girlId);
  return girl ? girl->beautystar() : 0;
}

int UserGirl::GetGirlLevel(int girlId) const {
  auto* girl = Find(girlId);
  if (!girl) return 0;
  // A record with level 0 counts as level 1, so that she finds her row in ConfBeautyLevel; a plain
  // 0 is left for those who haven't joined.
  return girl->beautylevel() == 0 ? 1 : girl->beautylevel();
}

int UserGirl::GetGirlMaxLevel(int girlId) {
  int highest = 0;
  for (auto* row : ConfigLoader::Get<ConfBeautyLevel>().dict.Where<&ConfBeautyLevel::Item::BeautyID>(girlId))
    highest = std::max(highest, row->Level);
  return highest;
}

const ConfBeautyLevel::Item* UserGirl::GetGirlLevelExcel(int girlId, int level) {
  using Item = ConfBeautyLevel::Item;
  return ConfigLoader::Get<ConfBeautyLevel>().dict.First<&Item::BeautyID, &Item::Level>(girlId, level);
}

// Skills that came with stars don't count.
int64_t UserGirl::GetGirlPower(int girlId) const {
  int64_t power = 0;
  // Love skills count once her affection reaches their need. For someone who hasn't joined,
  // affection is 0, so a skill that needs 0 still counts.
  for (auto& [id, skill] : GetGirlLoveSkill(girlId)) {
    auto* row = ConfigLoader::Row<ConfBeautySkill>(id);
    if (row && IsSkillActive(girlId, id)) power += row->FightValue;
  }
  // Just the row of her present level is added, not those below it, so each row's FightValue has
  // to hold the whole power of that level.
  auto* level = GetGirlLevelExcel(girlId, GetGirlLevel(girlId));
  return level ? power + level->FightValue : power;
}

std::string UserGirl::GetGirlName(int girlId) const {
  auto* girl = Find(girlId);
  // The name in her record goes first; an empty one falls back to the config name, which is a
  // language key and has to be translated.
  if (girl && !girl->beautyname().empty()) return girl->beautyname();
  auto* row = ConfigLoader::Row<ConfBeauty>(girlId);
  return row ? Language::GetLang(row->Name) : "";
}

int UserGirl::GetGirlPaCount() {
  constexpr int kMeetings = 5;
  return static_cast<int>(DayCount::GetValue(kMeetings));
}

// ---- skills and dresses

// Made anew when the tables have been loaded again. The first row that doesn't fit ends each of them.
const UserGirl::Tables& UserGirl::TheTables() const {
  // The address of the first row tells one load of the config from another. While nothing is
  // loaded it is null, and the tables stay as they are.
  const void* source = ConfigLoader::Get<ConfBeauty>().dict.begin();
  if (source && source != tables.source) {
    // The rewards are made in a second step because SetGirlLoveReward reads the skills and skins
    // that this assignment has just stored.
    tables = {source, SetGirlSkill(), SetGirlSkin(), {}};
    tables.rewards = SetGirlLoveReward(tables);
  }
  return tables;
}

std::map<int, UserGirl::Skills> UserGirl::SetGirlSkill() {
  std::map<int, Skills> all;
  for (const ConfBeauty::Item& row : ConfigLoader::Get<ConfBeauty>().dict) {
    // The two lists pair up by position: skills 11, 12 with phases 100, 300 mean that 11 needs 100
    // affection and 12 needs 300.
    const std::vector<int> ofLove = NumberList(row.AffectionSkill), needs = NumberList(row.SkillPhase);
    if (ofLove.size() != needs.size()) {
      Log::Error("数据错误");
      break;
    }
    Skills& skills = all[row.Id];
    for (size_t i = 0; i < ofLove.size(); ++i) {
      if (!skills.contains(ofLove[i])) skills[ofLove[i]] = {true, needs[i]};
    }
    int star = 0;
    for (int skill : NumberList(row.StarSkill)) {
      // The position in the list is the star needed, and it counts on over duplicates: 21, 21, 22
      // gives 21 at star 1 and 22 at star 3. A skill already entered as a love skill stays one.
      ++star;
      if (!skills.contains(skill)) skills[skill] = {false, star};
    }
  }
  return all;
}

std::map<int, UserGirl::Skins> UserGirl::SetGirlSkin() {
  std::map<int, Skins> all;
  for (const ConfBeauty::Item& row : ConfigLoader::Get<ConfBeauty>().dict) {
    const std::vector<int> dresses = NumberList(row.Skin), needs = NumberList(row.SkinPhase);
    // The first dress has no need of its own, so there must be at least one more dress than needs.
    // This also means that each companion entered here has a first dress.
    if (dresses.size() < needs.size() + 1) {
      Log::Error("数据错误");
      break;
    }
    Skins& skins = all[row.Id];
    for (size_t i = 0; i < dresses.size(); ++i) {
      if (skins.contains(dresses[i])) continue;
      // With dresses 5, 6, 7, 8 and needs 100, 300, dress 5 gets GirlSkin's default values, 6
      // needs 100 affection, 7 needs 300, and 8, beyond the needs, is marked RECHARGE.
      const bool isOfLove = i > 0 && i <= needs.size();
      skins[dresses[i]] = i == 0     ? GirlSkin{}
                          : isOfLove ? GirlSkin{GirlSkin::LOVE, needs[i - 1]}
                                     : GirlSkin{GirlSkin::RECHARGE};
    }
  }
  return all;
}

std::map<int, std::vector<GirlLoveReward>> UserGirl::SetGirlLoveReward(const Tables& tables) {
  std::map<int, std::vector<GirlLoveReward>> all;
  for (auto& [girl, skills] : tables.skills) {
    std::vector<GirlLoveReward>& rewards = all[girl];
    for (auto& [id, skill] : skills) {
      if (skill.IsLoveSkill) rewards.push_back({GirlLoveReward::SKILL, id, skill.Need});
    }
    auto skins = tables.skins.find(girl);
    if (skins != tables.skins.end()) {
      for (auto& [id, skin] : skins->second) {
        if (skin.Origin == GirlSkin::LOVE) rewards.push_back({GirlLoveReward::SKIN, id, skin.Need});
      }
    }
    // GetNextPhase takes the first reward above her affection, so the needs must ascend. Type
    // decides between equal needs.
    std::ranges::stable_sort(rewards, {}, [](auto& reward) { return std::pair(reward.Need, reward.Type); });
  }
  return all;
}

UserGirl::Skills UserGirl::SkillsOf(int girlId, bool ofLove) const {
  Skills found;
  auto skills = GetGirlSkill().find(girlId);
  if (skills == GetGirlSkill().end()) return found;
  for (auto& [id, skill] : skills->second) {
    if (skill.IsLoveSkill == ofLove) found[id] = skill;
  }
  return found;
}

bool UserGirl::IsSkillActive(int girlId, int skillId) const {
  auto skills = GetGirlSkill().find(girlId);
  auto* skill = skills == GetGirlSkill().end() ? nullptr : skills->second.TryGetValue(skillId);
  // Reaching the need exactly is enough. An unknown companion or skill gives false before any
  // value is compared.
  return skill && (skill->IsLoveSkill ? GetGirlLove(girlId) : GetGirlStar(girlId)) >= skill->Need;
}

std::string UserGirl::GetNextPhase(int girlId) const {
  auto rewards = GetGirlLoveReward().find(girlId);
  if (rewards == GetGirlLoveReward().end()) return "";
  const int love = GetGirlLove(girlId);
  // Strictly greater, to agree with IsSkillActive: with rewards at 100 and 300, an affection of
  // 100 has won the first, and the next one is at 300.
  auto next = std::ranges::find_if(rewards->second, [&](auto& reward) { return reward.Need > love; });
  if (next == rewards->second.end()) return "";
  if (next->Type == GirlLoveReward::SKIN) return Text::Format(Language::GetLang("girl_panel_16"), next->Need);
  auto* skill = ConfigLoader::Row<ConfBeautySkill>(next->ItemId);
  return Text::Format(Language::GetLang("girl_panel_15"), next->Need,
                      skill ? Language::GetLang(skill->Name) : "");
}

int UserGirl::GetGirlCurSkin(int girlId) const {
  auto* girl = Find(girlId);
  // A skinid of 0 means that no dress is recorded. She then wears her default one, as does a
  // companion who hasn't joined, so panels can show her too.
  if (girl && girl->skinid() > 0) return girl->skinid();
  auto skins = GetGirlSkin().find(girlId);
  if (skins != GetGirlSkin().end()) {
    for (auto& [id, skin] : skins->second) {
      if (skin.Origin == GirlSkin::DEFAULT) return id;
    }
  }
  Log::Error("???");
  return 0;
}

bool UserGirl::IsGirlHaveSkin(int girlId, int skinId) const {
  auto* girl = Find(girlId);
  return girl && std::ranges::any_of(girl->skinids(), [&](auto& skin) { return skin.skinid() == skinId; });
}

std::vector<std::pair<int, bool>> UserGirl::GetGirlSkinIdAndHave(int girlId) const {
  std::vector<std::pair<int, bool>> all;
  auto skins = GetGirlSkin().find(girlId);
  if (skins == GetGirlSkin().end()) return all;
  for (auto& [id, skin] : skins->second) all.emplace_back(id, IsGirlHaveSkin(girlId, id));
  // False sorts before true, hence the negation. If 6 and 8 of the dresses 5 to 8 are owned, the
  // result is 6, 8, 5, 7.
  std::ranges::sort(all, {}, [](auto& skin) { return std::pair(!skin.second, skin.first); });
  return all;
}

int UserGirl::GetIntGirlChangeSkinTime(int girlId) const {
  auto* girl = Find(girlId);
  return girl ? std::max(0, girl->dresstime() - TimeUtils::GetCurrentTimeSec()) : 0;
}

std::string UserGirl::GetStringGirlChangeSkinTime(int girlId) const {
  const int seconds = GetIntGirlChangeSkinTime(girlId);
  return seconds < 1 ? "" : TimeUtils::GetDDHHMMSS(seconds);
}

// ---- their shop

const std::vector<int>& UserGirl::GetGirlShop() {
  // Sorts the member itself, which is why this getter isn't const. The reference shows later
  // changes too, and ClearData empties what it refers to; copy the list to keep it.
  std::ranges::sort(userGirlShop);
  return userGirlShop;
}

std::string UserGirl::GetGirlShopTIme() const {
  // After ClearData the next time is 0, which makes this negative and the text empty.
  const int seconds = girlShopNextTime - TimeUtils::GetCurrentTimeSec();
  return seconds < 1 ? "" : TimeUtils::GetDDHHMMSS(seconds);
}

// ---- the panel, and what they say

void UserGirl::OpenGirlPanel() {
  constexpr int kNewer = 28;
  const bool isNewer = SwitchServerData::instance().GetSwitchBool(kNewer);
  UIManager::instance().OpenUI(isNewer ? UIConst::ThirdGirlPanel : UIConst::NewGirlPanel);
}

namespace {

int CountTexts(std::string_view texts) {
  // Texts are parted by commas, so "a,b,c" counts 3. The result is at least 1, even for an empty
  // string.
  return static_cast<int>(std::ranges::count(texts, ',')) + 1;
}

}  // namespace

// Each begins anywhere but with her last text.
const std::map<int, int>& UserGirl::Cursors(std::map<int, int>& cursors,
                                            std::string_view ConfBeauty::Item::*texts) {
  // Drawn once for each map and then kept, so a new login doesn't start the texts over.
  if (cursors.empty()) {
    for (const ConfBeauty::Item& row : ConfigLoader::Get<ConfBeauty>().dict) {
      cursors[row.Id] = Random::Shared().Int(0, CountTexts(row.*texts) - 1);
    }
  }
  return cursors;
}

void UserGirl::SendTextOf(int girlId, std::map<int, int>& cursors,
                          std::string_view ConfBeauty::Item::*texts) {
  // Called for its effect alone: the cursors must be filled before the message goes out, since its
  // listeners look up the current text.
  Cursors(cursors, texts);
  MsgDef::MSG_GIRL_SEND_TEXT.Send(girlId);  // who hears it still reads this text
  if (auto* row = ConfigLoader::Row<ConfBeauty>(girlId)) {
    int& cursor = cursors[girlId];
    // With three texts the cursor runs 0, 1, 2, 0. One that lies beyond the end, after a shorter
    // list was loaded, also returns to 0.
    cursor = cursor + 1 < CountTexts(row->*texts) ? cursor + 1 : 0;
  }
}

void UserGirl::SendGreetText(int girlId) {
  SendTextOf(girlId, greetIndex, &ConfBeauty::Item::GreetText);
}

void UserGirl::SendTabText(int girlId) {
  SendTextOf(girlId != 0 ? girlId : GirlMainPanel::ShownGirl(), tapIndex, &ConfBeauty::Item::TapText);
}

void UserGirl::SendGiftText(int girlId, int) {
  // No cursor moves here, and the affection won isn't passed on.
  MsgDef::MSG_GIRL_SEND_TEXT.Send(girlId);
}

void UserGirl::SendText(std::string_view lanKey) {
  Dispatcher::Send(MsgDef::MSG_GIRL_SEND_TEXT, Language::GetLang(lanKey));
}
