/*
 * Implements the id-to-amount map of table cells and the parsing of number lists. A map with
 * capacity 0 borrows its entries and never writes to them. Changes go through operator[], which
 * first moves such a map to a block of its own; Add and Sub build on that.
 */
#include "data/tables/Cells.h"

#include <algorithm>

#include "engine/text/Text.h"

sintint sintint::Of(const Entry* entries, int count) {
  sintint map;
  map.entries = entries;
  map.count = count;
  return map;
}

sintint::sintint(const sintint& other)
    : entries(other.entries), count(other.count), capacity(other.capacity) {
  if (capacity == 0) return;
  auto* copy = new Entry[capacity];
  std::copy(other.begin(), other.end(), copy);
  entries = copy;
}

const int* sintint::TryGetValue(int id) const {
  for (const Entry& entry : *this) {
    if (entry.first == id) return &entry.second;
  }
  return nullptr;
}

int& sintint::operator[](int id) {
  // An index rather than a pointer, since growing moves the entries.
  size_t place =
      std::find_if(begin(), end(), [&](const Entry& entry) { return entry.first == id; }) - begin();
  bool isNew = place == size();
  // While the entries are borrowed, even a known id needs the copy. A full block of 4 grows to 8;
  // after the swap, grown frees the old block if it was owned.
  if (capacity == 0 || (isNew && count == capacity)) {
    sintint grown;
    grown.capacity = std::max(4, count * 2);
    auto* copy = new Entry[grown.capacity];
    std::copy(begin(), end(), copy);
    grown.entries = copy;
    grown.count = count;
    swap(grown);
  }
  auto* own = const_cast<Entry*>(entries);
  if (isNew) own[count++] = {id, 0};
  return own[place].second;
}

void sintint::Add(const sintint& other) {
  sintint added = other;  // it may be this very map
  for (auto [id, amount] : added) (*this)[id] += amount;
}

// {1: 5, 2: 3} less {1: 7} gives {1: -2, 2: 3}: negative amounts stay.
sintint sintint::Sub(const sintint& other) const {
  sintint rest;
  for (auto [id, amount] : *this) rest[id] = amount - other.ValueOr(id, 0);
  return rest;
}

// Order counts: the same pairs stored in another order are unequal.
bool sintint::operator==(const sintint& other) const {
  return std::equal(begin(), end(), other.begin(), other.end());
}

// A dropped part shifts the later ones: "7,x,9" gives {7, 9}.
std::vector<int> NumberList(std::string_view text, char separator) {
  std::vector<int> numbers;
  for (std::string_view part : Text::Split(text, separator)) {
    if (auto number = Text::Parse<int>(part)) numbers.push_back(*number);
  }
  return numbers;
}

std::vector<std::vector<int>> NumberLists(std::string_view text) {
  std::vector<std::vector<int>> lists;
  for (std::string_view part : Text::Split(text, ';')) {
    if (auto list = NumberList(part); !list.empty()) lists.push_back(std::move(list));
  }
  return lists;
}
