#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/shop/daily_specials/pages.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "game/welfare/welfare_data_mgr.h"

namespace {
uint32_t Diamonds() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND); }
void ShowTab(DailySpecialsActType tab) { GameEvent::Get<IWelfareUI>().ShowDailySpecialsMainUI(tab, 0); }
}  // namespace

// The player takes a free pack, rewards for all that he has charged, and the reward of a day with a charge.
bool Walk_daily_specials(Walker& player) {
  QexUtil::ExcuteGM("openfunc 607 608 613");
  constexpr auto kLast = ResDef::FuncType::FUNC_TYPE_LIANXU_KJ;
  if (!player.Until([] { return FuncOpenMgr::Instance().CheckFuncOpen(kLast); })) return false;
  // Without the levels of spending the button's red point can't tell of them.
  if (!player.Until([] { return !WelfareData().ConsumeCfgList.empty(); })) return false;
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_DAILY_SPECIALS)) return false;
  if (!player.TapText("DailySpecialsMainUI", G::R(texts::kFree)) || !player.TapBeside("GetRewardUI")) return false;
  if (!player.Until([] { return !WelfareData().CheckDailyTeHuiActRed(); })) return false;
  player.Say("The free pack of the day is taken.");

  if (!player.TapText("DailySpecialsMainUI", "每日礼包")) return false;
  if (!player.TapText("DailySpecialsMainUI", G::R(texts::kFree))) return false;
  if (!player.TapBeside("GetRewardUI")) return false;

  const uint32_t before = Diamonds();
  QexUtil::ExcuteGM("charge 6");
  if (!player.Until([] { return WelfareData().CheckIsCanGetChargeEntry(); })) return false;
  ShowTab(DailySpecialsActType::TotalRecharge);
  if (!player.TapText("DailySpecialsMainUI", G::R(21001149)) || !player.TapBeside("GetRewardUI")) return false;
  if (!player.Until([] { return !WelfareData().CheckIsCanGetChargeEntry(); }) || Diamonds() != before + 30)
    return false;
  player.Say("Who charges something gets something more.");

  ShowTab(DailySpecialsActType::LianXuGift);
  if (!player.TapText("DailySpecialsMainUI", G::R(20260004)) || !player.TapBeside("GetRewardUI")) return false;
  return player.Until([] { return !WelfareData().CheckLianXuRedNode(); }) &&
         player.Tap("DailySpecialsMainUI/m_rectContent/m_btnClose");
}
