#include "ui/confirm/draw_cost.h"

#include <algorithm>

#include "config/rows/player_level.h"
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
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_title = G::R(21001174);
  question->m_content = Question(cost, owned, price, item->IconName());
  question->m_showOnceTag = cost.SkipTag;
  question->m_showOnceText = G::R(20010131);
  question->m_defaultIsOn = false;
  question->SetClickAction(1, Delegate<void()>::Fn(question.Get(), [price, draw] {
                             const auto need = static_cast<uint32_t>(std::min<uint64_t>(price, UINT32_MAX));
                             if (ActorHelper::CheckCurrencyEnough(kDiamond, need, true)) draw();
                           }));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}
