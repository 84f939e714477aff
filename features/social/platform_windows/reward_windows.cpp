// Windows that reward one deed, such as a review: their button leads to the deed first, then it gives the reward.
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/vq_platform.h"
#include "features/social/platform_windows/platform_data.h"
#include "features/social/platform_windows/platform_windows.h"
#include "features/social/platform_windows/platform_windows_ui.h"
#include "game/event/IBindAccountActUI.h"
#include "game/event/IMiniGameUI.h"
#include "game/event/IPingLunActUI.h"
#include "game/event/IStoreCommentUI.h"
#include "game/event/game_event.h"
#include "game/share/dou_yin_data_mgr.h"
#include "game/share/subscribe_data_mgr.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "proto/shortcut.h"
#include "ui/item/reward_list.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
// Where the player stands with a deed. Each value has its own button in ShowState().
enum class Deed { ToDo, ToReward, Done };

// The base of these windows. Self has Refresh(), Go() and Get().
template <class Self>
struct DeedUI : Bound<Self, DySideBarUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  // The first drawing. Later ones come from the events a window registers, so Refresh() must cope
  // with data that hasn't arrived yet.
  void OnCreate() override { AsSelf().Refresh(); }

  void OnClickGoBtn() { AsSelf().Go(); }
  void OnClickGetBtn() { AsSelf().Get(); }

 protected:
  void ShowState(Deed deed) {
    // One of the three buttons is visible at a time. The "this->" is needed because the members
    // come from a base that depends on the template parameter.
    this->m_btnGo->SetActive(deed == Deed::ToDo);
    this->m_btnGet->SetActive(deed == Deed::ToReward);
    this->m_btnNCanGet->SetActive(deed == Deed::Done);
  }
  void ShowRewardsOf(const Rewards& rewards) {
    // No list and an empty list look the same: the scroll area is hidden, and the null reference
    // is never read.
    bool isAny = rewards && rewards->AwardItemCnt > 0;
    this->m_scrollRewards->SetActive(isAny);
    if (isAny) ShowRewards(*this, m_items, *rewards, this->m_tfContent, this->m_itemReward);
  }

 private:
  // Holds because every window derives from DeedUI of itself. Naming another class there would
  // compile and make this cast wrong.
  Self& AsSelf() { return static_cast<Self&>(*this); }
  std::vector<Handle<RewardItem>> m_items;
};
}  // namespace

struct DySideBarUI : DeedUI<DySideBarUI> {
  void RegisterEvent() override {
    AddUIEvent<&DySideBarUI::Refresh>(IMiniGameUI_Event::UpdateDySideBarCfg);
    AddUIEvent<&DySideBarUI::Refresh>(IMiniGameUI_Event::UpdateDySideBarData);
  }
  void Refresh() {
    const DouYinDataMgr& data = DouYinData();
    // The first reward differs from the daily ones, so the list changes once the first has been
    // taken.
    ShowRewardsOf(data.IsGetAward ? data.SidebarDailyBootyAwardList : data.SidebarBootyAwardList);
    // The order of the tests matters: a player who didn't come over the sidebar today is sent
    // there first, whatever he has already received.
    ShowState(!data.IsEnterFromSidebar ? Deed::ToDo : data.IsTodayGetAward ? Deed::Done : Deed::ToReward);
  }
  // The host tells when the player comes back over its sidebar.
  void Go() {
    constexpr int32_t kSideBar = 0;
    // Other hosts have no sidebar to visit, so the server is told at once that the player came
    // from it.
    if (!MiniGameLib::IsDyGame()) return DouYinNetMgr::Instance().SendSidebarSetEnterREQ(true);
    MiniGameLib::Host().NavigateToScene(kSideBar, {});
  }
  void Get() { DouYinNetMgr::Instance().SendGetDySideBarAward(); }
};

struct DyCreateShortcutUI : DeedUI<DyCreateShortcutUI> {
  void RegisterEvent() override {
    AddUIEvent<&DyCreateShortcutUI::Refresh>(IMiniGameUI_Event::UpdateCreateShortcutData);
  }
  void Refresh() {
    using enum net::DouyinShortCutAwardState;
    const DouYinDataMgr& data = DouYinData();
    auto state = data.SubscribeAwardState;
    // Relies on the order of the enum: from AWARDED upwards the first reward is taken and the
    // daily list applies. State 3, for example, is daily but not done, so it shows the daily list
    // with the button to claim.
    bool isDaily = state >= DOUYIN_SHORTCUT_AWARD_STATE_AWARDED;
    ShowRewardsOf(isDaily ? data.SubscribeDailyBootyAwardList : data.SubscribeBootyAwardList);
    bool isDone =
        state == DOUYIN_SHORTCUT_AWARD_STATE_AWARDED || state == DOUYIN_SHORTCUT_AWARD_STATE_DAILY_AWARDED;
    ShowState(isDone ? Deed::Done : state == DOUYIN_SHORTCUT_AWARD_STATE_NONE ? Deed::ToDo : Deed::ToReward);
  }
  void Go() {
    if (!MiniGameLib::IsDyGame() && !MiniGameLib::IsHWGame()) return Tell(true);
    // Tell() is static and needs no window, so the host's answer still counts if the player has
    // closed this one.
    MiniGameLib::Host().CreateShortcut(IMiniGameLib::Then<bool>::Plain<&Tell>());
  }
  void Get() { DouYinNetMgr::Instance().SendGetCreateShortcutReward(); }

 private:
  static void Tell(bool isMade) {
    // A shortcut that wasn't made is not reported, so the state stays as it was and the player can
    // try again.
    if (isMade) DouYinNetMgr::Instance().SendCreateShortcutComplete();
  }
};

struct DyFeedSubscribeUI : DeedUI<DyFeedSubscribeUI> {
  void RegisterEvent() override {
    AddUIEvent<&DyFeedSubscribeUI::Refresh>(IMiniGameUI_Event::ChangeDyFeedSubscribeState);
  }
  void Refresh() {
    const DYSubscribeDataMgr& feed = DYSubscribeDataMgr::Instance();
    ShowRewardsOf(feed.DyFeedSubscribeAwardList);
    // Checks first whether the offer still stands; after that, a subscription decides between
    // claiming and subscribing.
    ShowState(!feed.GetCanShowFeedSubscribe() ? Deed::Done : feed.IsFeedSubscribe ? Deed::ToReward : Deed::ToDo);
  }
  void Go() {
    MiniGameLib::Host().RequestFeedSubscribe(IMiniGameLib::Then<bool>::Plain<&OnSubscribe>(),
                                             IMiniGameLib::Then<int32_t, const std::string&>::Plain<&OnFail>());
  }
  void Get() {
    MiniSubscribeNetMgr::Instance().SendDouyinSubscribeAwardReq(0);
    // Closes without waiting for the reply, so one opening of the window gives one claim.
    Close();
  }

 private:
  static void OnSubscribe(bool isOn) {
    if (!isOn) return;
    // The server hears of the subscription first, then the host is asked for the state that the
    // button and this window show.
    MiniSubscribeNetMgr::Instance().SendDouyinSubscribeSucReq(0);
    DYSubscribeDataMgr::Instance().CheckFeedSubscribeStatus();
  }
  static void OnFail(int32_t code, const std::string& text) {
    constexpr int32_t kFailed = 21170016;
    VqLogger::Warning("订阅失败, errNo: {0}.  errMsg: {1}", code, text);
    ShowTip(kFailed, text);
  }
};

struct StoreCommentUI : DeedUI<StoreCommentUI> {
  void Refresh() {
    constexpr int32_t kPlease = 21001401;
    StoreCommentDataMgr& reviews = StoreCommentDataMgr::Instance();
    std::string words = reviews.Description();
    // The server's words take precedence; the game's own text fills in when they are missing or
    // empty.
    m_textTips->SetText(words.empty() ? G::R(kPlease) : words);
    ShowState(Deed::ToDo);
    // Merely opening the window counts as today's look, which puts out the red dot on the button.
    reviews.RememberLook();
  }
  void Go() {
    if (VqPlatform::IsIosPlatform()) {
      VqQexLib::RequestStoreComment("", "");
    } else if (VqPlatform::IsAndroidPlatform() && BaseConfigInfo::IsOtherAreaType()) {
      VqQexLib::RequestStoreReivew();
    }
    // No result of the store is used here, so the visit itself is counted, after the delay in
    // CountReview().
    StoreCommentDataMgr::Instance().CountReview();
  }
  // Empty but required: the base calls Get(), though this window doesn't get as far as ToReward.
  void Get() {}
};

struct PingLunActUI : DeedUI<PingLunActUI> {
  void RegisterEvent() override { AddUIEvent<&PingLunActUI::Refresh>(IPingLunActUI_Event::RefreshPingLunActUI); }
  void Refresh() {
    const PingLunActNetMgr& act = PingLunActNetMgr::Instance();
    // Other stores forbid to pay for reviews.
    ShowRewardsOf(VqPlatform::IsAndroidPlatform() ? act.PingLunActAwardList : nullptr);
    ShowState(Deed::ToDo);
    // The server's award time ends the activity for this player, so the window closes itself, also
    // when it was just opened.
    if (act.GetAwardTime > 0) Close();
  }
  void Go() {
    VqQexLib::RequestStoreReivew();
    bool isQuick = BaseConfigInfo::LocalAreaType == LocalAreaType::TW;
    // The claim is sent after 1 second in this area and 5 elsewhere. The manager does the waiting,
    // so closing the window doesn't cancel it.
    PingLunActNetMgr::Instance().GetAwardAfter(isQuick ? 1 : 5);
  }
  void Get() {}
};

struct BindAccountActUI : DeedUI<BindAccountActUI> {
  void RegisterEvent() override {
    AddUIEvent<&BindAccountActUI::Refresh>(IBindAccountActUI_Event::RefreshBindAccountActUI);
  }
  void Refresh() {
    const BindAccountActNetMgr& act = BindAccountActNetMgr::Instance();
    ShowRewardsOf(act.BindActAwardList);
    // Get appears when the SDK has reported the binding through OnBindAccountSuccess(), not when
    // the button to bind is tapped.
    ShowState(act.BindSuccess ? Deed::ToReward : Deed::ToDo);
    if (act.IsGetAwasrd()) Close();
  }
  void Go() { VqQexLib::DealMessage(13, R"({"IsBind":1})"); }
  void Get() {
    BindAccountActNetMgr::Instance().ReqGetBindActAward();
    // The reward is shown by the manager's OnAward(), so this window needn't stay open for the
    // reply.
    Close();
  }
};

// Lets other code open two of the windows by an event, without knowing their classes. The
// listeners exist once RegUIMessage() has run.
struct SpringGameActUIController : IUiController {
  using Self = SpringGameActUIController;
  void RegUIMessage() override {
    GameEvent::AddListener<&Self::ShowReview>(IPingLunActUI_Event::ShowPingLunActUI, this);
    GameEvent::AddListener<&Self::ShowBinding>(IBindAccountActUI_Event::ShowBindAccountActUI, this);
  }
  void ShowReview() { UISys::Mgr().ShowWindow<PingLunActUI>(); }
  void ShowBinding() { UISys::Mgr().ShowWindow<BindAccountActUI>(); }
};

void AddRewardWindows() {
  // Buttons open windows by these class names as text, so a renamed class needs the same change
  // there. A window left out of the list can't be found by its name.
  RegisterWindows<DySideBarUI, DyCreateShortcutUI, DyFeedSubscribeUI, StoreCommentUI, PingLunActUI,
                  BindAccountActUI>();
  AddController<SpringGameActUIController>();
}
