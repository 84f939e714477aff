// Manure lets crops ripen sooner: some of it for one land, or all that the player has, shared among all crops.
#pragma once

#include <optional>

#include "base/dict.h"
#include "features/farm/lands/farm_card.h"
#include "game/farm/home_farm_land_mgr.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_window.h"

namespace ResDef {
struct FarmManureConfig;
}
namespace net {
struct CSFarmLandEntry;
}

// How much manure each of the lands gets: no more than its crop needs to be ripe, and than the land may take.
// `count`: how much manure there is.
Dict<int32_t, int32_t> ShareManure(const List<Ref<net::CSFarmLandEntry>>& lands, int32_t reduceSeconds,
                                   int32_t count);

// All manures, of which one is chosen, and the button that uses it.
struct ManureList : Bound<ManureList, ManureListView, UIWindowWidget> {
  using Manure = Ptr<const ResDef::FarmManureConfig>;

  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }
  void OnClickManureBtn();

  // Shows what manure does for that land; without a land, for all of them.
  void SetLand(int32_t landId);

 private:
  void Refresh();
  void ShowButton();
  void OnCard(Handle<FarmCard> card);
  void Choose(Manure manure);
  // How much manure is used on the chosen land; none after the player has read why it can't be used.
  std::optional<Dict<int32_t, int32_t>> UsesOfLand() const;
  std::optional<Dict<int32_t, int32_t>> UsesOfAll(int32_t count) const;

  Manure m_manure;  // the chosen manure
  int32_t m_landId = 0;
  std::vector<Handle<FarmCard>> m_cards;
};

struct HomeFarmManurePage : Bound<HomeFarmManurePage, HomeFarmManurePageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override { Refresh(); }

 private:
  void Refresh();

  Handle<RewardItem> m_crop;
  Handle<ManureList> m_manures;
};

struct HomeFarmManureUI : Bound<HomeFarmManureUI, HomeFarmManureUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  void OnCreate() override;
  void OnDestroy() override;
  bool ShowsLevels() const;

 private:
  Ref<SwitchPageMgr> m_pages;
};

struct HomeFarmOneKeyManureUI : Bound<HomeFarmOneKeyManureUI, HomeFarmOneKeyManureUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  void OnCreate() override;
  void OnDestroy() override;
};
