#pragma once

#include <string>

#include "core/singleton/singleton.h"

class AssetVersionMgr : public BSingleton<AssetVersionMgr> {
 public:
  // Reads the package's own settings, once.
  bool Init();
  const std::string& error() const { return m_error; }

 private:
  std::string m_error;
  bool m_inited = false;
};
