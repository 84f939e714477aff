#include "program/offline_taps.h"

#include <algorithm>
#include <random>
#include <string>
#include <utility>
#include <vector>

#include "core/service/sdk_callback.h"
#include "engine/ui/button.h"
#include "engine/ui/pointer.h"
#include "engine/ui/toggle.h"
#include "game/net/game_client.h"
#include "game/text/text_config_mgr.h"
#include "program/heard_exceptions.h"
#include "program/heard_tips.h"
#include "program/random_taps.h"
#include "program/sample_visits.h"
#include "program/stand_in_world.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr float kGlance = 0.04f;  // until a tap has told the player that there is no line
constexpr float kPause = 2.5f;    // that some buttons make between two requests
constexpr float kAsks = 0.3f;     // until a tap with a line has asked the server

class OfflineTaps {
 public:
  explicit OfflineTaps(StandInWorld& world) : m_world(world), m_visits(world, kFirstAccount) {
    m_world.Server().OnRequest = [this](uint32_t account, uint16_t command) {
      if (account == m_visits.Account() && command != stand_in::kHeartbeat) m_asked.push_back(command);
    };
  }
  ~OfflineTaps() { m_world.Server().OnRequest = nullptr; }

  int32_t Good() const { return m_good; }

  // False when a button of the window has failed.
  bool Visit(std::string_view sample) {
    m_exceptions.Take();
    if (!IsOfGame(sample) || !HasWayHome(sample) || !m_visits.Open(sample)) return true;
    if (!m_exceptions.Take().empty())
      return true;  // such a window is never opened without being told what to show
    m_sample = sample;
    m_window = UISys::Mgr().GetWindowInReach()->ClassName();
    std::vector<std::string> buttons = ButtonsInReach(), mute;
    while (!buttons.empty() && (m_visits.BringToReach(m_window) || m_visits.Open(sample)) &&
           m_visits.BringToReach(m_window)) {
      m_exceptions.Take();  // samples show things that the server doesn't know
      LoseLine();
      std::vector<std::string> asked = TapWithoutLine(buttons);
      const std::string faults = m_exceptions.Take();
      GetLineBack();
      if (!faults.empty()) return Fail("a tap without a line", faults);
      if (!HasOldSettings()) return false;
      std::ranges::reverse(asked);  // the tab that is open now comes before others: it would ask after them
      for (const std::string& button : asked) {
        AsksNow(button) ? void(++m_good) : mute.push_back(button);
      }
    }
    return std::ranges::all_of(mute, [this](const std::string& button) { return AsksAlone(button); });
  }

 private:
  static constexpr uint32_t kFirstAccount = 5000;
  struct Setting {
    Handle<Toggle> Switch;
    bool IsOn;
  };

  bool Fail(std::string_view what, std::string_view why) const {
    Walker::Say("{0}, {1}: {2}", m_sample, what, why);
    return false;
  }

  // The server is silent: the client comes back to it, but isn't let in.
  void LoseLine() {
    constexpr float kLong = 1000;
    const GameClient& client = GameClient::Instance();
    m_world.Rest(kLong);
    m_world.Server().CloseAll();
    const bool isLost = m_visits.Player.Until([&] { return !client.IsConnected(); }) &&
                        m_visits.Player.Until([&] { return client.IsConnected(); });
    if (!isLost) throw GameError("the line doesn't break");
  }
  void GetLineBack() {
    m_world.Rest(0);
    if (!m_visits.Player.Until([] { return GameClient::Instance().IsEntered(); })) {
      throw GameError("there is no way back to the server");
    }
    // As if that were long ago: otherwise the client waits before it comes back the next time.
    GameClient::Instance().SetWatchReconnect(false);
    GameClient::Instance().SetWatchReconnect(true);
  }

  // Taps the last buttons as long as the window is there, and returns those that have asked for something.
  std::vector<std::string> TapWithoutLine(std::vector<std::string>& buttons) {
    m_settings.clear();
    std::vector<std::string> asked;
    while (!buttons.empty() && m_visits.BringToReach(m_window)) {
      std::string button = std::move(buttons.back());
      buttons.pop_back();
      if (IsTold(button)) asked.push_back(std::move(button));
    }
    return asked;
  }
  // Whether a tap tells the player that there is no line.
  bool IsTold(const std::string& button) {
    constexpr int32_t kNoLine = 20020051;
    Toggle* const setting = FindSetting(button);
    const bool isOn = setting && setting->IsOn();
    m_tips.Forget();
    if (!TryTap(button)) return false;
    m_visits.Player.Wait(kGlance);
    if (!m_tips.Has(G::R(kNoLine))) return false;
    if (setting) m_settings.push_back({setting, isOn});
    return true;
  }
  // A switch that stands alone; one of a group is a tab. Null also when the node is gone.
  static Toggle* FindSetting(const std::string& button) {
    Toggle* found = nullptr;
    try {
      found = Pointer::Find(button).Get<Toggle>();
    } catch (const GameError&) {
    }
    return found && !found->Group() ? found : nullptr;
  }
  // Nobody has saved what the player has set without a line.
  bool HasOldSettings() {
    m_visits.Player.Wait(kGlance);
    for (const auto& [setting, isOn] : m_settings) {
      if (setting && setting->IsOn() != isOn) return Fail(PathOf(*setting->GetNode()), "it counts as saved");
    }
    return true;
  }

  // By now there may be something to lose, so that the player is asked first.
  bool AsksNow(const std::string& button) {
    GetLineBack();  // the server ends it when a sample's button asks for what isn't there
    if (!m_visits.BringToReach(m_window) && !m_visits.OpenAgain(m_sample)) return false;
    m_asked.clear();
    const auto asks = [this] { return !m_asked.empty() || Walker::IsOpen("CommonButtonTipUI"); };
    return TryTap(button) && m_visits.Player.Until(asks, kAsks);
  }
  // For a button that has asked nothing: whether it does for a player who taps nothing else. Some ask by
  // themselves once the line is back, others only after a pause.
  bool AsksAlone(const std::string& button) {
    constexpr int32_t kTries = 4;
    const std::vector<uint16_t> byItself = AskedAfterTap(button);
    for (int32_t tries = 0; tries < kTries; ++tries) {
      if (AsksNow(button)) return true;
      m_visits.Player.Wait(kPause);
    }
    const std::vector<uint16_t> always = AskedAfterTap("");
    const bool asksByItself = std::ranges::any_of(
        byItself, [&](uint16_t command) { return std::ranges::find(always, command) == always.end(); });
    return asksByItself || !AsksNow(button) || Fail(button, "it doesn't ask again");
  }
  // What the client asks for by itself when the line is back, after a tap without one. An empty path: no tap.
  std::vector<uint16_t> AskedAfterTap(const std::string& button) {
    if (!m_visits.Open(m_sample)) return {};
    LoseLine();
    if (!button.empty()) TryTap(button);
    m_visits.Player.Wait(kGlance);
    m_asked.clear();
    GetLineBack();
    m_visits.Player.Wait(kPause);
    return m_asked;
  }

  StandInWorld& m_world;
  SampleVisits m_visits;
  HeardExceptions m_exceptions;
  HeardTips m_tips;
  std::string_view m_sample;
  std::string m_window;
  std::vector<Setting> m_settings;  // that were tapped without a line, as they were before
  std::vector<uint16_t> m_asked;    // requests of the player, since somebody has looked
  int32_t m_good = 0;
};
}  // namespace

bool TapOffline(StandInWorld& world, int32_t seed, size_t windows) {
  Walker::Say("The player taps without a line, and again with it, with the seed {0}.", seed);
  world.Server().BeginRoles({.Level = kLevelOfSamples});
  std::vector<std::string_view> samples = WindowSampleNames();
  std::ranges::shuffle(samples, std::mt19937(static_cast<uint32_t>(seed)));
  if (windows < samples.size()) samples.resize(windows);
  OfflineTaps taps(world);
  bool isGood = true;
  for (std::string_view sample : samples) isGood &= taps.Visit(sample);
  Walker::Say(isGood ? "{0} buttons ask again." : "To see it again: --walk offline --seed {1}", taps.Good(), seed);
  world.Server().BeginRoles({});
  return isGood;
}
