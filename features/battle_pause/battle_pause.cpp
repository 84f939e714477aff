// The pause of a battle, its settings, its panels and what a fallen hero is offered.
void InGame_battle_pause() {}
