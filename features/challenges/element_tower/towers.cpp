// All five towers, and the sweeps that their heights bring.
#include "features/challenges/element_tower/towers.h"

#include "base/format.h"
#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/challenge.h"
#include "config/rows/element.h"
#include "config/rows/function.h"
#include "features/challenges/page/sweep_tiers.h"
#include "features/shop/passes/pass_page.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IElementTowerUI.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/element_tower_config_mgr.h"
#include "game/text/tips.h"
#include "proto/rank.h"
#include "ui/currency/currency_display_block.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

// --- for all windows

std::string PictureOf(const ElementTower& tower, TowerPicture picture) {
  return Format("yst_zdbj_{0}{1}", tower.Look, ToInt(picture));
}
int32_t FloorOf(const ElementTower& tower, int32_t chapterId) { return chapterId - tower.FirstChapter() + 1; }

void TowerBoss::Show(UIWindowBase& owner, Handle<Node> place, const ResDef::ElementTowerChapterConfig& floor,
                     Look look) {
  Hide();
  if (floor.MonsterModelPath.empty()) {
    const auto model = static_cast<uint32_t>(floor.ModelID);
    return ShowFigure(owner, m_figure, place, {.Model = model, .Scale = look.Scale, .At = {0, look.Up}});
  }
  m_model = owner.CreateWidgetByResPath<UISpineWidget>(floor.MonsterModelPath, place);
  if (!m_model) return;
  m_model->ChangeSpineScale(look.Scale);
  m_model->m_go->SetPosition({0, look.Up, 0});
}
void TowerBoss::Hide() {
  if (m_model) m_model->Destroy();
  if (m_figure) m_figure->Destroy();
  m_model = nullptr;
  m_figure = nullptr;
}

void ShowTowerRanking(const ElementTower& tower) {
  GameEvent::Get<IPlayerRankUI>().ShowPlayerRankUI(net::CSRankIDCommonList(tower.Rank), true, true);
}
void ShowTowerRewards(const ElementTower& tower) {
  GameEvent::Get<IElementTowerUI>().ShowElementTowerAchieveUI(tower.Activity, tower.ChallengeID);
}

// --- the window

struct ElementTowerEnterItem : Bound<ElementTowerEnterItem, ElementTowerEnterItemView, UIWindowWidget> {
  void Init(Ptr<const ResDef::ElementTowerShowConfig> look, Ptr<const ElementTower> tower) {
    m_tower = tower;
    m_go->GetRect()->Anchored = {look->OffSetX, look->OffSetY};
    m_model = CreateWidgetByResPath<UISpineWidget>(look->TowerSpine, m_tfTowerNode);
    UISpriteHelper::SetSprite(m_imgIcon, Format("yst_zjm_tb{0}", tower->Icon));
    Refresh();
  }
  void Refresh() {
    constexpr int32_t kFloor = 20742002;
    const auto cfg = m_tower->Cfg();
    const bool isOpen = ActivityDataMgr::Instance().IsActivtyOpen(m_tower->Activity);
    m_textName->SetText(cfg ? cfg->ChallengeName : "");
    m_textDesc->SetText(cfg ? cfg->OpenDesc : "");
    m_textFloor->SetText(G::R(kFloor, ElementTowerDataMgr::Instance().GetUnlockTowerCnt(m_tower->ChallengeID)));
    m_textFloor->SetActive(isOpen);
    m_goLock->SetActive(!isOpen);
    UISpriteHelper::SetGray(m_tfTowerNode, !isOpen);
  }
  void OnClickEnterBtn() {
    if (m_goLock->Active()) return ShowTip(m_textDesc->GetText());
    if (FuncOpenMgr::Instance().CheckFuncOpen(m_tower->Function(), true))
      GameEvent::Get<IElementTowerUI>().ShowElementTowerUI(m_tower->Activity);
  }

 private:
  Ptr<const ElementTower> m_tower;
  Handle<UISpineWidget> m_model;
};

struct ElementTowerMainUI : Bound<ElementTowerMainUI, ElementTowerMainUIView, UIWindow> {
  enum Page { Sweeps = 1, Towers };  // as jumps name them

  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override {
    SetFit(m_rectContainer, true);
    CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
    m_tiers = CreateWidget<ClaimList>(m_scrollSaoDang->GetNode());
    ShowRedPoint(m_tfZhanLingRed, FuncType::FUNC_TYPE_ELEMENTTOWER_ZHANLING);
    AddTab(Sweeps, FuncType::FUNC_TYPE_ELITE_AUTO_FIGHT, 21150059, {"yst_icon_sd_pre", "yst_icon_sd_nor"});
    AddTab(Towers, FuncType::FUNC_TYPE_ELEMENT_TOWER, 21150060, {"yst_icon_gk_nor", "yst_icon_gk_nor"});
    for (auto look : ElementTowerConfigMgr::Instance().GetElementTowerShowConfigList()) {
      const auto tower = ElementTower::Find(ActivityType(look->ActivityType));
      if (!tower) continue;
      m_towers.push_back(CreateWidgetByPrefab<ElementTowerEnterItem>(m_itemTower, m_goTowers));
      m_towers.back()->Init(look, tower);
    }
  }
  void RegisterEvent() override {
    AddUIEvent<&ElementTowerMainUI::Refresh>(IElementTowerUI_Event::UpdateElementTowerData);
    AddUIEvent<&ElementTowerMainUI::Refresh>(ICommUI_Event::OnActivityOpenChg);
  }
  void OnAsked(const std::vector<int32_t>& numbers) override {
    ShowPage(Towers);  // the other page may be closed
    if (!numbers.empty()) ShowPage(numbers[0]);
  }

  void OnClickRankBtn() { ShowTowerRanking(ElementTower::All()[0]); }
  // Opens the rewards of the first tower that is open.
  void OnClickAchieveBtn() {
    const auto isOpen = [](const ElementTower& tower) {
      return ActivityDataMgr::Instance().IsActivtyOpenAndDelay(tower.Activity);
    };
    const auto tower = std::ranges::find_if(ElementTower::All(), isOpen);
    if (tower != ElementTower::All().end()) ShowTowerRewards(*tower);
  }
  void OnClickZhanLingBtn() {
    GameEvent::Get<ITeamUI>().OpenTeamZhanLingMainUI(TeamElementZhanLingType::ElementPage);
  }

 private:
  struct Tab {
    int32_t Page;
    Handle<SwitchTabItem> Item;
  };
  struct Icons {
    const char *Selected, *Other;
  };
  void AddTab(int32_t page, FuncType function, int32_t name, Icons icons) {
    if (!FuncOpenMgr::Instance().CheckFuncOpen(function)) return;
    const Handle<SwitchTabItem> tab = CreateWidgetByPrefab<SwitchTabItem>(Handle<Node>(m_itemTab), m_tfTabs);
    tab->UpdateTabName(G::R(name), false);
    tab->SetTabIcon(icons.Selected, icons.Other);
    tab->BindClickEvent(SwitchTabItem::Click::Fn(this, [this, page](Handle<SwitchTabItem>) { ShowPage(page); }));
    m_tabs.push_back({page, tab});
  }
  void ShowPage(int32_t page) {
    if (std::ranges::find(m_tabs, page, &Tab::Page) == m_tabs.end()) return;
    m_page = page;
    for (const Tab& tab : m_tabs) tab.Item->SetState(tab.Page == page);
    m_goTowers->SetActive(page == Towers);
    m_tfBottomFuncBtn->SetActive(page == Towers);
    m_goSaoDangNode->SetActive(page == Sweeps);
    Refresh();
  }
  void Refresh() {
    const ElementTowerDataMgr& data = ElementTowerDataMgr::Instance();
    for (const Tab& tab : m_tabs)
      tab.Item->SetRedNote(tab.Page == Sweeps ? data.CheckHasFreeSaoDangCnt() : data.CheckHasRewardCanGet());
    for (const Handle<ElementTowerEnterItem>& tower : m_towers) tower->Refresh();
    m_tfAchieveRed->SetActive(data.CheckHasRewardCanGet());
    m_btnZhanLing->SetActive(
        IsOffered(FuncType::FUNC_TYPE_ELEMENTTOWER_ZHANLING, ActivityType::ACTIVITY_TYPE_ELEMENT_TOWER_ZHAN_LING));
    if (m_page == Sweeps) ShowSweeps();
  }
  void ShowSweeps() {
    constexpr int32_t kLeft = 20742006, kTotal = 21150047;
    constexpr int32_t kTier = 21150048, kNow = 21170017, kBehind = 21150052, kAhead = 21150053;
    const ElementTowerDataMgr& data = ElementTowerDataMgr::Instance();
    SweepOfTiers sweep{.Mode = ResDef::ChapterType::CHAPTER_TYPE_ELEMENT_TOWER,
                       .Reached = data.TotalFloor,
                       .Sweeps = data.GetSweeps()};
    const int32_t current = data.GetSaoDangFloor();
    for (auto row : ElementTowerConfigMgr::Instance().GetElementTowerSaoDangBootyConfigList()) {
      const int32_t floors = row->TotalFloor;
      const int32_t note = floors == current ? kNow : floors > data.TotalFloor ? kAhead : kBehind;
      sweep.Tiers.push_back(
          {floors, row->BootyID, G::R(kTier, floors), note == kNow ? G::R(kNow) : G::R(note, floors)});
    }
    m_textSaoDangTitle->SetText(G::R(kTotal, data.TotalFloor));
    m_textSaoDangCnt->SetText(G::R(kLeft, std::max(sweep.Sweeps.Left(), 0)));
    ShowSweepTiers(*m_tiers, std::move(sweep));
  }

  int32_t m_page = 0;
  std::vector<Tab> m_tabs;
  std::vector<Handle<ElementTowerEnterItem>> m_towers;
  Handle<ClaimList> m_tiers;
};

void AddTowerWindows() { RegisterWindows<ElementTowerMainUI>(); }
