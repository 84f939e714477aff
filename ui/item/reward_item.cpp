#include "ui/item/reward_item.h"

#include <algorithm>

#include "base/format.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/reward.h"
#include "engine/effects/gains.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "game/player/features.h"
#include "game/player/items/item_config_data.h"
#include "game/player/items/item_info.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/item.h"
#include "proto/item_use.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"

namespace {
constexpr uint32_t kCanBeTaken = 95;
constexpr uint32_t kWillBeTaken = 96;

std::string ShortNumber(int64_t number) {
  return TextConfigMgr::Numdispose(static_cast<uint64_t>(std::max(number, int64_t{0})));
}
}  // namespace

void RewardItem::BindMemberProperty() {
  m_comItem = CreateWidget<ComItem>(m_itemCom);
  CreateUIEffect(kCanBeTaken, m_tfEffGetBuff);
  CreateUIEffect(kWillBeTaken, m_tfEffGetPrepare);
  for (Handle<Node> hidden : {m_tfEffGetBuff, m_tfEffGetPrepare}) hidden->SetActive(false);
}

void RewardItem::OnDestroy() {
  IconSys::OnDestroy();
  DestroyUIEffect(m_effectQuality);
  Tween::Cancel(m_fade);
}

void RewardItem::Show(const Ref<BootyBaseShowData>& data, const RewardLook& look) {
  Show(static_cast<bool>(data));
  if (!data) return;
  InitItem(data, true, look.MovingFrame);
  if (look.Count != RewardLook::None && data->Num > 0) {
    SetNumStr(look.Count == RewardLook::Short ? ShortNumber(data->Num) : NumberText(data->Num));
  }
  ShowFinishIcon(look.IsClaimed);
  SetKeLingQuBuffEffActive(look.CanClaim);
}
void RewardItem::Show(const Ref<net::CSBootyAwardItem>& item, const RewardLook& look) {
  Show(item ? BootyHelper::GetBaseShowData(*item) : nullptr, look);
}
void RewardItem::Show(Ptr<const ResDef::BootyConfig> row, const RewardLook& look) {
  Show(row ? BootyHelper::GetBaseShowData(*row) : nullptr, look);
}

void RewardItem::InitItem(const Ref<net::CSBootyAwardItem>& item, bool bindClick, bool showQualityEffect) {
  if (item) InitItem(BootyHelper::GetBaseShowData(*item), bindClick, showQualityEffect);
}
void RewardItem::InitItem(Ptr<const ResDef::BootyConfig> row, bool bindClick, bool showQualityEffect) {
  if (row) InitItem(BootyHelper::GetBaseShowData(*row), bindClick, showQualityEffect);
}
void RewardItem::InitItem(uint32_t itemId, int32_t count, BootyItemType type, bool bindClick,
                          bool showQualityEffect, bool refreshCom) {
  InitItem(BootyHelper::GetBaseShowData(itemId, count, type), bindClick, showQualityEffect, true, refreshCom);
}
void RewardItem::InitItem(const Ref<ItemInfo>& goods, BootyItemType type, bool bindClick, bool showQualityEffect) {
  if (!goods) return;
  InitItem(goods->ItemID(), static_cast<int32_t>(goods->ItemNum()), type, false, showQualityEffect);
  m_goods = goods;
  if (bindClick) BindClickEvent<&RewardItem::OnClickGoods>(this);
}

void RewardItem::InitItem(const Ref<BootyBaseShowData>& data, bool bindClick, bool showQualityEffect, bool,
                          bool refreshCom) {
  if (!data) return;
  m_shown = data;
  m_comItem->RefreshData(data);
  m_textName->SetActive(false);
  m_imgGemType->SetActive(false);
  if (auto item = ItemConfigDataMgr::GetItemConfig(static_cast<uint32_t>(data->ItemId))) {
    ShowGemSlot(*item);
    ShowSeed(*item);
  } else {
    RemoveIconComponent(IconType::FarmSeed);
  }
  if (showQualityEffect) {
    ShowQualityBoxEffect(data->Quality);
  } else if (m_effectQuality) {
    m_effectQuality->SetActive(false);
  }
  if (bindClick) BindClickEvent<&RewardItem::OnClickData>(this);
  SetComponent(data, refreshCom);
}

void RewardItem::OnClickData(Handle<RewardItem>) { BootyHelper::CommonClickFunc(m_shown); }
void RewardItem::OnClickGoods(Handle<RewardItem>) {
  BootyHelper::CommonClickFunc(m_goods, m_shown->type, 0, false, false);
}

// Gems show which equipment they fit.
void RewardItem::ShowGemSlot(const ItemConfigData& item) {
  if (item.ItemType != net::ItemType::ITEM_GEM) return;
  m_imgGemType->SetActive(true);
  auto gem = item.GemBaseConfig();
  auto slot = gem ? ItemTables().GetEquipTypeConfig(gem->BindPart) : nullptr;
  if (slot) UISpriteHelper::SetSprite(m_imgGemType, slot->BagShowIcon);
}

void RewardItem::ShowSeed(const ItemConfigData& item) {
  auto goods = item.GoodsConfig();
  bool isSeed = goods && goods->Func.FuncValue == GOODS_FUNCTYPE_FARM_SEED && goods->Func.ArrFuncParam[0] != 0;
  // Below the count.
  isSeed ? AddIconComponent(IconType::FarmSeed, m_comItem->GetComTrans())
         : RemoveIconComponent(IconType::FarmSeed);
}

void RewardItem::SetComponent(const Ref<BootyBaseShowData>& data, bool refreshCom) {
  if (data->type == BootyItemType::BOOTY_ITEM_TYPE_FU_WEN) {
    SetIconType(IconType::FuWen, m_comItem->GetComTrans(), data);
  }
  RefreshComponent(data, refreshCom);
}

void RewardItem::SetNumStr(std::string_view text) {
  m_comItem->SetTextNumState(true);
  m_comItem->SetTextNumString(text);
}

void RewardItem::CountNum(int32_t num) {
  m_comItem->SetTextNumState(true);
  CountTo(*m_comItem->m_textNum, std::min(num, 1), num);
}

void RewardItem::ShowFinishIcon(bool isActive) {
  m_goFinish->SetActive(isActive);
  SetEffRootActive(!isActive);
}

// Effects are drawn for icons of 120.
Vec3 RewardItem::EffectScale() const {
  const float scale = m_go->Size().x / 120;
  return {scale, scale, 1};
}

void RewardItem::SetKeLingQuBuffEffActive(bool isActive) {
  m_tfEffGetBuff->Scale = EffectScale();
  m_tfEffGetBuff->SetActive(isActive);
}
void RewardItem::SetKeLingQuPrepareEffActive(bool isActive) {
  if (m_isFinish) return;
  m_tfEffGetPrepare->SetActive(isActive);
  m_isFinish = isActive;
}

void RewardItem::SetItemScale(float scale) {
  m_comItem->SetItemScale(scale);
  m_tfEffect->Scale = {scale, scale, scale};
}

void RewardItem::ShowQualityBoxEffect(int32_t quality) {
  uint32_t wanted = GetQualityEffectId(quality);
  if (wanted == m_effectId && m_effectQuality) return m_effectQuality->SetActive(true);
  if (wanted != m_effectId) DestroyUIEffect(m_effectQuality);
  m_effectId = wanted;
  m_effectQuality = wanted != 0 ? CreateUIEffect(wanted, m_tfEffect) : nullptr;
  if (m_effectQuality) m_effectQuality->m_GoObj()->Scale = EffectScale();
}

void RewardItem::DelayShowQualityEffect(float seconds) {
  CanvasGroup* group = m_tfEffect->Get<CanvasGroup>();
  Tween::Cancel(m_fade);
  SetEffRootActive(true);
  group->Alpha = 0;
  m_fade = Tween::Fade(group, 1, seconds).Start();
}

void RewardItem::SetFinalReward(Ptr<const ResDef::GoodsConfig> goodsConfig) {
  if (!goodsConfig) return;
  if (!std::exchange(m_waitsForRow, true))
    AddUIEvent<&RewardItem::OnGetBootyCfgInfo>(ICommUI_Event::GetBootyCfgInfo);
  Features().RequestBootyConfig(static_cast<uint32_t>(goodsConfig->Func.ArrFuncParam[0]));
}

void RewardItem::OnGetBootyCfgInfo(Ref<net::CSGetBootyCfgRes> resData) {
  for (uint32_t i = 0; i < resData->BootyCfgCnt; ++i) {
    if (resData->BootyConfigList[i]->ItemID != GetItemID()) continue;
    AddIconComponent(IconType::BigReward);
    return;
  }
}
