// One buff on one actor: how many stacks it has, when it ends, its shield, and the two parts that act on their
// own: damage over time and a behaviour. An actor has at most one of each buff id.
#pragma once

#include <memory>

#include "battle/actor/actor_ref.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/frame/pool.h"
#include "battle/num/big_number.h"

namespace BattleCore {

class BuffBaseFunc;
class BuffDot;
class BuffManger;

// Where a buff came from.
enum class BuffSource : int32_t { None = 0, FromGem = 1, FromRandomSkill = 2, FromGun = 3, FromTrial = 4 };

// From whom, and from which skill; 0 when there was none.
struct BuffOrigin {
  ActorRef caster;
  BuffSource source = BuffSource::None;
  uint32_t skillId = 0;
  uint32_t subSkillId = 0;
};

class BufferItem : public FMemPoolObject {
 public:
  BufferItem();
  ~BufferItem();
  void InitFromPool();
  void Destroy();

  // A stack count below 1 means 1.
  void Create(BuffManger& buffMgr, const BuffConfigClient& config, const BuffOrigin& origin, int32_t stackNum);
  // The buff is added again. True when its attributes change with it.
  bool ReplaceAdd(int32_t stackNum);

  void SetDurtime(FP duration);
  // Lengthens what is left. Buffs without end stay so.
  void AdjustDurtime(FP extraTime);
  void MarkToFree();  // ends with the next step, when the buff has an end at all
  bool CheckDurtimeIsEnd() const;

  // The view shows that the buff did something.
  void TriggerEffect();

  int32_t BuffStackNum = 0;
  int32_t BuffMaxStackNum = 0;
  int32_t BuffID = 0;
  const BuffConfig* m_baseConfig = nullptr;
  const BuffAttrConfig* m_attrConfig = nullptr;  // the row of the present stack count
  BuffSource m_buffSource = BuffSource::None;
  uint32_t SourceSkillId = 0;
  uint32_t SourceSubSkillId = 0;
  BigNumber Shield, MaxShield;
  ActorRef CasterEntity;
  bool EndsAtOnce = false;  // its behaviour removes it as it begins, when it isn't among the bearer's buffs yet

  BuffStateID State() const { return m_baseConfig->State.StateID; }
  bool IsTimed() const { return m_baseConfig && m_baseConfig->TimeType == BuffTimeType::BUFF_TIME_DURING; }
  BuffBaseFunc* Func() const { return m_buffFunc.get(); }  // null when it has no behaviour

 private:
  void Reset();
  FP FullDuration() const;
  FP TimeLeft() const;
  void RepalaceAddAttr(int32_t stackNum);
  void ReplaceRepeatAddAttr(int32_t stackNum);
  void OnStackNumChanged();

  const BuffConfigClient* m_clientConfig = nullptr;
  BuffManger* m_buffMgr = nullptr;
  BuffDot* m_dot = nullptr;
  std::unique_ptr<BuffBaseFunc> m_buffFunc;
  FP m_finalDurationRatio;
  FP m_extraTime;
  FP m_endTime = -1;
};

}  // namespace BattleCore
