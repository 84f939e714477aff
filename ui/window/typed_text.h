#pragma once

class Input;

// Some apps that the game runs in check what players write: the text becomes what the app answers.
void LetHostCheck(Input& input);
