// A game server and web services on this machine, for playing without a network. The setting stand_in names the
// file with the answers of the web services. The game itself doesn't notice.
#pragma once

#include <string>

#include "tools/stand_in_server/game_server.h"

class ScriptedWeb;

class StandInWorld {
 public:
  explicit StandInWorld(std::string webAnswers);
  ~StandInWorld();

  stand_in::GameServer& Server() { return m_server; }
  // From now on all logins get this account, which is also the result.
  std::string LetIn(std::string account);
  // For so many seconds the server reads nothing; after that it answers all that has come.
  void Rest(float seconds);

 private:
  void SetWebAnswers(const std::string& answers);  // {port} in the text stands for the port of the game server
  void Serve();
  std::string m_answers;
  stand_in::GameServer m_server;
  double m_restsUntil = 0;
};
