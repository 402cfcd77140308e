// A button that names what it costs: amber and costly (Input.h) while that is gold, otherwise green.
//
//   <CostButton field="btnFinish" key="finish_now" click="Finish"><Cost field="labGold"/></CostButton>
//   <CostButton key="common.upgrade" click="Upgrade"><Cost icon="clock" field="labTime"/></CostButton>
#pragma once

#include "engine/widgets/Button.h"

class CostButton : public Component {
  COMPONENT(CostButton, Component)
 public:
  std::vector<const ClassInfo*> Companions() const override { return {&Button::StaticClass()}; }

 protected:
  void OnEnable() override;
  void OnLateFrame() override;

 private:
  Ref<SceneObject> costs;
  Ref<Image> icon;
  bool isGold = false;
  float ownLookTime = 0.3f;  // as its layout says
};
