// Players who change after and within battles, while the server is slow, silent or has forgotten them.
#pragma once

#include <cstdint>

class StandInWorld;

// Plays `sessions` random sessions, each with new players who follow each other. In the end each of them has to
// get home, and into a battle. False when one doesn't; when the server ends a line because of what it is asked
// for; or at an exception. The same seed brings the same sessions. Begins and ends at the login.
bool ChangeAccounts(StandInWorld& world, int32_t seed, int32_t sessions);
