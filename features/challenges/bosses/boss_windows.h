// The windows of both bosses, and of the next boss of all servers.
#pragma once

#include <array>

#include "features/challenges/bosses/boss_window.h"
#include "ui/attr/chapter_attr_items.h"
#include "ui/look/animation_helper.h"
#include "ui/ranking/rank_row.h"
#include "ui/ranking/rank_top_three_info_widget.h"

struct WorldBossUI : Bound<WorldBossUI, WorldBossUIView, BossWindow> {
  WorldBossUI();
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void ShowBoss() override;
  void ShowTopThree(const Ranking& ranking) override;
  void ShowNextRow();

  std::vector<Handle<RankRow>> m_rankItems;
  size_t m_shownRows = 0;  // they come one after another when the window opens
};

struct CrossWorldBossUI : Bound<CrossWorldBossUI, CrossWorldBossUIView, BossWindow> {
  CrossWorldBossUI();
  void BindMemberProperty() override;
  void OnClickPreviewBtn();

 private:
  void ShowBoss() override;
  void ShowTopThree(const Ranking& ranking) override;

  Handle<RankTopThreeInfoWidget> m_rankTopThreeWidget;
  Handle<ChapterLimitAttrRateWidget> m_attrLimitWidget;
};

struct PreviewBossUI : Bound<PreviewBossUI, PreviewBossUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void Refresh();
  void ShowBoss(int32_t chapterId);

  Handle<ChapterLimitAttrRateWidget> m_attrLimitWidget;
  Handle<UIActorWidget> m_bossActorModel;
  std::array<Handle<UIEffectGo>, 2> m_effects;
  int32_t m_shown = 0;  // the chapter whose boss is shown
};
