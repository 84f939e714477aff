#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/attribute.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/effect.h"
#include "config/rows/function.h"
#include "engine/text/colored.h"
#include "features/challenges/element_tower/towers.h"
#include "features/shop/passes/pass_page.h"
#include "features/shop/passes/pass_privileges.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IElementTowerUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/text/tips.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr auto kPass = ActivityType::ACTIVITY_TYPE_ELEMENT_TOWER_ZHAN_LING;

// While the tower is open, or has just been.
void Open(ActivityType activity, const char* window, bool isFull, const std::vector<int32_t>& told) {
  if (!ActivityDataMgr::Instance().IsActivtyOpenAndDelay(activity)) return ShowTip(texts::kNotOpenYet);
  OpenWindow(window, told, isFull);
}
}  // namespace

struct TowerPassPage : PassPage {
  TowerPassPage()
      : PassPage({.Activity = kPass,
                  .TimeText = 21210017,
                  .OwnedText = 21001265,
                  .SellsHere = false,
                  .UnlockText = 21108035,
                  .Leads = PassListLeads::MovesOn,
                  .LastRows = 5,
                  .Rows = ResDef::AnimationHelperType::TeamZhanLingMainUI,
                  .Reached = {"8D4723"_rgb, "8D4723"_rgb},
                  .Ahead = {"015473"_rgb, "015473"_rgb}}) {}
};
struct ElementTowerZhanLingMainUI
    : Bound<ElementTowerZhanLingMainUI, ElementTowerZhanLingMainUIView, ChildPageBase> {
  void BindMemberProperty() override {
    constexpr int32_t kBuyStar = 21210015, kBuySuper = 21210016;
    CreateWidget<PassPrivileges>(m_itemPrivileges)->ShowPass(kPass, kBuyStar, kBuySuper);
    CreateWidget<TowerPassPage>(m_itemPage);
  }
  void OnClickRuleBtn() {
    constexpr int32_t kRules = 21190027;
    ShowRules(kRules);
  }
};

class ElementTowerUIController : public IUiController {
 public:
  void RegUIMessage() override {
    using E = IElementTowerUI_Event;
    using Self = ElementTowerUIController;
    GameEvent::AddListener<&Self::ShowTower>(E::ShowElementTowerUI, this);
    GameEvent::AddListener<&Self::ShowRewards>(E::ShowElementTowerAchieveUI, this);
    GameEvent::AddListener<&Self::ShowLineUp>(E::ShowElementTowerEmbattleUI, this);
    GameEvent::AddListener<&Self::ShowFloor>(E::ShowElementTowerRewardDisplayUI, this);
  }

 private:
  void ShowTower(ActivityType activity) { Open(activity, "ElementTowerUI", true, {ToInt(activity)}); }
  void ShowRewards(ActivityType activity, int32_t challenge) {
    Open(activity, "ElementTowerAchieveUI", false, {challenge});
  }
  void ShowLineUp(ActivityType activity, Ptr<const ResDef::ChallengeConfig> tower,
                  Ptr<const ResDef::ChapterConfig> floor) {
    if (tower && floor) Open(activity, "ElementTowerEmbattleUI", true, {floor->ChapterID});
  }
  void ShowFloor(int32_t floor, int32_t chapter, int32_t challenge) {
    OpenWindow("ElementTowerRewardDisplayUI", {floor, chapter, challenge});
  }
};

void InGame_element_tower() {
  AddTowerWindows();
  AddFloorWindows();
  AddTowerRewardWindows();
  AddLineUpWindow();
  AddController<ElementTowerUIController>();
  AddPassTab(PassWindow::Team, {.Page = ToInt(TeamElementZhanLingType::ElementPage),
                                .Function = FuncType::FUNC_TYPE_ELEMENTTOWER_ZHANLING,
                                .Activity = kPass,
                                .Bind = &BindPage<ElementTowerZhanLingMainUI>,
                                .IsRed = [] { return PassRed(kPass); },
                                .HasLockIcon = true});
  AddRedPoint(
      FuncType::FUNC_TYPE_ELEMENTTOWER_ZHANLING, [] { return PassRed(kPass); },
      IWelfareUI_Event::UpdateTiLiZhanLingData);
}
