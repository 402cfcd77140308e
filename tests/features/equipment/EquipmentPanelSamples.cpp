/*
 * Gives four panels of the smithy the piece or gem they are opened with. All of them draw on one
 * hat and one gem.
 */
#include "features/equipment/EquipmentForgingSuccessPanel.h"
#include "features/equipment/EquipmentStrengthenPanel.h"
#include "features/equipment/GemPopups.h"
#include "features/equipment/UserEquipment.h"
#include "net/ProtoDef.h"
#include "proto/GeneralMsg.pb.h"
#include "tests/ui/PanelSamples.h"

namespace {

constexpr int kGem = 1200101;

pb::UserEquipmentMsg Hat() {
  pb::UserEquipmentMsg hat;
  hat.set_equipid(1);
  hat.set_itemid(1131010);
  hat.set_state(EquipmentPiece::InBag);
  return hat;
}

// This must stand before the samples, since objects in a file are initialised from top to bottom
// and two of them copy this pointer.
const PieceRecord hat = std::make_shared<EquipmentPiece>(Hat());

const PanelSample finished{FinishedPiece{hat}}, created{CreatedGem{kGem}}, raised{GemToRaise{kGem}},
    strengthened{Strengthening{hat},
                 [] { PanelSample::Tell<UserEquipment>(ProtoDef::PUSH_USEREQUIPMENT, Hat()); }};

}  // namespace
