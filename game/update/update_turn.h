// Programs of one player share the folders of bundles and downloads: they prepare and update them one after the
// other.
#pragma once

class UpdateTurn {
 public:
  UpdateTurn() = default;
  ~UpdateTurn() { End(); }
  UpdateTurn(const UpdateTurn&) = delete;
  UpdateTurn& operator=(const UpdateTurn&) = delete;

  // False while it is another program's. Where the file system has no locks nobody waits.
  bool Begin();
  void End();  // so does the end of the program, however it comes

 private:
  int m_folder = -1;
};
