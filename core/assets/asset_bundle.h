// A bundle that is in memory: an archive with files of the game, from which assets are loaded by the last part of
// their path.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

#include "base/list.h"
#include "core/assets/asset.h"

class XMiniZipFile;

class AssetBundle : public RefCounted {
 public:
  // None when the bytes are no archive.
  static Ref<AssetBundle> Open(const std::string& name, std::string bytes);
  ~AssetBundle() override;

  const std::string& Name() const { return m_name; }
  // None when there is no such asset, or one of another type.
  Ref<Asset> LoadAsset(std::string_view name, AssetType type) const;
  List<Ref<Asset>> LoadAllAssets(AssetType type) const;
  // "art/gold.png", as it was packed.
  std::optional<std::string> ReadFile(const std::string& file) const;
  // From now on nothing more comes out of it. What was loaded stays.
  void Unload();

 private:
  struct Source {
    std::string File;
    std::string Template;  // for layouts: the path of the view
  };
  AssetBundle(const std::string& name, std::unique_ptr<XMiniZipFile> archive);
  void AddLayouts(const std::string& file);
  Ref<Asset> Load(const Source& source) const;

  std::string m_name;
  std::unique_ptr<XMiniZipFile> m_archive;
  std::unordered_map<std::string, Source> m_assets;
};
