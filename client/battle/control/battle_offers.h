// What a battle offers its player: a revival, and skills. Nothing pops up while his hands are busy.
#pragma once

#include <cstdint>
#include <vector>

#include "client/battle/talk/battle_talk.h"

namespace BattleCore {
struct LearnSkillBoxParam;
struct RandomBuildNormalData;
}  // namespace BattleCore

class BattleOffers {
 public:
  void ShowReliveUI();
  void TryRelive(int32_t reliveType);
  void OnUpdate();

  // What he has paid for is given by the window that offers it, once more when the level begins anew.
  using Paid = BattlePayments::Paid;
  BattlePayments::Purchase Next(Paid what) const;
  void OnPaid(const BattlePayments::Purchase& bought);
  bool IsDue(Paid what) const;
  void ForgetPaid();

  void OnLevelSelectRandomSkill(const BattleCore::RandomBuildNormalData& offer);
  void OnGetBoxSkill(const BattleCore::LearnSkillBoxParam& box, bool isSelf);
  // As soon as nothing is in the way any more. The battle itself tells of an offer only now and then.
  void ShowLater(uint32_t offerGid);
  bool IsAutoSelectSkill() const;
  void SetAutoSelectSkill(bool isAuto);

  bool PlayerIsCtrlMerge() const { return m_playerIsCtrlMerge; }
  void SetPlayerIsCtrlMerge(bool isDragging);
  void ForgetDrag();  // and what it has put off
  bool IsWishPoolRolling = false;

 private:
  bool IsBusy() const;
  void TellRevivalAgain();
  void ShowPutOff();

  bool m_playerIsCtrlMerge = false;
  double m_lastCtrlEndTime = 0;
  std::vector<uint32_t> m_putOff;  // offers that are shown later
  // A revival that the battle hasn't heard of yet.
  double m_reviveAgainAt = 0;  // 0: none
  int32_t m_revivalsBefore = 0;
};
