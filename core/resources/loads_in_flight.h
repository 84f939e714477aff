// The paths of assets that are being loaded over several frames. No path is loaded twice at the same time.
#pragma once

#include <string>

#include "base/list.h"
#include "base/ref.h"

class LoadsInFlight : public RefCounted {
 public:
  int32_t Count() const { return m_paths.Count(); }
  bool Contains(const std::string& path) const { return m_paths.Contains(path); }

 private:
  friend class LoadInFlight;
  List<std::string> m_paths;
};

// The load counts as running until End is called or this object ends, because the load has failed or was stopped.
class LoadInFlight {
 public:
  LoadInFlight(Ref<LoadsInFlight> loads, const std::string& path) : m_loads(std::move(loads)), m_path(path) {
    m_loads->m_paths.push_back(path);
  }
  ~LoadInFlight() { End(); }
  LoadInFlight(const LoadInFlight&) = delete;
  LoadInFlight& operator=(const LoadInFlight&) = delete;

  void End() {
    if (m_loads) m_loads->m_paths.Remove(m_path);
    m_loads = nullptr;
  }

 private:
  Ref<LoadsInFlight> m_loads;
  std::string m_path;
};
