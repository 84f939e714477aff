// cfgdump FOLDER          checks all tables and skills of a folder and lists its files
// cfgdump FOLDER NAME     prints one of them as text
// cfgdump FOLDER -o OUT   checks them, and writes all to another folder as the game reads them
#include <cstdio>
#include <cstring>

#include "base/file.h"
#include "base/format.h"
#include "base/text.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/config/reference_check.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/display/skill_disp.h"
#include "battle/files/config_folder.h"
#include "schema/tables/table_text.h"

namespace {

using namespace BattleCore;

class Printer : public Reporter {
 public:
  void Report(ReportLevel level, const std::string& text) override {
    // Most missing tables are only warnings, because a folder needn't have every table.
    if (level < ReportLevel::Error) return;
    std::fprintf(stderr, "%s\n", text.c_str());
    HasFaults = true;
  }
  void ReportException(const std::string& place, const std::string& message) override {
    std::fprintf(stderr, "%s: %s\n", place.c_str(), message.c_str());
  }
  bool HasFaults = false;
};

// Reports whatever a skill names that doesn't exist. Battles just leave it out, but its author should know.
void CheckSkill(const ConfigSet& config, const std::string& name, int32_t id) {
  const SkillDispData& skill = config.SkillDisp.GetSkillDispData(id);
  const auto findBuff = [&](uint32_t buff) { return config.Buff.GetBuffConfig(static_cast<int32_t>(buff)); };
  ReferenceCheck check;
  check.Check(skill.m_allElemBuff, &SkillElemBuff::m_buffId, "BuffConfig", findBuff);
  check.Check(skill.m_allElemBuff, &SkillElemBuff::m_flyMonsterBuffID, "BuffConfig", findBuff);
  check.Check(skill.m_allKnockOff, &SkillElemKnockOff::m_knockOffBuffID, "BuffConfig", findBuff);
  check.Check(skill.m_allElemSummonNpc, &SkillElemSummonNpc::m_npcResID, "MonsterCfg",
              [&](uint32_t monster) { return config.Monster.GetMonsterCfg(monster); });
  const std::string missing = check.Faults();
  if (!missing.empty()) throw GameError(Format("{0}: {1}", name, missing));
}

// Reads the parts that battles read only when they need them.
void LoadTheRest(const ConfigSet& config, const std::string& name) {
  const size_t digits = name.find_last_not_of("0123456789") + 1;
  uint32_t id = 0;
  if (!ParseNumber(std::string_view(name).substr(digits), id)) return;
  if (name.starts_with("LevelWaveConfig/")) config.Level.GetLevelWaves(id);
  if (name.starts_with("SkillDisp/")) CheckSkill(config, name, static_cast<int32_t>(id));
}

void CheckDisplays(const ConfigFolder& folder) {
  const TableReader reader(folder);
  std::vector<SkillBaseConfg> skills;
  std::vector<SubSkillConfg> subSkills;
  reader.Read(skills);
  reader.Read(subSkills);
  const auto find = [&](uint32_t id) { return !folder.Load(Format("SkillDisp/{0}", id)).empty(); };
  ReferenceCheck check;
  check.Check(skills, &SkillBaseConfg::SkillDispID, "SkillDisp", find);
  check.Check(subSkills, &SubSkillConfg::SkillDispID, "SkillDisp", find);
  const std::string missing = check.Faults();
  if (!missing.empty()) throw GameError(missing);
}

// Raises a GameError when tables or skills are damaged, or name something that doesn't exist.
void Check(const ConfigFolder& folder) {
  Printer printer;
  const ConfigSet config(folder, &printer);
  for (const std::string& name : folder.Names()) LoadTheRest(config, name);
  CheckDisplays(folder);
  if (printer.HasFaults) throw GameError("the tables have faults");
}

void ListFiles(const ConfigFolder& folder) {
  for (const std::string& name : folder.Names()) {
    const auto* table = FileRecord(name);
    const std::string bytes = folder.Load(name);
    // The heads may differ in fields that nobody reads.
    constexpr size_t kHeadSize = 20;
    if (table && !name.ends_with("SplistInfo") &&
        PackFile(*table, name, FileText(*table, name, bytes)).substr(kHeadSize) != bytes.substr(kHeadSize)) {
      throw GameError(Format("{0} changes when it is written again", name));
    }
    std::printf("%8zu  %s\n", bytes.size(), name.c_str());
  }
}

void Print(const ConfigFolder& folder, const std::string& name) {
  const auto* table = FileRecord(name);
  const std::string bytes = folder.Load(name);
  if (!table || bytes.empty()) throw GameError(Format("there is no table {0}", name));
  std::fputs(FileText(*table, name, bytes).c_str(), stdout);
}

void Write(const ConfigFolder& folder, const std::string& target) {
  for (const std::string& name : folder.Names()) {
    const std::string path = target + "/" + name + ".bytes";
    if (!ReplaceFile(path, folder.Load(name), Readers::Everybody))
      throw GameError(Format("{0} can't be written", path));
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2 || count > 4) {
    std::fprintf(stderr, "cfgdump FOLDER [NAME | -o OUT]\n");
    return 2;
  }
  try {
    const ConfigFolder folder(arguments[1]);
    if (count != 3) Check(folder);
    if (count == 2) ListFiles(folder);
    if (count == 3) Print(folder, arguments[2]);
    if (count == 4) Write(folder, arguments[3]);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
