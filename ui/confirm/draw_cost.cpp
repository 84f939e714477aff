#include "ui/confirm/draw_cost.h"

#include <algorithm>

#include "base/format.h"
#include "config/rows/player_level.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/ui_common_cfg.h"

namespace {
constexpr auto kDiamond = ResDef::CurrencyType::CURRENCY_DIAMOND;

std::string Question(const DrawCost& cost, int32_t owned, uint64_t price, const std::string& itemIcon) {
  const uint32_t diamonds = CurPlayer() ? CurPlayer()->GetMoney(kDiamond) : 0;
  const int32_t kPlenty = 20010128, kScarce = 20010129, kTimes = 21001262;
  return G::R(21001261, UICommonCfg::GetCurrencyIconName(kDiamond, true), G::R(kTimes, price),
              G::R(price < diamonds ? kPlenty : kScarce, TextConfigMgr::Numdispose(diamonds)),
              UICommonCfg::GetRichIconName(itemIcon), G::R(kTimes, cost.Count - owned), owned, cost.Count);
}
}  // namespace

void PayForDraw(const DrawCost& cost, Delegate<void()> draw) {
  const int32_t owned = ActorHelper::GetItemCountByItemId(cost.Item);
  if (owned >= cost.Count) return draw();
  const auto item = ItemConfigDataMgr::GetItemConfig(cost.Item);
  if (cost.DiamondsEach == 0 || !item) {
    ActorHelper::CheckItemEnough(cost.Item, static_cast<uint32_t>(cost.Count), true);
    return;
  }
  const uint64_t price = uint64_t{cost.DiamondsEach} * static_cast<uint32_t>(cost.Count - owned);
  AskToPay({.Title = G::R(21001174),
            .Content = Question(cost, owned, price, item->IconName()),
            .SkipTag = cost.SkipTag,
            .Currency = kDiamond,
            .Price = static_cast<uint32_t>(std::min<uint64_t>(price, UINT32_MAX)),
            .IsPriceHidden = true,
            .Activity = cost.Activity},
           std::move(draw));
}

void AskToPay(const PayQuestion& asked, Delegate<void()> draw) {
  const auto isOver = [activity = asked.Activity, tell = asked.TellIfOver] {
    return activity != ResDef::ActivityType{} ? TellIfOver(activity) : tell();
  };
  if (isOver()) return asked.OnNo();
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_title = asked.Title;
  question->m_content = asked.Content;
  question->LetSkip(asked.SkipTag);
  if (asked.IsPriceHidden) question->m_showOncePrice = asked.Price;
  question->m_closeExtraAction = asked.OnNo;
  question->SetClickAction(0, asked.OnNo);
  // The player may think about the question until after the activity's end.
  question->SetClickAction(1, Delegate<void()>::Fn(question.Get(), [asked, draw, isOver] {
                             const bool pays =
                                 !isOver() && ActorHelper::CheckCurrencyEnough(asked.Currency, asked.Price, true);
                             pays ? draw() : asked.OnNo();
                           }));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}

PayQuestion QuestionForMissing(uint32_t item, int32_t missing, ResDef::CurrencyType currency, uint32_t price,
                               bool isTenDraw) {
  constexpr int32_t kTitle = 20370006, kTen = 20370007, kOne = 20370008, kPlenty = 20010128, kScarce = 20010129;
  const uint32_t money = CurPlayer() ? CurPlayer()->GetMoney(currency) : 0;
  const auto row = ItemConfigDataMgr::GetItemConfig(item);
  return {.Title = G::R(kTitle, row ? row->ItemName() : ""),
          .Content = G::R(isTenDraw ? kTen : kOne, UICommonCfg::GetCurrencyIconName(currency, true),
                          Format("x{0}", price),
                          G::R(money > price ? kPlenty : kScarce, TextConfigMgr::Numdispose(money)),
                          UICommonCfg::GetRichIconName(row ? row->IconName() : ""), Format("x{0}", missing),
                          ActorHelper::GetItemCountByItemId(item)),
          .Currency = currency,
          .Price = price,
          .IsPriceHidden = true};
}
