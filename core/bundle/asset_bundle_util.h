// The toolbox of the bundle layer: names of bundle files, whole files, and the index files that tell what the
// client has on disk and what the update server offers.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "base/delegate.h"
#include "base/list.h"
#include "core/json/vq_json_data.h"

// What the index file "root.bytes" says, which is read first.
struct AssetRootMetaInfo {
  std::string m_version;
  std::string m_platform;
  bool m_isLua = false;  // the game's logic ships as scripts
};

// An entry of a list of files with their MD5 digests.
struct AssetMd5FileInfo {
  std::string m_md5FilePath;  // its path in the download folder
  std::string m_md5Content;
  int32_t m_contentSize = 0;
  bool m_compress = false;
  bool m_downLoad = false;  // whether the file lies in the download folder
  uint32_t m_crc = 0;       // checksum of the file there; 0: not checked
  std::string m_md5ExContent;
  std::string m_abHash128;
};

struct AssetBundleUtil {
  static inline bool m_abHashMd5 = true;             // bundles are named by digests, not by their flattened paths
  static inline std::string m_externAssetBundleDir;  // the download folder, ends in "/"
  static inline std::string m_fileProtocol = "file://";
  static inline bool traceAssetBundleDebug = false;
  static inline Delegate<void(const std::string&)> RecordLoadFileFunc;  // called with every path that is asked for

  static std::string Md5Sum(std::string_view text);
  // The name of the bundle for an asset's path. A path without separators is such a name already.
  static std::string GetPathHash(std::string_view path);
  static std::string GetAssetBundleFileName(std::string_view md5Path) { return std::string(md5Path) + ".ab"; }
  static std::string NormalScenePath(std::string_view sceneName);
  static bool IsShaderFile(std::string_view strPath);
  // The name of the bundle that holds all shaders.
  static std::string GetShaderBundlePath() { return "zadoz_shader"; }
  static std::string GetStartupPreloadWebGLGroupName() { return "qex_start_webgl_key"; }

  static const std::string& GetExternAssetBundleDir() { return m_externAssetBundleDir; }
  static void SetExternAssetBundleDir(std::string abDir) { m_externAssetBundleDir = std::move(abDir); }
  static void SetFileProtocol(std::string protocol) { m_fileProtocol = std::move(protocol); }
  static bool IsLoadResourceFromAssetBundle(std::string_view resPath);
  static bool IsLoadSceneFromAssetBundle(std::string_view sceneName);
  static bool IsLoadShaderFromAssetBundle();

  static bool IsFileExist(const std::string& path);
  // Reads a whole file. Empty, with the reason in `errInfo`, when it is missing, unreadable or empty.
  static std::string ReadFile(const std::string& path, std::string& errInfo);
  static std::string ReadFile(const std::string& path);
  static std::string ReadTextFile(const std::string& path);
  // False also for a name that leads out of `dirOut`: names come from the update server.
  static bool WriteToFile(const std::string& dirOut, const std::string& fileName, std::string_view data);
  static bool CreateDir(const std::string& dir);
  static void DeleteFile(const std::string& path);

  // The lines of the text, up to the first empty line.
  static List<std::string> ReadTextStringList(std::string_view text);
  // The value of a key; an empty one when the key is missing, or when its value is of another type.
  template <class T>
  static T ReadJsonKey(const VqJsonData& json, std::string_view key) {
    const JsonValue* value = json.m_dictData ? json.m_dictData->Find(key) : nullptr;
    const T* found = value ? std::get_if<T>(value) : nullptr;
    return found ? *found : T();
  }
  // Reads a JSON array; null, with the reason in `error`, when it is none. `url` only names the source there.
  static Ref<VqJsonData> ReadJsonList(std::string_view url, std::string_view content, std::string& error);
  static AssetRootMetaInfo ParseRootMeta(std::string_view content);
  // False, with the reason in `error` and an empty list, when any entry is broken.
  static bool ParseAssetMd5List(std::string_view url, std::string_view content, List<AssetMd5FileInfo>& list,
                                std::string& error);

  // The key for enciphered bundles: the deployment's setting bundle_key, as words.
  static const std::vector<uint32_t>& GetEncodeKey();
  // Deciphers a bundle in place, and returns it.
  static std::string& DecodeAb(std::string& data);
};
