// Keeps objects that end while one of their functions may still be running, such as a buff that kills its bearer.
// They are freed when the frame is over.
#pragma once

#include <memory>
#include <vector>

namespace BattleCore {

class Graveyard {
 public:
  Graveyard() = default;
  ~Graveyard() { Clear(); }
  Graveyard(const Graveyard&) = delete;
  Graveyard& operator=(const Graveyard&) = delete;

  template <class T>
  void Bury(std::unique_ptr<T> ended) {
    if (ended) m_ended.push_back({ended.release(), [](void* object) { delete static_cast<T*>(object); }});
  }
  void Clear() {
    for (const Ended& each : m_ended) each.free(each.object);
    m_ended.clear();
  }

 private:
  struct Ended {
    void* object;
    void (*free)(void* object);
  };
  std::vector<Ended> m_ended;
};

}  // namespace BattleCore
