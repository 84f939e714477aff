// What the pages of a battle's result consist of: titles, rewards, ways to grow stronger.
#pragma once

#include "features/battle/result/result_mvp.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_event_item.h"

namespace ResDef {
struct ChapterConfig;
struct StrengthenWaysConfig;
}  // namespace ResDef

// How far the player came, and how far he could.
struct ResultProgress {
  int32_t done = 0;
  int32_t all = 0;
};
// The progress in a chapter with one stage.
ResultProgress WavesOf(const ResDef::ChapterConfig& chapter, bool isWin);

struct CommResultTitleCom : Bound<CommResultTitleCom, CommResultTitleComView, UIWindowWidget> {
  void OnCreate() override;
  void Init(const net::CSNotifyFinChapter& result, bool isShowOtherMvpModel);
  void SetChapterName(std::string_view name) { m_textChapterName->SetText(name); }
  void SetChapterNameActive(bool isActive) { m_textChapterName->SetActive(isActive); }

 private:
  Handle<CommResultMvpNode> m_mvpNode;
};

struct CommResultWinTitleCom : Bound<CommResultWinTitleCom, CommResultWinTitleComView, CommResultTitleCom> {
  void OnCreate() override;
};
struct CommResultLoseTitleCom : Bound<CommResultLoseTitleCom, CommResultLoseTitleComView, CommResultTitleCom> {
  void OnCreate() override;
};
struct TeamHellResultTitleCom : Bound<TeamHellResultTitleCom, TeamHellResultTitleComView, CommResultTitleCom> {
  void OnCreate() override;
};

// Against bosses the damage counts, against those of leagues the score.
struct CommResultWorldBossTitleCom
    : Bound<CommResultWorldBossTitleCom, CommResultWorldBossTitleComView, UIWindowWidget> {
  void OnCreate() override;
  // A sweep has no battle to look at.
  void Init(const net::CSNotifyFinChapter& result, bool isBattle);

 protected:
  void ShowNumber(const net::CSNotifyFinChapter& result, bool isBattle, int64_t number);

 private:
  Handle<UIActorWidget> m_mvpActorWidget;
};
struct LeaguetBossTitleCom : Bound<LeaguetBossTitleCom, LeaguetBossTitleComView, CommResultWorldBossTitleCom> {
  void Init(const net::CSNotifyFinChapter& result, bool isBattle);
};

// How far a climb went.
struct CommResultChallengeFinishCom
    : Bound<CommResultChallengeFinishCom, CommResultChallengeFinishComView, UIWindowWidget> {
  void Init(const net::CSNotifyFinChapter& result, bool isWin);

 private:
  Handle<CommResultMvpNode> m_mvpNode;
};

struct CommResultRewardItem : Bound<CommResultRewardItem, CommResultRewardItemView, UIWindowWidget> {
  void BindMemberProperty() override { m_reward = CreateWidget<RewardItem>(m_itemReward); }
  void Init(const Ref<BootyBaseShowData>& data, bool showFirstFlag);

 private:
  Handle<RewardItem> m_reward;
};

struct CommResultRewardCom : Bound<CommResultRewardCom, CommResultRewardComView, UIWindowWidget> {
  void OnCreate() override;
  // A normal result has the colours of victory or defeat.
  void Init(const net::CSNotifyFinChapter& result, bool isWin, bool isNormalResult, bool showTitle);
  void SetTitleAndEffectActive(bool isActive);
  // For pages with a title of their own, such as those of duels.
  void SetTitleName(std::string_view titleName);

 private:
  void ShowTitle(bool isShown);

  Handle<UIEffectGo> m_effSaoGuang;
  std::vector<Handle<CommResultRewardItem>> m_rewardList;
};

// All that the battle gave, the same things together: first the rewards of a first pass, then the best.
struct CommResultRewardItemInfo {
  Ref<BootyBaseShowData> Data;
  bool ShowFirstFlag = false;
};
std::vector<CommResultRewardItemInfo> ResultRewards(const net::CSNotifyFinChapter& result);

struct StrengthenWayItem : Bound<StrengthenWayItem, StrengthenWayItemView, UIEventItem<StrengthenWayItem>> {
  void BindMemberProperty() override { BindClickEvent<&StrengthenWayItem::OnClickSelf>(this); }
  void InitItem(Ptr<const ResDef::StrengthenWaysConfig> cfg);

 private:
  void OnClickSelf(Handle<StrengthenWayItem>);
  Ptr<const ResDef::StrengthenWaysConfig> m_cfg;
};

struct CommResultStrengthWayCom : Bound<CommResultStrengthWayCom, CommResultStrengthWayComView, UIWindowWidget> {
  void Init();

 private:
  std::vector<Handle<StrengthenWayItem>> m_waysItemList;
};
