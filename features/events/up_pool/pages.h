// The pages of the window about new plants.
#pragma once

#include "features/events/up_pool/banner.h"
#include "ui/claim/coming_rows.h"
#include "ui/gift/gift_tile.h"
#include "ui/tabs/child_page_base.h"

namespace net {
struct CSLoginActCfgEntry;
struct CSLoginActEntry;
struct CSNotifyPlantUpLevelActCfg;
struct CSNotifyPlantUpLevelActData;
}  // namespace net

enum class UpPoolPageType : int32_t { LoginWelfare, UpLevel, UpLevel2, SaleGift, SevenDayCharge };

// --- days on which the player comes back

struct UpPoolLoginWelfareRewardRowItem
    : Bound<UpPoolLoginWelfareRewardRowItem, UpPoolLoginWelfareRewardRowItemView,
            UILoopItemWidget<UpPoolLoginWelfareRewardRowItem>> {
  void Init(const Ref<net::CSLoginActCfgEntry>& day);
  void OnClickGetBtn();
  void OnClickGoBuyBtn();

 private:
  void ShowState(const Ref<net::CSLoginActEntry>& state);

  Ref<net::CSLoginActCfgEntry> m_day;
  std::vector<Handle<RewardItem>> m_free;
  std::vector<Handle<RewardItem>> m_paid;
};

struct UpPoolLoginWelfareUI : Bound<UpPoolLoginWelfareUI, UpPoolLoginWelfareUIView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t oldShowType, int32_t newShowType) override;
  void OnClickOneKeyGetBtn();
  void OnClickActiveSuperWelfareBtn();

 private:
  void OnChange(uint32_t activity);
  void Refresh();

  Handle<UpPoolBanner> m_banner;
  Handle<UILoopListViewWidget<UpPoolLoginWelfareRewardRowItem>> m_days;
  ComingRows m_comeIn{static_cast<ResDef::AnimationHelperType>(9)};
};

// --- levels of a plant: one page for both plants

struct UpLevelRewardItem : Bound<UpLevelRewardItem, UpLevelRewardItemView, UILoopItemWidget<UpLevelRewardItem>> {
  void BindMemberProperty() override { m_free = CreateWidget<RewardItem>(m_itemFreeReward); }
  void Init(int32_t index, const net::CSNotifyPlantUpLevelActCfg& cfg,
            const net::CSNotifyPlantUpLevelActData& data);
  void OnClickBuyBtn();

 private:
  void ShowFree(const net::CSNotifyPlantUpLevelActData& data, const net::CSBootyAwardList& rewards, bool isTaken);

  ResDef::ActivityType m_activity{};
  uint32_t m_level = 0, m_goods = 0;
  bool m_isReached = false;
  Handle<RewardItem> m_free;
  std::vector<Handle<RewardItem>> m_paid;
};

struct UpPoolUpLevelUI : Bound<UpPoolUpLevelUI, UpPoolUpLevelUIView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t oldShowType, int32_t newShowType) override;

 private:
  void Refresh();

  ResDef::ActivityType m_activity{};
  bool m_isFirst = true;  // the list begins where something can be claimed
  Handle<UpPoolBanner> m_banner;
  Handle<UILoopListViewWidget<UpLevelRewardItem>> m_levels;
  ComingRows m_comeIn{static_cast<ResDef::AnimationHelperType>(10)};
};
// None while the server hasn't told the activity.
Ptr<const ResDef::LevelUpRewardResConfig> LevelLookOf(ResDef::ActivityType activity);

// --- gifts, and days with a charge

struct UpPoolSaleGiftUI : Bound<UpPoolSaleGiftUI, UpPoolSaleGiftUIView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void Refresh();

  Handle<UpPoolBanner> m_banner;
  Handle<GiftList> m_gifts;
};

struct UpPoolSevenDayCharge : Bound<UpPoolSevenDayCharge, UpPoolSevenDayChargeView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void OnChange(ResDef::ActivityType activity);
  void Refresh();

  Handle<UpPoolBanner> m_banner;
  Handle<ClaimList> m_days;
};
