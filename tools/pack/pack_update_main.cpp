// pack_update BUNDLES TARGET: makes an update for download servers out of packed assets, in a folder below the
// target that is named after its version. Index files lie there as they are, all others as archives.
#include <cstdio>

#include "base/console.h"
#include "base/error.h"
#include "base/file.h"
#include "core/bundle/asset_bundle_util.h"
#include "game/update/seven_zip.h"

namespace {
std::string Read(const std::string& path) {
  try {
    return OpenedFile(path).ReadAll();
  } catch (const GameError& error) {
    throw GameError(path + ": " + error.what());
  }
}

void Write(const std::string& path, std::string_view bytes) {
  if (!ReplaceFile(path, bytes, Readers::Everybody)) throw GameError("can't write " + path);
}

List<AssetMd5FileInfo> FilesIn(const std::string& name, const std::string& index) {
  List<AssetMd5FileInfo> files;
  std::string reason;
  if (!AssetBundleUtil::ParseAssetMd5List(name, index, files, reason)) throw GameError(reason);
  return files;
}

void Pack(const std::string& bundles, const std::string& target) {
  const std::string root = Read(bundles + "/root.bytes");
  const std::string version = AssetBundleUtil::ParseRootMeta(root).m_version;
  const std::string folder = target + "/" + version + "/";
  for (const AssetMd5FileInfo& index : FilesIn("root.bytes", root)) {
    const std::string list = Read(bundles + "/" + index.m_md5FilePath);
    for (const AssetMd5FileInfo& file : FilesIn(index.m_md5FilePath, list)) {
      const std::string& name = file.m_md5FilePath;
      Write(folder + name, ArchiveOf(name, Read(bundles + "/" + name)));
    }
    Write(folder + index.m_md5FilePath, list);
  }
  Write(folder + "root.bytes", root);
  std::printf("Version %s: %s\n", version.c_str(), folder.c_str());
}
}  // namespace

int main(int count, char** arguments) {
  if (count != 3) {
    std::fputs("pack_update BUNDLES TARGET\n", stderr);
    return 1;
  }
  return Guarded("pack_update", [&] { Pack(arguments[1], arguments[2]); }) ? 0 : 1;
}
