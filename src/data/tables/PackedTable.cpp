/*
 * Packs rows into one block of bytes and opens such a block for use in place. TableBuilder gathers
 * fixed-size rows, keeps texts and maps in pools beside them, and Finish joins these with a hash
 * index and a header. The PackedTable constructor takes the block over and checks header, sizes,
 * checksum and index before ResolveCells turns references into views. Those views point into the
 * table's own string, so they last only as long as the table.
 */
#include "data/tables/PackedTable.h"

#include <zlib.h>

#include <bit>
#include <new>
#include <stdexcept>

// Numbers are copied to and from the block without swapping bytes.
static_assert(std::endian::native == std::endian::little);

namespace {

// Rows, index, map entries and texts follow in this order.
struct Header {
  char tag[4];
  uint32_t check;  // over all that follows it
  uint32_t fingerprint;
  uint32_t rows;
  uint32_t rowSize;
  uint32_t indexSize;  // a power of two
  uint32_t entries;
  uint32_t textSize;
};
constexpr char kTag[4] = {'M', 'T', 'B', '1'};
// The checksum leaves out the tag and itself, so Finish can compute it first and patch it in
// afterwards.
constexpr size_t kChecked = offsetof(Header, fingerprint);

// How a text or map stands in a stored cell.
struct Reference {
  uint32_t place;
  uint32_t size;
};
// A reference is stored in the very cell that its view later takes over, so it must fit there.
static_assert(sizeof(Reference) <= sizeof(std::string_view) && sizeof(Reference) <= sizeof(sintint));

uint32_t CheckOf(std::string_view bytes) {
  return crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()) + kChecked, bytes.size() - kChecked);
}

}  // namespace

// Column order counts too. The row size is not included, which is why the constructor compares it
// separately.
uint32_t TableType::Fingerprint() const {
  std::string text;
  for (const TableColumn& column : columns) {
    text += Concat(column.name, ' ', static_cast<int>(column.type), ' ', column.offset, '\n');
  }
  return crc32_z(0, reinterpret_cast<const Bytef*>(text.data()), text.size());
}

const TableColumn* TableType::Find(std::string_view column) const {
  for (const TableColumn& candidate : columns) {
    if (candidate.name == column) return &candidate;
  }
  return nullptr;
}

// Both the packer and the game use this, so it never depends on the standard library's.
uint32_t PackedTable::Hash(std::string_view id) {
  uint64_t hash = 0x9E3779B97F4A7C15u ^ id.size();
  auto mix = [&hash](uint64_t word) {
    hash = (hash ^ word) * 0xD6E8FEB86659FD93u;
    hash ^= hash >> 32;
  };
  const char* at = id.data();
  size_t left = id.size();
  for (; left >= 8; at += 8, left -= 8) {
    uint64_t word;
    std::memcpy(&word, at, 8);
    mix(word);
  }
  // The last 0 to 7 bytes are padded with zeros: an 11-byte id mixes one full word, then 3 bytes.
  // Seeding with the size keeps ids apart that differ only in trailing zero bytes.
  uint64_t word = 0;
  std::memcpy(&word, at, left);
  mix(word);
  return static_cast<uint32_t>(hash);
}

uint32_t PackedTable::CheckIn(std::string_view bytes) {
  uint32_t check = 0;
  if (bytes.size() >= sizeof(Header))
    std::memcpy(&check, bytes.data() + offsetof(Header, check), sizeof check);
  return check;
}

PackedTable::PackedTable(const TableType& type, std::string content) : type(type), bytes(std::move(content)) {
  Header header;
  if (bytes.size() < sizeof header) throw std::runtime_error("it is cut short");
  std::memcpy(&header, bytes.data(), sizeof header);
  if (std::memcmp(header.tag, kTag, sizeof kTag) != 0) throw std::runtime_error("it is no packed table");
  if (header.fingerprint != type.Fingerprint() || header.rowSize != type.rowSize) {
    throw std::runtime_error("its columns are not those that the program knows");
  }
  // The products are taken in 64 bits, since 32-bit ones could wrap round and match the size by
  // accident.
  uint64_t rowBytes = uint64_t{header.rows} * header.rowSize;
  uint64_t indexBytes = uint64_t{header.indexSize} * sizeof(IndexEntry);
  uint64_t entryBytes = uint64_t{header.entries} * sizeof(sintint::Entry);
  if (sizeof header + rowBytes + indexBytes + entryBytes + header.textSize != bytes.size() ||
      !std::has_single_bit(header.indexSize) || header.indexSize <= header.rows) {
    throw std::runtime_error("its parts don't fit its size");
  }
  // This has to come before ResolveCells, which overwrites cells that the checksum covers.
  if (header.check != CheckOf(bytes)) throw std::runtime_error("it is damaged");
  check = header.check;

  rows = bytes.data() + sizeof header;
  count = header.rows;
  index = reinterpret_cast<const IndexEntry*>(rows + rowBytes);
  indexMask = header.indexSize - 1;
  // Row numbers count from 1, so one equal to count is valid. Fewer used places than index entries
  // leaves an empty one, where a search for an absent id can stop.
  size_t places = 0;
  for (uint32_t i = 0; i < header.indexSize; ++i) {
    if (index[i].row > count) throw std::runtime_error("its index names rows that it doesn't have");
    places += index[i].row != 0;
  }
  if (places > count) throw std::runtime_error("its index is full");

  char* entries = rows + rowBytes + indexBytes;
  ResolveCells(entries + entryBytes, header.textSize, reinterpret_cast<const sintint::Entry*>(entries),
               header.entries);
}

// Runs once per table: a second pass would read finished views as references.
void PackedTable::ResolveCells(char* texts, size_t textSize, const sintint::Entry* entries,
                               size_t entryCount) {
  std::vector<TableColumn> references;
  for (const TableColumn& column : type.columns) {
    if (column.type == ColumnType::Text || column.type == ColumnType::Map) references.push_back(column);
  }
  for (size_t number = 0; number < count; ++number) {
    char* row = rows + number * type.rowSize;
    for (const TableColumn& column : references) {
      char* cell = row + column.offset;
      Reference reference;
      std::memcpy(&reference, cell, sizeof reference);
      bool isText = column.type == ColumnType::Text;
      // Ending exactly at the pool's end is fine: with 10 bytes of text, place 8 and size 2 pass,
      // size 3 throws.
      if (uint64_t{reference.place} + reference.size > (isText ? textSize : entryCount)) {
        throw std::runtime_error("a cell refers past its end");
      }
      if (isText) {
        new (cell) std::string_view(texts + reference.place, reference.size);
      } else {
        new (cell) sintint(sintint::Of(entries + reference.place, reference.size));
      }
    }
  }
}

// Keys are compared by address. If build throws, nothing is stored. The returned reference holds
// only until another key is added, as the vector may then move its elements.
const std::shared_ptr<void>& PackedTable::Cached(const void* key,
                                                 const std::function<std::shared_ptr<void>()>& build) const {
  for (auto& [known, value] : cache) {
    if (known == key) return value;
  }
  return cache.emplace_back(key, build()).second;
}

void TableBuilder::SetText(const TableColumn& column, std::string_view text) {
  // Equal texts share one place: "abc", "de", "abc" get places 0, 3 and 0. No terminator is stored
  // between them.
  auto [known, isNew] = textPlaces.try_emplace(std::string(text), texts.size());
  if (isNew) texts += text;
  SetNumber(column, Reference{known->second, static_cast<uint32_t>(text.size())});
}

void TableBuilder::SetMap(const TableColumn& column, const std::vector<sintint::Entry>& map) {
  SetNumber(column, Reference{static_cast<uint32_t>(entries.size()), static_cast<uint32_t>(map.size())});
  entries.insert(entries.end(), map.begin(), map.end());
}

// The first column is the id. A text id is hashed by its characters in the pool, not by its
// reference.
uint32_t TableBuilder::HashOfRow(size_t row) const {
  const char* id = rows.data() + row * type.rowSize + type.columns[0].offset;
  if (!type.hasTextKey) {
    int number;
    std::memcpy(&number, id, sizeof number);
    return PackedTable::Hash(number);
  }
  Reference text;
  std::memcpy(&text, id, sizeof text);
  return PackedTable::Hash(std::string_view(texts).substr(text.place, text.size));
}

std::string TableBuilder::Finish() const {
  size_t count = rows.size() / type.rowSize;
  // At most about two thirds of the places are used: 10 rows give 16, 11 give 32. An empty table
  // still gets one place, as the constructor demands more places than rows.
  std::vector<PackedTable::IndexEntry> index(std::bit_ceil(count * 3 / 2 + 1));
  for (size_t row = 0; row < count; ++row) {
    uint32_t hash = HashOfRow(row);
    // A taken place sends the row on to the next, wrapping at the end. With equal ids, the earlier
    // row comes first on that path.
    size_t place = hash & (index.size() - 1);
    while (index[place].row != 0) place = (place + 1) & (index.size() - 1);
    index[place] = {hash, static_cast<uint32_t>(row + 1)};
  }

  Header header{{},
                0,
                type.Fingerprint(),
                static_cast<uint32_t>(count),
                type.rowSize,
                static_cast<uint32_t>(index.size()),
                static_cast<uint32_t>(entries.size()),
                static_cast<uint32_t>(texts.size())};
  std::memcpy(header.tag, kTag, sizeof kTag);
  std::string bytes(reinterpret_cast<const char*>(&header), sizeof header);
  bytes += rows;
  bytes.append(reinterpret_cast<const char*>(index.data()), index.size() * sizeof index[0]);
  bytes.append(reinterpret_cast<const char*>(entries.data()), entries.size() * sizeof(sintint::Entry));
  bytes += texts;
  // Computed once the block is complete, then written into the copy of the header that it already
  // holds.
  header.check = CheckOf(bytes);
  std::memcpy(bytes.data() + offsetof(Header, check), &header.check, sizeof header.check);
  return bytes;
}
