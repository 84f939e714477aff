// What happens in the small game, for all of its parts:
//
//   Game::RegisterEvent<GameInitEvent, &MainUI::OnGameInit>(this);
//   Game::SendEvent(GameInitEvent{.SunCount = 30});
#pragma once

#include <optional>
#include <tuple>

#include "base/delegate.h"
#include "base/list.h"
#include "features/challenges/mini_game/plant_data.h"

namespace MiniGame_10 {

struct GameInitEvent {
  int32_t SunCount = 0, ReadyTime = 0, WaveCount = 0;
};
struct GameStartEvent {
  int32_t LevelId = 0;
};
struct PlantInitEvent {  // the plants that are offered; some may be none
  List<Ref<PlantData>> plantDatas;
};
struct PlantPlaceEvent {};
struct PlantReMoveEvent {  // from the field back into the bar
  Ref<PlantData> plantData;
};
struct MonsterDeadEvent {};
struct BossModeEvent {
  int32_t bossLimitTime = 0;
};
// The three ends of a level.
struct MonsterLimitEvent {};
struct GameWinEvent {};
struct BossLimitEvent {};

class TypeEventSystem {
 public:
  // A listener that comes late hears the last event of that type at once.
  template <class T>
  void Register(Delegate<void(const T&)> listener) {
    Channel<T>& channel = std::get<Channel<T>>(m_channels);
    if (channel.Last) listener(*channel.Last);
    channel.Listeners.Add(std::move(listener));
  }
  template <class T>
  void Send(const T& event) {
    Channel<T>& channel = std::get<Channel<T>>(m_channels);
    channel.Last = event;
    channel.Listeners(event);
  }

 private:
  template <class T>
  struct Channel {
    Event<const T&> Listeners;
    std::optional<T> Last;
  };
  std::tuple<Channel<GameInitEvent>, Channel<GameStartEvent>, Channel<PlantInitEvent>, Channel<PlantPlaceEvent>,
             Channel<PlantReMoveEvent>, Channel<MonsterDeadEvent>, Channel<BossModeEvent>,
             Channel<MonsterLimitEvent>, Channel<GameWinEvent>, Channel<BossLimitEvent>>
      m_channels;
};

}  // namespace MiniGame_10
