// Tells for which age the game is suitable.
#pragma once

#include "client/login/login_ui.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/ui_window.h"

struct AgeTipsUI : Bound<AgeTipsUI, AgeTipsUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override { m_textContent->SetText(G::R(20020069)); }
};
