/*
 * Lays tappable areas over the own hero and pets and draws the circle of their attack range.
 * BattleClickAreas binds one BattlePlayerClickWidget to each own actor, when it is created and
 * again at each gameplay start. A widget keeps the actor's id rather than the actor and looks him
 * up anew whenever it needs him. A tap works out the range from the tables and shows circle and
 * tip, while the ShowAtkRange event brings a ready range along. The event that closes the tip also
 * hides the circle, and an actor's death sends that same event.
 */
#include "features/battle/main/click_areas.h"

#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_entity.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"
#include "client/actor/actor_manager.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "config/rows/fashion.h"
#include "config/rows/pet.h"
#include "features/battle/tips/battle_tips.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "ui/button/ui_button.h"
#include "ui/window/ui_sys.h"

using BattleCore::ActorEntityType;

namespace {

constexpr float kAboveFeet = 0.5f;
// The width of the circle for a range of 1 in the tables: it is drawn a little smaller than the range.
constexpr float kWidthOfRange = 2 * 0.8f;

// Goes 0.5 up along z before the conversion, so that what is placed with it lies above the feet.
Vec3 OnScreen(Vec3 place) { return UISys::Instance().ConvertToUISpace(place + Vec3(0, 0, kAboveFeet)); }

// What the build of the hero's gun adds to the range of its first sub-skill.
float MoreRange(BattleCore::ActorRef hero, const ResDef::FashionConfig& gun) {
  const BattleCore::BuildConfigMgr& builds = ShownBattle().Config().Build;
  const BattleCore::BuildConfig* build = builds.GetBuildConfig(gun.BuildID);
  if (!build) return 0;
  // The way leads from the build to its group of effects, and from the first effect there to the
  // skill and sub-skill that it names; further effects don't count. The result is a share and not
  // a distance: RangeOf multiplies by 1 plus this value, so 0 leaves the range as it is.
  const auto& effects = builds.GetAffixSkillEffectGourpCfgs(build->AffixEffectGroupID);
  const BattleCore::AffixSkillEffectCfg* effect =
      effects.Empty() ? nullptr : builds.GetAffixSkillEffectCfg(effects[0]->AffixEffectLinkID);
  if (!effect) return 0;
  return BattleCore::ActorAttrHelper::GetShownSkillAttr(hero, BattleCore::ActorAttrDataType::ShootRange,
                                                        effect->SkillID, effect->AddSubSkillID[0])
      .AsFloat();
}

// The width of the circle, with the fraction cut off. An AttackRange of 100 gives 100 * 1.6 = 160;
// for a hero whose build adds 0.25 it becomes 160 * 1.25 = 200. Without a table row or a worn gun
// it is 0.
uint32_t RangeOf(const GameActor& actor) {
  if (actor.ActorType() == ActorEntityType::ePet) {
    const auto pet = PetTables().GetPetBaseCfg(actor.Entity().ActorConfigId());
    return pet ? static_cast<uint32_t>(static_cast<float>(pet->AttackRange) * kWidthOfRange) : 0;
  }
  constexpr auto kGun = ResDef::FashionType::GunFashionType;
  // The gun is that of the current player, whoever `actor` is, so this fits the own hero only.
  // BattleClickAreas keeps to that by taking only actors that are IsSelf().
  const uint32_t worn = CurPlayer() ? CurPlayer()->FashionData->GetWearingFashionIdByFashionType(kGun) : 0;
  const auto gun = worn != 0 ? FashionTables().GetFashionConfig(worn) : nullptr;
  if (!gun) return 0;
  const float range = static_cast<float>(gun->AttackRange) * kWidthOfRange;
  return static_cast<uint32_t>(range * (1 + MoreRange(actor.Entity(), *gun)));
}

}  // namespace

void BattlePlayerClickWidget::RegisterEvent() {
  AddUIEvent<&BattlePlayerClickWidget::HideAtkRange>(IBattleUI_Event::OnClickBattlePlantTipUIClose);
  AddUIEvent<&BattlePlayerClickWidget::ShowAtkRange>(IBattleUI_Event::ShowAtkRange);
}

void BattlePlayerClickWidget::Bind(uint32_t actorId, float size) {
  ActorId = actorId;
  Show(true);  // the widget may be hidden since its last actor died
  // Places the area at once, so that it doesn't spend a frame where its last actor stood.
  OnUpdate();
  m_btnSelf->GetNode()->GetRect()->SizeDelta = {size, size};
}

// Placed in each frame: on the screen the actor moves also when the window changes its size.
void BattlePlayerClickWidget::OnUpdate() {
  const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(ActorId);
  if (actor) m_go->SetWorldPosition(OnScreen(BattleCoreUtil::ToPlace(actor->Entity().transform.Position())));
}

void BattlePlayerClickWidget::OnClickSelfBtn() {
  const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(ActorId);
  if (!actor) return;
  // While the circle is shown, another tap leaves it as it is and only asks for the tip again.
  const bool isShown = m_range && m_range->m_go->ActiveSelf();
  if (ShownBattle().GetCurBattlePlayer() && !isShown) {
    // The circle lies around the feet themselves, so the shift of OnScreen is left out here.
    const Vec3 feet = BattleCoreUtil::ToPlace(actor->Entity().transform.Position());
    ShowRange(UISys::Instance().ConvertToUISpace(feet), RangeOf(*actor));
  }
  ShowBattleTip(*actor);
  constexpr int32_t kTapSound = 200;
  UIButton::PlaySound(kTapSound);
}

void BattlePlayerClickWidget::ShowAtkRange(Vec3 place, uint32_t range) { ShowRange(OnScreen(place), range); }

void BattlePlayerClickWidget::ShowRange(Vec3 place, uint32_t range) {
  // Made at the first use and then kept; later calls only move its root and set a new width.
  if (!m_range) m_range = CreateWidgetByType<AttackRangeWidget>(m_tfRoot);
  m_tfRoot->SetWorldPosition(place);
  m_range->SetAttackRangeVal(range);
  m_range->IsShowAttackRange(true);
}

void BattlePlayerClickWidget::HideAtkRange() {
  if (m_range && m_range->m_go->ActiveSelf()) m_range->IsShowAttackRange(false);
}

void BattleClickAreas::RegisterEvent() {
  AddUIEvent<&BattleClickAreas::ShowPlayerActorClickWidget>(IBattleLogicEvent_Event::OnGameplayStart);
  AddUIEvent<&BattleClickAreas::OnActorDied>(IBattleLogicEvent_Event::OnActorDieTrigger);
}

void BattleClickAreas::ShowPlayerActorClickWidget() {
  constexpr float kOfHero = 200, kOfPet = 100;
  std::vector<const GameActor*> actors;
  if (ShownBattle().GetCurBattlePlayer()) {
    for (ActorEntityType type : {ActorEntityType::eGamePlayer, ActorEntityType::ePet}) {
      for (const GameActor* actor : ActorManager::Instance().GetAllActorByType(type)) {
        if (actor->IsSelf()) actors.push_back(actor);
      }
    }
  }
  // Without an own battle player the list is empty, so no area is bound to an actor.
  ShowAll(m_areas, actors, m_go, m_itemArea, [&](auto& item, auto& actor) {
    const bool isPet = actor->ActorType() == ActorEntityType::ePet;
    item.Bind(actor->ActorID(), isPet ? kOfPet : kOfHero);
  });
}

// The tip about a hero or pet closes when he dies.
void BattleClickAreas::OnActorDied(uint32_t actorId) {
  for (Handle<BattlePlayerClickWidget> area : m_areas) {
    if (area->ActorId != actorId) continue;
    GameEvent::Get<IBattleUI>().OnClickBattlePlantTipUIClose();
    // With the id cleared, a second death event for the same actor finds no area and closes no
    // other tip.
    area->ActorId = 0;
    area->Show(false);
  }
}
