// A panel that takes parameters states them as a type, which names the panel:
//
//   struct BankPlan {
//     static constexpr UIDataInfo& panel = UIConst::BankSecondPanel;
//     int id = 0;
//   };
//   class BankSecondPanel : public PanelWith<BankPlan> {
//     COMPONENT(BankSecondPanel, PanelWith<BankPlan>, ...)
//     void Show(const BankPlan& plan) override;
//
// Whoever opens it writes UIManager::Open(BankPlan{.id = 3}), and another type doesn't compile. `Show` runs
// each time the panel is opened, also when it was open already.
//
// Scripts, and those who open panels by name, give loose values. A panel that is opened so has the function
// `static Params From(const Args&)` in its parameters. Any other closes, with a line in the log.
//
// What is about a single thing that many panels show needs no type of its own: PanelWith<GridClickInfo> takes
// a tile of the world map, PanelWith<BaseBuilding> a building. The panel's row in Panels.inc names that
// thing, and UIManager::Open(UIConst::wallPanel, building) opens it.
#pragma once

#include "engine/values/Log.h"
#include "ui/BaseUI.h"
#include "ui/UIConst.h"

template<class Params, class Base = BasePanel>
class PanelWith : public Base {
  COMPONENT_TEMPLATE(PanelWith, Base)
 public:
  using Given = std::conditional_t<std::is_base_of_v<Entity, Params>, Params&, const Params&>;

  void OnShow(const Args& args) final {
    if (auto* params = args[0].template As<Params>()) return Show(*params);
    if constexpr (requires { Params::From(args); }) {
      Show(Params::From(args));
    } else {
      Log::Error(this->Class().name, " was opened without its parameters");
      this->CloseSelf();
    }
  }

 protected:
  virtual void Show(Given params) = 0;
};
