// All transformations with the line-up, and what their stars bring.
#include "config/rows/function.h"
#include "config/rows/transformation.h"
#include "features/role/transformations/transformation_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IBianShenUI.h"
#include "game/event/ICommUI.h"
#include "game/event/embattle_page_type.h"
#include "game/player/current_player.h"
#include "game/player/transformations/bian_shen_net_mgr.h"
#include "game/tables/bian_shen_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/currency/currency_display_block.h"
#include "ui/model/show_figure.h"
#include "ui/window/show_grid.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
enum Page : int32_t { Deploy, Awards };
constexpr size_t kPlaces = 3;
}  // namespace

void BianShenUI::OnCreate() {
  using enum ResDef::CurrencyType;
  SetFit(m_rectContainer, true);
  CreateWidgetByType<CurrencyDisplayBlock>(m_tfCurrency)->SetShowType(CURRENCY_GOLD, CURRENCY_DIAMOND);
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_rectPageRoot, this);
  m_pages->BindChildPage<BianShenShangZhenPage>(Deploy, 20400006);
  m_pages->BindChildPage<BianShenCollectAwardPage>(Awards, 20400007);
  m_pages->CreatTab<SwitchTabItem>(Deploy, m_itemTab, true, false);
  m_pages->SetTabIcon(Deploy, "hs_icon_hs_pre", "hs_icon_hs_nor");
  m_pages->SetTabIcon(Awards, "hs_icon_sj_pre", "hs_icon_sj_nor");
}

// --- The line-up, and all transformations

void BianShenShangZhenPage::BindMemberProperty() {
  AdjustIconNum(m_models, kPlaces, m_tfModelNode, m_itemModel);
  m_list = CreateWidget<UILoopListViewWidget<BianShenItemGroup>>(m_scrollHuaShen->GetNode());
}
void BianShenShangZhenPage::RegisterEvent() {
  RefreshOn<&BianShenShangZhenPage::Refresh>(IBianShenUI_Event::UpdateBianShenData,
                                             IBianShenUI_Event::UpdateBianShenFightData,
                                             IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void BianShenShangZhenPage::Refresh() {
  if (!CurPlayer()) return;
  const BianShenData& data = *CurPlayer()->BianShenData;
  const List<uint32_t>& plan = data.GetDefaultFightPlanData();
  for (size_t i = 0; i < m_models.size(); ++i) {
    m_models[i]->Show(i, i < plan.size() ? data.GetBianShenInfo(plan[i]) : nullptr);
    m_models[i]->BindClickEvent<&BianShenShangZhenPage::OnClickModel>(this);
  }
  ShowGrid(*m_list, data.GetBianShenShowInfos(), 4, [this](BianShenItem& card, const Ref<BianShenInfo>& info) {
    card.RefreshData(info);
    card.BindClickEvent<&BianShenShangZhenPage::OnClickBianShenItem>(this);
  });
}

void BianShenShangZhenPage::OnClickBianShenItem(Handle<BianShenItem> card) {
  Ref<BianShenInfo> info = CurPlayer() ? CurPlayer()->BianShenData->GetBianShenInfo(card->BianShenType) : nullptr;
  if (!info || !info->GetBianShenBaseConfig()) return;
  const IBianShenUI& tell = GameEvent::Get<IBianShenUI>();
  if (info->IsActive) return tell.ShowFosterMainUI(info->BianShenType);
  if (!info->ActiveOrLvUpItem().IsThere()) return tell.ShowBianShenItemTip(info->BianShenType, false);
  BianShenNetMgr::Instance().ActivateBianShenReq(info->BianShenType);
}
void BianShenShangZhenPage::OnClickPlanBtn() {
  constexpr auto kUsualPlan = static_cast<net::FIGHT_PLAN_TYPE>(1);
  GameEvent::Get<ICommUI>().ShowEmbattleUI(kUsualPlan, EmbattlePageType::HuaShen, {});
}

// --- What the stars of a collection bring

void BianShenCollectAwardPage::BindMemberProperty() {
  m_steps = CreateWidget<BoxStrip>(m_itemSteps);
  m_steps->OnClaim = Delegate<void(int32_t)>::Of<&BianShenCollectAwardPage::OnClaim>(this);
  constexpr int32_t kNames[] = {20400011, 20400012, 20400013};
  List<uint32_t> types = BianShenTables().GetAllBianShenCollectType();
  AdjustIconNum(m_tabs, types.Count(), m_tfTabContent, Handle<Node>(m_itemTab));
  for (size_t i = 0; i < m_tabs.size(); ++i) {
    m_tabs[i]->UpdateTabName(G::R(kNames[std::min(i, std::size(kNames) - 1)]), false);
    m_tabs[i]->BindClickEvent<&BianShenCollectAwardPage::OnClickTab>(this, types[i]);
  }
  if (!m_tabs.empty()) OnClickTab(m_tabs[0]);
}
void BianShenCollectAwardPage::RegisterEvent() {
  AddUIEvent<&BianShenCollectAwardPage::Refresh>(IBianShenUI_Event::UpdateBianShenData);
}
void BianShenCollectAwardPage::OnClickTab(Handle<SwitchTabItem> tab) {
  m_collection = tab->EventParam1<uint32_t>();
  for (Handle<SwitchTabItem> each : m_tabs) each->SetState(each == tab);
  m_steps->BeginAnew();
  Refresh();
  m_shown = FirstAhead();
  if (!ShowBigAward(m_shown, 1)) ShowBigAward(m_shown, -1);
}

bool BianShenCollectAwardPage::IsTaken(const ResDef::BianShenCollectConfig& row) const {
  return CurPlayer() && CurPlayer()->BianShenData->CheckCollectAwardReceived(row.CollectType, row.SortID);
}
// The first step that the player hasn't taken yet.
ptrdiff_t BianShenCollectAwardPage::FirstAhead() const {
  auto next = std::find_if(m_rows.begin(), m_rows.end(), [this](const auto& row) { return !IsTaken(*row); });
  return next != m_rows.end() ? next - m_rows.begin() : 0;
}
void BianShenCollectAwardPage::Refresh() {
  if (!CurPlayer()) return;
  uint32_t stars = CurPlayer()->BianShenData->GetCollectStarLevel(m_collection);
  m_rows = BianShenTables().GetBianShenCollectConfigList(m_collection);
  std::vector<BoxBar::Box> boxes;
  for (const auto& row : m_rows) {
    BoxBar::State state = BoxBar::StateOf(stars >= row->NeedStarNum, IsTaken(*row));
    boxes.push_back({.Needed = static_cast<int32_t>(row->NeedStarNum),
                     .Is = state,
                     .RewardId = row->BootyID,
                     .Picture = BoxBar::PictureOf(row->Icon, state)});
  }
  m_steps->Show(static_cast<int32_t>(stars), std::move(boxes), static_cast<int32_t>(FirstAhead()));
  m_textCollectNum->SetText(G::R(21007048, stars, m_rows.empty() ? 0 : m_rows.back()->NeedStarNum));
}
void BianShenCollectAwardPage::OnClaim(int32_t place) {
  const auto& row = m_rows[static_cast<size_t>(place)];
  BianShenNetMgr::Instance().BianShenCollectAwardReq(row->CollectType, row->SortID);
}

// Shows the next step with a great award, looking from `from` on in that direction. False when there is none.
bool BianShenCollectAwardPage::ShowBigAward(ptrdiff_t from, ptrdiff_t direction) {
  for (ptrdiff_t i = from; i >= 0 && i < m_rows.Count(); i += direction) {
    uint32_t model = m_rows[static_cast<size_t>(i)]->ModelID;
    if (model == 0) continue;
    m_shown = i;
    ShowFigure(*this, m_model, m_tfBigAwardModel, {.Model = model});
    return true;
  }
  return false;
}

// --- what the game knows of these windows

namespace {
struct BianShenUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&BianShenUIController::ShowFosterMainUI>(IBianShenUI_Event::ShowFosterMainUI, this);
    GameEvent::AddListener<&BianShenUIController::ShowBianShenItemTip>(IBianShenUI_Event::ShowBianShenItemTip,
                                                                       this);
  }
  void ShowFosterMainUI(uint32_t type) {
    UISys::Mgr().ShowFullWindowAsync<BianShenFosterMainUI>(
        [&](Handle<BianShenFosterMainUI> window) { window->InitUI(type); });
  }
  void ShowBianShenItemTip(uint32_t type, bool canUse) {
    UISys::Mgr().ShowWindowAsync<BianShenItemTipsUI>(
        [&](Handle<BianShenItemTipsUI> window) { window->InitUI(type, canUse); });
  }
};
}  // namespace

void InGame_transformations() {
  AddController<BianShenUIController>();
  RegisterWindows<BianShenUI, BianShenFosterMainUI, BianShenItemTipsUI>();
}
