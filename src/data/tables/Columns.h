// The columns of a table's row, read off its plain struct: their names, types and places follow from the
// declaration, so a column is named once.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "data/tables/Cells.h"

// Each value answers to one C++ type in TypeOf, so a new kind of column needs a change in both
// places.
enum class ColumnType : uint8_t { Int, Long, Float, Double, Text, Map };

// The name is a view into the text of a function signature, which lasts as long as the program, so
// columns can be copied freely. Type and offset together tell how to reach and read the cell in a
// row.
struct TableColumn {
  std::string_view name;
  ColumnType type;
  uint32_t offset;  // in the row's struct
};

#ifdef __clang__
#pragma clang diagnostic ignored "-Wundefined-var-template"
#endif

namespace columns {

// The match is exact: a const or reference type fits no branch, so callers strip those first.
template<class T>
constexpr ColumnType TypeOf() {
  if constexpr (std::is_same_v<T, int>) {
    return ColumnType::Int;
  } else if constexpr (std::is_same_v<T, int64_t>) {
    return ColumnType::Long;
  } else if constexpr (std::is_same_v<T, float>) {
    return ColumnType::Float;
  } else if constexpr (std::is_same_v<T, double>) {
    return ColumnType::Double;
  } else if constexpr (std::is_same_v<T, std::string_view>) {
    return ColumnType::Text;
  } else {
    // Reached only when no branch above fits, so a member of another type, such as bool or
    // std::string, stops the build instead of getting a wrong column type.
    static_assert(std::is_same_v<T, sintint>, "no column can have this type");
    return ColumnType::Map;
  }
}

// Stands in for a value of whatever type a member has. The conversion needs no body because it is
// used only inside a requires expression, which is never run.
struct Anything {
  template<class T>
  operator T() const;
};
// True if Row can be brace-initialised with as many values as there are indices. Fewer values than
// members are accepted too, so one success doesn't give the count; Count looks for the first
// failure.
template<class Row, size_t... i>
constexpr bool Takes(std::index_sequence<i...>) {
  return requires {
    Row{(void(i), Anything{})...};
  };
}
// Tries one more value until Row refuses. For a row of three members, 2 and 3 are taken and 4 is
// not, so the result is 3. The search starts from 1 without testing it, so a row needs at least
// one member.
template<class Row, size_t n = 1>
constexpr size_t Count() {
  if constexpr (Takes<Row>(std::make_index_sequence<n + 1>())) {
    return Count<Row, n + 1>();
  } else {
    return n;
  }
}

// References to all members of a row.
template<class Row>
constexpr auto Members(Row& row) {
  constexpr size_t count = Count<std::remove_const_t<Row>>();
// A structured binding needs its names written out, hence one line for each count. Each line ends
// in an open else that takes the next line as its body, and the last else takes the static_assert.
// Only the branch with the matching count is instantiated, so the others needn't fit the row.
#define MEMBERS(n, ...)           \
  if constexpr (count == n) {     \
    auto& [__VA_ARGS__] = row;    \
    return std::tie(__VA_ARGS__); \
  } else
  // clang-format off
  MEMBERS(1, m1)
  MEMBERS(2, m1, m2)
  MEMBERS(3, m1, m2, m3)
  MEMBERS(4, m1, m2, m3, m4)
  MEMBERS(5, m1, m2, m3, m4, m5)
  MEMBERS(6, m1, m2, m3, m4, m5, m6)
  MEMBERS(7, m1, m2, m3, m4, m5, m6, m7)
  MEMBERS(8, m1, m2, m3, m4, m5, m6, m7, m8)
  MEMBERS(9, m1, m2, m3, m4, m5, m6, m7, m8, m9)
  MEMBERS(10, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10)
  MEMBERS(11, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11)
  MEMBERS(12, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12)
  MEMBERS(13, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13)
  MEMBERS(14, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14)
  MEMBERS(15, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15)
  MEMBERS(16, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16)
  MEMBERS(17, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17)
  MEMBERS(18, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18)
  MEMBERS(19, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19)
  MEMBERS(20, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20)
  MEMBERS(21, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21)
  MEMBERS(22, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22)
  MEMBERS(23, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23)
  MEMBERS(24, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24)
  MEMBERS(25, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24, m25)
  MEMBERS(26, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24, m25, m26)
  MEMBERS(27, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24, m25, m26, m27)
  MEMBERS(28, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24, m25, m26, m27, m28)
  MEMBERS(29, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24, m25, m26, m27, m28, m29)
  MEMBERS(30, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24, m25, m26, m27, m28, m29, m30)
  MEMBERS(31, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24, m25, m26, m27, m28, m29, m30, m31)
  MEMBERS(32, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24, m25, m26, m27, m28, m29, m30, m31, m32)
  MEMBERS(33, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24, m25, m26, m27, m28, m29, m30, m31, m32, m33)
  MEMBERS(34, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24, m25, m26, m27, m28, m29, m30, m31, m32, m33, m34)
  MEMBERS(35, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24, m25, m26, m27, m28, m29, m30, m31, m32, m33, m34, m35)
  MEMBERS(36, m1, m2, m3, m4, m5, m6, m7, m8, m9, m10, m11, m12, m13, m14, m15, m16, m17, m18, m19, m20, m21, m22, m23, m24, m25, m26, m27, m28, m29, m30, m31, m32, m33, m34, m35, m36)
  // clang-format on
  static_assert(count == 0, "a row has too many columns; add a line above");
#undef MEMBERS
}

// A member's name stands at the end of the signature of a function that its address instantiates.
template<class T>
struct Outside {
  // The address of a member in it is still a constant at compile time, which is all that NameOf
  // needs, and no row has to be built for it. Code that read its value would have nothing to link
  // to.
  static const Outside object;  // never defined, only pointed into
  T value;
};
// Carries the address as a template argument; a class with just a public pointer is allowed as
// one.
template<class T>
struct Address {
  T* at;
};
// Lets T follow from the pointer, so that Signature can take members of different types.
template<class T>
Address(T*) -> Address<T>;

// The compiler writes the template argument, and with it the member's name, into this text.
// __PRETTY_FUNCTION__ is an extension of GCC and Clang, and how it spells the argument is up to
// them; LastName relies only on the name coming last.
template<Address member>
constexpr const char* Signature() {
  return __PRETTY_FUNCTION__;
}
constexpr bool IsNameCharacter(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
}
// In a text ending in "value.Icon)}]" the first loop steps back over ")}]" and the second stops at
// the dot, which leaves "Icon". Neither loop checks for the start of the text, so there must be a
// name with some other character before it.
constexpr std::string_view LastName(std::string_view signature) {
  size_t end = signature.size();
  while (!IsNameCharacter(signature[end - 1])) --end;
  size_t start = end;
  while (IsNameCharacter(signature[start - 1])) --start;
  return signature.substr(start, end - start);
}

// Members binds to the object in Outside just to get the address of member i; nothing is read from
// it.
template<class Row, size_t i>
constexpr std::string_view NameOf() {
  return LastName(Signature<Address{&std::get<i>(Members(Outside<Row>::object.value))}>());
}

}  // namespace columns

// All columns of a row, in the order of their declaration.
template<class Row>
std::vector<TableColumn> ColumnsOf() {
  // Offsets are measured at run time and need a real object, unlike the names. One empty row for
  // each Row type is enough, since the layout doesn't depend on the values.
  static const Row row{};
  auto members = columns::Members(row);
  return [&]<size_t... i>(std::index_sequence<i...>) {
    // The distance in bytes from the start of the row, padding included: with an int followed by a
    // std::string_view, the second is usually at 8 on a 64-bit platform, not at 4.
    auto offset = [](const auto& member) {
      return static_cast<uint32_t>(reinterpret_cast<const char*>(&member) -
                                   reinterpret_cast<const char*>(&row));
    };
    // Name, type and offset of a column share the index i, so they can't get out of step. The
    // tuple holds const references, hence the stripping before TypeOf.
    return std::vector<TableColumn>{
        {columns::NameOf<Row, i>(),
         columns::TypeOf<std::remove_cvref_t<std::tuple_element_t<i, decltype(members)>>>(),
         offset(std::get<i>(members))}...};
  }
  (std::make_index_sequence<std::tuple_size_v<decltype(members)>>());
}
