#pragma once

class Walker;

// From the main screen: a mail is read and its reward taken, though the connection breaks; then all others.
bool WalkMail(Walker& player);
