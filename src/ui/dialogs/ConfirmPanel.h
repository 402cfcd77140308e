// Asks the player to confirm. Callers use the opener, with an action and finished texts:
//
//   ConfirmPanel::OpenConfirmPanel([this] { Dismiss(); }, Language::GetLang("corfirm_1"), question);
//
// The confirm button runs the action and closes the dialog; the close button only closes it.
#pragma once

#include "engine/widgets/Image.h"
#include "ui/dialogs/QuestionPanel.h"

class ConfirmPanel : public QuestionPanel {
  COMPONENT(ConfirmPanel, QuestionPanel, LabBtn, LabBtn2, LabBtnValue, itemIcon, BtnFree, BtnIcon,
            BtnConfirmClick)
 public:
  // "default_text" is the usual text of a confirm button; any other text is shown as it is.
  static void OpenConfirmPanel(Action action, const std::string& title, const std::string& des,
                               const std::string& btnText = "default_text");
  // With a cost on the button.
  static void OpenConfirmPanel(Action action, const std::string& title, const std::string& des,
                               const std::string& btnText, int itemValue, const std::string& itemIcon);
  // What nobody has asked for: it waits for the main screen, and so for the answer to an open question.
  static void OpenNotice(const std::string& des);
  // Only tells something.
  static void OpenConfirmInfoPanel(const std::string& title, const std::string& des);

  static std::string ButtonText(const std::string& btnText);

  // Action, title, message, button text and, with a cost, its value and icon.
  void OnShow(const Args& args) override;
  void BtnConfirmClick() { Answer(confirmAction); }
  bool IsOptional(std::string_view field) const override { return field != "Popup" && field != "LabDes"; }

 private:
  Label* LabBtn = nullptr;
  Label* LabBtn2 = nullptr;
  Label* LabBtnValue = nullptr;
  Image* itemIcon = nullptr;
  SceneObject* BtnFree = nullptr;  // the plain button
  SceneObject* BtnIcon = nullptr;  // the one with a cost
  Action confirmAction;
};
