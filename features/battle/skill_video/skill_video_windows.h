// Windows that tell and show what skills do: FashionSkillDetailUI, which every skill icon opens, and
// SkillVideoPlayUI, which plays a short video of a battle. Both are opened by name.
#pragma once

void RegisterSkillDetail();

void InGame_skill_video();
