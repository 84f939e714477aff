// What a window shows to whoever wants to judge its look. A sample stands beside its window, in a file whose name
// ends in "_sample.cpp"; the build finds it by itself, and it may use every room of the game:
//
//   // features/social/mail/mail_sample.cpp
//   static const WindowSample kLetter("MailContentUI", [](SamplePlayer& player) {
//     return player.Open("MailUI") && player.Tap(kFirstMail);
//   });
//
// ./run --headless --size 750x1334 --open MailContentUI --frames 90 --shot a.png
// ./run --open Mail --sheets FOLDER     all windows whose names begin with Mail, at three sizes
//
// A class may have several: "BattleResultUI/lost". Windows without any open as they are.
#pragma once

#include <functional>
#include <vector>

#include "client/walk/walker.h"
#include "tools/stand_in_server/packed.h"
#include "ui/window/ui_sys.h"

namespace net {
struct CSBootyAwardList;
}
namespace stand_in {
class GameServer;
}

// Where he begins who looks at them: all is open, and at the next level an offer would come up by itself.
constexpr uint16_t kLevelOfSamples = 29;

// A player who is in the game.
class SamplePlayer : public Walker {
 public:
  // Without a stand-in server he hears and asks nobody.
  explicit SamplePlayer(stand_in::GameServer* server) : m_server(server) {}

  // By its sample, or as it is.
  bool Open(std::string_view name);
  // The same as UISys::Mgr().ShowWindowAsync<T>(fill), for a class that its header shows.
  template <class T, class F>
  bool Show(F fill) {
    UISys::Mgr().ShowWindowAsync<T>([&](Handle<T> window) { fill(*window); });
    return static_cast<bool>(UISys::Mgr().GetWindow<T>());
  }

  // These are on for him, and no others. The server doesn't know, so that other samples have theirs.
  bool HearActivities(std::initializer_list<int32_t> types);
  // Activities with an end take turns on the server: from now on this one is on, with those that belong to it.
  bool TakeTurn(int32_t turn, int32_t activity);
  // The server tells him; when this returns, the game has heard it.
  template <class T>
  bool Hear(const Ref<T>& message) {
    return Hear(T::kCommand, Packed(*message));
  }
  // What the server answers to each request of that type from now on.
  template <class Request, class T>
  void Answer(const Ref<T>& reply) {
    Answer(Request::kCommand, T::kCommand, Packed(*reply));
  }

 private:
  bool Hear(int32_t command, const std::string& body);
  void Answer(int32_t command, int32_t replyCommand, std::string body);

  stand_in::GameServer* m_server;
};

struct WindowSample {
  // False when the player couldn't get there.
  using Way = bool (*)(SamplePlayer& player);

  WindowSample(std::string_view name, Way show);

  std::string_view Name;
  Way Show;
};

const std::vector<const WindowSample*>& WindowSamples();
// Of all windows, also of those without a sample; those of one class stand together.
std::vector<std::string_view> WindowSampleNames();

// Things to win, the second of them diamonds.
Ref<net::CSBootyAwardList> SampleRewards(int32_t count);
