// A hash map that is walked in order of insertion.
//
//   OrderedMap<int, pb::ArmyMsg> armies;
//   armies[id].set_num(5);
//   if (auto* army = armies.TryGetValue(id)) ...
//   for (auto& [id, army] : armies) ...
//
// Replacing a value keeps its place. A new key takes the place last freed by a removal, if there is one, and
// comes last otherwise.
//
// The map may change while it is walked, also by the code that the loop calls: entries keep their address
// until the map itself goes, a removed one reads as an empty key and value, and one added after the current
// place is still reached. Keys of text are looked up by anything that converts to std::string_view.
#pragma once

#include <algorithm>
#include <bit>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <iterator>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/values/Concat.h"

template<class K, class V>
class OrderedMap {
  static constexpr bool kTextKey = std::is_convertible_v<const K&, std::string_view>;
  static constexpr int kNone = -1;

 public:
  using key_type = K;
  using mapped_type = V;
  using value_type = std::pair<const K, V>;
  using size_type = size_t;
  // What a key is looked up by.
  using Key = std::conditional_t<kTextKey, std::string_view, const K&>;

  template<bool Const>
  class Iterator {
   public:
    using Map = std::conditional_t<Const, const OrderedMap, OrderedMap>;
    using iterator_category = std::forward_iterator_tag;
    using difference_type = std::ptrdiff_t;
    using value_type = OrderedMap::value_type;
    using reference = std::conditional_t<Const, const value_type&, value_type&>;
    using pointer = std::conditional_t<Const, const value_type*, value_type*>;

    Iterator() = default;
    Iterator(Map* map, int place) : map(map), place(place) {}
    operator Iterator<true>() const { return {map, place}; }

    reference operator*() const { return map->At(place).entry; }
    pointer operator->() const { return &map->At(place).entry; }
    Iterator& operator++() {
      place = map->NextUsed(place + 1);
      return *this;
    }
    Iterator operator++(int) {
      Iterator before = *this;
      ++*this;
      return before;
    }
    bool operator==(const Iterator& other) const { return place == other.place; }

   private:
    friend OrderedMap;
    Map* map = nullptr;
    int place = kNone;
  };
  using iterator = Iterator<false>;
  using const_iterator = Iterator<true>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<value_type> entries) {
    for (auto& [key, value] : entries) insert_or_assign(key, value);
  }
  OrderedMap(const OrderedMap& other) {
    for (auto& [key, value] : other) Insert(key, HashOf(key)) = value;
  }
  OrderedMap(OrderedMap&& other) noexcept { swap(other); }
  OrderedMap& operator=(OrderedMap other) noexcept {
    swap(other);
    return *this;
  }
  void swap(OrderedMap& other) noexcept {
    std::swap(blocks, other.blocks);
    std::swap(buckets, other.buckets);
    std::swap(places, other.places);
    std::swap(freed, other.freed);
    std::swap(used, other.used);
  }

  iterator begin() { return {this, NextUsed(0)}; }
  iterator end() { return {this, kNone}; }
  const_iterator begin() const { return {this, NextUsed(0)}; }
  const_iterator end() const { return {this, kNone}; }
  size_t size() const { return used; }
  bool empty() const { return used == 0; }

  iterator find(Key key) { return {this, Locate(key, HashOf(key))}; }
  const_iterator find(Key key) const { return {this, Locate(key, HashOf(key))}; }
  bool contains(Key key) const { return Locate(key, HashOf(key)) != kNone; }
  size_t count(Key key) const { return contains(key); }

  // The value, or null when the key is absent.
  V* TryGetValue(Key key) {
    int place = Locate(key, HashOf(key));
    return place == kNone ? nullptr : &At(place).entry.second;
  }
  const V* TryGetValue(Key key) const { return const_cast<OrderedMap*>(this)->TryGetValue(key); }
  // A copy of the value, or the fallback when the key is absent.
  V ValueOr(Key key, V fallback) const {
    auto* value = TryGetValue(key);
    return value ? *value : std::move(fallback);
  }
  // Throws std::out_of_range when the key is absent.
  V& at(Key key) {
    if (auto* value = TryGetValue(key)) return *value;
    throw std::out_of_range(TextOf(key));
  }
  const V& at(Key key) const { return const_cast<OrderedMap*>(this)->at(key); }

  V& operator[](Key key) {
    uint32_t hash = HashOf(key);
    int place = Locate(key, hash);
    return place == kNone ? Insert(K(key), hash) : At(place).entry.second;
  }
  void insert_or_assign(Key key, V value) { (*this)[key] = std::move(value); }
  // Throws std::invalid_argument when the key is present.
  void Add(Key key, V value) {
    uint32_t hash = HashOf(key);
    if (Locate(key, hash) != kNone) throw std::invalid_argument(Concat("Key already exists: ", TextOf(key)));
    Insert(K(key), hash) = std::move(value);
  }

  size_t erase(Key key) {
    if (buckets.empty()) return 0;
    uint32_t hash = HashOf(key);
    for (int* link = &BucketOf(hash); *link != kNone; link = &At(*link).next) {
      int place = *link;
      Slot& slot = At(place);
      if (slot.hash != hash || !(slot.entry.first == key)) continue;
      *link = slot.next;
      slot.next = std::exchange(freed, place);
      slot.used = false;
      --used;
      slot.Reset(K());
      return 1;
    }
    return 0;
  }
  iterator erase(const_iterator at) {
    iterator next(this, NextUsed(at.place + 1));
    erase(K(at->first));
    return next;
  }

  void clear() {
    int before = std::exchange(places, 0);
    freed = kNone;
    used = 0;
    std::fill(buckets.begin(), buckets.end(), kNone);
    for (int place = 0; place < before; ++place) At(place).used = false;
    for (int place = 0; place < before; ++place) {
      if (!At(place).used) At(place).Reset(K());
    }
  }

  std::vector<K> Keys() const {
    std::vector<K> keys;
    keys.reserve(used);
    for (auto& [key, value] : *this) keys.push_back(key);
    return keys;
  }
  std::vector<V> Values() const {
    std::vector<V> values;
    values.reserve(used);
    for (auto& [key, value] : *this) values.push_back(value);
    return values;
  }

 private:
  struct Slot {
    explicit Slot(K key)
        : entry(std::piecewise_construct, std::forward_as_tuple(std::move(key)), std::tuple()) {}
    value_type entry;
    uint32_t hash = 0;
    int next = kNone;  // in the chain of its bucket, or in the list of freed places
    bool used = false;

    // Starts anew with this key. The old value goes last, since its end may run code that uses the map.
    void Reset(K key) {
      [[maybe_unused]] V old = std::move(entry.second);
      std::destroy_at(&entry);
      std::construct_at(&entry, std::piecewise_construct, std::forward_as_tuple(std::move(key)),
                        std::tuple());
    }
  };

  static uint32_t HashOf(Key key) {
    uint64_t hash = std::hash<std::remove_cvref_t<Key>>()(key);
    return static_cast<uint32_t>((hash * 0x9E3779B97F4A7C15u) >> 32);
  }
  static std::string TextOf(Key key) {
    if constexpr (kTextKey || std::is_arithmetic_v<K> || std::is_enum_v<K>) {
      return Concat(key);
    } else {
      return "key";
    }
  }

  // Blocks of 4, 8, 16, ... places, so that growing moves nothing.
  Slot& At(int place) const {
    unsigned n = place + 4u;
    int block = std::bit_width(n) - 3;
    return const_cast<Slot&>(blocks[block][n - (4u << block)]);
  }
  int NextUsed(int place) const {
    while (place < places && !At(place).used) ++place;
    return place < places ? place : kNone;
  }
  int& BucketOf(uint32_t hash) { return buckets[hash & (buckets.size() - 1)]; }

  int Locate(Key key, uint32_t hash) const {
    if (buckets.empty()) return kNone;
    int place = buckets[hash & (buckets.size() - 1)];
    while (place != kNone) {
      const Slot& slot = At(place);
      if (slot.hash == hash && slot.entry.first == key) break;
      place = slot.next;
    }
    return place;
  }

  V& Insert(K key, uint32_t hash) {
    int place = freed;
    if (place != kNone) {
      freed = At(place).next;
      At(place).Reset(std::move(key));
    } else {
      place = AddPlace(std::move(key));
    }
    Slot& slot = At(place);
    slot.hash = hash;
    slot.used = true;
    slot.next = std::exchange(BucketOf(hash), place);
    ++used;
    return slot.entry.second;
  }

  int AddPlace(K key) {
    if (static_cast<size_t>(places) == buckets.size()) Rehash(std::max<size_t>(4, buckets.size() * 2));
    unsigned n = places + 4u;
    size_t block = std::bit_width(n) - 3;
    if (block == blocks.size()) blocks.emplace_back().reserve(4u << block);
    if (n - (4u << block) < blocks[block].size()) {
      At(places).Reset(std::move(key));  // left by clear()
    } else {
      blocks[block].emplace_back(std::move(key));
    }
    return places++;
  }

  void Rehash(size_t size) {
    buckets.assign(size, kNone);
    for (int place = 0; place < places; ++place) {
      Slot& slot = At(place);
      if (slot.used) slot.next = std::exchange(BucketOf(slot.hash), place);
    }
  }

  std::vector<std::vector<Slot>> blocks;
  std::vector<int> buckets;  // the first place of each chain; a power of two
  int places = 0;            // taken so far, freed ones included
  int freed = kNone;         // the place freed last
  size_t used = 0;
};
