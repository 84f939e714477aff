#include "features/challenges/page/buy_attempts.h"

#include "client/challenges/attempts.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/text/tips.h"
#include "ui/style/ui_common_cfg.h"

void BuyAttempts(const Attempts& attempts, const BuyAttemptsTexts& texts, Delegate<void()> buy) {
  constexpr int32_t kSome = 20450007, kNone = 20450008;  // attempts in green, none in red
  const int32_t left = attempts.LeftToBuy();
  if (left < 1 && !texts.AsksAnyway) return ShowTip(texts.UsedUp);
  const auto price = attempts.NextPrice();
  if (!price) return texts.NoPrice != 0 ? ShowTip(texts.NoPrice) : void();
  const auto currency = static_cast<ResDef::CurrencyType>(price->CurrencyType);
  const auto cost = static_cast<uint32_t>(price->CurrencyNum);
  const std::string icon = UICommonCfg::GetCurrencyIconName(currency, true);

  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_smallTipsContent = G::R(texts.LeftToday, G::R(left >= 1 ? kSome : kNone, left), attempts.CanBuy);
  question->m_content = G::R(texts.Question, icon, cost);
  question->m_isRichButton = true;
  question->m_arrBtnIcon[1] = icon;
  question->m_arrBtnName[1] = std::to_string(cost);
  question->SetClickAction(1, Delegate<void()>::Fn(question.Get(), [=] {
                             if (texts.Activity != ResDef::ActivityType{} && TellIfOver(texts.Activity)) return;
                             // Before he is sent to get money for it.
                             if (left < 1) return ShowTip(texts.UsedUp);
                             const bool canPay = texts.CanPay
                                                     ? texts.CanPay(currency, cost)
                                                     : ActorHelper::CheckCurrencyEnough(currency, cost, true);
                             if (canPay) buy();
                           }));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}
