/*
 * Holds the motions of several kinds of figure as marked-up text and turns that text into
 * animation sets fitted to a figure's own limbs. The macros are fragments of keys that string
 * literal concatenation joins into the tables, so a change to a fragment reaches each table that
 * uses it. For picks a table, has AnimationSet::Read parse it, and renames its tracks from short
 * joint names to the full paths of the limbs. Walking goes past that renaming: it keeps the walk
 * of kPerson and answers with a joint's rotation at one fixed moment.
 */
#include "engine/models/Motions.h"

#include "engine/values/Log.h"

// Two steps in a loop of 0.8. The right side does what the left does half a loop later or earlier:
// legLeft is at 28 at 0 and legRight at 0.4, and the shins fold to -52 at 0.62 and at 0.22. The
// breast rises at 0.2 and 0.6, once for each step. Each joint has equal keys at 0 and 0.8, so that
// the loop closes without a jump; change them in pairs. The arms are left out because the walks of
// kDuellist give them keys of their own. Whatever stands inside the raw string is data, a comment
// too.
#define PERSON_WALKS \
  R"(
    <Key node="legLeft" at="0" rotation="28,0,0"/> <Key node="legLeft" at="0.4" rotation="-26,0,0"/>
    <Key node="legLeft" at="0.8" rotation="28,0,0"/>
    <Key node="shinLeft" at="0" rotation="-4,0,0"/> <Key node="shinLeft" at="0.4" rotation="-10,0,0"/>
    <Key node="shinLeft" at="0.62" rotation="-52,0,0"/> <Key node="shinLeft" at="0.8" rotation="-4,0,0"/>
    <Key node="legRight" at="0" rotation="-26,0,0"/> <Key node="legRight" at="0.4" rotation="28,0,0"/>
    <Key node="legRight" at="0.8" rotation="-26,0,0"/>
    <Key node="shinRight" at="0" rotation="-10,0,0"/> <Key node="shinRight" at="0.22" rotation="-52,0,0"/>
    <Key node="shinRight" at="0.4" rotation="-4,0,0"/> <Key node="shinRight" at="0.8" rotation="-10,0,0"/>
    <Key node="skirt" at="0" rotation="0,0,2" scale="1,1,1.2"/> <Key node="skirt" at="0.2" scale="1,1,1.05"/>
    <Key node="skirt" at="0.4" rotation="0,0,-2" scale="1,1,1.2"/> <Key node="skirt" at="0.6" scale="1,1,1.05"/>
    <Key node="skirt" at="0.8" rotation="0,0,2" scale="1,1,1.2"/>
    <Key node="breast" at="0" position="0,-0.015,0" rotation="-3,5,0"/>
    <Key node="breast" at="0.2" position="0,0.02,0" rotation="-3,0,0"/>
    <Key node="breast" at="0.4" position="0,-0.015,0" rotation="-3,-5,0"/>
    <Key node="breast" at="0.6" position="0,0.02,0" rotation="-3,0,0"/>
    <Key node="breast" at="0.8" position="0,-0.015,0" rotation="-3,5,0"/>)"

#define PERSON_ARMS_SWING \
  R"(
    <Key node="armLeft" at="0" rotation="-22,0,0"/> <Key node="armLeft" at="0.4" rotation="24,0,0"/>
    <Key node="armLeft" at="0.8" rotation="-22,0,0"/>
    <Key node="armRight" at="0" rotation="14,0,0"/> <Key node="armRight" at="0.4" rotation="-12,0,0"/>
    <Key node="armRight" at="0.8" rotation="14,0,0"/>)"

// Breathes, and blinks now and then.
#define PERSON_RESTS \
  R"(
    <Key node="breast" at="1.5" rotation="1.5,0,0" scale="1.012,1.006,1.02"/>
    <Key node="armLeft" at="1.5" rotation="2,0,1.5"/> <Key node="armRight" at="1.5" rotation="2,0,-1.5"/>
    <Key node="eyes" at="2"/> <Key node="eyes" at="2.07" scale="1,0.08,1"/> <Key node="eyes" at="2.14"/>)"

#define HORSE_RESTS \
  R"(
    <Key node="tail" at="0.7" rotation="0,16,8"/> <Key node="tail" at="1.5" rotation="0,-14,-8"/>
    <Key node="horse/breast" at="1.4" rotation="-5,0,0"/> <Key node="horse/breast/head" at="1.8" rotation="6,0,0"/>)"

#define FALLS \
  R"(
    <Key at="0.5" rotation="80,0,0"/> <Key at="0.62" rotation="74,0,0"/> <Key at="0.75" rotation="80,0,0"/>)"

const char motions::kPerson[] = R"(
<States start="idle">
  <State name="idle" length="3" loops="true">)" PERSON_RESTS R"(
    <Key node="head" at="0.9" rotation="0,8,0"/> <Key node="head" at="2.2" rotation="0,-6,0"/>
  </State>
  <State name="walk" length="0.8" loops="true">)" PERSON_WALKS PERSON_ARMS_SWING R"(</State>
  <State name="lookaround" length="4" loops="true">
    <Key node="head" at="0.8" rotation="0,38,0"/> <Key node="head" at="1.6" rotation="0,38,0"/>
    <Key node="head" at="2.4" rotation="0,-38,0"/> <Key node="head" at="3.2" rotation="0,-38,0"/>
    <Key node="breast" at="0.9" rotation="0,12,0"/> <Key node="breast" at="1.7" rotation="0,12,0"/>
    <Key node="breast" at="2.5" rotation="0,-12,0"/> <Key node="breast" at="3.3" rotation="0,-12,0"/>
  </State>
  <State name="attack" length="0.9" loops="true">
    <Key node="armRight" at="0.25" rotation="85,0,0"/> <Key node="armRight" at="0.42" rotation="-5,0,0"/>
    <Key node="breast" at="0.25" rotation="6,-14,0"/> <Key node="breast" at="0.42" rotation="-16,16,0"/>
    <Key node="legLeft" at="0.42" rotation="20,0,0"/> <Key node="legRight" at="0.42" rotation="-14,0,0"/>
  </State>
  <State name="death" length="1.2">)" FALLS R"(</State>
</States>)";

// Rider and horse share joint names, so most keys here carry enough of the path to tell them
// apart: "hip/breast/head" is the rider's, "horse/breast/head" the horse's. PERSON_RESTS names
// breast and arms without a path, and For gives such a name to the first limb that ends in it, so
// the order of the limbs decides who breathes. In the walk the horse's legs go in diagonal pairs:
// legLeft and armRight start forward at 24 and 26 while the other two start at -22 and -24. A
// lower leg folds while its upper one swings from the negative to the positive end, as foreLeft
// does at 0.18.
const char motions::kRider[] = R"(
<States start="idle">
  <State name="idle" length="3" loops="true">)" HORSE_RESTS PERSON_RESTS R"(</State>
  <State name="walk" length="0.7" loops="true">
    <Key node="horse/legLeft" at="0" rotation="24,0,0"/> <Key node="horse/legLeft" at="0.35" rotation="-22,0,0"/>
    <Key node="horse/legLeft" at="0.7" rotation="24,0,0"/>
    <Key node="horse/armRight" at="0" rotation="26,0,0"/> <Key node="horse/armRight" at="0.35" rotation="-24,0,0"/>
    <Key node="horse/armRight" at="0.7" rotation="26,0,0"/>
    <Key node="horse/legRight" at="0" rotation="-22,0,0"/> <Key node="horse/legRight" at="0.35" rotation="24,0,0"/>
    <Key node="horse/legRight" at="0.7" rotation="-22,0,0"/>
    <Key node="horse/armLeft" at="0" rotation="-24,0,0"/> <Key node="horse/armLeft" at="0.35" rotation="26,0,0"/>
    <Key node="horse/armLeft" at="0.7" rotation="-24,0,0"/>
    <Key node="horse/armLeft/foreLeft" at="0.18" rotation="-52,0,0"/> <Key node="horse/armLeft/foreLeft" at="0.35"/>
    <Key node="horse/armRight/foreRight" at="0.35"/> <Key node="horse/armRight/foreRight" at="0.53" rotation="-52,0,0"/>
    <Key node="horse/legRight/shinRight" at="0.18" rotation="34,0,0"/> <Key node="horse/legRight/shinRight" at="0.35"/>
    <Key node="horse/legLeft/shinLeft" at="0.35"/> <Key node="horse/legLeft/shinLeft" at="0.53" rotation="34,0,0"/>
    <Key node="horse/breast" at="0.17" rotation="-6,0,0"/> <Key node="horse/breast" at="0.35"/>
    <Key node="horse/breast" at="0.52" rotation="-6,0,0"/>
    <Key node="tail" at="0.35" rotation="-26,0,0"/>
    <Key node="hip" at="0.17" position="0,0.03,0"/> <Key node="hip" at="0.35"/>
    <Key node="hip" at="0.52" position="0,0.03,0"/>
  </State>
  <State name="lookaround" length="4" loops="true">)" HORSE_RESTS R"(
    <Key node="hip/breast/head" at="1" rotation="0,36,0"/> <Key node="hip/breast/head" at="3" rotation="0,-36,0"/>
  </State>
  <State name="attack" length="0.9" loops="true">
    <Key node="hip/breast/armRight" at="0.25" rotation="80,0,0"/> <Key node="hip/breast/armRight" at="0.42" rotation="-10,0,0"/>
    <Key node="hip/breast" at="0.42" rotation="-14,10,0"/>
  </State>
  <State name="death" length="1.2">)" FALLS R"(</State>
</States>)";

// What For falls back on when a figure has neither a horse nor a person's left arm. It names
// wings, tail and forelegs together, and one table can serve beasts with and without them because
// For drops the tracks that find no limb. The walk has the diagonal pairs of the horse in kRider,
// and its wings turn by opposite signs, -60 and 60, to mirror each other. Death turns the whole
// figure about z instead of x as FALLS does, so the beast goes over sideways: to -84, back to -78,
// and to -84 again as a small bounce.
const char motions::kBeast[] = R"(
<States start="idle">
  <State name="idle" length="3.2" loops="true">
    <Key node="tail" at="0.8" rotation="0,22,0"/> <Key node="tail" at="2.2" rotation="0,-22,0"/>
    <Key node="breast" at="1.4" rotation="-4,0,0"/> <Key node="head" at="0.9" rotation="0,12,0"/>
    <Key node="head" at="2.3" rotation="4,-10,0"/>
    <Key node="eyes" at="2"/> <Key node="eyes" at="2.07" scale="1,0.08,1"/> <Key node="eyes" at="2.14"/>
    <Key node="wingLeft" at="0.5" rotation="0,0,-14"/> <Key node="wingRight" at="0.5" rotation="0,0,14"/>
    <Key node="wingLeft" at="1.1"/> <Key node="wingRight" at="1.1"/>
  </State>
  <State name="walk" length="0.7" loops="true">
    <Key node="legLeft" at="0" rotation="26,0,0"/> <Key node="legLeft" at="0.35" rotation="-24,0,0"/>
    <Key node="legLeft" at="0.7" rotation="26,0,0"/>
    <Key node="armRight" at="0" rotation="28,0,0"/> <Key node="armRight" at="0.35" rotation="-26,0,0"/>
    <Key node="armRight" at="0.7" rotation="28,0,0"/>
    <Key node="legRight" at="0" rotation="-24,0,0"/> <Key node="legRight" at="0.35" rotation="26,0,0"/>
    <Key node="legRight" at="0.7" rotation="-24,0,0"/>
    <Key node="armLeft" at="0" rotation="-26,0,0"/> <Key node="armLeft" at="0.35" rotation="28,0,0"/>
    <Key node="armLeft" at="0.7" rotation="-26,0,0"/>
    <Key node="foreLeft" at="0.18" rotation="-40,0,0"/> <Key node="foreLeft" at="0.35"/>
    <Key node="foreRight" at="0.35"/> <Key node="foreRight" at="0.53" rotation="-40,0,0"/>
    <Key node="breast" at="0.17" rotation="-5,0,0"/> <Key node="breast" at="0.35"/> <Key node="breast" at="0.52" rotation="-5,0,0"/>
    <Key node="tail" at="0.17" rotation="0,14,0"/> <Key node="tail" at="0.52" rotation="0,-14,0"/>
    <Key node="wingLeft" at="0.35" rotation="0,0,-60"/> <Key node="wingRight" at="0.35" rotation="0,0,60"/>
  </State>
  <State name="lookaround" length="4" loops="true">
    <Key node="head" at="0.8" rotation="0,32,0"/> <Key node="head" at="1.6" rotation="0,32,0"/>
    <Key node="head" at="2.4" rotation="0,-32,0"/> <Key node="head" at="3.2" rotation="0,-32,0"/>
    <Key node="tail" at="1" rotation="0,20,0"/> <Key node="tail" at="3" rotation="0,-20,0"/>
  </State>
  <State name="attack" length="0.9" loops="true">
    <Key node="breast" at="0.25" rotation="22,0,0"/> <Key node="breast" at="0.42" rotation="-20,0,0"/>
    <Key node="armLeft" at="0.25" rotation="48,0,0"/> <Key node="armLeft" at="0.42" rotation="10,0,0"/>
    <Key node="hip" at="0.25" rotation="14,0,0"/> <Key node="hip" at="0.42" position="0,0,-0.15" rotation="-4,0,0"/>
    <Key node="wingLeft" at="0.25" rotation="0,0,30"/> <Key node="wingLeft" at="0.42" rotation="0,0,-50"/>
    <Key node="wingRight" at="0.25" rotation="0,0,-30"/> <Key node="wingRight" at="0.42" rotation="0,0,50"/>
  </State>
  <State name="death" length="1.2">
    <Key at="0.5" rotation="0,0,-84"/> <Key at="0.62" rotation="0,0,-78"/> <Key at="0.75" rotation="0,0,-84"/>
  </State>
</States>)";

// The states from "idle1" to "huanzhuang" do not loop but name "idle1" as the next one, and
// "idle1" names itself, so a gesture played once leads back to standing. The Go at the end,
// outside of the states, ties the trigger "idle2" to the state of that name. Gestures bring their
// joints back to a plain key shortly before the end, such as armLeft at 2.7 of 2.8. Turns of the
// hip are whole ones: "huanzhuang" unwinds from -360 and "date of feedback" stops at 360, so that
// she faces the same way before and after.
const char motions::kLady[] = R"(
<States start="idle1">
  <State name="idle1" length="4.2" next="idle1">
    <Key node="breast" at="1.1" rotation="1.5,3,1" scale="1.01,1.005,1.015"/> <Key node="breast" at="2.1"/>
    <Key node="breast" at="3.2" rotation="1.5,-3,-1" scale="1.01,1.005,1.015"/> <Key node="breast" at="4.2"/>
    <Key node="skirt" at="1.2" rotation="0,0,1.5"/> <Key node="skirt" at="3.3" rotation="0,0,-1.5"/> <Key node="skirt" at="4.2"/>
    <Key node="head" at="1.3" rotation="0,6,-4"/> <Key node="head" at="3.2" rotation="2,-7,4"/> <Key node="head" at="4.2"/>
    <Key node="armLeft" at="2" rotation="3,0,2"/> <Key node="armLeft" at="4.2"/>
    <Key node="armRight" at="2" rotation="3,0,-2"/> <Key node="armRight" at="4.2"/>
    <Key node="eyes" at="1.6"/> <Key node="eyes" at="1.67" scale="1,0.08,1"/> <Key node="eyes" at="1.74"/>
    <Key node="eyes" at="3.7"/> <Key node="eyes" at="3.77" scale="1,0.08,1"/> <Key node="eyes" at="3.84"/>
  </State>
  <State name="idle2" length="3.6" next="idle1">
    <Key node="armLeft" at="0.7" rotation="44,0,34"/> <Key node="armLeft" at="2.6" rotation="44,0,34"/>
    <Key node="armLeft" at="3.4"/>
    <Key node="foreLeft" at="0.8" rotation="96,-14,0"/> <Key node="foreLeft" at="1.4" rotation="104,-14,0"/>
    <Key node="foreLeft" at="2" rotation="94,-14,0"/> <Key node="foreLeft" at="2.6" rotation="102,-14,0"/>
    <Key node="foreLeft" at="3.4"/>
    <Key node="head" at="0.9" rotation="0,-10,-9"/> <Key node="head" at="2.5" rotation="4,-14,-9"/> <Key node="head" at="3.4"/>
    <Key node="breast" at="1" rotation="0,-6,3"/> <Key node="breast" at="2.6" rotation="0,-6,3"/> <Key node="breast" at="3.4"/>
    <Key node="eyes" at="1.5"/> <Key node="eyes" at="1.57" scale="1,0.08,1"/> <Key node="eyes" at="1.64"/>
  </State>
  <State name="switch on" length="2.6" next="idle1">
    <Key at="0" position="0,0,0.5" rotation="0,40,0"/> <Key at="0.8"/>
    <Key node="hip" at="0.9"/> <Key node="hip" at="1.4" position="0,-0.07,0"/> <Key node="hip" at="2"/>
    <Key node="breast" at="0.9"/> <Key node="breast" at="1.4" rotation="-16,0,0"/> <Key node="breast" at="2"/>
    <Key node="head" at="0.9"/> <Key node="head" at="1.4" rotation="-12,0,0"/> <Key node="head" at="2"/>
    <Key node="armLeft" at="0.9"/> <Key node="armLeft" at="1.4" rotation="0,0,26"/> <Key node="armLeft" at="2"/>
    <Key node="armRight" at="0.9"/> <Key node="armRight" at="1.4" rotation="0,0,-26"/> <Key node="armRight" at="2"/>
  </State>
  <State name="giving feedback" length="2.8" next="idle1">
    <Key node="armLeft" at="0.4" rotation="30,0,4"/> <Key node="armLeft" at="2.1" rotation="30,0,4"/> <Key node="armLeft" at="2.7"/>
    <Key node="armRight" at="0.4" rotation="26,0,-4"/> <Key node="armRight" at="2.1" rotation="26,0,-4"/> <Key node="armRight" at="2.7"/>
    <Key node="foreLeft" at="0.45" rotation="78,14,0"/> <Key node="foreLeft" at="2.1" rotation="78,14,0"/> <Key node="foreLeft" at="2.7"/>
    <Key node="foreRight" at="0.45" rotation="68,-10,0"/> <Key node="foreRight" at="2.1" rotation="68,-10,0"/> <Key node="foreRight" at="2.7"/>
    <Key node="hip" at="0.5"/> <Key node="hip" at="0.72" position="0,0.08,0"/> <Key node="hip" at="0.94"/>
    <Key node="hip" at="1.16" position="0,0.08,0"/> <Key node="hip" at="1.38"/>
    <Key node="head" at="0.6" rotation="6,0,8"/> <Key node="head" at="1.4" rotation="-4,0,-7"/> <Key node="head" at="2.1" rotation="-8,0,0"/>
    <Key node="head" at="2.7"/>
    <Key node="eyes" at="1.4"/> <Key node="eyes" at="1.5" scale="1,0.12,1"/> <Key node="eyes" at="1.9" scale="1,0.12,1"/> <Key node="eyes" at="2"/>
  </State>
  <State name="date of feedback" length="4" next="idle1">
    <Key node="hip" at="0.3"/> <Key node="hip" at="1.2" position="0,0.03,0" rotation="0,180,0"/>
    <Key node="hip" at="2.1" rotation="0,360,0"/> <Key node="hip" at="3" position="0,0.02,0" rotation="0,340,0"/> <Key node="hip" at="3.7" rotation="0,360,0"/>
    <Key node="armLeft" at="0.5" rotation="10,0,74"/> <Key node="armLeft" at="2" rotation="20,0,84"/> <Key node="armLeft" at="3.7"/>
    <Key node="armRight" at="0.5" rotation="24,0,-84"/> <Key node="armRight" at="2" rotation="10,0,-74"/> <Key node="armRight" at="3.7"/>
    <Key node="skirt" at="0.9" scale="1.1,1,1.1"/> <Key node="skirt" at="1.9" scale="1.12,1,1.12"/> <Key node="skirt" at="2.6"/>
    <Key node="head" at="1" rotation="6,0,8"/> <Key node="head" at="2.4" rotation="0,0,-6"/> <Key node="head" at="3.7"/>
  </State>
  <State name="enchanting action" length="2.4" next="idle1">
    <Key node="armLeft" at="0.35" rotation="-6,0,62"/> <Key node="armLeft" at="1.9" rotation="-6,0,62"/> <Key node="armLeft" at="2.3"/>
    <Key node="foreLeft" at="0.4" rotation="-30,-22,84"/> <Key node="foreLeft" at="0.65" rotation="-30,-22,118"/>
    <Key node="foreLeft" at="0.9" rotation="-30,-22,84"/> <Key node="foreLeft" at="1.15" rotation="-30,-22,118"/>
    <Key node="foreLeft" at="1.4" rotation="-30,-22,84"/> <Key node="foreLeft" at="1.65" rotation="-30,-22,118"/> <Key node="foreLeft" at="2.3"/>
    <Key node="handLeft" at="0.4" rotation="0,90,0"/> <Key node="handLeft" at="1.9" rotation="0,90,0"/> <Key node="handLeft" at="2.3"/>
    <Key node="head" at="0.5" rotation="0,0,8"/> <Key node="head" at="1.8" rotation="0,4,8"/> <Key node="head" at="2.3"/>
    <Key node="breast" at="0.5" rotation="0,0,3"/> <Key node="breast" at="1.8" rotation="0,0,3"/> <Key node="breast" at="2.3"/>
    <Key node="eyes" at="0.9"/> <Key node="eyes" at="0.97" scale="1,0.1,1"/> <Key node="eyes" at="1.2" scale="1,0.1,1"/> <Key node="eyes" at="1.27"/>
  </State>
  <State name="huanzhuang" length="3" next="idle1">
    <Key node="hip" at="0" rotation="0,-360,0"/> <Key node="hip" at="1.5"/>
    <Key node="skirt" at="0" scale="1.14,1,1.14"/> <Key node="skirt" at="1.2" scale="1.1,1,1.1"/> <Key node="skirt" at="1.8"/>
    <Key node="armLeft" at="0" rotation="6,0,50"/> <Key node="armLeft" at="1.8" rotation="6,0,44"/> <Key node="armLeft" at="2.8"/>
    <Key node="armRight" at="0" rotation="6,0,-50"/> <Key node="armRight" at="1.8" rotation="6,0,-44"/> <Key node="armRight" at="2.8"/>
    <Key node="head" at="1.6" rotation="-14,0,0"/> <Key node="head" at="2.2" rotation="0,0,6"/> <Key node="head" at="2.8"/>
  </State>
  <State name="idle" length="3" loops="true">)" PERSON_RESTS R"(</State>
  <State name="walk" length="1.1" loops="true">
    <Key node="legLeft" at="0" rotation="13,0,0"/> <Key node="legLeft" at="0.55" rotation="-11,0,0"/> <Key node="legLeft" at="1.1" rotation="13,0,0"/>
    <Key node="legRight" at="0" rotation="-11,0,0"/> <Key node="legRight" at="0.55" rotation="13,0,0"/> <Key node="legRight" at="1.1" rotation="-11,0,0"/>
    <Key node="shinLeft" at="0.55"/> <Key node="shinLeft" at="0.85" rotation="-16,0,0"/> <Key node="shinLeft" at="1.1"/>
    <Key node="shinRight" at="0"/> <Key node="shinRight" at="0.3" rotation="-16,0,0"/> <Key node="shinRight" at="0.55"/>
    <Key node="skirt" at="0" rotation="2,0,2"/> <Key node="skirt" at="0.27" scale="1,1,1.04"/>
    <Key node="skirt" at="0.55" rotation="2,0,-2"/> <Key node="skirt" at="0.82" scale="1,1,1.04"/> <Key node="skirt" at="1.1" rotation="2,0,2"/>
    <Key node="breast" at="0" position="0,-0.008,0" rotation="0,4,0"/> <Key node="breast" at="0.27" position="0,0.01,0"/>
    <Key node="breast" at="0.55" position="0,-0.008,0" rotation="0,-4,0"/> <Key node="breast" at="0.82" position="0,0.01,0"/>
    <Key node="breast" at="1.1" position="0,-0.008,0" rotation="0,4,0"/>
    <Key node="armLeft" at="0" rotation="-12,0,0"/> <Key node="armLeft" at="0.55" rotation="10,0,0"/> <Key node="armLeft" at="1.1" rotation="-12,0,0"/>
    <Key node="armRight" at="0" rotation="8,0,0"/> <Key node="armRight" at="0.55" rotation="-8,0,0"/> <Key node="armRight" at="1.1" rotation="8,0,0"/>
    <Key node="head" at="0.3" rotation="0,-14,0"/> <Key node="head" at="0.8" rotation="0,-18,5"/>
  </State>
  <State name="lookaround" length="4" loops="true">
    <Key node="head" at="1" rotation="0,34,0"/> <Key node="head" at="3" rotation="0,-34,0"/>
  </State>
  <Go trigger="idle2" to="idle2"/>
</States>)";

// The right arm stretched out, along the way that he looks.
#define AIMS \
  R"(<Key node="armRight" at="0" rotation="81,20,4"/> <Key node="foreRight" at="0" rotation="-14,0,0"/>
    <Key node="breast" at="0" rotation="0,-20,0"/> <Key node="head" at="0" rotation="0,18,0"/>
    <Key node="legLeft" at="0" rotation="-9,0,0"/> <Key node="legRight" at="0" rotation="10,0,0"/>
    <Key node="skirt" at="0" scale="1,1,1.12"/>)"

const char motions::kDuellist[] = R"(
<States start="dj__idle">
  <State name="dj__walk_L" length="0.9" loops="true">)" PERSON_WALKS R"(
    <Key node="armLeft" at="0.45" rotation="8,0,10"/> <Key node="armRight" at="0.45" rotation="8,0,-12"/>
  </State>
  <State name="dj__walk_R" length="0.9" loops="true">)" PERSON_WALKS R"(
    <Key node="armLeft" at="0.45" rotation="8,0,10"/> <Key node="armRight" at="0.45" rotation="8,0,-12"/>
  </State>
  <State name="dj_attack1" length="1" next="dj__idle">
    <Key node="armRight" at="0.2" rotation="-24,0,-12"/> <Key node="armRight" at="0.45" rotation="80,20,4"/>
    <Key node="armRight" at="1" rotation="81,20,4"/>
    <Key node="foreRight" at="0.2" rotation="40,0,0"/> <Key node="foreRight" at="0.45" rotation="-14,0,0"/>
    <Key node="foreRight" at="1" rotation="-14,0,0"/>
    <Key node="breast" at="0.2" rotation="-10,12,0"/> <Key node="breast" at="0.5" rotation="0,-20,0"/> <Key node="breast" at="1" rotation="0,-20,0"/>
    <Key node="head" at="0.5" rotation="0,18,0"/> <Key node="head" at="1" rotation="0,18,0"/>
    <Key node="legLeft" at="0.5" rotation="-9,0,0"/> <Key node="legLeft" at="1" rotation="-9,0,0"/>
    <Key node="legRight" at="0.5" rotation="10,0,0"/> <Key node="legRight" at="1" rotation="10,0,0"/>
  </State>
  <State name="dj__idle" length="2.4" loops="true">)" AIMS R"(
    <Key node="armRight" at="1.2" rotation="70,20,4"/> <Key node="armRight" at="2.4" rotation="81,20,4"/>
    <Key node="foreRight" at="2.4" rotation="-14,0,0"/>
    <Key node="breast" at="1.2" rotation="1.5,-20,0" scale="1.01,1.005,1.015"/> <Key node="breast" at="2.4" rotation="0,-20,0"/>
    <Key node="head" at="2.4" rotation="0,18,0"/>
    <Key node="legLeft" at="2.4" rotation="-9,0,0"/> <Key node="legRight" at="2.4" rotation="10,0,0"/>
    <Key node="skirt" at="2.4" scale="1,1,1.12"/>
    <Key node="eyes" at="1.5"/> <Key node="eyes" at="1.57" scale="1,0.1,1"/> <Key node="eyes" at="1.64"/>
  </State>
  <State name="dj_attack" length="1" next="dj__idle">)" AIMS R"(
    <Key node="armRight" at="0.08" rotation="104,20,4"/> <Key node="armRight" at="0.5" rotation="81,20,4"/>
    <Key node="breast" at="0.08" rotation="10,-20,0"/> <Key node="breast" at="0.5" rotation="0,-20,0"/>
    <Key node="head" at="0.08" rotation="-6,18,0"/> <Key node="head" at="0.5" rotation="0,18,0"/>
  </State>
  <State name="dj__death" length="1.6">
    <Key at="0.15" position="0,0.05,0.05" rotation="12,0,0"/> <Key at="0.6" position="0,0.05,0.1" rotation="84,0,0"/>
    <Key at="0.72" position="0,0.07,0.1" rotation="78,0,0"/> <Key at="0.85" position="0,0.05,0.1" rotation="84,0,0"/>
    <Key node="armLeft" at="0.3" rotation="60,0,60"/> <Key node="armLeft" at="0.9" rotation="0,0,60"/>
    <Key node="armRight" at="0.3" rotation="60,0,-60"/> <Key node="armRight" at="0.9" rotation="0,0,-60"/>
    <Key node="legLeft" at="0.5" rotation="46,0,0"/> <Key node="legLeft" at="0.9" rotation="8,0,6"/>
    <Key node="legRight" at="0.5" rotation="60,0,0"/> <Key node="legRight" at="0.9" rotation="24,0,0"/>
    <Key node="shinRight" at="0.9" rotation="-50,0,0"/>
  </State>
  <State name="dj__death1" length="2">
    <Key at="0.9" rotation="0,170,0"/>
    <Key node="hip" at="0.9"/> <Key node="hip" at="1.35" position="0,-0.34,0"/> <Key node="hip" at="1.45" position="0,-0.31,0"/>
    <Key node="hip" at="1.55" position="0,-0.34,0"/>
    <Key node="legLeft" at="0.9"/> <Key node="legLeft" at="1.35" rotation="82,0,10"/>
    <Key node="legRight" at="0.9"/> <Key node="legRight" at="1.35" rotation="82,0,-10"/>
    <Key node="shinLeft" at="1.35" rotation="4,0,0"/> <Key node="shinRight" at="1.35" rotation="4,0,0"/>
    <Key node="armLeft" at="0.5" rotation="120,0,30"/> <Key node="armLeft" at="1.5" rotation="-20,0,26"/>
    <Key node="armRight" at="0.5" rotation="120,0,-30"/> <Key node="armRight" at="1.5" rotation="-20,0,-26"/>
    <Key node="head" at="1.35"/> <Key node="head" at="1.7" rotation="-26,0,12"/>
  </State>
  <State name="idle" length="3" loops="true">)" PERSON_RESTS R"(</State>
  <State name="walk" length="0.8" loops="true">)" PERSON_WALKS PERSON_ARMS_SWING R"(</State>
</States>)";

// Freezes the walk of kPerson at one moment: part is scaled by the length of the state, so with
// 0.8 a part of 0.5 asks for the time 0.4, where legLeft is at -26 and legRight at 28. Just the
// rotation is handed on; the rise of the breast and the widening of the skirt, which are position
// and scale, are lost. Joints are looked up by the short names of kPerson, without the matching of
// paths that For does, and one without a track, such as the head, gets a zero rotation.
Solids::PoseOf motions::Walking(float part) {
  // Parsed on the first call and kept for the rest of the program, since the text is constant and
  // the poses differ in part alone. C++ makes the initialization of a local static happen once
  // even if several threads arrive together.
  static const auto walk = [] {
    std::vector<std::string> faults;
    // The state is returned by value, and so copied, because the pointer to the set is a temporary
    // that may be the last to hold it. What Find gives is dereferenced at once, so kPerson must
    // keep a state named "walk". The faults are not reported here; For logs them when it reads the
    // same table.
    return *AnimationSet::Read(kPerson, "motions", faults)->Find("walk");
  }();
  // Holds part by value and reaches walk as a static, which needs no capture, so the function may
  // be kept and called long after Walking has returned.
  return [part](std::string_view joint) {
    auto track = walk.keys.find(std::string(joint));
    return track == walk.keys.end() ? Vector3() : walk.At(track->second, part * walk.length).rotation;
  };
}

// Builds a new set on each call for a figure with limbs, because the tracks are rewritten to that
// figure's paths; the result fits figures whose limbs have the same paths. The text is chosen
// first, then parsed, then the tracks of each state are moved to the limbs they mean. The caller
// gets it as const, so the renaming has to be finished before the return.
std::shared_ptr<const AnimationSet> motions::For(const std::vector<Solids::Limb>& limbs, const char* states) {
  // With one limb or none there are no joints to move against each other, so the figure is
  // animated as one piece. This comes before states is looked at, so a table handed in by the
  // caller is passed over as well.
  if (limbs.size() < 2) return AnimationSet::Figure();
  // Compares whole paths, unlike the matching of tracks below: "armLeft" alone would not find
  // "hip/breast/armLeft".
  auto has = [&](std::string_view path) {
    return std::any_of(limbs.begin(), limbs.end(),
                       [&](const Solids::Limb& limb) { return limb.path == path; });
  };
  // States given by the caller win. Otherwise the horse has to be asked for first: a rider has a
  // person's limbs too, and with the tests the other way round one with "hip/breast/armLeft" would
  // get kPerson, which has no keys for the horse's legs. The path of the arm tells a person from a
  // beast, whose forelegs are called armLeft and armRight as well but may hang elsewhere.
  if (!states) states = has("horse") ? kRider : has("hip/breast/armLeft") ? kPerson : kBeast;
  std::vector<std::string> faults;
  // Kept non-const up to the return, because the loop below writes to its states.
  std::shared_ptr<AnimationSet> set = AnimationSet::Read(states, "motions", faults);
  // A fault in the text is logged but does not stop the figure from being made; what Read could
  // make of the table is still used.
  for (const std::string& fault : faults) Log::Error(fault);
  for (AnimationState& state : set->states) {
    // The tracks go into a second map because the keys of a std::map cannot be changed in place,
    // and adding to the map that is being walked through could bring new entries into the same
    // loop.
    std::map<std::string, std::vector<AnimationState::Key>> keys;
    // Tracks come in the order of their names. If two names end up at the same limb, the later one
    // replaces the earlier: where "breast" finds "horse/breast" as its first match, the track that
    // is itself called "horse/breast" comes after it and stays.
    for (auto& [joint, track] : state.keys) {
      // Keys without a node, such as those of FALLS, move the figure as a whole and keep the empty
      // name. The track is moved away here, so the loop below must pass it by, which its test for
      // an empty joint does.
      if (joint.empty()) keys[""] = std::move(track);
      for (const Solids::Limb& limb : limbs) {
        // Matches the end of a path at whole names. The slash before the joint keeps "Left" from
        // matching "hip/legLeft", and the slash before the path lets a limb match by its full
        // name: "/hip" ends with "/hip". So "head" finds "hip/breast/head", while "horse/legLeft"
        // finds the horse's leg and not "hip/legLeft".
        if (joint.empty() || !("/" + limb.path).ends_with("/" + joint)) continue;
        // The track is moved and not copied, so the search has to stop right after. Without the
        // break a second limb of the same name would be given a vector that has already been
        // emptied into the first, and would lose whatever track it had.
        keys[limb.path] = std::move(track);
        break;
      }
    }
    // Tracks that found no limb are dropped with the old map. That is how a table can name more
    // joints than a figure has, such as the wings in kBeast or the skirt of somebody whose coat
    // has no tails.
    state.keys = std::move(keys);
  }
  return set;
}
