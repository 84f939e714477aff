#include "ui/item/cost_item.h"

#include <limits>

#include "base/number.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/rows/reward.h"
#include "game/event/IActorLogicEvent.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

namespace {
using CurrencyType = ResDef::CurrencyType;

struct Colors {
  std::string Enough;
  std::string NotEnough;
  std::string Needed;  // empty: as the text
};

int64_t Owned(CurrencyType type) { return CurPlayer() ? CurPlayer()->GetMoney(type) : 0; }

std::string Colored(std::string_view color, int64_t number) {
  std::string digits = TextConfigMgr::Numdispose(static_cast<uint64_t>(std::max(number, int64_t{0})));
  return color.empty() ? digits : Format("<color={0}>{1}</color>", color, digits);
}

std::string PriceText(int64_t owned, int64_t needed, const Colors& colors, bool isShowOwnCnt) {
  std::string_view color = owned >= needed ? colors.Enough : colors.NotEnough;
  if (!isShowOwnCnt) return Colored(color, needed);
  return Colored(color, owned) + "/" + Colored(colors.Needed, needed);
}

// On the letters' outline dark colours can't be read: those stay as the layout has them.
std::string_view OnOutline(std::string_view color) {
  constexpr int32_t kDarkest = 118;
  if (!color.starts_with('#')) return color;
  Color read = UICommonCfg::ParseColor(color, 1);
  return (read.r * 3 + read.g * 6 + read.b) / 10 < kDarkest ? "" : color;
}

Colors ColorsOnOutline(std::string_view enough, std::string_view notEnough, std::string_view needed = "") {
  return {std::string(OnOutline(enough)), std::string(OnOutline(notEnough)), std::string(OnOutline(needed))};
}

void OpenTip(uint32_t itemId, int64_t owned, BootyItemType type) {
  constexpr int64_t kMost = std::numeric_limits<int32_t>::max();
  auto count = static_cast<int32_t>(std::min(owned, kMost));
  BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(itemId, count, type));
}

void OpenTipOnClick(Handle<Button> click, uint32_t itemId, int64_t owned, BootyItemType type) {
  if (!click) return;
  click->OnClick.Clear();
  click->OnClick.Add(Delegate<void()>::Fn(click.Get(), [=] { OpenTip(itemId, owned, type); }));
}
}  // namespace

void IBattleStartCostParam::OnClickAction() const { OpenTip(ItemID(), GetOwnNum(), BootyItemType()); }

ItemBattleStartCostParam::ItemBattleStartCostParam(uint32_t itemID, int32_t costNum, bool checkCondition)
    : m_itemID(itemID),
      m_costNum(costNum),
      m_ownCheckCondition(checkCondition),
      m_configData(ItemConfigDataMgr::GetItemConfig(itemID)) {}
int64_t ItemBattleStartCostParam::GetOwnNum() const { return ActorHelper::GetItemCountByItemId(m_itemID); }

CurrencyBattleStartCostParam::CurrencyBattleStartCostParam(CurrencyType currencyType, int32_t costNum)
    : m_currencyType(currencyType),
      m_costNum(costNum),
      m_currencyTypeCfg(ItemConfigMgr::Instance().GetCurrencyTypeCfg(ToInt(currencyType))) {}
uint32_t CurrencyBattleStartCostParam::ItemID() const { return m_currencyTypeCfg ? m_currencyTypeCfg->ItemId : 0; }
BootyItemType CurrencyBattleStartCostParam::BootyItemType() const {
  return static_cast<::BootyItemType>(m_currencyTypeCfg ? m_currencyTypeCfg->BootyType : 0);
}
int64_t CurrencyBattleStartCostParam::GetOwnNum() const { return Owned(m_currencyType); }
std::string CurrencyBattleStartCostParam::GetIconName() const {
  return UICommonCfg::GetCurrencyIconName(m_currencyType);
}

void CostItem::RegisterEvent() {
  using A = IActorLogicEvent_Event;
  AddUIEvent<&CostItem::ShowAgain>(A::OnMainPlayerBagDataChange);
  AddMoneyEvent<&CostItem::ShowAgain>();
}
void CostItem::OnCreate() { m_go->GetOrAdd<UIButton>().OnClick.Add<&CostItem::OnClickCostBtn>(this); }

void CostItem::SetCurrency(CurrencyType moneyType) {
  auto config = ItemConfigMgr::Instance().GetCurrencyTypeCfg(ToInt(moneyType));
  if (!config) return;
  m_curItemId = config->ItemId;
  m_curBootyItemType = static_cast<::BootyItemType>(config->BootyType);
  m_haveNum = Owned(moneyType);
  UISpriteHelper::SetSprite(m_imgCosticon, config->Icon);
}

void CostItem::SetItem(uint32_t itemId) {
  m_curItemId = itemId;
  m_curBootyItemType = ::BootyItemType::BOOTY_ITEM_TYPE_GOODS;
  m_haveNum = ActorHelper::GetItemCountByItemId(itemId);
  Ptr<const ItemConfigData> item = ItemConfigDataMgr::GetItemConfig(itemId);
  if (item) UISpriteHelper::SetSprite(m_imgCosticon, item->IconName());
}

void CostItem::Follow(std::function<void()> show) {
  m_show = std::move(show);
  m_show();
}

void CostItem::RefreshNeedNumData(CurrencyType moneyType, uint32_t needNum) {
  m_show = nullptr;
  SetCurrency(moneyType);
  m_textNum->SetText(Format("{0}", needNum));
}

void CostItem::RefreshData(CurrencyType moneyType, uint32_t needNum, std::string_view enoughColor,
                           std::string_view nEnoughColor, bool isShowOwnCnt, std::string_view defaultColor) {
  Follow([=, this, colors = ColorsOnOutline(enoughColor, nEnoughColor, defaultColor)] {
    SetCurrency(moneyType);
    m_textNum->SetText(PriceText(Owned(moneyType), needNum, colors, isShowOwnCnt));
  });
}
void CostItem::RefreshDataTypeOne(CurrencyType moneyType, uint32_t needNum, std::string_view enoughColor,
                                  std::string_view nEnoughColor, bool isShowOwnCnt) {
  RefreshData(moneyType, needNum, enoughColor, nEnoughColor, isShowOwnCnt, "");
}

void CostItem::RefreshData(uint32_t itemId, uint32_t needNum, bool setNativeSize) {
  m_show = nullptr;
  SetItem(itemId);
  if (setNativeSize) m_imgCosticon->SetNativeSize();
  m_textNum->SetText(G::R(21001065, needNum));
}

void CostItem::RefreshItemData(uint32_t itemId, uint32_t needNum, std::string_view enoughColor,
                               std::string_view nEnoughColor, bool isShowOwnCnt, std::string_view defaultColor) {
  if (!ItemConfigDataMgr::GetItemConfig(itemId)) return;
  Follow([=, this, colors = ColorsOnOutline(enoughColor, nEnoughColor, defaultColor)] {
    SetItem(itemId);
    m_textNum->SetText(PriceText(m_haveNum, needNum, colors, isShowOwnCnt));
  });
}
void CostItem::RefreshItemDataTypeOne(uint32_t itemId, uint32_t needNum, std::string_view enoughColor,
                                      std::string_view nEnoughColor, bool isShowOwnCnt) {
  RefreshItemData(itemId, needNum, enoughColor, nEnoughColor, isShowOwnCnt, "");
}

void CostItem::RefreshData(Ref<IBattleStartCostParam> startCostParam, std::string_view enoughColor,
                           std::string_view nEnoughColor, bool isShowOwnCnt) {
  if (!startCostParam) return;
  m_costParam = std::move(startCostParam);
  Follow([=, this, colors = ColorsOnOutline(enoughColor, nEnoughColor)] {
    UISpriteHelper::SetSprite(m_imgCosticon, m_costParam->GetIconName());
    m_textNum->SetText(PriceText(m_costParam->GetOwnNum(), m_costParam->CostNum(), colors, isShowOwnCnt));
  });
}

void CostItem::OnClickCostBtn() {
  if (!m_isActiveClick) return;
  if (m_costParam) return m_costParam->OnClickAction();
  OpenTip(m_curItemId, m_haveNum, m_curBootyItemType);
}

void CostItem::RefreshData(Handle<Button> click, Handle<Image> imageCost, Handle<Text> textNum,
                           CurrencyType moneyType, uint32_t needNum, std::string_view enoughColor,
                           std::string_view nEnoughColor, bool isShowOwnCnt) {
  auto config = ItemConfigMgr::Instance().GetCurrencyTypeCfg(ToInt(moneyType));
  if (!config) return;
  int64_t owned = Owned(moneyType);
  UISpriteHelper::SetSprite(imageCost, config->Icon);
  const Colors colors{std::string(enoughColor), std::string(nEnoughColor), std::string(enoughColor)};
  textNum->SetText(PriceText(owned, needNum, colors, isShowOwnCnt));
  OpenTipOnClick(click, config->ItemId, owned, static_cast<::BootyItemType>(config->BootyType));
}

void CostItem::RefreshData(Handle<Button> click, Handle<Image> imageCost, Handle<Text> textNum, uint32_t itemId,
                           uint32_t needNum, bool setNativeSize) {
  int32_t owned = ActorHelper::GetItemCountByItemId(itemId);
  if (auto item = ItemConfigDataMgr::GetItemConfig(itemId)) {
    UISpriteHelper::SetSprite(imageCost, item->IconName(), setNativeSize);
  }
  bool isEnough = int64_t{owned} >= needNum;
  std::string has = isEnough ? TextConfigMgr::Numdispose(static_cast<uint32_t>(owned)) : Format("{0}", owned);
  textNum->SetText(has + "/" + TextConfigMgr::Numdispose(needNum));
  OpenTipOnClick(click, itemId, owned, ::BootyItemType::BOOTY_ITEM_TYPE_GOODS);
}
