// What the kinds of steps do (`GuidType` in ConfNoviceGuid). A feature that the tutorial leads into adds its
// own from its own files:
//
//   const GuideKind beauties{9, [](NoviceGuidPanel& panel, const NoviceGuid::Step&) {
//     UIManager::instance().OpenUI(UIConst::GirShowPanel);
//     panel.Complete();
//   }};
#pragma once

#include "features/tutorial/NoviceGuidPanel.h"

class GuideKind {
 public:
  using Show = void (*)(NoviceGuidPanel& panel, const NoviceGuid::Step& step);
  GuideKind(int kind, Show show) { All()[kind] = show; }
  static Show Find(int kind) {
    auto found = All().find(kind);
    return found == All().end() ? nullptr : found->second;
  }

 private:
  static std::map<int, Show>& All() {
    static std::map<int, Show> all;
    return all;
  }
};
