/*
 * Turns the numbers of a jump into calls on the UI. A constant table pairs jump ids with
 * functions; FindJumpAction searches it, and the caller runs the result with the whole list, the
 * id at index 0 and the jump's own values from index 1. The actions open windows by name, raise UI
 * events or switch the main page through Features(). A missing number reads as 0, so an action
 * asks Count() only where absent must differ from a given 0. Nothing is returned: a jump that
 * can't go on just stops, at most with a tip.
 */
#include "game/jump/jump_actions.h"

#include "base/number.h"
#include "core/service/upcalls.h"
#include "game/chapter/select_chapter_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IBattleUI.h"
#include "game/event/IChatUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/IElementTowerUI.h"
#include "game/event/IFriendUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/IImmortalCelebrationUI.h"
#include "game/event/IJingJieUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/ILevelUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IShopUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/IThreeStarUI.h"
#include "game/event/ITuJianUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/event/super_welfare_page.h"
#include "game/func_open/func_open_mgr.h"
#include "game/heads/head_data_mgr.h"
#include "game/player/current_player.h"
#include "game/text/tips.h"
#include "proto/shop.h"

using ResDef::ActivityType;
using ResDef::FuncType;
using Id = UiWindowIdEnum;
using P = const JumpParams&;

namespace {
// Number of the tip that JumpLeague shows in place of the league page.
constexpr int32_t kNoLeague = 21150174;

// Windows are opened by name: so the shell doesn't depend on the features it leads to.
void Open(std::string_view window, const std::vector<int32_t>& numbers = {}) {
  // The second argument is the isFull flag, the one difference from OpenFull.
  Upcall<IUiUpcalls>().ShowWindow(window, false, numbers);
}
void OpenFull(std::string_view window, const std::vector<int32_t>& numbers = {}) {
  Upcall<IUiUpcalls>().ShowWindow(window, true, numbers);
}
// Jump numbers are unsigned, while windows and the hooks in Features() take signed ones.
int32_t Int(uint32_t value) { return static_cast<int32_t>(value); }
// The numbers for a window: its page, if the jump names one.
std::vector<int32_t> PageIfGiven(P p) { return p.Count() >= 2 ? std::vector{Int(p[1])} : std::vector<int32_t>(); }

// Tab skips its switch silently without this window, so actions that do more after Tab ask again
// themselves.
bool HasMainUI() { return Upcall<IUiUpcalls>().HasWindow("GameMainUI"); }
// A part of the page: none when the jump doesn't name it.
constexpr int32_t kNoPart = -1;
// p[1] can't tell an absent part from part 0, so the count decides: {60, 0, 5} gives part 0, {40}
// gives -1.
int32_t PartIfGiven(P p) { return p.Count() >= 2 ? Int(p[1]) : kNoPart; }
void Tab(GameMainButton page, int32_t part = kNoPart) {
  if (HasMainUI()) Features().JumpPage(page, part);
}
// No range check takes place: a number goes on as E even when E has no enumerator for it.
template <class E>
E As(uint32_t value) {
  return static_cast<E>(Int(value));
}
const ICommUI& Comm() { return GameEvent::Get<ICommUI>(); }
const IWelfareUI& WelfareEvents() { return GameEvent::Get<IWelfareUI>(); }

// The true leaves it to the manager to tell the player about a closed function, so callers such as
// JumpBoss return without a tip of their own. IsOpenQuietly asks without it.
bool IsOpen(FuncType type) { return FuncOpenMgr::Instance().CheckFuncOpen(type, true); }
bool IsOpenQuietly(FuncType type) { return FuncOpenMgr::Instance().CheckFuncOpen(type); }
bool IsActive(ActivityType type) { return ActivityDataMgr::Instance().IsActivtyOpen(type); }
bool IsActiveOrDelayed(ActivityType type) { return ActivityDataMgr::Instance().IsActivtyOpenAndDelay(type); }
// Returns `isOpen`; if false, the player reads that it isn't open.
bool OrTip(bool isOpen) {
  if (!isOpen) ShowTip(texts::kNotOpenYet);
  return isOpen;
}

// One number carries two flags: mode 1 sets isLimit, 2 sets isRefresh, anything else neither, and
// they are never set together. {10, 4, 9, 2} thus ends in false, true.
void QuickBuy(uint32_t shop, uint32_t currency, uint32_t mode) {
  Comm().ShowCommQuickBuyUI(As<net::ShopType>(shop), As<ResDef::CurrencyType>(currency), mode == 1, mode == 2);
}
// A purchase needs both shop and currency; if either is 0 or absent, as in {10, 4}, nothing opens.
// JumpTeam uses this too, so its jumps keep shop, currency and mode at the same places 1 to 3.
void QuickBuyIfNamed(P p) {
  if (p[1] != 0 && p[2] != 0) QuickBuy(p[1], p[2], p[3]);
}

// 1 to 6 name a page; everything else leads to the shop.
GameMainButton GetGameMainButtonByJumpId(uint32_t value) {
  // An absent page reads as 0 and lands in the shop as well, just like the 9 in {1, 9}.
  return value >= 1 && value <= 6 ? As<GameMainButton>(value) : GameMainButton::BtnShop;
}

// The chapter comes from the current player's progress on normal difficulty. With no player there
// is nothing to ask, and the selection stays as it was.
void SelectUnlockedChapter(ResDef::ChapterType type) {
  if (!CurPlayer()) return;
  auto normal = ResDef::LevelDifficultType::DifficultNormal;
  SelectChapterDataMgr::Instance().ChangeSelectChpater(CurPlayer()->GetCurUnlockChapterID(normal, type, 0), true);
}

// The fight page comes first whatever p[1] says, and only 1 names a part with it. Then 3 selects
// the teamwork chapter, and 2 the team's chapter or else the normal one. {70, 2, 1} without a team
// chapter: page without a part, normal chapter, then p[2] == 1 switches again, now to part 1.
void JumpMainLevelPage(P p) {
  constexpr uint32_t kMatch = 1, kStart = 2, kTeamwork = 3;
  Tab(GameMainButton::BtnFight, p[1] == kMatch ? Int(kMatch) : kNoPart);
  // Tab has skipped its own switch by now; this keeps the chapter from changing without the main
  // window.
  if (!HasMainUI()) return;
  if (p[1] == kTeamwork) return SelectUnlockedChapter(ResDef::ChapterType::CHAPTER_TYPE_TEAM_WORK);
  if (p[1] != kStart) return;
  int32_t teamChapter = Features().TeamChapter();
  // The team's chapter goes before the player's own, and p[2] then has no effect.
  if (teamChapter != 0) return GameEvent::Get<ILevelUI>().OnSelectChapter(teamChapter, true);
  SelectUnlockedChapter(ResDef::ChapterType::CHAPTER_TYPE_NORMAL);
  if (p[2] == kMatch) Tab(GameMainButton::BtnFight, Int(kMatch));
}

// A bare {30} opens the page, but what lies behind it needs three numbers: {30, 6} stops at the
// page, {30, 6, 0} goes on to the missions.
void JumpHomePage(P p) {
  Tab(GameMainButton::BtnHome);
  const IHomeUI& home = GameEvent::Get<IHomeUI>();
  if (p.Count() < 3) return;
  if (p[1] == 6) return home.ShowHomeMissionUI();
  if (p[1] == 5) return home.ShowHomeShopUI(As<net::ShopType>(p[2]));
  // With p[1] at 0 the choice moves to p[2]; a number not listed below ends at the home page.
  if (p[1] != 0) return;
  constexpr uint32_t kNeighbour = 3, kFriends = 1;
  if (p[2] == kNeighbour) return home.ShowHomeNeighbourUI(As<HomeNeighboursUIPageType>(kFriends));
  if (p[2] == 1 || p[2] == 2 || p[2] == 4) Features().OperateFarmLand(Int(p[2]));  // plant, manure, upgrade
}

// Two ways in: a p[1] other than 0 is an activity type and goes out as an event, while 0 opens the
// window directly. There {55, 0, 7} passes 7 and {55} passes no number at all.
void JumpElementTower(P p) {
  if (!IsOpen(FuncType::FUNC_TYPE_ELEMENT_TOWER) || !HasMainUI()) return;
  if (p[1] != 0) return GameEvent::Get<IElementTowerUI>().ShowElementTowerUI(As<ActivityType>(p[1]));
  OpenFull("ElementTowerMainUI", p[2] != 0 ? std::vector{Int(p[2])} : std::vector<int32_t>());
}

// Shop and coin come from the table's row; the jump only decides with p[1] == 1 whether the
// purchase opens over the boss window, as {101, 1} does.
void JumpBoss(P p, FuncType function, std::string_view window, net::ShopType shop, ResDef::CurrencyType coin) {
  if (!IsOpen(function)) return;
  OpenFull(window);
  if (p[1] == 1) Comm().ShowCommQuickBuyUI(shop, coin, false, false);
}

// The function's number is also the play type of the room: {102, 4, 9, 1} enters room 110, then
// offers shop 4 with currency 9. Only the offer needs the main window.
void JumpTeam(P p, FuncType function) {
  if (!IsOpen(function)) return;
  Features().EnterTeamRoom(ToInt(function));
  if (HasMainUI()) QuickBuyIfNamed(p);
}

// The function is asked quietly because OrTip gives one common tip, whether function or activity
// is the reason.
void JumpPass(P p, FuncType function, ActivityType activity) {
  if (!OrTip(IsOpenQuietly(function) && IsActive(activity))) return;
  Open("ZhanLingMainUI", p.Count() >= 2 ? std::vector{Int(p[1]), 0} : std::vector<int32_t>());
}

// Without a league the tip is all that happens. Otherwise the league page opens and p[1] picks
// what follows; 0 or an unlisted number leaves just the page. 5 is a short form: {218, 5} clicks
// the same scene item as {218, 2, 3}.
void JumpLeague(P p) {
  if (!Features().HasLeague()) return ShowTip(kNoLeague);
  Tab(GameMainButton::BtnLeague);
  constexpr uint32_t kShop = 3;
  const ILeagueUI& league = GameEvent::Get<ILeagueUI>();
  switch (p[1]) {
    case 1: return Open("LeagueMissionUI");
    case 2: return league.ClickSceneItem(As<LeagueTitleType>(p[2]));
    case 4: return GameEvent::Get<IChatUI>().ShowLeagueChat();
    case 5: return league.ClickSceneItem(As<LeagueTitleType>(kShop));
    case 6: return Features().ShowLeagueBossPlan();
  }
}

// ActionJump is a plain function pointer, so a lambda in the table can't capture anything and
// works only with p and what is reachable globally.
struct Row {
  Id JumpId;
  ActionJump Action;
};
// The search stops at the first match, so a second row with the same id would never run; apart
// from that the order has no meaning. An id without a row, such as ShowYunYing, has no action.
constexpr Row kActions[] = {
    {Id::GameMainUI, [](P p) { Tab(GetGameMainButtonByJumpId(p[1])); }},
    {Id::CommQuickBuyUI, QuickBuyIfNamed},
    {Id::RoleStyleSetting, [](P p) { UIJumpHelper::JumpEquipPageFuncBtn(EquipBtnType::Style, p[1], p[2]); }},
    {Id::MainShopPage,
     [](P p) {
       // Page 0 or none opens nothing here, while in the GameMainUI jump it leads to the shop.
       if (HasMainUI() && p[1] != 0) {
         GameEvent::Get<IShopLogicEvent>().JumpMainShop(As<ShopSubPageType>(p[1]), Int(p[2]));
       }
     }},
    {Id::ElementTowerUI, JumpElementTower},
    {Id::RealTimeBattleUI, [](P) { Tab(GameMainButton::BtnGamePlay); }},
    {Id::MainLevelPage, JumpMainLevelPage},
    {Id::Plant, [](P p) { Tab(GameMainButton::BtnPlant, PartIfGiven(p)); }},
    {Id::EquipPage,
     [](P p) {
       Tab(GameMainButton::BtnEquip, PartIfGiven(p));
       // {60, 2, 5, 0} shows part 2, then acts as button 5 with the value 0. {60, 0, 5} is one
       // number short and stays on the page.
       if (HasMainUI() && p.Count() >= 4) UIJumpHelper::JumpEquipPageFuncBtn(As<EquipBtnType>(p[2]), p[3], 0);
     }},
    {Id::HomePage, JumpHomePage},
    {Id::AoShuMainUI,
     [](P p) {
       if (IsOpen(FuncType::FUNC_TYPE_AO_SHU)) OpenFull("AoShuMainUI", PageIfGiven(p));
     }},
    {Id::ShengWuDrawCard,
     [](P) {
       // Same window as ShengWuMainPage, but its number is fixed and those of the jump are
       // ignored.
       if (OrTip(IsOpen(FuncType::FUNC_TYPE_SHENGWU_DRAWCARD))) OpenFull("ShengWuMainUI", {1});
     }},
    {Id::ClothFashion, [](P p) { OpenFull("FashionUI", PageIfGiven(p)); }},
    {Id::EquipDevelopMainUI,
     [](P p) {
       // Only the first of the four numbers comes from the jump. EquipDisassembleUI and the
       // DuanZao button open this window with the same last three, so a change to its numbers
       // concerns all of them.
       OpenFull("EquipDevelopMainUI", p.Count() >= 2 ? std::vector{Int(p[1]), 1, 1, 6} : std::vector<int32_t>());
     }},
    {Id::MainTourUI, [](P) { Open("MainTourUI"); }},
    {Id::TuJianMainUI,
     [](P p) {
       if (p.Count() >= 2) GameEvent::Get<ITuJianUI>().ShowTuJianUI(As<net::TuJianType>(p[1]));
     }},
    {Id::PetUI, [](P) { OpenFull("PetMainUI"); }},
    {Id::ChatUI, [](P) { Comm().ShowWorldChatUI(); }},
    {Id::FriendUI, [](P) { GameEvent::Get<IFriendUI>().ShowFriendUI(As<FriendUITabType>(0)); }},
    {Id::EquipDisassembleUI,
     [](P) {
       OpenFull("EquipDevelopMainUI", {5, 1, 1, 6});
       // Comes after the new window is shown; no other action closes a window.
       Upcall<IUiUpcalls>().CloseWindow("EquipCompareTipsUI");
     }},
    {Id::GunUI, [](P) { OpenFull("WeaponUI"); }},
    {Id::TrialMainUI,
     [](P) {
       Tab(GameMainButton::BtnGamePlay);
       if (HasMainUI()) GameEvent::Get<IBattleUI>().ShowTrialMainUI();
     }},
    {Id::DrawCard,
     [](P p) {
       Tab(GameMainButton::BtnFight);
       if (HasMainUI()) {
         // Missing numbers go out as 0: {110, 2} asks for page 2 and box 0.
         GameEvent::Get<IDrawCardUI>().ShowDrawCardMainUI(As<DrawCardUIPageType>(p[1]), Int(p[2]));
       }
     }},
    {Id::UpPoolCenter,
     [](P p) {
       Tab(GameMainButton::BtnFight);
       // Unlike DrawCard, a missing page raises no event here, while a given 0 does.
       if (HasMainUI() && p.Count() >= 2) WelfareEvents().ShowUpPoolUI(As<UpPoolPageType>(p[1]));
     }},
    {Id::Welfare,
     [](P p) {
       constexpr int32_t kEveryDaySign = 2;
       // 0 and absent both mean the default, so {192, 0, 0, 0} opens with 2 and 0; later numbers
       // are dropped.
       Open("WelfareMainUI", {p[1] != 0 ? Int(p[1]) : kEveryDaySign, 0});
     }},
    {Id::WorldBoss,
     [](P p) {
       JumpBoss(p, FuncType::FUNC_TYPE_WORLD_BOSS, "WorldBossUI", net::ShopType::SHOP_TYPE_WORLD_BOSS,
                ResDef::CurrencyType::CURRENCY_BOSS_COIN);
     }},
    {Id::CrossWorldBoss,
     [](P p) {
       JumpBoss(p, FuncType::FUNC_TYPE_CROSS_WORLD_BOSS, "CrossWorldBossUI",
                net::ShopType::SHOP_TYPE_CROSS_WORLD_BOSS, ResDef::CurrencyType::CURRENCY_CROSS_WOLRD_BOSS_COIN);
     }},
    {Id::Teamwork, [](P p) { JumpTeam(p, FuncType::FUNC_TYPE_TEAM_WORK); }},
    {Id::SquareTurnTable, [](P) { Open("SquareTurnTableUI"); }},
    {Id::BuyPowerUI,
     [](P) {
       if (HasMainUI()) GameEvent::Get<IShopUI>().ShowBuyPowerUI();
     }},
    {Id::WorldChatCenter,
     [](P) {
       Tab(GameMainButton::BtnFight);
       if (HasMainUI()) Comm().ShowWorldChatUI();
     }},
    {Id::MonthlyCardUI, [](P) { WelfareEvents().ShowSuperWelfareUI(SuperWelfarePageType::MonthlyCard); }},
    {Id::AdCard, [](P) { WelfareEvents().ShowSuperWelfareUI(SuperWelfarePageType::AdCard); }},
    {Id::YongPan,
     [](P p) {
       if (OrTip(IsActiveOrDelayed(ActivityType::ACTIVITY_TYPE_PEAK_ACT))) Open("YongPanCenterUI", PageIfGiven(p));
     }},
    {Id::DailySpecialsMainUI,
     [](P p) {
       // OrTip stands first, so a closed activity is reported even without the main window, whose
       // absence ends the jump silently.
       if (!OrTip(IsActiveOrDelayed(ActivityType::ACTIVITY_TYPE_DAILY_TEHUI_ACT)) || !HasMainUI()) return;
       Tab(GameMainButton::BtnFight);
       if (p.Count() >= 2) WelfareEvents().ShowDailySpecialsMainUI(As<DailySpecialsActType>(p[1]), 0);
     }},
    {Id::TeamZhanLing,
     [](P) {
       if (OrTip(IsOpenQuietly(FuncType::FUNC_TYPE_TEAM_ZHANLING) &&
                 IsActive(ActivityType::ACTIVITY_TYPE_TEAM_WORK_ZHAN_LING_ACT))) {
         GameEvent::Get<ITeamUI>().OpenTeamZhanLingMainUI(As<TeamElementZhanLingType>(1));
       }
     }},
    {Id::ThreeStarChallengeUI,
     [](P) {
       // A closed function ends this jump without a word, as the quiet check has no OrTip around
       // it.
       if (IsOpenQuietly(FuncType::FUNC_TYPE_THREE_STAR)) GameEvent::Get<IThreeStarUI>().OpenChallengeUI();
     }},
    {Id::ShotArrowUI,
     [](P p) {
       if (IsOpenQuietly(FuncType::FUNC_TYPE_XIAN_JIE_ACT) && IsActive(ActivityType::ACTIVITY_TYPE_XIANJIE_ACT)) {
         GameEvent::Get<IImmortalCelebrationUI>().ShowImmortalCelebrationMainUIByPage(
             As<ImmortalCelebrationTab>(p[1]));
       }
     }},
    {Id::StarSkyWish,
     [](P p) {
       if (!IsOpen(FuncType::FUNC_TYPE_STAR_SKY_WISH) || !HasMainUI()) return;
       Tab(GameMainButton::BtnFight);
       if (p.Count() >= 2) WelfareEvents().ShowStarSkyWishUI(As<StarSkyWishPageType>(p[1]));
     }},
    {Id::ElementEngraveUI,
     [](P) {
       if (IsOpen(FuncType::FUNC_TYPE_ELEMENT_ENGRAVE)) OpenFull("ElementEngraveUI");
     }},
    {Id::ShengWuDirection,
     [](P p) {
       JumpPass(p, FuncType::FUNC_TYPE_SHENGWU_ZHANLING, ActivityType::ACTIVITY_TYPE_SHENGWU_ZHAN_LING_ACT);
     }},
    {Id::PvpDuelChallenge,
     [](P) {
       if (IsOpen(FuncType::FUNC_TYPE_PVP_DUEL)) GameEvent::Get<IPvpUI>().ShowPvpMainUI();
     }},
    {Id::ShengWuMainPage,
     [](P p) {
       if (OrTip(IsOpen(FuncType::FUNC_TYPE_SHENGWU))) OpenFull("ShengWuMainUI", PageIfGiven(p));
     }},
    {Id::PvpZhanLingDirection,
     [](P p) { JumpPass(p, FuncType::FUNC_TYPE_PVP_ZHANLING, ActivityType::ACTIVITY_TYPE_PVP_ZHANGLING); }},
    {Id::LeagueJump, JumpLeague},
    {Id::TeamHell, [](P p) { JumpTeam(p, FuncType::FUNC_TYPE_TEAM_HELL); }},
};
// Adding or removing a row means changing this number too, so a row can't get lost unnoticed.
static_assert(std::size(kActions) == 46);
}  // namespace

ActionJump FindJumpAction(uint32_t jumpId) {
  for (const Row& row : kActions) {
    // Compared unsigned, since the enum is signed and the ids from the tables aren't.
    if (static_cast<uint32_t>(row.JumpId) == jumpId) return row.Action;
  }
  return nullptr;
}

// What the two values mean depends on the button: a page and its value for Style, a window number
// and a FuncType for JingJie; the others ignore them. The EquipPage jump passes 0 as param2, so it
// never selects an awake page.
void UIJumpHelper::JumpEquipPageFuncBtn(EquipBtnType type, uint32_t param1, uint32_t param2) {
  switch (type) {
    case EquipBtnType::Gun: return OpenFull("WeaponUI");
    case EquipBtnType::Fashion: return OpenFull("FashionUI");
    case EquipBtnType::Pet: return OpenFull("PetMainUI");
    case EquipBtnType::Style:
      // Set before the event, so whoever handles it finds the flag already true.
      HeadDataMgr::Instance().IsStyleBtnRedViewedOnce = true;
      return GameEvent::Get<IRoleStyleSettingUI>().ShowRoleStyleSettingUI(As<RoleStyleSettingPageType>(param1),
                                                                          param2);
    case EquipBtnType::DuanZao: return OpenFull("EquipDevelopMainUI", {1, 1, 1, 6});
    case EquipBtnType::JingJie:
      OpenFull("JingJieUI", {Int(param1)});
      // The selection follows the opening of its window; 0 means that none is wanted.
      if (param2 != 0) GameEvent::Get<IJingJieUI>().OnAwakePageSelect(As<FuncType>(param2));
      return;
    case EquipBtnType::FuWen: return OpenFull("FuWenUI", {1, 0});
    case EquipBtnType::KeYin: return OpenFull("ElementEngraveUI");
    case EquipBtnType::AoShu: return OpenFull("AoShuMainUI", {2});
    case EquipBtnType::ShengWu: return OpenFull("ShengWuMainUI");
    case EquipBtnType::Huashen: return OpenFull("BianShenUI");
    // None, Max and table numbers beyond the enum end here, as As lets them through.
    default: return;
  }
}
