// A small moving picture, shown until the game's own windows are there.
#pragma once

void ShowTestScene();
