#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "core/time/game_time.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/recharge.h"

namespace {
uint32_t Diamonds() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND); }
}  // namespace

// Diamonds that come from elsewhere start nothing; what is paid rolls, and the tier has one purchase less left.
bool Walk_money_tree(Walker& player) {
  QexUtil::ExcuteGM("turn 6");
  constexpr uint32_t kTier = 1, kGain = 90;
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_GET_MONEY_TREE)) return false;
  const uint32_t before = Diamonds();
  QexUtil::ExcuteGM("addmoney 3 5");
  if (!player.Until([=] { return Diamonds() == before + 5; }) || Walker::IsOpen("GetMoneyTreeRandomUI"))
    return false;

  QexUtil::ExcuteGM("ratio 15");
  if (!player.Tap("GetMoneyTreeUI/Containt/Buy/m_btnBuy") || !player.Tap("GetMoneyTreeRandomUI/m_btnClose"))
    return false;
  if (Diamonds() != before + 5 + kGain) return false;
  if (WelfareData().GetGetMoneyTreeBuyCnt(kTier) != 1) return false;
  player.Say("The money tree gave half as much again.");

  // He closes the tree before the payment has ended.
  constexpr float kBetweenPurchases = 2;
  const double soonest = GameTime::unscaledTime + kBetweenPurchases;
  player.Until([=] { return GameTime::unscaledTime > soonest; });
  QexUtil::ExcuteGM(Format("late {0} 3", net::CSKJCheckReq::kCommand));
  if (!player.Tap("GetMoneyTreeUI/Containt/Buy/m_btnBuy") || !player.Tap("GetMoneyTreeUI/Containt/m_btnClose"))
    return false;
  QexUtil::ExcuteGM(Format("late {0} 0", net::CSKJCheckReq::kCommand));
  return player.Tap("GetMoneyTreeRandomUI/m_btnClose");
}
