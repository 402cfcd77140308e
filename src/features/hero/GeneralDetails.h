// The lord's statistics as a list of texts. The server sends his own in one of two forms, whole percents or
// fractions with more figures, and less about others.
#pragma once

#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "ui/lists/UILoopGrid.h"

namespace pb {
class GeneralDetailMsg;
class GeneralViewMsg;
class NewGeneralDetailMsg;
}  // namespace pb

struct GeneralDetail {
  std::string name, value;  // without a value: a heading

  static std::vector<GeneralDetail> Of(const pb::GeneralDetailMsg& own);
  static std::vector<GeneralDetail> Of(const pb::NewGeneralDetailMsg& own);
  static std::vector<GeneralDetail> Of(const pb::GeneralViewMsg& other);
};

class GeneralDetailItem : public LoopGridItem<GeneralDetail> {
  COMPONENT(GeneralDetailItem, LoopGridItem<GeneralDetail>, LabKey, LabValue, Line)
 protected:
  void Show(const GeneralDetail& detail) override;

 private:
  Label *LabKey = nullptr, *LabValue = nullptr;
  SceneObject* Line = nullptr;  // below a heading
};
