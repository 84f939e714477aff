// Tells which bundle files are enciphered, and which are of the compressed type. The lists of both are read once,
// on first use; where a list is missing, no bundle counts as such.
#pragma once

#include <string>
#include <unordered_set>

#include "core/singleton/singleton.h"

class AssetBundleEncMgr : public BSingleton<AssetBundleEncMgr> {
 public:
  using Names = std::unordered_set<std::string>;

  AssetBundleEncMgr();
  // `abFilePath` is the name of the file, with ".ab".
  bool IsAbFileEncrypt(const std::string& abFilePath) const { return m_encAbMap.contains(abFilePath); }
  bool IsAbCompressType(const std::string& abFilePath) const { return m_cabAbMap.contains(abFilePath); }

  // False when the file is missing, or isn't a JSON array.
  static bool LoadStringMapList(const std::string& srcFilePath, Names& dictMap);

 private:
  Names m_cabAbMap;
  Names m_encAbMap;
};
