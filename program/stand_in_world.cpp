#include "program/stand_in_world.h"

#include <cmath>
#include <ctime>
#include <utility>

#include "base/format.h"
#include "base/machine_clock.h"
#include "base/text.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "engine/frame/stand_still.h"
#include "engine/sound/speaker.h"
#include "engine/web/scripted_web.h"
#include "tools/stand_in_server/battles.h"

// The server's time goes on while the machine sleeps: who comes back in the morning finds a new day.
static double TimeWithSleep() {
  const auto seconds = [](clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
  };
  return OutsideTime() + std::round(seconds(CLOCK_BOOTTIME) - seconds(CLOCK_MONOTONIC));
}

StandInWorld::StandInWorld(const std::string& webAnswers)
    : m_server({.PacketKey = Settings::Get("packet_key"),
                .HasRole = false,
                .BattleVersion = stand_in::kBattleVersion,
                .Seconds = &machine_clock::Seconds}) {
  machine_clock::StandStill();  // it follows the frames, as the server's clock does
  m_lastFrame = TimeWithSleep();
  ScriptedWeb& web = ScriptedWeb::Install(Replace(webAnswers, "{port}", NumberText(m_server.Port())));
  web.Ask = [this](const std::string& address) { return m_server.AskByWeb(address); };
  // The list of servers tells where the account has its role.
  web.Complete = [this](const std::string& address, std::string& body) {
    constexpr std::string_view kList = "https://directory.example/list", kRoles = R"("role_world_ids":[)";
    if (!address.starts_with(kList)) return;
    const std::string asked = "https://directory.example/roles" + address.substr(kList.size());
    body = Replace(body, kRoles, std::string(kRoles) + m_server.AskByWeb(asked).value());
  };
  Frame::OnInput.Add<&StandInWorld::Serve>(this);
}

StandInWorld::~StandInWorld() {
  Frame::OnInput.Remove<&StandInWorld::Serve>(this);
  Web::Use(nullptr);
}

void StandInWorld::Rest(float seconds) { m_restsUntil = OutsideTime() + seconds; }

void StandInWorld::PassTime(float seconds) {
  constexpr float kFrame = 0.05f;
  for (; seconds > 0; seconds -= kFrame) {
    Frame::Run(kFrame);
    Speaker::Update(kFrame);
  }
}

void StandInWorld::Serve() {
  const double now = TimeWithSleep();
  machine_clock::Pass(now - std::exchange(m_lastFrame, now));
  if (OutsideTime() >= m_restsUntil) m_server.Update();
}
