#include "program/window_samples.h"

#include <algorithm>

#include "game/data/activity_data_mgr.h"
#include "game/net/game_client.h"
#include "game/net/qex_util.h"
#include "game/text/time_util.h"
#include "proto/activity.h"
#include "proto/item.h"
#include "proto/result.h"
#include "tools/stand_in_server/game_server.h"
#include "ui/window/open_window.h"
#include "ui/window/window_classes.h"

namespace {
// Made on first use, because samples register themselves before main begins, in any order.
std::vector<const WindowSample*>& Samples() {
  static auto* samples = new std::vector<const WindowSample*>;
  return *samples;
}

std::string_view ClassOf(std::string_view sample) { return sample.substr(0, sample.find('/')); }
}  // namespace

WindowSample::WindowSample(std::string_view name, Way show) : Name(name), Show(show) {
  auto place = std::ranges::upper_bound(Samples(), name, {}, &WindowSample::Name);
  Samples().insert(place, this);
}

const std::vector<const WindowSample*>& WindowSamples() { return Samples(); }

std::vector<std::string_view> WindowSampleNames() {
  std::vector<std::string_view> names;
  for (const WindowSample* sample : Samples()) names.push_back(sample->Name);
  for (const WindowClass& each : WindowClasses()) {
    if (std::ranges::find(names, each.Name, &ClassOf) == names.end()) names.push_back(each.Name);
  }
  std::ranges::sort(names);
  return names;
}

bool SamplePlayer::Open(std::string_view name) {
  for (const WindowSample* sample : Samples()) {
    if (sample->Name == name) return sample->Show(*this);
  }
  if (!FindWindowClass(name)) Say("There is no window {0}.", name);
  return static_cast<bool>(OpenWindow(name));
}

bool SamplePlayer::HearActivities(std::initializer_list<int32_t> types) {
  constexpr uint32_t kWeek = 7 * 86400;
  const auto now = static_cast<uint32_t>(TimeUtil::GetServerSeconds());
  auto told = MakeRef<net::CSNotifyActivityOpenConfig>();
  for (int32_t type : types) {
    net::CSActivityOpenEntry& entry = *told->ActivityList[static_cast<size_t>(told->ActivityCount++)];
    entry.ActivityID = entry.ActivityType = type;
    entry.OpenTime = now - 1;
    entry.EndTime = now + kWeek;
  }
  return Hear(told);
}

bool SamplePlayer::TakeTurn(int32_t turn, int32_t activity) {
  QexUtil::ExcuteGM(Format("turn {0}", turn));
  return Until([=] { return ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType(activity)); });
}

bool SamplePlayer::Hear(int32_t command, const std::string& body) {
  if (!m_server) return false;
  // Handlers are called in the order in which they were added: when this one is called, all others have been.
  bool isHeard = false;
  auto hear = CSMsgDelegate::Fn(this, [&](CSMsgResult, Ref<net::CSPkg>) { isHeard = true; });
  GameClient::Instance().RegCmdHandle(command, hear);
  m_server->Push(static_cast<uint16_t>(command), body);
  Until([&] { return isHeard; });
  GameClient::Instance().RmvCmdHandle(command, hear);
  return isHeard;
}

void SamplePlayer::Answer(int32_t command, int32_t replyCommand, std::string body) {
  if (!m_server) return;
  m_server->Answer(static_cast<uint16_t>(command), static_cast<uint16_t>(replyCommand),
                   [body = std::move(body)](const stand_in::Packet&) { return body; });
}

Ref<net::CSBootyAwardList> SampleRewards(int32_t count) {
  constexpr int32_t kItems[] = {3010, 2101, 3009, 2111, 3001, 2109, 3004, 2104, 3011, 3002, 2107, 3006};
  auto list = MakeRef<net::CSBootyAwardList>();
  list->AwardItemCnt = count;
  for (int32_t i = 0; i < count; ++i) {
    list->AwardItem[i]->AwardItemType = i == 1 ? 3 : 1;
    list->AwardItem[i]->AwardItemID = i == 1 ? 0 : kItems[i % 12];
    list->AwardItem[i]->AwardItemCnt = i * i * 37 + 1;
  }
  return list;
}
