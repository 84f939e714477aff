// What players bring into a battle: skins, runes, gems, engravings and wishes.
#pragma once

#include "battle/config/player.h"
#include "battle/config/res_dictionary.h"

namespace BattleCore {

class ConfigSet;
class ReferenceCheck;

// Fashions and their rows by star. Rows are handed out as pointers into the two tables, so they
// must not outlive the manager.
class FashionConfigMgr {
 public:
  explicit FashionConfigMgr(const TableReader& reader) {
    m_dictFashion.Init(reader, &FashionConfig::FashionID);
    // A fashion may have a row for each star, so the key joins both numbers: fashion 3 with star 2
    // gives 0x300000002. With FashionID alone, the second star would be reported as a duplicate
    // and left out.
    m_dictUpStar.Init(reader,
                      [](const FashionUpStarConfig& row) { return Make64Key(row.FashionID, row.FashionStar); });
  }
  void Check(ReferenceCheck& check, const ConfigSet& all) const;

  const FashionConfig* GetFashionConfig(uint32_t fashionId) const { return m_dictFashion.TryGetValue(fashionId); }
  // Finds exactly this star, and gives null when the fashion has no row for it.
  const FashionUpStarConfig* GetFashionUpStarConfig(uint32_t fashionId, uint32_t fashionStar) const {
    return m_dictUpStar.TryGetValue(Make64Key(fashionId, fashionStar));
  }

 private:
  ResDictionary<uint32_t, FashionConfig> m_dictFashion;
  ResDictionary<uint64_t, FashionUpStarConfig> m_dictUpStar;
};

// The table of runes. Which of them are active is decided by the battle.
class FuWenCfgMgr {
 public:
  explicit FuWenCfgMgr(const TableReader& reader) { m_dictFuWen.Init(reader, &FuWenBaseConfig::FuWenID); }

  const FuWenBaseConfig* GetFuWenBaseCfg(uint32_t fuWenId) const { return m_dictFuWen.TryGetValue(fuWenId); }

 private:
  ResDictionary<uint32_t, FuWenBaseConfig> m_dictFuWen;
};

// Goods and gems are separate tables, both keyed by ItemID, so an item found in one may be null in
// the other.
class ItemConfigMgr {
 public:
  explicit ItemConfigMgr(const TableReader& reader) {
    m_dictGoods.Init(reader, &GoodsConfig::ItemID);
    m_dictGem.Init(reader, &GemBaseConfig::ItemID);
  }

  const GoodsConfig* GetGoodsConfig(uint32_t itemID) const { return m_dictGoods.TryGetValue(itemID); }
  const GemBaseConfig* GetGemBaseConfig(int32_t itemID) const { return m_dictGem.TryGetValue(itemID); }

 private:
  ResDictionary<uint32_t, GoodsConfig> m_dictGoods;
  // Gems are keyed by a signed id, unlike goods, to suit the parameter of GetGemBaseConfig.
  ResDictionary<int32_t, GemBaseConfig> m_dictGem;
};

// Engravings, with a list of level rows for each EngraveID. One look-up takes a single level, the
// other gathers what all levels so far have given.
class KeYinConfigMgr {
 public:
  explicit KeYinConfigMgr(const TableReader& reader) {
    m_dictEngrave.Init(reader, &ElementEngraveLevelConfig::EngraveID);
  }

  // Null when the engraving is unknown or has no row for exactly this level.
  const ElementEngraveLevelConfig* GetElementEngraveLevelCfgByEngraveID(int32_t engraveID, int32_t lv) const;
  // The rows up to this level that give a build or a box.
  RowList<ElementEngraveLevelConfig> GetElementEngraveLevelBuildBox(int32_t engraveID, int32_t lv) const;

 private:
  ResDictionaryList<int32_t, ElementEngraveLevelConfig> m_dictEngrave;
};

// Three tables of a wish library, all keyed by WishLibID. A library may have rows in one and none
// in another, since each look-up stands alone.
class WishPoolConfigMgr {
 public:
  explicit WishPoolConfigMgr(const TableReader& reader) {
    m_mergeLvWeight.Init(reader, &WishMergeLvWeightConfig::WishLibID);
    m_qualityWeight.Init(reader, &WishQualityWeightConfig::WishLibID);
    m_func.Init(reader, &WishFuncConfig::WishLibID);
  }

  // The reference is to the table's own list, or to a shared empty one when the library has no
  // rows, so callers can loop over it without a test.
  const RowList<WishMergeLvWeightConfig>& GetMergeLvWeightCfgList(int32_t libID) const {
    return m_mergeLvWeight.Get(libID);
  }
  const RowList<WishQualityWeightConfig>& GetQualityWeightCfgList(int32_t libID) const {
    return m_qualityWeight.Get(libID);
  }
  const RowList<WishFuncConfig>& GetFuncCfgList(int32_t libID) const { return m_func.Get(libID); }

 private:
  ResDictionaryList<int32_t, WishMergeLvWeightConfig> m_mergeLvWeight;
  ResDictionaryList<int32_t, WishQualityWeightConfig> m_qualityWeight;
  ResDictionaryList<int32_t, WishFuncConfig> m_func;
};

}  // namespace BattleCore
