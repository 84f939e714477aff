// Festivals and celebrations that come and go by the date: each week another one, from Thursday to Sunday. The
// line "calendar 1" lets them come, for whoever plays; without it those who try something choose for themselves.
#include <ctime>

#include "tools/stand_in_server/game_server.h"

namespace stand_in {
namespace {

uint32_t DaysToMonday(const GameServer& server) {
  return GameServer::DayOf(server.Monday()) - GameServer::DayOf(server.Now());
}

// The line that begins what is on now; empty on the days for new plants and draws.
std::string EventOf(const GameServer& server) {
  constexpr uint32_t kDays = 4;
  constexpr const char* kLines[] = {"festival 1", "cobrand 1", "festival 2"};
  constexpr int kJanuary = 0, kDecember = 11, kMiddle = 15;
  if (DaysToMonday(server) > kDays) return "";
  const auto now = static_cast<std::time_t>(server.Now());
  std::tm date{};
  localtime_r(&now, &date);
  if (date.tm_mon == kDecember && date.tm_mday >= kMiddle) return "celebrate 5";
  if (date.tm_mon == kJanuary) return "celebrate 1";
  return kLines[GameServer::WeekOf(server.Now()) % std::size(kLines)];
}

class Calendar {
 public:
  explicit Calendar(GameServer& server) : m_server(server) {}
  void Use(bool isOn) {
    m_isOn = isOn;
    Look();
  }
  void Look() {
    const std::string next = m_isOn ? EventOf(m_server) : "";
    if (next == m_event) return;
    if (!m_event.empty()) m_server.Command(m_event.substr(0, m_event.find(' ')) + " 0");
    if (!next.empty()) m_server.Command(next + " " + std::to_string(DaysToMonday(m_server)));
    m_event = next;
  }

 private:
  GameServer& m_server;
  bool m_isOn = false;
  std::string m_event{};  // that it has begun
};
}  // namespace

void Page_calendar(GameServer& server) {
  auto calendar = std::make_shared<Calendar>(server);
  server.OnNewDay([=] { calendar->Look(); });
  server.Gm("calendar", [=](const GmWords& words) {
    calendar->Use(NumberIn(words, 0) != 0);
    return "";
  });
}

}  // namespace stand_in
