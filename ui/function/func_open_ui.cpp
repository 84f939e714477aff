#include "ui/function/func_open_ui.h"

#include "engine/motion/tween.h"
#include "game/event/IFuncOpenUI.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/text/param_config_mgr.h"
#include "ui/button/ui_button.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/window_classes.h"

void FuncOpenUI::OnCreate() {
  CreateUIEffect(160, m_tfEffUnLock);
  CreateUIEffect(162, m_tfTopEffectLayer);
  CreateUIEffect(161, m_tfBottomEffectLayer);
}

void FuncOpenUI::InitUI(ResDef::FuncType type) {
  constexpr int32_t kSound = 244;
  UIButton::PlaySound(kSound);
  m_cfgCache = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(type));
  if (!m_cfgCache) return Close();
  UISpriteHelper::SetSprite(m_imgIcon, m_cfgCache->FuncOpenIcon);
  m_textName->SetText(m_cfgCache->FuncNameID);
  EndTimer(m_onceGameTimer);
  m_onceGameTimer = AfterReal<&FuncOpenUI::BeginFly>(
      "FuncOpenUIOnce", ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::FuncOpenTipsTime));
}

void FuncOpenUI::BeginFly() {
  constexpr float kFlight = 0.01f;  // it is there at once
  const Vec3 kSmall{0.3f, 0.3f, 0.3f};
  if (m_flying || !m_cfgCache) return;
  EndTimer(m_onceGameTimer);
  Handle<Node> target = FuncOpenMgr::Instance().GetTransform(m_cfgCache->ParentFuncID);
  if (!target) return Close();
  m_flying = true;
  Node* icon = m_goItem->Clone(m_go.Get());
  icon->SetWorldPosition(m_goItem->WorldPosition());
  m_btnBkg->SetActive(false);
  Tween::Scale(icon, kSmall, kFlight).Unscaled().Start();
  Tween::Move(icon, target->WorldPosition(), kFlight)
      .Unscaled()
      .Done(Delegate<void()>::Of<&FuncOpenUI::Close>(this))
      .Start();
}

void FuncOpenUI::OnDestroy() { GameEvent::Get<IFuncOpenUI>().OnFuncOpenUIClose(); }

void FuncOpenUIController::RegUIMessage() {
  GameEvent::AddListener<&FuncOpenUIController::ShowFuncOpenUI>(IFuncOpenUI_Event::ShowFuncOpenUI, this);
}

void FuncOpenUIController::ShowFuncOpenUI(ResDef::FuncType type) {
  UISys::Mgr().ShowWindowAsync<FuncOpenUI>([&](Handle<FuncOpenUI> window) { window->InitUI(type); });
}

void InGame_function() {
  RegisterWindows<FuncOpenUI>();
  AddController<FuncOpenUIController>();
}
