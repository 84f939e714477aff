// The layout texts of all rooms and the components that they may name.
#pragma once

void OpenGameLayouts();
