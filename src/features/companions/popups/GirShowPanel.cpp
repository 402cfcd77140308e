/*
 * Introduces one fixed companion: her texts and model come from the tables, then a routine brings
 * her in from the left step by step. The guide step registered here opens the panel and completes
 * at once, without waiting for it to be closed.
 */
#include "features/companions/popups/GirShowPanel.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/BeautyTables.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "features/tutorial/GuideKinds.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GirShowPanel)

namespace {

constexpr int kRosa = 1290200;
constexpr float kFar = -1100;  // beyond the left edge

const GuideKind introduction{9, [](NoviceGuidPanel& panel, const NoviceGuid::Step&) {
                               UIManager::instance().OpenUI(UIConst::GirShowPanel);
                               panel.Complete();
                             }};

}  // namespace

void GirShowPanel::OnShow(const Args&) {
  if (auto* row = ConfigLoader::Row<ConfBeauty>(kRosa)) {
    girlName->SetText(Language::GetLang(row->Name));
    nianling->SetText(Text::Format(Language::GetLang("girl_age"), Language::GetLang(row->Age)));
    zhiwu->SetText(Text::Format(Language::GetLang("girl_zhiwu"), Language::GetLang(row->Job)));
    const std::vector<int> dresses = NumberList(row->Skin);
    // The first dress listed is the one shown; with no dress or no row for it, the model is left
    // as it is.
    auto* dress = dresses.empty() ? nullptr : ConfigLoader::Row<ConfBeautySkin>(dresses[0]);
    if (dress) model->Show(std::string(dress->Model));
  }
  // An earlier run is stopped first, or two routines would move the same things.
  showing.Stop();
  showing = StartRoutine(ShowGirl());
}

Routine GirShowPanel::ShowGirl() {
  textureback->SetLocalPosition({kFar, 0, 0});
  model->object->SetLocalPosition({kFar, model->object->LocalPosition().y, 0});
  for (Widget* text : {nameGa, levelGa, jobGa}) text->SetAlpha(0);
  closeGa->SetActive(false);
  Tween::MoveLocalAxis(textureback, Tween::X, -150, 0.36f).Play();
  // Shorter than the slide of 0.36, so she sets off while the backdrop still has 0.1 seconds to
  // go.
  co_await Seconds(0.26f);
  Tween::MoveLocalAxis(model->object, Tween::X, -320, 0.3f).Play();
  co_await Seconds(0.36f);
  for (Widget* text : {nameGa, levelGa, jobGa}) Tween::Alpha(text, 1, 0.26f).Play();
  co_await Seconds(0.26f);
  // This comes 0.88 seconds after the start: 0.26, 0.36 and 0.26.
  closeGa->SetActive(true);
}
