#include "ui/actor_attr/actor_attr_texts.h"

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity.h"
#include "config/rows/attribute.h"
#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "ui/attr/attr_helper.h"

namespace {
using BattleCore::ActorEntityType;

bool IsSpecial(int32_t dataType) { return dataType > ToInt(SpecialAttrDataType::None); }

// The tables word how far and how fast plants and pets attack: speed first, then range.
template <class Row>
std::string ShownValue(const Row& row, SpecialAttrDataType type) {
  if (!row) return "";
  return row->ShowAttrList[type == SpecialAttrDataType::AtkSpeed ? 0 : 1].ShowValue;
}
std::string ShownValue(const BattleCore::ActorEntity& entity, SpecialAttrDataType type) {
  switch (entity.ActorType()) {
    case ActorEntityType::ePlant:
      return ShownValue(PlantTables().GetPlantConfig(static_cast<int32_t>(entity.ActorConfigId())), type);
    case ActorEntityType::ePet: return ShownValue(PetTables().GetPetBaseCfg(entity.ActorConfigId()), type);
    default: return "";
  }
}

bool IsWorded(SpecialAttrDataType type) {
  return type == SpecialAttrDataType::AttackRange || type == SpecialAttrDataType::AtkSpeed;
}

ActorAttrText SpecialText(int32_t dataType, float value) {
  auto row = AttrDataConfigMgr::Instance().GetSpeicalAttrDataConfig(dataType);
  if (!row) return {};
  return {row->AttrShowName, AttrHelper::GetAttrValueStr(value, row->IsShowPercent == 1)};
}

ActorAttrText PlainText(int32_t dataType, float value) {
  auto type = static_cast<ResDef::ActorAttrDataType>(dataType);
  auto row = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(type);
  if (!row) return {};
  return {row->AttrShowName, AttrHelper::GetAttrValueStr(value, type, row->IsShowPercent == 1)};
}

float ValueOf(const BattleCore::ActorAttrData& attributes, int32_t dataType) {
  return attributes.GetAttr(static_cast<BattleCore::ActorAttrDataType>(dataType)).AsFloat();
}
}  // namespace

ActorAttrText ActorAttrTexts::GetEntityAttrData(const BattleActorAttrShowData& showData) {
  BattleCore::ActorEntity* entity = showData.Entity.Get();
  const BattleCore::ActorData* data = entity ? entity->Data : nullptr;
  if (!IsSpecial(showData.DataType)) {
    return PlainText(showData.DataType, data ? ValueOf(data->AttrData(), showData.DataType) : 0);
  }
  auto type = static_cast<SpecialAttrDataType>(showData.DataType);
  float value = 0;
  if (data && type == SpecialAttrDataType::CurHp) value = static_cast<float>(data->Hp());
  if (data && type == SpecialAttrDataType::TotalValidAtk) value = static_cast<float>(data->AttrData().Atk);
  ActorAttrText text = SpecialText(showData.DataType, value);
  if (IsWorded(type)) text.Value = entity ? ShownValue(*entity, type) : "";
  return text;
}

ActorAttrText ActorAttrTexts::GetConfigActorAttrData(const ConfigActorAttrShowData& showData) {
  const BattleCore::ActorAttrData* data = showData.AttrData;
  if (!IsSpecial(showData.DataType)) {
    return PlainText(showData.DataType, data ? ValueOf(*data, showData.DataType) : 0);
  }
  auto type = static_cast<SpecialAttrDataType>(showData.DataType);
  float value = 0;
  if (data && type == SpecialAttrDataType::CurHp) value = static_cast<float>(data->Hp);
  if (data && type == SpecialAttrDataType::TotalValidAtk) value = static_cast<float>(data->Atk);
  ActorAttrText text = SpecialText(showData.DataType, value);
  if (IsWorded(type)) text.Value = ShownValue(PlantTables().GetPlantConfig(showData.ActorID), type);
  return text;
}
