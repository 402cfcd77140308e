// Figures with limbs: what their scenes look for in them.
#include <gtest/gtest.h>

#include "engine/input/Physics.h"
#include "engine/models/Models.h"
#include "engine/motion/Animator.h"

namespace {

// Everything hangs under one root that goes with the test, so the next test's rays don't meet
// figures of this one.
struct FiguresTest : testing::Test {
  SceneObject* root = SceneObject::Create("root");
  ~FiguresTest() override { root->DestroyNow(); }

  // The object that a ray from in front of a figure meets at this height, as a part of his own.
  const SceneObject* Hit(float height) const {
    // The ray runs along the z axis from z = -5 towards +z, so it meets the side of the figure
    // that faces -z first.
    auto hit = Physics::Raycast({{0, height, -5}, {0, 0, 1}});
    return hit ? hit->object : nullptr;
  }
};

TEST_F(FiguresTest, CompanionsPlayEveryGestureAndAreMetByHeadBreastAndHip) {
  auto* animator = Models::Create("girl_4_2", root)->InChildren<Animator>();
  for (const char* state : {"idle1", "idle2", "switch on", "giving feedback", "date of feedback",
                            "enchanting action", "huanzhuang"}) {
    // The hand is the end of the arm's chain, so a turn of any joint above it moves it as well.
    const SceneObject* hand = animator->object->Descendant("hip/breast/armLeft/foreLeft/handLeft");
    // Starting at 0 makes the position read next the first pose. The state's name alone would
    // prove little: the hand must also have moved by more than 0.001 after 0.6.
    animator->PlayFrom(state, 0);
    const Vector3 before = hand->Position();
    animator->Evaluate(0.6f);
    EXPECT_EQ(animator->CurrentState(), state);
    EXPECT_GT((hand->Position() - before).Length(), 0.001f) << state;
  }
  // A long step lets the last gesture of the list run out, after which the animator falls back to
  // idle1 by itself.
  animator->Evaluate(20);
  EXPECT_EQ(animator->CurrentState(), "idle1") << "after every gesture";
  // The trigger takes effect at once, without an Evaluate in between.
  animator->SetTrigger("idle2");
  EXPECT_EQ(animator->CurrentState(), "idle2");
  // The heights below suit this pose, so the figure is put back into it first.
  animator->PlayFrom("idle1", 0);
  for (auto& [height, name] :
       {std::pair(1.65f, "head"), std::pair(1.15f, "breast"), std::pair(0.4f, "hip")}) {
    ASSERT_TRUE(Hit(height)) << name;
    EXPECT_EQ(Hit(height)->Name(), name);
  }
}

TEST_F(FiguresTest, DuellistsCanBeHitInTheHeadAndAimWithTheirRevolver) {
  for (const char* name :
       {"duellist_1", "duellist_2", "duellist_3", "duellist_4", "duellist_5", "kaihuo_ting"}) {
    SceneObject* figure = Models::Create(name, root);
    auto* animator = figure->InChildren<Animator>();
    const SceneObject* head = animator->object->Descendant("hip/breast/head");
    // The height comes from the figure's own head, 0.1 above the object's position, so it needs no
    // number for each model.
    ASSERT_TRUE(Hit(head->Position().y + 0.1f)) << name;
    EXPECT_EQ(Hit(head->Position().y + 0.1f)->tag, "WildShootingHead");
    const SceneObject* muzzle =
        animator->object->Descendant("hip/breast/armRight/foreRight/handRight/muzzle");
    ASSERT_TRUE(muzzle) << name;
    animator->PlayFrom("dj__walk_L", 0);
    // Forward is -z, so a smaller z is further out: above -0.3 the revolver hangs beside him,
    // below -0.4 the arm is stretched.
    EXPECT_GT(muzzle->Position().z, -0.3f) << "beside him";
    animator->PlayFrom("dj_attack", 0);
    EXPECT_LT(muzzle->Position().z, -0.4f) << "stretched out";
    animator->PlayFrom("dj__death", 1);
    EXPECT_LT(head->Position().y, 0.5f) << "on the ground";
    // All figures are created in the same place, so one left standing could catch the ray meant
    // for the next.
    figure->DestroyNow();
  }
}

}  // namespace
