/*
 * Reads bundle files in stored or plain form, brings plain ones into the stored form, and hashes
 * and copies files. The stream's constructor finds the key and decides which form the file has;
 * Read then gives plain bytes from wherever the stream stands. Scramble goes the other way, and
 * CopyDir applies it to whole folders. Both directions share Decode, since XOR undoes itself.
 */
#include "data/bundles/VornStream.h"

#include <openssl/evp.h>

#include <algorithm>

#include "engine/files/AssetBundle.h"
#include "engine/files/Files.h"
#include "engine/values/Concat.h"

namespace fs = std::filesystem;

namespace KUtils {

namespace {

constexpr std::string_view kTag = "vorn";
constexpr size_t kHeaderSize = 8;
// Tag and key take exactly the room of the signature, 4 + 4 bytes. Read puts the signature back
// over them, so offsets in the stored and the plain form are equal.
static_assert(AssetBundle::kSignature.size() == kHeaderSize);

// The hash of a block is a sum of products, which the processor does many at a time, in 16 bits each: the
// factors are split into halves.
constexpr uint32_t kFactor = 31;
constexpr int kBlock = 256;
struct Factors {
  int16_t low[kBlock], high[kBlock];
  uint32_t ofBlock;
};
// Entry i stands for 31^(255 - i) modulo 2^32, the weight of byte i in its block; the last byte
// has weight 1.
constexpr Factors kFactors = [] {
  Factors factors{};
  uint32_t power = 1;
  for (int i = kBlock - 1; i >= 0; --i, power *= kFactor) {
    // The low half is signed, so the high half makes up for a negative one. 31^5 = 28629151 has
    // 55455 in its lower 16 bits, stored as -10081; the high half becomes 437 instead of 436, and
    // 437 * 65536 - 10081 is 28629151 again.
    factors.low[i] = static_cast<int16_t>(power);
    factors.high[i] = static_cast<int16_t>((power - static_cast<uint32_t>(factors.low[i])) >> 16);
  }
  factors.ofBlock = power;
  return factors;
}();

std::string Digest(const EVP_MD* kind, std::string_view bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  EVP_Digest(bytes.data(), bytes.size(), digest, &size, kind, nullptr);
  return {reinterpret_cast<char*>(digest), size};
}

std::string Hexadecimal(std::string_view bytes) {
  constexpr char kDigits[] = "0123456789abcdef";
  std::string text;
  for (unsigned char byte : bytes) {
    text += kDigits[byte >> 4];
    text += kDigits[byte & 15];
  }
  return text;
}

template<class F>
void EachFile(const fs::path& source, const fs::path& destination, const std::vector<std::string>& excluded,
              bool withSubFolders, const F& copy) {
  if (!fs::is_directory(source)) {
    throw std::runtime_error(
        Concat("Source directory does not exist or could not be found: ", source.native()));
  }
  fs::create_directories(destination);
  for (const auto& entry : fs::directory_iterator(source)) {
    const fs::path& path = entry.path();
    // Exclusion looks at files only; a folder is entered whatever its extension.
    if (entry.is_directory()) {
      if (withSubFolders) EachFile(path, destination / path.filename(), excluded, true, copy);
    } else if (std::find(excluded.begin(), excluded.end(), path.extension()) == excluded.end()) {
      copy(path, destination / path.filename());
    }
  }
}

}  // namespace

VornStream::VornStream(const fs::path& file) : std::ifstream(file, std::ios::binary) {
  char header[kHeaderSize];
  read(header, kHeaderSize);
  std::string_view found(header, static_cast<size_t>(gcount()));
  hash = ReadHeadHash(found, 4);
  // Only two bytes are compared, and whatever differs there counts as scrambled. A file shorter
  // than a header counts as plain.
  isEcode = found.size() == kHeaderSize && found.substr(0, 2) != AssetBundle::kSignature.substr(0, 2);
  // A short file leaves the fail bit set, with which seekg would not move. Only a real read error
  // is kept.
  clear(rdstate() & badbit);
  seekg(0);
}

size_t VornStream::Read(char* buffer, size_t count) {
  // Taken before the read moves it, because header bytes are known by their place in the file.
  // Reading 4 bytes at 6 puts signature bytes 6 and 7 into buffer[0] and buffer[1] and leaves the
  // other two as decoded.
  auto position = static_cast<size_t>(tellg());
  read(buffer, static_cast<std::streamsize>(count));
  auto delivered = static_cast<size_t>(gcount());
  if (!isEcode) return delivered;
  FileUtils::Decode(buffer, delivered, hash);
  for (size_t i = 0; i < delivered && position + i < kHeaderSize; ++i) {
    buffer[i] = AssetBundle::kSignature[position + i];
  }
  return delivered;
}

int32_t VornStream::ReadHeadHash(std::string_view bytes, size_t offset) {
  if (bytes.size() < offset + 4) return 0;
  uint32_t value = 0;
  // The cast keeps bytes from 128 up from being sign-extended over the earlier ones. 00 00 01 02
  // gives 258.
  for (char byte : bytes.substr(offset, 4)) value = value << 8 | static_cast<uint8_t>(byte);
  return static_cast<int32_t>(value);
}

int32_t FileUtils::GetHash(std::string_view data, int32_t start) {
  auto hash = static_cast<uint32_t>(start);
  for (; data.size() >= kBlock; data.remove_prefix(kBlock)) {
    // Can't overflow: 256 products of at most 255 * 32768 add up to 2139095040, just under 2^31. A
    // kBlock of 512 would break this.
    int32_t low = 0;
    uint16_t high = 0;                            // more of it wouldn't count
#pragma clang diagnostic ignored "-Wpass-failed"  // under the sanitizers it stays as it is
#pragma clang loop vectorize_width(16) interleave_count(2)
    for (int i = 0; i < kBlock; ++i) {
      const int16_t byte = static_cast<uint8_t>(data[i]);
      low += byte * kFactors.low[i];
      high = static_cast<uint16_t>(high + byte * kFactors.high[i]);
    }
    // Equal to 256 turns of the loop below, so the block size doesn't show in the result.
    hash = hash * kFactors.ofBlock + static_cast<uint32_t>(low) + (static_cast<uint32_t>(high) << 16);
  }
  // What is left, fewer than 256 bytes. "ab" gives 97 * 31 + 98 = 3105, and so does "b" with a
  // start of 97.
  for (char byte : data) hash = hash * kFactor + static_cast<uint8_t>(byte);
  return static_cast<int32_t>(hash);
}

void FileUtils::Decode(char* data, size_t length, int32_t key) {
  constexpr size_t kWide = 64;  // a fixed number of bytes at a time is done at once
  // Only the key's lowest byte counts; when it is 0, the bytes stay as they are.
  auto low = static_cast<char>(key);
  for (; length >= kWide; length -= kWide, data += kWide) {
    for (size_t i = 0; i < kWide; ++i) data[i] ^= low;
  }
  for (size_t i = 0; i < length; ++i) data[i] ^= low;
}

std::string FileUtils::Scramble(std::string bundle) {
  // The key is taken first, from the plain bytes, and the header is written last, or it would be
  // scrambled too. Key 0x01020304 is stored as 01 02 03 04, and 04 is the byte for the XOR.
  int32_t key = GetHash(bundle);
  EcodeData(bundle, key);
  if (bundle.size() < kHeaderSize) bundle.resize(kHeaderSize);
  bundle.replace(0, kTag.size(), kTag);
  for (int i = 0; i < 4; ++i) bundle[4 + i] = static_cast<char>(static_cast<uint32_t>(key) >> (24 - 8 * i));
  return bundle;
}

void FileUtils::CopyDir(const Path& source, const Path& destination, const std::vector<std::string>& excluded,
                        bool withSubFolders) {
  EachFile(source, destination, excluded, withSubFolders, [](const Path& from, const Path& to) {
    // The first file that is already there ends the copying; those copied before it stay.
    if (fs::exists(to))
      throw fs::filesystem_error("already there", to, std::make_error_code(std::errc::file_exists));
    if (!Files::Write(to, Scramble(Files::Read(from).value_or("")))) {
      throw fs::filesystem_error("can't write", to, std::make_error_code(std::errc::io_error));
    }
  });
}

void FileUtils::CopyDirWithNoEncode(const Path& source, const Path& destination,
                                    const std::vector<std::string>& excluded, bool withSubFolders) {
  EachFile(source, destination, excluded, withSubFolders,
           [](const Path& from, const Path& to) { fs::copy_file(from, to); });
}

int32_t FileUtils::CalcFileHashValue(const Path& file, int64_t& size) {
  // An unreadable file counts as empty here: size 0 and hash 0.
  std::string bytes = Files::Read(file).value_or("");
  size = static_cast<int64_t>(bytes.size());
  return GetHash(bytes);
}

std::string FileUtils::ComputeHash(std::string_view bytes) {
  return bytes.empty() ? "" : Hexadecimal(Digest(EVP_md5(), bytes));
}

std::string FileUtils::ComputeSha256(std::string_view bytes) {
  return Hexadecimal(Digest(EVP_sha256(), bytes));
}

std::string FileUtils::ComputeFileHash(const Path& file) {
  return ComputeHash(Files::Read(file).value_or(""));
}

bool FileUtils::CompareFileWithHash(const Path& a, const Path& b) {
  // An unreadable file equals nothing here, not even another unreadable one.
  auto first = Files::Read(a), second = Files::Read(b);
  return first && second && Digest(EVP_sha1(), *first) == Digest(EVP_sha1(), *second);
}

}  // namespace KUtils
