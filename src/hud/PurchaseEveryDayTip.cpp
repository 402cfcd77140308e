#include "hud/PurchaseEveryDayTip.h"

#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "engine/scene/Dispatcher.h"
#include "engine/values/Clock.h"
#include "engine/values/Concat.h"

namespace {

// The day of the last tap is kept in place of a key for each day, which would pile up.
std::string KeyOf(PurchaseEveryDayTip::Type type) {
  return Concat(static_cast<int>(type), "everyDayTip");
}

int Today() {
  using namespace std::chrono;
  return static_cast<int>(floor<days>(Clock::LocalNow()).time_since_epoch().count());
}

}  // namespace

bool PurchaseEveryDayTip::HaveClick(Type type) {
  return LocalDataManager::GetInt(KeyOf(type)) == Today();
}

void PurchaseEveryDayTip::RedClick(Type type) {
  LocalDataManager::SetInt(KeyOf(type), Today());
  MsgDef::MSG_MAIN_RED_CLICK.Send(static_cast<int>(type));
}
