/*
 * Helpers without state of their own, for native code and scripts. Searches walk down through
 * children or up through parents and give null when nothing fits. Random texts draw on the
 * system's random source, and purchase ids are built from them.
 */
#include "core/GameUtils.h"

#include <random>

#include "core/Login.h"
#include "core/time/TimeUtils.h"
#include "data/Parameters.h"
#include "engine/script/ScriptClass.h"
#include "engine/text/Text.h"
#include "engine/values/Concat.h"

SCRIPT_CLASS(GameUtils, FarPosition, IsMe, GetTranformChildByName, SetActiveFalseByMoveFaraway,
             SetDepthCompents, CreateRandomPurchaseId, GetRandomString, GetAppStoreUrl)

namespace {

constexpr char kStorePage[] = "https://play.google.com/store/apps/details?id=com.pellaro.app";

bool IsSameIgnoringCase(std::string_view a, std::string_view b) {
  // toupper is undefined for negative values, so the characters are taken as unsigned.
  return std::ranges::equal(
      a, b, [](unsigned char x, unsigned char y) { return std::toupper(x) == std::toupper(y); });
}

SceneObject* FindIgnoringCase(SceneObject* node, std::string_view name) {
  if (IsSameIgnoringCase(node->Name(), name)) return node;
  for (SceneObject* child : node->Children()) {
    if (SceneObject* found = FindIgnoringCase(child, name)) return found;
  }
  return nullptr;
}

}  // namespace

// Before the first login the player's id is 0, so 0 counts as the player then.
bool GameUtils::IsMe(int64_t uid) {
  return uid == Login::instance().UserID();
}

SceneObject* GameUtils::GetTranformChildByName(SceneObject* parent, std::string_view name, bool direct) {
  if (!parent) return nullptr;
  if (direct) {
    if (parent->Name() == name) return parent;
    for (SceneObject* child : parent->Children()) {
      if (SceneObject* found = GetTranformChildByName(child, name)) return found;
    }
    return nullptr;
  }
  // Each part is looked for from the object that the part before it found, that object included. A
  // miss leaves null, and the remaining parts are passed over.
  for (std::string_view part : Text::Split(name, '/')) {
    if (parent) parent = FindIgnoringCase(parent, part);
  }
  return parent;
}

ScrollView* GameUtils::GetScorllParent(SceneObject* tr, Movement ver) {
  for (; tr; tr = tr->Parent()) {
    ScrollView* view = tr->Get<ScrollView>();
    if (view && view->movement == ver) return view;
  }
  return nullptr;
}

// The outer turns cover 8 degrees in 0.04 s and the inner ones 16 in 0.08 s, so the speed stays
// the same. One round takes 0.4 s and a pause of 2 s, and ends upright, where the next begins.
TweenHandle GameUtils::ShakingTr(SceneObject& tr) {
  auto turn = [&](float degrees, float seconds) { return Tween::Rotate(&tr, {0, 0, degrees}, seconds); };
  return Sequence()
      .Append(turn(-8, 0.04f))
      .Append(turn(8, 0.08f))
      .Append(turn(-8, 0.08f))
      .Append(turn(8, 0.08f))
      .Append(turn(-8, 0.08f))
      .Append(turn(0, 0.04f))
      .Pause(2)
      .Loops(-1)
      .Play();
}

// With minDepth 10 and three widgets they get 11, 12 and 13, and 13 is returned. Passing that to
// the next call continues the row; without widgets minDepth comes back unchanged.
int GameUtils::SetDepthCompents(SceneObject* tr, int minDepth) {
  if (!tr) return minDepth;
  for (Widget* widget : tr->AllInChildren<Widget>(true)) widget->SetDepth(++minDepth);
  return minDepth;
}

std::string GameUtils::GetAppStoreUrl() {
  const std::string_view path = Parameters::Text("AndroidPath");
  return path.empty() ? kStorePage : std::string(path);
}

std::string GameUtils::CreateRandomPurchaseId(std::string_view userId) {
  // Joined without separators: player "42", time 1000 and "aB3xY9" give "421000aB3xY9".
  return Concat(userId, TimeUtils::GetCurrentTimeSec(), GetRandomString(6, true, true, true, false, ""));
}

std::string GameUtils::GetRandomString(int length, bool useNum, bool useLow, bool useUpp, bool useSpe,
                                       std::string_view custom) {
  // A character that is both custom and in a chosen set stands here twice, and is drawn twice as
  // often.
  std::string alphabet(custom);
  if (useNum) alphabet += "0123456789";
  if (useLow) alphabet += "abcdefghijklmnopqrstuvwxyz";
  if (useUpp) alphabet += "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
  if (useSpe) alphabet += "!\"#$%&'()*+,-./:;<=>?@[\\]^_`{|}~";
  std::string text;
  // Without this, size() - 1 below would wrap round to a huge index.
  if (alphabet.empty()) return text;
  std::random_device source;  // the system's secure one
  std::uniform_int_distribution<size_t> index(0, alphabet.size() - 1);
  while (static_cast<int>(text.size()) < length) text += alphabet[index(source)];
  return text;
}
