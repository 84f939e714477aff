/*
 * Fixes the exact output of the text helpers: filled formats, number patterns, dates, repair of
 * UTF-8, number parsing, the order of the dictionary and type names. The tests share no state.
 * Those for numbers and floats walk a table, where a new rule needs just a new row.
 */
#include "base/format.h"

#include <gtest/gtest.h>

#include "base/date.h"
#include "base/dict.h"
#include "base/text.h"
#include "base/type_name.h"

namespace net {
template <class T>
struct Sample {};
struct Plain {};
}  // namespace net

namespace {
TEST(Format, FillsPlaces) {
  // A width pads on the left, a negative one on the right: 7 becomes three spaces and 7 for 4, and
  // 7 with two spaces for -3.
  EXPECT_EQ(Format("{1}-{0}|{0,4}|{0,-3}|{{}}", 7, "a"), "a-7|   7|7  |{}");
  EXPECT_EQ(Format("{0} {1}", true, nullptr), "True ");
  // {2} fails because two arguments end at index 1, and q9 because it is no pattern for a whole
  // number.
  for (const char* broken : {"{", "a}", "{2}", "{x}", "{0:q9}"}) EXPECT_EQ(Format(broken, 1, 2), broken);
}

TEST(Format, WritesNumbersByPattern) {
  struct Case {
    FormatArg Value;
    const char* Pattern;
    const char* Text;
  };
  // Halves go away from zero, so -2.5 gives -3. 1.005 gives 1.01 though its double lies slightly
  // below the half. X4 sets a least width: -1 is a four-byte int and shows all eight digits.
  const Case cases[] = {
      {0.1, "", "0.1"},
      {1.0f / 3, "", "0.3333333"},
      {12345678.0f, "", "1.234568E+07"},
      {0.00001, "", "1E-05"},
      {1e15, "", "1E+15"},
      {-0.0, "", "0"},
      {15.5, "0", "16"},
      {1.005, "0.00", "1.01"},
      {-2.5, "0", "-3"},
      {9.996, "0.##", "10"},
      {0.5, "0.#", "0.5"},
      {0.04, "0.#", "0"},
      {1234567, "#,##0", "1,234,567"},
      {0.256, "0%", "26%"},
      {0.1234, "P", "12.34%"},
      {3, "D3", "003"},
      {-1, "X4", "FFFFFFFF"},
      {uint8_t(10), "X4", "000A"},
      {2.25f, "f1", "2.3"},
      {1234.5, "N", "1,234.50"},
      {INT64_MIN, "", "-9223372036854775808"},
      {7, "0.00", "7.00"},
      {99.99f, "F1", "100.0"},
  };
  for (const Case& c : cases) {
    std::string text;
    EXPECT_TRUE(c.Value.AppendTo(text, c.Pattern)) << c.Pattern;
    EXPECT_EQ(text, c.Text) << c.Pattern;
  }
}

TEST(Date, CountsDaysWithoutAZone) {
  Date leap = Date::FromSeconds(1709211723);
  EXPECT_EQ(leap.Text("yyyy-MM-dd HH:mm:ss"), "2024-02-29 13:02:03");
  EXPECT_EQ(leap.Text("yy-M-d hh:mm"), "24-2-29 01:02");
  EXPECT_EQ(leap.ToSeconds(), 1709211723);
  // Days must round down before 1970: dividing -1 by 86400 toward zero would give day 0.
  EXPECT_EQ(Date::FromSeconds(-1).Text("yyyy-MM-dd HH:mm:ss"), "1969-12-31 23:59:59");
}

TEST(Text, BytesBecomeValidText) {
  // Each byte that can't be decoded becomes its own three-byte U+FFFD, so the cut-off E4 BD gives
  // two.
  EXPECT_EQ(utf::FromBytes("a\xC3\xA9\xFF\xE4\xBD"), "a\xC3\xA9\xEF\xBF\xBD\xEF\xBF\xBD\xEF\xBF\xBD");
  EXPECT_EQ(utf::FromBytes("\xED\xA0\x80").size(), 9u);  // a surrogate isn't valid in UTF-8
  std::string smile = "x\xF0\x9F\x98\x80";
  EXPECT_EQ(utf::Len16(smile), 3);
  EXPECT_EQ(utf::FromU16(utf::ToU16(smile)), smile);
  int32_t number = 5;
  EXPECT_FALSE(ParseNumber("12x", number));
  EXPECT_EQ(number, 0);
  EXPECT_TRUE(ParseNumber("-12", number));
}

TEST(Text, FloatsAreReadToTheLastBit) {
  struct {
    const char* Text;
    std::optional<float> Value;
  } const cases[] = {
      {"0.1", 0.1f},    {"-2.50", -2.5f}, {"+.5", 0.5f},       {"16777217", 16777216.f},
      {"1e-3", 0.001f}, {"1E+2", 100.f},  {"1e-45", 1.4e-45f}, {"3.4028235e38", 3.4028235e38f},
      {"1e39", {}},     {"", {}},         {" 1", {}},          {"1 ", {}},
      {"0x10", {}},     {"1,5", {}},      {"+-1", {}},         {"-", {}},
  };
  for (const auto& [text, value] : cases) {
    // Starts at 7, so that a refused text must visibly write 0.
    float read = 7;
    EXPECT_EQ(ParseNumber(text, read), value.has_value()) << text;
    EXPECT_EQ(read, value.value_or(0)) << text;
  }
}

TEST(Dict, KeepsTheOrderOfInsertion) {
  Dict<std::string, int> dict;
  for (int i = 0; i < 100; ++i) dict[std::to_string(i)] = i;
  dict["5"] = 500;
  EXPECT_TRUE(dict.Remove("4"));
  EXPECT_FALSE(dict.Remove("4"));
  EXPECT_FALSE(dict.Add("5", 1));
  // Removing "4" moved "5" to index 4; added again, "4" goes last, to 99.
  dict["4"] = 4;
  EXPECT_EQ(dict.At(4).Value, 500);
  EXPECT_EQ(dict.At(99).Key, "4");
  EXPECT_EQ(*dict.Find(std::string_view("98")), 98);
  EXPECT_EQ(dict.Find("none"), nullptr);
}

TEST(TypeName, IsTheNameInTheCode) {
  EXPECT_EQ(TypeName<net::Plain>(), "Plain");
  EXPECT_EQ(FullTypeName<net::Plain>(), "net::Plain");
  EXPECT_EQ(TypeName<net::Sample<net::Plain>>(), "Sample<net::Plain>");
}
}  // namespace
