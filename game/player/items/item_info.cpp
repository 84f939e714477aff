#include "game/player/items/item_info.h"

#include <tuple>

#include "base/format.h"
#include "base/number.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/reward.h"
#include "core/service/vq_bugly.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/new_item_save_data_mgr.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/item.h"

using net::ItemType;

namespace {
template <class Row>
float ValueOf(Ptr<const Row> row, int32_t dataType) {
  if (!row) return 0;
  for (const ResDef::ResAttrImpactData& impact : row->ImpactData) {
    if (impact.DataType == dataType) return impact.Value;
  }
  return 0;
}
}  // namespace

// --- filling

void ItemInfo::ClearData() {
  m_itemGID = 0;
  m_configData = nullptr;
  m_equipPos = EquipPosDefine::EquipNone;
  m_equipHoleStone.clear();
  m_createTime = 0;
  CurPageGemEquipOrder = 0;
  IsLock = false;
  m_equipQuality = m_equipPrefix = m_reforgeReturnQiHun = 0;
  m_equipLockState = false;
  m_equipStarLv = m_equipWishVal = 0;
  m_itemType = ItemType::ITEM_ALL;
  m_isNewGoods = false;
}

void ItemInfo::UpdateData(const net::CSItemData& itemData) {
  auto type = static_cast<net::ItemType>(itemData.ItemType);
  bool isGem = type == ItemType::ITEM_GEM && CurPlayer();
  // The bag may know this stack of gems already: the gem keeps its lock and its place in the gem page.
  Ref<ItemInfo> known = isGem ? CurPlayer()->EquipData->GetEquipGemDataByItemId(itemData.ItemID) : nullptr;
  bool isLocked = known && known->IsLock;
  int32_t order = known ? known->CurPageGemEquipOrder : 0;

  ClearData();
  m_configData = ItemConfigDataMgr::GetItemConfig(itemData.ItemID);
  m_itemGID = itemData.ItemGID;
  m_num = itemData.StackCnt;
  m_itemType = type;
  m_createTime = itemData.CreateTime;
  if (m_itemType == ItemType::ITEM_EQUIP) UpdateEquipData(itemData);
  if (m_itemType == ItemType::ITEM_FU_WEN) IsLock = itemData.Detail->FuWenDetail->IsLock == 1;
  if (!known) return;
  IsLock = isLocked;
  CurPageGemEquipOrder = order;
  IsEquipGem = known->IsEquipGem;
}

void ItemInfo::UpdateEquipData(const net::CSItemData& itemData) {
  const net::CSEquipDetail& equip = *itemData.Detail->EquipDetail;
  m_level = equip.Level;
  m_initPrefix = equip.InitPrefix;
  m_initQuality = equip.InitQuality;
  m_equipPos = EquipPos();
  for (const auto& entry : Entries(equip.EquipHoleStone, equip.StoneCnt)) m_equipHoleStone.push_back(entry);
  m_equipQuality = equip.Quality;
  m_equipPrefix = equip.Prefix;
  m_reforgeReturnQiHun = equip.ReforgeUseQiHun;
  m_equipLockState = equip.IsLock != 0;
  m_extraAttrData = equip.ExtraAttrData;
  if (equip.HaveXiLianTmpData != 0) m_extraXiLianAttrData = equip.XiLianTmpExtraAttrData;
  m_isNewGoods = equip.IsNew != 0;
  m_equipStarLv = equip.StarLv;
  m_equipWishVal = equip.WishVal;
  UpdateUpStarAttr();
}

void ItemInfo::UpdateGemData(const Ref<net::CSEquipInlayGemEntry>& data) {
  if (!data) {
    CurPageGemEquipOrder = 0;
    IsEquipGem = false;
    return;
  }
  if (m_itemType != ItemType::ITEM_GEM) CurPageGemEquipOrder = data->OrderID;
  const Ref<net::CSItemData>& gem = data->GemData;
  if (gem && gem->Detail && gem->Detail->GemDetail) IsLock = gem->Detail->GemDetail->IsLock == 1;
}

void ItemInfo::UpdateData(uint32_t itemId, uint32_t level, uint32_t count) {
  m_configData = ItemConfigDataMgr::GetItemConfig(itemId);
  m_itemType = m_configData ? m_configData->ItemType : ItemType::ITEM_GOODS;
  m_equipPos = EquipPosDefine::EquipNone;
  m_level = level;
  m_num = count;
  if (!m_configData) VqBugly::ReportException("invalid item exception", Format("id {0} 配置不存在", itemId), "");
}

void ItemInfo::UpdateData(BootyItemType bootyType, uint32_t itemId, uint32_t count,
                          std::span<const int32_t> runParam) {
  if (runParam.size() >= 2) {
    m_equipQuality = runParam[0];
    m_equipPrefix = runParam[1];
  }
  bool isEquip = bootyType == BootyItemType::BOOTY_ITEM_TYPE_EQUIP;
  if (bootyType == BootyItemType::BOOTY_ITEM_TYPE_FIX_ATTR_EQUIP) {
    if (Ptr<const ResDef::EquipBootyConfig> fixed = ItemTables().GetEquipBootyCfg(itemId)) {
      itemId = fixed->EquipID;
      m_equipQuality = fixed->EquipQuality;
      isEquip = true;
    }
  }
  if (itemId == 0) itemId = ItemTables().GetItemIdByBootyItemType(ToInt(bootyType));
  m_configData = ItemConfigDataMgr::GetItemConfig(itemId);
  m_num = count;
  m_itemType = isEquip ? ItemType::ITEM_EQUIP : ItemType::ITEM_GOODS;
}

Ref<ItemInfo> ItemInfo::Copy() const {
  auto copy = MakeRef<ItemInfo>(*this);
  copy->m_num = ItemNum();
  if (m_configData) copy->m_itemType = m_configData->ItemType;
  return copy;
}

// --- what it is

bool ItemInfo::IsEquip(const Ref<ItemInfo>& info) { return info && info->m_itemType == ItemType::ITEM_EQUIP; }
bool ItemInfo::IsWearing(const Ref<ItemInfo>& info) {
  if (!IsEquip(info) || !CurPlayer()) return false;
  Ref<ItemInfo> worn = CurPlayer()->EquipData->GetEquippedEquipDataByPos(ToInt(info->EquipPos()));
  return IsEquip(worn) && worn->m_itemGID == info->m_itemGID;
}

uint32_t ItemInfo::ItemNum() const {
  bool isInlaid = m_itemType == ItemType::ITEM_GEM && CurPageGemEquipOrder != 0;
  return isInlaid && m_num > 0 ? m_num - 1 : m_num;
}
uint32_t ItemInfo::CanOperateGemNum() const {
  bool isInlaid = CurPageGemEquipOrder != 0 || IsEquipGem;
  return isInlaid && m_num > 0 ? m_num - 1 : m_num;
}

Ptr<const ResDef::GemBaseConfig> ItemInfo::GetGemBaseConfig() const {
  return ItemTables().GetGemBaseConfig(static_cast<int32_t>(ItemID()));
}
int32_t ItemInfo::GemBindType() const {
  Ptr<const ResDef::GemBaseConfig> gem = GetGemBaseConfig();
  return gem ? gem->BindPart : 0;
}
Ptr<const ResDef::StoneConfig> ItemInfo::GetStoneConfig() const {
  return m_configData ? ItemTables().GetStoneConfig(ItemID()) : nullptr;
}
int32_t ItemInfo::GetBaoXianPinJie() const {
  Ptr<const ResDef::ItemFuncData> func = m_configData ? m_configData->ItemFuncData() : nullptr;
  return func && func->FuncValue == GOODS_FUNCTYPE_NORMAL_BOX ? func->ArrFuncParam[2] : 0;
}

// True while the item is marked both by the server and in this session. The session's mark is gone after the
// question.
bool ItemInfo::CheckIsNew() {
  return m_configData && NewItemSaveDataMgr::Instance().IsNewTemp(m_itemGID) && m_isNewGoods;
}

bool ItemInfo::CheckCanComposeOrUse() const {
  Ptr<const ResDef::GoodsConfig> goods = m_configData ? m_configData->GoodsConfig() : nullptr;
  if (!goods) return false;
  switch (goods->Func.FuncValue) {
    case GOODS_FUNCTYPE_NORMAL_BOX:
    case GOODS_FUNCTYPE_CURRENCY:
    case GOODS_FUNCTYPE_CUSTOM_BOX:
    case GOODS_FUNCTYPE_MULTI_CUSTOM_BOX:
    case GOODS_FUNCTYPE_HEAD_FRAME:
    case GOODS_FUNCTYPE_CHAT_FRAME:
    case GOODS_FUNCTYPE_TITLE:
    case GOODS_FUNCTYPE_GET_GEM:
    case GOODS_FUNCTYPE_SHOW_BOX: return ItemNum() >= goods->UseComposeNeedCnt;
    default: return false;
  }
}

void ItemInfo::SortByEquipItem(List<Ref<ItemInfo>>& list) {
  auto key = [](const Ref<ItemInfo>& item) {
    return std::tuple(-item->EquipPinJie(), -item->m_equipQuality, item->ItemID());
  };
  std::stable_sort(list.begin(), list.end(), [&](auto& a, auto& b) { return key(a) < key(b); });
}

// --- equipment

Ptr<const ResDef::EquipConfig> ItemInfo::EquipCfg() const {
  return m_configData && m_itemType == ItemType::ITEM_EQUIP ? m_configData->EquipCfg() : nullptr;
}
int32_t ItemInfo::EquipPinJie() const { return EquipCfg() ? EquipCfg()->PinJie : 1; }
ItemInfo::EquipPosDefine ItemInfo::EquipPos() const {
  return static_cast<EquipPosDefine>(EquipCfg() ? EquipCfg()->Type : 0);
}

// What was spent comes back in part when the piece is broken down.
int32_t ItemInfo::ReforgeReturnQiHun() const {
  float rate = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::EquipReforgeQiHunBackRate);
  return ToInt32(std::floor(rate * static_cast<float>(m_reforgeReturnQiHun)));
}

Ptr<const ResDef::EquipPrefixParamConfig> ItemInfo::GetEquipPrefixParamConfig() const {
  return ItemTables().GetEquipPrefixParamCfg(m_equipQuality, m_equipPrefix);
}
Ptr<const ResDef::EquipUpLevelConfig> ItemInfo::GetEquipUpLevelConfig() const {
  return EquipCfg() ? ItemTables().GetEquipUpLevelCfg(EquipCfg()->Type, m_level) : nullptr;
}
Ptr<const ResDef::EquipUpLevelConfig> ItemInfo::GetNextEquipLevelCfg() const {
  return EquipCfg() ? ItemTables().GetEquipUpLevelCfg(EquipCfg()->Type, m_level + 1) : nullptr;
}
Ptr<const ResDef::EquipReforgeConfig> ItemInfo::GetEquipReforgeConfig() const {
  return ItemTables().GetEquipReforgeCfg(EquipPinJie(), m_equipQuality, m_equipPrefix);
}
Ptr<const ResDef::EquipReforgeConfig> ItemInfo::GetInitEquipReforgeConfig() const {
  uint32_t grade = EquipCfg() ? EquipCfg()->PinJie : 0;
  bool isKnown = m_initQuality != 0 && m_initPrefix != 0;
  return isKnown ? ItemTables().GetEquipReforgeCfg(grade, m_initQuality, m_initPrefix)
                 : ItemTables().GetEquipReforgeCfg(grade, m_equipQuality, m_equipPrefix);
}
Ptr<const ResDef::EquipSuitConfig> ItemInfo::GetEquipSuitConfig() const {
  return EquipCfg() ? ItemTables().GetEquipSuitCfg(EquipCfg()->SuitID) : nullptr;
}

bool ItemInfo::IsMaxEquipLv() const {
  Ptr<const ResDef::EquipMaxUpLevelConfig> most =
      ItemTables().GetEquipMaxUpLevelConfig(EquipPinJie(), m_equipQuality);
  return !most || m_level >= most->MaxLevel || !GetNextEquipLevelCfg();
}
float ItemInfo::GetUpLvAddValByAddType(int32_t dataType) const {
  return ValueOf(GetEquipUpLevelConfig(), dataType);
}

// --- stars

Ptr<const ResDef::EquipUpStarLvConfig> ItemInfo::GetEquipUpStarLvConfig() const {
  return ItemTables().GetEquipUpStarLvConfig(ToInt(EquipPos()), m_equipStarLv);
}
Ptr<const ResDef::EquipUpStarLvConfig> ItemInfo::GetNextEquipUpStarLvConfig() const {
  return ItemTables().GetEquipUpStarLvConfig(ToInt(EquipPos()), m_equipStarLv + 1);
}
float ItemInfo::GetUpStarAddValByAddType(int32_t dataType) const {
  return ValueOf(GetEquipUpStarLvConfig(), dataType);
}
int32_t ItemInfo::EquipWakeUpLv() const {
  Ptr<const ResDef::EquipUpStarLvConfig> row = GetEquipUpStarLvConfig();
  return row ? row->WakeUpLv : 0;
}

void ItemInfo::UpdateUpStarAttr() {
  EquipWakeUpMinStarLv = EquipWakeUpMaxStarLv = 0;
  int32_t now = EquipWakeUpLv();
  for (Ptr<const ResDef::EquipUpStarLvConfig> row : ItemTables().GetDictEquipStarLvConfig()) {
    if (static_cast<EquipPosDefine>(row->EquipType) != m_equipPos) continue;
    EquipWakeUpMinStarLv += row->WakeUpLv < now;
    EquipWakeUpMaxStarLv += row->WakeUpLv <= now;
  }
}

int32_t ItemInfo::EquipMaxStarNum() {
  if (m_maxEquipStarNum != 0) return m_maxEquipStarNum;
  for (Ptr<const ResDef::EquipUpStarLvConfig> row : ItemTables().GetDictEquipStarLvConfig()) {
    bool counts =
        EquipPos() == EquipPosDefine::EquipNone || static_cast<EquipPosDefine>(row->EquipType) == EquipPos();
    if (counts) m_maxEquipStarNum = std::max(m_maxEquipStarNum, static_cast<int32_t>(row->StarLv));
  }
  return m_maxEquipStarNum;
}

uint32_t ItemInfo::EquipLastWakeUpStarLv() const {
  for (uint32_t star = m_equipStarLv; star > 1;) {
    if (ItemTables().GetEquipStarLvSuitConfig(--star)) return star;
  }
  return 0;
}
uint32_t ItemInfo::EquipWakeUpStarLv() const {
  return ItemTables().GetEquipStarLvSuitConfig(m_equipStarLv) ? m_equipStarLv : EquipLastWakeUpStarLv();
}
uint32_t ItemInfo::EquipNextWakeUpStarLv() {
  uint32_t star = (m_equipStarLv + 4) & ~3u;
  auto most = static_cast<uint32_t>(EquipMaxStarNum());
  while (star < most && !ItemTables().GetEquipStarLvSuitConfig(star)) ++star;
  return star;
}
Ptr<const ResDef::EquipStarLvSuitConfig> ItemInfo::GetEquipStarLvSuitConfig() const {
  return ItemTables().GetEquipStarLvSuitConfig(EquipWakeUpStarLv());
}
Ptr<const ResDef::EquipStarLvSuitConfig> ItemInfo::GetEquipMinStarLvSuitConfig() const {
  return ItemTables().GetEquipMinStarLvSuitConfig(EquipWakeUpStarLv());
}
Ptr<const ResDef::EquipStarLvSuitConfig> ItemInfo::GetEquipNextStarLvSuitConfig() {
  return ItemTables().GetEquipStarLvSuitConfig(EquipNextWakeUpStarLv());
}
