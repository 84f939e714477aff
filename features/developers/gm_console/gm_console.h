// The console of developers, and the commands that it runs in the client.
#pragma once

void AddClientCommands();
void AddBattleCommands();
void AddItemPickers();  // windows that give the player any item
