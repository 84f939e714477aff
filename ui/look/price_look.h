// How the price on a button looks: red with a white outline when the player can't pay it, which can be read on
// buttons of all colours.
#pragma once

class Text;

void ShowPayable(Text& price, bool isPayable);
