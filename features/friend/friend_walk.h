#pragma once

class Walker;

// From the main screen: looks at a friend, gives and receives stamina, answers an application, finds a new friend.
bool WalkFriends(Walker& player);
