#include "game/update/download_mgr.h"

#include <gtest/gtest.h>

#include "base/console.h"
#include "base/file.h"
#include "base/format.h"
#include "core/file/vq_file_util.h"
#include "engine/frame/frame.h"
#include "engine/web/curl_web.h"
#include "tools/stand_in_server/web_server.h"

namespace {
struct FakeUnit : IDownloadUnit {
  explicit FakeUnit(std::string& heard) : Heard(heard) {}
  void StartDownload(const DownloadInfo& info, Delegate<void(const DownloadInfo&)> callback) override {
    Info = info;
    Info.m_status = DownloadStatus::STATUS_RUNNING;
    Done = callback;
    Heard += info.localFilePath + " ";
  }
  void StopDownload() override { End(DownloadStatus::STATUS_STOPPED); }
  DownloadInfo GetInfo() const override { return Info; }
  void End(DownloadStatus status) {
    if (Info.m_status != DownloadStatus::STATUS_RUNNING) return;
    Info.m_status = status;
    Done(DownloadInfo(Info));
  }
  std::string& Heard;
  DownloadInfo Info;
  Delegate<void(const DownloadInfo&)> Done;
};

TEST(DownloadMgrTest, FilesComeFromAWebServer) {
  console::SetPrinting(false);
  const ScratchFolder folder;
  stand_in::WebServer server("/gone -> 404");
  server.PutFile("/far", "from far away");
  VqFileUtil::RegistImp(new FileUtilImp);
  Web::Use(MakeCurlWeb());
  std::string heard;
  const auto note = [&](const std::string& path, bool success) { heard += path.back() + Format("{0} ", success); };
  DownloadMgr::Units units;
  units.push_back(std::make_unique<HttpDownloader>());
  DownloadMgr downloads(std::move(units), 0, DownloadMgr::Complete::Fn(&heard, note));
  downloads.AddDownload(server.Address("/far"), folder.Path() + "/a", 13, 1);
  downloads.AddDownload(server.Address("/gone"), folder.Path() + "/b", 13, 2);
  downloads.StartDownload();
  downloads.StopDownload();
  downloads.StartDownload();
  for (int32_t i = 0; i < 5000 && heard.size() < 12; ++i) {
    server.Update();
    Frame::Run(0.001f);
    downloads.Update();
  }
  EXPECT_EQ(heard, "aTrue bFalse ");
  EXPECT_EQ(OpenedFile(folder.Path() + "/a").ReadAll(), "from far away");
  Web::Use(nullptr);
}

TEST(DownloadMgrTest, FilesComeByPriorityAndAreTriedAgain) {
  console::SetPrinting(false);
  std::string heard;
  auto made = std::make_unique<FakeUnit>(heard);
  FakeUnit& unit = *made;
  DownloadMgr::Units units;
  units.push_back(std::move(made));
  auto note = [&heard](const std::string& path, bool success) { heard += Format("({0} {1}) ", path, success); };
  DownloadMgr downloads(std::move(units), 1, DownloadMgr::Complete::Fn(&heard, note));
  for (const char* path : {"a", "b", "a"}) downloads.AddDownload("https://files.example", path, 1, 5);
  downloads.UpdatePriority("b", 1);
  downloads.Update();
  EXPECT_EQ(heard, "");  // not started

  downloads.StartDownload();
  downloads.StopDownload();
  downloads.StartDownload();
  unit.End(DownloadStatus::STATUS_SUCCESSFUL);
  downloads.Update();
  EXPECT_EQ(std::exchange(heard, ""), "b b (b True) a ");

  unit.End(DownloadStatus::STATUS_FAILED);
  downloads.Update();
  EXPECT_EQ(heard, "");  // a moment of rest
  Frame::Run(0.6f);
  downloads.Update();
  unit.End(DownloadStatus::STATUS_FAILED);
  EXPECT_EQ(heard, "a (a False) ");
}
}  // namespace
