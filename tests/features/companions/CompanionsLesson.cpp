// What the random player is taught of the companions.
#include "features/companions/UserGirl.h"
#include "features/companions/popups/GirlEquipPanel.h"
#include "startup/SceneLoader.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

// The request waits for the scene to be loaded, since it runs in the callback.
void Visit() {
  SceneLoader::instance().LoadOnce(SceneLoader::GirlSceneName,
                                   [] { UserGirl::instance().GirlInfoRequest(); });
}

// The panel of servers on which stars count.
void VisitOther() {
  SceneLoader::instance().LoadOnce(SceneLoader::GirlSceneName,
                                   [] { UIManager::instance().OpenUI(UIConst::NewGirlPanel); });
}

// The first four entries change the scene; the rest open their panels directly through the
// manager. The two purses give the same two items in different amounts, 100 against 9000 and 500
// against 90000, and the rich one adds pieces of two kinds on top.
const Lesson companions{{
    .open = {Visit, Visit, VisitOther, VisitOther,
             [] { UIManager::instance().OpenUI(UIConst::GirlWardrobePanel); },
             [] { UIManager::instance().OpenUI(UIConst::GirShowPanel); },
             [] { UIManager::Open(GirlPart{1}); },
             [] {
               UIManager::Open(GirlRecipe{1300103, {}});
             }},
    .middling = "add 1000016 100; add 1000019 500",
    .rich = "add 1000016 9000; add 1000019 90000; add 1300101 50; add 1300202 9",
    .events = {"admire 395", "admire 995", "add 1000016 5", "add 1310012 1"},
}};

}  // namespace
