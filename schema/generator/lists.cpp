#include "schema/generator/lists.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <optional>

#include "base/text.h"

namespace {
std::optional<std::string> ReadFile(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) return std::nullopt;
  return std::string(std::istreambuf_iterator<char>(file), {});
}
}  // namespace

std::vector<std::string_view> Line::Words() const {
  std::vector<std::string_view> words;
  size_t start = std::string_view::npos;
  bool quoted = false;
  for (size_t i = 0; i <= Text.size(); ++i) {
    bool blank = i == Text.size() || (Text[i] == ' ' && !quoted);
    if (!blank && start == std::string_view::npos) start = i;
    if (!blank && Text[i] == '"') quoted = !quoted;
    if (blank && start != std::string_view::npos) {
      words.push_back(Text.substr(start, i - start));
      start = std::string_view::npos;
    }
  }
  return words;
}

bool Job::Read(const std::string& path) {
  std::optional<std::string> content = ReadFile(path);
  if (!content) {
    Error(path, 0, "can't be read");
    return false;
  }
  m_lists.push_back({path, std::filesystem::path(path).stem().string(), std::move(*content), {}});
  SplitLines(m_lists.back());
  return true;
}

void Job::SplitLines(ListFile& list) {
  int number = 0;
  for (std::string_view text : Split(list.Content, '\n')) {
    ++number;
    size_t blanks = text.find_first_not_of(' ');
    if (blanks == std::string_view::npos || text[blanks] == '#') continue;
    Line line{&list.Path, number, static_cast<int>(blanks / 2), Trim(text)};
    if (blanks % 2) Error(line, "indent by two blanks for each level");
    if (text.find('\t') != std::string_view::npos) Error(line, "use blanks, not tabs");
    list.Lines.push_back(line);
  }
}

void Job::Error(const Line& line, std::string_view message) { Error(*line.File, line.Number, message); }

void Job::Error(const std::string& file, int line, std::string_view message) {
  std::fprintf(stderr, "%s:%d: error: %.*s\n", file.c_str(), line, static_cast<int>(message.size()),
               message.data());
  ++m_errors;
}

void Job::Write(const std::string& name, std::string text) { m_files[name] = std::move(text); }

bool Job::Save(const std::string& folder) const {
  if (m_errors) return false;
  for (const auto& [name, text] : m_files) {
    std::filesystem::path path = std::filesystem::path(folder) / name;
    if (ReadFile(path) == text) continue;
    std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    if (!(file << text).flush()) {
      std::fprintf(stderr, "%s: can't be written\n", path.c_str());
      return false;
    }
  }
  return true;
}
