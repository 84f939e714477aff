// The tables of the player's spells, which are called AoShu, and XianFa in the tables
// (config/rows/skill_caster.h).
#pragma once

#include <array>
#include <memory>
#include <string>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"
#include "engine/scene/vectors.h"

namespace ResDef {
struct AoShuSwitchTabStyleConfig;
struct XianFaBaseConfig;
struct XianFaLevelUpConfig;
struct XianFaSlotConfig;
}  // namespace ResDef

// What a spell is good for: the tags of its card.
enum class AoShuEffectAttrType : int32_t { ShuChu = 1, KongZhi, ZengShang, ZengYi };

class AoShuCfgMgr : public Singleton<AoShuCfgMgr> {
 public:
  AoShuCfgMgr();
  ~AoShuCfgMgr();

  const RowList<ResDef::XianFaBaseConfig>& GetAllAoShuBaseConfig();
  Ptr<const ResDef::XianFaBaseConfig> GetAoShuBaseConfig(int32_t aoShuID);  // logs what is missing
  RowList<ResDef::XianFaBaseConfig> GetUnLockAoShuBaseConfigByIds(const List<uint32_t>& ids);

  // The row of a level says what the next one costs.
  const RowList<ResDef::XianFaLevelUpConfig>& GetAoShuLevelUpCfgs(int32_t aoShuID);
  Ptr<const ResDef::XianFaLevelUpConfig> GetAoShuLevelUpCfg(int32_t aoShuID, int32_t lv);
  Ptr<const ResDef::XianFaLevelUpConfig> GetNextLevelCfg(int32_t aoShuID, int32_t lv);  // none at the last one
  bool CheckAoShuIsLimitedLevel(int32_t aoShuID, int32_t lv) { return !GetNextLevelCfg(aoShuID, lv); }

  const RowList<ResDef::XianFaSlotConfig>& GetAllAoShuSlotCfgs();
  Ptr<const ResDef::AoShuSwitchTabStyleConfig> GetAoShuSwitchTabStyleConfig(
      int32_t tabID);  // logs what is missing

  // The tags. Unknown ones look like the second.
  static std::string GetAoShuEffectName(int32_t effectAttrType);
  static std::string GetAoShuEffectBgIconName(int32_t effectAttrType);
  static std::array<Color, 4> GetAoShuEffectGradientColors(int32_t effectAttrType);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline AoShuCfgMgr& AoShuTables() { return AoShuCfgMgr::Instance(); }
