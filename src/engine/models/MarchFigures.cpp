/*
 * Builds the figures of a march, on foot, mounted or on wheels, for one moment given by a Pose.
 * Its walk and attack are shares of a cycle, and below 0 they mean that she or he doesn't walk or
 * strike. Small helpers turn these numbers into angles, recoil and flashes; Man and Horse build
 * the bodies, and each figure adds its weapons and wheels. A figure closes the frames it opens, so
 * several can follow each other, as in Usual. The table at the end pairs names with figures, and
 * four of them are also registered as standing models.
 */
#include "engine/models/MarchFigures.h"

#include "engine/models/Beasts.h"
#include "engine/models/Models.h"
#include "engine/models/People.h"

using namespace paint;

namespace {

constexpr Color kFlash = Color::Rgb(0xFFF0A0), kSmoke = Color::Rgb(0xE8E2D4), kBoot = Color::Rgb(0x3A2C26),
                kBay = Color::Rgb(0x9A6238), kPale = Color::Rgb(0xEADFCB), kGrey = Color::Rgb(0x9AA0A8);

// One full swing for each walk from 0 to 1: 1 at a quarter, 0 at a half, -1 at three quarters. It
// ends where it began, so a repeated walk has no jump.
float Swing(const Pose& pose) {
  return pose.walk < 0 ? 0 : std::sin(pose.walk * 2 * kPi);
}
// A moment of the attack, as a share of what happens between two others.
float Between(const Pose& pose, float from, float to) {
  // Below from this is 0, beyond to it stays 1, so a figure can add up several of these into one
  // movement. With an attack of 0.45, the share from 0.35 to 0.55 is 0.5. The two limits must
  // differ, as their distance divides.
  return pose.attack < 0 ? 0 : Clamp01((pose.attack - from) / (to - from));
}
// Recoil and flash both ask this, so they begin and end together. An attack below 0 never counts.
bool Fires(const Pose& pose) {
  return pose.attack > 0.3f && pose.attack < 0.7f;
}

// The flash of a shot, then its smoke.
void Shot(Solids& s, const Pose& pose, Vector3 muzzle, float size) {
  if (!Fires(pose)) return;
  const bool isFlash = pose.attack < 0.5f;
  // Moved forward by its own size, so that the ball hangs in front of the muzzle and not around
  // it.
  s.Ball(muzzle - Vector3(0, 0, size), {size, size, size * 1.4f}, isFlash ? kFlash : kSmoke, 6);
}

// The figures fill this by position, as coat, legs, hat, trim, shape and mask, so a new field
// belongs at the end.
struct Dress {
  Color coat, legs, hat;
  Color trim = Cream;
  people::Hat shape = people::Hat::Cowboy;
  bool hasMask = false;
};

// Broad people with large heads, which are seen from afar. What the hands hold is built inside the arms,
// which hang down from (0, 0, 0); each is given in degrees, from hanging over pointing forward to raised.
template<class Left, class Right>
void Man(Solids& s, const Dress& dress, float swing, float leftArm, float rightArm, Left left, Right right) {
  for (float side : {-1.0f, 1.0f}) {
    // The side gives the legs opposite signs: a swing of 1 turns one by 40 degrees and the other
    // by -40, and a swing of 0 lets both hang straight.
    s.Bend({0.095f * side, 0.32f, 0}, {40 * swing * side, 0, 0});
    s.Skin({{{0, -0.24f, 0}, 0.07f, 0.08f, dress.legs}, {{0, 0.04f, 0}, 0.085f, 0.1f, dress.legs}}, 7)
        .Egg({0, -0.27f, -0.03f}, {0.085f, 0.065f, 0.125f}, kBoot, 8);
    s.Back();
  }
  s.Skin({{{0, 0.26f, 0}, 0.16f, 0.12f, dress.coat * 0.8f},
          {{0, 0.27f, 0}, 0.205f, 0.15f, dress.coat},
          {{0, 0.4f, 0}, 0.185f, 0.135f, dress.coat},
          {{0, 0.56f, 0}, 0.19f, 0.135f, dress.coat},
          {{0, 0.65f, 0}, 0.1f, 0.09f, dress.coat}},
         10);
  people::Band(s, {0, 0.37f, 0}, {0.2f, 0.148f}, 0.06f, kBoot);
  s.Skin({{{0, 0.42f, -0.115f}, 0.05f, 0.03f, dress.trim}, {{0, 0.6f, -0.1f}, 0.075f, 0.03f, dress.trim}}, 7);
  s.Block({0, 0.42f, 0.14f}, {0.2f, 0.18f, 0.07f}, Timber, 0.9f);  // the pack
  auto arm = [&](float side, float raised, auto& holds) {
    s.Bend({0.235f * side, 0.6f, 0}, {raised, 0, 0})
        .Skin({{{0, -0.27f, 0}, 0.055f, 0.055f, dress.coat * 0.94f},
               {{0, -0.03f, 0}, 0.078f, 0.08f, dress.coat * 0.94f},
               {{0, 0.05f, 0}, 0, 0, dress.coat}},
              8)
        .Egg({0, -0.31f, -0.01f}, {0.06f, 0.06f, 0.065f}, Skin, 7);
    // Has to stand between Bend and Back. The hand is at -0.31 in this frame, which is why the
    // things held are placed about there.
    holds();
    s.Back();
  };
  arm(-1, leftArm, left);
  arm(1, rightArm, right);
  s.Push({0, 0.6f, 0}, 0, 0.93f);
  people::Head(s, {.hat = dress.shape, .hatColor = dress.hat, .band = dress.trim, .hasMask = dress.hasMask});
  s.Back();
}

// For an empty hand, since Man calls both holders in any case.
void Nothing() {}

void Infantry(Solids& s, const Pose& pose, int) {
  const float swing = Swing(pose);
  // Draws back, strikes, recovers.
  const float blow = 20 + 130 * Between(pose, 0, 0.35f) - 95 * Between(pose, 0.35f, 0.55f);
  Man(
      s, {Color::Rgb(0x3C78C0), Cream, Straw}, pose.attack < 0 ? swing : 0.5f, 52,
      pose.attack < 0 ? 35 - 25 * swing : blow,
      [&] {
        s.Round({0, -0.42f, 0.02f}, 0.25f, 0.07f, Red, 1, 8)
            .Round({0, -0.46f, 0.02f}, 0.1f, 0.05f, Gold, 1, 6);
      },
      [&] {
        // The blade lies across the arm: it points ahead when the arm hangs and upward when the
        // arm is held forward.
        s.Block({0, -0.34f, -0.3f}, {0.07f, 0.08f, 0.56f}, White)
            .Block({0, -0.36f, -0.06f}, {0.16f, 0.08f, 0.05f}, Gold);
      });
}

void Wheel(Solids& s, Vector3 middle, float radius, float degrees, Color wood) {
  s.Bend(middle, {degrees, 0, 0});
  s.Bar({-0.03f, 0, 0}, {0.03f, 0, 0}, radius, wood, 1, 14);
  // Two crossed beams make the spokes. At 0.085 they are wider than the disc's 0.06, so they show
  // on both of its faces.
  s.Block({0, -radius * 0.95f, 0}, {0.085f, radius * 1.9f, radius * 0.3f}, wood * 1.5f)
      .Block({0, -radius * 0.15f, 0}, {0.085f, radius * 0.3f, radius * 1.9f}, wood * 1.5f);
  s.Back();
}

void Gunner(Solids& s, const Pose& pose, int) {
  const float swing = Swing(pose), recoil = Fires(pose) ? 0.12f : 0;
  const float turned = pose.walk < 0 ? 0 : pose.walk * 90;  // a quarter brings the spokes back
  // The recoil moves this whole frame, so wheels, barrel and flash jump back together by 0.12
  // while the man stays where he is.
  s.Push({0, 0, -0.42f + recoil});
  for (float side : {-0.19f, 0.19f}) Wheel(s, {side, 0.21f, 0}, 0.21f, turned, DarkWood);
  // Turned by -84 degrees, what is built upward points ahead and 6 degrees above level. The
  // barrel's end at 0.47 thus comes to about 0.37 up and 0.47 ahead, just behind the muzzle given
  // to Shot.
  s.Bend({0, 0.32f, 0}, {-84, 0, 0});
  s.Round({0, -0.22f, 0}, 0.125f, 0.16f, Gold * 0.8f, 1, 8)
      .Round({0, -0.08f, 0}, 0.12f, 0.5f, Gold, 0.75f, 8);
  s.Round({0, 0.4f, 0}, 0.115f, 0.07f, Gold * 0.85f, 1, 8).Back();
  Shot(s, pose, {0, 0.36f, -0.5f}, 0.17f);
  s.Back().Push({0, 0, 0.22f});
  // Both arms go from 20 to 80 degrees and are there at 0.3, the moment the shot begins.
  const float pushes = pose.attack < 0 ? 62 : 20 + 60 * Between(pose, 0.1f, 0.3f);
  Man(s, {Color::Rgb(0x4F9A4C), Color::Rgb(0x5B4B3A), Coal, Gold}, swing, pushes, pushes, Nothing, Nothing);
  s.Back();
}

// Four legs in the step of a trot, by the names of their joints.
Solids::PoseOf Trot(const Pose& pose, float reach) {
  // Takes the swing by value, since the function it returns is called after this one has ended.
  return [swing = Swing(pose) * reach](std::string_view joint) {
    const bool isOne = joint == "legLeft" || joint == "armRight",
               isOther = joint == "legRight" || joint == "armLeft";
    if (joint == "foreLeft" || joint == "foreRight") return Vector3(-0.5f * std::abs(swing), 0, 0);
    return Vector3(isOne ? swing : isOther ? -swing : 0, 0, 0);
  };
}

void Horse(Solids& s, Color coat, const Pose& pose, Color saddle) {
  // The pose is set before the horse is built and taken off after it, or joints of the same names
  // in a rider would trot along.
  s.Pose(Trot(pose, 34)).Push({}, 0, 0.56f);
  // A pale coat is told by comparing it with kPale, so it has to be that very colour to get the
  // lighter mane.
  beasts::Horse(s, {.coat = coat, .mane = coat == kPale ? Timber : kBoot, .blanket = saddle});
  s.Back().Pose({});
}

// Rears a little while its rider strikes.
template<class Hands>
void Mounted(Solids& s, const Pose& pose, Color horse, Color saddle, const Dress& dress, float arm,
             Hands hands) {
  // Rises to 16 degrees at 0.3, holds until 0.55 and is level again at 0.8.
  const float rear = 16 * Between(pose, 0, 0.3f) - 16 * Between(pose, 0.55f, 0.8f);
  s.Bend({0, 0, 0.3f}, {rear, 0, 0}).Push({0, 0.03f * std::abs(Swing(pose)), -0.3f});
  Horse(s, horse, pose, saddle);
  s.Push({0, 0.47f, 0.03f}, 0, 0.9f);
  // The swing is 0, so the rider's legs hang still while the horse trots.
  Man(s, dress, 0, 40, arm, Nothing, hands);
  s.Back().Back().Back();
}

void Rider(Solids& s, const Pose& pose, int) {
  // From 40 degrees up to 160 at 0.35, then down to 50 at 0.6. Without an attack the sabre is
  // carried at 105.
  const float blow = 40 + 120 * Between(pose, 0, 0.35f) - 110 * Between(pose, 0.35f, 0.6f);
  Mounted(s, pose, kBay, Color::Rgb(0x2F5FA0), {Color::Rgb(0xD0402F), Cream, Cream, Gold},
          pose.attack < 0 ? 105 : blow, [&] {
            s.Block({0, -0.34f, -0.34f}, {0.07f, 0.08f, 0.66f}, White);
          });
}

// Built upright from the butt, with the stock as 0.4 of the length and the barrel as the rest;
// whoever calls it has to turn it into place.
void Rifle(Solids& s, float length) {
  s.Block({0, 0, 0}, {0.07f, length * 0.4f, 0.1f}, Timber)
      .Block({0, length * 0.4f, 0}, {0.045f, length * 0.6f, 0.05f}, Iron);
}

void Rifleman(Solids& s, const Pose& pose, int) {
  const float swing = Swing(pose);
  const bool aims = pose.attack >= 0;
  // Aiming lasts for the whole attack, not just for the shot. Both hands are given as empty,
  // because the rifle is built in the frame of the body and so isn't tied to either arm.
  Man(s, {Color::Rgb(0x7C4FA8), Color::Rgb(0xE9E2D0), Coal, White, people::Hat::TopHat}, aims ? 0.4f : swing,
      aims ? 85 : -20 * swing, aims ? 80 : 30, Nothing, Nothing);
  if (aims) {
    const float kick = Fires(pose) ? 0.06f : 0;
    // Laid flat, a rifle of length 1 reaches from 0.1 to -0.9, which is the muzzle given to Shot
    // below. Change both together. The kick moves only the rifle.
    s.Bend({0.12f, 0.62f, 0.1f + kick}, {-90, 0, 0});
    Rifle(s, 1.0f);
    s.Back();
    Shot(s, pose, {0.12f, 0.62f, -0.9f}, 0.13f);
  } else {
    s.Bend({0.26f, 0.36f, -0.16f}, {20, 0, 0});  // over the shoulder
    Rifle(s, 1.05f);
    s.Back();
  }
}

// One cart in two forms: the empty one has a pale horse, side boards and a driver, the laden one a
// bay horse and goods piled up to where the driver would sit.
void Cart(Solids& s, const Pose& pose, bool isLaden) {
  const float turned = pose.walk < 0 ? 0 : pose.walk * 90;
  s.Push({0, 0, -0.55f});
  Horse(s, isLaden ? kBay : kPale, pose, Timber);
  s.Back();
  for (float x : {-0.13f, 0.13f}) s.Block({x * 1.5f, 0.36f, -0.3f}, {0.04f, 0.05f, 0.9f}, Timber);
  for (float x : {-0.31f, 0.31f}) {
    for (float z : {0.24f, 0.78f}) Wheel(s, {x, 0.2f, z}, 0.2f, turned, DarkWood);
  }
  s.Block({0, 0.26f, 0.5f}, {0.54f, 0.18f, 0.86f}, Plank);
  if (!isLaden) {
    for (float x : {-0.25f, 0.25f}) s.Block({x, 0.42f, 0.5f}, {0.05f, 0.13f, 0.86f}, Timber);
    s.Push({0, 0.34f, 0.2f}, 0, 0.85f);
    Man(s, {Color::Rgb(0x4E9FB0), DarkWood, Straw}, 0, 55, 55, Nothing, Nothing);
    s.Back();
    // Ends the empty cart here, so what follows belongs to the laden one alone.
    return;
  }
  // Sacks and crates, higher than its walls.
  s.Block({-0.12f, 0.44f, 0.68f}, {0.28f, 0.26f, 0.34f}, Timber * 1.25f).Beams(DarkWood, 0.04f);
  s.Ball({0.14f, 0.56f, 0.72f}, {0.17f, 0.17f, 0.2f}, Straw, 7)
      .Ball({0.02f, 0.78f, 0.66f}, {0.2f, 0.16f, 0.2f}, Gold, 7);
  s.Ball({-0.12f, 0.54f, 0.36f}, {0.17f, 0.15f, 0.17f}, Color::Rgb(0x8FBF52), 7)
      .Ball({0.14f, 0.54f, 0.4f}, {0.16f, 0.16f, 0.17f}, Color::Rgb(0xE0703A), 7);
}
// The table takes plain functions of one shape, so each form of the cart needs one of its own.
void EmptyCart(Solids& s, const Pose& pose, int) {
  Cart(s, pose, false);
}
void LadenCart(Solids& s, const Pose& pose, int) {
  Cart(s, pose, true);
}

// Rides ahead with a spyglass.
void Scout(Solids& s, const Pose& pose, int) {
  Mounted(s, pose, kGrey, Color::Rgb(0x2E8C86), {Color::Rgb(0x2E9C93), Color::Rgb(0x6B5A48), DarkWood}, 115,
          [&] {
            // The arm's 115 degrees and these -25 make 90, so the tube lies level, its wide end
            // ahead and its narrow one towards the eye. Change one angle and the other has to
            // follow.
            s.Bend({0, -0.36f, 0}, {-25, 0, 0}).Round({0, -0.2f, 0}, 0.07f, 0.28f, Gold, 0.7f, 6).Back();
          });
}

void Outlaw(Solids& s, const Pose& pose, int) {
  const float swing = Swing(pose);
  // Raised from 120 to 170 degrees at 0.35, then swung down to 50 at 0.6. The torch stays in the
  // hand throughout.
  const float thrown = 120 + 50 * Between(pose, 0, 0.35f) - 120 * Between(pose, 0.35f, 0.6f);
  Man(s, {Color::Rgb(0x4A4550), Color::Rgb(0x2F2B33), Coal, Red, people::Hat::Cowboy, true},
      pose.attack < 0 ? swing : 0.4f, 20 * swing, pose.attack < 0 ? 120 : thrown, Nothing, [&] {
        s.Block({0, -0.62f, 0}, {0.06f, 0.36f, 0.06f}, DarkWood);
        // Further down than the hand means beyond it, so with the arm raised the flame is on top.
        s.Ball({0, -0.7f, 0}, {0.11f, 0.16f, 0.11f}, Color::Rgb(0xFF9A3A), 6)
            .Ball({0, -0.74f, -0.02f}, {0.07f, 0.1f, 0.1f}, kFlash, 5);
      });
}

// The lord's champion: each rank has a coat of its own, the last one golden.
void Ranger(Solids& s, const Pose& pose, int rank) {
  constexpr Color kCoats[] = {Color::Rgb(0xB57A3F), Color::Rgb(0x3F8F5A), Color::Rgb(0x3F6FB5),
                              Color::Rgb(0x7A4FA0), Color::Rgb(0xE0A030)};
  Mounted(s, pose, White, Red, {kCoats[rank], Color::Rgb(0x4B5C78), White, Gold}, 95, [&] {
    s.Block({0, -0.48f, -0.05f}, {0.07f, 0.22f, 0.07f}, Iron)
        .Block({0, -0.36f, 0.03f}, {0.06f, 0.08f, 0.14f}, DarkWood);
    // Doesn't go through Shot, which moves its ball along z: in the frame of the arm, the pistol
    // points down along y. The times of flash and smoke are the same.
    if (Fires(pose)) s.Ball({0, -0.6f, 0}, {0.12f, 0.16f, 0.12f}, pose.attack < 0.5f ? kFlash : kSmoke, 6);
  });
}

// A war wagon with a gun on top.
void WarWagon(Solids& s, const Pose& pose, int) {
  const float turned = pose.walk < 0 ? 0 : pose.walk * 90, recoil = Fires(pose) ? 0.1f : 0;
  for (float x : {-0.24f, 0.24f}) {
    s.Push({x, 0, -0.75f}, 0, 0.95f);
    Horse(s, Coal * 1.5f, pose, Gold);
    s.Back();
  }
  for (float x : {-0.46f, 0.46f}) {
    for (float z : {0.16f, 0.84f}) Wheel(s, {x, 0.26f, z}, 0.26f, turned, Gold * 0.7f);
  }
  // The next line's dark patches go onto this block, so no other may come between.
  s.Block({0, 0.3f, 0.5f}, {0.8f, 0.46f, 1.12f}, Color::Rgb(0x8E2F38), 0.94f).Beams(Gold, 0.07f);
  s.Patch(Solids::Left | Solids::Right, 0, 0.14f, 0.5f, 0.16f, Coal);
  s.Block({0, 0.76f, 0.5f}, {0.88f, 0.06f, 1.18f}, Gold);
  s.Round({0, 0.82f, 0.5f}, 0.28f, 0.2f, Color::Rgb(0x6A2530), 0.9f, 8);
  // Only the gun recoils, by 0.1, while the wagon stands. At rest its end is about 0.12 ahead of
  // the middle and 1.02 up, close behind the muzzle given to Shot.
  s.Bend({0, 0.96f, 0.5f + recoil}, {-84, 0, 0}).Round({0, 0, 0}, 0.11f, 0.62f, Gold, 0.8f, 8).Back();
  Shot(s, pose, {0, 1.0f, -0.2f}, 0.2f);
}

// A giant wolf with its rider, and two of the pack beside it.
void Wolf(Solids& s, const Pose& pose) {
  // Up to 14 degrees at 0.3, held until 0.5 and gone at 0.8, about a line near the hind legs as
  // with the horses.
  const float leap = 14 * Between(pose, 0, 0.3f) - 14 * Between(pose, 0.5f, 0.8f);
  s.Bend({0, 0, 0.3f}, {leap, 0, 0}).Push({0, 0.03f * std::abs(Swing(pose)), -0.3f}, 0, 0.85f);
  s.Pose(Trot(pose, 40));
  beasts::Make(s, beasts::Kind::Wolf);
  s.Pose({}).Back().Back();
}

void WolfRiders(Solids& s, const Pose& pose, int) {
  for (float x : {-0.68f, 0.68f}) {
    s.Push({x, 0, 0.45f}, 0, 0.82f);
    Wolf(s, pose);
    s.Back();
  }
  s.Push({0, 0, -0.2f}, 0, 1.25f);
  Wolf(s, pose);
  // Wolf has closed its own frames by now, so the man shares the scale of 1.25 but keeps upright
  // when the wolf leaps.
  s.Push({0, 0.34f, 0.05f}, 0, 0.82f);
  const float thrown = 120 + 50 * Between(pose, 0, 0.35f) - 120 * Between(pose, 0.35f, 0.6f);
  Man(s, {Color::Rgb(0xB0472E), DarkWood, White, Straw, people::Hat::TopHat}, 0, 45,
      pose.attack < 0 ? 120 : thrown, Nothing, [&] {
        s.Block({0, -0.62f, 0}, {0.06f, 0.4f, 0.06f}, DarkWood);
        s.Ball({0, -0.7f, 0}, {0.13f, 0.19f, 0.13f}, Color::Rgb(0xFF9A3A), 6)
            .Ball({0, -0.75f, -0.02f}, {0.08f, 0.11f, 0.11f}, kFlash, 5);
      });
  s.Back().Back();
}

// A road engine under steam, with a mortar for a funnel's neighbour.
void SteamEngine(Solids& s, const Pose& pose, int) {
  constexpr Color kBoiler = Color::Rgb(0x2E7F78), kRim = Color::Rgb(0xC8402E);
  const float turned = pose.walk < 0 ? 0 : pose.walk * 90, puff = pose.walk < 0 ? 0.2f : pose.walk;
  for (float x : {-0.44f, 0.44f}) {
    Wheel(s, {x, 0.46f, 0.55f}, 0.46f, turned, kRim);
    Wheel(s, {x * 0.85f, 0.25f, -0.55f}, 0.25f, turned, kRim);
  }
  s.Block({0, 0.3f, 0.05f}, {0.5f, 0.12f, 1.7f}, DarkWood);
  // Turned by -90 degrees, the boiler runs forward from 0.3 to -0.75.
  s.Bend({0, 0.72f, 0.3f}, {-90, 0, 0})
      .Round({}, 0.3f, 1.05f, kBoiler, 1, 10)
      .Round({0, 1.05f, 0}, 0.32f, 0.08f, Gold, 1, 10);
  s.Round({0, 0.35f, 0}, 0.315f, 0.07f, Gold, 1, 10).Back();
  s.Round({0, 0.98f, -0.58f}, 0.09f, 0.5f, Coal, 1, 8).Round({0, 1.44f, -0.58f}, 0.11f, 0.16f, Gold, 1.5f, 8);
  for (int i = 0; i < 3; ++i) {
    // Each puff ends a cycle where the next one began it: at a walk of 1 the first has an age of
    // 1/3, as the second had at 0. The smoke so flows on without a jump while it grows from 0.09
    // to 0.25, rises and drifts back. An engine at rest shows it at 0.2.
    const float age = (static_cast<float>(i) + puff) / 3;
    const float size = 0.09f + 0.16f * age;
    s.Ball({0, 1.64f + 0.3f * age, -0.5f + 0.55f * age}, {size, size * 0.85f, size}, kSmoke, 6);
  }
  s.Block({0, 0.42f, 0.66f}, {0.62f, 0.4f, 0.6f}, kBoiler).Beams(Gold, 0.05f);
  for (float x : {-0.27f, 0.27f}) {
    // The posts end at 0.82 + 0.62 = 1.44, where the roof is laid.
    for (float z : {0.4f, 0.92f}) s.Block({x, 0.82f, z}, {0.05f, 0.62f, 0.05f}, Gold);
  }
  s.Push({0, 0.6f, 0.66f}, 0, 0.7f);
  Man(s, {Color::Rgb(0x3F5F95), DarkWood, Coal}, 0, 55, 75, Nothing, Nothing);
  s.Back().Block({0, 1.44f, 0.66f}, {0.74f, 0.07f, 0.74f}, kRim);
  Shot(s, pose, {0, 0.72f, -0.95f}, 0.2f);
}

// What usually marches: a little of everything, in a row for who looks from a corner as for who looks from
// before it.
void Usual(Solids& s, const Pose& pose, int) {
  s.Push({-0.55f, 0, -0.5f});
  Infantry(s, pose, 0);
  s.Back().Push({0.6f, 0, 0.3f});
  Rifleman(s, pose, 0);
  s.Back().Push({0, 0, -0.1f});
  Rider(s, pose, 0);
  s.Back();
}

// A pole with a cloth that flows back from the way; the steps of the walk are its waves.
void Banner(Solids& s, const Pose& pose, int) {
  const float wave = pose.walk < 0 ? 0.15f : pose.walk;
  s.Round({}, 0.035f, 1.5f, kBoot, 1, 5).Ball({0, 1.55f, 0}, {0.07f, 0.08f, 0.07f}, Gold, 6);
  constexpr int kParts = 6;
  constexpr float kLength = 0.11f;
  for (int i = 0; i < kParts; ++i) {
    const auto part = static_cast<float>(i);
    // Each strip is a sixth of a wave behind the one before it, so the wave runs from the pole to
    // the free end and closes when the walk starts anew.
    const float bend = std::sin((wave - part / kParts) * 2 * kPi);
    const float tall = 0.5f - 0.03f * part;
    // The shift to the side grows with the part, from 0 at the pole to 0.125 at the last, so the
    // cloth stays fastened. Its foot rises by half of what its height loses, which keeps the
    // middle at 1.21. The strips are 1.08 of their spacing long and overlap, and the bend also
    // shades them, from 0.86 to 1 of white.
    s.Block({0.05f * bend * part / 2, 0.96f + 0.015f * part - 0.02f * bend, 0.06f + kLength * (part + 0.5f)},
            {0.04f, tall, kLength * 1.08f}, White * (0.93f + 0.07f * bend));
  }
}

constexpr Vector2 kOnFoot{1.4f, 1.55f}, kMounted{1.75f, 1.95f}, kCart{2.6f, 2.05f};
// The last number is the rank, which Ranger alone reads.
constexpr MarchFigure kFigures[] = {
    {"Army1_walk", kOnFoot, Infantry},
    {"Army2_walk", {1.9f, 1.8f}, Gunner},
    {"Army3_walk", kMounted, Rider},
    {"Army4_walk", {1.9f, 1.75f}, Rifleman},
    {"Army5_walk", kCart, EmptyCart},
    {"Army6_walk", kCart, LadenCart},
    {"Army7_walk", kMounted, Scout},
    {"Army8_walk", {1.5f, 1.75f}, Outlaw},
    {"ArmyBanner", {1.7f, 2.05f}, Banner},
    {"troop_wagon_walk", {2.9f, 2.1f}, WarWagon},
    {"WesternRanger_1", kMounted, Ranger, 0},
    {"WesternRanger_2", kMounted, Ranger, 1},
    {"WesternRanger_3", kMounted, Ranger, 2},
    {"WesternRanger_4", kMounted, Ranger, 3},
    {"WesternRanger_5", kMounted, Ranger, 4},
    {"troop_wolves_walk", {2.9f, 2.4f}, WolfRiders},
    {"troop_engine_walk", {2.7f, 2.6f}, SteamEngine},
};

// Makes a plain builder, as the registry wants it, out of each figure given as a template
// argument. Grade and name are dropped; the figure gets a default pose and rank 0.
template<void (*figure)(Solids&, const Pose&, int)>
void Standing(Solids& s, int, std::string_view) {
  figure(s, {}, 0);
}
constexpr Models::Kind F = Models::Kind::Figure;
constexpr Models::Family kLooks[] = {{"troopmarch", F, {1, 1}, Standing<Usual>},
                                     {"troopwagon", F, {1, 1}, Standing<WarWagon>},
                                     {"troopwolves", F, {1, 1}, Standing<WolfRiders>},
                                     {"troopengine", F, {1, 1}, Standing<SteamEngine>}};
// Setting this registers the four standing models when the program's globals are set up.
const bool kIsAdded = Models::Add(kLooks);

}  // namespace

// A view of the table, not a copy; the table lasts as long as the program, so the span may be
// kept.
std::span<const MarchFigure> MarchFigures() {
  return kFigures;
}
