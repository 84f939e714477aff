// A bundle in memory: an archive with files of the game. Assets are loaded from it by the last part of their
// path.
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
  // Answers the bytes of another copy of the bundle; an empty text when there is none.
  using OtherCopy = std::string (*)(const std::string& name);
  // Null when the bytes are no archive. As soon as a part of the bundle turns out to be damaged, `other` is asked,
  // once, and its copy is used from then on.
  static Ref<AssetBundle> Open(const std::string& name, std::string bytes, OtherCopy other = nullptr);
  ~AssetBundle() override;

  const std::string& Name() const { return m_name; }
  // Null when the bundle has no such asset, or one of another type.
  Ref<Asset> LoadAsset(std::string_view name, AssetType type) const;
  List<Ref<Asset>> LoadAllAssets(AssetType type) const;
  // The bytes of a packed file, such as "art/gold.png".
  std::optional<std::string> ReadFile(const std::string& file) const;
  // Whether every file in the bundle can be read. This reads all of them.
  bool IsWhole() const;
  // From now on nothing can be loaded from this bundle. Assets that were loaded before stay.
  void Unload();

 private:
  struct Source {
    std::string File;
    std::string Template;  // for layouts: the path of the view that becomes the template
  };
  AssetBundle(const std::string& name, std::unique_ptr<XMiniZipFile> archive, OtherCopy other);
  void AddLayouts(const std::string& file);
  Ref<Asset> Load(const Source& source) const;
  bool TakeOtherCopy() const;

  std::string m_name;
  // Mutable, because a read that finds damage replaces the archive, which callers don't notice.
  mutable std::unique_ptr<XMiniZipFile> m_archive;
  mutable OtherCopy m_other;
  std::unordered_map<std::string, Source> m_assets;
};
