// What grows on a farm and what can be done about it, as a list that folds out. A tap on a row does what a tap on
// its land does. It is there while something grows.
#pragma once

#include "features/farm/lands/farm_lands_ui.h"
#include "game/farm/home_farm_land_mgr.h"
#include "ui/window/ui_event_item.h"

struct HomeFarmGrowthCropItem
    : Bound<HomeFarmGrowthCropItem, HomeFarmGrowthCropItemView, UIEventItem<HomeFarmGrowthCropItem>> {
  struct Crop {
    int32_t LandId = 0;
    int32_t CropId = 0;
    uint32_t RipeTime = 0;  // server time
    bool IsRipe = false;
  };
  void InitItem(const Crop& crop, uint64_t owner);
  void UpdateTime();
  void OnLand(HomeFarmLandMgr::Land land);
  void RegisterEvent() override;

 private:
  void ShowGrowing(int32_t secondsLeft);
  void ShowRipe();
  void ShowState(std::string_view icon, bool isShown);
  bool CanTakeManure() const;

  Crop m_crop;
  uint64_t m_owner = 0;
  bool m_isGrowing = false;
};

struct HomeFarmGrowthCropListWidget
    : Bound<HomeFarmGrowthCropListWidget, HomeFarmGrowthCropListWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override;

  void Init(uint64_t owner);  // `owner` 0: the player's own farm
  bool IsAnimOn() const { return m_isOpen; }
  void PlayAnimOnly(bool isOn);  // folds the list for a while; afterwards it is as before
  void OnClickShowBtn();

 private:
  using Crop = HomeFarmGrowthCropItem::Crop;
  void OnFarm(uint64_t role);
  void Refresh();
  List<Crop> CropsNow() const;
  bool HasSomethingToDo() const;
  void Fit();
  void Tick();

  uint64_t m_owner = 0;
  bool m_isOpen = false;
  bool m_isSeen = false;  // the player has seen the list: no red point
  int32_t m_ticksOverdue = 0;
  std::vector<Handle<HomeFarmGrowthCropItem>> m_rows;
};
