// The lobby: what the league is called and tells, and the pages of its members, donations and wages.
#include <algorithm>

#include "base/number.h"
#include "config/rows/function.h"
#include "config/rows/league.h"
#include "config/rows/player_level.h"
#include "engine/motion/tween.h"
#include "features/league/funds/league_funds.h"
#include "features/league/lobby/lobby_windows.h"
#include "game/event/ICommUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/league/league_systems.h"
#include "game/red_point/red_points.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/league.h"
#include "ui/currency/currency_display_block.h"
#include "ui/league/league_windows.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/open_window.h"

using net::LEAGUE_POS;
using ResDef::CurrencyType;
using ResDef::FuncType;

static void Open(std::string_view window) { OpenWindow(window); }

void AskInLeague(const std::string& question, std::array<int32_t, 2> buttons, std::function<void()> act) {
  auto ask = MakeRef<ButtonTipTitleConfirmUIParam>();
  ask->m_content = question;
  ask->m_pivotType = TextAlign::Left;
  ask->m_arrBtnName = {G::R(buttons[0]), G::R(buttons[1]), ""};
  ask->SetClickAction(1, Delegate<void()>::Fn(&LeagueData(), std::move(act)));
  ask->m_oneLineWidth = 500;
  ask->m_contentVLayTop = ask->m_contentVLayBtm = 80;
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(ask);
}

struct LeagueLobbyUI : Bound<LeagueLobbyUI, LeagueLobbyUIView, UIWindow> {
  bool PopsIn() override { return false; }
  void BindMemberProperty() override {
    SetFit(m_rectContainer, true, 0, true);
    m_currencies = CreateWidget<CurrencyDisplayBlock>(m_itemCurrencyDisplayBlock);
    m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageNode, this);
    m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&LeagueLobbyUI::OnPage>(this));
    AddPage<LeagueManagerPage>(LeagueTitleType::Manager, 21150085, FuncType::FUNC_TYPE_LEAGUE_DATING);
    AddPage<LeagueBuildPage>(LeagueTitleType::Build, 21150086, FuncType::FUNC_TYPE_LEAGUE_DATING);
    AddPage<LeagueSalaryPage>(LeagueTitleType::Saray, 21180010, FuncType::FUNC_TYPE_LEAGUE_Saray);
  }
  void RegisterEvent() override {
    using E = ILeagueUI_Event;
    AddUIEvent<&LeagueLobbyUI::RefeshTopInfo>(E::NotifyLeagueData);
    AddUIEvent<&LeagueLobbyUI::RefeshTopInfo>(E::NotifyApplyData);
    AddUIEvent<&LeagueLobbyUI::RefeshTopInfo>(E::OnLeagueBaseDataUpdate);
    AddUIEvent<&LeagueLobbyUI::RefeshTopInfo>(E::OnLeagueMemberDataUpdate);
    AddUIEvent<&LeagueLobbyUI::OnRole>(E::OnLeagueRoleDataUpdate);
    AddUIEvent<&LeagueLobbyUI::FlyTo>(E::LeagueFlyTo);
    AddUIEvent<&LeagueLobbyUI::FlashSlider>(E::LeagueLobbyFlashSlider);
  }
  void OnCreate() override {
    RefeshTopInfo();
    ShowRedPoint(m_tfManagerRed, FuncType::FUNC_TYPE_LEAGUE_DATING);
    LeagueData().FlyTo = m_sliderExp->GetNode();
  }
  // `numbers`: the page, a LeagueTitleType.
  void OnAsked(const std::vector<int32_t>& numbers) override {
    m_pages->SwichPage(numbers.empty() ? ToInt(LeagueTitleType::Manager) : numbers[0]);
  }

  void OnClickLogBtn() { Open("LeagueLogUI"); }
  void OnClickApprovalBtn() { Open("LeagueApprovalUI"); }
  void OnClickChangeInfoBtn() {
    if (HasRight(kChangeNotice)) Open("ChangeLeagueInfoUI");
  }
  void OnClickChangeNameBtn() {
    if (HasRight(kChangeName)) Open("ChangeLeagueNameUI");
  }
  void OnClickTipBtn() { Open("LeagueLevelDescriptionUI"); }
  void OnClickFlagSettingBtn() { Open("LeagueFlagSettingsUI"); }
  void OnClickManagerBtn() { m_goManagerSetting->SetActive(true); }
  void OnClickCloseManagerSettingBtn() { m_goManagerSetting->SetActive(false); }
  void OnClickViceQuitBtn() { OnClickQuitBtn(); }
  void OnClickQuitBtn() {
    const auto self = LeagueData().GetOwnMemeberEntry();
    if (!self) return;
    const bool isLeader = self->Pos == ToInt(LEAGUE_POS::LEAGUE_POS_LEADER);
    if (isLeader && LeagueData().LeagueMemberData()->MemberCnt > 1) return ShowTip(21150081);
    AskInLeague(G::R(isLeader ? 21150083 : 21150082), {20230016, 20230015},
                [] { LeagueNetMgr::Instance().LeagueLeaveReq(); });
  }
  void OnClickDisbanLeagueBtn() {
    if (!HasRight(kDissolve)) return;
    AskInLeague(G::R(21150084), {texts::kCancel, 20230015}, [window = Handle<LeagueLobbyUI>(this)] {
      if (window) window->Close();
      LeagueNetMgr::Instance().DissolveLeagueReq();
    });
  }

 private:
  // Everybody sees the buttons, but who hasn't got the right reads so before he writes or confirms anything.
  static constexpr int32_t kChangeNotice = 3, kChangeName = 4, kDissolve = 9;
  static bool HasRight(int32_t right) {
    const auto position = LeagueTables().GetLeaguePrivilegeConfig(ToInt(LeagueData().GetOwnPos()));
    const bool isBarred = position && std::ranges::count(position->CareerGrant, right) == 0;
    if (isBarred) ShowTip(kNoRight);
    return !isBarred;
  }

  template <class T>
  void AddPage(LeagueTitleType type, int32_t name, FuncType function) {
    const int32_t id = ToInt(type);
    m_pages->BindChildPage<T>(id, name);
    if (!FuncOpenMgr::Instance().CheckFuncOpen(function)) return;
    m_pages->CreateSingleTab<SwitchTabItem>(id, m_itemTab);
  }
  void OnPage(int32_t, int32_t page) {
    const bool isWages = page == ToInt(LeagueTitleType::Saray);
    m_currencies->SetShowType(
        isWages ? CurrencyType::CURRENCY_DIAMOND : CurrencyType::CURRENCY_GOLD,
        isWages ? CurrencyType::CURRENCY_LEAGUE_CONTRIBUTION : CurrencyType::CURRENCY_DIAMOND);
  }
  void OnRole() { m_pages->SetTabRedNode(ToInt(LeagueTitleType::Build), LeagueData().HaveLeagueBuildRed()); }

  // A short notice stands in the middle of its board, a long one scrolls.
  void ShowNotice(const std::string& notice) {
    m_textNotice->SetText(notice);
    const Vec2 board = m_textNotice->GetNode()->Parent()->Size();
    m_textNotice->GetNode()->GetRect()->SizeDelta.y = std::max(m_textNotice->ContentSize({board.x, 0}).y, board.y);
  }

  void RefeshTopInfo() {
    constexpr int32_t kHighest = 21001232;
    const auto& league = LeagueData().LeagueBaseData();
    if (!league) return;
    m_textLv->SetText(G::R(texts::kLevel, league->Level));
    m_textLeagueName->SetText(league->LeagueName);
    const LEAGUE_POS pos = LeagueData().GetOwnPos();
    const int32_t noNotice = pos < LEAGUE_POS::LEAGUE_POS_NORMAL ? 21150087 : 21150075;
    ShowNotice(league->LeagueNotice.empty() ? G::R(noNotice) : league->LeagueNotice);
    LeagueHelper::SetFlag(m_imgFlag, league->LeagueFlag);
    LeagueHelper::SetTotem(m_imgTotem, league->LeagueTotem, league->LeagueFlag);
    if (const auto level = LeagueTables().GetLeagueGradeConfig(league->Level)) {
      const auto needed = static_cast<float>(level->Exp);
      m_sliderExp->SetValue(needed > 0 ? static_cast<float>(league->Exp) / needed : 1);
      m_textExp->SetText(level->Exp > 0 ? Format("{0}/{1}", league->Exp, level->Exp) : G::R(kHighest));
    }
    m_pages->SetTabRedNode(ToInt(LeagueTitleType::Manager), LeagueData().HaveManageRed());
    m_pages->SetTabRedNode(ToInt(LeagueTitleType::Build), LeagueData().HaveLeagueBuildRed());
    const bool leads = pos == LEAGUE_POS::LEAGUE_POS_LEADER || pos == LEAGUE_POS::LEAGUE_POS_VICE_LEADER;
    m_btnApproval->SetActive(leads || pos == LEAGUE_POS::LEAGUE_POS_ZHANGLAO);  // elders answer applications, too
    m_btnManager->SetActive(leads);
    m_btnQuit->SetActive(pos != LEAGUE_POS::LEAGUE_POS_INVALID && !leads);
    m_btnViceQuit->SetActive(pos == LEAGUE_POS::LEAGUE_POS_VICE_LEADER);
  }

  // What was donated flies to the league's progress, which then flashes, once no rewards cover it any more. The
  // lobby may close with them.
  void FlyTo(Vec3 from, Vec3 target) {
    constexpr float kSeconds = 0.3f;
    if (IsDestroyed()) return;
    if (GetRewardUI::HoldsBack(Delegate<void()>::Fn(this, [=, this] { FlyTo(from, target); }))) return;
    m_imgSpark->SetActive(true);
    Node* spark = m_imgSpark->GetNode();
    spark->SetWorldPosition(from);
    Tween::Cancel(spark);
    Tween::Move(spark, target, kSeconds).Done(Delegate<void()>::Of<&LeagueLobbyUI::OnArrived>(this)).Start();
  }
  void OnArrived() {
    m_imgSpark->SetActive(false);
    FlashSlider();
  }
  // The flash begins anew with each donation.
  void FlashSlider() {
    m_tfProgressEff->SetActive(false);
    m_tfProgressEff->SetActive(true);
  }

  Ref<SwitchPageMgr> m_pages;
  Handle<CurrencyDisplayBlock> m_currencies;
};

void InGame_league_lobby() {
  RegisterLeagueWindows<LeagueLobbyUI>();
  AddApplicationWindows();
  AddSettingWindows();
  AddDescriptionWindows();
}
