/*
 * Sends what the player claims, signs, buys or exchanges in activities, and connects the server's
 * notices to the managers that keep the state. Init does the connecting; after it a notice goes
 * straight to its manager, apart from two purchase notices whose rewards are shown from here. A
 * request method fills one request and sends it, mostly with Claim, which shows the rewards or the
 * reason for a refusal. No method here changes the stored state after a success: that comes with a
 * later notice.
 */
#include "game/welfare/welfare_net_mgr.h"

#include "core/singleton/game_parts.h"
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/owed_answers.h"
#include "game/welfare/activity_notices.h"
#include "game/welfare/first_charge.h"
#include "game/welfare/new_server_revelry.h"
#include "game/welfare/optional_gifts.h"
#include "game/welfare/save_discounts.h"
#include "game/welfare/seven_day_happy.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/carnival.h"
#include "proto/celebration_config.h"
#include "proto/cumulative.h"
#include "proto/custom_bag.h"
#include "proto/daily_sign.h"
#include "proto/first_recharge.h"
#include "proto/floating_cups.h"
#include "proto/grow_fund.h"
#include "proto/invite.h"
#include "proto/limited_gift.h"
#include "proto/login_activity.h"
#include "proto/make_up_recharge.h"
#include "proto/novice_reward.h"
#include "proto/recharge.h"
#include "proto/second_week.h"
#include "proto/spring_nien.h"
#include "proto/turntable.h"
#include "proto/week_card.h"
#include "proto/zhao_cai.h"

namespace {
// For rewards that don't come with a Claim: the two purchase notices and the free daily pack.
void ShowRewards(const Ref<net::CSBootyAwardList>& rewards) { GameEvent::Get<ICommUI>().ShowGetRewardUI(rewards); }
}  // namespace

// Has to run before the server's first notices, since a notice without a handler would reach no
// manager.
void WelfareNetMgr::Init() {
  using Welfare = WelfareDataMgr;
  // No message is named here, only handlers, so the parameter type of a handler decides which
  // notice it gets. A new handler in one of the topics has to be added to this list. One call
  // serves one object, hence the separate calls for the managers below.
  RegCmdHandle<
      &Welfare::UpdataLevelLimitGiftRes, &Welfare::HandLevelLimitGiftData, &Welfare::UpdateTargetGiftData,
      &Welfare::NotifyDailyTeHuiActCfg, &Welfare::NotifyDailyTeHuiActData, &Welfare::UpdateDailyBuyData,
      &Welfare::UpdataCumuChargeActEntry, &Welfare::UpdataCumuChargeActData, &Welfare::UpdateLianXuChargeCfg,
      &Welfare::UpdateLianXuChargeData, &Welfare::UpdateLianXuChargeAwardData, &Welfare::UpdateBuQiLianChongActCfg,
      &Welfare::UpdateBuQiLianChongParamCfg, &Welfare::UpdateBuQiLianChongActAwardData,
      &Welfare::UpdateBuQiLianChongActData, &Welfare::UpdateConsumeGiftCfg, &Welfare::UpdateConsumeGiftData,
      &Welfare::UpdtaFestivalSignActCfg, &Welfare::UpdtaFestivalSignActData, &Welfare::UpdateSevenDayLoginActCfg,
      &Welfare::UpdateSevenDayLoginActData, &Welfare::UpdateDailySignActCfg, &Welfare::UpdateNewPlayerLoginCfg,
      &Welfare::UpdateNewPlayerLoginData, &Welfare::NotifyGetMoneyTreeCfg, &Welfare::NotifyGetMoneyTreeData,
      &Welfare::HandleZhaoCaiData, &Welfare::HandleZhaoCaiActRecord, &Welfare::HandZhaoCaiActCfg,
      &Welfare::HandleQsBigCellCfg, &Welfare::HandleQsSmallCellCfg, &Welfare::HandleQsDrawPrizeCfg,
      &Welfare::HandleQsActData, &Welfare::HandleExchangeCfg, &Welfare::HandleExchangeData,
      &Welfare::SetWechatInviteCfg, &Welfare::SetWechatInviteData, &Welfare::UpdateLuckyWeekCardCfg,
      &Welfare::UpdateLuckyWeekCardData, &Welfare::NotifyNoviceRewardActCfg, &Welfare::NotifyNoviceRewardActData,
      &Welfare::UpdateStoreCommentCfg, &Welfare::UpdateStoreCommentData, &Welfare::UpdateQingDianActTypeConfig,
      &Welfare::UpdateQingDianActConfig, &Welfare::NotifyActResourceCfg>(&Welfare::Instance());
  RegCmdHandle<&FirstChargeDataMgr::UpdataFirstChargeCfg, &FirstChargeDataMgr::UpdataFirstChargeData>(
      &FirstChargeOffer());
  RegCmdHandle<&OptionalGiftDataMgr::UpdateOptionalCfg, &OptionalGiftDataMgr::UpdateOptionalData>(
      &OptionalGiftDataMgr::Instance());
  RegCmdHandle<&SevenDayHappyDataMgr::UpdateTaskData, &SevenDayHappyDataMgr::UpdateSubTaskCfg,
               &SevenDayHappyDataMgr::UpdateTaskCfg, &SevenDayHappyDataMgr::UpdateTaskAwardCfg>(
      &SevenDayHappyData());
  RegCmdHandle<&NewServerRevelryDataMgr::UpdateCfg, &NewServerRevelryDataMgr::UpdateData>(
      &NewServerRevelryDataMgr::Instance());
  // Both are also told when something was bought with money.
  RegCmdHandle<&WelfareNetMgr::OnLimitGiftBought, &WelfareNetMgr::OnOptionalGiftBought>(this);
}
// Also serves as the answer to SendLevelLimitGiftBuyReq, which passes no handler of its own. One
// shared handler shows the rewards once, whether the gift was paid with money or with the game's
// own currency.
void WelfareNetMgr::OnLimitGiftBought(const Ref<net::CSLevelLimitGiftBuyRes>& reply) {
  ShowRewards(reply->BootyAwardList);
}
void WelfareNetMgr::OnOptionalGiftBought(const Ref<net::CSNotifyCustomBagBuySuccAward>& notify) {
  ShowRewards(notify->BootyAwardList);
}

// --- gifts

void WelfareNetMgr::SendFirstChargeGiftAwardReq(uint32_t tier) {
  Request<net::CSFirstKJGiftAwardReq> request;
  request->DangWei = tier;
  request.Claim<net::CSFirstKJGiftAwardRes>();
}
void WelfareNetMgr::SendLevelLimitGiftBuyReq(ActivityType activity, uint32_t tier, int32_t giftType) {
  Request<net::CSLevelLimitGiftBuyReq> request;
  request->ActivityType = static_cast<uint32_t>(activity);
  request->DangWei = tier;
  request->GiftType = static_cast<uint32_t>(giftType);
  // No reply handler is given, because OnLimitGiftBought is registered for this reply type in
  // Init.
  request.SendOnceFor<net::CSLevelLimitGiftBuyRes>();
}
// The pack's id is captured by value, since the reply arrives after this method has returned.
void WelfareNetMgr::ReqFreeDailyTeHuiActAward(int32_t shopId) {
  Request<net::CSAwardDailyTehuiActReq> request;
  request->ShopID = shopId;
  // The reply doesn't say what it was.
  request.Send<net::CSAwardDailyTehuiActRes>(this, [shopId](const Ref<net::CSAwardDailyTehuiActRes>&) {
    // Looked up when the reply arrives, in the list as it is then. The first pack with the id is
    // shown; if none has it, nothing is.
    for (const auto& pack : WelfareData().DailyTeHuiActCfgList) {
      if (pack->ShopID == shopId) return ShowRewards(pack->BootyAwardList);
    }
  });
}

// --- sign-ins

void WelfareNetMgr::SendFestivalSignActSignReq(uint32_t day) {
  Request<net::CSFestivalSignActSignReq> request;
  request->SignDay = static_cast<int32_t>(day);
  request.Claim<net::CSFestivalSignActSignRes>();
}
// In spite of its name this signs a day of the cycle; the sign-in for every day is
// EveryDaySignInDailyReq.
void WelfareNetMgr::SignInDailyReq(int32_t day) {
  Request<net::CSCycleLoginSignReq> request;
  request->Days = day;
  request.Claim<net::CSCycleLoginSignRes>();
}
void WelfareNetMgr::EveryDaySignInDailyReq(int32_t day) {
  Request<net::CSDailySignActSignReq> request;
  request->SignDay = day;
  request.Claim<net::CSDailySignActSignRes>();
}
// Claims a reward for the total of signed days, apart from the sign-in of a single day.
void WelfareNetMgr::EveryDayLeiJiSignInDailyReq(int32_t day) {
  Request<net::CSSignTotalLoginAwardReq> request;
  request->Day = day;
  request.Claim<net::CSSignTotalLoginAwardRes>();
}

// --- for spending

void WelfareNetMgr::SendGetCumuChargeConfReq() {
  AskUntilAnswered<net::CSGetCumuKJConfRes>(Request<net::CSGetCumuKJConfReq>());
}
void WelfareNetMgr::SendGetCumuChargeDataReq() {
  AskUntilAnswered<net::CSGetCumuKJDataRes>(Request<net::CSGetCumuKJDataReq>());
}
void WelfareNetMgr::SendGetCumuChargeAwardReq(int32_t money) {
  Request<net::CSGetCumuKJAwardReq> request;
  request->CumuMoney = money;
  request.Claim<net::CSGetCumuKJAwardRes>();
}
// The tier is named by its amount of diamonds, not by its place in a list: day 2 of the tier of 60
// goes out as Day 2 and Diamond 60. isDaily tells the reward of a single day from the one for
// several days.
void WelfareNetMgr::LianXuAwardReq(bool isDaily, int32_t day, int32_t tier) {
  Request<net::CSGetLianXuKJAwardReq> request;
  request->IsDaily = isDaily ? 1 : 0;
  request->Day = day;
  request->Diamond = tier;
  request.Claim<net::CSGetLianXuKJAwardRes>();
}
// The activity goes along because the make-up state is kept for each activity, and a day alone
// wouldn't say which one is meant.
void WelfareNetMgr::BuQiLianChongGetAwardReq(ActivityType activity, int32_t day) {
  Request<net::CSBuQiLianXuKJAwardReq> request;
  request->ActivityType = static_cast<uint32_t>(activity);
  request->Day = day;
  request.Claim<net::CSBuQiLianXuKJAwardRes>();
}
void WelfareNetMgr::GetCumuConsumeConfReq() {
  AskUntilAnswered<net::CSGetCumuConsumeConfRes>(Request<net::CSGetCumuConsumeConfReq>());
}
void WelfareNetMgr::GetCumuConsumeDataReq() {
  AskUntilAnswered<net::CSGetCumuConsumeDataRes>(Request<net::CSGetCumuConsumeDataReq>());
}
void WelfareNetMgr::GetCumuConsumeAward(int32_t level) {
  Request<net::CSGetCumuConsumeAwardReq> request;
  request->CumuMoneyLevel = level;
  request.Claim<net::CSGetCumuConsumeAwardRes>();
}

// --- the carnival

void WelfareNetMgr::ReqDrawnCarnivalTaskAward(uint32_t taskId, uint32_t subId) {
  Request<net::CSDrawnCarnivalTaskAwardReq> request;
  request->TaskID = taskId;
  request->TaskSubID = subId;
  request.Claim<net::CSDrawnCarnivalTaskAwardRes>();
}
// Claims a reward for points reached over the carnival, so it names neither task nor part;
// ReqDrawnCarnivalTaskAward is for a single part.
void WelfareNetMgr::ReqDrawnCarnivalTaskCntAward(int32_t points) {
  Request<net::CSDrawnCarnivalTaskCntAwardReq> request;
  request->TaskCnt = points;
  request.Claim<net::CSDrawnCarnivalTaskCntAwardRes>();
}
// The gift's id goes together with the task and the part that it belongs to.
void WelfareNetMgr::ReqBuyCarnivalGift(uint32_t taskId, uint32_t subId, int32_t giftId) {
  Request<net::CSBuyCarnivalGiftReq> request;
  request->GiftID = giftId;
  request->TaskID = taskId;
  request->TaskSubID = subId;
  request.Claim<net::CSBuyCarnivalGiftRes>();
}

// --- others

void WelfareNetMgr::WechatInviteDailyTaskAwardReq(uint32_t taskId) {
  Request<net::CSKZPInviteTaskAwardReq> request;
  request->TaskID = taskId;
  request.Claim<net::CSKZPInviteTaskAwardRes>();
}
void WelfareNetMgr::WechatInviteProgressAwardReq(uint32_t progress) {
  Request<net::CSKZPInviteProgressAwardReq> request;
  request->Progress = progress;
  request.Claim<net::CSKZPInviteProgressAwardRes>();
}
// Sent without Claim: the whole reply is handed to the interface, which has to show what was drawn
// and not just a list of rewards. The request has no fields to fill.
void WelfareNetMgr::HandleQuShuiDrawPrizeReq() {
  Request<net::CSQuShuiDrawPrizeReq>().Send<net::CSQuShuiDrawPrizeRes>(
      this, [](const Ref<net::CSQuShuiDrawPrizeRes>& reply) {
        GameEvent::Get<IWelfareUI>().OnDrawQushuiRewardRes(reply);
      });
}
// Several exchanges of one tier go out as a single request with their count.
void WelfareNetMgr::ItemExchangeReq(ActivityType activity, uint32_t tier, uint32_t count) {
  Request<net::CSItemExchangeReq> request;
  request->ActivityType = static_cast<uint32_t>(activity);
  request->DangWei = tier;
  request->ExchangeCnt = count;
  request.Claim<net::CSItemExchangeRes>();
}

// Adds the managers of this folder to the game. WelfareDataMgr is a logic system with OnStart and
// OnRoleLogout, the others are modules. A new manager has to be added here as well as in Init
// above if it takes notices.
void InGame_game_welfare() {
  AddSystem<WelfareDataMgr>();
  AddModule<WelfareNetMgr, FirstChargeDataMgr, OptionalGiftDataMgr, SaveDiscountsDataMgr, SevenDayHappyDataMgr,
            NewServerRevelryDataMgr, DaoKeMgr>();
}
