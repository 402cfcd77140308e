// The tiles that lead from the alliance's panel to all that its members do.
//
//   <UIGrid_SLG also="AllianceWays" page="management"> <AllianceWayTile/> </UIGrid_SLG>
#pragma once

#include <span>
#include <string_view>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/RedPoint.h"

struct UIDataInfo;

struct AllianceWay {
  std::string_view icon;
  std::string_view caption;           // the text's key
  const UIDataInfo* panel = nullptr;  // where it leads; not offered while the game lacks it
  void (*open)() = nullptr;
  int (*badge)() = nullptr;             // how many things wait there
  bool isForManagers = false;           // not offered to others
  std::string_view leaderCaption = {};  // where it differs
};

class AllianceWayTile : public Component {
  COMPONENT(AllianceWayTile, Component, Frame, Icon, LabName, redPoint, OnTap)
 public:
  void Show(const AllianceWay& newWay);
  void OnTap() { way->open(); }

 private:
  Image *Frame = nullptr, *Icon = nullptr;
  Label* LabName = nullptr;
  RedPoint* redPoint = nullptr;
  const AllianceWay* way = nullptr;
};

enum class AlliancePage { Features, Management };
std::span<const std::string_view> EnumNames(AlliancePage);

class AllianceWays : public Component {
  COMPONENT(AllianceWays, Component, page)
 protected:
  void OnCreate() override;
  void OnEnable() override { Refresh(); }
  void OnStart() override { Refresh(); }  // it has its size now

 private:
  void Refresh();
  void FillPage(UIGrid_SLG& grid);
  AlliancePage page = AlliancePage::Features;
  float usualHeight = 0, gap = 0;  // of a line, and between two
};
