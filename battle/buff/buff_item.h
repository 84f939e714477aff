// A buff on an actor: its stacks, its end, its shield, and the two parts that act by themselves: damage over time
// and a behaviour. An actor has at most one buff of each id.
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

// The kind of thing that has given the buff.
enum class BuffSource : int32_t { None = 0, FromGem = 1, FromRandomSkill = 2, FromGun = 3, FromTrial = 4 };

// Who has given the buff, and by which skill; 0 without a skill.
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

  // A `stackNum` below 1 counts as 1.
  void Create(BuffManger& buffMgr, const BuffConfigClient& config, const BuffOrigin& origin, int32_t stackNum);
  // Called when the buff is given again. True when its attributes change.
  bool ReplaceAdd(int32_t stackNum);

  void SetDurtime(FP duration);
  // Makes the buff last longer, unless it has no end.
  void AdjustDurtime(FP extraTime);
  void MarkToFree();  // ends with the next step, unless it has no end
  bool CheckDurtimeIsEnd() const;

  // Lets the view show that the buff has done something.
  void TriggerEffect();

  int32_t BuffStackNum = 0;
  int32_t BuffMaxStackNum = 0;
  int32_t BuffID = 0;
  const BuffConfig* m_baseConfig = nullptr;
  const BuffAttrConfig* m_attrConfig = nullptr;  // the row for the present number of stacks
  BuffSource m_buffSource = BuffSource::None;
  uint32_t SourceSkillId = 0;
  uint32_t SourceSubSkillId = 0;
  BigNumber Shield, MaxShield;
  ActorRef CasterEntity;
  bool EndsAtOnce = false;  // its behaviour has ended it while it began, before it was one of the bearer's buffs

  BuffStateID State() const { return m_baseConfig->State.StateID; }
  bool IsTimed() const { return m_baseConfig && m_baseConfig->TimeType == BuffTimeType::BUFF_TIME_DURING; }
  BuffBaseFunc* Func() const { return m_buffFunc.get(); }  // null when the buff has no behaviour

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
