/*
 * Saves, damages and reopens real files to check that Prefs gives back what was saved. Prefs has
 * one store for the whole process, so a second Open stands for a new run: it drops the values in
 * memory and reads the file afresh. Forked children get their own copy of that store and share
 * only the files with the parent.
 */
#include "engine/prefs/prefs.h"

#include <sys/wait.h>
#include <unistd.h>

#include <gtest/gtest.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "base/console.h"
#include "base/file.h"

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
  Prefs::SetText("name", "阳光 \"quoted\"\n");
  Prefs::SetText("broken text", "a\xff");
  ASSERT_TRUE(Prefs::Save());
  Prefs::Open("");
  EXPECT_EQ(Prefs::GetText("name"), "");
  Prefs::Open(m_path);
  EXPECT_EQ(Prefs::GetInt("a=b\n"), -5);
  EXPECT_EQ(Prefs::GetText("name"), "阳光 \"quoted\"\n");
  // The byte FF can't occur in UTF-8, so Save writes U+FFFD in its place, which is the three bytes
  // EF BF BD.
  EXPECT_EQ(Prefs::GetText("broken text"), "a\xEF\xBF\xBD");
  EXPECT_EQ(Prefs::GetInt("name", 7), 7) << "another kind counts as missing";
}

TEST_F(PrefsTest, StartsAnewFromAFileWithoutAnyValue) {
  // "[1]" parses but isn't an object; the others don't parse at all. The folder is emptied for
  // each, so Rescue finds no earlier state to fall back on.
  const std::string damaged[] = {"", "[1]", std::string(100, '\0'), "{\"a\": 1e}"};
  for (const std::string& bytes : damaged) {
    std::filesystem::remove_all(m_folder);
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

// Wherever a byte is damaged or the file is cut, each value is that of the last save or of the one before. Only
// the value on the damaged line itself may be wrong.
TEST_F(PrefsTest, DamageCostsNoOtherValue) {
  constexpr int32_t kValues = 5;
  auto save = [](int32_t value) {
    for (int32_t i = 0; i < kValues; ++i) Prefs::SetInt("key" + std::to_string(i), value);
    ASSERT_TRUE(Prefs::Save());
  };
  Prefs::Open(m_path);
  save(1);
  // The second save copies the first file aside, so from here on the file holds 2 everywhere and
  // the ".before" file holds 1. The loop below never saves, so that copy stays as it is.
  save(2);
  const std::string whole = OpenedFile(m_path).ReadAll();
  auto lost = [&](const std::string& bytes) {
    Write(bytes);
    Prefs::Open(m_path);
    int32_t count = 0;
    for (int32_t i = 0; i < kValues; ++i) {
      int32_t value = Prefs::GetInt("key" + std::to_string(i));
      count += value != 1 && value != 2;
    }
    return count;
  };
  for (size_t at = 0; at < whole.size(); ++at) {
    // Cut at 20, for example, the file ends within the name "key1": key0 is still read as 2 from
    // its own line, and the other four come as 1 from the earlier state.
    EXPECT_EQ(lost(whole.substr(0, at)), 0) << "cut at " << at;
    std::string flipped = whole;
    flipped[at] = static_cast<char>(flipped[at] ^ 0x10);
    // A flip can leave valid JSON: '0' becomes a space, "key0" becomes "key ", and Open takes the
    // file without a rescue. Then key0 is missing and reads as 0, which is the one loss allowed.
    EXPECT_LE(lost(flipped), 1) << "damaged at " << at;
  }
}

// Several programs of one player save at the same time: values of their own, and a counter that all of them raise.
TEST_F(PrefsTest, NobodyErasesWhatOthersSave) {
  constexpr int32_t kPrograms = 4, kTimes = 25;
  Prefs::Open(m_path);
  Prefs::SetInt("old", 1);
  ASSERT_TRUE(Prefs::Save());
  pid_t programs[kPrograms];
  for (int32_t program = 0; program < kPrograms; ++program) {
    programs[program] = fork();
    if (programs[program] != 0) continue;
    for (int32_t i = 0; i < kTimes; ++i) {
      Prefs::SetInt(std::to_string(program) + "/" + std::to_string(i), i);
      Prefs::Save();
    }
    // Ends the child here, without the exit handlers and buffered output it has copied from the
    // parent, and before it could go on with the tests.
    _exit(0);
  }
  for (pid_t program : programs) waitpid(program, nullptr, 0);
  // The parent still has the values from before the fork. Save returns early without a change, so
  // this one makes it read the file and take over the children's 100 values, which the loop then
  // finds in memory.
  Prefs::SetInt("last", 1);
  ASSERT_TRUE(Prefs::Save());
  for (int32_t program = 0; program < kPrograms; ++program) {
    for (int32_t i = 0; i < kTimes; ++i) {
      EXPECT_EQ(Prefs::GetInt(std::to_string(program) + "/" + std::to_string(i), -1), i) << program;
    }
  }
  EXPECT_EQ(Prefs::GetInt("old"), 1);
}

// Wherever the program is ended while it saves, both files are whole.
TEST_F(PrefsTest, AnEndInTheMiddleOfASaveCostsNothing) {
  constexpr int32_t kValues = 200, kTimes = 20;
  Prefs::Open(m_path);
  // Over 100,000 bytes in each save leave more time for the kill to land in the middle of one.
  for (int32_t i = 0; i < kValues; ++i) Prefs::SetText("key" + std::to_string(i), std::string(500, 'x'));
  ASSERT_TRUE(Prefs::Save());
  Prefs::SetInt("last", 0);
  ASSERT_TRUE(Prefs::Save());  // from now on there is a state before the last save
  for (int32_t time = 0; time < kTimes; ++time) {
    const pid_t child = fork();
    if (child == 0) {
      for (int32_t value = 0;; ++value) {
        Prefs::SetInt("last", value);
        Prefs::Save();
      }
    }
    // The wait grows from 3 ms to 16.3 ms over the 20 rounds, so the kills fall at different
    // points of the child's endless saving.
    usleep(static_cast<useconds_t>(3000 + 700 * time));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    for (const char* ending : {"", ".before"}) {
      EXPECT_TRUE(nlohmann::json::accept(OpenedFile(m_path + ending).ReadAll())) << ending;
    }
    Prefs::Open(m_path);
  }
}

TEST_F(PrefsTest, WritesNothingOverWhatItCanNotRead) {
  std::filesystem::create_directories(m_folder / "deep");
  // Nobody can open a link that leads to itself, not even root: like a file of another user for a player.
  std::filesystem::create_symlink(m_path, m_path);
  Prefs::Open(m_path);
  EXPECT_FALSE(Prefs::IsKept());
  Prefs::SetInt("a", 1);
  // Open has cleared the path, so Save has nowhere to write and returns true; only IsKept tells
  // that the value won't last.
  EXPECT_TRUE(Prefs::Save());
  EXPECT_EQ(Prefs::GetInt("a"), 1);
  EXPECT_TRUE(std::filesystem::is_symlink(m_path));

  std::filesystem::remove(m_path);
  std::filesystem::create_directory(m_path);
  Prefs::Open(m_path);
  EXPECT_FALSE(Prefs::IsKept());
  std::filesystem::remove(m_path);
  // No file at all is no failure: the store starts empty and can be saved.
  Prefs::Open(m_path);
  EXPECT_TRUE(Prefs::IsKept());
}

TEST_F(PrefsTest, SaysWhenItCanNotWriteAndKeepsTheOldFile) {
  Prefs::Open(m_path);
  Prefs::SetInt("a", 1);
  ASSERT_TRUE(Prefs::Save());
  std::filesystem::create_directory(m_path + "." + std::to_string(getpid()) + ".new");
  Prefs::SetInt("a", 2);
  EXPECT_FALSE(Prefs::Save());
  // Opening again drops the 2 from memory, so the 1 must come from the old file.
  Prefs::Open(m_path);
  EXPECT_EQ(Prefs::GetInt("a"), 1);
}
}  // namespace
