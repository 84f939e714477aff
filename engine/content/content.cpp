#include "engine/content/content.h"

#include <filesystem>
#include <fstream>
#include <iterator>

namespace {
std::string& Folder() {
  static std::string folder = "content";
  return folder;
}

List<std::string>& MissingLines() {
  static List<std::string> lines;
  return lines;
}
}  // namespace

void Content::SetFolder(std::string folder) { Folder() = std::move(folder); }

std::string Content::Path(std::string_view inside) { return Folder() + "/" + std::string(inside); }

std::optional<std::string> Content::Read(std::string_view inside) {
  std::ifstream file(Path(inside), std::ios::binary);
  if (!file) return std::nullopt;
  std::string bytes{std::istreambuf_iterator<char>(file), {}};
  if (file.bad()) return std::nullopt;
  return bytes;
}

List<std::string> Content::Names(std::string_view folder, std::string_view ending) {
  List<std::string> names;
  std::error_code error;
  for (const auto& file : std::filesystem::directory_iterator(Path(folder), error)) {
    std::string name = file.path().filename().string();
    if (name.size() <= ending.size() || !name.ends_with(ending)) continue;
    name.resize(name.size() - ending.size());
    names.push_back(name);
  }
  std::sort(names.begin(), names.end());
  return names;
}

void Content::ReportMissing(std::string_view kind, std::string_view name) {
  std::string line = std::string(kind) + " " + std::string(name);
  if (!MissingLines().Contains(line)) MissingLines().push_back(line);
}

const List<std::string>& Content::Missing() { return MissingLines(); }
