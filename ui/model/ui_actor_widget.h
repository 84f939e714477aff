// The figure of a player or a monster in a window. It shows the picture of its model.
#pragma once

#include "config/rows/model.h"
#include "ui/model/model_ui.h"
#include "ui/window/ui_window_widget.h"

struct UIActorWidget : Bound<UIActorWidget, UIActorWidgetView, UIWindowWidget> {
  using RoleBodyType = ResDef::RoleBodyType;

  void UpdateModel(uint32_t mainModelID);  // 0: none
  // In these clothes; without a model for them as every woman or man looks.
  void UpdatePlayerModel(RoleBodyType bodyType, uint32_t clothID);
  void UpdateMainPlayerModel();  // nothing without a login
  void SetActive(bool active) { FindChild("UIModelRoot")->SetActive(active); }
  void SetModelCreateCallBack(Delegate<void()> callback) { m_modelCreateCallBack = std::move(callback); }
  bool PlayAnimation(std::string_view name, bool loop);

 private:
  Delegate<void()> m_modelCreateCallBack;
};
