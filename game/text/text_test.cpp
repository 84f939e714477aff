/*
 * Checks texts, parameters and times against small tables written out in the fixture. The managers
 * are singletons that fill themselves on construction, so the rows are added before the first test
 * runs, and the tests share what was loaded. The server's clock and the registered platform are
 * shared too, so a test sets what it depends on. The last tests read no texts and do without the
 * fixture.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "base/machine_clock.h"
#include "config/rows/param.h"
#include "config/rows/text.h"
#include "config/tables/test_tables.h"
#include "core/log/test_log.h"
#include "core/resources/resources_imp.h"
#include "core/service/vq_platform.h"
#include "engine/content/content.h"
#include "game/text/param_config_mgr.h"
#include "game/text/skrip_text_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/result.h"

namespace {

struct TextTest : testing::Test {
  // The managers read their tables once in a process.
  static void SetUpTestSuite() {
    // Static, so that it outlives this function: the tests that need the rows run later.
    static TestTables tables;
    tables.Add<ResDef::TextConfig>(
        "ID\tArgNum\tContent\n"
        "5\t2\t{0} of {1}\n"
        "6\t1\t<cid=3>Gold</cid> x{0}\n"
        "7\t0\tplain\n"
        "8\t1\t{3}\n"
        "20010101\t1\t{0}W\n"
        "20010104\t0\t零\n20010105\t0\t一\n20010107\t0\t三\n20010108\t0\t四\n20010109\t0\t五\n20010114\t0\t十\n"
        "20010106\t0\t二\n"
        "20010118\t4\t{0}d {1}:{2}:{3}\n"
        "20010124\t1\t{0}h\n20010115\t2\t{0}h{1}m\n21108001\t2\t{0}.{1}\n"
        "20010184\t1\t{0}K\n20010185\t1\t{0}M\n20010186\t1\t{0}B\n"
        "20010193\t3\t{0}m{1}{2}s\n21001006\t1\t{0}m\n"
        "20060001\t0\tnow\n20060003\t2\t{0}h{1}m ago\n20060004\t1\t{0}d ago\n");
    // Text 1 uses colours 3 and 4, but the colour table below has only 3, so its second mark ends
    // up plain.
    tables.Add<ResDef::SkripTextConfig>("ID\tContent\n1\t<cid=3>Gold</cid> <cid=4>x</cid>\n2\t##\n");
    tables.Add<ResDef::SkripColorConfig>("ID\tColor\n3\tFFD700\n");
    // Fractions on both sides of zero tell cutting from the alternatives: rounding would give 3
    // and -3, flooring 2 and -3.
    tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nDayResetTime\t2.9\nWeekResetWDay\t-2.9\n");
  }
  // gtest builds a new fixture for each test, so each test has its own log.
  TestLog Log;
};

TEST_F(TextTest, TextsTakeTheirArguments) {
  EXPECT_EQ(G::R(5, 1, 2), "1 of 2");
  EXPECT_EQ(G::R(6, 3), "Gold x3");
  // The count is right, so nothing is logged, but {3} points past the single argument and stays as
  // written.
  EXPECT_EQ(G::R(8, 3), "{3}");
  EXPECT_EQ(G::R(99), "id:99");
  EXPECT_EQ(G::R(99, 1), "id:99");
  EXPECT_EQ(G::R("{0}!", 1), "1!");
  EXPECT_EQ(Log.Take(), "");
  EXPECT_EQ(G::R(5, 1), "{0} of {1}");
  EXPECT_EQ(Log.Take(), "ERROR:invalid string arg num, strId[5] config num[2] input num[1]\n");
}

TEST_F(TextTest, ServersSayWhatWentWrong) {
  net::ProtoResult result;
  auto text = [&](int32_t id, std::vector<std::string> parameters) {
    // The same result is filled again on each call. Parameters left from an earlier call don't
    // show, because only the first ParamCnt are read.
    result.Ret = id;
    result.ParamCnt = static_cast<uint8_t>(parameters.size());
    for (size_t i = 0; i < parameters.size(); ++i) result.Params[i] = parameters[i];
    return TextConfigMgr::GetText(result);
  };
  EXPECT_EQ(text(0, {"a"}), "");
  EXPECT_EQ(text(99, {}), "Error msg not in textConf, id:99");
  EXPECT_EQ(text(5, {"a", "b"}), "a of b");
  EXPECT_EQ(text(7, {}), "plain");
  EXPECT_EQ(Log.Take(), "");
  // The row wants two parameters, so the text comes back with its placeholders and the log has
  // both counts.
  EXPECT_EQ(text(5, {"a"}), "{0} of {1}");
  EXPECT_EQ(Log.Take(), "ERROR:param count[2] server res param count[1]\n");
}

TEST_F(TextTest, ColourMarksBecomeColoursInTheFrameworksTexts) {
  EXPECT_EQ(SkripTextConfigMgr::Instance().GetText(1), "<color=#ffd700>Gold</color> x");
  EXPECT_EQ(SkripTextConfigMgr::Instance().GetText(9), std::nullopt);
  // None of these holds a complete mark: the end is missing, a letter stands where ">" must follow
  // the digits, a line break lies inside, or the text stops at once. All must come back unchanged.
  for (std::string text : {"<cid=3>no end", "<cid=x>a</cid>", "<cid=1>a\nb</cid>", "<cid=", ""}) {
    std::string same = text;
    TextConfigMgr::DoFormatColor(same);
    EXPECT_EQ(same, text);
  }
}

// A file that was put beside the program, also one without rows.
TEST_F(TextTest, TextsCanBeTriedOutBesideTheProgram) {
  struct Pc : IPlatform {
    bool IsPcPlatform() override { return true; }
  } pc;
  VqPlatform::RegistImp(&pc);
  // Static because it is still registered when the test ends, unlike pc, which is taken out again
  // below.
  static ResourcesImp resources;
  VqResources::RegistImp(&resources);
  const std::string folder = testing::TempDir() + "texts_beside/";
  std::filesystem::create_directories(folder + "ResBin");
  Content::SetFolder(folder);
  // The first file has a row and wins; the second has only its heading, so the packed text shows
  // again. This order also leaves the packed texts loaded for other tests.
  for (const auto& [rows, seen] : {std::pair("1\ttried\n", "tried"), {"", "<color=#ffd700>Gold</color> x"}}) {
    // The stream is a temporary that closes at the end of this statement, so the file is complete
    // before LoadConfig reads it.
    std::ofstream(folder + "ResBin/SkripTextConfig.bytes", std::ios::binary)
        << PackTable(ResDef::SkripTextConfig::kTable, "beside", std::string("ID\tContent\n") + rows);
    SkripTextConfigMgr::Instance().LoadConfig();
    EXPECT_EQ(SkripTextConfigMgr::Instance().GetText(1), seen);
  }
  // pc is a local variable and must not stay registered after the test returns.
  VqPlatform::RegistImp(nullptr);
}

TEST_F(TextTest, NumbersAreShortened) {
  // In the test table M is the word for ten-thousands and B the one for hundred-millions. 99999999
  // rounds up as a float and so gives 10000M. The last case divides to 1e7, the bound from which
  // whole numbers are written without an exponent.
  const std::pair<uint64_t, std::string> cases[] = {
      {999, "999"},
      {9999, "9999"},
      {12345, "1.23M"},
      {99999999, "10000M"},
      {100000000, "1B"},
      {123456789, "1.23B"},
      {1000000000000000, "10000000B"},
  };
  for (const auto& [number, text] : cases) EXPECT_EQ(TextConfigMgr::Numdispose(number), text);
  // 9999 / 1000 is 9.999; rounding to two decimals would show 10.
  EXPECT_EQ(TextConfigMgr::Numdispose(9999, true), "9.99K");
  EXPECT_EQ(TextConfigMgr::GetThousandFormatStr(100000), "100000");
  EXPECT_EQ(TextConfigMgr::GetThousandFormatStr(199999), "19W");
}

TEST_F(TextTest, NumbersAreReadInChinese) {
  // Covers both ends of the range that has words, the bare ten, a round ten, and the numbers just
  // outside, which stay digits.
  const std::pair<int32_t, std::string> cases[] = {{0, "零"},    {4, "四"},      {10, "十"},   {14, "十四"},
                                                   {20, "二十"}, {35, "三十五"}, {100, "100"}, {-1, "-1"}};
  for (const auto& [number, text] : cases) EXPECT_EQ(TextConfigMgr::NumberToChinese(number), text);
  EXPECT_EQ(TextConfigMgr::NumToChineseLikeYear(2043), "二零四三");
}

TEST_F(TextTest, ParametersAreCutTowardZero) {
  EXPECT_EQ(ParamConfigMgr::Instance().GetIntParam(FuncIdDef::DayResetTime), 2);
  EXPECT_EQ(ParamConfigMgr::Instance().GetIntParam(FuncIdDef::WeekResetWDay), -2);
  // The fixture has no row for this one, so it reads as 0.
  EXPECT_EQ(ParamConfigMgr::Instance().GetIntParam(FuncIdDef::PlayerInitBooty), 0);
}

TEST_F(TextTest, DurationsAreWrittenInManyWays) {
  using enum FormatTimeType;
  struct Case {
    double Time;
    FormatTimeType Type;
    std::string Text;
    bool HideLastZero = false, IsSimple = false;
  };
  // 3725 seconds are 1:02:05, and 90061 are a day, an hour, a minute and a second, which shows
  // whether a form drops the day (01:01:01) or counts it as hours (25:01:01). 0.57f lies just
  // below 0.57 and gives 57 only because milliseconds are rounded first. "2.1" means 2 hours and 1
  // minute, not a decimal number.
  const Case cases[] = {
      {3725, HourMinSecType, "01:02:05"},
      {90061, HourMinSecType, "01:01:01"},
      {90061, DayToHourMinSecType, "25:01:01"},
      {3725, MinSecType, "62:05"},
      {5.678, SecMillType, "05:67"},
      {0.57f, SecMillType, "00:57"},
      {5400, TotalHorType, "1.5"},
      {3725, DayHourMinSecType, "01:02:05"},
      {90061, DayHourMinSecType, "1d 01:01:01"},
      {125, ChineseMinSecType, "02m", true},
      {125, ChineseMinSecType, "02m05s"},
      {54, ChineseMinSecType, "00m54s", true},
      {3725, ChineseMinSecType, "62m05s"},
      {7200, ChineseHourMinType, "02h", true},
      {7260, ChineseHourMinType, "2.1", false, true},
      {7260, ChineseHourMinType, "02h01m"},
      {86400, ChineseHourMinType, "24h", true},
  };
  for (const Case& test : cases) {
    EXPECT_EQ(TimeUtil::GetFormatTime(test.Time, test.Type, ":", test.HideLastZero, test.IsSimple), test.Text);
  }
}

TEST_F(TextTest, DatesAndRestsShowTheWantedParts) {
  // Mask 6 is kMonth (2) plus kDay (4); the last value, showDouble, gives the leading zeros.
  DateFormatParam param{6, "y", "M", "d", "h", "m", "s", false, true};
  constexpr uint32_t kMarch = 1709600000;  // 2024-03-05 00:53:20
  EXPECT_EQ(TimeUtil::GetDateFormat(kMarch, param, false), "03M05d");
  param.numToChinese = true;
  // 7 adds the year. Words take precedence over showDouble, so month 3 is 三 without a zero.
  param.mask = 7;
  EXPECT_EQ(TimeUtil::GetDateFormat(kMarch, param, false), "二零二四y三M五d");
  param.mask = 8 | 16 | 32;
  EXPECT_EQ(TimeUtil::GetTimeLeftFormat(3725, param, "", true), "01h02m05s");
  // Hours and minutes are leading zeros and drop out; the format wraps the number but not its
  // unit.
  EXPECT_EQ(TimeUtil::GetTimeLeftFormat(5, param, "<{0}>", true), "<05>s");
  // Without hours, the one hour in 3725 seconds counts as 60 minutes on top of the 2.
  param.mask = 16 | 32;
  EXPECT_EQ(TimeUtil::GetTimeLeftFormat(3725, param), "62m05s");
}

TEST_F(TextTest, TheServersClockGoesOnByItself) {
  TimeUtil::SetServerTime(1700000000, 28800);
  machine_clock::Pass(2);
  EXPECT_EQ(TimeUtil::GetServerSeconds(), 1700000002);
  EXPECT_EQ(TimeUtil::GetSvrLocalSec() - TimeUtil::GetServerSeconds(), 28800);
  // The clock already stands 2 seconds on, so 7502 have passed: 2 hours and 125 % 60 = 5 minutes.
  EXPECT_EQ(TimeUtil::GetSpanTimeFormat(1700000000 - 7500, true), "2h5m ago");
  EXPECT_EQ(TimeUtil::GetSpanTimeFormat(1700000000 - 3 * 86400, true), "3d ago");
  // A time 60 seconds ahead counts as 0 seconds ago and reads like one just past.
  EXPECT_EQ(TimeUtil::GetSpanTimeFormat(1700000000 + 60, true), TimeUtil::GetSpanTimeFormat(1700000000, true));
  TimeUtil::SetFeedBackTime();
  // The value is 1 at once, or 0 if a second ticked over between the two calls.
  EXPECT_GE(TimeUtil::GetCanFeedBackCoolTime(), 0);
}

TEST(TimeUtil, DaysAreCounted) {
  EXPECT_EQ(TimeUtil::CalcDiffDay(86399, 86400, 0), 1u);
  // With days that begin at 100, both times lie in one day: 86399 seconds apart, one short of a
  // full day.
  EXPECT_EQ(TimeUtil::CalcDiffDay(86499, 100, 100), 0u);
  // The time is 3600 past midnight, so 82800 remain to the next one, and 18000 come on top.
  EXPECT_EQ(TimeUtil::GetHowManySecondToNextTime(86400 * 3 + 3600, 18000), 100800);
  EXPECT_EQ(TimeUtil::GetHowManySecondToNextTime(0, 18000), 0);
  EXPECT_EQ(TimeUtil::GetSpanDay(86400, 5 * 86400, 0), 4);
  EXPECT_TRUE(TimeUtil::IsTheSameDay(86400, 172799));
  EXPECT_FALSE(TimeUtil::IsTheSameDay(86399, 86400));
}

TEST(TimeUtil, TodayIsTheServersDay) {
  // 20000 days are 1728000000 seconds, which still fits in 32 bits with any of these zones.
  constexpr int32_t kHour = 3600, kDay = 24 * kHour, kMidnight = 20000 * kDay;  // in Greenwich
  for (const int32_t zone : {-11 * kHour, 0, 8 * kHour, 14 * kHour}) {
    const int32_t midnight = kMidnight - zone;
    // The first and the last second of the server's day must agree on where that day starts and
    // ends.
    for (const int32_t now : {midnight, midnight + kDay - 1}) {
      TimeUtil::SetServerTime(static_cast<uint64_t>(now), zone);
      EXPECT_TRUE(TimeUtil::IsToday(midnight) && TimeUtil::IsToday(midnight + kDay - 1)) << zone;
      EXPECT_FALSE(TimeUtil::IsToday(midnight - 1) || TimeUtil::IsToday(midnight + kDay)) << zone;
    }
  }
}

}  // namespace
