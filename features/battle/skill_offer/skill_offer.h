// What a battle gives its player beside items: skills to choose from at a new level, boxes full of skills, those
// with which a chapter begins, and what a set of them is good for.
#pragma once

#include <set>

#include "ui/window/ui_sys.h"

namespace BattleCore {
struct RandomBuildNormalData;
}

class SkillOfferUIController : public IUiController {
 public:
  void RegUIMessage() override;
  void ShowRandomSkillUI(const BattleCore::RandomBuildNormalData* offer);
  void OnDropSkillBox(const BattleCore::RandomBuildNormalData* box);

 private:
  void OnBattleLeft(bool);
  void CloseOffers();

  std::set<uint32_t> m_shownBoxes;  // of this battle
};

void InGame_skill_offer();
