#include "engine/content/content.h"

#include <fstream>
#include <iterator>

#include "base/file.h"

namespace {
std::string& Folder() {
  static std::string folder = "content";
  return folder;
}

Content::Source& FirstSource() {
  static Content::Source source;
  return source;
}

List<std::string>& MissingLines() {
  static List<std::string> lines;
  return lines;
}
}  // namespace

void Content::SetFolder(std::string folder) { Folder() = std::move(folder); }

std::string Content::Path(std::string_view inside) { return Folder() + "/" + std::string(inside); }

std::optional<std::string> Content::Read(std::string_view inside) {
  if (!IsPlainRelative(inside)) return std::nullopt;
  if (std::optional<std::string> bytes = FirstSource()(std::string(inside))) return bytes;
  std::ifstream file(Path(inside), std::ios::binary);
  if (!file) return std::nullopt;
  std::string bytes{std::istreambuf_iterator<char>(file), {}};
  if (file.bad()) return std::nullopt;
  return bytes;
}

void Content::UseSource(Source source) { FirstSource() = std::move(source); }

void Content::ReportMissing(std::string_view kind, std::string_view name) {
  std::string line = std::string(kind) + " " + std::string(name);
  if (!MissingLines().Contains(line)) MissingLines().push_back(line);
}

const List<std::string>& Content::Missing() { return MissingLines(); }
