// The figure of a player or a monster in a window, with what it holds. It shows the pictures of its models.
#pragma once

#include "config/rows/model.h"
#include "ui/model/model_ui.h"
#include "ui/window/ui_window_widget.h"

struct OtherPlayerData;

// How the pictures of a figure are drawn.
enum class SpriteShaderType : int32_t;

struct UIActorWidget : Bound<UIActorWidget, UIActorWidgetView, UIWindowWidget> {
  using RoleBodyType = ResDef::RoleBodyType;

  void UpdateModel(uint32_t mainModelID, uint32_t weaponID = 0);  // 0: none
  // In these clothes and with that gun; without a model for them as every woman or man looks.
  void UpdatePlayerModel(RoleBodyType bodyType, uint32_t clothID, uint32_t weaponID = 0);
  void UpdatePlayerModel(const Ref<OtherPlayerData>& playerData);
  // The player himself: what is 0 is what he wears. Nothing without a login.
  void UpdateCurPlayerModel(uint32_t clothFashionID, uint32_t weaponID);
  void UpdateMainPlayerModel() { UpdateCurPlayerModel(0, 0); }
  // The gun alone, if there is one for that body.
  void UpdateWeaponModel(RoleBodyType bodyType, uint32_t weaponID);

  void SetActive(bool active) { FindChild("UIModelRoot")->SetActive(active); }
  void SetSortingOrder(int32_t order);  // above the window's
  void SetModelCreateCallBack(Delegate<void()> callback) { m_modelCreateCallBack = std::move(callback); }
  bool PlayAnimation(std::string_view name, bool loop);

  // --- Neutral until figures have effects, pages and materials of their own

  void SetActorEffMask(int32_t /*mask*/) {}    // which of its effects are seen
  void SetShowPage(int32_t /*page*/) {}        // the window in which it stands: effects may differ
  void SetDummyEffectActive(bool /*isOn*/) {}  // those at its hands and feet
  void ChangeShader(int32_t /*modelType*/, SpriteShaderType /*type*/) {}

 private:
  Delegate<void()> m_modelCreateCallBack;
};
