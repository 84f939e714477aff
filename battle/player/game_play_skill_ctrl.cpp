/*
 * Creates a player's perks from their config, hands game events on to them in order of arrival and
 * collects what they carry to the next stage. m_memory owns the perks, while m_allSkillLogic lists
 * the active ones and is what events and counts go through. Numbers that perks have changed lie in
 * the player's GPSkillTempData and are read here for merges and for the carried counters.
 */
#include "battle/player/game_play_skill_ctrl.h"

#include "base/format.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/perk/game_play_skill_base.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"

namespace BattleCore {

// Constructor and destructor stand here because unique_ptr needs the complete GamePlaySkillBase,
// which the header only declares.
GamePlaySkillCtrl::GamePlaySkillCtrl(BattlePlayer& ownPlayer) : m_ownPlayer(ownPlayer) {}
GamePlaySkillCtrl::~GamePlaySkillCtrl() = default;

void GamePlaySkillCtrl::Destroy() {
  for (GamePlaySkillBase* perk : m_allSkillLogic) perk->OnDestroy();
}

bool GamePlaySkillCtrl::SelectSkill(uint32_t gpSkillId, bool isNewSelect) {
  const GamePlaySkillCfg* cfg = m_ownPlayer.Context().cfg->GamePlaySkill.GetGamePlaySkillCfg(gpSkillId);
  if (!cfg) return false;
  // 0 means no limit. With a limit of 2 the third request is refused, and a removed perk frees its
  // place.
  const int32_t allowed = cfg->MaxSelectionCnt;
  if (allowed != 0 && GetGPSkillCnt(gpSkillId) >= allowed) return false;
  const auto type = static_cast<GamePlaySkillFuncType>(cfg->FuncType);
  auto made = GamePlaySkillFactory::CreateGPSkillByType(type);
  if (!made) {
    if (type != GamePlaySkillFuncType::GPSF_AddStorageBag) {
      m_ownPlayer.Context().Report(ReportLevel::Warning,
                                   Format("not support gameplay skill type:{0}", cfg->FuncType));
    }
    return false;
  }
  // Owned from here on, and at a fixed address even if m_memory grows while the perk starts.
  GamePlaySkillBase& perk = *m_memory.emplace_back(std::move(made));
  perk.Init(*cfg, m_ownPlayer, isNewSelect);
  perk.OnStart();
  // Listed only after OnStart, so a perk doesn't hear events that its own start sets off, and
  // perks it adds there come before it.
  m_allSkillLogic.Add(&perk);
  if (type == GamePlaySkillFuncType::GPSF_PlayerAddAttr) {
    m_ownPlayer.Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_REFRESH_REQUIRED_CHG,
                                                 m_ownPlayer.PlayerID, Queueing::Merge);
  }
  return true;
}

void GamePlaySkillCtrl::RmvGPSkill(uint32_t gpSkillId) {
  // Searches from the end to hit the latest: of 5, 7, 5 the list keeps 5, 7. The object itself
  // stays in m_memory.
  for (int32_t i = m_allSkillLogic.Count() - 1; i >= 0; --i) {
    GamePlaySkillBase* perk = m_allSkillLogic[i];
    if (perk->CurCfg().GPSkillId != gpSkillId) continue;
    perk->OnDestroy();
    m_allSkillLogic.Remove(perk);
    return;
  }
}

int32_t GamePlaySkillCtrl::GetGPSkillCnt(uint32_t gpSkillId) const {
  int32_t count = 0;
  for (const GamePlaySkillBase* perk : m_allSkillLogic) count += perk->CurCfg().GPSkillId == gpSkillId;
  return count;
}

void GamePlaySkillCtrl::FightStageStart() {
  for (GamePlaySkillBase* perk : m_allSkillLogic) perk->OnFightStageStart();
  // Set after the loop, so during the first round perks still see false.
  m_hasFightStageStart = true;
}

void GamePlaySkillCtrl::GamePlaySkillProcessAdjustAttr(SkillAttrCmpt& attr) {
  for (GamePlaySkillBase* perk : m_allSkillLogic) perk->OnProcessAdjustAttr(attr);
}

void GamePlaySkillCtrl::GamePlaySkillProcessSkill(ActorEntity& actor) {
  for (GamePlaySkillBase* perk : m_allSkillLogic) perk->OnProcessSkill(actor);
}

void GamePlaySkillCtrl::PlayerPlantEntityCntChg(PlantEntity* plant) {
  for (GamePlaySkillBase* perk : m_allSkillLogic) perk->OnPlayerPlantEntityCntChg(plant);
}

void GamePlaySkillCtrl::OnOtherPlayerPlantEntityCntChg(BattlePlayer& other, PlantEntity* plant) {
  for (GamePlaySkillBase* perk : m_allSkillLogic) perk->OnOtherPlayerEntityCntChg(other, plant);
}

void GamePlaySkillCtrl::LearnNewBuildProcessSkill(uint32_t buildId) {
  for (GamePlaySkillBase* perk : m_allSkillLogic) {
    perk->OnProcessBuild(buildId);
    perk->FromBuildID = buildId;
  }
  m_ownPlayer.SendVisualEvent(EntityVisualEvent::LEVEL_EVENT_BUILD_PROCESSING);
}

int32_t GamePlaySkillCtrl::OnSkillActiveOnMergeCreate(int32_t plantId, int32_t addLv, int32_t curLv,
                                                      int32_t maxLv) {
  const mergeLvUpData* more = m_ownPlayer.m_GPSkillTempData->m_mergeLvUpDatas.Find(plantId);
  // The lookup comes first so that plants without such a perk use up no random number, which would
  // shift later draws. With a ratio of 0.3 a draw of 0.25 adds levels and one of 0.5 does not.
  if (!more || m_ownPlayer.Context().Next01() > more->m_ratio) return addLv;
  const int32_t levels = more->m_lvUp;
  // Views are told only if the plain merge leaves room: from level 3 with addLv 1 and maxLv 4 none
  // is left and no record goes out. The returned sum is the same either way.
  if (maxLv - (curLv + addLv) >= 1) {
    m_ownPlayer.Context().logic->SendVisualRecord<GPSkillMultiUpPlantLvParam>(
        EntityVisualEvent::LEVEL_GP_SKILL_MULTI_UP_PLANT_LV, [&](auto& record) {
          record = {m_ownPlayer.PlayerID, plantId, levels};
        });
  }
  return addLv + levels;
}

List<GPSkillData> GamePlaySkillCtrl::GetCacheGPSkillData() const {
  List<GPSkillData> carried;
  for (const GamePlaySkillBase* perk : m_allSkillLogic) {
    if (perk->GetParam() <= 0) continue;
    GPSkillData& data = carried.emplace_back();
    data.SkillID = perk->CurCfg().GPSkillId;
    data.Param = perk->GetParam();
    data.FromBuildID = perk->FromBuildID;
  }
  return carried;
}

List<GPSkillFreqData> GamePlaySkillCtrl::GetGPSkillFreqData() const {
  List<GPSkillFreqData> numbers;
  for (int32_t key = 1; key < static_cast<int32_t>(GPSkillFreqType::Max); ++key) {
    // A counter that was never set is left out, one that stands at 0 is carried.
    if (const int32_t* value = m_ownPlayer.m_GPSkillTempData->m_dicFreqData.Find(key)) {
      GPSkillFreqData& number = numbers.emplace_back();
      number.Key = key;
      number.Value = *value;
    }
  }
  return numbers;
}

}  // namespace BattleCore
