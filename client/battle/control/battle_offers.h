// What a battle offers its player: a revival, and skills. Nothing pops up while he drags or has just touched
// something.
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
  void OnUpdate();  // shows what was put off

  // The window that sells a thing also gives it to the player, again if the level begins anew after the payment.
  using Paid = BattlePayments::Paid;
  BattlePayments::Purchase Next(Paid what) const;
  void OnPaid(const BattlePayments::Purchase& bought);
  bool IsDue(Paid what) const;
  void ForgetPaid() { Talk().Payments().Forget(); }

  // A player who is dead gets no offer of skills, unless his team fights on.
  bool MayLearn() const;
  void OnLevelSelectRandomSkill(const BattleCore::RandomBuildNormalData& offer);
  void OnGetBoxSkill(const BattleCore::LearnSkillBoxParam& box, bool isSelf);
  // Shows the offer as soon as nothing is in the way: the battle itself repeats an offer only now and then.
  void ShowLater(uint32_t offerGid);
  bool IsAutoSelectSkill() const;
  void SetAutoSelectSkill(bool isAuto);

  bool PlayerIsCtrlMerge() const { return m_playerIsCtrlMerge; }
  void SetPlayerIsCtrlMerge(bool isDragging);
  void ForgetDrag();  // also forgets the offers that were put off
  bool IsWishPoolRolling = false;

 private:
  bool IsBusy() const;

  bool m_playerIsCtrlMerge = false;
  double m_lastCtrlEndTime = 0;
  bool m_isRevivalPutOff = false;
  std::vector<uint32_t> m_putOff;  // offers that are shown later
};
