/*
 * Shows another lord with his looks, alliance, equipment, artifact and statistics, and offers to
 * invite him, to write to him or, as king, to give him an office or a box. Show fills everything
 * from one message and copies what the buttons need later into two members: player serves the
 * invitation and the chat, profile the king's buttons. player has to be set before ShowEquipment,
 * which compares the artifact's owner with its uid.
 */
#include "features/hero/GeneralOtherPanel.h"

#include "core/AudioManager.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/EquipmentTables.h"
#include "engine/device/Device.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/chat/ChatManager.h"
#include "features/equipment/EquipmentTip.h"
#include "features/hero/GeneralSides.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/Kingdom.h"
#include "features/throne/hall/KingBattleAllocationBoxPanel.h"
#include "features/throne/hall/KingBattleOfficialPanel.h"
#include "player/PlayerInfo.h"
#include "proto/ArtifactMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(GeneralEquipOtherItem)
REGISTER_COMPONENT(GeneralOtherPanel)

namespace {

const ConfEquipment::Item* RowOf(const pb::UserEquipmentMsg& piece) {
  return ConfigLoader::Row<ConfEquipment>(piece.itemid());
}

}  // namespace

// ---- what he wears

// A tap tells of the piece, and of the others of its set that he wears.
void GeneralEquipOtherItem::Init(const pb::UserEquipmentList& resEquip,
                                 const pb::UserEquipmentList& battleEquip) {
  constexpr int kBattle = 2;
  // The object's name tells the slot's place as two numbers: 2_5 is part 5 of the battle
  // equipment, while 1_5 is part 5 of the other set. A name that does not give two numbers leaves
  // the slot untouched.
  const std::vector<int> place = NumberList(object->Name(), '_');
  if (place.size() != 2) return;
  const auto& worn = (place[0] == kBattle ? battleEquip : resEquip).userequipmentlist();
  const pb::UserEquipmentMsg* piece = nullptr;
  // The loop does not stop at a match, so the last piece for this part counts.
  for (const pb::UserEquipmentMsg& other : worn) {
    auto* row = RowOf(other);
    if (row && row->Parts == place[1]) piece = &other;
  }
  ItemCommon->SetActive(piece != nullptr);
  NoIcon->SetActive(!piece);
  if (!piece) return NoIcon->SetSprite(Concat("noEquip_", place[1]));
  std::vector<pb::UserEquipmentMsg> set;
  for (const pb::UserEquipmentMsg& other : worn) {
    auto* row = RowOf(other);
    // RowOf(*piece) cannot be null here, as the piece was found through its row. The piece itself
    // joins the set too.
    if (row && row->Group == RowOf(*piece)->Group) set.push_back(other);
  }
  // The lambda holds copies of the piece and its set, because it runs on a later tap, when the
  // message may be gone.
  ItemCommon->InitEquMsg(piece->itemid(),
                         [piece = *piece, set](TipCard& card) { EquipmentTip::Explain(card, piece, set); });
}

void GeneralOtherPanel::ShowEquipment(const pb::GeneralViewMsg& view) {
  const pb::UserGeneralMsg& general = view.general();
  for (GeneralEquipOtherItem* slot : slots) slot->Init(general.developmentequip(), general.fightingequip());
  int worn = 0;
  for (const pb::ArtifactInfo& one : general.commonartifact().artifactlist()) {
    // An entry counts only if it is both worn and his own; otherwise worn stays 0, which means no
    // artifact.
    if (one.equipped() == 1 && one.owneruid() == player.uid()) worn = one.itemid();
  }
  artifact->SetActive(worn != 0);
  noArtifact->SetActive(worn == 0);
  if (worn != 0) artifact->InitItem(worn, -1);
}

// ---- the panel

void GeneralOtherPanel::Show(const OtherLord& lord) {
  const pb::GeneralViewMsg& view = lord.view;
  player.set_uid(lord.uid);
  player.set_nickname(view.general().name());
  player.set_photo(view.general().photo());
  AudioManager::instance().PlayEffect("U_019");
  GeneralSides::SlideIn(Equip, Panel1);

  const pb::UserGeneralMsg& general = view.general();
  Image->Init(general.photo(), BaseDepth() + 3);
  LabName->SetText(general.name());
  LabAlliance->SetText(view.alliancetag().empty()
                           ? Language::GetLang("general_panel_18")
                           : UiUtils::AddBrackets(view.alliancetag(), view.alliancename()));
  LabKingdom->SetText(std::to_string(general.serverid()));
  LabCatch->SetText(general.signature());
  LabCatch->SetActive(!general.signature().empty());
  profile.set_uid(lord.uid);
  profile.set_name(general.name());
  profile.set_aid(static_cast<int>(view.allianceid()));
  profile.set_tag(view.alliancetag());
  profile.set_head(general.photo());
  profile.set_headurl(general.photourl());
  profile.set_headskin(view.headskin());
  // The badge hides itself when the number stands for no known office.
  BtnMyOfficial->Show(view.kingofficial(), profile);
  // Being king is not enough: the lord must also belong to the player's own kingdom.
  kingsButtons->SetActive(KingBattleManager::IsKingBattleSwitch() && KingBattleManager::IsMeKing() &&
                          general.serverid() == PlayerInfo::Kingdom());
  // An alliance id below 1 counts as having no alliance.
  inviteButton->SetActive(NewAllianceManager::instance().IsAtLeastR4() && view.allianceid() < 1);
  // Resets the button, which may still be spent from an invitation to the lord shown before.
  ShowInvited(false);
  ShowEquipment(view);
  Grid->CreateScrollView<GeneralDetailItem>(GeneralDetail::Of(view));
}

void GeneralOtherPanel::BtnCopyClick() {
  Device::CopyToClipboard(LabName->Text());
  UIManager::Tell("general_panel_2");
}

void GeneralOtherPanel::ShowInvited(bool isInvited) {
  inviteButton->SetUsable(!isInvited);
  inviteButtonLabel->SetText(Language::GetLang(isInvited ? "alliance_btn_invited" : "alliance_btn_invite"));
}

void GeneralOtherPanel::BtnAllianceClick() {
  // The uid is captured by value when the request is sent. If the panel shows another lord by the
  // time the answer comes, the two differ and his button stays usable.
  NewAllianceManager::instance().InvitePlayerRequest(player, {this, [this, invited = player.uid()] {
                                                                if (player.uid() == invited)
                                                                  ShowInvited(true);
                                                              }});
}

void GeneralOtherPanel::BtnRightClick() {
  // Copied before the panel closes, so that the message does not depend on a member of a closed
  // panel.
  const pb::AllianceMemberInfo partner = player;
  CloseSelfAndParents();
  ChatManager::SendMessageToUser(partner.uid(), partner.nickname(), std::to_string(partner.photo()));
}

// ---- for the king

void GeneralOtherPanel::BtnOfficial() {
  // A reference to the shared manager, so the callback may capture it by reference and still use
  // it after this method has returned.
  KingBattleManager& manager = KingBattleManager::instance();
  manager.GetOfficialInfoRequest({this,
                                  [this, &manager] {
                                    // Checked only in the callback, once the request for the
                                    // offices has been answered. A result above 0 means that he
                                    // holds one already, and then a message takes the place of the
                                    // panel.
                                    if (manager.KingdomOf().GetOfficialByUser(profile.uid()) > 0) {
                                      return UIManager::Tell("king_hall_panel_28");
                                    }
                                    UIManager::Open(KingdomOffices{.player = profile});
                                  }},
                                 0);
}

void GeneralOtherPanel::BtnKingBox() {
  KingBattleManager& manager = KingBattleManager::instance();
  manager.SendGetBoxInfo({this,
                          [this, &manager] {
                            // The same order as for the offices: the box data is asked for first,
                            // and a lord who already has a box gets no second choice panel, just
                            // the message.
                            if (manager.KingdomOf().IsUserGetBox(profile.uid())) {
                              return UIManager::Tell("king_battle_allocation_box_panel_3");
                            }
                            UIManager::Open(KingdomBoxes{.player = profile});
                          }},
                         0);
}
