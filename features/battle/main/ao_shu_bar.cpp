#include "features/battle/main/ao_shu_bar.h"

#include <algorithm>

#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/chapter.h"
#include "config/rows/skill_caster.h"
#include "engine/frame/clock.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "game/tables/common_effect_id.h"
#include "ui/window/ui_sys.h"

using BattleCore::BattleLevelLogicType;

void BattleAoShuWidget::BindMemberProperty() {
  constexpr float kUnits = 100;
  const auto chapter = BattleSys::Instance().DataMgr.ShownChapter();
  m_parent = chapter && chapter->AoshuBtnUIPos != 0 ? m_tfAoShuParen_Right : m_tfAoShuParent_Left;
  m_offset = chapter ? static_cast<float>(chapter->AoshuBtnOffsetY) * kUnits : 0;
}

void BattleAoShuWidget::RegisterEvent() {
  AddUIEvent<&BattleAoShuWidget::Refresh>(IBattleLogicEvent_Event::OnGameplayStart);
  AddUIEvent<&BattleAoShuWidget::Place>(ICommUI_Event::DesignSceneChange);
  AddUIEvent<&BattleAoShuWidget::OnSkillCostMP>(IBattleLogicEvent_Event::OnSkillCostMP);
}

void BattleAoShuWidget::Refresh() {
  Place();
  const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  const int32_t count = player ? player->m_playerAoShuMgr->GetAoShuList().Count() : 0;
  AdjustIconNum(m_skillItems, count, m_parent);
  for (int32_t i = 0; i < count; ++i) {
    m_skillItems[static_cast<size_t>(i)]->Init(player->PlayerID, player->m_playerAoShuMgr->GetAoShuList()[i]);
  }
}

// The columns stand below the buttons at the side. In duels those buttons are missing, and the other player's
// spells stand across: there the left column stands higher. A notch lowers the buttons: where the screen isn't
// tall enough for both, the spells give way. The names of cast spells keep clear of the players' bars in duels.
void BattleAoShuWidget::Place() {
  constexpr float kUsual = 130, kOfDuels = 197, kSmaller = 0.9f, kTallEnough = 1320;
  constexpr float kNamesOverMiddle = 316, kNamesOfDuels = 834;  // those of duels from the lower edge, as the bars
  const bool isDuel = ShownBattle().IsDuel();
  const bool isOfLeague = ShownBattle().GetCurBattleLevelLogicType() == BattleLevelLogicType::LeagueBoss;
  const float size = isDuel || isOfLeague ? kSmaller : 1;
  m_tfAoShuParent_Left->Scale = {size, size, 1};
  const float missing = std::max(kTallEnough - m_rectBkg->Size().y, 0.0f);
  m_tfAoShuParent_Left->GetRect()->Anchored.y = (isDuel ? kOfDuels : kUsual - missing) + m_offset;
  m_tfPullStipContent->GetRect()->Anchored.y = isDuel ? kNamesOfDuels - m_rectBkg->Size().y / 2 : kNamesOverMiddle;
}

// A banner takes the first free place; with ten banners an eleventh isn't shown.
void BattleAoShuWidget::OnSkillCostMP(uint32_t skillId) {
  constexpr float kHeight = 95;
  for (Handle<AoShuSkillItem> item : m_skillItems) {
    if (item->SkillID() != skillId) continue;
    for (size_t i = 0; i < m_strips.size(); ++i) {
      if (m_strips[i] && m_strips[i]->Visible()) continue;
      if (!m_strips[i]) m_strips[i] = CreateWidgetByType<AoShuPullStrip>(m_tfPullStipContent, false);
      m_strips[i]->m_go->SetPosition({0, -kHeight * static_cast<float>(i)});
      m_strips[i]->Begin(item->AoShuID());
      break;
    }
  }
}

void AoShuPullStrip::Begin(int32_t aoShuId) {
  constexpr int32_t kOrange = 5, kRed = 6;
  const auto spell = AoShuTables().GetAoShuBaseConfig(aoShuId);
  if (!spell) return;
  m_timer = 0;
  m_textName->SetText(spell->PullStripName);
  const bool isRed = spell->Quality >= kRed, isOrange = spell->Quality == kOrange;
  for (Handle<UIEffectGo> old : {m_back, m_top}) UIEffectHelper::DestroyGoEffect(old);
  m_back = CreateUIEffect(isRed      ? EffJNAoShuTipsBgHong
                          : isOrange ? EffJNAoShuTipsBgCheng
                                     : EffJNAoShuTipsBgZi,
                          m_tfEffBg);
  m_top = CreateUIEffect(isRed      ? EffJNAoShuTipsGlowHong
                         : isOrange ? EffJNAoShuTipsGlowCheng
                                    : EffJNAoShuTipsGlowZi,
                         m_tfEffTop);
  Show(true);
}

// Banners stay equally long at every speed of the battle, and as long as it is paused.
void AoShuPullStrip::OnUpdate() {
  constexpr float kSeconds = 2;
  if (Clock::Scale() > 0) m_timer += Clock::UnscaledDelta();
  if (m_timer >= kSeconds) Show(false);
}
