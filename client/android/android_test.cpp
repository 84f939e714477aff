/*
 * Checks how the game and the Android side talk to each other, without a phone. FakeJava stands in
 * for the bridge: it notes the calls it gets in its own Heard and answers from the Answers a test
 * has filled. The fixture itself receives advert results and the exit event, and notes them in a
 * second Heard, so a test can compare a whole sequence with one string. Some tests ask
 * QexLibNative directly, others send messages in, either straight to a listener or through
 * SendMessage and a frame.
 */
#include <gtest/gtest.h>

#include <thread>

#include "base/console.h"
#include "base/format.h"
#include "client/android/qex_lib_native.h"
#include "client/android/qex_native_mgr.h"
#include "client/android/qex_sdk_listener.h"
#include "core/json/vq_json.h"
#include "core/service/sdk_callback.h"
#include "core/service/vq_web_view.h"
#include "engine/frame/frame.h"
#include "engine/platform/recording_platform.h"

namespace {
// Writes down the calls to Android, and answers what a test has set.
struct FakeJava : IJavaBridge {
  std::string Heard;
  Dict<std::string, JavaValue> Answers;
  bool IsBroken = false;

  // A name that contains "Missing" gives Id 0, which means no object. Other names share Id 1, so
  // the tests can't tell classes apart.
  JavaObject FindClass(const std::string& name) override { return {name.find("Missing") == name.npos ? 1 : 0}; }
  JavaObject Activity() override { return {2}; }
  // Leaves no trace in Heard and ignores IsBroken. An entry such as "GetQexLib none" in Answers
  // makes this one lookup come back empty.
  JavaObject CallForObject(JavaObject, const std::string& method) override {
    return {Answers.Contains(method + " none") ? 0 : 3};
  }
  JavaValue Call(JavaObject, const std::string& method, const JavaArguments& arguments) override {
    // Thrown before the call is noted, so a broken call doesn't show in Heard.
    if (IsBroken) throw GameError("no method " + method);
    Heard += method + "(" + NumberText(arguments.size()) + ") ";
    return Answers.Get(method);
  }
  void SetFlag(JavaObject, const std::string& field, bool) override { Heard += field + " "; }
  // An entry under the method's name is enough, whatever its value.
  bool HasMethod(JavaObject, const std::string& method) override { return Answers.Contains(method); }
};

struct AndroidTest : testing::Test, ADCallbackInterface {
  void SetUp() override {
    console::SetPrinting(false);
    Java::RegistImp(&Side);
    VqJson::RegistImp(&Json);
    RecordingPlatform::Install().Facts.Id = "this phone";
  }
  // Side goes away with the fixture, so the bridge must not keep pointing to it.
  void TearDown() override { Java::RegistImp(nullptr); }
  void OnAdRequest(int32_t code, const std::string& text) override {
    Heard += Format("request {0} {1};", code, text);
  }
  void OnError(int32_t code, const std::string& text) override { Heard += Format("error {0} {1};", code, text); }
  void OnSuccess(const std::string&) override { Heard += "success;"; }
  void OnClickAd(const std::string&) override { Heard += "click;"; }
  void OnCloseAd(const std::string&) override { Heard += "close;"; }
  void ShowVideoAdReport(const std::string&) override {}
  // Not part of the advert interface: a test that needs it adds it to SDKCallback::ExitAction.
  void OnExit(bool asks) { Heard += asks ? "ask;" : "quit;"; }

  FakeJava Side;
  JsonImp Json;
  // New for each test, so the Java objects that it keeps don't pass from one test to the next.
  QexLibNative Lib;
  std::string Heard;
};

TEST_F(AndroidTest, QuestionsHaveFallbacks) {
  Side.Answers["GetDeviceID"] = std::string("phone 7");
  EXPECT_EQ(Lib.GetDeviceID(), "phone 7");
  // The answer now holds an int32_t, while Ask looks for a std::string, so the platform's Id is
  // used.
  Side.Answers["GetDeviceID"] = 7;  // a number in place of a text
  EXPECT_EQ(Lib.GetDeviceID(), "this phone");
  Side.IsBroken = true;
  EXPECT_EQ(Lib.GetDeviceID(), "this phone");
  EXPECT_TRUE(Lib.SupportSwitchAccount());
  // The fallback here is 1, and ExitGame is true for 0 alone.
  EXPECT_FALSE(Lib.ExitGame());
  // Without a bridge nothing is called or thrown, and the fallbacks still hold.
  Java::RegistImp(nullptr);
  EXPECT_EQ(Lib.getQexUUID(), "empty");
}

TEST_F(AndroidTest, TheSystemKnowsTheLanguageWhenTheSdkDoesNot) {
  RecordingPlatform::Install().Spoken = "vi-VN";
  Side.Answers["GetLocalLanguage"] = std::string("zh-TW");
  EXPECT_EQ(Lib.GetLocaleLanguage(), "zh-TW");
  Side.IsBroken = true;
  EXPECT_EQ(Lib.GetLocaleLanguage(), "vi-VN");
}

TEST_F(AndroidTest, AForumNeedsItsMethod) {
  Side.Answers["IsSDKVersion"] = true;
  Side.Answers["getChannelName"] = std::string("oppo");
  EXPECT_FALSE(Lib.IsOppoChannelWithForum());
  // The key now exists with an empty value, which is all that HasMethod looks at.
  Side.Answers["DoGetForumUrl"] = {};
  EXPECT_TRUE(Lib.IsOppoChannelWithForum());
}

TEST_F(AndroidTest, PaymentsTakeSixArguments) {
  // Seven values fill the request, but PPP passes six of them on. Finding the SDK class isn't
  // noted, so the payment stands alone in Heard.
  Lib.PPP({"1", "p", "seeds", "https://pay.example", 1, 6, "order"});
  EXPECT_EQ(Side.Heard, "doSdkPay(6) ");
}

TEST_F(AndroidTest, TheSdkTellsTheGame) {
  SDKCallback::ExitAction.Add<&AndroidTest::OnExit>(static_cast<AndroidTest*>(this));
  // 1 gives "ask;" and 2 gives "quit;". The other three hold no number under the key, so the event
  // isn't raised.
  for (const char* text :
       {R"({"showGameExit":1})", R"({"showGameExit":2})", "{}", R"({"showGameExit":"1"})", "x"}) {
    QexSdkListener::OnMessage("OnPlatformExit", text);
  }
  QexSdkListener::OnMessage("Unknown", "x");
  // The event outlives the test object, so the handler has to go before the test ends.
  SDKCallback::ExitAction.Clear();
  EXPECT_EQ(Heard, "ask;quit;");
}

TEST_F(AndroidTest, AdvertsEndInOneOfManyWays) {
  QexADLib& ads = QexADLib::Instance();
  ads.Init(this);
  // Six messages leave five entries, because "abc" is no number and never reaches the callback.
  for (const char* ret : {"0", "-4", "-5", "-6", "-7", "abc"}) {
    ads.OnMessage(Format(R"({{"ret":"{0}","msg":"x"}})", ret));
  }
  EXPECT_EQ(Heard, "success;error -4 x;click;close;request -7 x;");
}

// The phone sends messages from a thread of its own, to objects by their names.
TEST_F(AndroidTest, MessagesArriveInTheNextFrame) {
  QexNativeMgr::Init();
  QexADLib::Instance().Init(this);
  SDKCallback::ExitAction.Add<&AndroidTest::OnExit>(static_cast<AndroidTest*>(this));
  std::thread([] {
    QexNativeMgr::SendMessage("QexSdkListener", "OnPlatformExit", R"({"showGameExit":1})");
    QexNativeMgr::SendMessage("Nobody", "OnMessage", "x");
    QexNativeMgr::SendMessage("QexADLib", "OnMessage", R"({"ret":"0"})");
    // Nobody has set a callback for sharing, so this result is dropped without harm to the others.
    QexNativeMgr::SendMessage("QexShareLib", "OnMessage", R"({"ret":"0"})");
  }).join();
  // After the join all four messages are waiting, but none is delivered before a frame runs.
  EXPECT_EQ(Heard, "");
  Frame::Run(0);
  SDKCallback::ExitAction.Clear();
  EXPECT_EQ(Heard, "ask;success;");
}

TEST_F(AndroidTest, OnePageLiesOverTheGame) {
  QexNativeMgr::Init();
  RecordingPlatform& device = RecordingPlatform::Install();
  // Without an open page this form has nothing to load into, and does nothing.
  VqWebView::OpenWebView("https://too.early");
  VqWebView::OpenWebView(1, 2, 3, 4, "https://a.example");
  // Ignored, because the first page is still open.
  VqWebView::OpenWebView(5, 6, 7, 8, "https://b.example");
  VqWebView::HideWebView();
  VqWebView::OpenWebView("https://c.example");
  VqWebView::CloseWebView();
  VqWebView::ShowWebView();
  EXPECT_EQ(device.Heard,
            "page at 1 2 3 4; page https://a.example; page hidden; page https://c.example; page closed; ");
}
}  // namespace
