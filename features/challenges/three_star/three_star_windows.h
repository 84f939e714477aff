// The chapters that earn stars: the map with all of them, one of them, and the stars that a line-up can't earn.
#pragma once

#include "features/challenges/page/sweep_tiers.h"
#include "features/challenges/three_star/three_star_ui.h"
#include "ui/attr/chapter_attr_items.h"
#include "ui/item/reward_item.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/star_condition/three_star_tip_widget.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_window.h"

namespace ResDef {
// Names are enough here, as this header only uses pointers and references to these rows.
struct EliteChallengeBootyCfg;
struct EliteChallengeConfig;
}  // namespace ResDef

// How many tickets the player has. A tap explains them.
struct ThreeStarTicket : Bound<ThreeStarTicket, ThreeStarTicketView, UIWindowWidget> {
  // Redraws the ticket whenever the bag changes, so a window that holds one needn't refresh it.
  void RegisterEvent() override;
  // The event tells only of changes, so the first number has to be drawn here.
  void OnCreate() override { Refresh(); }
  void OnClickCostItemBtn();

  // Static, so that a count can be had without a widget. It is 0 when the mode has no ticket.
  static int32_t Count();
  static std::string Icon();  // empty when there are none in this mode

 private:
  void Refresh();
};

// Offers one more attempt; says why when there is none to buy.
void OfferThreeStarAttempt();
// Begins the battle, whatever it costs.
void StartThreeStarChapter(int32_t chapterId);
// Takes no chapter, because the line-up belongs to the whole mode.
void ShowThreeStarLineUp();

// Has no code of its own: the chapter that owns it switches its star on or off.
struct ThreeStarUIStarItem : Bound<ThreeStarUIStarItem, ThreeStarUIStarItemView, UIWindowWidget> {};

// One chapter on the map. UpdateItem must run before a tap means anything, since it stores the
// chapter and whether it can be played, and OnClick relies on both. Items are reused as the map
// scrolls, so nothing in them belongs to one chapter for good.
struct ThreeStarChallengeUIChapterItem
    : Bound<ThreeStarChallengeUIChapterItem, ThreeStarChallengeUIChapterItemView,
            UIEventItem<ThreeStarChallengeUIChapterItem>> {
  void BindMemberProperty() override;
  void UpdateItem(const ResDef::EliteChallengeConfig& config);
  int32_t ChapterID() const { return m_curChapterID; }

 private:
  void OnClick(Handle<ThreeStarChallengeUIChapterItem>);

  std::vector<Handle<ThreeStarUIStarItem>> m_starItemList;
  int32_t m_curChapterID = 0;
  bool m_canChallenge = false;
};

// One row of the map with fixed places for its chapters. The last row may be only partly filled;
// its spare places are hidden, not removed.
struct ThreeStarChallengeUIGroupItem : Bound<ThreeStarChallengeUIGroupItem, ThreeStarChallengeUIGroupItemView,
                                             UILoopItemWidget<ThreeStarChallengeUIGroupItem>> {
  // The window steps through its list by this number and divides by it to find a row. The layout
  // has just as many places and roads, so it can't be changed here alone.
  static constexpr int32_t kChapters = 3;
  void BindMemberProperty() override;
  // Shows the chapters of the map from place `first` on.
  void ShowChapters(const List<Ptr<const ResDef::EliteChallengeConfig>>& chapters, int32_t first);
  // None when the chapter isn't in this row.
  Handle<ThreeStarChallengeUIChapterItem> Find(int32_t chapterId) const;

 private:
  // Filled once when the row is bound, in the order of the places; ShowChapters and its roads rely
  // on that order.
  std::vector<Handle<ThreeStarChallengeUIChapterItem>> m_chapterItemList;
};

// One box in the list. It keeps no state of its chapter or claim: Refresh works everything out
// anew from the row and the player's stars.
struct EliteChallengeBootyItem
    : Bound<EliteChallengeBootyItem, EliteChallengeBootyItemView, UILoopItemWidget<EliteChallengeBootyItem>> {
  void BindMemberProperty() override { m_rewardItem = CreateWidget<RewardItem>(m_itemReward); }
  void Refresh(Ptr<const ResDef::EliteChallengeBootyCfg> config);
  void OnClickCanGetBtn();

 private:
  Handle<RewardItem> m_rewardItem;
  // Empty until the box can be taken for the first time; after that it stops Refresh from making
  // another.
  Handle<UIEffectGo> m_glow;
};

// The window with the map. OnCreate restores the filter, builds the rows and then moves to the
// last chapter played. The flight of a star runs in two steps, FlyStar from a timer and
// OnStarArrived when the movement ends.
struct ThreeStarChallengeUI : Bound<ThreeStarChallengeUI, ThreeStarChallengeUIView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override;
  void OnCreate() override;

  void OnClickRuleBtn();
  void OnClickRankBtn();
  void OnClickSaoDanBtn();
  // Makes the offer without first asking whether the player still has attempts, unlike the button
  // in the chapter's window.
  void OnClickAddCntBtn() { OfferThreeStarAttempt(); }
  void OnToggleFilterThreeStarChange(bool isOn);

 private:
  using Chapter = Ptr<const ResDef::EliteChallengeConfig>;
  void Refresh();
  void ShowChapters();
  void FlyStar();
  void OnStarArrived();

  Handle<UILoopListViewWidget<ThreeStarChallengeUIGroupItem>> m_loopScrollWidget;
  Handle<UILoopListViewWidget<EliteChallengeBootyItem>> m_bootyLoopListViewWidget;
  // The chapters now on the map, after the lock and the filter. The rows hold only indices into
  // this list.
  List<Chapter> m_rowConfigList;
  // Set once OnCreate has passed its checks; until then the filter is saved but builds nothing.
  bool m_inited = false;
  // True from the opening until the star sets off; meanwhile the counter shows the old total.
  bool m_bShowGetStar = false;
};

struct ThreeStarChapterDetailUIRewardItem
    : Bound<ThreeStarChapterDetailUIRewardItem, ThreeStarChapterDetailUIRewardItemView, UIWindowWidget> {
  void BindMemberProperty() override { m_rewardItem = CreateWidget<RewardItem>(m_itemReward); }
  void Init(Ptr<const ResDef::BootyConfig> row, bool isGot);

 private:
  Handle<RewardItem> m_rewardItem;
};

// The window of one chapter. It doesn't know its chapter when it opens, so whoever shows it has to
// call InitUI next.
struct ThreeStarChapterDetailUI : Bound<ThreeStarChapterDetailUI, ThreeStarChapterDetailUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override { CreateWidget<ThreeStarTicket>(m_itemTicket); }
  void RegisterEvent() override;
  void InitUI(int32_t chapterID);

  void OnClickHelpBtn();
  // The answer is dropped on purpose: the call is made for the offer that comes with it.
  void OnClickAddCntBtn() { HasNoAttempts(); }
  void OnClickFightBtn();
  void OnClickPlanBtn() { ShowThreeStarLineUp(); }

 private:
  void ShowConditions();
  void ShowRewards(int32_t bootyId);
  void RefreshAttempts();
  // True when the player can't pay for a fight: then he is offered an attempt.
  static bool HasNoAttempts();

  int32_t m_curChapterID = 0;
  Handle<UISpineWidget> m_shapanSpine;
  std::vector<Handle<ChapterAttributeItem>> m_attrItemList;
  std::vector<Handle<ThreeStarTipWidget>> m_tipList;
  std::vector<Handle<ThreeStarChapterDetailUIRewardItem>> m_rewardItemList;
};

// Needs no chapter and no call after it is shown, because it fills itself in OnCreate.
struct ThreeStarChallengeSaoDangUI
    : Bound<ThreeStarChallengeSaoDangUI, ThreeStarChallengeSaoDangUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }

 private:
  void Refresh();
  Handle<ClaimList> m_tiers;
};

// Warns before a battle that some stars are out of reach. InitTip gets the chapter and the places
// of those stars; the player can still fight or go and change his line-up.
struct ThreeStarPlanErrorTip : Bound<ThreeStarPlanErrorTip, ThreeStarPlanErrorTipView, UIWindow> {
  void InitTip(int32_t chapterID, const List<int32_t>& idxList);
  void OnClickFightBtn();
  void OnClickPlanBtn();

 private:
  // Kept from InitTip, because the buttons are tapped later and get no chapter of their own.
  int32_t m_curChapterID = 0;
  std::vector<Handle<ThreeStarTipWidget>> m_tipList;
};
