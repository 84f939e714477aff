// The levels that give resources: fighting, and sweeping what was won.
#include "base/format.h"
#include "base/number.h"
#include "client/challenges/challenge_data_mgr.h"
#include "client/challenges/res_level_data_mgr.h"
#include "client/challenges/res_level_net_mgr.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/function.h"
#include "features/challenges/page/buy_attempts.h"
#include "features/challenges/res_levels/sweep_offer.h"
#include "game/event/ICommUI.h"
#include "game/event/IResLevelUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/current_player.h"
#include "game/player/player_level_data.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/tips.h"
#include "ui/currency/currency_display_block.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::FuncType;

namespace {
using Page = Ptr<const ResDef::ChallengeConfig>;
using Level = Ptr<const ResDef::ChapterConfig>;

FuncType FunctionOf(Page page) { return FuncType(page->SysOpenID); }
bool HasWon(Level level) { return CurPlayer() && CurPlayer()->LevelData->IsChapterPass(level->ChapterID); }

bool HasWonBefore(Level level) {
  const Level before = LevelTables().GetChapterCfg(level->UnlockChapterCondition[0]);
  return before && HasWon(before);
}
// Whether the level before was won, and the player has come far enough.
bool IsUnlocked(Level level) {
  if (level->UnlockChapterCondition[0] < 1) return true;
  return HasWonBefore(level) && ToInt32(CurPlayer()->Level()) >= level->UnlockLevel;
}
std::string WhyLocked(Level level) {
  constexpr int32_t kWinBefore = 21002040, kFromLevel = 21001050;
  return HasWonBefore(level) ? G::R(kFromLevel, level->UnlockLevel) : G::R(kWinBefore);
}

// Whether the player has an attempt; otherwise he is offered one more.
bool CanStart(Page page) {
  const ResLevelDataMgr& levels = ResLevelDataMgr::Instance();
  const FuncType function = FunctionOf(page);
  if (!levels.HasData(function) || !ChallengeDataMgr::Instance().GetGamePlayCfgBySysOpenID(function)) return false;
  const Attempts attempts = levels.GetAttempts(function);
  if (attempts.Left() > 0) return true;
  const int32_t challenge = page->ChallengeID;
  BuyAttempts(
      attempts, {.UsedUp = 21001200, .LeftToday = 20450009, .Question = 21001201, .CanPay = &CanPayForLevels},
      Delegate<void()>::Fn(&ChallengeNetMgr::Instance(),
                           [challenge] { ChallengeNetMgr::Instance().ChallengeActBuyCountReq(challenge, 1); }));
  return false;
}

void Start(Page page, Level level) {
  if (CanStart(page))
    GameEvent::Get<ICommUI>().ShowChapterStartUI(level->ChapterID, ResDef::LevelDifficultType(level->Difficult),
                                                 false);
}
}  // namespace

struct ResLevelTab : Bound<ResLevelTab, ResLevelTabView, SwitchTabItem> {
  void Init(Page page) {
    if (const auto function = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(page->SysOpenID)))
      SetTabIcon(function->FuncSelectIcon, function->FuncSelectIcon + "2");
    UpdateTabName(page->ChallengeName, false);
    SetGray(!FuncOpenMgr::Instance().CheckFuncOpen(FunctionOf(page)));
  }
};

struct ResLevelItem : Bound<ResLevelItem, ResLevelItemView, UILoopItemWidget<ResLevelItem>> {
  void Init(Page page, Level level) {
    m_page = page;
    m_level = level;
    const bool hasWon = HasWon(level), isOpen = hasWon || IsUnlocked(level);
    m_textLevel->SetText(level->Name);
    UISpriteHelper::SetSprite(m_imgStyle, page->LevelStyle);
    VqUIUitl::SetQexOutlineColor(m_textLevel->GetNode(), ReadColor(page->FuncStrParam1));
    m_btnChallenge->SetActive(isOpen && !hasWon);
    m_btnSweep->SetActive(hasWon);
    m_imgLock->SetActive(!isOpen);
    m_textLock->SetText(isOpen ? "" : WhyLocked(level));
    ShowNeededPower(isOpen);
    ShowRewards(hasWon);
  }

  void OnClickChallengeBtn() {
    if (m_isStrongEnough) return Start(m_page, m_level);
    auto question = MakeQuestion(G::R(21001199), G::R(texts::kNotice));
    question->BtnAction[1] =
        Delegate<void()>::Fn(question.Get(), [page = m_page, level = m_level] { Start(page, level); });
    GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
  }
  void OnClickSweepBtn() {
    if (CanStart(m_page)) ResLevelNetMgr::Instance().ChapterSaoDangReq(m_level->ChapterID);
  }

 private:
  void ShowNeededPower(bool isOpen) {
    constexpr int32_t kNeeds = 20460002;
    const auto needed = ChallengeConfigMgr::Instance().GetResChallengeParamCfg(m_level->ChapterID);
    const auto power = needed ? static_cast<uint64_t>(needed->RecommendFight) : 0;
    m_isStrongEnough = CurPlayer() && CurPlayer()->FightVal >= power;
    m_textFight->SetActive(isOpen);
    m_textFight->SetText(G::R(kNeeds, needed ? TextConfigMgr::Numdispose(power) : "?????"));
    m_textFight->Tint = m_isStrongEnough ? House::Enough : House::Missing;
  }

  void ShowRewards(bool hasWon) {
    ShowVictoryRewards(*this, m_rewards, hasWon ? 0 : m_level->FirstPassBootyID, m_level->ShowBootyID,
                       m_tfRewardContent, m_itemReward);
  }

  Page m_page;
  Level m_level;
  bool m_isStrongEnough = false;
  std::vector<Handle<RewardItem>> m_rewards;
};

struct ResLevelUI : Bound<ResLevelUI, ResLevelUIView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override {
    SetFit(m_rectContainer, true);
    CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
    m_list = CreateWidget<UILoopListViewWidget<ResLevelItem>>(m_scrollRect->GetNode());
  }
  void RegisterEvent() override {
    AddUIEvent<&ResLevelUI::Refresh>(IResLevelUI_Event::OnPlayerResLevelDataUpdate);
  }
  void OnCreate() override {
    ChallengeConfigMgr& challenges = ChallengeConfigMgr::Instance();
    const Page group = challenges.GetChallengeCfgBySysOpenID(FuncType::FUNC_TYPE_REPLICA);
    if (group) m_pages = challenges.GetChallengesByGroupID(group->ChallengeID);
    ShowAll(m_tabs, m_pages, m_tfTabNode, m_itemTab, [&](auto& tab, auto& group, int32_t page) {
      tab.Init(group);
      tab.BindClickEvent(SwitchTabItem::Click::Fn(this, [this, page](auto) { ShowPage(page); }));
    });
  }
  // Without a number the window opens on the page where the player was before his battle.
  void OnAsked(const std::vector<int32_t>& numbers) override {
    ShowPage(numbers.empty() ? ResLevelDataMgr::Instance().EnterResLevelPage : numbers[0]);
  }

  void OnClickOneKeySaoDangBtn() { OfferSweepOfAll(m_pages); }

 private:
  void ShowPage(int32_t page) {
    if (page < 0 || page >= m_pages.Count()) return;
    ResLevelDataMgr::Instance().EnterResLevelPage = m_page = page;
    for (size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->SetState(static_cast<int32_t>(i) == page);
    const Page shown = m_pages[static_cast<size_t>(page)];
    m_levels = LevelTables().GetChapterCfgListByChallengeID(shown->ChallengeID);
    std::ranges::sort(m_levels, {}, [](Level level) { return level->ChapterID; });
    UISpriteHelper::SetSprite(m_imgTitle, shown->Title);
    UISpriteHelper::SetSprite(m_imgBg, shown->Bg);
    UISpriteHelper::SetSprite(m_imgFight, shown->SubTitle);
    Refresh();
    const auto next = std::ranges::find_if_not(m_levels, &HasWon);
    const auto place = next == m_levels.end() ? 0 : next - m_levels.begin();
    m_list->LoopRectView->MovePanelToItemIndex(static_cast<int32_t>(place));
  }

  // The list stays where it is: he may sweep the same level again.
  void Refresh() {
    constexpr int32_t kLeft = 20460001;
    if (m_page < 0) return;
    const ResLevelDataMgr& levels = ResLevelDataMgr::Instance();
    for (size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->SetRedNote(levels.GetRedBySysID(FunctionOf(m_pages[i])));
    const Page page = m_pages[static_cast<size_t>(m_page)];
    m_textLeftCnt->SetText(G::R(kLeft, levels.GetAttempts(FunctionOf(page)).Left()));
    m_textFight->SetText(TextConfigMgr::Numdispose(CurPlayer() ? CurPlayer()->FightVal : 0));
    m_list->ShowAll(m_levels, [page](ResLevelItem& row, Level level) { row.Init(page, level); });
  }

  ChallengeConfigMgr::Cfgs m_pages;
  RowList<ResDef::ChapterConfig> m_levels;
  std::vector<Handle<ResLevelTab>> m_tabs;
  Handle<UILoopListViewWidget<ResLevelItem>> m_list;
  int32_t m_page = -1;
};

void InGame_res_levels() { RegisterWindows<ResLevelUI, ResSweepTipUI>(); }
