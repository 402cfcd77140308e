/*
 * Gives the curtain's animator its three states and moves some pieces on narrow screens. The
 * states are only set here; whoever opens the curtain plays them in turn and has to wait out their
 * lengths.
 */
#include "features/companions/shared/GirlCurtain.h"

#include "engine/device/Display.h"

REGISTER_COMPONENT(GirlCurtain)

namespace {

// Despite the names, the off state closes the curtain and the on state opens it: the wings come in
// from 1000 units aside within 1.2 seconds, and the words grow only after 1.1. The looping state
// between them widens both wings by 1.5 percent and back.
constexpr std::string_view kCurtain = R"(
<States start="chuanglian_off">
  <State name="chuanglian_off" length="1.667">
    <Key node="gate/wings/left" at="0" position="-1000,0,0"/> <Key node="gate/wings/left" at="1.2"/>
    <Key node="gate/wings/right" at="0" position="1000,0,0"/> <Key node="gate/wings/right" at="1.2"/>
    <Key node="words" at="0" scale="0.001,0.001,1"/> <Key node="words" at="1.1" scale="0.001,0.001,1"/> <Key node="words" at="1.667"/>
  </State>
  <State name="chuanglian_huang" length="4" loops="true">
    <Key node="gate/wings/left" at="2" scale="1.015,1,1"/> <Key node="gate/wings/right" at="2" scale="1.015,1,1"/>
  </State>
  <State name="chuanglian_on" length="1.25">
    <Key node="words" at="0"/> <Key node="words" at="0.3" scale="0.001,0.001,1"/>
    <Key node="gate/wings/left" at="0.1"/> <Key node="gate/wings/left" at="1.25" position="-1000,0,0"/>
    <Key node="gate/wings/right" at="0.1"/> <Key node="gate/wings/right" at="1.25" position="1000,0,0"/>
  </State>
</States>)";

}  // namespace

void GirlCurtain::OnCreate() {
  std::vector<std::string> faults;
  // Static, so the text is read once, for the first curtain, and later ones share the result.
  static const std::shared_ptr<const AnimationSet> states =
      AnimationSet::Read(kCurtain, "GirlCurtain", faults);
  Get<Animator>()->SetStates(states);
}

void GirlCurtain::OnEnable() {
  const float shape = static_cast<float>(Display::Width()) / static_cast<float>(Display::Height());
  // A screen of 1024 by 768 gives 1.33 and is adjusted; 1920 by 1080 gives 1.78 and is left alone.
  if (shape >= 1.5f) return;
  for (SceneObject* piece : FitChuangLian) {
    piece->SetLocalPosition({-157, -540, 0});
    piece->SetLocalScale({560, 560, 560});
  }
}
