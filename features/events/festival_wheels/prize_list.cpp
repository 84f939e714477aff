#include "features/events/festival_wheels/prize_list.h"

static constexpr RewardLook kLook{.MovingFrame = true};

void ActRewardDisPlayUI::InitUI(const Ref<net::CSBootyAwardItem>& big,
                                const List<Ref<net::CSBootyAwardItem>>& others) {
  m_big->Show(big, kLook);
  if (big) m_big->AddIconComponent(IconSys::IconType::BigReward);
  ShowAll(m_others, others, m_tfContent, m_itemOther, [&](auto& item, auto& other) { item.Show(other, kLook); });
}
