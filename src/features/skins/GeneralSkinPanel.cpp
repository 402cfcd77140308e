/*
 * Lets the player look through castles, troops and borders, try them on and wear them.
 * GeneralSkinPanel chooses the kind and hands it to a GeneralSkinPanelPanel, which fills the list
 * and sends every choice through Select to the buttons, the texts and the preview. Group 0 stands
 * for the usual look everywhere. Wearing is a request to UserSkin; MSG_SKIN_STATE_UPDATE then
 * refreshes the state and the preview. Castles may be tried on in the city itself, so OnDisable
 * has to put the worn one back.
 */
#include "features/skins/GeneralSkinPanel.h"

#include "city/CityManager.h"
#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/BuildingTables.h"
#include "engine/drawing/Canvas.h"
#include "engine/text/Text.h"
#include "engine/widgets/UiRoot.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/hero/GeneralSkinBuffPanel.h"
#include "features/hero/UserGeneral.h"
#include "features/skins/GeneralSkinShopPanel.h"
#include "player/widgets/BuffCommon.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/RTUtils.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/effects/EffectManage.h"

REGISTER_COMPONENT(GeneralSkinPanelRightItemItem)
REGISTER_COMPONENT(SkinModelView)
REGISTER_COMPONENT(SkinFrameView)
REGISTER_COMPONENT(GeneralSkinPanelPanel)
REGISTER_COMPONENT(GeneralSkinPanel)

namespace {

using Group = ConfPlayerSkinGroup::Item;

constexpr const char* kUsualTroops = "troop_march";

// The castle as it stands on the world map.
std::string CastleModel(const Group* group) {
  if (group) return std::string(group->WorldModel);
  // A level below 1 is treated as 1, so there is something to show before the castle is known. If
  // the table has no row, the first castle stands in.
  auto* usual = ConfigLoader::Row<ConfCastleSkin>(
      Looks::GetCastleSkinId(std::max(CityManager::instance().GetCastleLevel(), 1)));
  return usual ? std::string(usual->Texture) : "castle_1";
}

// Without a group this is the picture of the usual look: the castle of the present level, the
// plain troops or, for borders, the default portrait.
std::string IconOf(UserSkin::Type type, const Group* group) {
  if (group) return std::string(group->Icon);
  return type == UserSkin::CASTLE   ? CastleModel(nullptr)
         : type == UserSkin::TROOPS ? kUsualTroops
                                    : Looks::GetGeneralPhoto(Looks::playerDefaultPhoto);
}

}  // namespace

// ---- the list

void GeneralSkinPanelRightItemItem::Init(UserSkin::Type newType, int newGroup) {
  type = newType;
  groupId = newGroup;
  const Group* group = ConfigLoader::Row<ConfPlayerSkinGroup>(groupId);
  Bg->SetSprite(RewardIds::GetItemBgNameByQuality(group ? group->Quality : 0));
  Icon->SetSprite(IconOf(type, group));
  LabName->SetText(Language::GetLang(group ? std::to_string(group->Name) : "general_skin_7"));
  EffectManage::ShowAlone(EffectNode, std::string(group && type == UserSkin::BORDER ? group->EffectUI : ""));
}

// A dot tells of a look that waits to be activated.
void GeneralSkinPanelRightItemItem::RefreshState(int shownGroup) {
  const UserSkin::State state = UserSkin::instance().GetSkinGroupState(type, groupId);
  Sel->SetActive(groupId == shownGroup);
  Red->SetActive(state == UserSkin::Waiting);
  // Relies on the order of UserSkin::State: whatever ranks below Usable shows the lock.
  Lock->SetActive(state < UserSkin::Usable);
  Worn->SetActive(state == UserSkin::Worn);
}

void GeneralSkinPanelRightItemItem::ItemClick() {
  // Finds its owner by climbing the scene tree, so entries have to be placed under a
  // GeneralSkinPanelPanel.
  object->InParents<GeneralSkinPanelPanel>()->Select(groupId);
}

// ---- previews

std::pair<int, int> SkinModelView::PixelSize() const {
  // Twice as fine as the screen, which smooths the edges: a texture has none of the window's own smoothing.
  const float finer = std::min(2 * UiRoot::PixelsPerUnit(), 3.0f);
  // A layout still pending would give the old size of `render`.
  Widget::ArrangePending();
  // At least one pixel, since a view without any extent cannot have a texture.
  auto pixels = [&](int units) { return std::max(static_cast<int>(static_cast<float>(units) * finer), 1); };
  return {pixels(render->Width()), pixels(render->Height())};
}

void SkinModelView::Display(std::shared_ptr<Texture> texture) {
  render->SetTexture(std::move(texture));
  render->SetAlpha(1);
}

void SkinModelView::Show(const std::string& model) {
  constexpr Vector3 kFromAbove{-30.00001f, 54.7356f, -35.2644f};
  // The same model keeps its texture. ShowCity clears `shown` through Hide, so coming back from
  // the city does not stop here.
  if (shown == model) return;
  Hide();
  const auto [width, height] = PixelSize();
  auto texture = RTUtils::instance().GetModelTexture(model, {}, kFromAbove, width, height);
  if (!texture) return;
  // Set after the texture has arrived, as Hide releases the texture by this name. If none came,
  // the name stays empty and the next call tries again.
  shown = model;
  Display(std::move(texture));
}

// Films the castle in the city live. False means that there is no castle or camera to film with,
// and the caller shows a model in its place.
bool SkinModelView::ShowCity() {
  HomeMap* map = HomeMap::instance;
  const BaseBuilding* castle = CityManager::instance().GetMaxBuildByType(BuildingType::CASTLE);
  const BaseUIBuilding* view = map && castle ? map->GetBuildingByID(castle->id) : nullptr;
  if (!view || !Camera::Main()) return false;
  // The camera goes on filming, so a castle that changes its look needs nothing new here.
  if (cityCamera) return true;
  Hide();
  constexpr float kAround = 5.7f, kAbove = 2.6f, kFar = 100;
  cityCamera = SceneObject::Create("cityCastleCamera", view->object);
  // The rotation has to be set first, since the position is worked out from the direction the
  // camera looks in.
  cityCamera->SetRotation(Camera::Main()->object->Rotation());
  // Steps back 100 along the line of sight from a point 2.6 above the castle's foot. The view is
  // orthographic, so the distance does not change the size; kAround does.
  cityCamera->SetPosition(view->object->Position() + Vector3(0, kAbove, 0) -
                          cityCamera->World().z.Normalized() * kFar);
  auto* camera = cityCamera->Add<Camera>();
  camera->layers = LayerMask(LayerDefault);
  camera->orthographicSize = kAround;
  const auto [width, height] = PixelSize();
  // The camera draws into the very texture that `render` shows.
  camera->target = Texture::Target(width, height);
  Display(camera->target);
  return true;
}

// Ends both kinds of preview, the city camera and the borrowed model texture. Show and ShowCity
// call it before they start their own, so the two never run together.
void SkinModelView::Hide() {
  if (render) render->SetAlpha(0);
  if (cityCamera) cityCamera->DestroyNow();
  // When the game shuts down RTUtils may be gone already, and then there is nothing to give back.
  if (!shown.empty() && !RTUtils::IsDestroyed()) RTUtils::instance().ReleaseTexture(shown);
  shown.clear();
}

void SkinFrameView::Show(int skinGroup) {
  const pb::UserGeneralMsg& lord = UserGeneral::instance().UserGeneralMsg();
  const NewAllianceManager& alliance = NewAllianceManager::instance();
  const Group* group = ConfigLoader::Row<ConfPlayerSkinGroup>(skinGroup);
  photo->Init(lord.photo(), lord.photourl(), skinGroup);
  // The usual look has no ornaments for chat and name, so these parts are hidden.
  for (Image* part : {chatArrow, chatBorder, chatDeco, nameBorder}) part->SetActive(group != nullptr);
  if (group) {
    // One number picks all three parts: 2 gives chat_skin_arrow_2, chat_skin_border_2 and
    // chat_skin_deco_2.
    chatArrow->SetSprite(Concat("chat_skin_arrow_", group->ChatBorder));
    chatBorder->SetSprite(Concat("chat_skin_border_", group->ChatBorder));
    chatDeco->SetSprite(Concat("chat_skin_deco_", group->ChatBorder));
    chatDeco->MakePixelPerfect();
    nameBorder->SetSprite(std::string(group->NameBorderB));
  }
  const std::string shown = UiUtils::GetUserNameWithAllianceTag(lord.name(), alliance.AllianceTag);
  chatName->SetText(shown);
  name->SetText(shown);
  nameLevel->SetText(Concat(CityManager::instance().GetCastleLevel()));
  // Beside the border on trial stands the castle that is worn now, whatever is chosen in the list.
  castle->Show(CastleModel(
      ConfigLoader::Row<ConfPlayerSkinGroup>(UserSkin::instance().GetCurSkinGroupByType(UserSkin::CASTLE))));
}

// ---- one kind

void GeneralSkinPanelPanel::Init(UserSkin::Type newType) {
  type = newType;
  PopupList->Clear();
  const std::string all = Language::GetLang("general_skin_4");
  // 0 means no filter here, while each entry below stands for a single group.
  PopupList->Add(all, [this] { PopupListCallBack(0); });
  for (int id : UserSkin::GetSkinGroupListByType(type))
    PopupList->Add(Language::GetLang(ConfigLoader::Row<ConfPlayerSkinGroup>(id)->Name),
                   [this, id] { PopupListCallBack(id); });
  PopupList->SetValue(all);
  PopupListCallBack(0);
}

void GeneralSkinPanelPanel::PopupListCallBack(int groupId) {
  showPopup = groupId;
  RefreshTopRight();
}

void GeneralSkinPanelPanel::RefreshTopRight() {
  // With the filter at 0 the list is the usual look followed by every group of this kind; with the
  // filter at 7 it is just 7. It is never empty, so groups[0] further down is there.
  std::vector<int> groups{showPopup};
  if (showPopup < 1) {
    const std::vector<int> all = UserSkin::GetSkinGroupListByType(type);
    groups.insert(groups.end(), all.begin(), all.end());
  }
  // The entries point to items of the grid, so both are emptied together.
  entries.clear();
  Grid->Clear();
  for (int id : groups) {
    entries.push_back(Grid->AddItem<GeneralSkinPanelRightItemItem>(false));
    entries.back()->Init(type, id);
  }
  Grid->Reposition();
  ScrollView->ResetPosition();
  Select(groups[0]);
}

void GeneralSkinPanelPanel::Select(int groupId) {
  showSkinGroup = groupId;
  // Works on the group stored just before, as do the other two, so that assignment must stay
  // first.
  RefreshState();
  RefreshBottomLeft();
  RefreshTopLeft();
}

void GeneralSkinPanelPanel::RefreshState() {
  const UserSkin::State state = UserSkin::instance().GetSkinGroupState(type, showSkinGroup);
  // One state, so at most one of these four is visible.
  Type1Btn->SetActive(state == UserSkin::NotOwned);
  Type2Btn->SetActive(state == UserSkin::Waiting);
  Type3Btn->SetActive(state == UserSkin::Usable);
  Type4->SetActive(state == UserSkin::Worn);
  for (GeneralSkinPanelRightItemItem* entry : entries) entry->RefreshState(showSkinGroup);
  // Brings the remaining time up to date at once for the new choice.
  SecUpdate();
}

void GeneralSkinPanelPanel::RefreshBottomLeft() {
  const Group* group = ConfigLoader::Row<ConfPlayerSkinGroup>(showSkinGroup);
  const bool hasBuffs = group && !group->EffectBuff.empty();
  LabName->SetText(Language::GetLang(group ? std::to_string(group->Name) : "general_skin_7"));
  LabDes->SetText(Language::GetLang(group ? std::to_string(group->Desc) : "general_skin_12"));
  ScrollViewBuff->SetActive(hasBuffs);
  NoBuff->SetActive(!hasBuffs);
  // Entries of an earlier choice may stay in the grid, as the view around them is hidden.
  if (!hasBuffs) return;
  GridBuff->Clear();
  for (auto [id, value] : group->EffectBuff) GridBuff->AddItem<BuffCommon>(false)->Init(id, value);
  GridBuff->Reposition();
  ScrollViewBuff->ResetPosition();
}

// A castle is tried on where it stands in the city.
void GeneralSkinPanelPanel::RefreshTopLeft() {
  const Group* group = ConfigLoader::Row<ConfPlayerSkinGroup>(showSkinGroup);
  Frame->SetActive(type == UserSkin::BORDER);
  BtnWorld->SetActive(type == UserSkin::CASTLE && HomeMap::instance);
  LabWorld->SetText(Language::GetLang(showsWorld ? "general_skin_8" : "general_skin_9"));
  // Borders use the frame view and the other kinds the model view; the one not in use is hidden,
  // which also lets go of its texture or camera.
  if (type == UserSkin::BORDER) {
    Model->Hide();
    return Frame->Show(showSkinGroup);
  }
  Frame->Hide();
  if (type == UserSkin::TROOPS) return Model->Show(group ? std::string(group->TroopModel) : kUsualTroops);
  // The model is shown when the player asked for the world map, and also when the city cannot be
  // filmed.
  if (showsWorld || !Model->ShowCity()) return Model->Show(CastleModel(group));
  // Makes the castle in the city put on the chosen look, which the camera then shows. For the
  // usual look 0 is sent.
  MsgDef::MSG_MY_CASTLE_SKIN_UPDATE.Send(showSkinGroup);
}

void GeneralSkinPanelPanel::SecUpdate() {
  const int left = UserSkin::instance().GetSkinGroupRemainTime(showSkinGroup);
  // A look that is not owned for a limited time leaves the label empty.
  const bool runsOut = left > 0 && left != UserSkin::kForEver;
  LabTime->SetText(runsOut ? Text::Format(Language::GetLang("general_skin_10"), TimeUtils::GetDDHHMMSS(left))
                           : "");
}

void GeneralSkinPanelPanel::Panel1BtnClick() {
  showsWorld = !showsWorld;
  RefreshTopLeft();
}

void GeneralSkinPanelPanel::OpenShop() {
  UIManager::Open(SkinsOfGroup{showSkinGroup});
}

void GeneralSkinPanelPanel::TakeOn() {
  UserSkin& skins = UserSkin::instance();
  // Group 0 does not tell its kind, so going back to the usual look is asked for by type.
  showSkinGroup > 0 ? skins.TakeOnRequest(showSkinGroup) : skins.TakeOffRequest(type);
}

void GeneralSkinPanelPanel::BtnBuffClick() {
  GeneralSkinBuffPanel::OpenUI(Language::GetLang("general_skin_5"), Language::GetLang("general_skin_6"),
                               {BuffDef::OriginType::SKIN});
}

// ---- the panel

void GeneralSkinPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_SKIN_STATE_UPDATE}, &GeneralSkinPanel::Refresh);
}

void GeneralSkinPanel::Show(const SkinChoice& wanted) {
  const bool hasTabs = wanted.hasAll;
  const std::string title = Language::GetLang("general_panel_btn_3");
  BaseTabNew->SetActive(hasTabs);
  BaseTitle->SetActive(!hasTabs);
  // Has to be set before InitTab and Init, since TabClick passes the kind on to `shown`.
  shown = hasTabs ? Tabbed : Alone;
  auto close = [this] { CloseSelfAndParents(); };
  auto back = [this] { CloseSelf(); };
  if (!hasTabs) {
    BaseTitle->InitTitle("", title, close, back);
    return shown->Init(UserSkin::BORDER);
  }
  BaseTabNew->InitTab(
      "", title,
      {{Language::GetLang("general_skin_1")},
       {Language::GetLang("general_skin_2")},
       {Language::GetLang("general_skin_3")}},
      0, [this](int tab) { TabClick(tab); }, close, back);
}

void GeneralSkinPanel::TabClick(int index) {
  // In the order of the three tab titles in Show: a kind moved here has to move there too.
  constexpr UserSkin::Type kKinds[] = {UserSkin::CASTLE, UserSkin::TROOPS, UserSkin::BORDER};
  if (index >= 0 && index < std::ssize(kKinds)) shown->Init(kKinds[index]);
}

// The castle in the city has put on what the player wears now; he still looks at what he tries on.
void GeneralSkinPanel::Refresh() {
  // The message may come before Show has chosen a panel.
  if (!shown) return;
  // The texts and buffs depend on the group alone, not on its state, and need no refresh.
  shown->RefreshState();
  shown->RefreshTopLeft();
}

void GeneralSkinPanel::SecUpdate() {
  if (shown) shown->SecUpdate();
}

// The castle in the city takes off what was tried on.
void GeneralSkinPanel::OnDisable() {
  // When the game shuts down UserSkin may be gone before the panel is disabled.
  if (UserSkin::IsDestroyed()) return;
  // Sent whichever kind was shown last, since a castle may have been tried on before the tab was
  // changed.
  MsgDef::MSG_MY_CASTLE_SKIN_UPDATE.Send(UserSkin::instance().GetCurSkinGroupByType(UserSkin::CASTLE));
}
