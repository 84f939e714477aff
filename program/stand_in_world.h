// A game server and web services on this machine, for playing without a network. The setting stand_in names the
// file with the answers of the web services. The game itself doesn't notice.
// Its clock follows the frames, however fast they are, so count-downs end for walks, too.
#pragma once

#include <string>

#include "tools/stand_in_server/game_server.h"

class StandInWorld {
 public:
  // {port} in the answers stands for the port of the game server.
  explicit StandInWorld(const std::string& webAnswers);
  ~StandInWorld();

  stand_in::GameServer& Server() { return m_server; }
  // For so many seconds the server reads nothing; after that it answers all that has come.
  void Rest(float seconds);
  // Lets this time pass for the game, in longer frames than those of players: for waits in which little happens.
  static void PassTime(float seconds);

 private:
  void Serve();
  stand_in::GameServer m_server;
  double m_restsUntil = 0, m_lastFrame = 0;
};
