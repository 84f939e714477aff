// Opens and closes all windows of the game, and checks them as players meet them.
#include "base/console.h"
#include "base/file.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "core/resources/vq_resources.h"
#include "core/service/key_store.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "engine/layout/layouts.h"
#include "engine/platform/recording_platform.h"
#include "engine/scene/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input.h"
#include "engine/ui/pointer.h"
#include "engine/ui/screen.h"
#include "engine/ui/stage.h"
#include "engine/ui/text.h"
#include "features/battle/main/battle_ui_controller.h"
#include "game/event/IBattleUI.h"
#include "game/event/IBianShenUI.h"
#include "game/event/ICatacombsTreasureUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IEquipUI.h"
#include "game/event/IHolidayActUI.h"
#include "game/event/IMailUI.h"
#include "game/event/IStarSkyWishUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/features.h"
#include "game/tables/guide_cfg_mgr.h"
#include "game/team/team_sys.h"
#include "program/heard_exceptions.h"
#include "program/random_taps.h"
#include "program/shell/base_lib_mgr.h"
#include "program/shell/game_layouts.h"
#include "program/shell/game_logic.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"
#include "program/window_samples.h"
#include "proto/item.h"
#include "ui/popup/common_buy_lv_ui.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

#include <gtest/gtest.h>

#include <optional>

namespace {
// Brings up the stage, the layouts and the game's logic, but no server and no player. Tests that
// need somebody logged in use NewPlayer instead.
struct GameWindows : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    Settings::Open("content/sample_deployment.txt");
    Stage::Open();
    OpenGameLayouts();
    GameLogicMain::Init();
  }

  // Moves the game on in frames of 0.05 seconds, so Run(1) takes about twenty. Any rest above zero
  // costs a whole frame, so even the shortest time runs one.
  static void Run(float seconds) {
    for (; seconds > 0; seconds -= 0.05f) Frame::Run(0.05f);
  }
  // Listens from before SetUp until the test is over. Tests expect its text to be empty.
  HeardExceptions Heard;
};

// Every window can be opened without being told what to show, and leaves nothing in memory.
TEST_F(GameWindows, AllOpenAndClose) {
  for (const WindowClass& each : WindowClasses()) {
    // One round: show the window, let it run for a second, close it, and count the objects that
    // are still alive.
    auto openAndClose = [&] {
      Handle<UIWindow> window = each.Show(UISys::Mgr(), {}, false, true);
      EXPECT_TRUE(window) << each.Name;
      Run(1);
      if (window) window->Close();
      // Waits at least half a second, and then for as long as a tip is on the screen. The objects
      // of an open tip would otherwise be counted as left behind by this window.
      do Run(0.5f);  // an earlier window may hear now that nobody answers it
      while (UISys::Mgr().GetUIWindowByType("TipUI"));
      return LiveObjectCount();
    };
    openAndClose();  // the first time reads the layout, and fills what managers keep
    // The second round gives the measure and the third must match it exactly. A window that leaves
    // one object each time would count n here and n + 1 below.
    size_t before = openAndClose();
    EXPECT_EQ(openAndClose(), before) << each.Name << " leaves objects behind";
    // Asked inside the loop, so that a failure names the window that was open.
    EXPECT_EQ(Heard.Take(), "") << each.Name;
  }
}

// The node's rectangle on the screen, from two opposite corners. Local places are measured from
// the pivot: with pivot (0.5, 0.5) and size 100 x 40 the corners are (-50, -20) and (50, 20)
// before they become places on the screen.
Area PlaceOf(const Node& node) {
  const Vec2 pivot = node.GetRect()->Pivot;
  return {LocalToScreen(node, Vec2{} - pivot * node.Size()),
          LocalToScreen(node, (Vec2{1, 1} - pivot) * node.Size())};
}

// Also the button that closes the window leaves it free.
TEST_F(GameWindows, ShowMoneyBelowANotch) {
  constexpr float kNotch = 90;
  RecordingPlatform& phone = RecordingPlatform::Install();
  phone.Insets.Top = kNotch;
  // Counts the windows with a purse, because the loop alone would also pass if the node were
  // renamed and none were found.
  int32_t seen = 0;
  for (const WindowClass& each : WindowClasses()) {
    Handle<UIWindow> window = each.Show(UISys::Mgr(), {}, false, true);
    Run(0.1f);
    // A window that doesn't show is passed over here; AllOpenAndClose is the test that reports it.
    if (!window) continue;
    if (const Node* purse = window->m_go->FindBelow("CurrencyDisplayBlock")) {
      ++seen;
      // Heights grow upwards, so the purse's upper edge must stay under the screen's height less
      // the notch. On a screen 1334 high that is 1244, with half a unit allowed for rounding.
      EXPECT_LE(PlaceOf(*purse).Max.y, Screen::Size().y - kNotch + 0.5f) << each.Name;
      const Node* cross = window->m_go->FindBelow("m_btnClose");
      for (const Node* counter : purse->FindBelow("layout")->Children()) {
        // Hidden buttons and counters can't be in each other's way.
        if (!cross || !cross->Active() || !counter->Active()) continue;
        // Only the number of a counter is compared with the closing button, not the whole counter,
        // so its background may reach under the button.
        EXPECT_TRUE(PlaceOf(*cross).Cut(PlaceOf(*counter->Find("m_textVal"))).Empty()) << each.Name;
      }
    }
    window->Close();
    Run(0.1f);
  }
  EXPECT_GT(seen, 30);
  // The platform outlives this function, so the notch is taken away again.
  phone.Insets = {};
}

// Opens what the controller lists as windows of a battle, sends the one event that ends them, and
// looks for each by its name. A window that is missing in that list would stay open after a
// battle, so the list itself is checked too.
TEST_F(GameWindows, NoneOfABattleOutlivesIt) {
  std::vector<std::string_view> open;
  for (std::string_view name : BattleUIController::Windows()) {
    // A listed name may have no class, or its window may not open. Only those that did open are
    // looked for at the end, and the count below keeps that from becoming too few.
    const WindowClass* each = FindWindowClass(name);
    if (each && each->Show(UISys::Mgr(), {}, false, true)) open.push_back(name);
    Run(0.1f);
  }
  EXPECT_GT(open.size(), 15u);
  for (const WindowClass& each : WindowClasses()) {
    // The check in the other direction: a registered window whose name begins with "Battle" must
    // be in the controller's list. Whoever adds such a window has to add it there as well.
    const bool isListed = std::ranges::count(BattleUIController::Windows(), each.Name) > 0;
    EXPECT_TRUE(isListed || !std::string_view(each.Name).starts_with("Battle")) << each.Name;
  }
  GameEvent::Get<IBattleUI>().CloseAllBattleUI(true);
  // Gives the windows half a second to go before they are looked for.
  Run(0.5f);
  for (std::string_view name : open) EXPECT_FALSE(UISys::Mgr().GetUIWindowByType(name)) << name;
}

// Every window's layout has a registered class. The test above finds only registered ones.
TEST_F(GameWindows, AllAreRegistered) {
  for (const std::string& path : Layouts::Paths()) {
    // A layout counts as a window if it lies under "UI/" and has a Canvas at its root. Other
    // layouts there are only parts of windows.
    bool isWindow = path.starts_with("UI/") && Layouts::Find(path)->Get<Canvas>();
    // Cuts off the first folder, so "UI/MailUI" becomes "MailUI". A path without a slash stays
    // whole, since npos + 1 is 0.
    std::string name = path.substr(path.find('/') + 1);
    if (!isWindow || name.ends_with("SampleUI") || name == "ModalSprite") continue;
    EXPECT_TRUE(FindWindowClass(name)) << name << " is missing in the InGame function of its room";
  }
}

// The chat is left out: it draws typed text itself, with emojis.
TEST_F(GameWindows, InputsShowWhatIsTyped) {
  for (const std::string& path : Layouts::Paths()) {
    for (const Input* input : Layouts::Find(path)->GetAll<Input>()) {
      const Node& node = *input->GetNode();
      // An input writes into the node it names in Shows. If it names none, its child called "Text"
      // is expected to have the Text.
      const Node* text = input->Shows ? input->Shows.Get() : node.Find("Text");
      EXPECT_TRUE((text && text->Get<Text>()) || node.Name == "m_inputChat") << path << " " << node.Name;
    }
  }
}

// If somebody renames a button, the steps of the tutorial that point at it would fail.
TEST_F(GameWindows, StepsOfTheTutorialPointAtWhatIsThere) {
  const auto& guides = GuideTables().GetForceGuideConfigs();
  ASSERT_FALSE(guides.empty());
  for (Ptr<const ResDef::ForceGuideConfig> guide : guides) {
    // The guides of groups 105 to 108 have no steps in the table. Any other guide must have at
    // least step 1.
    const bool isRunByCode = guide->GroupID >= 105 && guide->GroupID <= 108;
    auto step = isRunByCode ? nullptr : GuideTables().GetSequenceCfg(guide->GuideID, 1);
    EXPECT_TRUE(step || isRunByCode) << guide->GuideID;
    // Follows the chain of steps by NextSeqID, where 0 marks the last one.
    for (; step;
         step = step->NextSeqID ? GuideTables().GetSequenceCfg(guide->GuideID, step->NextSeqID) : nullptr) {
      // The first two parameters of a step are read as a window and a node in it. Names that don't
      // begin with "m_" aren't checked.
      const std::string &window = step->GuideParam[0], &node = step->GuideParam[1];
      if (!node.starts_with("m_")) continue;
      EXPECT_TRUE(FindWindowClass(window)) << window;
      const auto paths = Layouts::Paths();
      // The node may be in any layout, not just in that of the window named by the step. So this
      // finds a name that is gone everywhere, but not one that has moved to another window.
      EXPECT_TRUE(
          std::ranges::any_of(paths, [&](const auto& path) { return Layouts::Find(path)->FindBelow(node); }))
          << guide->GuideID << " points at " << node;
    }
  }
}

// The game with the sample deployment. A player for whom all functions are open is on the main screen.
struct NewPlayer : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    Settings::Open("content/sample_deployment.txt");
    Stage::Open();
    OpenGameLayouts();
    World.emplace(OpenedFile(Settings::Get("stand_in")).ReadAll());
    // Set before the player walks in, so that the role made for him already begins at this level.
    World->Server().BeginRoles({.Level = kLevelOfSamples});
    BaseLibMgr::InitLib();
    VqKeyStore::RegistImp(nullptr);
    VqResources::LoadScene("SceneMain", false);
    Player.emplace(&World->Server());
    // A fatal failure in SetUp keeps GoogleTest from running the test's body, so tests can rely on
    // a player who is in the game.
    ASSERT_TRUE(WalkIn(*Player));
  }
  // Replaces the player by the one of another account. Callers count upwards to get an account not
  // used before. False if the old one can't leave or the new one can't get in.
  bool MakeWayFor(const std::string& account) {
    World->Server().Command("festival 0");  // ends events, so that other activities have room
    return WalkOut(*Player) && WalkInAgain(*Player, account);
  }

  // World stands before Player because Player keeps a pointer to its server: members are destroyed
  // in reverse order, so the player goes first.
  std::optional<StandInWorld> World;
  std::optional<SamplePlayer> Player;
  HeardExceptions Heard;
};

// Each sample shows its window to a new player, because others may have used up what it needs. With checkers that
// takes long, so several tests share the samples.
constexpr size_t kShares = 8;
// The parameter is the number of the share, from 0 to kShares - 1.
struct WindowSamplesTest : NewPlayer, testing::WithParamInterface<size_t> {};
INSTANTIATE_TEST_SUITE_P(Shares, WindowSamplesTest, testing::Range(size_t(0), kShares));

TEST_P(WindowSamplesTest, AllShowTheirWindows) {
  int32_t newcomer = 100;
  // Share 3 takes the samples 3, 11, 19 and so on. Together the eight shares show each sample
  // exactly once, and a new sample falls into one of them by itself.
  for (size_t i = GetParam(); i < WindowSamples().size(); i += kShares) {
    const WindowSample* sample = WindowSamples()[i];
    // What follows the slash only tells samples of one window apart: "GameMainUI/role" opens
    // GameMainUI. Without a slash find gives npos, and the whole name is kept.
    std::string_view name = sample->Name.substr(0, sample->Name.find('/'));
    EXPECT_TRUE(sample->Show(*Player)) << sample->Name;
    EXPECT_TRUE(Walker::IsOpen(name)) << sample->Name;
    Pointer::Cancel();  // some samples hold a finger down
    ASSERT_TRUE(MakeWayFor(std::to_string(++newcomer))) << sample->Name;
    // Comes after the change of players, so that exceptions raised while this window closes are
    // still counted against its sample.
    EXPECT_EQ(Heard.Take(), "") << sample->Name;
  }
}

// Events that the game handles, but nothing sends yet. Each must change its window as it should.
struct HeardEvent {
  std::string_view Sample;  // opened before the event is sent
  // A plain function pointer, so the lambdas in the table can't capture anything.
  void (*Send)();
  std::string_view Seen;  // a window that is open then, or a node that is changed back; with "-" it is gone
};
const ICommUI& Comm() { return GameEvent::Get<ICommUI>(); }
const IWelfareUI& Welfare() { return GameEvent::Get<IWelfareUI>(); }
using enum ResDef::CurrencyType;
// The order matters where Sample is empty: such a row goes on with the screen that the row before
// has left. The second row, for one, needs the GameLoadingUI that the first has opened.
constexpr HeardEvent kHeardEvents[] = {
    {"", [] { Comm().ShowGameLoadingUI({}); }, "GameLoadingUI"},
    {"", [] { Comm().OnGameLoadFinish(); }, "-GameLoadingUI"},
    {"GameLoadingUI", [] { Comm().CloseGameLoadingUI(); }, "-GameLoadingUI"},
    {"LoadingUI", [] { Comm().UpdateLoadingUITips("nearly"); }, "LoadingUI/m_textTips"},
    {"", [] { Comm().ShowAsyncWaitUITip("AnyUI", "soon"); }, "AsyncWaitingUI"},
    {"",
     [] {
       CommonBuyLvUIParam levels;
       levels.m_maxLv = 1;
       levels.m_awardItemList = {SampleRewards(1)};
       levels.m_costNumList = {5};
       levels.costType = CURRENCY_GOLD;
       Comm().ShowCommonBuyLvUI(levels);
     },
     "CommonBuyLvUI"},
    {"", [] { Comm().ShowChangeNameUI(); }, "ChangePlayerInfoUI"},
    {"NotEnoughConfirmUI", [] { Comm().CloseNotEnoughConfirmUI(); }, "-NotEnoughConfirmUI"},
    {"ButtonTipTitleConfirmUI", [] { Comm().CloseTipTitleConfirmUI(); }, "-ButtonTipTitleConfirmUI"},
    {"GameMainUI", [] { Comm().SetMainPageDisplayBlock(CURRENCY_GOLD, CURRENCY_GOLD, CURRENCY_GOLD); },
     "-GameMainUI/DiamondDisplayBlockItem"},
    {"GameMainUI", [] { Comm().SetIsMainPageDisplayBlockActive(false); }, "-GameMainUI/GoldDisplayBlockItem"},
    {"GameMainUI/role", [] { GameEvent::Get<IEquipUI>().ChangeUsingPage(1); }, "GameMainUI/m_goEmpty"},
    {"BianShenFosterMainUI/levels", [] { GameEvent::Get<IBianShenUI>().UpdateWearSchemeUI(); },
     "BianShenFosterMainUI/m_textCurFight"},
    {"StarSkyWishMainUI/market", [] { GameEvent::Get<IStarSkyWishUI>().NotifyStarSkyWishMarketData(); },
     "StarSkyWishMainUI/m_textLeft"},
    {"GameMainUI/shop_goods", [] { Welfare().UpdatePrivilegeCard(); }, "GameMainUI/m_textAdvert"},
    {"GameMainUI/shop_goods", [] { Comm().AdCfgChg(); }, "GameMainUI/m_textAdvert"},
    {"HolidayActUI", [] { GameEvent::Get<IHolidayActUI>().CloseHolidayActUI(); }, "-HolidayActUI"},
    {"HolidayFestivalZlBuyUI", [] { GameEvent::Get<IHolidayActUI>().OnSpringWarOrderDataChange(); },
     "HolidayFestivalZlBuyUI/m_textPrice"},
    {"CatacombsMainUI", [] { GameEvent::Get<ICatacombsTreasureUI>().OnPlayAllLeftoverEffect(); },
     "CatacombsMainUI/m_textCurrLevel"},
    {"YongPanCenterUI", [] { Welfare().YongPanClickPlayOneBtn(); }, "GetRewardUI"},
    {"YongPanCenterUI", [] { Welfare().YongPanClickPlayTenBtn(); }, "GetRewardUI"},
    {"YongPanCenterUI", [] { Welfare().ShowYongPanGiftPage(); }, "YongPanCenterUI/YongPanGiftPage"},
    {"", [] { GameEvent::Get<IMailUI>().ShowMailLinkUI("News", "https://example.com"); }, "MailLinkUI"},
    {"TeamworkUI", [] { GameEvent::Get<ITeamUI>().UpdateTeamPlayerInfo(); }, "TeamworkUI/m_textTitle"},
    {"TeamworkUI", [] { GameEvent::Get<ITeamUI>().JumpToUI(TeamPlayType::Team, TeamPlayType::EmTeam); },
     "EmTeamworkUI"},
    {"EmTeamworkUI", [] { GameEvent::Get<ITeamUI>().JumpToUI(TeamPlayType::EmTeam, TeamPlayType::Team); },
     "-EmTeamworkUI"},
};

// Each row is tried in the same way: open the sample, spoil the node that the event should
// restore, make sure that it counts as unseen, send the event, and wait until that has changed.
// Rows with "-" spoil nothing and wait for something visible to go.
TEST_F(NewPlayer, SeesWhatEventsAreFor) {
  constexpr std::string_view kSpoilt = "spoilt";
  int32_t newcomer = 100;
  for (const HeardEvent& each : kHeardEvents) {
    const bool isGone = each.Seen.starts_with('-');
    // "-GameMainUI/GoldDisplayBlockItem" gives the path "GameMainUI/GoldDisplayBlockItem" and the
    // window "GameMainUI". For a window alone, path and window are the same.
    const std::string_view path = each.Seen.substr(isGone ? 1 : 0), window = path.substr(0, path.find('/'));
    // Once set, this node is used without a new search. The search passes over hidden nodes, so it
    // would miss one that was hidden here, or find another of the same name.
    Handle<Node> spoilt;
    // Finds the first shown node of the name: hidden ones are templates.
    const auto node = [&]() -> Node* {
      const Handle<UIWindow> open = UISys::Mgr().GetUIWindowByType(window);
      // The spoilt node comes first, then nothing if the window isn't open, then the window's root
      // if the path names no node in it. Only the remaining case needs a search.
      if (spoilt || !open || window == path) return spoilt ? spoilt.Get() : open ? open->m_go.Get() : nullptr;
      Node* found = nullptr;
      open->m_go->Visit([&](Node& below) {
        if (!found && below.ActiveSelf() && below.Name == path.substr(window.size() + 1)) found = &below;
        return !found && below.ActiveSelf();
      });
      return found;
    };
    // A node with a text counts as seen only when its text is no longer the spoilt one. So
    // "m_textPrice" is unseen, though visible, until the event writes a price into it.
    const auto isSeen = [&] {
      const Node* seen = node();
      const Text* text = seen ? seen->Get<Text>() : nullptr;
      return seen && seen->Active() && (!text || text->GetText() != kSpoilt);
    };
    if (!each.Sample.empty()) {
      ASSERT_TRUE(MakeWayFor(std::to_string(++newcomer))) << each.Seen;
      ASSERT_TRUE(Player->Open(each.Sample)) << each.Seen;
    }
    Player->Wait(0.5f);  // time for answers to requests of the sample
    // A window that the event has yet to open isn't found here, so nothing is spoilt, and its
    // absence is the state before.
    spoilt = isGone ? nullptr : node();
    if (spoilt) {
      Text* text = spoilt->Get<Text>();
      // A text is overwritten, as the event should write it anew. Anything else is hidden, as the
      // event should show it again.
      text ? text->SetText(kSpoilt) : spoilt->SetActive(false);
    }
    // If the state after the event were there already, the wait below would prove nothing.
    EXPECT_EQ(isSeen(), isGone) << each.Seen << " before";
    each.Send();
    EXPECT_TRUE(Player->Until([&] { return isSeen() != isGone; })) << each.Seen;
  }
  EXPECT_EQ(Heard.Take(), "");
}

// An activity ends while the player looks at its clock, and the next one begins.
TEST_F(NewPlayer, SeesClocksGoOnWithTheNextActivity) {
  using enum ResDef::ActivityType;
  // Text is the node that shows the time left, and Activity the one whose end and new beginning
  // the player hears of.
  struct Clock {
    std::string_view Sample, Text;
    ResDef::ActivityType Activity;
  };
  constexpr Clock kClocks[] = {
      {"CobrandSubMainUI/shop", "m_textTimeLeft", ACTIVITY_TYPE_CO_BRAND_ACT_SHOP},
      {"ConsumptionRankUI", "m_textLastTime", ACTIVITY_TYPE_CROSS_CONSUME_RANK},
      {"SerialGiftUI", "m_textTime", ACTIVITY_TYPE_CHAIN_GIFT},
  };
  int32_t newcomer = 100;
  for (const Clock& each : kClocks) {
    ASSERT_TRUE(MakeWayFor(std::to_string(++newcomer))) << each.Sample;
    ASSERT_TRUE(Player->Open(each.Sample)) << each.Sample;
    // Looks up the window at each call, and needs it to be open.
    const auto isOver = [&] {
      const auto window = UISys::Mgr().GetUIWindowByType(each.Sample.substr(0, each.Sample.find('/')));
      return window->m_go->FindBelow(each.Text)->Get<Text>()->GetText() == "活动已结束";
    };
    EXPECT_FALSE(isOver()) << each.Sample;
    // An empty list means that no activity runs any more. The clock must say so, and then drop
    // these words when the activity is heard of again, without the window being opened anew.
    Player->HearActivities({});
    EXPECT_TRUE(Player->Until(isOver, 2)) << each.Sample;
    Player->HearActivities({static_cast<int32_t>(each.Activity)});
    EXPECT_TRUE(Player->Until([&] { return !isOver(); }, 2)) << each.Sample;
  }
}

// The path of a node that takes taps in the middle of the button or near its edges. Empty: the button takes them
// all.
std::string WhatCovers(const Node& button) {
  const Vec2 pivot = button.GetRect()->Pivot, size = button.Size();
  // Tries nine points, inset by 15% so that round corners and borders don't count. With a width of
  // 100 and the pivot in the middle, x is -35, 0 and 35.
  for (float x : {0.15f, 0.5f, 0.85f}) {
    for (float y : {0.15f, 0.5f, 0.85f}) {
      const Component* hit = Stage::At(LocalToScreen(button, size * (Vec2{x, y} - pivot)));
      // Climbs from what was hit towards the root. An icon or a label inside the button leads back
      // to it, and so doesn't count as covering it.
      const Node* above = hit ? hit->GetNode() : nullptr;
      while (above && above != &button) above = above->Parent();
      // Reached if nothing was hit, or if the climb has passed the root without meeting the
      // button.
      if (!above) return hit ? hit->GetNode()->Path() : "the edge of the screen";
    }
  }
  return "";
}

// Shows the buttons for merges, which any mode may offer at any time.
void OfferMerges(const Node& battle) {
  Node* offers = battle.FindBelow("m_tfHybridMergeRoot");
  if (!offers) return;
  offers->FindBelow("m_btnRndQuickMerge")->SetActive(true);
  offers->FindBelow("m_scrollView")->SetActive(true);
  const Node& hybrid = *offers->FindBelow("m_itemHybridMerge");
  // The copies become siblings of the template and are switched on one by one.
  for (int32_t i = 0; i < 2; ++i) hybrid.Clone(hybrid.Parent())->SetActive(true);
}

// The first button that covers a cell of the own merge board.
std::string WhatCoversBoard() {
  const Node* grid = Scene::Find("gridRoot");
  // A battle without a board has nothing to cover, so the answer is empty as well.
  if (!grid) return "";
  for (const Node* cell : grid->Children()) {
    const Vec3 middle = cell->WorldPosition();
    // Cells beyond z = 0 aren't part of the own board.
    if (cell->Name != "Grid" || middle.z > 0) continue;
    // Tries the four corners of a cell, half a unit from its middle: for a middle at x = 2 and z =
    // -3 these are x 1.5 and 2.5, z -3.5 and -2.5.
    for (float x : {-0.5f, 0.5f}) {
      for (float z : {-0.5f, 0.5f}) {
        const Vec2 place = UISys::Instance().WorldCamera->WorldToScreen(middle + Vec3{x, 0, z});
        const Component* hit = Stage::At(place);
        // Only a button counts. Other things above the board may take the tap here without being
        // reported.
        if (hit && hit->GetNode()->Get<Button>()) return hit->GetNode()->Path();
      }
    }
  }
  return "";
}

TEST_F(NewPlayer, ReachesEachButtonOfABattle) {
  constexpr std::string_view kModes[] = {"BattleMainUI/team",
                                         "BattleMainUI/replica",
                                         "BattleMainUI/world_boss",
                                         "BattleMainUI/tower",
                                         "BattleMainUI/stars",
                                         "BattleMainUI/cross_boss",
                                         "BattleMainUI/duel",
                                         "BattleMainUI/hard_team",
                                         "BattleMainUI/league",
                                         "BattleMainUI/drift",
                                         "BattleMainUI"};
  constexpr Vec2 kPhone{750, 1334}, kTallPhone{640, 1500}, kTablet{1536, 2048};
  int32_t newcomer = 100;
  for (std::string_view mode : kModes) {
    ASSERT_TRUE(MakeWayFor(std::to_string(++newcomer))) << mode;
    ASSERT_TRUE(Player->Open(mode)) << mode;
    const Handle<UIWindow> window = UISys::Mgr().GetUIWindowByType("BattleMainUI");
    Player->Wait(2);
    // Closes whatever lies on top, one window after another, until the battle itself takes the
    // taps. Any window left there would cover its buttons.
    while (UISys::Mgr().GetWindowInReach() != window) {  // closes others, such as the first choice of skills
      UISys::Mgr().GetWindowInReach()->Close();
      Player->Wait(0.3f);
    }
    const Node& battle = *window->m_go;
    // Done once for each mode, before the sizes: the copies stay, so calling it for each screen
    // would add two more every time.
    OfferMerges(battle);
    for (Vec2 screen : {kPhone, kTallPhone, kTablet}) {
      Screen::SetSize(screen);
      // Lets the layout settle at the new size before places are measured.
      Player->Wait(0.2f);
      size_t seen = 0;
      for (const Button* button : battle.GetAll<Button>(false)) {
        const Node& node = *button->GetNode();
        const std::string path = PathOf(node);
        // Left out: the hero's button lies below all others on purpose, and plants that wait move about.
        if (node.Name == "m_btnSelf" || path.find("m_itemBagItem") != path.npos) continue;
        ++seen;
        EXPECT_EQ(WhatCovers(node), "") << " covers " << path << ", " << mode << " " << screen.x;
      }
      EXPECT_GT(seen, 0u) << mode;
      EXPECT_EQ(WhatCoversBoard(), "") << mode << " " << screen.x;
    }
    // The next mode begins with a new player's way into the game, which should find the usual size
    // again.
    Screen::SetSize(kPhone);
  }
}

// Moves the server on by a hundred days and then lets a new account in, which must work without
// any exception.
TEST_F(NewPlayer, GetsInAfterMonths) {
  for (int i = 0; i < 100; ++i) World->Server().Command("nextday");
  ASSERT_TRUE(MakeWayFor("8"));
  EXPECT_EQ(Heard.Take(), "");
}
}  // namespace
