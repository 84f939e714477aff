// Whether a Wayland window is seen. Wayland doesn't tell that it is minimised: it only asks for no more pictures.
#pragma once

#include <cstdint>

struct SDL_Window;
struct wl_callback;
struct wl_surface;

class WaylandSight {
 public:
  // On other window systems the window always counts as seen.
  explicit WaylandSight(SDL_Window* window);
  ~WaylandSight();
  WaylandSight(const WaylandSight&) = delete;
  WaylandSight& operator=(const WaylandSight&) = delete;

  bool Knows() const { return m_surface; }
  // False when the system hasn't asked for a picture for a second. Read the window's events first.
  bool IsSeen() const;
  // Call it before each picture.
  void AwaitCall();

 private:
  static void OnCall(void* sight, wl_callback* call, uint32_t time);

  wl_surface* m_surface = nullptr;
  wl_callback* m_call = nullptr;  // the question for the next picture, while it has no answer
  uint64_t m_since = 0;
};
