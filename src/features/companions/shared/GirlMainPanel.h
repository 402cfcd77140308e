// What the two panels of the companions have in common; the server chooses which of them opens.
#pragma once

#include "ui/BaseUI.h"

class GirlMainPanel : public BasePanel {
  COMPONENT(GirlMainPanel, BasePanel, GetShowGirl)
 public:
  // The one that is open, or none.
  static GirlMainPanel* Shown() { return shown; }
  // Whom it shows; 0 while none is open.
  static int ShownGirl() { return shown ? shown->GetShowGirl() : 0; }

  virtual int GetShowGirl() const = 0;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  inline static Ref<GirlMainPanel> shown;
};
