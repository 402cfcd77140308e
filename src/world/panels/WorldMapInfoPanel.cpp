/*
 * Pins a ring of buttons to a tapped tile and keeps it there until something is done or the tile
 * changes. OnShow stores the tile in gridInfo, from which the other methods work out place,
 * buttons, captions and bookmark. PointActions says what to offer, and Press runs the chosen
 * action and closes the panel if it succeeds. The panel also closes when the server pushes the
 * same point anew. While open it hides names on the map that lie under the buttons, and OnDisable
 * brings them back.
 */
#include "world/panels/WorldMapInfoPanel.h"

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/scene/Layout.h"
#include "engine/text/Text.h"
#include "engine/widgets/UiRoot.h"
#include "net/ProtoDef.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/pinned/ButtonArc.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapDef.h"
#include "world/bookmarks/Collect.h"
#include "world/panels/PointHandlers.h"
#include "world/points/WorldMapPoints.h"

REGISTER_COMPONENT(WorldMapInfoPanel)

namespace {

using Point = pb::WorldPointMsg;

// Named by their lower corner, and always two tiles wide.
bool IsTwoByTwo(int type) {
  // The range goes by enum values, so a type added between these two counts as two tiles wide.
  return type == Point::PLAYER_CITY || type == Point::RALLY_BOSS || type == Point::ALLIANCE_TOWER ||
         (type >= Point::ALLIANCE_RESOURCE_FOOD && type <= Point::ALLIANCE_HOSPITAL);
}

constexpr struct {
  int type;
  const char* sound;
  // Such a sound is also played for a point outside the player's own kingdom.
  bool isHeardAbroad = false;
} kSounds[] = {{Point::PLAYER_CITY, "U_069"},
               {Point::DARKNESS, "U_088", true},
               {Point::THRONE, "U_087", true},
               {Point::ALLIANCE_TOWER, "U_068"},
               {Point::ALLIANCE_FLAG, "U_070"}};

}  // namespace

void WorldMapInfoPanel::OnCreate() {
  Listen(MsgDef::MSG_SERVER_PUSH_POINT, &WorldMapInfoPanel::OnRecvLoadOnePoints);
  // Bookmarks can arrive after the panel is shown; the icon is then drawn again.
  Listen(Packet(ProtoDef::COLLECT_REP), &WorldMapInfoPanel::OnBookmarks);
}

void WorldMapInfoPanel::OnShow(const Args& args) {
  gridInfo = args[0].Or(GridClickInfo());
  // Anchor reads gridInfo, so the tile must be stored before this call.
  BasePanel_3D::OnShow({Anchor()});

  const int type = gridInfo.pointMsg ? gridInfo.pointMsg->pointtype() : Point::NONE;
  Vector2Int shown = WorldMapDef::WorldThronePos;
  if (type != Point::THRONE) {
    const Vector2Int corner = Corner();
    // Brings a tile counted on the plane of all kingdoms back to the count within its own, which
    // is what the player reads.
    shown = WorldServerList::ResizeToMapPos(corner.x, corner.y);
  }
  LabelXY->SetText(Text::Format(Language::GetLang("info_panel_x_y"), shown.x, shown.y));
  CommonLabel->SetActive(type == Point::RALLY_BOSS);
  if (WorldMapCamera* camera = WorldMapCamera::Instance) {
    camera->ResetTargetEffect();
    BringIntoView(*camera, Anchor());
  }
  ShowButtons();
  RefreshIcon();
  const bool isOwnKingdom = WorldServerList::IsMyMap(gridInfo.k);
  if (isOwnKingdom) Collect::instance().SendCollectRep();
  for (auto& known : kSounds) {
    if (known.type != type || !(isOwnKingdom || known.isHeardAbroad)) continue;
    AudioManager::instance().PlayEffect(known.sound);
  }
}

// Tiles of a point are counted from its kingdom's corner, those of empty ground on the plane of all kingdoms.
Vector2Int WorldMapInfoPanel::Corner() const {
  // A tap may hit any of the four tiles, so the point's own coordinates are used. Other points and
  // empty ground keep the tapped tile.
  if (gridInfo.pointMsg && IsTwoByTwo(gridInfo.pointMsg->pointtype())) {
    return {gridInfo.pointMsg->point().x(), gridInfo.pointMsg->point().y()};
  }
  return {gridInfo.x, gridInfo.y};
}

Vector3 WorldMapInfoPanel::Anchor() const {
  const int type = gridInfo.pointMsg ? gridInfo.pointMsg->pointtype() : Point::NONE;
  Vector2Int corner = Corner();
  if (type == Point::THRONE) corner = WorldMapDef::WorldThronePos;
  const bool isPlaceInKingdom = type == Point::THRONE || IsTwoByTwo(type);
  // A single tile is pinned at its centre: (10, 20) gives (10.5, 20.5). Its coordinates are
  // already on the common plane and need no offset.
  if (!isPlaceInKingdom) return {static_cast<float>(corner.x) + 0.5f, 0, static_cast<float>(corner.y) + 0.5f};
  // From here the corner is counted within the kingdom, so one other than the player's is shifted
  // by its offset in whole kingdoms.
  if (!WorldServerList::IsMyMap(gridInfo.k)) {
    const Vector2Int kingdom = WorldMap::instance().worldServerlist.GetMapOffset(gridInfo.k);
    corner.x += kingdom.x * WorldMapDef::WorldMapSize.x;
    corner.y += kingdom.y * WorldMapDef::WorldMapSize.y;
  }
  // The middle of two by two tiles is one step from the corner: (10, 20) gives (11, 21). The
  // throne's position is taken as its middle already.
  const int middle = type == Point::THRONE ? 0 : 1;
  return {static_cast<float>(corner.x + middle), 0, static_cast<float>(corner.y + middle)};
}

// Between what the main screen shows above and below.
void WorldMapInfoPanel::BringIntoView(WorldMapCamera& camera, Vector3 place) {
  constexpr float kLowest = 20, kHighest = 70, kBest = 50, kBeside = 300;  // units from the middle
  auto seen = [&](Vector3 at) { return Vector2(camera.worldCamera->WorldToScreen(at)); };
  // Pixels are turned into interface units first, so the limits hold on screens of different
  // sizes.
  const Vector2 half = camera.worldCamera->PixelSize() / 2;
  const Vector2 away = (seen(place) - half) / UiRoot::PixelsPerUnit();
  const float side = half.x / UiRoot::PixelsPerUnit() - kBeside;
  const bool isInView = std::abs(away.x) < side && away.y > kLowest && away.y < kHighest;
  // During a flight the present view says nothing about where the camera will end, so a new goal
  // is set even if the place is in view now.
  if (isInView && !camera.IsFlying()) return;
  const Vector3 up{-1, 0, 1};  // as the map lies on the screen
  // Measures how far one step of `up` moves a place on the screen, at the present zoom. Zero or
  // less can't be used for the division below.
  const float rise = (seen(place + up) - seen(place)).y / UiRoot::PixelsPerUnit();
  if (rise <= 0) return;
  // Looks at a spot below the place, so that the place appears about kBest above the middle. With
  // a rise of 25 that is 50 / 25 = 2 steps, or x + 2 and z - 2.
  Vector3 middle = place - up * (kBest / rise);
  camera.CanDragUnlimited(middle);  // what lies beyond the border can be tapped too
  camera.FlyTo(middle);
}

void WorldMapInfoPanel::ShowButtons() {
  // Buttons from earlier tiles are hidden and kept, to be found again by name.
  for (SceneObject* button : BtnNode->Children()) button->SetActive(false);
  std::vector<SceneObject*> offered;
  for (const PointAction* action : PointActions::At(gridInfo)) {
    SceneObject* button = BtnNode->Child(action->name);
    if (!button) {
      button = Layout::Create("RingButton", BtnNode);
      if (!button) return;
      button->SetName(std::string(action->name));
      // Added once, when the button is made; doing it on each showing would run the action several
      // times per press. The pointer is kept as long as the button, so the action must live as
      // long.
      button->Get<Button>()->onClick.Add(this, [this, action] { Press(*action); });
    }
    // Icon and caption can differ from tile to tile, so a reused button gets them anew.
    button->Child("Sprite")->Get<Image>()->SetSprite(std::string(PointActions::IconAt(*action, gridInfo)));
    button->Child("caption")->Get<Label>()->SetText(PointActions::CaptionAt(*action, gridInfo));
    button->SetActive(true);
    offered.push_back(button);
  }
  Shadows->SetActive(ButtonArc::DropIn(offered));
  Shadows->SetLocalScale({ButtonArc::ShadowScale(offered.size()), 1, 1});
  ClearPlaceFor(offered);
}

// Their captions couldn't be read over names.
void WorldMapInfoPanel::ClearPlaceFor(const std::vector<SceneObject*>& buttons) const {
  const Camera& camera = UIManager::instance().Camera_3D();
  std::vector<WorldMapPoints::Box> boxes;
  for (const SceneObject* button : buttons) {
    // The buttons still have to fall by kFall, so the boxes are taken where they come to rest.
    const Vector3 place = button->LocalPosition() - Vector3(0, ButtonArc::kFall, 0);
    auto pixel = [&](float x, float y) {
      return Vector2(camera.WorldToScreen(BtnNode->ToWorld(place + Vector3(x, y, 0))));
    };
    constexpr float kHalf = 58, kAbove = 46, kBelow = 80;  // with a caption of one line
    // Lower left and upper right corner, 116 wide and 126 high around the button before they are
    // turned into pixels.
    boxes.push_back({pixel(-kHalf, -kBelow), pixel(kHalf, kAbove)});
  }
  // The throne's own name lies on its steps, right there.
  const bool isThrone = gridInfo.pointMsg && gridInfo.pointMsg->pointtype() == Point::THRONE;
  // The point passed here keeps its name even under a button; null, as for the throne, spares
  // none.
  WorldMapPoints::instance().HideNamesIn(boxes, isThrone ? nullptr : gridInfo.pointMsg.get());
}

void WorldMapInfoPanel::Press(const PointAction& action) {
  // After a refusal the buttons stay, so the player can choose another.
  if (action.press(gridInfo)) ResetTapMarkers();
}

// ---- its bookmark

void WorldMapInfoPanel::RefreshIcon() {
  const bool isLand = gridInfo.k != 0;
  CollectIcon->SetActive(isLand);
  static constexpr const char* kSigns[] = {"icon_collect", "sign_own", "sign_others", "sign_friend"};
  const pb::PBPointCollect* bookmark = Collect::instance().At(gridInfo);
  // The type is the index, with 0 for no bookmark: type 2 gives "sign_others". A negative type
  // becomes a huge number in the cast and, like one past the end, falls back to the first sign.
  const auto sign = static_cast<size_t>(bookmark ? bookmark->type() : 0);
  CollectIcon->SetSprite(kSigns[sign < std::size(kSigns) ? sign : 0]);
}

void WorldMapInfoPanel::OnBtnCollectClick() {
  PointHandlers::Bookmark(gridInfo);
  ResetTapMarkers();
}

// ---- its end

void WorldMapInfoPanel::OnRecvLoadOnePoints(const Message& message) {
  auto* point = MsgDef::MSG_SERVER_PUSH_POINT.In(message);
  if (!point) return;
  // The message counts tiles within the kingdom, so empty ground is converted before the two are
  // compared.
  const Vector2Int corner = gridInfo.pointMsg
                                ? Vector2Int{gridInfo.pointMsg->point().x(), gridInfo.pointMsg->point().y()}
                                : WorldServerList::ResizeToMapPos(gridInfo.x, gridInfo.y);
  // A message with kingdom 0 is taken to mean the one shown.
  const bool isSameKingdom = point->k() == 0 || point->k() == gridInfo.k;
  // The buttons were chosen by the old state of the point and may no longer apply, so they close
  // and aren't rebuilt.
  if (isSameKingdom && point->point().x() == corner.x && point->point().y() == corner.y) ResetTapMarkers();
}

void WorldMapInfoPanel::ResetTapMarkers() {
  if (WorldMapCamera* camera = WorldMapCamera::Instance) camera->HideTargetMarks();
  CloseSelf();
}

void WorldMapInfoPanel::OnDisable() {
  BasePanel_3D::OnDisable();
  // Repeated from ResetTapMarkers, for the panel can also be closed in other ways.
  if (WorldMapCamera* camera = WorldMapCamera::Instance) camera->HideTargetMarks();
  // Undoes HideNamesIn. When the scene is torn down the points may be gone first, hence the check.
  if (!WorldMapPoints::IsDestroyed()) WorldMapPoints::instance().ShowNames();
}
