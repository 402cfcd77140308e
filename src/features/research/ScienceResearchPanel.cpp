/*
 * Runs two windows: one for the next level of a line, and one that lists all its levels. In the
 * first, Show finds the row and Refresh does the rest: it moves on to the line's next unfinished
 * level, works out costs, time and gold price with the player's buffs, and fills the widgets. The
 * cost and the price stay in members, so the buttons spend what is displayed. While a research
 * runs, SecUpdate keeps its countdown and price current. Messages about science, resources or
 * queues bring a new Refresh, which closes the window once the line is finished.
 */
#include "features/research/ScienceResearchPanel.h"

#include "city/BaseInfoData.h"
#include "city/CityManager.h"
#include "city/view/CityCameraController.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/text/NameAndLevel.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "player/BuffDef.h"
#include "player/BuffEffects.h"
#include "player/GoldPrices.h"
#include "player/UserBuff.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "player/speedup/QueueSpeedUpPanel.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(ScienceResearchPanel)
REGISTER_COMPONENT(ScienceMaxLevelPanel)

namespace {

UserScience& Science() {
  return UserScience::instance();
}

}  // namespace

// Any level of the line will do as the row, since the window itself picks the level to show.
void ScienceResearchPanel::Open(const ConfResearch::Item& row) {
  if (Science().IsFinished(row.Type)) return UIManager::Open(ResearchLevels{row.Id});
  UIManager::Open(ResearchToShow{row.Id});
}

void ScienceResearchPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_SCIENCE_UPDATE, MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_QUEUE_UPDATE},
            &ScienceResearchPanel::Refresh);
}

void ScienceResearchPanel::Show(const ResearchToShow& research) {
  curScience = ConfigLoader::Row<ConfResearch>(research.id);
  if (!curScience) return CloseSelf();
  Refresh();
}

void ScienceResearchPanel::Refresh() {
  // A message can come before Show has found a row.
  if (!curScience) return;
  // Has to come before the next step, which would return the last level of a finished line as if
  // it were still to do.
  if (Science().IsFinished(curScience->Type)) return CloseSelf();
  // Moves the open window on: when level 3 has just been finished, it now shows level 4.
  curScience = Science().GetByScienceType(curScience->Type);
  const int level = Science().GetScienceLevel(curScience->Type),
            levels = static_cast<int>(UserScience::GetByType(curScience->Type).size());
  basePopup->SetTitle(Language::GetLang(curScience->Name));
  icon->SetSprite(std::string(curScience->Icon));
  processSLider->SetValue(static_cast<float>(level) / static_cast<float>(std::max(levels, 1)));
  processLabel->SetText(Concat(level, '/', levels));

  const BuffValue &cheaper = UserBuff::instance().GetBuffValue(BuffDef::Buff_CONSUME_SCIENCE_RESOURCES),
                  &faster = UserBuff::instance().GetBuffValue(BuffDef::Buff_RESEARCH_SPEED);
  // Starts empty, so that no resource of the level shown before remains.
  cost = {};
  for (auto [id, amount] : curScience->CostResource) {
    cost[id] = static_cast<int>(BuffEffects::CalcBuffEffect_Sum(amount, cheaper, {id}));
  }
  const UserQueueMsg* queue = UserScience::QueueOf(curScience->Id);
  // A running research keeps its button usable whatever its requirements say now.
  const bool canLearn = queue || Science().CanLearn(curScience->Id);
  const int64_t resources = GoldPrices::CalcResource2Gold(cost, 1);
  const int seconds = BuffEffects::CalcBuffEffectTime(curScience->Time, faster, {});
  const int own = BuffEffects::CalcBuffEffectTime(curScience->Time, faster, {curScience->Type});
  // A running research costs what its queue asks. Otherwise resources and time are added, so 120
  // and 30 make 150, unless the resources can't be priced, which gives -1 and a "-" on the label.
  costgoldNum = queue ? queue->GetCost() : resources < 0 ? -1 : resources + GoldPrices::CalcTime2Gold(own);
  costGold->SetText(costgoldNum < 0 ? "-" : NumberUtils::GetNumberFormatComma(costgoldNum));
  costTime->SetText(TimeUtils::GetTimeTwoDesc(seconds));
  labNow->SetText(Language::GetLang(queue ? "science_finish" : "science_now"));
  // One button for two cases, finishing the running research and buying the level outright, so it
  // needs a valid price in both.
  btn_im->SetUsable(canLearn && costgoldNum >= 0);
  btn_research->SetUsable(canLearn);
  btn_research->SetActive(!queue);
  btn_speedUp->SetActive(queue != nullptr);
  updateing->SetActive(queue != nullptr);
  needs->SetActive(!queue);
  // After the cost has been worked out, since ShowNeeds lists it.
  if (!queue) ShowNeeds();
  ShowEffect();
  // Fills the countdown at once rather than at the next tick.
  SecUpdate();
}

void ScienceResearchPanel::SecUpdate() {
  UserQueueMsg* queue = curScience ? UserScience::QueueOf(curScience->Id) : nullptr;
  if (!queue) return;
  researchingSlider->SetValue(queue->GetProcess());
  researchLabel->SetText(queue->GetEndTimeStr());
  // Stored as well as shown, so that ResearchImmediately spends the price now on the button.
  costgoldNum = queue->GetCost();
  costGold->SetText(NumberUtils::GetNumberFormatComma(costgoldNum));
  btn_speedUp->SetUsable(!queue->GetOwnSpeedUpItem().empty());
}

// ---- what it needs and brings

void ScienceResearchPanel::AddNeed(const std::string& text, const std::string& sprite, Action goTo) {
  // The NoBuilding template serves for missing research too, not just for the building.
  SceneObject* row = NoBuilding->object->Copy(GridNeed->object);
  row->SetActive(true);
  row->Get<PreContionItem>()->Init(Concat("[E63333]", text, "[-]"), sprite, std::move(goTo));
}

// Lists the requirements that aren't met, then each resource of the cost, whether or not the
// player has enough.
void ScienceResearchPanel::ShowNeeds() {
  // Removes the rows of the last Refresh, which would otherwise pile up.
  UiUtils::Clear(GridNeed->object);
  constexpr int kInstitute = BuildingType::RESEARCH_INSTITUTE;
  auto nameOf = [](const auto& row) { return NameAndLevel(Language::GetLang(row.Name), row.Level); };
  auto* wanted = CityManager::GetBuildingByTypeAndLevelInExcel(kInstitute, curScience->Unlock);
  // If the table has no such level of the institute, no row is added for it.
  if (wanted && CityManager::instance().GetBuildingLevel(kInstitute) < curScience->Unlock) {
    AddNeed(nameOf(*wanted), ModelSprites::Of(wanted->Model), [this] {
      // Looked up at the click, not when the row is made. Without such a building the click does
      // nothing and this window stays open.
      BaseBuilding* building = CityManager::instance().GetMaxBuildByType(kInstitute);
      if (!building || !CityCameraController::Instance) return;
      CityCameraController::Instance->MoveToTransCenter(building->GetMovingPos(), true, 0.2f);
      UIManager::Open(UIConst::buildingUpgradePanel, building);
      UIManager::instance().CloseUI(UIConst::sciencePanel);
      CloseSelf();
    });
  }
  // The window opened from here shows the next level of the missing line, which may be below the
  // required one: if level 5 is needed and 2 is reached, it shows level 3.
  for (UserScience::Row missing : Science().MissingFor(*curScience)) {
    AddNeed(nameOf(*missing), std::string(missing->Icon),
            [id = missing->Id] { UIManager::Open(ResearchToShow{id}); });
  }
  for (auto [id, amount] : cost) {
    SceneObject* row = PrefabRes->object->Copy(GridNeed->object);
    row->SetActive(true);
    row->Get<CostResItemMore>()->Init(id, amount);
  }
  // Only after all copies are in, so that the new rows are laid out too.
  GridNeed->Reposition();
}

void ScienceResearchPanel::ShowEffect() {
  UiUtils::Clear(GridInfo->object);
  // Null for level 1, which has no level below it; its effects and power then start from 0.
  UserScience::Row before = UserScience::GetPreDataById(*curScience);
  for (auto [id, value] : curScience->EffectBuff) {
    const int now = before ? before->EffectBuff.ValueOr(id, 0) : 0;
    const UserBuff::Content content = UserBuff::GetBuffContent(id, now, value, "DED3C0", "76EB42", true);
    if (content.name.empty()) continue;  // no such buff
    PrefabInfo->CopyTo(GridInfo->object, content.name, content.value, content.icon);
  }
  const int power = before ? before->FightValue : 0;
  // The table holds the power of the whole level, so the gain is a difference: 500 before and 650
  // now show as 500 and +150.
  PrefabInfo->CopyTo(GridInfo->object, Language::GetLang("buildingUpgrade_5"),
                     Concat("[DED3C0]", NumberUtils::GetNumberFormatComma(power), "[-] [76EB42]+",
                            NumberUtils::GetNumberFormatComma(curScience->FightValue - power), "[-]"),
                     "icon_power");
  GridInfo->Reposition();
}

// ---- the ways

void ScienceResearchPanel::Research() {
  // Checked here again, not just by the button's state.
  if (!curScience || !Science().CanLearn(curScience->Id)) return;
  // Just one research can run at a time, on any line. ResearchImmediately has no such check, as it
  // doesn't need a free queue.
  if (UserScience::RunningQueue()) return UIManager::Tell("science_tip_9");
  GoldPrices::SpendResourceAndItem(
      [id = curScience->Id] {
        Science().Research(id, false);
        AudioManager::instance().PlayEffect("U_028");
      },
      &cost, nullptr);
}

void ScienceResearchPanel::ResearchImmediately() {
  // A price of -1 means that gold can't pay for it.
  if (!curScience || costgoldNum < 0) return;
  // If this level is already running, gold finishes its queue; otherwise it buys the level without
  // one.
  if (const UserQueueMsg* queue = UserScience::QueueOf(curScience->Id)) {
    return GoldPrices::SpendGold([qid = queue->qid] { UserQueue::instance().SpeedUpRequestByGold(qid); },
                                 costgoldNum);
  }
  if (!Science().CanLearn(curScience->Id)) return;
  GoldPrices::SpendGold([id = curScience->Id] { Science().Research(id, true); }, costgoldNum);
}

void ScienceResearchPanel::SpeedUp() {
  UserQueueMsg* queue = curScience ? UserScience::QueueOf(curScience->Id) : nullptr;
  if (queue) UIManager::Open(QueueToSpeedUp{queue});
}

void ScienceResearchPanel::BtnInfoClick() {
  if (curScience) UIManager::Open(ResearchLevels{curScience->Id});
}

// ---- all levels

void ScienceMaxLevelPanel::Show(const ResearchLevels& research) {
  auto* row = ConfigLoader::Row<ConfResearch>(research.id);
  if (!row) return CloseSelf();
  basePopup->SetTitle(Language::GetLang(row->Name));
  icon->SetSprite(std::string(row->Icon));
  const int level = Science().GetScienceLevel(row->Type);
  // The row of the finished level, not the one the window was opened with. Null at level 0, where
  // each effect counts as 0.
  UserScience::Row reached =
      ConfigLoader::Get<ConfResearch>().dict.First<&ConfResearch::Item::Type, &ConfResearch::Item::Level>(
          row->Type, level);
  std::string gains = Language::GetLang(row->Desc);
  // The opened row says which effects to list, the reached row how much they give now: opened with
  // level 4 while level 2 is reached, it shows the values of level 2.
  for (auto [id, next] : row->EffectBuff) {
    const int now = reached ? reached->EffectBuff.ValueOr(id, 0) : 0;
    const UserBuff::Content content = UserBuff::GetBuffContent(id, now, true);
    if (!content.name.empty())
      gains += "\n" + Text::Format(Language::GetLang("common_caption"), content.name, content.value);
  }
  scienceDes->SetText(gains);
  labMax->SetActive(Science().IsFinished(row->Type));
  InfoList->Init(BaseInfoData::InitScience(row->Type), level, InfoList->Get<Widget>()->Width(), false);
}
