// Read access to a zip archive, such as the installed package.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct zip;

class XMiniZipEntry {
 public:
  enum Error : int32_t { kNone = 0, kNotSelected = -1000, kEndOfData = -10000, kTooLarge = -10001 };

  XMiniZipEntry(zip* file, int32_t entryId) : m_fileHandle(file), m_entryId(entryId) {}
  // The whole file. Nothing when it is empty or damaged: then `lastError` isn't 0.
  std::string Read();
  // The result of the last read. Values that have no name above are those of the zip library.
  int32_t lastError() const { return m_lastErr; }

 private:
  zip* m_fileHandle;
  int32_t m_entryId;
  int32_t m_lastErr = kNone;
};

class XMiniZipFile {
 public:
  // An archive that can't be opened has no entries.
  explicit XMiniZipFile(const std::string& zipFilePath);
  // Reads an archive in memory, and keeps its bytes.
  XMiniZipFile(std::string name, std::string data);
  ~XMiniZipFile();
  XMiniZipFile(const XMiniZipFile&) = delete;
  XMiniZipFile& operator=(const XMiniZipFile&) = delete;

  // In the package the game's files lie under "assets/ab/". They are found by the rest of their path.
  static std::string_view NormalizeFilePath(std::string_view path);

  // Null when there is no such entry. The archive must live longer than its entries.
  std::unique_ptr<XMiniZipEntry> FindFileEntry(const std::string& fileName) const;
  std::unique_ptr<XMiniZipEntry> GetFileEntryByIdx(int32_t idx) const;
  bool IsFileExist(const std::string& fileName) const { return m_mapEntry.contains(fileName); }
  bool IsOpen() const { return m_zipFileHandle; }
  // The names of all entries, sorted.
  std::vector<std::string> Names() const;

 private:
  void ReadNames();

  std::string m_zipFilePath;
  std::string m_data;
  zip* m_zipFileHandle = nullptr;
  int32_t m_entryCount = 0;
  std::unordered_map<std::string, int32_t> m_mapEntry;
};
