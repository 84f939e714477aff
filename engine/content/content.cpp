#include "engine/content/content.h"

#include <filesystem>

#include "base/console.h"
#include "base/error.h"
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
  std::string path = Path(inside);
  std::error_code error;
  if (std::filesystem::status(path, error).type() == std::filesystem::file_type::not_found) return std::nullopt;
  try {
    return OpenedFile(path).ReadAll();
  } catch (const GameError& reason) {
    console::Write(ConsoleKind::Warning, path + " can't be read: " + reason.what());
    return std::nullopt;
  }
}

void Content::UseSource(Source source) {
  FirstSource() = std::move(source);
  OnNewSource();
}

void Content::ReportMissing(std::string_view kind, std::string_view name) {
  std::string line = std::string(kind) + " " + std::string(name);
  if (!MissingLines().Contains(line)) MissingLines().push_back(line);
}

const List<std::string>& Content::Missing() { return MissingLines(); }
