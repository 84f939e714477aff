// Opens for ICommUI.ShowGameWorldTip, shows one message after another and closes itself.
#pragma once

void InGame_announcement();
