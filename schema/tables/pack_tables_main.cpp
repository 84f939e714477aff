// pack_tables FOLDER FILE...: packs the texts of the config tables into the files that the game reads.
// "content/tables/mail/TextConfig.txt" holds rows of TextConfig; texts of the same name in several folders are
// joined, in the order given. A table without any text becomes an empty one.
#include <algorithm>
#include <cstdio>
#include <map>

#include "base/codec/pb_buf.h"
#include "base/file.h"
#include "base/format.h"
#include "base/text.h"
#include "config/rows/records.h"
#include "schema/tables/table_text.h"

namespace {

using ProtoBase::RecordTable;

std::string TableName(const std::string& path) {
  const size_t start = path.rfind('/') + 1;
  return path.substr(start, path.rfind('.') - start);
}

template <class F>
void Collect(std::string& faults, F read) {
  try {
    read();
  } catch (const GameError& error) {
    faults += std::string(error.what()) + "\n";
  }
}

using Keys = std::map<std::string, TableKeys>;  // of each table

// Columns whose names end so hold numbers of rows of another table, or of one of several.
constexpr struct {
  const char *Column, *Tables;
} kNamedRows[] = {{"BootyID", "BootyConfig"},
                  {"BootyConfig.ItemID", "GoodsConfig GemBaseConfig FuWenBaseConfig EquipBootyConfig"},
                  {"RewardID", "BootyConfig"},
                  {"RewardId", "BootyConfig"},
                  {"RewardShowID", "BootyConfig"},
                  {"CostItemID", "GoodsConfig"},
                  {"NeedItemID", "GoodsConfig"},
                  {"ActiveItemID", "GoodsConfig"},
                  {"ConsumeItemID", "GoodsConfig"},
                  {"LvUpNeedItem", "GoodsConfig"},
                  {"PlantChipId", "GoodsConfig"},
                  {"ItemList", "GoodsConfig"},
                  {"GetWayID", "GetGoodsWayConfig"},
                  {"JumpID", "GetGoodsWayConfig"},
                  {"JumpWayID", "GetGoodsWayConfig"},
                  {"FormulaPlantID", "PlantConfig"},
                  {"RelationPlantID", "PlantConfig"},
                  {"NextChapterList", "ChapterConfig"},
                  {"UnlockChapterCondition", "ChapterConfig"},
                  {"UnlockSkillList", "BuildConfig"},
                  {"UnlockBuildID", "BuildConfig"},
                  {"UnlockPassiveBuildID", "BuildConfig"},
                  {"Config.BuildID", "BuildConfig"},
                  {"MonsterID", "MonsterCfg"},
                  {"ModelId", "ModelConfig"},
                  {"PlantConfig.ModelID", "ModelConfig"},
                  {"MonsterCfg.ModelID", "ModelConfig"},
                  {"MonsterTuJianConfig.ModelID", "ModelConfig"}};

void CheckNamedRows(const Keys& keys, const std::string& column, std::string_view cell) {
  for (const auto& named : kNamedRows) {
    if (!column.ends_with(named.Column)) continue;
    const auto tables = Split(named.Tables, ' ');
    for (std::string_view row : Split(cell, ' ')) {
      row = row.substr(0, row.find(','));
      const auto hasIt = [&](std::string_view table) { return keys.at(std::string(table)).Has(row); };
      if (!row.empty() && row != "0" && std::ranges::none_of(tables, hasIt))
        throw GameError(Format("{0} is not in {1}", row, named.Tables));
    }
  }
}

std::string PackTexts(const RecordTable& table, const std::vector<std::string>& files, const Keys& keys,
                      std::string& faults) {
  const auto check = [&](std::string_view column, std::string_view cell) {
    CheckNamedRows(keys, Format("{0}.{1}", table.Name, column), cell);
  };
  std::string joined = PackTable(table, table.Name, "");
  const size_t headSize = joined.size();
  uint32_t count = 0;
  for (const std::string& file : files) {
    Collect(faults, [&] {
      const std::string packed = PackTable(table, file, WithWindowColumns(OpenedFile(file).ReadAll()), check);
      uint32_t rows = 0;
      ProtoBase::PbReadBuf(reinterpret_cast<const uint8_t*>(packed.data()), static_cast<int32_t>(headSize))
          .readUInt32(rows, 12);
      count += rows;
      joined += packed.substr(headSize);
    });
  }
  ProtoBase::PbWriteBuf head(reinterpret_cast<uint8_t*>(joined.data()), static_cast<int32_t>(headSize));
  head.writeUInt32(static_cast<uint32_t>(joined.size() - headSize), 4);
  head.writeUInt32(count, 12);
  return joined;
}

// A table has the name of its rows, except the one with the texts of the game's start.
const RecordTable* RowsOf(const std::string& name) {
  return ResDef::FindRecord(name == "StartupTextConfig" ? "SkripTextConfig" : name);
}

void PackAll(const std::string& folder, const std::vector<std::string>& files) {
  std::map<std::string, std::vector<std::string>> tables = {{"StartupTextConfig", {}}};
  for (auto list : ResDef::AllRecords()) {
    for (const RecordTable* table : list) tables[table->Name];
  }
  std::string faults;
  for (const std::string& file : files) {
    auto table = tables.find(TableName(file));
    if (table != tables.end()) {
      table->second.push_back(file);
    } else {
      faults += Format("{0}:1: there is no table {1}\n", file, TableName(file));
    }
  }
  Keys keys;
  for (const auto& [name, texts] : tables) {
    TableKeys& rows = keys.emplace(name, TableKeys(RowsOf(name)->Key)).first->second;
    for (const std::string& file : texts)
      Collect(faults, [&] { rows.Add(file, WithWindowColumns(OpenedFile(file).ReadAll())); });
  }
  if (!faults.empty()) throw GameError(faults.substr(0, faults.size() - 1));
  for (const auto& [name, texts] : tables) {
    const std::string path = folder + "/" + name;
    if (!ReplaceFile(path, PackTexts(*RowsOf(name), texts, keys, faults), Readers::Everybody))
      faults += path + " can't be written\n";
  }
  if (!faults.empty()) throw GameError(faults.substr(0, faults.size() - 1));
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2) {
    std::fprintf(stderr, "pack_tables FOLDER FILE...\n");
    return 2;
  }
  try {
    PackAll(arguments[1], {arguments + 2, arguments + count});
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
