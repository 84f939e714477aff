/*
 * Keeps one table from the paths of views to the files that hold them, and builds template nodes
 * on demand. AddText only scans for the lines that begin a view. The first Find of a path parses
 * the whole file, builds that view and keeps the result. While building, the lookup can come back
 * to TemplateOf for other views, so a flag in each entry catches circles.
 */
#include "engine/layout/layouts.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <memory>
#include <sstream>

#include "base/dict.h"
#include "base/text.h"
#include "engine/layout/layout_builder.h"
#include "engine/scene/node.h"

namespace {
struct File {
  std::string Name;
  std::string Text;
  std::vector<LayoutView> Views;  // empty until a view of this file is first asked for
};

// All entries of one text share its File, so it is parsed once for all of them. The entry owns its
// template.
struct Entry {
  std::shared_ptr<File> Source;
  Node* Template = nullptr;
  bool Building = false;
};

Dict<std::string, Entry>& Entries() {
  static auto* entries = new Dict<std::string, Entry>;
  return *entries;
}

std::string ReadFile(const std::filesystem::path& path) {
  std::ifstream stream(path, std::ios::binary);
  std::ostringstream text;
  text << stream.rdbuf();
  return utf::FromBytes(text.str());
}

// The path of the view that a line begins: UI/MailUI for "window MailUI ...". Empty for lines that begin none.
std::string PathOfHead(std::string_view line) {
  if (line.empty() || line[0] == ' ' || line[0] == '#') return "";
  std::vector<std::string_view> words = Split(Trim(line), ' ');
  std::erase(words, "");
  // A head without a name is passed over here; ParseLayouts raises the error once the file is
  // parsed.
  if (words.size() < 2) return "";
  return (words[0] == "asset" ? "" : "UI/") + std::string(words[1]);
}

// The name as written goes first, so an asset's path wins over a window or widget of the same
// name.
Entry* FindEntry(const std::string& name) {
  Entry* entry = Entries().Find(name);
  return entry ? entry : Entries().Find("UI/" + name);
}

const Node& TemplateOf(const std::string& path, Entry& entry) {
  if (entry.Template) return *entry.Template;
  if (entry.Building) throw GameError(path + " contains itself");
  // Building reads other entries, but adds none, so this reference stays valid.
  std::shared_ptr<File> file = entry.Source;
  // If parsing throws, Views stays empty and the next request raises the same error again.
  if (file->Views.empty()) file->Views = ParseLayouts(file->Name, file->Text);
  auto view = std::find_if(file->Views.begin(), file->Views.end(),
                           [&](const LayoutView& each) { return AssetPath(each) == path; });
  // Clears the flag on exceptions too. Otherwise a view that failed once would be reported as
  // containing itself on the next try.
  struct Mark {
    explicit Mark(bool& flag) : m_flag(flag) { m_flag = true; }
    ~Mark() { m_flag = false; }
    bool& m_flag;
  } building(entry.Building);
  LayoutBuilder builder(file->Name, [](const std::string& name) -> const Node& {
    Entry* other = FindEntry(name);
    if (!other) throw GameError("no view " + name);
    // TemplateOf compares with full paths, so a short name gets its "UI/" back here.
    return TemplateOf(Entries().Contains(name) ? name : "UI/" + name, *other);
  });
  entry.Template = builder.Build(*view);
  return *entry.Template;
}
}  // namespace

void Layouts::AddFolder(const std::string& folder) {
  std::vector<std::filesystem::path> files;
  // With an error code, a folder that cannot be opened gives an empty iteration instead of an
  // exception.
  std::error_code missing;
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder, missing)) {
    if (entry.path().extension() == ".ui") files.push_back(entry.path());
  }
  // The order of a directory iteration is unspecified; sorting makes the order of adding the same
  // everywhere.
  std::sort(files.begin(), files.end());
  for (const std::filesystem::path& file : files) AddText(file.generic_string(), ReadFile(file));
}

std::vector<std::string> Layouts::AddText(std::string_view file, std::string_view text) {
  auto source = std::make_shared<File>(File{std::string(file), std::string(text), {}});
  std::vector<std::string> paths;
  int32_t line = 0;
  for (std::string_view each : Split(text, '\n')) {
    ++line;
    std::string path = PathOfHead(each);
    if (path.empty()) continue;
    Entry& entry = Entries()[path];
    // The same source means that the path occurs twice in this text. Another source with the same
    // file name is a reload, which may replace the entry.
    if (entry.Source && (entry.Source == source || entry.Source->Name != file)) {
      throw LayoutError(file, line, path + " is also in " + entry.Source->Name);
    }
    paths.push_back(path);
    // The text is the same as before: templates that callers hold stay valid.
    if (entry.Source && entry.Source->Text == text) continue;
    Destroy(entry.Template);
    // Resets the template too, so the next Find builds from the new text.
    entry = {source};
  }
  return paths;
}

const Node* Layouts::Find(std::string_view path) {
  Entry* entry = Entries().Find(path);
  return entry ? &TemplateOf(std::string(path), *entry) : nullptr;
}

std::vector<std::string> Layouts::Paths() {
  std::vector<std::string> paths;
  for (const auto& entry : Entries()) paths.push_back(entry.Key);
  return paths;
}
