// The buffs of an actor: which may come, what happens when one comes again, when they end, the states they put him
// in, and the attributes and shields they give. Buffs stay in the order in which they came; everything here walks
// them in that order or its reverse, and the battle's result rests on it.
#pragma once

#include <array>

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/attr/attr_impact.h"
#include "battle/buff/buff_hooks.h"
#include "battle/buff/buff_item.h"
#include "battle/buff/buff_state_mgr.h"

namespace BattleCore {

enum class ActorStateID : int32_t;

// Filled by the view once it got ACTOR_BUFF_VISUAL_BIND. Errors are reported; the battle goes on.
struct BuffMangerVisualInter {
  Delegate<void(const BufferItem&)> OnBuffAdd;
  Delegate<void(int32_t buffId)> OnBuffRmv;
  Delegate<void(const BufferItem&)> OnBuffTriggerEffect;
  Delegate<void(bool visible)> OnVisibleChange;  // of all of them
  Delegate<void(const BufferItem&, int32_t stackNum)> OnBuffTriggerStackEffect;
};

class BuffManger : public ActorEntityCmpt, public BuffHooks {
 public:
  explicit BuffManger(ActorEntity& actor) : ActorEntityCmpt(actor), m_stateMgr(actor) {}

  // False, and nothing changed, when the buff is refused. A stack count below 1 is one more than there are.
  bool AddBuff(int32_t buffId, const BuffOrigin& origin, int32_t stackNum);
  bool AddBuff(int32_t buffId, ActorRef caster, BuffSource source, int32_t stackNum = 0) {
    return AddBuff(buffId, BuffOrigin{caster, source}, stackNum);
  }
  // At once. False when there is no such buff.
  bool RmvBuff(int32_t buffId);
  // With the next step; a buff without end stays.
  void MarkBuffToRemove(int32_t buffId);
  // Takes stacks away. The rest comes as a new buff, or by the rule for buffs that come again.
  void LoseBuff(int32_t buffId) { LoseBuff(buffId, 1, true); }
  void LoseBuff(int32_t buffId, int32_t stacks, bool asNewBuff);
  void ClearAllBuffOnLeaveLevel();

  BufferItem* GetBuffItem(int32_t buffId) const { return m_allBuff.Get(buffId); }
  int32_t GetBuffStackNum(int32_t buffId) const;
  const OrderedList<BufferItem*>& GetAllBuffItem() const { return m_listBuff; }
  int32_t GetStateStackNumByStateId(int32_t stateId) const;
  void GetBuffIdByStateId(int32_t stateId, OrderedList<int32_t>& buffIds) const;

  // What the buffs name; which of it the actor really is in, StateMgr knows.
  bool IsBuffStateSet(BuffStateID state) const;
  FP GetStateParam(BuffStateID state) const;
  BuffStateMgr& StateMgr() { return m_stateMgr; }
  bool HasNegativeBuffState() const { return m_hasNegativeTag; }
  int32_t NegativeBuffStateCount() const { return static_cast<int32_t>(m_allNegativeState.count()); }

  // What the states allow.
  bool CanMove() const;
  bool CanBePushMoved() const;
  bool CanSkill() const { return !m_forbidden.skill; }
  bool CanBeDamaged() const { return !m_forbidden.damage; }
  bool CanWalkOnWater() const { return m_forbidden.walkOnWater; }
  bool CanWalkOnBox() const { return m_forbidden.walkOnBox; }
  bool CanBeSelect() const { return !m_forbidden.find; }
  bool CanOperate() const { return !m_forbidden.operate; }
  bool IsColliderVisible() const { return m_forbidden.collider; }
  // A skill moves the actor just now, so no hit may push him.
  bool CanBeBackOff() const { return !m_translate; }
  void SetTranslateState(bool isTranslating) { m_translate = isTranslating; }

  // Shields take what they can of the hit, in the order of the buffs; those that are used up end.
  void DamageCalBuffShield(DamageInfo& damage);
  void OnShiledValEnd(int32_t buffId, BigNumber value);

  // Lets the bearer's behaviours of this type change how long a buff lasts that he put on a target.
  void ProcessTargetBuffTime(ActorRef target, int32_t buffFuncId, int32_t buffId, FP& time);

  // What the buffs surely add to an attribute, for those who show the battle: it draws nothing, and no buff is
  // used up by it.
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

  // What the rules of all states come to.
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
  OrderedList<BufferItem*> m_listBuffNeedUpdate;  // those with an end
  OrderedList<int32_t> m_beginning;

  // Named by buffs. Members, as a change of state may bring buffs that change states again, in the middle of it.
  StateFlags m_buffState, m_oldBuffState, m_allNegativeState;
  std::array<FP, kStateCount> m_buffStateParam{};
  BuffStateMgr m_stateMgr;
  Forbidden m_forbidden;
  bool m_hasNegativeTag = false;
  bool m_translate = false;
  bool m_isOnlyShown = false;  // while ShownAttrValue asks the behaviours
  bool m_isClearing = false;   // and then for ever, once the actor is destroyed
  FP m_beControlCD;            // least time between two controls; 0 without limit
  FP m_beControlLastTime;      // when the actor was last found unable to move

  ActorAttrImpactMgr m_impactMgr;
  bool m_isImpactMgrKnown = false;
};

}  // namespace BattleCore
