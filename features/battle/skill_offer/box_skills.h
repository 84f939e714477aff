// A box that a monster has dropped: all of its skills are the player's once he has seen them.
#pragma once

#include "client/battle/control/game_speed.h"
#include "features/battle/skill_offer/skill_offer_ui.h"
#include "ui/item/reward_item.h"
#include "ui/plant_item/box_skill_item.h"
#include "ui/window/ui_window.h"

namespace BattleCore {
struct RandomBuildNormalData;
}

struct BattleGetBoxSkillUI : Bound<BattleGetBoxSkillUI, BattleGetBoxSkillUIView, UIWindow> {
  ModalType GetModalType() override;
  void OnCreate() override;
  void OnDestroy() override;
  void RefreshUI(const BattleCore::RandomBuildNormalData& box);

  void OnClickSkipAnimBtn();  // shows all skills at once
  void OnClickSkipBtn();      // from now on the player gets such skills without this window

 private:
  void BeginShow();
  void ShowNext();
  void ShowEnd();
  void HideSkipAnim() { m_btnSkipAnim->SetActive(false); }

  BattlePause m_pause;
  uint32_t m_gid = 0;  // of the box; 0: none
  std::vector<uint32_t> m_builds;
  size_t m_shown = 0;
  std::vector<Handle<BoxSkillItem>> m_lines;
  Handle<GameTimer> m_createSkillItemTimer, m_createOneSkillItemTimer, m_delayCloseTimer;
  bool m_isSkip = false;
};

// What the first victory in this chapter brings, beside the place that was tapped: {x, y} of the screen.
struct BattleFirstPassBoxInfoUI : Bound<BattleFirstPassBoxInfoUI, BattleFirstPassBoxInfoUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void RefreshUI(Vec3 place);

 private:
  std::vector<Handle<RewardItem>> m_rewardItems;
};
