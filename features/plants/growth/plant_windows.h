// The windows about one plant. Others open them by event (IPlantUI), or by their name with the plant and, for
// PlantAdvancedUI, its skin.
#pragma once

#include <functional>

#include "features/plants/growth/growth_ui.h"
#include "features/plants/weapons/weapon_windows.h"
#include "game/player/plants/plant_data.h"
#include "ui/attr/attr_row.h"
#include "ui/growth/growth_window.h"
#include "ui/main_button/main_buttons.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/plant_card/tu_jian_plant_item.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/plant_item/plant_item_style1.h"
#include "ui/plant_item/star_item.h"
#include "ui/popup/celebration.h"
#include "ui/video_button/video_btn_item.h"
#include "ui/window/browse.h"

struct FashionInfo;
namespace ResDef {
enum class FashionType : int32_t;
struct FashionConfig;
}  // namespace ResDef

enum NormalPlantFosterType : int32_t { PLANT_UP_LV, PLANT_UP_STAR };

// The attributes that a plant shows, as `valueOf` knows them.
List<ResDef::ResAttrImpactData> ShownAttrs(const PlantData& plant,
                                           const std::function<float(int32_t type)>& valueOf);
// The value without needless zeros, with up to four decimals.
std::string DecimalText(float value);

// The upper half: the plant, its name and stars, what it comes from, and arrows to its neighbours.
struct PlantInfoBgWidget : Bound<PlantInfoBgWidget, PlantInfoBgWidgetView, GrowthTop> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void RefreshInfo(const Ref<PlantData>& plant, bool hasBefore, bool hasAfter);
  void OnClickAdvanceBtn();

 private:
  void ShowRow(const ResDef::PlantConfig& row);
  void ShowRelation();
  void PlayPlantUpEff(bool isUpStar);

  Ref<PlantData> m_plant;
  Handle<UIActorWidget> m_actorModel;
  Handle<VideoBtnItem> m_video;
  Handle<PlantPageExcTipItem> m_weapon;
  Handle<MainLevelPageBtnBase> m_gift;  // the button for gifts that goals bring; none while its function is closed
  Handle<PlantAttrTypeItem> m_attrType;
  std::vector<Handle<PlantItemStyle1>> m_relation;
};

// A normal plant: its levels and its stars.
struct PlantFosterMainUI : Bound<PlantFosterMainUI, PlantFosterMainUIView, GrowthWindow> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;

  void OnAsked(const std::vector<int32_t>& numbers) override;
  void InitUI(const Ref<PlantData>& plant);
  // Opened from one of the plant's skins.
  void InitFashionPlantUI(Ptr<const ResDef::FashionConfig> skin, const Ref<PlantData>& plant);

  void OnClickJumpBtn();

 protected:
  virtual void BindPages();
  virtual ResDef::FashionType SkinType() const;

 private:
  void SetPlant(const Ref<PlantData>& plant);
  void Refresh() override;
  void ShowPage();
  void ShowTabRedPoints();
  void Browse(bool back) override;

  Ref<PlantData> m_plant;
  ::Browse<Ref<PlantData>> m_plants;
  Handle<PlantInfoBgWidget> m_info;
};

struct PlantHybridDetailUI : PlantFosterMainUI {
 protected:
  void BindPages() override;
  ResDef::FashionType SkinType() const override;
};

struct PlantAttrGroup : Bound<PlantAttrGroup, PlantAttrGroupView, UIWindowWidget> {
  using UIWindowBase::Show;
  void Show(std::string_view title, const List<AttrRowData>& rows);

 private:
  std::vector<Handle<AttrRow>> m_rows;
};
struct PlantAttrInfoUI : Bound<PlantAttrInfoUI, PlantAttrInfoUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void Init(const Ref<PlantData>& plant);

 private:
  std::vector<Handle<PlantAttrGroup>> m_groups;
};

struct PlantAdvancedUI : Bound<PlantAdvancedUI, PlantAdvancedUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnAsked(const std::vector<int32_t>& numbers) override;  // plant, skin
  void Init(int32_t plantID, uint32_t fashionId);

 private:
  std::vector<Handle<PlantItemStyle1>> m_itemAdvList;
  std::vector<Handle<PlantHybridAddItem>> m_itemHybridContentList;
};

struct PlantSkillUnLockUI : Bound<PlantSkillUnLockUI, PlantSkillUnLockUIView, Celebration<PlantSkillUnLockUI>> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void SetValue(uint32_t buildId, bool isPassive);
};

struct HybridPlantUnlockUI
    : Bound<HybridPlantUnlockUI, HybridPlantUnlockUIView, Celebration<HybridPlantUnlockUI>> {
  void OnCreate() override;
  void OnDestroy() override;
  void InitUI(int32_t plantID);
  void InitFashionUI(const Ref<FashionInfo>& skin);  // a new look of a hybrid

 private:
  struct Shown {
    std::string Name, Tags;
    int32_t MagicType = 0;
    uint32_t Model = 0;
    int32_t Quality = 0;
    std::string QualityPicture;
    std::string Picture1, Picture2;  // pictures of the parents
  };
  void Show(const ResDef::PlantConfig& plant, const Shown& shown);

  Handle<UIActorWidget> m_actorModel;
};
