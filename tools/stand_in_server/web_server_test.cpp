#include "tools/stand_in_server/web_server.h"

#include <gtest/gtest.h>

#include "engine/frame/frame.h"
#include "engine/web/curl_web.h"

TEST(WebServerTest, AnswersAsItsTextSays) {
  stand_in::WebServer server(R"(
    /version -> 200 {"update": 0}
    /cut -> cut 5 1234567890
    # the rest is gone
  )");
  Web::Use(MakeCurlWeb());
  Ref<WebRequest> good =
      Web::Send({.Address = server.Address("/version?ver=1"), .Post = true, .Form = {{"name", "value"}}});
  Ref<WebRequest> cut = Web::Send({.Address = server.Address("/cut")});
  Ref<WebRequest> gone = Web::Send({.Address = server.Address("/gone")});
  for (int32_t i = 0; i < 1000000 && !(good->IsDone() && cut->IsDone() && gone->IsDone()); ++i) {
    Frame::Run(0);
    server.Update();
  }
  EXPECT_EQ(good->Bytes, "{\"update\": 0}");
  EXPECT_TRUE(cut->IsDone());
  EXPECT_FALSE(cut->Succeeded());
  EXPECT_EQ(gone->Status, 404);
  ASSERT_EQ(server.Requests().size(), 3u);
  std::string posted;
  for (const auto& request : server.Requests()) posted += request.Body;
  EXPECT_NE(posted.find("value"), std::string::npos) << posted;
}
