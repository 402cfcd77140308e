/*
 * Opens a ring of buttons over one building and keeps it true to the building's state. OnCreate
 * makes a button for every row of RingButtons, hidden at first; RefreshUI, run on messages, on the
 * building's own updates and every second, asks each row whether it is offered. Amounts, layout
 * and the tutorial's removals follow in that order. The static reference current lets other code
 * ask where the ring is, and kMoved announces that the answer has changed.
 */
#include "city/ring/BuildingFunctionPanel.h"

#include "city/BuildingKinds.h"
#include "city/CityManager.h"
#include "city/view/CityCameraController.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "engine/scene/Layout.h"
#include "engine/text/Text.h"
#include "features/tutorial/NoviceGuid.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"
#include "ui/pinned/ButtonArc.h"

REGISTER_COMPONENT(BuildingFunctionPanel)

namespace {

// Of the name. Without buttons it leaves the bubble over the building free, which is what can be tapped then.
constexpr Vector2 kNameAbove{0, 128}, kNameBelow{0, -50};

}  // namespace

void BuildingFunctionPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_QUEUE_UPDATE, MsgDef::MSG_ROAD_UPDATEPOS, MsgDef::MSG_MARKET_TRADE_FINISH},
            &BuildingFunctionPanel::RefreshUI);
  for (const RingButton* row : RingButtons::All()) {
    SceneObject* button = Layout::Create("RingButton", BtnNode);
    if (!button) return;
    // The row's name becomes the object's name, by which all later lookups find the button through
    // BtnNode->Child.
    button->SetName(std::string(row->name));
    button->SetActive(false);
    button->Child("Sprite")->Get<Image>()->SetSprite(std::string(row->icon));
    if (row->spendsGold) button->Get<Button>()->lookTime = 1;
    button->Get<Button>()->onClick.Add(this, [this, row] { Press(*row); });
  }
}

void BuildingFunctionPanel::OnShow(const Args& args) {
  BasePanel_3D::OnShow(args);
  // Captions are set on every opening, not at creation.
  for (const RingButton* row : RingButtons::All()) {
    SceneObject* button = BtnNode->Child(row->name);
    if (button) button->Child("caption")->Get<Label>()->SetText(Language::GetLang(std::string(row->caption)));
  }
  InitBuilding(args[1].As<BaseBuilding>());
  CityCameraController* camera = CityCameraController::Instance;
  // Follows InitBuilding, since it needs data to know where the building stands.
  if (data && data->UICompent && camera) camera->MoveToTransCenter(data->GetMovingPos(), false, 0.2f);
}

bool BuildingFunctionPanel::IsBeside(const BaseBuilding* building) {
  // A ring whose building is gone counts as beside nothing.
  return current && current->data && current->data != building;
}

bool BuildingFunctionPanel::IsOver(const BaseBuilding* building) {
  return current && current->data == building;
}

void BuildingFunctionPanel::OnDestroy() {
  BasePanel_3D::OnDestroy();
  // Another ring may already have taken over as current, and must not be wiped out by the old one.
  // The message comes afterwards, so that listeners who ask IsBeside get the new answer.
  if (current == this) current = nullptr;
  Dispatcher::Send(kMoved);
}

void BuildingFunctionPanel::InitBuilding(BaseBuilding* building) {
  if (data == building) return;
  // The former building must stop calling this panel before data points elsewhere, as afterwards
  // it could no longer be reached from here.
  if (data) data->DataUpdate.Remove(this, &BuildingFunctionPanel::RefreshUI);
  data = building;
  auto* row = data ? data->BuildData() : nullptr;
  if (!row) return;
  data->DataUpdate.Add(this, &BuildingFunctionPanel::RefreshUI);
  // Set before kMoved is sent, because listeners answer that message by asking where the ring is.
  current = this;
  Dispatcher::Send(kMoved);
  // An empty list differs from whatever buttons are offered, so the new building's ring is laid
  // out even if it has the same ones.
  shown.clear();
  RefreshUI();
  AudioManager::instance().PlayEffect(std::string(row->Sound));
}

void BuildingFunctionPanel::RefreshUI() {
  auto* row = data ? data->BuildData() : nullptr;
  if (!row) return;
  curQueue = UserQueue::instance().GetUserQueueMsgByBaseBuilding(data);
  // A finished queue closes the ring instead of drawing it again.
  if (curQueue && curQueue->GetState() == UserQueueMsg::QueueState::END) {
    return UIManager::instance().CloseUI(UIConst::buildingFunctionPanel, -1);
  }
  const bool isWorking = curQueue && curQueue->GetState() == UserQueueMsg::QueueState::PROCESSING;
  // A queue is passed on while it is being worked through; in other states the rows see none.
  const RingState state{*data, *row, isWorking ? curQueue.Get() : nullptr};
  for (const RingButton* button : RingButtons::All()) {
    if (SceneObject* object = BtnNode->Child(button->name)) object->SetActive(button->IsOffered(state));
  }
  LabName->SetText(Language::GetLang(row->Name));
  // The level is hidden for buildings that have just one, and for those still at level 0.
  LabLevel->SetActive(CityManager::GetBuildingMaxLevelInExcel(row->BuildingType) > 1 && row->Level > 0);
  LabLevel->SetText(Text::Format(Language::GetLang("mail_detect_lv"), row->Level));
  ShowAmounts();
  // Counts the offered buttons before the tutorial hides some. The next refresh turns those on
  // again first, so the list stays equal to shown and the ring doesn't drop in anew each second.
  RefresBtnPos();
  ChangeButtonVisible();
}

// The tutorial takes single buttons away ("4,BtnUpgrade;..."). Their places stay free.
void BuildingFunctionPanel::ChangeButtonVisible() {
  const auto* step = NoviceGuid::Current();
  if (!step || step->fucVisible.empty()) return;
  for (std::string_view entry : Text::Split(step->fucVisible, ';')) {
    const auto parts = Text::Split(entry, ',');
    // Entries without exactly two parts, or for another type of building, are passed over.
    // "4,BtnUpgrade" hides that button on buildings of type 4.
    if (parts.size() != 2 || Text::Parse<int>(parts[0]) != data->BuildData()->BuildingType) continue;
    if (SceneObject* button = BtnNode->Child(parts[1])) button->SetActive(false);
  }
}

int BuildingFunctionPanel::BoostItemOf(const BaseBuilding& building) {
  auto* producer = dynamic_cast<const ResourceBuilding*>(&building);
  if (!producer) return 0;
  const std::vector<int> ids = Parameters::Ints("ResBoost");
  // The ids stand in the order of the resource types, beginning with FOOD: a type two above it
  // takes the third id. A type below FOOD turns into a huge index, which the next line answers
  // with 0.
  const auto place = static_cast<size_t>(producer->ResType() - RewardIds::FOOD);
  return place < ids.size() ? ids[place] : 0;
}

Button* BuildingFunctionPanel::ButtonOf(std::string_view name) const {
  SceneObject* object = BtnNode->Child(name);
  // A button that exists but is hidden is treated as missing, so callers can't point at something
  // the player doesn't see.
  return object && object->IsActiveSelf() ? object->Get<Button>() : nullptr;
}

// What single buttons show besides their names.
void BuildingFunctionPanel::ShowAmounts() {
  auto show = [&](std::string_view name, const std::string& sprite, const std::string& text) {
    SceneObject* object = BtnNode->Child(name);
    if (!object) return;
    // An empty sprite name leaves the present picture alone.
    if (!sprite.empty()) object->Descendant("Sprite")->Get<Image>()->SetSprite(sprite);
    if (SceneObject* amount = object->Child("amount")) amount->Get<Label>()->SetText(text);
  };
  costGold = curQueue ? curQueue->GetCost() : 0;
  show("BtnSpeedUpGold", "", Text::Grouped(costGold));
  auto* producer = dynamic_cast<ResourceBuilding*>(data.Get());
  // The remaining amounts concern production, so other buildings stop here.
  if (!producer) return;
  show("BtnReapRes", RewardIds::GetResourceIconByType(producer->ResType()), "");
  const int item = BoostItemOf(*data);
  auto* boost = UserResource::GetItemData(item);
  show("btnResBuffItem", boost ? std::string(boost->Icon) : "",
       Concat("x", Text::Grouped(UserResource::instance().GetItemAmout(item))));
  show("btnResBuffGold", "", Text::Grouped(BoostGold()));
  show("btnResBuffing", "", TimeUtils::GetTimeTwoDesc(producer->EffectTime - TimeUtils::GetCurrentTimeSec()));
}

// The buttons are laid out anew whenever other ones are offered than before.
void BuildingFunctionPanel::RefresBtnPos() {
  auto* row = data->BuildData();
  // Wide or deep buildings need the ring lower: a 7 by 3 one gets -100, a 6 by 6 one -40.
  MoveNode->SetLocalPosition({0, row->GridX > 6 || row->GridY > 6 ? -100.0f : -40.0f, 0});
  std::vector<SceneObject*> offered;
  for (SceneObject* button : BtnNode->Children()) {
    if (button->IsActiveSelf()) offered.push_back(button);
  }
  for (SceneObject* shadow : Shadows) shadow->SetActive(!offered.empty());
  nameTr->SetLocalPosition(offered.empty() ? kNameBelow : kNameAbove);
  // RefreshUI comes by every second. Without this comparison the buttons would drop in again each
  // time.
  if (offered == shown) return;
  shown = offered;
  if (!ButtonArc::DropIn(offered)) return;
  for (SceneObject* shadow : Shadows) shadow->SetLocalScale({ButtonArc::ShadowScale(offered.size()), 1, 1});
  Sequence()
      .Append(Tween::Scale(nameTr, 1.1f, 0.22f))
      .Append(Tween::Scale(nameTr, 0.95f, 0.1f))
      .Append(Tween::Scale(nameTr, 1, 0.22f))
      .Play();
}

void BuildingFunctionPanel::Press(const RingButton& button) {
  if (!data) return;
  if (button.press) {
    // An action that returns false keeps the ring open and just redraws it. One that returns true
    // ends at CloseSelf below, as does opening a panel.
    if (!button.press(*this)) return RefreshUI();
  } else {
    UIManager::instance().OpenUI(*button.panel, button.takesBuilding ? Args{data.Get()} : Args{});
  }
  CloseSelf();
}

bool BuildingFunctionPanel::IsInWidget(const SceneObject& lb, const SceneObject& rt) const {
  UIManager& panels = UIManager::instance();
  // The corners belong to the flat interface and the buttons to the 3D scene, so each goes through
  // its own camera and they meet in screen points. A button exactly on the edge counts as outside.
  const Vector2 low = panels.Camera_2D().WorldToScreen(lb.Position()),
                high = panels.Camera_2D().WorldToScreen(rt.Position());
  return std::any_of(shown.begin(), shown.end(), [&](const SceneObject* button) {
    const Vector2 at = panels.Camera_3D().WorldToScreen(button->Position());
    return at.x > low.x && at.x < high.x && at.y > low.y && at.y < high.y;
  });
}
