// How players reach the windows of duels, and their pass.
#include "proto/duel.h"
#include "config/rows/activity.h"
#include "config/rows/challenge.h"
#include "config/rows/function.h"
#include "features/challenges/duel/damage.h"
#include "features/challenges/duel/duel_windows.h"
#include "features/challenges/duel/result_windows.h"
#include "features/challenges/page/challenge_detail_item.h"
#include "features/shop/passes/pass_page.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/text/tips.h"
#include "proto/activity.h"
#include "proto/role.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

static constexpr auto kPass = ActivityType::ACTIVITY_TYPE_PVP_ZHANGLING;

namespace {
class PvpUIController : public IUiController {
 public:
  void RegUIMessage() override {
    using Self = PvpUIController;
    using Pvp = IPvpUI_Event;
    GameEvent::AddListener<&Self::ShowPvpMainUI>(Pvp::ShowPvpMainUI, this);
    GameEvent::AddListener<&Self::ShowPvpChallengeUI>(Pvp::ShowPvpChallengeUI, this);
    GameEvent::AddListener<&Self::ShowPvpTechDetailUI>(Pvp::ShowPvpTechDetailUI, this);
    GameEvent::AddListener<&Self::ShowPvpOtherPlayerInfoUI>(Pvp::ShowPvpOtherPlayerInfoUI, this);
  }

 private:
  void ShowPvpMainUI() {
    if (!ActivityDataMgr::Instance().IsActivtyOpen(ActivityType::ACTIVITY_TYPE_PVP_DUEL))
      return ShowTip(texts::kNotOpenYet);
    UISys::Mgr().ShowWindowAsync<PvpDuelMainUI>({}, false, false, true);
  }
  void ShowPvpChallengeUI() { UISys::Mgr().ShowWindowAsync<PvpDuelChallengeUI>(); }
  void ShowPvpTechDetailUI(int32_t techLevel) {
    constexpr int32_t kDuels = 9;
    UISys::Mgr().ShowWindowAsync<PvpTechDetailUI>(
        [=](Handle<PvpTechDetailUI> window) { window->Init(kDuels, techLevel); });
  }
  void ShowPvpOtherPlayerInfoUI(Ref<net::CSNotifyPvpDuelFightEntry> lineUp,
                                Ref<net::CSPvpDuelMatchEntry> opponent) {
    if (!lineUp || !opponent) return;
    UISys::Mgr().CloseWindow<PvpStrategyUI>();  // the window may show another opponent
    UISys::Mgr().ShowWindowAsync<PvpStrategyUI>(
        [&](Handle<PvpStrategyUI> window) { window->UpdateUI(*lineUp, *opponent); });
  }
};

struct PvpZhanLingPage : Bound<PvpZhanLingPage, PvpZhanLingPageView, PassPage> {
  PvpZhanLingPage() : Bound(PassStyle{.Activity = kPass, .TimeText = 21141002}) {}
  void OnClickJumpBtn() {
    constexpr float kAfter = 0.2f;
    constexpr int32_t kNotYet = 21001115;
    UIJumpMgr::Instance().JumpPageUI(UiWindowIdEnum::GameMainUI, GameMainButton::BtnGamePlay, kAfter);
    if (!FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_PVP_DUEL, true)) return ShowTip(kNotYet);
    GameEvent::Get<IPvpUI>().ShowPvpMainUI();
    OwnerWindow()->Close();
  }
};

struct DuelStrip : ChallengeDetailItem {
  void RegisterEvent() override { AddUIEvent<&DuelStrip::Refresh>(IPvpUI_Event::UpdatePvpDuelData); }
  void Refresh() override {
    constexpr int32_t kAllDay = 21150176;
    const auto entry = ActivityDataMgr::Instance().GetActivityEntry(ActivityType(m_cfg->ActivityType));
    if (entry && entry->OpenTime == entry->EndTime) return ShowText(G::R(kAllDay));
    ShowAttempts(PvpChallengeData().GetAttempts());
  }
};
}  // namespace

void InGame_duel() {
  AddDuelResultPages();
  RegisterWindows<PvpDuelMainUI, PvpRewardPreviewMainUI, PvpDuelChallengeUI, PvpWarReportUI, PvpStrategyUI,
                  PvpTechDetailUI, PvpDamageResultUI, PvpBattleResultDataUI>();
  AddController<PvpUIController>();
  AddChallengeStrip<DuelStrip>(FuncType::FUNC_TYPE_PVP_DUEL);
  AddPassTab(PassWindow::Usual, {.Page = static_cast<int32_t>(ZhanLingPageType::PVPZN),
                                 .Function = FuncType::FUNC_TYPE_PVP_ZHANLING,
                                 .Activity = kPass,
                                 .Bind = &BindPage<PvpZhanLingPage>,
                                 .IsRed = [] { return PassRed(kPass); }});
  AddRedPoint(
      FuncType::FUNC_TYPE_PVP_ZHANLING, [] { return CanReachDuelPass() && PassRed(kPass); },
      IWelfareUI_Event::UpdateTiLiZhanLingData, ICommUI_Event::OnActivityOpenChg);
}
