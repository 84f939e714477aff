/*
 * Runs the drivers and the systems built from them on real files and archives in a temporary
 * folder. The tests cover which place wins, what is reported for missing, empty or damaged files,
 * and which addresses the engine gets. MakeZip builds the archives with libzip itself, so reading
 * is tested apart from the game's own zip writer.
 */
#include <gtest/gtest.h>
#include <unistd.h>
#include <zip.h>

#include <filesystem>

#include "core/settings/game_core_config.h"
#include "core/vfs/create_vfs.h"
#include "core/vfs/local_driver.h"
#include "core/vfs/web_driver.h"
#include "core/vfs/zip_driver.h"
#include "core/vfs/zip_writer.h"

namespace {
// GoogleTest makes a new fixture for each test, so each one starts with an empty folder and an
// empty reason.
struct VfsTest : testing::Test {
  // The process id keeps test runs that happen at the same time apart.
  std::string m_folder = testing::TempDir() + "vfs_" + std::to_string(getpid()) + "/";
  std::string m_reason;
  Hash128 m_hash;
  ~VfsTest() override { std::filesystem::remove_all(m_folder); }

  using Entries = std::vector<std::pair<std::string, std::string>>;
  std::string MakeZip(const Entries& entries, const std::string& file = "package.zip") {
    std::filesystem::create_directories(m_folder);
    std::string path = m_folder + file;
    zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, data] : entries) {
      // With 0 as the last argument libzip neither copies nor frees the bytes. They are read in
      // zip_close, so `entries` must live until then, and the loop must bind by reference.
      zip_source_t* source = zip_source_buffer(archive, data.data(), data.size(), 0);
      zip_int64_t index = zip_file_add(archive, name.c_str(), source, 0);
      // Stored without compression, so that a test can change a byte of the content directly in
      // the archive.
      zip_set_file_compression(archive, static_cast<zip_uint64_t>(index), ZIP_CM_STORE, 0);
    }
    zip_close(archive);
    return path;
  }
};

TEST_F(VfsTest, ADownloadedFileHidesTheShippedOne) {
  ReplaceFile(m_folder + "new/a.ab", "new");
  ReplaceFile(m_folder + "ab_enc/ab/a.ab", "old");
  // The path to the shipped files goes through "data/..", which can only be resolved if this
  // folder exists.
  std::filesystem::create_directory(m_folder + "data");
  std::unique_ptr<VfsSystem> files = VfsWindowsCreateAbSystem(m_folder + "new/", m_folder + "data");
  VfsSystem& vfs = *files;
  EXPECT_EQ(vfs.OpenReader("a.ab", m_reason)->Read(m_reason), "new");
  EXPECT_EQ(m_reason, "io-QexGame.VfsLocalFsDriver");
  EXPECT_EQ(vfs.GetWWWPath("a.ab", m_hash), m_folder + "new/a.ab");

  std::filesystem::remove(m_folder + "new/a.ab");
  EXPECT_FALSE(vfs.OpenReader("a.ab", m_reason)) << "the old answer holds, and later drivers are not asked";
  // Now the first driver looks at the disk again, finds nothing, and the second one gets its turn.
  vfs.ClearFileExistCache();
  EXPECT_EQ(vfs.OpenReader("a.ab", m_reason)->Read(m_reason), "old");
}

TEST_F(VfsTest, SaysWhatIsMissingOrEmpty) {
  ReplaceFile(m_folder + "ab/empty", "");
  ReplaceFile(m_folder + "secret", "x");
  VfsSystem vfs;
  vfs.AddVfsDriver(std::make_unique<VfsLocalFsDriver>(m_folder + "ab/"));
  // An empty file exists, but can't be opened.
  EXPECT_TRUE(vfs.IsFileExist("empty", m_reason));
  EXPECT_FALSE(vfs.OpenReader("empty", m_reason));
  EXPECT_EQ(m_reason, "read file failed, empty: " + m_folder + "ab/empty, expect size: 0");
  // A missing file, a way out through the parent folder and an absolute path. The last two lead to
  // a file that is really there, yet get the same answer as the missing one.
  for (const std::string& name : {std::string("none"), std::string("../secret"), m_folder + "secret"}) {
    // OpenReader puts its prefix before the text that is already there, so the reason of the last
    // round must go.
    m_reason.clear();
    EXPECT_FALSE(vfs.OpenReader(name, m_reason));
    EXPECT_EQ(m_reason, "file not exist: ") << name;
    EXPECT_EQ(vfs.GetWWWPath(name, m_hash), "");
  }
}

TEST_F(VfsTest, ReadsThePackage) {
  // 2 MiB, twice the step in which an entry is read, so the loop in Read has to put several pieces
  // together.
  const std::string large(2 << 20, 'x');
  std::string package = MakeZip({{"deps.bytes", "of the root"},
                                 {"assets/ab/deps.bytes", "deps"},
                                 {"assets/bin/data.bin", "data"},
                                 {"assets/ab/empty", ""},
                                 {"assets/ab/large", large}});
  ZipVfsDriver driver(package, "/app/base.apk");
  auto read = [&](const std::string& name) { return driver.OpenReader(name, m_reason)->Read(m_reason); };
  // Two entries end up with this name, and the one from assets/ab/ replaces the one of the root.
  EXPECT_EQ(read("deps.bytes"), "deps");
  EXPECT_EQ(read("assets/bin/data.bin"), "data");
  EXPECT_EQ(read("large"), large);
  // Only the prefix assets/ab/ is cut off, so entries elsewhere are found by their full path
  // alone.
  EXPECT_FALSE(driver.IsFileExist("data.bin", m_reason));
  EXPECT_FALSE(driver.OpenReader("data.bin", m_reason));
  // The address names the installed package instead of the archive that is read, and is given
  // without checking that the file exists.
  EXPECT_EQ(driver.GetWWWPath("a.ab", m_hash), "jar:file:///app/base.apk!/assets/ab/a.ab");

  // The same archive, this time read from memory.
  XMiniZipFile archive("package", OpenedFile(package).ReadAll());
  auto empty = archive.FindFileEntry("empty");
  EXPECT_EQ(empty->Read(), "");
  // Nothing was read, and 0 is a multiple of the step size, so this code comes back instead of
  // kNone.
  EXPECT_EQ(empty->lastError(), XMiniZipEntry::kEndOfData);
  // Five entries, so 4 is the last valid index.
  EXPECT_TRUE(archive.GetFileEntryByIdx(4));
  EXPECT_FALSE(archive.GetFileEntryByIdx(5));
}

TEST_F(VfsTest, APhoneLooksIntoBothPackages) {
  std::string package = MakeZip({{"assets/ab/a", "first"}}, "base.apk");
  MakeZip({{"assets/ab/a", "second"}, {"assets/ab/b", "second"}}, "split_init_pack.apk");
  ReplaceFile(m_folder + "new/c", "downloaded");
  std::unique_ptr<VfsSystem> files = VfsAndroidCreateAbSystem(m_folder + "new/", package);
  auto read = [&](const std::string& name) { return files->OpenReader(name, m_reason)->Read(m_reason); };
  // "a" is in both packages and comes from the main one, "b" is only in the second one, and "c" is
  // in the downloads.
  EXPECT_EQ(read("a") + read("b") + read("c"), "firstseconddownloaded");
}

TEST_F(VfsTest, ADamagedEntryGivesNothing) {
  std::string bytes = OpenedFile(MakeZip({{"a", std::string(3 << 20, 'x')}})).ReadAll();
  // This byte lies in the middle of the 3 MiB of content. The archive still opens, and only the
  // entry's checksum shows the damage.
  bytes[2 << 20] = 'y';
  // `entry` is the archive. It must outlive `damaged`, which reads through its handle.
  auto entry = XMiniZipFile("package", bytes);
  auto damaged = entry.FindFileEntry("a");
  EXPECT_EQ(damaged->Read(), "");
  EXPECT_LT(damaged->lastError(), 0);
  // A zip archive has its directory at the end, so even one missing byte makes it unreadable, and
  // no name is found.
  for (size_t length : {size_t{0}, size_t{10}, bytes.size() / 2, bytes.size() - 1}) {
    EXPECT_FALSE(XMiniZipFile("cut", bytes.substr(0, length)).IsFileExist("a")) << length;
  }
  EXPECT_FALSE(XMiniZipFile("no/such/file").GetFileEntryByIdx(0));
}

// Other bytes are downloaded anew, so they may not depend on the version of the library that an update is made
// with.
TEST(ZipWriter, MarksOnlyNamesThatNeedIt) {
  // In a zip file, the two flag bytes of the first entry follow 4 bytes of signature and 2 of
  // version.
  auto marks = [](const std::string& name) { return WriteZip({{name, "x"}}).substr(6, 2); };
  // The length is given because the text would otherwise end at its first zero byte.
  EXPECT_EQ(marks("a.png"), std::string("\0\0", 2));
  // Bit 11, 0x0800 with the low byte first, says that the name is UTF-8.
  EXPECT_EQ(marks("花.png"), std::string("\0\x8", 2));
}

TEST_F(VfsTest, WebFilesHaveTheirHashInTheAddress) {
  WebGLAssetFileSet files;
  // 305 is the content hash that appears in the address, and {1, 2} is the hash for the engine's
  // cache.
  files.Add({"ab12.ab", 305, 10, {1, 2}});
  VfsWebGLFsDriver driver("https://files.example/ab", files);
  EXPECT_EQ(driver.GetWWWPath("ab12.ab", m_hash), "https://files.example/ab/ab12_305.ab");
  EXPECT_EQ(m_hash, Hash128());
  GameCoreConfig::s_runInstant = true;
  driver.GetWWWPath("ab12.ab", m_hash);
  EXPECT_EQ(m_hash, (Hash128{1, 2}));
  EXPECT_EQ(driver.GetWWWPath("other.ab", m_hash), "");
  // The flag is static and would otherwise stay set for later tests.
  GameCoreConfig::s_runInstant = false;
}
}  // namespace
