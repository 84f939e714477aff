// What a battle offers its player: a revival, and skills. Nothing pops up while his hands are busy.
#pragma once

#include <cstdint>
#include <vector>

#include "base/ref.h"

namespace BattleCore {
struct LearnSkillBoxParam;
struct LevelBaseConfig;
struct RandomBuildNormalData;
}  // namespace BattleCore

class BattleOffers {
 public:
  void ShowReliveUI();
  void TryRelive(int32_t reliveType);
  void OnUpdate();

  // What he has paid for is due until the battle has counted it; once more when the server, which had lost him,
  // lets the level begin anew. The window that offers it gives it then.
  enum class Paid { Revival, Skills };
  struct Purchase {
    Paid What;
    Ptr<const BattleCore::LevelBaseConfig> Level;
    int32_t Count;  // that he has had then
  };
  Purchase Next(Paid what) const;
  void OnPaid(const Purchase& bought);
  bool IsDue(Paid what) const;
  void ForgetPaid() { m_paid.clear(); }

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
  std::vector<Purchase> m_paid;
  // A revival that the battle hasn't heard of yet.
  double m_reviveAgainAt = 0;  // 0: none
  int32_t m_revivalsBefore = 0;
};
