// What the companions' panels need to be opened.
#include "net/ProtoDef.h"
#include "player/RoleData.h"
#include "proto/GeneralMsg.pb.h"
#include "tests/ui/PanelSamples.h"

namespace {

// The counter gets only its type, 5. Whatever else the message holds stays at its default, and
// DayCount is told of it as of a push.
const PanelSample tabbed{UIConst::NewGirlPanel, {}, [] {
                           constexpr int kMeetings = 5;
                           pb::MultiDayCountMsg counts;
                           counts.add_daycounts()->set_type(kMeetings);
                           PanelSample::Tell<DayCount>(ProtoDef::PUSH_DAY_COUNT, counts);
                         }};

}  // namespace
