// Coins jump out of what monsters leave, lie on the field for a moment and fly to the counter.
#pragma once

#include "engine/scene/node.h"

class Image;
namespace BattleCore {
class EntityVisualFactory;
}

class GoldDrops {
 public:
  // Copies of `coin` fly below its parent, to `counter`, which pulses.
  void Open(Handle<Image> coin, Handle<Node> counter);

  using Coins = std::vector<Handle<Node>>;
  Coins Drop(Vec3 place, int32_t gold);  // at a place of the world
  void Collect(const Coins& coins);

  // Lets the battles to come show what monsters drop, in the window that is open then.
  static void Register(BattleCore::EntityVisualFactory& factory);
  static inline GoldDrops* Seen = nullptr;

 private:
  Handle<Node> TakeCoin();

  Handle<Node> m_sample, m_counter;
  Coins m_idle;
};
