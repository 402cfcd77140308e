/*
 * Shows a step that others set: each frame it moves the bar towards that step and writes its text,
 * or the trouble that holds it up. Reaching the last step fills the bar, sends the message and
 * stops the frame work for good through `loadOk`. The tips change in a routine of their own,
 * whatever the step.
 */
#include "startup/InitGameProcessPanel.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "data/bundles/AssetManifest.h"
#include "data/bundles/Version.h"
#include "engine/scene/Time.h"
#include "engine/text/Text.h"
#include "engine/values/Random.h"
#include "sdk/SDKManager.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "startup/VornSDK.h"

REGISTER_COMPONENT(InitGameProcessPanel)

namespace {

// Both the number of the last step and the bar's full length. With 10, step 4 draws the bar
// towards 0.4.
constexpr int kSteps = static_cast<int>(LoadingProgress::LOAD_SCENE);
constexpr int kTips = 9;
constexpr float kTipSeconds = 2.2f;

// By step; the one that has none clears the label.
constexpr const char* kStepTexts[] = {"",         "loading3", "loading5", "",         "loading10", "loading9",
                                      "loading1", "loading4", "loading6", "loading7", "loading8"};

}  // namespace

std::string InitGameProcessPanel::GetProcessStr(const std::string& key) {
  return std::string(Language::GetLoadingText(key));
}

void InitGameProcessPanel::ConnectGM() {
  if (!SDKManager::IsDestroyed()) SDKManager::instance().SDKCustomerServiceView();
}

void InitGameProcessPanel::OnStart() {
  ShowNumbers();
  service->SetActive(SDKManager::HasCustomerService());
  loadingBar->SetValue(0);
  StartRoutine(ShowTips());
}

// They help whoever looks into a player's trouble, and say nothing before there is an account.
void InitGameProcessPanel::ShowNumbers() {
  const VornSDK* startUp = VornSDK::instance();
  if (!startUp || startUp->account_id == 0) return;
  LabVer->SetText(NuvraSettings::clientVersion);
  ResVer->SetText(Version::resVersion);
  AccountId->SetText(Concat("AID:", startUp->account_id));
}

void InitGameProcessPanel::OnFrame() {
  if (loadOk) return;
  if (progress == kSteps) {
    loadOk = true;
    loadingBar->SetValue(1);
    processTip->SetText(StepText());
    return Dispatcher::Send(MsgDef::MSG_LOAD_CITY_SCENE);
  }
  // The bar follows the step with growing strength, for twenty seconds at a time.
  passTime += Time::Frame() * 0.05f;
  // Starting over makes the bar slow again. At 0.5 it goes half of the remaining way in one frame,
  // from 0.2 to 0.4 when the target is 0.6.
  if (passTime > 1) passTime = 0;
  const float target = static_cast<float>(std::max(progress, 0)) / kSteps;
  loadingBar->SetValue(Lerp(loadingBar->Value(), target, passTime));
  ShowNumbers();
  // Before step 1 the label is left alone, even if there is trouble. This also keeps the -1 of the
  // beginning from being an index into the texts.
  if (progress > 0) processTip->SetText(StepText());
}

// Trouble goes before all else. Copying and downloading show their sizes once the total is known,
// and until then the plain text of their step.
std::string InitGameProcessPanel::StepText() const {
  if (HasTrouble()) return trouble;
  const float total = AssetManifest::TotalSize(), current = AssetManifest::CurrentSize();
  if (total > 0 && progress == static_cast<int>(LoadingProgress::COPY_FILE)) {
    return Text::Format(GetProcessStr("loading11"), static_cast<int>(current), static_cast<int>(total));
  }
  if (total > 0 && progress == static_cast<int>(LoadingProgress::DOWNLOAD)) {
    auto megabytes = [](float size) { return Text::Number(size, "f2") + "M"; };
    return Text::Format(GetProcessStr("loading2"), megabytes(current), megabytes(total));
  }
  return GetProcessStr(kStepTexts[progress]);
}

Routine InitGameProcessPanel::ShowTips() {
  while (true) {
    // Drawn anew each time, so the same tip can come twice running.
    helpTips->SetText(GetProcessStr(Concat("Loading_help_tips_", Random::Shared().Int(1, kTips + 1))));
    co_await Seconds(kTipSeconds);
  }
}
