/*
 * Follows copies of one template out of a pool and back, by switching them off or by parking them
 * out of sight, and looks up pools by name. Returned copies wait in a queue, and those destroyed
 * while waiting must not be handed out.
 */
#include "core/ObjectPool.h"

#include <gtest/gtest.h>

#include "engine/scene/FrameLoop.h"

namespace {

class ObjectPoolTest : public testing::Test {
 protected:
  SceneObject* stored = SceneObject::CreateTemplate("item");
  ObjectPool pool{stored};
};

TEST_F(ObjectPoolTest, HandsOutTheOldestAndDropsDestroyedCopies) {
  SceneObject* first = pool.Spawn();
  SceneObject* second = pool.Spawn();
  first->SetLocalPosition({3, 0, 0});
  EXPECT_TRUE(pool.Despawn(first));
  // A second return is refused, otherwise the same copy would wait twice and be given to two
  // users.
  EXPECT_FALSE(pool.Despawn(first));
  EXPECT_FALSE(first->IsActive());
  EXPECT_TRUE(pool.Despawn(second));
  EXPECT_EQ(pool.Spawn(), first);
  // Neither Despawn nor Spawn resets the position, so the user must set it.
  EXPECT_EQ(first->LocalPosition().x, 3);

  second->DestroyNow();
  EXPECT_NE(pool.Spawn(), second);
  EXPECT_EQ(pool.CountInactive(), 0);
  EXPECT_TRUE(pool.DespawnAllActiveObjects(true));
  FrameLoop::Step(0.1f);
}

TEST_F(ObjectPoolTest, ParkedCopiesStayActive) {
  SceneObject* copy = pool.Spawn();
  EXPECT_TRUE(pool.DespawnPosOut(copy));
  EXPECT_TRUE(copy->IsActive());
  EXPECT_EQ(copy->LocalPosition().y, -10000);
  // Asking for more than the one waiting copy is allowed.
  pool.DeAllocate(5);
  EXPECT_EQ(pool.CountAll(), 0);
  FrameLoop::Step(0.1f);
}

TEST_F(ObjectPoolTest, TheEarlierPoolOfANameIsFound) {
  ObjectPool& earlier = ObjectPoolManager::AddObjectPool("tips", stored);
  ObjectPoolManager::AddObjectPool("tips", stored);
  EXPECT_EQ(ObjectPoolManager::Get("tips"), &earlier);
  // Two pools carry the name, and one call removes one of them, so the third call finds nothing.
  EXPECT_TRUE(ObjectPoolManager::RemoveObjectPool("tips"));
  EXPECT_TRUE(ObjectPoolManager::RemoveObjectPool("tips", true));
  EXPECT_FALSE(ObjectPoolManager::RemoveObjectPool("tips"));
  EXPECT_EQ(ObjectPoolManager::Get("tips"), nullptr);
}

}  // namespace
