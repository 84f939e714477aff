/*
 * Answers questions about spells from four tables, keyed by spell, slot or tab, and gives the
 * text, icon and colours of a spell's tags. Levels are the one table with several rows to a key,
 * so the level lookups walk a spell's rows in their order. The tag methods are static and need no
 * table of this class.
 */
#include "game/tables/ao_shu_cfg_mgr.h"

#include "config/rows/skill_caster.h"
#include "config/tables/res_dictionary.h"
#include "game/text/text_config_mgr.h"

using namespace ResDef;

struct AoShuCfgMgr::Tables {
  ResDictionary<int32_t, XianFaBaseConfig> Spells{&XianFaBaseConfig::XianFaID};
  ResDictionaryList<int32_t, XianFaLevelUpConfig> Levels{&XianFaLevelUpConfig::XianFaID};
  ResDictionary<int32_t, XianFaSlotConfig> Slots{&XianFaSlotConfig::SlotID};
  ResDictionary<int32_t, AoShuSwitchTabStyleConfig> Tabs{&AoShuSwitchTabStyleConfig::TabID};
};

AoShuCfgMgr::AoShuCfgMgr() : m_tables(std::make_unique<Tables>()) {}
AoShuCfgMgr::~AoShuCfgMgr() = default;

const RowList<XianFaBaseConfig>& AoShuCfgMgr::GetAllAoShuBaseConfig() { return m_tables->Spells.RawList(); }
Ptr<const XianFaBaseConfig> AoShuCfgMgr::GetAoShuBaseConfig(int32_t aoShuID) {
  return m_tables->Spells.TryGetValue(aoShuID);
}
RowList<XianFaBaseConfig> AoShuCfgMgr::GetUnLockAoShuBaseConfigByIds(const List<uint32_t>& ids) {
  RowList<XianFaBaseConfig> rows;
  for (uint32_t id : ids) {
    // Ids without a row are left out, so the result can be shorter than the list asked for; the
    // order stays.
    if (auto row = GetAoShuBaseConfig(static_cast<int32_t>(id))) rows.push_back(row);
  }
  return rows;
}

const RowList<XianFaLevelUpConfig>& AoShuCfgMgr::GetAoShuLevelUpCfgs(int32_t aoShuID) {
  return m_tables->Levels.Rows(aoShuID);
}
Ptr<const XianFaLevelUpConfig> AoShuCfgMgr::GetAoShuLevelUpCfg(int32_t aoShuID, int32_t lv) {
  for (Ptr<const XianFaLevelUpConfig> row : GetAoShuLevelUpCfgs(aoShuID)) {
    if (row->Level == lv) return row;
  }
  return nullptr;
}
Ptr<const XianFaLevelUpConfig> AoShuCfgMgr::GetNextLevelCfg(int32_t aoShuID, int32_t lv) {
  for (Ptr<const XianFaLevelUpConfig> row : GetAoShuLevelUpCfgs(aoShuID)) {
    // The first higher row wins, so the rows must stand in rising order of level. With levels 1, 2
    // and 3, level 2 gives row 3 and level 3 gives none, which CheckAoShuIsLimitedLevel takes as
    // the end.
    if (row->Level > lv) return row;
  }
  return nullptr;
}

const RowList<XianFaSlotConfig>& AoShuCfgMgr::GetAllAoShuSlotCfgs() { return m_tables->Slots.RawList(); }
Ptr<const AoShuSwitchTabStyleConfig> AoShuCfgMgr::GetAoShuSwitchTabStyleConfig(int32_t tabID) {
  return m_tables->Tabs.TryGetValue(tabID);
}

std::string AoShuCfgMgr::GetAoShuEffectName(int32_t effectAttrType) {
  constexpr int32_t kNames = 20741002;
  bool isKnown = effectAttrType >= 1 && effectAttrType <= 4;
  // Type 4 reads text 20741006; a type outside 1 to 4 reads that of type 1, 20741003.
  return TextConfigMgr::GetText(kNames + (isKnown ? effectAttrType : 1));
}
std::string AoShuCfgMgr::GetAoShuEffectBgIconName(int32_t effectAttrType) {
  return effectAttrType == 3 || effectAttrType == 4 ? "as_tag_zengyi" : "as_tag_shengcun";
}
std::array<Color, 4> AoShuCfgMgr::GetAoShuEffectGradientColors(int32_t effectAttrType) {
  const Color white;
  // Types share colours in pairs, and only the first two of the four are tinted. An unknown type
  // gets plain white.
  switch (effectAttrType) {
    case 1:
    case 2: return {Color::Hex(0x95E5FF), Color::Hex(0xD6FFFC), white, white};
    case 3:
    case 4: return {Color::Hex(0xA1FF79), Color::Hex(0xDAFF7C), white, white};
    default: return {white, white, white, white};
  }
}
