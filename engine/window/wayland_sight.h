// Wayland tells no program that its window is minimised. It only asks for no more pictures.
#pragma once

#include <cstdint>

struct SDL_Window;
struct wl_callback;
struct wl_surface;

class WaylandSight {
 public:
  // On other systems it knows nothing.
  explicit WaylandSight(SDL_Window* window);
  ~WaylandSight();
  WaylandSight(const WaylandSight&) = delete;
  WaylandSight& operator=(const WaylandSight&) = delete;

  bool Knows() const { return m_surface; }
  // Once the events since then were read.
  bool IsSeen() const;
  // Before each picture.
  void AwaitCall();

 private:
  static void OnCall(void* sight, wl_callback* call, uint32_t time);

  wl_surface* m_surface = nullptr;
  wl_callback* m_call = nullptr;  // that hasn't come
  uint64_t m_since = 0;
};
