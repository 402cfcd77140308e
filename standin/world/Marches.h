// The marches of the player: out, a fight or a load, and home with what was won.
//
// They stand in the login reply's list. What soldiers each has is told by a record beside it, and the
// player's armies count them as marching. What they do at their target is told in Errands.h.
#pragma once

#include "standin/mail/Battles.h"
#include "standin/world/Errands.h"

struct Leg;

namespace Marches {

using March = pb::WorldMarchResp;

// From his city. The tutorial waits for the end of the first hunt, which is next to it.
Leg WayTo(const Player& player, const pb::WorldPointMsg& target);
// Refuses an order that can't be carried out.
void Send(Player& player, const pb::WorldMarchReq& order);
// Both pay with the item that the request names, or with its price in gold. Whoever stays
// somewhere is called back for nothing.
void CallBack(Player& player, const pb::WorldMarchSpeedUp& request);
void SpeedUp(Player& player, const pb::WorldMarchSpeedUp& request);
void CallAllBack(Player& player);  // whoever isn't bound to others

March* Find(Player& player, int64_t id);
// Its soldiers by the rows of ConfArmy.
google::protobuf::RepeatedPtrField<pb::ArmyMsg>& Soldiers(Player& player, const March& march);
// Some fall: so many of ten thousand come back to their feet, and of the rest so many reach the hospital.
// Returns what has become of each kind.
Battles::Units Lose(Player& player, March& march, double part, int reliveRatio, int hospitalRatio);

// Towards home. The client hears of it, as of every other change.
void TurnBack(Player& player, March& march);
void LeaveAlone(Player& player, int64_t lord);  // whoever is on his way to attack him comes home
// The city has moved: those on their way home go to where it is now, a rally sets out from there, and whoever
// was about to attack it finds nobody.
void FindHome(Player& player);
void Tell(Player& player, const March& march);

}  // namespace Marches
