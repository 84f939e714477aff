/*
 * Registers the window classes of both bosses and of the preview.
 */
#include "features/challenges/bosses/boss_windows.h"
#include "ui/window/window_classes.h"

void InGame_bosses() { RegisterWindows<WorldBossUI, CrossWorldBossUI, PreviewBossUI>(); }
