// What comes and goes by the date: each week other activities, and a festival or a celebration in their place
// from Thursday to Sunday, or for the whole week. A race lasts a week, too. The line "calendar 1" lets them come,
// for whoever plays. Without it testers choose for themselves: the line "turn 2" brings the second two activities
// in place of the first. Other lines open and close single activities, and move the clock.
#include <ctime>
#include <utility>

#include "base/date.h"
#include "base/error.h"
#include "base/format.h"
#include "tools/stand_in_server/game_server.h"

namespace stand_in {
namespace {

constexpr uint32_t kEventDays = 4;
constexpr const char* kWholeWeek = "clouds 1";     // the celebration above the clouds has seven days
constexpr const char* kWithBeast = "celebrate 1";  // the celebration of the new year

uint32_t DaysToMonday(const GameServer& server) { return GameServer::DayOf(server.Monday()) - server.Today(); }

// The line that begins the event of this week, which the date of its Sunday decides.
std::string EventOfWeek(const GameServer& server) {
  constexpr const char* kLines[] = {"festival 1", "cobrand 1", "festival 2", kWholeWeek};
  constexpr int32_t kJanuary = 1, kDecember = 12, kMiddle = 15;
  const Date sunday = Date::FromSeconds(int64_t{GameServer::DayOf(server.Monday() - 1)} * kDay);
  if (sunday.Month == kDecember && sunday.Day >= kMiddle) return "celebrate 5";
  if (sunday.Month == kJanuary) return kWithBeast;
  return kLines[GameServer::WeekOf(server.Now()) % std::size(kLines)];
}
// The line that begins today's event; empty on the days for new plants and draws.
std::string EventOf(const GameServer& server) {
  const std::string event = EventOfWeek(server);
  return event == kWholeWeek || DaysToMonday(server) <= kEventDays ? event : "";
}

// Activities with an end take turns, two at a time: one that every player sees, another for those who have come
// further.
const std::vector<uint32_t> kTurns[] = {
    {9, 89},                        // the lucky wheel, the peak draw
    {12, 158, 159, 85, 86},         // wishes to the stars, and their goals
    {31, 33, 34, 35, 66, 88, 171},  // new plants, cups on a stream
    {201, 188, 187},                // exchanges, the wheel of fashion, rewards for charges
    {126, 167, 168, 169, 179},      // the square wheel, the treasure hunt
    {163, 89, 187},                 // the money tree, the peak draw, rewards for charges
    {9, 167, 168, 169, 180},        // the lucky wheel, the treasure hunt with its ranking across servers
};

class Calendar {
 public:
  explicit Calendar(GameServer& server) : m_server(server) {}
  void Use(bool isOn) {
    if (isOn != m_isOn) EndTurn();  // the next one may be the same, for other days
    m_isOn = isOn;
    m_server.Command(isOn ? "bosshours 1" : "bosshours 0");
    constexpr uint32_t kHelp = 16;
    isOn ? m_server.OpenActivity(kHelp) : m_server.CloseActivity(kHelp);
    Look();
  }
  void Choose(size_t turn) {
    Require(turn < std::size(kTurns), "there is no such turn");
    m_chosen = turn;
    Look();
  }
  void Look() {
    const std::string next = m_isOn ? EventOf(m_server) : "";
    const bool isOther = next != m_event || GameServer::WeekOf(m_server.Now()) != m_week;
    if (isOther && !m_event.empty()) m_server.Command(m_event.substr(0, m_event.find(' ')) + " 0");
    m_event = next;
    TakeTurns();  // first, as an event may have an activity of the turn that it ends
    if (isOther && !next.empty()) m_server.Command(next + " " + std::to_string(DaysToMonday(m_server)));
    if (isOther && next == kWithBeast) AwaitBeast();
    BeginRace();
  }

 private:
  // The beast of the new year comes at ten on the first day, once the players have seen what the bravest one gets.
  void AwaitBeast() {
    constexpr uint32_t kTen = 10 * 3600;
    const uint32_t comes = m_server.Monday() - kEventDays * kDay + kTen, now = m_server.Now();
    if (now < comes) m_server.Command(Format("beast comes {0}", comes - now));
  }
  // Each week has another race.
  void BeginRace() {
    constexpr uint32_t kFirst = 301, kRaces = 6;
    const uint32_t week = m_isOn ? GameServer::WeekOf(m_server.Now()) : 0;
    if (std::exchange(m_weekOfRace, week) == week || week == 0) return;
    m_server.Command(Format("race {0} {1}", kFirst + week % kRaces, DaysToMonday(m_server)));
  }
  // Each turn lasts a week, or until the event of that week begins.
  void TakeTurns() {
    const uint32_t week = GameServer::WeekOf(m_server.Now());
    const std::vector<uint32_t>* turn =
        m_event.empty() ? &kTurns[m_isOn ? week % std::size(kTurns) : m_chosen] : nullptr;
    if (turn == m_turn && week == m_week) return;
    EndTurn();
    if (turn) {
      const uint32_t days = DaysToMonday(m_server) - (m_isOn ? kEventDays : 0);
      for (uint32_t activity : *turn) m_server.OpenActivity(activity, days);
    }
    m_turn = turn;
    m_week = week;
  }
  void EndTurn() {
    if (!m_turn) return;
    for (uint32_t activity : *m_turn) m_server.CloseActivity(activity);
    m_turn = nullptr;
  }

  GameServer& m_server;
  bool m_isOn = false;
  size_t m_chosen = 0;                            // chosen by a line, while the calendar isn't on
  std::string m_event{};                          // the line of the event that the calendar has begun
  const std::vector<uint32_t>* m_turn = nullptr;  // the activities that are open by turn
  uint32_t m_week = 0;
  uint32_t m_weekOfRace = 0;
};
}  // namespace

void Page_calendar(GameServer& server) {
  auto calendar = std::make_shared<Calendar>(server);
  calendar->Look();
  server.OnNewDay([=] { calendar->Look(); });
  server.Gm("calendar", [=](const GmWords& words) { calendar->Use(NumberIn(words, 0) != 0); });
  server.Gm("turn", [=](const GmWords& words) { calendar->Choose(NumberIn(words, 0) - 1); });
  server.Gm("openact", [&server](const GmWords& words) {
    server.OpenActivity(NumberIn(words, 0), NumberIn(words, 1, 0), NumberIn(words, 2, 0));
  });
  server.Gm("closeact", [&server](const GmWords& words) { server.CloseActivity(NumberIn(words, 0)); });
  server.Gm("settime", [&server](const GmWords& words) {  // by the server's own clock: 2026-12-24 08:00:00
    std::tm read{};
    const bool isRead =
        words.size() == 2 && strptime((words[0] + " " + words[1]).c_str(), "%Y-%m-%d %H:%M:%S", &read);
    if (!isRead) throw GameError("no time such as 2026-12-24 08:00:00");
    const auto date = static_cast<uint32_t>(timegm(&read));
    const uint32_t days = date / kDay - server.Today();  // from today
    server.SetTime(server.Midnight(days) + date % kDay);
  });
  server.Gm("nextday", [&server](const GmWords&) {  // the same hour of the next day
    server.SetTime(server.Now() + kDay);
  });
}

}  // namespace stand_in
