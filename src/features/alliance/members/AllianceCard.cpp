/*
 * Fills the card from the basic data of one alliance in a single pass, and works out its progress
 * from the table of levels. It keeps no data of its own, so a change shows only after another
 * Init.
 */
#include "features/alliance/members/AllianceCard.h"

#include <algorithm>

#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(AllianceCard)

void AllianceCard::Init(const pb::AllianceBasicInfo& info) {
  if (!info.flag().empty()) flag->SetData(info.flag(), true);
  nameLabel->SetText(UiUtils::NameOf(info));
  levelLabel->SetText(Text::Format(Language::GetLang("mail_detect_lv"), info.level()));
  ShowProgress(info.level(), info.exp());
  powerLabel->SetText(NumberUtils::GetNumberFormatComma(info.power()));
  leaderNameLabel->SetText(info.leadername());
  languageLabel->SetText(NewAllianceManager::GetLanguageName(info.language()));
  numberLabel->SetText(Concat(info.members(), '/', info.membersize()));
  messageLabel->SetText(NewAllianceManager::GetAllianceMessage(info));
}

// On the last level the bar stays full, with the numbers of the level before.
void AllianceCard::ShowProgress(int level, int64_t exp) {
  const auto& levels = ConfigLoader::Get<ConfAllianceLevel>().dict;
  // The number of rows serves as the highest level, which holds only while levels are numbered
  // from 1 without gaps.
  const bool isLast = level >= static_cast<int>(levels.size());
  const ConfAllianceLevel::Item* row = levels.TryGetValue(level);
  // With ten levels, level 10 takes the row of level 9. If that asks for 500 and the alliance has
  // 800, the label shows 500 of 500. Without a row before it, the last level keeps its own.
  if (auto* before = row && isLast ? levels.TryGetValue(level - 1) : nullptr) row = before;
  const int64_t most = row ? row->Exp : 0;
  const int64_t shown = std::min(exp, most);
  const float part = most > 0 ? static_cast<float>(shown) / static_cast<float>(most) : 0;
  progressBar->SetValue(row && isLast ? 1 : part);
  // The whole is at least 1, so a missing row gives 0 of 1 instead of 0 of 0.
  progressLabel->SetText(PartOf(shown, std::max<int64_t>(most, 1)));
}
