#include "ui/attr/attr_helper.h"

#include "base/format.h"
#include "core/math/qex_math.h"
#include "game/tables/attr_data_config_mgr.h"

static AttrDataConfigMgr::Attr RowOf(ActorAttrDataType dataType) {
  return AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(dataType);
}

static std::optional<AttrDisplayInfo> Info(ActorAttrDataType dataType, float value, ActorAttrAddType addType,
                                           std::string_view format) {
  AttrDataConfigMgr::Attr row = RowOf(dataType);
  if (!row) return std::nullopt;
  return AttrDisplayInfo{row->Icon, row->AttrShowName,
                         AttrHelper::GetAttrValString(dataType, value, addType, format)};
}

std::optional<AttrDisplayInfo> AttrHelper::GetAttrDisplayInfo(const ResDef::ResAttrImpactData& attrImpactData) {
  return Info(static_cast<ActorAttrDataType>(attrImpactData.DataType), attrImpactData.Value,
              static_cast<ActorAttrAddType>(attrImpactData.AddType), kOneDecimal);
}
std::optional<AttrDisplayInfo> AttrHelper::GetAttrDisplayInfo(ActorAttrDataType dataType, float value,
                                                              ActorAttrAddType addType) {
  return Info(dataType, value, addType, kWhole);
}

std::string AttrHelper::GetAttrValString(ActorAttrDataType dataType, float value, ActorAttrAddType addType,
                                         std::string_view format) {
  AttrDataConfigMgr::Attr row = RowOf(dataType);
  if (!row) return "";
  bool isNumber = addType == ActorAttrAddType::ABSOLUTE_VAL && row->IsShowPercent != 1;
  return GetAttrValString(value, !isNumber, format);
}

std::string AttrHelper::GetAttrValString(float value, bool isPercent, std::string_view format) {
  float rounded = QexMath::NormalizeFloat(value);
  return isPercent ? Format(format, rounded * 100) + "%" : Format(format, rounded);
}

std::string AttrHelper::GetAttrValueStr(float value, ActorAttrDataType dataType, bool isShowPercent) {
  return GetAttrValString(dataType == ActorAttrDataType::None ? ActorAttrDataType::Hp : dataType, value,
                          isShowPercent ? ActorAttrAddType::SUM_PERCENT_VAL : ActorAttrAddType::ABSOLUTE_VAL);
}

std::string AttrHelper::GetAttrNameByDataType(ActorAttrDataType dataType) {
  AttrDataConfigMgr::Attr row = RowOf(dataType);
  return row ? row->AttrShowName : "";
}

const ResDef::ResAttrImpactData* AttrHelper::GetAttrImpactData(std::span<const ResDef::ResAttrImpactData> list,
                                                               int32_t attrType) {
  for (const ResDef::ResAttrImpactData& change : list) {
    if (change.DataType == attrType) return &change;
  }
  return nullptr;
}
