/*
 * Adds lines to a list by copying the template row and filling the copy.
 */
#include "city/panels/BuildingInfoRow.h"

REGISTER_COMPONENT(BuildingInfoRow)

void BuildingInfoRow::CopyTo(SceneObject* list, const std::string& name, const std::string& value,
                             const std::string& icon) const {
  SceneObject* added = object->Copy(list);
  // The template may be hidden, and its copy with it.
  added->SetActive(true);
  auto* row = added->Get<BuildingInfoRow>();
  row->LabName->SetText(name);
  row->LabNumber->SetText(value);
  row->Icon->SetSprite(icon);
}
