// A plant as a card: its picture, stars and level, and whether it fights, can grow or is still missing.
//
//   card->RefreshData(plant);                                  follows the plant from then on
//   card->BindClickEvent<&PlantPage::OnClickCard>(this);
//
// It is no base class: what has more to show contains one (= PlantCardItem) and changes what is seen.
#pragma once

#include "ui/plant_card/card_picture.h"
#include "ui/plant_card/plant_card_ui.h"
#include "ui/plant_item/star_item.h"
#include "ui/window/show_grid.h"

struct PlantData;
namespace ResDef {
struct PlantConfig;
}

struct PlantCardItem : Bound<PlantCardItem, PlantCardItemView, UIEventItem<PlantCardItem>> {
  void RegisterEvent() override;

  void RefreshData(const Ref<PlantData>& data);  // none: nothing is seen
  // Another player's plant, in the skin that it wears for him.
  void RefreshData(const Ref<PlantData>& data, uint32_t fashionID);
  // A plant that nobody owns: without a level, and in that skin (0: none).
  void RefreshData(int32_t plantID, uint32_t fashionID);

  const Ref<PlantData>& CurPlantData() const { return m_curPlantData; }
  int32_t PlantID() const;  // 0 before it shows one

  void ShowAttrType(int32_t magicType, bool isShow);
  void SetTechLvTxtManually(int32_t techLv);  // in the place of a hybrid's level
  void SetLvGroupInfoActive(bool isShow) { m_goLevelGroup->SetActive(isShow); }
  void SetNeedLvUpArrowShow(bool isShow);
  void SetSelectActive(bool isShow) { m_goSelect->SetActive(isShow); }
  void SetSpPlant(bool isShow) { m_goSp->SetActive(isShow); }
  // Covers the card, as its plant stands in the plan already. The window then ignores taps on it.
  void SetShowMaskCheck(bool isShow);
  bool IsCanNotClick = false;

  // A small button that opens the plant's details.
  void SetDetailsButtonActive(bool isShow) { m_btnDetails->SetActive(isShow); }
  Delegate<void()> OnDetails;
  void OnClickDetailsBtn() { OnDetails(); }

  // A bar that fills while the player holds the card, and calls after `cdTime` seconds. `isShow` false: he let go.
  void OnSetLongPressCdShow(bool isShow, float cdTime = 0, Delegate<void(Handle<PlantCardItem>)> act = {});

 private:
  void ShowPlant(bool isNew);
  void ShowQuality();
  void ShowPicture();
  void SetLvGroupInfo();

  Ref<PlantData> m_curPlantData;
  Ptr<const ResDef::PlantConfig> m_curPlantCfg;
  uint32_t m_fashionID = 0;
  std::vector<Handle<StarItem>> m_starItemList;
  Handle<UISpineWidget> m_model;
  Handle<UIEffectGo> m_redNormal;
  Handle<UIEffectGo> m_redHybrid;
  bool m_isArrowWanted = true;
  int32_t m_press = 0;
};

struct PlantItemGroup : GridRow<PlantItemGroup, PlantCardItem, &PlantItemGroupView::m_itemPlant> {};
