// The mailbox with as many mails as a player can have: what opening costs, and a frame while it scrolls.
#include <benchmark/benchmark.h>

#include "core/resources/resources_imp.h"
#include "engine/frame/frame.h"
#include "engine/layout/layouts.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/stage.h"
#include "features/social/mail/mail_data_mgr.h"
#include "game/net/scripted_connection.h"
#include "proto/mail.h"
#include "ui/window/layout_parts.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

void InGame_mail();

namespace {
constexpr uint64_t kMails = 50;

Handle<UIWindow> OpenMailbox() {
  static ScriptedConnection server;
  static const bool started = [] {
    Stage::Open();
    RegisterLayoutParts();
    for (const char* folder : {"ui", "features"}) Layouts::AddFolder(folder);
    VqResources::RegistImp(new ResourcesImp);
    InGame_mail();
    MailDataMgr::Instance().Init();
    auto list = MakeRef<net::CSMailQueryListRes>();
    for (uint64_t id = 1; id <= kMails; ++id) {
      net::CSMailListData& mail = *list->MailListData[list->MailCount++];
      mail.MailID = id;
      mail.Title = "A letter from the farm, number " + std::to_string(id);
      mail.SendTime = static_cast<uint32_t>(id);
      mail.ExpireTime = 2000000000;
      mail.HaveAttach = id % 2;
    }
    server.Receive(list);
    return UISys::Instance().OnInit();
  }();
  benchmark::DoNotOptimize(started);
  return OpenWindow("MailUI");
}

void Open(benchmark::State& state) {
  for (auto _ : state) {
    OpenMailbox();
    Stage::Draw();
    UISys::Mgr().CloseWindow("MailUI");
    FreeDestroyed();
  }
}
BENCHMARK(Open)->Unit(benchmark::kMillisecond);

void Scroll(benchmark::State& state) {
  Handle<UIWindow> mailbox = OpenMailbox();
  auto list = mailbox->FindChildComponent<ScrollView>("m_rectContainer/m_goMailList/Mails");
  float at = 0;
  for (auto _ : state) {
    at = at < 1 ? at + 0.002f : 0;
    list->SetNormalizedPosition({0, at});
    Frame::Run(1.0f / 60);
  }
  UISys::Mgr().CloseWindow("MailUI");
}
BENCHMARK(Scroll)->Unit(benchmark::kMillisecond);
}  // namespace
