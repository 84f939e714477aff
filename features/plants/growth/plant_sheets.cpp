// The windows beside those in which plants grow: all attributes, what a plant becomes on the board, and what is
// new.
#include <cmath>

#include "client/audio/audio_sys.h"
#include "config/rows/build.h"
#include "config/rows/fashion.h"
#include "config/rows/handbook.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "config/rows/plant_growth.h"
#include "features/plants/growth/plant_windows.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/skins/fashion_info.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/plant_item/skill_item.h"
#include "ui/style/ui_common_cfg.h"

using Impact = ResDef::ResAttrImpactData;

// Picks the starting attributes that the plant's row marks for display. ShowBeginAttr runs
// parallel to BeginAttrList, so index i must mean the same attribute in both: types 5, 0 and 7
// with flags 1, 1 and 0 leave only type 5. The row gives the type and the way of adding, valueOf
// gives the number. PlantCfg must not be null.
List<Impact> ShownAttrs(const PlantData& plant, const std::function<float(int32_t type)>& valueOf) {
  List<Impact> shown;
  const auto& begin = plant.PlantCfg->BeginAttrList;
  for (size_t i = 0; i < static_cast<size_t>(begin.Count()); ++i) {
    if (plant.PlantCfg->ShowBeginAttr[i] != 1 || begin[i].DataType <= 0) continue;
    shown.push_back(begin[i]);
    // Overwrites the value in the copy; the table row keeps its own.
    shown.back().Value = valueOf(begin[i].DataType);
  }
  return shown;
}
// Keeps at most four decimals and drops trailing zeros: 1.50 becomes 1.5 and 2.0 becomes 2.
std::string DecimalText(float value) { return Format("{0:0.####}", value); }

// --- all attributes

namespace {
constexpr uint8_t kAdds = 1;  // ActorAttrAddType: a plain number; others are shares
constexpr int32_t kAttackShare = 201, kLifeShare = 203, kCritRatio = 13;

// Shares are kept as fractions, so 0.25 goes into the text as 25.
std::string PercentText(float share) { return G::R(20750203, share * 100); }
std::string ValueText(const Impact& attr) {
  return attr.AddType == kAdds ? DecimalText(attr.Value) : PercentText(attr.Value);
}
std::string IconOf(int32_t type) {
  auto row = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(type);
  return row ? row->Icon : "";
}

// Joins three sources in a fixed order: the marked starting attributes with their current values,
// the crit ratio, and ready-made rows from the plant's table.
List<AttrRowData> BasicRows(PlantData& plant) {
  // Leaves out what is inherited, which the window shows in groups of its own.
  GameActorAttrData own = plant.GetNoInheritanceAttrData();
  List<Impact> attrs = ShownAttrs(plant, [&](int32_t type) { return own.GetAttr(type); });
  float crit = own.GetAttr(kCritRatio);
  // The crit ratio is added by hand and only above zero. Any AddType but kAdds makes it a share,
  // so 0.15 is shown as 15 percent.
  if (crit > 0) {
    attrs.emplace_back();
    attrs.back().DataType = kCritRatio;
    attrs.back().AddType = 2;
    attrs.back().Value = crit;
  }
  List<AttrRowData> rows;
  for (const Impact& attr : attrs) {
    auto info = AttrHelper::GetAttrDisplayInfo(attr);
    if (!info) continue;
    // Plain numbers lose their fraction here, so 12.9 shows as 12, whereas ValueText keeps
    // decimals for the gifts.
    std::string value =
        attr.AddType == kAdds ? Format("{0}", static_cast<int32_t>(attr.Value)) : PercentText(attr.Value);
    rows.push_back({.Icon = info->iconName, .Name = info->attrName, .Value = value});
  }
  for (const auto& shown : plant.PlantCfg->ShowAttrList) {
    // A row of the table without a value text is left out.
    if (!shown.ShowValue.empty())
      rows.push_back({.Icon = shown.ShowIcon, .Name = shown.ShowName, .Value = shown.ShowValue});
  }
  return rows;
}

// What other things give to all plants, to plants of this element, and to plants of this size.
List<AttrRowData> GiftRows(const PlantData& plant) {
  // Compared with gift.extraType, so the values must stay 1, 2 and 3. A value that is neither
  // OfSize nor OfAll gets the element's text.
  enum { OfElement = 1, OfSize, OfAll };
  List<AttrRowData> rows;
  if (!CurPlayer()) return rows;
  for (const ExtraGlobalAttrData& gift : CurPlayer()->PlantDataMgr->GetPlantExtraGlobalAttrList(
           plant.PlantCfg->MagicType, plant.PlantCfg->GridCnt)) {
    for (const Impact& attr : gift.attrData) {
      auto info = AttrHelper::GetAttrDisplayInfo(attr);
      if (!info) continue;
      // The meaning of extraParam depends on extraType: with type 2 and parameter 4 the name
      // speaks of size 4, while with type 1 the parameter is an element whose name is looked up.
      // For all plants it isn't used.
      std::string name = gift.extraType == OfAll ? G::R(21001180, info->attrName)
                         : gift.extraType == OfSize
                             ? G::R(20750205, gift.extraParam, info->attrName)
                             : G::R(20750204, UICommonCfg::GetMagicDescName(gift.extraParam), info->attrName);
      rows.push_back({.Icon = info->iconName, .Name = name, .Value = ValueText(attr)});
    }
  }
  return rows;
}

// Tells what share a hybrid takes from each parent. The shares in the level rows are increments
// and are summed: rows of 0.1 and 0.05 make 0.15, shown as 15 percent.
List<AttrRowData> ParentRows(const PlantData& plant) {
  List<AttrRowData> rows;
  auto entry = TuJianTables().GetHybridPlantTuJianCfg(plant.PlantID);
  float share1 = 0, share2 = 0;
  const int32_t reached = std::max(plant.PlantLevel, 1);  // of a missing parent the first level counts
  for (auto level : PlantTables().GetAllHybridUpLevelConfigByPlantId(plant.PlantID, reached)) {
    share1 += level->InheritAttr[0].FormulaPlantId1;
    share2 += level->InheritAttr[0].FormulaPlantId2;
  }
  // Without a handbook entry the parents are unknown, and the group stays empty.
  if (!entry) return rows;
  for (auto [parent, share] : {std::pair{entry->RelationPlantID_1, share1}, {entry->RelationPlantID_2, share2}}) {
    auto row = PlantTables().GetPlantConfig(parent);
    // A parent without a row in the plant table is skipped; the other one is still listed.
    if (row) rows.push_back({.Name = G::R(20750206, row->Name), .Value = PercentText(share)});
  }
  return rows;
}
}  // namespace

void PlantAttrGroup::Show(std::string_view title, const List<AttrRowData>& rows) {
  m_textTitle->SetText(title);
  ShowAll(m_rows, rows, m_go, m_itemRow);
}

void PlantAttrInfoUI::Init(const Ref<PlantData>& plant) {
  constexpr int32_t kOwn = 21960003, kOfHero = 21960004, kGifts = 21960005, kOfParents = 21960006,
                    kShares = 21180030;
  // Leaves the window as it is. The helpers below dereference PlantCfg without asking again, so
  // this check guards them too.
  if (!plant || !plant->PlantCfg) return;
  struct Group {
    int32_t Title;
    List<AttrRowData> Rows;
  };
  // Every plant gets the group of its own attributes. A normal plant adds the hero's part, gifts
  // and shares; a hybrid adds only its parents.
  std::vector<Group> groups{{kOwn, BasicRows(*plant)}};
  if (plant->IsNormal()) {
    const ResDef::PlantConfig& row = *plant->PlantCfg;
    auto share = [&](int32_t type) {
      // The shown share is scaled by the plant's size and quality: 0.1 with a GridRatio of 2 and a
      // QualityRatio of 1.5 gives 0.3, or 30 percent.
      return PercentText(plant->GetAttrValue(type) * row.GridRatio * row.QualityRatio);
    };
    auto whole = [](float value) { return Format("{0}", static_cast<int32_t>(value)); };
    std::string attack = IconOf(kAttackShare), life = IconOf(kLifeShare);
    groups.push_back({kOfHero,
                      {{.Icon = attack, .Name = G::R(21006016), .Value = whole(plant->ShowInheritAtkVal)},
                       {.Icon = life, .Name = G::R(21006017), .Value = whole(plant->ShowInheritHpVal)}}});
    groups.push_back({kGifts, GiftRows(*plant)});
    groups.push_back({kShares,
                      {{.Icon = attack, .Name = G::R(20750207), .Value = share(kAttackShare)},
                       {.Icon = life, .Name = G::R(20750208), .Value = share(kLifeShare)}}});
  } else {
    groups.push_back({kOfParents, ParentRows(*plant)});
  }
  ShowAll(m_groups, groups, m_tfGroups, m_itemGroup,
          [&](auto& item, auto& group) { item.Show(G::R(group.Title), group.Rows); });
  m_textDes->SetText(G::R(plant->IsNormal() ? 20750201 : 20750202));
}

// --- on the board

void PlantAdvancedUI::OnAsked(const std::vector<int32_t>& numbers) {
  // The first number is the plant, the second its skin. With one number the skin is 0; with none,
  // nothing is filled.
  if (!numbers.empty()) Init(numbers[0], numbers.size() > 1 ? static_cast<uint32_t>(numbers[1]) : 0);
}
void PlantAdvancedUI::Init(int32_t plantID, uint32_t fashionId) {
  auto view = PlantTables().GetPlantViewConfig(plantID);
  if (!view) return;
  // Only looks with a book icon count as levels. The items are then numbered from 1 without gaps,
  // so looks without an icon must stand at the end: two with icons and one without give levels 1
  // and 2.
  auto levels = static_cast<int32_t>(std::count_if(view->ViewInfo.begin(), view->ViewInfo.end(),
                                                   [](const auto& look) { return !look.BookIcon.empty(); }));
  AdjustIconNum(m_itemAdvList, levels, m_tfAdvContent, m_itemAdv);
  for (size_t i = 0; i < m_itemAdvList.size(); ++i) {
    m_itemAdvList[i]->InitItem(plantID, static_cast<int32_t>(i) + 1, true, fashionId);
  }
  // Looks up the formulas under this plant's id; the block is hidden when there are none.
  auto formulas = TuJianTables().GetHybridPlantTuJianBySubID(plantID);
  m_goHybrid->SetActive(!formulas.empty());
  ShowAll(m_itemHybridContentList, formulas, m_goHybrid, m_itemHybridContent,
          [&](auto& item, auto& formula) { item.InitItem(formula, false, TuJianScene::Normal, fashionId); });
}

// --- what is new

void PlantSkillUnLockUI::SetValue(uint32_t buildId, bool isPassive) {
  auto build = SkillConfigMgr::Instance().GetBuildConfig(buildId);
  if (!build) return;
  // The description is a pattern filled with the build's values first; for a passive skill the
  // finished text then goes into a second one.
  std::string text = Format(build->Desc, build->DescVal);
  m_textName->SetText(build->Name);
  m_textDec->SetText(isPassive ? G::R(21001090, text) : text);
  CreateWidget<SkillItem>(m_itemSkill)->Init(build, false, false, true);
}

void HybridPlantUnlockUI::OnCreate() {
  constexpr int32_t kSound = 255;
  AudioSys::GameMgr().PlayAudioEffect(kSound);
}
void HybridPlantUnlockUI::OnDestroy() {
  // Ends the voice that Show started, so that it doesn't go on after the window is gone.
  AudioSys::GameMgr().StopPlantWordAudio();
  Celebration::OnDestroy();
}

void HybridPlantUnlockUI::InitUI(int32_t plantID) {
  auto plant = PlantTables().GetPlantConfig(plantID);
  if (!plant) return;
  // A missing row gives an empty name, which later makes Show hide the formula.
  auto iconOf = [](int32_t parent) {
    auto row = PlantTables().GetPlantConfig(parent);
    return row ? row->Icon : "";
  };
  auto entry = TuJianTables().GetHybridPlantTuJianCfg(plantID);
  const auto quality = static_cast<int32_t>(plant->Quality);
  Show(*plant, {plant->Name, PlantUIHelper::GetTitleTags(plant->TitleTag), static_cast<int32_t>(plant->MagicType),
                plant->ModelID, quality, UICommonCfg::GetHybridPlantQualityImgNameK(quality),
                entry ? iconOf(entry->RelationPlantID_1) : "", entry ? iconOf(entry->RelationPlantID_2) : ""});
}

void HybridPlantUnlockUI::InitFashionUI(const Ref<FashionInfo>& info) {
  FashionConfigMgr& skins = FashionTables();
  // Each lookup passes a null on to the next, from skin info to skin to plant, so the one check
  // below covers all three.
  auto skin = info ? skins.GetFashionConfig(info->FashionID()) : nullptr;
  auto plant = skin ? PlantTables().GetPlantConfig(static_cast<int32_t>(skin->FashionPlantID)) : nullptr;
  if (!plant) return;
  constexpr int32_t kNewSkin = 21960007;
  m_textTitle->SetText(G::R(kNewSkin));
  auto iconOf = [&](int32_t id) {
    auto row = skins.GetFashionConfig(static_cast<uint32_t>(id));
    return row ? row->IconMale : "";
  };
  // Here the parents are skins, not plants, so their pictures come from the skin table. A skin
  // without such a pair gets two empty names and no formula.
  auto parents = skins.GetBridPlantFashionConfigByFashionID(static_cast<int32_t>(skin->FashionID));
  // Normal plants and hybrids have separate quality pictures, so the skin's type picks the set.
  const bool isOfNormalPlant = skin->FashionType == static_cast<int32_t>(ResDef::FashionType::PlantFashionType);
  Show(
      *plant,
      {skin->Name, plant->TitleTag[0].tagName, static_cast<int32_t>(skin->MagicType), skin->ModelID, skin->Quality,
       isOfNormalPlant ? UICommonCfg::GetPlantQualityImgNameJ(skin->Quality)
                       : UICommonCfg::GetHybridPlantQualityImgNameK(skin->Quality),
       parents ? iconOf(parents->MainPlantFashionID) : "", parents ? iconOf(parents->VicePlantFashionID) : ""});
}

// Common end of InitUI and InitFashionUI. Name, element, quality, tags, model and pictures come
// from shown, but the shape and the voice come from the plant, so a skin keeps those of the plant
// it belongs to.
void HybridPlantUnlockUI::Show(const ResDef::PlantConfig& plant, const Shown& shown) {
  m_textPlantName->SetText(shown.Name);
  CreateWidgetByType<PlantAttrTypeItem>(m_tfAttrType)->ShowElement(shown.MagicType);
  UISpriteHelper::SetSprite(m_imgPlantPz, shown.QualityPicture);
  m_textQuality->SetText(UICommonCfg::GetQualityName(shown.Quality));
  m_imgPlantGrid->SetActive(!plant.BoxShape.empty());
  UISpriteHelper::SetSprite(m_imgPlantGrid, plant.BoxShape);
  m_textAttrTag->SetText(shown.Tags);
  ShowFigure(*this, m_actorModel, m_tfModeNode, {.Model = shown.Model});
  // Both pictures are needed: with only one parent known, the whole formula is hidden.
  m_goFormula->SetActive(!shown.Picture1.empty() && !shown.Picture2.empty());
  UISpriteHelper::SetSprite(m_imgPlant1, shown.Picture1);
  UISpriteHelper::SetSprite(m_imgPlant2, shown.Picture2);
  // Started once the window is filled; OnDestroy stops it.
  AudioSys::GameMgr().PlayPlantWordAudio(plant.PlantID);
}
