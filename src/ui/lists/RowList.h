// The rows that a grid shows: a list of any type.
//
//   bagGrid->CreateScrollView<BagItem>(&items);   // the panel keeps the list and changes it; it is only read
//   bagGrid->CreateScrollView<BagItem>(items);    // a copy; by `std::move` the list itself
#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <typeinfo>

// Rows that set their own size, in units. In a grid that scrolls up and down the height counts.
struct ILoopGridItem {
  int Width = 0, Height = 0;  // 0: as all cells
};

// What tells a row from all others of its list: a number or a text.
struct RowKey {
  RowKey(std::integral auto number) : value(static_cast<int64_t>(number)) {}
  RowKey(std::string_view text) : value(static_cast<int64_t>(std::hash<std::string_view>()(text))) {}
  int64_t value;
};

// The row nearest to a place that `isIt`; below 0 when there is none.
template<class F>
int NearestRow(int place, int count, F&& isIt) {
  for (int away = 0; place - away >= 0 || place + away < count; ++away) {
    for (int row : {place - away, place + away}) {
      if (row >= 0 && row < count && isIt(row)) return row;
    }
  }
  return -1;
}

class RowList {
 public:
  RowList() = default;
  template<class List>
  explicit RowList(const List* shared) : list(shared), access(&Accessor<List>::kAccess) {}
  template<class List>
  requires(!std::is_pointer_v<std::remove_cvref_t<List>> &&
           !std::is_same_v<std::remove_cvref_t<List>, RowList>) explicit RowList(List&& rows)
      : owner(std::make_shared<std::remove_cvref_t<List>>(std::forward<List>(rows))) {
    list = owner.get();
    access = &Accessor<std::remove_cvref_t<List>>::kAccess;
  }

  bool IsNone() const { return access == nullptr; }
  int Count() const { return access ? access->count(list) : 0; }
  // Throws when the rows are of another type.
  template<class Row>
  const Row& At(int index) const {
    if (!access || *access->type != typeid(Row)) throw std::bad_cast();
    return *static_cast<const Row*>(access->at(list, index));
  }
  // How the class of cells tells rows apart, if it does: by its `KeyOf`.
  template<class Cell>
  void TakeKeysOf() {
    if constexpr (requires { &Cell::KeyOf; }) {
      keyOf = [](const RowList& rows, int index) {
        return RowKey(Cell::KeyOf(rows.At<typename Cell::RowType>(index))).value;
      };
    }
  }
  bool HaveKeys() const { return keyOf; }
  // By its place when rows have no keys, or past the end.
  int64_t KeyAt(int index) const { return keyOf && index < Count() ? keyOf(*this, index) : index; }
  // None when rows of this type don't set their size.
  bool HaveSizes() const { return access && access->sized; }
  const ILoopGridItem* Sized(int index) const { return HaveSizes() ? access->sized(list, index) : nullptr; }

 private:
  struct Access {
    int (*count)(const void* list);
    const void* (*at)(const void* list, int index);
    const ILoopGridItem* (*sized)(const void* list, int index);
    const std::type_info* type;
  };
  template<class List>
  struct Accessor {
    using Row = std::remove_cvref_t<decltype(std::declval<const List&>()[0])>;
    static const List& Of(const void* list) { return *static_cast<const List*>(list); }
    static int Count(const void* list) { return static_cast<int>(Of(list).size()); }
    static const void* At(const void* list, int index) { return std::addressof(Of(list)[index]); }
    // The row itself, or what it points to.
    static auto* Plain(const Row& row) {
      if constexpr (requires { &*row; }) {
        return &*row;
      } else {
        return &row;
      }
    }
    static constexpr auto Sized() -> decltype(Access::sized) {
      if constexpr (std::is_convertible_v<decltype(Plain(std::declval<const Row&>())),
                                          const ILoopGridItem*>) {
        return [](const void* list, int index) -> const ILoopGridItem* { return Plain(Of(list)[index]); };
      }
      return nullptr;
    }
    static constexpr Access kAccess{&Count, &At, Sized(), &typeid(Row)};
  };

  const void* list = nullptr;
  std::shared_ptr<const void> owner;
  const Access* access = nullptr;
  int64_t (*keyOf)(const RowList& rows, int index) = nullptr;
};

// Lists, and pointers to lists, whose rows a class of cells can show. Cells that name no type of row look
// into the list by themselves.
template<class List, class Cell>
concept RowsFor = !requires {
  typename Cell::RowType;
}
|| std::is_same_v<
       std::remove_cvref_t<decltype(std::declval<std::remove_pointer_t<std::remove_cvref_t<List>>&>()[0])>,
       typename Cell::RowType>;
