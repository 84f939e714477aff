#include "client/unlock/unlock_steps.h"
#include "core/service/upcalls.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/box_net_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/ISaveDiscountsUI.h"
#include "game/event/ITargetGiftUI.h"
#include "game/event/ITourUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/current_player.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"
#include "game/tour/tour_data_mgr.h"
#include "game/welfare/first_charge.h"
#include "game/welfare/save_discounts.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/floating_cups.h"
#include "proto/recharge.h"
#include "ui/confirm/draw_plant_box_helper.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
class ShowLvUpProgress : public UnlockProgress {
  void Init() override {
    GameEvent::AddListener<&ShowLvUpProgress::OnLevel>(IActorLogicEvent_Event::OnMainPlayerLevelChange, this);
    GameEvent::AddListener<&ShowLvUpProgress::OnClose>(ICommUI_Event::OnLevelUpUIClose, this);
  }
  void OnRoleLogout() override { m_waitingClose = false; }
  void OnLevel() { RequestReCheck(); }
  void StartProgress() override {
    bool& isRewarded = BoxNetMgr::Instance().isNeedShowLevelUpUI;
    if (!CurPlayer() || !isRewarded || CurPlayer()->Level() <= CurPlayer()->OldLevel) return EndProgress();
    isRewarded = false;
    m_waitingClose = true;
    GameEvent::Get<ICommUI>().ShowLevelUpUI();
  }
  void OnClose() {
    if (std::exchange(m_waitingClose, false)) EndProgress();
  }
  bool m_waitingClose = false;
};

class ShowFirstChargeProgress : public UnlockProgress {
  void Init() override {
    GameEvent::AddListener<&ShowFirstChargeProgress::OnClose>(IWelfareUI_Event::OnFirstChargeUIClose, this);
  }
  void OnRoleLogout() override { m_waitingClose = false; }
  void StartProgress() override {
    FirstChargeDataMgr& offer = FirstChargeOffer();
    bool isDue = IsOffered(FuncType::FUNC_TYPE_FIRST_KJ, ActivityType::ACTIVITY_TYPE_FIRST_KJ) &&
                 offer.IsNeedShowFirstCharge() && !offer.IsGetAllReward();
    if (!isDue) return EndProgress();
    offer.SetNeedShowFirstCharge(false);
    m_waitingClose = true;
    constexpr uint32_t kFirstTier = 1;
    GameEvent::Get<IWelfareUI>().ShowFirstChargeUI(kFirstTier);
  }
  void OnClose() {
    if (std::exchange(m_waitingClose, false)) EndProgress();
  }
  bool m_waitingClose = false;
};

// Shows nothing, but keeps its place in the order of the steps.
class ShowSecondChargeProgress : public UnlockProgress {};

class TargetGiftProgress : public UnlockProgress {
  void Init() override {
    GameEvent::AddListener<&TargetGiftProgress::OnNews>(ITargetGiftUI_Event::CheckAutoTargetGiftUIPop, this);
    GameEvent::AddListener<&TargetGiftProgress::OnNews>(IWelfareUI_Event::TargetGiftDataChange, this);
    GameEvent::AddListener<&TargetGiftProgress::OnClose>(ITargetGiftUI_Event::OnTargetGiftUIRealClose, this);
  }
  void OnNews() {
    if (WelfareData().HasToBeShowTargetGiftUI()) RequestReCheck();
  }
  void StartProgress() override {
    WelfareDataMgr& gifts = WelfareData();
    bool isDue = gifts.HasToBeShowTargetGiftUI() && !DrawPlantBoxHelper::IsDrawing;
    const WelfareDataMgr::Gift gift = isDue ? gifts.TryDequeueToBeShowTargetGiftEntry() : nullptr;
    if (!gift) return EndProgress();
    GameEvent::Get<IWelfareUI>().ShowTargetGiftUI(gift->GiftID, true);
  }
  void OnClose() { EndProgress(); }
};

class SaveDiscountsProgress : public UnlockProgress {
  void Init() override {
    GameEvent::AddListener<&SaveDiscountsProgress::OnAnnounced>(ISaveDiscountsUI_Event::OnShowSaveDiscountsUI,
                                                                this);
    GameEvent::AddListener<&SaveDiscountsProgress::OnClose>(ISaveDiscountsUI_Event::OnCloseSaveDiscountsUI, this);
  }
  bool HasNews() const {
    SaveDiscountsDataMgr& discounts = SaveDiscountsDataMgr::Instance();
    return m_activityID != 0 && discounts.GetThreeKJGuideConfig(m_activityID) &&
           discounts.HasToBeShowSaveDiscountsUI();
  }
  void OnAnnounced(uint32_t activityID) {
    m_activityID = activityID;
    if (HasNews()) RequestReCheck();
  }
  void StartProgress() override {
    bool isShown = HasNews() &&
                   IsOffered(FuncType::FUNC_TYPE_THREE_KJ_GUIDE, ActivityType::ACTIVITY_TYPE_THREE_KJ_GUIDE) &&
                   Upcall<IUiUpcalls>().ShowWindow("SaveDiscountsUI", false, {static_cast<int32_t>(m_activityID)});
    if (!isShown) return EndProgress();
    SaveDiscountsDataMgr::Instance().ShowSaveDiscountsUI();
  }
  void OnClose() { EndProgress(); }
  uint32_t m_activityID = 0;
};

// The gifts of a festival's days, once a day for each login: when one is due and nothing covers the main screen.
class ShowFestivalSignProgress : public UnlockProgress {
  void Init() override {
    GameEvent::AddListener<&ShowFestivalSignProgress::OnNews>(IWelfareUI_Event::UpdataFestivalSignData, this);
    GameEvent::AddListener<&ShowFestivalSignProgress::OnWindowsChange>(ICommUI_Event::OnActivityMainUI, this);
  }
  void OnRoleLogout() override {
    m_shownDay = 0;
    m_isOpen = false;
  }
  void OnNews() {
    if (IsDue()) RequestReCheck();
  }
  void OnWindowsChange(bool) {
    const bool isClosed = m_isOpen && Upcall<IUiUpcalls>().IsMainScreenOnTop();
    if (isClosed) m_isOpen = false;
    isClosed ? EndProgress() : OnNews();
  }
  bool IsDue() const {
    return WelfareData().FestivalDay() != m_shownDay && WelfareData().IsNeedFestivalSignRed() &&
           FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_HOLIDAY_ACT) &&
           Upcall<IUiUpcalls>().IsMainScreenOnTop();
  }
  void StartProgress() override {
    if (!IsDue()) return EndProgress();
    m_shownDay = WelfareData().FestivalDay();
    m_isOpen = true;
    constexpr auto kDaysOfFestival = static_cast<WelfareType>(3);
    GameEvent::Get<IWelfareUI>().ShowWelfareUI(kDaysOfFestival);
  }
  uint32_t m_shownDay = 0;  // of the festival. The device's clock may be behind when the next one begins
  bool m_isOpen = false;
};

// Shows that the idle tour has its full reward, once for each login, when nothing covers the main screen.
class ShowGuaJiTipProgress : public UnlockProgress {
  void Init() override {
    m_limitTime = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::TourMaxTime);
    GameEvent::AddListener<&ShowGuaJiTipProgress::OnTour>(ITourUI_Event::OnRefreshTourInfo, this);
    GameEvent::AddListener<&ShowGuaJiTipProgress::OnWindowsChange>(ICommUI_Event::OnActivityMainUI, this);
    GameEvent::AddListener<&ShowGuaJiTipProgress::OnClose>(ITourUI_Event::OnMainTourUIClose, this);
  }
  void OnRoleLogout() override { m_showed = false; }
  void OnTour() { RequestReCheck(); }
  void OnWindowsChange(bool) {
    if (IsDue()) RequestReCheck();
  }
  bool IsDue() const {
    uint32_t start = TourData().GetTourStartTimestamp();
    auto elapsed = static_cast<float>(TimeUtil::GetServerSeconds() - static_cast<int32_t>(start));
    return !m_showed && start != 0 && elapsed > m_limitTime && Upcall<IUiUpcalls>().IsMainScreenOnTop();
  }
  void StartProgress() override {
    constexpr int32_t kByItself = 1;
    if (!IsDue() || !Upcall<IUiUpcalls>().ShowWindow("MainTourUI", false, {kByItself})) return EndProgress();
    m_showed = true;
  }
  void OnClose() { EndProgress(); }
  bool m_showed = false;
  float m_limitTime = 0;
};
}  // namespace

void AddOfferSteps(std::vector<std::unique_ptr<UnlockProgress>>& steps) {
  steps.push_back(std::make_unique<ShowLvUpProgress>());
  steps.push_back(std::make_unique<ShowFirstChargeProgress>());
  steps.push_back(std::make_unique<ShowSecondChargeProgress>());
  steps.push_back(std::make_unique<TargetGiftProgress>());
  steps.push_back(std::make_unique<SaveDiscountsProgress>());
  steps.push_back(std::make_unique<ShowFestivalSignProgress>());
  steps.push_back(std::make_unique<ShowGuaJiTipProgress>());
}
