// Numbers for developers in the window of a battle. Whoever changes it raises OnChangeShowDebugInfoShow.
#pragma once

inline bool IsShowDebugInfo = false;
