// The alliance's sciences. Members donate to the level that a science is at; when enough has come together,
// an officer starts its research, which takes its time.
//
//   auto* row = AllianceScienceManage::GetScienceByType(type);  // the level it is at
//   auto science = AllianceScienceManage::instance().ServerData(*row);
//
// "MSG_ALLIANCE_SCIENCE_UPDATE" tells of sciences, "MSG_ALLIANCE_DONATE_UPDATE" of the player's own
// donations.
#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "core/Singleton.h"
#include "data/tables/AllianceTables.h"
#include "net/Granted.h"
#include "proto/AllianceMsg.pb.h"

class AllianceScienceManage : public BaseGameSingleton<AllianceScienceManage> {
  COMPONENT(AllianceScienceManage, BaseGameSingleton<AllianceScienceManage>, RecommendedScienceID)
 public:
  using Row = ConfAllianceResearch::Item;
  using Record = std::shared_ptr<pb::AllianceScience>;
  enum Status { Collecting = 1, Researched, Researching };
  enum Gift { Resources = 1, Gold };

  std::unordered_map<int, Record> Sciences;                            // by line
  std::shared_ptr<const pb::AllianceScienceDonateData> CurrentDonate;  // none until the server has told
  int RecommendedScienceID = 0;                                        // a row; 0: none

  void GetScienceData();
  // Told how many times the gain of a donation counts.
  void Research(int scienceId, Gift type, Granted<int> callBack);
  void UpdateData(int scienceID);  // starts its research
  void Recommond(int scienceID);   // 0: none any more
  static bool IsDonateCritical();
  // How many donations the player has now, and at what time the next comes back; 0 when he has all.
  void GetDonateRemainCountAndNextDonateTimeCountDown(int& cur, int& time) const;

  int ResearchedLevel(int scienceType) const;
  // The level that a line is at, or its last.
  const Row* GetScienceByType(int scienceType) const;
  static const std::vector<const Row*>& GetByType(int scienceType);
  static const std::vector<const Row*>& GetByTag(int scienceTag);
  bool CanLearn(const Row& row) const;
  bool CanDrawPreLine(const Row& row) const;  // the line into it is lit
  bool CanDrawEffectLine(const Row& row) const { return ResearchedLevel(row.Type) > 0; }

  // None unless the line is at this row.
  Record ServerData(const Row& row) const;
  bool Recommended(const Row& row) const;
  bool WaitResearchable(const Row& row) const;  // enough has been donated
  std::string GetResearchStateDes(const Row& row) const;
  static int ProgressNeeded(const Row& row);  // 0: none
  // Of research that goes on. A finished one counts as researched from then on, until the server tells.
  int RemainingTime(const Row& row) const;

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnRecvList(const Message& message);
  void OnRecvScience(const Message& message);
  void OnRecvDonation(const Message& message);
  void OnAllianceChanged(const Message& message);
  void Take(const pb::AllianceScience& science);
  void TellSciences();
  void TakeDonations(bool isTold, const pb::AllianceScienceDonateData& data);
};
