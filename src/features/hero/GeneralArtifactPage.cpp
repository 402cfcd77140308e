/*
 * Shows the kingdom's artifacts as a grid with the details of one, and lets the player put on or
 * take off his own. Open draws the list already held and asks for a new one; the answer replaces
 * it and Refresh draws again. The choice is kept as an id and not as a pointer, so it outlives the
 * list. RefreshPanel4 writes back the id really shown, and the equip buttons act on that one.
 */
#include "features/hero/GeneralArtifactPage.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/EquipmentTables.h"
#include "engine/text/Text.h"
#include "features/equipment/UserEquipment.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/tips/ItemTips.h"
#include "proto/ArtifactMsg.pb.h"
#include "ui/Refresher.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/Travel.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(GeneralArtifactEquipItem)
REGISTER_COMPONENT(GeneralArtifactPage)

namespace {

// Compared with the number in artifact.state(), so the order, which gives 0, 1 and 2, must stay.
enum State { Free, Held, Away };

bool IsOwn(const pb::ArtifactInfo& artifact) {
  return artifact.state() == Held && artifact.owneruid() == PlayerInfo::Uid();
}

// The level of the camps that it can be won from.
int DropLevel(int id) {
  // The level is the second number of DropType1: a list of 7 and 3 gives 3. A missing row or a
  // shorter list gives 0.
  auto* row = ConfigLoader::Row<ConfArtifact>(id);
  const std::vector<int> drop = NumberList(row ? row->DropType1 : "");
  return drop.size() > 1 ? drop[1] : 0;
}

std::string WhereToGet(int id) {
  auto* row = ConfigLoader::Row<ConfArtifact>(id);
  return row ? Text::Format(Language::GetLang(row->DropDesc), DropLevel(id)) : "";
}

void ShowText(Label* label, const std::string& text) {
  label->SetActive(!text.empty());
  label->SetText(text);
}

}  // namespace

void GeneralArtifactEquipItem::Init(const pb::ArtifactInfo& artifact, bool isSelected) {
  ItemCommon->InitItem(artifact.itemid(), -1);
  ItemCommon->Sel(isSelected);
  HaveEquiped->SetActive(IsOwn(artifact) && artifact.equipped() == 1);
}

void GeneralArtifactEquipItem::ItemClick() {
  object->InParents<GeneralArtifactPage>()->Select(ItemCommon->itemKey);
}

// ---- the page

GeneralArtifactPage::GeneralArtifactPage() : artifacts(std::make_unique<pb::ArtifactInfoList>()) {}
// Defined here, where ArtifactInfoList is a complete type; the header only declares it, and
// unique_ptr could not delete it there.
GeneralArtifactPage::~GeneralArtifactPage() = default;

void GeneralArtifactPage::OnCreate() {
  Listen(MsgDef::MSG_GET_GENERAL_ARTIFACT_EQUIP_INFO, &GeneralArtifactPage::OnRecvArtifactEquipList);
  Refresher::On(this, {Packet(ProtoDef::PUSH_LOGIN_PUSH)}, &GeneralArtifactPage::Open);
}

void GeneralArtifactPage::Open() {
  Refresh();
  WorldMap::instance().SendGetArtifactInfo();
}

void GeneralArtifactPage::OnRecvArtifactEquipList(const Message& message) {
  auto* told = MsgDef::MSG_GET_GENERAL_ARTIFACT_EQUIP_INFO.In(message);
  if (!told) return;
  *artifacts = *told;
  auto& list = *artifacts->mutable_artifactlist();
  // Entries without a row in the config are dropped before anything is drawn from them.
  list.erase(std::remove_if(list.begin(), list.end(),
                            [](auto& one) { return !ConfigLoader::Row<ConfArtifact>(one.itemid()); }),
             list.end());
  std::ranges::stable_sort(list, {}, [](auto& one) { return one.itemid(); });
  Refresh();
}

// Falls back to the first artifact when nothing is chosen yet or the chosen id has left the list,
// and gives null just for an empty list. The pointer leads into artifacts, so it must not be kept
// past the next answer.
const pb::ArtifactInfo* GeneralArtifactPage::Chosen() const {
  for (const pb::ArtifactInfo& artifact : artifacts->artifactlist()) {
    if (artifact.itemid() == chosen) return &artifact;
  }
  return artifacts->artifactlist_size() > 0 ? &artifacts->artifactlist(0) : nullptr;
}

void GeneralArtifactPage::Select(int id) {
  chosen = id;
  Refresh();
}

void GeneralArtifactPage::Refresh() {
  const pb::ArtifactInfo* shown = Chosen();
  GridPanel4->Clear();
  // Chosen points into this same list, so comparing addresses is enough to find the selected
  // entry.
  for (const pb::ArtifactInfo& artifact : artifacts->artifactlist())
    GridPanel4->AddItem<GeneralArtifactEquipItem>(false)->Init(artifact, &artifact == shown);
  GridPanel4->Reposition();
  EquipTip->SetActive(shown != nullptr);
  // For an empty list the default message stands in. Its id and state are 0, so both equip buttons
  // and the owner's labels are hidden, and chosen goes back to 0.
  RefreshPanel4(shown ? *shown : pb::ArtifactInfo::default_instance());
}

// Where it is, and what the player can do about that.
void GeneralArtifactPage::RefreshPanel4(const pb::ArtifactInfo& artifact) {
  const int id = artifact.itemid();
  const bool isOwn = IsOwn(artifact), isOthers = artifact.state() == Held && !isOwn;
  chosen = id;
  BtnArtifactEquip->SetActive(isOwn && artifact.equipped() != 1);
  BtnArtifactUnEquip->SetActive(isOwn && artifact.equipped() == 1);
  // Gives an empty string when the condition fails, which makes ShowText hide the label. The
  // arguments are worked out either way.
  auto text = [](bool isTrue, const char* key, auto... arguments) {
    return isTrue ? Text::Format(Language::GetLang(key), arguments...) : std::string();
  };
  ShowText(haveUserLabel, text(isOthers, "general_panel_31", artifact.ownername()));
  ShowText(labelXY, text(isOthers, "rally_detail_panel_x_y", artifact.ownerx(), artifact.ownery()));
  // A free artifact tells where it can be won, one that is away has a fixed text, and a held one
  // leaves this label hidden.
  ShowText(getLabel,
           artifact.state() == Free ? WhereToGet(id) : text(artifact.state() == Away, "general_panel_32"));
  ShowText(fightDesLabel, text(isOthers, "artifact_first_drop_des", Language::GetLang("artifact_fight_des"),
                               WhereToGet(id)));
  // Id 0 comes from the empty list: there is nothing to explain, and Refresh has already hidden
  // the tip.
  if (id == 0) return;
  ItemTips::Explain(*EquipTip, id);
  if (isOwn) EquipTip->SetReadyAt(artifact.skillfinishtime());
}

void GeneralArtifactPage::BtnArtifactEquipClick() {
  UserEquipment::instance().Equip_UpArtifactBody(chosen);
}

void GeneralArtifactPage::BtnArtifactUnEquipClick() {
  UserEquipment::instance().Equip_DownArtifactBody(chosen);
}

void GeneralArtifactPage::BtnArtifactLabelXY() {
  const pb::ArtifactInfo* artifact = Chosen();
  if (!artifact) return;
  Travel::ToTile(artifact->ownerx(), artifact->ownery());
}

void GeneralArtifactPage::BtnArtifactExplain() {
  constexpr int kStar = 1530100, kMap = 1530200, kDrum = 1530400;
  // The levels fill the text by position: the map's first, then the star's, then the drum's, which
  // is not the order of the constants above.
  ConfirmPanel::OpenConfirmInfoPanel(
      Language::GetLang("artifact_title"),
      Text::Format(Language::GetLang("artifact_des"), DropLevel(kMap), DropLevel(kStar), DropLevel(kDrum)));
}
