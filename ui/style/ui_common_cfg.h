// How values of the game look and read: the pictures, colours and names of qualities, ranks, currencies,
// attributes and buttons.
//
//   UISpriteHelper::SetSprite(m_imgFrame, UICommonCfg::GetItemQualityImgName(item->Quality));
//
// Pictures are named by content/art/pictures.txt, colours that designers tune by the text table.
#pragma once

#include <span>
#include <string>

#include "engine/ui/text.h"
#include "game/event/common_button_tip_ui_param.h"

class CanvasGroup;
class Image;
struct ItemInfo;
namespace ResDef {
enum class CurrencyType : int32_t;
}

enum ColorQuality : int32_t {
  COLOR_NONE,
  COLOR_BAI,   // white
  COLOR_LV,    // green
  COLOR_LAN,   // blue
  COLOR_ZI,    // purple
  COLOR_CHEN,  // orange
  COLOR_RED,
  COLOR_CAI,  // rainbow
  COLOR_MAX
};

// Large, medium and small.
enum class CommonButtonType : int32_t {
  BLUE_L,
  RED_L,
  YELLOW_L,
  GREY_L,
  ORANGE_L,
  BLUE_M,
  RED_M,
  YELLOW_M,
  GREY_M,
  ORANGE_M,
  BLUE_S,
  RED_S,
  YELLOW_S,
  GREY_S,
  ORANGE_S
};

struct UICommonCfg {
  using CurrencyType = ResDef::CurrencyType;

  static constexpr const char* BattlePlantMask = "jn_0";

  // --- Colours

  static int32_t HexToDecimal(char ch);  // 15 for what is no digit
  // Six digits, or eight with the alpha. Opaque black when the text is too short.
  static Color ParseColor(std::string_view text, size_t offset = 0);
  static std::string GetColorDesc(std::string_view colorText, std::string_view desc);
  static std::string GetQualityColorDesc(std::string_view desc, int32_t quality);
  static std::string RemoveColorFormat(std::string text);

  // Of the qualities 1 to 7, else empty. The rainbow has two colours, parted by a slash.
  static std::string GetQualityColorText(int32_t quality);
  static std::string GetQualityOutlineColorText(int32_t quality);
  static std::string GetQualityColorName(int32_t quality);
  static std::string GetQualityName(int32_t quality);
  static std::string GetQualityLightColorText(int32_t quality);
  static std::string GetStyleQualityColorText(int32_t quality);
  static std::string GetStyleQualityOutlineText(int32_t quality);
  static std::string GetHeroBoxHeroNameColorByQuality(int32_t quality);
  static std::string GetQualityOutLineColorName(int32_t quality);
  static std::string GetBuildNameQualityOutline(int32_t quality, bool isFight);
  static std::string GetBuffDescTextColorName(float num);
  static std::string GetComItemEnoughTxtColor(bool isEnough);
  static Color GetDarkGreenBgTextColor(bool isEnough);
  static Color GetRankColor(int32_t rank, bool isSelf);
  static Color GetRankOutlineColor(int32_t rank);
  static std::string GetButtonTextColor(CommonButtonColor color);
  static std::string GetButtonOutlineColorText(CommonButtonColor color) { return GetButtonTextColor(color); }

  // --- Names

  static std::string GetRichIconName(std::string_view spriteName);  // the picture within a rich text
  static std::string GetCurrencyIconName(CurrencyType currencyType, bool isRichText = false);
  static std::string GetCurrencyName(CurrencyType currencyType);
  static std::string GetMagicName(int32_t magicType, bool isAttr);
  static std::string GetMagicDescName(int32_t magicType);
  static std::string GetInt2Chinese(int32_t num);
  static std::string GetChapterTypeDesStr(int32_t chapterType);
  struct AttrName {
    Color Self;
    Color Outline;
    std::string Name;
  };
  static AttrName GetAttrDataNameSelfAndOutlineColor(int32_t attrType);

  // --- Pictures of qualities

  static std::string GetItemQualityImgName(int32_t quality);
  static std::string GetQualityBgIcon(int32_t quality);
  static std::string GetQualityEquipSuit(int32_t quality);
  static std::string GetPlantQualityImgName(int32_t quality, bool bBigItem);
  static std::string GetHybridPlantQualityImgName(int32_t quality, bool bBigItem);
  static std::string GetPlantQualityFrameImgName(int32_t quality, bool bBigItem);
  static std::string GetPlantQualityBtmImgName(int32_t quality, bool bBigItem = false);
  static std::string GetHybridPlantQualityBtmImgName(int32_t quality, bool bBigItem = false);
  static std::string GetPlantQualityImgNameE(int32_t quality, bool bBigItem = false);
  static std::string GetPlantQualityImgNameM(int32_t quality, bool bBigItem = false);
  static std::string GetPlantQualityImgNameJ(int32_t quality, bool bBigItem = false);
  static std::string GetHybridPlantQualityImgNameK(int32_t quality, bool bBigItem = false);
  static std::string GetSkillBoxQualityImgName(int32_t quality);
  static std::string GetBuildQualityImgName(int32_t quality, bool isFight = false);
  static std::string GetBuildQualityNameBgImg(int32_t quality, bool isFight = false);
  static std::string GetSkillQualityBgImgName(int32_t quality);
  static std::string GetSkillQualityFrameImgName(int32_t quality);
  static std::string GetBianShenQualityFrameImgName(int32_t quality);
  static std::string GetEquipTipsQualityImgName(int32_t quality);
  static std::string GetCompareTipsQualityImgName(int32_t quality);
  static std::string GetItemTipsBgQualityImgName(int32_t quality);
  static std::string GetStyleItemQualityNameBg(int32_t quality);
  static std::string GetDrawPlantQualityImgName(int32_t quality);
  static std::string GetFightPlantItemLevelBGQualityImgName(int32_t quality);
  static std::string GetNatureCallQualityBGImgName(int32_t quality);
  static std::string GetNatureCallQualityDZImgName(int32_t quality);
  static std::string GetPzS2QualityBgName(int32_t quality);
  static std::string GetGemIconByQuality(int32_t quality);
  static uint32_t GetQualityPZEffName(int32_t quality, bool isHybrid);  // the effect of its glow; 0: none

  // --- Pictures of other things

  static std::string GetSexIcon(int32_t bodyType);
  // The picture of a star suit. Without flags: the suit that the item's stars count towards; `isMin`: the suit
  // that they have woken; `isNext`: the one that they wake next.
  static std::string GetEquipStarImageName(const Ref<ItemInfo>& info, bool isMin = false, bool isNext = false);
  static std::string GetComposeLvImg(int32_t level);
  static std::string GetRankIcon(int32_t rank, bool isSelf = false);
  static std::string GetRankBg(int32_t rank, bool isSelf = false);
  static std::string GetRankRightBg(int32_t rank, bool isSelf = false);
  static std::string GetRankBgAll(int32_t rank, bool isSelf);
  static std::string GetCommonButtonIconName(CommonButtonType type);
  static std::string GetCommonButtonLargeIconName(CommonButtonColor color);
  static std::string GetMailReadStateImg(bool read) { return read ? "yj_dakai" : "yj_weikai"; }
  static std::string GetMailStateRewardImg(bool read) { return read ? "main_baoixang" : "main_baoixang2"; }
  static std::string GetDZBtnName() { return "shop_tc_btn_2"; }
  static std::string GetDZComC2BtnName() { return "btn_com_C2"; }
  static std::string GetDZComB2BtnName() { return "btn_com_B2"; }
  static std::string GetDZComA2BtnName() { return "btn_com_A2"; }
  static std::string GetDZGiftItemName() { return "ty_frame_itme2"; }
  static std::string GetDZTeHuiBuyAllBtnName() { return "mrth_anniu2"; }
  static std::string GetDZTeHuiBuyBtnName() { return "mrth_kgm2"; }
  static std::string GetDZSevenDayLoginBtnName() { return "zqd_btn_03"; }

  // --- Attributes and the elements of skills (1 to 6)

  static std::string GetAttrIconNameByDataType(int32_t dataType);
  static std::string GetPlantAttrTypImgName(int32_t attrType, bool isNeedCfg);
  static std::string GetPlantAttrTabBgImgName(int32_t attrType);
  static std::string GetPlantAttrTabBgImgNameBySkillMagicType(int32_t magicType);
  static std::string GetSkillMagicTypeImgName(int32_t magicType);
  static std::string GetFashionAttrTypImgName(int32_t magicType);
  static int32_t GetSkillMagicTypeByAttrType(int32_t attrType);
  static int32_t GetAttrTypeByMagicType(int32_t magicType);
  static int32_t GetAttrAddtionTypeByMagicType(int32_t magicType);

  // --- Numbers

  // How much of a bar is full whose segments, all equally long, end at ascending thresholds.
  static float GetSliderProgressValue(int32_t curOwnVal, std::span<const int32_t> actValList);
  static float GetPlantViewSafeScale(int32_t plantID, float curSize);

  // --- On nodes. A missing one is fine.

  static void SetSprite(Handle<Image> image, std::string_view spriteName, bool bSetNativeSize = false);
  static void SetAlpha(Handle<Graphic> graphic, bool isActive);
  static void SetAlpha(Handle<CanvasGroup> canvasGroup, bool isActive);
  static void SetTextQualityColor(Handle<Text> text, int32_t quality, bool isSetOutLine);
  static void SetStyleItemQualityNameColor(Handle<Text> text, int32_t quality, bool isSetOutLine);
  static void SetRoleNameTXZColor(Handle<Text> text, bool haveBuy);
  static void SetExcWeaponItemQaBg(Handle<Image> image1, Handle<Image> image2, int32_t quality);
  // A button with its texts. `letters` takes the place of the colour of its letters while it isn't gray.
  static void SetBtnGrayFormat(Handle<Node> btnGo, bool isGray,
                               CommonButtonColor defaultColor = CommonButtonColor::BLUE,
                               Color letters = {0, 0, 0, 0});
  static void SetBtnColorFormat(Handle<Node> btnGo, CommonButtonColor commonButtonColor);

  // These act only where texts are in English: layouts are drawn for Chinese ones.
  static void SetAreaTypeFit(Handle<Text> text, bool isHorWrap, bool isVerTruncate);
  static void SetAreaTypeFit(Handle<Node> object, bool isHorWrap, bool isVerTruncate);
  static void SetOtherLanguageTfWidth(Handle<Node> object, float width);
  static void SetAreaTypeLineSpacing(Handle<Text> text, float value);
  static void SetAreaTypeFontSize(Handle<Text> text, int32_t fontSize);
  static void SetAreaTypeGoSize(Handle<Node> object, float x, float y);
  static void SetTextAreaGoSize(Handle<Text> text, float width, float height);  // 0: as it is
};

// On a text of a button: it keeps its colour when the button turns gray.
class IgnoreIsGray : public Component {};
