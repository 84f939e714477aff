/*
 * Checks the layout of log lines, the level switches, and what players and developers get to see
 * from the two loggers. Both write to one global Keeper, which collects shortened lines until Take
 * empties it, so a test compares just what was logged since. Loggers and registrations are static
 * and outlast a test, which is why the fixture sets levels and handlers again each time.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/date.h"
#include "base/number.h"
#include "base/text.h"
#include "core/log/vq_logger.h"
#include "core/log/zunda_log_handler.h"
#include "core/service/vq_platform.h"

namespace {
// Keeps "LEVEL:text" for each line, without the time.
struct Keeper : BIDLogHandler {
  void Log(const BLogEvent& event) override {
    Last = event;
    // Cutting at the last bar suits both layouts, with and without seconds, as long as the logged
    // text has no bar itself.
    Lines += std::string(EnumName(event.Level)) + ":" + event.Message.substr(event.Message.rfind('|') + 1) + "\n";
  }
  std::string Take() { return std::exchange(Lines, {}); }
  std::string Lines;
  BLogEvent Last{};
};
Keeper keeper;

struct LogTest : testing::Test {
  LogTest() {
    BLogger::SetLogHandler(&keeper);
    VqLogger::SetLogHandler(&keeper);
    BLogger::SetLevel(31);
    VqLogger::SetLevel(31);
    // SetLevel writes a line of its own, which the tests shouldn't see.
    keeper.Take();
  }
  ~LogTest() override {
    BLogger::SetEditorMode(false);
    VqLogger::SetEditorMode(false);
  }
};

template <class F>
std::string ErrorOf(F call) {
  try {
    call();
  } catch (const GameError& error) {
    return error.what();
  }
  return "none";
}

TEST(LogStart, NothingIsWrittenBeforeTheFirstLevelIsSet) {
  // A channel of its own, since the loggers' static ones may already have been given a level by
  // another test.
  LogChannel channel(false);
  EXPECT_TRUE(channel.IsSetLevel(2));
  EXPECT_FALSE(channel.IsOn(BLogLevel::INFO));
  EXPECT_EQ(ErrorOf([&] { channel.SetLogHandler(nullptr); }), "log handler is null");
}

TEST_F(LogTest, LinesHaveTheirFixedLayout) {
  // The time is compared only up to the hour, as minutes and seconds may pass between the two
  // readings.
  std::string now = Date::LocalNow().Text("yy-MM-dd HH:");
  BLogger::Info("a{0}", 1);
  std::vector<std::string_view> parts = Split(keeper.Last.Message, '|');
  ASSERT_EQ(parts.size(), 3u);
  EXPECT_EQ(parts[0], "INFO");
  EXPECT_EQ(parts[1].substr(0, now.size()), now);
  EXPECT_EQ(parts[2], "a1");

  // This logger counts seconds, so its line has a fourth part in second place.
  VqLogger::Warning("text");
  parts = Split(keeper.Last.Message, '|');
  ASSERT_EQ(parts.size(), 4u);
  EXPECT_EQ(parts[0], "WARNING");
  EXPECT_EQ(parts[1], NumberText(keeper.Last.Time));
  EXPECT_EQ(parts[2].substr(0, now.size()), Date::LocalNow().Text("yy-MM-dd hh:"));
  EXPECT_EQ(parts[3], "text");
  keeper.Take();
  BLogger::Error("an unmatched { brace");
  EXPECT_EQ(keeper.Take(), "ERROR:an unmatched { brace\n");
}

TEST_F(LogTest, ALevelThatIsOffIsSilent) {
  // 20 is 16 + 4, so fatal lines and warnings are on while errors, with 8, are off. EditorWarning
  // stays silent because editor mode is off.
  VqLogger::SetLevel(20);
  VqLogger::Error("x");
  VqLogger::EditorWarning("x");
  VqLogger::Warning("y");
  BLogger::SetLevel(0);
  BLogger::Fatal("x");
  BLogger::ReportFatal("x");
  BLogger::Assert(false);
  // Outside editor mode EditorFatal writes without asking for the level, so "z" appears even at
  // level 0.
  BLogger::EditorFatal("z");
  EXPECT_EQ(keeper.Take(), "NONE:set log level to 20\nWARNING:y\nNONE:set log level to 0\nFATAL:z\n");
}

TEST_F(LogTest, FatalWritesAndRaises) {
  // BLogger puts "fatal error:" before the text of its exception, VqLogger doesn't. The written
  // lines are alike.
  EXPECT_EQ(ErrorOf([] { BLogger::Fatal("a{0}", 1); }), "fatal error:a1");
  EXPECT_EQ(ErrorOf([] { VqLogger::Fatal("a{0}", 1); }), "a1");
  BLogger::ReportFatal("b");
  VqLogger::ReportFatal("b");
  VqLogger::EditorFatal("c");
  EXPECT_EQ(keeper.Take(), "FATAL:a1\nFATAL:a1\nFATAL:b\nFATAL:b\nWARNING:c\n");
  // A stack trace follows the message, so only the beginning is compared: rfind with position 0
  // finds a match at the start or none.
  EXPECT_EQ(
      ErrorOf([] { BLogger::Assert(1 > 2, "{0} > {1}", 1, 2); }).rfind("fatal error:assert failed: 1 > 2\n", 0),
      0u);
}

TEST_F(LogTest, DevelopersSeeMore) {
  BLogger::SetEditorMode(true);
  VqLogger::SetEditorMode(true);
  BLogger::Warning("w");
  VqLogger::EditorWarning("v");
  EXPECT_EQ(ErrorOf([] { VqLogger::EditorFatal("f"); }), "f");
  // In editor mode BLogger repeats a warning as an error, while VqLogger writes it once.
  // EditorFatal now raises, where it only wrote a warning for players.
  EXPECT_EQ(keeper.Take(), "WARNING:w\nERROR:w\nWARNING:v\nFATAL:f\n");
}

TEST_F(LogTest, APlayerCanCloseTheLog) {
  struct Pc : IPlatform {
    bool IsPcOrEditorPlatform() override { return true; }
    bool IsEditorPlatform() override { return false; }
  };
  struct Switch : ILogSwitch {
    bool IsCloseLog() override { return Closed; }
    void SetIsCloseLog(bool closed) override { Closed = closed; }
    bool Closed = false;
  };
  // Static, because the registrations below keep pointers to them after the test has ended.
  static Pc pc;
  static Switch logSwitch;
  VqLogger::SetLevel(20);
  VqLogger::UpdateLogLevel();  // without a platform nothing happens
  EXPECT_FALSE(VqLogger::IsSetLevel(8));

  BaseClsTemplate<IPlatform>::RegistImp(&pc);
  VqLogger::UpdateLogLevel();
  // On a PC without a registered switch, errors are turned on, though level 20 had left them out.
  EXPECT_TRUE(VqLogger::IsSetLevel(8));
  BaseClsTemplate<ILogSwitch>::RegistImp(&logSwitch);
  VqLogger::SetIsCloseLog(true);
  VqLogger::UpdateLogLevel();
  EXPECT_FALSE(VqLogger::IsSetLevel(8));
  // Closing the log reaches both loggers, not just the one that was called.
  EXPECT_FALSE(BLogger::IsSetLevel(8));
}

TEST(ZundaLogHandler, SendsEachLevelToItsKindOfEntry) {
  // Static, so that the local struct can use it.
  static std::string kinds;
  struct Listener {
    void Hear(ConsoleKind kind, const std::string&, const std::string&) { kinds += std::to_string(ToInt(kind)); }
  } listener;
  console::SetPrinting(false);
  console::OnMessage.Add<&Listener::Hear>(&listener);
  for (int level : {0, 1, 2, 4, 8, 16}) ZundaLogHandler().Log({static_cast<BLogLevel>(level), "x", 0});
  // Must come before `listener` goes out of scope, as the event holds a pointer to it.
  console::OnMessage.Clear();
  console::SetPrinting(true);
  // One digit for each level, in the order of the loop: NONE and DEBUG give 0, INFO and ERROR 2,
  // WARNING and FATAL 1.
  EXPECT_EQ(kinds, "002121");
}
}  // namespace
