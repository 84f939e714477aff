// What a battle offers its player: a revival, and skills. Nothing pops up while his hands are busy.
#pragma once

#include <cstdint>

namespace BattleCore {
struct LearnSkillBoxParam;
struct RandomBuildNormalData;
}  // namespace BattleCore

class BattleOffers {
 public:
  void ShowReliveUI();
  void TryRelive(int32_t reliveType);
  void OnUpdate();

  void OnLevelSelectRandomSkill(const BattleCore::RandomBuildNormalData& offer);
  void OnGetBoxSkill(const BattleCore::LearnSkillBoxParam& box, bool isSelf);
  bool IsAutoSelectSkill() const;
  void SetAutoSelectSkill(bool isAuto);

  bool PlayerIsCtrlMerge() const { return m_playerIsCtrlMerge; }
  void SetPlayerIsCtrlMerge(bool isDragging);
  void ForgetDrag();
  bool IsWishPoolRolling = false;

 private:
  bool IsBusy() const;

  bool m_playerIsCtrlMerge = false;
  // A revival that the battle hasn't heard of yet.
  double m_reviveAgainAt = 0;  // 0: none
  int32_t m_revivalsBefore = 0;
  double m_lastCtrlEndTime = 0;
};
