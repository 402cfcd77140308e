/*
 * Keeps the tutorial's course: the current step, the queue of those still to come in its mother
 * group, and a bit mask of the groups entered so far. Play and OnLogin fill the queue, Take moves
 * its front into CurNoviceGuid, and Run opens the panel if the step belongs to the present scene.
 * GetNext goes on, and loads the next mother group when the queue is empty. The server is told
 * mother group and mask, and OnLogin rebuilds the queue from them; guides recorded as seen are
 * kept apart, in two sets.
 */
#include "features/tutorial/NoviceGuid.h"

#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/tables/Cells.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"
#include "net/NetworkService.h"
#include "net/Packet.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "startup/SceneLoader.h"
#include "ui/UIManager.h"
#include "world/Travel.h"

REGISTER_COMPONENT(NoviceGuid)
SCRIPT_CLASS(NoviceGuid, instance, IsRunning)

namespace {

enum Scene : int { Anywhere = 0, City = 1, World = 2, Girl = 3 };

const char* SceneOf(const NoviceGuid::Step& step) {
  return step.SceneType == World  ? SceneLoader::WorldMapSceneName
         : step.SceneType == Girl ? SceneLoader::GirlSceneName
                                  : SceneLoader::CitySceneName;
}

bool IsHere(const NoviceGuid::Step& step) {
  const std::string& scene = SceneLoader::instance().CurSceneName;
  // A step for Anywhere fits each scene but the login.
  return step.SceneType == Anywhere ? scene != SceneLoader::LoginSceneName : scene == SceneOf(step);
}

void KeepRecords(std::set<int>& records, const pb::UserItemList& told) {
  for (const pb::ItemSpecMsg& guide : told.itemlist()) records.insert(guide.itemid());
}

}  // namespace

void NoviceGuid::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &NoviceGuid::OnLogin);
  Listen(Packet(ProtoDef::GUID_GETRECORD_ROLE), &NoviceGuid::OnRoleRecords);
  Listen(Packet(ProtoDef::GUID_GETRECORD_ACCOUNT), &NoviceGuid::OnAccountRecords);
  SceneLoader::needsTutorial.Add(this, &NoviceGuid::AskForRecords);
}

void NoviceGuid::ClearData() {
  TmpNovices.clear();
  CurNoviceGuid.reset();
  CurGuidMotherGroup = CurGuidGroupMask = 0;
  // Makes the next Take see its step's group as newly entered.
  CurGuidGroup = -1;
  CanSkipGuid = false;
}

const NoviceGuid::Step* NoviceGuid::MainStep() {
  const Step* step = Current();
  // guidType and GuidType are two different fields: this one marks the main guide with 0, the
  // other chooses the GuideKind.
  return step && step->guidType == 0 ? step : nullptr;
}

bool NoviceGuid::IsCanShowGuidPanel() {
  const Step* step = Current();
  return !IsRunning() || (step && step->GuidType == HintsMayShow);
}

// The column is passed as a member pointer, so one check serves several lists of building types.
bool NoviceGuid::Names(std::string_view Step::*list, int buildingType) {
  const Step* step = Current();
  return step && !(step->*list).empty() && std::ranges::count(NumberList(step->*list), buildingType) > 0;
}

// ---- from step to step

// A step without a group is never shown.
std::deque<NoviceGuid::Step> NoviceGuid::StepsOf(int motherGroup, int mask) const {
  std::deque<Step> steps;
  for (const Step& row : ConfigLoader::Get<ConfNoviceGuid>().dict) {
    // Groups are bits. With mask 3 the rows of groups 1 and 2 are left out and those of group 4
    // stay.
    if (row.MotherGroup == motherGroup && (row.Group & ~mask) != 0) steps.push_back(row);
  }
  if (steps.empty() || !steps.back().sideNovice) return steps;
  // A guide on the side leaves the screen as it is, and leads back to the one that it interrupts.
  if (steps.back().Next == 0) steps.back().Next = CurGuidMotherGroup;
  for (Step& step : steps) {
    // CurNoviceGuid is still the interrupted step here, as callers take the first new step only
    // afterwards.
    if (!step.sideNovice || !CurNoviceGuid) continue;
    step.popUnvisible = CurNoviceGuid->popUnvisible;
    step.gradeVisible = CurNoviceGuid->gradeVisible;
    step.mainVisible = CurNoviceGuid->mainVisible;
    step.eventVisible = CurNoviceGuid->eventVisible;
    step.chatVisible = CurNoviceGuid->chatVisible;
    step.productingVisible = CurNoviceGuid->productingVisible;
    step.frogVisible = CurNoviceGuid->frogVisible;
    step.fucVisible = CurNoviceGuid->fucVisible;
    step.whoisfeixu = CurNoviceGuid->whoisfeixu;
  }
  return steps;
}

void NoviceGuid::Play(int motherGroup) {
  // Comes before the members change, because StepsOf reads the old mother group and step for a
  // guide on the side. An unknown group leaves a running guide as it was.
  std::deque<Step> steps = StepsOf(motherGroup, 0);
  if (steps.empty()) return Log::Error("播放motherGroup失败：", motherGroup);
  TmpNovices = std::move(steps);
  CurGuidMotherGroup = motherGroup;
  CurGuidGroupMask = 0;
  Take();
  Run();
}

// The queue must not be empty; callers check that first.
void NoviceGuid::Take() {
  CurNoviceGuid = TmpNovices.front();
  TmpNovices.pop_front();
  // The mask grows as a group is entered, not when it is finished.
  if (CurNoviceGuid->Group != CurGuidGroup) {
    CurGuidGroupMask |= CurNoviceGuid->Group;
    CurGuidGroup = CurNoviceGuid->Group;
  }
  KeepForScene();
}

void NoviceGuid::GoOn() {
  if (TmpNovices.empty()) return;
  Take();
  Run();
}

const NoviceGuid::Step* NoviceGuid::GetNext() {
  if (TmpNovices.empty()) {
    // Without a current step the tutorial begins at mother group 1; a Next of 0 ends it.
    const int next = CurNoviceGuid ? CurNoviceGuid->Next : 1;
    std::deque<Step> steps = next ? StepsOf(next, 0) : std::deque<Step>();
    CurGuidMotherGroup = steps.empty() ? 0 : next;
    // Cleared before SetGuidGroup, so the server gets the new mother group with an empty mask.
    if (!steps.empty()) CurGuidGroupMask = 0;
    SetGuidGroup(CurGuidMotherGroup);
    if (steps.empty()) return KeepForScene(), nullptr;
    TmpNovices = std::move(steps);
    CurGuidGroup = -1;
  }
  const int reached = CurGuidGroupMask;
  // With mask 1 and a next step of group 2, the server is told 1, and only then does Take make it
  // 3. A login in the midst of group 2 thus begins that group again. The step is made current
  // first because SetGuidGroup goes by its flags.
  if ((TmpNovices.front().Group & ~reached) != 0 && reached != 0) {
    CurNoviceGuid = TmpNovices.front();
    SetGuidGroup(CurGuidMotherGroup);  // what lies behind the player now
  }
  Take();
  return &*CurNoviceGuid;
}

void NoviceGuid::Run() {
  if (!CurNoviceGuid) return;
  // In a wrong scene the step stays current, and the callback from KeepForScene takes it up after
  // the next change of scene.
  if (!IsHere(*CurNoviceGuid)) return UIManager::instance().CloseUI(UIConst::noviceGuidPanel);
  if (HomeMap::instance) HomeMap::instance->SetBlackGridData(std::string(CurNoviceGuid->frogVisible));
  UIManager::instance().OpenUI(UIConst::noviceGuidPanel);
}

// A lost connection throws a group back to its begin, which may lie in another scene. It then goes on with
// its steps for this one, or leads the player home.
void NoviceGuid::GoOnHere() {
  if (const Step* step = MainStep(); step && !IsHere(*step)) {
    const int group = step->Group;
    // Stops at the first step that fits this scene or belongs to another group, so the search
    // never leaves the group. If a world step is followed by a city step of the same group and the
    // player is in the city, the city step is taken; if another group comes first, the player
    // travels home.
    auto next =
        std::ranges::find_if(TmpNovices, [&](const Step& one) { return one.Group != group || IsHere(one); });
    if (next == TmpNovices.end() || next->Group != group) {
      Run();
      return Travel::Home();
    }
    TmpNovices.erase(TmpNovices.begin(), next);
    Take();
  }
  Run();
}

void NoviceGuid::Finish() {
  CurNoviceGuid.reset();
  Dispatcher::Send(MsgDef::ROLEGUIDCHANGE);
}

// After each change of scene the step goes on there, if it is the step's.
void NoviceGuid::KeepForScene() {
  auto& next = SceneLoader::instance().sceneParam.noviceGuidGoTo;
  // An empty function takes away the callback of a guide that has ended.
  next = IsRunning() ? [] { NoviceGuid::instance().GoOnHere(); } : std::function<void()>();
}

// ---- what the server remembers

void NoviceGuid::SetGuidGroup(int groupId) {
  // A step with setGuidPorcess 1 is recorded as a seen guide instead. Other steps on the side send
  // nothing, so the main guide's progress on the server is not overwritten.
  if (CurNoviceGuid && CurNoviceGuid->setGuidPorcess == 1) return SetFunctionGuid(groupId);
  if (CurNoviceGuid && CurNoviceGuid->sideNovice) return;
  pb::MultiInt32Req request;
  request.add_params(groupId);
  request.add_params(CurGuidGroupMask);
  NetworkService::GameClientSend(ProtoDef::NOVICE_GUID_GROUP_SETTING, request);
}

void NoviceGuid::SetFunctionGuid(int groupID) {
  // 0 stands for no guide and is not recorded.
  if (groupID < 1) return;
  // Entered here at once, without waiting for an answer from the server.
  RoleFunctionGuidStep.insert(groupID);
  AccountFunctionGuidStep.insert(groupID);
  pb::ItemSpecMsg request;
  request.set_itemid(groupID);
  request.set_itemcount(1);
  NetworkService::GameClientSend(ProtoDef::GUID_FUNCTION_SETTING, request);
}

void NoviceGuid::AskForRecords() {
  for (auto [opcode, whose] :
       {std::pair(ProtoDef::GUID_GETRECORD_ROLE, 1), {ProtoDef::GUID_GETRECORD_ACCOUNT, 2}}) {
    NetworkService::GameClientSend(opcode, Plain::Int32(whose));
  }
}

void NoviceGuid::OnRoleRecords(const Message& message) {
  RoleFunctionGuidStep.clear();
  KeepRecords(RoleFunctionGuidStep, GameBase::Packet::Read<pb::UserItemList>(message));
}

void NoviceGuid::OnAccountRecords(const Message& message) {
  // Adds without clearing, so what SetFunctionGuid has entered stays.
  KeepRecords(AccountFunctionGuidStep, GameBase::Packet::Read<pb::UserItemList>(message));
}

// Also after a lost connection: the group on the screen then begins anew.
void NoviceGuid::OnLogin(const Message& message) {
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!login) return;
  ClearData();
  CanSkipGuid = login->accguideflag();
  RoleFunctionGuidStep.clear();
  KeepRecords(RoleFunctionGuidStep, login->functioninfo());
  CurGuidMotherGroup = login->guidestep();
  CurGuidGroupMask = login->guidestepmask();
  Log::Info("#Novices#", CurGuidMotherGroup, ",", CurGuidGroupMask);
  if (IsRunning()) {
    // Only groups outside the told mask come back; if none is left, GetNext looks further. Steps
    // marked canSkip are then passed over unseen.
    TmpNovices = StepsOf(CurGuidMotherGroup, CurGuidGroupMask);
    const Step* step = TmpNovices.empty() ? GetNext() : (Take(), Current());
    while (step && step->canSkip) step = GetNext();
    if (!step) {
      // Cleared first, because SetGuidGroup sends the mask along.
      CurGuidGroupMask = 0;
      SetGuidGroup(0);
      CurNoviceGuid.reset();
    }
  }
  KeepForScene();
  // On the login scene nothing is shown yet; the callback set just above does that after the scene
  // has changed.
  if (SceneLoader::instance().CurSceneName != SceneLoader::LoginSceneName) {
    UIManager& panels = UIManager::instance();
    if (IsRunning()) panels.ClearPopUI();  // the first step knows nothing of them
    IsRunning() ? GoOnHere() : panels.CloseUI(UIConst::noviceGuidPanel);
  }
  if (!IsRunning()) Dispatcher::Send(MsgDef::ROLEGUIDCHANGE);
}
