#include "city/opening/GuidDestroyGa.h"

#include "core/MsgDef.h"

REGISTER_COMPONENT(GuidDestroyGa)

void GuidDestroyGa::OnEnable() {
  Listen(MsgDef::ROLEGUIDCHANGE, &GuidDestroyGa::ROLEGUIDUpdate);
  ROLEGUIDUpdate({});
}

void GuidDestroyGa::OnDisable() {
  Unlisten(std::string(MsgDef::ROLEGUIDCHANGE), &GuidDestroyGa::ROLEGUIDUpdate);
}

void GuidDestroyGa::ROLEGUIDUpdate(const Message&) {
  if (!isBefore(destroyGuidID)) object->Destroy();
}
