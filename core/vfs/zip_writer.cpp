#include "core/vfs/zip_writer.h"

#include <zip.h>

#include "base/error.h"

namespace {
// An empty archive consists only of its end mark. The library doesn't write such archives.
std::string EmptyZip() { return std::string("PK\5\6", 4).append(18, '\0'); }

void Check(bool holds) {
  if (!holds) throw GameError("the archive can't be written");
}

bool IsPackedAlready(const std::string& name) { return name.ends_with(".png") || name.ends_with(".ogg"); }

void AddFile(zip_t* archive, const PackedFile& file) {
  constexpr zip_uint16_t kFirstDay = 0x21;  // 1 January 1980
  constexpr zip_uint32_t kEffort = 6;       // the library's level: 9 takes nine times as long for the same size
  zip_source_t* source = zip_source_buffer(archive, file.Bytes.data(), file.Bytes.size(), 0);
  Check(source);
  // Names are UTF-8. Where newer versions of the library are told so, they mark plain names, too: other bytes.
  zip_int64_t index = zip_file_add(archive, file.Name.c_str(), source, ZIP_FL_ENC_GUESS);
  Check(index >= 0);
  auto entry = static_cast<zip_uint64_t>(index);
  Check(zip_file_set_dostime(archive, entry, 0, kFirstDay, 0) == 0);
  zip_int32_t method = IsPackedAlready(file.Name) ? ZIP_CM_STORE : ZIP_CM_DEFLATE;
  Check(zip_set_file_compression(archive, entry, method, kEffort) == 0);
}

std::string ReadAll(zip_source_t* source) {
  zip_stat_t about;
  Check(zip_source_open(source) == 0 && zip_source_stat(source, &about) == 0);
  std::string bytes(about.size, '\0');
  Check(zip_source_read(source, bytes.data(), bytes.size()) == static_cast<zip_int64_t>(bytes.size()));
  zip_source_close(source);
  return bytes;
}
}  // namespace

std::string WriteZip(const List<PackedFile>& files) {
  if (files.empty()) return EmptyZip();
  zip_source_t* target = zip_source_buffer_create(nullptr, 0, 0, nullptr);
  Check(target);
  zip_source_keep(target);
  zip_t* archive = zip_open_from_source(target, ZIP_TRUNCATE, nullptr);
  Check(archive);
  for (const PackedFile& file : files) AddFile(archive, file);
  Check(zip_close(archive) == 0);
  std::string bytes = ReadAll(target);
  zip_source_free(target);
  return bytes;
}
