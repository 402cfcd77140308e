/*
 * Draws the ranger's main screen and two of its pages from the record that RangerManager holds.
 * OpenUI asks for that record and opens the panel from the callback; OnShow then places the camp
 * and the model, sets the three pages aside and slides in the first. The pages reach one another
 * through RangerMainPanel::instance, which is set only while the panel is enabled. They send
 * requests without changing the record themselves, and are redrawn by the messages that the
 * manager sends after an answer.
 */
#include "features/ranger/RangerMainPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/SystemTables.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Models.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "features/hero/GeneralSkinBuffPanel.h"
#include "features/ranger/RangerManager.h"
#include "player/UserResource.h"
#include "proto/RangerMsg.pb.h"
#include "ui/BackKey.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(RangerMainPanelPanel1)
REGISTER_COMPONENT(RangerMainPanelPanel2)
REGISTER_COMPONENT(RangerMainPanel)

namespace {

RangerManager& Ranger() {
  return RangerManager::instance();
}

const pb::RangerBaseInfo& Record() {
  return Ranger().RangerBaseInfo();
}

// The row of the present star, or the one whose id is higher by the given number. It relies on
// successive stars having successive ids, and gives null where there is no such row.
const ConfRanger::Item* StarRow(int after = 0) {
  return ConfigLoader::Row<ConfRanger>(Record().starlevelmodelid() + after);
}

std::string Comma(int64_t number) {
  return NumberUtils::GetNumberFormatComma(number);
}

// Digits aren't drawn in the middle of their width, which shows inside a star.
void ShowStarNumber(Label& label, int star) {
  label.SetText(Comma(star));
  // A 1 moves one unit to the left and 10 to 19 move two, so 1 lies at -1, 12 at -2 and 7 or 20 at
  // 0.
  label.object->SetLocalPosition({star == 1 ? -1.0f : star >= 10 && star <= 19 ? -2.0f : 0.0f, 0, 0});
}

// What the next star takes.
struct Material {
  // Stays 0, like both amounts, when the row has no cost.
  int item = 0;
  int64_t owned = 0, needed = 0;
  bool isLast = false;  // there is no further star

  explicit Material(const ConfRanger::Item& row) : isLast(row.Star == RangerManager::MaxRangerStar()) {
    if (row.StarCost.empty()) return;
    // Only the first entry of the cost is read, so a star is expected to take a single kind of
    // item.
    item = row.StarCost.begin()->first;
    needed = row.StarCost.begin()->second;
    owned = UserResource::instance().GetItemAmout(item);
  }
};

}  // namespace

// ---- what he is

void RangerMainPanelPanel1::OnCreate() {
  // The power shown here depends on level, star, skills and worn equipment, so a message about any
  // of them redraws the page, as does a change of the items owned.
  Refresher::On(
      this,
      {MsgDef::MSG_RANGER_NAME_UPDATE, MsgDef::MSG_RANGER_EXP_UPDATE, MsgDef::MSG_RANGER_MODEL_UPDATE,
       MsgDef::MSG_RANGER_EQUIP_HAS_CHANGE, MsgDef::MSG_RANGER_SKILL_UPGRADE,
       MsgDef::MSG_RANGER_SKILL_STAR_UPGRADE, MsgDef::MSG_RANGER_SKILL_RESET,
       MsgDef::MSG_RANGER_SKILL_STAR_RESET, MsgDef::MSG_USERITEM_UPDATE},
      &RangerMainPanelPanel1::Init);
}

void RangerMainPanelPanel1::Init() {
  LabName->SetText(Ranger().GetRangerName());
  LabLevel->SetText(Text::Format(Language::GetLang("mail_detect_lv"), Record().levelmodelid()));
  const auto exp = RangerManager::GetRangerExp(Record().levelmodelid(), Record().currexp());
  SliderExp->SetValue(exp.sliderValue);
  LabSliderExp->SetText(exp.sliderText);
  LabPower->SetText(
      Text::Format(Language::GetLang("general_upgrade_panel_2"), Comma(Ranger().GetRangerPower())));
  ShowStar();
  BtnSkill->SetActive(RangerManager::IsRangerSkillSwitch());
}

void RangerMainPanelPanel1::ShowStar() {
  auto* row = StarRow();
  if (!row) return;
  ShowStarNumber(*LabStar, row->Star);
  const Material material(*row);
  LabSliderStar->SetText(Comma(material.owned) + " / " + (material.isLast ? "∞" : Comma(material.needed)));
  // The divisor is at least 1, so a row without a cost doesn't divide by zero. With 30 owned of 40
  // needed the part is 0.75; 50 of 40 gives 1.25, which is cut to 1 below. The last star has a
  // full bar whatever is owned.
  const float part =
      static_cast<float>(material.owned) / static_cast<float>(std::max<int64_t>(material.needed, 1));
  SliderStar->SetValue(material.isLast ? 1 : std::min(part, 1.0f));
  LabDes->SetText(Language::GetLang(std::string(row->Desc)));
}

void RangerMainPanelPanel1::BtnChangeNameClick() {
  UIManager::instance().OpenUI(UIConst::RangerChangeNamePanel);
}

void RangerMainPanelPanel1::BtnExpPlusClick() {
  if (RangerMainPanel::instance) RangerMainPanel::instance->ShowPanel3();
}

void RangerMainPanelPanel1::BtnStarPlusClick() {
  if (RangerMainPanel::instance) RangerMainPanel::instance->ShowPanel2();
}

void RangerMainPanelPanel1::BtnSkillClick() {
  UIManager::instance().OpenUI(UIConst::rangerSkillPanel);
}

void RangerMainPanelPanel1::BtnEquipmentClick() {
  RangerMainPanel::OpenEquipment();
}

void RangerMainPanelPanel1::BtnBuffClick() {
  GeneralSkinBuffPanel::OpenUI(Language::GetLang("ranger_mail_panel_8"),
                               Language::GetLang("ranger_mail_panel_9"), {BuffDef::OriginType::BLESS});
}

// ---- his next star

void RangerMainPanelPanel2::OnCreate() {
  // The level matters here too, for the unlock; a new one is picked up when ShowPanel2 calls Init.
  Refresher::On(this, {MsgDef::MSG_USERITEM_UPDATE, MsgDef::MSG_RANGER_MODEL_UPDATE},
                &RangerMainPanelPanel2::Init);
}

void RangerMainPanelPanel2::Init() {
  auto* row = StarRow();
  if (!row) return;
  ShowStarNumber(*LabStar, row->Star);
  const Material material(*row);
  ItemCommonCost->InitItem(material.item, -1);
  GridBuff->Clear();
  // From here on a null next stands for the last star: the buffs are listed without a comparison,
  // the texts change and the button can't be used.
  auto* next = material.isLast ? nullptr : StarRow(1);
  constexpr const char *kNow = "DED3C0", *kGain = "76EB42";
  for (auto [buff, value] : next ? next->EffectBuff : row->EffectBuff) {
    auto* line = GridBuff->AddItem<BuffCommon>(false);
    if (next) {
      // A buff that only the next star has is shown as rising from 0.
      line->Init(buff, row->EffectBuff.ValueOr(buff, 0), value, kNow, kGain);
    } else {
      line->Init(buff, value);
    }
  }
  GridBuff->Reposition();

  LabDes->SetText(Language::GetLang(next ? "ranger_mail_panel_13" : "ranger_mail_panel_14"));
  LabBtnUpgrade->SetText(Language::GetLang(next ? "ranger_mail_panel_10" : "ranger_mail_panel_14"));
  // Without a next star both conditions count as met, so that neither the red amount nor the limit
  // appears; the button tests next separately.
  const bool isEnough = !next || material.owned >= material.needed;
  const bool isOpen = !next || Record().levelmodelid() >= next->Unlock;
  LabCost->SetText(Comma(material.owned) + "/" + (next ? Comma(material.needed) : "∞"));
  LabCost->SetColor(isEnough ? Color() : Color::Rgb(0xFF0000));
  LabLimit->SetActive(!isOpen);
  // The pointer can be used without a test, because isOpen is false only when there is a next
  // star.
  if (!isOpen) LabLimit->SetText(Text::Format(Language::GetLang("ranger_mail_panel_21"), next->Unlock));
  BtnUpgrade->SetUsable(next && isOpen && isEnough);
}

void RangerMainPanelPanel2::BtnClick() {
  // The answer arrives in RangerManager::OnStar, whose MSG_RANGER_MODEL_UPDATE runs Init again and
  // lets the panel change the model.
  Ranger().RangerStarUpgradeRequest();
}

void RangerMainPanelPanel2::BtnReturn() {
  if (RangerMainPanel::instance) RangerMainPanel::instance->ShowPanel1();
}

// ---- the panel

void RangerMainPanel::OpenUI() {
  // The callback belongs to the manager, since there may be no panel yet that it could belong to.
  Ranger().RangerMainInfoRequest({&Ranger(), [] { UIManager::instance().OpenUI(UIConst::RangerMainPanel); }});
}

void RangerMainPanel::OpenEquipment() {
  const int unlock = Parameters::Int("RangerEquipmentUnlock", 0);
  // The unlock level itself is enough: with 20, a ranger of level 19 gets the message and one of
  // level 20 gets the panel.
  if (Record().levelmodelid() < unlock) return UIManager::Tell("ranger_mail_panel_6", unlock);
  UIManager::instance().OpenUI(UIConst::rangerEquipPanel);
}

void RangerMainPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_RANGER_MODEL_UPDATE}, &RangerMainPanel::RefreshModel);
}

void RangerMainPanel::OnEnable() {
  BasePanel::OnEnable();
  instance = this;
}

void RangerMainPanel::OnDisable() {
  // Cleared before the base class disables the panel, so that a page's button finds no instance
  // from then on.
  instance = nullptr;
  BasePanel::OnDisable();
}

namespace {

// The local x of the page in view, that of the pages set aside, and the time a slide takes.
constexpr float kShown = -231, kAway = 469, kSlideSeconds = 0.26f;

// Models keep their order among the widgets, so they are told the panel's depth.
SceneObject* PutModel(const std::string& name, SceneObject* parent, int order) {
  SceneObject* model = Models::Create(name, parent);
  model->SetLayer(parent->Layer(), true);
  // For the camp these orders are read back in RefreshModel, which puts the ranger above the
  // highest of them.
  for (MeshRenderer* renderer : model->AllInChildren<MeshRenderer>(true)) renderer->SetSortingOrder(order);
  return model;
}

}  // namespace

void RangerMainPanel::OnShow(const Args&) {
  // The camp is put in once and kept; on a later show its child is still there and no second one
  // is made.
  if (rangerBack->ChildCount() == 0) PutModel("RangerBack", rangerBack, BaseDepth() + 2);
  RefreshModel();
  for (Component* page : std::initializer_list<Component*>{Panel1, Panel2, Panel3}) {
    page->SetActive(true);
    // Set aside without a slide, so that each opening starts alike whichever page was in view
    // before.
    page->object->SetLocalPosition({kAway, 0, 0});
  }
  ShowPanel1();
}

void RangerMainPanel::ShowPage(const Component& page, const char* title) {
  Title1->InitTitle("", Language::GetLang(title), [this] { CloseSelfAndParents(); });
  // The page is recognised by its address, so it has to be one of these three. Each of them is
  // sent to its place, and one that is already aside is simply sent there again; only the page in
  // view has its back arrow in use.
  for (const Component* one : std::initializer_list<const Component*>{Panel1, Panel2, Panel3}) {
    BackArrow::Use(*one, one == &page);
    Tween::MoveLocalAxis(one->object, Tween::X, one == &page ? kShown : kAway, kSlideSeconds).Play();
  }
}

void RangerMainPanel::ShowPanel1() {
  ShowPage(*Panel1, "ranger_mail_panel_1");
  // The page may have been set aside for a while, so it reads the record again whenever it comes
  // into view.
  Panel1->Init();
}

void RangerMainPanel::ShowPanel2() {
  ShowPage(*Panel2, "ranger_mail_panel_10");
  Panel2->Init();
}

void RangerMainPanel::ShowPanel3() {
  ShowPage(*Panel3, "ranger_mail_panel_11");
  Panel3->Init();
}

// Each star has a look of its own.
void RangerMainPanel::RefreshModel() {
  const std::string name = Ranger().GetRangerModel();
  // An empty name means that the star has no row or no model named, and whatever stands there
  // stays. The same name needs nothing done while its model is there.
  if (name.empty() || (rangerModel && name == shownModel)) return;
  // Removed at once, so that the old model and the new one don't stand on the anchor together.
  if (rangerModel) rangerModel->DestroyNow();
  shownModel = name;
  // He stands before his camp, whose order changes with the panels that have been opened over it.
  int order = BaseDepth();
  for (const MeshRenderer* part : rangerBack->AllInChildren<MeshRenderer>(true))
    order = std::max(order, part->SortingOrder());
  // If the camp was put in at a base depth of 100, its parts have 102 and the ranger gets 103. If
  // the panel has since moved to 110, that is the greater value and he gets 111.
  rangerModel = PutModel(name, modelAnchor, order + 1);
  // The drag has to follow the new model, as its former target is gone.
  uIDragObject->target = rangerModel;
}
