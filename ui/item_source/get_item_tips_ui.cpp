#include "ui/item_source/get_item_tips_ui.h"

#include "config/rows/divine_beast.h"
#include "config/rows/reward.h"
#include "core/log/vq_logger.h"
#include "game/player/features.h"
#include "game/player/items/item_config_data.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/item.h"
#include "ui/item/booty_helper.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

void GetItemTipsUI::BindMemberProperty() {
  m_rewarditem = CreateWidgetByType<RewardItem>(m_tfRewardNode);
  m_ways = CreateWidget<ItemWays>(m_itemWays);
}

void GetItemTipsUI::ShowHead(const std::string& name, int32_t count, const std::string& description) {
  m_textItemName->SetText(name);
  m_textItemHasNum->SetText(G::R(20010192, count));
  m_textItemDesc->SetText(description);
}

void GetItemTipsUI::Initdata(uint32_t itemId, int32_t count, Delegate<void()> closecallback) {
  if (Features().QuickBuyItem(itemId, closecallback)) return Close();
  Ptr<const ItemConfigData> item = ItemConfigDataMgr::GetItemConfig(itemId);
  if (!item) return VqLogger::Error("get  ItemConfig failed, ItemID: {0}", itemId);
  ShowHead(item->ItemName(), count, item->Desc());
  m_tfRewardNode->SetActive(true);
  m_tfShengWuNode->SetActive(false);
  bool isRune = item->ItemType == net::ItemType::ITEM_FU_WEN;
  bool isEquip = item->ItemType == net::ItemType::ITEM_EQUIP;
  using enum BootyItemType;
  BootyItemType type = isRune ? BOOTY_ITEM_TYPE_FU_WEN : isEquip ? BOOTY_ITEM_TYPE_EQUIP : BOOTY_ITEM_TYPE_GOODS;
  m_rewarditem->InitItem(BootyHelper::GetBaseShowData(itemId, count, type), !isRune, false, true, !isRune);
  if (isRune) {
    m_rewarditem->SetIntParamForCmpt(IconSys::IconType::FuWenIcon, 0, 0);
    m_rewarditem->RefreshComponent();
  }
  m_ways->ShowWays(item->GetWayList(), closecallback);
}

void GetItemTipsUI::InitShengWuData(uint32_t shengWuId, int32_t count, Delegate<void()> closecallback) {
  auto beast = ShengWuTables().GetBaseConfig(shengWuId);
  if (!beast) return VqLogger::Error("get  shengWuData failed, shengWuDataID: {0}", shengWuId);
  ShowHead(beast->ItemName, count, beast->TextDesc);
  m_tfRewardNode->SetActive(false);
  m_tfShengWuNode->SetActive(true);
  if (!m_shengWuItem) m_shengWuItem = CreateWidget<ShengWuItem>(m_itemShengWu);
  const auto own = ShengWuDataMgr::Instance().GetShengWuDataContainNoActive(static_cast<int32_t>(shengWuId));
  m_shengWuItem->InitItem(own, ScrollType::Main, false);
  m_ways->ShowWays(List<uint32_t>(std::begin(beast->GetWay), std::end(beast->GetWay)), closecallback);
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
