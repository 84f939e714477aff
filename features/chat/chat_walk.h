#pragma once

class Walker;

// From the main screen: the player speaks, with an emoji.
bool WalkChat(Walker& player);
