/*
 * Opens an archive and hands out its files as assets by name. The constructor builds the index of
 * names: layouts in .ui files are registered at once, while other files are only listed and get
 * read again at each load. When data turns out damaged, the bundle switches once to the copy that
 * OtherCopy supplies. This can happen inside const methods, so even a plain read may replace the
 * archive.
 */
#include "core/assets/asset_bundle.h"

#include <algorithm>

#include "base/console.h"
#include "core/assets/asset_reader.h"
#include "core/vfs/zip_file.h"
#include "engine/layout/layouts.h"

namespace {
// Null when the bytes are no archive. An empty text is left out before, because the zip library can't take it.
std::unique_ptr<XMiniZipFile> OpenArchive(const std::string& name, std::string bytes) {
  if (bytes.empty()) return nullptr;
  auto archive = std::make_unique<XMiniZipFile>(name, std::move(bytes));
  return archive->IsOpen() ? std::move(archive) : nullptr;
}
}  // namespace

Ref<AssetBundle> AssetBundle::Open(const std::string& name, std::string bytes, OtherCopy other) {
  std::unique_ptr<XMiniZipFile> archive = OpenArchive(name, std::move(bytes));
  // The exchange clears `other`, so a bundle opened from the copy has no further one to fall back
  // on.
  if (!archive && other) archive = OpenArchive(name, std::exchange(other, nullptr)(name));
  return archive ? Ref<AssetBundle>(new AssetBundle(name, std::move(archive), other)) : nullptr;
}

AssetBundle::AssetBundle(const std::string& name, std::unique_ptr<XMiniZipFile> archive, OtherCopy other)
    : m_name(name), m_archive(std::move(archive)), m_other(other) {
  for (const std::string& file : m_archive->Names()) {
    if (file.ends_with(".ui")) {
      Guarded(name + "/" + file, [&] { AddLayouts(file); });
    } else {
      m_assets.emplace(WithoutEnding(LastPart(file)), Source{file, ""});
    }
  }
}

AssetBundle::~AssetBundle() = default;

void AssetBundle::AddLayouts(const std::string& file) {
  for (const std::string& path : Layouts::AddText(file, ReadFile(file).value_or(""))) {
    m_assets.emplace(LastPart(path), Source{file, path});
  }
}

Ref<Asset> AssetBundle::Load(const Source& source) const {
  // The layout was registered when the bundle was opened, so its template is looked up by path and
  // the archive isn't read.
  if (!source.Template.empty()) return FindTemplate(source.Template);
  std::optional<std::string> bytes = ReadFile(source.File);
  return bytes ? ReadAsset(source.File, std::move(*bytes)) : nullptr;
}

// Null for an unknown name, for a file that can't be read and for an asset of another kind.
Ref<Asset> AssetBundle::LoadAsset(std::string_view name, AssetType type) const {
  auto found = m_assets.find(std::string(name));
  if (found == m_assets.end()) return nullptr;
  Ref<Asset> asset = Load(found->second);
  return asset && type(*asset) ? asset : nullptr;
}

List<Ref<Asset>> AssetBundle::LoadAllAssets(AssetType type) const {
  List<Ref<Asset>> all;
  for (const auto& [name, source] : m_assets) {
    Ref<Asset> asset = Load(source);
    if (asset && type(*asset)) all.push_back(asset);
  }
  return all;
}

std::optional<std::string> AssetBundle::ReadFile(const std::string& file) const {
  std::unique_ptr<XMiniZipEntry> entry = m_archive ? m_archive->FindFileEntry(file) : nullptr;
  if (!entry) return std::nullopt;
  std::string bytes = entry->Read();
  // The end of the data is no damage: an empty file reaches it at once.
  bool good = entry->lastError() == XMiniZipEntry::kNone || entry->lastError() == XMiniZipEntry::kEndOfData;
  if (good) return bytes;
  // Reads the same file again from the other copy. This repeats at most once, because
  // TakeOtherCopy gives up m_other. A file that the archive doesn't list returns earlier, without
  // trying the copy.
  return TakeOtherCopy() ? ReadFile(file) : std::nullopt;
}

bool AssetBundle::IsWhole() const {
  return std::ranges::all_of(m_assets,
                             [this](const auto& asset) { return ReadFile(asset.second.File).has_value(); });
}

bool AssetBundle::TakeOtherCopy() const {
  if (!m_other) return false;
  // If the copy is no archive either, the present one stays in use, but m_other is gone.
  std::unique_ptr<XMiniZipFile> archive = OpenArchive(m_name, std::exchange(m_other, nullptr)(m_name));
  if (!archive) return false;
  m_archive = std::move(archive);
  return true;
}

void AssetBundle::Unload() {
  // From here on names aren't found, and ReadFile returns nothing because it checks for the null
  // archive.
  m_assets.clear();
  m_archive = nullptr;
}
