/*
 * Shows an actor's buffs: their effects, their colour and the stillness of a frozen body.
 * BuffTables finds the look of a buff in three tables. The component hears of buffs through
 * callbacks that it sets when the bind event comes, and keeps one item for each shown buff in
 * m_buffs, in order of arrival. An item holds its lasting effects, which end when it is hidden,
 * changed or removed or when the actor dies. Trigger and end effects aren't held and run out by
 * their duration.
 */
#include "client/skillview/buff_visual.h"

#include <algorithm>

#include "battle/actor/actor_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/config_set.h"
#include "battle/display/avatar_define.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "config/tables/res_dictionary.h"

using BattleCore::BuffConfigClient;
using BattleCore::BufferItem;
using BattleCore::BuffStateID;
using BattleCore::VisualParam;
using enum BattleCore::EntityVisualEvent;

namespace {

class BuffTables : public Singleton<BuffTables> {
 public:
  // The look of a buff at this stack. If the buff has a look of its own, that of its first stack with a look
  // counts.
  Ptr<const ResDef::BuffVisualConfig> VisualOf(const BuffConfigClient& buff, int32_t stackNum) {
    const int32_t buffId = buff.buffConfig->BuffID;
    const auto own = m_buffs.TryGetValue(buffId, true);
    // The key takes the StackNum of the row that FindAttr gives, not the stack asked for, since
    // m_rows is keyed by the numbers in the table.
    if (!own || own->BuffVisualID <= 0) return OfRow(buffId, buff.FindAttr(stackNum)->StackNum);
    // If the rows for stacks 1, 2 and 3 have a look only at 2 and 3, that of 2 is shown at every
    // stack. The buff's own look is used only when no row leads to one.
    for (const BattleCore::BuffAttrConfig* row : buff.listAttrConfig) {
      if (const auto visual = OfRow(buffId, row->StackNum)) return visual;
    }
    return m_visuals.TryGetValue(own->BuffVisualID, true);
  }

 private:
  Ptr<const ResDef::BuffVisualConfig> OfRow(int32_t buffId, int32_t stackNum) {
    const auto row = m_rows.TryGetValue(KeyOf(buffId, stackNum), true);
    return row && row->EffectID > 0 ? m_visuals.TryGetValue(row->EffectID, true) : nullptr;
  }
  static uint64_t KeyOf(int32_t buffId, int32_t stackNum) {
    return ResBinUtil::Make64Key(static_cast<uint32_t>(buffId), static_cast<uint32_t>(stackNum));
  }

  ResDictionary<int32_t, ResDef::BuffConfig> m_buffs{&ResDef::BuffConfig::BuffID};
  // Neither the buff nor the stack alone identifies a row, so the key is made of both.
  ResDictionary<uint64_t, ResDef::BuffAttrConfig> m_rows{
      [](const ResDef::BuffAttrConfig& row) { return KeyOf(row.BuffID, row.StackNum); }};
  ResDictionary<int32_t, ResDef::BuffVisualConfig> m_visuals{&ResDef::BuffVisualConfig::BuffVisualID};
};

// Asks what the buff is configured to give, not whether the actor is in that state now.
bool GivesState(const BattleCore::ActorEntity& entity, int32_t buffId, BuffStateID state) {
  const BuffConfigClient* buff = entity.Context().cfg->Buff.GetBuffConfig(buffId);
  return buff && buff->buffConfig->State.StateID == state;
}

}  // namespace

Ptr<const ResDef::BuffVisualConfig> LookOfBuff(const BuffConfigClient& buff, int32_t stackNum) {
  return BuffTables::Instance().VisualOf(buff, stackNum);
}

void BuffVisualCmpt::Awake() {
  Actor().On(ACTOR_BUFF_VISUAL_BIND).Add<&BuffVisualCmpt::OnBind>(this);
  Actor().On(ACTOR_BUFF_STATE_CHANGE).Add<&BuffVisualCmpt::OnBuffState>(this);
  Actor().On(ACTOR_STATE_CHANGE).Add<&BuffVisualCmpt::OnState>(this);
}

void BuffVisualCmpt::OnDestroy() {
  for (BuffVisualItem& item : m_buffs) EndEffects(item);
}

void BuffVisualCmpt::OnBind(const VisualParam& param) {
  // A reference, because the callbacks must be set in the battle's own object and not in a copy.
  BattleCore::BuffMangerVisualInter& told = *param.Record<BattleCore::EntityBuffVisualBind>().visualInter;
  told.OnBuffAdd = decltype(told.OnBuffAdd)::Of<&BuffVisualCmpt::OnBuffAdd>(this);
  told.OnBuffRmv = decltype(told.OnBuffRmv)::Of<&BuffVisualCmpt::OnBuffRmv>(this);
  told.OnBuffTriggerEffect = decltype(told.OnBuffTriggerEffect)::Of<&BuffVisualCmpt::OnTriggerEffect>(this);
  told.OnVisibleChange = decltype(told.OnVisibleChange)::Of<&BuffVisualCmpt::OnVisibleChanged>(this);
  told.OnBuffTriggerStackEffect =
      decltype(told.OnBuffTriggerStackEffect)::Of<&BuffVisualCmpt::OnStackEffect>(this);
}

BuffVisualCmpt::BuffVisualItem* BuffVisualCmpt::Find(int32_t buffId) {
  for (BuffVisualItem& item : m_buffs) {
    if (item.buffId == buffId) return &item;
  }
  return nullptr;
}

void BuffVisualCmpt::OnBuffAdd(const BufferItem& buff) { OnStackEffect(buff, buff.BuffStackNum); }

// Serves new buffs and changed stacks alike. Without a look for this stack, whatever was shown
// before stays.
void BuffVisualCmpt::OnStackEffect(const BufferItem& buff, int32_t stackNum) {
  const BuffConfigClient* known = Entity().Context().cfg->Buff.GetBuffConfig(buff.BuffID);
  const auto config = known ? LookOfBuff(*known, stackNum) : nullptr;
  if (!config) return;
  BuffVisualItem* item = Find(buff.BuffID);
  // A known buff keeps its place in the list, so a higher stack doesn't make its colour the
  // latest.
  if (!item) item = &m_buffs.emplace_back(BuffVisualItem{.buffId = buff.BuffID, .config = config, .effects = {}});
  item->config = config;
  // The flag is carried over, so a buff that a state has hidden stays hidden when its stack
  // changes.
  Show(*item, item->isVisible);
  RefreshFigure();
}

void BuffVisualCmpt::OnBuffRmv(int32_t buffId) {
  BuffVisualItem* item = Find(buffId);
  if (!item) return;
  EndEffects(*item);
  // Needs the item's look, so it comes before the erase, after which `item` must not be used.
  // Nothing holds this effect, so it is made only if it has a duration to end it.
  if (item->config->EndEffect.DurTime > 0) CreateEffect(item->config->EndEffect);
  m_buffs.erase(m_buffs.begin() + (item - m_buffs.data()));
  RefreshFigure();
}

void BuffVisualCmpt::OnTriggerEffect(const BufferItem& buff) {
  // Stands in only for a missing duration: 0 becomes 1, while 0.4 stays 0.4.
  constexpr float kLeastSeconds = 1;
  if (const BuffVisualItem* item = Find(buff.BuffID)) CreateEffect(item->config->TriggerEffect, kLeastSeconds);
}

void BuffVisualCmpt::EndEffects(BuffVisualItem& item) {
  // The list is emptied first, so a second call finds nothing left to destroy.
  for (Handle<EffectObject> effect : std::exchange(item.effects, {})) EffectSys::DestroyEffect(effect);
}

void BuffVisualCmpt::Show(BuffVisualItem& item, bool isVisible) {
  item.isVisible = isVisible;
  // The old effects go first, so showing a buff again doesn't double them.
  EndEffects(item);
  if (!isVisible) return;
  for (const ResDef::BuffEffectDef& effect : item.config->Effect) item.effects.push_back(CreateEffect(effect));
}

void BuffVisualCmpt::OnVisibleChanged(bool visible) {
  for (BuffVisualItem& item : m_buffs) {
    if (item.isVisible != visible) Show(item, visible);
  }
}

void BuffVisualCmpt::OnBuffState(const VisualParam& param) {
  const auto state = static_cast<BuffStateID>(param.Record<BattleCore::EntityBuffStateChangeParam>().buffStateId);
  // The record names only the state that changed, so the entity is asked whether it holds now.
  // Buffs that don't give this state are left alone.
  const bool isOn = Entity().CheckSetBuffStateId(state);
  for (BuffVisualItem& item : m_buffs) {
    if (GivesState(Entity(), item.buffId, state) && item.isVisible != isOn) Show(item, isOn);
  }
}

// Effects end when the actor dies. After a revival a buff is shown again when its stack changes.
void BuffVisualCmpt::OnState(const VisualParam&) {
  if (!Entity().IsDied()) return;
  // The items and their flags stay, which is what lets a later stack change show them again.
  for (BuffVisualItem& item : m_buffs) EndEffects(item);
}

// Who is frozen doesn't even move his legs. A dead one falls.
void BuffVisualCmpt::RefreshFigure() {
  RefreshColor();
  if (Entity().IsDied()) return;
  // One freezing buff is enough, so the actor moves again only when the last of them is gone.
  Actor().Model().HoldStill(std::ranges::any_of(
      m_buffs, [this](auto& item) { return GivesState(Entity(), item.buffId, BuffStateID::BUFF_STATE_FREEZE); }));
}

// Sets the colour of the latest buff that has one.
void BuffVisualCmpt::RefreshColor() {
  // New buffs are appended, so the search runs from the back. If the newest has no colour, the one
  // before it counts, and if none has, the default below replaces what was set.
  for (auto item = m_buffs.rbegin(); item != m_buffs.rend(); ++item) {
    if (!item->config->HaveHighLight) continue;
    const ResDef::BuffVisualHighLight& light = item->config->HighLight;
    return Actor().Model().SetColor({static_cast<uint8_t>(light.HitFlashColorR),
                                     static_cast<uint8_t>(light.HitFlashColorG),
                                     static_cast<uint8_t>(light.HitFlashColorB)});
  }
  Actor().Model().SetColor({});
}

Handle<EffectObject> BuffVisualCmpt::CreateEffect(const ResDef::BuffEffectDef& effect, float leastSeconds) {
  const BattleCore::ActorConfigData& body = Entity().ConfigData;
  // Effects are sized by the smaller of the body's width and height. A radius of 0.5 and a height
  // of 1.8 give min(1, 1.8) = 1, so a Scale of 1.5 stays 1.5. A Scale of 0 or less gives 1
  // whatever the body.
  const float size = std::min(2 * body.RuntimeCapusRadius.AsFloat(), body.RuntimeCapusHeight.AsFloat());
  const EffectParam param{.Path = effect.Effect,
                          .Scale = Vec3(1, 1, 1) * (effect.Scale > 0 ? effect.Scale * size : 1),
                          .Duration = effect.DurTime > 0 ? effect.DurTime : leastSeconds,
                          .Layer = static_cast<BattleCore::SkillEffectSortlayer>(effect.EffectSortLayer)};
  const Vec3 offset(effect.OffsetX, effect.OffsetY, effect.OffsetZ);
  // Here the offset is itself the place in the world, and the actor's position plays no part.
  // Otherwise it is an offset from the point of the body that the effect follows.
  if (effect.WordPos == 1) return EffectSys::Instance().CreateWorldPosEffect(param, offset);
  const auto point =
      static_cast<BattleCore::DummyPoint>(BattleCore::AvatarDefine::GetDummyPointByName(effect.EffectDummy));
  return EffectSys::Instance().CreateFollowingEffect(
      param, {.Point = Actor().Point(point), .Offset = offset, .SyncRotation = effect.EffectSyncRotate != 0});
}
