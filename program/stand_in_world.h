// The game server and the web services of this machine, for playing without a network: the setting stand_in names
// the file with the answers of the web services. Nothing else of the game knows of it.
#pragma once

#include <string>

#include "tools/stand_in_server/game_server.h"

class ScriptedWeb;

class StandInWorld {
 public:
  explicit StandInWorld(std::string webAnswers);
  ~StandInWorld();

  stand_in::GameServer& Server() { return m_server; }
  // Whoever logs in from now on has this account. Answers it.
  std::string LetIn(std::string account);
  // For so many seconds the server hears nobody, and answers later.
  void Rest(float seconds);

 private:
  void SetWebAnswers(const std::string& answers);  // {port} becomes that of the game server
  void Serve();
  std::string m_answers;
  stand_in::GameServer m_server;
  double m_restsUntil = 0;
};
