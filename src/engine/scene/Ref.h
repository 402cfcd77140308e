// References that know when their object is gone.
//
// A Ref<T> to a destroyed object reads as none. It is as cheap to copy as two numbers and may be carried to
// other threads; it is tested and followed on the main thread only.
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>

// What a Ref can point to: scene objects and components.
class Entity {
 public:
  Entity(const Entity&) = delete;
  Entity& operator=(const Entity&) = delete;

  // Differs for every object and component of the process.
  int InstanceId() const { return instanceId; }
  // True once the object counts as gone. Its memory lives on until the frame ends, so that a handler that
  // is still running in it can finish.
  bool IsDestroyed() const { return slot == 0; }

 protected:
  Entity();
  virtual ~Entity();
  // From now on every reference reads as none.
  void Retire();

 private:
  template<class T>
  friend class Ref;
  friend class Liveness;

  uint32_t slot;
  uint32_t generation;
  int instanceId;
};

// Which entity numbers are in use. A slot's generation changes when its entity goes, so an old reference
// never reaches the slot's next user.
class Liveness {
 public:
  static bool IsAlive(uint32_t slot, uint32_t generation) {
    return slot != 0 && pages[slot >> kPageBits][slot & (kPageSize - 1)] == generation;
  }
  static uint32_t SlotOf(const Entity& entity) { return entity.slot; }
  static uint32_t GenerationOf(const Entity& entity) { return entity.generation; }

 private:
  friend class Entity;
  static constexpr uint32_t kPageBits = 12;
  static constexpr uint32_t kPageSize = 1u << kPageBits;
  static constexpr uint32_t kPages = 4096;
  static void Take(uint32_t& slot, uint32_t& generation);
  static void Free(uint32_t slot);

  inline static uint32_t* pages[kPages] = {};
};

template<class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  template<class U>
  requires std::is_convertible_v<U*, T*> Ref(U* entityOrNone) {
    if (entityOrNone == nullptr) return;
    const Entity& entity = *entityOrNone;
    target = entityOrNone;
    slot = entity.slot;
    generation = entity.generation;
  }
  template<class U>
  requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other)
      : target(other.target), slot(other.slot), generation(other.generation) {}

  // It was given an object, which may be gone by now.
  bool WasSet() const { return target != nullptr; }
  T* Get() const { return Liveness::IsAlive(slot, generation) ? target : nullptr; }
  T* operator->() const { return Get(); }
  T& operator*() const { return *Get(); }
  // Tests, comparisons and assignments go through the pointer.
  operator T*() const { return Get(); }

 private:
  template<class U>
  friend class Ref;
  T* target = nullptr;
  uint32_t slot = 0;
  uint32_t generation = 0;
};
