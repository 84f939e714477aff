// For tests of updates: an installed package, and a web server of this machine that offers a newer one.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <map>

#include "base/file.h"
#include "base/text.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/cipher/crc32.h"
#include "core/cipher/fast_xxtea.h"
#include "engine/web/web.h"
#include "game/update/release_util.h"
#include "game/update/seven_zip.h"
#include "tools/stand_in_server/web_server.h"

using Files = std::map<std::string, std::string>;

inline std::string Index(const Files& files, const std::string& more = "") {
  std::string list;
  for (const auto& [path, bytes] : files) {
    if (!list.empty()) list += ",";
    list += Format(R"({{"path":"{0}","md5":"{1}","size":{2},"crc":{3}}})", path, AssetBundleUtil::Md5Sum(bytes),
                   bytes.size(), Crc32().ComputeChecksum(BytesOf(std::string_view(bytes))));
  }
  return "{" + more + R"("list":[)" + list + "]}";
}

struct TestUpdate {
  TestUpdate() { std::filesystem::remove_all(Folder); }

  // Puts a package in place, as a new installation does.
  void Install(const std::string& mark, const Files& files) {
    std::string list = Index(files);
    Put("package/files.bytes", list);
    Put("package/root.bytes", Index({{"files.bytes", list}}, R"("ver":"1",)"));
    Put("package/cab_list.bytes", "[]");
    Put("package/asset_time.bytes", mark);
    ReleaseUtil::PackageDir = Folder + "package";
  }
  // What the server has under /v2.
  void Offer(const Files& files) {
    std::string list = Index(files);
    Server.PutFile("/v2/files.bytes", list);
    Server.PutFile("/v2/root.bytes", Index({{"files.bytes", list}}, R"("ver":"2",)"));
    for (const auto& [path, bytes] : files) {
      Server.PutFile("/v2/" + Replace(Web::Escaped(path), "%2F", "/"), ArchiveOf(path, bytes));
    }
  }
  void Put(const std::string& name, const std::string& bytes) { ASSERT_TRUE(ReplaceFile(Folder + name, bytes)); }
  static std::string Installed(const std::string& name) {
    return AssetBundleUtil::ReadFile(ReleaseUtil::GetExternAbDir() + name);
  }

  // Tests run side by side.
  const std::string Folder =
      testing::TempDir() + "update_test/" + testing::UnitTest::GetInstance()->current_test_info()->name() + "/";
  stand_in::WebServer Server{""};
};
