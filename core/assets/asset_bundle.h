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
  // Gives the bytes of another copy of the bundle; empty when there is none.
  using OtherCopy = std::string (*)(const std::string& name);
  // None when the bytes are no archive. `other` is asked once, as soon as something in them turns out to be
  // damaged, and then takes their place.
  static Ref<AssetBundle> Open(const std::string& name, std::string bytes, OtherCopy other = nullptr);
  ~AssetBundle() override;

  const std::string& Name() const { return m_name; }
  // None when there is no such asset, or one of another type.
  Ref<Asset> LoadAsset(std::string_view name, AssetType type) const;
  List<Ref<Asset>> LoadAllAssets(AssetType type) const;
  // "art/gold.png", as it was packed.
  std::optional<std::string> ReadFile(const std::string& file) const;
  // Whether every file in it can be read. Reads them all.
  bool IsWhole() const;
  // From now on nothing more comes out of it. What was loaded stays.
  void Unload();

 private:
  struct Source {
    std::string File;
    std::string Template;  // for layouts: the path of the view
  };
  AssetBundle(const std::string& name, std::unique_ptr<XMiniZipFile> archive, OtherCopy other);
  void AddLayouts(const std::string& file);
  Ref<Asset> Load(const Source& source) const;
  bool TakeOtherCopy() const;

  std::string m_name;
  // A read that finds damage changes them, and nothing that callers could see.
  mutable std::unique_ptr<XMiniZipFile> m_archive;
  mutable OtherCopy m_other;
  std::unordered_map<std::string, Source> m_assets;
};
