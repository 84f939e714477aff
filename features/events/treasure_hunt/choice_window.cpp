/*
 * Lets the player pick a floor prize and a final prize on two tabs, and sends the picks only when
 * he confirms. Until then they live in m_pending as SortIDs, so changing tabs loses nothing and
 * closing the window discards them. Every pick and tab change goes through SwitchPage, which
 * builds the options anew from the hunt's data.
 */
#include "features/events/treasure_hunt/choice_window.h"

#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/grotto.h"
#include "proto/item.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

namespace {
// Needs GrottoActData, which SwitchPage checks first. A locked prize shows only the floor that
// opens it; the count of what is left is worked out for the floor's pool alone.
PrizeOption OptionOf(const net::CSGrottoActPoolCfgEntry& prize, TreasureSelectPopUI::Pool pool) {
  constexpr int32_t kFromFloor = 21150038, kLeft = 21150039;
  PrizeOption option;
  if (prize.BootyAwardList->AwardItemCnt > 0) option.Prize = prize.BootyAwardList->AwardItem[0];
  if (Hunt().GrottoActData->CurrFloor < prize.UnlockFloor) {
    option.IsLocked = true;
    option.Note = G::R(kFromFloor, UICommonCfg::GetInt2Chinese(static_cast<int32_t>(prize.UnlockFloor)));
    return option;
  }
  if (pool == TreasureSelectPopUI::Pool::Final) return option;
  const uint32_t won = Hunt().GetGotAwardCount(prize.PoolID, prize.SortID);
  option.IsGone = won >= prize.CanAwardCnt;
  // The count is unsigned, so a prize that is gone shows a fixed 0 instead of a difference that
  // could wrap. With 3 allowed and 1 won, 2 are left.
  option.Note = Colored(option.IsGone ? House::Missing : House::Enough,
                        G::R(kLeft, option.IsGone ? 0 : prize.CanAwardCnt - won));
  return option;
}
}  // namespace

void TreasureSelectPopUI::OnCreate() {
  m_choice = CreateWidget<PrizeChoice>(m_itemChoice);
  m_choice->OnChoose = Delegate<void(int32_t)>::Of<&TreasureSelectPopUI::OnClickAvailableItem>(this);
  const Handle<Node> tabTemplate = m_itemTab;
  for (Pool pool : {Pool::Floor, Pool::Final}) {
    // Starts from what the server already knows, and before SwitchPage below, which marks the
    // pending prize.
    Pending(pool) = Hunt().ChosenOf(pool);
    Handle<SwitchTabItem>& tab = m_tabItems[static_cast<size_t>(pool)];
    tab = CreateWidgetByPrefab<SwitchTabItem>(tabTemplate, m_tfTitleRoot);
    tab->UpdateTabName(G::R(pool == Pool::Floor ? kFloorPrize : kFinalPrize), false);
    tab->BindClickEvent<&TreasureSelectPopUI::OnTab>(this, pool);
  }
  SwitchPage(Pool::Floor);
}
void TreasureSelectPopUI::SwitchPage(Pool pool) {
  m_curAwardType = pool;
  for (size_t i = 0; i < m_tabItems.size(); ++i) m_tabItems[i]->SetState(i == static_cast<size_t>(pool));
  // The button names the other page, the one it leads to.
  m_textNext->SetText(G::R(pool == Pool::Floor ? kFinalPrize : kFloorPrize));
  if (!Hunt().GrottoActData) return;
  std::vector<PrizeOption> options;
  for (const auto& prize : Hunt().PoolOf(pool)) options.push_back(OptionOf(*prize, pool));
  // SortIDs count from 1 and places from 0; nothing pending gives -1, which is no place in the
  // list.
  m_choice->Show(options, static_cast<int32_t>(Pending(pool)) - 1);
}
void TreasureSelectPopUI::OnClickNextBtn() {
  SwitchPage(m_curAwardType == Pool::Floor ? Pool::Final : Pool::Floor);
}
void TreasureSelectPopUI::OnClickAvailableItem(int32_t place) {
  // The place is valid for PoolOf because the options were made from that list in the same order.
  Pending(m_curAwardType) = Hunt().PoolOf(m_curAwardType)[static_cast<size_t>(place)]->SortID;
  SwitchPage(m_curAwardType);
}

void TreasureSelectPopUI::OnClickSureBtn() {
  constexpr int32_t kNothing = 21170006, kFloorToo = 21170007, kFinalToo = 21170008;
  if (!Hunt().GrottoActData) return;
  const bool hasFloor = Pending(Pool::Floor) != 0, hasFinal = Pending(Pool::Final) != 0;
  if (!hasFloor && !hasFinal) return ShowTip(kNothing);
  // Both prizes are needed. If one is missing, the tip names it and its tab opens; nothing is sent
  // yet.
  if (!hasFloor || !hasFinal) {
    ShowTip(hasFloor ? kFinalToo : kFloorToo);
    return SwitchPage(hasFloor ? Pool::Final : Pool::Floor);
  }
  Send(Pool::Floor);
  Send(Pool::Final);
  Close();
}
void TreasureSelectPopUI::Send(Pool pool) {
  constexpr int32_t kFoundAlready = 21150036;
  // An unchanged choice costs no request, so confirming twice sends nothing new.
  if (Pending(pool) == Hunt().ChosenOf(pool)) return;
  // Once the final prize has been revealed it can't be exchanged. The floor's choice has been sent
  // by then and isn't affected.
  if (pool == Pool::Final && Hunt().IsRevealed(pool)) return ShowTip(kFoundAlready);
  CatacombsTreasureNetMgr::Instance().GrottoActSelectPoolReq(pool, Pending(pool));
}
