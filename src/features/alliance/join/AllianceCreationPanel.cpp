/*
 * Collects the tag, name, announcement, flag and conditions of a new alliance and asks
 * NewAllianceManager to found it. OnCreateButtonClick checks the inputs, then picks the way to
 * pay: free, by charter or with gold. The last two pass through a dialog or GoldPrices, and each
 * way ends in Create. A refusal comes back to OnCreateAllianceFinish.
 */
#include "features/alliance/join/AllianceCreationPanel.h"

#include "city/BaseBuilding.h"
#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "engine/values/Random.h"
#include "features/alliance/NewAllianceManager.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(AllianceCreationPanel)

namespace {

constexpr int createAllianceItem = 1040015;

// Castle level 5 still pays, level 6 and above does not.
bool IsFree() {
  constexpr int CREATE_ALLIANCE_FREE = 6;
  return CityManager::instance().GetBuildingLevel(BuildingType::CASTLE) >= CREATE_ALLIANCE_FREE;
}

bool HasCharter() {
  return UserResource::instance().GetItemAmout(createAllianceItem) > 0;
}

}  // namespace

void AllianceCreationPanel::OnCreate() {
  AllianceForm::OnCreate();
  tagInput->Init();
  nameInput->Init();
  announcemenInput->characterLimit = kMessageLength;
  announcemenInput->onChange.Add(this, &AllianceCreationPanel::OnAnncouncementValueChanage);
  announcemenInput->SetPlaceholder(Language::GetLang("alliance_label_default_announcement"));
  // The mark starts as valid, since an empty announcement is within the limit and no change has
  // been reported yet.
  announcemenMark->Show(true);
  // A charter may be gained or spent while the form is open, which changes both the icon and the
  // amount.
  RefreshOn({MsgDef::MSG_USERRESOURCE_UPDATE}, &AllianceCreationPanel::ShowCost);
}

void AllianceCreationPanel::OnShow(const Args&) {
  createAllianceCost = Parameters::Int("BuildingAllianceCost", 0);
  // Each part of the flag is drawn separately, so every opening proposes a new one.
  auto any = [] { return Random::Shared().Int(0, 10); };
  flag->SetBadge(any(), true);
  flag->SetPattern(any());
  flag->SetMainColor(any());
  flag->SetStripeColor(any());
  freeCreateAllianceButton->SetActive(IsFree());
  chargeCreateAllianceButton->SetActive(!IsFree());
  ShowCost();
  SetJoinCondition(joinCondition);
  SetAllianceLanguage(languageType);
}

// A charter pays before gold does.
void AllianceCreationPanel::ShowCost() {
  // With a charter the cost reads 1 and shows the item's icon. Without one it is the gold price
  // read in OnShow, which therefore has to be loaded before this runs.
  const bool hasCharter = HasCharter();
  RewardIds::SetIconByID(hasCharter ? createAllianceItem : RewardIds::GOLD, *costIcon);
  goldConsumeLabel->SetText(NumberUtils::GetNumberFormatComma(hasCharter ? 1 : createAllianceCost));
}

void AllianceCreationPanel::OnAnncouncementValueChanage(std::string typed, bool) {
  announcemenMark->Show(Text::Length(typed) <= kMessageLength);
}

void AllianceCreationPanel::OnCreateButtonClick() {
  // The tag is checked before the name, and only the first refusal is told. A null refusal means
  // that the input will do.
  for (const AllianceNameInput* input : {tagInput, nameInput}) {
    if (const char* refusal = input->Refusal()) return UIManager::Tell(refusal);
  }
  if (IsFree()) return Create(false);
  // Makes the callback for a way to pay. The player may take his time to confirm, so it holds a
  // Ref and does nothing if the panel has gone by then.
  auto create = [panel = Ref<AllianceCreationPanel>(this)](bool useGold) {
    return [panel, useGold] {
      if (panel) panel->Create(useGold);
    };
  };
  if (!HasCharter()) {
    return GoldPrices::SpendGold(create(true), createAllianceCost);
  }
  ConfirmPanel::OpenConfirmPanel(create(false), Language::GetLang("corfirm_1"),
                                 Language::GetLang("alliance_create_with_charter"),
                                 Language::GetLang("alliance_label_create_aln"));
}

void AllianceCreationPanel::Create(bool useGold) {
  // Reads the inputs when the request is sent, not when the button was clicked. useGold is false
  // both for a free founding and for one with a charter.
  pb::AllianceBasicInfo alliance = Choices();
  alliance.set_tag(tagInput->Text());
  alliance.set_name(nameInput->Text());
  alliance.set_message(announcemenInput->Text());
  auto refused = [this](int errorCode) { OnCreateAllianceFinish(errorCode); };
  NewAllianceManager::instance().CreateAllianceRequest(alliance, createAllianceItem, useGold,
                                                       {this, {}, refused});
}

void AllianceCreationPanel::OnCreateAllianceFinish(int errorCode) {
  // Code 2004 marks tag and name alike. Other codes change nothing in the form.
  constexpr int kTaken = 2004;
  if (errorCode != kTaken) return;
  tagInput->MarkTaken();
  nameInput->MarkTaken();
}
