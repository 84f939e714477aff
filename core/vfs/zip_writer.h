#pragma once

#include <string>

#include "base/list.h"

struct PackedFile {
  std::string Name;
  std::string Bytes;
};

// A zip archive of the files. The same files always give the same bytes, so that players download only what
// changed.
std::string WriteZip(const List<PackedFile>& files);
