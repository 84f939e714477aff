// The buffs of an actor: which are accepted, what happens when one is given again, when they end, and the states,
// attributes and shields that they give. Buffs stay in the order in which they came. All loops use this order or
// its reverse, which is part of the battle's result.
#pragma once

#include <array>

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/attr/attr_impact.h"
#include "battle/buff/buff_hooks.h"
#include "battle/buff/buff_item.h"
#include "battle/buff/buff_state_mgr.h"

namespace BattleCore {

enum class ActorStateID : int32_t;

// The view sets these at the event ACTOR_BUFF_VISUAL_BIND. Their errors are reported, and the battle goes on.
struct BuffMangerVisualInter {
  Delegate<void(const BufferItem&)> OnBuffAdd;
  Delegate<void(int32_t buffId)> OnBuffRmv;
  Delegate<void(const BufferItem&)> OnBuffTriggerEffect;
  Delegate<void(bool visible)> OnVisibleChange;  // for all effects of buffs
  Delegate<void(const BufferItem&, int32_t stackNum)> OnBuffTriggerStackEffect;
};

class BuffManger : public ActorEntityCmpt, public BuffHooks {
 public:
  explicit BuffManger(ActorEntity& actor) : ActorEntityCmpt(actor), m_stateMgr(actor) {}

  // False, and nothing changed, when the buff is refused. A `stackNum` below 1 adds one stack.
  bool AddBuff(int32_t buffId, const BuffOrigin& origin, int32_t stackNum);
  bool AddBuff(int32_t buffId, ActorRef caster, BuffSource source, int32_t stackNum = 0) {
    return AddBuff(buffId, BuffOrigin{caster, source}, stackNum);
  }
  // Ends the buff at once. False when the actor doesn't have it.
  bool RmvBuff(int32_t buffId);
  // Ends the buff with its next step, unless it has no end.
  void MarkBuffToRemove(int32_t buffId);
  // Takes stacks away. The rest is given as a new buff, or by the rule for buffs that are given again.
  void LoseBuff(int32_t buffId) { LoseBuff(buffId, 1, true); }
  void LoseBuff(int32_t buffId, int32_t stacks, bool asNewBuff);
  void ClearAllBuffOnLeaveLevel();

  BufferItem* GetBuffItem(int32_t buffId) const { return m_allBuff.Get(buffId); }
  int32_t GetBuffStackNum(int32_t buffId) const;
  const OrderedList<BufferItem*>& GetAllBuffItem() const { return m_listBuff; }
  int32_t GetStateStackNumByStateId(int32_t stateId) const;
  void GetBuffIdByStateId(int32_t stateId, OrderedList<int32_t>& buffIds) const;

  // The states that buffs name. StateMgr knows in which of them the actor really is.
  bool IsBuffStateSet(BuffStateID state) const;
  FP GetStateParam(BuffStateID state) const;
  BuffStateMgr& StateMgr() { return m_stateMgr; }
  bool HasNegativeBuffState() const { return m_hasNegativeTag; }
  int32_t NegativeBuffStateCount() const { return static_cast<int32_t>(m_allNegativeState.count()); }

  // What the present states allow.
  bool CanMove() const;
  bool CanBePushMoved() const;
  bool CanSkill() const { return !m_forbidden.skill; }
  bool CanBeDamaged() const { return !m_forbidden.damage; }
  bool CanWalkOnWater() const { return m_forbidden.walkOnWater; }
  bool CanWalkOnBox() const { return m_forbidden.walkOnBox; }
  bool CanBeSelect() const { return !m_forbidden.find; }
  bool CanOperate() const { return !m_forbidden.operate; }
  bool IsColliderVisible() const { return m_forbidden.collider; }
  // False while a skill moves the actor: then hits don't push it.
  bool CanBeBackOff() const { return !m_translate; }
  void SetTranslateState(bool isTranslating) { m_translate = isTranslating; }

  // Shields take as much of the hit as they can, in the order of the buffs. A buff with a used-up shield ends.
  void DamageCalBuffShield(DamageInfo& damage);
  void OnShiledValEnd(int32_t buffId, BigNumber value);

  // Lets the bearer's behaviours of this type change how long a buff lasts that the bearer puts on `target`.
  void ProcessTargetBuffTime(ActorRef target, int32_t buffFuncId, int32_t buffId, FP& time);

  // What buffs add to an attribute, for views: draws no random numbers, leaves out what depends on them, and uses
  // up no buff.
  FP ShownAttrValue(uint32_t skillID, uint32_t subSkillID, ActorAttrDataType type);
  bool IsOnlyShown() const { return m_isOnlyShown; }

  BuffMangerVisualInter VisualInter;

 protected:
  void Awake() override;
  void FixedUpdate(FP deltaTime) override;
  void OnDestroy() override;
  void OnVisualReady() override;

 private:
  static constexpr int32_t kStateCount = BuffConfigMgr::kStateCount;
  using StateFlags = std::bitset<kStateCount>;

  // All that the rules of the present states forbid.
  struct Forbidden {
    bool move = false, skill = false, damage = false, walkOnWater = false, walkOnBox = false, find = false,
         operate = false, negative = false;
    bool collider = true;
  };

  void OnActorStateChange(ActorStateID oldState, ActorStateID newState);
  void OnBuffInVisibleChange(bool invisible);

  bool MayAdd(const BuffConfig& buff) const;
  bool IsResisted(const BuffConfigClient& config, ActorRef caster, int32_t stackNum) const;
  BufferItem* BeginBuff(const BuffConfigClient& config, const BuffOrigin& origin, int32_t stackNum);
  bool AddNewBuff(int32_t buffId, const BuffOrigin& origin, int32_t stackNum);
  bool AddAgain(BufferItem& item, int32_t stackNum);
  void Forget(BufferItem& item);
  void RmvBuffByStateReplaceAndMutex(BuffStateID state);
  void RmvBuffByState(int32_t state);
  OrderedList<BufferItem*> TakeAllBuff();

  bool CheckAddControlBuff(const BuffConfig& buff) const;
  void UpdateBuffState();
  void ChangeState(int32_t state);
  void AddRule(int32_t state, Forbidden& forbidden);

  void RefreshBuffAttr();
  void AddAttributes(const BufferItem& item);
  void CalAllBuffShield();

  FlatMap<int32_t, BufferItem*> m_allBuff;
  OrderedList<BufferItem*> m_listBuff;
  OrderedList<BufferItem*> m_listBuffNeedUpdate;  // buffs that have an end
  OrderedList<int32_t> m_beginning;

  // States that buffs name. Members, because a change may add buffs that change states again before it is done.
  StateFlags m_buffState, m_oldBuffState, m_allNegativeState;
  std::array<FP, kStateCount> m_buffStateParam{};
  BuffStateMgr m_stateMgr;
  Forbidden m_forbidden;
  bool m_hasNegativeTag = false;
  bool m_translate = false;
  bool m_isOnlyShown = false;  // while ShownAttrValue runs
  bool m_isClearing = false;   // all buffs are being ended; stays set after the actor's end
  FP m_beControlCD;            // least time between two controls; 0: no limit
  FP m_beControlLastTime;      // when the actor was last unable to move

  ActorAttrImpactMgr m_impactMgr;
  bool m_isImpactMgrKnown = false;
};

}  // namespace BattleCore
