// What the game learns of offers: their windows, and their buttons on the main screen.
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/shop.h"
#include "engine/effects/vq_spine.h"
#include "features/shop/offers/windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/red_point/red_points.h"
#include "game/tables/shop_config_mgr.h"
#include "game/text/time_util.h"
#include "game/welfare/first_charge.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/first_recharge.h"
#include "proto/recharge.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
bool HasFirstCharge() {
  return IsOffered(FuncType::FUNC_TYPE_FIRST_KJ, ActivityType::ACTIVITY_TYPE_FIRST_KJ) &&
         FirstChargeOffer().HaveDrawFirCharge();
}

// The button shows the highest tier that still has a reward for the player.
struct MainLvFirstChargeBtn : MainLevelPageBtnBase {
  void RegisterEvent() override {
    MainLevelPageBtnBase::RegisterEvent();
    // New tiers and new charges can both change which tier the icon stands for and whether the
    // button is there at all, so both lead to Ask.
    AddUIEvent<&MainLvFirstChargeBtn::Ask>(IWelfareUI_Event::RefreshFirstCharge);
    AddUIEvent<&MainLvFirstChargeBtn::Ask>(IShopLogicEvent_Event::OnChargeDataChange);
    AddUIEvent<&MainLvFirstChargeBtn::PlayEntry>(ICommUI_Event::OnVisibleMainLevelPage);
    AddUIEvent<&MainLvFirstChargeBtn::PlayExit>(ICommUI_Event::OnHideMainLevelPage);
  }
  void Init(FuncType type) override {
    constexpr int32_t kOpenSound = 5;
    ClickSoundName = kOpenSound;
    MainLevelPageBtnBase::Init(type);
  }
  bool IsShown() override { return HasFirstCharge(); }
  void InitIcon(bool isNativeSize) override {
    MainLevelPageBtnBase::InitIcon(isNativeSize);
    FirstChargeDataMgr& tiers = FirstChargeOffer();
    const auto tier = tiers.GetChargeData(tiers.GetFirstChargeMaxDangwei());
    // Without a tier or its row, the icon stays as the base class has just set it.
    if (!tier || !tier->Cfg) return;
    const bool isStill = tier->Cfg->EntryIconIsModel == 0;
    m_imgIcon->SetActive(isStill);
    if (isStill) SetIcon(tier->Cfg->EntryIcon);
    const uint32_t moves = isStill ? 0 : tier->Cfg->EntryEffectPath;
    // InitIcon runs again with each data event, so the effect is replaced only when its number
    // changes. Going from 0 to 903 creates it, a second 903 leaves it running, and going back to 0
    // destroys it and empties the handle.
    if (std::exchange(m_shownEffect, moves) == moves) return;
    DestroyUIEffect(m_effect);
    m_effect = moves != 0 ? CreateUIEffect(moves, m_tfUpperEffect) : nullptr;
  }
  void OnClick() override {
    constexpr uint32_t kFirstTier = 1;
    WelfareData().SetWelfareClick(WelfareClickType::FIRST_KJ);
    // Asks for tier 1 even when the icon shows a higher one: the window itself moves on to a tier
    // with rewards left if the first is finished.
    GameEvent::Get<IWelfareUI>().ShowFirstChargeUI(kFirstTier);
  }

 private:
  // The icon comes first, so that a button which now appears already has the right one.
  void Ask() {
    InitIcon(false);
    CheckFuncOpen();
  }
  void PlayEntry() { Play("idle"); }
  void PlayExit() { Play("idle2"); }
  // The button's effect may have a figure, which moves once when its page comes or goes.
  void Play(std::string_view animation) {
    // A tier with a still icon has no effect, so there is nothing to move.
    if (!m_effect) return;
    m_effect->ReplayEffect();
    VqSpine::PlayAnimationUIGraphic(m_effect->m_GoObj()->Find("GD/SkeletonGraphic"), animation, false, false);
  }
  Handle<UIEffectGo> m_effect;
  // The number that m_effect was made from, 0 for none. The two must change together, or InitIcon
  // would take an old effect for the current one.
  uint32_t m_shownEffect = 0;
};

// The button for gifts after reached goals: it shows the gift that ends first, and how long it can still be had.
struct MainLvPageTargetGiftBtn : MainLevelPageBtnBase {
  void Init(FuncType type) override {
    MainLevelPageBtnBase::Init(type);
    // The events registered below report later changes; what is known already has to be shown
    // here.
    Refresh();
  }
  void RegisterEvent() override {
    MainLevelPageBtnBase::RegisterEvent();
    AddUIEvent<&MainLvPageTargetGiftBtn::Refresh>(IWelfareUI_Event::TargetGiftDataChange);
    AddUIEvent<&MainLvPageTargetGiftBtn::Refresh>(IShopLogicEvent_Event::OnShopDataChange);
  }
  // Asks for the same gift that Refresh draws, so the button is there exactly as long as it has
  // something to show.
  bool IsShown() override { return static_cast<bool>(WelfareData().GetLastestValidTargetGiftUIEntry()); }
  void OnClick() override { GameEvent::Get<IWelfareUI>().ShowTargetGiftUI(0, false); }
  void RefreshFestivalIcon() override { Refresh(); }
  // When the time of one gift is over, the next takes its place, or the button goes if there is
  // none.
  void EndTimeShow() override { Refresh(); }

 private:
  void Refresh() {
    // Stands before the return below, so that the button also disappears when the last gift is
    // gone.
    CheckFuncOpen();
    const auto gift = WelfareData().GetLastestValidTargetGiftUIEntry();
    if (!gift) return StopTimer();
    const auto look = ShopConfigMgr::Instance().GetTargetGiftShowLogicConfig(gift->Type);
    SetIcon(look->GroupIcon);
    SetName(look->GroupName);
    // Widened to 64 bits before adding, so the end time cannot wrap. Reached at 1000000 with a
    // delay of 3600, a gift has 3000 seconds left at 1000600. A delay of 0 means no end, and then
    // no countdown is started.
    const int64_t left = int64_t{gift->ReachTime} + gift->DelayTime - TimeUtil::GetServerSeconds();
    gift->DelayTime > 0 ? InitTime(static_cast<int32_t>(left)) : ResetTimer();
  }
};

// Turns events into windows, so that the main buttons and the rest of the game can open an offer
// without knowing its window class.
struct OffersController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&OffersController::ShowFirstCharge>(IWelfareUI_Event::ShowFirstChargeUI, this);
    GameEvent::AddListener<&OffersController::ShowTargetGift>(IWelfareUI_Event::ShowTargetGiftUI, this);
    GameEvent::AddListener<&OffersController::ShowHelp>(ICommUI_Event::OnHelpBoxData, this);
  }
  void ShowHelp() { UISys::Mgr().ShowWindowAsync<HelpBoxUI>(); }
  void ShowFirstCharge(uint32_t tier) {
    // The window may be ready only after this method has returned, so the tier is captured by
    // value.
    UISys::Mgr().ShowWindowAsync<FirstChargeUI>([tier](auto window) { window->Init(tier); });
  }
  void ShowTargetGift(uint32_t giftId, bool isAuto) {
    constexpr auto kAfterLoss = static_cast<uint32_t>(net::TargetGiftType::TARGET_GIFT_TYPE_LOSE_CHAPTER);
    WelfareDataMgr& gifts = WelfareData();
    const auto newest = gifts.GetLastestValidTargetGiftUIEntryList(!isAuto);
    // An id of 0 means no gift in particular; then the front of the list decides. This lookup
    // serves only to choose between the two windows: the window gets the id as it came, even if
    // that is 0. With no gift found, the ordinary window opens.
    const auto gift = giftId != 0 ? gifts.GetTargetGiftEntry(giftId) : newest.empty() ? nullptr : newest.front();
    const auto show = [=](auto window) { window->Init(giftId, isAuto); };
    gift && gift->Type == kAfterLoss ? UISys::Mgr().ShowWindowAsync<TargetFailureGiftUI>(show)
                                     : UISys::Mgr().ShowWindowAsync<TargetGiftUI>(show);
  }
};
}  // namespace

// Has to run before a main button is made or a window is shown by an event, since both rely on
// what is registered here.
void InGame_offers() {
  RegisterWindows<FirstChargeUI, TargetGiftUI, TargetFailureGiftUI, SaveDiscountsUI, HelpBoxUI>();
  AddController<OffersController>();
  AddMainButton<MainLvFirstChargeBtn>(FuncType::FUNC_TYPE_FIRST_KJ, {MainButtonPlace::MiddleLeft, 10});
  // The event names the moment at which the red point is worked out again. For target gifts that
  // is also the closing of their window, not just new data.
  AddRedPoint(FuncType::FUNC_TYPE_FIRST_KJ, &FirstChargeDataMgr::CheckAllRedPoint,
              IWelfareUI_Event::RefreshFirstCharge);
  AddMainButton<MainLvPageTargetGiftBtn>(FuncType::FUNC_TYPE_TARGET_GIFT, {MainButtonPlace::MiddleLeft, 60});
  AddRedPoint(
      FuncType::FUNC_TYPE_TARGET_GIFT, [] { return WelfareData().CheckTargetGiftRedPoint(); },
      IWelfareUI_Event::TargetGiftDataChange, IWelfareUI_Event::OnCloseTargetGiftUI);
}
