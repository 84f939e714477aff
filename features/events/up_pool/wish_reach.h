// The window of what can be reached with wishes: tasks, and a present. The button on the main screen opens it.
#pragma once

void AddWishReach();
