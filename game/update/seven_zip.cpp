#include "game/update/seven_zip.h"

#include <archive.h>
#include <archive_entry.h>

#include <memory>

std::optional<std::string> UnpackFile(const std::string& archive, const std::string& name, size_t mostBytes) {
  std::unique_ptr<struct archive, decltype(&archive_read_free)> reader(archive_read_new(), archive_read_free);
  archive_read_support_format_7zip(reader.get());
  if (archive_read_open_memory(reader.get(), archive.data(), archive.size()) != ARCHIVE_OK) return std::nullopt;
  archive_entry* entry = nullptr;
  while (archive_read_next_header(reader.get(), &entry) == ARCHIVE_OK) {
    const char* found = archive_entry_pathname(entry);
    if (!found || name != found) continue;
    std::string bytes(mostBytes + 1, '\0');
    size_t length = 0;
    la_ssize_t read = 0;
    do {
      read = archive_read_data(reader.get(), bytes.data() + length, bytes.size() - length);
      length += read > 0 ? static_cast<size_t>(read) : 0;
    } while (read > 0 && length < bytes.size());
    if (read < 0 || length > mostBytes) return std::nullopt;
    bytes.resize(length);
    return bytes;
  }
  return std::nullopt;
}
