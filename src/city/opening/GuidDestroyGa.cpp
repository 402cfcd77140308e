/*
 * Destroys its object as soon as the main tutorial has no step, or one whose Id is at least
 * destroyGuidID.
 */
#include "city/opening/GuidDestroyGa.h"

#include "core/MsgDef.h"
#include "features/tutorial/NoviceGuid.h"

REGISTER_COMPONENT(GuidDestroyGa)

void GuidDestroyGa::OnEnable() {
  Listen(MsgDef::ROLEGUIDCHANGE, &GuidDestroyGa::ROLEGUIDUpdate);
  // The step may have changed before this object was listening, so it is checked at once.
  ROLEGUIDUpdate({});
}

void GuidDestroyGa::OnDisable() {
  Unlisten(MsgDef::ROLEGUIDCHANGE, &GuidDestroyGa::ROLEGUIDUpdate);
}

void GuidDestroyGa::ROLEGUIDUpdate(const Message&) {
  const auto* step = NoviceGuid::MainStep();
  if (!step || step->Id >= destroyGuidID) object->Destroy();
}
