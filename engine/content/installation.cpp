#include "engine/content/installation.h"

#include <filesystem>

namespace {
namespace fs = std::filesystem;

std::string Find() {
  std::error_code error;
  const fs::path program = fs::path(Installation::Program()).parent_path();
  const fs::path installed = program.parent_path() / "share/merge-defence";
  if (fs::exists(installed, error)) return installed;
  for (fs::path above = program; above.has_relative_path(); above = above.parent_path()) {
    if (fs::exists(above / "content/Config/ResBin", error)) return above;
  }
  return installed;
}
}  // namespace

std::string Installation::Program() {
  constexpr std::string_view kReplaced = " (deleted)";
  std::error_code error;
  std::string program = fs::read_symlink("/proc/self/exe", error);
  if (program.ends_with(kReplaced)) program.resize(program.size() - kReplaced.size());
  return program;
}

bool Installation::IsReplaced() {
  std::error_code error;
  const std::string program = Program();
  return fs::read_symlink("/proc/self/exe", error) != program && fs::exists(program, error);
}

const std::string& Installation::Folder() {
  static const std::string folder = Find();
  return folder;
}
