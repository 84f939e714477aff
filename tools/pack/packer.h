// Packs the game's assets into bundles, and writes the index files that tell the client what lies where. The rules
// in content/Config/AbEditorConfig say which folders become one bundle; every other file has a bundle of its own.
#pragma once

#include <set>
#include <string>

#include "base/dict.h"
#include "core/bundle/asset_bundle_rule.h"
#include "core/vfs/zip_writer.h"

class Packer {
 public:
  explicit Packer(const AssetBunldeEffectCommRule& rules) : m_rules(rules) {}

  // Adds everything below a content folder but what the rules leave out. Raises, as AddFile does, when two assets
  // have one path.
  void AddContent(const std::string& folder);
  // Adds bytes as if they lay in a content folder.
  void AddFile(const std::string& file, std::string bytes);
  // Adds all .ui files below the folder.
  void AddLayouts(const std::string& folder);
  void AddLayout(const std::string& file, const std::string& text);

  // Makes bundles and index files. Texts and layouts are enciphered with the deployment's bundle_key.
  List<PackedFile> Pack() const;

 private:
  struct Bundle {
    List<PackedFile> Files;
    List<std::string> Assets;            // the paths of the bundle's assets
    Dict<std::string, bool> AssetNames;  // the last parts of the paths
    std::set<std::string> Wants;         // paths of assets that the bundle's own show; some may not exist
  };

  std::string BundleOf(const std::string& path) const;
  bool IsIgnored(const std::string& path) const;
  void AddTo(const std::string& bundleName, const std::string& file, std::string bytes,
             const List<std::string>& paths);
  List<std::string> NeededBy(const std::string& name, const Bundle& bundle) const;
  std::string WriteBundle(const Bundle& bundle, bool encipher) const;

  const AssetBunldeEffectCommRule& m_rules;
  Dict<std::string, Bundle> m_bundles;
  Dict<std::string, std::string> m_owners;   // from asset keys to bundles
  Dict<std::string, std::string> m_shaders;  // from asset names to shader names
};
