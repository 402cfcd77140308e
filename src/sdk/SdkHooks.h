// What the publisher's side asks of the game's features. The owner of each fills it in when it comes up; what
// nobody has filled in does nothing.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace pb {
class GetActivityBasicInfoResp;
}

struct SdkHooks {
  // The publisher's account has logged in during the login scene: the start-up may go on.
  std::function<void()> loggedIn = [] {};

  // Opens the publisher's customer service. None where the phone's shell offers no such thing.
  std::function<void()> openCustomerService;

  // The order that the store is busy with
  struct Order {
    int type = 0, id = 0;
    std::string orderId, talkId;
  };
  std::function<Order()> orderInProgress = [] { return Order(); };
  // Whether this gold pack still gives its first bonus.
  std::function<bool(int purchaseId)> isFirstCharge = [](int) { return false; };
  // The ConfPurchaseOptionalShop row that is chosen for a slot of the box last asked for; 0 for none.
  std::function<int(int slot)> chosenForBox = [](int) { return 0; };
  std::function<int()> castleLevel = [] { return 0; };

  // Builds the lists of events out of what the login reply tells of them.
  std::function<void(const pb::GetActivityBasicInfoResp& events)> seedEvents = [](auto&) {};
  // The events of the calendar, their times in Unix seconds
  struct Event {
    int id = 0, startTime = 0, endTime = 0;
    std::string name;
  };
  std::function<std::vector<Event>()> calendar = [] { return std::vector<Event>(); };
};
