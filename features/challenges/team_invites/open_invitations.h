// For walks: taps the button at the edge of the screen until the list of invitations is there.
#pragma once

#include "client/walk/walker.h"
#include "features/challenges/team_invites/invites.h"
#include "ui/window/ui_sys.h"

inline bool OpenInvitations(Walker& player) {
  const auto isListed = [] {
    const auto window = UISys::Mgr().GetWindow<MainInviteTipUI>();
    return window && window->IsListShown();
  };
  return player.Until(
      [&] { return isListed() || (player.Tap("MainInviteTipUI/Edge/m_btnInviteTips") && isListed()); });
}
