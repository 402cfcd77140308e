// What the client asks for right after its login.
#include "net/ProtoDef.h"
#include "standin/Commands.h"
#include "standin/Requests.h"

namespace {

// Keeps how far the player has come in the tutorial and gives it back when asked. The records that
// he sends are added to his state and returned as a whole for either kind of record request, while
// the step and its mask are replaced together. The tester's command sets the same step, and
// leaving the map needs no work.
pb::UserItemList GuideRecords(Player& player, const pb::Int32Req&) {
  return player.state.functioninfo();
}

pb::EmptyResp KeepGuideRecord(Player& player, const pb::ItemSpecMsg& request) {
  *player.state.mutable_functioninfo()->add_itemlist() = request;
  return {};
}

pb::EmptyResp KeepGuideStep(Player& player, const pb::MultiInt32Req& request) {
  if (request.params_size() != 2) throw Refusal("a guide step has two numbers");
  player.state.set_guidestep(request.params(0));
  player.state.set_guidestepmask(request.params(1));
  return {};
}

pb::EmptyResp LeaveMap(Player&, const pb::EmptyReq&) {
  return {};
}

// Who may skip it says so in his account; here everybody may.
std::string Guide(Player& player, std::istringstream& words) {
  // A missing or unreadable number leaves 0, which ends the tutorial.
  int group = 0;
  words >> group;
  player.state.set_guidestep(group);
  player.state.set_guidestepmask(0);
  player.state.set_accguideflag(true);
  return "ok";
}
const Command guide{"guide", "guide 1: the next login begins the tutorial there; 0: it is over", Guide};

const Requests requests{
    {ProtoDef::GUID_GETRECORD_ROLE, GuideRecords},
    {ProtoDef::GUID_GETRECORD_ACCOUNT, GuideRecords},
    {ProtoDef::GUID_FUNCTION_SETTING, KeepGuideRecord},
    {ProtoDef::NOVICE_GUID_GROUP_SETTING, KeepGuideStep},
    {ProtoDef::WORDLMAP_CLOSEMAP, LeaveMap},
};

}  // namespace
