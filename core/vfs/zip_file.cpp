#include "core/vfs/zip_file.h"

#include <zip.h>

#include <algorithm>
#include <limits>

namespace {
constexpr std::string_view kPackageFolder = "assets/ab/";
constexpr size_t kStep = 1 << 20;
// Far larger than any file of the game: so a damaged or forged archive can't fill the memory.
constexpr size_t kMostBytes = 1 << 28;
}  // namespace

std::string XMiniZipEntry::Read() {
  zip_file_t* entry = zip_fopen_index(m_fileHandle, static_cast<zip_uint64_t>(m_entryId), 0);
  if (!entry) {
    m_lastErr = kNotSelected;
    return {};
  }
  // Takes no more memory than the archive says, for most files are small. But the archive may be wrong.
  zip_stat_t stat;
  const bool told = !zip_stat_index(m_fileHandle, static_cast<zip_uint64_t>(m_entryId), 0, &stat);
  const size_t promised = told && stat.valid & ZIP_STAT_SIZE ? stat.size : 0;
  std::string data;
  zip_int64_t count = 0;
  do {
    size_t filled = data.size();
    const size_t step = filled <= promised ? std::min(promised - filled + 1, kStep) : kStep;
    data.resize(filled + step);
    count = zip_fread(entry, data.data() + filled, step);
    data.resize(filled + static_cast<size_t>(std::max<zip_int64_t>(count, 0)));
  } while (count > 0 && data.size() <= kMostBytes);
  zip_fclose(entry);

  if (count < 0) {
    m_lastErr = static_cast<int32_t>(count);
  } else if (count > 0) {
    m_lastErr = kTooLarge;
  } else {
    // A last step that was read in full shows that more was expected.
    m_lastErr = data.size() % kStep == 0 ? kEndOfData : kNone;
    return data;
  }
  return {};
}

XMiniZipFile::XMiniZipFile(const std::string& zipFilePath)
    : m_zipFilePath(zipFilePath), m_zipFileHandle(zip_open(zipFilePath.c_str(), ZIP_RDONLY, nullptr)) {
  ReadNames();
}

XMiniZipFile::XMiniZipFile(std::string name, std::string data)
    : m_zipFilePath(std::move(name)), m_data(std::move(data)) {
  zip_source_t* source = zip_source_buffer_create(m_data.data(), m_data.size(), 0, nullptr);
  if (!source) return;
  m_zipFileHandle = zip_open_from_source(source, ZIP_RDONLY, nullptr);
  if (!m_zipFileHandle) zip_source_free(source);
  ReadNames();
}

XMiniZipFile::~XMiniZipFile() {
  if (m_zipFileHandle) zip_discard(m_zipFileHandle);
}

void XMiniZipFile::ReadNames() {
  if (!m_zipFileHandle) return;
  zip_int64_t count = zip_get_num_entries(m_zipFileHandle, 0);
  m_entryCount = static_cast<int32_t>(std::min<zip_int64_t>(count, std::numeric_limits<int32_t>::max()));
  for (int32_t i = 0; i < m_entryCount; ++i) {
    const char* found = zip_get_name(m_zipFileHandle, static_cast<zip_uint64_t>(i), 0);
    std::string_view name = found ? found : "";
    std::string_view inside = NormalizeFilePath(name);
    if (inside.empty()) continue;
    // When two entries have the same name, the one in the game's own folder (assets/ab/) counts.
    if (inside.size() != name.size()) {
      m_mapEntry.insert_or_assign(std::string(inside), i);
    } else {
      m_mapEntry.emplace(inside, i);
    }
  }
}

std::vector<std::string> XMiniZipFile::Names() const {
  std::vector<std::string> names;
  for (const auto& [name, id] : m_mapEntry) names.push_back(name);
  std::sort(names.begin(), names.end());
  return names;
}

std::string_view XMiniZipFile::NormalizeFilePath(std::string_view path) {
  if (path.starts_with(kPackageFolder)) path.remove_prefix(kPackageFolder.size());
  return path;
}

std::unique_ptr<XMiniZipEntry> XMiniZipFile::FindFileEntry(const std::string& fileName) const {
  auto found = m_mapEntry.find(fileName);
  return found == m_mapEntry.end() ? nullptr : GetFileEntryByIdx(found->second);
}

std::unique_ptr<XMiniZipEntry> XMiniZipFile::GetFileEntryByIdx(int32_t idx) const {
  if (idx < 0 || idx >= m_entryCount) return nullptr;
  return std::make_unique<XMiniZipEntry>(m_zipFileHandle, idx);
}
