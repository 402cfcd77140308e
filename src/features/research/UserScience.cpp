/*
 * Keeps the row that each line of research has reached and answers what is finished, running or
 * allowed next. Login data fills the record, and later single changes, pushed or sent as the
 * answer to a request, update it; both then send a message so that panels read the new state. The
 * record may already name a level that is still being researched, so states and levels are worked
 * out from it together with the science queue. The checks for requirements and finished lines
 * build on these two.
 */
#include "features/research/UserScience.h"

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/BuffDef.h"
#include "player/UserQueue.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(UserScience)

namespace {

// Values of a change's "op": one drops the record, the other also announces the finished research.
// With any other value the row is just stored.
enum Op : int { kDone = 3, kRemoved = 9 };

auto& Rows() {
  return ConfigLoader::Get<ConfResearch>().dict;
}

}  // namespace

void UserScience::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserScience::OnLogin);
  Listen(Packet(ProtoDef::PUSH_USERSCIENCE_MSG), &UserScience::OnChanged);
  // The answer to Research has the same message type as a push, so one handler serves both.
  Listen(Packet(ProtoDef::C2S_BUILDING_SCIENCERESEARCH), &UserScience::OnChanged);
}

void UserScience::OnLogin(const Message& message) {
  auto* reply = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!reply) return;
  // Login data replaces the whole record, so nothing of an earlier state is left.
  Sciences.clear();
  for (const pb::UserScienceMsg& science : reply->sciencelist().sciencelist()) {
    // The line is known only from the table, so an id without a row can't be stored.
    auto* row = Rows().TryGetValue(science.scienceid());
    if (row && science.op() != kRemoved) Sciences[row->Type] = row->Id;
  }
  Dispatcher::Send(MsgDef::MSG_SCIENCE_UPDATE);
}

void UserScience::OnChanged(const Message& message) {
  const auto science = GameBase::Packet::Read<pb::UserScienceMsg>(message);
  auto* row = Rows().TryGetValue(science.scienceid());
  if (!row) return;
  // Before the message goes out, so that its listeners already read the new state.
  science.op() == kRemoved ? void(Sciences.erase(row->Type)) : void(Sciences[row->Type] = row->Id);
  Dispatcher::Send(MsgDef::MSG_SCIENCE_UPDATE);
  if (science.op() == kDone) UIManager::Tell("science_tip_8", Language::GetLang(row->Name));
}

// Only asks the server; the record changes when the answer reaches OnChanged. Costs and
// requirements are for the caller to check.
void UserScience::Research(int scienceID, bool immediately) {
  pb::BuildingReqMsg request;
  request.set_itemid(scienceID);
  request.set_isimmediately(immediately);
  Ask(this, ProtoDef::C2S_BUILDING_SCIENCERESEARCH, request, [scienceID, immediately] {
    auto* row = Rows().TryGetValue(scienceID);
    if (row && !immediately) UIManager::Tell("science_tip_7", Language::GetLang(row->Name));
  });
}

// ---- states

UserQueueMsg* UserScience::RunningQueue() {
  for (UserQueueMsg* queue : UserQueue::instance().QueueList(UserQueue::SCIENCE)) {
    if (queue->GetState() == UserQueueMsg::QueueState::PROCESSING) return queue;
  }
  return nullptr;
}

UserQueueMsg* UserScience::QueueOf(int scienceID) {
  UserQueueMsg* queue = RunningQueue();
  return queue && queue->targetId == scienceID ? queue : nullptr;
}

UserScience::ProcessState UserScience::GetScienceState(int scienceID) const {
  // Tested first, since the record may name the running level, which would then count as finished.
  if (QueueOf(scienceID)) return Processing;
  auto* row = Rows().TryGetValue(scienceID);
  auto* reached = row ? Sciences.TryGetValue(row->Type) : nullptr;
  auto* known = reached ? Rows().TryGetValue(*reached) : nullptr;
  // Compares levels within the line: with level 5 on record, levels 1 to 5 are finished and 6 is
  // not.
  return known && known->Level >= row->Level ? End : None;
}

int UserScience::GetScienceLevel(int scienceType) const {
  auto* reached = Sciences.TryGetValue(scienceType);
  auto* row = reached ? Rows().TryGetValue(*reached) : nullptr;
  if (!row) return 0;
  // With level 4 on record and still running, 3 are finished. If the queue is for another row, the
  // recorded level counts in full.
  return row->Level - (QueueOf(row->Id) ? 1 : 0);
}

const std::vector<UserScience::Row>& UserScience::GetByType(int scienceType) {
  return Rows().Where<&ConfResearch::Item::Type>(scienceType);
}

// Levels run from 1 without gaps, so the level is its place.
UserScience::Row UserScience::GetByScienceType(int scienceType) const {
  const std::vector<Row>& levels = GetByType(scienceType);
  if (levels.empty()) return nullptr;
  // With 2 levels finished, place 2 holds level 3. With all 10 finished, the place is cut to 9,
  // which holds level 10.
  return levels[std::min(static_cast<size_t>(GetScienceLevel(scienceType)), levels.size() - 1)];
}

UserScience::Row UserScience::GetPreDataById(const ConfResearch::Item& row) {
  return Rows().First<&ConfResearch::Item::Type, &ConfResearch::Item::Level>(row.Type, row.Level - 1);
}

bool UserScience::IsFinished(int scienceType) const {
  // A line without rows counts as finished, as 0 is not below 0.
  return GetScienceLevel(scienceType) >= std::ssize(GetByType(scienceType));
}

// A requirement names a row; what counts is that its line has got as far.
bool UserScience::IsReached(int key) const {
  return GetScienceState(key) == End;
}

std::vector<UserScience::Row> UserScience::MissingFor(const ConfResearch::Item& row) const {
  std::vector<Row> missing;
  for (int key : NumberList(row.Limit)) {
    auto* needed = Rows().TryGetValue(key);
    // An id without a row is passed over and so doesn't block the research.
    if (needed && !IsReached(key)) missing.push_back(needed);
  }
  return missing;
}

// Refuses finished rows but not a running one, so a caller that starts a research has to look at
// RunningQueue too.
bool UserScience::CanLearn(int scienceID) const {
  auto* row = Rows().TryGetValue(scienceID);
  return row && CityManager::instance().GetBuildingLevel(BuildingType::RESEARCH_INSTITUTE) >= row->Unlock &&
         GetScienceState(scienceID) != End && MissingFor(*row).empty();
}

UserScience::Row UserScience::GetHomeScience(UserQueueMsg*& queue) const {
  queue = RunningQueue();
  if (auto* row = queue ? Rows().TryGetValue(static_cast<int>(queue->targetId)) : nullptr) return row;
  // The running target has no row here, so the caller gets no queue either and can rely on the two
  // belonging together.
  queue = nullptr;
  Row next = nullptr, last = nullptr;
  for (const ConfResearch::Item& row : Rows()) {
    // Goes by Order, not by place in the table. With orders 1, 2, 3 and the first finished, 2 is
    // next; with all finished, 3 is returned. Null comes back only from an empty table.
    if (!last || row.Order >= last->Order) last = &row;
    if ((!next || row.Order < next->Order) && GetScienceState(row.Id) != End) next = &row;
  }
  return next ? next : last;
}

// Goes by place in the table, not by Order, and may return a row that is being researched.
UserScience::Row UserScience::NextWith(int buffType) const {
  for (const ConfResearch::Item& row : Rows()) {
    if (row.EffectBuff.ValueOr(buffType, 0) > 0 && GetScienceState(row.Id) != End) return &row;
  }
  return nullptr;
}

int UserScience::GetScienceMarchQueueCount() const {
  int count = 0;
  for (const ConfResearch::Item& row : Rows()) {
    const int more = row.EffectBuff.ValueOr(BuffDef::Buff_MARCH_AMOUNT, 0);
    // Adds up the finished rows, lower levels of a line included: two finished levels with 1 each
    // give 2.
    if (more > 0 && GetScienceState(row.Id) == End) count += more;
  }
  return count;
}
