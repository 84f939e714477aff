#include "base/folder_turn.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

bool FolderTurn::Begin(const std::string& folder) {
  if (m_folder >= 0) return true;
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);
  m_folder = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  const bool isTaken = m_folder >= 0 && flock(m_folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
  if (isTaken) End();
  return !isTaken;
}

void FolderTurn::End() {
  if (m_folder >= 0) close(m_folder);
  m_folder = -1;
}
