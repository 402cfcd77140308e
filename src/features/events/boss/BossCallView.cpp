/*
 * Fills the view of a called boss and leads the player to the map, either to place a new boss or
 * to find the one that stands there. A call passes MayCall, then the subclass asks for a place,
 * and its answer closes the event panel and travels to the proposed tile. The way to a standing
 * boss uses the point that ShowCalls stored last.
 */
#include "features/events/boss/BossCallView.h"

#include "city/CityManager.h"
#include "core/text/PartOf.h"
#include "data/Language.h"
#include "player/PlayerInfo.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "world/Travel.h"
#include "world/WorldMapTerrain.h"

REGISTER_COMPONENT(BossCallView)

void BossCallView::ShowBoss(int name, std::string_view model) {
  bossNameLabel->SetText(Language::GetLang(name));
  picture->SetSprite(model.empty() ? "" : ModelSprites::Large(model));
}

void BossCallView::ShowMoreCalls(bool isOver) {
  moreCallsLabel->SetText(Language::GetLang(isOver ? "boss_calls_over" : "boss_more_calls"));
}

void BossCallView::ShowScore(int calls, int64_t score, int maxScore) {
  callNumberLabel->SetText(Concat(Language::GetLang("boss.call_number.title"), ' ', calls));
  scoreNumberLabel->SetText(PartOf(score, maxScore));
  sliderScore->SetPart(score, maxScore);
}

// Only he can begin the rally against his boss, who doesn't wait for long.
bool BossCallView::MayCall() const {
  // The order decides the text: a player who lacks both the alliance and the tower is told of the
  // alliance only.
  const char* refusal = !PlayerInfo::HasAlliance() ? "alliance_need_tips"
                        : !CityManager::instance().GetMaxBuildByType(BuildingType::HORN_TOWER)
                            ? "camp_panel_tips2"
                            : nullptr;
  if (refusal) UIManager::Tell(refusal);
  return !refusal;
}

// The server proposes a place, and the player moves the boss on the map until he likes it.
void BossCallView::ClickCall() {
  if (!MayCall()) return;
  auto choose = [this](const pb::PointMsg& place) {
    if (!IsRunning()) return;  // he has gone elsewhere
    const int x = place.x(), y = place.y();
    // Read when the answer comes, then copied into the next closure, which doesn't hold this view
    // because its panel is being closed.
    const auto [type, difficulty] = Called();
    UIManager::instance().CloseUI(UIConst::activityMainPanel);
    Travel::OnMap([x, y, type = static_cast<int>(type), difficulty = difficulty] {
      Travel::ToTileOnMap(x, y);
      if (auto* terrain = WorldMapTerrain::Instance.Get()) terrain->ShowMovingBoss(x, y, type, difficulty);
    });
  };
  AskForPlace({this, choose});
}

void BossCallView::ClickGo() {
  UIManager::instance().CloseUI(UIConst::activityMainPanel);
  Travel::ToTile(standing.x(), standing.y());
}
