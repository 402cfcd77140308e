#include "player/dialogs/ConfirmUseItemToResPanel.h"

#include "data/Language.h"
#include "engine/text/Text.h"
#include "player/UserItem.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ConfirmUseItemToResPanel)

void ConfirmUseItemToResPanel::OpenConfirmPanel(UseCount action, const std::string& title, int itemID,
                                                int min, int max, int defaultValue) {
  UIManager::instance().OpenUI(UIConst::confirmUseItemToResPanel,
                               {title, itemID, min, max, defaultValue, std::move(action)});
}

void ConfirmUseItemToResPanel::OnShow(const Args& args) {
  basePopup->InitPopup(args[0].ToText(), [this] { CloseSelf(); });
  mItemID = static_cast<int>(args[1].ToInt());
  min = static_cast<int>(args[2].ToInt());
  max = static_cast<int>(args[3].ToInt());
  UseCallBack = args[5].Or(UseCount());
  baseBar->Init(min, max, args[4].ToInt(), [this](int64_t value) { SelItemNum(value); });
}

void ConfirmUseItemToResPanel::SelItemNum(int64_t value) {
  UserItem item{mItemID, static_cast<int>(value)};
  label_des->SetText(Concat(Text::Format(Language::GetLang("resourceShop_tips_3"), item.GetItemName(), value),
                            "\n", item.GetItemUseFutureTips(item.ItemAmout)));
}

void ConfirmUseItemToResPanel::Max() {
  baseBar->SetValue(max);
}

void ConfirmUseItemToResPanel::Use() {
  if (UseCallBack) UseCallBack(static_cast<int>(baseBar->GetValue()));
  CloseSelf();
}
