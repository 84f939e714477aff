// The lands of the farm that is shown. They hear the server's news, let the figure play what the player has asked
// for, and then draw what has become of it. On farms of strangers they are stolen from (theft.h).
#pragma once

#include "features/farm/lands/land_item.h"
#include "features/farm/scene/theft.h"
#include "features/farm/scene/thing.h"

struct HomeDecorationLandWidget
    : Bound<HomeDecorationLandWidget, HomeDecorationLandWidgetView, HomeDecorationWidgetBase> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnHomePageVisible() override;
  void OnHomePageHide() override;

  Handle<HomeFarmLandItem> GetFarmLandItem(int32_t landID) const;
  Handle<HomeFarmLandItem> GetFirstLandItem() const { return m_lands.empty() ? nullptr : m_lands.front(); }

 protected:
  void RefreshWidget() override;

 private:
  using Kind = HomeFarmRoleNPCAnimType;
  void DrawLands();
  void OnLands(int32_t count, Ref<Boxed<List<Ref<net::CSFarmLandEntry>>>> lands);
  void OnFarm(uint64_t role);
  void OnChoice();
  void Play(int32_t landID);
  void OnWorkStart(Kind kind, int32_t landID);
  void OnWorkEnd(Kind kind);
  void ChooseNext();
  void ShowFinishedLevels();
  void OnLevelUpEnd();

  std::vector<Handle<HomeFarmLandItem>> m_lands;
  Theft m_theft{*this};
};
