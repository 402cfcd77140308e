/*
 * Runs one step of the tutorial at a time: ShowNovice clears the panel and hands the step to the
 * function of its kind, which can arm it, complete it or have it tried again. A tap goes through
 * NextNovice, which disarms the step and runs its action; NextTrueNovice follows at once, or after
 * the server's answer where the step names a command. Doed, curWaitingCMD and afterWait carry that
 * state between taps, frames and packets. There is one timer, so a later After replaces an earlier
 * one.
 */
#include "features/tutorial/NoviceGuidPanel.h"

#include "city/opening/CityAni_Guid.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "data/tables/Cells.h"
#include "engine/models/Bust.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"
#include "engine/widgets/Collider.h"
#include "engine/widgets/UiRoot.h"
#include "features/tutorial/GuideKinds.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "sdk/SDKManager.h"
#include "startup/Game.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GuideSpeech)
REGISTER_COMPONENT(NoviceGuidPanel)

namespace {

NoviceGuid& Guide() {
  return NoviceGuid::instance();
}

}  // namespace

void GuideSpeech::Say(int role, const std::string& text) {
  object->SetActive(true);
  constexpr const char* kFigures[] = {"sheriff_1", "girl_1"};
  // Roles outside 1 and 2 borrow the nearer figure, so 5 shows girl_1; the name below still uses
  // the role as given.
  const size_t figureOf = static_cast<size_t>(std::clamp(role, 1, 2) - 1);
  // The picture is asked for in the pixels it covers on the screen, up to 640: a figure 400 units
  // wide at 2 pixels per unit would take 800 and gets 640.
  const int pixels =
      std::min(static_cast<int>(static_cast<float>(figure->Width()) * UiRoot::PixelsPerUnit()), 640);
  figure->SetTexture(BustOf(kFigures[figureOf], pixels));
  speaker->SetText(Language::GetLang(Concat("novice_role_", role)));
  context->SetText(text);
}

// ---- setting a step up

void NoviceGuidPanel::OnCreate() {
  Listen("MSGP_", &NoviceGuidPanel::OnPacket);
}

void NoviceGuidPanel::OnShow(const Args&) {
  StopSearch();
  // Cleared here and not in ShowNovice, which repeats an unanswered step; there the count would
  // start over with each repetition.
  unanswered = 0;
  ShowNovice();
  const NoviceGuid::Step* step = NoviceGuid::Current();
  SkipGa->SetActive(step && step->SkipIndex != -1 && Guide().CanSkipGuid);
  if (!step) return;
  if (!step->sound.empty()) AudioManager::instance().PlayEffect(std::string(step->sound));
  Dispatcher::Send(MsgDef::ROLEGUIDCHANGE, *step);
}

// Also the way to repeat a step: it runs again on a retry, after a refused answer and when the
// thing pointed at has gone. What the earlier run left, its tap action and timer included, is
// dropped before the kind's function sets up its own. The search time stays, so that retries add
// up.
void NoviceGuidPanel::ShowNovice() {
  const NoviceGuid::Step* step = NoviceGuid::Current();
  for (SceneObject* part : {dialog_left->object, dialog_right->object, blackdialog, guidPos->object}) {
    part->SetActive(false);
  }
  for (Widget* shade : shades) shade->object->SetActive(false);
  Doed = false;
  CallBack = nullptr;
  afterWait = nullptr;
  curWaitingCMD = step ? step->waitcmd : 0;
  blackLabel->object->SetActive(false);
  if (!step) return;
  curGuidID->SetText(Game::IsDev() ? Concat(step->Id) : "");
  tarpos_label->SetText(Language::GetLang(step->guidlabel));
  // A kind without a function completes in a later frame, so that OnShow can still announce this
  // step before the next one takes its place.
  auto show = GuideKind::Find(step->GuidType);
  // What this edition can't show is passed over.
  show ? show(*this, *step) : After(0, [this] { Complete(); });
}

void NoviceGuidPanel::Speak(bool isLeft, int role, const std::string& text) {
  (isLeft ? dialog_left : dialog_right)->Say(role, text);
  Guide().DialogStart(&Guide());
  Arm();
}

void NoviceGuidPanel::ShowText(const std::string& text) {
  blackdialog->SetActive(true);
  context3->SetText(text);
  Guide().DialogStart(&Guide());
  Arm();
}

void NoviceGuidPanel::PointAt(SceneObject* target, Action onTap) {
  const NoviceGuid::Step* step = NoviceGuid::Current();
  guidPos->object->SetActive(true);
  guidPos->Follow(target);
  // The target has been found, so the time spent looking no longer counts; should it vanish later,
  // the search gets its full patience again.
  StopSearch();
  blackLabel->object->SetActive(step && !step->guidlabel.empty());
  PlaceLabel();
  Arm(std::move(onTap));
}

void NoviceGuidPanel::Arm(Action onTap) {
  CallBack = std::move(onTap);
  // NextNovice does nothing unless this is set, and clears it on the way, so a second tap can't
  // complete the same step twice.
  Doed = true;
}

void NoviceGuidPanel::After(float seconds, Action then) {
  wait = seconds;
  afterWait = std::move(then);
}

void NoviceGuidPanel::TryAgain(Action open) {
  constexpr float kPatience = 5, kBetween = 1;
  // A try counts for at least a millisecond, so that the search also ends while the frame time is
  // zero.
  searched += std::max(Time::Frame(), 1e-3f);
  if (searched > kPatience) {
    // Otherwise Complete would go on to wait 10 seconds for an answer and then show the step
    // again.
    curWaitingCMD = 0;
    return After(0, [this] { Complete(); });
  }
  if (open && searched >= opens) {
    opens = searched + kBetween;
    open();
  }
  After(0, [this] { ShowNovice(); });
}

// What the last step opened by itself takes a moment to appear.
void NoviceGuidPanel::StopSearch() {
  searched = 0;
  opens = 0.4f;
}

void NoviceGuidPanel::OnFrame() {
  BasePanel::OnFrame();
  // Taken out before it runs, because the action may itself call After; clearing the slot
  // afterwards would lose what it set.
  if (afterWait && (wait -= Time::Frame()) <= 0) std::exchange(afterWait, nullptr)();
  if (guidPos->object->IsActive() && !guidPos->Holds()) return ShowNovice();  // what it pointed at has gone
  PlaceLabel();
  if (shades.front()->object->IsActive()) PlaceShades();
}

// Beside the finger, where the screen has more room.
void NoviceGuidPanel::PlaceLabel() {
  const NoviceGuid::Step* step = NoviceGuid::Current();
  if (!step || !blackLabel->object->IsActive()) return;
  // Two numbers in guidlevel fix the label's place; with any other count it goes beside the
  // finger.
  const std::vector<int> place = NumberList(step->guidlevel);
  if (place.size() == 2) {
    const auto x = static_cast<float>(place[0]), y = static_cast<float>(place[1]);
    return blackLabel->object->SetLocalPosition({x, y, 0});
  }
  constexpr float kLeft = 34, kRight = 62;  // of the finger, which leans to the right
  const float half = static_cast<float>(blackLabel->Width()) / 2;
  Vector3 at = guidPos->FingerPlace();
  // For a label 100 wide, a finger at x 200 puts its centre at 200 - 50 - 34 = 116, and one at
  // -200 puts it at -200 + 50 + 62 = -88.
  at.x += at.x > 0 ? -half - kLeft : half + kRight;
  blackLabel->object->SetLocalPosition(at);
}

// ---- the player

void NoviceGuidPanel::Tap(SceneObject* target) {
  auto* collider = target ? target->Get<Collider>() : nullptr;
  if (!collider) return Log::Error("#NoviceGuid#..按钮没有事件可委托过来！！ ", target ? target->Name() : "");
  collider->onClick(collider, collider);
}

void NoviceGuidPanel::NextNovice() {
  if (!std::exchange(Doed, false)) return;
  StopSearch();
  // The action leaves its slot before it runs, so that a CallBack set meanwhile by another step
  // isn't wiped.
  if (auto onTap = std::exchange(CallBack, nullptr)) onTap();
  if (curWaitingCMD == 0) return NextTrueNovice();
  constexpr float kPatience = 10;
  constexpr int kQuestions = 3;
  // Without an answer in 10 seconds the step is shown again, at most twice: unanswered becomes 1,
  // then 2, and at 3 the tutorial goes on without it.
  After(kPatience, [this] { ++unanswered < kQuestions ? ShowNovice() : NextTrueNovice(); });
}

// An answer counts once its step has asked.
void NoviceGuidPanel::OnPacket(const Message& message) {
  auto* packet = message.data.As<GameBase::Packet>();
  if (!packet || curWaitingCMD == 0 || packet->PacketCmdID != curWaitingCMD || Doed) return;
  if (packet->Status == 0) return NextTrueNovice();
  Log::Info("消息回来错误Status，重置引导");
  // A refused request starts its step over, except for the monster search: there the panel is
  // closed and the step counts as done.
  if (curWaitingCMD != ProtoDef::WORLD_MONSTER_SEARCH) return ShowNovice();
  UIManager::instance().CloseUI(UIConst::worldMapMonsterSearchPanel);
  NextTrueNovice();
}

void NoviceGuidPanel::NextTrueNovice() {
  const NoviceGuid::Step* step = NoviceGuid::Current();
  if (!step) return CloseSelf();
  Log::Info("#Novice#NextNovice=>>>>>>", step->Id);
  if (step->point_sort > 0 || !step->point_name.empty() || !step->point_id.empty()) {
    SDKManager::instance().AnalyticsSendNewuserPoint(step->point_sort, std::string(step->point_id),
                                                     std::string(step->point_name));
  }
  if (step->GuidType == NoviceGuid::Speaks || step->GuidType == NoviceGuid::Tells)
    Guide().DialogEnd(&Guide());
  // guidType is another column than GuidType, which picks the kind. Here it decides, with
  // setGuidPorcess, whether the step's group is remembered as seen.
  if (step->guidType == 1 && step->setGuidPorcess == 1) Guide().SetFunctionGuid(step->Group);
  // step points at the guide's own current step, so what reads it stands above this line: GetNext
  // may put another in its place.
  if (Guide().GetNext()) return Guide().Run();
  Guide().Finish();
  CloseSelf();
}

void NoviceGuidPanel::SkipGuid() {
  const NoviceGuid::Step* step = NoviceGuid::Current();
  if (!step) return;
  UIManager::instance().ClearPopUI();
  if (CityAni_Guid::current) CityAni_Guid::current->Skip();
  // SkipIndex is the mother group to go to; OnShow hides the button where it is -1.
  Guide().Play(step->SkipIndex);
}

// Darkens all but what to tap. Who doesn't want to watch a fight until its end goes on.
void NoviceGuidPanel::ShowBlack() {
  const NoviceGuid::Step* step = NoviceGuid::Current();
  if (step && step->GuidType == NoviceGuid::Pauses && curWaitingCMD != 0 && !Doed) return NextTrueNovice();
  // While somebody speaks or a text is up, this tap counts as the one on the step. Where something
  // is pointed at, it just brings up the shades.
  if (dialog_left->object->IsActive() || dialog_right->object->IsActive() || blackdialog->IsActive()) {
    return NextNovice();
  }
  if (!guidPos->object->IsActive()) return;
  for (Widget* shade : shades) shade->object->SetActive(true);
  PlaceShades();
}

// Leaves a hole around the pointer: one shade below it and one above, both of full width, and one
// at each side between them, so that they don't overlap. Positions count from the middle of the
// screen and are shifted by half its size. On a screen 1000 wide, a hole 200 wide at x 100 gives
// left 500 and right 700.
void NoviceGuidPanel::PlaceShades() {
  const auto* screen = Get<Widget>();
  const int width = screen->Width(), height = screen->Height();
  const auto* hole = guidPos->Get<Widget>();
  const Vector3 at = guidPos->object->LocalPosition();
  // The clamps keep a hole that reaches past the screen's edge from giving a shade a negative
  // size.
  const int left = std::clamp(static_cast<int>(at.x) - hole->Width() / 2 + width / 2, 0, width);
  const int right = std::clamp(static_cast<int>(at.x) + hole->Width() / 2 + width / 2, 0, width);
  const int low = std::clamp(static_cast<int>(at.y) - hole->Height() / 2 + height / 2, 0, height);
  const int high = std::clamp(static_cast<int>(at.y) + hole->Height() / 2 + height / 2, 0, height);
  const Rect areas[] = {
      {0, 0, static_cast<float>(width), static_cast<float>(low)},
      {0, static_cast<float>(high), static_cast<float>(width), static_cast<float>(height - high)},
      {0, static_cast<float>(low), static_cast<float>(left), static_cast<float>(high - low)},
      {static_cast<float>(right), static_cast<float>(low), static_cast<float>(width - right),
       static_cast<float>(high - low)}};
  for (size_t i = 0; i < shades.size() && i < std::size(areas); ++i) {
    shades[i]->SetSize(static_cast<int>(areas[i].width), static_cast<int>(areas[i].height));
    const Vector2 centre = areas[i].Center();
    shades[i]->object->SetLocalPosition(
        {centre.x - static_cast<float>(width) / 2, centre.y - static_cast<float>(height) / 2, 0});
  }
}
