#include "game/save/file_key_store.h"

#include <fcntl.h>
#include <openssl/rand.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

namespace {
constexpr size_t kKeyBytes = 32;

std::string ReadKey(const std::string& path) {
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NOFOLLOW);
  if (file < 0) return {};
  struct stat facts;
  bool isPrivate = fstat(file, &facts) == 0 && facts.st_uid == getuid() && (facts.st_mode & 077) == 0;
  std::string key(kKeyBytes, '\0');
  bool isWhole = isPrivate && read(file, key.data(), kKeyBytes) == static_cast<ssize_t>(kKeyBytes);
  close(file);
  return isWhole ? key : "";
}

// Only where there is none yet.
void MakeKey(const std::string& path) {
  std::error_code ignored;
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
  int file = open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
  if (file < 0) return;
  uint8_t key[kKeyBytes];
  bool isWhole = RAND_bytes(key, kKeyBytes) == 1 && write(file, key, kKeyBytes) == static_cast<ssize_t>(kKeyBytes);
  close(file);
  if (!isWhole) unlink(path.c_str());
}
}  // namespace

std::string FileKeyStore::ApplicationKey() {
  if (m_key.empty()) m_key = ReadKey(m_path);
  if (m_key.empty()) {
    MakeKey(m_path);
    m_key = ReadKey(m_path);
  }
  return m_key;
}
