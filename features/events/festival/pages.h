// The pages of the festival's window.
#pragma once

#include "config/rows/effect.h"
#include "features/events/festival/festival_ui.h"
#include "features/shop/passes/festival_pass_page.h"
#include "game/event/ICommUI.h"
#include "game/event/IHolidayActUI.h"
#include "ui/claim/box_bar.h"
#include "ui/claim/coming_rows.h"
#include "ui/gift/activity_gifts.h"
#include "ui/look/animation_helper.h"

namespace net {
struct CSFestivalJiziCfgEntry;
}  // namespace net

// Shared by the pages below, so that their rows come in alike.
inline constexpr auto kComesIn = ResDef::AnimationHelperType::MissionDailyPage;

// --- words

struct WordRow : Bound<WordRow, WordRowView, UILoopItemWidget<WordRow>> {
  void BindMemberProperty() override { m_reward = CreateWidget<RewardItem>(m_itemReward); }
  void ShowExchange(const Ref<net::CSFestivalJiziCfgEntry>& exchange);
  void OnClickGetBtn();

 private:
  void ShowWords();

  Ref<net::CSFestivalJiziCfgEntry> m_exchange;
  // A list, since the number of words can differ between exchanges, while the one reward has its
  // widget from the start.
  std::vector<Handle<RewardItem>> m_words;
  Handle<RewardItem> m_reward;
};

struct HolidayCollectWordsUI : Bound<HolidayCollectWordsUI, HolidayCollectWordsUIView, ChildPageBase> {
  void BindMemberProperty() override {
    // Created before OnCreate and the events make use of it.
    m_rows = CreateWidget<UILoopListViewWidget<WordRow>>(m_scrollRect->GetNode());
  }
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void Refresh();
  void ShowLook();
  Handle<UILoopListViewWidget<WordRow>> m_rows;
  AnimationHelper m_comesIn;
};

// --- tasks

struct HolidayTaskUI : Bound<HolidayTaskUI, HolidayTaskUIView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override {
    AddUIEvent<&HolidayTaskUI::Refresh>(IHolidayActUI_Event::UpdateTaskUI);
    AddUIEvent<&HolidayTaskUI::Refresh>(IHolidayActUI_Event::OnFestActCfgChange);
    // Tasks also refresh when activities open or close, which the other pages here with their
    // events in view don't listen for.
    AddUIEvent<&HolidayTaskUI::Refresh>(ICommUI_Event::OnActivityOpenChg);
  }
  void OnCreate() override { Refresh(); }

 private:
  void Refresh();
  void ShowBoxes();
  Handle<ClaimList> m_rows;
  Handle<BoxBar> m_boxes;
  // Takes the kind of animation once, when the page is built.
  ComingRows m_comeIn{kComesIn};
};

// --- what was spent, charged, and on which days

struct FestivalSteps : Bound<FestivalSteps, FestivalStepsView, ChildPageBase> {
  void BindMemberProperty() override { m_rows = CreateWidget<ClaimList>(m_scrollRect->GetNode()); }
  void OnCreate() override { Refresh(); }

 protected:
  // Pure, so this base can't be shown as a page by itself.
  virtual void Refresh() = 0;
  Handle<ClaimList> m_rows;
  ComingRows m_comeIn{kComesIn};
};
// Differs from the next page in the event it waits for and in what its Refresh puts into the rows.
struct HolidayLimitConsumeUI : FestivalSteps {
  void RegisterEvent() override {
    AddUIEvent<&HolidayLimitConsumeUI::Refresh>(IHolidayActUI_Event::UpdataLimitChargeData);
    AddUIEvent<&HolidayLimitConsumeUI::Refresh>(IHolidayActUI_Event::OnFestActCfgChange);
  }
  void Refresh() override;
};
struct HolidayTotalChargRMBGiftUI : FestivalSteps {
  void RegisterEvent() override {
    AddUIEvent<&HolidayTotalChargRMBGiftUI::Refresh>(IHolidayActUI_Event::UpdataTotalChargeData);
    AddUIEvent<&HolidayTotalChargRMBGiftUI::Refresh>(IHolidayActUI_Event::OnFestActCfgChange);
  }
  void Refresh() override;
};

struct HolidaySevenDayCharge : Bound<HolidaySevenDayCharge, HolidaySevenDayChargeView, ChildPageBase> {
  void BindMemberProperty() override { m_rows = CreateWidget<ClaimList>(m_scrollReward->GetNode()); }
  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }

 private:
  void OnDays(ResDef::ActivityType activity);
  void Refresh();
  Handle<ClaimList> m_rows;
};

// --- gifts

struct HolidayLevelLimitGiftUI : Bound<HolidayLevelLimitGiftUI, HolidayLevelLimitGiftUIView, ChildPageBase> {
  // The list has to be there before OnCreate, which fills it and then animates its rows.
  void BindMemberProperty() override { m_gifts = CreateWidget<GiftList>(m_scrollReward->GetNode()); }
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void Refresh();
  Handle<GiftList> m_gifts;
  AnimationHelper m_comesIn;
};

// --- the pass

struct HolidayFestivalZlUI : Bound<HolidayFestivalZlUI, HolidayFestivalZlUIView, FestivalPassPage> {
  HolidayFestivalZlUI();
  void OnClickLvBtn();

 protected:
  int32_t FirstSeen() const override;
  void ShowTime() override {}  // the window shows the time
  // Inside this class the name hides the free Dress functions for rows and tiles, so calling one
  // of those from here needs a leading "::".
  void Dress(FestivalPassRow& row) const override;
  void Refresh() override;
};

// Rows of a new page come in one after another.
template <class L>
void LetComeIn(AnimationHelper& comesIn, const L& list) {
  // Places count from 0 in the order of the list, so a list of three gives 0, 1 and 2. An empty
  // list starts nothing; the list has to be filled before the call.
  int32_t place = 0;
  for (const auto& row : list.GetItemList()) comesIn.FadeAndScaleAnimation(kComesIn, row->m_go, place++);
}
