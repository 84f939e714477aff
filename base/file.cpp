#include "base/file.h"

#include <fcntl.h>
#include <signal.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <limits>
#include <vector>

#include "base/error.h"
#include "base/text.h"

bool IsPlainRelative(std::string_view name) {
  using namespace std::string_view_literals;
  if (name.empty() || name[0] == '/' || name.find_first_of("\\:\0"sv) != std::string_view::npos) return false;
  for (std::string_view piece : Split(name, '/')) {
    if (piece == "..") return false;
  }
  return true;
}

OpenedFile::OpenedFile(const std::string& path) : m_file(open(path.c_str(), O_RDONLY | O_CLOEXEC)) {
  if (m_file < 0) throw GameError(std::strerror(errno));
  struct stat facts {};
  const char* problem = nullptr;
  if (fstat(m_file, &facts) != 0) {
    problem = std::strerror(errno);
  } else if (!S_ISREG(facts.st_mode)) {
    problem = "not a file";
  } else if (facts.st_size > std::numeric_limits<int32_t>::max()) {
    problem = "the file is too large";
  }
  m_size = facts.st_size;
  if (!problem) return;
  close(m_file);
  throw GameError(problem);
}

OpenedFile::~OpenedFile() { close(m_file); }

std::string OpenedFile::ReadAll() const {
  std::string bytes(static_cast<size_t>(m_size), '\0');
  size_t filled = 0;
  while (filled < bytes.size()) {
    ssize_t count = pread(m_file, bytes.data() + filled, bytes.size() - filled, static_cast<off_t>(filled));
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) throw GameError(std::strerror(errno));
    if (count == 0) break;
    filled += static_cast<size_t>(count);
  }
  bytes.resize(filled);
  return bytes;
}

namespace {
constexpr std::string_view kHalfWritten = ".new";

// The name of the half-written file. It names this process: another client of the player may write the same file.
std::string AsideOf(const std::string& path) {
  return path + "." + std::to_string(getpid()) + std::string(kHalfWritten);
}

// Whether AsideOf has made this name, in a process that doesn't run any more.
bool IsLeftOver(std::string_view name) {
  if (!name.ends_with(kHalfWritten)) return false;
  name.remove_suffix(kHalfWritten.size());
  pid_t writer = 0;
  size_t dot = name.rfind('.');
  if (dot == name.npos || !ParseNumber(name.substr(dot + 1), writer) || writer <= 0) return false;
  return writer == getpid() || (kill(writer, 0) != 0 && errno == ESRCH);
}

// Writes through to the disk. The old file is replaced only after that, so a power cut leaves one of the two
// whole.
bool WriteThrough(const std::string& path, std::string_view bytes, Readers readers) {
  const mode_t mode = readers == Readers::Everybody ? 0666 : 0600;
  int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, mode);
  if (file < 0) return false;
  bool good = true;
  while (good && !bytes.empty()) {
    ssize_t written = write(file, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    good = written > 0;
    if (good) bytes.remove_prefix(static_cast<size_t>(written));
  }
  good = good && fsync(file) == 0;
  const int reason = errno;
  const bool isClosed = close(file) == 0;
  if (!good) errno = reason;
  return good && isClosed;
}
}  // namespace

bool ReplaceFile(const std::string& path, std::string_view bytes, Readers readers) {
  std::error_code error;
  std::filesystem::path folder = std::filesystem::path(path).parent_path();
  if (!folder.empty()) std::filesystem::create_directories(folder, error);
  if (error) {
    errno = error.value();
    return false;
  }
  const std::string aside = AsideOf(path);
  if (WriteThrough(aside, bytes, readers) && rename(aside.c_str(), path.c_str()) == 0) return true;
  const int reason = errno;
  unlink(aside.c_str());
  errno = reason;
  return false;
}

void ClearHalfWritten(const std::string& folder) {
  namespace fs = std::filesystem;
  std::error_code error;
  std::vector<fs::path> found;
  fs::recursive_directory_iterator it(folder, fs::directory_options::skip_permission_denied, error);
  for (fs::recursive_directory_iterator end; !error && it != end; it.increment(error)) {
    if (IsLeftOver(it->path().filename().native())) found.push_back(it->path());
  }
  for (const fs::path& path : found) fs::remove(path, error);
}

ScratchFolder::ScratchFolder() : m_path((std::filesystem::temp_directory_path() / "client-XXXXXX").native()) {
  if (!mkdtemp(m_path.data())) throw GameError("no folder for a while: " + std::string(std::strerror(errno)));
}

ScratchFolder::~ScratchFolder() {
  std::error_code ignored;
  std::filesystem::remove_all(m_path, ignored);
}
