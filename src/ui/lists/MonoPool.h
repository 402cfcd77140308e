// A stack of idle objects. It never destroys them.
#pragma once

#include <functional>
#include <vector>

// T is a pointer-like handle or a plain value; a handle that has become null is neither stored nor
// handed out.
template<class T>
class MonoPool {
 public:
  using CreateFunc = std::function<T()>;
  using ResetAction = std::function<void(T&)>;

  MonoPool() = default;
  MonoPool(int poolSize, CreateFunc create, ResetAction reset) {
    Init(poolSize, std::move(create), std::move(reset));
  }
  // Whatever was idle is dropped, and the functions are set before the loop because Create uses
  // them.
  void Init(int poolSize, CreateFunc create, ResetAction reset) {
    stack.clear();
    createFunc = std::move(create);
    resetAction = std::move(reset);
    for (int i = 0; i < poolSize; ++i) stack.push_back(Create());
  }

  // The one stored last, or a new one. One that was destroyed meanwhile is passed over.
  T GetObject() {
    while (!stack.empty()) {
      T object = std::move(stack.back());
      stack.pop_back();
      if (IsNone(object)) continue;
      // Reset runs here as well as in Store, so it must bear running twice on one object. Newly
      // created ones don't pass through it.
      if (resetAction) resetAction(object);
      return object;
    }
    return Create();
  }
  void Store(T object) {
    if (IsNone(object)) return;
    if (resetAction) resetAction(object);
    stack.push_back(std::move(object));
  }
  void Clear() { stack.clear(); }
  int Count() const { return static_cast<int>(stack.size()); }
  auto begin() const { return stack.begin(); }
  auto end() const { return stack.end(); }

 private:
  static bool IsNone(const T& object) {
    // Types that can't be compared with nullptr never count as none.
    if constexpr (requires { object == nullptr; }) return object == nullptr;
    return false;
  }
  // Without a create function this is an empty T, so a caller may get null.
  T Create() { return createFunc ? createFunc() : T(); }

  std::vector<T> stack;
  CreateFunc createFunc;
  ResetAction resetAction;
};
