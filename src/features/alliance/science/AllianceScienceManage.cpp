/*
 * Keeps one record for each science line of the alliance, along with the player's donation count
 * and the recommended row, and answers questions about the tree by matching these with the
 * research table. Requests leave the state as it is; replies and pushes come in through the
 * handlers set in OnStart, which store the data first and then send the message that windows
 * refresh on. Questions about levels build on ResearchedLevel. GetScienceByType and ServerData
 * work as a pair: the first picks the row to show, the second gives the record for just that row.
 */
#include "features/alliance/science/AllianceScienceManage.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/SwitchServerData.h"

REGISTER_COMPONENT(AllianceScienceManage)

namespace {

const TableRows<ConfAllianceResearch::Item>& Rows() {
  return ConfigLoader::Get<ConfAllianceResearch>().dict;
}

}  // namespace

void AllianceScienceManage::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::ALLIANCE_OBTAIN_SCIENCE_LIST), &AllianceScienceManage::OnRecvList);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_SCIENCE_UPDATE), &AllianceScienceManage::OnRecvScience);
  Listen(Packet(ProtoDef::ALLIANCE_SCIENCE_DONATE), &AllianceScienceManage::OnRecvDonation);
  // Both donation opcodes share a handler because Research picks one of them at each call.
  Listen(Packet(ProtoDef::ALLIANCE_SCIENCE_DONATE_CRITICAL), &AllianceScienceManage::OnRecvDonation);
  Listen(MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE, &AllianceScienceManage::OnAllianceChanged);
}

void AllianceScienceManage::ClearData() {
  Sciences.clear();
  CurrentDonate.reset();
  RecommendedScienceID = 0;
}

// The main screen counts the donations that the player can make.
void AllianceScienceManage::OnAllianceChanged(const Message&) {
  // Clearing comes first because OnRecvList merges into the map: a line that the new list leaves
  // out would otherwise keep the old alliance's record. Without an alliance nothing is asked and
  // the state stays empty.
  ClearData();
  if (NewAllianceManager::instance().AllianceId > 0) GetScienceData();
}

// --- What the server tells ---

void AllianceScienceManage::Take(const pb::AllianceScience& science) {
  // Keyed by line, so a record for level 4 takes the place of the one for level 3. A science
  // without a row in the table has no line and is not stored.
  if (auto* row = Rows().TryGetValue(science.scienceid())) {
    Sciences[row->Type] = std::make_shared<pb::AllianceScience>(science);
  }
  // A science that isn't recommended clears the mark only if it holds it, so the order within a
  // list doesn't matter: with 20 marked, being told that 30 is recommended and 20 is not leaves 30
  // either way.
  if (science.recommend()) {
    RecommendedScienceID = science.scienceid();
  } else if (RecommendedScienceID == science.scienceid()) {
    RecommendedScienceID = 0;
  }
}

void AllianceScienceManage::TellSciences() {
  Dispatcher::Send(MsgDef::MSG_ALLIANCE_SCIENCE_UPDATE);
}

// The flag travels beside the data because a protobuf getter hands out a default message for an
// unset field, which would pass for real counts.
void AllianceScienceManage::TakeDonations(bool isTold, const pb::AllianceScienceDonateData& data) {
  CurrentDonate = isTold ? std::make_shared<pb::AllianceScienceDonateData>(data) : nullptr;
  Dispatcher::Send(MsgDef::MSG_ALLIANCE_DONATE_UPDATE);
}

void AllianceScienceManage::OnRecvList(const Message& message) {
  const auto reply = GameBase::Packet::Read<pb::GetAllianceSciencesResp>(message);
  for (const pb::AllianceScience& science : reply.sciencs()) Take(science);
  // Windows refresh here with the donations still as they were, and once more when TakeDonations
  // sends its own message.
  TellSciences();
  TakeDonations(reply.has_donatedata(), reply.donatedata());
}

void AllianceScienceManage::OnRecvScience(const Message& message) {
  Take(GameBase::Packet::Read<pb::AllianceScience>(message));
  TellSciences();
}

void AllianceScienceManage::OnRecvDonation(const Message& message) {
  const auto reply = GameBase::Packet::Read<pb::DonateSciencesResp>(message);
  TakeDonations(reply.has_donatedata(), reply.donatedata());
}

// --- Requests ---

void AllianceScienceManage::GetScienceData() {
  NetworkService::GameClientSend(ProtoDef::ALLIANCE_OBTAIN_SCIENCE_LIST, pb::GetAllianceSciencesReq());
}

bool AllianceScienceManage::IsDonateCritical() {
  constexpr int kSwitch = 31;
  return SwitchServerData::instance().GetSwitchBool(kSwitch);
}

void AllianceScienceManage::Research(int scienceId, Gift type, Granted<int> callBack) {
  pb::DonateSciencesReq request;
  request.set_type(type);
  request.set_scienceid(scienceId);
  const auto opcode =
      IsDonateCritical() ? ProtoDef::ALLIANCE_SCIENCE_DONATE_CRITICAL : ProtoDef::ALLIANCE_SCIENCE_DONATE;
  // At least 1 is handed on, so a reply that names no critical strike still counts the gain once
  // and the caller can simply multiply.
  Ask(this, opcode, request,
      [callBack](const auto& reply) { callBack(std::max(reply.criticalstrike(), 1)); });
}

void AllianceScienceManage::UpdateData(int scienceID) {
  pb::UpdateSciencesReq request;
  request.set_scienceid(scienceID);
  NetworkService::GameClientSend(ProtoDef::ALLIANCE_SCIENCE_RESEARCH, request);
}

void AllianceScienceManage::Recommond(int scienceID) {
  pb::SetRecommandSciencesReq request;
  request.set_scienceid(scienceID);
  NetworkService::GameClientSend(ProtoDef::ALLIANCE_SCIENCE_RECOMMENGD, request);
}

// Donations come back one by one, counted from when the server last told their number.
void AllianceScienceManage::GetDonateRemainCountAndNextDonateTimeCountDown(int& cur, int& time) const {
  const int now = TimeUtils::GetCurrentTimeSec();
  const int seconds = Parameters::Int("AllianceDonateRecover", 0),
            most = Parameters::Int("AllianceDonateMax", 0);
  cur = 0;
  time = now;
  // Until the server has told, or when a parameter is missing, the answer stays at no donations
  // and a time of now, which gives a countdown of zero.
  if (!CurrentDonate || seconds < 1 || most < 1) return;
  const int since = CurrentDonate->donateupdatetime(), before = CurrentDonate->donatenum();
  // Only whole intervals count. With 2 donations told at 1000, 600 seconds each and now at 2300,
  // 1300 / 600 gives 2 more, so 4. A clock behind the server's adds none.
  cur = std::min(before + std::max(now - since, 0) / seconds, most);
  // The end of the interval that is running, measured from the told time and not from now: in the
  // same example 1000 + 600 * 3 = 2800.
  time = cur == most ? 0 : since + seconds * (cur - before + 1);
}

// --- The tree ---

int AllianceScienceManage::ResearchedLevel(int scienceType) const {
  auto science = Sciences.find(scienceType);
  if (science == Sciences.end()) return 0;
  auto* row = Rows().TryGetValue(science->second->scienceid());
  const int level = row ? row->Level : 0;
  // The record names the level being worked on, which counts only once it is researched: level 4
  // gives 3 while collecting or researching, and 4 afterwards.
  return science->second->sciencestatus() == Researched ? level : level - 1;
}

const std::vector<const ConfAllianceResearch::Item*>& AllianceScienceManage::GetByType(int scienceType) {
  return Rows().Where<&Row::Type>(scienceType);
}

const std::vector<const ConfAllianceResearch::Item*>& AllianceScienceManage::GetByTag(int scienceTag) {
  return Rows().Where<&Row::Tag>(scienceTag);
}

const ConfAllianceResearch::Item* AllianceScienceManage::GetScienceByType(int scienceType) const {
  // A copy, since the sort must not reorder the list that GetByType hands out by reference.
  std::vector<const Row*> rows = GetByType(scienceType);
  std::ranges::stable_sort(rows, {}, &Row::Level);
  const int level = ResearchedLevel(scienceType);
  for (const Row* row : rows) {
    // With level 4 in research this finds row 4, which the record names too. Once 4 is researched
    // it finds row 5, for which ServerData has nothing until the server tells of it.
    if (row->Level > level) return row;
  }
  return rows.empty() ? nullptr : rows.back();
}

// Every row named in Limit must be reached. An empty list passes, and so does an id that the table
// doesn't know.
bool AllianceScienceManage::CanLearn(const Row& row) const {
  return std::ranges::all_of(NumberList(row.Limit), [&](int id) {
    auto* needed = Rows().TryGetValue(id);
    return !needed || ResearchedLevel(needed->Type) >= needed->Level;
  });
}

// One reached requirement is enough here, unlike in CanLearn, and unknown ids or an empty list
// don't light the line.
bool AllianceScienceManage::CanDrawPreLine(const Row& row) const {
  if (CanDrawEffectLine(row)) return true;
  return std::ranges::any_of(NumberList(row.Limit), [&](int id) {
    auto* needed = Rows().TryGetValue(id);
    return needed && ResearchedLevel(needed->Type) >= needed->Level;
  });
}

// The record is shared with Sciences, not copied, so a change made through it is seen by all the
// other questions.
AllianceScienceManage::Record AllianceScienceManage::ServerData(const Row& row) const {
  auto science = Sciences.find(row.Type);
  return science != Sciences.end() && science->second->scienceid() == row.Id ? science->second : nullptr;
}

// Compared by line, so the mark holds for whichever level of the science is shown.
bool AllianceScienceManage::Recommended(const Row& row) const {
  auto* recommended = Rows().TryGetValue(RecommendedScienceID);
  return recommended && recommended->Type == row.Type;
}

int AllianceScienceManage::ProgressNeeded(const Row& row) {
  return row.CostResource.ValueOr(RewardIds::ALLIANCEDONATION, 0);
}

bool AllianceScienceManage::WaitResearchable(const Row& row) const {
  const Record science = ServerData(row);
  const int needed = ProgressNeeded(row);
  // A row without a donation cost is never ready, though 0 of 0 would be enough. Research that
  // already runs is not ruled out here, so callers must test for it themselves.
  return science && science->sciencestatus() != Researched && needed > 0 && science->exp() >= needed;
}

std::string AllianceScienceManage::GetResearchStateDes(const Row& row) const {
  const Record science = ServerData(row);
  const char* state = "alliance_label_donatable";
  // The order decides: a locked science says so whatever its record holds, and running research is
  // tested before WaitResearchable, which can still be true then.
  if (!CanLearn(row)) {
    state = "alliance_label_unlock";
  } else if (science && science->sciencestatus() == Researched) {
    state = "alliance_label_researched";
  } else if (science && science->sciencestatus() == Researching) {
    state = "alliance_label_researching";
  } else if (WaitResearchable(row)) {
    state = "alliance_label_researchable";
  }
  return Language::GetLang(state);
}

int AllianceScienceManage::RemainingTime(const Row& row) const {
  const Record science = ServerData(row);
  if (!science || science->sciencestatus() != Researching) return 0;
  const auto remaining = static_cast<int>(science->time() - TimeUtils::GetCurrentTimeSec());
  if (remaining > 0) return remaining;
  // Written into the shared record, so ResearchedLevel rises and GetScienceByType moves on at
  // once. No message is sent; the caller has to refresh what it shows.
  science->set_sciencestatus(Researched);
  return 0;
}
