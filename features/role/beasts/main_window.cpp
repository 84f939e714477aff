// ShengWuMainUI: all about divine beasts. Others open it by its name, with the number of a page.
#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/divine_beast.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "core/singleton/game_parts.h"
#include "features/role/beasts/beast_growth.h"
#include "features/role/beasts/beast_pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IShengWuUI.h"
#include "game/event/ITuJianUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/beasts/sheng_wu_net_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/plant_box_config.h"
#include "ui/currency/currency_display_block.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/style/house.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::FuncType;

static ShengWuDataMgr& Beasts() { return ShengWuDataMgr::Instance(); }

struct ShengWuMainUI : Bound<ShengWuMainUI, ShengWuMainUIView, UIWindow> {
  enum Page : int32_t { DrawCard = 1, Main, TuJian };

  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool IsFullScreen() override { return true; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void OnClickAttrShowBtn();
  void OnClickSwzlBtn();
  void OnClickResonanceBtn();

 private:
  template <class T>
  void AddPage(Page page, FuncType function);
  void SwitchPage(int32_t page);
  void OnSwitchAction(int32_t, int32_t page);
  void Refresh();

  Ref<SwitchPageMgr> m_pages;
  Handle<CurrencyDisplayBlock> m_purse;
};

void ShengWuMainUI::RegisterEvent() {
  RefreshOn<&ShengWuMainUI::Refresh>(IShengWuUI_Event::OnUpdateShengWuData,
                                     ITuJianUI_Event::UpdateNotifyTuJianData,
                                     IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  RefreshOnMoney<&ShengWuMainUI::Refresh>();
  RefreshSoon<&ShengWuMainUI::Refresh>();
}
void ShengWuMainUI::OnCreate() {
  constexpr uint32_t kKeeper = 2;
  SetFit(m_rectContent, true);
  m_purse = CreateWidgetByType<CurrencyDisplayBlock>(m_tfCurrencyBlock);
  CreateUISpine(*this, kKeeper, m_tfNpc);
  ShowRedPoint(m_tfPassRed, FuncType::FUNC_TYPE_SHENGWU_ZHANLING);
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageNode, this);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&ShengWuMainUI::OnSwitchAction>(this));
  AddPage<ShengWuDrawCardUI>(DrawCard, FuncType::FUNC_TYPE_SHENGWU_DRAWCARD);
  AddPage<ShengWuMainPage>(Main, FuncType::FUNC_TYPE_SHENGWU);
  AddPage<ShengWuTuJianPage>(TuJian, FuncType::FUNC_TYPE_SHENGWU_TUJIAN);
  for (int32_t page : {DrawCard, Main, TuJian}) {
    if (m_pages->GetCurShowType() == SwitchPageMgr::kNone) SwitchPage(page);
  }
  const auto all = Beasts().GetAllShengWuData();
  const bool ownsAny = std::any_of(all.begin(), all.end(), [](const auto& beast) { return beast->IsActive; });
  if (m_pages->GetCurShowType() == Main && !ownsAny) SwitchPage(TuJian);
}
template <class T>
void ShengWuMainUI::AddPage(Page page, FuncType function) {
  auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(function));
  if (!row || !FuncOpenMgr::Instance().CheckFuncOpen(function)) return;
  m_pages->BindChildPage<T>(page, row->FuncNameID);
  m_pages->CreateSingleTab<SwitchTabItem>(page, m_itemTab);
  m_pages->SetTabIcon(page, row->FuncSelectIcon, row->FuncSelectIcon);
}

void ShengWuMainUI::OnAsked(const std::vector<int32_t>& numbers) {
  if (!numbers.empty()) SwitchPage(numbers[0]);
}
// A page that isn't there changes nothing.
void ShengWuMainUI::SwitchPage(int32_t page) {
  if (m_pages->ContainsChildPage(page)) m_pages->SwichPage(page);
}
// The page with the box shows its own tickets in the currency bar.
void ShengWuMainUI::OnSwitchAction(int32_t, int32_t page) {
  using enum ResDef::CurrencyType;
  auto box = page == DrawCard ? BeastBox() : nullptr;
  if (box) {
    m_purse->SetShowType(CURRENCY_DIAMOND);
    const int32_t ticket = box->CostItemID;
    return m_purse->SetShowItemType({&ticket, 1});
  }
  m_purse->SetShowType(CURRENCY_GOLD, CURRENCY_DIAMOND);
  m_purse->SetShowItemType({});
}

void ShengWuMainUI::Refresh() {
  constexpr int32_t kCollected = 21001229;
  m_textCollectProgress->SetText(G::R(kCollected, Beasts().GetCollectCount(), Beasts().GetTotalCount()));
  m_tfResonanceRed->SetActive(Beasts().CanResonan());
  m_pages->SetTabRedNode(Main, Beasts().HasShengWuMainRedPoint());
  m_pages->SetTabRedNode(TuJian, Beasts().HasTuJianRedPoint());
}

void ShengWuMainUI::OnClickAttrShowBtn() { OpenWindow("GunAttrDetailUI", {3, 0}); }
void ShengWuMainUI::OnClickSwzlBtn() {
  constexpr int32_t kPassOfBeasts = 2;
  const bool isOpen =
      FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_SHENGWU_ZHANLING) &&
      ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_SHENGWU_ZHAN_LING_ACT);
  if (!isOpen) return ShowTip(texts::kNotOpenYet);
  OpenWindow("ZhanLingMainUI", {kPassOfBeasts, 0});
}

// --- resonance

struct ResonanceLevel : Bound<ResonanceLevel, ResonanceLevelView, UIWindowWidget> {
  using UIWindowBase::Show;
  void Show(std::string_view title, std::string_view tip, Ptr<const ResDef::ShengWuResonanceConfig> row) {
    m_textTitle->SetText(title);
    m_textTip->SetText(tip);
    m_textTip->SetActive(!tip.empty());
    List<AttrRowData> rows = row ? HeroRows(row->ImpactData, {}) : List<AttrRowData>();
    ShowAll(m_rows, rows, m_tfRows, m_itemRow);
  }

 private:
  std::vector<Handle<AttrRow>> m_rows;
};

// What the refining of all beasts together gives.
struct ShengWuResonanceUI : Bound<ShengWuResonanceUI, ShengWuResonanceUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    m_now = CreateWidget<ResonanceLevel>(m_itemNow);
    m_next = CreateWidget<ResonanceLevel>(m_itemNext);
    m_cost = CreateWidget<PlantUpLvCostItem>(m_itemCost);
  }
  void RegisterEvent() override {
    AddUIEvent<&ShengWuResonanceUI::Refresh>(IShengWuUI_Event::OnUpdateShengWuData);
    AddMoneyEvent<&ShengWuResonanceUI::ShowCost>();
  }
  void OnCreate() override { Refresh(); }
  void OnClickActiveBtn();

 private:
  using Row = Ptr<const ResDef::ShengWuResonanceConfig>;
  static Row RowOf(int32_t level) { return ShengWuTables().GetShengWuResonanceConfig(level); }
  void Refresh();
  void ShowCost();

  Handle<ResonanceLevel> m_now, m_next;
  Handle<PlantUpLvCostItem> m_cost;
};

void ShengWuResonanceUI::Refresh() {
  constexpr int32_t kNow = 21001109, kFirst = 21210084, kNext = 21210085, kLast = 21210086, kAll = 21210087;
  const int32_t level = Beasts().GetResonanceLv(), refined = Beasts().GetRefineTotalLv();
  Row next = RowOf(level + 1);
  m_now->Show(G::R(kNow), level == 0 && next ? G::R(kFirst, next->RefineTotalLevel) : "",
              level != 0 ? RowOf(level) : nullptr);
  if (!next) {
    m_next->Show(G::R(kLast), G::R(kAll), nullptr);
  } else {
    const Color color = refined < next->RefineTotalLevel ? House::Missing : House::Enough;
    m_next->Show(G::R(kNext, next->RefineTotalLevel, Colored(color, refined)), "", next);
  }
  ShowCost();
}
void ShengWuResonanceUI::ShowCost() {
  Row now = RowOf(Beasts().GetResonanceLv());
  auto currency = now ? ItemTables().GetCurrencyTypeCfg(now->NeedCurrencyType) : nullptr;
  const bool isThere = currency && RowOf(Beasts().GetResonanceLv() + 1);
  m_cost->Show(isThere);
  m_btnActive->SetActive(isThere);
  m_tfActiveRedpoint->SetActive(Beasts().CanResonan());
  if (isThere) {
    m_cost->Show(Prices(0, 0, now->NeedCurrencyType, now->NeedCurrencyCnt)[0]);
  }
}
// The server decides whether enough has been refined.
void ShengWuResonanceUI::OnClickActiveBtn() {
  Row now = RowOf(Beasts().GetResonanceLv());
  if (now && CanPay(Prices(0, 0, now->NeedCurrencyType, now->NeedCurrencyCnt))) {
    ShengWuNetMgr::Instance().ShengWuRefineTotalLevelReq(Beasts().GetResonanceLv() + 1);
  }
}
void ShengWuMainUI::OnClickResonanceBtn() { UISys::Mgr().ShowWindowAsync<ShengWuResonanceUI>(); }

// --- what the game learns

struct ShengWuController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&ShengWuController::OnUp>(IShengWuUI_Event::ShowShengWuUpUI, this);
    GameEvent::AddListener<&ShengWuController::OnAbout>(IShengWuUI_Event::ShowShengWuTuJianDescUI, this);
  }
  void OnUp(int32_t beast) {
    UISys::Mgr().ShowFullWindowAsync<ShengWuUpUI>([=](Handle<ShengWuUpUI> window) { window->Init(beast); });
  }
  void OnAbout(int32_t beast) {
    UISys::Mgr().ShowNoTweenWindow<ShengWuTuJianDescUI>(
        [=](Handle<ShengWuTuJianDescUI> window) { window->Init(beast); });
  }
};

void InGame_beasts() {
  using Actor = IActorLogicEvent_Event;
  RegisterWindows<ShengWuMainUI, ShengWuUpUI, ShengWuTuJianDescUI, ShengWuBreakSuccessUI, ShengWuResonanceUI>();
  AddController<ShengWuController>();
  AddRedPoint(FuncType::FUNC_TYPE_SHENGWU, &ShengWuDataMgr::HasRedPoint, IShengWuUI_Event::OnUpdateShengWuData,
              ITuJianUI_Event::UpdateNotifyTuJianData, Actor::OnMainPlayerBagDataChange,
              Actor::OnMainPlayerCurrencyChange, Actor::OnPlayerOtherCurrencyChange,
              IFuncOpenLogic_Event::OnFuncOpenDataChange);
}
