// FriendUI has a page for friends, applications, new friends and the black list; FriendTiLiPage and FriendDeleteUI
// open from the first one.
#pragma once

#include "game/friends/contacts_data.h"
#include "ui/window/ui_sys.h"

class FriendUIController : public IUiController {
 public:
  void RegUIMessage() override;
  void ShowFriendUI(FriendUITabType);  // always opens on the page of friends
};

void InGame_friends();
