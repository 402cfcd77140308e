/*
 * Shows how much the player has of the resource in its field, redraws whenever resources change,
 * and offers the button to buy more only if GoldPrices can sell it.
 */
#include "features/companions/shared/GirlResBar.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "ui/Refresher.h"

REGISTER_COMPONENT(GirlResBar)

void GirlResBar::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_USERRESOURCE_UPDATE}, &GirlResBar::Refresh);
  Refresh();
}

void GirlResBar::Refresh() {
  LabCount->SetText(NumberUtils::GetNumberFormatComma(UserResource::instance().GetResourceByType(resource)));
  BtnAdd->SetActive(GoldPrices::CanBuyResource(resource));
}

void GirlResBar::BtnAddClick() {
  GoldPrices::BuyResource(resource);
}
