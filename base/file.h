// Files of the local disk, read whole and replaced whole.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Whether a name that came from outside stays inside the folder it is joined to: no absolute name, no drive,
// no "..", no backslash and no zero byte. Ask before joining names from index files, archives and servers.
bool IsPlainRelative(std::string_view name);

// A file that is open for reading until this object ends. Raises with the system's reason when it can't be opened.
class OpenedFile {
 public:
  explicit OpenedFile(const std::string& path);
  ~OpenedFile();
  OpenedFile(const OpenedFile&) = delete;
  OpenedFile& operator=(const OpenedFile&) = delete;

  int64_t Size() const { return m_size; }
  // The whole file from its start. Shorter than Size when the file was cut meanwhile.
  std::string ReadAll() const;

 private:
  int m_file;
  int64_t m_size = 0;
};

// Who may read a new file. Also for `Everybody` the process's umask counts.
enum class Readers { Owner, Everybody };

// Replaces a file in one step: whatever happens meanwhile, either the old or the new content is there whole. Makes
// the folder when it is missing. False when anything failed: errno has why, and the old file is untouched.
bool ReplaceFile(const std::string& path, std::string_view bytes, Readers readers = Readers::Owner);

// Removes the half-written files that ended programs have left in the folder and below. Those of programs that
// still run stay. Call it when a program starts, before it writes itself.
void ClearHalfWritten(const std::string& folder);

// A new folder, which is deleted with all its files when this object ends.
class ScratchFolder {
 public:
  ScratchFolder();  // raises when it can't be made
  ~ScratchFolder();
  ScratchFolder(const ScratchFolder&) = delete;
  ScratchFolder& operator=(const ScratchFolder&) = delete;
  const std::string& Path() const { return m_path; }

 private:
  std::string m_path;
};
