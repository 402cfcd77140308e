/*
 * Judges a tag or name while it is typed and keeps the verdict in result for Refusal.
 * OnValueChange settles length and sameness on the spot and asks the server about the rest; the
 * answer arrives in OnRecvCheckTagOrName, which sets the mark. Init has to run first, with isTag
 * already set, since it installs the filter and the listener.
 */
#include "features/alliance/settings/AllianceNameInput.h"

#include "core/text/TextValidateUtility.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"

REGISTER_COMPONENT(ValidMark)
REGISTER_COMPONENT(AllianceNameInput)

void ValidMark::Show(bool isValid) {
  SetActive(true);
  SetSprite(isValid ? "check" : "close");
  SetColor(isValid ? Color() : Color::Rgb(0xD0503A));
}

void AllianceNameInput::Init(std::optional<std::string> currentText) {
  current = std::move(currentText);
  input->characterLimit = isTag ? kTagLength : kNameMost;
  // The filter keeps its own copy of isTag, so a later change needs another Init.
  input->validate = [isTag = isTag](const std::string&, char32_t typed) {
    const bool fits =
        isTag ? TextValidateUtility::IsEnglishLetter(typed) : !TextValidateUtility::IsCommonSymbol(typed);
    return fits ? typed : 0;
  };
  input->SetPlaceholder(
      Language::GetLang(isTag ? "alliance_label_input_letters_tip" : "alliance_label_input_letters_tip_2"));
  if (current) input->SetText(*current);
  input->onChange.Add(this, &AllianceNameInput::OnValueChange);
  // Until something else is typed, a present text of valid length is refused as unchanged.
  if (current) result = Unchanged;
  if (current) return mark->Show(false);
  if (Text().empty()) mark->SetActive(false);  // nobody is told off before he has typed
}

void AllianceNameInput::OnValueChange(std::string typed, bool) {
  const std::string text = TextValidateUtility::FilterEmoticons(typed);
  if (text != typed) input->SetText(text);
  const int length = Text::Length(text);
  const bool isLong = length >= (isTag ? kTagLength : kNameLeast);
  // The old result may stay here, because Refusal looks at the length before it reads result.
  if (!isLong) return mark->Show(isTag && current && text.empty());  // an alliance may drop its tag
  // Without a current text this is false, so a new alliance's text goes on to the server.
  if (text == current) {
    result = Unchanged;
    return mark->Show(false);
  }
  result = Unknown;
  if (isTag && !current) mark->Show(true);
  // Answers can arrive late: if ABC was asked about and the field now holds ABD, the verdict on
  // ABC is dropped.
  auto told = [this, text](int verdict) {
    if (Text() == text) OnRecvCheckTagOrName(verdict);
  };
  NewAllianceManager::instance().CheckTagOrNameRequest(isTag ? text : "", isTag ? "" : text, {this, told});
}

void AllianceNameInput::OnRecvCheckTagOrName(int verdict) {
  // The server's number is stored as it comes, so Taken, Free and NotAllowed have to keep the
  // values 0, 1 and 2.
  result = verdict;
  mark->Show(result == Free);
}

void AllianceNameInput::MarkTaken() {
  OnRecvCheckTagOrName(Taken);
}

const char* AllianceNameInput::Refusal() const {
  const int length = Text::Length(Text());
  if (isTag && current && length == 0) return nullptr;
  if (isTag && length != kTagLength) return "alliance_label_tag_invalid_tip";
  if (length < kNameLeast) return "alliance_label_name_invalid_tip";
  switch (result) {
    case Taken:
      return isTag ? "alliance_label_tag_exist" : "alliance_label_name_exist";
    case NotAllowed:
      return isTag ? "alliance_panel_16" : "alliance_panel_17";
    case Unchanged:
      return isTag ? "alliance_panel_18" : "alliance_panel_19";
    // Free passes, and so does Unknown: the request itself then decides.
    default:
      return nullptr;
  }
}
