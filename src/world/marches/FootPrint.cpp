/*
 * Draws a march as a line and walks its troops along it by the server's clock until they vanish or
 * fight. Show works out the ends and direction first, since the army, the colour and the motion
 * read them. A tween then carries `troop`, and OnFrame replaces it when the clock jumps or the end
 * time changes. `isInited` decides where a new tween begins: at the place the record yields, or,
 * once set, where the troops stand. `isAttacking` holds OnFrame back from PlayAttack until the
 * fight has been stopped.
 */
#include "world/marches/FootPrint.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/settings/GameSetting.h"
#include "core/time/TimeUtils.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapTerrain.h"
#include "world/armies/WorldMapMarchArmyBase.h"
#include "world/armies/WorldMapMarchHero.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(FootPrint)

namespace {

using Point = pb::WorldPointMsg;
using Resp = pb::WorldMarchResp;

constexpr float kAttackOffset = 1.5f;  // tiles between the attackers and the middle of their target
constexpr float kLate = 1.5f;          // seconds after the server's, so that its answer is there on arrival

constexpr Color kMarket{1, 0.92156863f, 0.015686275f}, kFriend{0, 1, 0}, kFoe{1, 0, 0}, kFoeDalton{0, 0, 1};

bool IsOneOf(int type, std::initializer_list<int> types) {
  return std::ranges::count(types, type) > 0;
}

bool IsBeast(int pointType) {
  return IsOneOf(pointType, {Point::MONSTER, Point::ALLIANCE_BOSS, Point::ROOKIE_BOSS});
}

}  // namespace

void FootPrint::Show(std::shared_ptr<WorldMapMarchVO> res) {
  marchResp = std::move(res);
  start = marchResp->StartPixelPoint();
  end = marchResp->EndPixelPoint();
  distance = (end - start).Length();
  dir = (end - start).Normalized();
  const Resp& record = marchResp->Resp();
  // Without this the troops walk to the very end and the line hides on arrival.
  endsInFight = marchResp->IsAttacking() &&
                !(record.has_targetpointinfo() && record.targetpointinfo().pointtype() == Point::DARKNESS);
  DrawLine();
  // A march that returns carries other things than on its way out, and is timed from the turn.
  if (marchResp->MarchState() == Resp::RETURNING) isInited = false;
  // A march that is shown again in another state keeps its army, unless it returns.
  if (!isInited) LoadArmySkin();
  UpdatePrintColor();
  // Has to run before `isInited` is set, or a new march would start from wherever `troop` happens
  // to be.
  UpdatePositionAndDuration();
  StopSound();
  isInited = true;
}

// ---- the line

void FootPrint::DrawLine() {
  constexpr float kAboveGround = 0.015f;
  const Vector3 lift(0, kAboveGround, 0);
  footprint->texture = ScenePictures::Chevron();
  footprint->points = {start + lift, end + lift};
  footprint->SetActive(true);
}

void FootPrint::UpdatePrintColor() {
  const Resp& record = marchResp->Resp();
  // Stays at the default for a march that is neither friend nor foe, or whose owner belongs to
  // another map.
  Color color;
  if (record.type() == Resp::ALLIANCE_MARKETER) {
    color = kMarket;
  } else if (WorldServerList::IsMyMap(record.owner().k())) {
    // Green is asked first, so a march of one's own or of an ally never turns red, whatever its
    // target.
    if (IsSetGreen()) {
      color = kFriend;
    } else if (IsSetRed()) {
      color = GameSetting::instance().Dalton() ? kFoeDalton : kFoe;
    }
  }
  footprint->SetColor(color);
}

bool FootPrint::IsSetGreen() const {
  const Resp& record = marchResp->Resp();
  const int64_t me = PlayerInfo::Uid(), alliance = PlayerInfo::AllianceId();
  // The test against 0 matters: a player without an alliance would otherwise match every march
  // that has none either.
  return record.owneruid() == me ||
         (record.type() == Resp::ALLIANCE_REINFORCE && record.targetpointinfo().owner().uid() == me) ||
         (record.allianceid() != 0 && record.allianceid() == alliance);
}

bool FootPrint::IsSetRed() const {
  const Resp& record = marchResp->Resp();
  if (!record.has_targetpointinfo()) return false;
  const Point& target = record.targetpointinfo();
  const int64_t alliance = PlayerInfo::AllianceId();
  const bool isFoes =
      IsOneOf(record.type(), {Resp::SCOUT, Resp::BATTLE, Resp::ENCAMPMENT, Resp::ALLIANCE_RALLY_BATTLE,
                              Resp::RALLY_BOSS, Resp::RALLY_KING_WAR, Resp::RALLY_KING_WAR_JOINER});
  if (target.has_owner() && marchResp->MarchState() != Resp::RETURNING) {
    const bool isMine = target.owner().uid() == PlayerInfo::Uid();
    // Gathering counts as hostile only at the player's own point, not at an ally's.
    if (isMine && (isFoes || record.type() == Resp::GATHER_RESOURCE)) return true;
    if (isFoes && alliance > 0 && target.owner().aid() == alliance) return true;
  }
  // Covers targets known by their alliance rather than by an owner, and only while the march is on
  // its way out.
  return alliance > 0 && IsOneOf(record.type(), {Resp::ALLIANCE_BUILDING, Resp::SCOUT}) &&
         target.allianceid() == alliance && record.allianceid() != alliance &&
         marchResp->MarchState() == Resp::MARCHING;
}

// ---- the army

void FootPrint::LoadArmySkin() {
  marchArmy = WorldMapMarch::instance().GetMarchArmy(marchResp->HasSkin() ? marchResp->SkinId() : -1, troop);
  DrawArmys();
}

void FootPrint::DrawArmys() {
  // setWalkingAnimation comes here as well, perhaps with no army at hand.
  if (!marchArmy) return;
  marchArmy->Init(this);
  marchArmy->SetData(marchResp, dir);
  marchArmy->SpeedChange(speed);
  hero->Show(marchResp->Heroes(), marchArmy, true);
  // On the way out the army shows it, once its column has left the start.
  if (marchResp->MarchState() != Resp::RETURNING) hero->object->SetLocalScale({});
}

void FootPrint::ReleaseArmy() {
  // Comes before the army is given back, because StopSound reaches it through `marchArmy`.
  // Clearing that afterwards keeps this line from steering an army that is in the pool again.
  StopSound();
  WorldMapMarch::GiveBack(marchArmy);
  marchArmy = nullptr;
}

void FootPrint::StopSound() {
  if (marchArmy) marchArmy->StopAudio();
}

void FootPrint::OnEnable() {
  Listen(MsgDef::MSG_OPEN_ARMY_PANEL, &FootPrint::OnArmyPanelOpened);
  Listen(MsgDef::MSG_CLOSE_ARMY_PANEL, &FootPrint::OnArmyPanelClosed);
  // Before the first Show there is no march to read from.
  if (!isInited) return;
  // It was hidden, as a way back is until the fight has been seen. The march went on meanwhile.
  isInited = false;
  UpdatePositionAndDuration();
  isInited = true;
}

void FootPrint::OnDisable() {
  Unlisten(MsgDef::MSG_OPEN_ARMY_PANEL, &FootPrint::OnArmyPanelOpened);
  Unlisten(MsgDef::MSG_CLOSE_ARMY_PANEL, &FootPrint::OnArmyPanelClosed);
  // A tween left running would move hidden troops and could start their arrival. OnEnable makes a
  // new one.
  footTween.Kill();
  StopSound();
}

void FootPrint::OnArmyPanelOpened(const Message& message) {
  if (marchResp && MsgDef::MSG_OPEN_ARMY_PANEL.In(message) == marchResp->MarchId()) hero->Hide();
}
void FootPrint::OnArmyPanelClosed(const Message& message) {
  if (!marchResp || MsgDef::MSG_CLOSE_ARMY_PANEL.In(message) != marchResp->MarchId()) return;
  hero->Show(marchResp->Heroes(), marchArmy, false);
}

// ---- motion

Vector3 FootPrint::Goal() const {
  // At a distance of 10 they stop after 8.5 tiles; at 1 the result is held at 0 and they stay at
  // the start.
  return endsInFight ? start + dir * std::max(distance - kAttackOffset, 0.0f) : end;
}

std::vector<Vector3> FootPrint::GetBlackLand() const {
  const Vector2Int offset = marchResp->WorldPosOffset();
  std::vector<Vector3> crossings;
  for (const pb::MarchTimePoint& point : marchResp->Resp().intersectpoints()) {
    crossings.push_back({static_cast<float>(point.x()) + static_cast<float>(offset.x), 0,
                         static_cast<float>(point.y()) + static_cast<float>(offset.y)});
  }
  return crossings;
}

void FootPrint::UpdatePositionAndDuration() {
  const Resp& record = marchResp->Resp();
  const int now = TimeUtils::ServerTime();
  endTime = record.endtime();
  int startTime = now;
  // Skipped when only the end time has changed, so that the troops go on from where they are
  // instead of jumping.
  if (!isInited) {
    // From the leg's start, or from where it was sped up or called back.
    const pb::MarchSpeedUp& change = record.speeduppointmsg();
    const Vector2Int offset = marchResp->WorldPosOffset();
    // A time or coordinate of zero means that no such change was recorded.
    const bool isChanged = change.time() >= 1 && change.x() > 0 && change.y() > 0;
    startTime = isChanged ? change.time() : record.starttime();
    const Vector3 from = isChanged ? Vector3(change.x() + static_cast<float>(offset.x), 0,
                                             change.y() + static_cast<float>(offset.y))
                                   : start;
    // The share of the way covered by now, with the time on black land taken into account.
    const float part = MarchTiming::Of(startTime, endTime, from, end, GetBlackLand()).PartAt(startTime, now);
    troop->SetLocalPosition(Lerp(from, end, part));
  }
  const auto planned = static_cast<float>(record.starttime() + record.totaltime() - startTime);
  // Compares the time first planned for the rest with the time it now takes. Start 1000, total
  // 100, sped up at 1040 to end at 1070: 60 planned against 30 gives speed 2. A leg without length
  // counts as 1.
  speed = endTime > startTime ? std::clamp(planned / static_cast<float>(endTime - startTime), 1.0f, 3.0f) : 1;
  footprint->textureScroll = 0.5f * speed;
  if (marchArmy) marchArmy->SpeedChange(speed);
  TweenPosition(now);
}

void FootPrint::TweenPosition(int now) {
  // Two tweens must not pull at the same troops. The start is read after the caller has placed
  // them.
  footTween.Kill();
  const Vector3 from = CurrentPos();
  const MarchTiming timing = MarchTiming::Of(now, endTime, from, end, GetBlackLand());
  auto walk = [this](Vector3 to, int seconds) {
    return Tween::MoveLocal(troop, to, static_cast<float>(seconds)).With(Ease::Linear);
  };
  // The tween holds a Ref, so an arrival after the line is gone does nothing.
  auto arrive = [self = Ref<FootPrint>(this)] {
    if (self) self->OnComplete();
  };
  if (!timing.HasBlackLand()) {
    // With 10 seconds left they take 11.5; when the end has already passed, they still take one
    // second.
    const float left = std::max(static_cast<float>(endTime - now) + kLate, 1.0f);
    footTween = Tween::MoveLocal(troop, Goal(), left).With(Ease::Linear).Unscaled().OnComplete(arrive).Play();
    return;
  }
  // Three legs, as black land has a pace of its own. Now 100, in 110, out 130, end 150: they walk
  // 10, 20 and 20 seconds. A leg without time is left out, and an exit after the end is cut to it.
  const int in = timing.blackLandStartTime, out = std::min(timing.blackLandEndTime, endTime);
  Sequence way;
  if (now < in) way = std::move(way).Append(walk(Lerp(from, end, timing.PartAt(now, in)), in - now));
  if (in < out) way = std::move(way).Append(walk(Lerp(from, end, timing.PartAt(now, out)), out - in));
  // A way that ends on black land is over when its time is.
  if (out < endTime) way = std::move(way).Append(walk(Goal(), endTime - out)).OnComplete(arrive);
  footTween = std::move(way).Unscaled().Play();
}

// While the app was away no frame ran, and on a slow device frames stand for less time than they take, but
// the march went on. The server can also set its clock back.
bool FootPrint::HasLostTheClock() {
  constexpr double kMost = 2;  // seconds, by which two readings can differ without a reason
  const double ahead = TimeUtils::ServerTime() - Time::UnscaledNow();
  const bool isFirst = clockAhead == 0;
  // The stored reading is kept here, so small drifts add up until they reach two seconds. If the
  // server's lead grows from 990 to 1019 while the app is away, the clock is lost.
  if (!isFirst && std::abs(ahead - clockAhead) < kMost) return false;
  // The first reading has nothing to be compared with, so it is stored without an alarm.
  clockAhead = ahead;
  return !isFirst;
}

void FootPrint::OnFrame() {
  // Asked before the early return, so that the reading stays current during a fight too.
  const bool isLost = HasLostTheClock();
  if (!isInited || isAttacking) return;
  UpdatePrintColor();
  if (isLost) isInited = false;                                                // its place is worked out anew
  if (isLost || marchResp->EndTime() != endTime) UpdatePositionAndDuration();  // or it was sped up
  isInited = true;
  if (followCamera) Follow();
  // Off the screen the army is spared this work.
  if (marchArmy && InScreenRect(troop->Position())) marchArmy->ShowArmies(hero);
}

void FootPrint::Follow() const {
  if (WorldMapCamera::Instance) WorldMapCamera::Instance->Accompany(CurrentPos());
}

bool FootPrint::InScreenRect(Vector3 worldPos) const {
  if (!WorldMapCamera::Instance) return false;
  constexpr float kReach = 1.2f;
  const Camera& camera = *WorldMapCamera::Instance->worldCamera;
  const Vector3 pixel = camera.WorldToScreen(worldPos);
  const Vector2 screen = camera.PixelSize();
  return std::abs(pixel.x) < kReach * screen.x && std::abs(pixel.y) < kReach * screen.y;
}

// ---- arrival

void FootPrint::OnComplete() {
  // Without a fight the whole line disappears on arrival.
  if (!endsInFight) return SetActive(false);
  if (IsFightSeen()) PlayAttack();
  if (followCamera) Follow();
}

// Nobody fights where the monster has gone already, nor at a shielded city or an empty fort.
bool FootPrint::IsFightSeen() const {
  const Point& target = marchResp->Resp().targetpointinfo();
  const Vector2Int tile = marchResp->TargetTile();
  if (WorldMapTerrain::Instance) {
    const GridClickInfo there = WorldMapTerrain::Instance->GetGridInfo(tile.x, tile.y);
    const bool isFigure = there.pointMsg && (IsBeast(there.pointMsg->pointtype()) ||
                                             there.pointMsg->pointtype() == Point::NPC_VISIT);
    // What the map shows now outweighs the march's own record of its target.
    if (isFigure && there.showInfo) return true;
  }
  if (IsBeast(target.pointtype()) || WorldMapTerrain::IsCityAndHavePieceShield(tile.x, tile.y)) return false;
  // A tower is fought over only when a march is recorded in it; other targets that get this far
  // are.
  return target.pointtype() != Point::ALLIANCE_TOWER || target.marchid() >= 1;
}

void FootPrint::PlayAttack() {
  // Arrival and outside callers may both ask for the fight; the second call changes nothing.
  if (!IsNeedAttacking() || isAttacking) return;
  isAttacking = true;
  // Ends the walk, whose arrival would otherwise still come during the fight.
  footTween.Kill();
  footprint->SetActive(false);
  Log::Warning("ShowAttack:::");
  // When the server was faster than the troops, they run the rest. Their places in the fight are counted from
  // where they will stand.
  constexpr float kRun = 0.3f;
  const Vector3 place = CurrentPos();
  // Attack has to find the troops at the goal; then they are put back and run there in 0.3
  // seconds. This tween has no arrival, so OnComplete isn't called again.
  if (endsInFight) troop->SetLocalPosition(Goal());
  if (marchArmy) marchArmy->Attack();
  troop->SetLocalPosition(place);
  if (endsInFight) footTween = Tween::MoveLocal(troop, Goal(), kRun).Unscaled().Play();
}

// `callback` must not be empty, as it is called unchecked. It runs after `isAttacking` is cleared,
// so it may show the march anew, and it is dropped if the line is gone by then.
void FootPrint::StopAttack(std::function<void()> callback) {
  Log::Warning("StopAttack::");
  auto done = [self = Ref<FootPrint>(this), callback = std::move(callback)] {
    if (!self) return;
    self->StopSound();
    self->isAttacking = false;
    callback();
  };
  // The army receives `done` to end the fight in its own time; without an army it runs at once.
  marchArmy ? marchArmy->StopAttack(std::move(done)) : done();
}
