#include "features/battle/skill_offer/build_fetter.h"

#include <algorithm>

#include "battle/config/build.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/player_view.h"
#include "client/battle/core/battle_core_sys.h"
#include "config/rows/build.h"
#include "features/battle/hud/battle_hud.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/tables/build_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"

namespace {

constexpr Color kLit = "3cebff"_rgb, kDark = House::Done.Dark;

uint32_t QualityOf(uint32_t build) {
  const auto row = SkillConfigMgr::Instance().GetBuildConfig(build);
  return row ? row->ShowQuality : 0;
}

}  // namespace

void BattleBuildFetterGearDescItem::Init(const ResDef::BuildFetterGearCfg& row, bool isActive) {
  m_textDesc->SetText(Colored(isActive ? kLit : kDark, row.Desc));
}

void BattleBuildFetterBuildItem::Init(uint32_t buildId, bool isMissing) {
  m_skillItem->Init(buildId, true, false, true);
  UISpriteHelper::SetGray(m_skillItem->m_go, isMissing);
}

void BattleBuildFetterWidget::RegisterEvent() {
  using Event = IBattleLogicEvent_Event;
  AddUIEvent<&BattleBuildFetterWidget::RefreshUI>(Event::OnTriggerBuildFetter);
  // A skill that the player is learning right now counts, too.
  AddUIEvent<&BattleBuildFetterWidget::RefreshUI>(Event::OnProcessingNewBuild);
  AddUIEvent<&BattleBuildFetterWidget::RefreshUI>(Event::OnGameplayStart);
  AddUIEvent<&BattleBuildFetterWidget::RefreshExtraTips>(Event::OnInfiniteSunEffectTimeChg);
  AddUIEvent<&BattleBuildFetterWidget::RefreshExtraTips>(Event::OnInfiniteSunEffectStateChg);
}

void BattleBuildFetterWidget::OnClickShowDetailBtn() {
  if (m_goDetail->ActiveSelf()) return OnClickCloseDetailBtn();
  m_goDetail->SetActive(true);
  if (BattleHud* hud = BattleHud::Open())
    hud->OnPanelOpen(Delegate<void()>::Of<&BattleBuildFetterWidget::OnClickCloseDetailBtn>(this));
  RefreshUI();
}

void BattleBuildFetterWidget::RefreshUI() {
  const BattleCore::GPSkillTempData* state =
      OwnBattlePlayer() ? OwnBattlePlayer()->m_GPSkillTempData.get() : nullptr;
  m_buildFetterCfg = state && state->m_buildFetterCfg
                         ? BuildFetterCfgMgr::Instance().GetBuildFetterCfg(state->m_buildFetterCfg->FetterID)
                         : nullptr;
  m_goBadge->SetActive(m_buildFetterCfg != nullptr);
  if (!m_buildFetterCfg) return m_goDetail->SetActive(false);
  UISpriteHelper::SetSprite(m_imgAttr, m_buildFetterCfg->Icon);
  m_textFetterName_0->SetText(m_buildFetterCfg->Title);
  m_textFetterName_1->SetText(m_buildFetterCfg->Title);
  m_textCurGear->SetText(std::to_string(state->m_fetterInCondBuilds.Count()));
  RefreshGears(*m_buildFetterCfg, state->m_triggerFetterBuild);
  if (m_goDetail->ActiveSelf()) RefreshBuilds(*m_buildFetterCfg, *state);
  RefreshExtraTips();
}

// `reached`: the build that the last gear has brought; 0: none yet.
void BattleBuildFetterWidget::RefreshGears(const ResDef::BuildFetterCfg& set, uint32_t reached) {
  const auto& rows = BuildFetterCfgMgr::Instance().GetBuildFetterGearCfgList(set.GearID);
  int32_t lit = -1;
  std::vector<int32_t> gears;
  for (const auto& row : rows) {
    if (reached != 0 && row->BuildID == reached) lit = static_cast<int32_t>(gears.size());
    gears.push_back(row->Gear);
  }
  m_textTotalGearInfo->SetText(GearLine(gears, lit, kLit, kDark));
  ShowAll(m_gearShowItemList, rows, m_tfGearInfoContent, m_itemGearInfo,
          [&](auto& item, auto& row, int32_t gear) { item.Init(*row, gear <= lit); });
  if (lit < 0) return;
  const auto& gear = rows[static_cast<size_t>(lit)];
  if (std::exchange(m_lastTriggerBuildGear, gear->Gear) != gear->Gear) {
    m_flash.Play(m_tfEffDown, m_tfEffTop, gear->BroadcastTips);
  }
}

// Lists the rarest builds first.
void BattleBuildFetterWidget::RefreshBuilds(const ResDef::BuildFetterCfg& set,
                                            const BattleCore::GPSkillTempData& state) {
  std::vector<uint32_t> builds;
  for (const auto& row : BuildFetterCfgMgr::Instance().GetBuildFetterCondCfgList(set.BuildConLibID)) {
    builds.push_back(row->BuildID);
  }
  std::stable_sort(builds.begin(), builds.end(),
                   [](uint32_t a, uint32_t b) { return QualityOf(a) > QualityOf(b); });
  ShowAll(m_skillItemList, builds, m_tfBuildContent, m_itemBuild,
          [&](auto& item, auto& build) { item.Init(build, !state.m_fetterInCondBuilds.Contains(build)); });
}

// Some sets make everything free for a while: then the text tells how long still.
void BattleBuildFetterWidget::RefreshExtraTips() {
  constexpr uint8_t kInfiniteSun = 1;
  constexpr int32_t kWithoutEnd = 21210009, kLeft = 21210010;
  const bool isShown =
      m_buildFetterCfg && m_buildFetterCfg->BattleExtraTipsType == kInfiniteSun && OwnBattlePlayer();
  m_textExtraTips->SetActive(isShown);
  if (!isShown) return;
  const BattleCore::InfiniteSun sun = BattleCore::GetGPSkillInfiniteSunCDTime(*OwnBattlePlayer());
  const int32_t seconds = sun.left.AsInt();
  std::string text;
  if (sun.left < BattleCore::FP::Zero) {
    text = TextConfigMgr::GetText(kWithoutEnd);
  } else if (sun.isOn) {
    text = G::R(kLeft, Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
  }
  m_textExtraTips->SetText(text);
}
