#include "config/rows/activity.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/settings/game_core_config.h"
#include "engine/ui/camera.h"
#include "engine/web/scripted_web.h"
#include "game/data/open_activities.h"
#include "game/event/ICommUI.h"
#include "game/event/ILoginUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "net/http/http_connection.h"
#include "ui/confirm/button_confirm_ui_mgr.h"
#include "ui/confirm/button_tip_title_confirm_ui.h"
#include "ui/confirm/common_button_tip_ui.h"
#include "ui/confirm/confirm_ui_contrller.h"
#include "ui/confirm/draw_cost.h"
#include "ui/confirm/not_enough_confirm_ui.h"
#include "ui/confirm/tip_net_disconn.h"
#include "ui/confirm/ui_preload_fail_confirm_mgr.h"
#include "ui/window/test_ui.h"

namespace {
constexpr std::string_view kDialog = "ButtonTipTitleConfirmUI/m_rectBkg/";

struct Confirm : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static const bool listens = [] {
      (new ConfirmUIContrller)->RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(listens);
    for (const char* tag : {"tag", "other"}) ButtonConfirmUIMgr::Instance().RemoveSkip(tag);
  }

  Ref<ButtonTipTitleConfirmUIParam> Question(const std::string& tag = "tag") {
    auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
    question->m_content = "Shall we?";
    question->m_showOnceTag = tag;
    question->SetClickAction(0, Delegate<void()>::Fn(this, [this] { Heard += "no "; }));
    question->SetClickAction(1, Delegate<void()>::Fn(this, [this] { Heard += "yes "; }));
    return question;
  }
  static void Ask(const Ref<ButtonTipTitleConfirmUIParam>& question) {
    GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
    Run(0.5f);
  }
  static bool IsAsked() { return Mgr().GetWindowIsShow<ButtonTipTitleConfirmUI>(); }
  static void Tap(const char* path) { Pointer::Tap(std::string(kDialog) + path); }

  std::string Heard;
};

TEST_F(Confirm, RemembersWhatThePlayerConfirmedForGood) {
  Ask(Question());
  Tap("m_hlayBtn/Cancel");
  Ask(Question());
  Tap("m_goSkipNode/m_toggleSkipTip");
  Tap("m_hlayBtn/Confirm");
  Ask(Question());
  EXPECT_TRUE(IsAsked());
  Tap("m_hlayBtn/Confirm");
  Ask(Question());
  EXPECT_FALSE(IsAsked());
  EXPECT_EQ(Heard, "no yes yes yes ");
}

TEST_F(Confirm, TheWordsSwitchTheirBoxAndTheBlankBesideThemDoesNot) {
  Ask(Question());
  const Handle<ButtonTipTitleConfirmUI> dialog = Mgr().GetWindow<ButtonTipTitleConfirmUI>();
  Pointer::Tap(MiddleOnScreen(*dialog->m_textSkipTip->GetNode()));
  EXPECT_FALSE(dialog->m_toggleSkipTip->IsOn());
  Pointer::Tap(MiddleOnScreen(*dialog->m_goSkipNode) + Vec2{200, 0});
  EXPECT_FALSE(dialog->m_toggleSkipTip->IsOn());
}

TEST_F(Confirm, WhoPlaysNextOnThisDeviceIsAskedToo) {
  const auto skips = [](uint64_t role) {
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = role;
    return ButtonConfirmUIMgr::Instance().CheckSkip("tag");
  };
  EXPECT_FALSE(skips(7));
  ButtonConfirmUIMgr::Instance().AddSkip("tag");
  EXPECT_FALSE(skips(8));
  EXPECT_TRUE(skips(7));
  SetCurPlayer(nullptr);
}

TEST_F(Confirm, WhatIsAnsweredForHimLaterHeHasAnsweredHimself) {
  auto question = Question();
  question->m_btnNum = 3;
  question->m_closeExtraAction = Delegate<void()>::Fn(this, [this] { Heard += "closed "; });
  for (const char* answer : {"m_btnClose", "m_hlayBtn/Cancel", "m_hlayBtn/Confirm", "m_hlayBtn/Third"}) {
    EXPECT_FALSE(ButtonConfirmUIMgr::Instance().CheckSkip("tag")) << "before " << answer;
    Ask(question);
    Tap(answer);
  }
  EXPECT_TRUE(ButtonConfirmUIMgr::Instance().CheckSkip("tag"));
  EXPECT_EQ(Heard, "closed no yes ");
}

TEST_F(Confirm, NobodyIsAskedToPayForAnActivityThatIsOver) {
  constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_XIANJUN_ACT;
  const PayQuestion question{.OnNo = Delegate<void()>::Fn(this, [this] { Heard += "no "; }),
                             .Activity = kActivity};
  const auto ask = [&] {
    AskToPay(question, Delegate<void()>::Fn(this, [this] { Heard += "pays "; }));
    Run(0.5f);
    return IsAsked();
  };
  SetCurPlayer(MakeRef<PlayerData>());
  OpenActivities({kActivity});
  EXPECT_TRUE(ask());
  Tap("m_hlayBtn/Cancel");
  EXPECT_TRUE(ask());
  OpenActivities({});
  Tap("m_hlayBtn/Confirm");
  EXPECT_FALSE(ask());
  EXPECT_EQ(Heard, "no no no ") << "also when it ends before he answers";
}

// The buttons of draws show their tickets, and not what missing ones cost.
TEST_F(Confirm, WhoIsntAskedAboutOneDrawAgainIsAskedOnceAboutTen) {
  constexpr uint32_t kTicket = 7, kEach = 20;
  constexpr auto kDiamonds = ResDef::CurrencyType::CURRENCY_DIAMOND;
  static TestTables tables;
  tables.Add<ResDef::GoodsConfig>("ItemID\n7\n");
  SetCurPlayer(MakeRef<PlayerData>());
  CurPlayer()->UpdatePlayerCurrencyData(static_cast<int32_t>(kDiamonds), 200);
  const auto ask = [](int32_t draws, bool isWheel) {
    if (isWheel) return PayForDraw({kTicket, draws, kEach, "tag"}, {});
    const auto price = kEach * static_cast<uint32_t>(draws);
    PayQuestion question = QuestionForMissing(kTicket, draws, kDiamonds, price, draws > 1);
    question.SkipTag = "other";
    AskToPay(question, {});
  };
  for (const bool isWheel : {true, false}) {
    for (auto [draws, isAsked] : {std::pair{1, true}, {1, false}, {10, true}, {10, false}, {1, false}}) {
      ask(draws, isWheel);
      Run(0.5f);
      ASSERT_EQ(IsAsked(), isAsked) << draws;
      if (!isAsked) continue;
      Tap("m_goSkipNode/m_toggleSkipTip");
      Tap("m_hlayBtn/Confirm");
    }
  }
}

TEST_F(Confirm, AnAnswerMayAskTheNextQuestion) {
  auto second = Question("other");
  auto first = Question();
  first->m_arrBtnAction[1] = Delegate<void()>::Fn(this, [second] { Ask(second); });
  first->m_clickNoClose[1] = true;
  Ask(first);
  Tap("m_hlayBtn/Confirm");
  EXPECT_TRUE(IsAsked());
  EXPECT_TRUE(ButtonConfirmUIMgr::Instance().CheckSkip("tag"));
  EXPECT_FALSE(ButtonConfirmUIMgr::Instance().CheckSkip("other"));
  Tap("m_hlayBtn/Cancel");
  EXPECT_EQ(Heard, "no ");
}

TEST_F(Confirm, MessagesHaveOneButton) {
  auto message = MakeRef<ButtonTipTitleConfirmUIParam>("All done", "", "in small print");
  Ask(message);
  EXPECT_THROW(Tap("m_hlayBtn/Confirm"), GameError);
  EXPECT_THROW(Tap("m_goSkipNode/m_toggleSkipTip"), GameError);
  Tap("m_hlayBtn/Cancel");
  EXPECT_FALSE(IsAsked());
}

TEST_F(Confirm, QuestionsLookAsTheyAreAsked) {
  struct Case {
    const char* Icon;
    bool IsRich;
    const char* Label;    // as it is drawn
    const char* Picture;  // of the button
  };
  for (const Case& c : {Case{"btn_gold", false, "50", "btn_gold"},
                        {"[icon_gold]", true, "[icon_gold]50", "btn_green"},
                        {"ty_icon_bf1", true, "[icon_ty_icon_bf1]50", "btn_green"},
                        {"", true, "50", "btn_green"}}) {
    auto question = Question();
    question->m_arrBtnIcon[1] = c.Icon;
    question->m_arrBtnName[1] = "50";
    question->m_isRichButton = c.IsRich;
    Ask(question);
    Node& button = *Mgr().GetWindow<ButtonTipTitleConfirmUI>()->m_hlayBtn->GetNode()->Find("Confirm");
    Node& label = *button.Find("Text_ValName");
    EXPECT_EQ((label.ActiveSelf() ? label : *button.Find("RichText_ValName")).Get<Text>()->GetText(), c.Label);
    EXPECT_EQ(button.Get<Image>()->Shows.Name(), c.Picture) << c.Icon;
  }

  auto question = Question();
  question->m_content = "A question that is longer than a line of such a width";
  question->m_oneLineWidth = 300;
  question->m_pivotType = TextAlign::Left;
  question->m_iconSize = 40;
  for (bool isNarrow : {true, false}) {
    Ask(isNarrow ? question : Question());
    const RichTextItem& text = *Mgr().GetWindow<ButtonTipTitleConfirmUI>()->m_richTextContent;
    EXPECT_EQ(text.LineWidth, isNarrow ? 300 : 528);
    EXPECT_EQ(text.Align, isNarrow ? TextAlign::Left : TextAlign::Center);
    EXPECT_EQ(text.IconSize, isNarrow ? 40 : 0);
  }
}

TEST_F(Confirm, OtherDialogsNameTheButtonThatIsSkipped) {
  CommonButtonTipUIParam param;
  param.SkipTags = "tag";
  param.BtnAction[1] = Delegate<void()>::Fn(this, [this] { Heard += "yes "; });
  EXPECT_FALSE(ButtonConfirmUIMgr::Instance().CheckSkip(param));
  ButtonConfirmUIMgr::Instance().AddSkip("tag");
  for (int32_t index : {1, -1, 7}) {
    param.SkipActionIndex = index;
    EXPECT_TRUE(ButtonConfirmUIMgr::Instance().CheckSkip(param));
  }
  EXPECT_EQ(Heard, "yes ");
}

// As the dialog above everything does it.
struct RetryDialog {
  void Show(Ref<RetryLoadAssetConfirmUIParam> param) {
    Shown = param;
    ++Questions;
  }
  Ref<RetryLoadAssetConfirmUIParam> Shown;
  int Questions = 0;
};

TEST_F(Confirm, FailedLoadsAreAskedAboutOneAfterAnother) {
  RetryDialog dialog;
  GameEvent::AddListener<&RetryDialog::Show>(ICommUI_Event::ShowRetryLoadAssetConfirmUI, &dialog);
  auto& manager = UIPreloadFailConfirmMgr::Instance();
  auto hear = Delegate<void(bool)>::Fn(this, [this](bool retry) { Heard += retry ? "retry " : "stop "; });
  manager.OnLoadFailed("a", Delegate<void(bool)>::Fn(this, [&, hear](bool retry) {
                         hear(retry);
                         manager.OnLoadFailed("a", hear);
                       }));
  manager.OnLoadFailed("b", hear);
  EXPECT_EQ(dialog.Questions, 1);
  auto first = dialog.Shown;
  first->BtnAction[1]();
  first->BtnAction[1]();  // a second tap
  EXPECT_EQ(dialog.Questions, 2);
  dialog.Shown->BtnAction[0]();
  dialog.Shown->BtnAction[1]();
  EXPECT_EQ(dialog.Questions, 3);
  EXPECT_EQ(Heard, "retry stop retry ");
  GameEvent::RemoveListener<&RetryDialog::Show>(ICommUI_Event::ShowRetryLoadAssetConfirmUI, &dialog);
}
struct Dialogs : Confirm {
  Delegate<void()> Hear(const char* what) {
    return Delegate<void()>::Fn(this, [this, what] { Heard += what; });
  }
  Ref<CommonButtonTipUIParam> Question() {
    auto question = MakeRef<CommonButtonTipUIParam>();
    question->Content = "Shall we?";
    question->BtnName = {"No", "Yes"};
    question->BtnAction = {Hear("no "), Hear("yes ")};
    question->OnClickCloseBtn = Hear("closed ");
    return question;
  }
  static void Ask(const Ref<CommonButtonTipUIParam>& question) {
    GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
    Run(0.5f);
  }
  static void Tap(std::string_view path) { Pointer::Tap("CommonButtonTipUI/BG/" + std::string(path)); }
  static bool IsAsked() { return Mgr().GetWindowIsShow<CommonButtonTipUI>(); }
};

TEST_F(Dialogs, RunTheActionOfTheirButton) {
  auto question = Question();
  question->AutoClose[0] = false;
  Ask(question);
  Tap("m_tfBtnNode/Button0");
  EXPECT_TRUE(IsAsked());
  Ask(question);  // listeners don't add up
  Tap("m_tfBtnNode/Button1");
  EXPECT_FALSE(IsAsked());
  EXPECT_EQ(Heard, "no yes ");
  question->BtnName[1] = "";
  Ask(question);
  EXPECT_THROW(Tap("m_tfBtnNode/Button1"), GameError);
  Tap("m_btnClose");
  EXPECT_EQ(Heard, "no yes closed ");
}

// He taps on until he notices that a question has opened under his finger, or that what was free has a price.
TEST_F(Dialogs, TakeNoYesThatWasMeantForSomethingElse) {
  struct Below : UIWindow {};
  Layouts::AddText("below", "window Below\n  Take  +UIButton\n");
  Mgr().ShowWindow<Below>(false);
  auto titled = Confirm::Question(""), priced = Confirm::Question("");
  priced->m_isNewlyPaid = true;
  auto offer = MakeRef<NotEnoughConfirmParam>();
  offer->m_confirmCallback = Hear("bought ");
  const auto askTitled = [&] { GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(titled); };
  const auto askPriced = [&] { GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(priced); };
  const auto askCommon = [&] { GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(Question()); };
  const auto askOffer = [&] { GameEvent::Get<ICommUI>().ShowNotEnoughConfirmUI(offer); };
  constexpr const char* kYes = "ButtonTipTitleConfirmUI/m_rectBkg/m_hlayBtn/Confirm";
  struct Case {
    std::function<void()> Ask;
    const char* Button;
    bool IsUnderFinger;  // he has just tapped there
    float Seconds;       // from one tap to the next
    int32_t Vain;
  };
  for (const Case& each : {Case{askTitled, kYes, true, 0.3f, 2},
                           {askTitled, kYes, false, 0.3f, 1},
                           {askTitled, kYes, true, 0.5f, 0},
                           {askTitled, "ButtonTipTitleConfirmUI/m_rectBkg/m_hlayBtn/Cancel", true, 0.3f, 1},
                           {askPriced, kYes, false, 0.5f, 1},
                           {askCommon, "CommonButtonTipUI/BG/m_tfBtnNode/Button1", true, 0.3f, 2},
                           {askCommon, "CommonButtonTipUI/BG/m_tfBtnNode/Button0", true, 0.3f, 1},
                           {askOffer, "NotEnoughConfirmUI/m_rectBg/m_btnComfirm", true, 0.3f, 2}}) {
    const auto tap = [](Vec2 at) {
      InputState input;
      input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
      Pointer::Read(input);
    };
    each.Ask();
    Run(0.5f);
    const Vec2 button = MiddleOnScreen(Pointer::Find(each.Button));
    Mgr().CloseWindow(Mgr().GetCurTopWindow().Get());
    Run(1);
    tap(each.IsUnderFinger ? button : Vec2{9, 9});
    each.Ask();
    int32_t taps = 0;
    for (Heard.clear(); Heard.empty() && taps < 9; ++taps) {
      Run(each.Seconds);
      tap(button);
    }
    EXPECT_EQ(taps - 1, each.Vain) << each.Button << each.IsUnderFinger << each.Seconds;
  }
}

TEST_F(Dialogs, TheFirstButtonIsQuietUnlessItHasAColour) {
  auto question = Question();
  for (CommonButtonColor color : {CommonButtonColor::BLUE, CommonButtonColor::ORANGE}) {
    question->BtnColor[0] = color;
    Ask(question);
    const Image& button = *Mgr().GetWindow<CommonButtonTipUI>()->m_tfBtnNode->Find("Button0")->Get<Image>();
    EXPECT_EQ(button.Shows.Name() == "btn_quiet", color == CommonButtonColor::BLUE);
  }
}

TEST_F(Dialogs, StayOpenForTheNextQuestion) {
  auto second = Question();
  auto first = Question();
  first->BtnAction[1] = Delegate<void()>::Fn(this, [second] { Ask(second); });
  Ask(first);
  Tap("m_tfBtnNode/Button1");
  EXPECT_TRUE(IsAsked());
  Tap("m_tfBtnNode/Button0");
  EXPECT_EQ(Heard, "no ");
}

TEST_F(Dialogs, AreLeftBesideOnlyWhereTheyHaveACross) {
  auto question = Question();
  Ask(question);
  Run(0.5f);
  Pointer::Tap(Vec2{5, 5});
  EXPECT_FALSE(IsAsked());
  EXPECT_EQ(Heard, "closed ") << "as by the cross";
  question->HaveCloseBtn = false;
  Ask(question);
  Run(0.5f);
  Pointer::Tap(Vec2{5, 5});
  EXPECT_TRUE(IsAsked());
}

TEST_F(Dialogs, AreSkippedOnceThePlayerHasAgreedForGood) {
  const std::function<void()> answers[] = {
      [] { Tap("m_btnClose"); },           [] { Pointer::Tap(Vec2{5, 5}); },
      [] { Tap("m_tfBtnNode/Button0"); },  [this] { Ask(Question()); },  // another one takes its place
      [] { Mgr().CloseAllWindow(false); }, [] { Tap("m_tfBtnNode/Button1"); }};
  auto question = Question();
  question->ShowSkipTips = true;
  question->SkipTags = "tag";
  for (const auto& answer : answers) {
    EXPECT_FALSE(ButtonConfirmUIMgr::Instance().CheckSkip("tag")) << "after " << Heard;
    Ask(question);
    Tap("m_goSkipNode/m_toggleSkip");
    answer();
  }
  Ask(question);
  EXPECT_FALSE(IsAsked());
  EXPECT_EQ(Heard, "closed closed no yes yes ");
}

TEST_F(Dialogs, WithoutANetworkTheBattleWaitsBehindThem) {
  constexpr std::string_view kReconnect = "Tip_NetDisconn/m_rectBg/Buttons/m_btnReconnect";
  static bool isHeld = false;
  ScriptedConnection server;
  Features().IsRunningBattle = [] { return true; };
  Features().PauseBattle = [](BattleHold, bool isPaused) { isHeld = isPaused; };
  VqJson::RegistImp(new JsonImp);
  VqHttpRequest::RegistImp(&HttpConnection::Instance());
  BaseConfigInfo::VerCheckUrl = "https://update.example/check";
  ScriptedWeb::Install(R"(
    https://update.example/check -> 500
    https://update.example/check -> 200 {"update": 0}
  )");
  const auto tap = [](std::string_view path) {
    GameCoreConfig::UseAssetBundle = true;  // else no version is checked
    Pointer::Tap(path);
    GameCoreConfig::UseAssetBundle = false;
    Run(0.5f);
  };
  Mgr().ShowWindow<Tip_NetDisconn>();
  Run(0.5f);
  tap(kReconnect);
  EXPECT_TRUE(IsAsked());
  EXPECT_TRUE(isHeld);
  tap("CommonButtonTipUI/BG/m_tfBtnNode/Button1");  // once more
  EXPECT_FALSE(Mgr().GetWindowIsShow<Tip_NetDisconn>());
  EXPECT_FALSE(isHeld);
  Mgr().ShowWindow<Tip_NetDisconn>();
  GameEvent::Get<ILoginUI>().OnAuthLogout();  // the logout of a player without a role closes no windows
  EXPECT_FALSE(Mgr().GetWindowIsShow<Tip_NetDisconn>());
}

TEST_F(Dialogs, OfferSomethingForAPrice) {
  auto offer = MakeRef<NotEnoughConfirmParam>();
  offer->m_cost = 50;
  offer->m_confirmCallback = Hear("bought ");
  offer->m_cancelCallback = Hear("left ");
  offer->CloseWhenClickConfirm = false;
  auto show = [&] {
    GameEvent::Get<ICommUI>().ShowNotEnoughConfirmUI(offer);
    Run(0.5f);
    return Mgr().GetWindow<NotEnoughConfirmUI>();
  };
  Handle<NotEnoughConfirmUI> dialog = show();
  EXPECT_EQ(dialog->m_textCost->GetText(), "x50");
  Pointer::Tap("NotEnoughConfirmUI/m_rectBg/m_btnComfirm");
  Pointer::Tap("NotEnoughConfirmUI/m_rectBg/m_btnClose");
  EXPECT_EQ(Heard, "bought left ");
  show();
  Mgr().CloseAllWindow(false);  // a battle begins
  EXPECT_EQ(Heard, "bought left left ");
  offer->BtnText = "Fine";
  dialog = show();
  EXPECT_FALSE(dialog->m_textCost->GetNode()->ActiveSelf());
  EXPECT_EQ(dialog->m_textConfirm->GetText(), "Fine");
  const float height = dialog->m_rectBg->Size().y;
  offer->m_bgSize = {640, 900};
  EXPECT_EQ(show()->m_rectBg->Size(), (Vec2{640, 900}));
  offer->m_bgSize = {};
  EXPECT_EQ(show()->m_rectBg->Size().y, height);
}
}  // namespace
