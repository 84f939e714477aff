// generate KIND FOLDER LIST...: turns text lists into C++ files in FOLDER.
#include <cstdio>
#include <string_view>

#include "schema/generator/kinds.h"
#include "schema/generator/lists.h"

namespace {
struct Kind {
  std::string_view Name;
  void (*Generate)(Job& job);
};

constexpr Kind kKinds[] = {
    {"events", GenerateEvents},
    {"layouts", GenerateLayouts},
    {"records", GenerateRecords},
};

const Kind* FindKind(std::string_view name) {
  for (const Kind& kind : kKinds) {
    if (kind.Name == name) return &kind;
  }
  return nullptr;
}
}  // namespace

int main(int count, char** words) {
  const Kind* kind = count > 3 ? FindKind(words[1]) : nullptr;
  if (!kind) {
    std::fprintf(stderr, "usage: generate KIND FOLDER LIST...\nkinds:");
    for (const Kind& known : kKinds) std::fprintf(stderr, " %s", known.Name.data());
    std::fprintf(stderr, "\n");
    return 2;
  }
  Job job;
  bool read = true;
  for (int i = 3; i < count; ++i) read &= job.Read(words[i]);
  if (read) kind->Generate(job);
  return job.Save(words[2]) ? 0 : 1;
}
