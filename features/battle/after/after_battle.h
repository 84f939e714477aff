// What a battle has brought, shown on the main screen one after another (client/unlock): the new level, the skills
// of the new chapter, the plant that the player keeps.
#pragma once

void RegisterLevelUp();
void RegisterChapterSkills();
void RegisterKeptPlant();
void RegisterScenario();

void InGame_after_battle();
