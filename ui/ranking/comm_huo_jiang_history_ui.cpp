#include "ui/ranking/comm_huo_jiang_history_ui.h"

#include "base/number.h"
#include "base/text.h"
#include "config/rows/activity.h"
#include "config/rows/reward.h"
#include "game/data/common_net_mgr.h"
#include "game/player/features.h"
#include "game/player/items/item_config_data.h"
#include "game/text/text_config_mgr.h"
#include "proto/chat.h"
#include "proto/item.h"
#include "proto/role_data.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"

using enum ResDef::ActivityType;

void CommHuoJiangHistoryItem::BindMemberProperty() {
  for (Handle<Text> text : {m_textName, m_textValue}) UICommonCfg::SetAreaTypeFit(text, true, true);
}

void CommHuoJiangHistoryItem::Init(const std::string& roleName, const BootyBaseShowData& prize) {
  m_textName->SetText(G::R(21001064, roleName));
  auto item = ItemConfigDataMgr::GetItemConfig(static_cast<uint32_t>(prize.ItemId));
  bool isEquip = item && item->ItemType == net::ItemType::ITEM_EQUIP;
  m_textValue->SetText((isEquip ? UICommonCfg::GetQualityName(prize.Quality) : "") + prize.ItemName);
  UICommonCfg::SetTextQualityColor(m_textValue, prize.Quality, true);
}

void CommHuoJiangHistoryUI::BindMemberProperty() {
  m_loopListViewWidget =
      CreateWidget<UILoopListViewWidget<CommHuoJiangHistoryItem>>(Handle<Node>(m_scrollChance->GetNode()));
  m_loopListViewWidget->LoopRectView->InitListView(
      0, LoopListView::Supplier::Of<&CommHuoJiangHistoryUI::OnGetItemByIndex>(this));
}

void CommHuoJiangHistoryUI::OnCreate() { m_textTitle->SetText(G::R(21002008)); }

void CommHuoJiangHistoryUI::Init(ResDef::ActivityType activityType) {
  m_datas.clear();
  if (!ReadRecords(activityType) && !ReadMessages(activityType)) return;
  m_loopListViewWidget->LoopRectView->SetListItemCount(static_cast<int32_t>(m_datas.size()));
}

// Some activities keep records; those of the peak name the order of the prize, not the prize.
bool CommHuoJiangHistoryUI::ReadRecords(ResDef::ActivityType activityType) {
  bool isPeak = activityType == ACTIVITY_TYPE_PEAK_ACT;
  if (!isPeak && activityType != ACTIVITY_TYPE_EAST_HAN_TREASURY) return false;
  auto records = CommonDataMgr::Instance().GetCommBootyNotifyListByActivityType(ToInt(activityType));
  if (!records) return false;
  for (const Ref<net::CSCommBootyNotifyMgrRecordEntry>& record : *records) {
    int32_t id = record->AwardItem->AwardItemID;
    Add(record->RoleName, isPeak ? Features().PeakPrizeItem(id) : static_cast<uint32_t>(id));
  }
  return true;
}

// Others keep messages, in which the name and the prize are the first two words.
bool CommHuoJiangHistoryUI::ReadMessages(ResDef::ActivityType activityType) {
  constexpr int32_t kFewest = 3;
  constexpr ResDef::ActivityType kKept[] = {ACTIVITY_TYPE_WISHING_WELL_LIMIT_TIME, ACTIVITY_TYPE_XIANJUN_ACT,
                                            ACTIVITY_TYPE_FEST_TURNTABLE, ACTIVITY_TYPE_INDEPENDENT_TURNTABLE};
  if (std::find(std::begin(kKept), std::end(kKept), activityType) == std::end(kKept)) return false;
  auto messages = CommonDataMgr::Instance().GetNewCommBootyNotifyListByActivityType(ToInt(activityType));
  if (!messages) return false;
  for (const Ref<net::CSSvrAwardHistoryEntry>& message : *messages) {
    uint32_t id = 0;
    if (message->FormatMsg->ParamCnt < kFewest || !ParseNumber(message->FormatMsg->Params[1], id)) continue;
    Add(message->FormatMsg->Params[0], id);
  }
  return true;
}

void CommHuoJiangHistoryUI::Add(const std::string& roleName, uint32_t itemId) {
  if (itemId == 0) return;
  m_datas.push_back({roleName, BootyHelper::GetBaseShowData(itemId, 1, BootyItemType::BOOTY_ITEM_TYPE_GOODS)});
}

LoopListItem* CommHuoJiangHistoryUI::OnGetItemByIndex(LoopListView&, int32_t index) {
  if (index < 0 || index >= static_cast<int32_t>(m_datas.size())) return nullptr;
  Handle<CommHuoJiangHistoryItem> row = m_loopListViewWidget->CreateItem(Handle<Node>(m_itemRoot));
  row->Init(m_datas[index].RoleName, *m_datas[index].Prize);
  return row->LoopItem.Get();
}
