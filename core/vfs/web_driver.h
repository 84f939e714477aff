// Web storage, for web builds: files are not read but loaded by the engine from an address.
#pragma once

#include <unordered_map>

#include "core/vfs/vfs_system.h"

struct WebGLAssetFileInfo {
  std::string m_assetPath;
  uint32_t m_hash = 0;  // hash of the content; part of the address, so that no cache answers with an old file
  int32_t m_contentSize = 0;
  Hash128 m_hash128;
};

// The files on the web server. Whoever starts a web build fills this in.
class WebGLAssetFileSet {
 public:
  void Add(WebGLAssetFileInfo info) { m_allFileSet[info.m_assetPath] = info; }
  const WebGLAssetFileInfo* FindFileInfo(const std::string& md5Path) const;

 private:
  std::unordered_map<std::string, WebGLAssetFileInfo> m_allFileSet;
};

class VfsWebGLFsDriver : public IVfsDriver {
 public:
  VfsWebGLFsDriver(std::string baseUrl, WebGLAssetFileSet fileSet)
      : m_baseUrl(std::move(baseUrl)), m_fileSet(std::move(fileSet)) {}

  std::unique_ptr<IVfsFileReader> OpenReader(const std::string& fileName, std::string& errInfo) override;
  bool IsFileExist(const std::string& fileName, std::string& errInfo) override;
  // `hash128` is set in instant games only.
  std::string GetWWWPath(const std::string& fileName, Hash128& hash128) override;
  std::string_view FullName() const override { return "QexGame.VfsWebGLFsDriver"; }

 private:
  std::string m_baseUrl;
  WebGLAssetFileSet m_fileSet;
};
