#include "engine/web/scripted_web.h"

#include <gtest/gtest.h>

#include "base/console.h"
#include "engine/frame/frame.h"

namespace {
struct ScriptedWebTest : testing::Test {
  Object* m_owner = new Object;
  std::string m_heard;

  void SetUp() override { console::SetPrinting(false); }
  void TearDown() override {
    Web::Use(nullptr);
    Destroy(m_owner);
    FreeDestroyed();
  }
  Delegate<void(WebRequest&)> Hear() {
    return Delegate<void(WebRequest&)>::Fn(m_owner, [this](WebRequest& request) {
      m_heard += request.Succeeded() ? request.Bytes : "(" + request.Error + ")";
    });
  }
};

TEST_F(ScriptedWebTest, AnswersAsWritten) {
  ScriptedWeb::Install(R"(
    # comment
    https://a.example/list -> 200 {"x": 1}
    https://a.example/cut -> cut 3 abcdef
    https://a.example/again -> 503
    https://a.example/again -> 200 better
    https://b.example/* -> 200
  )");
  struct Case {
    const char* Address;
    const char* Heard;
  };
  const Case cases[] = {
      {"https://a.example/list?key=1", "{\"x\": 1}"}, {"https://a.example/cut", "(the answer broke off)"},
      {"https://a.example/again", "(status 503)"},    {"https://a.example/again", "better"},
      {"https://a.example/again", "better"},          {"https://b.example/any/thing", ""},
      {"https://c.example/", "(status 404)"},
  };
  for (const Case& c : cases) {
    m_heard = "nothing";
    Ref<WebRequest> request = Web::Send({.Address = c.Address}, Hear());
    EXPECT_EQ(m_heard, "nothing") << "answers come with a frame";
    m_heard.clear();
    Frame::Run(0.01f);
    EXPECT_EQ(m_heard, c.Heard) << c.Address;
    EXPECT_EQ(request->Succeeded(), m_heard[0] != '(') << c.Address;
  }
  EXPECT_THROW(ScriptedWeb("https://a.example 200"), GameError);
  EXPECT_THROW(ScriptedWeb("https://a.example -> later"), GameError);
}

TEST_F(ScriptedWebTest, SilenceEndsWithTheTimeOut) {
  ScriptedWeb::Install("* -> silent");
  Web::Send({.Address = "https://a.example", .Timeout = 3}, Hear());
  Frame::Run(2.9f);
  EXPECT_EQ(m_heard, "");
  Frame::Run(0.2f);
  EXPECT_EQ(m_heard, "(no answer in time)");
}

TEST_F(ScriptedWebTest, CancelledAndOrphanedRequestsStaySilent) {
  ScriptedWeb::Install("* -> 200 late");
  Ref<WebRequest> request = Web::Send({.Address = "https://a.example"}, Hear());
  request->Cancel();
  Web::Send({.Address = "https://a.example"}, Hear());
  Destroy(m_owner);
  Frame::Run(0.01f);
  EXPECT_EQ(m_heard, "");
  EXPECT_TRUE(request->IsDone());
  m_owner = new Object;
  Web::Send({.Address = "https://a.example"}, Hear());
  Web::Use(nullptr);
  Frame::Run(0.01f);
  EXPECT_EQ(m_heard, "(no network)");
}

// The listener that the second answer was meant for may be gone.
TEST_F(ScriptedWebTest, TheFirstAnswerOfAFrameMayCancelTheNext) {
  ScriptedWeb::Install("* -> 200 late");
  Ref<WebRequest> next;
  Web::Send({.Address = "https://a.example"},
            Delegate<void(WebRequest&)>::Fn(m_owner, [&](WebRequest&) { next->Cancel(); }));
  next = Web::Send({.Address = "https://a.example"}, Hear());
  Frame::Run(0.01f);
  EXPECT_EQ(m_heard, "");
}

TEST_F(ScriptedWebTest, ARoutineCanWaitForTheAnswer) {
  ScriptedWeb::Install("* -> 200 hello");
  struct Local {
    static Routine Ask(std::string* heard) {
      Ref<WebRequest> request = Web::Send({.Address = "https://a.example"});
      co_await WaitFor(request);
      *heard = request->Bytes;
    }
  };
  StartRoutine(m_owner, "Ask", Local::Ask(&m_heard));
  Frame::Run(0.01f);
  EXPECT_EQ(m_heard, "hello");
}

TEST_F(ScriptedWebTest, LogsNeitherQueriesNorLogins) {
  EXPECT_EQ(Web::ForLog("https://me:secret@a.example/path?token=1#x"), "https://a.example/path");
  EXPECT_EQ(Web::ForLog("https://a.example/p@th"), "https://a.example/p@th");
  std::string logged;
  console::OnMessage.Add(Delegate<void(ConsoleKind, const std::string&, const std::string&)>::Fn(
      m_owner, [&](ConsoleKind, const std::string& message, const std::string&) { logged += message; }));
  ScriptedWeb::Install("* -> 500");
  Web::Send({.Address = "https://a.example/pay?key=secret"}, {});
  Frame::Run(0.01f);
  EXPECT_EQ(logged, "https://a.example/pay: status 500");
}
}  // namespace
