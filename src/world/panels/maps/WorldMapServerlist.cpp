/*
 * Draws the kingdoms as a movable chart and keeps items only for the cells in sight. Rebuild puts
 * all items back into the spare pool, sizes the chart by the number of rings and centers it on the
 * player's own kingdom. ShowSeen, which the chart calls through onMoved, then turns the visible
 * rectangle into a range of matrix cells, takes back the items outside it and fills the gaps from
 * the pool. Both rely on shown and spare never holding the same item at once.
 */
#include "world/panels/maps/WorldMapServerlist.h"

#include <cmath>

#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "proto/LoginMsg.pb.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapDef.h"

REGISTER_COMPONENT(WorldMapServerlist)
REGISTER_COMPONENT(WorldMapServerItem)

namespace {

constexpr float kAcross = 288, kDown = 285;  // from kingdom to kingdom

const WorldServerList& Kingdoms() {
  return WorldMap::instance().worldServerlist;
}

// In the matrix x grows down the screen and y to the right.
Vector2 PlaceOf(int x, int y) {
  // The middle of the matrix is the origin of the chart. With the middle at (50, 50), cell (49,
  // 52) lies at (576, 285): two steps to the right and one up.
  return {static_cast<float>(y - Kingdoms().matCenterY) * kAcross,
          static_cast<float>(Kingdoms().matCenterX - x) * kDown};
}
bool IsKingdom(int x, int y) {
  return Kingdoms().serverMatrix.At(x, y).state == 1;
}

// The rings of the spiral around its middle.
int Rings() {
  // A spiral of r full rings covers (2r + 1) squared cells, and this solves that for r, rounding
  // up. 9 kingdoms need 1 ring, while a tenth begins the second.
  const auto count = static_cast<double>(Kingdoms().sortedServerInfos.size());
  return static_cast<int>(std::ceil((std::sqrt(count) - 1) / 2));
}

}  // namespace

void WorldMapServerlist::OnCreate() {
  chart->onMoved = [this] { ShowSeen(); };
  RefreshOn({MsgDef::MSG_SERVERLIST}, &WorldMapServerlist::Rebuild);
}

void WorldMapServerlist::OnShow(const Args&) {
  Rebuild();
}

// So large that each kingdom can come to the middle.
void WorldMapServerlist::Rebuild() {
  for (auto& [cell, item] : shown) {
    item->SetActive(false);
    spare.push_back(item);
  }
  shown.clear();
  const int rings = Rings();
  chart->SetSize(UiUtils::screenWidth() + 2 * rings * static_cast<int>(kAcross),
                 UiUtils::screenHeight() + 2 * rings * static_cast<int>(kDown));
  Vector2 own;
  for (int x = -rings; x <= rings; ++x) {
    for (int y = -rings; y <= rings; ++y) {
      const int cellX = Kingdoms().matCenterX + x, cellY = Kingdoms().matCenterY + y;
      if (WorldServerList::IsMyMap(Kingdoms().serverMatrix.At(cellX, cellY).id)) own = PlaceOf(cellX, cellY);
    }
  }
  chart->Center(own);
}

void WorldMapServerlist::ShowSeen() {
  const Rect seen = chart->Seen();
  // Rounds outwards, so that kingdoms only partly in sight count too. From -300 with a length of
  // 900 and a step of 288, the cells run from -2 to 3.
  auto cells = [](float from, float length, float step) {
    return std::pair(static_cast<int>(std::floor(from / step)),
                     static_cast<int>(std::ceil((from + length) / step)));
  };
  const auto [left, right] = cells(seen.x, seen.width, kAcross);
  const auto [low, high] = cells(seen.y, seen.height, kDown);
  // Matrix x grows downwards but chart y upwards, so the upper bound on the chart gives the first
  // row and the lower bound the last.
  const Cell first{Kingdoms().matCenterX - high, Kingdoms().matCenterY + left},
      last{Kingdoms().matCenterX - low, Kingdoms().matCenterY + right};
  // Items out of sight go back first, so that the loop below can use them again before it copies
  // new ones.
  std::erase_if(shown, [&](auto& entry) {
    const auto [x, y] = entry.first;
    if (x >= first.first && x <= last.first && y >= first.second && y <= last.second) return false;
    entry.second->SetActive(false);
    spare.push_back(entry.second);
    return true;
  });
  for (int x = first.first; x <= last.first; ++x) {
    for (int y = first.second; y <= last.second; ++y) {
      if (!IsKingdom(x, y) || shown.contains({x, y})) continue;
      if (spare.empty())
        spare.emplace_back(tempThrone->object->Copy(serverGoRoot)->Get<WorldMapServerItem>());
      WorldMapServerItem* item = spare.back();
      spare.pop_back();
      item->object->SetActive(true);
      item->object->SetLocalPosition(PlaceOf(x, y));
      item->SetData(Kingdoms().serverMatrix.At(x, y).id);
      // Each item draws only its roads to the right and below. Its neighbours to the left and
      // above draw the other two, so no road appears twice.
      item->SetRoads(IsKingdom(x, y + 1), IsKingdom(x + 1, y));
      shown[{x, y}] = item;
    }
  }
}

void WorldMapServerlist::OnClickListPanel() {
  UIManager::instance().OpenUI(UIConst::worldMapListSelPanel);
}

void WorldMapServerItem::SetData(int id) {
  serverId = id;
  object->SetName(std::to_string(id));
  picture->SetSprite(ModelSprites::Of("throne_1"));
  // There may be no info for the id. The name then stays empty and the king's label shows the same
  // text as for a kingdom without a king.
  const pb::SeverInfo* info = Kingdoms().GetServerInfo(id);
  state->SetText(Text::Format(Language::GetLang("king_hall_panel_2"), info ? info->name() : "", id));
  nameLb->SetText(Text::Format(
      Language::GetLang("king_hall_panel_3"),
      info && info->has_king() ? UiUtils::NameOf(info->king()) : Language::GetLang("general_panel_18")));
  own->SetActive(WorldServerList::IsMyMap(id));
}

void WorldMapServerItem::SetRoads(bool isRight, bool isBelow) {
  roadRight->SetActive(isRight);
  roadBelow->SetActive(isBelow);
}

void WorldMapServerItem::OnClick() {
  const int kingdom = serverId;
  UIManager::instance().ClearPopUI();
  constexpr Vector2Int kThrone = WorldMapDef::WorldThronePos;
  if (WorldMapCamera* camera = WorldMapCamera::Instance)
    camera->QuickLocatePoint(kThrone.x, kThrone.y, kingdom);
}
