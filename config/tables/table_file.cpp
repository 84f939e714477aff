/*
 * Reads a table's bytes through one function pointer, which starts out as the reader of installed
 * files and which SetSource can swap.
 */
#include "config/tables/table_file.h"

#include <fstream>
#include <iterator>

#include "base/file.h"
#include "engine/content/installation.h"

namespace {

std::optional<std::string> ReadInstalled(const std::string& path) {
  if (!IsPlainRelative(path)) return std::nullopt;
  // Binary mode, since text mode may change bytes of packed rows on Windows.
  std::ifstream file(Installation::Folder() + "/content/" + path, std::ios::binary);
  if (!file) return std::nullopt;
  return std::string{std::istreambuf_iterator<char>(file), {}};
}

TableFile::Source s_source = ReadInstalled;

}  // namespace

std::optional<std::string> TableFile::Read(const std::string& path) { return s_source(path); }

void TableFile::SetSource(Source source) { s_source = source ? source : ReadInstalled; }
