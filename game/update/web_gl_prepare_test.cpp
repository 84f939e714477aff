/*
 * Runs the config preparation against scripted web answers: a failed request, a text that cannot
 * be parsed and a good config. The cases share one singleton, so the good one, coming last, also
 * shows that an earlier error is cleared.
 */
#include "game/update/web_gl_prepare.h"

#include <gtest/gtest.h>

#include "base/console.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "engine/frame/frame.h"
#include "engine/web/scripted_web.h"

TEST(WebGLPrepareTest, ReadsThePackageFromTheWeb) {
  console::SetPrinting(false);
  VqJson::RegistImp(new JsonImp);
  std::pair<const char*, const char*> cases[] = {
      {"404", "read config.bytes failed: status 404"},
      {"200 [", "parse config.bytes failed"},
      {R"(200 {"channel":"web","version":"3"})", ""},
  };
  for (const auto& [answer, error] : cases) {
    ScriptedWeb::Install(std::string("https://game.example/Config.bytes -> ") + answer);
    Handle<Task> task =
        StartRoutine(nullptr, "test", WebGLPrepare::Instance().StartPrepare("https://game.example"));
    for (int32_t i = 0; i < 5; ++i) Frame::Run(0.01f);
    EXPECT_FALSE(task);
    EXPECT_TRUE(WebGLPrepare::Instance().error().starts_with(error)) << WebGLPrepare::Instance().error();
    // Every text starts with an empty one, so for the good case only this check demands that there
    // is no error.
    EXPECT_EQ(WebGLPrepare::Instance().error().empty(), *error == 0);
  }
  EXPECT_EQ(BaseConfigInfo::Version(), "3.1.1");
}
