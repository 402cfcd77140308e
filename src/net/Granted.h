// What somebody wants back from a manager that asks the server for him:
//
//   void GetMembers(int alliance, Granted<pb::MemberListResp> then);
//   manager.GetMembers(id, {this, [this](const pb::MemberListResp& list) { Fill(list); }});
//
// Nothing runs once its owner is gone, so that it may use `this`. Where it also matters that the server has
// refused, a second function hears the status, as with Ask.
#pragma once

#include <functional>

#include "engine/scene/Component.h"

template<class... Reply>
class Granted {
 public:
  Granted() = default;
  Granted(Component* owner, std::function<void(const Reply&...)> then,
          std::function<void(int status)> refused = {})
      : owner(owner), then(std::move(then)), refused(std::move(refused)) {}

  void operator()(const Reply&... reply) const {
    if (owner && then) then(reply...);
  }
  void Refuse(int status) const {
    if (owner && refused) refused(status);
  }
  Component* Owner() const { return owner.Get(); }
  // For the last parameter of Ask.
  std::function<void(int status)> Refused() const {
    return [told = *this](int status) { told.Refuse(status); };
  }

 private:
  Ref<Component> owner;
  std::function<void(const Reply&...)> then;
  std::function<void(int status)> refused;
};
