// Who may do what in an alliance, and what its numbers mean.
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/SystemTables.h"
#include "engine/values/Log.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/join/AllianceVisitPanel.h"
#include "features/alliance/members/AllianceManagementPanel.h"
#include "ui/UIManager.h"

namespace {

// A null member stands for the player, whose rank the manager holds. The three checks below all go
// through here, so each can be asked about a member or about the player.
AllianceRank RankOf(const pb::AllianceMemberInfo* member) {
  return member ? static_cast<AllianceRank>(member->rank()) : NewAllianceManager::instance().MyRank;
}

}  // namespace

bool NewAllianceManager::IsR6(const pb::AllianceMemberInfo* allianceMemberInfo) const {
  return RankOf(allianceMemberInfo) == AllianceRank::R6;
}

bool NewAllianceManager::IsAtLeastR5(const pb::AllianceMemberInfo* allianceMemberInfo) const {
  // The ranks are named one by one, so the answer does not depend on how their numbers are
  // ordered.
  switch (RankOf(allianceMemberInfo)) {
    case AllianceRank::R51:
    case AllianceRank::R52:
    case AllianceRank::R53:
    case AllianceRank::R6:
      return true;
    default:
      return false;
  }
}

bool NewAllianceManager::IsAtLeastR4(const pb::AllianceMemberInfo* allianceMemberInfo) const {
  return RankOf(allianceMemberInfo) == AllianceRank::R4 || IsAtLeastR5(allianceMemberInfo);
}

// Searches by Type, which is not the key of the row, hence the loop. The result points into the
// table itself and is null, with an error logged, for an unknown rank, so callers must check it.
const ConfAllianceOfficial::Item* NewAllianceManager::GetAllianceOfficialData(int rank) {
  for (const ConfAllianceOfficial::Item& row : ConfigLoader::Get<ConfAllianceOfficial>().dict) {
    if (row.Type == rank) return &row;
  }
  Log::Error("联盟Rank错误 rank=", rank);
  return nullptr;
}

std::string NewAllianceManager::GetJoinConditionName(int type) {
  if (type == 0) return Language::GetLang("alliance_label_join_type1");
  if (type == 1) return Language::GetLang("alliance_label_join_type2");
  return "";
}

std::string NewAllianceManager::GetLanguageName(int languageType) {
  // 0 means all languages and is answered before the table is asked. Other names come from the
  // table as written, without a lookup in Language; an unknown type gives an empty string.
  if (languageType == 0) return Language::GetLang("alliance_language_all");
  auto* row = ConfigLoader::Row<ConfLanguageType>(languageType);
  return row ? std::string(row->Name) : "";
}

std::string NewAllianceManager::GetAllianceMessage(const std::string& message) {
  return message.empty() ? Language::GetLang("alliance_label_default_announcement") : message;
}

std::string NewAllianceManager::GetAllianceMessage(const Info& allianceBasicInfo) {
  return GetAllianceMessage(allianceBasicInfo.message());
}

// For each building, slot i holds the level that first allows i + 1 of them. If level 1 allows one
// and level 3 allows three, the slots become 1, 3, 3. This relies on rows in rising order of
// level, since filled slots are not overwritten. The table is built once, on the first call, so
// the configuration must be loaded by then.
const NewAllianceManager::UnlockData& NewAllianceManager::GetAllianceBuildingUnlockData() {
  static const UnlockData levels = [] {
    UnlockData data;
    for (const ConfAllianceBuildingAmount::Item& row : ConfigLoader::Get<ConfAllianceBuildingAmount>().dict) {
      for (const auto& [building, count] : row.BuildNum) {
        std::vector<int>& slots = data[building];
        if (slots.size() < static_cast<size_t>(count)) slots.resize(static_cast<size_t>(count), row.Id);
      }
    }
    return data;
  }();
  return levels;
}

int NewAllianceManager::GetAllowBuildCount(int allianceBuildingId, int allianceLevel) const {
  // Level 0 stands for the level of the player's own alliance.
  if (allianceLevel == 0) allianceLevel = AllianceLevel;
  auto* row = ConfigLoader::Row<ConfAllianceBuildingAmount>(allianceLevel);
  if (row) {
    for (const auto& [building, count] : row->BuildNum) {
      if (building == allianceBuildingId) return count;
    }
  }
  Log::Error("???");
  return 0;
}

int NewAllianceManager::GetMaxBuildCount(int allianceBuildingId) {
  auto slots = GetAllianceBuildingUnlockData().find(allianceBuildingId);
  return slots == GetAllianceBuildingUnlockData().end() ? 0 : static_cast<int>(slots->second.size());
}

int NewAllianceManager::GetAllowLevelByAllianceBuildingIndex(int allianceBuildingId, int index) {
  // The range check also covers unknown buildings, whose maximum is 0, so the lookup below can't
  // fail. With slots 1, 3, 3 index 1 gives level 3, and index 3 gives 0.
  if (index < 0 || index >= GetMaxBuildCount(allianceBuildingId)) return 0;
  return GetAllianceBuildingUnlockData().at(allianceBuildingId)[static_cast<size_t>(index)];
}

void NewAllianceManager::BtnAllianceClick() {
  // Without an alliance the entry panel opens at once. Otherwise the panel waits for the record,
  // which may come from the cache.
  if (AllianceId < 1) return UIManager::instance().OpenUI(UIConst::AllianceEnteryPanel);
  GetAllianceInfoRequest(AllianceId,
                         {this, [](const auto& alliance) { UIManager::Open(OwnAlliance{alliance}); }});
}

void NewAllianceManager::OpenAllianceVisitPanel(int id) {
  GetAllianceInfoRequest(id, {this, [](const auto& alliance) { UIManager::Open(AllianceVisit{alliance}); }},
                         true);
}
