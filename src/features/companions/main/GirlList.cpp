/*
 * Fills the rows of the folding list. A row is either a section's title or a companion, and the
 * outer item holds a child for each kind and shows the one that fits. Taps go out as messages, and
 * each companion's row then marks or unmarks itself by comparing ids, so a new choice needs no
 * rebuild of the list.
 */
#include "features/companions/main/GirlList.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "features/companions/UserGirl.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(ThirdGirlPanelLeftItem)
REGISTER_COMPONENT(ThirdGirlPanelLeftTittleItem)
REGISTER_COMPONENT(ThirdGirlPanelLeftPhotoItem)

void ThirdGirlPanelLeftItem::Show(const ThirdGirlPanelLeftData& row) {
  const bool isTitle = row.Id == 0;
  TittleCache->SetActive(isTitle);
  PhotoCache->SetActive(!isTitle);
  if (isTitle) {
    TittleCache->Init(row.Have, row.isOn);
  } else {
    PhotoCache->Init(row.Id, row.Have, row.isOn);
  }
}

// ---- a section's title

void ThirdGirlPanelLeftTittleItem::Init(bool newHave, bool isOpen) {
  have = newHave;
  LabTitle->SetText(Language::GetLang(have ? "hero_haved" : "hero_nohave"));
  Expend->SetActive(isOpen);
  Collect->SetActive(!isOpen);
}

void ThirdGirlPanelLeftTittleItem::ItemClick() {
  // The flag names the section: the panel folds or opens those who have joined on true, the others
  // on false.
  MsgDef::MSG_THIRD_TITTLE_SELECT.Send(have);
}

// ---- a companion

void ThirdGirlPanelLeftPhotoItem::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_THIRD_PHOTO_SELECT, &ThirdGirlPanelLeftPhotoItem::OnSelect);
  WhileShown::Listen(this, MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE,
                     &ThirdGirlPanelLeftPhotoItem::OnRenamed);
}

void ThirdGirlPanelLeftPhotoItem::Init(int newId, bool have, bool isChosen) {
  // Both are set before the look-up, so OnSelect and ItemClick go by the new companion even if the
  // table has no row for her.
  id = newId;
  select = isChosen;
  auto* row = ConfigLoader::Row<ConfBeauty>(id);
  if (!row) return;
  Icon->SetSprite(std::string(row->Icon));
  Select->SetActive(select);
  const Color color = have ? Color() : Color(0.5f, 0.5f, 0.5f, 1);
  for (Widget* part : std::initializer_list<Widget*>{Bg, Icon, LabName}) part->SetColor(color);
  ShowName();
}

void ThirdGirlPanelLeftPhotoItem::ShowName() {
  LabName->SetText(UserGirl::instance().GetGirlName(id));
}

void ThirdGirlPanelLeftPhotoItem::OnSelect(const Message& message) {
  select = MsgDef::MSG_THIRD_PHOTO_SELECT.In(message) == id;
  Select->SetActive(select);
}

void ThirdGirlPanelLeftPhotoItem::ItemClick() {
  // A tap on the chosen one sends nothing, which would otherwise start her page anew.
  if (!select) MsgDef::MSG_THIRD_PHOTO_SELECT.Send(id);
}
