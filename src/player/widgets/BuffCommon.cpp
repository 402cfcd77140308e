/*
 * Fills a row for one buff with the icon, name and text that UserBuff::GetBuffContent makes of its
 * id and value. The Init methods and InitEffect differ only in what they ask of it, and all end in
 * Show.
 */
#include "player/widgets/BuffCommon.h"

#include "player/UserBuff.h"

REGISTER_COMPONENT(BuffCommon)
REGISTER_COMPONENT(Effect_buffCommon)

void BuffCommon::SetGray(bool isGray) {
  constexpr float kFaint = 0.5f;
  for (Widget* part : std::initializer_list<Widget*>{Icon, LabName, LabValue}) {
    if (part) part->SetAlpha(isGray ? kFaint : 1);
  }
}

void BuffCommon::Show(const std::string& icon, const std::string& name, const std::string& value) {
  // Only the icon is optional, so the labels are used unchecked.
  if (Icon) Icon->SetSprite(icon);
  LabName->SetText(name);
  LabValue->SetText(value);
}

void BuffCommon::Init(int id, int64_t value) {
  auto [icon, name, text] = UserBuff::GetBuffContent(id, value, true, true);
  Show(icon, name, text);
}

void BuffCommon::Init(int id, int64_t curValue, int64_t nextValue, const std::string& curColor,
                      const std::string& nextColor) {
  auto [icon, name, text] = UserBuff::GetBuffContent(id, curValue, nextValue, curColor, nextColor, true);
  Show(icon, name, text);
}

void Effect_buffCommon::InitEffect(int key, int64_t value) {
  // Differs from Init in the last flag.
  auto [icon, name, text] = UserBuff::GetBuffContent(key, value, true, false);
  Show(icon, name, text);
}
