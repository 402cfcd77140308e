/*
 * Shows the player's own lord and lets him change what he wears. The figures come from shared
 * managers such as UserGeneral and UserEquipment, and the messages joined in OnCreate redraw the
 * panel whenever those change. Slots and pieces keep no choice of their own: they hand a click to
 * the panel, which holds showType, showPart and chosen and then redraws them. Only the statistics
 * are asked of the server here, so their page stays shut until the answer has come.
 */
#include "features/hero/GeneralSelfPanel.h"

#include <algorithm>

#include "city/CityManager.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/device/Device.h"
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/equipment/EquipmentTip.h"
#include "features/equipment/UserEquipment.h"
#include "features/hero/GeneralSides.h"
#include "features/hero/UserGeneral.h"
#include "features/rankings/RankPanel.h"
#include "features/shop/QuickShopPanel.h"
#include "features/shop/store/UserPurchase.h"
#include "features/skins/GeneralSkinPanel.h"
#include "features/skins/UserSkin.h"
#include "hud/HudEntry.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/SwitchServerData.h"
#include "player/UserEnergy.h"
#include "player/tips/ItemTips.h"
#include "proto/ArtifactMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(GeneralEquipSelfItem)
REGISTER_COMPONENT(GeneralEquipItem)
REGISTER_COMPONENT(GeneralSelfPanel)

namespace {

// The badge uses the same count as talentDot in the panel, so the two agree.
const HudEntry entry{{
    .name = "GeneralIcon",
    .place = HudPlace::Header,
    .icon = "",
    .caption = "general_panel_1",
    .open = [] { UIManager::instance().OpenUI(UIConst::generalSelfPanel); },
    .badge = []() -> int64_t { return UserGeneral::instance().CurTalentPoint(); },
    .isDot = true,
    .changedBy = {MsgDef::MSG_GENERAL_TALENT_UPDATE, MsgDef::MSG_USERGENERAL_UPDATE},
}};

int LordLevel() {
  return UserGeneral::instance().UserGeneralMsg().level();
}

// Null when the place is empty, so callers test the record before they read it.
PieceRecord WornAt(int type, int part) {
  for (const PieceRecord& piece : UserEquipment::instance().GetCompleteEquipmentByTypeAndPart(type, part)) {
    if (piece->state == EquipmentPiece::Worn) return piece;
  }
  return nullptr;
}

constexpr int kPieces = 22;         // type of the packs with development equipment
// Compared with the tens of a slot's name: "31" is the first artifact place.
constexpr int kArtifacts = 3;       // kind of slot, after development and fighting equipment
constexpr int kArtifactPlaces = 1;  // in use

// Gives 0 for no artifact. The part only decides whether the place is in use and doesn't choose
// among artifacts, which is enough while kArtifactPlaces is 1.
int WornArtifact(int part) {
  int worn = 0;
  if (part > kArtifactPlaces) return worn;
  for (const auto& [id, artifact] : UserEquipment::instance().UserArtifacts) {
    if (artifact->equipped() == 1 && artifact->owneruid() == PlayerInfo::Uid()) worn = id;
  }
  return worn;
}

}  // namespace

// ---- what he wears

// A dot tells of a better piece in the bag that he may wear already.
void GeneralEquipSelfItem::RefreshUI() {
  const int type = Type(), part = Part();
  const PieceRecord worn = WornAt(type, part);
  // An id of 0 stands for an empty place. Artifacts are looked up on their own, since they are
  // kept in UserArtifacts and not among the pieces.
  const int id = type == kArtifacts ? WornArtifact(part) : worn ? worn->itemId : 0;
  ItemCommon->SetActive(id > 0);
  NoIcon->SetActive(id == 0);
  if (id > 0) {
    ItemCommon->InitItem(id, -1);
  } else if (type != kArtifacts) {
    NoIcon->SetSprite(Concat("noEquip_", part));
  }
  // An empty place counts as group 0, so a piece of any higher group lights the dot. With group 3
  // worn and a piece of group 4 and Condition 20 in the bag, the dot is dark at lord level 19 and
  // lit at 20.
  const int group = worn ? worn->ConfigData()->Group : 0;
  const auto all = UserEquipment::instance().GetCompleteEquipmentByTypeAndPart(type, part);
  Red->SetActive(std::ranges::any_of(all, [&](const PieceRecord& piece) {
    const ConfEquipment::Item& row = *piece->ConfigData();
    return piece->state == EquipmentPiece::InBag && row.Group > group && row.Condition <= LordLevel();
  }));
  Select->SetActive(object->InParents<GeneralSelfPanel>()->IsShowEquip(type, part));
}

void GeneralEquipSelfItem::ItemClick() {
  // Stops before SelectSlot, so the page and the choice stay as they were.
  if (Type() == kArtifacts && Part() > kArtifactPlaces) {
    return UIManager::Tell("common_not_open");
  }
  object->InParents<GeneralSelfPanel>()->SelectSlot(Type(), Part());
}

void GeneralEquipItem::Init(const PieceRecord& newPiece, bool isSelected) {
  piece = newPiece;
  ItemCommon->InitItem(piece->itemId, -1);
  ItemCommon->Sel(isSelected);
  HaveEquiped->SetActive(piece->state == EquipmentPiece::Worn);
}

void GeneralEquipItem::ItemClick() {
  object->InParents<GeneralSelfPanel>()->SelectPiece(piece);
}

// ---- the panel

void GeneralSelfPanel::OnCreate() {
  // MSG_USERGENERAL_UPDATE stands in two lists: the panel is redrawn at once from what is known,
  // and the statistics are asked for anew because they may have changed too.
  RefreshOn({MsgDef::MSG_USERGENERAL_UPDATE, MsgDef::MSG_GENERAL_TALENT_UPDATE,
             MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE, MsgDef::MSG_USEREQUIP_UPDATE,
             MsgDef::MSG_GET_GENERAL_ARTIFACT_EQUIP_INFO},
            &GeneralSelfPanel::RefreshUI);
  RefreshOn({MsgDef::MSG_USERGENERAL_UPDATE}, &GeneralSelfPanel::GeneralInfoRequest);
  RefreshOn({MsgDef::MSG_ENERGY_UPDATE}, &GeneralSelfPanel::RefreshEnergy);
  // The two answers differ in their record type, but GeneralDetail::Of turns both into the same
  // rows, so one template serves them.
  Listen(Packet(ProtoDef::GENERAL_GET_INFO), &GeneralSelfPanel::OnRecvGeneralInfo<pb::GeneralDetailMsg>);
  Listen(Packet(ProtoDef::GENERAL_GET_INFO_SECOND),
         &GeneralSelfPanel::OnRecvGeneralInfo<pb::NewGeneralDetailMsg>);
}

void GeneralSelfPanel::OnShow(const Args&) {
  AudioManager::instance().PlayEffect("U_019");
  // Comes first, because the panel may have been left on another page: it drops the old choice and
  // makes the profile the active page before SlideIn moves it.
  ShowPanel1();
  GeneralSides::SlideIn(Equip, pages[Profile]);
  GeneralInfoRequest();
  RefreshUI();
}

void GeneralSelfPanel::RefreshUI() {
  const UserGeneral& lord = UserGeneral::instance();
  const pb::UserGeneralMsg& general = lord.UserGeneralMsg();
  const NewAllianceManager& alliance = NewAllianceManager::instance();
  Image->Init(general.photo(), BaseDepth() + 3);
  LabName->SetText(general.name());
  LabAlliance->SetText(alliance.AllianceId < 1
                           ? Language::GetLang("general_panel_18")
                           : UiUtils::AddBrackets(alliance.AllianceTag, alliance.AllianceName));
  LabKingdom->SetText(std::to_string(general.serverid()));
  LabCatch->SetText(general.signature().empty() ? Language::GetLang("general_panel_15")
                                                : general.signature());
  // BtnMyOfficial takes a profile message, so one is put together from what is known here instead
  // of being fetched.
  pb::SimpleUserProfileResp self;
  self.set_name(general.name());
  self.set_tag(alliance.AllianceTag);
  self.set_head(general.photo());
  self.set_headurl(general.photourl());
  self.set_headskin(UserSkin::instance().GetCurSkinByType(UserSkin::BORDER));
  BtnMyOfficial->Show(lord.MyKingOffical, self);

  talentDot->SetActive(lord.CurTalentPoint() > 0);

  Slider1->SetValue(lord.GetExpSlider());
  const std::string exp = NumberUtils::GetNumberFormatComma(lord.GetExpCur());
  // The text with the experience needed takes three values, the one for a lord who can't rise any
  // further only two.
  LabSlider1->SetText(lord.CanUpGeneralLevel()
                          ? Text::Format(Language::GetLang("general_panel_29"), general.level(), exp,
                                         NumberUtils::GetNumberFormatComma(lord.GetExpMax()))
                          : Text::Format(Language::GetLang("general_panel_30"), general.level(), exp));
  RefreshEnergy();
  for (GeneralEquipSelfItem* slot : slots) slot->RefreshUI();
  // On the other pages showType and showPart name no place for equipment, so there is no list to
  // build.
  if (shownPage == Equipment) RefreshPanel3();
}

void GeneralSelfPanel::RefreshEnergy() {
  const int have = UserEnergy::instance().CurPveEnergy(),
            most = UserEnergy::instance().GetMaxEnergy(UserEnergy::PVE);
  Slider2->SetPart(have, most);
  LabSlider2->SetText(PartOf(have, most));
}

// ---- its pages

// A later page slides in over the others, and out again on the way back.
void GeneralSelfPanel::ShowPage(Page page) {
  // With the same page on both sides, Cover would hide the page it had just shown.
  if (page == shownPage) return;
  // The page with the higher number is the upper one in both directions. From Profile (0) to
  // Equipment (2), Equipment slides in over Profile; on the way back it slides out and uncovers
  // Profile. The objects in pages must therefore stand in the order of the enum.
  const bool isOnward = page > shownPage;
  GeneralSides::Cover(pages[isOnward ? shownPage : page], pages[isOnward ? page : shownPage], isOnward);
  shownPage = page;
}

// The fields are set before the slots are redrawn, because each slot asks IsShowEquip whether it
// is the chosen one. The pair -1, -1 chooses none. Dropping chosen lets RefreshPanel3 pick a piece
// for the new place.
void GeneralSelfPanel::Mark(int type, int part) {
  showType = type;
  showPart = part;
  chosen = nullptr;
  for (GeneralEquipSelfItem* slot : slots) slot->RefreshUI();
}

void GeneralSelfPanel::ShowPanel1() {
  Mark(-1, -1);
  ShowPage(Profile);
}

void GeneralSelfPanel::ShowPanel2() {
  if (!hasDetails) return;
  Mark(-1, -1);
  ShowPage(Details);
  // The list gets the address of details, so a later answer can fill the same vector and needs
  // only RefreshData.
  UILoopGrid->CreateScrollView<GeneralDetailItem>(&details);
}

void GeneralSelfPanel::SelectSlot(int type, int part) {
  if (IsShowEquip(type, part)) return;
  // Must come before RefreshPanel3, which reads the place from showType and showPart.
  Mark(type, part);
  ShowPage(type == kArtifacts ? Artifacts : Equipment);
  if (type == kArtifacts) return Panel4->Open();
  RefreshPanel3();
  // Done only for a new place. SelectPiece and RefreshUI rebuild the list too, and there the
  // player keeps his position in it.
  GridPanel3->object->InParents<ScrollView>()->ResetPosition();
}

// ---- his statistics

void GeneralSelfPanel::GeneralInfoRequest() {
  // From here until the answer ShowPanel2 does nothing. A details page that is already open keeps
  // its old rows meanwhile.
  hasDetails = false;
  if (UserGeneral::IsSecondGeneralInfo()) {
    NetworkService::GameClientSend(ProtoDef::GENERAL_GET_INFO_SECOND, {});
  } else {
    NetworkService::GameClientSend(ProtoDef::GENERAL_GET_INFO, {});
  }
}

template<class Record>
void GeneralSelfPanel::OnRecvGeneralInfo(const Message& message) {
  details = GeneralDetail::Of(GameBase::Packet::Read<Record>(message));
  hasDetails = true;
  // The list is created in ShowPanel2, so before that page is shown there is nothing to refresh.
  if (shownPage == Details) UILoopGrid->RefreshData();
}

// ---- his equipment

// The one that is worn comes first, then the better sets.
void GeneralSelfPanel::RefreshPanel3() {
  auto pieces = UserEquipment::instance().GetCompleteEquipmentByTypeAndPart(showType, showPart);
  // False sorts before true, and the negated Order puts higher sets first. A worn piece of Order 2
  // and two in the bag of Order 3 and 5 give (false, -2), (true, -3), (true, -5), and so the
  // sequence 2, 5, 3. A piece whose group has no row counts as Order 0.
  std::ranges::stable_sort(pieces, {}, [](const PieceRecord& piece) {
    auto* set = ConfigLoader::Row<ConfEquipmentGroup>(piece->ConfigData()->Group);
    return std::pair(piece->state != EquipmentPiece::Worn, set ? -set->Order : 0);
  });
  // A choice that is still in the list is kept. Otherwise the first piece is taken, which is the
  // worn one if there is one; an empty list leaves none.
  if (std::ranges::count(pieces, chosen) == 0) chosen = pieces.empty() ? nullptr : pieces[0];
  GridPanel3->Clear();
  for (const PieceRecord& piece : pieces)
    GridPanel3->AddItem<GeneralEquipItem>(false)->Init(piece, piece == chosen);
  GridPanel3->Reposition();
  LabNo->SetActive(pieces.empty());
  EquipTip->SetActive(chosen != nullptr);
  if (chosen) {
    std::vector<pb::UserEquipmentMsg> set;
    for (const PieceRecord& piece : UserEquipment::instance().GetGroups(chosen->ConfigData()->Group))
      set.push_back(piece->ToMessage());
    EquipmentTip::Explain(*EquipTip, chosen->ToMessage(), set);
  }

  const PieceRecord worn = WornAt(showType, showPart);
  // Items are compared, not single pieces, so a second copy of the worn item counts as worn as
  // well. At most one of the three buttons shows: equip for an empty place, replace for another
  // item, take off for the same one.
  const bool isWorn = worn && chosen && worn->itemId == chosen->itemId;
  BtnEquip->SetActive(chosen && !worn);
  BtnReplace->SetActive(chosen && worn && !isWorn);
  BtnUnEquip->SetActive(isWorn);
  BtnEquip->SetUsable(std::ranges::any_of(
      pieces, [](const PieceRecord& piece) { return piece->ConfigData()->Condition <= LordLevel(); }));
  // Only a place without any piece offers a way to get one: the blacksmith for fighting equipment,
  // otherwise a pack, if there is one to be had.
  constexpr int kFighting = 2;
  BtnBlacksmith->SetActive(pieces.empty() && showType == kFighting);
  BtnBuy->SetActive(pieces.empty() && showType != kFighting && UserPurchase::instance().PackFor(kPieces));
}

void GeneralSelfPanel::SelectPiece(const PieceRecord& piece) {
  // Copied before the refresh, because the reference leads into the clicked GeneralEquipItem, and
  // the refresh clears the grid that holds it.
  chosen = piece;
  RefreshPanel3();
}

// ---- buttons

void GeneralSelfPanel::BtnEquipClick() {
  if (chosen) UserEquipment::instance().Wear(*chosen);
}

void GeneralSelfPanel::BtnUnEquipClick() {
  // Looks up the worn piece again instead of using chosen, which may be another copy with its own
  // equipId.
  if (const PieceRecord worn = WornAt(showType, showPart))
    UserEquipment::instance().Equip_DownBody(worn->equipId);
}

void GeneralSelfPanel::BtnBlacksmithClick() {
  // Below level 1 there is no blacksmith to visit, so the player is told and this panel stays
  // open.
  if (CityManager::instance().GetBuildingLevel(BuildingType::BLACKSMITH) < 1) {
    return UIManager::Tell("general_panel_24");
  }
  CloseSelf();
  UIManager::instance().OpenUI(UIConst::equipmentPanel);
}

void GeneralSelfPanel::BtnBuyClick() {
  // Asks for the same type that RefreshPanel3 tested before it showed the button.
  UserPurchase::instance().GetItemByPurchase({kPieces});
}

void GeneralSelfPanel::BtnArmyClick() {
  UIManager::instance().OpenUI(UIConst::defaultFormationPanel);
}
void GeneralSelfPanel::BtnTitleClick() {
  constexpr int kSkinSwitch = 7;
  if (!SwitchServerData::instance().GetSwitchBool(kSkinSwitch)) {
    return UIManager::Tell("common_not_open");
  }
  UIManager::Open(SkinChoice{.hasAll = false});
}
void GeneralSelfPanel::BtnTalentClick() {
  UIManager::instance().OpenUI(UIConst::generalTalentPanel);
}
void GeneralSelfPanel::BtnSkillClick() {
  UIManager::instance().OpenUI(UIConst::GeneralSkillPanel);
}
void GeneralSelfPanel::BtnRankClick() {
  UIManager::Open(RankingsToShow{.canReturn = true});
}
void GeneralSelfPanel::BtnSettingClick() {
  UIManager::instance().OpenUI(UIConst::GameSettingPanel);
}
void GeneralSelfPanel::BtnCatchClick() {
  UIManager::instance().OpenUI(UIConst::generalChangeCatchPanel);
}
void GeneralSelfPanel::BtnImageClick() {
  UIManager::instance().OpenUI(UIConst::generalChangeImagePanel);
}
void GeneralSelfPanel::BtnRenameClick() {
  UIManager::instance().OpenUI(UIConst::generalRenamePanel);
}
void GeneralSelfPanel::BtnPlus1Click() {
  QuickShop::OpenForLord(QuickShop::PLAYEREXP);
}
void GeneralSelfPanel::BtnPlus2Click() {
  QuickShop::OpenForLord(QuickShop::PLAYERENERGY);
}
void GeneralSelfPanel::BtnCopyClick() {
  Device::CopyToClipboard(LabName->Text());
  UIManager::Tell("general_panel_2");
}
