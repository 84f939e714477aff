// Perks about gold, chips and mana, and about wishes and drops that bring them.
#include "battle/board/battle_merge_mgr.h"
#include "battle/board/battle_wish_item_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/perk/game_play_skill_base.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/battle_reward_task_mgr.h"
#include "battle/player/gp_skill_temp_data.h"

namespace BattleCore {
namespace {

// Gold, once.
struct GPSkillGetSunGoldNow : GamePlaySkillBase {
  void OnStart() override {
    if (IsNewSelect()) Player().AddGold(IntParam(0), true);
  }
};

// Interest on the gold, up to a limit: now, and whenever a merge stage begins.
struct GPSkillInterestSunGold : GamePlaySkillBase {
  void OnStart() override {
    if (IsNewSelect()) OnFightStageStart();
  }
  void OnFightStageStart() override {
    const FP rate = DividedByTenThousand(0);
    if (rate <= FP::Zero) return;
    const FP interest = Player().Gold() * rate;
    const int32_t limit = IntParam(1);
    Player().AddGold(interest > limit ? limit : interest.AsInt(), true);
  }
};

// Gold whenever a merge stage begins, up to some stage or always.
struct GPSkillLevelWaveEndAddSunGold : GamePlaySkillBase {
  void OnFightStageStart() override {
    const int32_t lastStage = IntParam(1);
    if (lastStage == 0 || lastStage >= Context().logic->GetCurProgress()) Player().AddGold(IntParam(0), true);
  }
};

struct GPSkillFreeRefreshAtStart : GamePlaySkillBase {
  void OnStart() override {
    if (IsNewSelect()) Player().m_mergeMgr->AddFreeRefreshCnt(IntParam(0));
  }
};

// Chips, with some luck.
struct GPSKillAddWishCoinBeforeWave : GamePlaySkillBase {
  void OnStart() override {
    if (Context().Next(FP::Zero, FP::One) <= TenThousandths(1)) Player().AddChip(IntParam(0), true);
  }
};

// Monsters drop from one more library.
struct GPSkillAddDropLibraryToAllMonsters : GamePlaySkillBase {
  void OnStart() override {
    if (IntParam(0) > 0) Player().m_GPSkillTempData->m_extraDropLibraryId = IntParam(0);
  }
};

// Spells are stronger as long as the perk lasts.
struct GPSkillAoShuDamageRatio : GamePlaySkillBase {
  void OnStart() override { Player().m_GPSkillTempData->m_aoshuDamageRatio = TenThousandths(0); }
  void OnDestroy() override { Player().m_GPSkillTempData->m_aoshuDamageRatio = FP::Zero; }
};

struct GPSkillGetMPNow : GamePlaySkillBase {
  void OnStart() override {
    if (IsNewSelect()) Player().m_playerAoShuMgr->AddMP(IntParam(0));
  }
};

// Wishes may give chips back.
struct GPSkillWishRateReturnChip : GamePlaySkillBase {
  void OnStart() override {
    GPSkillTempData& perks = *Player().m_GPSkillTempData;
    perks.m_wishReturnChipRate = TenThousandths(0);
    perks.m_wishReturnChipNum = IntParam(1);
    perks.m_wishReturnDoubleChipRate = TenThousandths(2);
    perks.m_wishReturnChipLimit = IntParam(3);
  }
};

// Wishes that bring several equal items come more often.
struct GPSkillIncreaseWishWeightOfSamePlant : GamePlaySkillBase {
  void OnStart() override { Player().m_wishItemMgr->AddSameSlotRatio(IntParam(0), DividedByTenThousand(1)); }
};

// Spells may give mana back.
struct GPSkillRunAoShuSkillReateReturnMP : GamePlaySkillBase {
  void OnStart() override {
    GPSkillTempData& perks = *Player().m_GPSkillTempData;
    perks.m_runAoShuReturnMPRate = TenThousandths(0);
    perks.m_runAoShuReturnMPNum = IntParam(1);
    perks.m_runAoShuReturnMPLimit = IntParam(2);
  }
};

// Payments are waived with some luck, a few times. The times that are left go on in the next stage.
struct GPSkillRefreshFreeProbability : GamePlaySkillBase {
  void OnStart() override {
    GPSkillTempData& perks = *Player().m_GPSkillTempData;
    perks.m_refreshFreeRate = TenThousandths(0);
    const bool isCarried = CarriedParam() > 0;
    if (IsNewSelect() || isCarried) perks.m_refreshFreeCnt = isCarried ? CarriedParam() : IntParam(1);
  }
  int32_t GetParam() const override { return Player().m_GPSkillTempData->m_refreshFreeCnt; }
};

struct GPRandomGenRewardItem : GamePlaySkillBase {
  void OnStart() override {
    if (!IsNewSelect() || !Player().m_rewardTaskMgr->GenTaskItem(IntParam(0))) return;
    Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_GEN_REWARD_TASK, Player().PlayerID, Queueing::Merge);
  }
};

struct GPSkillDecreAoShuCostMP : GamePlaySkillBase {
  void OnStart() override {
    Player().m_GPSkillTempData->m_decreCostMpRate += TenThousandths(0);
    Player().SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_CHANGE_MP);
  }
};

// Refreshes cost nothing for a while. BattlePlayer counts the time down, beginning in this very frame, and
// remembers with a -1 that it is over.
struct GPSkillInfiniteSun : GamePlaySkillBase {
  void OnStart() override {
    const int32_t carried = Player().CreateParam().InfiniteSunLeftTime;
    const bool isOver = carried == -1;
    const FP left = carried >= 1 ? FP(carried) : Param(0);
    Set(!isOver, isOver ? FP(-1) : Context().deltaTime + left);
    Player().SendVisualEvent(EntityVisualEvent::LEVEL_INFINITE_SUN_STATE_CHG);
  }
  void OnDestroy() override { Set(false, FP::Zero); }
  void Set(bool isOn, FP left) {
    Player().m_GPSkillTempData->m_isHasInfiniteSunEffect = isOn;
    Player().m_GPSkillTempData->m_infiniteSunCurTime = left;
  }
};

struct GPSkillAddFreeChipCnt : GamePlaySkillBase {
  void OnStart() override { Player().m_GPSkillTempData->m_freeWishCnt += IntParam(0); }
};

}  // namespace

std::span<const GamePlaySkillRow> GoldPerks() {
  static constexpr GamePlaySkillRow kPerks[] = {
      {GamePlaySkillFuncType::GPSF_GetSunGoldNow, MakePerk<GPSkillGetSunGoldNow>},
      {GamePlaySkillFuncType::GPSF_InterestSunGold, MakePerk<GPSkillInterestSunGold>},
      {GamePlaySkillFuncType::GPSF_LevelWaveEndAddSunGold, MakePerk<GPSkillLevelWaveEndAddSunGold>},
      {GamePlaySkillFuncType::GPSF_FreeRefreshAtStart, MakePerk<GPSkillFreeRefreshAtStart>},
      {GamePlaySkillFuncType::GPSF_IncreaseWishCoinBeforeWave, MakePerk<GPSKillAddWishCoinBeforeWave>},
      {GamePlaySkillFuncType::GPSF_IncreaseWeightOfSamePlant, MakePerk<GPSkillIncreaseWishWeightOfSamePlant>},
      {GamePlaySkillFuncType::GPSF_AddDropLibraryToAllMonsters, MakePerk<GPSkillAddDropLibraryToAllMonsters>},
      {GamePlaySkillFuncType::GPSF_AoShuDamageRatio, MakePerk<GPSkillAoShuDamageRatio>},
      {GamePlaySkillFuncType::GPSF_GetMPNow, MakePerk<GPSkillGetMPNow>},
      {GamePlaySkillFuncType::GPSF_WishRateReturnChip, MakePerk<GPSkillWishRateReturnChip>},
      {GamePlaySkillFuncType::GPSF_RunAoShuSkillRateReturnMP, MakePerk<GPSkillRunAoShuSkillReateReturnMP>},
      {GamePlaySkillFuncType::GPSF_RefreshFreeProbability, MakePerk<GPSkillRefreshFreeProbability>},
      {GamePlaySkillFuncType::GPSF_RandomGenRewardTask, MakePerk<GPRandomGenRewardItem>},
      {GamePlaySkillFuncType::GPSF_DecreAoShuCostMP, MakePerk<GPSkillDecreAoShuCostMP>},
      {GamePlaySkillFuncType::GPSF_InfiniteSun, MakePerk<GPSkillInfiniteSun>},
      {GamePlaySkillFuncType::GPSF_AddFreeChipCnt, MakePerk<GPSkillAddFreeChipCnt>},
  };
  return kPerks;
}

}  // namespace BattleCore
