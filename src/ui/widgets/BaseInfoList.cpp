/*
 * Builds the level table from templates: the titles from entry 0, then a row for each level above
 * it. Titles and rows take their columns from the same function, so they stand in line. Each row
 * reports its highest text as it is filled; only after the last one is the common height known,
 * which the rows and the grid then get before the present level is scrolled into sight.
 */
#include "ui/widgets/BaseInfoList.h"

#include "data/Language.h"
#include "engine/widgets/WholeLines.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(BaseInfoListItem)
REGISTER_COMPONENT(BaseInfoList)

namespace {

constexpr int kSideColumn = 100;  // of the watch tower
constexpr int kAroundText = 26;
constexpr Color kCurrent = Color::Rgb(0xfce1ac), kOther = Color::Rgb(0xb2aa9d);

struct Place {
  float x, width;  // the middle of a column, and its width
};

// The level's column first.
std::vector<Place> Columns(int count, int totalWidth, bool isWatchTower) {
  // With a total width of 922 the side columns stand at -411 and 411, and the middle one is 726
  // wide.
  float side = static_cast<float>((totalWidth - kSideColumn) / 2);
  if (isWatchTower) {
    return {{-side, kSideColumn}, {0, static_cast<float>(totalWidth - 196)}, {side, kSideColumn}};
  }
  std::vector<Place> places;
  // The count is at least 1, as the level's own column is always there. Four columns in 922 are
  // 230.5 wide each, with their middles at -345.75, -115.25, 115.25 and 345.75.
  float width = static_cast<float>(totalWidth) / static_cast<float>(count);
  for (int i = 0; i < count; ++i) {
    places.push_back({(static_cast<float>(i) + 0.5f) * width - static_cast<float>(totalWidth) / 2, width});
  }
  return places;
}

std::vector<std::string> Joined(std::string first, const std::vector<std::string>& rest) {
  std::vector<std::string> all{std::move(first)};
  all.insert(all.end(), rest.begin(), rest.end());
  return all;
}

}  // namespace

int BaseInfoListItem::Init(int level, const std::vector<std::string>& str, int curLevel, int totalWidth,
                           bool isWatchTower) {
  bool isCurrent = level == curLevel;
  TrCur->SetActive(isCurrent);
  // The present level shows its own mark instead of the one for odd rows.
  TrOdd->SetActive(!isCurrent && level % 2 == 1);
  std::vector<std::string> texts = Joined(std::to_string(level), str);
  std::vector<Place> places = Columns(static_cast<int>(texts.size()), totalWidth, isWatchTower);
  int highest = 0;
  // Texts beyond the last column are dropped; the watch tower has room for three, the level
  // included.
  for (size_t i = 0; i < texts.size() && i < places.size(); ++i) {
    SceneObject* made = LabNumber->object->Copy(object);
    made->SetActive(true);
    made->SetLocalPosition({places[i].x, 0});
    auto* label = made->Get<Label>();
    label->SetColor(isCurrent ? kCurrent : kOther);
    label->SetWidth(static_cast<int>(places[i].width));
    label->SetText(texts[i]);
    highest = std::max(highest, label->Height());
    cells.push_back(label);
  }
  Get<Widget>()->SetWidth(totalWidth);
  return highest;
}

void BaseInfoListItem::SetHeight(int height) {
  auto* frame = Get<Widget>();
  frame->SetHeight(height);
  // The middle is read after the new height is set, since it depends on it. The column's x stays.
  for (Label* cell : cells)
    cell->object->SetLocalPosition({cell->object->LocalPosition().x, frame->LocalRect().Center().y});
}

void BaseInfoList::Init(const std::map<int, std::vector<std::string>>& data, int curLevel, int totalWidth,
                        bool isWatchTower) {
  // Layout that is still pending is finished first, so that the sizes read below are up to date.
  Widget::ArrangePending();
  // Cells and rows of an earlier call go first, so the table can be filled again. Without titles
  // it then stays empty.
  UiUtils::Clear(GridTitle);
  UiUtils::Clear(GridItem->object);
  auto titles = data.find(0);
  if (titles == data.end()) return;

  std::vector<std::string> texts = Joined(Language::GetLang("infoList_1"), titles->second);
  std::vector<Place> places = Columns(static_cast<int>(texts.size()), totalWidth, isWatchTower);
  for (size_t i = 0; i < texts.size() && i < places.size(); ++i) {
    SceneObject* cell = PrefabTitle->object->Copy(GridTitle);
    cell->SetActive(true);
    cell->SetLocalPosition({places[i].x, 0});
    // Neighbours overlap by one unit, so that no gap shows between them.
    float width = isWatchTower ? places[i].width : std::ceil(places[i].width) + 1;
    cell->Get<Widget>()->SetWidth(static_cast<int>(width));
    // The first column has no neighbour before it and so no separator.
    if (SceneObject* line = cell->Child("Line")) line->SetActive(i > 0);
    cell->Child("LabTitle")->Get<Label>()->SetText(texts[i]);
  }

  std::vector<BaseInfoListItem*> items;
  int highest = 0;
  // The map is sorted, so rows are made from the lowest level up.
  for (auto& [level, values] : data) {
    if (level <= 0) continue;
    SceneObject* row = PrefabItem->object->Copy(GridItem->object);
    row->SetActive(true);
    items.push_back(row->Get<BaseInfoListItem>());
    highest = std::max(highest, items.back()->Init(level, values, curLevel, totalWidth, isWatchTower));
  }
  const int count = static_cast<int>(items.size());
  float rowHeight = static_cast<float>(highest + kAroundText);
  rowHeight += WholeLines::Apart(ScrollView->View().BaseClipRegion().size.y, rowHeight, 0, count);
  // Rows overlap by up to one unit too.
  for (BaseInfoListItem* item : items) item->SetHeight(static_cast<int>(std::ceil(rowHeight)));
  // The grid steps by the exact height while the rows are rounded up: at 56.4 each row is 57 high.
  GridItem->cellHeight = rowHeight;
  GridItem->Reposition();
  ShowLevel(curLevel, count, rowHeight);
}

// Scrolls until the row of the level stands at the lower edge, if it isn't in sight anyway.
void BaseInfoList::ShowLevel(int curLevel, int count, float rowHeight) {
  Panel& view = ScrollView->View();
  Panel::Region window = view.BaseClipRegion();
  float length = rowHeight * static_cast<float>(count);
  // The bounds are as long as all rows together and begin at the window's upper edge, from which
  // the distance below is counted.
  ScrollView->SetContentBounds({window.center.x - window.size.x / 2,
                                window.center.y + window.size.y / 2 - length, window.size.x, length});
  ScrollView->ResetPosition();
  // This takes the levels to run from 1 without gaps, so that row 12 of height 60 ends at 720. In
  // a window of 500 that means moving by 220. With 20 rows the move is limited to 700, where the
  // last row meets the lower edge.
  float hidden = rowHeight * static_cast<float>(curLevel) - window.size.y;
  if (hidden > 0) ScrollView->MoveRelative({0, std::min(hidden, length - window.size.y)});
}
