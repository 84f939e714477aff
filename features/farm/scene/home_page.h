// The home tab of the main screen. It shows one farm at a time: the player's own one, or that of a friend, whom he
// may help, or of a stranger, from whom he may steal. When the player leaves the tab he is at home again.
#pragma once

#include "features/farm/scene/scene.h"
#include "ui/main_button/main_buttons.h"

struct HomeFarmGrowthCropListWidget;
struct HomePageTopWarningTip;
struct HomeStealUsingItemListWidget;

struct HomePage : Bound<HomePage, HomePageView, MainPage> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  void OnUpdate() override;
  void OnVisible() override;
  void OnHidden() override;

  bool IsMenuOpen() override { return !IsHome(); }  // from the farm of another the back key leads home
  void CloseMenu() override;
  void ShowFarm(uint64_t owner);    // 0: the player's own one
  static Handle<Node> FirstLand();  // for the tutorial; none while the page isn't seen

  void OnClickBoomDegreeBtn();
  void OnClickLikeBtn();
  void OnClickRankBtn();
  void OnClickLogBtn();
  void OnClickZhanLingBtn();
  void OnClickDecorationBtn();
  void OnClickNeighbourBtn();
  void OnClickAssistInvitationBtn();
  void OnClickSeedProcessingBtn();
  void OnClickQuickPlantBtn();
  void OnClickQuickFertilizeBtn();
  void OnClickQuickCollectBtn();
  void OnClickQuickAssistBtn();
  void OnClickBackHomeBtn() { ShowFarm(0); }
  void OnClickStealUseItemBtn();
  void OnClickBlockerBtn();

 private:
  static inline Handle<HomePage> s_page;

  bool IsHome() const { return m_owner == 0; }
  bool IsFriend() const;

  void Refresh();
  void RefreshOwner();
  void RefreshLikes();
  void RefreshButtons();
  void RefreshRedPoints();
  void RefreshBuffs();
  void PlayClouds();
  void HideFarm();
  void WarnOfDog();
  void OfferGift();
  void TellGuides();

  void OnVisit(uint64_t role, bool isUnlocked);
  void OnWork(HomeFarmLandOperState before, HomeFarmLandOperState now);
  void OnEditor();
  void OnEditorEnd();
  void OnTheft() { m_btnBlocker->SetActive(true); }
  void OnTheftEnd() { m_btnBlocker->SetActive(false); }
  void OnFound();
  void OnLiked(int32_t likesToday);

  uint64_t m_owner = 0;
  bool m_isGiftOffered = false;
  bool m_canGuidesBegin = false;
  Handle<FarmScene> m_scene;
  Handle<HomeFarmGrowthCropListWidget> m_crops;
  Handle<HomeStealUsingItemListWidget> m_buffs;     // the things that work on the shown farm
  Handle<HomeStealUsingItemListWidget> m_ownBuffs;  // the things that the thief uses
  Handle<HomePageTopWarningTip> m_warning;
  Handle<UIEffectGo> m_closedClouds;  // clouds that lie over the page until there is a farm to be seen
  Handle<GameTimer> m_cloudTimer;
};
