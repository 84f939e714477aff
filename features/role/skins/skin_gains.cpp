#include "features/role/skins/skin_gains.h"

#include "base/format.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/style/ui_common_cfg.h"

using Impact = ResDef::ResAttrImpactData;

namespace {
constexpr uint8_t kOneElement = 1, kAllPlants = 3;  // ExtraAttrTarget
constexpr int32_t kElementText = 20290034, kPlus = 21001096;

std::string Plus(const Impact* attr) {
  auto info = attr ? AttrHelper::GetAttrDisplayInfo(*attr) : std::nullopt;
  return info ? G::R(kPlus, info->strVal) : "";
}
// What the star gives to plants.
const Impact* Gift(SkinStar star) {
  return star && star->ExtraAttrTarget != 0 && star->ExtraAttr[0].DataType != 0 ? &star->ExtraAttr[0] : nullptr;
}
void Add(List<AttrRowData>& rows, const Impact& now, const std::string& forWhom = {},
         const Impact* next = nullptr) {
  auto info = AttrHelper::GetAttrDisplayInfo(now);
  if (!info) return;
  rows.push_back(
      {.Icon = info->iconName, .Name = forWhom + info->attrName, .Value = Plus(&now), .Next = Plus(next)});
}
}  // namespace

List<AttrRowData> SkinAttributes(const FashionInfo& skin, bool withStar) {
  List<AttrRowData> rows;
  SkinStar star = withStar ? skin.FashionCfgData.FashionUpStarConfig : nullptr;
  if (star) {
    for (const Impact& attr : star->ImpactData) {
      if (attr.DataType != 0) Add(rows, attr);
    }
  }
  Ptr<const ResDef::FashionConfig> row = skin.FashionCfgData.FashionConfig;
  if (!row) return rows;
  for (const auto& told : row->ShowAttrList) {
    if (!told.ShowName.empty())
      rows.push_back({.Icon = told.ShowIcon, .Name = told.ShowName, .Value = told.ShowValue});
  }
  if (const Impact* gift = Gift(star)) {
    Add(rows, *gift,
        star->ExtraAttrTarget == kAllPlants ? G::R(texts::kAllPlants)
        : star->ExtraAttrTarget == kOneElement
            ? G::R(kElementText, UICommonCfg::GetMagicDescName(static_cast<int32_t>(row->MagicType)))
            : "");
  }
  return rows;
}

List<AttrRowData> StarGains(SkinStar now, SkinStar next) {
  List<AttrRowData> rows;
  if (!now || !next) return rows;
  for (const Impact& attr : now->ImpactData) {
    if (attr.DataType != 0) Add(rows, attr, {}, AttrHelper::GetAttrImpactData(next->ImpactData, attr.DataType));
  }
  if (const Impact* gift = Gift(now); gift && now->ExtraAttrTarget == kAllPlants) {
    Add(rows, *gift, G::R(texts::kAllPlants), Gift(next));
  }
  return rows;
}

static Ptr<const ResDef::BuildConfig> Build(uint32_t id) {
  return id != 0 ? SkillConfigMgr::Instance().GetBuildConfig(id) : nullptr;
}
Ptr<const ResDef::BuildConfig> SkillOf(SkinStar star) { return star ? Build(star->BuildID) : nullptr; }
Ptr<const ResDef::BuildConfig> OwnSkillOf(SkinStar star) { return star ? Build(star->ExcBuildID) : nullptr; }
