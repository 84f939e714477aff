/*
 * Collects changes of attributes for the actor and for single skills, and works out final values
 * from them. The order is ClearAttrImpact, then AddAttrImpact as often as needed, then
 * RefreshAttr; until that last step the final values stay as they were.
 */
#include "game/player/attributes/actor_attr_data_mgr.h"

#include "config/rows/goods.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "proto/item.h"

void IndependentAttrDataMgr::ClearAttrImpact() {
  m_attrData.m_baseImpactMgr.ClearImpact();
  // The entries of the skills stay and lose only their changes, so RefreshAttr still reaches them
  // and brings their final values back to 0.
  for (auto& [skill, data] : m_dicSkillAttrData) data.m_baseImpactMgr.ClearImpact();
}
void IndependentAttrDataMgr::AddAttrImpact(uint32_t attrLibraryID) {
  for (Ptr<const ResDef::CommAttrLibConfig> row : AttrDataConfigMgr::Instance().GetCommAttrLibCfg(attrLibraryID)) {
    m_attrData.m_baseImpactMgr.AddAttrImpact(row->AttrData);
  }
}
void IndependentAttrDataMgr::AddAttrImpact(const ResDef::ResAttrImpactData& row, int32_t skillID) {
  if (skillID == 0) return;
  IndependentAttrData& data = skillID < 0 ? m_attrData : GetOrCreateSkillAttrData(static_cast<uint32_t>(skillID));
  data.m_baseImpactMgr.AddAttrImpact(row);
}
void IndependentAttrDataMgr::RefreshAttr() {
  m_attrData.RefreshAttr();
  for (auto& [skill, data] : m_dicSkillAttrData) data.RefreshAttr();
}

void ActorAttrDataMgr::UpdateGemAttr() {
  GemAttr.ClearAttrImpact();
  Ref<net::CSGemPageData> page =
      CurPlayer() ? CurPlayer()->EquipData->GetGemPageData(CurPlayer()->EquipData->CurSelectPage()) : nullptr;
  // Without a login or a page nothing is added, but RefreshAttr still runs below, so the gains of
  // earlier gems go away.
  for (int32_t i = 0; page && i < page->GemPageEquipCnt; ++i) {
    const net::CSEquipGemData& gems = *page->GemPageEquipData[i];
    for (const auto& entry : Entries(gems.GemList, gems.GemCnt)) {
      auto id = static_cast<int32_t>(entry->GemData->ItemID);
      Ptr<const ResDef::GemBaseConfig> gem = ItemTables().GetGemBaseConfig(id);
      if (!gem) continue;
      // -1 means the actor himself; with 0 the row would be ignored.
      GemAttr.AddAttrImpact(gem->Attr, -1);
      GemAttr.AddAttrImpact(gem->AttrLibraryID);
    }
  }
  GemAttr.RefreshAttr();
}
