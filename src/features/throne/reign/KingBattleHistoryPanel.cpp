/*
 * Turns two kinds of server history, boxes given and skills used, into rows of finished text and
 * sprite names, and shows either kind in one scrolling list. The ReignHistory constructors build
 * the rows through Records, which picks the Record overload by the entry's type, so the panel
 * itself never handles the server's messages. Show then copies the rows into ItemList, which the
 * grid reads through the pointer it got in OnCreate, and a label stands in when there are none.
 */
#include "features/throne/reign/KingBattleHistoryPanel.h"

#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/EventWarTables.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(kingBattleHistoryItem)
REGISTER_COMPONENT(KingBattleHistoryPanel)

namespace {

std::string Tagged(const std::string& name, const std::string& tag) {
  return UiUtils::GetUserNameWithAllianceTag(name, tag);
}

KingBattleRecordVO Record(const pb::KingdomBoxHistory& box) {
  const int rank = KingBattleManager::GetBoxRank(box.id());
  auto* row = ConfigLoader::Row<ConfEventKingBattleBundle>(box.id());
  // Rank and quality run in opposite directions: rank 1 gives quality 4 and the sprite
  // mission_panel1_box, rank 4 gives quality 1. A box without a table row still gets a record,
  // only with an empty name.
  return {.iconBg = RewardIds::GetItemBgNameByQuality(5 - rank),
          .icon = Concat("mission_panel", rank, "_box"),
          .dateLabel = TimeUtils::GetTimeSecondsDes(box.time()),
          .desLabel = Text::Format(
              Language::GetLang("king_history_panel_1"), Tagged(box.kingname(), box.alliancetag()),
              Tagged(box.recipientname(), box.recipienttag()), row ? Language::GetLang(row->Name) : "")};
}

// What is last told of a skill: how much it gave, or whom it hit.
std::string AimOf(const pb::KingdomSkillHistory& skill) {
  using War = KingBattleManager;
  if (skill.id() == War::GIFT) return NumberUtils::GetNumberFormatComma(War::SkillValue(War::GIFT));
  // A range test on the ids: it holds only while the skills from PIPE to CALL_PLAYER stay
  // consecutive and are all aimed at a player.
  const bool isAimed = skill.id() >= War::PIPE && skill.id() <= War::CALL_PLAYER;
  return isAimed ? Tagged(skill.targetname(), skill.targetalliancetag()) : "";
}

KingBattleRecordVO Record(const pb::KingdomSkillHistory& skill) {
  auto* row = ConfigLoader::Row<ConfEventKingBattleSkill>(skill.id());
  auto* office = ConfigLoader::Row<ConfEventKingBattleOfficial>(skill.official());
  // Without its row a skill has no icon, text or cost, so the record stays empty and Records drops
  // it by its empty date. A missing office only leaves its name blank.
  if (!row) return {};
  return {.iconBg = RewardIds::GetItemBgNameByQuality(0),
          .icon = std::string(row->Icon),
          .dateLabel = TimeUtils::GetTimeSecondsDes(skill.time()),
          .desLabel =
              Text::Format(Language::GetLang(row->SkillDesc), office ? Language::GetLang(office->Name) : "",
                           Tagged(skill.name(), skill.alliancetag()),
                           NumberUtils::GetNumberFormatComma(row->Cost), AimOf(skill))};
}

template<class Entries>
std::vector<KingBattleRecordVO> Records(const Entries& entries) {
  std::vector<KingBattleRecordVO> records;
  for (const auto& entry : entries) records.push_back(Record(entry));
  std::erase_if(records, [](const KingBattleRecordVO& record) { return record.dateLabel.empty(); });
  return records;
}

}  // namespace

ReignHistory::ReignHistory(const pb::KingdomBoxHistoryResp& boxes)
    : records(Records(boxes.historylist())), nothing("king_hall_panel_34") {}

ReignHistory::ReignHistory(const pb::KingdomSkillHistoryResp& skills)
    : records(Records(skills.historylist())), nothing("king_hall_panel_33") {}

void kingBattleHistoryItem::Show(const KingBattleRecordVO& data) {
  bg->SetSprite(data.iconBg);
  icon->SetSprite(data.icon);
  dateLabel->SetText(data.dateLabel);
  desLabel->SetText(data.desLabel);
}

void KingBattleHistoryPanel::OnCreate() {
  grid->CreateScrollView<kingBattleHistoryItem>(&ItemList);
}

void KingBattleHistoryPanel::Show(const ReignHistory& history) {
  // The rows must be replaced before the grid is reset, since it reads this same vector.
  ItemList = history.records;
  LabNo->SetText(Language::GetLang(history.nothing));
  LabNo->SetActive(ItemList.empty());
  grid->ResetToBegin();
}
