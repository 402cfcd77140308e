/*
 * Fills the overlay of a city or camp with its owner's name, its level, a frame for the name and a
 * slot where the owner's office and artifacts take turns. ShowPoint does this whenever the overlay
 * is given a point or the language changes, and leaves the turns in displayNames. SecUpdate counts
 * the seconds and has UpdateArtifact show the entry at i. Overlays are used again for other
 * points, so ShowPoint must also switch off what a point lacks.
 */
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/EquipmentTables.h"
#include "data/tables/EventWarTables.h"
#include "engine/text/Text.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UiUtils.h"
#include "world/points/PointSkins.h"
#include "world/points/WorldMapOverlay.h"

REGISTER_COMPONENT(WorldMapItem_3D)

namespace {

constexpr Color kOwn = Color::Rgb(0xFFEB04), kFriend = Color::Rgb(0x00FF00), kFree = Color::Rgb(0xFFFFFF),
                kFoe = Color::Rgb(0xFF0000);
constexpr int kTurn = 6;  // seconds for each artifact

}  // namespace

void WorldMapItem_3D::ShowPoint() {
  SetPlayerName(OwnerName());
  const int64_t mine = MyAlliance();
  const int theirs = point->owner().aid();
  // The order matters: a point without an owner is red before alliances are compared. Without mine
  // > 0, a player and an owner who both have alliance 0 would match and show as friends instead of
  // white.
  fixedNameLabel->SetColor(IsMine()                     ? kOwn
                           : !point->has_owner()        ? kFoe
                           : mine > 0 && theirs == mine ? kFriend
                           : theirs < 1                 ? kFree
                                                        : kFoe);
  ShowSign();

  displayNames.clear();
  const pb::WorldPointExpandInfo& more = point->expandinfo();
  if (more.has_artifactinfo() && point->pointtype() == pb::WorldPointMsg::PLAYER_CITY) {
    if (more.offcierid() > 0) displayNames.push_back({more.offcierid(), true});
    for (int id : more.artifactinfo().artifactlist()) displayNames.push_back({id, false});
  }
  artifact->SetActive(!displayNames.empty());
  // The index i isn't set back, so the turns go on from where they stood; UpdateArtifact brings it
  // into range when the new list is shorter.
  count = 0;
  UpdateArtifact();
}

// Names are shown as their owners wrote them.
std::string WorldMapItem_3D::OwnerName() const {
  const pb::SimpleUserProfileResp& owner = point->owner();
  if (IsMine() && point->pointtype() == pb::WorldPointMsg::PLAYER_CITY) {
    return Language::GetLang("worldmap_mycity_name");
  }
  return owner.aid() < 1 ? owner.name() : UiUtils::NameOf(owner);
}

void WorldMapItem_3D::SetPlayerName(const std::string& text) {
  constexpr int kBeforeName = 38, kAfterName = 12, kLeast = 90;
  fixedNameLabel->SetText(text);
  fixedLevelNameLabel->SetText(Concat(point->level()));
  // The width is that of the text set above. A name 60 wide gives 38 + 60 + 12 = 110; one 30 wide
  // gives 80, which is raised to 90.
  level_name_fixed->SetWidth(std::max(kBeforeName + fixedNameLabel->Width() + kAfterName, kLeast));
  level_name_fixed->object->SetLocalPosition(
      {0, BelowFoot(static_cast<float>(std::max(point->width(), 1))), 0});
}

// The frame that the owner's skin gives his name. The player's own city has a golden one, and lies above
// others.
void WorldMapItem_3D::ShowSign() {
  constexpr int kNameFrames = 2, kOnTop = 10;
  auto* skin = PointSkins::Worn(*point, kNameFrames);
  fixed_sign->SetActive(skin != nullptr);
  if (skin) fixed_sign->SetSprite(std::string(skin->NameBorderB));
  const bool isOwnCity = IsMine() && point->pointtype() == pb::WorldPointMsg::PLAYER_CITY;
  fixed_own->SetActive(isOwnCity && !skin);
  for (Widget* widget : object->AllInChildren<Widget>(true)) widget->SetDepth(isOwnCity ? kOnTop : 0);
}

void WorldMapItem_3D::SecUpdate() {
  // An empty list leaves count alone. From 0, the sixth call brings it to 6 and turns to the next
  // entry.
  if (displayNames.empty() || ++count < kTurn) return;
  count = 0;
  UpdateArtifact();
}

void WorldMapItem_3D::UpdateArtifact() {
  if (displayNames.empty()) return;
  constexpr Color kLight = Color::Rgb(0xFFE9A0), kRed = Color::Rgb(0xFF6A4A), kLeader = Color::Rgb(0xFFC020);
  // With three entries, i goes through 0, 1 and 2, then arrives here as 3 and starts again at 0.
  if (i >= displayNames.size()) i = 0;
  const DisplayContent& shown = displayNames[i++];
  if (!shown.isPost) {
    artifactGlow->SetColor(kLight);
    auto* row = ConfigLoader::Row<ConfArtifact>(shown.id);
    if (row) artifactIcon->SetSprite(std::string(row->Icon));
    return;
  }
  auto* post = ConfigLoader::Row<ConfEventKingBattleOfficial>(shown.id);
  if (!post) return;
  artifactIcon->SetSprite(std::string(post->Icon));
  artifactGlow->SetColor(post->Type == 0 ? kLeader : post->Type == 2 ? kRed : kLight);
}
