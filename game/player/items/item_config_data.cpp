#include "game/player/items/item_config_data.h"

#include <memory>
#include <unordered_map>

#include "game/player/current_player.h"
#include "game/player/items/item_views.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"

namespace {
// Some things look different on women. Asked anew each time: a role may change.
const std::string& IconOfBody(const std::string& man, const std::string& woman) {
  bool isWoman = CurPlayer() && CurPlayer()->BodyType == RoleBodyType::ROLE_BODY_FEMALE;
  return isWoman && !woman.empty() ? woman : man;
}
}  // namespace

std::string GoodsConfigData::IconName() const {
  return m_goodsCfg ? IconOfBody(m_goodsCfg->IconName_Man, m_goodsCfg->IconName_Women) : "";
}

std::span<const uint32_t> GoodsConfigData::GetWayList() const {
  if (!m_goodsCfg) return {};
  return m_goodsCfg->GetWayID;
}

Ptr<const ResDef::ItemFuncData> GoodsConfigData::ItemFuncData() const {
  return m_goodsCfg ? &m_goodsCfg->Func : nullptr;
}

int32_t GoodsConfigData::WearMinLv() const {
  return m_goodsCfg && m_goodsCfg->UseLevel != 0 ? static_cast<int32_t>(m_goodsCfg->UseLevel) : 1;
}

std::string EquipConfigData::IconName() const {
  return m_equipCfg ? IconOfBody(m_equipCfg->Icon, m_equipCfg->IconFemale) : "";
}

std::string EquipConfigData::Desc() const {
  return m_equipCfg ? TextConfigMgr::GetText(static_cast<int32_t>(m_equipCfg->DescriptionTextId)) : "";
}

int32_t EquipConfigData::WearMinLv() const { return m_equipCfg ? std::max(m_equipCfg->WearMinLv, 1) : 1; }

std::span<const uint32_t> FuWenConfigData::GetWayList() const {
  if (!m_fuWenBaseCfg) return {};
  return m_fuWenBaseCfg->GetWayID;
}

namespace {
// The first table that knows the id decides what it is.
std::unique_ptr<ItemConfigData> MakeView(uint32_t id) {
  ItemConfigMgr& items = ItemTables();
  if (auto goods = items.GetGoodsConfig(id)) return std::make_unique<GoodsConfigData>(goods);
  if (auto equip = items.GetEquipCfg(id)) return std::make_unique<EquipConfigData>(equip);
  if (auto gem = items.GetGemBaseConfig(static_cast<int32_t>(id))) return std::make_unique<GemConfigData>(gem);
  if (auto rune = FuWenTables().GetFuWenBaseCfg(id)) return std::make_unique<FuWenConfigData>(rune);
  return nullptr;
}
}  // namespace

Ptr<const ItemConfigData> ItemConfigDataMgr::GetItemConfig(uint32_t itemID) {
  // Like the rows they show, the views are never freed: callers may keep them until the process ends.
  static auto& s_views = *new std::unordered_map<uint32_t, std::unique_ptr<const ItemConfigData>>;
  if (auto known = s_views.find(itemID); known != s_views.end()) return known->second.get();
  std::unique_ptr<ItemConfigData> made = MakeView(itemID);
  if (!made) return nullptr;
  return (s_views[itemID] = std::move(made)).get();
}
