// How the last chapter ended, as long as its result is shown, and who did the damage in it.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSFinChapterData;
struct CSNotifyFinChapter;
}  // namespace net

// The damage that somebody has done to bosses, and to others.
struct DamageShare {
  int64_t boss = 0;
  int64_t other = 0;
  int64_t Total() const { return boss + other; }
};

class BattleResultDataMgr : public BaseLogicSys<BattleResultDataMgr> {
 public:
  void UpdateFinData(const Ref<net::CSNotifyFinChapter>& result) { m_latestFinData = result; }
  bool CheckFinData() const { return static_cast<bool>(m_latestFinData); }
  const Ref<net::CSNotifyFinChapter>& GetFinData() const { return m_latestFinData; }
  void ClearFinData() { m_latestFinData = nullptr; }
  void OnRoleLogout() override { ClearFinData(); }

  // The damage of a player with his plants and pets. `backup` is a result that is shown without a battle.
  DamageShare CalcSpecPlayerDamage(uint64_t roleId, const Ref<net::CSNotifyFinChapter>& backup = {}) const;
  int64_t CalcSpecPlayerTotalDamage(uint64_t roleId, const Ref<net::CSNotifyFinChapter>& backup = {}) const;
  int64_t CalcAllPlayerTotalDamage(const Ref<net::CSNotifyFinChapter>& backup = {}) const;
  int64_t GetPlayerInsideActorDmg(uint64_t roleId) const;  // of the hero, without plants and pets
  // The plant that did the most damage; among equals the last one. The id is 0 for a player without plants.
  struct MvpPlant {
    int32_t plantId = 0;
    int64_t damage = 0;
  };
  MvpPlant GetSpecPlayerMvpPlant(uint64_t roleId) const;

 private:
  Ref<net::CSFinChapterData> FindPlayer(uint64_t roleId, const Ref<net::CSNotifyFinChapter>& backup) const;

  Ref<net::CSNotifyFinChapter> m_latestFinData;
};

// All damage in an entry of the result: that of a plant, a pet or a hero.
DamageShare DamageOf(const auto& entry) {
  constexpr int32_t kBoss = 3;  // a MonsterType
  DamageShare sum;
  for (int32_t i = 0; i < entry.DamageCnt && i < entry.DamageDataList.Max(); ++i) {
    (entry.DamageDataList[i]->Type == kBoss ? sum.boss : sum.other) += entry.DamageDataList[i]->Damage;
  }
  return sum;
}
int64_t CalcDamage(const auto& entry) { return DamageOf(entry).Total(); }
