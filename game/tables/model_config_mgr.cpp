/*
 * Finds the models of actors, clothes, weapons and frames by id, and the effects of fashion by id
 * and place of display. Clothes take two steps: body and cloth id lead to a pair row, whose
 * ModelID is the result.
 */
#include "game/tables/model_config_mgr.h"

using ResDef::RoleBodyType;

// GetFashionModelPairConfig has to pack body and cloth id in this same order, or its lookups miss.
ModelConfigMgr::ModelConfigMgr()
    : m_dictModelConfig(&ResDef::ModelConfig::ModelID),
      m_dictPlayerModelPair([](auto& row) { return ResBinUtil::Make64Key(row.BodyType, row.ClothId); }),
      m_dictWeaponModelConfig(&ResDef::WeaponClothModelConfig::ModelID),
      m_dictFashionKindEffectCfg(&ResDef::FashionKindEffectConfig::ID),
      m_dictFrameModelConfig(&ResDef::FrameModelConfig::ModelID) {}

Ptr<const ResDef::ModelConfig> ModelConfigMgr::GetModelConfig(uint32_t modelID) {
  if (modelID == 0) return nullptr;
  // Looked up silently, because the error below reports a missing row with its id.
  const Ptr<const ResDef::ModelConfig> row = m_dictModelConfig.TryGetValue(modelID, true);
  if (!row) VqLogger::Error("get model config failed, id {0}", modelID);
  return row;
}

uint32_t ModelConfigMgr::GetFashionModelId(RoleBodyType bodyType, uint32_t clothId) {
  // Replaced before the key is built, since the body is part of it.
  if (bodyType == RoleBodyType::ROLE_BODY_NONE) bodyType = RoleBodyType::ROLE_BODY_MALE;
  const Ptr<const ResDef::PlayerModelPairConfig> row = GetFashionModelPairConfig(bodyType, clothId);
  return row ? row->ModelID : 0;
}

RowList<ResDef::FashionKindEffectConfig> ModelConfigMgr::GetFashionKindEffectCfg(
    uint32_t id, ResDef::FashionEffectTypeShow fashionEffType) {
  RowList<ResDef::FashionKindEffectConfig> found;
  for (Ptr<const ResDef::FashionKindEffectConfig> row : m_dictFashionKindEffectCfg.Rows(id)) {
    // One id can have several rows; those whose IsUI equals the wanted type stay, in their order.
    if (row->IsUI == ToInt(fashionEffType)) found.push_back(row);
  }
  return found;
}

Ptr<const ResDef::FrameModelConfig> ModelConfigMgr::GetFrameModelConfig(uint32_t modelID) {
  const Ptr<const ResDef::FrameModelConfig> row = m_dictFrameModelConfig.TryGetValue(modelID, true);
  if (!row) VqLogger::Error("get frame model config failed, id {0}", modelID);
  return row;
}
