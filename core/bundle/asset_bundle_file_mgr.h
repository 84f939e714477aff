// Keeps the file system from which the game reads its bundles. The program's start sets how it is built.
#pragma once

#include "base/delegate.h"
#include "base/list.h"
#include "core/singleton/singleton.h"
#include "core/vfs/vfs_system.h"

using VfsCreateSystem = Delegate<std::unique_ptr<VfsSystem>()>;

class AssetBundleFileMgr : public BSingleton<AssetBundleFileMgr> {
 public:
  void RegCustomCreateVfs(VfsCreateSystem createHandler) { m_customCreateSystem = std::move(createHandler); }
  // True when there is a file system afterwards.
  bool Init();
  // A new file system for the caller; null when the program's start hasn't set how to build it.
  std::unique_ptr<VfsSystem> CreateVfs() { return m_customCreateSystem(); }
  VfsSystem* GetVfsSystem() const { return m_abVfs.get(); }
  void Destroy();

  bool IsAbExist(const std::string& abMd5Path, std::string& errInfo);
  bool IsFileExist(const std::string& fileName);
  void ClearFileExistCache();
  // For a file that turns out to be damaged. A downloaded one is renamed, so that the one that came with the game
  // is used, and the next start downloads it again. False when there is no download of that name.
  bool PutAside(const std::string& fileName);
  // A file in the download folder with the names of all files there that must be downloaded again.
  static constexpr char kDamaged[] = "damaged.bytes";
  // False when the names can't be written.
  static bool NoteDamaged(const std::string& folder, const List<std::string>& fileNames);
  // The bytes of a file; empty, with the reason, when it can't be read. Bundles aren't deciphered here.
  std::string ReadNormalFile(const std::string& fileName, std::string& errInfo);
  // The text of a file up to the first zero byte.
  std::string ReadTextFile(const std::string& fileName, std::string& errInfo);

 private:
  std::unique_ptr<VfsSystem> m_abVfs;
  VfsCreateSystem m_customCreateSystem;
};
