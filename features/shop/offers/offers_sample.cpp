/*
 * Brings each offer window up with something in it. Most samples send a GM line, wait until its
 * result has arrived and then open the window; the help box gets a message made by hand. A step
 * that fails returns false, and kSamples ties the functions to the window names.
 */
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/welfare/first_charge.h"
#include "game/welfare/save_discounts.h"
#include "program/window_samples.h"
#include "proto/advert.h"
#include "proto/floating_cups.h"
#include "proto/item.h"
#include "proto/result.h"
#include "ui/window/open_window.h"

static bool ShowFirstCharge(SamplePlayer& player, uint32_t tier) {
  QexUtil::ExcuteGM("charge 31");
  // A red point means that a reward can be claimed, which tells that the charge has arrived.
  // Opened sooner, the window could still show the state before it.
  if (!player.Until([] { return FirstChargeOffer().CheckAllRedPoint(); })) return false;
  GameEvent::Get<IWelfareUI>().ShowFirstChargeUI(tier);
  return true;
}
// New gifts pop up by themselves first, and are closed one by one.
static bool ShowGifts(SamplePlayer& player) {
  for (const char* line : {"reach 1", "reach 2", "reach 4"}) {
    QexUtil::ExcuteGM(line);
    if (!player.Tap("TargetGiftUI/m_btnEmptyClose")) return false;
    // Without this wait the next tap could hit the window that is still closing.
    if (!player.Until([] { return !Walker::IsOpen("TargetGiftUI"); })) return false;
  }
  // The same call as the main button makes, so the sample shows what a player sees who opens the
  // gifts himself.
  GameEvent::Get<IWelfareUI>().ShowTargetGiftUI(0, false);
  return true;
}
static bool ShowComfort(SamplePlayer& player) {
  // This one brings up another window than the gifts above, by itself, so there is nothing to open
  // here, just to wait for.
  QexUtil::ExcuteGM("reach 3");
  return player.Until([] { return Walker::IsOpen("TargetFailureGiftUI"); });
}
static bool ShowDiscounts(SamplePlayer& player) {
  constexpr uint32_t kGuide = 190;
  QexUtil::ExcuteGM("discounts");
  if (!player.Until([] { return SaveDiscountsDataMgr::Instance().GetThreeKJGuideConfig(kGuide) != nullptr; })) {
    return false;
  }
  return static_cast<bool>(OpenWindow("SaveDiscountsUI", {kGuide}));
}

static bool ShowHelp(SamplePlayer& player) {
  auto offer = MakeRef<net::CSNotifyHelpBoxData>();
  offer->MoneyType = 3;
  offer->Money = 60;
  offer->HeroCnt = 5;
  // Each hero gets another number, 1 to 5, so the entries can be told apart.
  for (uint32_t i = 0; i < 5; ++i) offer->HeroList[i]->HeroNum = i + 1;
  offer->FreeBooty->AwardItemCnt = 2;
  for (int32_t i = 0; i < 2; ++i) {
    net::CSBootyAwardItem& gift = *offer->FreeBooty->AwardItem[static_cast<size_t>(i)];
    gift.AwardItemType = 1;
    gift.AwardItemID = 3001 + i;
    gift.AwardItemCnt = 5;
  }
  if (!player.Hear(offer)) return false;
  // Must follow Hear: the event opens the window, which reads the offer when it is created and
  // closes again if there is none.
  GameEvent::Get<ICommUI>().OnHelpBoxData();
  return true;
}

static const WindowSample kSamples[] = {
    {"HelpBoxUI", &ShowHelp},
    {"SaveDiscountsUI", &ShowDiscounts},
    {"FirstChargeUI", [](SamplePlayer& player) { return ShowFirstCharge(player, 1); }},
    {"FirstChargeUI/paid", [](SamplePlayer& player) { return ShowFirstCharge(player, 2); }},
    {"TargetGiftUI", &ShowGifts},
    {"TargetFailureGiftUI", &ShowComfort},
};
