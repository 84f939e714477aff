/*
 * Turns asset paths into bundle names, hands file access on to XFileUtil and VqFileUtil, splits
 * index texts into lines and deciphers bundles. Naming depends on the shared switch m_abHashMd5,
 * so it has to be set before names are made and compared. The cipher key is built from the
 * settings at its first use and then kept, so the settings must be read before the first bundle is
 * deciphered.
 */
#include "core/bundle/asset_bundle_util.h"

#include <algorithm>
#include <cerrno>

#include "base/file.h"
#include "base/text.h"
#include "core/cipher/fast_xxtea.h"
#include "core/cipher/md5.h"
#include "core/file/vq_file_util.h"
#include "core/settings/game_core_config.h"
#include "core/settings/settings.h"

std::string AssetBundleUtil::Md5Sum(std::string_view text) { return Md5Text(text); }

std::string AssetBundleUtil::GetPathHash(std::string_view path) {
  // A digest or a flattened name has no separator, so a second call gives it back unchanged, case
  // included.
  if (path.find_first_of("/\\") == std::string_view::npos) return std::string(path);
  if (m_abHashMd5) return Md5Sum(path);
  // Paths that differ only in case or in the kind of separator get the same flattened name; their
  // digests differ.
  std::string name = ToLower(std::string(path));
  std::replace_if(
      name.begin(), name.end(), [](char c) { return c == '/' || c == '\\'; }, '_');
  return name;
}

std::string AssetBundleUtil::NormalScenePath(std::string_view sceneName) {
  return "Assets/Scenes/" + std::string(sceneName) + ".zunda";
}

bool AssetBundleUtil::IsShaderFile(std::string_view strPath) {
  std::string path = ToLower(std::string(strPath));
  return path.ends_with(".shader") || path.ends_with(".cginc");
}

bool AssetBundleUtil::IsLoadResourceFromAssetBundle(std::string_view) { return GameCoreConfig::UseAssetBundle; }
bool AssetBundleUtil::IsLoadSceneFromAssetBundle(std::string_view) { return GameCoreConfig::UseAssetBundle; }
bool AssetBundleUtil::IsLoadShaderFromAssetBundle() { return GameCoreConfig::UseAssetBundle; }

bool AssetBundleUtil::IsFileExist(const std::string& path) { return XFileUtil::IsFileExist(path); }
std::string AssetBundleUtil::ReadFile(const std::string& path, std::string& errInfo) {
  return VqFileUtil::ReadFile(path, errInfo);
}
std::string AssetBundleUtil::ReadFile(const std::string& path) { return VqFileUtil::ReadFile(path); }
std::string AssetBundleUtil::ReadTextFile(const std::string& path) { return utf::FromBytes(ReadFile(path)); }
bool AssetBundleUtil::WriteToFile(const std::string& dirOut, const std::string& fileName, std::string_view data) {
  // A refused name reaches no system call, so errno is set beforehand and can't show the reason of
  // some older failure.
  errno = EINVAL;
  return IsPlainRelative(fileName) && XFileUtil::WriteToFile(dirOut, fileName, data);
}
bool AssetBundleUtil::CreateDir(const std::string& dir) { return XFileUtil::CreateDir(dir); }
void AssetBundleUtil::DeleteFile(const std::string& path) { XFileUtil::DeleteFile(path); }

List<std::string> AssetBundleUtil::ReadTextStringList(std::string_view text) {
  constexpr std::string_view kMark = "\uFEFF";
  if (text.starts_with(kMark)) text.remove_prefix(kMark.size());
  List<std::string> lines;
  while (!text.empty()) {
    // Without a line end the search gives npos, and min turns that into the rest of the text.
    size_t end = std::min(text.find_first_of("\r\n"), text.size());
    if (end == 0) break;
    lines.emplace_back(text.substr(0, end));
    text.remove_prefix(end);
    // "\r\n" goes as one line end; taken singly, its "\n" would look like an empty line and end
    // the list.
    text.remove_prefix(text.starts_with("\r\n") ? 2 : std::min<size_t>(text.size(), 1));
  }
  return lines;
}

const std::vector<uint32_t>& AssetBundleUtil::GetEncodeKey() {
  static const std::vector<uint32_t> key = FastXXTEA::ToUInt32Array(Settings::Get("bundle_key"), false);
  return key;
}

std::string& AssetBundleUtil::DecodeAb(std::string& data) {
  if (!FastXXTEA::Dexx(BytesOf(data), GetEncodeKey())) throw GameError("the setting bundle_key is empty");
  return data;
}
