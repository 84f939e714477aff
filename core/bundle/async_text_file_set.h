// Loads a list of text files and keeps their texts: at once from the bundle file system, or in a web build from
// the web, over several frames.
#pragma once

#include <string>
#include <unordered_map>

#include "base/list.h"
#include "base/ref.h"
#include "base/routine.h"

class AsyncTextFileSet : public RefCounted {
 public:
  // `set` stays alive while the routine runs. In web builds only the files of `canIgnorFile` may be missing: any
  // other failure ends the load.
  static Routine StartLoad(Ref<AsyncTextFileSet> set, List<std::string> fileList, List<std::string> canIgnorFile);

  const std::string& error() const { return m_loadError; }
  // The text of a file; empty when it wasn't loaded.
  std::string GetFileContent(const std::string& filePath) const;

 private:
  static std::string ReadEncTextFile(const std::string& fileName);

  std::unordered_map<std::string, std::string> m_allFileData;
  std::string m_loadError;
};
