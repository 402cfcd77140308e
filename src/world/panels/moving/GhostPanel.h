// The buttons below a ghost with which the player chooses a place: they go with it, and can't be pressed
// where it can't stand. As long as it is on the screen they are, too. Each way out of the panel takes the
// ghost off the map.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "ui/pinned/BasePanel_3D.h"
#include "world/ghosts/WorldGhost.h"

class GhostPanel : public BasePanel_3D {
  COMPONENT(GhostPanel, BasePanel_3D, kept, sureBtn, objection, reason, OnCancelBtnClick)
 public:
  void OnCancelBtnClick() { CloseSelf(); }
  void CloseSelf() override;

 protected:
  void GoWith(WorldGhost* placed);
  void OnCreate() override;
  void OnFrame() override;
  void OnLateFrame() override;
  virtual bool IsBlocked() const { return ghost->occupy; }

  std::vector<SceneObject*> kept;    // what stays in sight, each by itself
  std::vector<Button*> sureBtn;      // all that give the order
  SceneObject* objection = nullptr;  // says why it can't stand there
  Label* reason = nullptr;
  Ref<WorldGhost> ghost;

 private:
  void KeepInSight(SceneObject& shown, Vector2 home) const;
  std::vector<Vector2> homes;  // of what is kept, where there is room
};
