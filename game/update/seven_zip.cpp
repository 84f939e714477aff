#include "game/update/seven_zip.h"

#include <archive.h>
#include <archive_entry.h>

#include <memory>

namespace {
constexpr size_t kLargestFile = 1 << 28;

std::optional<std::string> ReadEntry(archive* reader) {
  constexpr size_t kStep = 1 << 18;
  std::string bytes;
  la_ssize_t read = 0;
  do {
    size_t filled = bytes.size();
    bytes.resize(filled + kStep);
    read = archive_read_data(reader, bytes.data() + filled, kStep);
    bytes.resize(filled + (read > 0 ? static_cast<size_t>(read) : 0));
  } while (read > 0 && bytes.size() <= kLargestFile);
  return read == 0 ? std::optional(std::move(bytes)) : std::nullopt;
}
}  // namespace

std::optional<std::string> UnpackFile(const std::string& archive, const std::string& name) {
  Utf8Names names;
  std::unique_ptr<struct archive, decltype(&archive_read_free)> reader(archive_read_new(), archive_read_free);
  archive_read_support_format_7zip(reader.get());
  if (archive_read_open_memory(reader.get(), archive.data(), archive.size()) != ARCHIVE_OK) return std::nullopt;
  archive_entry* entry = nullptr;
  // A warning is about one entry only.
  for (int result = ARCHIVE_OK; result == ARCHIVE_OK || result == ARCHIVE_WARN;) {
    result = archive_read_next_header(reader.get(), &entry);
    const char* found = result == ARCHIVE_OK ? archive_entry_pathname(entry) : nullptr;
    if (found && name == found) return ReadEntry(reader.get());
  }
  return std::nullopt;
}
