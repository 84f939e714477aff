// The panel in which the player sows: one land, or as many as he has seeds for. Its second page raises lands.
#pragma once

#include "features/farm/lands/farm_card.h"
#include "game/farm/home_farm_land_mgr.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_window.h"

namespace ResDef {
struct FarmSeedConfig;
}

struct HomeFarmPlantPage : Bound<HomeFarmPlantPage, HomeFarmPlantPageView, ChildPageBase> {
  using Seed = Ptr<const ResDef::FarmSeedConfig>;

  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override { Refresh(); }
  void OnClickPlantBtn();

 private:
  void Refresh();
  void ShowSeed(FarmCard& card, Seed seed);
  void OnCard(Handle<FarmCard> card);
  void Choose(Seed seed);
  List<int32_t> LandsToSow() const;  // empty after telling the player why

  Seed m_seed;  // the chosen seed
  Handle<UILoopListViewWidget<FarmCard>> m_list;
};

struct HomeFarmPlantUI : Bound<HomeFarmPlantUI, HomeFarmPlantUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  void OnCreate() override;
  void OnDestroy() override;
  void InitUI(HomeFarmLandOperState state);
  void OnClickSeedProcessingBtn();

 private:
  void OnPage(int32_t, int32_t page);
  Ref<SwitchPageMgr> m_pages;
};
