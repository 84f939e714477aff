#include <functional>

#include "base/text.h"
#include "config/rows/effect.h"
#include "config/tables/test_tables.h"
#include "core/package/mini_game_lib.h"
#include "core/package/qex_platform.h"
#include "engine/platform/recording_platform.h"
#include "engine/ui/input.h"
#include "engine/ui/text.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/ILeagueUI.h"
#include "ui/effect/replay.h"
#include "ui/window/browse.h"
#include "ui/window/place_beside.h"
#include "ui/window/sample_ui.h"
#include "ui/window/test_ui.h"
#include "ui/window/tip_layer.h"
#include "ui/window/typed_text.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/way_out.h"

namespace {
std::string heard;  // by all windows of a test

struct WindowSampleRow : Bound<WindowSampleRow, WindowSampleRowView, UIEventItem<WindowSampleRow>> {
  void OnCreate() override { heard += "row "; }
  void OnUpdate() override { ++Updates; }
  void OnDestroy() override { heard += "-row "; }
  int Updates = 0;
};

struct WindowSampleUI : Bound<WindowSampleUI, WindowSampleUIView, UIWindow> {
  void RegisterEvent() override { AddUIEvent<&WindowSampleUI::OnLoadFinish>(ICommUI_Event::OnLoadFinish); }
  void OnCreate() override { heard += "create "; }
  void OnFirstVisible() override { heard += "first "; }
  void OnVisible() override { heard += "visible "; }
  void OnHidden() override { heard += "hidden "; }
  void OnDestroy() override { heard += "destroy "; }
  void OnSortingOrderChg() override { heard += "order "; }
  void OnLoadFinish() { heard += "event "; }
  void OnClickAddBtn() {
    AdjustIconNum(Rows, static_cast<int32_t>(Rows.size()) + 1, m_tfRoot, m_itemRow);
    Rows.back()->BindClickEvent<&WindowSampleUI::OnClickRow>(this, static_cast<int32_t>(Rows.size()));
  }
  void OnClickRow(Handle<WindowSampleRow> row) { heard += Format("click{0} ", row->EventParam1<int32_t>()); }
  std::vector<Handle<WindowSampleRow>> Rows;
};

// Windows of other names that look the same.
template <int N>
struct Named : Bound<Named<N>, WindowSampleUIView, UIWindow> {
  void OnClickAddBtn() {}
};

// For what the player writes.
struct Letter : UIWindow {
  static Handle<UIWindow> Begin(const char* words) {
    Layouts::AddText("here", "window Letter\n  m_inputWords  @c 0,0 200x200 img=panel +Input\n");
    Handle<UIWindow> window = UISys::Mgr().ShowWindow<Letter>();
    Input& field = *window->m_go->Find("m_inputWords")->Get<Input>();
    field.SetText(words);
    field.BeginEdit();
    return window;
  }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
};

using Windows = TestUI;

// A keyboard on the screen covers buttons: players put it away by a tap beside the field.
TEST_F(Windows, KeepWhatIsWrittenAtTheFirstTapBesideThem) {
  const auto tapBeside = [](int64_t finger) {
    InputState input;
    input.Touches = {{finger, Touch::Phase::Began, {10, 10}}, {finger, Touch::Phase::Ended, {10, 10}}};
    Input::Read(input);
    Pointer::Read(input);
  };
  for (auto [words, thenByKey] : {std::pair{"Dear Moss", false}, {"Dear Moss", true}, {"", false}}) {
    Handle<UIWindow> window = Letter::Begin(words);
    Run(0.5f);
    tapBeside(1);
    EXPECT_EQ(window->IsFreed(), !*words);
    if (!*words) continue;
    Run(0.5f);
    thenByKey ? static_cast<void>(LeaveByKey(*window)) : tapBeside(1);
    EXPECT_TRUE(window->IsFreed());
  }
}

// After a long frame his next tap is there, too, such as on the button that sends it.
TEST_F(Windows, KeepWhatIsWrittenAlsoWhenTwoTapsComeAtOnce) {
  Handle<UIWindow> window = Letter::Begin("Dear Moss");
  Run(0.5f);
  InputState input;
  for (Vec2 at : {Vec2{10, 10}, MiddleOnScreen(*window->m_go)}) {
    for (Touch::Phase what : {Touch::Phase::Began, Touch::Phase::Ended}) input.Touches.push_back({1, what, at});
  }
  for (int32_t frame = 0; frame < 2; ++frame) {
    Input::Read(input);
    Pointer::Read(input);
    input.NextFrame();
  }
  EXPECT_FALSE(window->IsFreed());
}

TEST_F(Windows, KeepWhatIsWrittenThoughAnotherFingerIsDown) {
  using enum Touch::Phase;
  const Vec2 beside{10, 10}, further{20, 10};
  const std::vector<Touch> cases[] = {
      {{1, Began, beside}, {2, Began, further}, {1, Ended, beside}, {2, Ended, further}},
      {{1, Began, beside}, {2, Began, further}, {2, Ended, further}, {1, Ended, beside}}};
  for (const auto& touches : cases) {
    Handle<UIWindow> window = Letter::Begin("Dear Moss");
    Run(0.5f);
    for (const Touch& touch : touches) {
      InputState input;
      input.Touches = {touch};
      Input::Read(input);
      Pointer::Read(input);
    }
    EXPECT_FALSE(window->IsFreed());
    window->Close();
  }
}

// The server or a lost connection may close the window while the player types.
TEST_F(Windows, HearWhatWasTypedBeforeTheirPartsGo) {
  Handle<WindowSampleUI> window = Mgr().ShowWindow<WindowSampleUI>();
  window->OnClickAddBtn();
  Input& field = (new Node("Field", window->m_go.Get()))->Add<Input>();
  field.OnEndEdit.Add(Delegate<void(const std::string&)>::Fn(
      window.Get(), [row = window->Rows[0]](const std::string&) { heard = row->m_go ? "typed" : "late"; }));
  field.BeginEdit();
  heard.clear();
  window->Close();
  EXPECT_TRUE(heard.starts_with("typed")) << heard;
}

TEST_F(Windows, OpenShowAndCloseInsideTheCalls) {
  Mgr().ShowWindow<WindowSampleUI>()->Close();  // its layout has been read now
  Run(0.5f);
  size_t before = LiveObjectCount();
  heard.clear();
  Mgr().ShowWindowAsync<WindowSampleUI>(
      [](Handle<WindowSampleUI> window) { heard += window->Visible() ? "late " : "callback "; });
  EXPECT_EQ(heard, "create callback first order visible visible ");
  GameEvent::Get<ICommUI>().OnLoadFinish();
  Run(0.5f);
  heard.clear();
  Pointer::Tap("WindowSampleUI/m_btnClose");
  GameEvent::Get<ICommUI>().OnLoadFinish();
  EXPECT_EQ(heard, "destroy ");
  EXPECT_FALSE(Mgr().GetWindowIsExist<WindowSampleUI>());
  Run(0.5f);
  EXPECT_EQ(LiveObjectCount(), before);
}

TEST_F(Windows, HearOfMoneyWhoeverTellsIt) {
  struct Purse : Named<3> {
    void RegisterEvent() override { AddMoneyEvent<&Purse::Count>(); }
    void Count() { heard += "money "; }
  };
  Layouts::AddText("purse", "window Purse : WindowSampleUI\n");
  const auto changeAll = [] {
    heard.clear();
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerCurrencyChange({}, 1, 2);
    GameEvent::Get<IActorLogicEvent>().OnPlayerOtherCurrencyChange({}, 2);
    GameEvent::Get<ILeagueUI>().LeagueMoneyChange({}, 2);
  };
  Handle<Purse> window = Mgr().ShowWindow<Purse>();
  changeAll();
  EXPECT_EQ(heard, "money money money ");
  window->Close();
  changeAll();
  EXPECT_EQ(heard, "");
}

TEST_F(Windows, AreRefreshedOnceHoweverMuchChangesAndWhenTheyAreSeen) {
  struct Sums : Named<15> {
    void RegisterEvent() override {
      RefreshOn<&Sums::Refresh>(ICommUI_Event::OnLoadFinish, IActorLogicEvent_Event::OnMainPlayerBagDataChange);
      RefreshOnMoney<&Sums::Refresh>();
    }
    void Refresh() { heard += "refresh "; }
  };
  Layouts::AddText("sums", "window Sums : WindowSampleUI\n");
  Handle<Sums> window = Mgr().ShowWindow<Sums>();
  const auto change = [] {
    GameEvent::Get<ICommUI>().OnLoadFinish();
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerBagDataChange();
    GameEvent::Get<ILeagueUI>().LeagueMoneyChange({}, 2);
    Run(0.1f);
  };
  Run(0.5f);
  heard.clear();
  change();
  EXPECT_EQ(heard, "refresh ");
  window->Show(false);
  change();
  EXPECT_EQ(heard, "refresh ");
  window->Show(true);
  Run(0.1f);
  EXPECT_EQ(heard, "refresh refresh ");
}

TEST_F(Windows, ThatFailAtAnEventLeaveItToTheOthers) {
  struct Fails : Named<14> {
    void RegisterEvent() override { AddUIEvent<&Fails::OnLoadFinish>(ICommUI_Event::OnLoadFinish); }
    void OnLoadFinish() { throw GameError("no data"); }
  };
  Layouts::AddText("fails", "window Fails : WindowSampleUI\n");
  Mgr().ShowWindow<Fails>();
  Mgr().ShowWindow<WindowSampleUI>();
  heard.clear();
  GameEvent::Get<ICommUI>().OnLoadFinish();
  EXPECT_EQ(heard, "event ");
  EXPECT_EQ(std::exchange(Exceptions, ""), "Fails: no data\n");
}

TEST_F(Windows, HearNothingMoreWhileTheyClose) {
  struct Leaves : Named<15> {
    void RegisterEvent() override { AddUIEvent<&Leaves::OnLoadFinish>(ICommUI_Event::OnLoadFinish); }
    void OnDestroy() override { GameEvent::Get<ICommUI>().OnLoadFinish(); }
    void OnLoadFinish() {
      heard += "event ";
      Close();
    }
  };
  Layouts::AddText("leaves", "window Leaves : WindowSampleUI\n");
  Mgr().ShowWindow<Leaves>();
  heard.clear();
  GameEvent::Get<ICommUI>().OnLoadFinish();
  EXPECT_EQ(heard, "event ");
}

TEST_F(Windows, RowsAreMadeFromTemplatesAndAnswerTaps) {
  Handle<WindowSampleUI> window = Mgr().ShowWindow<WindowSampleUI>();
  Run(0.5f);
  Pointer::Tap("WindowSampleUI/m_btnAdd");
  Run(0.5f);
  Pointer::Tap("WindowSampleUI/m_btnAdd");
  Run(0.5f);
  heard.clear();
  Pointer::Tap(*window->Rows[1]->m_go);
  EXPECT_EQ(heard, "click2 ");
  EXPECT_EQ(window->Rows[1]->OwnerWindow(), window);
  // The row's own canvas lies within the orders of the window.
  EXPECT_EQ(window->Rows[0]->FindChildComponent<Canvas>("Glow")->SortingOrder, 1002);
  int updates = window->Rows[0]->Updates;
  Run(0.1f);
  EXPECT_GT(window->Rows[0]->Updates, updates);

  heard.clear();
  window->AdjustIconNum(window->Rows, 1, window->m_tfRoot, window->m_itemRow, true);
  EXPECT_EQ(window->Rows.size(), 2u);
  EXPECT_FALSE(window->Rows[1]->Visible());
  window->AdjustIconNum(window->Rows, 0, window->m_tfRoot, window->m_itemRow);
  EXPECT_EQ(heard, "-row -row ");
}

TEST_F(Windows, ShowARowForEachEntryAndUseThoseThatAreThere) {
  Handle<WindowSampleUI> window = Mgr().ShowWindow<WindowSampleUI>();
  heard.clear();
  const auto show = [&](const std::vector<std::string>& names) {
    window->ShowAll(window->Rows, names, window->m_tfRoot, window->m_itemRow,
                    [](auto&, auto& name, int32_t place) { heard += Format("{0}{1} ", name, place); });
  };
  show({"a", "b"});
  EXPECT_EQ(heard, "row row a0 b1 ");
  heard.clear();
  show({"c"});
  EXPECT_EQ(heard, "-row c0 ");
}

TEST_F(Windows, StacksDecideOrdersAndWhatIsSeen) {
  struct Full : Named<1> {
    bool IsFullScreen() override { return true; }
  };
  struct Top : Named<2> {
    UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  };
  Layouts::AddText("here", "window Full : WindowSampleUI\nwindow Top : WindowSampleUI\n");
  Handle<UIWindow> low = Mgr().ShowWindow<WindowSampleUI>();
  Handle<UIWindow> full = Mgr().ShowWindow<Full>();
  Handle<UIWindow> top = Mgr().ShowWindow<Top>();
  EXPECT_EQ(low->SortingOrder(), 1000);
  EXPECT_EQ(full->SortingOrder(), 1050);
  EXPECT_EQ(top->SortingOrder(), 2000);
  EXPECT_FALSE(low->Visible());
  Mgr().ShowWindow<WindowSampleUI>();
  EXPECT_TRUE(low->Visible());
  EXPECT_EQ(low->SortingOrder(), 1050);
  EXPECT_EQ(full->SortingOrder(), 1000);
  Mgr().CloseAllTopWindow();
  EXPECT_TRUE(full->Visible());
  EXPECT_FALSE(Mgr().GetWindowIsExist<WindowSampleUI>());
  EXPECT_TRUE(Mgr().GetWindowIsShow<Top>());
}

TEST_F(Windows, TheMainScreenRestsBelowFullWindowsWhateverLiesAbove) {
  struct Message : Named<6> {
    UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  };
  struct MainScreen {
    void OnActivity(bool act) { isSeen = act; }
    bool isSeen = true;
  } behind;
  Layouts::AddText("here", "window Message : WindowSampleUI\n");
  GameEvent::AddListener<&MainScreen::OnActivity>(ICommUI_Event::OnActivityMainUI, &behind);
  Mgr().ShowFullWindowAsync<WindowSampleUI>();
  EXPECT_FALSE(behind.isSeen);
  Mgr().ShowWindow<Message>();
  EXPECT_FALSE(behind.isSeen);
  Mgr().CloseWindow<Message>();
  EXPECT_FALSE(behind.isSeen);
  Mgr().CloseWindow<WindowSampleUI>();
  EXPECT_TRUE(behind.isSeen);
  GameEvent::RemoveListener<&MainScreen::OnActivity>(ICommUI_Event::OnActivityMainUI, &behind);
}

TEST_F(Windows, ThoseThatCantOpenLeaveNothingBehind) {
  struct Closes : Named<3> {
    void OnCreate() override { Close(); }
  };
  struct Throws : Named<4> {
    void OnCreate() override { throw GameError("no data"); }
  };
  struct Missing : Named<5> {};
  Layouts::AddText("here", "window Closes : WindowSampleUI\nwindow Throws : WindowSampleUI\n");
  bool called = false;
  auto openAll = [&] {
    Mgr().ShowWindowAsync<Closes>([&](Handle<Closes>) { called = true; }, true);
    EXPECT_THROW(Mgr().ShowWindowAsync<Throws>([&](Handle<Throws>) { called = true; }, true), GameError);
    Mgr().ShowWindowAsync<Missing>([&](Handle<Missing>) { called = true; }, true);
    FreeDestroyed();
    return LiveObjectCount();
  };
  std::string tip;
  UIManager::OpenTip =
      Delegate<void(const std::string&, TipSign)>::Fn(this, [&](auto& text, TipSign) { tip = text; });
  size_t before = openAll();
  EXPECT_EQ(openAll(), before);
  EXPECT_FALSE(called);
  EXPECT_EQ(tip, TextConfigMgr::GetText(20010149, "Missing")) << "the player hears why nothing opens";
  UIManager::OpenTip = nullptr;
  EXPECT_EQ(Mgr().GetCurTopWindow(), nullptr);
}

TEST_F(Windows, ThatOpenWhenOthersCloseAreClosedToo) {
  struct Next : Named<7> {};
  struct Leads : Named<8> {
    void OnDestroy() override { Mgr().ShowWindow<Next>(); }
  };
  Layouts::AddText("here", "window Next : WindowSampleUI\nwindow Leads : WindowSampleUI\n");
  Mgr().ShowWindow<Leads>();
  Mgr().CloseAllWindow(true);
  EXPECT_FALSE(Mgr().GetWindow<Next>());
}

TEST_F(Windows, MayChangeTheirStackWhileOpen) {
  struct Mover : Named<6> {
    UIWindowType GetWindowType() override { return Type; }
    UIWindowType Type = UIWindowType::WindowNormal;
  };
  Layouts::AddText("here", "window Mover : WindowSampleUI\n");
  Handle<Mover> mover = Mgr().ShowWindow<Mover>();
  Handle<UIWindow> other = Mgr().ShowWindow<WindowSampleUI>();
  mover->Type = UIWindowType::WindowTop;
  Mgr().ShowWindow(mover.Get());
  EXPECT_EQ(mover->SortingOrder(), 2000);
  EXPECT_EQ(other->SortingOrder(), 1000);
  mover->Type = UIWindowType::WindowMaxTop;
  Mgr().CloseWindow(mover.Get());
  EXPECT_EQ(Mgr().ShowWindow<Mover>()->SortingOrder(), 1050);
}

TEST_F(Windows, TipsLieAboveTheWindowThatAskedForThem) {
  struct High : Named<7> {
    UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  };
  struct Passing : High {  // like a short text
    ModalType GetModalType() override { return ModalType::NoneType; }
  };
  struct Tip : Named<8> {
    ModalType GetModalType() override { return ModalType::NormalHaveClose; }
    UIWindowType GetWindowType() override { return AboveOthers(*this); }
  };
  Layouts::AddText("here",
                   "window High : WindowSampleUI\nwindow Passing : WindowSampleUI\nwindow Tip : WindowSampleUI\n");
  Mgr().ShowWindow<WindowSampleUI>();
  Mgr().ShowWindow<Passing>();
  EXPECT_EQ(Mgr().ShowWindow<Tip>()->SortingOrder(), 1050);
  Mgr().ShowWindow<High>();
  Mgr().ShowWindow<Tip>();
  EXPECT_EQ(Mgr().GetCurTopWindow()->ClassName(), "Tip");
  Mgr().CloseWindow<High>();
  EXPECT_EQ(Mgr().ShowWindow<Tip>()->SortingOrder(), 1050);
}

TEST_F(Windows, WhatGoesAwayByItselfIsntCovered) {
  struct Rewards : Named<12> {
    UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  };
  struct Loading : Rewards {
    bool IsFixedUI() override { return true; }
  };
  struct Tip : Named<13> {
    UIWindowType GetWindowType() override { return AboveOthers(*this); }
    ModalType GetModalType() override { return ModalType::NoneType; }
    void OnUpdate() override { StayAbove(*this); }
    void OnSortingOrderChg() override { heard += "moved "; }
  };
  struct NewFunction : Tip {
    ModalType GetModalType() override { return ModalType::NormalType; }
  };
  Layouts::AddText("here",
                   "window Rewards : WindowSampleUI\nwindow Loading : WindowSampleUI\n"
                   "window Tip : WindowSampleUI\nwindow NewFunction : WindowSampleUI\n");
  const auto topAfter = [](float seconds) {
    Run(seconds);
    return Mgr().GetCurTopWindow()->ClassName();
  };
  Mgr().ShowWindow<Tip>();
  Mgr().ShowWindow<Rewards>();
  EXPECT_EQ(topAfter(0.1f), "Tip");
  Mgr().ShowWindow<NewFunction>();
  EXPECT_EQ(topAfter(0.1f), "Tip");
  heard.clear();
  EXPECT_EQ(topAfter(0.5f), "Tip");
  EXPECT_EQ(heard, "") << "they leave each other where they are";
  Mgr().ShowWindow<Loading>();
  EXPECT_EQ(topAfter(0.1f), "Loading");
}

TEST_F(Windows, AShortTextDoesntCoverTheMainScreen) {
  struct GameMainUI : Named<9> {
    ModalType GetModalType() override { return ModalType::NoneType; }
  };
  struct ShortText : Named<14> {
    UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
    ModalType GetModalType() override { return ModalType::NoneType; }
  };
  Layouts::AddText("here", "window GameMainUI : WindowSampleUI\nwindow ShortText : WindowSampleUI\n");
  Mgr().ShowWindow<GameMainUI>();
  Mgr().ShowWindow<ShortText>();
  EXPECT_TRUE(Mgr().IsGameMainInTop());
  Mgr().ShowWindow<WindowSampleUI>();
  EXPECT_FALSE(Mgr().IsGameMainInTop());
}

// The player looks at a thing among his rewards, and follows a way to more of it.
TEST_F(Windows, MakeRoomForTheMainScreen) {
  struct GameMainUI : Named<9> {};
  struct Higher : Named<10> {
    UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
    ModalType GetModalType() override { return Modal; }
    bool IsFixedUI() override { return IsFixed; }
    ModalType Modal = ModalType::NormalType;
    bool IsFixed = false;
  };
  struct Machine : Named<11> {
    void OnDestroy() override { Mgr().ShowWindow<Higher>(); }
  };
  Layouts::AddText("here",
                   "window GameMainUI : WindowSampleUI\nwindow Higher : WindowSampleUI\n"
                   "window Machine : WindowSampleUI\n");
  const auto staysOpen = [](ModalType modal, bool isFixed) {
    Mgr().ShowWindow<WindowSampleUI>();
    const Handle<Higher> window = Mgr().ShowWindow<Higher>();
    window->Modal = modal;
    window->IsFixed = isFixed;
    LeaveForMainScreen();
    return Mgr().GetWindowIsExist<Higher>();
  };
  EXPECT_TRUE(staysOpen(ModalType::NormalType, false)) << "a battle's result";
  Mgr().CloseAllWindow(true);
  Mgr().ShowWindow<GameMainUI>();
  EXPECT_FALSE(staysOpen(ModalType::NormalType, false)) << "rewards";
  EXPECT_FALSE(Mgr().GetWindowIsExist<WindowSampleUI>());
  EXPECT_TRUE(staysOpen(ModalType::NoneType, false)) << "a short text";
  EXPECT_TRUE(staysOpen(ModalType::NormalType, true)) << "the loading screen";
  Mgr().CloseWindow<Higher>();
  Mgr().ShowWindow<Machine>();
  LeaveForMainScreen();
  EXPECT_TRUE(Mgr().GetWindow<Higher>()) << "what it has made";
}

TEST_F(Windows, LongListsKeepAWidgetForEachRow) {
  struct Row : Bound<Row, WindowSampleRowView, UILoopItemWidget<Row>> {};
  struct List : UILoopListViewWidget<Row> {
    LoopListItem* Supply(LoopListView&, int32_t index) {
      Handle<Row> row = CreateItem("WindowSampleRow");
      row->UpdateItem(index);
      return row->LoopItem.Get();
    }
  };
  Handle<WindowSampleUI> window = Mgr().ShowWindow<WindowSampleUI>();
  Handle<List> list = window->CreateWidget<List>(Handle<Node>(window->m_scrollRows->GetNode()));
  list->LoopRectView->InitListView(1000, LoopListView::Supplier::Of<&List::Supply>(list.Get()));
  Run(0.1f);
  int32_t made = list->GetItemCount();
  EXPECT_GT(made, 4);
  EXPECT_LT(made, 20);
  list->LoopRectView->MovePanelToItemIndex(900);
  Run(0.1f);
  EXPECT_LE(list->GetItemCount(), made + 5);
  LoopListItem* shown = list->LoopRectView->GetShownItemByItemIndex(900);
  EXPECT_EQ(list->GetItem(shown->GetNode()->InstanceId())->Index, 900);
}

TEST_F(Windows, PopInUnlessTheirClassOrTheirOpenerSaysNo) {
  struct Popping : UIWindow {};
  struct Still : UIWindow {
    bool PopsIn() override { return false; }
  };
  Layouts::AddText("pops", "window Popping\nwindow Still\n");
  const auto isWhole = [](Handle<UIWindow> window) {
    const bool whole = window->m_go->Scale.x == 1;
    window->Close();
    return whole;
  };
  EXPECT_FALSE(isWhole(Mgr().ShowWindow<Popping>()));
  EXPECT_TRUE(isWhole(Mgr().ShowWindow<Popping>(false)));
  EXPECT_TRUE(isWhole(Mgr().ShowWindow<Still>()));
}

TEST_F(Windows, FollowTheShapeOfTheScreen) {
  Run(0.2f);
  struct Listener {
    void Hear() { ++Heard; }
    int Heard = 0;
  } listener;
  GameEvent::AddListener<&Listener::Hear>(ICommUI_Event::DesignSceneChange, &listener);
  Screen::SetSize({1536, 2048});
  Run(0.5f);
  EXPECT_EQ(listener.Heard, 1);
  EXPECT_EQ(Mgr().GetCanvasWidthAndHeight(), (Vec2{1000.5f, 1334}));
  Screen::SetSize({0, 0});  // minimised
  Run(0.5f);
  EXPECT_EQ(listener.Heard, 1);
  GameEvent::RemoveListener<&Listener::Hear>(ICommUI_Event::DesignSceneChange, &listener);
}

TEST_F(Windows, TellOfWhatWasTappedBelowItAndAwayFromTheEdges) {
  struct Tells : UIWindow {};
  Layouts::AddText("tells", "window Tells\n  Tapped  @c 0,0 60x60\n  Box  @c 0,0 200x100\n");
  const Handle<UIWindow> window = Mgr().ShowWindow<Tells>(false);
  Node &tapped = *window->m_go->Find("Tapped"), &box = *window->m_go->Find("Box");
  struct {
    Vec2 Tapped;
    float Width;
    Vec2 Told;
  } const cases[] = {{{50, 100}, 200, {50, 8}},
                     {{-340, -640}, 200, {-263, -605}},
                     {{340, 700}, 200, {263, 605}},
                     {{340, 100}, 740, {0, 8}}};
  for (const auto& each : cases) {
    tapped.GetRect()->Anchored = each.Tapped;
    box.GetRect()->SizeDelta.x = each.Width;
    PlaceBeside(*window->m_go, box, tapped);
    EXPECT_EQ(box.GetRect()->Anchored, each.Told) << each.Tapped.x << " " << each.Width;
  }
}

TEST_F(Windows, TakeTheirEffectsAlong) {
  TestTables tables;
  tables.Add<ResDef::CommonEffectConfig>("ID\tEffectPath\tScale\n2\tEffect/UI/RedPoint\t0.5\n");
  Handle<UIWindow> window = Mgr().ShowWindow<WindowSampleUI>();
  constexpr uint32_t kRedPoint = 2;
  Handle<UIEffectGo> effect = window->CreateUIEffect(kRedPoint, Mgr().CanvasTrans());
  EXPECT_EQ(effect->m_GoObj()->Scale.x, 0.5f);
  EXPECT_FALSE(window->CreateUIEffect(3, window->m_go));
  window->Close();
  EXPECT_EQ(effect, nullptr);
}

TEST_F(Windows, WhatIsPlayedForAWhileEndsAndDoesNotBeginAnewWithItsPage) {
  TestTables tables;
  tables.Add<ResDef::CommonEffectConfig>(
      "ID\tEffectPath\tScale\tDurTime\n13\tEffect/UI/Sparks\t1\t0.5\n62\tEffect/UI/Sparks\t1\t\n");
  const Handle<UIWindow> window = Mgr().ShowWindow<WindowSampleUI>();
  const Handle<Node> page = new Node("Page", window->m_go.Get());
  Handle<UIEffectGo> burst, light;
  const auto play = [&] {
    Replay(burst, 13, page);
    Replay(light, 62, page);
  };
  play();
  Run(0.4f);
  EXPECT_TRUE(burst->IsActive());
  Run(2);
  EXPECT_FALSE(burst->IsActive());
  EXPECT_TRUE(light->IsActive());
  play();
  EXPECT_TRUE(burst->IsActive());
  page->SetActive(false);
  page->SetActive(true);
  EXPECT_FALSE(burst->IsActive());
  EXPECT_TRUE(light->IsActive());
}

TEST_F(Windows, KeepTapsFromThoseBelowAndCloseOnATapBeside) {
  struct Small : Bound<Small, WindowSampleUIView, UIWindow> {
    void ScriptGenerator() override {}
    void OnClickCloseBtn() {}
    void OnClickAddBtn() {}
    ModalType GetModalType() override { return ModalType::UndertintHaveClose; }
  };
  Layouts::AddText("there", "window Small\n  Box  @c 0,0 200x200 img=panel\n");
  Handle<UIWindow> low = Mgr().ShowWindow<WindowSampleUI>();
  Handle<UIWindow> small = Mgr().ShowWindow<Small>();
  auto tapAt = [](Vec2 at) {
    InputState input;
    input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(input);
  };
  Run(0.2f);
  tapAt({10, 10});
  EXPECT_TRUE(small->IsCreated()) << "the second of two quick taps closes what the first has opened";
  Run(0.5f);
  EXPECT_THROW(Pointer::Tap("WindowSampleUI/m_btnAdd"), GameError);
  tapAt(Screen::Size() * 0.5f);
  EXPECT_TRUE(small->IsCreated());
  tapAt({10, 10});
  EXPECT_TRUE(small->IsFreed());
  // Behind the picture of a window's own root its background isn't seen.
  Run(0.1f);
  Pointer::Tap("WindowSampleUI/m_btnAdd");
  EXPECT_EQ(Stage::At({10, 10})->GetNode(), low->m_go.Get());
}

// As the window with the choice of skills does: it closes what the player was reading.
TEST_F(Windows, ShadeThoseBelowAlsoWhenTheyCloseOthersAsTheyOpen) {
  struct Reading : Named<9> {};
  struct Choice : UIWindow {
    void OnCreate() override { UISys::Mgr().CloseWindow<Reading>(); }
  };
  Layouts::AddText("here", "window Reading : WindowSampleUI\nwindow Choice\n  Box  @c 0,0 200x200 img=panel\n");
  Mgr().ShowWindow<WindowSampleUI>();
  ASSERT_TRUE(Mgr().ShowWindow<Reading>());
  Handle<UIWindow> choice = Mgr().ShowWindow<Choice>(false);
  Run(0.5f);
  EXPECT_EQ(Stage::At({10, 10})->GetNode()->Parent(), choice->m_go.Get());
}

// A second tap is lost when a window has opened late under it, or when another button has taken the place of the
// first.
TEST_F(Windows, GetNoneOfTheSecondOfTwoQuickTaps) {
  struct TwoButtons : UIWindow {};
  Layouts::AddText("two",
                   "window TwoButtons\n  One  @c 0,0 200x200 img=panel +UIButton\n"
                   "  Two  @c 0,0 200x200 img=panel off +UIButton\n");
  Handle<UIWindow> window = Mgr().ShowWindow<TwoButtons>();
  Run(0.5f);
  Node *one = window->m_go->Find("One"), *two = window->m_go->Find("Two");
  ASSERT_TRUE(one && two);
  std::string clicks;
  bool changes = false;
  one->Get<Button>()->OnClick.Add(Delegate<void()>::Fn(this, [&] {
    clicks += "one ";
    two->SetActive(changes);
  }));
  two->Get<Button>()->OnClick.Add(Delegate<void()>::Fn(this, [&] { clicks += "two "; }));
  Vec2 place = Screen::Size() * 0.5f;
  auto tapAt = [](Vec2 at) {
    InputState input;
    input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(input);
  };
  auto clicksOf = [&](Vec2 second, float between) {
    clicks.clear();
    two->SetActive(false);
    Run(1);
    tapAt(place);
    Frame::Run(between);
    tapAt(second);
    return clicks;
  };
  EXPECT_EQ(clicksOf(place, 0.1f), "one one ") << "the same button again";
  changes = true;
  EXPECT_EQ(clicksOf(place, 0.1f), "one ");
  EXPECT_EQ(clicksOf(place, 1), "one ") << "that frame was slow";
  EXPECT_EQ(clicksOf(place + Vec2{70, 0}, 0.1f), "one two ") << "he has aimed at it";
  Screen::SetSize({1920, 1080});  // buttons are no larger there
  place = Screen::Size() * 0.5f;
  EXPECT_EQ(clicksOf(place + Vec2{70, 0}, 0.1f), "one two ") << "he has aimed at it";
  clicks.clear();
  Run(0.5f);
  tapAt(place);
  EXPECT_EQ(clicks, "two ");
}

// He raises something again and again, until the same button stands for something else.
TEST_F(Windows, GetNoneOfTheSecondOfTwoQuickTapsForOtherWords) {
  struct Raising : UIWindow {};
  Layouts::AddText("raising", "window Raising\n  Up  @c 0,0 200x200 img=panel \"\" +UIButton\n");
  const Node& up = *Mgr().ShowWindow<Raising>()->m_go->Find("Up");
  Text& words = *up.GetAll<Text>()[0];
  std::string next;
  int32_t clicks = 0;
  up.Get<Button>()->OnClick.Add(Delegate<void()>::Fn(this, [&] {
    words.SetText(next);
    ++clicks;
  }));
  struct Case {
    const char *Before, *After;
    int32_t Clicks;
  };
  for (const Case& each : {Case{"Raise to 9", "Raise to 10", 2},
                           {"Raise <color=#24661f>x5</color>", "Raise <color=#c22a3c>x7</color>", 2},
                           {"Raise to 10", "Break through", 1}}) {
    words.SetText(each.Before);
    next = each.After;
    clicks = 0;
    Run(1);
    for (int32_t taps = 0; taps < 2; ++taps) {
      InputState input;
      const Vec2 at = Screen::Size() * 0.5f;
      input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
      Pointer::Read(input);
      Run(0.2f);
    }
    EXPECT_EQ(clicks, each.Clicks) << each.After;
  }
}

// A tap decides about a row, and the next one comes to lie under his finger.
TEST_F(Windows, GetNoneOfTheSecondOfTwoQuickTapsForTheNextRow) {
  struct Applicant : Bound<Applicant, WindowSampleRowView, UILoopItemWidget<Applicant>> {};
  Layouts::AddText("applicant", "widget Applicant : WindowSampleRow\n");
  Handle<WindowSampleUI> window = Mgr().ShowWindow<WindowSampleUI>();
  auto list = window->CreateWidget<UILoopListViewWidget<Applicant>>(Handle<Node>(window->m_scrollRows->GetNode()));
  List<std::string> rows{"Ada1", "Ada2", "Ada3", "Ada4", "Ada5", "Ada6", "Ada7"};
  bool isLate = false;  // the server's answer, which shows the others
  std::function<void()> answer;
  const auto decide = Applicant::Click::Fn(this, [&](Handle<Applicant> row) {
    rows.Remove(row->EventParam1<std::string>());
    if (!isLate) answer();
  });
  answer = [&] {
    list->ShowAll(rows, [&](Applicant& row, const std::string& name) {
      row.m_textName->SetText(name);
      row.BindClickEvent(decide, name);
    });
  };
  answer();
  Run(1);
  const Vec2 first = MiddleOnScreen(*list->LoopRectView->GetShownItemByIndex(0)->GetNode());
  const auto touch = [&](Touch::Phase phase) {
    InputState input;
    input.Touches = {{1, phase, first}};
    Pointer::Read(input);
  };
  const auto leftAfter = [&](float seconds) {
    Run(seconds);
    touch(Touch::Phase::Began);
    touch(Touch::Phase::Ended);
    return rows.Count();
  };
  EXPECT_EQ(leftAfter(0), 6);
  EXPECT_EQ(leftAfter(0.2f), 6);
  EXPECT_EQ(leftAfter(0.2f), 5) << "he has seen it by now";
  isLate = true;
  EXPECT_EQ(leftAfter(0.5f), 4);
  Run(0.5f);
  answer();
  EXPECT_EQ(leftAfter(0.2f), 4);
  EXPECT_EQ(leftAfter(0.2f), 3);
  Run(0.5f);
  touch(Touch::Phase::Began);
  answer();
  Run(0.5f);
  touch(Touch::Phase::Ended);
  EXPECT_EQ(rows.Count(), 3) << "it came while his finger was down";
  EXPECT_EQ(leftAfter(0.2f), 3) << "he sees it only now";
  struct Wait : UIWindow {
    UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  };
  Layouts::AddText("wait", "window Wait\n");
  EXPECT_EQ(leftAfter(0.5f), 2);
  const Handle<Wait> wait = Mgr().ShowWindow<Wait>();
  EXPECT_EQ(leftAfter(0.5f), 2);
  wait->Close();
  answer();
  EXPECT_EQ(leftAfter(0.2f), 2) << "he has tapped once more while the game waited for the answer";
}

// Where he has tapped a row away, others have come to the place that he aims at next, with two quick taps.
TEST_F(Windows, GetNoTapForRowsThatHaveOnlyJustMoved) {
  struct Guest : Bound<Guest, WindowSampleRowView, UILoopItemWidget<Guest>> {};
  Layouts::AddText("guest", "widget Guest : WindowSampleRow\n");
  Handle<WindowSampleUI> window = Mgr().ShowWindow<WindowSampleUI>();
  auto list = window->CreateWidget<UILoopListViewWidget<Guest>>(Handle<Node>(window->m_scrollRows->GetNode()));
  List<std::string> rows;
  std::string answered;
  std::function<void()> show;
  const auto answer = Guest::Click::Fn(this, [&](Handle<Guest> row) {
    answered += row->EventParam1<std::string>();
    rows.Remove(row->EventParam1<std::string>());
    show();
  });
  show = [&] {
    list->ShowAll(rows, [&](Guest& row, const std::string& name) {
      row.m_textName->SetText(name);
      row.BindClickEvent(answer, name);
    });
  };
  struct Case {
    const char* Rows;
    int32_t First, Next;
    float Seconds;
    const char* Answered;
  };
  for (const Case& each : {Case{"ABCDE", 0, 1, 0.2f, "A"},
                           {"ABCDE", 0, 1, 0.5f, "AC"},       // he has seen it by now
                           {"ABCDE", 2, 1, 0.2f, "CB"},       // those above haven't moved
                           {"ABCDEFGH", 6, 4, 0.2f, "G"}}) {  // at the end of a long list they have
    rows.clear();
    for (const char* name = each.Rows; *name; ++name) rows.push_back({*name});
    show();
    list->LoopRectView->MovePanelToItemIndex(rows.Count() - 1);
    Run(1);
    const auto placeOf = [&](int32_t row) {
      return MiddleOnScreen(*list->LoopRectView->GetShownItemByItemIndex(row)->GetNode());
    };
    const Vec2 first = placeOf(each.First), next = placeOf(each.Next);
    const auto tapAfter = [](float seconds, Vec2 at) {
      Run(seconds);
      InputState input;
      input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
      Pointer::Read(input);
    };
    answered.clear();
    tapAfter(0, first);
    tapAfter(each.Seconds, next);
    tapAfter(0.1f, next);
    EXPECT_EQ(answered, each.Answered) << each.Rows << " " << each.Next;
  }
}

// He hasn't seen the price yet, also below a window with rewards.
TEST_F(Windows, GetNoTapForWhatHasOnlyJustBegunToCostSomething) {
  struct Offer : UIWindow {};
  struct Rewards : UIWindow {};
  Layouts::AddText("offer", "window Offer\n  Buy  @c 0,0 200x200 img=panel +UIButton\nwindow Rewards\n");
  Node& buy = *Mgr().ShowWindow<Offer>()->m_go->Find("Buy");
  int32_t clicks = 0;
  buy.Get<Button>()->OnClick.Add(Delegate<void()>::Fn(this, [&] { ++clicks; }));
  Vec2 at = Screen::Size() * 0.5f, left = at;
  const auto buysAfter = [&](float seconds) {
    Run(seconds);
    clicks = 0;
    InputState input;
    input.Pointer = left;
    input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, left}};
    Pointer::Read(input);
    return clicks == 1;
  };
  EXPECT_TRUE(buysAfter(0.5f));
  Mgr().SetPaid(&buy, true);
  EXPECT_TRUE(buysAfter(0)) << "it has never been free";
  Mgr().SetPaid(&buy, false);
  Mgr().SetPaid(&buy, true);
  EXPECT_FALSE(buysAfter(0.5f));
  EXPECT_TRUE(buysAfter(0.6f));
  Mgr().SetPaid(&buy, true);
  EXPECT_TRUE(buysAfter(0)) << "the same thing again";

  Mgr().SetPaid(&buy, true, "another offer");
  EXPECT_FALSE(buysAfter(0.5f));
  EXPECT_TRUE(buysAfter(0.6f));
  Pointer::Tap(Vec2{10, 10});
  Mgr().SetPaid(&buy, true, "a row that was scrolled there");
  EXPECT_TRUE(buysAfter(0));

  at.x += 95;
  left = at + Vec2{12, 0};
  EXPECT_TRUE(buysAfter(1)) << "his finger rolls off the button";
  Run(0.1f);
  Mgr().SetPaid(&buy, true, "what comes next");
  EXPECT_FALSE(buysAfter(0.5f));
  EXPECT_TRUE(buysAfter(0.6f));

  Mgr().SetPaid(&buy, false);
  Mgr().SetPaid(&buy, true);
  Mgr().SetPaid(&buy, false);
  EXPECT_TRUE(buysAfter(0)) << "free once more";
  Mgr().SetPaid(&buy, true);
  Handle<UIWindow> rewards = Mgr().ShowWindow<Rewards>();
  Run(3);
  rewards->Close();
  EXPECT_FALSE(buysAfter(0.5f));
  EXPECT_TRUE(buysAfter(0.6f));
}

// He taps on until he sees that the window with what he has drawn has closed, and draws nothing more by that.
TEST_F(Windows, GetNoTapForWhatCostsSomethingBelowRewardsUntilHeNoticesThatTheyHaveGone) {
  struct Draws : UIWindow {};
  struct Prize : UIWindow {
    void OnCreate() override {
      GoOnByAnyTap(Delegate<void()>::Fn(this, [this] { Close(); }));
    }
  };
  Layouts::AddText("draws", "window Draws\n  Draw  @c 0,0 200x200 img=panel +UIButton\nwindow Prize\n");
  Node& draw = *Mgr().ShowWindow<Draws>()->m_go->Find("Draw");
  int32_t draws = 0;
  draw.Get<Button>()->OnClick.Add(Delegate<void()>::Fn(this, [&] {
    ++draws;
    Mgr().ShowWindow<Prize>();
  }));
  struct Case {
    bool IsPaid;
    float Seconds;  // from one tap to the next
    int32_t Taps, Draws;
  };
  // The second of the fast taps comes too early for the rewards, and the third one closes them.
  for (const Case& each :
       {Case{true, 0.25f, 5, 1}, {true, 0.25f, 6, 2}, {false, 0.25f, 5, 2}, {true, 0.5f, 5, 3}}) {
    Mgr().SetPaid(&draw, each.IsPaid);
    Mgr().CloseWindow<Prize>();
    Run(2);
    draws = 0;
    for (int32_t tap = 0; tap < each.Taps; ++tap) {
      InputState input;
      const Vec2 at = Screen::Size() * 0.5f;
      input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
      Pointer::Read(input);
      Run(each.Seconds);
    }
    EXPECT_EQ(draws, each.Draws) << each.IsPaid << " " << each.Seconds << " " << each.Taps;
  }
}

// A list often ends in the midst of a button.
TEST_F(Windows, AreWaitedForNoLongerWhereAPartOfAButtonIsHidden) {
  struct Offer : UIWindow {};
  Layouts::AddText("offer",
                   "window Offer\n  Buy  @c 0,0 200x200 img=panel +UIButton\n  Bar  @c 0,-50 400x110 img=panel\n");
  Node& buy = *Mgr().ShowWindow<Offer>()->m_go->Find("Buy");
  int32_t clicks = 0;
  buy.Get<Button>()->OnClick.Add(Delegate<void()>::Fn(this, [&] { ++clicks; }));
  const auto tap = [] {
    InputState input;
    const Vec2 at = Screen::Size() * 0.5f + Vec2{0, 50 * Screen::Scale()};
    input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(input);
  };
  Run(1);
  Mgr().SetPaid(&buy, false);
  tap();
  Mgr().SetPaid(&buy, true);
  Run(0.5f);
  tap();
  EXPECT_EQ(clicks, 1);
  Run(0.6f);
  tap();
  EXPECT_EQ(clicks, 2);
}

struct Dropping : Bound<Dropping, WindowSampleUIView, UIWindow>, ShadeOnlyCloses {
  void OnClickCloseBtn() { heard += "dropped "; }
  void OnClickAddBtn() {}
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
};
TEST_F(Windows, MayBeLeftBesideWithoutTheirCross) {
  Layouts::AddText("dropping", "window Dropping : WindowSampleUI\n");
  Handle<UIWindow> window = Mgr().ShowWindow<Dropping>();
  Run(0.5f);
  heard.clear();
  window->m_go->Find("ModalSprite")->Get<Button>()->OnClick();
  EXPECT_TRUE(window->IsFreed());
  window = Mgr().ShowWindow<Dropping>();
  EXPECT_TRUE(LeaveByKey(*window));
  EXPECT_TRUE(window->IsFreed());
  EXPECT_EQ(heard, "");
}

TEST_F(Windows, AreLeftByWhatLiesOnTop) {
  struct Garden : UIWindow {};
  Layouts::AddText(
      "garden",
      "window Garden\n  m_btnCard @c 0,0 700x1300 +Button\n  m_btnCloseAccount @tl 0,0 80x80 +Button\n"
      "  m_btnGround off +Button\n  m_btnClose @tl 0,0 80x80 off +Button\n"
      "  m_btnBesidePanel off +Button\n    m_btnOffer @c 0,0 600x900 +Button\n"
      "  Panel off\n    m_btnBack @tl 0,0 80x80 +Button\n");
  const Handle<UIWindow> garden = Mgr().ShowWindow<Garden>();
  for (Button* each : garden->m_go->GetAll<Button>())
    each->OnClick.Add(Delegate<void()>::Fn(this, [each] { heard = each->GetNode()->Name; }));
  heard.clear();
  EXPECT_FALSE(LeaveByKey(*garden)) << "he can't leave it yet";
  EXPECT_EQ(heard, "");
  constexpr std::pair<const char*, const char*> kAppears[] = {{"m_btnGround", "m_btnGround"},
                                                              {"m_btnClose", "m_btnClose"},
                                                              {"m_btnBesidePanel", "m_btnBesidePanel"},
                                                              {"Panel", "m_btnBack"}};
  for (const auto& [node, pressed] : kAppears) {
    garden->m_go->Find(node)->SetActive(true);
    EXPECT_TRUE(LeaveByKey(*garden));
    EXPECT_EQ(heard, pressed);
  }
}

struct HostApp : IMiniGameLib {
  HostApp() {
    MiniGameLib::RegistImp(this);
    QexPlatform::debugWXScreen = true;
  }
  ~HostApp() override {
    MiniGameLib::RegistImp(nullptr);
    QexPlatform::debugWXScreen = false;
  }
  bool IsMiniGame() override { return true; }
  bool IsDyGame() override { return true; }
  HostArea GetWXMenuButtonBoundingClientRect() override { return {.Bottom = 130, .Height = 32}; }
  HostArea GetWXSafeArea() override { return {.Top = 60}; }
  void SensitiveWordCheck(Text typed, Then<Text> answer) override {
    Waiting.push_back([=] { answer(Replace(typed, "weed", "****")); });
  }
  void AnswerAll() {
    for (size_t i = 0; i < Waiting.size(); ++i) {
      const auto answer = Waiting[i];  // the answer may lead to another question
      answer();
    }
  }

  std::vector<std::function<void()>> Waiting;
};

TEST_F(Windows, LeaveRoomForTheMenuOfAHostApp) {
  HostApp host;
  UISys::AskHost();
  Handle<Node> rect = Mgr().ShowWindow<WindowSampleUI>()->m_go->Find("m_tfRoot");
  *rect->GetRect() = {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0, 0}};
  UIFit fit;
  fit.InitUIFit(rect, true, 70, true, 80);
  fit.SetUIFit();
  EXPECT_EQ(rect->GetRect()->OffsetMax(), (Vec2{0, -98})) << "down to the upper edge of its button";
  EXPECT_EQ(rect->GetRect()->OffsetMin(), (Vec2{0, 40}));
  UISys::MiniGameScreenOffset = 100;
  UISys::WXMenuButtonHeight = 20;
  UISys::WXSafeAreaTop = 0;
}

TEST_F(Windows, AHostAppMayChangeWhatIsTyped) {
  HostApp host;
  Input& input = (new Node("Name", Mgr().ShowWindow<WindowSampleUI>()->m_go.Get()))->Add<Input>();
  LetHostCheck(input);
  input.SetText("tumbleweed");
  input.SetText("tumbleweeds");  // before the first answer
  host.AnswerAll();
  EXPECT_EQ(input.GetText(), "tumble****s");
}

TEST_F(Windows, KeepAScreenUpright) {
  RecordingPlatform& device = RecordingPlatform::Install();
  device.Upright = false;
  UISys::Instance().OnApplicationPause(false);
  UISys::Instance().OnApplicationPause(true);
  EXPECT_EQ(device.Heard, "keep upright; ");
}

TEST_F(Windows, KeepTheirEdgesAwayFromCutOuts) {
  RecordingPlatform& platform = RecordingPlatform::Install();
  Handle<Node> rect = Mgr().ShowWindow<WindowSampleUI>()->m_go->Find("m_tfRoot");
  struct {
    ScreenInsets Insets;
    bool Top, Bottom;
    Vec2 Min, Max;  // the corners, seen from those of the parent
  } cases[] = {
      {{0, 0, 0, 0}, true, true, {0, 0}, {0, 0}},       {{0, 0, 90, 0}, true, true, {0, 0}, {0, -90}},
      {{0, 0, 90, 100}, false, true, {0, 20}, {0, 0}},  {{5, 0, 0, 80}, true, true, {5, 0}, {0, 0}},
      {{0, 0, 90, 100}, true, false, {0, 0}, {0, -90}},
  };
  for (const auto& each : cases) {
    *rect->GetRect() = {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0, 0}};
    platform.Insets = each.Insets;
    UIFit fit;
    fit.InitUIFit(rect, each.Top, 70, each.Bottom, 80);
    fit.SetUIFit();
    EXPECT_EQ(rect->GetRect()->OffsetMin(), each.Min) << each.Insets.Top << " " << each.Insets.Bottom;
    EXPECT_EQ(rect->GetRect()->OffsetMax(), each.Max) << each.Insets.Top << " " << each.Insets.Bottom;
  }
}

TEST(Browse, TheLastAndTheFirstFollowEachOther) {
  Browse<int32_t> all;
  EXPECT_FALSE(all.Step(false));
  all.Begin({4, 5, 6}, [](int32_t each) { return each == 6; });
  EXPECT_TRUE(all.Step(false));
  EXPECT_EQ(all.Current(), 4);
  EXPECT_TRUE(all.Step(true));
  EXPECT_EQ(all.Current(), 6);
}
}  // namespace
