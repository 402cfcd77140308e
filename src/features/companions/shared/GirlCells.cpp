/*
 * Fills list cells from the tables and from what the player has: skills that are active and
 * dresses that are owned show in full colour, the others in grey. Init may run again on the same
 * cell for another entry, and the id it stores decides what a later message or click refers to.
 */
#include "features/companions/shared/GirlCells.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "features/companions/UserGirl.h"
#include "player/UserBuff.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(NewGirlPanelPanel1Item)
REGISTER_COMPONENT(NewGirlPanelPanel3Item)

namespace {

constexpr Color kGrey = Color::Rgb(0x808080);

}  // namespace

// ---- a skill

void NewGirlPanelPanel1Item::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_GIRL_GET_NEW_SKILL, &NewGirlPanelPanel1Item::OnNewSkill);
}

void NewGirlPanelPanel1Item::OnNewSkill(const Message& message) {
  // Every listening cell hears of each new skill; only the one that holds its id plays the effect.
  if (MsgDef::MSG_GIRL_GET_NEW_SKILL.In(message) == skillId) Effect->Play();
}

void NewGirlPanelPanel1Item::Init(int girlId, int newSkillId, const GirlSkill& girlSkill, bool isLast) {
  skillId = newSkillId;
  auto* row = ConfigLoader::Row<ConfBeautySkill>(skillId);
  if (!row) return;
  const bool isActive = UserGirl::instance().IsSkillActive(girlId, skillId);
  LabName->SetColor(Color::Rgb(isActive ? 0xFCE1AC : 0xCCCCCC));
  LabDes->SetColor(Color::Rgb(isActive ? 0xDED3C0 : 0xCCCCCC));
  Lock->SetActive(!isActive);
  LabUnlock->SetText(isActive ? "" : NumberUtils::GetNumberFormatComma(girlSkill.Need));
  Icon->SetColor(isActive ? Color() : kGrey);
  Icon->SetSprite(std::string(row->Icon));
  LabName->SetText(Language::GetLang(row->Name));
  // One buff is shown, the first. The check comes before the dereference, as an empty list has no
  // first entry.
  if (row->EffectBuff.begin() != row->EffectBuff.end()) {
    const auto& [buff, value] = *row->EffectBuff.begin();
    const UserBuff::Content content = UserBuff::GetBuffContent(buff, value, true, true);
    LabDes->SetText(Concat(content.name, " ", content.value));
  }
  Line->SetActive(!isLast);
}

// ---- a dress

void NewGirlPanelPanel3Item::Init(int newId, bool have, int curSkin, std::function<void(int)> newAction) {
  id = newId;
  action = std::move(newAction);
  auto* row = ConfigLoader::Row<ConfBeautySkin>(id);
  Icon->SetSprite(row ? std::string(row->Icon) : "");
  Icon->SetColor(have ? Color() : kGrey);
  Cur->SetActive(id == curSkin);
}

void NewGirlPanelPanel3Item::ItemClick() {
  // Calling an empty std::function would throw, so a cell without an action ignores the click.
  if (action) action(id);
}
