// Two pages of the league's lobby: what members give to it, and what it pays them.
#pragma once

#include "features/league/funds/league_funds_ui.h"
#include "ui/claim/box_bar.h"
#include "ui/item/reward_item.h"
#include "ui/tabs/child_page_base.h"
#include "ui/window/ui_loop_list.h"

namespace ResDef {
struct LeagueBuildConfig;
struct LeagueBuildRewardConfig;
}  // namespace ResDef
namespace net {
struct CSLeagueAddSalaryPoolRecord;
}
struct LeagueSalaryPaoMaDeng;

struct LeagueBuildDonateItem
    : Bound<LeagueBuildDonateItem, LeagueBuildDonateItemView, UILoopItemWidget<LeagueBuildDonateItem>> {
  void RegisterEvent() override;
  void Refresh(const Ptr<const ResDef::LeagueBuildConfig>& donation);
  void OnClickBuildBtn();

 private:
  void ShowLook(const ResDef::LeagueBuildConfig& donation);
  void ShowGains(const ResDef::LeagueBuildConfig& donation);
  void FinishBuildCall(int32_t buildId);

  Ptr<const ResDef::LeagueBuildConfig> m_entry;
  Handle<UIEffectGo> m_effGo;  // the effect of the shown donation
  std::vector<Handle<RewardItem>> m_rewards;
};

struct LeagueBuildPage : Bound<LeagueBuildPage, LeagueBuildPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { RefreshPage(); }

 private:
  void RefreshPage();
  void OpenBox(int32_t place);
  void ShowBoxTips(Ptr<const ResDef::LeagueBuildRewardConfig> row, Handle<Node> box);

  Handle<UILoopListViewWidget<LeagueBuildDonateItem>> m_list;
  Handle<BoxBar> m_boxes;
};

struct LeagueSalaryPage : Bound<LeagueSalaryPage, LeagueSalaryPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override { RefreshUI(); }
  void OnUpdate() override;

  void OnClickRuleBtn();
  void OnClickGetRuleBtn();
  void OnClickLeiJiRuleBtn();
  void OnClickRankBtn();
  void OnClickWeekBtn();
  void OnClickJobBtn();
  void OnClickAddGongXianBtn();
  void OnClickAddPriceBtn();

 private:
  void RefreshUI();
  void ShowPool();
  void RefreshBoxState();
  void CollectNews();
  void SendNews();

  using Record = Ref<net::CSLeagueAddSalaryPoolRecord>;
  List<Record> m_news;                                   // records that the player hasn't seen, the oldest first
  std::vector<Handle<LeagueSalaryPaoMaDeng>> m_pmdList;  // all lines that were made; some wait to be used again
  float m_nextPmdTime = 0;                               // seconds until the next one may come
};
