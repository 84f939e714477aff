// A small garden, shown until the game's own windows are there.
#pragma once

void ShowTestScene();
void RegisterTestSceneWindows();
