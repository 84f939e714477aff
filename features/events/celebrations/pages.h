// The pages of both events: days on which the player comes back, all that he charges, days with a charge, the
// festival's pass, and the shop of the co-branded event.
#pragma once

#include "features/events/celebrations/celebrations_ui.h"
#include "features/shop/passes/festival_pass_page.h"
#include "ui/claim/charge_steps.h"
#include "ui/claim/make_up_list.h"
#include "ui/gift/exchange_page.h"
#include "ui/look/animation_helper.h"

namespace net {
struct CSLoginActCfgEntry;
}

struct SignInPage : Bound<SignInPage, CelebrationSignInUIView, ChildPageBase> {
  explicit SignInPage(ResDef::ActivityType activity) : m_activity(activity) {}
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void OnChange(uint32_t activity);
  void Refresh();
  void ShowCard(size_t place, const Ref<net::CSLoginActCfgEntry>& day);

  const ResDef::ActivityType m_activity;
  std::vector<Handle<ClaimRow>> m_cards;
  std::vector<ClaimData::State> m_states;  // of the cards
  AnimationHelper m_comesIn;
};
struct CelebrationSignInUI : SignInPage {
  CelebrationSignInUI();
};
struct CobrandSignInPage : SignInPage {
  CobrandSignInPage();
};

struct ChargePage : Bound<ChargePage, CelebrationLeiChongPageView, ChildPageBase> {
  ChargePage(ResDef::ActivityType activity, int32_t chargedText)
      : m_activity(activity), m_chargedText(chargedText) {}
  void BindMemberProperty() override { m_steps = CreateWidget<ClaimList>(m_scrollReward->GetNode()); }
  void OnCreate() override;

 protected:
  virtual Charges What() const = 0;
  void Refresh();

 private:
  const ResDef::ActivityType m_activity;
  const int32_t m_chargedText;
  Handle<ClaimList> m_steps;
  AnimationHelper m_comesIn;
};
struct CelebrationLeiChongPage : ChargePage {
  CelebrationLeiChongPage();
  void RegisterEvent() override;
  Charges What() const override;
};
struct CobrandLeiChongPage : ChargePage {
  CobrandLeiChongPage();
  void RegisterEvent() override;
  Charges What() const override;
};

struct ChargeDaysPage : Bound<ChargeDaysPage, CelebrationSevenDayChargeView, ChildPageBase> {
  explicit ChargeDaysPage(ResDef::ActivityType activity) : m_activity(activity) {}
  void BindMemberProperty() override { m_days = CreateWidget<ClaimList>(m_scrollReward->GetNode()); }
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void OnChange(ResDef::ActivityType activity);
  void Refresh();

  const ResDef::ActivityType m_activity;
  Handle<ClaimList> m_days;
  List<Ref<net::CSBuQiLianXuKJActCfgEntry>> m_order;  // a day stays where it was when the page was made
};
struct CelebrationSevenDayCharge : ChargeDaysPage {
  CelebrationSevenDayCharge();
};
struct CobrandSevenDayChargePage : ChargeDaysPage {
  CobrandSevenDayChargePage();
};

struct CelebrationZhanLingUI : FestivalPassPage {
  CelebrationZhanLingUI();
};
struct CobrandZhanLingPage : FestivalPassPage {
  CobrandZhanLingPage();
};

struct CobrandTurnTableCashPage : ExchangePage {
  CobrandTurnTableCashPage();
};
