/*
 * Plays through a festival as a player would: the first gift, an exchange of words, the pass,
 * gifts, tasks, rewards for spending, and the change to another festival. Each step sends
 * commands, taps what is on the screen and waits until the festival's data shows the result; the
 * first failure ends the walk. The order matters, as the rewards for spending need what was bought
 * in the steps before, and each step expects the festival's window to be open.
 */
#include "client/walk/walker.h"
#include "config/rows/activity.h"
#include "engine/ui/scroll_view.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/text/text_config_mgr.h"
#include "game/welfare/make_up_days.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/festival_mission.h"
#include "proto/festival_pass.h"
#include "ui/window/ui_sys.h"

using ResDef::ActivityType;
using enum net::FestivalZhanLingLevelAwardType;

namespace {
// Ends with a slash so that a node's name can be put right behind it.
const std::string kWindow = "HolidayActUI/m_rectContainer/";
const std::string kTabBar = kWindow + "m_imgTabBg";
const HolidayActDataMgr& Festival() { return HolidayActData(); }
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }

// Only for use while the festival's window is open and the page has been built: neither the window
// nor the node is checked.
Node& Page(std::string_view page) {
  return *UISys::Mgr().GetUIWindowByType("HolidayActUI")->m_go->FindBelow(page);
}
// Taps a button in a row of the page's list.
bool TapRow(Walker& player, std::string_view page, std::string_view button, size_t row = 0) {
  const auto& rows = Page(page).FindBelow("Content")->Children();
  size_t seen = 0;
  for (const Node* each : rows) {
    // Hidden rows don't count, because seen grows only after ActiveSelf was true. With a hidden
    // row followed by two shown ones, row 1 is the third child: the hidden one leaves seen at 0,
    // the next raises it to 1, and the last one matches.
    if (each->ActiveSelf() && seen++ == row) return player.Tap(*each->FindBelow(button));
  }
  Walker::Say("There is no row {0} of {1}.", row, page);
  return false;
}

// The player has too few words at first, then enough for three exchanges at once.
bool ExchangeWords(Walker& player) {
  constexpr int32_t kTooFew = 21003004;
  constexpr uint32_t kTier = 4, kFlower = 3835;
  // The first tap is meant to fail: the message about too few words has to appear before any are
  // added.
  if (!TapRow(player, "HolidayCollectWordsUI", "m_btnGet") || !player.Read(G::R(kTooFew))) return false;
  QexUtil::ExcuteGM("additem 3835 3");
  // The words have to arrive before the tap. Row 3 is the fourth one shown, as rows count from 0,
  // and its exchanges are counted under tier 4. Most raises the number, so one confirmation has to
  // bring the count to 3.
  return player.Until([] { return ActorHelper::GetItemCountByItemId(kFlower) >= 3; }) &&
         TapRow(player, "HolidayCollectWordsUI", "m_btnGet", 3) &&
         player.Tap("ShopBuyGoodsUI/m_rectContainer/m_goCount/Most") &&
         player.Tap("ShopBuyGoodsUI/m_rectContainer/m_goBtn/m_btnConfirm") && CloseRewards(player) &&
         player.Until([] { return Festival().GetGiftExchangeCountByDangwei(kTier) == 3; });
}

bool ClimbPass(Walker& player) {
  QexUtil::ExcuteGM("passexp 320");
  QexUtil::ExcuteGM("addmoney 3 500");
  // After the single claim, level 1 has to be taken and level 2 still open, which shows that one
  // tap takes one reward and not all.
  if (!player.TapText(kTabBar, "节日战令") || !player.Until([] { return Festival().GetFestivalZlLevel() == 4; }) ||
      !TapRow(player, "HolidayFestivalZlUI", "m_tfFree") || !CloseRewards(player) ||
      !player.Until([] { return Festival().CheckHadGetAward(1, FZLLAT_FREE); }) ||
      Festival().CheckHadGetAward(2, FZLLAT_FREE))
    return false;
  // Looked up only after the tab was tapped and the page was used; the same node serves for the
  // rest of the step.
  Node& page = Page("HolidayFestivalZlUI");
  // Nothing may be left to claim, so the red point has to go out.
  if (!player.Tap(*page.FindBelow("m_btnGetAll")) || !CloseRewards(player) ||
      !player.Until([] { return !Festival().IsShowFestivalZlRed(); }))
    return false;
  player.Say("One reward of the pass, then all.");

  // The window begins with one level and More adds another, so the pass goes from 4 to 6. It also
  // has to close by itself after the purchase.
  if (!player.Tap(*page.FindBelow("m_btnBuyLv")) || !player.Tap("HolidayFestivalZlBuyLvUI/Panel/m_goCount/More") ||
      !player.Tap("HolidayFestivalZlBuyLvUI/Panel/m_btnBuy") || !player.Until([] {
        return Festival().GetFestivalZlLevel() == 6 && !Walker::IsOpen("HolidayFestivalZlBuyLvUI");
      }))
    return false;
  if (!player.Tap(*page.FindBelow("m_btnBuy")) || !player.Tap("HolidayFestivalZlBuyUI/Panel/m_btnBuy") ||
      !player.Until([] { return Festival().HaveBuyFestivalZl() && !Walker::IsOpen("HolidayFestivalZlBuyUI"); }))
    return false;
  player.Say("Two levels and the second column are bought.");
  return true;
}

// Rows and tiers aren't the same numbers here: the first row shown raises the count of tier 1, but
// the second one tapped raises that of tier 3.
bool TakeGifts(Walker& player) {
  const auto bought = [](uint32_t tier) {
    return WelfareData().GetLimitGiftBuyCnt(ActivityType::ACTIVITY_TYPE_FESTIVAL_LIMIT_GIFT_ACT, tier);
  };
  return player.TapText(kTabBar, "礼包") && TapRow(player, "HolidayLevelLimitGiftUI", "m_btnBuy") &&
         CloseRewards(player) && player.Until([&] { return bought(1) == 1; }) &&
         TapRow(player, "HolidayLevelLimitGiftUI", "m_btnBuy", 1) && CloseRewards(player) &&
         player.Until([&] { return bought(3) == 1; });
}

// A task that isn't done leads the player to where it is; a done one gives a reward and points, which open a box.
bool DoTasks(Walker& player) {
  // One claimed task has to bring the points to 20, which is enough to open the first box; the box
  // counts as opened once HaveDrawn is no longer 0.
  if (!player.TapText(kTabBar, "节日任务") || !TapRow(player, "HolidayTaskUI", "m_btnClaim") ||
      !CloseRewards(player) ||
      !player.Until([] { return Festival().HolidayMissionDegreeData->ActiveDegree == 20; }) ||
      !player.Tap(*Page("HolidayTaskUI").FindBelow("m_tfBoxes")->Children()[0]) || !CloseRewards(player) ||
      !player.Until([] { return Festival().HolidayMissionDegreeData->ActiveAwardList[0]->HaveDrawn != 0; }))
    return false;
  const auto& rows = Page("HolidayTaskUI").FindBelow("Content")->Children();
  // Takes the first visible row whose m_btnGo is visible too. If there is none, the step fails
  // before anything is tapped.
  const auto leads = std::find_if(rows.begin(), rows.end(), [](const Node* row) {
    return row->ActiveSelf() && row->FindBelow("m_btnGo")->ActiveSelf();
  });
  // Following the task closes the festival's window, so it is opened again from the main screen
  // for the next step.
  return leads != rows.end() && player.Tap(*(*leads)->FindBelow("m_btnGo")) &&
         player.Until([] { return !Walker::IsOpen("HolidayActUI"); }) &&
         player.TapMain(ResDef::FuncType::FUNC_TYPE_HOLIDAY_ACT);
}

// The pass has cost money, and its levels diamonds. Tomorrow's reward has to wait.
bool ClaimForSpending(Walker& player) {
  Page("m_scrollTab").Get<ScrollView>()->SetNormalizedPosition({1, 0});  // these tabs lie further to the right
  // The three tabs work alike: open the tab, claim the first visible row, close the window of
  // rewards.
  const auto claims = [&](std::string_view tab, std::string_view page) {
    return player.TapText(kTabBar, tab) && TapRow(player, page, "m_btnClaim") && CloseRewards(player);
  };
  return claims("累计充值", "HolidayTotalChargRMBGiftUI") &&
         player.Until([] { return Festival().RmbCharges().IsClaimed(6); }) &&
         claims("消费返利", "HolidayLimitConsumeUI") && claims("每日充值", "HolidaySevenDayCharge") &&
         player.Until([] {
           const MakeUpDays days = GetMakeUpDays(ActivityType::ACTIVITY_TYPE_FESTIVAL_BUQI_LIANXU_KJ_ACT);
           return days.Days[0].Is == MakeUpDay::Locked && days.Days[6].Is == MakeUpDay::Claimed;
         });
}
}  // namespace

// The welfare window is dealt with first: its gift is taken and it is closed before the festival's
// button is tapped.
bool Walk_festival(Walker& player) {
  QexUtil::ExcuteGM("festival 1");
  if (!player.TapText("WelfareUI", "领取") || !CloseRewards(player) || !player.Tap("WelfareUI/Panel/m_btnClose"))
    return false;
  player.Say("The first day's gift shows itself.");
  player.Wait(0.5f);  // the festival's button comes into the list
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_HOLIDAY_ACT)) return false;
  if (!ExchangeWords(player)) return false;
  player.Say("Three exchanges of words at once.");
  if (!ClimbPass(player) || !TakeGifts(player)) return false;
  player.Say("Gifts for nothing and for diamonds.");
  if (!DoTasks(player) || !ClaimForSpending(player)) return false;
  player.Say("Tasks, a box, and what spending brings.");

  // The next festival comes while he looks at this one.
  QexUtil::ExcuteGM("festival 2");
  // BottomFrame tells the two festivals apart.
  const bool isOther = player.Until([] { return Festival().FestActCfg->BottomFrame == "blossom_fest"; });
  // Sent before the result is looked at, so the festival also ends when the second look never
  // came.
  QexUtil::ExcuteGM("festival 0");
  return isOther && player.Tap(kWindow + "m_btnClose");
}
