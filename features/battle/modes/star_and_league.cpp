/*
 * Runs two parts of the battle screen: the list of star conditions, and the panel of the league
 * boss with score, kills, time and automatic casting. Both read the own player and the current
 * level afresh on each event instead of keeping copies. The boss panel fills itself by hand in
 * OnCreate and follows the events afterwards, while its clock is checked in each frame. For
 * casting, the button, a change of MP and a change in the number of monsters all lead to CastOne,
 * which alone decides whether a spell is used.
 */
#include "features/battle/modes/star_and_league.h"

#include <cmath>

#include "battle/actor/actor_data.h"
#include "battle/actor/player_entity.h"
#include "battle/config/config_set.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/player_view.h"
#include "client/battle/control/battle_sys.h"
#include "client/challenges/elite_challenge_data_mgr.h"
#include "config/rows/elite_challenge.h"
#include "config/rows/league.h"
#include "config/rows/level.h"
#include "config/rows/monster.h"
#include "config/rows/wave.h"
#include "config/tables/res_dictionary.h"
#include "engine/motion/tween.h"
#include "features/battle/modes/tech_level.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/league_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/monster_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"

using BattleCore::BattleLevelLogic;
using BattleCore::BattlePlayer;

namespace {

// The text that tells how this stage is scored; 0: there is none.
int32_t TipOfStage() {
  using Row = ResDef::LeagueBossGamePlayScoreConfig;
  // Built on the first call and kept for the life of the process. As it is held by reference to an
  // object that is never deleted, no destructor runs for it at exit.
  static auto& scores = *new ResDictionary<uint8_t, Row>(&Row::ID);
  const BattleLevelLogic* level = ShownBattle().Logic();
  const auto row = level ? scores.TryGetValue(static_cast<uint8_t>(level->GetCurProgress()), true) : nullptr;
  return row ? static_cast<int32_t>(row->TipTextID) : 0;
}
}  // namespace

void BattleMainThreeStarWidget::RegisterEvent() {
  AddUIEvent<&BattleMainThreeStarWidget::Refresh>(IBattleLogicEvent_Event::OnRefreshStarMission);
  AddUIEvent<&BattleMainThreeStarWidget::Refresh>(IBattleLogicEvent_Event::OnGameplayStart);
}

void BattleMainThreeStarWidget::Refresh() {
  constexpr int32_t kHp = 1;
  const BattlePlayer* player = OwnBattlePlayer();
  const auto chapter = BattleSys::Instance().DataMgr.ChapterCfg;
  const auto cfg = chapter ? ThreeStarCfgMgr::Instance().GetEliteChallengeConfig(chapter->ChapterID) : nullptr;
  // Without a player or a config row the list stays as it was.
  if (!player || !cfg) return;
  const EliteChallengeDataMgr& stars = EliteChallengeData();
  ShowAll(m_tipsList, cfg->StarEntryList, m_tfTipNode, m_itemCondition, [&](auto& tip, auto& entry, int32_t star) {
    // Looked up by the entry's type and its position in the list. It may be null, so each use
    // below checks it.
    const BattleCore::StarMissionData* mission = GetStarMission(*player, entry.Type, static_cast<size_t>(star));
    std::string text = entry.ShortDesc;
    // An entry about life shows the hero's current percentage instead of the mission's numbers.
    // While there is no hero, it falls through to the branch below and shows the mission's
    // numbers, if there are any.
    if (entry.ShowProgress == 1 && entry.Type == kHp && player->MainPlayerEntity()) {
      const BattleCore::ActorData& hero = *player->MainPlayerEntity()->Data;
      // Widened to 64 bits before multiplying, so that large life values don't overflow. The
      // division rounds down: 999 of 1000 gives 99, and 100 appears only at full life. A maximum
      // of 0 gives 0 instead of a division by zero.
      text += Format("({0}%)", hero.MaxHp() > 0 ? int64_t{hero.Hp()} * 100 / hero.MaxHp() : 0);
    } else if (entry.ShowProgress == 1 && mission) {
      text += Format("({0}/{1})", mission->starParam3, mission->starParam1);
    }
    // A star won earlier stays ticked even if its mission isn't finished in this battle.
    tip.InitItem(text, stars.HasStar(chapter->ChapterID, star) || (mission && mission->isFin == 1));
  });
}

// Pushed aside, only its button stays on the screen.
void BattleMainThreeStarWidget::SetInfoShow(bool isShown) {
  constexpr float kAside = 268, kSeconds = 0.3f;
  m_btnHide->SetActive(isShown);
  m_btnOpen->SetActive(!isShown);
  // A quick second click comes while the panel is still moving. Without the cancel, two tweens
  // would pull the same x in opposite directions.
  Tween::Cancel(m_rectContain.Get());
  Tween::MoveLocalX(m_rectContain.Get(), isShown ? 0 : kAside, kSeconds).Curve(Ease::OutCubic).Unscaled().Start();
}

void BattleLeagueBossWidget::RegisterEvent() {
  using Self = BattleLeagueBossWidget;
  AddUIEvent<&Self::OnGameScoreChg>(IBattleLogicEvent_Event::OnGameScoreChg);
  AddUIEvent<&Self::OnGameplayStart>(IBattleLogicEvent_Event::OnGameplayStart);
  // Either event can make a cast possible: more MP may cover a cost, and CastOne needs at least
  // one living monster.
  RefreshOn<&Self::CastOne>(IBattleLogicEvent_Event::OnMpChange, IBattleLogicEvent_Event::OnMosnterNumChg);
  AddUIEvent<&Self::RefreshKills>(IBattleUI_Event::OnKillMonsterNumChg);
}

void BattleLeagueBossWidget::OnCreate() {
  constexpr float kTenths = 10;
  const int32_t delay =
      LeagueTables().GetLeagueBossFuncValue(ResDef::LeagueBossFuncIdDef::DelayShowChallengeStartTime);
  // These three are called directly so that the panel has its values at once, without waiting for
  // the first event.
  OnGameScoreChg();
  RefreshKills();
  OnGameplayStart();
  const BattlePlayer* player = OwnBattlePlayer();
  // Without a spell, or without a player, there is nothing to cast, so the button for it is
  // hidden.
  m_goAutoPlay->SetActive(player && !player->m_playerAoShuMgr->GetAoShuList().empty());
  if (!ShownBattle().CurIsFirstStage()) return;
  // The config holds tenths of a second: 15 becomes 1.5 seconds. Later stages return above, so the
  // start is announced only in the first.
  After<&BattleLeagueBossWidget::TellStart>("LeagueBossChallengeStart", static_cast<float>(delay) / kTenths);
}

void BattleLeagueBossWidget::ShowTipOfStage() {
  constexpr float kSeconds = 2;
  const int32_t tip = TipOfStage();
  if (tip == 0) return;
  m_textTip->SetText(TextConfigMgr::GetText(tip));
  m_goTipBgImg->SetActive(true);
  // Ends the timer of a tip that is still up. Otherwise, with a second tip 1.5 seconds after the
  // first, the old timer would hide it after half a second.
  EndTimer(m_tipTimer);
  m_tipTimer = AfterReal<&BattleLeagueBossWidget::HideTip>("LeagueBossTip", kSeconds);
}

// It comes after the stage's name and its boss.
void BattleLeagueBossWidget::TellStart() {
  constexpr int32_t kStart = 21210137;
  // Created on first use, then used again.
  if (!m_startBanner) {
    m_startBanner = CreateWidgetByResPath<BattleBanner>("UI/BattleChallengeStartWidget", m_tfStartWidget);
  }
  m_startBanner->Tell(TextConfigMgr::GetText(kStart),
                      ParamConfigMgr::Instance().GetFloatParam(ResDef::FuncIdDef::TeamHellVerifySuccAnimDur));
}

// The boss's life is shown from the beginning when the first wave is the boss himself, or when nobody is shown
// before the fight.
void BattleLeagueBossWidget::OnGameplayStart() {
  constexpr uint8_t kUntilKilled = 3, kBoss = 3;
  // The pause in CastOne compares these times with the battle's clock. If that starts over, an old
  // entry would block its spell: with a last cast at 90 and a clock at 5, the difference of -85 is
  // still within the pause.
  m_lastCasts.clear();
  ShowTechLevel(OwnBattlePlayer(), m_btnTech, m_textTech);
  const auto level = BattleSys::Instance().DataMgr.ShownLevel();
  // The bar is hidden in one case alone: the level shows its monsters beforehand, the first wave
  // ends by killing, and its monster is no boss or has no row. With no waves, or a first wave that
  // ends in another way, it stays visible.
  bool hasBar = true;
  if (level && level->IsShowInPrepare == 1) {
    const auto& waves = LevelTables().GetLevelWaves(level->LevelID);
    if (!waves.empty() && waves[0]->WaveEndType == kUntilKilled) {
      const auto monster = MonsterConfigMgr::Instance().GetMonsterCfg(waves[0]->MonsterID);
      hasBar = monster && monster->Type == kBoss;
    }
  }
  if (!m_hpBar) m_hpBar = CreateWidget<BattleBossHpBarWidget>(m_itemHpBarNode);
  m_hpBar->Show(hasBar);
  ShowTipOfStage();
}

void BattleLeagueBossWidget::OnGameScoreChg() {
  const BattlePlayer* player = OwnBattlePlayer();
  if (player) m_textScore->SetText(std::to_string(player->GamePlayScore));
}

void BattleLeagueBossWidget::RefreshKills() {
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player) return;
  // Elite monsters count among the normal ones here; only bosses have a number of their own.
  m_textNormalMonsterNum->SetText(
      std::to_string(player->m_killMonsterNum.NormalNum + player->m_killMonsterNum.EliteNum));
  m_textBossMonsterNum->SetText(std::to_string(player->m_killMonsterNum.BossNum));
}

void BattleLeagueBossWidget::OnClickTechBtn() { ShowTechDetail(OwnBattlePlayer()); }

void BattleLeagueBossWidget::OnClickAutoBtn() {
  m_autoPlaySkillState = !m_autoPlaySkillState;
  m_imgAuto->SetActive(m_autoPlaySkillState);
  // Asks for a cast right away, since no event may come for a while. After switching off, the call
  // does no harm because CastOne checks the state first.
  RefreshSoon<&BattleLeagueBossWidget::CastOne>();
}

void BattleLeagueBossWidget::OnUpdate() {
  const BattleLevelLogic* level = ShownBattle().Logic();
  if (!level) return;
  // Rounded up, so 59.2 shows as 60, and 0 appears only when no time is left. The text is set only
  // when this whole number changes.
  const int32_t seconds = static_cast<int32_t>(std::ceil(level->GetLeftBattleTime().AsFloat()));
  if (std::exchange(m_seconds, seconds) == seconds) return;
  m_textTime->SetText(TimeUtil::GetFormatTime(seconds, FormatTimeType::MinSecType));
}

// Casts the first spell that the player can pay: one in each frame of the battle, and none again right after its
// last cast.
void BattleLeagueBossWidget::CastOne() {
  constexpr float kPause = 2;
  if (!m_autoPlaySkillState) return;
  const BattlePlayer* player = OwnBattlePlayer();
  // Several events can arrive in one frame, and only the first gets past this. The frame counts as
  // used even if nothing is cast. While automatic casting is off the function returns earlier, so
  // switching it on can still lead to a cast in the same frame.
  if (std::exchange(m_lastCheckAutoFrameId, ShownBattle().CurFrameId()) == ShownBattle().CurFrameId()) return;
  if (!player || ShownBattle().IsCurrBattleFinish() || ShownBattle().Logic()->GetLivingMonsterNum() < 1) return;
  const BattleCore::BattlePlayerAoShuMgr& spells = *player->m_playerAoShuMgr;
  const float now = ShownBattle().GetBattleTime();
  for (const BattleCore::BattleAoShuEntry& spell : spells.GetAoShuList()) {
    const auto id = static_cast<uint32_t>(spell.SkillID);
    const BattleCore::SkillBaseConfg* skill = ShownBattle().Config().Skill.GetSkillBaseConfig(id);
    const auto last = m_lastCasts.find(id);
    // The pause includes its end: after a cast at 10 the spell is still passed over at 12 and is
    // free just after. A spell never cast has no entry and isn't held back.
    if (!skill || spells.IsAoShuInCd(id) || (last != m_lastCasts.end() && now - last->second <= kPause)) continue;
    // The order of the list is the order of preference, but a spell that costs too much is passed
    // over, so a cheaper one further down can be cast instead of saving up. The cost to pay comes
    // from the manager, which gets the config's CostMP as input.
    if (spells.GetAoShuSkillMpCost(static_cast<int32_t>(skill->CostMP)) > spells.GetMp()) continue;
    // Noted before the cast is asked for, and whatever comes of it, so the same spell isn't asked
    // for again in the next frames.
    m_lastCasts[id] = now;
    return ShownBattle().UseSkill(id);
  }
}
