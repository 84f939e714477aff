/*
 * Owns the turn through an exclusive flock on the download folder: the open descriptor is the sign
 * of holding it, and closing it gives the turn back.
 */
#include "game/update/update_turn.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

#include "game/update/release_util.h"

bool UpdateTurn::Begin() {
  if (m_folder >= 0) return true;
  const std::string folder = ReleaseUtil::GetDownTempDir();
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);
  m_folder = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  const bool isTaken = m_folder >= 0 && flock(m_folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
  // Without this, the descriptor would stay open and the next Begin would return true without
  // holding the lock.
  if (isTaken) End();
  return !isTaken;
}

void UpdateTurn::End() {
  if (m_folder >= 0) close(m_folder);
  m_folder = -1;
}
