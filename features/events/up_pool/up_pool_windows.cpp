// The window about new plants, with a page for each activity that is on, and the button that leads there.
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "core/singleton/game_parts.h"
#include "features/events/up_pool/pages.h"
#include "features/events/up_pool/wish_reach.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IUpPoolUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/red_point/red_points.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/welfare/make_up_charge.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/activity.h"
#include "ui/currency/currency_display_block.h"
#include "ui/main_button/main_buttons.h"
#include "ui/tabs/activity_tabs.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr int32_t IdOf(UpPoolPageType page) { return static_cast<int32_t>(page); }

bool IsLoginRed() { return UpPoolData().HaveLoginWelfareRewardToGet(ActivityType::ACTIVITY_TYPE_LOGIN_BOOTY); }
template <ActivityType Activity>
bool IsLevelRed() {
  return UpPoolData().IsCurUpLevelHaveCanGet(Activity);
}
bool IsGiftRed() { return WelfareData().CheckLimitGiftRedByType(ActivityType::ACTIVITY_TYPE_ZHUANSHU_TEHUI); }
bool IsChargeRed() {
  const auto data = WelfareData().GetBuQiLianXuKJActData(ActivityType::ACTIVITY_TYPE_BUQI_LIANXU_KJ_ACT);
  return data && data->IsCurBuQiLianChongHaveCanGet();
}

constexpr auto kFirstPlant = ActivityType::ACTIVITY_TYPE_HERO_UPSTAR;
constexpr auto kSecondPlant = ActivityType::ACTIVITY_TYPE_HERO_UPSTAR_1;
const ActivityTab kTabs[] = {
    {.Page = IdOf(UpPoolPageType::LoginWelfare),
     .Function = FuncType::FUNC_TYPE_DRAW_UP_BOX_LOGIN_WELFARE,
     .Activity = ActivityType::ACTIVITY_TYPE_LOGIN_BOOTY,
     .Bind = &BindPage<UpPoolLoginWelfareUI>,
     .IsRed = &IsLoginRed},
    {.Page = IdOf(UpPoolPageType::UpLevel),
     .Function = FuncType::FUNC_TYPE_DRAW_UP_BOX_UP_LEVEL,
     .Activity = kFirstPlant,
     .Bind = &BindPage<UpPoolUpLevelUI>,
     .IsRed = &IsLevelRed<kFirstPlant>},
    {.Page = IdOf(UpPoolPageType::UpLevel2),
     .Function = FuncType::FUNC_TYPE_DRAW_UP_BOX_UP_LEVEL,
     .Activity = kSecondPlant,
     .Bind = &BindPage<UpPoolUpLevelUI>,
     .IsRed = &IsLevelRed<kSecondPlant>},
    {.Page = IdOf(UpPoolPageType::SaleGift),
     .Function = FuncType::FUNC_TYPE_DRAW_UP_BOX_SALE,
     .Activity = ActivityType::ACTIVITY_TYPE_ZHUANSHU_TEHUI,
     .Bind = &BindPage<UpPoolSaleGiftUI>,
     .IsRed = &IsGiftRed},
    {.Page = IdOf(UpPoolPageType::SevenDayCharge),
     .Function = FuncType::FUNC_TYPE_DRAW_UP_BOX_CHARGE,
     .Activity = ActivityType::ACTIVITY_TYPE_BUQI_LIANXU_KJ_ACT,
     .Bind = &BindPage<UpPoolSevenDayCharge>,
     .IsRed = &IsChargeRed},
};

// The tabs end before a plant whose levels have no look yet.
std::span<const ActivityTab> TabsWithLook() {
  std::span<const ActivityTab> tabs(kTabs);
  for (size_t i = 0; i < tabs.size(); ++i) {
    const bool isPlant = tabs[i].Activity == kFirstPlant || tabs[i].Activity == kSecondPlant;
    if (isPlant && IsOffered(tabs[i].Function, tabs[i].Activity) && !LevelLookOf(tabs[i].Activity)) {
      return tabs.first(i);
    }
  }
  return tabs;
}
}  // namespace

struct UpPoolUI : Bound<UpPoolUI, UpPoolUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override {
    RefreshOn<&UpPoolUI::RefreshRed>(
        IWelfareUI_Event::OnLoginWelfareDataUpdata, IUpPoolUI_Event::UpdatePlantUpLevelData,
        IWelfareUI_Event::UpdateSevenDayChargeData, IWelfareUI_Event::UpdateUpPoolGiftCfg,
        IWelfareUI_Event::UpdateUpPoolGiftData);
  }
  void OnCreate() override;
  void Init(UpPoolPageType page) { m_pages->ShowPage(IdOf(page)); }

 private:
  void RefreshRed() { m_pages->RefreshRed(); }

  Ref<ActivityTabs> m_pages;
};

void UpPoolUI::OnCreate() {
  SetFit(m_go, true);
  CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrencyParent)
      ->SetShowType(ResDef::CurrencyType::CURRENCY_DIAMOND);
  m_pages = MakeRef<ActivityTabs>(m_rectTabContent, m_tfPageNode, this);
  m_pages->Make(TabsWithLook(), m_itemTab, ActivityTabs::Unnamed::EndTabs);
  for (const ActivityTab& tab : kTabs) {
    if (tab.Activity != kFirstPlant && tab.Activity != kSecondPlant) continue;
    const auto look = m_pages->HasPage(tab.Page) ? LevelLookOf(tab.Activity) : nullptr;
    if (!look) continue;
    m_pages->GetTabById(tab.Page)->UpdateTabName(look->ActTabName, false);
    m_pages->SetTabIcon(tab.Page, look->FuncSelectIcon, look->FuncIcon);
  }
}

namespace {
// The button has the look and the name that the server says.
struct MainLvPageUpPoolBtn : MainLevelPageBtnBase {
  void RegisterEvent() override {
    MainLevelPageBtnBase::RegisterEvent();
    AddUIEvent<&MainLvPageUpPoolBtn::Refresh>(ICommUI_Event::OnActivityOpenCfg);
    AddUIEvent<&MainLvPageUpPoolBtn::Refresh>(ICommUI_Event::OnActivityOpenChg);
  }
  bool IsShown() override { return ActivityDataMgr::Instance().IsActivtyOpen(kEntry); }
  void InitIcon(bool isNativeSize) override {
    const auto look = Look();
    if (!look) return MainLevelPageBtnBase::InitIcon(isNativeSize);
    m_imgIcon->SetActive(look->IconType == 0);
    look->IconType == 0 ? SetIcon(look->EntranceIcon) : InitModel(look->ModlePath);
  }
  void InitName() override {
    const auto look = Look();
    look ? SetName(look->EntranceName) : MainLevelPageBtnBase::InitName();
  }
  void OnClick() override { GameEvent::Get<IWelfareUI>().ShowUpPoolUI(UpPoolPageType::LoginWelfare); }

 private:
  static constexpr auto kEntry = ActivityType::ACTIVITY_TYPE_UP_POOL_ENTRY;
  static Ref<net::CSActivityEntryCfgEntry> Look() {
    const auto entry = ActivityDataMgr::Instance().GetActivityEntry(kEntry);
    return entry ? ActivityDataMgr::Instance().GetActivityCfgEntry(static_cast<uint32_t>(entry->ActivityID))
                 : nullptr;
  }
  void Refresh() {
    InitIcon(false);
    InitName();
  }
};

struct UpPoolController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&UpPoolController::Show>(IWelfareUI_Event::ShowUpPoolUI, this);
  }
  void Show(UpPoolPageType page) {
    UISys::Mgr().ShowWindowAsync<UpPoolUI>([page](Handle<UpPoolUI> window) { window->Init(page); });
  }
};
}  // namespace

void InGame_up_pool() {
  constexpr auto kButton = FuncType::FUNC_TYPE_UP_POOL_ACT_ENTRANCE;
  RegisterWindows<UpPoolUI>();
  AddController<UpPoolController>();
  AddMainButton<MainLvPageUpPoolBtn>(kButton, {MainButtonPlace::MiddleLeft, 80});
  AddRedPoint(
      kButton,
      [] {
        return std::ranges::any_of(
            kTabs, [](const ActivityTab& tab) { return tab.IsRed != &IsGiftRed && IsTabRed(tab); });
      },
      IWelfareUI_Event::OnLoginWelfareDataUpdata, IUpPoolUI_Event::UpdatePlantUpLevelData,
      IWelfareUI_Event::UpdateSevenDayChargeData);
  AddWishReach();
}
