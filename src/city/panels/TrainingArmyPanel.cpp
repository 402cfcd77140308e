/*
 * Runs a camp's panel around three things: the camp, the selected row and the camp's queue. Show
 * sets them, picks a page and slides the panel in. Messages about armies, resources or the queue
 * go through Refresh, which fetches the queue again before RefreshPage redraws the visible page.
 * Training and dismissal are sent through UserResource, and OnTrained decides whether the panel
 * stays open afterwards. SecUpdate notices by itself when the queue's time has run out.
 */
#include "city/panels/TrainingArmyPanel.h"

#include "city/CityManager.h"
#include "city/view/CityCameraController.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "features/tutorial/NoviceGuid.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/UserBuff.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(TrainingArmyItem)
REGISTER_COMPONENT(TrainingAttItem)
REGISTER_COMPONENT(TrainingArmyPanel)

namespace {

// Indexed by ArmyType - 1, so type 1 plays the first and type 4 the last; ShowForm checks the
// range before it indexes.
constexpr const char* kSounds[] = {AudioManager::train_army_1, AudioManager::train_army_2,
                                   AudioManager::train_army_3, AudioManager::train_army_4};

const BuffValue& Buff(int type) {
  return UserBuff::instance().GetBuffValue(type);
}

// Copies the template's object into the grid, switches the copy on and returns its component. The
// grid isn't repositioned here, so callers do that once after their last row.
template<class T>
T* AddRow(const T& rowTemplate, Grid& grid) {
  SceneObject* row = rowTemplate.object->Copy(grid.object);
  row->SetActive(true);
  return row->template Get<T>();
}

}  // namespace

// ---- rows

void TrainingArmyItem::InitArmy(const ConfArmy::Item& army, const BaseBuilding& camp,
                                std::function<void(TrainingArmyItem*)> tapped) {
  // Only the address is kept, so the config row has to outlive this item.
  Item = &army;
  onTapped = std::move(tapped);
  // With UnLockLimit 5, a camp at level 4 shows the kind as locked and one at level 5 doesn't. A
  // locked row still answers taps, and the train page then tells which level it needs.
  const bool isLocked = camp.level < army.UnLockLimit;
  armyName->SetText(Language::GetLang(army.Name));
  armyLv->SetText(NumberUtils::GetRomanNumerals(army.Level));
  armyIcon->SetSprite(ModelSprites::Of(army.Icon));
  armyIcon->SetGrey(isLocked);
  locked->SetActive(isLocked);
  noselect->SetActive(isLocked);
  Select(false);
}

void TrainingArmyItem::ClickSel() {
  if (onTapped) onTapped(this);
}

void TrainingAttItem::Init(const std::string& name, const std::string& value, int64_t bonus,
                           const std::string& iconName) {
  attName->SetText(name);
  // A bonus below 1 is left out: 120 with 0 shows as 120, while 120 with 15 gets a green +15
  // behind it.
  attAddvalue->SetText(bonus < 1 ? Concat("[ffffff]", value, "[-]")
                                 : Concat("[ffffff]", value, "[-][6fca4b]+", bonus, "[-]"));
  icon->SetSprite(iconName);
}

// ---- opening

void TrainingArmyPanel::Show(const ArmyTraining& wanted) {
  // The order matters: the queue is looked up by camp, ShowArmys reads the queue to choose its
  // row, and ShowPage draws nothing without a selected row.
  building = wanted.camp;
  if (!building) return CloseSelf();
  trainNum = wanted.count;
  RefreshQueue();
  // A camp that works shows what it works on.
  ShowArmys(queue && queue->itemId != 0 ? queue->itemId : wanted.armyId);
  // None makes ShowPage arrange the pages anew, even if the panel opens on the page it showed
  // last.
  showPanel = Page::None;
  ShowPage(IsUpgrading() ? Page::Upgrade : Page::Train);

  constexpr float kFrom = 300, kTime = 0.26f;
  // The current x is where the slide ends: from 40 the panel jumps to 340 and moves back to 40.
  const Vector3 place = tweenTr->LocalPosition();
  tweenTr->SetLocalPosition(place + Vector3(kFrom, 0));
  Tween::MoveLocalAxis(tweenTr, Tween::X, place.x, kTime).Play();
}

void TrainingArmyPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERARMY_UPDATE, MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_QUEUE_UPDATE},
            &TrainingArmyPanel::Refresh);
  Listen(Packet(ProtoDef::C2S_BUILDING_TRAINARMY), &TrainingArmyPanel::OnTrained);
}

// The wanted kind is selected, else the best that the camp can train, else the first.
void TrainingArmyPanel::ShowArmys(int wantedId) {
  UiUtils::Clear(armyGrid->object);
  selectArmy = nullptr;
  TrainingArmyItem *best = nullptr, *first = nullptr;
  for (const ConfArmy::Item* army : CityManager::GetBuildTrainArmys(building)) {
    auto* item = AddRow(*armyPrefab, *armyGrid);
    item->InitArmy(*army, *building, [this](TrainingArmyItem* tapped) { ShowArmyInfo_Select(tapped); });
    if (!first) first = item;
    // The last unlocked kind in list order wins; levels aren't compared. With limits 1, 4 and 7, a
    // camp at level 5 gets the second.
    if (army->UnLockLimit <= building->level) best = item;
    if (army->Id == wantedId) selectArmy = item;
  }
  armyGrid->Reposition();
  if (!selectArmy) selectArmy = best ? best : first;
  if (!selectArmy) return;
  selectArmy->Select(true);
  armyScroll->ResetPosition();
  // Brings the selected row to the middle of the view: with the middle at 0 and the row at 250,
  // the content moves by -250. The bounds are applied last, so that a row near either end doesn't
  // pull the content too far.
  const float middle = armyScroll->View().FinalClipRegion().center.x;
  armyScroll->MoveRelative({middle - armyScroll->object->ToLocal(selectArmy->object->Position()).x, 0});
  armyScroll->RestrictWithinBounds(true);
}

// The page depends on the queue alone, so a tap on the detail page also leads back to training or
// upgrading.
void TrainingArmyPanel::ShowArmyInfo_Select(TrainingArmyItem* item) {
  if (selectArmy) selectArmy->Select(false);
  selectArmy = item;
  selectArmy->Select(true);
  ShowPage(IsUpgrading() ? Page::Upgrade : Page::Train);
}

void TrainingArmyPanel::RefreshQueue() {
  queue = UserQueue::instance().GetUserQueueMsgByBaseBuilding(building);
}

bool TrainingArmyPanel::IsWorking() const {
  return queue && queue->GetState() == UserQueueMsg::QueueState::PROCESSING;
}

// Troops being upgraded have a target that differs from the kind in the queue: itemId 101 with
// targetId 102 is an upgrade, 101 with 101 is plain training. The camp's own construction is ruled
// out by type.
bool TrainingArmyPanel::IsUpgrading() const {
  return IsWorking() && queue->type != UserQueue::BUILDING && queue->targetId != queue->itemId;
}

// Troops become the next kind in the camp's list, so the last kind has no upgrade. The search
// compares addresses, which works while the list hands out the same config rows that the items
// hold. Callers must make sure that a row is selected.
bool TrainingArmyPanel::CanUpgrade() const {
  const auto armys = CityManager::GetBuildTrainArmys(building);
  auto next = std::ranges::find(armys, selectArmy->Item);
  return next != armys.end() && ++next != armys.end() && (*next)->UnLockLimit <= building->level &&
         FreeCount() > 0;
}

int64_t TrainingArmyPanel::FreeCount() const {
  auto* army = selectArmy ? UserResource::instance().Armys().TryGetValue(selectArmy->Item->Id) : nullptr;
  return army ? army->freeCount : 0;
}

// ---- pages

SceneObject* TrainingArmyPanel::ObjectOf(Page page) const {
  return page == Page::Train ? trainPanel : page == Page::Detail ? detailPanel : UpdateArmyGa->object;
}

// The old page leaves first and the new one follows once it is out; from None there is nothing to
// wait for. Asking for the page already shown only redraws it.
void TrainingArmyPanel::ShowPage(Page page) {
  constexpr float moveTime = 0.16f, kOutside = 1200;
  if (page != showPanel) {
    const float wait = showPanel == Page::None ? 0 : moveTime;
    for (Page other : {Page::Train, Page::Detail, Page::Upgrade}) {
      if (other == page) continue;
      Tween::MoveLocalAxis(ObjectOf(other), Tween::X, kOutside, wait)
          .OnComplete([panel = Ref<TrainingArmyPanel>(this), other] {
            if (panel && panel->showPanel != other) panel->ObjectOf(other)->SetActive(false);
          })
          .Play();
    }
    ObjectOf(page)->SetActive(true);
    Tween::MoveLocalAxis(ObjectOf(page), Tween::X, 0, moveTime).Delay(wait).Play();
    showPanel = page;
  }
  RefreshPage();
}

void TrainingArmyPanel::Refresh() {
  RefreshQueue();
  RefreshPage();
}

void TrainingArmyPanel::RefreshPage() {
  if (!building) return CloseSelf();
  if (!selectArmy) return;
  // Remembered so that SecUpdate can spot the moment when the work ends and redraw once.
  isWorkShown = IsWorking();
  armyBigIcon->SetSprite(ModelSprites::Large(selectArmy->Item->Icon));
  ownedNum->SetText(Text::Format(Language::GetLang("bag_tip_haved_1"), FreeCount()));
  btnUpdate->SetActive(CanUpgrade() && showPanel != Page::Upgrade);
  if (showPanel == Page::Detail) return RefreshDetailPanel();
  if (showPanel == Page::Train) return RefreshTrainPanel();
  if (!IsUpgrading() && !CanUpgrade()) return;  // SecUpdate leaves it, unless their upgrade has just begun
  // A running upgrade is shown for the kind in the queue, which need not be the selected one.
  auto* upgraded = IsUpgrading() ? ConfigLoader::Row<ConfArmy>(queue->itemId) : nullptr;
  UpdateArmyGa->ShowUI(upgraded ? *upgraded : *selectArmy->Item, *building,
                       IsUpgrading() ? queue.Get() : nullptr);
}

void TrainingArmyPanel::BtnUpdateClick() {
  if (IsWorking()) return UIManager::Tell("assistant_panel_13");
  ShowPage(Page::Upgrade);
}

void TrainingArmyPanel::RefreshTrainPanel() {
  const ConfArmy::Item& army = *selectArmy->Item;
  // One of three parts is visible: the progress while the camp works, else the notice if the kind
  // is locked, else the form.
  const bool isLocked = building->level < army.UnLockLimit, isWorking = IsWorking();
  armyName->SetText(Language::GetLang(army.Name));
  des1->SetText(Language::GetLang(army.Desc));
  ShowValues(*valueTable);
  training->Show(isWorking ? queue.Get() : nullptr);
  notrain->SetActive(!isWorking && isLocked);
  trainGa->object->SetActive(!isWorking && !isLocked);
  if (isLocked) {
    notrain->InChildren<Label>(true)->SetText(Text::Format(Language::GetLang("army_build_tip"),
                                                           Language::GetLang(building->BuildData()->Name),
                                                           army.UnLockLimit));
  } else if (!isWorking) {
    ShowForm();
  }
}

// An upgrade page with nothing running and nothing left to upgrade, say after the free count fell
// to 0, gives way to the train page. The selection is tested first because CanUpgrade reads it.
void TrainingArmyPanel::SecUpdate() {
  if (showPanel == Page::Upgrade && selectArmy && !IsUpgrading() && !CanUpgrade()) ShowPage(Page::Train);
  if (isWorkShown && !IsWorking()) RefreshPage();  // the server says nothing until the troops are collected
  training->SecUpdate();
  UpdateArmyGa->SecUpdate();
}

// ---- training

void TrainingArmyPanel::ShowForm() {
  const ConfArmy::Item* army = selectArmy->Item;
  // The config row is captured instead of the selection, so a later tap can't change which kind is
  // sent. imTraining is set before the request, since OnTrained reads it to tell the two ways
  // apart.
  auto train = [panel = Ref<TrainingArmyPanel>(this), army](int count, bool immediately) {
    if (panel) panel->imTraining = immediately;
    UserResource::instance().TrainArmy(army->Id, count, immediately);
    if (immediately) {
      AudioManager::instance().PlayEffect(AudioManager::train_end);
    } else if (army->ArmyType >= 1 && army->ArmyType <= std::ssize(kSounds)) {
      AudioManager::instance().PlayEffect(kSounds[army->ArmyType - 1]);
    }
  };
  // The opener's number is used up here: std::exchange leaves 0, so later refreshes don't put it
  // over the player's own choice.
  trainGa->Init({.army = army,
                 .cost = TroopForm::CostOfOne(army->TrainCost),
                 .seconds = army->TrainTime,
                 .send = train},
                TroopForm::MostAtOnce(army->ArmyType), std::exchange(trainNum, 0));
}

void TrainingArmyPanel::OnTrained(const Message&) {
  if (imTraining) {
    UIManager::Tell("army_train_tip_3");
  } else if (!UserResource::IsNewTrain() || NoviceGuid::IsRunning()) {
    CloseSelf();
  }
}

void TrainingArmyPanel::GoBuilding() {
  // Copied before closing, so that nothing below has to read the panel's fields.
  BaseBuilding* camp = building;
  CloseSelf();
  if (!camp) return;
  if (CityCameraController* camera = CityCameraController::Instance)
    camera->MoveToTransCenter(camp->GetMovingPos(), true, 0.2f);
  UIManager::Open(UIConst::buildingUpgradePanel, camp);
}

// ---- what they are worth

void TrainingArmyPanel::ShowValues(Grid& table) {
  const ConfArmy::Item& army = *selectArmy->Item;
  UiUtils::Clear(table.object);
  // A buff other than 0 supplies both the bonus and the icon; with 0 there is no bonus and the
  // given icon is used.
  auto add = [&](const char* name, const auto& value, int buff, const std::string& icon) {
    AddRow(*attPrefab, table)
        ->Init(Language::GetLang(name), Text::Number(value), buff != 0 ? Buff(buff).GetValue() : 0,
               buff != 0 ? std::string(BuffDef::GetIconName(buff)) : icon);
  };
  add("army_hp", army.Hp, BuffDef::Buff_TROOP_HP, "");
  add("army_attack", army.Atk, BuffDef::Buff_TROOP_ATTACK, "");
  add("army_def", army.Def, BuffDef::Buff_TROOP_DEFENCE, "");
  add("army_march_speed", army.MarchSpeed, BuffDef::Buff_MARCH_SPEED, "");
  add("army_load", army.Load, BuffDef::Buff_TROOP_LOAD, "");
  add("army_cost_food", army.Upkeep, 0, "Icon_small_002");
  add("army_power", army.FightValue, 0, "Icon_small_053");
  table.Reposition();
}

void TrainingArmyPanel::RefreshDetailPanel() {
  const ConfArmy::Item& army = *selectArmy->Item;
  armyName2->SetText(Language::GetLang(army.Name));
  des2->SetText(Language::GetLang(army.Desc));
  ShowValues(*attTable);
  const int64_t atHome = FreeCount();
  delGa->SetActive(atHome > 0);
  // The slider starts at 1, so it needs at least one troop at home; otherwise its part stays
  // hidden.
  if (atHome > 0) del_baseBar->Init(1, atHome, 1, nullptr);
}

void TrainingArmyPanel::DelArmys() {
  if (FreeCount() > 0) {
    UserResource::instance().DelArmy(selectArmy->Item->Id, static_cast<int>(del_baseBar->GetValue()));
  }
}
