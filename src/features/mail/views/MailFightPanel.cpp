/*
 * Brings reports of quite different fights to one kind of card. FightOf picks a builder by the
 * mail's kind, and the builder fills a Fight with the foe, the place, three figures and, where
 * many fought, the side whose members are listed. MailFightItem::Show draws the card from it and
 * adds the result and the reward from the report. HeightOf works out the room beforehand and has
 * to agree with Show on what a card holds.
 */
#include "features/mail/views/MailFightPanel.h"

#include <cmath>

#include "core/text/NameAndLevel.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "player/Rewards.h"
#include "player/widgets/ItemCommon.h"
#include "proto/MailMsg.pb.h"
#include "ui/ModelSprites.h"
#include "ui/lists/ShowFromStart.h"

REGISTER_COMPONENT(MailFightPlayer)
REGISTER_COMPONENT(MailFightItem)
REGISTER_COMPONENT(MailFightPanel)

namespace {

constexpr int kAttackerWon = 2;

std::string Grouped(int64_t number) {
  return NumberUtils::GetNumberFormatComma(number);
}

// Whole percent, rounded down: 1 of 3 gives 33%. A whole of 0 gives 0% instead of a division by
// zero.
std::string ShareOf(int64_t part, int64_t whole) {
  return Concat(whole > 0 ? part * 100 / whole : 0, "%");
}

// Who was fought, and what is told of the fight: three figures, and each who took part where many do.
struct Fight {
  int name = 0, level = 0;  // a text, and below 1 without a level
  std::string picture{};
  // This and players point into the report that the Fight was made from, so a Fight must not
  // outlive its mail.
  const pb::DBMarchBaseInfo* place = nullptr;
  MailFightPlayer::Numbers figures{};
  const pb::DBReportMarch* players = nullptr;  // none: a hunt, which has a reward
  // Has to be set wherever players is, as Show calls it for each joiner.
  std::function<MailFightPlayer::Numbers(const pb::DBReportJoiner&)> numbersOf{};
};

// A side without joiners gives the empty default message, so that its figures read 0. That message
// lives as long as the program, which keeps the reference valid.
const pb::DBReportJoiner& First(const pb::DBReportMarch& side) {
  return side.joiners().empty() ? pb::DBReportJoiner::default_instance() : side.joiners(0);
}

Fight Hunt(const pb::DBReportFight& report) {
  Fight fight{.place = &report.defender().baseinfo()};
  if (auto* row = ConfigLoader::Row<ConfMapMonster>(report.defender().baseinfo().monsterid())) {
    // This replaces the whole struct, so the place is carried over by hand and the figures can
    // only be filled further down.
    fight = {row->Name, row->Level, ModelSprites::Of(row->Model), fight.place};
  }
  // Asked with the id on the attacker's side. If both tables have a row, this one wins; if neither
  // has, the name and level stay 0 while the place and figures are still shown.
  if (auto* row = ConfigLoader::Row<ConfMapBandit>(report.attacker().baseinfo().monsterid())) {
    fight = {row->Name, row->Level, std::string(row->Icon), fight.place};
  }
  const pb::DBReportSummary& troops = First(report.attacker()).summary();
  // The fallen are the wounded and the dead together: 30 in hospital and 5 dead show as 35.
  fight.figures = {{"mail_pvp_total_num", Grouped(troops.totalnum())},
                   {"mail_pvp_left_num", Grouped(troops.totalnumb())},
                   {"mail_fallen", Grouped(troops.totalhospital() + troops.totaldead())}};
  return fight;
}

Fight HitBoss(const pb::DBReportFight& report, bool isRookies) {
  Fight fight{.place = &report.defender().baseinfo(), .players = &report.attacker()};
  const int id = report.defender().baseinfo().monsterid();
  // Takes a row of either table, as both have a Name and a Model. The level isn't set and stays 0,
  // so the card shows none.
  auto show = [&](auto* row) {
    if (!row) return;
    fight.name = row->Name;
    fight.picture = ModelSprites::Of(row->Model);
  };
  isRookies ? show(ConfigLoader::Row<ConfEventBossNewPlayer>(id))
            : show(ConfigLoader::Row<ConfEventBossAlliance>(id));
  int64_t damage = 0;
  for (const pb::DBReportJoiner& joiner : report.attacker().joiners()) damage += joiner.hurtboos();
  // What the boss had at first is put together from the damage of all joiners and the health in
  // the report: 300 dealt and 700 left make 1,000, and a share of 30%.
  const int64_t health = damage + report.defender().bosshp();
  fight.figures = {{"mail_boss_health", Grouped(health)},
                   {"mail_boss_damage", Grouped(damage)},
                   {"mail_share", ShareOf(damage, health)}};
  fight.numbersOf = [](const pb::DBReportJoiner& joiner) -> MailFightPlayer::Numbers {
    int64_t soldiers = 0;
    for (const pb::DBReportFightUnit& unit : joiner.armys()) soldiers += unit.num();
    return {{"mail_pvp_total_num", Grouped(soldiers)}, {"mail_boss_damage", Grouped(joiner.hurtboos())}};
  };
  return fight;
}

// The sides are the other way round here: the barbarians attack, so the place and the figures come
// from the attacker, and the players listed are the defenders.
Fight HoldOff(const pb::DBReportFight& report) {
  Fight fight{.place = &report.attacker().baseinfo(), .players = &report.defender()};
  int score = 0;
  if (auto* row = ConfigLoader::Row<ConfEventGangMonster>(report.attacker().baseinfo().monsterid())) {
    fight.name = row->Name;
    fight.level = row->Level;
    fight.picture = row->SmallIcon;
    score = row->EventScore;
  }
  const pb::DBReportSummary& troops = First(report.attacker()).summary();
  fight.figures = {{"mail_barbarian_troops", Grouped(troops.totalnum())},
                   {"mail_pvp_killed", Grouped(troops.totaldead())},
                   {"mail_share", ShareOf(troops.totaldead(), troops.totalnum())}};
  auto* difficulty = ConfigLoader::Row<ConfEventGangDifficulty>(report.openlevel());
  // At least 1, because the points are divided by it.
  const auto foes = static_cast<float>(std::max<int64_t>(troops.totalnum(), 1));
  // A rate of -1 stands for a difficulty that the table lacks; the points then have a caption but
  // no value. A missing monster row leaves the score at 0, which gives 0 points instead.
  const float rate = difficulty ? difficulty->ScoreRate * static_cast<float>(score) : -1;
  // Both are captured by value, since the function is called after HoldOff has returned.
  fight.numbersOf = [rate, foes](const pb::DBReportJoiner& joiner) -> MailFightPlayer::Numbers {
    const pb::DBReportSummary& own = joiner.summary();
    // Points go by a joiner's part in the kills, rounded down. With a ScoreRate of 2 and an
    // EventScore of 100 the rate is 200, so 31 kills among 400 foes give 15.5, shown as 15.
    const auto points = static_cast<int64_t>(std::floor(rate * static_cast<float>(own.totalkilled()) / foes));
    return {{"army_power", Grouped(joiner.power())},
            {"mail_pvp_dead", Grouped(own.totaldead())},
            {"mail_pvp_hospital", Grouped(own.totalhospital())},
            {"mail_pvp_killed", Grouped(own.totalkilled())},
            {"mail_points", rate < 0 ? "" : Grouped(points)}};
  };
  return fight;
}

// Any kind without a case of its own is taken for a hunt, which leaves players null. HeightOf
// follows that pointer, so a kind that ends up in Hunt has to be named there too.
Fight FightOf(const UserMailMsg& mail) {
  const pb::DBReportFight& report = mail.Msg().pvereportmsgs();
  switch (static_cast<MailType>(mail.mailType)) {
    case MailType::BARBARIAN:
      return HoldOff(report);
    case MailType::BOSS_CALL_PERSONAL_WAR:
    case MailType::BOSS_CALL_ALLIANCE_WAR:
      return HitBoss(report, false);
    case MailType::BOSS_ROOKIE:
      return HitBoss(report, true);
    default:
      return Hunt(report);
  }
}

sintint RewardOf(const pb::DBReportFight& report) {
  return Rewards::GetRewardMsgToDictionary(First(report.attacker()).reward().reward());
}

// Goes by the number of value labels. Those without a number are emptied, so that a card used
// again keeps nothing of an earlier mail, and numbers beyond the labels are dropped. There must be
// at least as many captions as values.
void ShowNumbers(const MailFightPlayer::Numbers& numbers, const std::vector<Label*>& captions,
                 const std::vector<Label*>& values) {
  for (size_t i = 0; i < values.size(); ++i) {
    const bool isThere = i < numbers.size();
    captions[i]->SetText(isThere ? Language::GetLang(numbers[i].first) : "");
    values[i]->SetText(isThere ? numbers[i].second : "");
  }
}

// As the layout has them.
constexpr int kHead = 196, kReward = 112, kPlayer = 96;

}  // namespace

void MailFightPlayer::Init(const pb::DBReportJoiner& joiner, const Numbers& numbers) {
  generalPhoto->Init(joiner.user());
  playerName->SetText(joiner.user().name());
  ShowNumbers(numbers, captions, values);
}

// Hunts are all alike, so that none of a thousand has to be read for it.
int MailFightItem::HeightOf(const UserMailMsg& mail) {
  const auto type = static_cast<MailType>(mail.mailType);
  // 196 + 112 + 8 makes 316, whether or not there is a reward to show.
  if (type == MailType::MONSTER || type == MailType::RALLY_BOSS) return kHead + kReward + kGap;
  if (!mail.Msg().has_pvereportmsgs()) {
    // A height of 0 makes MailListPanel leave the mail out, so Show isn't called for it.
    Log::Error(mail.reportId, "!!!!!!无战报数据");
    return 0;
  }
  // With three players that is 196 + 3 * 96 + 8 = 492.
  return kHead + FightOf(mail).players->joiners_size() * kPlayer + kGap;
}

void MailFightItem::Show(const UserMailMsg& mail) {
  const pb::DBReportFight& report = mail.Msg().pvereportmsgs();
  const Fight fight = FightOf(mail);
  const std::string name = Language::GetLang(fight.name);
  label_monster->SetText(NameAndLevel(name, fight.level));
  picture->SetSprite(fight.picture);
  label_point->Show(fight.place->x(), fight.place->y());
  label_time->SetText(TimeUtils::GetTimeSeconds_LocalZone_Des(mail.sendTime));
  ShowNumbers(fight.figures, captions, values);
  const bool isWon = report.result() == kAttackerWon;
  victory->SetActive(isWon);
  defeat->SetActive(!isWon);
  // Only for a hunt; in other fights the rows of the players stand below the head.
  label_fail->SetActive(!isWon && !fight.players);
  label_fail->SetText(Text::Format(Language::GetLang("mail_fail"), name, fight.level));
  // Both are emptied whichever is filled below, as the card may have shown another kind of fight
  // before.
  resTable->Clear();
  playerGrid->Clear();
  if (fight.players) {
    // Layout that is still pending has to be done first, or the width read next could be out of
    // date. Each row is then set to that width.
    Widget::ArrangePending();
    const int width = playerGrid->Get<Widget>()->Width();
    for (const pb::DBReportJoiner& joiner : fight.players->joiners()) {
      auto* player = playerGrid->AddItem<MailFightPlayer>(false);
      player->Get<Widget>()->SetWidth(width);
      player->Init(joiner, fight.numbersOf(joiner));
    }
  } else if (isWon) {
    for (auto [item, count] : RewardOf(report)) {
      if (count > 0) resTable->AddItem<ItemCommon>(false)->InitItem(item, count);
    }
  }
  ShowFromStart(*resTable);
  playerGrid->Reposition();
}
