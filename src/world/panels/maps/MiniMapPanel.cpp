/*
 * Draws one kingdom as a rhombus with signs for the player's city and his alliance, and turns taps
 * on it into camera moves. OnShow requests the signs, which come in through OnRecvMinimapList, and
 * picks the kingdom in currentK; Step changes it. RefreshMap then renews what depends on it,
 * ShowSigns included. PlaceOf lays the signs out in the map's own units, and TileAt goes the other
 * way for a tap.
 */
#include "world/panels/maps/MiniMapPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/WorldTables.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "hud/HudEntry.h"
#include "player/PlayerInfo.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapDef.h"
#include "world/panels/maps/KingdomPicture.h"

REGISTER_COMPONENT(MiniMapPanel)
REGISTER_COMPONENT(MiniMapSignItem)

namespace {

const HudEntry miniMap{{
    .name = "BtnMiniMap",
    .place = HudPlace::Map,
    .order = 10,
    .icon = "globe",
    .caption = "minimap_panel_name",
    .open = [] { UIManager::instance().OpenUI(UIConst::miniMapPanel); },
    .changedBy = {},
}};

// The kingdom is a rhombus: x grows to the lower right, y to the upper right. Half its width and height, in
// the map's own units.
constexpr Vector2 kHalf{350, 195};
constexpr float kTiles = WorldMapDef::WorldMapSize.x;

// Tile (0, 0) lands at (-350, 0), the left corner, and the middle of the kingdom at (0, 0). Where
// x is greatest and y is 0, the result is the bottom corner, (0, -195).
Vector2 PlaceOf(Vector2Int tile) {
  const auto x = static_cast<float>(tile.x) / kTiles, y = static_cast<float>(tile.y) / kTiles;
  return {(x + y - 1) * kHalf.x, (y - x) * kHalf.y};
}
Vector2Int TileAt(Vector2 place) {
  // These are x + y and y - x as parts of the kingdom's side, so half their difference and half
  // their sum give back x and y. Floor matters at the edge: just outside, -0.3 must become -1,
  // since a plain cast would make it 0 and OnbgClick would take it for a tile of the kingdom.
  const float across = place.x / kHalf.x + 1, up = place.y / kHalf.y;
  return {static_cast<int>(std::floor((across - up) / 2 * kTiles)),
          static_cast<int>(std::floor((across + up) / 2 * kTiles))};
}

// The steps' neighbours, as WorldServerList counts them, and where each lies on the screen.
constexpr struct {
  // An entry's index is also that of its button in btns and its label in areaLabs.
  int neighbour;
  Vector2 side;
} kSteps[] = {{6, {-1, 1}}, {0, {1, 1}}, {4, {-1, -1}}, {2, {1, -1}}};

WorldServerList& Kingdoms() {
  return WorldMap::instance().worldServerlist;
}

// Of a kingdom that has none there: -1.
int NeighbourOf(int64_t kingdom, int direction) {
  const std::vector<int>& neighbours = Kingdoms().GetNeighbourIdLocal(kingdom);
  return direction < std::ssize(neighbours) ? neighbours[static_cast<size_t>(direction)] : -1;
}

void Visit(int x, int y, int64_t kingdom) {
  WorldMapCamera* camera = WorldMapCamera::Instance;
  if (camera)
    camera->QuickLocateCity(static_cast<float>(x), static_cast<float>(y), static_cast<int>(kingdom));
  UIManager::instance().CloseUI(UIConst::miniMapPanel);
}

}  // namespace

void MiniMapPanel::OnCreate() {
  Listen(MsgDef::MSG_MINIMAP_LIST, &MiniMapPanel::OnRecvMinimapList);
  land->SetTexture(KingdomPicture::Get());
  // The height is pressed to 195 / 350, about 0.56, the proportion PlaceOf uses, so that signs and
  // land agree.
  for (SceneObject* group : tilted) group->SetLocalScale({1, kHalf.y / kHalf.x, 1});
  bg->onMoved = [this] {
    // onMoved also comes with a drag, where the signs need no new size.
    if (bg->Zoom() != shownZoom) ShowSigns();
  };
}

void MiniMapPanel::OnShow(const Args&) {
  WorldMap::instance().SendMiniMapReq();
  currentK = Kingdoms().curFocusId;
  if (currentK == 0) currentK = PlayerInfo::Kingdom();  // out on the sea
  ShowLegend();
  RefreshMap();
  bg->Center({});
}

void MiniMapPanel::RefreshMap() {
  const int own = PlayerInfo::Kingdom();
  const pb::SeverInfo* info = Kingdoms().GetServerInfo(static_cast<int>(currentK));
  areaLabel->SetText(Text::Format(Language::GetLang("king_hall_panel_2"), info ? info->name() : "",
                                  info ? std::to_string(info->serverid()) : ""));
  kingLabel->SetText(Text::Format(
      Language::GetLang("king_hall_panel_3"),
      info && info->has_king() ? UiUtils::NameOf(info->king()) : Language::GetLang("general_panel_18")));
  kingFlag->SetSprite(KingBattleManager::GetKindomFlagIcon(info ? info->flag() : 0));

  for (size_t i = 0; i < std::size(kSteps); ++i) {
    const int neighbour = NeighbourOf(currentK, kSteps[i].neighbour);
    btns[i]->SetActive(neighbour != -1);
    areaLabs[i]->SetText(Text::Format(Language::GetLang("world_map_state_title"), neighbour));
  }
  for (int i = 0; i < std::ssize(Items); ++i) {
    // Items[0] is the shown kingdom, Items[i] its neighbour in direction i - 1. A neighbour is
    // marked only where it is the player's own.
    const bool isOwn = (i == 0 ? currentK : NeighbourOf(currentK, i - 1)) == own;
    Items[i]->SetActive(i == 0 || isOwn);
    Items[i]->SetColor(isOwn ? Theme::kGood : Theme::kBrass);
  }
  ShowSigns();
}

void MiniMapPanel::Step(const std::string& direction) {
  // The text is an index into kSteps, not a direction: "2" leads to neighbour 4, at the lower
  // left. What isn't a number counts as 0, and the remainder keeps the index within the table.
  const auto& step = kSteps[static_cast<size_t>(Text::Parse<int>(direction).value_or(0)) % std::size(kSteps)];
  const int neighbour = NeighbourOf(currentK, step.neighbour);
  if (neighbour == -1) return;
  currentK = neighbour;
  RefreshMap();
  // It comes in from where it lies.
  constexpr float kSeconds = 0.3f;
  bg->Center({});
  // Centring first gives the place to end at. The map is then set off by half the kingdom's width
  // and height and slides back.
  const Vector3 rest = bg->object->LocalPosition();
  bg->object->SetLocalPosition(rest + Vector3(step.side.x * kHalf.x, step.side.y * kHalf.y));
  Tween::MoveLocal(bg->object, rest, kSeconds).Play();
}

// ---- the signs

void MiniMapPanel::OnRecvMinimapList(const Message& message) {
  auto* places = MsgDef::MSG_MINIMAP_LIST.In(message);
  if (!places) return;
  UiUtils::Clear(center);
  UiUtils::Clear(selfPos);
  // There are many of them, close together: they look small, but a finger finds them as well as the others.
  constexpr float kSmall = 0.6f;
  for (const pb::PointMsg& member : places->memberpoints()) {
    // The face is shrunk, not the sign itself, whose scale ShowSigns overwrites.
    AddSign(member, center, "member_icon", 1)->face->SetLocalScale({kSmall, kSmall, 1});
  }
  if (places->has_leaderpoint()) AddSign(places->leaderpoint(), center, "leader_icon", 1);
  if (places->has_mypoint()) AddSign(places->mypoint(), selfPos, "self_icon", 1);
  if (places->has_mainbuildingpoint()) AddSign(places->mainbuildingpoint(), center, "fort_icon", 1.5f);
  ShowSigns();
}

MiniMapSignItem* MiniMapPanel::AddSign(const pb::PointMsg& point, SceneObject* layer, const char* icon,
                                       float size) {
  auto* added = sign->object->Copy(layer)->Get<MiniMapSignItem>();
  added->icon->SetSprite(icon);
  added->vec = {point.x(), point.y()};
  // A point that names no kingdom counts as lying in the player's own.
  added->kingdom = point.k() > 0 ? point.k() : PlayerInfo::Kingdom();
  added->size = size;
  added->object->SetLocalPosition(PlaceOf(added->vec));
  return added;
}

// Those of the kingdom that is shown, in the same size however large the map is.
void MiniMapPanel::ShowSigns() {
  shownZoom = bg->Zoom();
  throne->SetLocalScale(Vector3(1, 1, 1) * (1 / bg->Zoom()));
  for (SceneObject* layer : {center, selfPos}) {
    for (SceneObject* one : layer->Children()) {
      const auto* shown = one->Get<MiniMapSignItem>();
      // The signs grow with the map, so the zoom is divided out: at zoom 2 a sign of size 1.5 gets
      // 0.75 and still shows as 1.5. Those of other kingdoms are hidden, not removed, so Step
      // needs no new list.
      const float scale = shown->size / bg->Zoom();
      one->SetLocalScale({scale, scale, 1});
      one->SetActive(shown->kingdom == currentK);
    }
  }
}

void MiniMapSignItem::OnClick() {
  Visit(vec.x, vec.y, kingdom);
}

// ---- going there

void MiniMapPanel::OnbgClick() {
  // ToLocal takes out the map's drag and zoom, so TileAt gets the same units that PlaceOf gives.
  const Vector2Int tile = TileAt(bg->object->ToLocal(Input::PointerOnUI()));
  if (WorldMapUtils::IsInKingdom(tile.x, tile.y)) Visit(tile.x, tile.y, currentK);
}

void MiniMapPanel::OnBtnKingCityClick() {
  constexpr Vector2Int kThrone = WorldMapDef::WorldThronePos;
  if (WorldMapCamera* camera = WorldMapCamera::Instance) {
    camera->QuickLocatePoint(kThrone.x - 1, kThrone.y, static_cast<int>(currentK));
  }
  CloseSelf();
}

void MiniMapPanel::OnServerBtnClick() {
  UIManager::instance().OpenUI(UIConst::WorldMapServerlistPanel);
}

// ---- the legend

void MiniMapPanel::ShowLegend() {
  for (int i = 0; i < std::ssize(labs); ++i) {
    // The first line is belt 6, the black land, and each next one is a belt further out. BeltColor
    // also colours the picture's soil, so the two agree.
    const int belt = KingdomPicture::kBelts - i;
    labs[i]->SetText(Text::Format(Language::GetLang("minimap_lab4"), belt));
    belts[i]->SetColor(KingdomPicture::BeltColor(belt));
  }
}

void MiniMapPanel::OnResBtnClick() {
  const bool isOpen = !resGrid->IsActiveSelf();
  resGrid->SetActive(isOpen);
  resArrow->SetSprite(isOpen ? "arrow_up" : "arrow_down");
}

// Without its legend the alliance isn't on the map either.
void MiniMapPanel::OnAllianceBtnClick() {
  const bool isOpen = !allianceGroup->IsActiveSelf();
  allianceGroup->SetActive(isOpen);
  // ShowSigns switches single signs and not the layer, so this holds through a zoom or a step.
  // selfPos is left alone: the player's own city stays.
  center->SetActive(isOpen);
  allianceArrow->SetSprite(isOpen ? "arrow_up" : "arrow_down");
}
