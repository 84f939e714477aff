#include "engine/prefs/prefs.h"

#include <unistd.h>

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "base/console.h"

namespace {
struct PrefsTest : testing::Test {
  std::filesystem::path m_folder =
      std::filesystem::path(testing::TempDir()) / ("prefs_" + std::to_string(getpid()));
  std::string m_path = m_folder / "deep" / "prefs.json";

  void SetUp() override { console::SetPrinting(false); }
  void TearDown() override {
    Prefs::Open("");
    std::filesystem::remove_all(m_folder);
  }
  void Write(const std::string& bytes) {
    std::filesystem::create_directories(m_folder / "deep");
    std::ofstream(m_path, std::ios::binary) << bytes;
  }
};

TEST_F(PrefsTest, KeepsValuesAcrossRuns) {
  Prefs::Open(m_path);
  Prefs::SetInt("a=b\n", -5);
  Prefs::SetFloat("volume", 1);
  Prefs::SetText("name", "阳光 \"quoted\"\n");
  Prefs::SetText("gone", "x");
  Prefs::Remove("gone");
  Prefs::SetText("broken text", "a\xff");
  ASSERT_TRUE(Prefs::Save());
  Prefs::Open("");
  EXPECT_FALSE(Prefs::Has("volume"));
  Prefs::Open(m_path);
  EXPECT_EQ(Prefs::GetInt("a=b\n"), -5);
  EXPECT_EQ(Prefs::GetFloat("volume"), 1);
  EXPECT_EQ(Prefs::GetText("name"), "阳光 \"quoted\"\n");
  EXPECT_FALSE(Prefs::Has("gone"));
  EXPECT_EQ(Prefs::GetText("broken text"), "a\xEF\xBF\xBD");
  EXPECT_EQ(Prefs::GetInt("name", 7), 7) << "another kind counts as missing";
}

TEST_F(PrefsTest, StartsAnewFromADamagedFile) {
  const std::string damaged[] = {"", "{\"a\": 1", "[1]", "{\"a\": 1}}", std::string(100, '\0'), "{\"a\": 1e}"};
  for (const std::string& bytes : damaged) {
    Write(bytes);
    Prefs::Open(m_path);
    EXPECT_EQ(Prefs::GetInt("a", 3), 3) << bytes;
    EXPECT_TRUE(std::filesystem::exists(m_path + ".damaged")) << bytes;
    Prefs::SetInt("a", 4);
    EXPECT_TRUE(Prefs::Save());
    Prefs::Open(m_path);
    EXPECT_EQ(Prefs::GetInt("a"), 4) << bytes;
  }
}

TEST_F(PrefsTest, SaysWhenItCanNotWriteAndKeepsTheOldFile) {
  Prefs::Open(m_path);
  Prefs::SetInt("a", 1);
  ASSERT_TRUE(Prefs::Save());
  std::filesystem::create_directory(m_path + "." + std::to_string(getpid()) + ".new");
  Prefs::SetInt("a", 2);
  EXPECT_FALSE(Prefs::Save());
  Prefs::Open(m_path);
  EXPECT_EQ(Prefs::GetInt("a"), 1);
}
}  // namespace
