#include "features/main/screen/game_main_ui.h"

#include "base/number.h"
#include "client/audio/audio_sys.h"
#include "core/package/qex_platform.h"
#include "core/util/vq_zunda_util.h"
#include "engine/ui/canvas.h"
#include "features/main/screen/main_tab.h"
#include "game/data/data_center_sys.h"
#include "game/event/ICelebrationUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IGuideLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/func_open/func_open_mgr.h"
#include "game/heads/photo_upload.h"
#include "ui/currency/currency_display_block.h"
#include "ui/main_button/main_buttons.h"
#include "ui/style/festival_theme_change_helper.h"
#include "ui/window/open_window.h"

using ResDef::CurrencyType;
using ResDef::FuncType;

namespace {
// The functions of the tabs, by GameMainButton.
constexpr FuncType kFunctions[] = {FuncType::FUNC_TYPE_SHOP,  FuncType::FUNC_TYPE_PLANT,  FuncType::FUNC_TYPE_ROLE,
                                   FuncType::FUNC_TYPE_FIGHT, FuncType::FUNC_TYPE_LEAGUE, FuncType::FUNC_TYPE_GAME,
                                   FuncType::FUNC_TYPE_HOME};
FuncType FunctionOf(GameMainButton tab) { return kFunctions[ToInt(tab)]; }

// Whether the tab is there: some servers sell nothing.
bool IsThere(GameMainButton tab) {
  return tab != GameMainButton::BtnShop || DataCenterSys::Instance().DirMgr().CanShowShop();
}
bool IsOpen(GameMainButton tab, bool tellsWhy = false) {
  return FuncOpenMgr::Instance().CheckFuncOpen(FunctionOf(tab), tellsWhy) && IsThere(tab);
}
}  // namespace

std::string GameMainUI::GetDebugInfo() {
  constexpr const char* kNames[] = {"Shop", "Plant", "Equip", "Fight", "League", "GamePlay", "Home"};
  return Format("curPageType:Btn{0}", kNames[ToInt(m_curPageType)]);
}

void GameMainUI::RegisterEvent() {
  AddUIEvent<&GameMainUI::RefreshOpenTabs>(IFuncOpenLogic_Event::OnFuncOpenDataChange);
  AddUIEvent<&GameMainUI::OnJumpMainShop>(IShopLogicEvent_Event::JumpMainShop);
  AddUIEvent<&GameMainUI::OnActivityMainUI>(ICommUI_Event::OnActivityMainUI);
  AddUIEvent<&GameMainUI::OnForceGuideDataChange>(ICommUI_Event::OnForceGuideDataChange);
  AddUIEvent<&GameMainUI::RefreshFestival>(ICommUI_Event::OnActivityOpenChg);
  AddUIEvent<&GameMainUI::RefreshFestival>(ICelebrationUI_Event::UpdateNianBeastCfg);
  AddUIEvent<&GameMainUI::RefreshBGM>(ICommUI_Event::OnRefreshMainUIBgmAudio);
}

void GameMainUI::OnCreate() {
  SetFit(m_rectContent, true, 0, true, 0);
  m_btnGM->SetActive(!QexPlatform::IsPcOrEditorPlatform() && !QexPlatform::IsSDKVersion());
  m_topCurrencyBar = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrencyParent);
  if (m_topCurrencyBar) m_topCurrencyBar->PlayAppearAnim();
  MakeTabs();
  JumpPage(GameMainButton::BtnFight);
  RefreshFestival();
  KZPHeadImageMgr::Instance().CheckAuthorizeInfo();
}

void GameMainUI::OnVisible() { VqZundaUtil::SetFrameRate(QexPlatform::IsIosPlatform() ? 30 : 60); }

void GameMainUI::OnClickGMBtn() { GameEvent::Get<ICommUI>().ShowGmPannel(); }

// --- tabs

void GameMainUI::MakeTabs() {
  for (size_t i = 0; i < kTabs; ++i) {
    auto tab = static_cast<GameMainButton>(i);
    if (!IsThere(tab)) continue;
    Handle<Node> bar = m_gridBtns->GetNode();
    Handle<GameMainBtnBase> made = tab == GameMainButton::BtnPlant
                                       ? m_plantTab = CreateWidgetByPrefab<GameMainBtnPlant>(m_itemBtn, bar)
                                       : CreateWidgetByPrefab<GameMainBtnBase>(m_itemBtn, bar);
    made->Init(tab, FunctionOf(tab), Delegate<void(GameMainButton)>::Of<&GameMainUI::OnClickTab>(this));
    m_tabs.push_back(made);
  }
  ShareBar();
  PlaceTabs();
}

// The bar gets wider or narrower when the player folds his phone or resizes the window.
void GameMainUI::ShareBar() {
  m_gridBtns->Cell.x = m_gridBtns->GetNode()->Size().x / static_cast<float>(m_tabs.size());
}

void GameMainUI::RefreshOpenTabs() {
  for (Handle<GameMainBtnBase> tab : m_tabs) {
    tab->RefreshOpenState();
    tab->SetSelectState(m_curPageType);
  }
  PlaceTabs();
  if (!m_pages[ToInt(m_curPageType)]) ShowPage();
}

// Without the league's tab the others have more room.
void GameMainUI::PlaceTabs() {
  constexpr float kRoom = 10, kNarrow = -3;
  m_gridBtns->Gap.x = IsOpen(GameMainButton::BtnLeague) ? kNarrow : kRoom;
}

void GameMainUI::OnClickTab(GameMainButton tab) {
  constexpr int32_t kTabSound = 202;
  AudioSys::GameMgr().PlayAudioEffect(kTabSound);
  if (tab == m_curPageType) return;
  // What a closed farm will be like can be looked at.
  const bool hasPrevue = tab == GameMainButton::BtnHome;
  if (IsOpen(tab, !hasPrevue)) return JumpPage(tab);
  if (hasPrevue) OpenWindow("HomePrevueUI");
}

// --- pages

void GameMainUI::JumpPage(GameMainButton page, int32_t part) {
  LastPage = m_curPageType = page;
  m_plantTab->ResendGuideEvent(page != GameMainButton::BtnHome);
  // A task may lead the player to the plants: the tutorial hears of it as of a tap on the tab.
  if (page == GameMainButton::BtnPlant) GameEvent::Get<IGuideLogicEvent>().OnClickPlantPage();
  ShowPage();
  RefreshPurse();
  for (Handle<GameMainBtnBase> tab : m_tabs) tab->SetSelectState(page);
  Handle<MainPage> shown = m_pages[ToInt(page)];
  if (shown && part >= 0) shown->ShowPart(part);
}

bool GameMainUI::IsMenuOpen() const {
  Handle<MainPage> page = m_pages[ToInt(m_curPageType)];
  return page && page->IsMenuOpen();
}

bool GameMainUI::ReturnToFightPage() {
  if (IsMenuOpen()) {
    m_pages[ToInt(m_curPageType)]->CloseMenu();
    return true;
  }
  bool wasElsewhere = m_curPageType != GameMainButton::BtnFight;
  JumpPage(GameMainButton::BtnFight);
  return wasElsewhere;
}

void GameMainUI::ShowPage() {
  if (!IsOpen(m_curPageType)) return;
  Handle<MainPage>& page = m_pages[ToInt(m_curPageType)];
  for (Handle<MainPage> each : m_pages) {
    if (each && each != page) each->Show(false);
  }
  if (!page) page = MakeMainPage(m_curPageType, *this, m_rectPageParent);
  if (!page) return;
  page->Show(true);
  RefreshBGM();
}

void GameMainUI::OnForceGuideDataChange() {
  if (m_curPageType == GameMainButton::BtnHome) GameEvent::Get<IHomeUI>().OnHomePageShow();
}

// Any window may lead there, also one that was opened from others: they would all cover the shop.
void GameMainUI::OnJumpMainShop(ShopSubPageType pageType, int32_t) {
  if (!IsOpen(GameMainButton::BtnShop, true)) return;
  UISys::Mgr().CloseAllTopWindow();
  JumpPage(GameMainButton::BtnShop);
  GameEvent::Get<IShopLogicEvent>().JumpSubShop(pageType);
}

// --- what all pages have

void GameMainUI::RefreshPurse() {
  if (!m_topCurrencyBar) return;
  using enum CurrencyType;
  switch (m_curPageType) {
    case GameMainButton::BtnLeague:
      m_topCurrencyBar->AddGoodsType(CURRENCY_LEAGUE_GONGXIAN);
      return m_topCurrencyBar->SetShowType(CURRENCY_LEAGUE_MONEY, CURRENCY_LEAGUE_CONTRIBUTION,
                                           CURRENCY_LEAGUE_GONGXIAN);
    case GameMainButton::BtnHome:
      m_topCurrencyBar->AddGoodsType(CURRENCY_FARM_COIN);
      return m_topCurrencyBar->SetShowType(CURRENCY_DIAMOND, CURRENCY_GOLD, CURRENCY_FARM_COIN);
    default: return m_topCurrencyBar->SetShowType(CURRENCY_STMA, CURRENCY_GOLD, CURRENCY_DIAMOND);
  }
}

void GameMainUI::RefreshBGM() {
  constexpr int32_t kMusic = 2, kFarmMusic = 7, kSpringMusic = 9;
  m_music = m_curPageType == GameMainButton::BtnHome        ? kFarmMusic
            : FestivalThemeChangeHelper::IsSpringFestival() ? kSpringMusic
                                                            : kMusic;
  AudioMgr& sounds = AudioSys::GameMgr();
  if (!sounds.CurBgmIsPlaying(m_music)) sounds.PlayBmg(m_music, true);
}

void GameMainUI::RefreshFestival() {
  bool isSpring = FestivalThemeChangeHelper::IsSpringFestival();
  m_goSpringBG->SetActive(isSpring);
  m_imgBkg->SetActive(!isSpring);
  // A celebration that lies over the main screen has music of its own, and a draw none.
  if (AudioSys::GameMgr().CurBgmIsPlaying(m_music)) RefreshBGM();
}

// While a window that fills the screen lies over the main screen, that isn't seen, but keeps its state.
void GameMainUI::OnActivityMainUI(bool act) { m_go->GetOrAdd<CanvasGroup>().Alpha = act ? 1 : 0; }
