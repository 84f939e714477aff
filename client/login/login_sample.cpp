#include "client/login/game_notify_ui.h"
#include "client/login/user_privacy_ui.h"
#include "program/window_samples.h"

static const WindowSample kNotices("GameNotifyUI", [](SamplePlayer& player) {
  return player.Show<GameNotifyUI>([](GameNotifyUI& window) {
    window.Init(R"({"list":[{"title":"欢迎","url":"https://news.example/welcome"},)"
                R"({"title":"更新内容","url":"https://news.example/changes"}]})");
  });
});

static const WindowSample kAgreement("UserPrivacyUI", [](SamplePlayer& player) {
  return player.Show<UserPrivacyUI>(
      [](UserPrivacyUI& window) { window.Init("用户协议与隐私政策", "https://news.example/agreement.html"); });
});
