/*
 * Lets the player choose a piece of equipment, one of its sockets, and a drawing or gem for that
 * socket. GemInlay holds the choice; clicks in its lists change it through ChooseSocket or Choose,
 * and both end in Refresh, which rebuilds the choices, redraws the lists and fills the card. The
 * card only sends requests through UserEquipment or opens the panel for raising a gem. What came
 * of them arrives as messages, which lead back to Refresh.
 */
#include "features/gems/GemInlay.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/equipment/GemPopups.h"
#include "features/equipment/UserEquipment.h"
#include "features/shop/store/UserPurchase.h"
#include "ui/Refresher.h"
#include "ui/UIManager.h"
#include "ui/WhileShown.h"
#include "ui/lists/ShowFromStart.h"

REGISTER_COMPONENT(GemInlay)
REGISTER_COMPONENT(GemSocket)
REGISTER_COMPONENT(GemChoiceCard)
REGISTER_COMPONENT(GemPiece)
REGISTER_COMPONENT(GemChoiceItem)

// ---- the choice of a socket

void GemInlay::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_USEREQUIP_UPDATE, MsgDef::MSG_USERGEMMAP_UPDATE}, &GemInlay::Refresh);
  WhileShown::Listen(this, MsgDef::MSG_USERGEM_UPDATE, &GemInlay::OnGems);
  WhileShown::Listen(this, MsgDef::MSG_GEM_PUT_ON_OR_OFF, &GemInlay::OnPutOnOrOff);
  WhileShown::Listen(this, MsgDef::MSG_GEM_UPGRADE, &GemInlay::OnUpgrade);
}

void GemInlay::OnEnable() {
  // The function holds this page, so OnDisable has to take it away again. Without a piece it gives
  // nothing, which differs from a socket whose gem is 0.
  GemCreateSuccessPanel::chosenSocket = [this]() -> std::optional<GemCreateSuccessPanel::Socket> {
    if (!Piece()) return std::nullopt;
    return GemCreateSuccessPanel::Socket{showEquip, GemThere()};
  };
}

void GemInlay::OnDisable() {
  GemCreateSuccessPanel::chosenSocket = nullptr;
}

// What he wears comes first.
void GemInlay::Init(int64_t equipId, int tag) {
  pieces = UserEquipment::instance().GetCompleteEquipment();
  // Compared by state, then by item id, the greatest first. That worn pieces lead depends on Worn
  // being the higher state.
  std::ranges::sort(pieces, std::greater(),
                    [](auto& piece) { return std::pair(piece->state, piece->itemId); });
  TrHaveEquip->SetActive(!pieces.empty());
  TrNoEquip->SetActive(pieces.empty());
  Pieces->CreateScrollView<GemPiece>(&pieces);
  Maps->CreateScrollView<GemChoiceItem>(&maps);
  Gems->CreateScrollView<GemChoiceItem>(&gems);
  auto found = std::ranges::find(pieces, equipId, &EquipmentPiece::equipId);
  if (found != pieces.end()) {
    constexpr int kStrength = 8;
    Pieces->MoveToIndex(static_cast<int>(found - pieces.begin()), kStrength);
  } else {
    // An unknown piece gives way to the first. With no pieces at all this is still the end, which
    // becomes id 0 below.
    found = pieces.begin();
  }
  const int sockets = static_cast<int>(Sockets.size());
  ChooseSocket(found == pieces.end() ? 0 : (*found)->equipId, tag >= 1 && tag <= sockets ? tag : 1);
}

void GemInlay::ChooseSocket(int64_t equipId, int tag) {
  showEquip = equipId;
  showGemTag = tag;
  // A choice made for another socket means nothing here; empty, it lets FindChoices pick the
  // default.
  wanted = {};
  Refresh();
  Maps->ResetToBegin();
  Gems->ResetToBegin();
}

void GemInlay::GemTagClick(const std::string& tag) {
  const int chosen = Text::Parse<int>(tag).value_or(1);
  // A second click on the same socket keeps the choice and the lists' positions.
  if (chosen != showGemTag) ChooseSocket(showEquip, chosen);
}

void GemInlay::Choose(const GemChoice& choice) {
  wanted = choice;
  Refresh();
}

// ---- what there is to choose

PieceRecord GemInlay::Piece() const {
  return UserEquipment::instance().Find(showEquip);
}

int GemInlay::GemThere() const {
  const PieceRecord piece = Piece();
  // Tags count from 1 and gems from 0: tag 3 reads gems[2]. Negative entries become 0, so that
  // callers need only ask whether there is more than 0.
  return piece ? std::max(piece->gems[static_cast<size_t>(showGemTag) - 1], 0) : 0;
}

// Drawings that are in use come first, then the best; the gem in the socket comes before those in the bag.
void GemInlay::FindChoices() {
  const UserEquipment& owner = UserEquipment::instance();
  const PieceRecord piece = Piece();
  // Without a piece, or a row for it, the choices are those of the BATTLE type.
  const int type = piece && piece->ConfigData() ? piece->ConfigData()->Type : UserEquipment::BATTLE;
  maps.clear();
  for (int id : UserEquipment::GetGemMapByTypeAndTag(type, showGemTag)) {
    maps.push_back({GemChoice::Map, id, 0});
  }
  // True is greater than false: of 101 and 103 in use and 205 not, the order is 103, 101, 205.
  std::ranges::sort(maps, std::greater(),
                    [&](auto& map) { return std::pair(owner.IsGemMapActive(map.id), map.id); });
  gems.clear();
  for (int id : owner.GetUserGemByTypeAndTag(type, showGemTag)) {
    gems.push_back({GemChoice::InBag, id, owner.UserGems.at(id)});
  }
  std::ranges::sort(gems, std::greater(), &GemChoice::id);
  const int there = GemThere();
  // Put in after the sorting, which would otherwise move it among the others by its id.
  if (there > 0) gems.insert(gems.begin(), {GemChoice::InSocket, there, 0});

  shown = {};
  for (auto* list : {&maps, &gems}) {
    // The entry is taken from the fresh list, so its count is the present one. Drawings and gems
    // differ in kind, so at most one list has a match, and an empty wish matches nothing.
    auto found = std::ranges::find_if(*list, [&](auto& choice) { return choice.IsSame(wanted); });
    if (found != list->end()) shown = *found;
  }
  if (shown.kind == GemChoice::None) {
    // The default is the gem in the socket. For an empty socket it is the first drawing, even if
    // the bag has gems, and the first gem only where there are no drawings.
    const auto& first = there > 0 || maps.empty() ? gems : maps;
    if (!first.empty()) shown = first[0];
  }
  // Only an empty wish is filled in. One that wasn't found is kept, so it is shown as soon as a
  // later refresh finds it.
  if (wanted.kind == GemChoice::None) wanted = shown;
}

void GemInlay::Refresh() {
  // A new login replaces the records.
  for (PieceRecord& known : pieces) {
    // A piece that is no longer found keeps its last record in the list.
    if (PieceRecord now = UserEquipment::instance().Find(known->equipId)) known = std::move(now);
  }
  // Has to come before the lists and the card are drawn: the items ask IsChosen, which reads what
  // this sets.
  FindChoices();
  const PieceRecord piece = Piece();
  for (size_t i = 0; i < Sockets.size(); ++i) {
    Sockets[i]->Show(piece ? piece->gems[i] : 0, static_cast<int>(i) + 1 == showGemTag);
  }
  for (UILoopGrid* list : {Pieces, Maps, Gems}) list->RefreshData();
  NoGem->SetActive(gems.empty());
  Card->SetActive(shown.kind != GemChoice::None);
  NoCard->SetActive(shown.kind == GemChoice::None);
  // With id 0 for a missing piece the card offers no putting on.
  if (shown.kind != GemChoice::None) Card->Init(shown, piece ? showEquip : 0, GemThere());
}

// ---- what the player's requests have done

// One that is answered by an event of its own is shown with that.
void GemInlay::OnGems(const Message& message) {
  if (!MsgDef::MSG_USERGEM_UPDATE.In(message)) Get<Refresher>()->Soon();
}

void GemInlay::OnPutOnOrOff(const Message& message) {
  auto* change = MsgDef::MSG_GEM_PUT_ON_OR_OFF.In(message);
  if (!change) return;
  // The gem moves between bag and socket, and the choice follows it there.
  wanted = {change->isPutOn ? GemChoice::InSocket : GemChoice::InBag, change->gemId, 0};
  Get<Refresher>()->Soon();
}

void GemInlay::OnUpgrade(const Message& message) {
  if (wanted.kind != GemChoice::InSocket) {
    // The next level of a gem is the next id: raising 301 in the bag makes 302 the choice. A
    // choice in the socket needs no change, since IsSame ignores the id there.
    wanted = {GemChoice::InBag, MsgDef::MSG_GEM_UPGRADE.In(message) + 1, 0};
  }
  Get<Refresher>()->Soon();
}

// ---- buttons

void GemInlay::BtnClick() {
  UIManager& ui = UIManager::instance();
  ui.CloseUI(UIConst::GemPanel);
  ui.OpenUI(UIConst::equipmentPanel);
}

void GemInlay::BtnResGemClick() {
  // The first of the two packs that can be had is offered; the message comes only if neither can.
  for (int pack : {32, 33}) {
    if (UserPurchase::instance().PackFor(pack)) return UserPurchase::instance().GetItemByPurchase({pack});
  }
  UIManager::Tell("purchase_notturnedon_tip");
}

// ---- its lists

void GemPiece::Show(const PieceRecord& row) {
  piece = row;
  auto* page = handleUI<GemInlay>();
  const bool isShown = page->IsShown(*piece);
  Frame->SetSprite(isShown ? "row_selected" : "row");
  if (auto* data = piece->ConfigData()) {
    Bg->SetSprite(RewardIds::GetItemBgNameByQuality(data->Quality));
    Icon->SetSprite(std::string(data->Icon));
    LabName->SetText(Language::GetLang(data->Name));
  }
  HaveEquiped->SetActive(piece->state == EquipmentPiece::Worn);
  for (size_t i = 0; i < Sockets.size(); ++i) {
    // Without isShown the socket of this number would be marked in every piece.
    Sockets[i]->Show(piece->gems[i], isShown && static_cast<int>(i) + 1 == page->ShowGemTag());
  }
}

void GemPiece::Click() {
  auto* page = handleUI<GemInlay>();
  // Another piece is opened at the socket number that was chosen before.
  page->ChooseSocket(piece->equipId, page->ShowGemTag());
}

void GemPiece::GemClick(const std::string& tag) {
  handleUI<GemInlay>()->ChooseSocket(piece->equipId, Text::Parse<int>(tag).value_or(1));
}

void GemChoiceItem::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_USERITEM_UPDATE},
                &GemChoiceItem::RefreshRed);
}

void GemChoiceItem::Show(const GemChoice& row) {
  // Kept because RefreshRed runs again on messages, and a click comes later still.
  choice = row;
  Gem->Show(choice.id, handleUI<GemInlay>()->IsChosen(choice));
  Gem->SetGrey(choice.kind == GemChoice::Map && !UserEquipment::instance().IsGemMapActive(choice.id));
  LabNum->SetText(
      choice.kind == GemChoice::InBag ? Concat("x", NumberUtils::GetNumberFormatKMBT(choice.count)) : "");
  HaveEquiped->SetActive(choice.kind == GemChoice::InSocket);
  RefreshRed();
}

// The drawing can be put to use, or used.
void GemChoiceItem::RefreshRed() {
  const bool isActive = UserEquipment::instance().IsGemMapActive(choice.id);
  // For a drawing with id 300 this asks about the cost of 300 until it is in use, and then about
  // that of gem 301.
  Red->SetActive(choice.kind == GemChoice::Map &&
                 UserEquipment::IsGemResEnough(isActive ? choice.id + 1 : choice.id));
}

void GemSocket::Show(int gem, bool isChosen) {
  // No gem and a gem without a config row both show as an empty socket.
  auto* row = gem > 0 ? ConfigLoader::Row<ConfGem>(gem) : nullptr;
  Mark->SetActive(isChosen);
  Filled->SetActive(row);
  Empty->SetActive(!row);
  if (!row) return;
  Filled->SetSprite(RewardIds::GetItemBgNameByQuality(row->Quality));
  Icon->SetSprite(std::string(row->Icon));
  LabLevel->SetText(row->Level > 0 ? Concat("+", row->Level) : "");
}

void GemSocket::SetGrey(bool isGrey) {
  for (Image* part : {Filled, Icon}) part->SetGrey(isGrey);
}

// ---- the chosen one

void GemChoiceCard::OnCreate() {
  Refresher::On(this,
                {MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_USERITEM_UPDATE, MsgDef::MSG_USERGEMMAP_UPDATE},
                &GemChoiceCard::RefreshCosts);
}

void GemChoiceCard::Init(const GemChoice& newChoice, int64_t newEquipId, int gemThere) {
  choice = newChoice;
  equipId = newEquipId;
  Card->InitGem(choice.id);
  const bool isMap = choice.kind == GemChoice::Map;
  Map->SetActive(isMap);
  Gem->SetActive(!isMap);
  // The buttons below belong to gems, and their part is hidden for a drawing.
  if (isMap) return RefreshCosts();
  // Only a gem from the bag can be put on, and only if there is a piece. Whether the socket is
  // filled then decides between the equip and the replace button.
  const bool canPutOn = choice.kind == GemChoice::InBag && equipId > 0;
  BtnEquip->SetActive(canPutOn && gemThere == 0);
  BtnReplace->SetActive(canPutOn && gemThere > 0);
  BtnRemove->SetActive(choice.kind == GemChoice::InSocket);
  // GetMaxLevelGem gives the last id of the gem's kind; at that id there is nothing to raise.
  BtnUpgrade->SetActive(choice.id < UserEquipment::GetMaxLevelGem(choice.id));
}

// To use a drawing costs what it says itself; afterwards, what the first gem of its kind does.
void GemChoiceCard::RefreshCosts() {
  // The messages come for gems too, which have no costs here.
  if (choice.kind != GemChoice::Map) return;
  const bool isActive = UserEquipment::instance().IsGemMapActive(choice.id);
  // The same id serves for the costs listed and for whether the button can be used, so the two
  // agree.
  const int made = isActive ? choice.id + 1 : choice.id;
  Costs->Clear();
  if (auto* row = ConfigLoader::Row<ConfGem>(made)) {
    for (auto* cost : {&row->CostResource, &row->CostItem}) {
      for (auto [what, amount] : *cost) Costs->AddItem<CostResItemMore>(false)->Init(what, amount);
    }
  }
  Costs->Reposition();
  BtnActive->SetActive(!isActive);
  BtnCreate->SetActive(isActive);
  (isActive ? BtnCreate : BtnActive)->SetUsable(UserEquipment::IsGemResEnough(made));
}

void GemChoiceCard::Activate() {
  UserEquipment::instance().GemMapActiveRequest(choice.id);
}

void GemChoiceCard::Create() {
  // Has to stay the id that RefreshCosts works out for a drawing in use, or the player would see
  // the price of another gem.
  UserEquipment::instance().GemCreateRequest(choice.id + 1);
}

void GemChoiceCard::PutOn() {
  // The request names the piece and the gem, but not the socket.
  if (equipId > 0) UserEquipment::instance().GemPutOnOrOffRequest(equipId, choice.id, true);
}

void GemChoiceCard::TakeOff() {
  if (equipId > 0) UserEquipment::instance().GemPutOnOrOffRequest(equipId, choice.id, false);
}

void GemChoiceCard::Upgrade() {
  // The piece goes along only for a gem that sits in it; for one in the bag it is 0.
  UIManager::Open(GemToRaise{choice.id, choice.kind == GemChoice::InSocket ? equipId : 0});
}
