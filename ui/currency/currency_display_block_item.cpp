#include "ui/currency/currency_display_block_item.h"

#include "base/number.h"
#include "game/data/data_center_sys.h"
#include "game/player/actor_helper.h"
#include "game/player/items/item_config_data.h"
#include "game/player/player_exp_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "ui/button/ui_button.h"
#include "ui/look/ui_sprite_helper.h"

void CurrencyDisplayBlockItem::InitUI(CurrencyType type, int32_t itemID, bool canClickItem) {
  m_type = type;
  m_itemID = itemID;
  bool canBuy = ToInt(type) >= 1 && ToInt(type) <= 3 && DataCenterSys::Instance().DirMgr().CanShowShop();
  SetCanBuy(canBuy);
  auto listen = [](Node& node, Delegate<void()> onClick) {
    UIButton& button = node.GetOrAdd<UIButton>();
    button.Shades = false;
    button.OnClick.Clear();
    button.OnClick.Add(std::move(onClick));
  };
  if (canBuy || canClickItem) {
    listen(*m_imgBkg->GetNode(), Delegate<void()>::Of<&CurrencyDisplayBlockItem::OnItemClick>(this));
  }
  listen(*m_imgIcon->GetNode(), Delegate<void()>::Of<&CurrencyDisplayBlockItem::OnIconClick>(this));
  m_tfFillArea->SetActive(type == CurrencyType::CURRENCY_STMA);
  SetTimeVal("");
  ShowRedNode(false);
  if (itemID != 0) RefreshGoods();
}

void CurrencyDisplayBlockItem::SetCallBack(ClickCurrency cb, ClickCurrency iconCb) {
  m_clickIcon = iconCb ? std::move(iconCb) : cb;
  m_clickCB = std::move(cb);
}

void CurrencyDisplayBlockItem::OnItemClick() {
  m_clickCB(m_type);
  if (m_itemID > 0) m_clickItemCB(m_itemID);
}
void CurrencyDisplayBlockItem::OnIconClick() {
  m_clickIcon(m_type);
  if (m_itemID > 0) m_clickItemCB(m_itemID);
}

void CurrencyDisplayBlockItem::SetVal(uint32_t val, uint32_t maxVal) {
  SetVal(Format("{0}/{1}", TextConfigMgr::Numdispose(val), maxVal));
}

void CurrencyDisplayBlockItem::SetIcon(std::string_view iconName) {
  UISpriteHelper::SetSprite(m_imgIcon, iconName);
}

void CurrencyDisplayBlockItem::RefreshGoods() {
  auto id = static_cast<uint32_t>(m_itemID);
  if (auto item = ItemConfigDataMgr::GetItemConfig(id)) SetIcon(item->IconName());
  SetVal(Format("{0}", ActorHelper::GetItemCountByItemId(id)));
}

void CurrencyDisplayBlockItemSTMA::SetVal(uint32_t val, uint32_t maxVal) {
  CurrencyDisplayBlockItem::SetVal(val, maxVal);
  m_slider->Max = static_cast<float>(std::max(maxVal, 1u));
  m_slider->SetValue(static_cast<float>(std::min(val, maxVal)));
}

void CurrencyDisplayBlockItemSTMA::SetRecoverTime(uint32_t recoverTime) {
  m_recoverTime = recoverTime;
  if (!m_gameTimer)
    m_gameTimer = Every<&CurrencyDisplayBlockItemSTMA::UpdateTime>("CurrencyDisplayBlockItemSTMA", 1);
  UpdateTime();
}

void CurrencyDisplayBlockItemSTMA::UpdateTime() {
  int64_t rest = int64_t{m_recoverTime} - TimeUtil::GetServerSeconds();
  if (rest < 0 || PlayerExpConfigMgr::Instance().IsHeroStmaMax()) {
    SetTimeVal("");
    return EndTimer(m_gameTimer);
  }
  SetTimeVal(TimeUtil::GetFormatTime(static_cast<double>(rest), FormatTimeType::MinSecType, " : "));
}
