#include "ui/item_source/get_item_tips_ui.h"

#include "config/rows/divine_beast.h"
#include "config/rows/goods.h"
#include "config/rows/reward.h"
#include "core/log/vq_logger.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/player/features.h"
#include "game/player/items/item_config_data.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/item.h"
#include "ui/item/booty_helper.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

void GetitemTipsItem::InitItem(uint32_t wayId, Delegate<void()> closecallback) {
  constexpr uint8_t kHidden = 0;
  constexpr uint8_t kOnlyTold = 2;
  auto way = wayId != 0 ? ItemConfigMgr::Instance().GetGetGoodsWayConfig(wayId) : nullptr;
  Show(way && way->EventType != kHidden);
  if (!way) return;
  m_taskJump = wayId;
  m_closecallback = std::move(closecallback);
  m_textDesc->SetText(way->WayName);
  m_btnGo->SetActive(way->EventType != kOnlyTold);
}

// Nothing of this row is there any more once the windows are closed.
void GetitemTipsItem::OnClickGoBtn() {
  uint32_t way = m_taskJump;
  m_closecallback();
  UISys::Mgr().CloseAllTopWindow();
  UISys::Mgr().CloseWindow<GetItemTipsUI>();
  UIJumpMgr::Instance().JumpUI(way);
  GameEvent::Get<ICommUI>().CloseGetItemTipsUI();
}

void GetItemTipsUI::BindMemberProperty() { m_rewarditem = CreateWidgetByType<RewardItem>(m_tfRewardNode); }

void GetItemTipsUI::ShowHead(const std::string& name, int32_t count, const std::string& description) {
  m_textItemName->SetText(name);
  m_textItemHasNum->SetText(G::R(20010192, count));
  m_textItemDesc->SetText(description);
}

template <class Ways>
void GetItemTipsUI::ShowWays(const Ways& ways, const Delegate<void()>& closecallback) {
  AdjustIconNum(m_getitemTipsItems, static_cast<int32_t>(std::size(ways)), m_tfContent, m_itemTips);
  for (size_t i = 0; i < std::size(ways); ++i) {
    m_getitemTipsItems[i]->InitItem(static_cast<uint32_t>(std::max<int64_t>(ways[i], 0)), closecallback);
  }
}

void GetItemTipsUI::Initdata(uint32_t itemId, int32_t count, Delegate<void()> closecallback) {
  if (Features().QuickBuyItem(itemId, closecallback)) return Close();
  Ptr<const ItemConfigData> item = ItemConfigDataMgr::GetItemConfig(itemId);
  if (!item) return VqLogger::Error("get  ItemConfig failed, ItemID: {0}", itemId);
  ShowHead(item->ItemName(), count, item->Desc());
  bool isRune = item->ItemType == net::ItemType::ITEM_FU_WEN;
  bool isEquip = item->ItemType == net::ItemType::ITEM_EQUIP;
  using enum BootyItemType;
  BootyItemType type = isRune ? BOOTY_ITEM_TYPE_FU_WEN : isEquip ? BOOTY_ITEM_TYPE_EQUIP : BOOTY_ITEM_TYPE_GOODS;
  m_rewarditem->InitItem(BootyHelper::GetBaseShowData(itemId, count, type), !isRune, false, true, !isRune);
  if (isRune) {
    m_rewarditem->SetIntParamForCmpt(IconSys::IconType::FuWenIcon, 0, 0);
    m_rewarditem->RefreshComponent();
  }
  ShowWays(item->GetWayList(), closecallback);
}

void GetItemTipsUI::InitShengWuData(uint32_t shengWuId, int32_t count, Delegate<void()> closecallback) {
  auto beast = ShengWuConfigMgr::Instance().GetBaseConfig(shengWuId);
  if (!beast) return VqLogger::Error("get  shengWuData failed, shengWuDataID: {0}", shengWuId);
  ShowHead(beast->ItemName, count, beast->TextDesc);
  m_rewarditem->InitItem(
      BootyHelper::GetShengWuBaseShowData(shengWuId, count, BootyItemType::BOOTY_ITEM_TYPE_SHENGWU), false);
  ShowWays(std::span<const int32_t>(beast->GetWay), closecallback);
}

void InGame_item_source() {
  RegisterWindows<GetItemTipsUI>();
  Features().ShowItemSources = [](uint32_t itemId, int32_t count, const Delegate<void()>& onClose) {
    UISys::Mgr().ShowWindowAsync<GetItemTipsUI>(
        [&](Handle<GetItemTipsUI> window) { window->Initdata(itemId, count, onClose); });
  };
  Features().ShowShengWuSources = [](uint32_t shengWuId, int32_t chips, const Delegate<void()>& onClose) {
    UISys::Mgr().ShowWindowAsync<GetItemTipsUI>(
        [&](Handle<GetItemTipsUI> window) { window->InitShengWuData(shengWuId, chips, onClose); });
  };
}
