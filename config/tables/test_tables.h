// Tables that a test brings along, in place of the build's. Only these exist until it goes out of scope;
// containers that have read a table already keep their rows. The room of the test needs TEST_DEPS tables.
//
//   TestTables tables;
//   tables.Add<ResDef::MonsterCfg>("MonsterID\tDropItemID\n101\t7\n");
#pragma once

#include "base/dict.h"
#include "config/tables/table_file.h"
#include "schema/tables/table_text.h"

class TestTables {
 public:
  TestTables() {
    s_files.Clear();
    TableFile::SetSource([](const std::string& path) -> std::optional<std::string> {
      const std::string* bytes = s_files.Find(path);
      return bytes ? std::optional(*bytes) : std::nullopt;
    });
  }
  ~TestTables() { TableFile::SetSource(nullptr); }
  TestTables(const TestTables&) = delete;

  // `name` is for files that aren't named after their rows, such as "MonsterCfg/MonsterCfg3".
  template <class T>
  void Add(std::string_view text, const std::string& name = T::kTable.Name) {
    AddBytes(name, PackTable(T::kTable, name, text));
  }
  void AddBytes(const std::string& name, std::string bytes) {
    s_files["Config/ResBin/" + name] = std::move(bytes);
  }

 private:
  static inline Dict<std::string, std::string> s_files;
};
