/*
 * Fills the mail of a battle between two sides. Show looks for the player among the attackers,
 * then among the defenders, and puts him on the left with the other side's leader on the right;
 * for an onlooker the attackers' leader stands left. From this choice follow the marks of victory,
 * the gain and the figures. The report in dBReportFight has to be set before Show runs.
 */
#include "features/mail/battle/MailPvPPanel.h"

#include <algorithm>

#include "core/text/NumberUtils.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/mail/battle/BuffRows.h"
#include "features/mail/battle/MailDetailPanel.h"
#include "player/PlayerInfo.h"
#include "proto/Report.pb.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(MailPvPRoleItem)
REGISTER_COMPONENT(MailPvPResourceItem)
REGISTER_COMPONENT(MailPvPPanel)

namespace {

using Joiner = pb::DBReportJoiner;
using Summary = pb::DBReportSummary;

const Joiner* Find(const pb::DBReportMarch& side, int64_t uid) {
  auto found =
      std::ranges::find_if(side.joiners(), [=](const Joiner& one) { return one.user().uid() == uid; });
  return found == side.joiners().end() ? nullptr : &*found;
}

// Whose march or city it was. Somebody stands for a side also when its owner took no part.
const Joiner& LeaderOf(const pb::DBReportMarch& side) {
  // The fallbacks keep the reference valid: the first who joined, or for an empty side protobuf's
  // shared default instance, with blank fields.
  if (const Joiner* owner = Find(side, side.baseinfo().owner().uid())) return *owner;
  return side.joiners().empty() ? Joiner::default_instance() : side.joiners(0);
}

}  // namespace

void MailPvPRoleItem::SetData(const Joiner& joiner, bool hasWon) {
  const pb::SimpleUserProfileResp& user = joiner.user();
  photo->Init(user);
  playerName->SetText(user.name());
  position->Show(user.x(), user.y(), user.k(), true);
  // Power is told as a loss: 1200 becomes a red -1,200, while 0 gets no minus. "[-]" ends the
  // colour.
  powerValue->SetText(Concat(Language::GetLang("army_power"), joiner.power() > 0 ? " [FF3030]-" : " [FF3030]",
                             NumberUtils::GetNumberFormatComma(joiner.power()), "[-]"));
  victory->SetActive(hasWon);
  defeat->SetActive(!hasWon);
}

void MailPvPResourceItem::Init(int id, const std::string& number) {
  RewardIds::SetIconByID(id, *icon);
  count->SetText(number);
}

void MailPvPPanel::Show() {
  const pb::DBReportFight& fight = dBReportFight->pvpreport();
  const int64_t me = PlayerInfo::Uid();
  const Joiner* asAttacker = Find(fight.attacker(), me);
  const Joiner* asDefender = asAttacker ? nullptr : Find(fight.defender(), me);
  const Joiner* player = asAttacker ? asAttacker : asDefender;

  constexpr int kDefenderWon = 1, kAttackerWon = 2;
  // With other results neither side has won, and both show defeat.
  const bool attackerWon = fight.result() == kAttackerWon, defenderWon = fight.result() == kDefenderWon;
  const Joiner& left = player ? *player : LeaderOf(fight.attacker());
  // A player who defended with result 1 is on the left as the winner, facing the attackers'
  // leader, who has lost.
  const Joiner& right = LeaderOf(asDefender ? fight.attacker() : fight.defender());
  const bool leftWon = asDefender ? defenderWon : attackerWon;
  roleItemLeft->SetData(left, leftWon);
  roleItemRight->SetData(right, asDefender ? attackerWon : defenderWon);
  // An onlooker gets an empty joiner, which hides score, experience and resources.
  ShowGain(player ? *player : Joiner::default_instance(), leftWon);
  buffGa->SetActive(fight.defender().buffratio() > 0);
  ShowFigures(left, right);
}

// Whoever has lost a battle at home reads here what was taken from him.
void MailPvPPanel::ShowGain(const Joiner& player, bool hasWon) {
  scoreGa->SetActive(player.integral() > 0);
  scoreGa->SetText(
      Text::Format(Language::GetLang("king_battle_mail_score"), player.integral(), player.integral()));
  rangerExpGa->SetActive(player.rangerexp() > 0);
  rangerExpGa->SetText(Text::Format(Language::GetLang("ranger_mail_exp"), player.rangerexp()));
  resources->Clear();
  int shown = 0;
  for (const pb::ItemSpecMsg& item : player.reward().reward().itemlist()) {
    if (item.itemcount() < 1) continue;
    ++shown;
    resources->AddItem<MailPvPResourceItem>(false)->Init(
        item.itemid(), Concat(hasWon ? "+" : "-", NumberUtils::GetNumberFormatComma(item.itemcount())));
  }
  constexpr int kPerLine = 4, kLine = 44;
  resources->SetActive(shown > 0);
  // Rounds up to full lines: five items make (5 + 3) / 4 = 2 lines and a height of 88. Items with
  // a count below 1 were passed over above and take no room.
  resources->Get<Widget>()->SetHeight((shown + kPerLine - 1) / kPerLine * kLine);
  resources->Reposition();
}

void MailPvPPanel::ShowFigures(const Joiner& left, const Joiner& right) {
  struct Figure {
    std::string_view key;
    // A getter of the summary, called on both sides, so that a row can't mix two figures.
    int64_t (Summary::*value)() const;
  };
  constexpr Figure kTroops[] = {{"mail_pvp_total_num", &Summary::totalnum},
                                {"mail_pvp_hospital", &Summary::totalhospital},
                                {"mail_pvp_dead", &Summary::totaldead},
                                {"mail_pvp_left_num", &Summary::totalnumb}};
  constexpr Figure kKills[] = {{"mail_pvp_killed", &Summary::totalkilled},
                               {"mail_pvp_kill_hero", &Summary::totalkillhero},
                               {"mail_pvp_kill_army", &Summary::totalkillarmy}};
  const Summary &own = left.summary(), &other = right.summary();
  auto show = [&](SceneObject* column, auto& figures) {
    UiUtils::Clear(column);
    for (const Figure& figure : figures) {
      MailCompareItem::AddTo(column)->ShowCounts(Language::GetLang(figure.key), (own.*figure.value)(),
                                                 (other.*figure.value)());
    }
  };
  show(troopDetail, kTroops);
  // Has to follow show(), which clears the column first.
  MailCompareItem::AddTo(troopDetail)
      ->ShowShares(Language::GetLang("2050300"), own.hospitalratio(), other.hospitalratio());
  show(killDetail, kKills);
  BuffRows::Show(compare, left.buffers(), right.buffers());
}

void MailPvPPanel::OnClickDetails() {
  if (!dBReportFight) return;
  // From a panel in the chat layer the chat's own variant is opened, with the same details. These
  // share the report, so it lives on when this panel lets go of it.
  const bool isInChat = mBaseUI && mBaseUI->info && mBaseUI->info->UI_LayType == UILayType::CHAT;
  UIManager::instance().OpenUI(isInChat ? UIConst::mailChatDetailPanel : UIConst::mailDetailPanel,
                               {BattleDetails{dBReportFight}});
}
