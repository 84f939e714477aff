/*
 * Checks the file functions on real files in a temporary folder, with FileUtilImp registered as
 * the service.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "core/file/vq_file_util.h"

namespace {
struct FileUtilTest : testing::Test {
  // The process id keeps test processes that run at the same time out of each other's folder.
  std::string m_folder = testing::TempDir() + "file_util_" + std::to_string(getpid());
  FileUtilImp m_service;
  FileUtilTest() { VqFileUtil::RegistImp(&m_service); }
  ~FileUtilTest() override {
    std::filesystem::remove_all(m_folder);
    // The service dies with the fixture, so the registered pointer must not outlive it.
    VqFileUtil::RegistImp(nullptr);
  }
};

TEST_F(FileUtilTest, WritesReadsAndDeletes) {
  const std::string path = m_folder + "/a/b.txt";
  EXPECT_FALSE(VqFileUtil::Exists(path));
  EXPECT_TRUE(VqFileUtil::WriteToFile(path, "阳"));
  // The other overload replaces the same file: one byte must remain, and none of the three of the
  // first text.
  EXPECT_TRUE(VqFileUtil::WriteToFile(m_folder + "/a", "b.txt", "1"));
  EXPECT_EQ(VqFileUtil::ReadFile(path), "1");
  EXPECT_TRUE(VqFileUtil::CreateDir(m_folder + "/a"));
  EXPECT_FALSE(VqFileUtil::CreateDir(path)) << "a file stands there";
  EXPECT_FALSE(VqFileUtil::WriteToFile(path, "c", "x"));
  VqFileUtil::DeleteFile(path);
  // Deleting a missing file must pass quietly.
  VqFileUtil::DeleteFile(path);
  EXPECT_FALSE(VqFileUtil::Exists(path));
  EXPECT_TRUE(XFileUtil::DeleteDir(m_folder));
  EXPECT_TRUE(XFileUtil::DeleteDir(m_folder)) << "it is gone already";
}

TEST_F(FileUtilTest, SaysWhyThereIsNothingToRead) {
  const std::string path = m_folder + "/a";
  std::string reason = "untouched";
  VqFileUtil::WriteToFile(path, "x");
  VqFileUtil::ReadFile(path, reason);
  // A read that succeeds leaves the reason alone.
  EXPECT_EQ(reason, "untouched");
  VqFileUtil::WriteToFile(path, "");
  EXPECT_EQ(VqFileUtil::ReadFile(path, reason), "");
  EXPECT_EQ(reason, "read file failed, empty: " + path + ", expect size: 0");
  VqFileUtil::ReadFile(path + "b", reason);
  EXPECT_TRUE(reason.starts_with("read file[" + path + "b] failed:")) << reason;
}
}  // namespace
