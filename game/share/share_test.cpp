/*
 * Runs sharing, invitations, message subscriptions and the sidebar report against a scripted
 * server and a played host app. Server.Receive brings in what the managers keep, a call or a host
 * event sets them off, and the test then reads Server.Sent, Host.Take or the address that FakeWeb
 * has kept. Handlers are registered by each manager's Init, which therefore has to run before the
 * first Receive. The managers are reached through shared instances, not made by the fixture.
 */
#include <gtest/gtest.h>

#include "base/format.h"

#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/mini_game_share.h"
#include "core/service/sdk_callback.h"
#include "core/settings/settings.h"
#include "game/data/data_center_sys.h"
#include "game/net/scripted_connection.h"
#include "game/share/dou_yin_data_mgr.h"
#include "game/share/kzp_share_mgr.h"
#include "game/share/share_data_mgr.h"
#include "game/share/subscribe_data_mgr.h"
#include "net/http/http_request.h"
#include "proto/share_host.h"
#include "proto/social_task.h"

namespace {
// The app that the game runs in.
struct HostApp : IMiniGameLib {
  HostApp() { MiniGameLib::RegistImp(this); }
  ~HostApp() override { MiniGameLib::RegistImp(nullptr); }
  bool IsMiniGame() override { return true; }
  // Makes a successful share count for Douyin, which the reward request below shows as platform 2.
  bool IsDyGame() override { return true; }
  // The query is left out of the record, as it contains the current time and would differ from run
  // to run.
  void ShareToWXList(Text title, Text imageUrl, Text imageUrlId, Text, bool) override {
    Seen += "share " + title + " " + imageUrl + " " + imageUrlId + "; ";
  }
  void RequestSubscribeMessage(const List<std::string>& templates, Then<Text, const Texts&> answer) override {
    Seen += "ask " + std::to_string(templates.size()) + "; ";
    Texts results;
    for (const std::string& id : templates) results[id] = "accept";
    // The request is noted either way; without an answer it stays open, like a dialog the player
    // hasn't closed.
    if (IsAnswering) answer("", results);
  }
  void GetSubscribeSetting(Then<bool> answer) override { answer(false); }
  std::string Take() { return std::exchange(Seen, ""); }

  bool IsAnswering = false;
  std::string Seen;
};

struct FakeWeb : IHttpRequest {
  FakeWeb() { VqHttpRequest::RegistImp(this); }
  ~FakeWeb() override { VqHttpRequest::RegistImp(nullptr); }
  // Keeps only the address and never calls back, so nothing here depends on a reply.
  void Request(const std::string& url, const Form&, CallBack, int32_t, bool) override { Asked = url; }
  std::string Asked;
};

struct ShareTest : testing::Test {
  TestTables Tables;
  ScriptedConnection Server;
  HostApp Host;
};

TEST_F(ShareTest, ASharePaysAsOftenAsItsActivitySays) {
  ShareNetMgr::Instance().Init();
  ShareDataMgr& share = ShareDataMgr::Instance();
  share.OnSuccess();
  EXPECT_TRUE(Server.Sent.empty()) << "nobody has told an activity yet";
  auto texts = MakeRef<net::CSShareTextConfigData>();
  texts->CfgCount = 2;
  for (size_t i : {0, 1}) {
    texts->CfgList[i]->ActivityID = static_cast<int32_t>(i);
    texts->CfgList[i]->ShareTimes = i == 0 ? 1 : 3;
    // Only the third slot is filled, so the search has to go past the first two to find the
    // platform.
    texts->CfgList[i]->PlatformList[2]->PlatformID = 2;
  }
  Server.Receive(texts);
  auto shared = MakeRef<net::CSSharedData>();
  // Differs from the ids 0 and 1 in the texts, so the 7 in the reward request can only come from
  // this message.
  shared->ActivityID = 7;
  const struct {
    int32_t Times;
    int32_t Activity;  // -1: none is left
  } cases[] = {{0, 0}, {1, 1}, {3, -1}};
  for (const auto& each : cases) {
    shared->SharedTimes = each.Times;
    Server.Receive(shared);
    auto found = share.GetShareTextConfigEntry(net::SharePlatformType::SHARE_PLATFORM_TYPE_DOUYIN);
    EXPECT_EQ(found ? found->ActivityID : -1, each.Activity);
    EXPECT_FALSE(share.CheckHaveShareCount(net::SharePlatformType::SHARE_PLATFORM_TYPE_FACEBOOK));
  }
  // The player's own count is 3 by now and leaves nothing, but the 0 given here takes its place
  // and finds the first activity.
  EXPECT_TRUE(share.GetPlatformEntry(net::SharePlatformType::SHARE_PLATFORM_TYPE_DOUYIN, 0));
  share.OnSuccess();
  EXPECT_EQ(Server.Last<net::CSShareAwardReq>()->ActivityID, 7);
  EXPECT_EQ(Server.Last<net::CSShareAwardReq>()->PlatformID, 2);
}

TEST_F(ShareTest, AnInvitationTakesACardOfThePackageOrTheServer) {
  Settings::Read("share_image_address = usual\nshare_image_id = one");
  KZPShareMgr& share = KZPShareMgr::Instance();
  // No card has this type, so title and picture are the fallbacks.
  share.ShareByType(KZPShareType::None);
  EXPECT_EQ(Host.Take(), "share 分享 usual one; ");
  auto cards = MakeRef<net::CSNotifyKZPShareShowConfig>();
  cards->Count = 1;
  // 1 is TYPE_ACTIVITY_SHARE. Address and id stay empty, so the settings supply them.
  cards->List[0]->Type = 1;
  cards->List[0]->Desc = "spring";
  KZPShareNetMgr::Instance().Init();
  Server.Receive(cards);
  share.ShareByType(KZPShareType::TYPE_ACTIVITY_SHARE);
  EXPECT_EQ(Host.Take(), "share spring usual one; ");
  // The package's cards now win over "spring". There is one address only, so the draw is certain:
  // d, a, b.
  BaseConfigInfo::ShareUrls = "a";
  BaseConfigInfo::ShareUrlIds = "b|c";
  BaseConfigInfo::ShareDescs = "d|e|f";
  share.ShareByType(KZPShareType::TYPE_ACTIVITY_SHARE);
  EXPECT_EQ(Host.Take(), "share d a b; ");
}

TEST_F(ShareTest, ThePlayerIsAskedOnceForEachKindOfMessage) {
  Settings::Read("subscribe_address = https://news.example");
  FakeWeb web;
  // Matches the channel's id below, by which its templates are found.
  BaseConfigInfo::PlatformName = "shop";
  auto cfg = MakeRef<net::CSNotifyKZPSubscribeCfg>();
  cfg->ChannelCnt = 1;
  cfg->ChannelList[0]->ChannelID = "shop";
  cfg->ChannelList[0]->TemplateCnt = 3;
  for (size_t i = 0; i < 3; ++i) {
    // Templates a and b get type 2 and c gets type 1, so a touch for type 2 asks for two
    // templates.
    cfg->ChannelList[0]->TemplateIDList[i]->Type = i < 2 ? 2 : 1;
    cfg->ChannelList[0]->TemplateIDList[i]->TemplateID = std::string(1, static_cast<char>('a' + i));
  }
  MiniSubscribeNetMgr::Instance().Init();
  Server.Receive(cfg);
  KZPSubscribeDataMgr& messages = KZPSubscribeDataMgr::Instance();
  VqJson::RegistImp(new JsonImp);
  auto open = [](const char* isOpen) {
    // Doubled braces come out as single ones, which leaves {0} as the only place to fill.
    DataCenterSys::Instance().DirMgr().ParseDirJson(
        Format("{{\"world_list\":[{{}}],\"is_open_subscribe\":{0}}}", isOpen));
  };
  open("0");
  messages.OnTouch(5, 2);
  EXPECT_EQ(Host.Take(), "") << "the directory of servers has closed it";
  open("1");
  messages.OnTouch(0, 2);
  EXPECT_EQ(Host.Take(), "") << "no tap";
  // Three touches ask only twice: the first gets no answer and so doesn't count, the second is
  // answered, and the third finds the matter settled.
  messages.OnTouch(5, 2);
  Host.IsAnswering = true;
  messages.OnTouch(5, 2);
  messages.OnTouch(5, 2);
  EXPECT_EQ(Host.Take(), "ask 2; ask 2; ");
  // The accepted ids are joined by a comma, escaped as %2C; c is of the other type and doesn't
  // appear.
  EXPECT_TRUE(web.Asked.ends_with("&accept=a%2Cb&reject=&ban=&filter=")) << web.Asked;
}

TEST_F(ShareTest, WhoComesOverTheSidebarIsReported) {
  DouYinData().OnInit();
  // Both rounds launch from the homepage and differ only in location, so the first shows that the
  // homepage alone sends nothing.
  for (const char* place : {"elsewhere", "sidebar_card"}) {
    MiniGameHostEvents::DyShowQuery = {{"launchFrom", "homepage"}, {"location", place}};
    SDKCallback::OnDyShowResultCB();
    EXPECT_EQ(Server.Sent.size(), place == std::string("sidebar_card") ? 1u : 0u);
  }
  DouYinData().OnDestroy();
}
}  // namespace
