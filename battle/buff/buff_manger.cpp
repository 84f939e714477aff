/*
 * Keeps the buffs of an actor and works out its states, attributes and shields from them. AddBuff
 * refuses a buff, renews the one that is held or begins a new one, and FixedUpdate removes those
 * whose time is over. The totals are built afresh from m_listBuff, so the lists must be right
 * before the totals are worked out, and events follow after that. Behaviours and listeners may add
 * or end buffs in the middle of these steps, which is why items are held by PoolRef and ids are
 * copied before an item is freed.
 */
#include "battle/buff/buff_manger.h"

#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity.h"
#include "battle/buff/buff_base_func.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/nested_call.h"
#include "battle/num/ts_math.h"

namespace BattleCore {

void BuffManger::Awake() {
  m_actor.Event.ActorStateChanged.Add<&BuffManger::OnActorStateChange>(this);
  m_actor.Event.SendRemoveBuff.Add<&BuffManger::MarkBuffToRemove>(this);
  m_actor.Event.BuffImpactInvsible.Add<&BuffManger::OnBuffInVisibleChange>(this);
  m_forbidden.collider = !m_actor.ConfigData.m_defaultNoCollider;
  m_beControlCD = m_actor.ConfigData.m_beControlCD;
}

void BuffManger::OnVisualReady() {
  m_actor.SendVisualRecord<EntityBuffVisualBind>(
      EntityVisualEvent::ACTOR_BUFF_VISUAL_BIND, [&](auto& record) { record.visualInter = &VisualInter; },
      Queueing::Flush);
}

void BuffManger::OnBuffInVisibleChange(bool invisible) {
  // The event says whether the actor is invisible, but the view wants to know whether effects are
  // visible, so the value is turned round.
  GuardView(Context().reporter, "[Exception]BuffMangerVisualInter.OnVisibleChange. invisible:{0}.", invisible,
            [&] { VisualInter.OnVisibleChange(!invisible); });
}

void BuffManger::FixedUpdate(FP) {
  // RmvBuff takes the item out of the list that is being walked. Going from the last one, its
  // removal doesn't shift those still to come.
  m_listBuffNeedUpdate.ForEachFromLast([&](BufferItem* item) {
    if (item->CheckDurtimeIsEnd()) RmvBuff(item->BuffID);
  });
}

void BuffManger::OnDestroy() {
  // The impacts are registered only when attributes are first worked out, so an actor that never
  // got that far has nothing to take back.
  if (m_isImpactMgrKnown) m_actor.Data->UnRegRuntimeAttrImpact(m_impactMgr);
  m_isClearing = true;
  const OrderedList<BufferItem*> ending = TakeAllBuff();
  for (BufferItem* item : ending) Context().pools.Free(item);
  // The list is empty by now, so this sets both shield values to 0.
  if (!ending.Empty()) CalAllBuffShield();
  m_stateMgr.Destroy();
}

void BuffManger::OnActorStateChange(ActorStateID, ActorStateID newState) {
  if (newState != ActorStateID::Die) return;
  m_listBuff.ForEachFromLast([&](BufferItem* item) {
    // The row for the present stacks decides, so the same buff may survive death with one number
    // of stacks and end with another.
    if (item->m_attrConfig->RemoveWhenDie == 1) RmvBuff(item->BuffID);
  });
}

bool BuffManger::AddBuff(int32_t buffId, const BuffOrigin& origin, int32_t stackNum) {
  const NestedCall call(Context());
  if (buffId <= 0 || m_isClearing || !call) return false;
  BufferItem* held = GetBuffItem(buffId);
  // A renewed buff keeps its first caster, source and skill, because `origin` isn't passed on.
  return held ? AddAgain(*held, stackNum) : AddNewBuff(buffId, origin, stackNum);
}

bool BuffManger::MayAdd(const BuffConfig& buff) const {
  return CheckAddControlBuff(buff) && !m_stateMgr.CheckMutexState(buff.State.StateID);
}

// Whether resistance would leave nothing of the buff's time.
bool BuffManger::IsResisted(const BuffConfigClient& config, ActorRef caster, int32_t stackNum) const {
  const BuffConfig& buff = *config.buffConfig;
  if (buff.TimeType != BuffTimeType::BUFF_TIME_DURING) return false;
  FP extra;
  const FP bonus = ActorAttrHelper::CalCasterAttrAdjustTime(caster, buff);
  const FP resistance = ActorAttrHelper::CalSelfAttrAdjustTime(m_actor, buff, extra);
  // The same sum as for the item's full duration, made before anything is allocated. Example: a
  // DurTime of 4, a bonus of 0.25 and a resistance of 1.25 give 0, so the buff is refused; an
  // extra time of 1 would let it in.
  return (1 + bonus - resistance) * config.FindAttr(stackNum)->DurTime + extra <= FP::Zero;
}

// An actor has a buff of each id only once, also while the buff begins: its behaviour may give the same buff
// again.
BufferItem* BuffManger::BeginBuff(const BuffConfigClient& config, const BuffOrigin& origin, int32_t stackNum) {
  // Takes the id off again on every way out. Beginnings nest, and the inner one ends first, so the
  // last id is the right one to remove.
  struct Beginning {
    Beginning(OrderedList<int32_t>& all, int32_t buffId) : all(all) { all.Add(buffId); }
    ~Beginning() { all.RemoveLast(); }
    OrderedList<int32_t>& all;
  };
  const int32_t buffId = config.buffConfig->BuffID;
  // Example: the behaviour of buff 7 gives buff 7 while it is created. The outer one isn't in
  // m_allBuff yet, so the inner call gets here, finds 7 and is refused.
  if (m_beginning.Contains(buffId)) return nullptr;
  const Beginning now(m_beginning, buffId);
  BufferItem* item = Context().pools.Alloc<BufferItem>();
  item->Create(*this, config, origin, stackNum);
  return item;
}

bool BuffManger::AddNewBuff(int32_t buffId, const BuffOrigin& origin, int32_t stackNum) {
  const BuffConfigClient* config = Context().cfg->Buff.GetBuffConfig(buffId);
  // All refusals come before the first change, so a refused buff leaves no trace.
  if (!config || !MayAdd(*config->buffConfig) || IsResisted(*config, origin.caster, stackNum)) return false;
  BufferItem* item = BeginBuff(*config, origin, stackNum);
  if (!item) return false;
  const PoolRef<BufferItem> stillHeld = item;
  // From here on the buff can be found and removed by its id, even by the steps that follow.
  m_allBuff[buffId] = item;
  m_listBuff.Add(item);
  if (item->IsTimed()) m_listBuffNeedUpdate.Add(item);
  RefreshBuffAttr();
  UpdateBuffState();
  CalAllBuffShield();
  // Each of these steps may end the buff.
  if (stillHeld) m_actor.Event.ActorBuffAdd.Send(*item);
  if (stillHeld) {
    GuardView(Context().reporter, "[Exception]BuffMangerVisualInter.OnBuffAdd. buffId:{0}.", buffId,
              [&] { VisualInter.OnBuffAdd(*item); });
  }
  // Takes the state from the config, as the item may be gone already.
  RmvBuffByStateReplaceAndMutex(config->buffConfig->State.StateID);
  // A behaviour that ended its buff during Create couldn't remove it, since it wasn't listed. It
  // is removed only now, after its arrival was announced, so listeners hear of both in order. The
  // result is still true.
  if (stillHeld && item->EndsAtOnce) RmvBuff(buffId);
  return true;
}

// When a buff is given again, the states of its bearer don't change.
bool BuffManger::AddAgain(BufferItem& item, int32_t stackNum) {
  if (!MayAdd(*item.m_baseConfig)) return false;
  if (item.m_baseConfig->ReplaceType == BuffReplaceType::BUFF_REPLACE_FORBIT) return false;
  const PoolRef<BufferItem> stillHeld = &item;
  if (item.ReplaceAdd(stackNum)) {
    RefreshBuffAttr();
    // `stillHeld` is asked first: RefreshBuffAttr calls hooks, and the item may only be read while
    // it exists.
    if (stillHeld && item.m_attrConfig->EffectID >= 1) {
      GuardView(Context().reporter, "[Exception]BuffMangerVisualInter.OnBuffTriggerStackEffect. buffId:{0}.",
                item.BuffID, [&] { VisualInter.OnBuffTriggerStackEffect(item, stackNum); });
    }
  }
  CalAllBuffShield();
  if (stillHeld) m_actor.Event.ActorBuffAdd.Send(item);
  return true;
}

// The view hears of the end while the item still exists. Listeners of ActorBuffRmv come last and
// find attributes, shields and states without this buff.
bool BuffManger::RmvBuff(int32_t buffId) {
  BufferItem* item = GetBuffItem(buffId);
  if (!item) return false;
  GuardView(Context().reporter, "[Exception]BuffMangerVisualInter.OnBuffRmv. buffId:{0}.", buffId,
            [&] { VisualInter.OnBuffRmv(buffId); });
  Forget(*item);
  RefreshBuffAttr();
  CalAllBuffShield();
  UpdateBuffState();
  m_actor.Event.ActorBuffRmv.Send(buffId);
  return true;
}

void BuffManger::Forget(BufferItem& item) {
  // The item leaves all three lists before it is freed, because its behaviour ends then and may
  // look for buffs. The id has to be read before that, too.
  m_allBuff.Remove(item.BuffID);
  m_listBuff.Remove(&item);
  m_listBuffNeedUpdate.Remove(&item);
  Context().pools.Free(&item);
}

void BuffManger::MarkBuffToRemove(int32_t buffId) {
  if (BufferItem* item = GetBuffItem(buffId)) item->MarkToFree();
}

void BuffManger::LoseBuff(int32_t buffId, int32_t stacks, bool asNewBuff) {
  const BufferItem* item = GetBuffItem(buffId);
  if (!item) return;
  const int32_t left = item->BuffStackNum - stacks;
  // Copied because RmvBuff frees the item.
  const BuffSource source = item->m_buffSource;
  if (left < 1 || asNewBuff) RmvBuff(buffId);
  // The bearer itself counts as the caster of what is left. Example: of 3 stacks 1 is lost, so 2
  // are given. After RmvBuff they begin a new buff; otherwise AddAgain gets the 2, and the
  // ReplaceType decides what becomes of them.
  if (left >= 1) AddBuff(buffId, m_actor, source, left);
}

void BuffManger::ClearAllBuffOnLeaveLevel() {
  if (m_listBuff.Empty()) return;
  m_isClearing = true;
  TakeAllBuff().ForEachFromLast([&](BufferItem* item) {
    m_actor.Event.ActorBuffRmv.Send(item->BuffID);
    Context().pools.Free(item);
  });
  // Lifted before the states are worked out, so buffs given by a change of state are accepted
  // again.
  m_isClearing = false;
  UpdateBuffState();
  CalAllBuffShield();
}

// Takes all buffs to end them. A behaviour that ends may try to remove other buffs, which aren't found any more.
// Buffs that it gives are refused meanwhile, because they would have to end at once, too.
OrderedList<BufferItem*> BuffManger::TakeAllBuff() {
  m_allBuff.Clear();
  m_listBuffNeedUpdate.Clear();
  return std::exchange(m_listBuff, {});
}

// Finds something only if the buff's state was set before the buff came. Otherwise the new state has ended the
// others already, and their buffs stay.
void BuffManger::RmvBuffByStateReplaceAndMutex(BuffStateID state) {
  const int32_t id = static_cast<int32_t>(state);
  // 0 means that the buff names no state. The loop leaves it out as well by starting at 1.
  if (id == 0) return;
  for (int32_t other = 1; other < kStateCount; ++other) {
    if (other != id && m_stateMgr.IsBuffState(static_cast<BuffStateID>(other)) &&
        Context().cfg->Buff.GetStateRelate(other, id) == StateRelateType::StateReplaceAndMutex) {
      RmvBuffByState(other);
    }
  }
}

// States and attributes are worked out before the buffs end, so these still count.
void BuffManger::RmvBuffByState(int32_t state) {
  // The buffs are gathered first and ended later, since ending one can change m_listBuff.
  Scratch<PoolRef<BufferItem>> ending(Context().pools);
  m_listBuff.ForEachFromLast([&](BufferItem* item) {
    if (static_cast<int32_t>(item->State()) != state) return;
    GuardView(Context().reporter, "[Exception]BuffMangerVisualInter.OnBuffRmv. buffId:{0}.", item->BuffID,
              [&] { VisualInter.OnBuffRmv(item->BuffID); });
    ending->Add(item);
  });
  RefreshBuffAttr();
  UpdateBuffState();
  for (const PoolRef<BufferItem>& item : *ending) {
    // The end of an earlier buff may have ended this one already.
    if (!item) continue;
    const int32_t buffId = item->BuffID;
    Forget(*item.Get());
    m_actor.Event.ActorBuffRmv.Send(buffId);
  }
}

FP BuffManger::ShownAttrValue(uint32_t skillID, uint32_t subSkillID, ActorAttrDataType type) {
  // Adjusters can ask IsOnlyShown while the sum is made. The flag is down again afterwards, so the
  // battle's own calls of the hook aren't affected.
  m_isOnlyShown = true;
  const FP value = ProcessAdjustAttrValue(skillID, subSkillID, type);
  m_isOnlyShown = false;
  return value;
}

int32_t BuffManger::GetBuffStackNum(int32_t buffId) const {
  const BufferItem* item = GetBuffItem(buffId);
  return item ? item->BuffStackNum : 0;
}

int32_t BuffManger::GetStateStackNumByStateId(int32_t stateId) const {
  int32_t stacks = 0;
  for (const BufferItem* item : m_listBuff) {
    // Counts stacks and not buffs: two buffs of this state with 3 and 1 stacks give 4.
    if (static_cast<int32_t>(item->State()) == stateId) stacks += item->BuffStackNum;
  }
  return stacks;
}

void BuffManger::GetBuffIdByStateId(int32_t stateId, OrderedList<int32_t>& buffIds) const {
  for (const BufferItem* item : m_listBuff) {
    // Adds to what `buffIds` already holds; the caller has to empty it if needed.
    if (static_cast<int32_t>(item->State()) == stateId) buffIds.Add(item->BuffID);
  }
}

void BuffManger::ProcessTargetBuffTime(ActorRef target, int32_t buffFuncId, int32_t buffId, FP& time) {
  for (BufferItem* item : m_listBuff) {
    if (item->m_attrConfig->FuncData.FuncId == buffFuncId && item->Func()) {
      // Each behaviour changes the same `time`, so a later one starts from the result of those
      // before it.
      item->Func()->ModifyTargetBuffTime(target, buffId, time);
    }
  }
}

// Dead actors keep the attributes with which they died.
void BuffManger::RefreshBuffAttr() {
  if (m_actor.IsDied()) return;
  if (!std::exchange(m_isImpactMgrKnown, true)) m_actor.Data->RegRuntimgAttrImpact(m_impactMgr);
  // Old impacts have to go first, or each refresh would add the same buffs once more.
  m_impactMgr.ClearImpact();
  for (const BufferItem* item : m_listBuff) AddAttributes(*item);
  m_impactMgr.SetDirty();
}

void BuffManger::AddAttributes(const BufferItem& item) {
  const BuffReplaceType replace = item.m_baseConfig->ReplaceType;
  const bool repeats = replace == BuffReplaceType::BUFF_REPLACE_REPEAT_ADD_ATTR ||
                       replace == BuffReplaceType::BUFF_REPLACE_REPEAT_ADD_ATTR_RESET_TIME;
  // Example: with 3 stacks, a repeating buff adds its row of 10 three times, making 30. For the
  // other types the row is added once, because it was chosen for the number of stacks where that
  // matters.
  const int32_t times = repeats ? item.BuffStackNum : 1;
  for (int32_t i = 0; i < times; ++i) {
    for (const ResAttrImpactData& row : item.m_attrConfig->AttrData) {
      // Empty rows are left out before the hook is reached, so they don't cause a call of it.
      if (row.DataType == ActorAttrDataType::None || row.Value == FP::Zero) continue;
      const bool isAbsolute = row.AddType == ActorAttrAddType::ABSOLUTE_VAL;
      // The hook is called anew for each stack and each absolute row, so its answer counts as
      // often as the row does. Other kinds of rows get no addition.
      m_impactMgr.AddAttrImpact(row, isAbsolute ? ProcessBuffAttr(item.BuffID, row.DataType) : FP::Zero);
    }
  }
}

void BuffManger::CalAllBuffShield() {
  BigNumber shield, maxShield;
  for (const BufferItem* item : m_listBuff) {
    shield += item->Shield;
    maxShield += item->MaxShield;
  }
  m_actor.Data->SetShield(shield);
  m_actor.Data->MaxShield = maxShield;
}

void BuffManger::DamageCalBuffShield(DamageInfo& damage) {
  Scratch<int32_t> usedUp(Context().pools);
  BigNumber left;
  for (BufferItem* item : m_listBuff) {
    // Buffs without a shield must be passed over here, or they would count as used up and be
    // removed below.
    if (item->Shield == 0) continue;
    // Example: a damage of 100 meets shields of 30, 50 and 40. The first two are used up and leave
    // 20, which the third takes, keeping 20. The damage is then 0 and m_hitShield has grown by
    // 100. A shield that equals the damage is used up, too.
    if (damage.damage >= item->Shield) {
      damage.damage -= item->Shield;
      damage.m_hitShield += item->Shield;
      item->Shield = 0;
      usedUp->Add(item->BuffID);
    } else {
      damage.m_hitShield += damage.damage;
      item->Shield -= damage.damage;
      damage.damage = 0;
    }
    // The loop goes on when no damage is left, because the later shields still belong to the
    // total.
    left += item->Shield;
  }
  // Done after the loop, because RmvBuff changes the list that it walks.
  for (int32_t buffId : *usedUp) RmvBuff(buffId);
  m_actor.Data->SetShield(left);
}

void BuffManger::OnShiledValEnd(int32_t buffId, BigNumber value) {
  // Less than one whole point counts as used up, so 0.5 marks the buff as well. It isn't freed
  // here, so the caller may still use it.
  if (value < 1) MarkBuffToRemove(buffId);
}

}  // namespace BattleCore
