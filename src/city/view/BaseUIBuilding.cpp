/*
 * Ties one building's record to its object in the city. InitData subscribes to the building's
 * events and draws it once; after that the handlers redraw, move or remove it. A drag runs from
 * MoveStart through Move to MoveEnd, which drops the building, sends it back or leaves it hanging,
 * and the cell is worked out from the object's middle each time. A tap that selects is tried first
 * as a harvest, then on the running work, and opens the ring only if neither took it. Tips come
 * from a pool through a callback, so tipKey and the tip's target are checked before a tip counts
 * as this building's own.
 */
#include "city/view/BaseUIBuilding.h"

#include <cmath>

#include "city/BuildingKinds.h"
#include "city/ring/BuildingFunctionPanel.h"
#include "city/tips/TipKinds.h"
#include "city/view/HomeMap.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/scene/Time.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Random.h"
#include "features/equipment/UserEquipment.h"
#include "features/tutorial/NoviceGuid.h"
#include "player/PlayerInfo.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"
#include "ui/effects/EffectManage.h"

REGISTER_COMPONENT(BaseUIBuilding)
SCRIPT_CLASS(BaseUIBuilding, Select, ShowFuntionBtns, ShowTip, tipUI)

namespace {

// The lift height is shared by the hop of a tap and by dragging; the glide time is for going back
// to a cell.
constexpr float kLift = 0.5f, kGlide = 0.26f;

// Without a row the size is zero, so the building's middle and its corner become the same point.
// The Y of the grid lies along z in the world.
Vector2 SizeOf(const BaseBuilding& building) {
  auto* row = building.BuildData();
  return row ? Vector2(static_cast<float>(row->GridX), static_cast<float>(row->GridY)) : Vector2();
}

}  // namespace

// Has to run before the events and messages can do their work, since most handlers use baseData
// without asking whether it is there. The first Refresh comes last, when the object already hangs
// under its parent.
void BaseUIBuilding::InitData(BaseBuilding& building, SceneObject* buildingParent) {
  baseData = &building;
  building.UICompent = this;
  building.BuildClick.Add(this, &BaseUIBuilding::Click);
  building.BuildSelect.Add(this, &BaseUIBuilding::Select);
  building.BuildMoveStart.Add(this, &BaseUIBuilding::MoveStart);
  building.BuildMove.Add(this, &BaseUIBuilding::Move);
  building.BuildMoveEnd.Add(this, &BaseUIBuilding::MoveEnd);
  building.BuildDel.Add(this, &BaseUIBuilding::DelBuilding);
  building.ResetPos.Add(this, &BaseUIBuilding::ResetPos);
  building.MovingPosSet.Add(this, &BaseUIBuilding::MovingPosSet);
  building.BuildMoveByServer.Add(this, &BaseUIBuilding::UpdatePos);
  building.BuildUpdateByServer.Add(this, &BaseUIBuilding::UpdateBuildingByServer);
  building.DataUpdate.Add(this, &BaseUIBuilding::Refresh);
  object->SetParent(buildingParent);
  Refresh();
}

// Visibility is worked out again after ShowTip because ShowTip returns early when the right tip is
// already up, while the state it depends on may have changed.
void BaseUIBuilding::Refresh() {
  ShowOwnModel();
  RefreshState(baseData->state);
  ShowUpLevel();
  ShowTip();
  TipVisableChange({});
}

void BaseUIBuilding::OnEnable() {
  Listen(MsgDef::MSG_ROAD_UPDATEPOS, &BaseUIBuilding::RoadUpdatePos);
  Listen(MsgDef::ROLEGUIDCHANGE, &BaseUIBuilding::ROLEGUIDUpdate);
}

void BaseUIBuilding::OnStart() {
  Listen(MsgDef::MSG_CITYTIME_CHANGE, &BaseUIBuilding::OnCityTimeChange);
  Listen(MsgDef::MSG_MY_CASTLE_SKIN_UPDATE, &BaseUIBuilding::ChangeCastleSkin);
  Listen(MsgDef::MSG_TIP_VISIBLE_CHANGE, &BaseUIBuilding::TipVisableChange);
  Listen(BuildingFunctionPanel::kMoved, &BaseUIBuilding::TipVisableChange);
}

void BaseUIBuilding::OnDisable() {
  Unlisten(MsgDef::MSG_ROAD_UPDATEPOS, &BaseUIBuilding::RoadUpdatePos);
  Unlisten(MsgDef::ROLEGUIDCHANGE, &BaseUIBuilding::ROLEGUIDUpdate);
}

// The tip goes back to the pool before the object is destroyed, and so do the two pooled effects,
// which would otherwise be lost if they hang under it. The map forgets the id only while it still
// leads to this view, so a newer view under the same id stays known. DestroyNow comes last because
// nothing here may be used after it.
void BaseUIBuilding::DelBuilding() {
  RemoveTipUI();
  HomeMap* map = HomeMap::instance;
  if (map && isSelected) map->HideFloor();
  if (map && baseData && map->GetBuildingByID(baseData->id) == this) map->Forget(baseData->id);
  object->DestroyNow();
}

// ---- selecting

void BaseUIBuilding::Click() {
  HomeMap* map = HomeMap::instance;
  if (map) map->curBuilding = baseData;
  // MoveEnd can leave a building hanging with Moving set. A tap then sends it home if its place
  // still has no room; one that is being placed for the first time has no home and stays.
  if (baseData->Moving && !IsPlacing() && !HasRoomAt(CellBelow(object->LocalPosition()))) ResetPos();
}

void BaseUIBuilding::Select(bool isSel) {
  isSelected = isSel;
  HomeMap* map = HomeMap::instance;
  if (!map) return;
  if (!isSel) return UIManager::instance().CloseUI(UIConst::buildingFunctionPanel);
  // While it is being placed, selecting only colours the ground by whether it fits, and the ring
  // stays closed.
  if (IsPlacing()) {
    Mark(HasRoomAt(CellBelow(object->LocalPosition())));
    return UIManager::instance().CloseUI(UIConst::buildingFunctionPanel);
  }
  map->ShowBuildSel(baseData->CanShowSel() ? HomeMap::ShowArrow : HomeMap::None, SizeOf(*baseData),
                    object->LocalPosition());
  // The hop is for a building that wasn't the map's current one; after Click it already is.
  if (map->curBuilding != baseData) Bounce();
  // The order matters: a harvest ends the tap before the queue is looked at, and either of them
  // keeps the ring closed.
  if (!CollectResource() && !ServeQueue()) ShowFuntionBtns();
}

void BaseUIBuilding::Bounce() {
  constexpr float kTime = 0.1f;
  if (!Model()) return;
  Sequence()
      .Append(Tween::MoveLocalAxis(Model(), Tween::Y, kLift, kTime))
      .Append(Tween::MoveLocalAxis(Model(), Tween::Y, 0, kTime))
      .Play();
}

// Returns true only when there was something to collect, which uses up the tap.
bool BaseUIBuilding::CollectResource() {
  auto* producer = dynamic_cast<ResourceBuilding*>(baseData.Get());
  if (!producer || !producer->HasHarvest()) return false;
  producer->Rest();
  UserResource::instance().GetResType(producer->ResType());
  return true;
}

// A tap finishes, or asks for help with, what is being done here.
bool BaseUIBuilding::ServeQueue() {
  UserQueue& queues = UserQueue::instance();
  UserQueueMsg* queue = queues.GetUserQueueMsgByBaseBuilding(baseData);
  if (!queue) return false;
  // Taken out of the queue entry now, for the requests below. These may capture by reference
  // because they run before this function returns.
  const int id = queue->qid, type = queue->type;
  const bool isOver = queue->GetState() == UserQueueMsg::QueueState::END;
  std::function<void()> request;
  if (type == UserQueue::BUILDING || type == UserQueue::SCIENCE) {
    if (queue->GetState() == UserQueueMsg::QueueState::DIE) return false;
    // Finishing for free goes before asking for help, and help is asked for only in an alliance
    // and while helpFlag is 0. If neither applies, request stays empty and the tap opens the ring.
    if (queue->IsShowFreeBtn()) {
      request = [&] { queues.FreeRequest(id); };
    } else if (PlayerInfo::HasAlliance() && queue->helpFlag == 0) {
      request = [&] { queues.AllianceHelpRequest(id); };
    }
  } else if (type >= UserQueue::MOB_TRAINING && type <= UserQueue::RIFLEMAN_TRAINING && isOver) {
    // The tip is looked up when the request runs; without one nothing is sent, but the tap still
    // counts as used.
    request = [this] {
      if (BuildingTips* tip = tipUI()) tip->GetResourceOrArmy();
    };
  } else if (type == UserQueue::HOSPITAL && isOver) {
    request = [] { UserResource::instance().GetHealArmyRequest(); };
  } else if (type == UserQueue::EQUIP && isOver) {
    request = [] { UserEquipment::instance().Equip_Get(); };
  }
  if (!request) return false;
  constexpr double kBetween = 2;
  // A tap that comes too early is swallowed rather than passed on, so the ring doesn't open by
  // surprise. After a request at 10 the limit is 12: a tap at 11.5 does nothing, one at 12 sends
  // again.
  if (Time::Now() < clickSendMsgTime) return true;
  clickSendMsgTime = Time::Now() + kBetween;
  request();
  return true;
}

void BaseUIBuilding::ShowFuntionBtns() {
  UIManager::instance().OpenUI(UIConst::buildingFunctionPanel, {object, baseData.Get()});
}

// ---- moving

Cell BaseUIBuilding::CellBelow(Vector3 middle) const {
  // Goes from the middle to the lowest corner and rounds down. A building of 3 by 3 with its
  // middle at 11.9 and 7.5 has its corner at 10.4 and 6, which gives cell 10, 6. Floor is needed
  // because a plain cast would turn -0.3 into 0 instead of -1.
  const Vector2 size = SizeOf(*baseData);
  return {static_cast<int>(std::floor(middle.x - size.x * 0.5f)),
          static_cast<int>(std::floor(middle.z - size.y * 0.5f))};
}

// A building without a row fits nowhere, so callers may rely on the row once this has said yes.
bool BaseUIBuilding::HasRoomAt(Cell cell) const {
  auto* row = baseData->BuildData();
  return row && CityManager::instance().CanPutDown(cell.x, cell.y, row->GridX, row->GridY, baseData->id);
}

void BaseUIBuilding::Mark(bool hasRoom) {
  HomeMap* map = HomeMap::instance;
  if (map)
    map->ShowBuildSel(hasRoom ? HomeMap::ShowGreen : HomeMap::ShowRed, SizeOf(*baseData),
                      object->LocalPosition());
}

void BaseUIBuilding::ShowMovingSeq() {
  constexpr float kTime = 0.6f;
  // Dragging may begin again while the building is still up, as during placing; the flag keeps a
  // second tween from starting.
  if (isLifted || !Model()) return;
  isLifted = true;
  SetRaised(true);
  moveingSeq = Tween::MoveLocalAxis(Model(), Tween::Y, kLift, kTime).Play();
}

void BaseUIBuilding::HideMovingSeq() {
  // The tween has to stop first, or it would go on lifting the model after it was put down.
  moveingSeq.Kill();
  isLifted = false;
  SetRaised(false);
  if (Model()) Model()->SetLocalPosition({});
}

void BaseUIBuilding::MoveStart(Vector3 targetPoint) {
  // Kept for the whole drag, so that the building doesn't jump with its middle to the finger.
  moveChaJu = object->LocalPosition() - targetPoint;
  baseData->Select(false);
  HomeMap* map = HomeMap::instance;
  // While a line of buildings is being laid, a single one isn't lifted or marked.
  if (!map || !map->LineBuilding.empty()) return;
  ShowMovingSeq();
  Mark(true);
}

void BaseUIBuilding::Move(Vector3 targetPoint) {
  constexpr float kAboveGround = 0.02f;
  // Snaps to whole cells. For a building 2 wide, a finger at 10.3 with an offset of 1 gives a
  // middle of 11.3 and cell 10, so the middle is drawn at 11 until the finger reaches the next
  // cell.
  const Cell cell = CellBelow(targetPoint + moveChaJu);
  const Vector2 size = SizeOf(*baseData);
  baseData->MovingStartPos = cell;
  baseData->pos_Moving = MapUtil::GetPointId(cell);
  // A building that isn't placed yet has no old cell to keep, so its real position follows the
  // drag. For others pos stays, and ResetPos can return to it.
  if (IsPlacing()) baseData->pos = baseData->pos_Moving;
  object->SetLocalPosition(
      {static_cast<float>(cell.x) + size.x * 0.5f, kAboveGround, static_cast<float>(cell.y) + size.y * 0.5f});
  Mark(HasRoomAt(cell));
}

void BaseUIBuilding::MoveEnd(bool reBack) {
  const Cell cell = CellBelow(object->LocalPosition());
  const int pos = MapUtil::GetPointId(cell);
  // Dropped where it was: nothing is sent to the server. A building being placed is excluded,
  // since Move has already made its pos equal to this cell.
  if (pos == baseData->pos && !IsPlacing()) {
    ResetPos();
    baseData->Select(true);
  } else if (HasRoomAt(cell)) {
    baseData->Select(true);
    // A new building only notes its cell and stays lifted; no move request is sent for it.
    if (IsPlacing()) {
      baseData->pos = pos;
      return;
    }
    HideMovingSeq();
    // The row can't be null here, because HasRoomAt has found one.
    auto* row = baseData->BuildData();
    HomeMap* map = HomeMap::instance;
    if (map) map->PlayLandingEffect(object->Position(), row->GridX, row->GridY);
    // pos isn't changed here. The building stands on the new cell while the record keeps the old
    // one until the server's answer is taken over.
    CityManager::instance().BuildingMoveRequest(baseData->id, pos);
  } else if (reBack) {
    ResetPos();
    baseData->Select(true);
  } else {
    // No room and no order to go back: it stays where it was dropped, and Click decides later.
    baseData->Moving = true;
  }
}

// Also the way back for a building being placed, which stays lifted. pos_Moving is set back so
// that no trace of the drag remains in the record.
void BaseUIBuilding::ResetPos() {
  if (!IsPlacing()) HideMovingSeq();
  if (HomeMap::instance) HomeMap::instance->HideFloor();
  CityManager::instance().PutDownBuilding(*baseData);
  baseData->pos_Moving = baseData->pos;
  Glide();
}

void BaseUIBuilding::Glide() {
  Tween::MoveLocal(object, baseData->GetPos(), kGlide).Play();
}

void BaseUIBuilding::MovingPosSet() {
  object->SetLocalPosition(baseData->GetMovingPos());
}

void BaseUIBuilding::UpdatePos() {
  object->SetLocalPosition(baseData->GetPos());
  // Tells the road views to redraw themselves, as a road has moved.
  if (baseData->IsRoad()) Dispatcher::Send(MsgDef::MSG_ROAD_UPDATEPOS);
}

// ---- what the server did

// The building still is what it was; Refresh follows once it has taken over the record.
void BaseUIBuilding::UpdateBuildingByServer(const UserBuildingMsg& msg) {
  if (msg.op == OP::BUILD_COMPLETE || msg.op == OP::UPGRADE_COMPLETE) {
    auto* row = baseData->BuildData();
    if (msg.op == OP::BUILD_COMPLETE) {
      UIManager::Tell("buildingBuild_1");
    } else if (row && row->Level > 1) {
      UIManager::Tell("buildingUpgrade_11");
    }
    ShowUpdateSuccess();
    AudioManager::instance().PlayEffect(AudioManager::building_finished);
  }
  // An answer may arrive while the building is still in the air, so it is set down before it
  // glides to its recorded place. One that is being placed stays up.
  if (isLifted && !IsPlacing()) HideMovingSeq();
  Glide();
  // Both kinds of removal are tried; each shows its effect only if its parameter lists the
  // building's type.
  if (msg.op != OP::DESTROY_COMPLETE) return;
  ShowRemoval("DelBuildingTrees", EffectManage::effect_build_tree_del);
  ShowRemoval("DelBuildingStons", EffectManage::effect_build_rock_del);
}

void BaseUIBuilding::ShowUpdateSuccess() {
  SceneObject* effect = EffectManage::GetItem_worldPos(EffectManage::effect_build_ed, object->Position());
  auto* row = baseData->BuildData();
  if (effect && row) FitEffect(*effect, row->GridX, row->GridY, 0.25f);
}

void BaseUIBuilding::ShowRemoval(const char* parameter, const char* key) {
  auto* row = baseData->BuildData();
  const std::string_view types = Parameters::Text(parameter);
  if (!row || types.find(std::to_string(row->BuildingType)) == std::string_view::npos) return;
  SceneObject* effect = EffectManage::GetItem_worldPos(key, object->Position());
  if (effect) FitEffect(*effect, row->GridX, row->GridY, 0.5f);
}

void BaseUIBuilding::RoadUpdatePos(const Message&) {
  if (baseData && baseData->IsRoad()) ShowOwnModel();
}

void BaseUIBuilding::ChangeCastleSkin(const Message& message) {
  if (!baseData || !baseData->IsType(BuildingType::CASTLE)) return;
  castleSkinID = MsgDef::MSG_MY_CASTLE_SKIN_UPDATE.In(message);
  ShowOwnModel();
}

// The lights of the city go out one after another.
void BaseUIBuilding::OnCityTimeChange(const Message&) {
  StartRoutine(IeShowLight());
}

Routine BaseUIBuilding::IeShowLight() {
  constexpr float waitsecond = 5.6f;
  co_await Seconds(waitsecond);
  // The number of frames is drawn for each building, so that views which heard the same message
  // don't all change in one frame.
  for (int frames = Random::Shared().Int(2, 100); frames > 0; --frames) co_await NextFrame();
  ShowLight();
}

// ---- effects and tips

// Effects are made flat; this turns them up towards the viewer.
void BaseUIBuilding::FitEffect(SceneObject& effect, int gridX, int gridY, float share) {
  const float x = static_cast<float>(gridX) * share, y = static_cast<float>(gridY) * share;
  effect.SetLocalEuler({-45, -135, 0});
  effect.SetLocalScale({x, y, y});
}

// Null when the building has no row or the pool gives nothing. The effect hangs under the
// building, so the caller has to keep it and give it back under the same key, as RemoveTipUI does
// for its two.
SceneObject* BaseUIBuilding::AddEffect(const std::string& key, float share) {
  auto* row = baseData ? baseData->BuildData() : nullptr;
  SceneObject* effect = row ? EffectManage::GetItem(key) : nullptr;
  if (!effect) return nullptr;
  effect->SetParent(object);
  effect->SetLocalPosition({});
  FitEffect(*effect, row->GridX, row->GridY, share);
  return effect;
}

void BaseUIBuilding::ShowTip() {
  const std::string wanted = baseData && !IsPlacing() ? TipFor(*baseData) : "";
  // Nothing to do if the layout is the same and the tip is still ours. The second test matters
  // because the pool may have given the tip to another building.
  if (wanted == tipKey && (wanted.empty() || tipUI())) return;
  RemoveTipUI();
  // Set after RemoveTipUI, which clears it, and before the request, because the callback compares
  // against it.
  tipKey = wanted;
  if (wanted.empty()) return;
  BaseItem_3D::GetItem<BuildingTips>(
      wanted,
      [view = Ref<BaseUIBuilding>(this), wanted](BuildingTips* item) {
        // The view may be gone or want another tip by the time this one arrives; then it goes
        // straight back to the pool.
        if (!view || view->tipKey != wanted) return item->InPool();
        view->tip = item;
        item->Init(view->object, view->baseData.Get());
        // Earlier visibility checks had no tip to act on, so the new one is checked at once.
        view->TipVisableChange({});
      },
      false);
}

void BaseUIBuilding::ROLEGUIDUpdate(const Message& message) {
  FollowGuide();
  TipVisableChange(message);
}

// Nothing floats over what lies under fog, except the gate, nor where the tutorial wants it quiet. Beneath
// its own ring a building shows only the work that goes on there.
void BaseUIBuilding::TipVisableChange(const Message&) {
  if (!baseData) return;
  const Cell start = baseData->StartPos();
  HomeMap* map = HomeMap::instance;
  const bool isCovered = !baseData->IsType(BuildingType::GATE) && map && map->IsInBlack(start.x, start.y);
  SetInFog(isCovered);
  const auto* row = baseData->BuildData();
  const auto* step = NoviceGuid::MainStep();
  // Work in progress keeps the tip visible when the ring is over this building, but not when
  // IsBeside holds.
  const bool isIdle = !UserQueue::instance().GetUserQueueMsgByBaseBuilding(baseData);
  const bool isQuiet = (step && step->productingVisible == 0) || BuildingFunctionPanel::IsBeside(baseData) ||
                       (isIdle && BuildingFunctionPanel::IsOver(baseData)) ||
                       (row && (NoviceGuid::Names(&NoviceGuid::Step::popUnvisible, row->BuildingType) ||
                                NoviceGuid::Names(&NoviceGuid::Step::whoisfeixu, row->BuildingType)));
  if (BuildingTips* tip = tipUI()) tip->SetActive(!isCovered && !isQuiet);
}

// The tip inside the condition is a local one, given back only if it is still ours; the field is
// cleared after it in any case. With the key empty, a tip that is still on its way is refused when
// it arrives.
void BaseUIBuilding::RemoveTipUI() {
  if (BuildingTips* tip = tipUI()) tip->InPool();
  tip = nullptr;
  tipKey.clear();
  if (zZEffect) EffectManage::InPool(zZEffect, EffectManage::effect_build_idle);
  if (yieldEffect) EffectManage::InPool(yieldEffect, EffectManage::effect_building_farm);
  zZEffect = yieldEffect = nullptr;
}
