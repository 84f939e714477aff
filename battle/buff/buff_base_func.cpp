/*
 * Creates buff behaviours by type and holds what they share. The factory looks up a maker in a
 * table joined from the lists of all behaviour files. The new object is unusable until Create has
 * bound it to its buff, bearer and caster; after that, changes of the stack arrive through
 * UpdateAttrOnStackChanged.
 */
#include "battle/buff/buff_base_func.h"

#include <array>

namespace BattleCore {
namespace {

// Lengthens the buffs that the bearer's skills put on targets which are in a certain state.
class BuffFuncAdjustTargetStateTime : public BuffBaseFunc {
  static constexpr int32_t kAnyTarget = 0, kNegativeTarget = -1;

  void OnCreate() override {
    m_state = Param(0);
    m_time = TenThousandths(1);
  }
  void ModifyTargetBuffTime(ActorRef target, int32_t, FP& time) override {
    // With a parameter of 5000 and 2 stacks, the time grows by 0.5 * 2 = 1.
    if (Applies(target)) time += m_time * Stacks();
  }
  bool Applies(ActorRef target) const {
    // Any target passes here, even a null one; the other two cases need an actor.
    if (m_state == kAnyTarget) return true;
    return m_state == kNegativeTarget ? IsNegative(target) : IsInState(target, m_state);
  }

  int32_t m_state = 0;
  FP m_time;
};

using BuffFuncMakers = std::array<decltype(BuffFuncRow::make), static_cast<size_t>(BuffFuncType::Count)>;

BuffFuncMakers JoinBuffFuncs() {
  static constexpr BuffFuncRow kFuncs[] = {
      {BuffFuncType::FuncAdjustTargetStateTime, MakeFunc<BuffFuncAdjustTargetStateTime>},
  };
  BuffFuncMakers makers{};
  for (std::span<const BuffFuncRow> list :
       {std::span<const BuffFuncRow>(kFuncs), BuffDamageRatioFuncs(), BuffDamageFuncs(), BuffTimerFuncs(),
        BuffDefenceFuncs(), BuffEventFuncs(), BuffSkillFuncs(), BuffOnceFuncs()}) {
    // If two rows have the same type, the later one wins. A type outside the table makes at()
    // throw.
    for (const BuffFuncRow& row : list) makers.at(static_cast<size_t>(row.type)) = row.make;
  }
  return makers;
}

}  // namespace

std::unique_ptr<BuffBaseFunc> BuffFuncFactory::CreateFunc(BuffFuncType type) {
  static const BuffFuncMakers makers = JoinBuffFuncs();
  const auto place = static_cast<size_t>(type);
  // The range is tested before the table is read. A negative type becomes a huge number and gives
  // null as well.
  return place < makers.size() && makers[place] ? makers[place]() : nullptr;
}

void BuffBaseFunc::Create(BufferItem& buffItem, ActorEntity& owner, const BuffFuncData& config) {
  m_buffItem = &buffItem;
  m_config = &config;
  m_buffMgr = owner.BuffMgr;
  m_owner = owner;
  m_caster = buffItem.CasterEntity;
  // Has to come last: OnCreate reads parameters through m_config and reaches the context through
  // m_buffMgr.
  OnCreate();
}

void BuffBaseFunc::UpdateAttrOnStackChanged(const BuffFuncData& config) {
  // Set before the call, so that Param reads the new row in OnStackChanged. Values that a
  // behaviour copied in OnCreate stay as they are unless it reads them again.
  m_config = &config;
  OnStackChanged();
}

bool BuffBaseFunc::TestRate(FP rate) const { return Context().Next(FP::Zero, FP::One) < rate; }

void BuffBaseFunc::AddBuff(ActorRef actor, int32_t buffId, int32_t stackNum) const {
  if (actor) actor->BuffMgr->AddBuff(buffId, m_owner, BuffSource::None, stackNum);
}

void BuffBaseFunc::AskToDrop(ActorRef actor, int32_t buffId) const {
  if (!actor) return;
  // The actor's listeners do the removal. Below, m_isEnded is tested before m_buffItem is used,
  // because that pointer is emptied once the buff has ended.
  actor->Event.SendRemoveBuff.Send(buffId);
  // A buff that is just beginning isn't among the bearer's buffs yet, so it has to be marked here.
  if (!m_isEnded && actor == m_owner && buffId == m_buffItem->BuffID) m_buffItem->MarkToFree();
}

}  // namespace BattleCore
