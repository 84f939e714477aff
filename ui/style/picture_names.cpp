// The pictures of qualities, ranks, buttons and elements.
#include "config/rows/attribute.h"
#include "config/rows/equip.h"
#include "game/player/items/item_info.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "ui/style/ui_common_cfg.h"

namespace {
using Names = std::initializer_list<const char*>;

// The name for `value`: the first one stands for the value `first`, and `otherwise` for values without a name.
std::string Pick(int32_t value, int32_t first, Names names, const char* otherwise) {
  // The difference is taken in 64 bits because 32 can't hold it for extreme values, such as the
  // smallest int32_t minus 3. A value below `first` gives a negative index and so `otherwise`.
  // With five names from 3 on, the value 5 has index 2 and gets the third name.
  int64_t index = int64_t{value} - first;
  return index >= 0 && index < static_cast<int64_t>(names.size()) ? names.begin()[index] : otherwise;
}

// The name with the number behind it; `otherwise` for numbers that have no picture.
std::string Numbered(std::string_view name, int32_t value, int32_t first, int32_t last, int32_t otherwise) {
  // Both ends belong to the range, and a value outside isn't moved to the nearer end but replaced:
  // for 1 to 7 with `otherwise` 1, the value 9 becomes 1 and not 7.
  return Format("{0}{1}", name, value >= first && value <= last ? value : otherwise);
}

constexpr int32_t kFirstAttack = 51;     // the attack attributes of the elements 1 to 6 follow each other
constexpr int32_t kFirstAddition = 61;   // and so do the attributes that are added to them
constexpr int32_t kSpecialAttr = 10000;  // attributes above it belong to no actor

// The conversions below share this check, so a magic type outside 1 to 6 never reaches their
// arithmetic and becomes 0 instead of a neighbouring attribute.
bool IsElement(int32_t magicType) { return magicType >= 1 && magicType <= 6; }
}  // namespace

// Quality 0 is an empty frame of its own. It has to be caught first, as Numbered would turn it
// into pz_A1 like other values out of range.
std::string UICommonCfg::GetItemQualityImgName(int32_t quality) {
  return quality == 0 ? "ty_qualtiyframe_empty" : Numbered("pz_A", quality, 1, 7, 1);
}
// The picture numbers lag two behind the qualities: 3 gets pz_P1 and 7 gets pz_P5. Lower and
// higher values share pz_P0.
std::string UICommonCfg::GetQualityBgIcon(int32_t quality) {
  return Pick(quality, 3, {"pz_P1", "pz_P2", "pz_P3", "pz_P4", "pz_P5"}, "pz_P0");
}
std::string UICommonCfg::GetQualityEquipSuit(int32_t quality) {
  return Pick(quality, 3, {"role_icon_pz_2", "role_icon_pz_3", "role_icon_pz_4", "role_icon_pz_5"},
              "role_icon_pz_1");
}

// Each letter has four big pictures. Qualities 4 and 5 become 2 and 3, 6 and 7 share 4 through the
// minimum, and other values, valid or not, get 1.
static std::string BigFrame(int32_t quality, const char* letter) {
  return Format("pz_{0}{1}", letter, quality >= 4 && quality <= 7 ? std::min(quality - 2, 4) : 1);
}
// Quality 0 is lifted to pz_A1, while values outside 0 to 7 get a picture of the B series, so the
// range check must come before the lift.
static std::string SmallPlant(int32_t quality) {
  if (quality < 0 || quality > 7) return "pz_B2";
  return Format("pz_A{0}", std::max(quality, 1));
}
// Plain and hybrid plants differ only in the letter of the big picture; the small ones are the
// same for both.
std::string UICommonCfg::GetPlantQualityImgName(int32_t quality, bool bBigItem) {
  return bBigItem ? BigFrame(quality, "D") : SmallPlant(quality);
}
std::string UICommonCfg::GetHybridPlantQualityImgName(int32_t quality, bool bBigItem) {
  return bBigItem ? BigFrame(quality, "L") : SmallPlant(quality);
}
// The small frames come from the B series and fall back to pz_B1, also for 0. The big frame is the
// same one that GetPlantQualityImgName gives.
std::string UICommonCfg::GetPlantQualityFrameImgName(int32_t quality, bool bBigItem) {
  return bBigItem ? BigFrame(quality, "D") : Numbered("pz_B", quality, 1, 7, 1);
}

// The size flag has no effect here. The last name is listed twice so that 7 looks like 6; without
// the repetition 7 would run off the list and get pz_D1_2.
std::string UICommonCfg::GetPlantQualityBtmImgName(int32_t quality, bool) {
  return Pick(quality, 4, {"pz_D2_2", "pz_D3_2", "pz_D4_2", "pz_D4_2"}, "pz_D1_2");
}
std::string UICommonCfg::GetHybridPlantQualityBtmImgName(int32_t quality, bool) {
  return Pick(quality, 4, {"pz_L2_2", "pz_L3_2", "pz_L4_2", "pz_L4_2"}, "pz_L1_2");
}
// These four use the big frames whatever the size flag says, each with its own letter.
std::string UICommonCfg::GetPlantQualityImgNameE(int32_t quality, bool) { return BigFrame(quality, "E"); }
std::string UICommonCfg::GetPlantQualityImgNameM(int32_t quality, bool) { return BigFrame(quality, "M"); }
std::string UICommonCfg::GetPlantQualityImgNameJ(int32_t quality, bool) { return BigFrame(quality, "J"); }
std::string UICommonCfg::GetHybridPlantQualityImgNameK(int32_t quality, bool) { return BigFrame(quality, "K"); }

std::string UICommonCfg::GetSkillBoxQualityImgName(int32_t quality) {
  return Pick(quality, 4, {"fight_pz_B2", "fight_pz_B3", "fight_pz_B4", "fight_pz_B4"}, "fight_pz_B1");
}

// Plain up to blue, then purple, then the best.
static int32_t BuildGrade(int32_t quality) {
  // Values outside 0 to 7 get the highest grade, not the plain one. Without this line a negative
  // quality would count as less than 4 and get grade 1.
  if (quality < 0 || quality > 7) return 3;
  return quality < 4 ? 1 : quality == 4 ? 2 : 3;
}
std::string UICommonCfg::GetBuildQualityImgName(int32_t quality, bool) {
  return Format("fight_pz_A{0}", BuildGrade(quality));
}
std::string UICommonCfg::GetBuildQualityNameBgImg(int32_t quality, bool) {
  return Format("fight_pz_A{0}_title", BuildGrade(quality));
}
// The colours change at the same qualities as BuildGrade, at 4 and at 5, so a new step has to be
// made in both. Values outside the list get the colour of quality 4.
std::string UICommonCfg::GetBuildNameQualityOutline(int32_t quality, bool) {
  return Pick(quality, 0, {"1A6A8B", "1A6A8B", "1A6A8B", "1A6A8B", "522F9A", "906003", "906003", "906003"},
              "522F9A");
}

std::string UICommonCfg::GetSkillQualityBgImgName(int32_t quality) { return Numbered("pz_I", quality, 2, 6, 1); }
std::string UICommonCfg::GetSkillQualityFrameImgName(int32_t quality) {
  return Numbered("pz_H", quality, 2, 6, 1);
}
// The qualities 0 to 3 share one picture. 7 is already past the end of the list and gets pz_H1, a
// name from another series.
std::string UICommonCfg::GetBianShenQualityFrameImgName(int32_t quality) {
  return Pick(quality, 0, {"pz_Q1", "pz_Q1", "pz_Q1", "pz_Q1", "pz_Q2", "pz_Q3", "pz_Q4"}, "pz_H1");
}
// 0 needs its own case because the fallback is 5 here: 0 gives pz_C1, but 9 gives pz_C5.
std::string UICommonCfg::GetEquipTipsQualityImgName(int32_t quality) {
  return quality == 0 ? "pz_C1" : Numbered("pz_C", quality, 1, 7, 5);
}
std::string UICommonCfg::GetCompareTipsQualityImgName(int32_t quality) {
  return Numbered("pz_C", quality, 2, 7, 1);
}
// Values below 1 take number 7. There is no upper limit: larger numbers go into the name as they
// are.
std::string UICommonCfg::GetItemTipsBgQualityImgName(int32_t quality) {
  return Format("pz_C{0}", quality >= 1 ? quality : 7);
}
std::string UICommonCfg::GetStyleItemQualityNameBg(int32_t quality) {
  return Format("role_frame_0{0}", std::max(quality, 1));
}
std::string UICommonCfg::GetDrawPlantQualityImgName(int32_t quality) {
  return Pick(quality, 4, {"zhaomu_frame_sp2", "zhaomu_frame_sp3", "zhaomu_frame_sp4", "zhaomu_frame_sp4"},
              "zhaomu_frame_sp1");
}
std::string UICommonCfg::GetFightPlantItemLevelBGQualityImgName(int32_t quality) {
  return Pick(quality, 4, {"pz_D7", "pz_D8", "pz_D9"}, "pz_D6");
}
// The qualities 0 to 3 are handled apart, so that the fallback of Pick is left for negative values
// and those above 6: 2 gives scy_icon_spl, -1 gives scy_icon_sp.
std::string UICommonCfg::GetNatureCallQualityBGImgName(int32_t quality) {
  if (quality >= 0 && quality < 4) return "scy_icon_spl";
  return Pick(quality, 4, {"scy_icon_spz1", "scy_icon_sph", "scy_icon_spc"}, "scy_icon_sp");
}
// Whatever isn't 0 to 4 ends with the last picture, negative values included.
std::string UICommonCfg::GetNatureCallQualityDZImgName(int32_t quality) {
  if (quality >= 0 && quality < 4) return "scy_shuzhuang_l";
  return quality == 4 ? "scy_shuzhuang_z" : "scy_shuzhuang_h";
}
std::string UICommonCfg::GetPzS2QualityBgName(int32_t quality) {
  return Pick(quality, 4, {"pz_S2_1", "pz_S3_1", "pz_S4_1", "pz_S4_1"}, "pz_S1_1");
}
std::string UICommonCfg::GetGemIconByQuality(int32_t quality) {
  return Numbered("baoshi_mini_", quality, 2, 7, 1);
}
std::string UICommonCfg::GetQualityOutLineColorName(int32_t quality) {
  return Pick(quality, 3, {"328ec6", "8b3ddc", "ec8e14", "e9424a"}, "4c9d1b");
}

// Hybrids have an effect from purple on, the others only from orange on.
uint32_t UICommonCfg::GetQualityPZEffName(int32_t quality, bool isHybrid) {
  switch (quality) {
    case COLOR_ZI: return isHybrid ? 350 : 0;
    case COLOR_CHEN: return isHybrid ? 351 : 353;
    case COLOR_RED: return isHybrid ? 352 : 354;
    default: return 0;
  }
}

std::string UICommonCfg::GetSexIcon(int32_t bodyType) { return Pick(bodyType, 1, {"ty_nan", "ty_nv"}, ""); }
std::string UICommonCfg::GetEquipStarImageName(const Ref<ItemInfo>& info, bool isMin, bool isNext) {
  constexpr const char* kNone = "role_icon_jx_1";
  // No item and no stars look the same. The check also keeps the calls below from using an empty
  // reference.
  if (!info || info->EquipStarLv() == 0) return kNone;
  if (!isMin && !isNext) return ItemTables().GetEquipStarSuitIcon(info->EquipStarLv());
  // `isNext` wins when both flags are set. There may be no such suit, as for the next one after
  // the last, and then the picture is the one for no stars.
  auto suit = isNext ? info->GetEquipNextStarLvSuitConfig() : info->GetEquipMinStarLvSuitConfig();
  return suit ? suit->Icon : kNone;
}
std::string UICommonCfg::GetComposeLvImg(int32_t level) { return Numbered("hcdj_icon_lv", level, 2, 6, 1); }

// The picture numbers run against the ranks: 1 gets the one ending in 3, and 3 the one ending in
// 1.
std::string UICommonCfg::GetRankIcon(int32_t rank, bool) {
  return Pick(rank, 1, {"pz_G2_3", "pz_G2_2", "pz_G2_1"}, "pz_G1_4");
}
std::string UICommonCfg::GetRankBg(int32_t rank, bool) {
  return Pick(rank, 1, {"pz_G1_3", "pz_G1_2", "pz_G1_1"}, "pz_G1_1");
}
std::string UICommonCfg::GetRankRightBg(int32_t rank, bool) {
  return Pick(rank, 1, {"pz_N1_3", "pz_N1_2", "pz_N1_1"}, "pz_N1_1");
}
std::string UICommonCfg::GetRankBgAll(int32_t, bool isSelf) { return isSelf ? "pxb_clip_02" : "pxb_clip_01"; }
// The player's own row is white at any rank, so the rank only counts for the others.
Color UICommonCfg::GetRankColor(int32_t rank, bool isSelf) {
  return ParseColor(isSelf ? "FFFFFF" : Pick(rank, 1, {"FFE468", "FFFFFF", "FFFFFF"}, "784D20"));
}
Color UICommonCfg::GetRankOutlineColor(int32_t rank) {
  return ParseColor(Pick(rank, 1, {"9C530B", "3B74A7", "AB6334"}, "AB6334"));
}

// The position in the list is the number of the CommonButtonColor, so the order here has to follow
// that enum. The outlines of buttons use these colours too.
std::string UICommonCfg::GetButtonTextColor(CommonButtonColor color) {
  return Pick(ToInt(color), 0, {"1a617f", "000000", "7D4712", "5a5a5a", "9c5c1d", "6b4a23"}, "000000");
}
// One row for each size, in the order of CommonButtonType. Yellow and orange share a picture:
// YELLOW_M is 7 and ORANGE_M is 9, and both give ty_btn_B1.
std::string UICommonCfg::GetCommonButtonIconName(CommonButtonType type) {
  return Pick(ToInt(type), 0,
              {"ty_btn_A2", "ty_btn_E1", "ty_btn_A1", "ty_btn_A3", "ty_btn_A1",  //
               "ty_btn_B2", "ty_btn_E2", "ty_btn_B1", "ty_btn_B3", "ty_btn_B1",  //
               "ty_btn_C2", "ty_btn_E3", "ty_btn_C1", "ty_btn_C3", "ty_btn_C1"},
              "");
}
std::string UICommonCfg::GetCommonButtonLargeIconName(CommonButtonColor color) {
  // The cast works because the large types come first in CommonButtonType, in the order of the
  // colours. A colour numbered past ORANGE_L, which is 4, would pick a medium button, hence the
  // early return.
  if (color >= CommonButtonColor::BROWN) return "";
  return GetCommonButtonIconName(static_cast<CommonButtonType>(color));
}

std::string UICommonCfg::GetAttrIconNameByDataType(int32_t dataType) {
  AttrDataConfigMgr& attributes = AttrDataConfigMgr::Instance();
  // The two kinds of attributes live in separate tables. 10000 itself still belongs to the
  // ordinary one.
  if (dataType > kSpecialAttr) {
    Ptr<const ResDef::SpecialAttrDataConfig> special = attributes.GetSpeicalAttrDataConfig(dataType);
    return special ? special->Icon : "";
  }
  AttrDataConfigMgr::Attr row = attributes.GetAttrDataConfigByAttrID(dataType);
  return row ? row->Icon : "";
}
std::string UICommonCfg::GetPlantAttrTypImgName(int32_t attrType, bool isNeedCfg) {
  constexpr const char* kAll = "plant_sx_quanbu02";
  // Without the tables only the attack attributes 51 to 56 have pictures, and the others get the
  // common one.
  if (!isNeedCfg) {
    return Pick(attrType, kFirstAttack,
                {"plant_sx_wuli01", "plant_sx_du01", "plant_sx_shui01", "plant_sx_huo01", "plant_sx_tu01",
                 "plant_sx_dian01"},
                kAll);
  }
  AttrDataConfigMgr::Attr row = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attrType);
  if (!row) return kAll;
  // The plant picture of the row goes first; a row that leaves it empty falls back on its general
  // icon.
  return row->plantAttrIcon.empty() ? row->Icon : row->plantAttrIcon;
}
std::string UICommonCfg::GetPlantAttrTabBgImgName(int32_t attrType) {
  return Pick(attrType, kFirstAttack,
              {"plant_sx_wuli02", "plant_sx_du02", "plant_sx_shui02", "plant_sx_huo02", "plant_sx_tu02",
               "plant_sx_dian02"},
              "plant_sx_quanbu01");
}
// A magic type that is no element becomes attribute 0, which lies below 51, so the tab gets the
// common background.
std::string UICommonCfg::GetPlantAttrTabBgImgNameBySkillMagicType(int32_t magicType) {
  return GetPlantAttrTabBgImgName(GetAttrTypeByMagicType(magicType));
}
std::string UICommonCfg::GetSkillMagicTypeImgName(int32_t magicType) {
  return IsElement(magicType) ? GetPlantAttrTypImgName(GetAttrTypeByMagicType(magicType), true) : "";
}
// The picture numbers don't follow the elements, hence the list: 4 has index 2 and gives
// yj_gmsx_06. Element 1 has no entry and takes the fallback.
std::string UICommonCfg::GetFashionAttrTypImgName(int32_t magicType) {
  return Pick(magicType, 2, {"yj_gmsx_04", "yj_gmsx_03", "yj_gmsx_06", "yj_gmsx_02", "yj_gmsx_05"}, "yj_gmsx_02");
}
// The reverse of GetAttrTypeByMagicType: 53 gives 53 - 51 + 1 = 3. Attributes other than the six
// attacks give 0, which is no element.
int32_t UICommonCfg::GetSkillMagicTypeByAttrType(int32_t attrType) {
  return attrType >= kFirstAttack && attrType < kFirstAttack + 6 ? attrType - kFirstAttack + 1 : 0;
}
int32_t UICommonCfg::GetAttrTypeByMagicType(int32_t magicType) {
  return IsElement(magicType) ? kFirstAttack + magicType - 1 : 0;
}
// Runs parallel to GetAttrTypeByMagicType: element 3 has the attack attribute 53 and the addition
// 63.
int32_t UICommonCfg::GetAttrAddtionTypeByMagicType(int32_t magicType) {
  return IsElement(magicType) ? kFirstAddition + magicType - 1 : 0;
}
