/*
 * Registers what a tutorial step does, one function for each step kind, in the table that
 * GuideKind::Find searches by number. A function gets the panel and the step's row and reads its
 * parameters from GuidPara and UIPanelType, whose meaning differs from kind to kind. It speaks,
 * points at a target and passes the tap on, or acts by itself and calls panel.Complete(). Where
 * the target is not there yet, it calls panel.TryAgain(), so the same function may run several
 * times for one step and must bear that.
 */
#include "features/tutorial/GuideKinds.h"

#include "city/BuildingKinds.h"
#include "city/CityManager.h"
#include "city/opening/CityAni_Guid.h"
#include "city/view/BaseUIBuilding.h"
#include "city/view/CityCameraController.h"
#include "city/view/HomeMap.h"
#include "core/GameUtils.h"
#include "data/Language.h"
#include "data/tables/Cells.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/quests/panels/ChapterMissionPanel.h"
#include "hud/MainPanel.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/panels/monsters/WorldMapMonsterSearchPanel.h"

namespace {

using Step = NoviceGuid::Step;

std::string Say(std::string_view key) {
  return Language::GetLang(key);
}

// Text that does not parse counts as 0: a pause of "abc" waits 0 seconds.
int Number(std::string_view text) {
  return Text::Parse<int>(text).value_or(0);
}

// Does nothing while there is no city camera, so callers need not check the scene.
void LookAt(const BaseBuilding& building) {
  constexpr float kSeconds = 0.2f;
  if (CityCameraController* camera = CityCameraController::Instance) {
    camera->MoveToTransCenter(building.GetMovingPos(), true, kSeconds);
  }
}

// What stands at "x,z" in the city.
BaseBuilding* BuildingAt(std::string_view place) {
  // "12,8" becomes the point (12, 0, 8), as the second number is z and not height. Further numbers
  // are ignored, so the model kind can pass its whole "x,z,1".
  const std::vector<int> cell = NumberList(place);
  if (cell.size() < 2) return nullptr;
  return CityManager::instance().GetBuildingByPoint(
      {static_cast<float>(cell[0]), 0, static_cast<float>(cell[1])});
}

// A building without its view counts as not there yet. The tap comes later, so the closure holds a
// Ref and checks it; a raw pointer could outlive the building.
void PointAtBuilding(NoviceGuidPanel& panel, BaseBuilding* building) {
  if (!building || !building->UICompent) return panel.TryAgain();
  LookAt(*building);
  panel.PointAt(building->UICompent->object, [building = Ref<BaseBuilding>(building)] {
    if (building) building->Click();
  });
}

// Searches below `within` for the control named in GuidPara. No `within`, no such control and an
// inactive one are treated alike: the panel tries again and is handed `open`, the action that may
// bring the control back.
void PointAtControl(NoviceGuidPanel& panel, SceneObject* within, const Step& step, Action open = nullptr) {
  SceneObject* control = within ? GameUtils::GetTranformChildByName(within, step.GuidPara) : nullptr;
  if (!control || !control->IsActive()) {
    // Logged at the first try only, or the repeated tries would fill the log.
    if (panel.IsFirstTry()) {
      Log::Info("#NoviceGuid#.. 没找到对应的按钮！", step.UIPanelType, " 按钮：", step.GuidPara);
    }
    return panel.TryAgain(std::move(open));
  }
  panel.PointAt(control, [control = Ref<SceneObject>(control)] { NoviceGuidPanel::Tap(control); });
}

// ---- what the guide says

const GuideKind dialog{NoviceGuid::Speaks, [](NoviceGuidPanel& panel, const Step& step) {
                         panel.Speak(step.dialogPos == 1, step.dialogRole, Say(step.GuidPara));
                       }};
const GuideKind text{NoviceGuid::Tells,
                     [](NoviceGuidPanel& panel, const Step& step) { panel.ShowText(Say(step.GuidPara)); }};

// ---- what it points at

const GuideKind building{1, [](NoviceGuidPanel& panel, const Step& step) {
                           // GuidPara is a building type here, while kind 102 below takes a cell
                           // of the city.
                           PointAtBuilding(panel,
                                           CityManager::instance().GetMaxBuildByType(Number(step.GuidPara)));
                         }};
const GuideKind buildingAt{
    102, [](NoviceGuidPanel& panel, const Step& step) { PointAtBuilding(panel, BuildingAt(step.GuidPara)); }};

// The player has closed what the next step is about.
void OpenAgain(const Step& step) {
  UIManager& panels = UIManager::instance();
  if (step.UIPanelType == UIConst::chapterMissionPanel.uIName) panels.OpenUI(UIConst::chapterMissionPanel);
  BaseBuilding* chosen = HomeMap::instance ? HomeMap::instance->curBuilding.Get() : nullptr;
  // This panel is about one building, so it is opened only if the city still has a chosen one with
  // a view.
  if (step.UIPanelType == UIConst::buildingFunctionPanel.uIName && chosen && chosen->UICompent)
    panels.OpenUI(UIConst::buildingFunctionPanel, {chosen->UICompent->object, chosen});
  // The monster panel is not opened directly; the guide's tap on the map is repeated, the same one
  // that kind 2 makes.
  if (step.UIPanelType == UIConst::worldMapMonsterPanel.uIName && WorldMapCamera::Instance)
    WorldMapCamera::Instance->GuidTap();
}

// Finds the control GuidPara in the panel UIPanelType. An open panel is searched; for a closed one
// PointAtControl gets null and so tries again, with OpenAgain as the means to get the panel back.
void ShowControl(NoviceGuidPanel& panel, const Step& step) {
  const BaseUI* shown = UIManager::instance().GetUI(std::string(step.UIPanelType));
  // PointAtControl refuses inactive controls, so the main panel is asked to unfold for these four
  // before the search.
  constexpr std::string_view kFolded[] = {"BtnMission", "BtnAlliance", "BtnMail", "BtnBag"};
  if (std::ranges::count(kFolded, step.GuidPara) > 0) MainPanel::Unfold(std::string(step.GuidPara));
  // UIManager may still know a panel that is hidden, so its object must be active as well.
  const bool isOpen = shown && shown->object->IsActive();
  // The player begins here again after a break, and has done it already.
  const bool isDone =
      step.GuidPara == "CloseButton" ? !isOpen : step.GuidPara == "BtnCity" && HomeMap::instance;
  // Asking for a tap on "CloseButton" of a closed panel, or on "BtnCity" while the city is there,
  // could never be met, so such a step completes without one.
  if (isDone) return panel.After(0, [&panel] { panel.Complete(); });
  // The closure copies the step, because it may run after this call, when the guide may have moved
  // on.
  PointAtControl(
      panel, isOpen ? shown->object : nullptr, step, isOpen ? Action() : [step] { OpenAgain(step); });
}
const GuideKind control{3, ShowControl}, hiddenControl{100, ShowControl};

// What the sign over a building offers was done before, or has come to its end by itself.
bool HasDone(const BaseBuilding& building, std::string_view sign) {
  // At level 0 neither "btn" nor "freeTips" is done, even if the state is NORMAL; at level 3 and
  // NORMAL both are. "resIconTips" is done only for a resource building with nothing to harvest,
  // and an unknown sign never is.
  const bool isRuin = building.level < 1, rests = building.state == BuildingState::NORMAL;
  auto* producer = dynamic_cast<const ResourceBuilding*>(&building);
  return sign == "btn"           ? !isRuin
         : sign == "freeTips"    ? !isRuin && rests
         : sign == "resIconTips" ? producer && !producer->HasHarvest()
                                 : false;
}
// UIPanelType holds a building type here, not a panel's name, and GuidPara names the sign.
const GuideKind sign{4, [](NoviceGuidPanel& panel, const Step& step) {
                       const BaseBuilding* of =
                           CityManager::instance().GetMaxBuildByType(Number(step.UIPanelType));
                       BaseUIBuilding* view = of ? static_cast<BaseUIBuilding*>(of->UICompent) : nullptr;
                       // Only at the first try, so that later tries do not start the camera's move
                       // again.
                       if (of && panel.IsFirstTry()) LookAt(*of);
                       // Checked before pointing: the sign of a finished offer may be gone, and
                       // the step would keep looking for it.
                       if (of && HasDone(*of, step.GuidPara)) {
                         return panel.After(0, [&panel] { panel.Complete(); });
                       }
                       PointAtControl(panel, view && view->tipUI() ? view->tipUI()->object : nullptr, step);
                     }};

// The finger points at the panel's own middle, and the tap is passed to the world camera; outside
// the world it does nothing.
const GuideKind tileInTheMiddle{2, [](NoviceGuidPanel& panel, const Step&) {
                                  panel.PointAt(panel.middle, [] {
                                    if (WorldMapCamera::Instance) WorldMapCamera::Instance->GuidTap();
                                  });
                                }};

// ---- what happens by itself

const GuideKind search{5, [](NoviceGuidPanel& panel, const Step&) {
                         // Needs no tap. The step completes as soon as the search is sent and does
                         // not wait for the answer.
                         panel.After(1, [&panel] {
                           UIManager::instance().CloseUI(UIConst::worldMapArmyPanel);
                           WorldMap::instance().SendMonsterSearch(WorldMapMonsterSearchPanel::Monster, 1);
                           panel.Complete();
                         });
                       }};
const GuideKind pause{NoviceGuid::Pauses, [](NoviceGuidPanel& panel, const Step& step) {
                        panel.After(static_cast<float>(Number(step.GuidPara)),
                                    [&panel] { panel.Complete(); });
                      }};

const GuideKind chapterBegins{6, [](NoviceGuidPanel& panel, const Step&) {
                                auto* page = UIManager::instance().Get<ChapterMissionFullScreenPanel>(
                                    UIConst::chapterMissionFullScreenPanel);
                                // The page must be open already, which kind 10 sees to; until then
                                // the step tries again.
                                if (!page || !page->object->IsActive()) return panel.TryAgain();
                                // The step ends when the player closes the page. The page may
                                // outlive the guide's panel, hence the Ref.
                                page->CloseCallBack = [panel = Ref<NoviceGuidPanel>(&panel)] {
                                  if (panel) panel->Complete();
                                };
                              }};
const GuideKind chapter{10, [](NoviceGuidPanel& panel, const Step&) {
                          UIManager::instance().OpenUI(UIConst::chapterMissionFullScreenPanel);
                          // Completes while the page is still open, so a step of kind 6 can follow
                          // and wait for its closing.
                          panel.Complete();
                        }};

// "CityAni,4": from the fourth half second on.
const GuideKind show{8, [](NoviceGuidPanel& panel, const Step& step) {
                       const auto parts = Text::Split(step.GuidPara, ',');
                       // "CityAni,4" gives the name and 4. A lone "4" has one part, which is then
                       // the number, and the name falls back to "CityAni".
                       const bool isNamed = parts.size() == 2;
                       // Another step may be current when this is called, and Complete would end
                       // that one; so the id is kept and compared first.
                       auto next = [panel = Ref<NoviceGuidPanel>(&panel), id = step.Id] {
                         const Step* current = NoviceGuid::Current();
                         if (panel && current && current->Id == id) return panel->Complete();
                         // The player has skipped it before it was there.
                         if (CityAni_Guid::current) CityAni_Guid::current->Skip();
                       };
                       CityAni_Guid::Show(isNamed ? std::string(parts[0]) : "CityAni",
                                          Number(parts[isNamed ? 1 : 0]), next);
                     }};

const GuideKind restore{996, [](NoviceGuidPanel& panel, const Step& step) {
                          // With nothing at the cell no request goes out, yet the step completes,
                          // so the guide does not get stuck here.
                          if (BaseBuilding* ruin = BuildingAt(step.GuidPara)) {
                            CityManager::instance().BuildingRecoverRequest(std::array{ruin->id});
                          }
                          panel.Complete();
                        }};

// "x,z,row"
const GuideKind decorate{997, [](NoviceGuidPanel& panel, const Step& step) {
                           // "12,8,5" sends x 12, y 8 and item 5: the city's z is y in the
                           // message. With more or fewer than three numbers nothing is sent, and
                           // the step still completes.
                           if (const auto what = NumberList(step.GuidPara); what.size() == 3) {
                             pb::BuildingReqMsg request;
                             request.set_x(what[0]);
                             request.set_y(what[1]);
                             request.set_itemid(what[2]);
                             NetworkService::GameClientSend(ProtoDef::C2S_BUILDING_BUILDDECORATIONS, request);
                           }
                           panel.Complete();
                         }};

// "x,z,1"; anything else than 1 hides it.
const GuideKind model{998, [](NoviceGuidPanel& panel, const Step& step) {
                        BaseBuilding* building = BuildingAt(step.GuidPara);
                        BaseUIBuilding* view = building ? building->UICompent : nullptr;
                        // The model may not be loaded yet, so the step waits for it instead of
                        // passing without effect.
                        if (!view || !view->Model()) return panel.TryAgain();
                        const auto what = NumberList(step.GuidPara);
                        // "12,8,1" shows the model; "12,8,0" and a bare "12,8" hide it.
                        view->Model()->SetActive(what.size() > 2 && what[2] == 1);
                        panel.Complete();
                      }};

// Closes the panel without calling Complete. While this step is current,
// NoviceGuid::IsCanShowGuidPanel lets the hints of features through.
const GuideKind quiet{NoviceGuid::HintsMayShow,
                      [](NoviceGuidPanel& panel, const Step&) { panel.CloseSelf(); }};

}  // namespace
