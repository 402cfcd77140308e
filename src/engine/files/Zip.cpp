/*
 * Packs and unpacks zlib streams held in memory, and reads single entries out of zip archives
 * through libzip. Both ways of reading inflate in pieces of 16 KB and compare the growing result
 * with a limit, so a huge entry costs at most one piece more than the limit allows. The caller
 * gets the whole content or none of it.
 */
#include "engine/files/Zip.h"

#include <zip.h>
#include <zlib.h>

#include "engine/files/FileWorker.h"
#include "engine/values/Log.h"

std::string Deflate(std::string_view bytes) {
  // The worst case is reserved first; compress then puts the real length into `size`, and the
  // resize below cuts off the rest.
  uLongf size = compressBound(bytes.size());
  std::string out(size, '\0');
  compress(reinterpret_cast<Bytef*>(out.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
           bytes.size());
  out.resize(size);
  return out;
}

std::optional<std::string> Inflate(std::string_view bytes, size_t limit, std::string* error) {
  z_stream stream{};
  if (inflateInit(&stream) != Z_OK) return std::nullopt;
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = static_cast<uInt>(std::min<size_t>(bytes.size(), UINT32_MAX));
  std::string out;
  char chunk[16384];
  int result = Z_OK;
  // Input that stops short ends this loop too: inflate can't go on and returns Z_BUF_ERROR instead
  // of Z_OK.
  while (result == Z_OK && out.size() <= limit) {
    stream.next_out = reinterpret_cast<Bytef*>(chunk);
    stream.avail_out = sizeof chunk;
    result = inflate(&stream, Z_NO_FLUSH);
    if (result == Z_OK || result == Z_STREAM_END) out.append(chunk, sizeof chunk - stream.avail_out);
  }
  bool isWhole = result == Z_STREAM_END && out.size() <= limit;
  if (!isWhole && error) {
    *error = out.size() > limit      ? "it grows beyond its limit"
             : stream.msg            ? stream.msg
             : result == Z_BUF_ERROR ? "it ends too early"
                                     : zError(result);
  }
  inflateEnd(&stream);
  if (!isWhole) return std::nullopt;
  return out;
}

std::shared_ptr<ZipArchive> ZipArchive::Open(const std::filesystem::path& file) {
  zip_t* archive = zip_open(file.c_str(), ZIP_RDONLY, nullptr);
  return archive ? std::shared_ptr<ZipArchive>(new ZipArchive(archive)) : nullptr;
}

ZipArchive::~ZipArchive() {
  // Closes the archive without writing anything back.
  zip_discard(static_cast<zip_t*>(archive));
}

bool ZipArchive::Has(const std::string& entry) const {
  // Index 0 is a valid entry; a missing one gives -1.
  return zip_name_locate(static_cast<zip_t*>(archive), entry.c_str(), 0) >= 0;
}

std::optional<std::string> ZipArchive::Read(const std::string& entry, size_t limit,
                                            const FileTask* task) const {
  zip_file_t* file = zip_fopen(static_cast<zip_t*>(archive), entry.c_str(), 0);
  if (!file) return std::nullopt;
  std::string out;
  char chunk[16384];
  zip_int64_t read;
  while ((read = zip_fread(file, chunk, sizeof chunk)) > 0 && out.size() <= limit) {
    // Leaves `read` above zero, so what has been gathered doesn't pass as whole below.
    if (task && task->IsCancelled()) break;
    out.append(chunk, static_cast<size_t>(read));
  }
  // Copied now, because zip_fclose frees the handle that the text belongs to.
  std::string reason = zip_file_strerror(file);
  // The check of the entry's sum comes with the last read, and its failure only here.
  bool isWhole = zip_fclose(file) == 0 && read == 0 && out.size() <= limit;
  if (isWhole) return out;
  if (!task || !task->IsCancelled()) {
    Log::Error("the archive entry ", entry,
               " can't be read: ", out.size() > limit ? "it grows beyond its limit" : reason);
  }
  return std::nullopt;
}
