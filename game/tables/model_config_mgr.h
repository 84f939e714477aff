// What actors look like: their models, those of clothes and weapons, and the effects of fashion.
#pragma once

#include "base/number.h"
#include "config/rows/model.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class ModelConfigMgr : public Singleton<ModelConfigMgr> {
 public:
  ModelConfigMgr();
  // None for 0. Others that are missing are logged.
  Ptr<const ResDef::ModelConfig> GetModelConfig(uint32_t modelID);
  // 0 when this body has no such clothes. A body without a kind wears what men wear.
  uint32_t GetFashionModelId(ResDef::RoleBodyType bodyType, uint32_t clothId);
  Ptr<const ResDef::PlayerModelPairConfig> GetFashionModelPairConfig(ResDef::RoleBodyType bodyType,
                                                                     uint32_t clothId) {
    return m_dictPlayerModelPair.TryGetValue(ResBinUtil::Make64Key(ToInt(bodyType), clothId));
  }
  Ptr<const ResDef::WeaponClothModelConfig> GetWeaponModelConfig(uint32_t modelID) {
    return m_dictWeaponModelConfig.TryGetValue(modelID, true);
  }
  RowList<ResDef::FashionKindEffectConfig> GetFashionKindEffectCfg(uint32_t id,
                                                                   ResDef::FashionEffectTypeShow fashionEffType);
  Ptr<const ResDef::FrameModelConfig> GetFrameModelConfig(uint32_t modelID);

 private:
  ResDictionary<uint32_t, ResDef::ModelConfig> m_dictModelConfig;
  ResDictionary<uint64_t, ResDef::PlayerModelPairConfig> m_dictPlayerModelPair;
  ResDictionary<uint32_t, ResDef::WeaponClothModelConfig> m_dictWeaponModelConfig;
  ResDictionaryList<uint32_t, ResDef::FashionKindEffectConfig> m_dictFashionKindEffectCfg;
  ResDictionary<uint32_t, ResDef::FrameModelConfig> m_dictFrameModelConfig;
};
