// FriendUI has a page for friends, applications, new friends and the black list; FriendTiLiPage and FriendDeleteUI
// open from the first one.
#pragma once

#include "ui/window/ui_sys.h"

enum class FriendUITabType : int32_t { Friend, Apply, Add, Black };

class FriendUIController : public IUiController {
 public:
  void RegUIMessage() override;
  void ShowFriendUI(FriendUITabType);  // always begins with the friends
};

void InGame_friend();
