// The spells of a player, the mana that they cost, and the actor who casts them.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattleContext;
class BattlePlayer;
struct SkillBaseConfg;

class BattlePlayerAoShuMgr {
 public:
  explicit BattlePlayerAoShuMgr(BattlePlayer& ownPlayer);

  const List<BattleAoShuEntry>& GetAoShuList() const;
  // False when it isn't the player's, cools down or costs too much.
  bool PlayAoShuSkill(uint32_t skillId);
  // For a while, and for some stages.
  bool IsAoShuInCd(uint32_t skillId) const;
  // Perks take something off.
  int32_t GetAoShuSkillMpCost(int32_t originCost) const;
  // For players who don't cast themselves: the spells one after the other, each as soon as there is mana for it.
  void CheckNeedPlayAuShu();

  void AddMP(int32_t add);
  int32_t GetMp() const;
  int32_t GetMaxMp() const;

  ActorRef MainAoShuEntity;
  List<BattleAoShuCDData> AoShuCDDataList;  // of each spell that was used

 private:
  BattleContext& Context() const;
  void CreateMainAoShuEntity();
  bool TryPlay(const SkillBaseConfg& skill);
  void RecordAoShuSkill(uint32_t skillId);
  void PlayerSkillReturnMP();
  void RefreshNeedMP();

  BattlePlayer& m_ownPlayer;
  // Of the spells that come by themselves.
  bool m_isAutoPlaying = false;
  int32_t m_nextPlayIdx = 0;
  int32_t m_nextPlayNeedMP = 0;  // worked out when its turn came; 0: it never comes by itself
};

}  // namespace BattleCore
