// For requests whose answer comes as a notice: the next request waits for that notice. As it may be lost, the
// waiting ends after the time that a reply may take.
//
//   if (m_draw.IsOpen()) return;
//   if (request.Send()) m_draw.Begin();     // End() in the handler of the notice
#pragma once

#include "core/time/game_time.h"
#include "game/net/game_client.h"

class OpenRequest {
 public:
  void Begin() { m_until = GameTime::unscaledTime + GameClient::Instance().MsgTimeout(); }
  void End() { m_until = 0; }
  bool IsOpen() const { return GameTime::unscaledTime < m_until; }

 private:
  double m_until = 0;
};
