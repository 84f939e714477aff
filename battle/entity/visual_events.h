// All events for views. Battle and client know them by their numbers. Beside each stands what it carries, and how
// it is added to its entity's queue. Events without such a comment are known to views, but never sent.
#pragma once

#include <cstdint>

namespace BattleCore {

// clang-format off
enum class EntityVisualEvent : int32_t {
  BASE_BEGIN = 0,
  BASE_TRANSFROM_CHANGE = 1,  // any entity (its transform); merged
  BASE_TRANSFROM_INIT_POS = 2,  // any entity (its transform); an actor reaching a path jump point
  BASE_DEBUGER_CHANGE = 3,  // any entity (its debug info); merged
  BASE_END = 100,
  ACTOR_DISPLAY_EFF = 101,
  ACTOR_DISPLAY_INVINCIBLE = 102,
  ACTOR_SKILL_PLAY_ANIM = 103,  // actor (repeated skill animation step); merged
  ACTOR_STAGE_CHANGE = 104,
  ACTOR_HP_CHANGE = 105,  // actor (hit points set); merged
  ACTOR_SHILED_CHANGE = 106,  // actor (shield set); merged
  ACTOR_LEAVE_MAP = 107,
  ACTOR_DIE = 108,  // actor (entering the die state)
  ACTOR_FIRST_ARRIVED_POINT = 109,
  ACTOR_ARRIVED_POINT = 110,
  BULLET_JUMP_POINT = 111,  // fly bullet (path jump point)
  RELAY_SPEED_UP_CHANGE = 112,  // level logic: speed-up value, u32; merged
  LEVEL_GAMEPLAY_START = 113,  // level logic
  LEVEL_PLAYER_CHANGE_HP = 114,  // level logic: player id
  LEVEL_PLAYER_CHANGE_SHIELD = 115,
  LEVEL_PLAYER_EXP_CHG = 116,  // level logic: flag, always false; merged
  LEVEL_PLAYER_BATTLE_STRAT_EXP_CHG = 117,
  LEVEL_PLAYER_ADD_EXP = 118,
  LEVEL_PLAYER_GOLD_CHG = 119,  // level logic: player id
  LEVEL_PLAYER_CHIP_CHG = 120,  // level logic: player id
  LEVEL_PLAYER_PLANT_ADD_GOLD = 121,  // level logic: PlayerPlantAddGoldParam
  LEVEL_PLAYER_WAIT_REVIVE_STATE_CHG = 122,  // level logic: player id
  LEVEL_CHIP_BOX_ADD_CHIP = 123,  // level logic: PlayerDropChipBoxParam
  LEVEL_PLAYER_ADD_GOLD = 124,  // level logic: player id
  LEVEL_POS_ADD_GOLD = 125,  // level logic: VectorAddGoldParam
  LEVEL_PLAYER_REFRESH_REQUIRED_CHG = 126,  // level logic: player id; merged
  LEVEL_PLAYER_CHANGE_MP = 127,  // level logic: player id
  LEVEL_VISUAL_BATLLE_END = 128,  // level logic
  LEVEL_STAGE_CHG = 129,  // level logic: LevelStateChangeParam
  LEVEL_PLAYER_ADD_PROP_DISPLAY = 130,
  LEVEL_PLAYER_USE_SKILL_DISPLAY = 131,
  LEVEL_PLAYER_UI_ADD_PROP_DISPLAY = 132,
  LEVEL_PLAYER_USE_PROP_DISPLAY = 133,
  LEVEL_SHOW_RELIVE_UI = 134,  // level logic: player id
  LEVEL_SELECT_RANDOM_SKILL = 135,  // level logic: RandomBuildNormalData
  LEVEL_SHOW_CUR_LEARN_SKILL_DESC = 136,
  LEVEL_LEARN_NEW_BUILD = 137,  // level logic: player id
  LEVEL_START_GET_RANDOM_SKILL = 138,  // BattleRollSkillEventParam; not sent yet
  LEVEL_HP_RECOVERY_EFFECT = 139,
  LEVEL_LIVING_MONSTER_CNT_CHG = 140,  // level logic; merged
  LEVEL_BOSS_COME = 141,  // level logic; merged
  LEVEL_ELITE_MONSTER_COME = 142,  // level logic; merged
  LEVEL_REFRESH_LEVEL_PROGRESS = 143,
  LEVEL_PLNAT_DMG_CHG = 144,  // level logic; merged
  LEVEL_PET_DMG_CHG = 145,  // level logic; merged
  LEVEL_BEGIN_ADD_GOLD = 146,  // level logic: player id
  LEVEL_INIT_PLANT_FIN = 147,  // level logic: player id
  LEVEL_INIT_PET_FIN = 148,  // level logic: player id
  LEVEL_PLAYER_ENTITY_DMG_CHG = 149,  // level logic; merged
  LEVEL_VISUAL_WAVE_CHG = 150,  // level logic: ReplicaVisualWaveChgParam; merged
  PLAY_START_LEVEL_EVENT_EFFECT = 151,  // level logic: effect parameter, i32; merged
  PLAYER_LEARN_ROTATE_GRID_SKILL = 152,  // level logic: player id; merged
  LEVEL_DROP_ITEM_COLLECTING = 153,  // drop item; merged
  LEVEL_CREATE_SKILL_BOX = 154,  // level logic: player id
  LEVEL_DROP_SKILL_BOX = 155,  // level logic: LearnSkillBoxParam
  LEVEL_MAP_FROZEN_STATE_CHANGE = 156,  // map grid
  LEVEL_MAP_ACTIVE_GRID_STATE_CHANGE = 157,  // map grid: activation flag
  LEVEL_STAR_MISSION_CHANGE = 158,  // level logic: player id
  LEVEL_GEN_REWARD_TASK = 159,  // level logic: player id; merged
  LEVEL_REWARD_TASK_STATE_CHG = 160,  // level logic: player id; merged
  LEVEL_GAME_PLAY_SCORE_CHG = 161,  // level logic: player id
  LEVEL_EVENT_BUILD_FETTER = 162,  // level logic: player id
  LEVEL_EVENT_BUILD_PROCESSING = 163,  // level logic: player id
  LEVEL_WAVE_CHALLENGE_SUCC = 164,  // level logic; merged
  LEVEL_AWAITING_ITEM_INIT = 165,  // level logic: player id
  LEVEL_AWAITING_ITEM_CHG = 166,  // level logic: player id, or a BattleItemRefreshInfo
  LEVEL_PUT_MAP_GRID = 167,  // level logic: player id
  LEVEL_MAP_GRID_CHG = 168,  // level logic: player id
  PLAYER_MERGE_ITEM_SUCC = 169,  // level logic: PlayerMergeItemSuccParam
  PLAYER_PUT_ITEM_SUCC = 170,  // level logic: player id
  PLAYER_BULLET_LV_UP = 171,
  LEVEL_ITEM_UNLOCK_BY_AD = 172,  // level logic: PlayerUnlockItemByADSuccParam
  LEVEL_WISH_SUCC = 173,  // level logic: PlayerWishSuccParam
  LEVEL_FREE_WISH_SUCC = 174,  // level logic: player id
  LEVEL_FREE_REFRESH_ITEM_CNT_CHANGE = 175,  // level logic; merged
  LEVEL_GP_SKILL_UP_PLANT_LV = 176,  // level logic: GPSkillUpPlantLvParam
  LEVEL_GP_SKILL_MULTI_UP_PLANT_LV = 177,  // level logic: GPSkillMultiUpPlantLvParam
  LEVEL_GP_SKILL_CHG_PLANT_REFRESH_LV = 178,  // level logic: GPSkillChangPlantRefreshLv
  LEVEL_GP_SKILL_RANDOM_KEEP_HYBRID = 179,  // level logic: GPSkillKeepHybridParam
  LEVEL_GP_SKILL_SWALLOWING_PLANT = 180,  // level logic: player id
  LEVEL_PLANT_ENTITY_CNT_CHG = 181,  // level logic: the plant actor; merged
  LEVEL_PLANT_ENTITY_REACH_MAX = 182,  // level logic: player id; merged
  LEVEL_GP_SKILL_COMM_REPORT = 183,  // level logic: GPSkillCommReportParam
  LEVEL_VERIFY_WAVE_FAILED = 184,  // level logic
  LEVEL_VERIFY_WAVE_START = 185,  // level logic: LevelVerifyWaveStartParam
  LEVEL_VERIFY_WAVE_SUCCESS = 186,  // level logic: wave number, i32
  LEVEL_KILL_MONSTER_NUM_CHG = 187,  // level logic; merged
  ACTOR_BEGIN = 188,
  ACTOR_STATE_CHANGE = 189,  // actor (state set); merged
  ACTOR_SKILL_ANIM_ID_CHANGE = 190,  // actor; merged
  ACTOR_SKILL_ANIM_SCALE_CHANGE = 191,  // actor; merged
  ACTOR_WALK_ANIM_SCALE_CHANGE = 192,
  ACTOR_TARGET_CHANGE = 193,  // actor (target set); merged
  ACTOR_SHOOT_TARGET_CHANGE = 194,  // actor (shoot target set); merged
  ACTOR_MAIN_SHOOT_TARGET_CHANGE = 195,  // actor (main lock target set); merged
  ACTOR_AI_CAN_ATTACK_STATE = 196,  // actor (attack permission changed); merged
  ACTOR_BIND_SKILLIMPACT = 197,  // actor (view ready): EntityBindSkillImpactParam
  ACTOR_SKILL_PLAY = 198,  // actor (skill view created): EntityVisualSkillPlayParam
  ACTOR_SKILL_DESTROY = 199,  // actor (skill view destroyed): EntityVisualSkillDestroyParam
  ACTOR_SKILL_CREATE_REPEAT_MGR = 200,  // actor (view ready): EntityVisualSkillCreateRepeatMgrParam; merged
  ACTOR_SUMMON_OVER = 201,
  ACTOR_ACTIVE_SKILL_FIND_TARGET_FAIL = 202,
  ACOTR_SKILL_COST_MP = 203,  // level logic: SkillCostMPInfo
  ACOTR_STEALING_PLANT = 204,  // actor (monster); merged
  ACOTR_STEALING_PLANT_TIME = 205,  // actor (monster): stealing time; merged
  ACTOR_BUFF_STATE_CHANGE = 206,  // actor (buff state): EntityBuffStateChangeParam
  ACTOR_BUFF_VISUAL_BIND = 207,  // actor (view ready): EntityBuffVisualBind
  BUFF_SHOW_TIP = 208,  // level logic: BuffFuncShowTipParam
  ACTOR_IGNORE_DAMAGE_COUNT_CHANGE = 209,  // actor; merged
  ACTOE_MODEL_FORWARD_CHANGE = 210,
  LEVEL_START_SPAWN_MONSTER = 211,  // level logic; merged
  PLAYER_ENTITY_HP_INCRE = 212,  // actor (game player); merged
  LEVLE_SHOW_REINFORCE_WARNING = 213,
  LEVEL_ENTITY_JUMP_POINT = 214,  // level logic: EntityJumpPointParam
  LEVEL_SHOW_OPEN_HIDE_WAVE_TIP = 215,  // level logic: LevelLogicHideWaveParam
  LEVEL_HIDE_WAVE_FIGHT_TIP = 216,  // level logic: LevelLogicHideWaveParam
  LEVEL_ITEM_FUNC_EFF_TRG = 217,  // level logic: item id, u32
  LEVEL_INFINITE_SUN_CD_TIME = 218,  // level logic: player id
  LEVEL_INFINITE_SUN_STATE_CHG = 219,  // level logic: player id
  DEBUG_BATTLE_PLANT_ENTITY_CNT_CHG = 220,  // level logic: player id; merged
};
// clang-format on

}  // namespace BattleCore
