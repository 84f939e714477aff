#include "game/save/file_key_store.h"

#include <fcntl.h>
#include <openssl/rand.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <optional>

#include "base/file.h"

namespace {
// None when there is no file, an empty one when it can't be used. The system's administrator may use the player's.
std::optional<std::string> ReadKey(const std::string& path) {
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NOFOLLOW);
  if (file < 0) return errno == ENOENT ? std::nullopt : std::optional<std::string>("");
  struct stat facts;
  bool isPrivate = fstat(file, &facts) == 0 && (facts.st_uid == getuid() || getuid() == 0) &&
                   S_ISREG(facts.st_mode) && (facts.st_mode & 077) == 0;
  std::string key(IKeyStore::kKeyBytes, '\0');
  bool isWhole =
      isPrivate && read(file, key.data(), IKeyStore::kKeyBytes) == static_cast<ssize_t>(IKeyStore::kKeyBytes);
  close(file);
  return isWhole ? key : "";
}

// The new key is whole before it gets its name. When another client of this player was faster, his counts.
void MakeKey(const std::string& path) {
  uint8_t key[IKeyStore::kKeyBytes];
  if (RAND_bytes(key, IKeyStore::kKeyBytes) != 1) return;
  std::string aside = path + "." + std::to_string(getpid());
  if (!ReplaceFile(aside, {reinterpret_cast<char*>(key), IKeyStore::kKeyBytes})) return;
  link(aside.c_str(), path.c_str());
  unlink(aside.c_str());
}
}  // namespace

std::string FileKeyStore::ApplicationKey() {
  if (!m_key.empty()) return m_key;
  std::optional<std::string> key = ReadKey(m_path);
  // A new key costs the player one more login, one that can't be used would cost him every login.
  if (key && key->empty()) unlink(m_path.c_str());
  if (!key || key->empty()) {
    MakeKey(m_path);
    key = ReadKey(m_path);
  }
  return m_key = key.value_or("");
}
