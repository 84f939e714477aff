#include <algorithm>

#include "config/rows/goods.h"
#include "features/farm/guard/guard_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/features.h"
#include "game/player/items/item_config_data.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/farm_state.h"
#include "ui/farm/farm_figure.h"
#include "ui/item/booty_helper.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/window/ui_sys.h"

using StealItem = Ptr<const ResDef::HomeStealItemConfig>;

static int32_t QualityOf(StealItem row) {
  const auto item = ItemConfigDataMgr::GetItemConfig(row->ItemID);
  return item ? item->Quality() : 0;
}

// --- a row

void HomeStealItemUIItem::InitItem(StealItem row) {
  constexpr int32_t kUsesLeft = 21210105, kUses = 21210106;
  m_row = row;
  m_until = 0;
  const int32_t owned = ActorHelper::GetItemCountByItemId(row->ItemID);
  const auto shown = BootyHelper::GetBaseShowData(row->ItemID, owned, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  m_item->InitItem(shown);
  m_item->SetNumStr(std::to_string(owned));
  m_textItemName->SetText(shown->ItemName);
  m_textDesc->SetText(shown->Des);
  const bool byUses = CountsByUses(*row);
  m_textTime->SetText(
      byUses ? G::R(kUses, row->ValidCnt)
             : TimeUtil::GetFormatTime(row->ValidTime, FormatTimeType::ChineseHourMinType, ":", true, true));

  const auto entry = HomeData().m_guardData.GetStealItemEntry(row->ItemID);
  const auto now = static_cast<uint32_t>(TimeUtil::GetServerSeconds());
  const bool isUsing = entry && (byUses ? entry->ItemEndCnt != 0 : entry->ItemEndTime > now);
  m_goUsing->SetActive(isUsing);
  m_btnGet->SetActive(!isUsing && owned < 1);
  m_btnUse->SetActive(!isUsing && owned > 0);
  m_sliderTime->SetActive(!byUses);
  m_textLeftTimes->SetActive(byUses);
  if (!isUsing) return;
  if (byUses) return m_textLeftTimes->SetText(G::R(kUsesLeft, entry->ItemEndCnt));
  m_until = entry->ItemEndTime;
  ShowTimeLeft();
}
void HomeStealItemUIItem::ShowTimeLeft() {
  const int32_t left = static_cast<int32_t>(m_until) - TimeUtil::GetServerSeconds();
  m_textValidTime->SetText(TimeUtil::GetFormatTime(left, FormatTimeType::HourMinSecType));
  m_sliderTime->SetValue(static_cast<float>(left) / static_cast<float>(m_row->ValidTime));
}
void HomeStealItemUIItem::OnUpdate() {
  if (m_until == 0) return;
  static_cast<int32_t>(m_until) > TimeUtil::GetServerSeconds() ? ShowTimeLeft() : InitItem(m_row);
}

// Following a way to the item closes the farm's windows.
void HomeStealItemUIItem::OnClickGetBtn() {
  Features().ShowItemSources(m_row->ItemID, ActorHelper::GetItemCountByItemId(m_row->ItemID),
                             Delegate<void()>::Fn(&UISys::Mgr(), [] { UISys::Mgr().CloseAllTopWindow(); }));
}
void HomeStealItemUIItem::OnClickUseBtn() { HomeNetMgr::Instance().HomeFarmStealItemUseReq(m_row->ItemID); }

// --- the window

void HomeStealUseItemUI::RegisterEvent() {
  AddUIEvent<&HomeStealUseItemUI::RefreshUI>(IHomeUI_Event::OnFarmStealItemUseDataChange);
  AddUIEvent<&HomeStealUseItemUI::RefreshUI>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void HomeStealUseItemUI::OnCreate() {
  m_list = CreateWidget<UILoopListViewWidget<HomeStealItemUIItem>>(m_scrollItems->GetNode());
  RefreshUI();
  const auto thief = CreateWidgetByResPath<UISpineWidget>(ThiefFigure(), m_tfRoleModel);
  if (thief) thief->SetSpineAnimation("idle", true);
}
void HomeStealUseItemUI::RefreshUI() {
  constexpr auto kForThieves = static_cast<uint8_t>(FarmBuffType::STEALL_ITEM_BUFF_TYPE_ATK);
  auto items = HomeTables().GetStealItemCfgByType(kForThieves);
  std::ranges::stable_sort(items, {}, &QualityOf);
  m_list->ShowAll(std::move(items), &HomeStealItemUIItem::InitItem);
}
