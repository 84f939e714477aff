// Keeps the game's bundle file system, which the start-up says how to build.
#pragma once

#include "base/delegate.h"
#include "core/singleton/singleton.h"
#include "core/vfs/vfs_system.h"

using VfsCreateSystem = Delegate<std::unique_ptr<VfsSystem>()>;

class AssetBundleFileMgr : public BSingleton<AssetBundleFileMgr> {
 public:
  void RegCustomCreateVfs(VfsCreateSystem createHandler) { m_customCreateSystem = std::move(createHandler); }
  // True when there is a file system now.
  bool Init();
  // A new one for the caller; null when nobody said how.
  std::unique_ptr<VfsSystem> CreateVfs() { return m_customCreateSystem(); }
  VfsSystem* GetVfsSystem() const { return m_abVfs.get(); }
  void Destroy();

  bool IsAbExist(const std::string& abMd5Path, std::string& errInfo);
  bool IsFileExist(const std::string& fileName);
  void ClearFileExistCache();
  // For a file that turned out to be damaged. A download goes out of the way of the one that came with the game,
  // and the next start fetches it again. False when there is no download of that name.
  bool PutAside(const std::string& fileName);
  // The names of such files: a list in the download folder.
  static constexpr char kDamaged[] = "damaged.bytes";
  // Empty, with the reason, when it can't be read. Enciphered bundles stay as they are.
  std::string ReadNormalFile(const std::string& fileName, std::string& errInfo);
  // Up to the first zero byte.
  std::string ReadTextFile(const std::string& fileName, std::string& errInfo);

 private:
  std::unique_ptr<VfsSystem> m_abVfs;
  VfsCreateSystem m_customCreateSystem;
};
