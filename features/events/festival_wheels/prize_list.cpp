#include "features/events/festival_wheels/prize_list.h"

static constexpr RewardLook kLook{.MovingFrame = true};

void ActRewardDisPlayUI::InitUI(const Ref<net::CSBootyAwardItem>& big,
                                const List<Ref<net::CSBootyAwardItem>>& others) {
  m_big->Show(big, kLook);
  if (big) m_big->AddIconComponent(IconSys::IconType::BigReward);
  AdjustIconNum(m_others, others.Count(), m_tfContent, m_itemOther);
  for (size_t i = 0; i < others.size(); ++i) m_others[i]->Show(others[i], kLook);
}
