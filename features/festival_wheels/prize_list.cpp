/*
 * Fills a prize window: the big prize, if there is one, in an icon of its own, and the others in a
 * row of icons.
 */
#include "features/festival_wheels/prize_list.h"

#include "proto/item.h"

static void ShowPrize(RewardItem& icon, const Ref<net::CSBootyAwardItem>& prize) {
  icon.InitItem(prize, true, true);
  icon.SetNumStr(std::to_string(prize->AwardItemCnt));
}

void ActRewardDisPlayUI::InitUI(const Ref<net::CSBootyAwardItem>& big,
                                const List<Ref<net::CSBootyAwardItem>>& others) {
  m_big->Show(static_cast<bool>(big));
  if (big) {
    ShowPrize(*m_big, big);
    m_big->AddIconComponent(IconSys::IconType::BigReward);
  }
  // Must precede the loop, which takes m_others by the same index as others.
  AdjustIconNum(m_others, others.Count(), m_tfContent, m_itemOther);
  for (size_t i = 0; i < others.size(); ++i) ShowPrize(*m_others[i], others[i]);
}
