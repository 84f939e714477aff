// Plants in the handbook: how they look, whether the player knows them, and the reward for each that he has found.
#pragma once

#include "ui/plant_card/plant_card_ui.h"
#include "ui/plant_item/plant_item_style1.h"

namespace net {
enum class TuJianType : int32_t;
}
namespace ResDef {
struct HybridPlantTuJianConfig;
}

enum class TuJianScene : int32_t { Normal, Battle };  // opened from a menu, or within a battle

struct TuJianPlantItem : Bound<TuJianPlantItem, TuJianPlantItemView, UIWindowWidget> {
  using TuJianType = net::TuJianType;
  void BindMemberProperty() override;

  // `isHybrid`: what two parents become, not one of them.
  void InitItem(TuJianType type, int32_t tuJianID, int32_t plantID, int32_t mergeLv, TuJianScene scene,
                bool isHybrid, uint32_t fashionID = 0);
  void SetGray(bool isGray, bool isUnLock);                               // only if the plant is known
  void SetName1Show(bool isShown) { m_styleItem->SetNameShow(isShown); }  // the name on the picture
  void SetName2Show(bool isShown) { m_textName->SetActive(isShown); }     // the name with the level that is needed
  void SetLvShow(bool isShown) { m_styleItem->SetActiveImgLv(isShown); }

  void OnClickLockedBtn();
  void OnClickNotReachedBtn();
  void OnClickClaimBtn();

 private:
  bool IsKnown() const;
  void ShowReward();
  void ShowEntry();
  void ShowName();
  bool TellNeededLevels() const;

  Handle<PlantItemStyle1> m_styleItem;
  int32_t m_tuJianID = 0;
  TuJianType m_tuJianType{};
  int32_t m_plantID = 0;
  TuJianScene m_scene{};
  bool m_isHybrid = false;
  bool m_isPlantUnlock = false;
  bool m_isGray = false;
};

// A formula: two parents, and what they become.
struct PlantHybridAddItem : Bound<PlantHybridAddItem, PlantHybridAddItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  // In a battle, parents that the player didn't bring are gray. `fashionID`: a skin of any of the three.
  void InitItem(Ptr<const ResDef::HybridPlantTuJianConfig> row, bool showName, TuJianScene scene,
                uint32_t fashionID = 0);

 private:
  Handle<TuJianPlantItem> m_plantItem1;
  Handle<TuJianPlantItem> m_plantItem2;
  Handle<TuJianPlantItem> m_plantItem3;
};
