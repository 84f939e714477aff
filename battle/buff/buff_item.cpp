/*
 * Runs one buff from its start to its end. Create picks the row for the number of stacks, works
 * out the end and starts the damage over time and the behaviour. ReplaceAdd then changes the time
 * or the stacks as the config's ReplaceType says, and Destroy ends both parts and clears the
 * fields for the pool. The end is kept as a battle time, with -1 for none. The item only tells
 * that its time is over: its manager has to remove it.
 */
#include "battle/buff/buff_item.h"

#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_entity.h"
#include "battle/buff/buff_base_func.h"
#include "battle/buff/buff_dot.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/num/ts_math.h"

namespace BattleCore {

BufferItem::BufferItem() = default;
BufferItem::~BufferItem() = default;

void BufferItem::InitFromPool() { Reset(); }

// The behaviour itself may end the buff, while one of its functions runs: so its memory stays until the frame is
// over.
void BufferItem::Destroy() {
  if (BuffDot* dot = std::exchange(m_dot, nullptr)) m_buffMgr->Context().pools.Free(dot);
  if (m_buffFunc) {
    m_buffFunc->Destroy();
    m_buffMgr->Context().graveyard.Bury(std::move(m_buffFunc));
  }
  // Must come last, because it clears m_buffMgr, which the steps above need.
  Reset();
}

void BufferItem::Reset() {
  BuffStackNum = BuffMaxStackNum = BuffID = 0;
  m_clientConfig = nullptr;
  m_baseConfig = nullptr;
  m_attrConfig = nullptr;
  m_buffSource = BuffSource::None;
  SourceSkillId = SourceSubSkillId = 0;
  Shield = MaxShield = 0;
  CasterEntity = {};
  EndsAtOnce = false;
  m_buffMgr = nullptr;
  m_finalDurationRatio = m_extraTime = 0;
  m_endTime = -1;
}

void BufferItem::Create(BuffManger& buffMgr, const BuffConfigClient& config, const BuffOrigin& origin,
                        int32_t stackNum) {
  m_buffMgr = &buffMgr;
  m_clientConfig = &config;
  m_baseConfig = config.buffConfig;
  BuffID = m_baseConfig->BuffID;
  BuffStackNum = std::max(1, stackNum);
  BuffMaxStackNum = config.GetBuffMaxStackNum();
  m_attrConfig = config.FindAttr(BuffStackNum);
  CasterEntity = origin.caster;
  m_buffSource = origin.source;
  SourceSkillId = origin.skillId;
  SourceSubSkillId = origin.subSkillId;
  ActorEntity& owner = buffMgr.OwnActor();
  if (IsTimed()) {
    // Example: with a DurTime of 10, a bonus of 0.2, a resistance of 0.5 and an extra time of 1,
    // the ratio is 0.7 and the buff lasts 10 * 0.7 + 1 = 8. The second call fills m_extraTime,
    // which the ratio doesn't scale.
    const FP bonus = ActorAttrHelper::CalCasterAttrAdjustTime(CasterEntity, *m_baseConfig);
    const FP resistance = ActorAttrHelper::CalSelfAttrAdjustTime(owner, *m_baseConfig, m_extraTime);
    m_finalDurationRatio = TSMath::Max(0, 1 + bonus - resistance);
    SetDurtime(FullDuration());
  }
  if (BuffDot::IsNeedDot(m_attrConfig->DotDamageData)) {
    m_dot = owner.Context().pools.Alloc<BuffDot>();
    m_dot->Init(*this, owner);
  }
  if (m_attrConfig->FuncData.FuncId < 1) return;
  m_buffFunc = BuffFuncFactory::CreateFunc(static_cast<BuffFuncType>(m_attrConfig->FuncData.FuncId));
  // Starts last, when the time and the damage are set up. The manager doesn't list the item yet,
  // so a lookup by its id finds nothing while this runs.
  if (m_buffFunc) m_buffFunc->Create(*this, owner, m_attrConfig->FuncData);
}

FP BufferItem::FullDuration() const { return m_attrConfig->DurTime * m_finalDurationRatio + m_extraTime; }
FP BufferItem::TimeLeft() const { return m_endTime - m_buffMgr->Context().time; }

void BufferItem::SetDurtime(FP duration) {
  if (!IsTimed()) {
    m_endTime = -1;
    return;
  }
  const auto* rule = m_buffMgr->Context().cfg->Buff.GetBuffForbidRule(static_cast<int32_t>(State()));
  // Under this rule a negative duration counts as 0, so the buff is over at the present time.
  if (rule && rule->AffectedByResistance == 1) duration = TSMath::Max(0, duration);
  m_endTime = m_buffMgr->Context().time + duration;
}

// The bearer's fixed extra time is added each time.
void BufferItem::AdjustDurtime(FP extraTime) {
  if (extraTime == FP::Zero || !IsTimed() || m_endTime <= FP::Zero) return;
  // Example: with 4 left, a ratio of 0.5 and a fixed extra time of 1, an `extraTime` of 2 leaves 4
  // + 2 * 0.5 + 1 = 6.
  SetDurtime(TimeLeft() + extraTime * m_finalDurationRatio + m_extraTime);
}

void BufferItem::MarkToFree() { m_endTime = m_buffMgr->Context().time; }

bool BufferItem::CheckDurtimeIsEnd() const {
  return m_endTime >= FP::Zero && m_buffMgr->Context().time >= m_endTime;
}

// The result tells AddAgain whether to work out the attributes again, so the rules that only touch
// the time return false.
bool BufferItem::ReplaceAdd(int32_t stackNum) {
  switch (m_baseConfig->ReplaceType) {
    case BuffReplaceType::BUFF_REPLACE_INSTEAD: SetDurtime(FullDuration()); return false;
    case BuffReplaceType::BUFF_REPLACE_ADD_TIME:
      if (m_endTime > FP::Zero) SetDurtime(TimeLeft() + FullDuration());
      return false;
    case BuffReplaceType::BUFF_REPLACE_ADD_ATTR: RepalaceAddAttr(stackNum); return true;
    case BuffReplaceType::BUFF_REPLACE_REPEAT_ADD_ATTR_RESET_TIME: SetDurtime(FullDuration()); [[fallthrough]];
    case BuffReplaceType::BUFF_REPLACE_REPEAT_ADD_ATTR: ReplaceRepeatAddAttr(stackNum); return true;
    default: return false;
  }
}

// Another number of stacks has another row. The number may go on rising beyond the last row.
void BufferItem::RepalaceAddAttr(int32_t stackNum) {
  // A given number replaces the old one and isn't added to it: from 2 stacks, 0 leads to 3, but 5
  // leads to 5.
  BuffStackNum = stackNum < 1 ? BuffStackNum + 1 : stackNum;
  m_attrConfig = m_clientConfig->FindAttr(BuffStackNum);
  // The factor is 1 because the new row already stands for this number of stacks.
  if (m_dot) m_dot->RefreshAttr(m_attrConfig->DotDamageData, m_attrConfig->DotTickConfig, 1);
  OnStackNumChanged();
}

// The values of the same row count once for each stack.
void BufferItem::ReplaceRepeatAddAttr(int32_t stackNum) {
  BuffStackNum = std::min(stackNum < 1 ? BuffStackNum + 1 : stackNum, BuffMaxStackNum);
  if (m_dot) {
    // The tick below may end this very buff. Its fields are cleared then, so nothing of it may be
    // used once `self` is empty.
    const PoolRef<BufferItem> self = this;
    m_dot->RefreshAttr(m_attrConfig->DotDamageData, m_attrConfig->DotTickConfig, BuffStackNum);
    if (m_attrConfig->DotTickConfig.TickWhenAdd) m_dot->Dot();
    if (!self) return;
  }
  OnStackNumChanged();
}

void BufferItem::OnStackNumChanged() {
  const PoolRef<BufferItem> self = this;
  if (m_buffFunc) m_buffFunc->UpdateAttrOnStackChanged(m_attrConfig->FuncData);
  // The behaviour may have ended the buff as well. `self` has to be asked first, because m_buffMgr
  // is null after the end.
  if (self && !m_buffMgr->OwnActor().IsDied()) {
    m_buffMgr->OwnActor().Event.SendBuffStackNumChange.Send(BuffID, BuffStackNum);
  }
}

void BufferItem::TriggerEffect() {
  if (!m_buffMgr) return;
  GuardView(m_buffMgr->Context().reporter, "[Exception]BuffMangerVisualInter.OnBuffTriggerEffect. buffId:{0}.",
            BuffID, [&] { m_buffMgr->VisualInter.OnBuffTriggerEffect(*this); });
}

}  // namespace BattleCore
