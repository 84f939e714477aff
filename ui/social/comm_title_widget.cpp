#include "ui/social/comm_title_widget.h"

#include "config/rows/reward.h"
#include "config/rows/title.h"
#include "game/player/actor_helper.h"
#include "game/tables/head_config_mgr.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/style/house.h"

void CommTitleWidget::Init(uint32_t titleID, bool isShowDiKuang, bool bindClickEvent) {
  Init(HeadTables().GetTitleFrameCfg(titleID), isShowDiKuang, bindClickEvent);
}
void CommTitleWidget::InitByActiveId(int32_t activeID, bool isShowDiKuang, bool bindClickEvent) {
  Init(HeadTables().GetTitleConfigByActiveId(activeID), isShowDiKuang, bindClickEvent);
}

void CommTitleWidget::Init(Ptr<const ResDef::TitleConfig> titleCfg, bool isShowDiKuang, bool bindClickEvent) {
  m_titleCfg = titleCfg;
  Show(titleCfg != nullptr);
  if (!titleCfg) return;
  if (bindClickEvent) BindClickEvent<&CommTitleWidget::OnClickItem>(this);
  SetImageDiActive(isShowDiKuang);
  RefreshUI();
}

void CommTitleWidget::RefreshUI() {
  m_textChengHao->SetText(m_titleCfg->TitleName);
  UISpriteHelper::SetSprite(m_imgIcon, m_titleCfg->TitleIcon);
  VqUIUitl::SetGradientColor(m_textChengHao->GetNode(), ReadColor(m_titleCfg->ColorTop),
                             ReadColor(m_titleCfg->ColorBottom));
  ShowEffect(m_uiEffectGo, m_tfEffNode, m_titleCfg->EffectPath, m_titleCfg->EffectOrder);
  ShowEffect(m_uiEffectGo2, m_tfEffNode2, m_titleCfg->EffectPath2, m_titleCfg->EffectOrder2);
}

void CommTitleWidget::ShowEffect(Handle<UIEffectGo>& effect, Handle<Node> node, const std::string& path,
                                 int32_t order) {
  DestroyUIEffect(effect);
  effect = nullptr;
  if (path.empty()) return;
  node->GetOrAdd<UIEffectSortingLayer>().m_sortOrder = order;
  effect = CreateUIEffect(path, node);
}

// The marks on the title keep their size, so that they stay readable on small titles.
void CommTitleWidget::SetScale(float scale) {
  m_go->Scale = {scale, scale, scale};
  float marks = 2 - scale;
  for (Node* mark : {m_tfRedPoint.Get(), m_goUsing.Get()}) mark->Scale = {marks, marks, marks};
}

void CommTitleWidget::OnClickItem(Handle<CommTitleWidget>) {
  auto item = static_cast<uint32_t>(m_titleCfg->ActiveParam[0]);
  if (item == 0) return;
  BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(item, ActorHelper::GetItemCountByItemId(item),
                                                            BootyItemType::BOOTY_ITEM_TYPE_GOODS));
}
