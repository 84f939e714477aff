// One gift, whose price each member lowers once. The seller doesn't like it.
#pragma once

#include "features/league/shops/league_shops_ui.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_window.h"

namespace net {
struct CSDiscountRecordEntry;
}
namespace ResDef {
struct LeagueDiscountStoreConfig;
}  // namespace ResDef

struct LeagueDiscountStorePlayerNameItem
    : Bound<LeagueDiscountStorePlayerNameItem, LeagueDiscountStorePlayerNameItemView,
            UILoopItemWidget<LeagueDiscountStorePlayerNameItem>> {
  void Init(const Ref<net::CSDiscountRecordEntry>& cut, const std::string& currencyIcon);
};

struct LeagueDiscountStoreUI : Bound<LeagueDiscountStoreUI, LeagueDiscountStoreUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

  void OnClickDiscountBtn();
  void OnClickBuyBtn();

 private:
  using Gift = Ptr<const ResDef::LeagueDiscountStoreConfig>;
  // How far the price has fallen, as the seller feels it.
  enum class LeagueDiscountStoreNpcStep : int32_t { None, Step1, Step2, Step3 };

  Gift OnSale() const;  // none: nothing is
  void RefreshPage();
  void ShowPrices(const ResDef::LeagueDiscountStoreConfig& gift);
  void ShowCuts(const ResDef::LeagueDiscountStoreConfig& gift);
  void SetButtonState();
  void Say(const ResDef::LeagueDiscountStoreConfig& gift, int32_t price);
  void RefreshMoney();
  void OnRole();

  void SetStateByStep(bool isWhole);
  void PlayAnim();
  void Hit(bool breaks);

  Handle<UILoopListViewWidget<LeagueDiscountStorePlayerNameItem>> m_loopListViewWidget;
  Handle<RewardItem> m_rewardItem;
  LeagueDiscountStoreNpcStep m_curStep{}, m_lastStep{};
  bool m_isInit = true;  // until it was shown once
  Handle<Node> m_attack, m_wasAttacked;
  Handle<GameTimer> m_showNextStepDelay;
};
