// The player's transformations: all that there are, whether he owns them or not, who stands in which line-up, and
// what he has taken for their stars. Nothing of it reaches the battle.
//
//   CurPlayer()->BianShenData->GetBianShenInfo(type)->IsActive
#pragma once

#include <optional>
#include <string>

#include "base/dict.h"
#include "config/tables/row_list.h"

namespace ResDef {
struct BianShenBaseConfig;
struct BianShenLevelConfig;
struct BianShenSmeltConfig;
struct BianShenUpStarLvConfig;
}  // namespace ResDef
namespace net {
struct CSBianShenEntry;
struct CSBianShenSmeltAttrData;
struct CSNotifyBianShenCollectData;
struct CSNotifyBianShenData;
struct CSNotifyBianShenFightData;
}  // namespace net

struct BianShenInfo : RefCounted {
  BianShenInfo();
  ~BianShenInfo() override;
  void UpdateInfo(const ResDef::BianShenBaseConfig& row);  // as it is before the player has it
  void UpdateInfo(const net::CSBianShenEntry& entry);

  // Rows for its present state; none when there is none.
  Ptr<const ResDef::BianShenBaseConfig> GetBianShenBaseConfig() const;
  Ptr<const ResDef::BianShenLevelConfig> GetBianShenLevelConfig() const;
  Ptr<const ResDef::BianShenUpStarLvConfig> GetBianShenUpStarLvConfig() const;
  Ptr<const ResDef::BianShenSmeltConfig> GetBianShenSmeltConfig() const;
  Ptr<const ResDef::BianShenSmeltConfig> GetNextBianShenSmeltConfig() const;
  std::string BianShenName() const;
  bool IsMaxLv() const;
  bool IsMaxStarLv() const;

  // An item and how many of them.
  struct Price {
    uint32_t Item = 0;
    uint32_t Count = 0;
    bool IsThere() const;  // the player has them
  };
  Price ActiveOrLvUpItem() const;  // to wake it, then for its next level
  // The next star costs one of two, and needs a level.
  Price BreakSpecItem() const { return StarPrice(0); }
  Price BreakNormalItem() const { return StarPrice(1); }
  uint32_t BreakNeedLevel() const;

  float GetFight() const;                                  // its strength, by its attributes
  std::optional<float> GetSmeltValue(int32_t attr) const;  // what refining has added; nothing for other attributes

  uint32_t BianShenType = 1;
  uint32_t MagicType = 0;
  bool IsActive = false;  // the player owns it
  bool IsWear = false;
  uint32_t Level = 1;
  uint32_t StarLv = 0;
  uint32_t ViewStarCount = 0;  // those that are drawn
  int32_t SmeltLevel = 1;
  uint32_t Fight = 0;  // as the server counts it

 private:
  Price StarPrice(size_t index) const;
  Ref<net::CSBianShenSmeltAttrData> m_smelt;
};

struct BianShenData : RefCounted {
  using Info = Ref<BianShenInfo>;
  using Infos = List<Info>;
  static constexpr uint32_t DefaultShowPlanID = 1;

  BianShenData();
  ~BianShenData() override;

  // --- What the server tells. BianShenNetMgr hears it.
  void UpdateBianShenData(const Ref<net::CSNotifyBianShenData>& data);
  void UpdateBianShenFightData(const Ref<net::CSNotifyBianShenFightData>& data);
  void UpdateBianCollectData(const Ref<net::CSNotifyBianShenCollectData>& data);

  // --- Transformations
  Info GetBianShenInfo(uint32_t type) const;  // none for an unknown one
  Infos GetBianShenShowInfos() const;         // that the player may see
  // Those that he owns, by their number; `magicType` 0: of every element.
  Infos GetBianShenActiveInfos(uint32_t magicType = 0) const;
  // Who stands in a line-up, by place; empty for an unknown one.
  const List<uint32_t>& GetFightPlanData(uint32_t planID) const;
  const List<uint32_t>& GetDefaultFightPlanData() const { return GetFightPlanData(DefaultShowPlanID); }

  // --- Collections: their stars together, and the steps that he has taken
  uint32_t GetCollectStarLevel(uint32_t collectType) const;
  bool CheckCollectAwardReceived(uint32_t collectType, int32_t sortID) const;

  // --- Refining: whether he could, once or five times, and whether a new refine level is due
  static bool CheckBianShenCanSmelt(const BianShenInfo& info, bool isFive);
  static bool CheckBianShenCanSmeltTuPo(const BianShenInfo& info);

 private:
  Infos m_bianShenBagInfos;
  Dict<uint32_t, List<uint32_t>> m_fightPlanDataDic;
  List<std::pair<uint32_t, int32_t>> m_collected;  // by collection and step
};
