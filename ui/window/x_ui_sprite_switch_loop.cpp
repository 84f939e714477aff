/*
 * Activates one child per update, chosen by elapsed time while on.
 */
#include "ui/window/x_ui_sprite_switch_loop.h"

#include "core/time/game_time.h"

void XUISpriteSwitchLoop::OnUpdate() {
  const std::vector<Node*>& pictures = m_go->Children();
  if (pictures.empty()) return;
  size_t shown = state ? static_cast<size_t>(m_playedFor / m_switchTime) % pictures.size() : pictures.size() - 1;
  // Advanced after the pick and zeroed while off, so each run starts at child 0.
  m_playedFor = state ? m_playedFor + GameTime::deltaTime : 0;
  for (size_t i = 0; i < pictures.size(); ++i) pictures[i]->SetActive(i == shown);
}
