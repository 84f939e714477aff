// The way into the hall: what is open there, what waits, and the button of the main screen.
#pragma once

#include <cstdint>

constexpr int32_t kLikes = 30;  // the activity in which players like the plants of the limited box

enum class DrawCardUIPageType : int32_t { None, NatureCall, PlantBox, UpBox };

bool HasLimitedBox();  // a box of some days, in which two plants come more often
bool IsBoxRed();
bool IsLimitedBoxRed();

void AddSummonButton();
