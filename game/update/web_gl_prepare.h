// Web builds have no installed package: they read their settings, and small texts that they need at once, from the
// web.
#pragma once

#include <optional>

#include "base/dict.h"
#include "base/routine.h"
#include "core/bundle/async_text_file_set.h"
#include "core/singleton/singleton.h"

class WebGLPrepare : public BSingleton<WebGLPrepare> {
 public:
  // From the host app, or from the file beside the program.
  Routine StartPrepare(std::string baseUrl);
  const std::string& error() const { return m_error; }

 private:
  std::string m_error;
};

class QexWebGLFileCache : public BSingleton<QexWebGLFileCache> {
 public:
  // Those of `canSkip` may be missing.
  Routine StartLoad(List<std::string> files, List<std::string> canSkip);
  // Each text is handed out once.
  std::optional<std::string> FetchFileContent(const std::string& fileName);
  const std::string& error() const { return m_thisLoadError; }

 private:
  Dict<std::string, std::string> m_contentCache;
  std::string m_thisLoadError;
};
