/*
 * Shows the numbers that rise from actors when they are hit or healed. A hit arrives through
 * SkillImpactCmptVisual::OnHit in CreateDamageTips, which picks a style, takes an idle object and
 * lets Show fill it. One loop timer then moves all numbers in OnUpdate and gives finished objects
 * back to m_idle for reuse. OnEnterBattle has to come before the first hit and OnLeaveBattle at
 * the end, since they fill and clear this store and set m_isHide, which blocks new numbers.
 */
#include "client/battle/numbers/damage_tips_mgr.h"

#include <algorithm>

#include "battle/actor/actor_entity.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/shot/damage_info.h"
#include "client/battle/place/battle_visual_state.h"
#include "client/effect/effect_sys.h"
#include "client/skillview/skill_impact_visual.h"
#include "core/resources/vq_resources.h"
#include "core/time/game_time.h"
#include "core/time/game_timer.h"
#include "core/util/vq_zunda_util.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/sorting_layer.h"
#include "engine/ui/text.h"
#include "game/app/game_layer.h"
#include "game/app/root_mgr.h"
#include "game/gm/client_gm.h"
#include "game/save/save_records.h"
#include "game/tables/pvp_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/house.h"

using BattleCore::DamageInfo;

namespace {

constexpr char kRoot[] = "DamageTipRoot";

// Those of heroes are where the battle has them, also of one who is drawn lower: in duels the clock lies over him.
Vec3 FeetOf(const GameActor& actor) {
  const bool isHero = actor.ActorType() == BattleCore::ActorEntityType::eGamePlayer;
  return isHero ? actor.GetNode()->WorldPosition() : actor.PointPosition(BattleCore::DummyPoint::DM_ACTOR_S_ROOT);
}

// How high above the actor's feet the numbers begin.
float HeightOver(const BattleCore::ActorEntity& actor) {
  // The first test that fits decides, so a boss gets 1 whatever the other tests would say.
  if (actor.IsBoss()) return 1;
  if (actor.IsElite()) return 0.7f;
  return actor.IsPlayer() ? 1.1f : 0.4f;
}

// The effect is made once for each number object that needs it, and plays again whenever that is shown with it.
void ShowHeadShot(Node& text, bool isOn) {
  constexpr char kName[] = "HeadShot";
  constexpr uint32_t kHeadShot = 420;
  Node* effect = text.Find(kName);
  if (!effect && isOn) {
    // Made as a child of the text and named below, so that Find meets it the next time this number
    // object is used.
    const Handle<Node> made = VqResources::AllocGameObject(EffectSys::CommonEffect(kHeadShot).Path, &text);
    if (!made) return;
    effect = made.Get();
    effect->Name = kName;
  }
  if (!effect) return;
  // Switching it off first makes the effect begin anew, even if it was still on from the object's
  // last use. Without a head shot it just stays off.
  effect->SetActive(false);
  effect->SetActive(isOn);
}

// Goes the given part of the way. The clamp keeps a long frame from shooting past the target.
Vec3 Towards(Vec3 from, Vec3 to, float part) { return from + (to - from) * std::clamp(part, 0.0f, 1.0f); }

}  // namespace

// The styles are looked up by their AttrID, the number that GetAttrID returns.
DamageTipsMgr::DamageTipsMgr() : m_styles(&ResDef::DamageFontBaseConfig::AttrID) {
  SkillImpactCmptVisual::OnHit.Add<&DamageTipsMgr::CreateDamageTips>(this);
  ClientGm::Instance().RegGmCmd("damagetips", [](const ClientGm::Words&) {
    DamageTipsMgr& tips = DamageTipsMgr::Instance();
    tips.GmNoDamageTip = !tips.GmNoDamageTip;
  });
}

void DamageTipsMgr::OnEnterBattle() {
  m_isHide = SavedSetting(SystemSaveData::closeBattleDamageTips) > 0;
  m_isAway = false;
  if (m_isHide) return;
  // Makes all number objects at once, so that the first hits needn't wait for them.
  std::vector<Handle<Node>> ready;
  while (ready.size() < kMaxCount) ready.push_back(TakeObject());
  // Given back only after all were taken: if each were freed inside the loop, TakeObject would
  // hand out the same one again.
  for (const Handle<Node>& go : ready) Free(go);
}

void DamageTipsMgr::OnLeaveBattle() {
  // Hits that still arrive now make no numbers, until the next OnEnterBattle reads the setting
  // again.
  m_isHide = true;
  // Must come before the loop below: it moves the numbers on show into m_idle, where they are
  // destroyed with the rest.
  FreeTipsList();
  for (Handle<Node> idle : std::exchange(m_idle, {})) VqResources::DestroyObject(idle);
  GameTimerMgr::Instance().DestroyTimer(m_updateTimer);
  RootMgr::Instance().DestroyRoot(kRoot);
}

void DamageTipsMgr::OnSetAllDamageTipsHide(bool isHide) {
  // Kept apart from m_isHide, so that showing the numbers again doesn't override the player's
  // setting. Numbers already on their way are only made invisible and still run out of time.
  m_isAway = isHide;
  for (const DamageTips& tip : m_damageTips) {
    if (tip.go) tip.go->SetActive(!isHide);
  }
}

void DamageTipsMgr::FreeTipsList() {
  for (const DamageTips& tip : m_damageTips) Free(tip.go);
  m_damageTips.clear();
}

// Chooses the style, and the first case that fits wins. A critical hit with magicType 3 gets 13;
// the same hit without the critical gets 3 + 6 = 9. A miss comes before everything else.
int32_t DamageTipsMgr::GetAttrID(const DamageInfo& damage) {
  constexpr int32_t kMagicTypes = 6;
  if (damage.isMiss) return 5;
  if (damage.isBlockDamage) return 17;
  if (damage.isHeadShot) return 6;
  // Negative damage is healing. It stands before the critical test, so a critical heal also looks
  // like a heal.
  if (damage.damage < 0) return 2;
  if (damage.isCrit) return 13;
  if (damage.IsShieldBreak) return 18;
  // Without a magic type, gained mana counts before immunity, and a plain hit gets 1. The damage
  // ratio below matters only for hits that have a magic type.
  if (damage.magicType == 0) return damage.addMP > 0 ? 3 : damage.isImmunity ? 14 : 1;
  if (damage.m_totalDamageRatio > 0) return 15;
  if (damage.m_totalDamageRatio < 0) return 16;
  // Types 1 to 6 become styles 7 to 12; unknown ones fall back to the plain style 1.
  return damage.magicType >= 1 && damage.magicType <= kMagicTypes ? damage.magicType + 6 : 1;
}

std::string DamageTipsMgr::GetDamageTipsResult(const DamageInfo& damage, float ratio) {
  constexpr int32_t kThousands = 20360036, kMillions = 20360037;
  // What a shield took counts as damage, too. The sign is dropped here, and Show puts the plus
  // before a heal.
  const float value = (std::abs(damage.damage.AsFloat()) + damage.m_hitShield.AsFloat()) * ratio;
  if (value < 1'000) return Format("{0}", value);
  const bool isMillions = value >= 1'000'000;
  const float shown = value / (isMillions ? 1'000'000.0f : 1'000.0f);
  // From 100 on there are no decimals, below that at most one: 12,340 is shown as 12.3 thousand,
  // 123,456 as 123 thousand and 5,000 as 5 thousand.
  const bool isWhole = shown >= 100;
  const float rounded = isWhole ? std::nearbyint(shown) : std::nearbyint(shown * 10) / 10;
  return TextConfigMgr::GetText(isMillions ? kMillions : kThousands, Format("{0:0.#}", rounded));
}

Handle<Node> DamageTipsMgr::TakeObject() {
  while (!m_idle.empty()) {
    const Handle<Node> idle = m_idle.back();
    m_idle.pop_back();
    // An idle object may have been destroyed in the meantime. Its handle is dropped and the next
    // one is tried.
    if (!idle) continue;
    idle->SetActive(true);
    return idle;
  }
  const Handle<Node> root = RootMgr::Instance().CreateRoot(kRoot).RooTransform();
  root->Layer = GameLayer::EffectLayer;
  return VqResources::AllocGameObject("UI/DamageTip", root.Get());
}

void DamageTipsMgr::Free(Handle<Node> go) {
  if (go) go->SetActive(false);
  m_idle.push_back(go);
}

void DamageTipsMgr::CreateDamageTips(GameActor& actor, const DamageInfo& damage) {
  // Heals have negative damage and so aren't empty. Misses, immunity and blocks are shown without
  // any damage, because their style can bring its own text.
  const bool isEmpty = damage.damage == 0 && damage.m_hitShield <= 0 && !damage.isMiss && !damage.isImmunity &&
                       !damage.isBlockDamage;
  if (m_isHide || m_isAway || GmNoDamageTip || !BattleVisualState::Visible || isEmpty) return;
  if (m_damageTips.size() > kMaxCount) return;
  const auto style = m_styles.TryGetValue(GetAttrID(damage));
  // The style is looked up first, because an object taken without one would never get back to
  // m_idle.
  const Handle<Node> go = style ? TakeObject() : nullptr;
  if (!go) return;
  const Vec3 start = FeetOf(actor) + Vec3(0, 0, HeightOver(actor.Entity()));
  // A random shift to the side keeps several hits on one actor from covering each other.
  const float aside = VqZundaUtil::RandomRangeFloat(-1, 1);
  go->SetWorldPosition(start);
  // Starts at size zero, from which Update lets it grow; a reused object would otherwise appear in
  // its old size.
  go->Scale = {};
  m_damageTips.push_back({go, style, start + Vec3(aside, 0, style->AttrMove), GameTime::time, damage.isCrit});
  // Comes after push_back, because Show takes the sorting order from the length of the list.
  Show(m_damageTips.back(), actor, damage);
  // One timer serves all numbers, so only the first one creates it.
  if (m_updateTimer) return;
  constexpr float kInterval = 0.03f;
  m_updateTimer = GameTimerMgr::Instance().CreateLoopTimer("DamageTipsMgr", kInterval,
                                                           GameTimerAction::Of<&DamageTipsMgr::OnUpdate>(this));
}

void DamageTipsMgr::Show(const DamageTips& tip, GameActor& actor, const DamageInfo& damage) const {
  const ResDef::DamageFontBaseConfig& style = *tip.style;
  SortingGroup& sorting = tip.go->GetOrAdd<SortingGroup>();
  sorting.SortingLayer = SortingLayerOf("FlyActorTopLayer");
  // With two numbers already on show, the new one gets order 3 and lies above them.
  sorting.SortingOrder = static_cast<int32_t>(m_damageTips.size());

  // The ratio changes only the number shown in duels, not the damage itself.
  const float ratio = actor.Entity().Context().logic->IsDuel() ? PvpConfigMgr::Instance().PVPDamageShowRatio() : 1;
  const bool isPlainHeal = damage.damage < 0 && !damage.isCrit && !damage.isMiss;
  std::string shown = style.AttrName;
  // A style with a name shows that word instead of the number.
  if (shown.empty()) shown = (isPlainHeal ? "+" : "") + GetDamageTipsResult(damage, ratio);

  Text& text = *tip.go->FindBelow("m_text")->Get<Text>();
  text.SetText(damage.isHeadShot ? "" : shown);  // a skull is shown in its place
  text.Size = style.FontSize;
  text.Tint = ReadColor(style.AttrColor, {});
  // The object may still carry the gradient of its last use, so it's removed before a style
  // without one is shown.
  text.Gradient.reset();
  if (!style.AttrTopColor.empty()) {
    // A missing or unreadable bottom colour falls back to the top one, which gives an even tint.
    const Color top = ReadColor(style.AttrTopColor, {});
    text.Gradient = Tints::TopToBottom(top, ReadColor(style.AttrBtnColor, top));
  }
  text.OutlineColor = ReadColor(style.AttrOutlineColor, text.OutlineColor);
  const bool hurts = damage.damage > 0 || damage.m_hitShield > 0;
  Node* icon = text.GetNode()->Find("Icon");
  // Three things are needed: a sprite in the style, damage to health or shield, and a critical hit
  // or a broken shield. A critical heal therefore has no icon.
  icon->SetActive(!style.AttrIcon.empty() && hurts && (damage.isCrit || damage.IsShieldBreak));
  if (icon->ActiveSelf()) icon->Get<Image>()->SetSprite(style.AttrIcon);
  ShowHeadShot(*text.GetNode(), damage.isHeadShot);
}

// Lets the number pop up, settle, shrink and drift. False when its time is over.
bool DamageTipsMgr::DamageTips::Update(double now, float seconds) const {
  constexpr float kScaleSpeed = 15;
  const float life = style->LifeTime;
  // Also ends numbers whose object was destroyed from outside, before anything below touches it.
  if (!go || now > startTime + life) return false;
  const float part = static_cast<float>(now - startTime) * life;
  const float pop = isCrit ? style->AttrCritTweenScale : style->AttrTweenScale;
  if (part < 0.3f || part > 0.6f) {
    const float to = part < 0.2f ? pop : part < 0.3f ? style->AttrBaseScale : 0;
    // Covers a share of what is left, so the change slows down near its goal. With 0.03 seconds
    // the share is 0.03 * 15 = 0.45; from about 0.067 seconds on it's the whole rest.
    go->Scale = Towards(go->Scale, {to, to, to}, seconds * kScaleSpeed);
  }
  const float speed = isCrit ? style->AttrCritSpeed : style->AttrSpeed;
  go->SetWorldPosition(Towards(go->WorldPosition(), moveTo, seconds * speed));
  return true;
}

void DamageTipsMgr::OnUpdate() {
  // The index moves on only past a number that stays. After a removal the last one stands in its
  // place and must be updated in the same pass.
  for (size_t i = 0; i < m_damageTips.size();) {
    if (m_damageTips[i].Update(GameTime::time, GameTime::deltaTime)) {
      ++i;
      continue;
    }
    Free(m_damageTips[i].go);
    // Filling the gap with the last entry saves moving the others. The list loses its order, but
    // each number keeps the sorting order that Show gave it.
    m_damageTips[i] = m_damageTips.back();
    m_damageTips.pop_back();
  }
}
