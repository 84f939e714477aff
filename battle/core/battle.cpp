#include "battle/core/battle.h"

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/actor_snapshot_mgr.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/command/input_recording.h"
#include "battle/config/config_set.h"
#include "battle/config/param_config_mgr.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/core/take_snap.h"
#include "battle/input/battle_input.h"
#include "battle/level/battle_level_logic.h"
#include "battle/num/state_hash.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "battle/shot/skill_damage_helper.h"
#include "battle/shot/skill_shoot_util.h"
#include "battle/skill/skill_caster.h"
#include "battle/step/battle_step.h"

namespace BattleCore {

BattleContext& BattleSystem::Context() const { return m_ownBattle.Context(); }

template <class T>
T* Battle::AddSystem() {
  return static_cast<T*>(m_listSystem.emplace_back(std::make_unique<T>(*this)).get());
}

// In each frame the timers run first, then the systems in the order in which they are made here.
Battle::Battle(const ConfigSet& config, int32_t fps, int32_t randSeed, Reporter* reporter)
    : m_context(fps, randSeed, reporter), m_inputSet(std::make_unique<InputCmdDataSet>(reporter)) {
  m_context.cfg = &config;
  m_context.battle = this;
  m_context.visualFactory = &m_visualFactory;
  m_context.timerMgr = &m_timers;
  m_globalCfg.BattleMaxTime = config.Param.GetFloatParam(FuncIdDef::BattleMaxTime);
  m_globalCfg.BattleMaxWaitReviveTime = config.Param.GetFloatParam(FuncIdDef::BattleMaxWaitReviveTime);
  m_globalCfg.BattleTeamModeReviveAddSunCnt = config.Param.GetIntParam(FuncIdDef::TeamModeReviveAddSun);

  m_context.actorMgr = AddSystem<ActorEntityMgr>();
  m_context.playerMgr = AddSystem<PlayerManager>();
  m_damageHelper = std::make_unique<SkillDamageHelper>(m_context);
  m_shootUtil = std::make_unique<SkillShootUtil>(m_context);
  m_context.damageHelper = m_damageHelper.get();
  m_context.shootUtil = m_shootUtil.get();
  m_context.bulletMgr = AddSystem<BulletMgr>();
  m_context.actorSnapshotMgr = AddSystem<ActorSnapshotMgr>();
}

// First all parts let go of each other. Then their memory is freed, beginning with the part that was made last.
Battle::~Battle() {
  if (m_logic) m_logic->Destroy();
  for (const auto& system : m_listSystem) system->OnDestroy();
  m_context.graveyard.Clear();
  m_logic.reset();
  while (!m_listSystem.empty()) m_listSystem.pop_back();
}

bool Battle::StartLevel(const StartLevelParam& startParam, BattleInput& input, BattleStep& step) {
  input.Init(m_context);
  step.Init(*this);
  m_context.input = &input;
  try {
    m_isStarted = DoStartLevel(startParam);
  } catch (const std::exception& error) {
    MarkBroken("start of a level", error);
  }
  return m_isStarted;
}

bool Battle::DoStartLevel(const StartLevelParam& startParam) {
  m_curBattleType = startParam.m_levelLogicType;
  m_needRecordInputSet = startParam.m_needRecordInputSet;
  m_context.IsSkillEditor = m_curBattleType == static_cast<int32_t>(LevelLogicType::SkillEditorType);
  m_logic = MakeLevelLogic(m_curBattleType, m_context);
  if (!m_logic->Init() || !m_logic->Start(startParam)) return false;
  m_context.logic = m_logic.get();
  m_context.playerMgr->CreateBattlePlayer(startParam);
  m_logic->GamePlayStart();
  return true;
}

void Battle::FixedUpdate(uint32_t frameId) {
  if (m_hasProcessBattleFin) return;
  m_currFrameId = frameId;
  m_timers.FixedUpdate();
  for (const auto& system : m_listSystem) system->FixedUpdate();
  m_logic->Update();
  if (m_needRecordInputSet) m_context.input->CollectFrameInputSet(*m_inputSet, frameId);
  if (m_context.IsBattleFinish) Finish();
}

void Battle::Finish() {
  FlushVisualEvent();
  m_hasProcessBattleFin = true;
  m_snap = TakeSnap(*this);
  m_logic->ProcessBattleFin();
}

void Battle::FlushVisualEvent() {
  for (const auto& system : m_listSystem) system->FlushVisualEvent();
}

void Battle::MarkBroken(const std::string& place, const std::exception& error) {
  m_isBroken = true;
  if (m_context.reporter) m_context.reporter->ReportException(place, error.what());
}

void Battle::UpdateSkillDispData(int32_t skillDispId, SkillDispData dispData) {
  if (!m_context.IsSkillEditor) return;
  m_context.cfg->SkillDisp.UpdateSkillDispDataFromEditor(skillDispId, std::move(dispData));
  for (ActorEntity* actor : m_context.actorMgr->GetAllActors()) {
    if (actor->Caster) actor->Caster->RepeatMgr().SetDirtyRepeatSkills(static_cast<uint32_t>(skillDispId));
  }
}

const BattleRuntimeCheckSnap& Battle::GetCurrSnap() {
  if (!m_hasProcessBattleFin) m_snap = TakeSnap(*this);
  return m_snap;
}

uint64_t Battle::StateHash() const {
  BattleCore::StateHash hash;
  hash.Add(m_currFrameId).Add(m_context.random.DrawCount()).Add(IsBattleWin).Add(m_context.IsBattleFinish);
  for (const ActorEntity* actor : m_context.actorMgr->GetAllActors()) {
    const TSVector pos = actor->Position();
    hash.Add(actor->ActorID).Add(static_cast<int32_t>(actor->CurrState())).Add(pos.x).Add(pos.y).Add(pos.z);
    hash.Add(actor->Data->Hp()).Add(actor->Data->HpCount()).Add(actor->Data->Shield().AsLong());
  }
  for (const Bullet* bullet : m_context.bulletMgr->GetBullets()) {
    const TSVector pos = bullet->transform.Position();
    hash.Add(pos.x).Add(pos.y).Add(pos.z);
  }
  for (const BattlePlayer* player : m_context.playerMgr->Players()) {
    hash.Add(player->PlayerID).Add(player->Gold()).Add(player->Chip).Add(player->Exp).Add(player->Level);
  }
  return hash.Value();
}

}  // namespace BattleCore
