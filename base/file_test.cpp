#include "base/file.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <filesystem>

#include "base/error.h"

namespace {
using namespace std::string_literals;

TEST(File, NamesFromOutsideStayInTheirFolder) {
  for (const char* good : {"deps.bytes", "a/b.ab", "..a", "a../b", ".hidden", "资源.ab"}) {
    EXPECT_TRUE(IsPlainRelative(good)) << good;
  }
  const std::string bad[] = {"",        "/etc/passwd", "..",    "../a",     "a/../../b", "a/..",
                             "C:/boot", "C:boot",      "..\\a", "\\\\host", "a\0b"s};
  for (const std::string& name : bad) EXPECT_FALSE(IsPlainRelative(name)) << name;
}

struct FileTest : testing::Test {
  std::filesystem::path m_folder =
      std::filesystem::path(testing::TempDir()) / ("file_" + std::to_string(getpid()));
  std::string m_path = m_folder / "deep" / "a.txt";
  void TearDown() override { std::filesystem::remove_all(m_folder); }
};

TEST_F(FileTest, KeepsTheOldContentWhenTheDiskIsFull) {
  ASSERT_TRUE(ReplaceFile(m_path, "old"));
  // A limit on the size of files stands for the full disk.
  rlimit before{};
  getrlimit(RLIMIT_FSIZE, &before);
  std::signal(SIGXFSZ, SIG_IGN);
  rlimit small{1000, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &small);
  bool replaced = ReplaceFile(m_path, std::string(5000, 'x'));
  const int reason = errno;
  setrlimit(RLIMIT_FSIZE, &before);
  EXPECT_FALSE(replaced);
  EXPECT_EQ(reason, EFBIG);
  EXPECT_EQ(OpenedFile(m_path).ReadAll(), "old");
  EXPECT_FALSE(std::filesystem::exists(m_path + "." + std::to_string(getpid()) + ".new"));
  EXPECT_TRUE(ReplaceFile(m_path, std::string(5000, 'x')));
  EXPECT_EQ(OpenedFile(m_path).Size(), 5000);
}

TEST_F(FileTest, OthersReadOnlyWhatIsForEverybody) {
  using std::filesystem::perms;
  const auto mode = [&] { return std::filesystem::status(m_path).permissions(); };
  const mode_t before = umask(027);
  EXPECT_TRUE(ReplaceFile(m_path, "package", Readers::Everybody));
  EXPECT_EQ(mode(), perms(0640)) << "as far as the umask lets them";
  EXPECT_TRUE(ReplaceFile(m_path, "password"));
  EXPECT_EQ(mode(), perms(0600));
  umask(before);
}

TEST_F(FileTest, ClearsWhatEndedProgramsHaveLeft) {
  pid_t ended = fork();
  if (ended == 0) _exit(0);
  waitpid(ended, nullptr, 0);
  std::string gone = m_path + "." + std::to_string(ended) + ".new";
  const std::string kept[] = {m_path, m_path + "." + std::to_string(getppid()) + ".new", m_path + ".new",
                              m_path + ".0.new"};
  ASSERT_TRUE(ReplaceFile(gone, "half"));
  for (const std::string& each : kept) ASSERT_TRUE(ReplaceFile(each, "x"));
  ClearHalfWritten(m_folder);
  EXPECT_FALSE(std::filesystem::exists(gone));
  for (const std::string& each : kept) EXPECT_TRUE(std::filesystem::exists(each)) << each;
  ClearHalfWritten(m_folder / "missing");
}

TEST_F(FileTest, SaysWhatCanNotBeOpened) {
  EXPECT_THROW(OpenedFile{m_path}, GameError);
  EXPECT_THROW(OpenedFile{testing::TempDir()}, GameError);
}
}  // namespace
