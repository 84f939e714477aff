// How attributes read: as a number or in percent, as their table says.
#pragma once

#include <optional>
#include <span>
#include <string>

#include "config/rows/attribute.h"

using ResDef::ActorAttrAddType;
using ResDef::ActorAttrDataType;

struct AttrDisplayInfo {
  std::string iconName;
  std::string attrName;
  std::string strVal;
};

struct AttrHelper {
  static constexpr const char* kOneDecimal = "{0:0.#}";
  static constexpr const char* kWhole = "{0:0}";

  // None for an unknown attribute.
  static std::optional<AttrDisplayInfo> GetAttrDisplayInfo(const ResDef::ResAttrImpactData& attrImpactData);
  static std::optional<AttrDisplayInfo> GetAttrDisplayInfo(ActorAttrDataType dataType, float value,
                                                           ActorAttrAddType addType);

  // Empty for an unknown attribute.
  static std::string GetAttrValString(ActorAttrDataType dataType, float value, ActorAttrAddType addType,
                                      std::string_view format = kOneDecimal);
  static std::string GetAttrValString(float value, bool isPercent, std::string_view format = kOneDecimal);
  static std::string GetAttrValueStr(float value, bool isShowPercent) {
    return GetAttrValString(value, isShowPercent);
  }
  // Without an attribute the value is written as health is.
  static std::string GetAttrValueStr(float value, ActorAttrDataType dataType, bool isShowPercent);

  static std::string GetAttrNameByDataType(ActorAttrDataType dataType);
  // The first change of that attribute, or null.
  static const ResDef::ResAttrImpactData* GetAttrImpactData(std::span<const ResDef::ResAttrImpactData> list,
                                                            int32_t attrType);
};
