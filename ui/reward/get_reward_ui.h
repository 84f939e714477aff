// Shows what the player has just received, the best first, one after another.
//
//   GameEvent::Get<ICommUI>().ShowGetRewardUI(awardList);     opens it, new plants before it
#pragma once

#include "ui/item/reward_item.h"
#include "ui/reward/reward_ui.h"
#include "ui/window/ui_window.h"

enum class GetRewardAudio : int32_t { Common, NatureCall };
enum class ActivityRewardType : int32_t {
  None,
  MGXBBigReward,
  SquareTurnTable,
  LuckWheel,
  YongPan,
  CelebrationTurnTable,
  HomeCollect
};

struct GetRewardUI : Bound<GetRewardUI, GetRewardUIView, UIWindow> {
  UIWindowType GetWindowType() override;
  void OnCreate() override;
  void OnDestroy() override;

  // Called for an open window, it starts over with the new list. Without one nothing new is shown.
  void Init(const Ref<net::CSBootyAwardList>& awardList, bool bShowExp, bool isApartAward,
            GetRewardAudio getRewardAudio = GetRewardAudio::Common);
  void Init(const Ref<net::CSBootyAwardList>& awardList, bool bShowExp, ActivityRewardType activityRewardType,
            bool isApartAward, GetRewardAudio getRewardAudio = GetRewardAudio::Common);
  void SetTitleText(std::string_view title) { m_textTitle->SetText(title); }
  void SetTextInfo(std::string_view text, bool isVisible);
  // The action runs once, however the window closes. Actions that were set for an earlier list run, too.
  void SetCloseActionCall(const Delegate<void()>& action);
  // What comes while the player still reads rewards doesn't take their place, nor happen behind them: then this
  // answers true, and calls `next` once he has tapped them away.
  static bool HoldsBack(const Delegate<void()>& next);
  // Shows these, which an earlier window couldn't, beside what this one shows already.
  void ShowAgain(std::vector<Ref<BootyBaseShowData>> records);

  void OnClickCloseBtn();
  void OnClickConfirmCloseBtn();

 protected:
  virtual bool NeedAudio() { return true; }

 private:
  using Records = std::vector<Ref<BootyBaseShowData>>;

  void ShowLook(ActivityRewardType activityRewardType);
  void KeepUnread();
  void EndLastList();
  void CallCloseActions();
  void ShowRecords(Records records);
  void Arrange();
  Routine InitRewardUI();
  void ShowReward(RewardItem& widget, const Ref<BootyBaseShowData>& data);
  void FlyToPurse();

  std::vector<Handle<RewardItem>> m_rewardItem;
  std::vector<Delegate<void()>> m_closeActions;
  GameCoroutine m_Coroutine;
  Records m_records;                          // of the widgets
  std::vector<Handle<UIEffectGo>> m_effects;  // of the look
  Handle<GameTimer> m_gameTimer;
  ActivityRewardType m_activityReward = ActivityRewardType::None;
};
