// The player's lord: his record, power and profile, what other players show of theirs, and the requests that
// change him. His talents and skills are in LordTalents.h.
//
// "MSG_USERGENERAL_UPDATE" tells of a new record, "MSG_POWER_UPDATE" and "MSG_GENERAL_EXP_UPDATE" carry the
// change of his power and experience.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "core/Singleton.h"
#include "features/hero/LordTalents.h"
#include "net/Granted.h"

namespace pb {
class GeneralViewMsg;
class UserGeneralMsg;
class UserProfileMsg;
}  // namespace pb

struct ReachedLordLevel;

class UserGeneral : public BaseGameSingleton<UserGeneral>, public LordTalents {
  COMPONENT(UserGeneral, BaseGameSingleton<UserGeneral>, Power, GameUid, MyKingOffical, GetExpSlider,
            IsVipActive)
 public:
  UserGeneral();
  ~UserGeneral() override;

  // Empty while nobody is logged in. A new record takes the old one's place as a whole.
  const pb::UserGeneralMsg& UserGeneralMsg() const { return *general; }
  const pb::UserProfileMsg& UserProfileMsg() const { return *profile; }
  int64_t Power = 0;
  int64_t GameUid = 0;    // for scripts; code asks PlayerInfo::Uid()
  int MyKingOffical = 0;  // his office in the kingdom, kept by the throne war; 0: none

  // Levels.
  int64_t GetExpCur() const;
  int64_t GetExpMax() const;  // completes this level
  float GetExpSlider() const;
  std::string GetExpSliderText() const;
  int64_t GetTotalExp() const;  // since his first day
  bool CanUpGeneralLevel() const;
  int64_t UpMaxGeneralLevelPoint() const;       // experience to the highest level
  int UpMaxGeneralLevelNeedNum(int exp) const;  // items of so much experience each

  // VIP.
  static bool IsVipOpen();
  bool IsVipActive() const;
  bool CanUpVipLevel() const;
  int64_t UpMaxVipLevelPoint() const;
  int UpMaxVipLevelNeedNum(int exp) const;
  bool IsVipRechargeBoxHaveBuy(int showLevel) const;
  void VipGetFreeRequest();
  void VipGetPointRequest();

  // Whether his statistics come in their second form.
  static bool IsSecondGeneralInfo();

  void GeneralChangeNameRequest(const std::string& name, int itemId, bool useGold);
  void GeneralChangePhotoRequest(int id);
  void GeneralChangeCatchRequest(const std::string& text, Granted<> then);
  void GeneralChangeImageRequest(int id);

  // Another player's lord, in his panel or for whoever asks.
  void GeneralOtherViewRequest(int64_t id);
  using ViewCallback = Granted<pb::GeneralViewMsg>;
  void GetOtherGeneralInfoRequest(int64_t id, ViewCallback action);
  void GetPlayerPower(int64_t userId, Granted<int64_t> action);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  int Level() const override;
  void OnTalents(const Message& message) { Take(GameBase::Packet::Of(message)); }
  void OnRecvLoginMsg(const Message& message);
  void OnRecvUserGeneralUpdate(const Message& message);
  void OnRecvGeneralChange(const Message& message);
  void OnRecvPowerMsg(const Message& message);
  void OnRecvGeneralUpdate(const Message& message);
  void OnRecvGeneralOtherView(const Message& message);
  void OnRecvVipGetFree(const Message& message);
  void OnRecvVipGetPoint(const Message& message);

  std::unique_ptr<pb::UserGeneralMsg> general;
  std::unique_ptr<pb::UserProfileMsg> profile;
  std::weak_ptr<ReachedLordLevel> newLevel;  // while its window waits, further ones join it
  struct Viewer {
    int64_t id;
    ViewCallback action;
  };
  void AskForView();
  ViewCallback TakeViewer();
  std::deque<Viewer> viewers;  // who wait to see another lord
  int askedAt = 0;             // for the first of them
};
