// Words that players find are exchanged for gifts.
#include "base/format.h"
#include "features/events/festival/look.h"
#include "features/events/festival/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/festival/festival_look.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/festival/holiday_act_net_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/festival_pass.h"
#include "proto/item.h"
#include "proto/result.h"
#include "ui/gift/how_many.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"

static constexpr auto kWordExchange = ResDef::ActivityType::ACTIVITY_TYPE_FESTIVAL_JIZI;

void HolidayCollectWordsUI::RegisterEvent() {
  AddUIEvent<&HolidayCollectWordsUI::Refresh>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddUIEvent<&HolidayCollectWordsUI::Refresh>(IHolidayActUI_Event::UpdataCollectWordData);
  AddUIEvent<&HolidayCollectWordsUI::Refresh>(ICommUI_Event::OnActivityOpenChg);
  AddUIEvent<&HolidayCollectWordsUI::ShowLook>(IHolidayActUI_Event::OnFestActCfgChange);
}
void HolidayCollectWordsUI::OnCreate() {
  ShowLook();
  LetComeIn(m_comesIn, *m_rows);
}
void HolidayCollectWordsUI::ShowLook() {
  if (const auto& look = HolidayActData().FestActCfg) {
    UISpriteHelper::SetSprite(m_imgDiTiao, FestivalPicture("ditiao1"));
    m_textTitle->SetText(look->ZiJiText);
    Paint(m_textTitle, look->DuiHuanTitleColor);
  }
  Refresh();
}
// Exchanges that can't be made any more come last.
void HolidayCollectWordsUI::Refresh() {
  List<HolidayActDataMgr::Exchange> exchanges = HolidayActData().FestivalExchangeCfgList();
  const auto place = [](const HolidayActDataMgr::Exchange& entry) {
    return std::pair(HolidayActData().GetGiftExchangeCountByDangwei(entry->DangWei) >= entry->ExchangeCnt,
                     entry->DangWei);
  };
  std::stable_sort(exchanges.begin(), exchanges.end(), [&](auto& a, auto& b) { return place(a) < place(b); });
  m_rows->ShowAll(std::move(exchanges), &WordRow::ShowExchange);
}

void WordRow::ShowExchange(const Ref<net::CSFestivalJiziCfgEntry>& exchange) {
  constexpr int32_t kLeft = 21001145;
  m_exchange = exchange;
  const uint32_t made =
      std::min(HolidayActData().GetGiftExchangeCountByDangwei(exchange->DangWei), exchange->ExchangeCnt);
  const bool canExchange = HolidayActData().CanExchangeMaxCnt(*exchange) > 0;
  ShowWords();
  const net::CSBootyAwardList& rewards = *exchange->BootyAwardList;
  m_reward->Show(rewards.AwardItemCnt > 0 ? rewards.AwardItem[0] : nullptr, {.Count = RewardLook::Short});
  m_textProgress->SetText(G::R(kLeft, exchange->ExchangeCnt - made, exchange->ExchangeCnt));
  UISpriteHelper::SetGray(m_btnGet->GetNode(), !canExchange);
  m_tfRedNode->SetActive(ActivityDataMgr::Instance().IsActivtyOpen(kWordExchange) &&
                         HolidayActData().CheckCurEntryCanExchange(*exchange));
  if (const auto& look = HolidayActData().FestActCfg) {
    UISpriteHelper::SetSprite(m_go->Get<Image>(), FestivalPicture("ditiao2"));
    Paint(m_textProgress, look->DuiHuanLimitTextColor, look->DuiHuanLimitEdgeTextColor);
  }
}
// Shows how many of each word the player has, and how many the exchange takes.
void WordRow::ShowWords() {
  const auto words = Entries(m_exchange->ConsumeList, m_exchange->ConsumeCnt);
  const auto& look = HolidayActData().FestActCfg;
  ShowAll(m_words, words, m_tfAwardNode, m_itemCollectItem, [&](auto& item, auto& word) {
    const int32_t owned = ActorHelper::GetItemCountByItemId(word->ItemID);
    item.InitItem(word->ItemID, owned, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
    const bool isColoured = look && !look->DuiHuanHasTextColor.empty() && !look->DuiHuanNeedTextColor.empty();
    item.SetNumStr(isColoured ? Colored(ReadColor(look->DuiHuanHasTextColor), owned) +
                                    Colored(ReadColor(look->DuiHuanNeedTextColor), Format("/{0}", word->ItemCnt))
                              : Format("{0}/{1}", owned, word->ItemCnt));
  });
}

void WordRow::OnClickGetBtn() {
  constexpr int32_t kUsedUp = 21001143, kTooFew = 21003004;
  if (!m_exchange || TellIfOver(kWordExchange)) return;
  if (HolidayActData().GetGiftExchangeCountByDangwei(m_exchange->DangWei) >= m_exchange->ExchangeCnt)
    return ShowTip(kUsedUp);
  const uint32_t most = HolidayActData().CanExchangeMaxCnt(*m_exchange);
  if (most == 0 || m_exchange->BootyAwardList->AwardItemCnt == 0) return ShowTip(kTooFew);
  const auto reward = BootyHelper::GetBaseShowData(*m_exchange->BootyAwardList->AwardItem[0]);
  AskHowMany({.With = HowMany::Nothing,
              .ItemId = static_cast<uint32_t>(reward->ItemId),
              .ItemCount = static_cast<uint32_t>(reward->Num),
              .Limit = most,
              .OnBuy = Delegate<void(int32_t)>::Fn(&HolidayActNetMgr::Instance(), [tier = m_exchange->DangWei](
                                                                                      int32_t times) {
                HolidayActNetMgr::Instance().SendFestivalExchangeExchangeReq(tier, static_cast<uint32_t>(times));
              })});
}
