/*
 * Shows the chosen prize and below it all options, each bound to its place in the list. A tap on
 * an option only reports that place through OnChoose; nothing shown changes until the owner calls
 * Show again.
 */
#include "ui/roulette/prize_choice.h"

#include "base/format.h"
#include "proto/item.h"
#include "ui/item/booty_helper.h"

static void ShowPrize(RewardItem& icon, const Ref<net::CSBootyAwardItem>& prize, bool showsTip) {
  icon.Show(static_cast<bool>(prize));
  if (!prize) return;
  icon.InitItem(prize, showsTip);
  icon.SetNumStr(Format("{0}", prize->AwardItemCnt));
}

void PrizeOptionItem::Show(const PrizeOption& option, bool isChosen) {
  m_prize = option.Prize;
  ShowPrize(*m_reward, m_prize, false);
  m_imgSelect->SetActive(isChosen);
  // A prize that is gone also counts as locked, but gets its own mark in place of the lock.
  m_goLocked->SetActive(option.IsLocked || option.IsGone);
  m_imgLock->SetActive(!option.IsGone);
  m_goGone->SetActive(option.IsGone);
  m_textNote->SetText(option.Note);
}
void PrizeOptionItem::OnClickShowBtn() {
  if (m_prize) BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(*m_prize));
}

void PrizeChoice::Show(const std::vector<PrizeOption>& options, int32_t chosen) {
  const auto count = static_cast<int32_t>(options.size());
  // Any place outside the list, such as -1, means that nothing is chosen: the icon is hidden and
  // m_goNone shown.
  const bool isChosen = chosen >= 0 && chosen < count;
  ShowPrize(*m_chosen, isChosen ? options[static_cast<size_t>(chosen)].Prize : nullptr, true);
  m_goNone->SetActive(!isChosen);
  ShowAll(m_options, options, m_tfOptions, m_itemOption, [&](PrizeOptionItem& item, auto& option, int32_t place) {
    item.Show(option, place == chosen);
    item.m_reward->BindClickEvent<&PrizeChoice::Choose>(this, place);
  });
}
