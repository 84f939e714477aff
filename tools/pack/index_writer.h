// Writes the index files beside the bundles: what the client reads in AssetBundleDepend, AssetBundleEncMgr and
// when it looks for updates.
#pragma once

#include "core/bundle/asset_bundle_rule.h"
#include "core/json/vq_json_data.h"
#include "core/vfs/zip_writer.h"

class IndexWriter {
 public:
  using Names = List<std::string>;
  using Preloads = List<EditorAbPreloadWebGLItem>;

  void AddBundle(const std::string& name, const Names& assetPaths, const Names& needed);
  void AddFolder(const std::string& name, const Names& assetPaths);
  void AddNeverExpiring(const std::string& name) { m_neverExpire += name + "\n"; }
  void AddEnciphered(const std::string& fileName) { m_enciphered.push_back(fileName); }
  void SetShaders(const Dict<std::string, std::string>& shaders);
  void SetPreloads(const Preloads& resources, const Preloads& scenes);

  // Adds the index files to the bundles, and last the lists of all files with their digests.
  void Write(List<PackedFile>& files) const;

 private:
  using Node = Ref<VqJsonData>;

  Node m_resources = MakeRef<VqJsonData>();
  Node m_deps = MakeRef<VqJsonData>();
  Node m_folders = MakeRef<VqJsonData>();
  Node m_shaders = MakeRef<VqJsonData>();
  List<Node> m_preloads;
  List<Node> m_names;  // from digests to paths
  Names m_enciphered;
  std::string m_neverExpire;
};
