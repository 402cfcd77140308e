/*
 * Writes asset bundles, reads them back and finds assets by name. Pack lays out what Open takes
 * apart, so the two must change together, down to the fields of Entry. Open goes through the bytes
 * from front to back with a Reader, keeps views into them, and lets MakeIndex build the hash table
 * that Find searches.
 */
#include "engine/files/AssetBundle.h"

#include <algorithm>
#include <bit>
#include <cstring>

namespace {

// After the signature and the number of assets comes one entry for each asset, sorted by name; then all names
// and then all contents, in the same order.
struct Entry {
  uint32_t kind;
  uint32_t nameSize;
  uint64_t size;
};

// Copies the value's memory as it is, so numbers are in the byte order of the machine that packs.
template<class T>
void Append(std::string& out, const T& value) {
  out.append(reinterpret_cast<const char*>(&value), sizeof value);
}

// Takes parts from the front; false once there isn't enough left.
struct Reader {
  std::string_view rest;
  bool Take(uint64_t size, std::string_view& out) {
    if (size > rest.size()) return false;
    out = rest.substr(0, size);
    rest.remove_prefix(size);
    return true;
  }
};

size_t HashOf(std::string_view name) {
  return std::hash<std::string_view>()(name);
}

}  // namespace

std::shared_ptr<const AssetBundle> AssetBundle::Open(std::unique_ptr<char[]> bytes, size_t size,
                                                     std::string& error) {
  Reader reader{{bytes.get(), size}};
  std::string_view signature, number, entries;
  if (!reader.Take(kSignature.size(), signature) || signature != kSignature) {
    error = "it is no bundle";
    return nullptr;
  }
  uint64_t count = 0;
  auto bundle = std::make_shared<AssetBundle>();
  bool isWhole = reader.Take(sizeof count, number);
  if (isWhole) std::memcpy(&count, number.data(), sizeof count);
  // Dividing what is left, rather than multiplying the count, keeps a huge count from overflowing:
  // 40 bytes left allow two entries of 16.
  isWhole =
      isWhole && count <= reader.rest.size() / sizeof(Entry) && reader.Take(count * sizeof(Entry), entries);
  if (isWhole) bundle->assets.resize(count);
  Entry entry;
  auto forEach = [&](auto&& read) {
    for (size_t i = 0; isWhole && i < bundle->assets.size(); ++i) {
      std::memcpy(&entry, entries.data() + i * sizeof entry, sizeof entry);
      isWhole = read(bundle->assets[i]);
    }
  };
  forEach([&](Asset& asset) {
    asset.kind = static_cast<Kind>(entry.kind);
    return reader.Take(entry.nameSize, asset.name);
  });
  // Contents start where the last name ends, so they need a second pass.
  forEach([&](Asset& asset) { return reader.Take(entry.size, asset.bytes); });
  if (!isWhole) {
    error = "it is cut short";
    return nullptr;
  }
  // Only the pointer moves, not the bytes, so the views taken above still hold.
  bundle->bytes = std::move(bytes);
  bundle->MakeIndex();
  return bundle;
}

std::string AssetBundle::Pack(std::vector<Asset> assets) {
  std::sort(assets.begin(), assets.end(), [](auto& a, auto& b) { return a.name < b.name; });
  std::string out(kSignature);
  Append(out, static_cast<uint64_t>(assets.size()));
  for (const Asset& asset : assets) {
    Append(out, Entry{static_cast<uint32_t>(asset.kind), static_cast<uint32_t>(asset.name.size()),
                      asset.bytes.size()});
  }
  for (const Asset& asset : assets) out += asset.name;
  for (const Asset& asset : assets) out += asset.bytes;
  return out;
}

void AssetBundle::MakeIndex() {
  // More than half of the places stay free, which ends the search in Find: 3 assets give 7,
  // rounded up to 8. A power of two lets `& (size - 1)` wrap around; no assets give one free
  // place.
  places.resize(std::bit_ceil(2 * assets.size() + 1));
  for (uint32_t number = 0; number < assets.size(); ++number) {
    size_t at = HashOf(assets[number].name);
    while (places[at & (places.size() - 1)] != 0) ++at;
    places[at & (places.size() - 1)] = number + 1;
  }
}

const AssetBundle::Asset* AssetBundle::Find(std::string_view name) const {
  for (size_t at = HashOf(name);; ++at) {
    const uint32_t place = places[at & (places.size() - 1)];
    if (place == 0) return nullptr;
    if (assets[place - 1].name == name) return &assets[place - 1];
  }
}
