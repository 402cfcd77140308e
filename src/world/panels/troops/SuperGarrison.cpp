/*
 * Starts a super garrison in steps: it checks for a horn tower, asks with the price and the
 * length, spends the gold and then sends the request. Paying and sending are nested callbacks, so
 * the request goes out only from the one handed to SpendGold. Price and length come from
 * parameters that are read on each call.
 */
#include "world/panels/troops/SuperGarrison.h"

#include "city/CityManager.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "player/GoldPrices.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/WorldMap.h"

namespace {

// The last number of a parameter: "1000000,100" costs 100 gold.
int NumberOf(std::string_view parameter) {
  const std::vector<int> numbers = Parameters::Ints(parameter);
  // back() needs at least one number, so an empty list counts as 0.
  return numbers.empty() ? 0 : numbers.back();
}

std::string Length() {
  return TimeUtils::FormatSecondsToHhmmss(NumberOf("SuperGarrisonTime"));
}

}  // namespace

int SuperGarrison::Cost() {
  return NumberOf("SuperGarrisonCost");
}

void SuperGarrison::Begin(const GridClickInfo& building, Action begun) {
  if (!CityManager::instance().GetMaxBuildByType(BuildingType::HORN_TOWER)) {
    return UIManager::Tell("alliance_troops_detail_des1");
  }
  // Read once, so that the price in the question and the one spent are the same.
  const int gold = Cost();
  // The point is copied out of the message, since `building` is only a reference and may be gone
  // when the callback runs.
  auto pay = [gold, place = building.pointMsg->point(), begun = std::move(begun)] {
    GoldPrices::SpendGold(
        [place, begun] {
          WorldMap::instance().SendSuperEncampment(place.x(), place.y());
          // Runs right after the request is sent, without waiting for an answer; it may be empty.
          if (begun) begun();
        },
        gold);
  };
  constexpr int kGold = 1000000;
  ConfirmPanel::OpenConfirmPanel(
      pay, Language::GetLang("active_super_garrison"),
      Text::Format(Language::GetLang("active_super_garrison_desc1"), gold, Length()),
      Language::GetLang("button_confirm"), gold, RewardIds::GetResourceIconByType(kGold));
}

void SuperGarrison::Explain() {
  ConfirmPanel::OpenConfirmPanel(nullptr, Language::GetLang("alliance_super_label"),
                                 Text::Format(Language::GetLang("alliance_des_label"), Length()));
}
