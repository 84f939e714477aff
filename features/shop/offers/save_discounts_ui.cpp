/*
 * Fills a window from the guide of one activity, whose number comes first in the request, and on a
 * tap opens the address kept from that guide. An activity without a guide leaves the window as it
 * was.
 */
#include "engine/platform/platform.h"
#include "features/shop/offers/windows.h"
#include "game/event/ISaveDiscountsUI.h"
#include "game/event/game_event.h"
#include "game/welfare/save_discounts.h"
#include "proto/floating_cups.h"

void SaveDiscountsUI::OnDestroy() { GameEvent::Get<ISaveDiscountsUI>().OnCloseSaveDiscountsUI(); }
void SaveDiscountsUI::OnAsked(const std::vector<int32_t>& numbers) {
  const auto activity = static_cast<uint32_t>(numbers.empty() ? 0 : numbers[0]);
  const auto guide = SaveDiscountsDataMgr::Instance().GetThreeKJGuideConfig(activity);
  if (!guide) return;
  m_address = guide->JumpUrl;
  m_textTips->SetText(guide->TextTips);
  m_textJump->SetText(guide->ForwardText);
  // Entries count up to the first one that lacks a title or a text: with a gap in the second, only
  // the first is shown.
  int32_t count = 0;
  while (count < 3 && !guide->TitleText[static_cast<size_t>(count)].empty() &&
         !guide->TitleCommon[static_cast<size_t>(count)].empty()) {
    ++count;
  }
  AdjustIconNum(m_docs, count, m_tfDocs, m_itemDoc);
  for (size_t i = 0; i < m_docs.size(); ++i) {
    m_docs[i]->m_textTitle->SetText(guide->TitleText[i]);
    m_docs[i]->m_textDocs->SetText(guide->TitleCommon[i]);
  }
}
void SaveDiscountsUI::OnClickJumpBtn() {
  Platform::Get().OpenAddress(m_address);
  Close();
}
