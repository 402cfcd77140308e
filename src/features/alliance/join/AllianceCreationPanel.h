// The form in which an alliance is founded. It is free from the sixth level of the castle on; before that it
// takes a charter, or gold.
#pragma once

#include "features/alliance/settings/AllianceForm.h"
#include "features/alliance/settings/AllianceNameInput.h"

class AllianceCreationPanel : public AllianceForm {
  COMPONENT(AllianceCreationPanel, AllianceForm, tagInput, nameInput, announcemenInput, announcemenMark,
            goldConsumeLabel, costIcon, freeCreateAllianceButton, chargeCreateAllianceButton,
            OnCreateButtonClick)
 public:
  void OnShow(const Args& args) override;
  void SetAllianceFlagData(const std::string& flagData) override { flag->SetData(flagData); }

 protected:
  void OnCreate() override;

 private:
  void OnAnncouncementValueChanage(std::string typed, bool byPlayer);
  void ShowCost();
  void OnCreateButtonClick();
  void Create(bool useGold);
  void OnCreateAllianceFinish(int errorCode);

  AllianceNameInput *tagInput = nullptr, *nameInput = nullptr;
  TextInput* announcemenInput = nullptr;
  ValidMark* announcemenMark = nullptr;
  Label* goldConsumeLabel = nullptr;
  Image* costIcon = nullptr;
  SceneObject *freeCreateAllianceButton = nullptr, *chargeCreateAllianceButton = nullptr;
  int createAllianceCost = 0;
};
