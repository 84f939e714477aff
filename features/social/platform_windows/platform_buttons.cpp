/*
 * Puts the platform's offers on the main screen as buttons, many of them with a red dot. A button
 * takes its state from a data manager or from the host app, and the events named at its
 * registration make it look at that state again. Simple buttons are a pair of lambdas, while those
 * that talk to a host or draw themselves from server data are structs over MainLevelPageBtnBase.
 * InGame_platform_windows() is the entry: it adds the managers, then the windows, then the buttons
 * that open those windows by name.
 */
#include "base/words.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/service/vq_platform.h"
#include "core/settings/settings.h"
#include "engine/platform/platform.h"
#include "features/social/platform_windows/platform_data.h"
#include "features/social/platform_windows/platform_windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/data_center_sys.h"
#include "game/data/red_node_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IMiniGameUI.h"
#include "game/event/IPersonalServiceUI.h"
#include "game/event/IStoreCommentUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/red_point/red_points.h"
#include "game/share/bind_phone_data_mgr.h"
#include "game/share/dou_yin_data_mgr.h"
#include "game/share/subscribe_data_mgr.h"
#include "game/welfare/activity_notices.h"
#include "proto/spring_nien.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

using enum ResDef::FuncType;
using enum ResDef::ActivityType;

namespace {
bool IsOpen(ResDef::ActivityType activity) { return ActivityDataMgr::Instance().IsActivtyOpen(activity); }
bool IsOpenOrSeen(ResDef::ActivityType activity) {
  return ActivityDataMgr::Instance().IsActivtyOpenAndDelay(activity);
}
// The closure keeps the pointer and not a copy of the text, so the name must live as long as the
// button. String literals do.
std::function<void()> Opens(const char* window) {
  return [window] { OpenWindow(window); };
}

// --- reviews

// Whether the platform has a store in which players can review the game.
bool CanReview() {
  // In this area the server switches reviews on through an activity of its own for each of the two
  // stores, so one can be open while the other is closed.
  if (BaseConfigInfo::LocalAreaType == LocalAreaType::TW) {
    return IsOpen(VqPlatform::IsIosPlatform() ? ACTIVITY_TYPE_STORE_COMMENT_IOS
                                              : ACTIVITY_TYPE_STORE_COMMENT_ANDROID);
  }
  // Elsewhere no activity is asked: iOS qualifies in any area, Android just where
  // IsOtherAreaType() holds.
  return VqPlatform::IsIosPlatform() || BaseConfigInfo::IsOtherAreaType();
}

// --- surveys

// Inside a host app another program of the host asks the questions. It doesn't tell when the player has finished.
struct MainLvPageQuestionaireBtn : MainLevelPageBtnBase {
  void Init(FuncType funcType) override {
    ClickSoundName = 4;
    MainLevelPageBtnBase::Init(funcType);
    // QuestionnaireDataMgr raises this event when the config or the player's state arrives, and
    // OnClick() raises it too, so the button needs no polling.
    AddUIEvent<&MainLvPageQuestionaireBtn::CheckFuncOpen>(IWelfareUI_Event::UpdateQuestuionData);
  }
  bool IsShown() override {
    const QuestionnaireDataMgr& survey = QuestionnaireDataMgr::Instance();
    // All three must hold: the survey isn't finished, a config has come, and the activity is open.
    // A null Cfg hides the button even during the activity.
    return !survey.IsDone && survey.Cfg && IsOpen(ACTIVITY_TYPE_QUESTIONNAIRE);
  }
  void OnClick() override {
    if (MiniGameLib::IsMiniGame()) return Navigate();
    QuestionnaireDataMgr& survey = QuestionnaireDataMgr::Instance();
    if (!survey.Cfg) return;
    GameEvent::Get<IWelfareUI>().ShowQuestionUI();
    // The red dot reads IsShow when the event below is raised, so the flag has to change first;
    // the other way round the dot would stay until the next event.
    survey.IsShow = false;
    GameEvent::Get<IWelfareUI>().UpdateQuestuionData();
  }

 private:
  void Navigate() {
    // Seconds until the survey is reported as finished. No answer comes from the other program, so
    // the time stands in for it, whether or not the player wrote anything.
    constexpr float kTimeToAnswer = 10;
    const Ref<PlayerData>& player = CurPlayer();
    if (!player) return;
    // A setting that doesn't exist gives an empty string, so the host is still called, with an
    // empty id.
    auto setting = [](const char* name) { return Settings::Has(name) ? Settings::Get(name) : ""; };
    const std::string& own = BaseConfigInfo::CustomerAppId;
    // The app id of this package wins over the setting "survey_app". The map passes on who is
    // playing, with all numbers turned into text.
    MiniGameLib::Host().NavigateToMiniProgram(
        own.empty() ? setting("survey_app") : own, "pages/wjxqList/wjxqList?activityId=" + setting("survey_id"),
        {{"Uin", std::to_string(DataCenterSys::Instance().AuthMgr().Uin())},
         {"ChannelType", std::to_string(DataCenterSys::Instance().AuthMgr().m_currObj->channeltype)},
         {"WorldId", std::to_string(player->WorldID)},
         {"RoleName", words::AsWritten(player->roleName)},
         {"RoleId", std::to_string(player->roleid)},
         {"Level", std::to_string(player->Level())},
         {"TotalRmb", std::to_string(player->TotalRmb)},
         {"FightVal", std::to_string(player->FightVal)}});
    // A second click restarts the wait instead of adding a timer: clicks at 0 and 4 seconds lead
    // to one request, at 14 seconds.
    EndTimer(m_autoDelayTimer);
    m_autoDelayTimer =
        After("QuestionFinishReq", kTimeToAnswer, [] { QuestionnaireDataMgr::Instance().QuestionFinishReq(); });
  }
  Handle<GameTimer> m_autoDelayTimer;
};

// --- features of a host app, which answers later whether it has them

struct MainLvPageDySidebarBtn : MainLevelPageBtnBase {
  void Init(FuncType funcType) override {
    MainLevelPageBtnBase::Init(funcType);
    AddUIEvent<&MainLvPageDySidebarBtn::AskHost>(IMiniGameUI_Event::UpdateDySideBarCfg);
    AddUIEvent<&MainLvPageDySidebarBtn::AskHost>(IMiniGameUI_Event::UpdateDySideBarData);
    AddUIEvent<&MainLvPageDySidebarBtn::AskHost>(ICommUI_Event::OnActivityOpenChg);
    // The first question goes out here, since none of the events above need come. Until the answer
    // m_hasSidebar is false and the button stays hidden.
    AskHost();
  }
  bool IsShown() override { return m_hasSidebar && IsOpenOrSeen(ACTIVITY_TYPE_DY_SIDEBAR); }
  void OnClick() override { Opens("DySideBarUI")(); }

 private:
  void AskHost() {
    constexpr int32_t kSideBar = 0;
    // Outside this host there is nobody to ask. The answer counts as yes, which leaves the
    // decision to the activity alone.
    if (!MiniGameLib::IsDyGame()) return OnAnswer(true);
    MiniGameLib::Host().CheckScene(kSideBar,
                                   IMiniGameLib::Then<bool>::Of<&MainLvPageDySidebarBtn::OnAnswer>(this));
  }
  void OnAnswer(bool hasSidebar) {
    // Stored before the check, because CheckFuncOpen() is to decide by the new answer through
    // IsShown().
    m_hasSidebar = hasSidebar;
    CheckFuncOpen();
  }
  bool m_hasSidebar = false;
};

// A subscription may end outside the game, so the host is asked whenever the button is, and its answer decides.
struct MainLvPageDyFeedSubscribeBtn : MainLevelPageBtnBase {
  void RegisterEvent() override {
    MainLevelPageBtnBase::RegisterEvent();
    AddUIEvent<&MainLvPageDyFeedSubscribeBtn::OnAnswer>(IMiniGameUI_Event::ChangeDyFeedSubscribeState);
  }
  bool IsShown() override {
    if (!IsOffered()) return false;
    // Sends the question to the host only if the button is on offer at all. The condition is read
    // again afterwards, so that a state changed during the call already counts.
    DYSubscribeDataMgr::Instance().CheckFeedSubscribeStatus();
    return IsOffered();
  }
  void OnClick() override { Opens("DyFeedSubscribeUI")(); }

 private:
  // The condition without the question to the host, so it can be read any number of times with no
  // side effect.
  static bool IsOffered() {
    return DYSubscribeDataMgr::Instance().GetCanShowFeedSubscribe() &&
           IsOpenOrSeen(ACTIVITY_TYPE_DOUYIN_FEED_SUBSCRIBE);
  }
  // Sets the object directly. Going through IsShown() would ask the host again, and every answer
  // would cause the next question.
  void OnAnswer() { m_go->SetActive(IsOffered()); }
};
// Red while the player has subscribed but hasn't taken the reward; before he subscribes there is
// no dot.
bool IsFeedRed() {
  const DYSubscribeDataMgr& feed = DYSubscribeDataMgr::Instance();
  return feed.IsFeedSubscribe && !feed.IsGetDyFeedSubscribeAward;
}
// --- a prize for trying another game of the maker; the server names it and draws who wins

struct MainLvPageDaoKeBtn : MainLevelPageBtnBase {
  void Init(FuncType funcType) override {
    MainLevelPageBtnBase::Init(funcType);
    AddUIEvent<&MainLvPageDaoKeBtn::OnPrize>(IWelfareUI_Event::UpdateDaoKeData);
  }
  bool IsShown() override {
    return IsOpen(ACTIVITY_TYPE_DAOKE_SEND_PRIZE) && Prize() && !MiniGameLib::IsMiniGame();
  }
  // Before the server's config is there, the base draws the usual icon; OnPrize() calls this again
  // once it has come. InitName() works the same way.
  void InitIcon(bool isNativeSize) override {
    Prize() ? SetIcon(Prize()->EntryIcon) : MainLevelPageBtnBase::InitIcon(isNativeSize);
  }
  void InitName() override { Prize() ? SetName(Prize()->EntryName) : MainLevelPageBtnBase::InitName(); }
  void OnClick() override {
    if (!Prize()) return;
    // Android shows the page in the game's own window, other platforms hand a different address to
    // the system. The cast to void gives both branches the same type.
    VqPlatform::IsAndroidPlatform() ? ShowDaoKeApp(Prize()->PageUrl)
                                    : void(Platform::Get().OpenAddress(Prize()->OldSdkPageUrl));
  }

 private:
  // May be null until the server has sent the config, so callers test it before they read a field.
  static Ref<net::CSNotifyDaoKePrizeConfig> Prize() { return DaoKeMgr::Instance().GetDaoKeCfg(); }
  void OnPrize() {
    // Icon and name are replaced before the check that can show the button, so it doesn't appear
    // with the base's look first.
    InitIcon(false);
    InitName();
    CheckFuncOpen();
  }
};
}  // namespace

// The number after the place orders the buttons within it, and steps of ten leave room to put one
// between two others.
void AddPlatformButtons() {
  AddMainButton<MainLvPageDaoKeBtn>(FUNC_TYPE_DAOKE, {MainButtonPlace::TopRight, 10});

  AddMainButton<MainLvPageQuestionaireBtn>(FUNC_TYPE_QUESTIONNAIRE, {MainButtonPlace::MiddleRight, 30});
  AddRedPoint(
      FUNC_TYPE_QUESTIONNAIRE, [] { return QuestionnaireDataMgr::Instance().IsShow; },
      IWelfareUI_Event::UpdateQuestuionData);

  // IsCommented() is also true until the server's data arrives, so this button stays away at login
  // and comes with UpdateStoreCommentData.
  AddMainButton(FUNC_TYPE_STORE_COMMENT_GUIDE, {MainButtonPlace::MiddleRight, 130},
                {.Click = Opens("StoreCommentUI"),
                 .IsShown = [] { return CanReview() && !StoreCommentDataMgr::Instance().IsCommented(); }},
                IStoreCommentUI_Event::UpdateStoreCommentData, IStoreCommentUI_Event::UpdateStoreCommentBtn);
  // Opening the window calls RememberLook(), which stores the time and raises this event; that
  // puts the dot out for the rest of the day.
  AddRedPoint(FUNC_TYPE_STORE_COMMENT_GUIDE, &StoreCommentDataMgr::IsDayOver,
              IStoreCommentUI_Event::UpdateStoreCommentBtn);

  AddMainButton(
      FUNC_TYPE_DOUYIN_CUSTOMERSERVICE, {MainButtonPlace::MiddleRight, 40},
      {.Click = [] { MiniGameLib::Host().OpenCustomerService(); },
       .IsShown = [] { return MiniGameLib::IsDyGame() && IsOpenOrSeen(ACTIVITY_TYPE_DOUYIN_CUSTOMERSERVICE); }});

  AddMainButton<MainLvPageDySidebarBtn>(FUNC_TYPE_DOUYIN_SIDEBAR, {MainButtonPlace::MiddleRight, 50});
  AddRedPoint(FUNC_TYPE_DOUYIN_SIDEBAR, &DouYinDataMgr::GetDySidebarRed, IMiniGameUI_Event::UpdateDySideBarData);

  // Two functions share one window, condition and event. They differ in their place alone: order
  // 10 for the first, 60 for the second.
  for (auto [shortcut, order] :
       {std::pair{FUNC_TYPE_DESKTOP_HUAWEI, 10}, std::pair{FUNC_TYPE_DOUYIN_ADD_DESKTOP, 60}}) {
    AddMainButton(shortcut, {MainButtonPlace::MiddleRight, order},
                  {.Click = Opens("DyCreateShortcutUI"),
                   .IsShown = [] { return IsOpenOrSeen(ACTIVITY_TYPE_CREATE_SHORTCUT); }},
                  IMiniGameUI_Event::UpdateCreateShortcutData);
    AddRedPoint(shortcut, &DouYinDataMgr::GetDyCreateShortcutRed, IMiniGameUI_Event::UpdateCreateShortcutData);
  }

  // The dot belongs to the server: a click asks to clear the node, and the dot is judged anew at
  // UpdateRedData. The button itself waits for the service config and is checked again when the
  // sum paid changes.
  constexpr auto kServiceDot = net::RedNodeType::RedNodeTypeClickVipService;
  AddMainButton(
      FUNC_TYPE_VIP_SERVICE, {MainButtonPlace::MiddleRight, 20},
      {.Click =
           [] {
             Opens("CustomerServiceUI")();
             RedNodeNetMgr::Instance().ClearRedNodeReq(kServiceDot);
           },
       .IsShown =
           [] { return IsOpen(ACTIVITY_TYPE_VIP_SERVICE) && ServiceDataMgr::Instance().IsGetServiceCfgRes(); }},
      IActorLogicEvent_Event::OnTotalRmbChange, IPersonalServiceUI_Event::UpdateServiceCfg);
  AddRedPoint(
      FUNC_TYPE_VIP_SERVICE, [] { return RedNodeDataMgr::Instance().HaveRedNode(kServiceDot); },
      ICommUI_Event::UpdateRedData);

  AddMainButton<MainLvPageDyFeedSubscribeBtn>(FUNC_TYPE_DOUYIN_FEED_SUBSCRIBE, {MainButtonPlace::MiddleRight, 70});
  AddRedPoint(FUNC_TYPE_DOUYIN_FEED_SUBSCRIBE, &IsFeedRed, IMiniGameUI_Event::ChangeDyFeedSubscribeState);
}

void InGame_platform_windows() {
  // The managers register their handlers for server messages in Init(), and windows and buttons
  // read them through Instance(). A new manager for this feature has to be listed here.
  AddModule<StoreCommentDataMgr, PingLunActNetMgr, BindAccountActNetMgr, ServiceDataMgr, QuestionnaireDataMgr>();
  AddRewardWindows();
  AddServiceWindows();
  AddPlatformButtons();
}
