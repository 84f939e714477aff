// The pool of the stars: the big prize that the player has chosen, the others around it, one wish or ten.
#pragma once

#include "features/events/star_wish/star_wish_ui.h"
#include "ui/item/reward_item.h"
#include "ui/model/show_figure.h"
#include "ui/roulette/draw_button.h"
#include "ui/tabs/child_page_base.h"

namespace net {
struct CSBootyAwardList;
struct CSNotifyWishingWellConfig;
}  // namespace net

// One of the small prizes. What it holds is asked from the server once.
struct StarSkyWishItem : Bound<StarSkyWishItem, StarSkyWishItemView, UIWindowWidget> {
  void BindMemberProperty() override { m_reward = CreateWidget<RewardItem>(m_itemReward); }
  void RegisterEvent() override;
  void Init(uint32_t bootyID);

 private:
  bool ShowContents();

  uint32_t m_bootyID = 0;
  Handle<RewardItem> m_reward;
};

struct StarSkyWishPage : Bound<StarSkyWishPage, StarSkyWishPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnDestroy() override;
  void OnPageShowed(int32_t oldShowType, int32_t newShowType) override;

  void OnClickRulesBtn();
  void OnClickMoreHistoryBtn();
  void OnClickAddBtn() { ChooseBigPrize(); }
  void OnClickRefreshBtn() { ChooseBigPrize(); }
  void OnClickBigRewardBtn() { ChooseBigPrize(); }
  void OnToggleSkipChange(bool isOn);

 private:
  void Refresh();
  void RefreshPrices();
  void RefreshHistory();
  void ShowBigPrize();
  void ShowFreeTime();

  void ChooseBigPrize();
  void OnWish(Handle<DrawButton> button) { Wish(button == m_one ? 1 : 10); }
  void Wish(uint32_t count);
  void AskForMissing(const net::CSNotifyWishingWellConfig& pool, uint32_t count);

  void OnPickRes(const Ref<net::CSBootyAwardList>& rewards);
  void ShowPicking(bool isOn);
  void PlayPick();
  void ShowRewards();

  Handle<DrawButton> m_one;
  Handle<DrawButton> m_ten;
  std::vector<Handle<StarSkyWishItem>> m_prizes;  // by slot
  Handle<UIActorWidget> m_figure;
  std::vector<Handle<UIEffectGo>> m_picks;
  Ref<net::CSBootyAwardList> m_rewards;  // what a wish has brought, until the stars have stopped
  Handle<GameTimer> m_pickTimer;
  Handle<GameTimer> m_rewardTimer;
};
