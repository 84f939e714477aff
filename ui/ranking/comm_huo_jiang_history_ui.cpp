#include "ui/ranking/comm_huo_jiang_history_ui.h"

#include "game/event/ICommUI.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/ui_common_cfg.h"

void CommHuoJiangHistoryItem::BindMemberProperty() {
  for (Handle<Text> text : {m_textName, m_textValue}) UICommonCfg::SetAreaTypeFit(text, true, true);
}

void CommHuoJiangHistoryItem::Init(const Winner& winner) {
  m_textName->SetText(G::R(21001064, winner.RoleName));
  m_textValue->SetText(winner.PrizeName());
  UICommonCfg::SetTextQualityColor(m_textValue, winner.Prize->Quality, true);
}

void CommHuoJiangHistoryUI::BindMemberProperty() {
  m_loopListViewWidget =
      CreateWidget<UILoopListViewWidget<CommHuoJiangHistoryItem>>(Handle<Node>(m_scrollChance->GetNode()));
  m_loopListViewWidget->LoopRectView->InitListView(
      0, LoopListView::Supplier::Of<&CommHuoJiangHistoryUI::OnGetItemByIndex>(this));
}

void CommHuoJiangHistoryUI::RegisterEvent() {
  AddUIEvent<&CommHuoJiangHistoryUI::OnWinners>(ICommUI_Event::UpdateCommBootyNotifyMgr);
  AddUIEvent<&CommHuoJiangHistoryUI::OnWinners>(ICommUI_Event::UpdateNewCommBootyNotifyMgr);
}

void CommHuoJiangHistoryUI::OnCreate() { m_textTitle->SetText(G::R(21002008)); }

void CommHuoJiangHistoryUI::Init(ResDef::ActivityType activityType) {
  m_activityType = activityType;
  m_datas = WinnersOf(activityType);
  m_goEmpty->SetActive(m_datas.empty());
  m_loopListViewWidget->LoopRectView->SetListItemCount(m_datas.Count());
}

// Only the first winner comes into an open list: nothing moves while the player reads.
void CommHuoJiangHistoryUI::OnWinners() {
  if (m_datas.empty()) Init(m_activityType);
}

LoopListItem* CommHuoJiangHistoryUI::OnGetItemByIndex(LoopListView&, int32_t index) {
  if (index < 0 || index >= m_datas.Count()) return nullptr;
  Handle<CommHuoJiangHistoryItem> row = m_loopListViewWidget->CreateItem(Handle<Node>(m_itemRoot));
  row->Init(m_datas[index]);
  return row->LoopItem.Get();
}
