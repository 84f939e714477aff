#include "ui/item/item_tips_ui.h"

#include "game/text/text_config_mgr.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/window_classes.h"

void ItemTipsUI::ShowItem(const ItemTipAsk& ask) {
  if (!m_iconItem) m_iconItem = CreateWidgetByType<RewardItem>(m_tfItemNode);
  m_iconItem->InitItem(ask.Info, false);
  m_textName->SetText(ask.Info->ItemName);
  m_textDesc->SetText(ask.Info->Des);
  m_textQuaDesc->SetText(UICommonCfg::GetQualityName(ask.Info->Quality));
  m_rectBg->GetRect()->Anchored.y = static_cast<float>(ask.YOffset);
}

void InGame_item() { RegisterWindows<ItemTipsUI>(); }
