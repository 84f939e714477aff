#include "tools/stand_in_server/web_server.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/frame/frame.h"
#include "engine/web/curl_web.h"

TEST(WebServerTest, AnswersAsItsTextSays) {
  stand_in::WebServer server(R"(
    /version -> 200 {"update": 0}
    /cut -> cut 5 1234567890
    /twice -> 500
    /twice -> 200 file:content/stand_in/web.txt
    # the rest is gone
  )");
  Web::Use(MakeCurlWeb());
  Ref<WebRequest> good =
      Web::Send({.Address = server.Address("/version?ver=1"), .Post = true, .Form = {{"name", "value"}}});
  Ref<WebRequest> cut = Web::Send({.Address = server.Address("/cut")});
  Ref<WebRequest> gone = Web::Send({.Address = server.Address("/gone")});
  auto wait = [&](const List<Ref<WebRequest>>& all) {
    auto isDone = [](const Ref<WebRequest>& each) { return each->IsDone(); };
    for (int32_t i = 0; i < 1000000 && !std::all_of(all.begin(), all.end(), isDone); ++i) {
      Frame::Run(0);
      server.Update();
    }
  };
  wait({good, cut, gone});
  EXPECT_EQ(good->Bytes, "{\"update\": 0}");
  EXPECT_TRUE(cut->IsDone());
  EXPECT_FALSE(cut->Succeeded());
  EXPECT_EQ(gone->Status, 404);
  ASSERT_EQ(server.Requests().size(), 3u);
  for (int32_t status : {500, 200, 200}) {
    Ref<WebRequest> file = Web::Send({.Address = server.Address("/twice")});
    wait({file});
    EXPECT_EQ(file->Status, status);
    EXPECT_EQ(file->Bytes.find("合成花园") != std::string::npos, status == 200);
  }
  std::string posted;
  for (const auto& request : server.Requests()) posted += request.Body;
  EXPECT_NE(posted.find("value"), std::string::npos) << posted;
}
