// What is bought of a pass: its columns, and levels. A page opens them with its activity, others by name with
// {activity}.
#pragma once

#include "config/rows/activity.h"
#include "features/shop/passes/passes_ui.h"
#include "game/passes/zhan_ling_data.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_window.h"

class CountPicker;
struct CostItem;

constexpr auto kStaminaPass = ResDef::ActivityType::ACTIVITY_TYPE_TILI_ZHAN_LING;
constexpr auto kTeamPass = ResDef::ActivityType::ACTIVITY_TYPE_TEAM_WORK_ZHAN_LING_ACT;

// A column: what it gives at once and over all levels, what else it brings, and its price.
struct ZhanLingItemWidget : Bound<ZhanLingItemWidget, ZhanLingItemWidgetView, UIWindowWidget> {
  void ShowColumn(const Ref<ZhanlingData>& pass, ZhanLingType column);
  void OnClickBuyBtn();

 private:
  Ref<ZhanlingData> m_pass;
  ZhanLingType m_column{};
  std::vector<Handle<RewardItem>> m_atOnce, m_total;
};

struct PassOffers : Bound<PassOffers, ZhanLingBuyUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void ShowPass(ResDef::ActivityType activity);

 private:
  // Other passes change meanwhile, too. The window names none: he would pay for one that he hasn't chosen.
  void OnChange(ResDef::ActivityType activity) {
    if (activity == m_activity) ShowPass(activity);
  }
  void OnPrices() { ShowPass(m_activity); }
  ResDef::ActivityType m_activity{};
  Handle<ZhanLingItemWidget> m_star, m_super;
};
struct ZhanLingBuyUI : PassOffers {};
struct TeamZhanLingBuyUI : PassOffers {
  bool PopsIn() override { return false; }
};

// The rewards of the levels that are bought, in one column.
struct TeamZhanLingBuyLevelItem : Bound<TeamZhanLingBuyLevelItem, TeamZhanLingBuyLevelItemView, UIWindowWidget> {
  void ShowCounts(const Dict<uint32_t, int32_t>& counts, bool isMasked, int32_t nameText);

 private:
  std::vector<Handle<RewardItem>> m_rewards;
};

struct TeamZhanLingBuyLevelUI : Bound<TeamZhanLingBuyLevelUI, TeamZhanLingBuyLevelUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void ShowPass(ResDef::ActivityType activity);
  void OnClickOkBtn();

 private:
  void OnChange(ResDef::ActivityType activity);
  void OfferLevels(int32_t count);
  void ShowLevels(int32_t count);

  Ref<ZhanlingData> m_pass;
  ResDef::ActivityType m_activity{};
  uint32_t m_roundEnd = 0;  // of the round whose levels are offered
  Handle<CountPicker> m_picker;
  Handle<TeamZhanLingBuyLevelItem> m_free, m_star, m_super;
  Handle<CostItem> m_cost;
};
