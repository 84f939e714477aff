/*
 * Translates events of the battle's level logic into game events, tips, music and skill offers for
 * the client. Register makes this one object the view of the level logic, and OnEntityEvent then
 * looks up the handler by the event's number. Plain cases are rows of kEvents with a template that
 * raises one game event; cases with conditions or several effects have a function of their own.
 * Many handlers first compare the player named in the event with the current one, because the
 * battle also tells of other players. The handlers keep no state here: they ask the battle core
 * and BattleSys each time.
 */
#include "client/battle/control/level_logic_visual.h"

#include <array>

#include "battle/actor/actor_entity.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_item_data.h"
#include "battle/entity/entity.h"
#include "battle/entity/visual_records.h"
#include "battle/player/battle_player.h"
#include "client/audio/audio_sys.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/numbers/damage_tips_mgr.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/text/tips.h"

using BattleCore::BattleGamePlayStage;
using BattleCore::BattleLevelLogicType;
using BattleCore::BattlePlayer;
using BattleCore::EntityTypeDefine;
using BattleCore::EntityVisualEvent;
using BattleCore::EntityVisualFactory;
using BattleCore::VisualParam;

namespace {

using L = IBattleLogicEvent;
using UI = IBattleUI;
using Tell = void (*)(const VisualParam& param);

// Without a current player nobody counts as this player, so the `Own` handlers stay silent.
bool IsSelf(uint64_t role) { return CurPlayer() && CurPlayer()->roleid == role; }
// For events whose plain number is a role id. Events with a record name the player in a field of
// the record instead.
bool IsSelf(const VisualParam& param) { return IsSelf(static_cast<uint64_t>(param.Number())); }
// Whether nobody looks on: the client catches up with a running battle, or shows a replay.
bool IsUnattended() { return ShownBattle().IsTraceReadyStatus() || ShownBattle().IsVisitMode(); }

// The types in `A` are deduced from the event and from the values, and both must agree exactly. An
// event that takes a bool can't be raised with an int by mistake: it doesn't compile.
template <class Interface, class... A>
void Send(void (Interface::*event)(A...) const, A... values) {
  (GameEvent::Get<Interface>().*event)(values...);
}

// Raises a game event without values: `Always`, or with `Own` only when the battle's event is about this player.
template <auto kEvent>
void Always(const VisualParam&) {
  Send(kEvent);
}
// The number only picks the player and isn't handed on. Listeners have to read the new value
// themselves.
template <auto kEvent>
void Own(const VisualParam& param) {
  if (IsSelf(param)) Send(kEvent);
}

// Has no body on purpose of the match below: an event that doesn't take exactly one value finds no
// `Type`, and its row in the table fails to compile.
template <auto kEvent>
struct ValueOf;
template <class Interface, class T, void (Interface::*kEvent)(T) const>
struct ValueOf<kEvent> {
  using Type = T;
};

// Raises a game event with the value of the battle's event: `Number` hands on a number, `Record` a record.
template <auto kEvent>
void Number(const VisualParam& param) {
  // The cast fits the battle's number to whatever type the game event declares, so one template
  // serves ids, counts and flags.
  Send(kEvent, static_cast<typename ValueOf<kEvent>::Type>(param.Number()));
}
template <auto kEvent>
void OwnNumber(const VisualParam& param) {
  // The same number is tested as a role id and then handed on, so listeners receive this player's
  // id.
  if (IsSelf(param)) Number<kEvent>(param);
}
// Finds the record's type from the event's parameter: `const X*` loses the pointer first, then the
// const, and leaves `X`. The other way round the const would stay, since it belongs to what is
// pointed at.
template <auto kEvent>
using RecordOf = std::remove_const_t<std::remove_pointer_t<typename ValueOf<kEvent>::Type>>;
template <auto kEvent>
void Record(const VisualParam& param) {
  // Hands on the record's address; no copy is made here.
  Send(kEvent, &param.Record<RecordOf<kEvent>>());
}
template <auto kEvent>
void OwnRecord(const VisualParam& param) {
  // Works for records that spell the field `playerId`; those with `PlayerId` go through
  // PerkRecord, which has one more condition.
  if (IsSelf(param.Record<RecordOf<kEvent>>().playerId)) Record<kEvent>(param);
}
template <auto kEvent>
void PerkRecord(const VisualParam& param) {
  const BattlePlayer* player = OwnBattlePlayer();
  // A player who is out of the fight, or isn't in this battle at all, gets no news of perks.
  if (player && !player->IsDied() && IsSelf(param.Record<RecordOf<kEvent>>().PlayerId)) Record<kEvent>(param);
}

// Two events for one change: the first only for this player and without a value, the second for
// whichever player it was, with the number.
void PlayerHp(const VisualParam& param) {
  Own<&L::OnHpChange>(param);
  Number<&L::OnPlayerHpChg>(param);
}
void PlayerMp(const VisualParam& param) {
  // In a duel the other side's change is passed on as well.
  if (ShownBattle().IsDuel() || IsSelf(param)) Number<&L::OnMpChange>(param);
}
void Exp(const VisualParam&) {
  Send(&L::OnExpChange);
  Send(&L::OnShowGMTotalAttrValTips);
}
void SkillCostMp(const VisualParam& param) {
  const auto& cost = param.Record<BattleCore::SkillCostMPInfo>();
  if (IsSelf(cost.PlayerId)) Send(&L::OnSkillCostMP, cost.SkillId);
}
void BuffTip(const VisualParam& param) {
  const auto& tip = param.Record<BattleCore::BuffFuncShowTipParam>();
  if (OwnBattlePlayer() && !OwnBattlePlayer()->IsDied() && IsSelf(tip.PlayerID))
    Send(&L::OnShowBuffTip, tip.TextID);
}
// Serves two events that carry the same record and differ only in the game event they raise.
template <auto kEvent>
void HideWave(const VisualParam& param) {
  const auto& wave = param.Record<BattleCore::LevelLogicHideWaveParam>();
  if (IsSelf(wave.playerID)) Send(kEvent, wave.time);
}
void PlantCount(const VisualParam& param) {
  // An event without an actor is passed on with null, so listeners must expect that. The
  // static_cast checks nothing: the actor in this event has to be a plant.
  const BattleCore::ActorEntity* actor = param.IsNone() ? nullptr : param.Actor().Remains();
  Send(&L::OnPlayerPlantEntityCntChg, static_cast<const BattleCore::PlantEntity*>(actor));
}
void PlayFightMusic() {
  constexpr int32_t kFight = 3, kWorldBoss = 6;
  const BattleLevelLogicType type = ShownBattle().GetCurBattleLevelLogicType();
  const bool isWorldBoss =
      type == BattleLevelLogicType::WorldBossType || type == BattleLevelLogicType::CrossWorldBossType;
  AudioSys::GameMgr().PlayBmg(isWorldBoss ? kWorldBoss : kFight);
}
// The scale comes first because it depends on whether the new stage is a fight stage; listeners of
// the stage change then find the clock already set. Music starts with the real-time stage only,
// and what follows the return is for the first setup.
void Stage(const VisualParam& param) {
  const auto& stage = param.Record<BattleCore::LevelStateChangeParam>();
  BattleSys::Instance().Speed.ReCalcTimeScale();
  Send(&L::OnLevelStageChg, stage.IsFirstEnter);
  if (stage.Stage == BattleGamePlayStage::RealTimeStage) PlayFightMusic();
  if (stage.Stage != BattleGamePlayStage::InitStage) return;
  DamageTipsMgr::Instance().FreeTipsList();
  BattleSys::Instance().MapEffMgr.DisplayMapSceneItemEffect();
}
void RelaySpeed(const VisualParam&) {
  ShownBattle().OnRelaySpeedChange();
  // In a team battle the scale is taken from the relay's speed-up, so it is worked out again once
  // the core has handled the change.
  BattleSys::Instance().Speed.ReCalcTimeScale();
}
// The event goes out for whichever player fell, but the offer opens for this player alone.
void Relive(const VisualParam& param) {
  Number<&L::OnPlayerShowReliveUI>(param);
  if (IsSelf(param)) BattleSys::Instance().Offers.ShowReliveUI();
}
void SelectSkill(const VisualParam& param) {
  const auto& offer = param.Record<BattleCore::RandomBuildNormalData>();
  // An offer needs somebody to answer it. While the client catches up or shows a replay it is
  // dropped without a window.
  if (!IsSelf(offer.playerId) || IsUnattended() || !BattleSys::Instance().Offers.MayLearn()) return;
  Send(&L::OnSelectRandomBuild);
  BattleSys::Instance().Offers.OnLevelSelectRandomSkill(offer);
}
void StartSkills(const VisualParam& param) {
  // The record may be absent or of another type. The dynamic_cast then gives null, and the window
  // is still asked to open, with no offer to show.
  const auto* offer = dynamic_cast<const Boxed<BattleCore::BattleRollSkillEventParam>*>(param.AnyRecord().Get());
  Send(&UI::ShowStartRandomSkillUI, offer ? &offer->Value : nullptr);
}
void SkillBoxCreated(const VisualParam& param) {
  if (OwnBattlePlayer() && IsSelf(param) && !IsUnattended()) Send(&L::OnSkillBoxCreate);
}
void SkillBoxDropped(const VisualParam& param) {
  const auto& box = param.Record<BattleCore::LearnSkillBoxParam>();
  const BattleCoreSys& core = ShownBattle();
  // The battle tells of a box only once, also if the player can't see it yet.
  if (core.IsTraceReadyStatus() && IsSelf(box.playerId)) {
    return BattleSys::Instance().Offers.ShowLater(box.Data.GID);
  }
  // Boxes of other players do pass, as long as the player is known to the battle; the last
  // argument tells whose box it is.
  if (core.IsCurrBattleFinish() || IsUnattended() || !core.GetPlayerById(box.playerId)) return;
  BattleSys::Instance().Offers.OnGetBoxSkill(box, IsSelf(box.playerId));
}
void WaitingItems(const VisualParam& param) {
  // The event comes in two forms. Without a record its number is the role id and the change counts
  // as not caused by a click; with a record the player and the click are read from there.
  if (!param.AnyRecord()) {
    if (IsSelf(param)) Send(&L::OnAwaitingItemChg, false);
    return;
  }
  const auto& refresh = param.Record<BattleCore::BattleItemRefreshInfo>();
  if (IsSelf(refresh.PlayerId)) Send(&L::OnAwaitingItemChg, refresh.isFromBtnClick);
}
void UnlockedByAd(const VisualParam& param) {
  constexpr int32_t kNoMoreAds = 21001003;
  const auto& unlocked = param.Record<BattleCore::PlayerUnlockItemByADSuccParam>();
  if (!IsSelf(unlocked.playerId)) return;
  // At the limit the player gets a tip in place of the unlock event.
  if (unlocked.IsMaxADlimit) return ShowTip(kNoMoreAds);
  // The item is null for listeners if the data is of another type than BattleItemData.
  Send(&L::OnItemUnlockByADSucc, dynamic_cast<const BattleCore::BattleItemData*>(unlocked.Itemdata.Get()));
}
void BoardFull(const VisualParam& param) {
  constexpr int32_t kNoMorePlants = 21104001;
  if (IsSelf(param)) ShowTip(kNoMorePlants);
}
void BattleEnd(const VisualParam&) { BattleSys::Instance().OnBattleEnd(); }

// To pass on one more battle event, add a row here. An event should have one row only: if it stood
// twice, the later row would replace the earlier one.
constexpr struct {
  EntityVisualEvent event;
  Tell tell;
} kEvents[] = {
    {EntityVisualEvent::RELAY_SPEED_UP_CHANGE, RelaySpeed},
    {EntityVisualEvent::LEVEL_GAMEPLAY_START, Always<&L::OnGameplayStart>},
    {EntityVisualEvent::LEVEL_PLAYER_CHANGE_HP, PlayerHp},
    {EntityVisualEvent::LEVEL_PLAYER_CHANGE_SHIELD, Own<&L::OnSpChange>},
    {EntityVisualEvent::LEVEL_PLAYER_EXP_CHG, Exp},
    {EntityVisualEvent::LEVEL_PLAYER_BATTLE_STRAT_EXP_CHG, Always<&L::OnBattleStartExpChange>},
    {EntityVisualEvent::LEVEL_PLAYER_ADD_EXP, Number<&L::OnAddInBattleExp>},
    {EntityVisualEvent::LEVEL_PLAYER_GOLD_CHG, Own<&L::OnGoldChange>},
    {EntityVisualEvent::LEVEL_PLAYER_CHIP_CHG, Own<&L::OnChipChange>},
    {EntityVisualEvent::LEVEL_PLAYER_PLANT_ADD_GOLD, OwnRecord<&L::OnPlantAddGold>},
    {EntityVisualEvent::LEVEL_CHIP_BOX_ADD_CHIP, Record<&L::OnDropChipBox>},
    {EntityVisualEvent::LEVEL_PLAYER_ADD_GOLD, Own<&L::OnPlayerAddGold>},
    {EntityVisualEvent::LEVEL_POS_ADD_GOLD, OwnRecord<&L::OnVectorAddGold>},
    {EntityVisualEvent::LEVEL_PLAYER_REFRESH_REQUIRED_CHG, Own<&L::OnRefreshRequiredGoldChg>},
    {EntityVisualEvent::LEVEL_PLAYER_CHANGE_MP, PlayerMp},
    {EntityVisualEvent::LEVEL_VISUAL_BATLLE_END, BattleEnd},
    {EntityVisualEvent::LEVEL_STAGE_CHG, Stage},
    {EntityVisualEvent::LEVEL_PLAYER_USE_PROP_DISPLAY, Always<&L::OnRefreshUsePropUI>},
    {EntityVisualEvent::LEVEL_SHOW_RELIVE_UI, Relive},
    {EntityVisualEvent::LEVEL_PLAYER_WAIT_REVIVE_STATE_CHG, Number<&L::OnPlayerWaitReliveStateChg>},
    {EntityVisualEvent::LEVEL_SELECT_RANDOM_SKILL, SelectSkill},
    {EntityVisualEvent::LEVEL_START_GET_RANDOM_SKILL, StartSkills},
    {EntityVisualEvent::LEVEL_SHOW_CUR_LEARN_SKILL_DESC, Always<&L::OnShowGPSkillDescTips>},
    {EntityVisualEvent::LEVEL_LEARN_NEW_BUILD, Always<&L::OnLearnNewBuild>},
    {EntityVisualEvent::LEVEL_HP_RECOVERY_EFFECT, Always<&L::OnHpRecoveryEffectActive>},
    {EntityVisualEvent::LEVEL_LIVING_MONSTER_CNT_CHG, Always<&L::OnMosnterNumChg>},
    {EntityVisualEvent::LEVEL_BOSS_COME, Always<&L::OnBossCome>},
    {EntityVisualEvent::LEVEL_ELITE_MONSTER_COME, Always<&L::OnEliteMonsterCome>},
    {EntityVisualEvent::LEVEL_REFRESH_LEVEL_PROGRESS, Always<&L::OnRefreshLevelProgress>},
    {EntityVisualEvent::LEVEL_PLNAT_DMG_CHG, Always<&L::OnRefreshCurPlayerDamage>},
    {EntityVisualEvent::LEVEL_PET_DMG_CHG, Always<&L::OnRefreshCurPlayerDamage>},
    {EntityVisualEvent::LEVEL_PLAYER_ENTITY_DMG_CHG, Always<&L::OnRefreshCurPlayerDamage>},
    {EntityVisualEvent::LEVEL_BEGIN_ADD_GOLD, Own<&L::OnLevelBeginAddGold>},
    {EntityVisualEvent::LEVEL_INIT_PLANT_FIN, Own<&L::OnLevelInitPlantFin>},
    {EntityVisualEvent::LEVEL_VISUAL_WAVE_CHG, Record<&L::OnVisualWaveChg>},
    {EntityVisualEvent::PLAY_START_LEVEL_EVENT_EFFECT, Number<&L::ShowBattleStartLevelEffect>},
    {EntityVisualEvent::PLAYER_LEARN_ROTATE_GRID_SKILL, Own<&UI::OnShowGridRotateBtn>},
    {EntityVisualEvent::LEVEL_CREATE_SKILL_BOX, SkillBoxCreated},
    {EntityVisualEvent::LEVEL_DROP_SKILL_BOX, SkillBoxDropped},
    {EntityVisualEvent::LEVEL_STAR_MISSION_CHANGE, Always<&L::OnRefreshStarMission>},
    {EntityVisualEvent::LEVEL_GEN_REWARD_TASK, Own<&L::OnGenRewardTask>},
    {EntityVisualEvent::LEVEL_REWARD_TASK_STATE_CHG, Own<&L::OnRewardTaskStateChg>},
    {EntityVisualEvent::LEVEL_GAME_PLAY_SCORE_CHG, OwnNumber<&L::OnGameScoreChg>},
    {EntityVisualEvent::LEVEL_EVENT_BUILD_FETTER, Own<&L::OnTriggerBuildFetter>},
    {EntityVisualEvent::LEVEL_EVENT_BUILD_PROCESSING, Own<&L::OnProcessingNewBuild>},
    {EntityVisualEvent::LEVEL_WAVE_CHALLENGE_SUCC, Always<&UI::ShowBattleChallengeSucc>},
    {EntityVisualEvent::LEVEL_AWAITING_ITEM_INIT, Own<&L::OnAwaitingItemInit>},
    {EntityVisualEvent::LEVEL_AWAITING_ITEM_CHG, WaitingItems},
    {EntityVisualEvent::LEVEL_PUT_MAP_GRID, Number<&L::OnPutMapGrid>},
    {EntityVisualEvent::LEVEL_MAP_GRID_CHG, Number<&L::OnMapGridChg>},
    {EntityVisualEvent::PLAYER_MERGE_ITEM_SUCC, OwnRecord<&L::OnItemMergeSucc>},
    {EntityVisualEvent::PLAYER_PUT_ITEM_SUCC, Own<&L::OnItemPutSucc>},
    {EntityVisualEvent::PLAYER_BULLET_LV_UP, Own<&L::OnBulletLvUp>},
    {EntityVisualEvent::LEVEL_ITEM_UNLOCK_BY_AD, UnlockedByAd},
    {EntityVisualEvent::LEVEL_WISH_SUCC, OwnRecord<&L::WishItemSucc>},
    {EntityVisualEvent::LEVEL_FREE_WISH_SUCC, Own<&L::OnFreeWishSucc>},
    {EntityVisualEvent::LEVEL_FREE_REFRESH_ITEM_CNT_CHANGE, Always<&L::OnFreeRefrshIemCntChange>},
    {EntityVisualEvent::LEVEL_GP_SKILL_UP_PLANT_LV, PerkRecord<&UI::OnGPSKillUpPlantLv>},
    {EntityVisualEvent::LEVEL_GP_SKILL_MULTI_UP_PLANT_LV, PerkRecord<&UI::OnGPSKillMutliUpPlantLv>},
    {EntityVisualEvent::LEVEL_GP_SKILL_CHG_PLANT_REFRESH_LV, PerkRecord<&UI::OnGPSKillChgPlantRefreshLv>},
    {EntityVisualEvent::LEVEL_GP_SKILL_RANDOM_KEEP_HYBRID, PerkRecord<&UI::OnGPSkillRandomKeepHybrid>},
    {EntityVisualEvent::LEVEL_GP_SKILL_SWALLOWING_PLANT, Own<&L::OnGPSkillSwallowingPlant>},
    {EntityVisualEvent::LEVEL_PLANT_ENTITY_CNT_CHG, PlantCount},
    {EntityVisualEvent::LEVEL_PLANT_ENTITY_REACH_MAX, BoardFull},
    {EntityVisualEvent::LEVEL_GP_SKILL_COMM_REPORT, PerkRecord<&UI::OnGPSKillCommReport>},
    {EntityVisualEvent::LEVEL_VERIFY_WAVE_FAILED, Always<&UI::OnVerifyWaveFailed>},
    {EntityVisualEvent::LEVEL_VERIFY_WAVE_START, Record<&UI::OnVerifyWaveStart>},
    {EntityVisualEvent::LEVEL_VERIFY_WAVE_SUCCESS, Number<&UI::OnVerifyWaveSuccess>},
    {EntityVisualEvent::LEVEL_KILL_MONSTER_NUM_CHG, Always<&UI::OnKillMonsterNumChg>},
    {EntityVisualEvent::ACOTR_SKILL_COST_MP, SkillCostMp},
    {EntityVisualEvent::BUFF_SHOW_TIP, BuffTip},
    {EntityVisualEvent::LEVEL_START_SPAWN_MONSTER, Always<&L::OnStartSpawnMonster>},
    {EntityVisualEvent::LEVLE_SHOW_REINFORCE_WARNING, Always<&L::OnShowReinforceWarning>},
    {EntityVisualEvent::LEVEL_ENTITY_JUMP_POINT, Record<&L::OnEntityJumpPoint>},
    {EntityVisualEvent::LEVEL_SHOW_OPEN_HIDE_WAVE_TIP, HideWave<&L::OnShowOpenHideWaveTip>},
    {EntityVisualEvent::LEVEL_HIDE_WAVE_FIGHT_TIP, HideWave<&L::OnStartHideWave>},
    {EntityVisualEvent::LEVEL_ITEM_FUNC_EFF_TRG, Number<&L::OnTriggerItemActEff>},
    {EntityVisualEvent::LEVEL_INFINITE_SUN_CD_TIME, Own<&L::OnInfiniteSunEffectTimeChg>},
    {EntityVisualEvent::LEVEL_INFINITE_SUN_STATE_CHG, Own<&L::OnInfiniteSunEffectStateChg>},
    {EntityVisualEvent::DEBUG_BATTLE_PLANT_ENTITY_CNT_CHG, OwnNumber<&L::OnPlantEntityCntChg>},
};

// Built at compile time, so a lookup is one array access instead of a search through the rows.
// Events without a row stay null. An event whose number is 256 or more can't get a row until the
// array grows: writing past its end stops the compilation.
constexpr auto kByNumber = [] {
  std::array<Tell, 256> tells{};
  for (const auto& [event, tell] : kEvents) tells[static_cast<size_t>(event)] = tell;
  return tells;
}();

}  // namespace

// Asked for a view of the level logic, the factory gets this very object, and its Free does
// nothing because the factory doesn't own it. The lambda holds `this`, so the object has to live
// as long as the factory may use it.
void LevelLogicVisual::Register(EntityVisualFactory& factory) {
  factory.RegVisualFactory(
      EntityTypeDefine::BattleLevelLogic,
      EntityVisualFactory::Alloc::Fn(this, [this](EntityTypeDefine, BattleCore::Entity&) { return this; }),
      EntityVisualFactory::Free::Fn(this, [](EntityTypeDefine, BattleCore::IEntityVisual*) {}));
}

void LevelLogicVisual::OnEntityEvent(EntityVisualEvent event, const VisualParam& param) {
  const auto number = static_cast<size_t>(event);
  // The size is tested before the array is read, and the null test lets events without a row pass
  // in silence; calling their empty entry would crash.
  if (number < kByNumber.size() && kByNumber[number]) kByNumber[number](param);
}
