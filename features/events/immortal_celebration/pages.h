// The pages of the celebration above the clouds.
#pragma once

#include <vector>

#include "features/events/immortal_celebration/immortal_celebration_data_mgr.h"
#include "features/events/immortal_celebration/immortal_celebration_ui.h"
#include "ui/claim/box_bar.h"
#include "ui/claim/coming_rows.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/gift/gift_tile.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/tabs/child_page_base.h"

struct SevenSignPage : Bound<SevenSignPage, SevenSignPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void Refresh();
  void ShowDay(ClaimRow& card, const net::CSXianJieActSignCfgEntry& day);
  void AskToSign(uint32_t day);

  std::vector<Handle<ClaimRow>> m_signItems;
  AnimationHelper m_animationHelper;
};

struct TaskLiftPage : Bound<TaskLiftPage, TaskLiftPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }
  void OnClickFinRewardBtn() { ImmortalCelebrationNetMgr::Instance().SendImmortalCelebrationFinTaskReq(); }

 private:
  void Refresh();
  void ShowFinalReward(uint32_t finished);

  Handle<ClaimList> m_loopTaskItems;
  ComingRows m_comingRows{static_cast<ResDef::AnimationHelperType>(6)};
  Handle<RewardItem> m_finRewardItem;
};

struct ShotArrowPage : Bound<ShotArrowPage, ShotArrowPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }
  void OnHidden() override;
  void OnDestroy() override;
  void OnClickShotBtn();

 private:
  void Refresh();
  void RefreshProgress();
  void RefreshArrowCount();
  void StartShotArrowAnimation();
  void StartAniamTarget();
  void ShowRewardUI();

  Handle<BoxStrip> m_boxes;
  Handle<UISpineWidget> m_spineTarget, m_spineDart;
  Handle<GameTimer> m_targetAnimaTime, m_rewardTime;
  Ref<net::CSXianJieActArcheryRes> m_shot;  // the result of a shot, while the player sees it
  Dict<uint32_t, Handle<UIEffectGo>> m_effDic;
};

struct WelfareGiftPage : Bound<WelfareGiftPage, WelfareGiftPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void Refresh();

  std::vector<Handle<GiftTile>> m_giftItems;
  AnimationHelper m_animationHelper;
};
