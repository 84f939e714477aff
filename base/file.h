// Files of the local disk, read whole and replaced whole.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Whether a name that came from outside stays inside the folder it is joined to: no absolute name, no drive,
// no "..", no backslash and no zero byte. Ask before joining names from index files, archives and servers.
bool IsPlainRelative(std::string_view name);

// Open for reading until it goes out of scope. Raises with the system's reason when that fails.
class OpenedFile {
 public:
  explicit OpenedFile(const std::string& path);
  ~OpenedFile();
  OpenedFile(const OpenedFile&) = delete;
  OpenedFile& operator=(const OpenedFile&) = delete;

  int64_t Size() const { return m_size; }
  // From the start. Shorter than Size when the file was cut meanwhile.
  std::string ReadAll() const;

 private:
  int m_file;
  int64_t m_size = 0;
};

// Who may read a new file. What is for everybody still keeps to the umask.
enum class Readers { Owner, Everybody };

// Puts the new content in place of the old in one step: whatever happens meanwhile, one of the two is there whole.
// Makes the folder when it is missing. False when anything failed; the old file is then untouched.
bool ReplaceFile(const std::string& path, std::string_view bytes, Readers readers = Readers::Owner);

// Removes what programs that were ended in the middle of ReplaceFile have left in the folder and below. What
// another program writes right now stays. For the start of a program, before it writes itself.
void ClearHalfWritten(const std::string& folder);

// A new folder that goes away with everything in it.
class ScratchFolder {
 public:
  ScratchFolder();  // raises when there is no room for one
  ~ScratchFolder();
  ScratchFolder(const ScratchFolder&) = delete;
  ScratchFolder& operator=(const ScratchFolder&) = delete;
  const std::string& Path() const { return m_path; }

 private:
  std::string m_path;
};
