#include "world/Travel.h"

#include "hud/MainPanel.h"

void Travel::ToTile(int x, int y, int serverId, bool isCity) {
  if (MainPanel* main = MainPanel::Instance) main->FocusWorldPoint(x, y, serverId, isCity, true);
}

void Travel::ToTileOnMap(int x, int y, int serverId, bool isCity) {
  if (MainPanel* main = MainPanel::Instance) main->FocusWorldPoint(x, y, serverId, isCity, false);
}

void Travel::ToOwnTile() {
  if (MainPanel* main = MainPanel::Instance) main->SwitchToWorldInMyCity();
}

void Travel::Home() {
  if (MainPanel* main = MainPanel::Instance) main->SwitchToCity();
}

void Travel::OnMap(std::function<void()> action) {
  if (IsOnMap()) return action();
  if (MainPanel* main = MainPanel::Instance) main->SwitchToWorld(std::move(action));
}

bool Travel::IsOnMap() {
  return MainPanel::Instance && MainPanel::Instance->InWorldMap();
}
