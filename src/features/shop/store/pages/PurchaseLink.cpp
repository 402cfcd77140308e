// Where players meet outside the game. Who runs it sets the addresses; without any the store has no such tab.
#include "data/Parameters.h"
#include "engine/device/Device.h"
#include "features/shop/store/PurchasePages.h"
#include "player/SwitchServerData.h"

// Shows up to two buttons, one for each address that is set in Parameters. The tab below reads the
// same two keys, which is why they are public.
class PurchaseLink : public PurchaseDetailPanel {
  COMPONENT(PurchaseLink, PurchaseDetailPanel, btn1, btn2, Btn1Click, Btn2Click)
 public:
  static constexpr std::string_view kChat = "Linecommunication", kForum = "Discordcommunication";

  void Show(int) override {
    SetActive(true);
    btn1->SetActive(!Parameters::Text(kChat).empty());
    btn2->SetActive(!Parameters::Text(kForum).empty());
    ResetDepth();
  }

 private:
  // The address is read at the tap and not kept from Show(), so it is the one set at that moment.
  void Btn1Click() { Device::OpenAddress(std::string(Parameters::Text(kChat))); }
  void Btn2Click() { Device::OpenAddress(std::string(Parameters::Text(kForum))); }

  SceneObject *btn1 = nullptr, *btn2 = nullptr;
};

REGISTER_COMPONENT(PurchaseLink)

namespace {

const PurchaseTab links{{.type = LINK, .order = 140, .page = "PurchaseLink", .isListed = [] {
                           constexpr int kLinks = 37;
                           // The switch has to be on and at least one address set. With just one
                           // of them the tab is listed and the page shows a single button.
                           return SwitchServerData::instance().GetSwitchBool(kLinks) &&
                                  !(Parameters::Text(PurchaseLink::kChat).empty() &&
                                    Parameters::Text(PurchaseLink::kForum).empty());
                         }}};

}  // namespace
