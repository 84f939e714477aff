#include <chrono>
#include <cstdio>
#include <optional>
#include <random>
#include <thread>

#include "base/console.h"
#include "base/file.h"
#include "base/format.h"
#include "base/text.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/game_server.h"
#include "tools/stand_in_server/odds.h"
#include "tools/stand_in_server/web_server.h"

// stand_in_server PORT PACKET_KEY [WEB_PORT ANSWERS.txt]: serves this machine until it is ended. In the answers
// {port} becomes the game server's port.
int main(int count, char** arguments) {
  try {
    int32_t port = 0;
    int32_t webPort = 0;
    bool wantsWeb = count == 5;
    bool good = (count == 3 || wantsWeb) && ParseNumber(arguments[1], port) &&
                (!wantsWeb || ParseNumber(arguments[3], webPort));
    if (!good) {
      std::puts("stand_in_server PORT PACKET_KEY [WEB_PORT ANSWERS.txt]");
      return 1;
    }
    stand_in::Luck().seed(std::random_device()());
    stand_in::GameServer game(
        {.Port = port, .PacketKey = arguments[2], .BattleVersion = stand_in::kBattleVersion});
    std::optional<stand_in::WebServer> web;
    if (wantsWeb)
      web.emplace(Replace(OpenedFile(arguments[4]).ReadAll(), "{port}", NumberText(game.Port())), webPort);
    std::printf("game on port %d, web on port %d\n", game.Port(), web ? web->Port() : 0);
    std::fflush(stdout);
    for (;;) {
      game.Update();
      if (web) web->Update();
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
  } catch (const std::exception& error) {
    console::WriteException("stand-in server", error);
    return 1;
  }
}
