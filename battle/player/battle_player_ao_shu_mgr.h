// The spells of a player, the mana that they cost, and the actor that casts them.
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
  // Casts a spell. False when the player doesn't have it, when it cools down or when it costs too much.
  bool PlayAoShuSkill(uint32_t skillId);
  // Whether the spell cools down, which may take some time and some stages.
  bool IsAoShuInCd(uint32_t skillId) const;
  // The mana that a spell costs, less what perks take off.
  int32_t GetAoShuSkillMpCost(int32_t originCost) const;
  // Casts the next of the player's spells as soon as there is mana for it, where nobody casts by hand.
  void CheckNeedPlayAuShu();

  void AddMP(int32_t add);
  int32_t GetMp() const;
  int32_t GetMaxMp() const;

  ActorRef MainAoShuEntity;
  List<BattleAoShuCDData> AoShuCDDataList;  // one entry for each spell that was used

 private:
  BattleContext& Context() const;
  void CreateMainAoShuEntity();
  bool TryPlay(const SkillBaseConfg& skill);
  void RecordAoShuSkill(uint32_t skillId);
  void PlayerSkillReturnMP();
  void RefreshNeedMP();

  BattlePlayer& m_ownPlayer;
  // For the spells that are cast by themselves.
  bool m_isAutoPlaying = false;
  int32_t m_nextPlayIdx = 0;
  int32_t m_nextPlayNeedMP = 0;  // the mana that the next spell costs; 0: it is never cast
};

}  // namespace BattleCore
