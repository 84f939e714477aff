// The window of the exchanges, and the button that leads there.
#include "features/shop/exchange/exchange_ui.h"

#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/reward.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/items/item_info.h"
#include "game/red_point/red_points.h"
#include "game/text/tips.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/floating_cups.h"
#include "proto/item.h"
#include "ui/gift/how_many.h"
#include "ui/item/booty_helper.h"
#include "ui/item/reward_item.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::BootyItemType;

namespace {
using Row = Ref<net::CSItemExchangeCfgEntry>;
constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_EXCHANGE_ACT;
bool IsUsedUp(const Row& row) {
  return WelfareData().GetGiftExchangeCountByDangwei(row->DangWei) >= row->ExchangeCnt;
}

BootyItemType KindOf(uint32_t item) {
  const auto config = ItemConfigDataMgr::GetItemConfig(item);
  switch (config ? config->ItemType : net::ItemType::ITEM_GOODS) {
    case net::ItemType::ITEM_EQUIP: return BootyItemType::BOOTY_ITEM_TYPE_EQUIP;
    case net::ItemType::ITEM_FU_WEN: return BootyItemType::BOOTY_ITEM_TYPE_FU_WEN;
    default: return BootyItemType::BOOTY_ITEM_TYPE_GOODS;
  }
}
}  // namespace

// A thing that an exchange takes or gives.
struct ExchangeThing : Bound<ExchangeThing, ExchangeThingView, UIWindowWidget> {
  void BindMemberProperty() override { m_thing = CreateWidget<RewardItem>(m_itemThing); }
  void ShowCost(const net::CSItemExchangeConsumeEntry& cost);
  void ShowReward(const net::CSBootyAwardItem& reward);

 private:
  Handle<RewardItem> m_thing;
};
void ExchangeThing::ShowCost(const net::CSItemExchangeConsumeEntry& cost) {
  constexpr uint32_t kCurrency = 2;
  constexpr int32_t kEnough = 21210022, kTooFew = 21210023;
  const uint32_t owned = CountOf(cost);
  if (cost.Type == kCurrency) {
    m_thing->InitItem(BootyHelper::GetCurrencyBaseShowData(static_cast<ResDef::CurrencyType>(cost.ID)));
  } else {
    auto item = MakeRef<ItemInfo>();
    item->UpdateData(cost.ID, 0, owned);
    m_thing->InitItem(item, KindOf(cost.ID));
  }
  m_thing->ActiveNum(false);
  m_textCount->SetText(G::R(owned >= cost.Cnt ? kEnough : kTooFew, TextConfigMgr::Numdispose(owned),
                            TextConfigMgr::Numdispose(cost.Cnt)));
}
void ExchangeThing::ShowReward(const net::CSBootyAwardItem& reward) {
  m_thing->InitItem(BootyHelper::GetBaseShowData(reward));
  m_thing->ActiveNum(false);
  m_textCount->SetText(Format("x{0}", reward.AwardItemCnt));
}

struct ExchangeUIItem : Bound<ExchangeUIItem, ExchangeUIItemView, UILoopItemWidget<ExchangeUIItem>> {
  void BindMemberProperty() override { m_reward = CreateWidget<ExchangeThing>(Handle<Node>(m_itemReward)); }
  void ShowRow(const Row& row);
  void OnClickGetBtn();

 private:
  Row m_row;
  std::vector<Handle<ExchangeThing>> m_costs;
  Handle<ExchangeThing> m_reward;
};
void ExchangeUIItem::ShowRow(const Row& row) {
  m_row = row;
  const bool isUsedUp = IsUsedUp(row);
  const uint32_t left =
      isUsedUp ? 0 : row->ExchangeCnt - WelfareData().GetGiftExchangeCountByDangwei(row->DangWei);
  m_textTitle->SetText(row->Name);
  m_textProgress->SetText(Format("{0}/{1}", left, row->ExchangeCnt));
  const auto costs = Entries(row->ConsumeList, row->ConsumeCnt);
  const float width = costs.size() <= 3 ? 104 : 70;  // wider as long as there is room, for long numbers
  ShowAll(m_costs, costs, m_tfCosts, m_itemCost, [&](auto& item, auto& cost) {
    item.m_go->GetRect()->SizeDelta.x = width;
    item.ShowCost(*cost);
  });
  m_reward->Show(row->BootyAwardList->AwardItemCnt > 0);
  if (row->BootyAwardList->AwardItemCnt > 0) m_reward->ShowReward(*row->BootyAwardList->AwardItem[0]);
  m_btnGet->SetActive(!isUsedUp);
  m_goExchanged->SetActive(isUsedUp);
  m_tfRedPoint->SetActive(WelfareData().CheckCurEntryCanExchange(*row));
  UISpriteHelper::SetSprite(m_go->Get<Image>(), isUsedUp ? "row_done" : "row");
}
void ExchangeUIItem::OnClickGetBtn() {
  constexpr int32_t kUsedUp = 21001143, kTooFew = 21001144;
  if (TellIfOver(kActivity)) return;
  if (IsUsedUp(m_row)) return ShowTip(kUsedUp);
  const uint32_t most = ExchangesLeft(*m_row);
  if (most == 0 || m_row->BootyAwardList->AwardItemCnt == 0) return ShowTip(kTooFew);
  const net::CSBootyAwardItem& reward = *m_row->BootyAwardList->AwardItem[0];
  // Currencies are shown by an item that stands for them.
  const auto type = static_cast<BootyItemType>(reward.AwardItemType);
  const int32_t item = reward.AwardItemID != 0 ? reward.AwardItemID : BootyHelper::GetItemIdByBootyItemType(type);
  AskHowMany(
      {.With = HowMany::Nothing,
       .ItemId = static_cast<uint32_t>(item),
       .ItemCount = static_cast<uint32_t>(reward.AwardItemCnt),
       .Limit = most,
       .OnBuy = Delegate<void(int32_t)>::Fn(&WelfareNetMgr::Instance(), [tier = m_row->DangWei](int32_t times) {
         WelfareNetMgr::Instance().ItemExchangeReq(kActivity, tier, static_cast<uint32_t>(times));
       })});
}

struct ExchangeUI : Bound<ExchangeUI, ExchangeUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    m_rows = CreateWidget<UILoopListViewWidget<ExchangeUIItem>>(m_scrollRows->GetNode());
  }
  void RegisterEvent() override {
    RefreshOn<&ExchangeUI::Refresh>(IWelfareUI_Event::RefreshExchangeData,
                                    IActorLogicEvent_Event::OnMainPlayerBagDataChange,
                                    ICommUI_Event::OnActivityOpenChg);
    RefreshOnMoney<&ExchangeUI::Refresh>();
  }
  void OnCreate() override {
    constexpr int32_t kLeft = 21210021, kOver = 21001028;
    Refresh();
    ShowTimeLeft(m_textTimeLeft, kActivity, kLeft, kOver, FormatTimeType::ChineseDayHourMinSecType);
  }
  void OnClickHelpBtn() { ShowRules(21190028); }

 private:
  // Exchanges that are used up go to the end.
  void Refresh() {
    List<Row> rows = WelfareData().ExchangeCfgList;
    const auto place = [](const Row& row) { return std::pair(IsUsedUp(row), row->DangWei); };
    std::stable_sort(rows.begin(), rows.end(), [&](auto& a, auto& b) { return place(a) < place(b); });
    m_rows->ShowAll(std::move(rows), &ExchangeUIItem::ShowRow);
  }

  Handle<UILoopListViewWidget<ExchangeUIItem>> m_rows;
};

void InGame_exchange() {
  constexpr auto kButton = ResDef::FuncType::FUNC_TYPE_EXCHANGE_ACT;
  RegisterWindows<ExchangeUI>();
  AddMainButton(kButton, {MainButtonPlace::MiddleLeft, 220},
                {.Click = [] { UISys::Mgr().ShowWindowAsync<ExchangeUI>(); },
                 .IsShown = [] { return IsOffered(kButton, kActivity); }});
  AddRedPoint(
      kButton, [] { return WelfareData().CheckCanGetExchange(); }, IWelfareUI_Event::RefreshExchangeData,
      IActorLogicEvent_Event::OnMainPlayerBagDataChange, IActorLogicEvent_Event::OnMainPlayerCurrencyChange,
      IActorLogicEvent_Event::OnPlayerOtherCurrencyChange);
}
