// Some chapters begin with skills that the player gets all at once. He sees all with which he will fight, and may
// pay for others.
#pragma once

#include "client/battle/control/game_speed.h"
#include "features/battle/hud/learned_builds.h"
#include "features/battle/skill_offer/skill_offer_ui.h"
#include "ui/currency/currency_display_block.h"
#include "ui/window/ui_window.h"

namespace BattleCore {
struct RandomBuildNormalData;
}
namespace ResDef {
struct LadderPriceConfig;
}

struct BattleChapterRandomSkillUI : Bound<BattleChapterRandomSkillUI, BattleChapterRandomSkillUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalType; }
  bool IsFixedUI() override { return true; }
  bool IsCanClear() override { return false; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void UpdateRandomSkillData(const BattleCore::RandomBuildNormalData& offer);

  void OnClickStartBtn();
  void OnClickRandomBtn();

 private:
  bool HasPaid() const;  // for other skills that the battle hasn't been asked for yet
  void OnSecond();
  void ShowSkills(std::span<const uint32_t> offered);
  void RefreshCost();

  BattlePause m_pause;
  Handle<CurrencyDisplayBlock> m_topCurrencyBar;
  BattleUIStatData m_statData;
  Handle<BattlePauseSkillActorItem> m_playerActor;
  std::vector<Handle<BattlePauseSkillActorItem>> m_plantList;
  std::vector<Handle<BattlePauseSkillItem>> m_globalSkillItem;
  int32_t m_lastTime = 0;
  uint32_t m_gid = 0, m_paidGid = 0;  // the offer that is shown; the last one that was drawn anew
  bool m_isRandMax = false, m_isAsking = false;
  Ptr<const ResDef::LadderPriceConfig> m_ladderPriceCfg;  // of the next skills
};
