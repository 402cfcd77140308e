/*
 * Collects log lines for the on-screen console and decides who gets it. One lasting
 * VornConsoleConfig listens for two messages and offers the console to testers, which adds
 * VornConsoleData. That subscribes to the log, passes each line to the main thread and stores it
 * twice: as it came, and merged with equal lines.
 */
#include "hud/tools/LogConsole.h"

#include "core/MsgDef.h"
#include "core/Platform.h"
#include "engine/scene/MainThread.h"
#include "engine/values/Log.h"
#include "features/hero/UserGeneral.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(VornConsoleConfig)
REGISTER_COMPONENT(VornConsoleData)

namespace {

constexpr size_t kMostLines = 5000;

int TesterFlag() {
  // UserGeneral is asked only while it exists; after that the flag reads as 0.
  return UserGeneral::IsDestroyed() ? 0 : UserGeneral::instance().UserProfileMsg().nationalflag();
}

}  // namespace

bool VornConsoleConfig::IsTester() {
  return Platform::IsTrunk() || TesterFlag() == 1;
}

void VornConsoleConfig::OnStart() {
  if (current) return;  // another one holds the settings of a scene's own window
  current = this;
  object->SetParent(nullptr);
  object->isLasting = true;
  Listen(MsgDef::MSG_ASSET_INITSUCCESS, &VornConsoleConfig::BeginCreate);
  Listen(MsgDef::MSG_USERGENERAL_UPDATE, &VornConsoleConfig::OnUpdateUserGeneral);
}

void VornConsoleConfig::BeginCreate(const Message&) {
  if (IsTester()) Offer();
}

void VornConsoleConfig::OnUpdateUserGeneral(const Message&) {
  const bool isOpen = UIManager::instance().Opening(UIConst::vornConsoleButton);
  Log::Info("!!!!OnUpdateUserGeneral   ", TesterFlag(), "  ", isOpen ? "True" : "False");
  if (IsTester() && !isOpen) Offer();
}

void VornConsoleConfig::Offer() {
  object->GetOrAdd<VornConsoleData>();
  // Before the very first update there are no panels yet; the login offers it again.
  if (UIManager::HasPanel(UIConst::vornConsoleButton))
    UIManager::instance().OpenUI(UIConst::vornConsoleButton);
}

// ---- the lines

// They come from any thread, and while others are being handled.
void VornConsoleData::OnCreate() {
  current = this;
  subscription = Log::Subscribe([self = Ref<VornConsoleData>(this)](
                                    const std::string& text, const std::string& stack, Log::Level level) {
    MainThread::Post([self, line = ConsoleLine{text, stack, level}] {
      if (self) self->HandleLog(line);
    });
  });
}

void VornConsoleData::OnDestroy() {
  Log::Unsubscribe(subscription);
}

std::string VornConsoleData::KeyOf(const ConsoleLine& line) {
  // The zero byte keeps "ab" + "c" apart from "a" + "bc".
  return line.message + '\0' + line.stackTrace;
}

void VornConsoleData::HandleLog(const ConsoleLine& line) {
  logs.push_back(line);
  if (logs.size() > kMostLines) logs.pop_front();

  // Places count from the first line ever, so dropping the front needs no renumbering. With 3
  // dropped and 10 kept, a new line gets place 13, and its index is 13 - 3 = 10.
  auto [known, isNew] = places.try_emplace(KeyOf(line), dropped + std::ssize(collapseLogs));
  if (isNew) {
    collapseLogs.push_back(line);
  } else {
    ++collapseLogs[static_cast<size_t>(known->second - dropped)].num;
  }
  const auto* config = VornConsoleConfig::instance();
  // At least 1, so even a maxLogs of 0 leaves one line.
  const auto most = static_cast<size_t>(std::max(config ? config->maxLogs : 1000, 1));
  for (; collapseLogs.size() > most; ++dropped) {
    // Erased before the pop, as the key is built from the front line. If that line comes again, it
    // starts anew with a count of 1.
    places.erase(KeyOf(collapseLogs.front()));
    collapseLogs.pop_front();
  }
  // Comes last, so the listener finds both deques up to date.
  if (onHandleLog) onHandleLog(line);
}
