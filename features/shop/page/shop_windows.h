// The windows of the shop that others ask for by event or by name.
#pragma once

#include "features/shop/page/refresh_shop.h"
#include "features/shop/page/shop_offers.h"
#include "features/shop/page/shop_ui.h"
#include "ui/gift/how_many.h"
#include "ui/popup/common_ui_controller.h"
#include "ui/window/tip_layer.h"
#include "ui/window/ui_window.h"

class CountPicker;
class CurrencyDisplayBlock;

struct ShopBuyGoodsUI : Bound<ShopBuyGoodsUI, ShopBuyGoodsUIView, UIWindow>, AsksHowMany {
  UIWindowType GetWindowType() override { return AboveOthers(*this); }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnDestroy() override { std::exchange(m_what.OnClose, nullptr)(); }
  void Ask(const HowMany& what) override;
  void OnClickConfirmBtn();
  void OnClickCancelBtn() { Close(); }

 private:
  void ShowItem();
  void ShowCost();
  bool CanPay(uint32_t count) const;
  int32_t MostThatHeCanPay() const;

  HowMany m_what;
  CountPicker* m_picker = nullptr;
  Handle<RewardItem> m_rewardItem;
};

// Opened with {ShopType, CurrencyType, whether it shows the day's limit, whether it can be refreshed}.
struct CommQuickBuyUI : Bound<CommQuickBuyUI, CommQuickBuyUIView, UIWindow>, ShowsShopRule {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void SetRuleInfo(const std::string& title, const std::string& content) override;
  void OnClickRuleBtn();

 private:
  void ShowGoods();
  void ShowLimit();

  int32_t m_shopType = 0;
  ResDef::CurrencyType m_currencyType{};
  bool m_showsLimit = false;
  std::string m_ruleTitle, m_ruleContent;
  Handle<RefreshShop> m_refresh;
  Handle<CurrencyDisplayBlock> m_topCurrencyBar;
  ShopTiles m_tiles;
};

// The shop for the coins that members of a league have earned.
struct LeagueShop : CommQuickBuyUI {
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>&) override {}
};

struct QuickBuyUI : Bound<QuickBuyUI, QuickBuyUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void ShowGoods();
  ShopTiles m_tiles;
};

struct StaminaOffer : Bound<StaminaOffer, StaminaOfferView, UIWindowWidget> {
  using UIWindowBase::Show;
  void Show(int32_t gain, int32_t left, const std::string& picture, const std::string& price);
  void OnClickBuyBtn() { OnBuy(); }
  Delegate<void()> OnBuy;
};

struct BuyPowerUI : Bound<BuyPowerUI, BuyPowerUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickGoBtn();

 private:
  void ShowDiamonds();
  void ShowAdvert();
  void ShowSaved();
  void BuyForDiamonds();
  void WatchAdvert();

  Handle<StaminaOffer> m_diamonds, m_advert;
};

// Sells what the supply station has saved.
struct MissBuyPowerUI : Bound<MissBuyPowerUI, MissBuyPowerUIView, UIWindow> {
  void BindMemberProperty() override;
  void Init(int32_t maxBuyCnt);
  void OnClickBuyBtn();

 private:
  void ShowPrice(int32_t count);
  CountPicker* m_picker = nullptr;
};
