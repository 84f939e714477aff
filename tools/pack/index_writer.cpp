#include "tools/pack/index_writer.h"

#include "core/assets/asset_reader.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/cipher/crc32.h"
#include "core/cipher/fast_xxtea.h"
#include "core/json/json_text.h"

namespace {
template <class T>
Ref<VqJsonData> ArrayOf(const List<T>& values) {
  auto node = MakeRef<VqJsonData>();
  node->m_listData.emplace(values.begin(), values.end());
  return node;
}

Ref<VqJsonData> Listed(const List<Ref<VqJsonData>>& entries) {
  auto node = MakeRef<VqJsonData>();
  node->AddDictData("list", ArrayOf(entries));
  return node;
}

std::string TextOf(const Ref<VqJsonData>& node) {
  if (!node->IsArrayType() && !node->IsTableType()) node->m_dictData.emplace();
  return WriteJson(node);
}

// The digest of each file, in the form that the update check compares.
Ref<VqJsonData> Digests(const List<PackedFile>& files) {
  List<Ref<VqJsonData>> entries;
  for (const PackedFile& file : files) {
    auto entry = MakeRef<VqJsonData>();
    entry->AddDictData("path", file.Name);
    entry->AddDictData("md5", AssetBundleUtil::Md5Sum(file.Bytes));
    entry->AddDictData("size", static_cast<int64_t>(file.Bytes.size()));
    entry->AddDictData("crc", Crc32().ComputeChecksum(BytesOf(std::string_view(file.Bytes))));
    entries.push_back(entry);
  }
  return Listed(entries);
}
}  // namespace

void IndexWriter::AddBundle(const std::string& name, const Names& assetPaths, const Names& needed) {
  Names keys;
  for (const std::string& path : assetPaths) keys.push_back(AssetBundleUtil::GetPathHash(path));
  m_resources->AddDictData(name, ArrayOf(keys));
  if (!needed.empty()) m_deps->AddDictData(name, ArrayOf(needed));
  auto entry = MakeRef<VqJsonData>();
  entry->AddDictData("md5", name);
  entry->AddDictData("path", assetPaths.empty() ? name : assetPaths[0]);
  m_names.push_back(entry);
}

void IndexWriter::AddFolder(const std::string& name, const Names& assetPaths) {
  Names names;
  for (const std::string& path : assetPaths) names.emplace_back(LastPart(path));
  m_folders->AddDictData(name, ArrayOf(names));
}

void IndexWriter::SetShaders(const Dict<std::string, std::string>& shaders) {
  for (const auto& [asset, shader] : shaders) m_shaders->AddDictData(asset, shader);
}

void IndexWriter::SetPreloads(const Preloads& resources, const Preloads& scenes) {
  for (const Preloads* list : {&resources, &scenes}) {
    for (const EditorAbPreloadWebGLItem& item : *list) {
      auto entry = MakeRef<VqJsonData>();
      entry->AddDictData("asset", item.m_assetDir);
      entry->AddDictData("use_count", item.m_useCount);
      entry->AddDictData("from", static_cast<int32_t>(list == &scenes));
      m_preloads.push_back(entry);
    }
  }
}

void IndexWriter::Write(List<PackedFile>& files) const {
  files.push_back({"resources.bytes", TextOf(m_resources)});
  files.push_back({"deps.bytes", TextOf(m_deps)});
  files.push_back({"resources_dir.bytes", TextOf(m_folders)});
  files.push_back({"shader_path_info.bytes", TextOf(m_shaders)});
  files.push_back({"preload_webgl.bytes", TextOf(Listed(m_preloads))});
  files.push_back({"md5map.bytes", TextOf(Listed(m_names))});
  files.push_back({"enc_list.bytes", TextOf(ArrayOf(m_enciphered))});
  files.push_back({"cab_list.bytes", TextOf(ArrayOf(Names()))});
  // No file of the bundle file system is ever empty.
  if (!m_neverExpire.empty()) files.push_back({"never_expire.bytes", m_neverExpire});

  PackedFile all{"ab_list.bytes", TextOf(Digests(files))};
  Ref<VqJsonData> root = Digests({all});
  std::string digest = AssetBundleUtil::Md5Sum(all.Bytes);
  root->AddDictData("ver", digest.substr(0, 6));
  root->AddDictData("plat", "windows");
  files.push_back(all);
  files.push_back({"root.bytes", TextOf(root)});
  // Another digest tells the start-up that another package was installed.
  files.push_back({"asset_time.bytes", digest});
}
