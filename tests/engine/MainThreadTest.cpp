/*
 * Checks that work posted by another thread waits for the next FrameLoop::Step and runs there, in
 * order, even after a task that throws.
 */
#include "engine/scene/MainThread.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <thread>

#include "engine/scene/FrameLoop.h"

TEST(MainThread, RunsWhatOtherThreadsPostInOrderAndOnTheCaller) {
  std::vector<int> order;
  std::thread::id ranOn;
  std::thread([&] {
    MainThread::Post([&] { order.push_back(1); });
    MainThread::Post([] { throw std::runtime_error("broken"); });
    MainThread::Post([&] {
      order.push_back(2);
      ranOn = std::this_thread::get_id();
      // Posted while posted work is running, so it waits for the following step.
      MainThread::Post([&] { order.push_back(3); });
    });
  }).join();

  EXPECT_TRUE(order.empty());
  FrameLoop::Step(0.02f);
  EXPECT_EQ(order, (std::vector{1, 2}));
  EXPECT_EQ(ranOn, std::this_thread::get_id());
  FrameLoop::Step(0.02f);
  EXPECT_EQ(order, (std::vector{1, 2, 3}));
}
