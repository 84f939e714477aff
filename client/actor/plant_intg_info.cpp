/*
 * Fills and updates the panel at a plant. Awake loads it, finds its nodes and draws the plates;
 * for a universal plant, or when the layout can't be loaded, the handles stay null. Plates are
 * redrawn on an event, while a change of hit points merely sets a flag that LateUpdate picks up
 * before it fades the bar. An offered quick merge is kept as a delegate, which is asked again when
 * the player taps.
 */
#include "client/actor/plant_intg_info.h"

#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "client/effect/effect_sys.h"
#include "client/effect/merge_moment.h"
#include "config/rows/battle_item.h"
#include "core/resources/vq_resources.h"
#include "core/time/game_time.h"
#include "engine/ui/sprite.h"
#include "engine/ui/text.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/save/save_records.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/param_config_mgr.h"

using BattleCore::PlantEntity;

namespace {

constexpr uint32_t kOfLevel = 1, kOfSwallowed = 2;  // kinds of plates: merge level, plants it has swallowed
// Alpha falls by 5 a second, so a full bar is gone 0.2 seconds after its time is up.
constexpr float kSeenSeconds = 3, kHideSpeed = 5;   // for the bar of hit points
const Vec3 kMiddle{0, 0, 0.45f}, kFlat{90, 0, 0};
const Vec3 kBesideLevel{-0.62f, 0.03f, 0}, kInPlaceOfLevel{-0.28f, 0, 0};

// The levels of hybrids are shown after the highest level of normal plants.
int32_t ShownLevel(const PlantEntity& plant) {
  const bool isHybrid = plant.PlantType() == BattleCore::BattlePlantType::HYBRID_PLANT_TYPE;
  // If the parameter is 10, a hybrid of merge level 2 shows 12, and a normal plant of that level
  // shows 2.
  return plant.MergeLv() + (isHybrid ? ParamConfigMgr::Instance().GetIntParam(FuncIdDef::BattleMaxMergeLv) : 0);
}

void ShowPlate(const Node& icon, uint32_t kind, int32_t level) {
  const auto plate = PlantTables().GetMergeLvIcon(kind, static_cast<uint32_t>(level));
  // Without a row for this level the old sprite stays, but the number below still changes.
  if (plate) icon.Find("Plate")->Get<Sprite>()->SetSprite(plate->IconName);
  icon.FindBelow("m_text")->Get<Text>()->SetText(std::to_string(level));
}

}  // namespace

float RightEdge(const BattleCore::GridGraphData& shape, float cell) {
  int32_t filled = 0;
  for (int32_t x = 0; x < shape.W; ++x) {
    if (shape.CheckIsFill(x, 0)) filled = x + 1;
  }
  // In a shape 3 wide whose lowest row has columns 0 and 1 filled, filled is 2, and with cells of
  // 1 the edge is at 2 - 1.5 = 0.5. A row with nothing filled gives the left edge, -1.5.
  return cell * (static_cast<float>(filled) - static_cast<float>(shape.W) / 2);
}

void PlantIntgInfo::Awake() {
  auto& plant = static_cast<PlantEntity&>(Entity());
  const BattleCore::BattleLevelLogic& logic = *plant.Context().logic;
  const bool isTower = logic.LogicType() == BattleCore::BattleLevelLogicType::ElementTowerType;
  // The component needs its LateUpdate just for the bar. The plates and the arrow are changed by
  // calls and events, so they work while it is disabled.
  SetEnabled(logic.IsDuel() || isTower);
  if (plant.PlantType() == BattleCore::BattlePlantType::UNIVERSAL_PLANT_TYPE) return;
  const Handle<Node> info = VqResources::AllocGameObject("Model/Plant/PlantIntgInfo", &Actor().DisplayRoot());
  if (!info) return;
  info->SetPosition({RightEdge(plant.GraphData(), logic.GetMapInfo().GetGridSize().x.AsFloat()), 0, 0});
  m_hpBg = info->Find("HpBg");
  m_hpBar = info->Find("HpBg/Left/HpBar");
  const bool isOfAttacker = logic.IsDuel() && plant.Side == BattleCore::ActorEntitySide::SideAtk;
  if (isOfAttacker) m_hpBar->Get<Sprite>()->Tint = Color::Hex(0x66F77D);
  Actor().On(BattleCore::EntityVisualEvent::ACTOR_HP_CHANGE).Add<&PlantIntgInfo::OnHpChange>(this);
  if (isTower) {  // here only plants that were hit show a bar
    // This stores the present share in m_hpPart before the bar is hidden. m_isHpDirty starts as
    // true, so without it the first LateUpdate would see a change and show the bar of a plant that
    // wasn't hit.
    ShowHp(plant.Data->Hp(), plant.Data->MaxHp());
    SetHpBarDisplay(false);
  }

  m_mergeLvIcon = info->Find("MegeLvicon");
  m_swallowIcon = info->Find("SwallowIcon");
  m_quickMergeArrow = info->Find("GoQmArrow");
  RefreshMergeLv();
  // Added only once the icons are found, as RefreshMergeLv uses their handles without checking
  // them.
  GameEvent::AddListener<&PlantIntgInfo::RefreshMergeLv>(IBattleUI_Event::OnRefreshPlantMergeLv, this);
  GameEvent::Get<IBattleUI>().OnRefreshTempActorsArrow(true);
}

void PlantIntgInfo::OnDestroy() {
  GameEvent::RemoveListener<&PlantIntgInfo::RefreshMergeLv>(IBattleUI_Event::OnRefreshPlantMergeLv, this);
}

bool PlantIntgInfo::IsSwallowShown() const {
  const auto& plant = static_cast<const PlantEntity&>(Entity());
  return plant.SwallowNum() > 0 && !plant.IsMaxLv() && plant.OwnPlayer->CanMergeSwallowPlant(plant.PlantID());
}

void PlantIntgInfo::RefreshMergeLv() {
  const auto& plant = static_cast<const PlantEntity&>(Entity());
  const bool isOff = SavedSetting(SystemSaveData::battlePlantComposeLvOff) > 0;
  m_mergeLvIcon->SetActive(!isOff);
  m_hpBg->SetPosition(isOff ? kInPlaceOfLevel : kBesideLevel);
  const int32_t level = ShownLevel(plant);
  ShowPlate(*m_mergeLvIcon, kOfLevel, level);
  m_swallowIcon->SetActive(IsSwallowShown());
  ShowPlate(*m_swallowIcon, kOfSwallowed, plant.SwallowNum());
}

void PlantIntgInfo::SetCurPlantIsCanQuickMerge(bool canMerge, const CanQuickMerge& check) {
  // For plants of others, and without an arrow, the check is dropped even if canMerge is true, so
  // QuickMergeCheck is empty there.
  const bool isOffered = canMerge && Actor().IsSelf() && m_quickMergeArrow;
  if (m_quickMergeArrow) m_quickMergeArrow->SetActive(isOffered);
  m_canQuickMerge = isOffered ? check : CanQuickMerge();
}

bool PlantIntgInfo::ManuallyTriggerQuickMerge() const {
  const uint32_t actorId = Actor().ActorID();
  // The partner may have gone since the offer was made, so the check is asked again before the
  // event is sent.
  if (!m_canQuickMerge || !m_canQuickMerge(0, actorId)) return false;
  GameEvent::Get<IBattleUI>().OnItemClickQuickMerge(0, actorId);
  return true;
}

void PlantIntgInfo::LateUpdate() {
  if (!m_hpBg || Entity().IsDied()) return;
  // Clearing the flag here means that several hits in one frame redraw the bar once.
  if (std::exchange(m_isHpDirty, false)) ShowHp(Entity().Data->Hp(), Entity().Data->MaxHp());
  m_hideTime -= GameTime::deltaTime;
  if (m_hideTime <= 0 && m_alpha > 0) SetAlpha(m_alpha - GameTime::deltaTime * kHideSpeed);
}

void PlantIntgInfo::ShowHp(int32_t hp, int32_t maxHp) {
  if (!m_hpBg || maxHp < 1) return;
  const float part = std::clamp(static_cast<float>(hp) / static_cast<float>(maxHp), 0.0f, 1.0f);
  // An unchanged share returns early, so it doesn't start the three seconds anew.
  if (part == m_hpPart) return;
  m_hpPart = part;
  // Scales the parent instead of the bar, so the bar shrinks towards the parent's origin and not
  // towards its own middle.
  m_hpBar->Parent()->Scale.x = part;
  // Taking the larger value keeps the infinite time that SetHpBarDisplay(true) has set.
  m_hideTime = std::max(m_hideTime, kSeenSeconds);
  SetAlpha(1);
}

void PlantIntgInfo::SetHpBarDisplay(bool isShown) {
  if (!m_hpBg) return;
  // Infinity stays infinity however often LateUpdate subtracts from it, so the bar doesn't fade.
  m_hideTime = isShown ? std::numeric_limits<float>::infinity() : 0;
  SetAlpha(isShown ? 1 : 0);
}

void PlantIntgInfo::SetAlpha(float alpha) {
  // The last step of a fade can go below 0, and a negative value mustn't reach the cast to
  // uint8_t.
  m_alpha = std::max(alpha, 0.0f);
  m_hpBg->SetActive(m_alpha > 0);
  for (const Handle<Node>& part : {m_hpBg, m_hpBar}) {
    part->Get<Sprite>()->Tint.a = static_cast<uint8_t>(255 * m_alpha);
  }
}

void PlantIntgInfo::ShowMergeSuccEffect() {
  // The light is made at the first merge and used again for later ones.
  if (!m_light) {
    m_light = new Node("Light", &Actor().DisplayRoot());
    m_light->SetPosition(kMiddle);
    m_light->Rotation = Quat::FromEuler(kFlat);
  }
  Actor().Model().Play("idle", true);  // it jumps out of the light, and needn't land
  MergeMoment{.Figure = Actor().Model().GetNode(), .Mark = m_mergeLvIcon, .Light = m_light}.Play();
  constexpr uint32_t kStrongest = 9, kNewHybrid = 56;
  const auto& plant = static_cast<const PlantEntity&>(Entity());
  const bool isHybrid = plant.PlantType() == BattleCore::BattlePlantType::HYBRID_PLANT_TYPE;
  // The plates are enough for ordinary merges. A hybrid gets its own effect even when it also has
  // the highest level.
  if (!isHybrid && !plant.IsMaxLv()) return;
  EffectParam effect = EffectSys::CommonEffect(isHybrid ? kNewHybrid : kStrongest);
  effect.Limit = EffectNumLimitType::MergeEffect;
  effect.Force = true;
  EffectSys::Instance().CreateWorldPosEffect(effect,
                                             Actor().PointPosition(BattleCore::DummyPoint::DM_ACTOR_S_BREAST));
}
