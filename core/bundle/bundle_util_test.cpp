/*
 * Tests the functions of AssetBundleUtil directly, without the bundle file system: names, lines,
 * files, index texts and deciphering. Two pieces of shared state matter: the switch m_abHashMd5,
 * which the first test turns off and leaves off, and the cipher key, which is kept from its first
 * use. Only the test that writes files touches the disk, in a folder named after the process.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "base/file.h"
#include "core/bundle/asset_bundle_enc_mgr.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/cipher/fast_xxtea.h"
#include "core/settings/settings.h"

namespace {
using Lines = List<std::string>;

TEST(AssetBundleUtil, NamesBundles) {
  EXPECT_EQ(AssetBundleUtil::GetPathHash("Assets/UI/Main.png"), AssetBundleUtil::Md5Sum("Assets/UI/Main.png"));
  EXPECT_EQ(AssetBundleUtil::GetPathHash("zadoz_shader"), "zadoz_shader");
  // The checks above need the default, digests on, so they have to come before this.
  AssetBundleUtil::m_abHashMd5 = false;
  EXPECT_EQ(AssetBundleUtil::GetPathHash("Assets/UI\\Main.png"), "assets_ui_main.png");
  EXPECT_EQ(AssetBundleUtil::GetPathHash("zadoz_shader"), "zadoz_shader");
}

TEST(AssetBundleUtil, ReadsLinesUpToTheFirstEmptyOne) {
  EXPECT_EQ(AssetBundleUtil::ReadTextStringList("a\nb\n\nc"), (Lines{"a", "b"}));
  // Mixes all three line ends. The byte order mark goes, blanks around b stay, and the empty line
  // keeps d out.
  EXPECT_EQ(AssetBundleUtil::ReadTextStringList("\uFEFFa\r\n b \rc\r\n\r\nd"), (Lines{"a", " b ", "c"}));
  // A line end at the close of the text adds no empty line.
  EXPECT_EQ(AssetBundleUtil::ReadTextStringList("a\n"), Lines{"a"});
  EXPECT_EQ(AssetBundleUtil::ReadTextStringList("\na"), Lines());
}

TEST(AssetBundleUtil, WritesOnlyIntoTheFolder) {
  std::string folder = testing::TempDir() + "bundle_util_" + std::to_string(getpid());
  // Neither the folder nor "sub" exists yet, so writing has to create both.
  EXPECT_TRUE(AssetBundleUtil::WriteToFile(folder + "/ab", "sub/a.ab", "x"));
  EXPECT_EQ(AssetBundleUtil::ReadTextFile(folder + "/ab/sub/a.ab"), "x");
  EXPECT_FALSE(AssetBundleUtil::WriteToFile(folder + "/ab", "../a.ab", "x"));
  // Looks where "../a.ab" would have landed, one level above the target folder.
  EXPECT_FALSE(AssetBundleUtil::IsFileExist(folder + "/a.ab"));
  std::filesystem::remove_all(folder);
}

TEST(AssetBundleUtil, ReadsTheRootIndex) {
  AssetRootMetaInfo root = AssetBundleUtil::ParseRootMeta(R"({"ver":"1.2","plat":"android","lua":1})");
  EXPECT_EQ(root.m_version, "1.2");
  EXPECT_EQ(root.m_platform, "android");
  EXPECT_TRUE(root.m_isLua);
  // 1.0 is not held as a whole number, so the key reads as 0.
  EXPECT_FALSE(AssetBundleUtil::ParseRootMeta(R"({"lua":1.0})").m_isLua);
  EXPECT_EQ(AssetBundleUtil::ParseRootMeta("<html>").m_version, "");
}

TEST(AssetBundleUtil, ReadsDigestLists) {
  List<AssetMd5FileInfo> list;
  std::string reason = "untouched";
  // The second entry has only its size right: a path of the wrong type is taken as empty, and
  // "down" 2 is a number but not 1.
  ASSERT_TRUE(AssetBundleUtil::ParseAssetMd5List("u",
                                                 R"({"list":[{"path":"a.ab","md5":"0f","size":4294967297,"com":2,
      "down":1,"crc":4294967295,"md5_ex":"1f","hash128":"h"},{"size":5,"down":2,"path":7}]})",
                                                 list, reason));
  // The reason is written only on failure.
  EXPECT_EQ(reason, "untouched");
  ASSERT_EQ(list.Count(), 2);
  EXPECT_EQ(list[0].m_md5FilePath, "a.ab");
  EXPECT_EQ(list[0].m_contentSize, 1) << "the low 32 bits";
  EXPECT_EQ(list[0].m_crc, 0xFFFFFFFF);
  EXPECT_TRUE(list[0].m_compress && list[0].m_downLoad);
  EXPECT_EQ(list[1].m_md5FilePath, "");
  EXPECT_FALSE(list[1].m_compress || list[1].m_downLoad);
}

TEST(AssetBundleUtil, ABrokenDigestListGivesNoneOfIt) {
  // The first two texts are no JSON, the next two have the wrong shape, and the last three fail
  // inside an entry. In the fifth, a good entry comes before the broken one and must be dropped as
  // well.
  const std::pair<std::string, std::string> cases[] = {
      {"", "parse md5 root file failed[u] Content[]"},
      {"{\"list\":[", "parse md5 root file failed[u] Content[{\"list\":[]"},
      {"[]", "parse md5 file failed[u] Content[[]]"},
      {"{\"list\":{}}", "parse md5 file failed[u] Content[{\"list\":{}}]"},
      {"{\"list\":[{\"size\":1},{\"path\":\"b\"}]}",
       "parse list error, url[u] content[{\"path\":\"b\"}] err[size is missing]"},
      {"{\"list\":[{\"size\":1,\"down\":true}]}",
       "parse list error, url[u] content[{\"size\":1,\"down\":true}] err[down is no whole number]"},
      {"{\"list\":[1]}", "parse list error, url[u] content[1] err[the entry is no object]"},
  };
  for (const auto& [text, expected] : cases) {
    List<AssetMd5FileInfo> list;
    std::string reason;
    EXPECT_FALSE(AssetBundleUtil::ParseAssetMd5List("u", text, list, reason));
    EXPECT_EQ(reason, expected);
    EXPECT_TRUE(list.empty());
  }
}

TEST(AssetBundleUtil, DeciphersBundles) {
  // Must come before the first DecodeAb, which keeps the key. The XXXX lies beyond the four words
  // that the cipher takes.
  Settings::Read("bundle_key = 0123456789abcdefXXXX");
  std::string plain(40, 'x');
  std::string data = plain;
  // Only the first 16 characters of a key count.
  FastXXTEA::DoxxV2(BytesOf(data), 0, 40, FastXXTEA::ToUInt32Array("0123456789abcdef", false));
  // Without this check, a cipher that does nothing would pass.
  ASSERT_NE(data, plain);
  EXPECT_EQ(AssetBundleUtil::DecodeAb(data), plain);
  // Shorter than one block of 16 bytes, so it comes back unchanged and without an error.
  std::string tiny(15, 'x');
  EXPECT_EQ(AssetBundleUtil::DecodeAb(tiny), std::string(15, 'x'));
}
}  // namespace
