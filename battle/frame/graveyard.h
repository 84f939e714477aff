// Takes things that end while a call of theirs may still be running: a listener that removes itself, a buff that
// kills the one who bears it. They are freed once the frame is over.
#pragma once

#include <memory>
#include <vector>

namespace BattleCore {

class Graveyard {
 public:
  template <class T>
  void Bury(std::unique_ptr<T> ended) {
    if (ended) m_ended.push_back(std::shared_ptr<T>(std::move(ended)));
  }
  void Clear() { m_ended.clear(); }

 private:
  std::vector<std::shared_ptr<void>> m_ended;
};

}  // namespace BattleCore
