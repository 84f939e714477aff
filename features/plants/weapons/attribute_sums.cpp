#include "features/plants/weapons/attribute_sums.h"

#include "base/dict.h"
#include "base/format.h"
#include "config/rows/build.h"
#include "config/rows/divine_beast.h"
#include "config/rows/fashion.h"
#include "config/rows/plant_weapon.h"
#include "config/rows/title.h"
#include "game/player/attributes/actor_attributes.h"
#include "game/player/beasts/sheng_wu_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/plant_weapons/plant_exc_weapon_data_mgr.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/plant_exc_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/fashion.h"
#include "ui/attr/attr_helper.h"
#include "ui/style/ui_common_cfg.h"

namespace {
constexpr auto kClothes = ResDef::FashionType::ClothFashionType, kGuns = ResDef::FashionType::GunFashionType;

struct Sum {
  void Add(std::span<const ResDef::ResAttrImpactData> attrs) { m_all->AddAttrImpact(attrs); }
  void Add(const ResDef::ResAttrImpactData& attr) { m_all->AddAttrImpact(attr); }
  void AddTo(List<AttrRowData>& rows, std::string_view whose) const {
    for (const auto& attr : m_all->listEffect()) {
      auto info = AttrHelper::GetAttrDisplayInfo(attr);
      if (info)
        rows.push_back(
            {.Icon = info->iconName, .Name = std::string(whose) + info->attrName, .Value = "+" + info->strVal});
    }
  }

 private:
  Ref<ActorAttrImpactMgr> m_all = MakeRef<ActorAttrImpactMgr>();
};

bool IsShare(const ResDef::ResAttrImpactData& attr) {
  auto row = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attr.DataType);
  return attr.AddType != static_cast<uint8_t>(ActorAttrAddType::ABSOLUTE_VAL) || (row && row->IsShowPercent == 1);
}

// What the guns in the slots of the player's present plan can do.
std::vector<std::string> SkillsInSlots(const PlayerFashionData& skins) {
  constexpr size_t kPlaces = 3;
  FashionConfigMgr& tables = FashionTables();
  uint32_t plan = skins.GetUsingPlanIDByFashionType(kGuns);
  std::vector<std::string> skills;
  for (int32_t slot : tables.GetSlotIDListByFashionType(kGuns)) {
    const auto& places = tables.GetSubSlotCfgListBySlotID(slot, kGuns);
    for (size_t i = 0; i < std::min(places.size(), kPlaces); ++i) {
      auto entry = skins.GetFashionSlotEntry(slot, places[i]->SlotSubID, kGuns, plan);
      auto skin = entry ? skins.GetFashionInfoByID(entry->FashionID) : nullptr;
      auto star = skin ? skin->FashionCfgData.FashionUpStarConfig : nullptr;
      auto build = star && star->BuildID != 0 ? SkillConfigMgr::Instance().GetBuildConfig(star->BuildID) : nullptr;
      if (build) skills.push_back(Format(build->Desc, build->DescVal));
    }
  }
  return skills;
}

// What skins give to plants.
struct Gifts {
  Sum Values;
  float Share = 0;  // of whatever attribute
};

// The name of the plants that get a skin's gift: all, or those of its element.
std::string PlantsFor(const ResDef::FashionConfig& skin, const ResDef::FashionUpStarConfig& star) {
  constexpr int32_t kOfElement = 20290034;
  const bool isForElement = star.ExtraAttrTarget == ToInt(ResDef::ExtraAttrTargetType::SAME_ESSENCE_TYPE);
  return isForElement ? G::R(kOfElement, UICommonCfg::GetMagicDescName(static_cast<int32_t>(skin.MagicType)))
                      : G::R(texts::kAllPlants);
}
}  // namespace

void GunAttrDetailUI::OnAsked(const std::vector<int32_t>& numbers) {
  constexpr int32_t kBeasts = 3;
  if (numbers.size() < 2) return;
  numbers[0] == kBeasts ? InitShengWu() : Init(static_cast<GunAttrDetailUIType>(numbers[0]), numbers[1]);
}

void GunAttrDetailUI::Init(GunAttrDetailUIType type, int32_t fashionType) {
  constexpr int32_t kGunSums = 20290040, kClothesSums = 20290039;
  bool areGuns = type == GunAttrDetailUIType::GUN;
  m_textTitle->SetText(G::R(areGuns ? kGunSums : kClothesSums));
  if (!CurPlayer()) return;
  const PlayerFashionData& skins = *CurPlayer()->FashionData;
  Sum sum;
  Dict<std::string, Gifts> toPlants;
  for (const auto& skin : skins.GetFashionInfosByFashionType(areGuns ? kGuns : kClothes, true, true)) {
    auto star = skin->FashionCfgData.FashionUpStarConfig;
    if (!star) continue;
    sum.Add(star->ImpactData);
    if (star->ExtraAttrTarget == 0) continue;
    auto gift = std::find_if(star->ExtraAttr.begin(), star->ExtraAttr.end(),
                             [](const auto& attr) { return attr.DataType != 0; });
    if (gift == star->ExtraAttr.end()) continue;
    Gifts& gifts = toPlants[PlantsFor(*skin->FashionCfgData.FashionConfig, *star)];
    IsShare(*gift) ? void(gifts.Share += gift->Value) : gifts.Values.Add(*gift);
  }
  List<AttrRowData> rows;
  sum.AddTo(rows, "");
  for (const auto& [plants, gifts] : toPlants) {
    gifts.Values.AddTo(rows, plants);
    if (gifts.Share > 0)
      rows.push_back({.Name = plants, .Value = Format("+{0}%", static_cast<int32_t>(gifts.Share * 100))});
  }
  ShowRows(rows);
  ShowSkills("", fashionType == ToInt(kGuns) ? SkillsInSlots(skins) : std::vector<std::string>());
}

void GunAttrDetailUI::InitShengWu() {
  m_textTitle->SetText(G::R(21130001));
  Sum sum;
  std::vector<std::string> skills;
  for (const auto& beast : ShengWuDataMgr::Instance().GetAllShengWuData()) {
    auto level = beast->ConfigData.CurLevelConfig;
    auto star = beast->ConfigData.CurStarConfig;
    if (!beast->IsActive || !beast->IsSvrActive) continue;
    if (level) sum.Add(level->ShengWuRoleAttr);
    if (!star) continue;
    sum.Add(star->ShengWuUpStarAttr);
    auto build = SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(star->BuildID));
    if (build) skills.push_back(Format(build->Desc, build->DescVal));
  }
  List<AttrRowData> rows;
  sum.AddTo(rows, "");
  ShowRows(rows);
  ShowSkills(G::R(20160034), skills);
}

void GunAttrDetailUI::InitExcWeapon() {
  constexpr int32_t kAllPlants = 21002026, kMine = 21180016;
  m_textTitle->SetText(G::R(21210053));
  if (!CurPlayer()) return;
  PlantExcConfigMgr& tables = PlantExcTables();
  const PlantExcWeaponDataMgr& weapons = *CurPlayer()->PlantExcWeaponDataMgr;
  Sum plants, mine;
  auto add = [&](const auto& row) {
    if (!row) return;
    plants.Add(row->ExtraAttr);
    mine.Add(row->RoleAttr);
  };
  for (const auto& [plant, weapon] : weapons.Data()) {
    if (!weapon->IsActive()) continue;
    add(weapon->ExclusiveCfg);
    add(tables.GetPlantExcStarCfgByPlantId(plant, weapon->ExclusiveStar));
    add(tables.GetPlantExcWeaponUpLevelConfig(weapon->ExclusiveLev));
  }
  add(tables.GetPlantExclusiveCollectLevel(weapons.CollectLevel));
  add(tables.GetPlantExclusiveCollectStar(weapons.CollectStar));
  List<AttrRowData> rows;
  plants.AddTo(rows, G::R(kAllPlants));
  mine.AddTo(rows, G::R(kMine));
  ShowRows(rows);
  ShowSkills("", {});
}

void GunAttrDetailUI::ShowSkills(std::string_view whose, const std::vector<std::string>& texts) {
  constexpr int32_t kSkills = 21001093;
  m_textSkills->SetActive(!texts.empty());
  m_textSkills->SetText(std::string(whose) + G::R(kSkills));
  ShowTexts(*this, m_skills, m_tfSkills, m_itemSkillRow, texts);
  m_textNone->SetActive(m_rows.empty() && texts.empty());
}
void GunAttrDetailUI::ShowRows(const List<AttrRowData>& rows) { ShowAll(m_rows, rows, m_tfRows, m_itemRow); }
