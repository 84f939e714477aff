/*
 * Loads assets straight from the content folder. The folder is walked once into a map from asset
 * path to file name; Load looks a path up there after trying the layouts, while FindShader has to
 * open files, because a shader's name stands inside its file.
 */
#include "core/assets/built_in_assets.h"

#include <filesystem>
#include <unordered_map>

#include "core/assets/asset_reader.h"
#include "engine/content/content.h"

List<std::string> FilesBelow(const std::string& folder) {
  namespace fs = std::filesystem;
  List<std::string> files;
  std::error_code error;
  // A folder that can't be opened sets the error at once, so the list comes back empty.
  for (fs::recursive_directory_iterator it(folder, error), end; !error && it != end; it.increment(error)) {
    if (it->is_regular_file(error)) files.push_back(it->path().lexically_relative(folder).generic_string());
  }
  // The order decides which file wins in FilesByPath, where emplace keeps the first: of "a/x.ogg"
  // and "a/x.png", the path "a/x" means the ".ogg".
  std::sort(files.begin(), files.end());
  return files;
}

namespace {
using Files = std::unordered_map<std::string, std::string>;

// All files by the path of their asset. Looked up once: to see a file that was added, start the game again.
const Files& FilesByPath() {
  // The map is never freed, so references to it stay valid until the program ends.
  static const Files* const files = [] {
    auto* found = new Files;
    for (const std::string& file : FilesBelow(Content::Path(""))) found->emplace(WithoutEnding(file), file);
    return found;
  }();
  return *files;
}

Ref<Asset> LoadFile(const std::string& file) {
  std::optional<std::string> bytes = Content::Read(file);
  return bytes ? ReadAsset(file, std::move(*bytes)) : nullptr;
}
}  // namespace

Ref<Asset> BuiltInAssets::Load(const std::string& path, AssetType type) {
  // A layout hides a file of the same path, even if `type` then refuses the layout.
  Ref<Asset> asset = FindTemplate(path);
  if (!asset) {
    auto file = FilesByPath().find(path);
    if (file != FilesByPath().end()) asset = LoadFile(file->second);
  }
  return asset && type(*asset) ? asset : nullptr;
}

Ref<Shader> BuiltInAssets::FindShader(const std::string& name) {
  for (const auto& [path, file] : FilesByPath()) {
    if (!file.ends_with(".shader")) continue;
    Ref<Shader> shader = AssetAs<Shader>(LoadFile(file));
    if (shader && shader->Name == name) return shader;
  }
  return nullptr;
}
