// What a founder and an officer both choose for their alliance: flag, language and who may join. The flag
// editor and the list of languages work for the form that is open.
#pragma once

#include "features/alliance/AllianceFlag.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/BaseUI.h"

class Label;
class TextInput;

class AllianceForm : public BasePanel {
  COMPONENT(AllianceForm, BasePanel, flag, joinConditionLabel, languageRequirementLabel, powerInput,
            OnChooseFlagButtonClick, OnChooseLangugeButtonClick, OnPreviousButtonClick, OnNextButtonClick)
 public:
  inline static Ref<AllianceForm> instance;  // the open one
  static constexpr int kMessageLength = 200;

  std::string GetAllianceFlagData() const { return flag->GetData(); }
  virtual void SetAllianceFlagData(const std::string& flagData) { flag->SetData(flagData, true); }
  int GetAllianceLanguage() const { return languageType; }
  void SetAllianceLanguage(int id);

 protected:
  AllianceForm() = default;
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  void SetJoinCondition(int condition);
  // All of it but the announcement.
  pb::AllianceBasicInfo Choices() const;

  AllianceFlag* flag = nullptr;
  Label *joinConditionLabel = nullptr, *languageRequirementLabel = nullptr;
  TextInput* powerInput = nullptr;

  int joinCondition = 0;  // 0: anyone may join, 1: who has applied
  int languageType = 0;   // a row of ConfLanguageType

 private:
  void OnChooseFlagButtonClick();
  void OnChooseLangugeButtonClick();
  void OnPreviousButtonClick() { OnNextButtonClick(); }
  void OnNextButtonClick();
  void OnPowerValueChange(std::string typed, bool byPlayer);
};
