#include "tools/pack/packer.h"

#include <filesystem>

#include "base/file.h"
#include "base/format.h"
#include "base/text.h"
#include "core/assets/asset_reader.h"
#include "core/assets/built_in_assets.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/cipher/fast_xxtea.h"
#include "engine/layout/layout_text.h"
#include "tools/pack/index_writer.h"

namespace {
bool IsInside(std::string_view path, std::string_view folder) {
  return path.starts_with(folder) && (path.size() == folder.size() || path[folder.size()] == '/');
}

bool IsScene(std::string_view path) { return path.starts_with("Assets/Scenes/"); }

// Pictures and sounds are large, and no secret.
bool IsSecret(const PackedFile& file) { return !file.Name.ends_with(".png") && !file.Name.ends_with(".ogg"); }

void CollectWants(const List<LayoutSetting>& settings, std::set<std::string>& wants) {
  for (const LayoutSetting& setting : settings) {
    if (setting.Key != "img") continue;
    wants.insert("art/" + setting.Value);
    wants.insert("art/pictures");  // layouts also name pictures by boxes and second names
  }
}

void CollectWants(const LayoutNode& node, std::set<std::string>& wants) {
  if (!node.Widget.empty()) wants.insert({node.Widget, "UI/" + node.Widget});
  CollectWants({node.Settings.begin(), node.Settings.end()}, wants);
  for (const LayoutComponent& part : node.Components) {
    CollectWants({part.Settings.begin(), part.Settings.end()}, wants);
  }
  for (const LayoutNode& child : node.Children) CollectWants(child, wants);
}
}  // namespace

bool Packer::IsIgnored(const std::string& path) const {
  return std::any_of(m_rules.m_listIgnorAsset.begin(), m_rules.m_listIgnorAsset.end(),
                     [&](const std::string& ignored) { return IsInside(path, ignored); });
}

std::string Packer::BundleOf(const std::string& path) const {
  for (const EditorAbDirPackConfigItem& rule : m_rules.m_listPack2Dir) {
    if (!IsInside(path, rule.m_assetDir)) continue;
    // Folders marked "deep" that lie further down still have bundles of their own.
    size_t end = rule.m_assetDir.size();
    for (int32_t level = 0; level < rule.m_deep; ++level) {
      size_t next = path.find('/', end + 1);
      if (next == path.npos) break;
      end = next;
    }
    return AssetBundleUtil::GetPathHash(path.substr(0, end));
  }
  return AssetBundleUtil::GetPathHash(path);
}

void Packer::AddTo(const std::string& bundleName, const std::string& file, std::string bytes,
                   const List<std::string>& paths) {
  Bundle& bundle = m_bundles[bundleName];
  for (const std::string& path : paths) {
    if (!m_owners.Add(AssetBundleUtil::GetPathHash(path), bundleName)) {
      throw GameError(Format("{0}: there is another asset with the path {1}", file, path));
    }
    if (!bundle.AssetNames.Add(std::string(LastPart(path)), true)) {
      throw GameError(Format("{0}: its bundle {1} has another asset {2}", file, bundleName, LastPart(path)));
    }
    bundle.Assets.push_back(path);
  }
  bundle.Files.push_back({file, std::move(bytes)});
}

void Packer::AddContent(const std::string& folder) {
  for (const std::string& file : FilesBelow(folder)) {
    if (IsIgnored(std::string(WithoutEnding(file)))) continue;
    std::string bytes = OpenedFile(folder + "/" + file).ReadAll();
    if (file.ends_with(".ui")) {
      AddLayout(folder + "/" + file, bytes);
    } else {
      AddFile(file, std::move(bytes));
    }
  }
}

void Packer::AddFile(const std::string& file, std::string bytes) {
  const std::string path(WithoutEnding(file));
  const bool isShader = AssetBundleUtil::IsShaderFile(file);
  if (isShader) m_shaders[std::string(LastPart(path))] = Trim(bytes);
  AddTo(isShader ? AssetBundleUtil::GetShaderBundlePath() : BundleOf(path), file, std::move(bytes), {path});
}

void Packer::AddLayouts(const std::string& folder) {
  std::set<std::string> files;
  std::error_code missing;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, missing)) {
    if (entry.path().extension() == ".ui") files.insert(entry.path().generic_string());
  }
  for (const std::string& file : files) AddLayout(file, OpenedFile(file).ReadAll());
}

void Packer::AddLayout(const std::string& file, const std::string& text) {
  List<std::string> paths;
  std::set<std::string> wants;
  std::string bundle = BundleOf(std::string(WithoutEnding(file)));
  for (const LayoutView& view : ParseLayouts(file, text)) {
    paths.push_back(AssetPath(view));
    if (!view.Base.empty()) wants.insert({view.Base, "UI/" + view.Base});
    CollectWants(view.Root, wants);
    // The client knows a scene's bundle by the scene's name.
    if (IsScene(paths.back())) bundle = AssetBundleUtil::GetPathHash(paths.back());
  }
  if (paths.Count() > 1 && std::any_of(paths.begin(), paths.end(), IsScene)) {
    throw GameError(file + ": a scene needs a file of its own");
  }
  AddTo(bundle, file, text, paths);
  m_bundles[bundle].Wants.merge(wants);
}

List<std::string> Packer::NeededBy(const std::string& name, const Bundle& bundle) const {
  std::set<std::string> needed;
  for (const std::string& path : bundle.Wants) {
    const std::string* owner = m_owners.Find(AssetBundleUtil::GetPathHash(path));
    if (owner && *owner != name) needed.insert(*owner);
  }
  return {needed.begin(), needed.end()};
}

std::string Packer::WriteBundle(const Bundle& bundle, bool encipher) const {
  std::string bytes = WriteZip(bundle.Files);
  if (encipher) {
    bool done =
        FastXXTEA::DoxxV2(BytesOf(bytes), 0, static_cast<int32_t>(bytes.size()), AssetBundleUtil::GetEncodeKey());
    if (!done) throw GameError("the setting bundle_key is empty");
  }
  return bytes;
}

List<PackedFile> Packer::Pack() const {
  List<PackedFile> files;
  IndexWriter index;
  Dict<std::string, Bundle> bundles = m_bundles;
  bundles[AssetBundleUtil::GetShaderBundlePath()];  // the client always asks for it
  for (const auto& [name, bundle] : bundles) {
    bool isSecret = std::all_of(bundle.Files.begin(), bundle.Files.end(), IsSecret);
    std::string fileName = AssetBundleUtil::GetAssetBundleFileName(name);
    files.push_back({fileName, WriteBundle(bundle, isSecret)});
    index.AddBundle(name, bundle.Assets, NeededBy(name, bundle));
    if (isSecret) index.AddEnciphered(fileName);
    auto isFrom = [&, &assets = bundle.Assets](const List<std::string>& folders) {
      return !assets.empty() && std::any_of(folders.begin(), folders.end(), [&](const std::string& folder) {
        return IsInside(assets[0], folder);
      });
    };
    if (isFrom(m_rules.m_listResourceDir)) index.AddFolder(name, bundle.Assets);
    if (isFrom(m_rules.m_listDirNeverExpire)) index.AddNeverExpiring(name);
  }
  index.SetShaders(m_shaders);
  index.SetPreloads(m_rules.m_listPreloadResourceWebGL, m_rules.m_listPreloadSceneWebGL);
  index.Write(files);
  return files;
}
