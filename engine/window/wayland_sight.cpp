/*
 * Asks the compositor for a frame callback, and takes a long silence as a sign that the window is
 * hidden. AwaitCall sends the question and notes the time, OnCall takes the answer, and IsSeen
 * judges by the age of an open question.
 */
#include "engine/window/wayland_sight.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_syswm.h>
#ifdef SDL_VIDEO_DRIVER_WAYLAND
#include <wayland-client.h>

WaylandSight::WaylandSight(SDL_Window* window) {
  SDL_SysWMinfo info;
  SDL_VERSION(&info.version);
  if (SDL_GetWindowWMInfo(window, &info) && info.subsystem == SDL_SYSWM_WAYLAND) m_surface = info.info.wl.surface;
}

WaylandSight::~WaylandSight() {
  // An open callback still points to this object.
  if (m_call) wl_callback_destroy(m_call);
}

bool WaylandSight::IsSeen() const {
  constexpr uint64_t kPatience = 1000;  // in milliseconds; after that without a call nobody sees the window
  return !m_call || SDL_GetTicks64() - m_since < kPatience;
}

void WaylandSight::AwaitCall() {
  static constexpr wl_callback_listener kListener{&WaylandSight::OnCall};
  // While a question is open its time must stay, or m_since would never grow old.
  if (!m_surface || m_call) return;
  m_call = wl_surface_frame(m_surface);
  wl_callback_add_listener(m_call, &kListener, this);
  m_since = SDL_GetTicks64();
}

void WaylandSight::OnCall(void* sight, wl_callback* call, uint32_t) {
  // A frame callback fires once. Without the null below, the destructor would destroy it again.
  wl_callback_destroy(call);
  static_cast<WaylandSight*>(sight)->m_call = nullptr;
}
#else
WaylandSight::WaylandSight(SDL_Window*) {}
WaylandSight::~WaylandSight() = default;
bool WaylandSight::IsSeen() const { return true; }
void WaylandSight::AwaitCall() {}
#endif
