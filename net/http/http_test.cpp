/*
 * Checks the building of queries, the results that callbacks get and the order of the queue,
 * against scripted web answers. Callbacks made by Hear append to Heard, so one string shows which
 * answers came and in what order. Frame::Run lets time pass, in which answers and timeouts arrive.
 */
#include <gtest/gtest.h>

#include "base/format.h"
#include "engine/frame/frame.h"
#include "engine/web/scripted_web.h"
#include "net/http/http_connection.h"

namespace {
struct HttpTest : testing::Test {
  IHttpRequest::CallBack Hear(std::string name) {
    return IHttpRequest::CallBack::Fn(this, [this, name](CSMsgResult result, const std::string& text) {
      Heard += Format("{0}: {1} {2}; ", name, result, text);
    });
  }
  ScriptedWeb& Script = ScriptedWeb::Install(R"(
    https://a.example/good -> 200 yes
    https://a.example/empty -> 200
    https://a.example/bad -> 500 no
    https://a.example/silent -> silent
  )");
  std::string Heard;
};
}  // namespace

TEST(HttpRequestParamTest, QueriesAreEscapedAndKeepTheirOrder) {
  HttpRequestParam param;
  EXPECT_EQ(param.ToString(), "");
  param.m_mapParam["b"] = "1";
  param.m_mapParam["a b"] = "x&y=\xC3\xA9";
  // "b" stays ahead of "a b", so the order is that of insertion, not of the alphabet. The two
  // bytes of the UTF-8 letter are escaped one by one.
  EXPECT_EQ(param.ToString(), "?b=1&a%20b=x%26y%3D%C3%A9");
  param.hasParamSign = false;
  EXPECT_EQ(param.ToString(), "&b=1&a%20b=x%26y%3D%C3%A9");
}

TEST_F(HttpTest, AnswersComeWithTheirResult) {
  // Sent before a service is registered, so it is dropped: "nobody" never shows up in Heard, and
  // Asked[0] is the "good" request.
  VqHttpRequest::Request("https://a.example/good", Hear("nobody"), 5, false);
  VqHttpRequest::RegistImp(&HttpConnection::Instance());
  VqHttpRequest::Request("https://a.example/good?key=1", Hear("good"), 5, true);
  VqHttpRequest::Request("https://a.example/empty", {{"name", "value"}}, Hear("empty"), 5, false);
  VqHttpRequest::Request("https://a.example/bad", Hear("bad"), 5, false);
  // The timeout of 0 becomes 3 seconds: no answer after the first 2 seconds, a NetworkError within
  // the next 2.
  VqHttpRequest::Request("https://a.example/silent", Hear("silent"), 0, false);
  Frame::Run(2);
  EXPECT_EQ(Heard, "good: NoError yes; empty: NoError ; bad: NetworkError ; ");
  Frame::Run(2);
  EXPECT_TRUE(Heard.ends_with("silent: NetworkError ; "));
  EXPECT_TRUE(Script.Asked[0]->Call.Post);
  EXPECT_EQ(Script.Asked[1]->Call.Form[0].Value, "value");
}

TEST_F(HttpTest, QueuedRequestsGoOneAfterTheOtherEvenWhenACallbackThrows) {
  HttpConnection& connection = HttpConnection::Instance();
  auto fails =
      IHttpRequest::CallBack::Fn(this, [](CSMsgResult, const std::string&) { throw GameError("callback"); });
  connection.QueueRequest("https://a.example/good", {}, fails, 5, false);
  connection.QueueRequest("https://a.example/good", {}, Hear("second"), 5, false);
  connection.QueueRequest("https://a.example/bad", {}, Hear("third"), 5, false);
  for (int32_t sent = 1; sent <= 3; ++sent) {
    // The first request leaves at once, and each later one only after the answer before it, so the
    // count grows by one per round.
    EXPECT_EQ(Script.Asked.Count(), sent);
    Frame::Run(0.1f);
  }
  // The throwing callback leaves nothing in Heard, yet both requests behind it were sent.
  EXPECT_EQ(Heard, "second: NoError yes; third: NetworkError ; ");
}
