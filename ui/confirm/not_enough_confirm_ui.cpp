#include "ui/confirm/not_enough_confirm_ui.h"

#include <utility>

#include "engine/ui/arrange.h"
#include "engine/ui/containers.h"
#include "game/text/text_config_mgr.h"
#include "ui/button/ui_button.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

void NotEnoughConfirmUI::OnCreate() {
  constexpr int32_t kOpenSound = 1000;
  UIButton::PlaySound(kOpenSound);
}

void NotEnoughConfirmUI::Init(Ref<NotEnoughConfirmParam> param) {
  m_param = std::move(param);
  m_textTitle->SetText(m_param->m_titleId != 0 ? G::R(m_param->m_titleId) : m_param->m_title);
  m_textContent->SetText(m_param->m_contenId != 0 ? G::R(m_param->m_contenId) : m_param->m_content);
  const bool hasSize = m_param->m_bgSize != Vec2();
  m_rectBg->Get<Column>()->Hug = !hasSize;
  if (hasSize) m_rectBg->GetRect()->SizeDelta = m_param->m_bgSize;
  bool hasPrice = m_param->BtnText.empty();
  m_imgCost->SetActive(hasPrice);
  m_textCost->SetActive(hasPrice);
  m_textConfirm->SetActive(!hasPrice);
  UISys::Mgr().SetPaid(m_btnComfirm->GetNode(), hasPrice);  // it may have come under his finger
  m_textCost->SetText(hasPrice ? Format("x{0}", m_param->m_cost) : "");
  m_textConfirm->SetText(m_param->BtnText);
  if (hasPrice) UISpriteHelper::SetSprite(m_imgCost, UICommonCfg::GetCurrencyIconName(m_param->m_currencyType));
  m_param->CreateExtraAction(this, m_tfExtra);
  PlaceNow(*m_go);
}

// Who hasn't confirmed has cancelled, also when all windows close because a battle begins.
void NotEnoughConfirmUI::OnDestroy() {
  if (Ref<NotEnoughConfirmParam> shown = std::exchange(m_param, nullptr)) shown->m_cancelCallback();
}

void NotEnoughConfirmUI::OnClickComfirmBtn() {
  Ref<NotEnoughConfirmParam> shown = m_param;
  if (!shown) return Close();
  if (shown->CloseWhenClickConfirm) {
    m_param = nullptr;
    Close();
  }
  shown->m_confirmCallback();
}
