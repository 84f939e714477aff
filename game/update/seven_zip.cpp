#include "game/update/seven_zip.h"

#include <archive.h>
#include <archive_entry.h>
#include <locale.h>

#include <memory>

#include "base/error.h"

namespace {
constexpr size_t kLargestFile = 1 << 28;

// As long as it lives, names in archives are UTF-8, whatever the device is set to.
class Utf8Names {
 public:
  Utf8Names() : m_utf8(newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr)), m_before(uselocale(m_utf8)) {}
  ~Utf8Names() {
    uselocale(m_before);
    if (m_utf8) freelocale(m_utf8);
  }
  Utf8Names(const Utf8Names&) = delete;
  Utf8Names& operator=(const Utf8Names&) = delete;

 private:
  locale_t m_utf8;
  locale_t m_before;
};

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

std::string ArchiveOf(const std::string& name, std::string_view bytes) {
  Utf8Names names;
  std::string packed;
  const auto add = [](archive*, void* to, const void* part, size_t size) {
    static_cast<std::string*>(to)->append(static_cast<const char*>(part), size);
    return static_cast<la_ssize_t>(size);
  };
  std::unique_ptr<archive, decltype(&archive_write_free)> writer(archive_write_new(), archive_write_free);
  std::unique_ptr<archive_entry, decltype(&archive_entry_free)> entry(archive_entry_new(), archive_entry_free);
  archive_entry_set_pathname(entry.get(), name.c_str());
  archive_entry_set_size(entry.get(), static_cast<la_int64_t>(bytes.size()));
  archive_entry_set_filetype(entry.get(), AE_IFREG);
  const bool isGood =
      archive_write_set_format_7zip(writer.get()) == ARCHIVE_OK &&
      archive_write_set_bytes_in_last_block(writer.get(), 1) == ARCHIVE_OK &&  // else it is filled up to 10 KB
      archive_write_open(writer.get(), &packed, nullptr, add, nullptr) == ARCHIVE_OK &&
      archive_write_header(writer.get(), entry.get()) == ARCHIVE_OK &&
      archive_write_data(writer.get(), bytes.data(), bytes.size()) == static_cast<la_ssize_t>(bytes.size()) &&
      archive_write_close(writer.get()) == ARCHIVE_OK;
  if (!isGood) throw GameError("can't pack " + name);
  return packed;
}
