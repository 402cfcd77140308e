/*
 * Holds the rules for joining an alliance, apart from any panel: what the button says, whether it
 * can be pressed, and how an answer changes the record. Apply sends the request, and Note then
 * brings the caller's record up to date, so that ButtonKey and IsOpen give the new state without
 * another fetch.
 */
#include "features/alliance/join/AllianceApplication.h"

#include "features/alliance/NewAllianceManager.h"
#include "features/hero/UserGeneral.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

std::string AllianceApplication::Name(const Info& alliance) {
  return UiUtils::NameOf(alliance);
}

std::string AllianceApplication::Members(const Info& alliance) {
  return Concat(alliance.members(), '/', alliance.membersize());
}

bool AllianceApplication::IsFull(const Info& alliance) {
  return alliance.members() >= alliance.membersize();
}

const char* AllianceApplication::ButtonKey(const Info& alliance) {
  // Comes first, so a full alliance says so even to a player who has already applied.
  if (IsFull(alliance)) return "alliance_btn_full";
  if (alliance.condition() != 1) return "alliance_btn_join";
  return alliance.allready() ? "alliance_panel_15" : "alliance_btn_apply";
}

bool AllianceApplication::IsOpen(const Info& alliance) {
  if (NewAllianceManager::instance().AllianceId > 0 || IsFull(alliance)) return false;
  return alliance.condition() == 0 || !alliance.allready();
}

void AllianceApplication::Apply(const Info& alliance, Granted<int> answered) {
  if (IsFull(alliance)) return UIManager::Tell("2011");
  if (UserGeneral::instance().Power <= alliance.powerlimit()) {
    return UIManager::Tell("alliance_label_power_not_enough");
  }
  NewAllianceManager::instance().AllianceApplyRequest(alliance.allianceid(), std::move(answered));
}

bool AllianceApplication::Note(Info& alliance, int code) {
  enum { Recorded = 2, Repeated = 3, Full = 4 };
  if (code == Recorded || code == Repeated) {
    // With condition 1 and allready set, ButtonKey gives alliance_panel_15 and IsOpen is false,
    // which prevents a second application.
    alliance.set_condition(1);
    alliance.set_allready(true);
  } else if (code == Full) {
    // Raises the count to the limit, say from 48 to 50 of 50, so that IsFull holds from now on.
    alliance.set_members(alliance.membersize());
  }
  // True for the codes 2 to 4, which have changed the record; any other code leaves it as it was.
  return code >= Recorded && code <= Full;
}
