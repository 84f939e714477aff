#include "client/walk/walker.h"
#include "config/rows/activity.h"
#include "engine/ui/text.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/text/text_config_mgr.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/second_week.h"
#include "ui/window/ui_sys.h"

namespace {
using ResDef::ActivityType;
constexpr uint32_t kDrawTicket = 3802;
const std::string kWindow = "UpPoolUI/Case/";
const std::string kPages = kWindow + "m_tfPageNode/";
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }

// The rows of a page's list, without its template.
std::vector<const Node*> RowsOf(const char* page) {
  std::vector<const Node*> rows;
  for (const Node* row :
       UISys::Mgr().GetUIWindowByType("UpPoolUI")->m_go->FindBelow(page)->FindBelow("Content")->Children()) {
    if (row->ActiveSelf()) rows.push_back(row);
  }
  return rows;
}
const Node* InFirstRow(const char* page, const char* part) { return RowsOf(page).at(0)->FindBelow(part); }

bool SignsIn(Walker& player) {
  const int32_t before = ActorHelper::GetItemCountByItemId(kDrawTicket);
  return player.Tap(kPages + "UpPoolLoginWelfareUI/m_tfFoot/m_btnOneKeyGet") && CloseRewards(player) &&
         player.Until(
             [] { return !UpPoolData().HaveLoginWelfareRewardToGet(ActivityType::ACTIVITY_TYPE_LOGIN_BOOTY); }) &&
         ActorHelper::GetItemCountByItemId(kDrawTicket) > before;  // the last day brings more
}
// The reward of the first level comes with the plant itself.
bool ClaimsLevel(Walker& player) {
  constexpr auto kRose = ActivityType::ACTIVITY_TYPE_HERO_UPSTAR;
  QexUtil::ExcuteGM("addplant 111 10");
  return player.Until([] { return UpPoolData().IsCurUpLevelHaveCanGet(kRose); }) &&
         player.TapText("UpPoolUI", "玫瑰") && player.Tap(*InFirstRow("UpPoolUpLevelUI", "m_itemFreeReward")) &&
         CloseRewards(player) && player.Until([] {
           return UpPoolData().GetPlantUpLevelActDataByType(kRose)->BootyList[0]->FreeBootyReceived == 1;
         });
}
// The player takes gifts for nothing, for an advert, and for money: each brings tickets.
bool TakesGifts(Walker& player) {
  if (!player.TapText("UpPoolUI", "庆典特惠")) return false;
  for (auto [gift, tickets] : {std::pair("庆典见面礼", 1), {"庆典惊喜", 1}, {"庆典礼包", 15}}) {
    player.Wait(0.7f);  // the next gift may have moved to the button that the player has just tapped
    const int32_t wanted = ActorHelper::GetItemCountByItemId(kDrawTicket) + tickets;
    const Node* button = nullptr;
    for (const Node* row : RowsOf("UpPoolSaleGiftUI")) {
      if (row->FindBelow("m_textTitle")->Get<Text>()->GetText() == gift) button = row->FindBelow("m_btnBuy");
    }
    if (!button || !player.Tap(*button) || !CloseRewards(player)) return false;
    if (!player.Until([&] { return ActorHelper::GetItemCountByItemId(kDrawTicket) == wanted; })) return false;
  }
  return true;
}
// The player has paid today, so the day has a reward.
bool ClaimsChargeOfTheDay(Walker& player) {
  constexpr auto kCharges = ActivityType::ACTIVITY_TYPE_BUQI_LIANXU_KJ_ACT;
  const auto isDue = [] { return WelfareData().IsCurBuQiLianChongHaveCanGet(kCharges); };
  return player.Until(isDue) && player.TapText("UpPoolUI", "每日充值") &&
         player.Tap(*InFirstRow("UpPoolSevenDayCharge", "m_btnClaim")) && CloseRewards(player) &&
         player.Until([&] { return !isDue(); });
}

// The task leads to the stars. A wish without a wanted plant asks for one, and comes true all the same.
bool FulfilsWishTask(Walker& player) {
  constexpr auto kTasks = ActivityType::ACTIVITY_TYPE_WISHING_WELL_TASK;
  constexpr auto kEntry = ResDef::FuncType::FUNC_TYPE_WISHING_WELL_ACT_ENTRY;
  const std::string stars = "StarSkyWishMainUI/m_rectContent/";
  for (const char* line : {"turn 2", "openfunc 638 639 637"}) QexUtil::ExcuteGM(line);
  return player.TapMain(kEntry) && player.TapText("WishReachUI", "前往") &&
         player.Tap(stars + "m_tfActivityPageNode/StarSkyWishPage/m_itemOne") && CloseRewards(player) &&
         player.Tap("DrawPlantBlessingUI/m_rectContent/m_btnClose") && player.Tap(stars + "m_btnClose") &&
         player.TapMain(kEntry) && player.TapText("WishReachUI", G::R(21001149)) && CloseRewards(player) &&
         player.Until([] { return !UpPoolData().CheckIsHaveTaskStandardCanGet(kTasks); }) &&
         player.Tap("WishReachUI/m_rectContent/m_btnClose");
}
}  // namespace

bool Walk_up_pool(Walker& player) {
  QexUtil::ExcuteGM("turn 3");
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_UP_POOL_ACT_ENTRANCE) || !SignsIn(player)) return false;
  player.Say("The reward of the day is taken.");
  if (!ClaimsLevel(player) || !TakesGifts(player)) return false;
  player.Say("So are one for the plant's level and three gifts.");
  if (!ClaimsChargeOfTheDay(player) || !player.Tap(kWindow + "m_btnClose") || !FulfilsWishTask(player))
    return false;
  player.Say("A day with a charge and a wish are rewarded, too.");
  return true;
}
