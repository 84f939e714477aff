#include "features/battle/modes/boss_widgets.h"

#include "battle/actor/monster_entity.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_view.h"
#include "client/actor/actor_manager.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/attribute.h"
#include "config/rows/challenge.h"
#include "engine/motion/tween.h"
#include "features/battle/modes/element_buff.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/tables/challenge_config_managers.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"

using BattleCore::ActorEntityType;
using Mode = ResDef::ChapterType;

namespace {
Ptr<const ResDef::CrossWorldBossConfig> CurrentBoss() {
  const auto chapter = BattleSys::Instance().DataMgr.ChapterCfg;
  return chapter
             ? CrossWorldBossConfigMgr::Instance().GetCrossWorldBossCfg(static_cast<uint32_t>(chapter->ChapterID))
             : nullptr;
}
}  // namespace

void BattleBossHpBarWidget::RegisterEvent() {
  AddUIEvent<&BattleBossHpBarWidget::Refresh>(IBattleLogicEvent_Event::OnStartSpawnMonster);
  AddUIEvent<&BattleBossHpBarWidget::Refresh>(IBattleUI_Event::OnRefreshWorldBossHpBarShow);
}

void BattleBossHpBarWidget::OnCreate() {
  m_bar = CreateWidget<MonsterHpBarUI>(m_itemHpBar);
  ActorManager::OnActorCreate.Add<&BattleBossHpBarWidget::OnActorCreate>(this);
  Refresh();
}
void BattleBossHpBarWidget::OnDestroy() {
  ActorManager::OnActorCreate.Remove<&BattleBossHpBarWidget::OnActorCreate>(this);
}
// The boss comes a little after the first monsters may.
void BattleBossHpBarWidget::OnActorCreate(GameActor& actor) {
  if (actor.ActorType() == ActorEntityType::eMonster && !m_bar->m_gameActor) Refresh();
}
void BattleBossHpBarWidget::OnUpdate() {
  if (m_bar->m_gameActor) m_bar->Refresh();
}

// In a league's battle other monsters come with the boss; elsewhere the first monster is the boss.
void BattleBossHpBarWidget::Refresh() {
  const bool isLeague = BattleSys::Instance().DataMgr.ChapterType() == Mode::CHAPTER_TYPE_LEAGUE_BOSS;
  for (GameActor* monster : ActorManager::Instance().GetAllActorByType(ActorEntityType::eMonster)) {
    if (!isLeague || monster->Entity().IsBoss()) return m_bar->InitData(*monster, false);
  }
  m_bar->m_gameActor = nullptr;
  m_bar->ManuallySetHpFillAmount(1);
}

void BattleWorldBossWidget::RegisterEvent() {
  RefreshOn<&BattleWorldBossWidget::RefreshDamage>(IBattleLogicEvent_Event::OnRefreshCurPlayerDamage,
                                                   IBattleLogicEvent_Event::OnGameplayStart);
}
void BattleWorldBossWidget::OnCreate() {
  CreateWidget<BattleBossHpBarWidget>(m_itemHpBarNode);
  RefreshDamage();
}

void BattleWorldBossWidget::RefreshDamage() {
  constexpr float kSeconds = 0.065f, kLarge = 1.2f;
  const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  if (!player) return;
  const int64_t damage = GetCurAllDamage(*player), before = std::exchange(m_lastDamage, damage);
  if (before == damage) return;
  m_textDamage->SetText(TextConfigMgr::Numdispose(static_cast<uint64_t>(damage)));
  if (before < 0) return;
  Tween::Cancel(m_goPlayerDamage.Get());
  m_goPlayerDamage->Scale = {1, 1, 1};
  Tween::Scale(m_goPlayerDamage.Get(), {kLarge, kLarge, 1}, kSeconds).PingPong(1).Unscaled().Start();
}

void BossInfoAttrItem::Init(const ResDef::ResBossSkillAttrImpactData& skill) {
  m_imgBossIcon->SetSprite(skill.SkillIcon);
  m_textName->SetText(skill.SkillName);
  m_textDec->SetText(skill.SkillDesc);
}

void BattleBossInfoWidget::OnVisible() {
  const auto boss = CurrentBoss();
  if (!boss) return;
  std::vector<const ResDef::ResBossSkillAttrImpactData*> skills;
  for (const auto& skill : boss->ImpactData) {
    if (!skill.SkillName.empty()) skills.push_back(&skill);
  }
  ShowAll(m_bossInfoList, skills, m_rectAttrContent, m_itemAttr,
          [&](auto& item, auto& skill) { item.Init(*skill); });
}

void BattleCrossWorldBossWidget::OnCreate() { CreateWidget<BattleElementBuffWidget>(m_itemElementBuff); }

void BattleBuffTipWidget::RegisterEvent() {
  AddUIEvent<&BattleBuffTipWidget::OnShowBuffTip>(IBattleLogicEvent_Event::OnShowBuffTip);
  AddUIEvent<&BattleBuffTipWidget::OnShowSkillTip>(IBattleLogicEvent_Event::OnShowSkillTip);
}

void BattleBuffTipWidget::OnShowBuffTip(int32_t textId) {
  constexpr float kUsual = 400;
  OnShowSkillTip(textId, ParamConfigMgr::Instance().GetFloatParam(ResDef::FuncIdDef::LevelEventPromptStayTime),
                 kUsual);
}

void BattleBuffTipWidget::OnShowSkillTip(int32_t textId, float seconds, float y) {
  m_textTips->SetText(TextConfigMgr::GetText(textId));
  m_tfBuffTips->SetPosition({0, y});
  m_tfBuffTips->SetActive(true);
  EndTimer(m_timer);
  m_timer = After<&BattleBuffTipWidget::Hide>("BattleBuffTipWidget", seconds);
}
