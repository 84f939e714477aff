// A window with something in it, for whoever wants to judge its look. Its sample lies beside the window, in a file
// whose name ends in "_sample.cpp". The build finds it by itself, and it may use every room of the game:
//
//   // features/social/mail/mail_sample.cpp
//   static const WindowSample kLetter("MailContentUI", [](SamplePlayer& player) {
//     return player.Open("MailUI") && player.Tap(kFirstMail);
//   });
//
// ./run --headless --size 750x1334 --open MailContentUI --frames 90 --shot a.png
// ./run --open Mail --sheets FOLDER     all windows whose names begin with Mail, at three sizes
//
// A window may have several samples: "BattleResultUI/lost". Windows without a sample are opened as they are.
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

// The level of players for samples: all functions are open. At the next level an offer would open by itself.
constexpr uint16_t kLevelOfSamples = 29;

// The player who opens a sample's window. He is in the game already.
class SamplePlayer : public Walker {
 public:
  // `server` is null when real servers are used: then Hear and Answer do nothing.
  explicit SamplePlayer(stand_in::GameServer* server) : m_server(server) {}

  // Opens the window by its sample, or as it is when it has none. Samples open their own by OpenWindow:
  // Open would begin them anew.
  bool Open(std::string_view name);
  // Opens a window like UISys::Mgr().ShowWindowAsync<T>(fill), for classes that are in a header.
  template <class T, class F>
  bool Show(F fill) {
    UISys::Mgr().ShowWindowAsync<T>([&](Handle<T> window) { fill(*window); });
    return static_cast<bool>(UISys::Mgr().GetWindow<T>());
  }

  // Only these activities are on for the game now. The server doesn't know, so other samples don't change.
  bool HearActivities(std::initializer_list<int32_t> types);
  // Events with an end take turns on the server: puts `activity` on now, with the activities that belong to it.
  bool TakeTurn(int32_t turn, int32_t activity);
  // The server sends the player a message. When this returns, the game has handled it.
  template <class T>
  bool Hear(const Ref<T>& message) {
    return Hear(T::kCommand, Packed(*message));
  }
  // From now on the server answers each request of this type with `reply`.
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
  // Opens the window. False when the player couldn't get there.
  using Way = bool (*)(SamplePlayer& player);

  WindowSample(std::string_view name, Way show);

  std::string_view Name;
  Way Show;
};

const std::vector<const WindowSample*>& WindowSamples();
// The names of all windows, also of those without a sample. Samples of the same window follow each other.
std::vector<std::string_view> WindowSampleNames();

// `count` rewards, the second of them diamonds.
Ref<net::CSBootyAwardList> SampleRewards(int32_t count);
