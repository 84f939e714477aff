#pragma once

#include <string>

#include "base/list.h"

struct PackedFile {
  std::string Name;
  std::string Bytes;
};

// Packs the files into a zip archive. The same files always give the same bytes, so that players download only
// what has changed.
std::string WriteZip(const List<PackedFile>& files);
