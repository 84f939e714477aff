/*
 * Shows the first-charge offers: a tab for each tier, and below them the rewards by day, a figure
 * or picture, and the button that fits the tier's state. The window chooses a tier and hands its
 * number to the one item widget, which looks up the row and the state anew at each refresh. Events
 * about charges and the shop refresh the tabs and buttons, while rewards, figure and video are set
 * when a tier is shown. Once the shown tier has nothing left, the window moves to another tier or
 * closes.
 */
#include "config/rows/fashion.h"
#include "config/rows/goods.h"
#include "features/shop/offers/windows.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IShopUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/shop/charge.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/tips.h"
#include "game/welfare/first_charge.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/first_recharge.h"
#include "proto/item.h"
#include "proto/result.h"
#include "ui/item/booty_helper.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/video_button/video_btn_item.h"
#include "ui/window/ui_sys.h"

// --- a tier

struct FirstChargeDay : Bound<FirstChargeDay, FirstChargeDayView, UIWindowWidget> {
  using UIWindowBase::Show;
  // This overload would hide the inherited Show that takes a bool, which RefreshItem needs as
  // well; hence the using line above.
  void Show(const net::CSBootyAwardList& rewards, int32_t day) {
    constexpr int32_t kDay = 20270001;
    m_textDay->SetText(G::R(kDay, day));
    ShowRewards(*this, m_rewards, rewards, m_tfRewards, m_itemReward);
  }
  // A day is claimed as a whole, so all its rewards get the same mark.
  void ShowClaimed(bool isClaimed) {
    for (Handle<RewardItem> reward : m_rewards) reward->ShowFinishIcon(isClaimed);
  }

 private:
  std::vector<Handle<RewardItem>> m_rewards;
};

// One widget serves all tiers in turn, so whatever a tier may leave behind has to be set or hidden
// again for the next. RefreshItem does the full change and ends with RefreshData, which alone is
// enough after a charge or a claim.
struct FirstChargeItem : Bound<FirstChargeItem, FirstChargeItemView, UIWindowWidget> {
  void BindMemberProperty() override {
    m_days = {CreateWidget<FirstChargeDay>(m_itemDay1), CreateWidget<FirstChargeDay>(m_itemDay2),
              CreateWidget<FirstChargeDay>(m_itemDay3)};
    m_video = CreateWidget<VideoBtnItem>(m_itemVideo);
    m_goods = CreateWidget<RewardItem>(m_itemGoods);
  }

  void RefreshItem(uint32_t tier) {
    // Must come before Cfg(), which looks up the row of m_tier.
    m_tier = tier;
    const Ref<net::CSFirstKJActCfgEntry> row = Cfg();
    if (!row) return;
    const net::CSFirstKJActCfgEntry& cfg = *row;
    m_textTip->SetText(cfg.ShowText);
    ShowPicture(cfg);
    // A row with two award days fills the first two widgets as day 1 and day 2 and hides the
    // third. BootyList counts from 0, the shown day from 1.
    for (int32_t day = 0; day < static_cast<int32_t>(m_days.size()); ++day) {
      const auto at = static_cast<size_t>(day);
      m_days[at]->Show(day < cfg.TotalAwardDays);
      if (day < cfg.TotalAwardDays) m_days[at]->Show(*cfg.BootyList[at], day + 1);
    }
    RefreshData();
  }

  void RefreshData() {
    const Ref<net::CSFirstKJActCfgEntry> row = Cfg();
    if (!row) return;
    constexpr int32_t kCharged = 20360126, kChargedOf = 20360127, kAllClaimed = 20360128, kTomorrow = 20360129;
    const net::CSFirstKJActCfgEntry& cfg = *row;
    // Needs no check of its own: Cfg() has just found the row through this same data.
    const FirstChargeData& data = *FirstChargeOffer().GetChargeData(m_tier);
    m_textCharge->SetActive(!IsForSale(cfg));
    // With RequiredRmb 0 there is no goal to name, so the text gives just the total charged so
    // far.
    m_textCharge->SetText(cfg.RequiredRmb != 0 ? G::R(kChargedOf, FirstChargeOffer().TotalRmb, cfg.RequiredRmb)
                                               : G::R(kCharged, FirstChargeOffer().TotalRmb));
    constexpr int32_t kGoToCharge = 20010195;
    const std::string price = IsForSale(cfg) ? Charge::PriceOf(static_cast<uint32_t>(cfg.ShopID)) : "";
    m_textPrice->SetText(IsForSale(cfg) ? price : G::R(kGoToCharge));
    // The tiers share this button, so the plain look is set again each time before a tier for sale
    // gets the host's coins.
    UISpriteHelper::SetSprite(m_btnPay->GetNode()->Get<Image>(), "btn_gold");
    if (IsForSale(cfg)) ShowHostCoins(m_btnPay->GetNode(), UICommonCfg::GetDZComA2BtnName());

    // The two flags leave exactly one button active: pay while the tier is not bought, claim when
    // it is bought and a reward is ready, done when it is bought and nothing can be claimed now.
    const bool isBought = data.IsActivate(), canClaim = data.IsCanGet();
    m_btnPay->SetActive(!isBought);
    // After the last reward of a tier the next one is for sale there.
    UISys::Mgr().SetPaid(m_btnPay->GetNode(), !isBought, std::to_string(m_tier));
    m_btnClaim->SetActive(isBought && canClaim);
    m_btnDone->SetActive(isBought && !canClaim);
    m_textDone->SetText(G::R(data.IsGetAll() ? kAllClaimed : kTomorrow));
    // AwardDays counts the claimed days from the first: with 2, indexes 0 and 1 are marked and 2
    // is not. Without data the count is 0 and no day is marked.
    const uint32_t claimed = data.Data ? data.Data->AwardDays : 0;
    for (uint32_t day = 0; day < m_days.size(); ++day) m_days[day]->ShowClaimed(day < claimed);
  }

  void OnClickPayBtn() {
    const Ref<net::CSFirstKJActCfgEntry> row = Cfg();
    if (!row) return;
    IsForSale(*row) ? Charge::Buy(static_cast<uint32_t>(row->ShopID)) : GameEvent::Get<IShopUI>().ShowQuickBuyUI();
  }
  // Just sends the request. The buttons stay as they are until an event calls RefreshData.
  void OnClickClaimBtn() { WelfareNetMgr::Instance().SendFirstChargeGiftAwardReq(m_tier); }
  void OnClickDoneBtn() {}

 private:
  // Whether the tier is bought; else it opens when the player has charged enough in all.
  static bool IsForSale(const net::CSFirstKJActCfgEntry& cfg) {
    constexpr int32_t kGoods = 2;
    return cfg.FirstKJType == kGoods;
  }

  // Shows a figure, or the first thing that the player gets, and the video of what that can do.
  void ShowPicture(const net::CSFirstKJActCfgEntry& cfg) {
    constexpr uint8_t kWithoutFigure = 1;
    constexpr uint32_t kFirstTier = 1, kGoodsOfFirstTier = 1005;
    // The first reward of the first day stands for the whole tier: its icon is the picture when
    // there is no figure, and its item chooses the video in both cases.
    const net::CSBootyAwardList& first = *cfg.BootyList[0];
    const bool hasFigure = cfg.ShowType != kWithoutFigure;
    m_imgPicture->SetActive(!hasFigure && first.AwardItemCnt > 0);
    m_tfModel->SetActive(hasFigure);
    if (hasFigure)
      ShowFigure(*this, m_figure, m_tfModel, {.Model = static_cast<uint32_t>(cfg.ShowModule), .Order = 2});
    m_video->InitPlantData(nullptr);  // the video may be that of another tier
    m_video->InitVideoPath("", {});
    if (first.AwardItemCnt > 0) {
      const Ref<BootyBaseShowData> shown = BootyHelper::GetBaseShowData(*first.AwardItem[0]);
      UISpriteHelper::SetSprite(m_imgPicture, shown->Icon);
      ShowVideoOf(first.AwardItem[0]->AwardItemID);
    }
    // The extra goods belong to the first tier; for the others the widget is hidden, as it may
    // still be there from before.
    m_goods->Show(cfg.DangWei == kFirstTier);
    if (cfg.DangWei == kFirstTier) m_goods->InitItem(kGoodsOfFirstTier, 0, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  }

  // Shows the video of the plant whose pieces the item brings, or of what else the item can do.
  void ShowVideoOf(int32_t itemId) {
    const auto goods = ItemTables().GetGoodsConfig(static_cast<uint32_t>(itemId));
    if (!goods) return;
    // The first parameter is tried as the number of a plant. If the plant table has no such row,
    // the item's own video is used, together with the skill of its skin.
    const auto plant = static_cast<int32_t>(goods->Func.ArrFuncParam[0]);
    if (PlantTables().GetPlantConfig(plant)) {
      m_video->InitPlantID(plant);
    } else {
      m_video->InitGoodsID(itemId, SkillOfSkin(goods->ActiveFashionID));
    }
    m_video->UpdateUI();
  }

  // The skill that the skin has with all its stars.
  static List<int32_t> SkillOfSkin(uint32_t skin) {
    const auto& stars = FashionTables().GetFashionUpStarConfigList(skin);
    if (stars.Count() == 0) return {};
    const ResDef::FashionUpStarConfig& last = *stars[static_cast<size_t>(stars.Count() - 1)];
    // ExcBuildID goes before BuildID: 0 and 12 give {12}, 15 and 12 give {15}, and two zeros give
    // an empty list.
    const uint32_t skill = last.ExcBuildID != 0 ? last.ExcBuildID : last.BuildID;
    return skill != 0 ? List<int32_t>{static_cast<int32_t>(skill)} : List<int32_t>();
  }

  // None once the player has logged out.
  Ref<net::CSFirstKJActCfgEntry> Cfg() const {
    const auto data = FirstChargeOffer().GetChargeData(m_tier);
    return data ? data->Cfg : nullptr;
  }

  // The widget keeps this number and not the row, so a refresh after new data from the server
  // reads the new row.
  uint32_t m_tier = 0;
  std::array<Handle<FirstChargeDay>, 3> m_days;
  Handle<VideoBtnItem> m_video;
  Handle<RewardItem> m_goods;
  Handle<UIActorWidget> m_figure;
};

// --- the window

void FirstChargeUI::BindMemberProperty() { m_item = CreateWidget<FirstChargeItem>(m_itemCharge); }
void FirstChargeUI::RegisterEvent() {
  AddUIEvent<&FirstChargeUI::Refresh>(IWelfareUI_Event::RefreshFirstCharge);
  AddUIEvent<&FirstChargeUI::Refresh>(IShopLogicEvent_Event::OnChargeDataChange);
  AddUIEvent<&FirstChargeUI::Refresh>(IShopLogicEvent_Event::OnShopDataChange);
}
void FirstChargeUI::OnDestroy() { GameEvent::Get<IWelfareUI>().OnFirstChargeUIClose(); }

void FirstChargeUI::Init(uint32_t tier) {
  const List<uint32_t>& tiers = FirstChargeOffer().GetDanWeiList();
  ShowAll(m_tabs, tiers, m_tfTabs, Handle<Node>(m_itemTab), [&](SwitchTabItem& tab, uint32_t each) {
    // The tier travels with the tab as its first event parameter; RefreshTabs and OnTab read it
    // back from there.
    tab.BindClickEvent<&FirstChargeUI::OnTab>(this, each);
    const auto cfg = FirstChargeOffer().GetChargeData(each)->Cfg;
    tab.UpdateTabName(cfg->TabName, false);
    tab.SetTabIcon(cfg->TabIcon + "02", cfg->TabIcon + "01");
  });
  // The inner max keeps the upper bound at 1 or more, since clamp needs a low bound that is not
  // above the high one. With three tiers, 0 becomes 1 and 9 becomes 3.
  const auto most = static_cast<uint32_t>(std::max(FirstChargeOffer().ChargeMaxCount, 1));
  UISys::Mgr().SetNewlyPaid(m_item->m_btnPay->GetNode());  // it comes by itself where he may still tap
  ShowTier(WithDaysLeft(std::clamp(tier, 1u, most)));
}

// Keeps the wanted tier while it has rewards left, else takes the first in the list that has, or 0
// if none has. With tiers 1 and 2 finished, a wish for 2 gives 3. ShowTier takes the 0 as the sign
// to close.
uint32_t FirstChargeUI::WithDaysLeft(uint32_t wanted) const {
  const auto data = FirstChargeOffer().GetChargeData(wanted);
  if (data && !data->IsGetAll()) return wanted;
  for (uint32_t tier : FirstChargeOffer().GetDanWeiList()) {
    if (!FirstChargeOffer().GetChargeData(tier)->IsGetAll()) return tier;
  }
  return 0;
}

void FirstChargeUI::ShowTier(uint32_t tier) {
  if (tier == 0) return Close();
  // Set before RefreshTabs, which compares each tab with it to mark the chosen one.
  m_tier = tier;
  const auto data = FirstChargeOffer().GetChargeData(tier);
  m_textTitle->SetText(data && data->Cfg ? data->Cfg->Title : "");
  m_item->RefreshItem(tier);
  RefreshTabs();
}
void FirstChargeUI::RefreshTabs() {
  for (Handle<SwitchTabItem> tab : m_tabs) {
    const auto tier = tab->EventParam1<uint32_t>();
    const auto data = FirstChargeOffer().GetChargeData(tier);
    // Tabs are made once in Init and afterwards just hidden or shown, so a finished tier loses its
    // tab without the others being built again.
    tab->m_go->SetActive(data && data->IsOpen() && !data->IsGetAll());
    tab->SetState(tier == m_tier);
    tab->SetRedNote(data && data->IsCanGet());
  }
}
void FirstChargeUI::Refresh() {
  RefreshTabs();
  const auto data = FirstChargeOffer().GetChargeData(m_tier);
  // ShowTier fills the item for the new tier or closes the window, so nothing may follow it here.
  if (data && data->IsGetAll()) return ShowTier(WithDaysLeft(m_tier));
  m_item->RefreshData();
}
void FirstChargeUI::OnTab(Handle<SwitchTabItem> tab) {
  constexpr int32_t kNotOpenYet = 20360125;
  const auto tier = tab->EventParam1<uint32_t>();
  // A tier that is not open yet gives a tip and leaves the shown tier as it is.
  if (!FirstChargeOffer().GetChargeData(tier)->IsOpen()) return ShowTip(kNotOpenYet);
  ShowTier(tier);
}
