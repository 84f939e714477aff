// Programs of one player share his folders: by a lock, they write there one after the other.
#pragma once

#include <string>

class FolderTurn {
 public:
  FolderTurn() = default;
  ~FolderTurn() { End(); }
  FolderTurn(const FolderTurn&) = delete;
  FolderTurn& operator=(const FolderTurn&) = delete;

  // Makes the folder when it is missing. False while it is another program's turn. Where the file system has no
  // locks nobody waits.
  bool Begin(const std::string& folder);
  void End();  // so does the end of the program, however it comes

 private:
  int m_folder = -1;
};
