/*
 * Looks up divine beasts, their handbook entries, stars, levels, level limits, refining and
 * resonance. Tables holds a dictionary for each kind of row, some with two keys, and lists that
 * group the same rows by the first key. Single rows come from the dictionaries; the questions
 * about the highest star, level or refine level go to the grouped lists. Rows are handed out as
 * pointers to const, and a missing one as null.
 */
#include "game/tables/sheng_wu_config_mgr.h"

#include "config/rows/divine_beast.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

// The grouped lists are built from the dictionaries named in their initialisers. Members are
// initialised in the order of declaration, so Stars, Levels and Refines must each stay above the
// list that reads them.
struct ShengWuConfigMgr::Tables {
  ResDictionary<uint32_t, ShengWuBaseConfig> Beasts{&ShengWuBaseConfig::ItemID};
  ResDictionary<int32_t, ShengWuUpTuJianConfig> Handbook{&ShengWuUpTuJianConfig::ShengWuItemID};
  ResDictionary2<int32_t, int32_t, ShengWuUpStarConfig> Stars{&ShengWuUpStarConfig::ShengWuID,
                                                              &ShengWuUpStarConfig::ShengWuStar};
  ResDictionaryList<int32_t, ShengWuUpStarConfig> StarsOf{Stars, &ShengWuUpStarConfig::ShengWuID};
  ResDictionary2<int32_t, int32_t, ShengWuUpLevelConfig> Levels{&ShengWuUpLevelConfig::ShengQuality,
                                                                &ShengWuUpLevelConfig::ShengWuLevel};
  ResDictionaryList<int32_t, ShengWuUpLevelConfig> LevelsOf{Levels, &ShengWuUpLevelConfig::ShengQuality};
  ResDictionary2<uint8_t, uint8_t, ShengWuUpLevelLimitConfig> Limits{&ShengWuUpLevelLimitConfig::Quality,
                                                                     &ShengWuUpLevelLimitConfig::Star};
  ResDictionary2<uint32_t, int32_t, ShengWuRefineConfig> Refines{&ShengWuRefineConfig::RefineSchemeID,
                                                                 &ShengWuRefineConfig::RefineLevel};
  ResDictionaryList<uint32_t, ShengWuRefineConfig> RefinesOf{Refines, &ShengWuRefineConfig::RefineSchemeID};
  ResDictionary<int32_t, ShengWuResonanceConfig> Resonances{&ShengWuResonanceConfig::ResonanceLevel};
};

// The row that stands last in its list, which is the highest one just as long as the table lists
// them in rising order. Null for an empty list, where back() would be undefined.
template <class T>
static Ptr<const T> Last(const RowList<T>& rows) {
  return rows.empty() ? nullptr : rows.back();
}

ShengWuConfigMgr::ShengWuConfigMgr() : m_tables(std::make_unique<Tables>()) {}
// Defined here because unique_ptr needs the complete Tables to delete it; the header merely
// declares that type.
ShengWuConfigMgr::~ShengWuConfigMgr() = default;

Ptr<const ShengWuBaseConfig> ShengWuConfigMgr::GetBaseConfig(uint32_t id) {
  return m_tables->Beasts.TryGetValue(id);
}
// Builds a new list at each call, unlike the getters that return a reference into the tables,
// since rows are left out. The others keep the order of the table.
RowList<ShengWuBaseConfig> ShengWuConfigMgr::GetAllBaseConfig() {
  constexpr uint8_t kNever = 2;
  RowList<ShengWuBaseConfig> beasts;
  for (const auto& row : m_tables->Beasts.RawList()) {
    if (row->TuJianShow != kNever) beasts.push_back(row);
  }
  return beasts;
}
Ptr<const ShengWuUpTuJianConfig> ShengWuConfigMgr::GetShengWuTuJianConfig(int32_t id) {
  return m_tables->Handbook.TryGetValue(id);
}

Ptr<const ShengWuUpStarConfig> ShengWuConfigMgr::GetShengWuStarConfig(int32_t id, int32_t star) {
  // The trailing true keeps a missing row out of the log: callers may ask for a star past the
  // highest one and take null as the end.
  return m_tables->Stars.TryGetValue(id, star, true);
}
const RowList<ShengWuUpStarConfig>& ShengWuConfigMgr::GetStarConfigList(int32_t id) {
  return m_tables->StarsOf.Rows(id);
}
Ptr<const ShengWuUpStarConfig> ShengWuConfigMgr::GetMaxShengWuUpStarConfig(int32_t id) {
  return Last(GetStarConfigList(id));
}
Ptr<const ShengWuUpLevelConfig> ShengWuConfigMgr::GetShengWuLevelConfig(int32_t quality, int32_t level) {
  return m_tables->Levels.TryGetValue(quality, level, true);
}
Ptr<const ShengWuUpLevelConfig> ShengWuConfigMgr::GetShengWuMaxLevelConfig(int32_t quality) {
  return Last(m_tables->LevelsOf.Rows(quality));
}
Ptr<const ShengWuUpLevelLimitConfig> ShengWuConfigMgr::GetLimitConfig(uint8_t quality, uint8_t star) {
  return m_tables->Limits.TryGetValue(quality, star);
}

Ptr<const ShengWuRefineConfig> ShengWuConfigMgr::GetShengWuRefineConfig(uint32_t scheme, int32_t level) {
  return m_tables->Refines.TryGetValue(scheme, level);
}
Ptr<const ShengWuRefineConfig> ShengWuConfigMgr::GetShengWuMaxRefineLvConfig(uint32_t scheme) {
  const auto& rows = m_tables->RefinesOf.Rows(scheme);
  // Compares RefineLevel instead of taking the last row, so the order of the table doesn't matter
  // here: of levels 1, 3, 2 it finds 3, where Last would give 2. For a scheme without rows
  // max_element returns end(), which must not be dereferenced and becomes null.
  auto last = std::max_element(rows.begin(), rows.end(),
                               [](const auto& a, const auto& b) { return a->RefineLevel < b->RefineLevel; });
  return last != rows.end() ? *last : nullptr;
}
Ptr<const ShengWuResonanceConfig> ShengWuConfigMgr::GetShengWuResonanceConfig(int32_t level) {
  return m_tables->Resonances.TryGetValue(level, true);
}
