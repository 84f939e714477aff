#include "features/battle/merge_board/board_effects.h"

#include "battle/actor/plant_entity.h"
#include "battle/entity/visual_records.h"
#include "battle/level/battle_level_logic.h"
#include "client/actor/actor_manager.h"
#include "client/audio/audio_sys.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "config/rows/effect.h"
#include "config/rows/level.h"
#include "core/time/game_time.h"
#include "core/util/vq_zunda_util.h"
#include "engine/motion/tween.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/tables/common_effect_config_mgr.h"
#include "ui/window/ui_sys.h"

using BattleCore::BattleLevelLogic;

namespace {

constexpr int32_t kSysSoundAddSun = 239, kSysSoundFuBenHuoBi = 1003, kSysSoundWishBoomFly = 258;
constexpr uint32_t kFlyingGold = 11, kFlyingChip = 145;

Vec3 InUi(Vec3 place) { return UISys::Instance().ConvertToUISpace(place); }
void PlaySound(int32_t sound) { AudioSys::GameMgr().PlayAudioEffect(sound); }

// The burst for gold from a merge: stronger plants shine brighter.
uint32_t GoldBurst(int32_t mergeLv) {
  constexpr uint32_t kByLevel[] = {10, 59, 60, 61, 110, 143, 144, 145, 146};
  constexpr int32_t kHighest = std::size(kByLevel);
  return kByLevel[std::clamp(mergeLv, 1, kHighest) - 1];
}

float Seconds(uint32_t effectId) {
  const auto row = CommonEffectConfigMgr::Instance().GetCommonEffectConfig(effectId);
  return row ? row->DurTime : 0;
}

}  // namespace

void BoardEffects::BindMemberProperty() {
  if (const BattleLevelLogic* level = ShownBattle().Logic()) m_createStage = level->GetCurProgress();
}

void BoardEffects::RegisterEvent() {
  using L = IBattleLogicEvent_Event;
  AddUIEvent<&BoardEffects::OnPlantAddGold>(L::OnPlantAddGold);
  AddUIEvent<&BoardEffects::OnBeginAddGold>(L::OnLevelBeginAddGold);
  AddUIEvent<&BoardEffects::OnVectorAddGold>(L::OnVectorAddGold);
  AddUIEvent<&BoardEffects::OnDropChipBox>(L::OnDropChipBox);
}

// --- Effects that come back when their time is over

Handle<UIEffectGo> BoardEffects::CreateEffect(uint32_t effectId, Vec3 place) {
  std::vector<Handle<UIEffectGo>>& idle = m_idle[effectId];
  Handle<UIEffectGo> effect;
  if (idle.empty()) {
    effect = CreateUIEffect(effectId, m_go);
  } else {
    effect = idle.back();
    idle.pop_back();
    effect->SetActive(true);
  }
  if (!effect) return effect;
  effect->m_GoObj()->SetWorldPosition(place);
  m_playing.push_back({effectId, effect, GameTime::time + Seconds(effectId)});
  return effect;
}

void BoardEffects::OnUpdate() {
  std::erase_if(m_playing, [&](const Playing& each) {
    if (GameTime::time < each.endTime) return false;
    each.effect->SetActive(false);
    m_idle[each.effectId].push_back(each.effect);
    return true;
  });
}

void BoardEffects::ShowMerge(Vec3 place) {
  constexpr uint32_t kEffectPlantMergeUIEff = 57;
  CreateEffect(kEffectPlantMergeUIEff, place);
}

// --- Gold and chips

// While the player sets up his first field, gold is counted without coins that fly.
bool BoardEffects::IsStageOfCreation() const {
  const BattleLevelLogic* level = ShownBattle().Logic();
  return level && level->GetCurProgress() == m_createStage;
}

void BoardEffects::OnPlantAddGold(const BattleCore::PlayerPlantAddGoldParam* gold) {
  if (IsStageOfCreation()) {
    if (BattleHud* hud = BattleHud::Open()) hud->RefreshGold();
    return;
  }
  const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(gold->plantActorID);
  if (!actor) return;
  const Vec3 place = actor->PointPosition(BattleCore::DummyPoint::DM_ACTOR_S_BREAST);
  BurstGold(InUi(place), static_cast<BattleCore::PlantEntity&>(actor->Entity()).MergeLv());
}

void BoardEffects::OnBeginAddGold() {
  constexpr uint32_t kEffectWaveSunBox = 110;
  const auto map = BattleSys::Instance().DataMgr.ShownMap();
  if (!map) return;
  const Vec3 place = InUi({map->BeginAddGoldEffPos.X, 0, map->BeginAddGoldEffPos.Y});
  CreateEffect(kEffectWaveSunBox, place);
  BurstGold(place, 1);
}

void BoardEffects::OnVectorAddGold(const BattleCore::VectorAddGoldParam* gold) {
  if (!gold->ForceShow && IsStageOfCreation()) {
    if (BattleHud* hud = BattleHud::Open()) hud->RefreshGold();
    return;
  }
  BurstGold(InUi(BattleCoreUtil::ToPlace(gold->Position)), 1);
  PlaySound(kSysSoundFuBenHuoBi);
}

void BoardEffects::OnDropChipBox(const BattleCore::PlayerDropChipBoxParam* box) {
  constexpr uint32_t kEffectSingleWishBoom = 143, kEffectMultiWishBoom = 144;
  const bool isOne = box->AddChipNum < 2;
  StartCoroutine("Chips",
                 Burst(this, isOne ? kEffectSingleWishBoom : kEffectMultiWishBoom,
                       InUi(BattleCoreUtil::ToPlace(box->Position)), {kFlyingChip, isOne ? 1 : 3, false}));
  PlaySound(kSysSoundFuBenHuoBi);
}

void BoardEffects::BurstGold(Vec3 place, int32_t mergeLv) {
  PlaySound(kSysSoundAddSun);
  StartCoroutine("Gold", Burst(this, GoldBurst(mergeLv), place, {kFlyingGold, 3, true}));
}

// After the burst the coins or chips leave its place one after another.
Routine BoardEffects::Burst(BoardEffects* self, uint32_t burstId, Vec3 place, Flight flight) {
  constexpr float kBurst = 0.5f, kInterval = 0.1f;
  self->CreateEffect(burstId, place);
  co_await WaitSeconds(kBurst);
  if (!flight.isGold) PlaySound(kSysSoundWishBoomFly);
  for (int32_t i = 0; i < flight.count; ++i) {
    self->Fly(flight, place, i == 0);
    co_await WaitSeconds(kInterval);
  }
}

void BoardEffects::Fly(const Flight& flight, Vec3 place, bool isFirst) {
  constexpr float kScatter = 0.4f;
  BattleHud* hud = BattleHud::Open();
  if (!hud) return;
  const auto aside = [] { return VqZundaUtil::RandomRangeFloat(-kScatter, kScatter); };
  const Handle<UIEffectGo> coin = CreateEffect(flight.effectId, place + Vec3(aside(), aside(), 0));
  if (!coin) return;
  const Vec3 counter = flight.isGold ? hud->GetGoldNodePos() : hud->GetChipNodePos();
  Tween way = Tween::Move(coin->m_GoObj(), counter, Seconds(flight.effectId));
  way.Curve(Ease::OutQuad);
  if (isFirst) way.Done(Delegate<void()>::Fn(this, [this, isGold = flight.isGold] { Arrive(isGold); }));
  way.Start();
}

void BoardEffects::Arrive(bool isGold) {
  BattleHud* hud = BattleHud::Open();
  if (!hud) return;
  isGold ? hud->PlayGetGoldEffect() : hud->PlayGetChipEffect();
}
