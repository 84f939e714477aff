// Commands that go into the running battle as they are typed. The battle only warns that it doesn't know them:
// what changed it would have to be recorded, or the server's check would differ.
#include "client/battle/core/battle_core_sys.h"
#include "features/developers/gm_console/gm_console.h"
#include "game/gm/client_gm.h"
#include "game/player/current_player.h"
#include "ui/window/ui_sys.h"

namespace {
// One command of the battle: what it is called, how its text is built and whether the console goes
// away afterwards.
struct BattleCommand {
  // Both the name that is typed and the first word of the text that the battle gets.
  const char* Name;
  // Puts the player's role id between the name and the typed words.
  bool SendsRole = true;
  // Closes the console once the command was handed to the battle.
  bool ClosesConsole = false;
};
// The fields are filled by position, so a row that closes the console must spell out the role flag
// before it. Only the last row goes without the role id.
constexpr BattleCommand kBattleCommands[] = {{"jumpfight"},
                                             {"addBattleExp"},
                                             {"addAutoReliveCnt"},
                                             {"addheroAtk"},
                                             {"win"},
                                             {"nodeath"},
                                             {"DontPlaySkill"},
                                             {"DontAddExp"},
                                             {"AddMonsterHP"},
                                             {"addsp"},
                                             {"puthero"},
                                             {"jumpmonster"},
                                             {"debugskill"},
                                             {"debugbuff"},
                                             {"learnGPSkill"},
                                             {"useSkill"},
                                             {"randomSkill"},
                                             {"crtnewheroToGrid"},
                                             {"setstep"},
                                             {"setPlayerHp"},
                                             {"setNeedExpCfgRate"},
                                             {"setSkipPlayWinAnimtimer"},
                                             {"pauseMatch", true, true},
                                             {"createGridItem", true, true},
                                             {"addbd", true, true},
                                             {"rmvbd", true, true},
                                             {"addBattleGold", true, true},
                                             {"addBattleChip", true, true},
                                             {"addBagItem", true, true},
                                             {"setshield", true, true},
                                             {"unlockAllGrid", true, true},
                                             {"killSelf", true, true},
                                             {"addBattlePlant"},
                                             {"abp"},
                                             {"addmp"},
                                             {"okas"},
                                             {"jvw", false}};

// Builds one line of text and hands it to the battle that is shown. For role 42, "addsp 5" becomes
// "addsp 42 5", while "jvw 5" stays as it was typed.
void Run(const BattleCommand& command, const ClientGm::Words& words) {
  std::string text = command.Name;
  // Without a player a 0 is sent in the id's place, so the typed words keep their positions.
  if (command.SendsRole) text += " " + std::to_string(CurPlayer() ? CurPlayer()->roleid : 0);
  for (const std::string& word : words) text += " " + word;
  ShownBattle().SendBattleGm(text);
  // Comes after the command was sent, and whatever the battle made of it.
  if (command.ClosesConsole) UISys::Mgr().CloseWindow("GMPanel");
}
}  // namespace

// Registers every row of the table under its name, all with the same function behind them.
void AddBattleCommands() {
  ClientGm& gm = ClientGm::Instance();
  for (const BattleCommand& command : kBattleCommands) {
    // The reference is to a row of the constant table, not to something local, so it stays good
    // after this function has returned.
    auto run = [&command](const ClientGm::Words& words) { Run(command, words); };
    gm.RegGmCmd(command.Name, ClientGm::HandleGM::Fn(&gm, run));
  }
}
