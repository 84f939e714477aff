// The windows of duels. Others open them by the events of IPvpUI.
#pragma once

#include "client/duel/pvp_challenge_data_mgr.h"
#include "features/battle/hud/ao_shu_skill_item.h"
#include "features/challenges/duel/duel_ui.h"
#include "features/challenges/grid_line_up/plant_board.h"
#include "ui/claim/box_bar.h"
#include "ui/plant_card/plant_card_item.h"
#include "ui/ranking/comm_rank_reward_ui.h"
#include "ui/ranking/rank_row.h"
#include "ui/ranking/rank_top_three_info_widget.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_window.h"

namespace net {
struct CSNotifyPvpDuelFightEntry;
}
namespace ResDef {
struct PvpDuelTechShowConfig;
}

constexpr int32_t kDuelRanking = 214;  // RANKID_CROSS_PVP_DUEL

// The pass of duels lies in the window of the stamina pass, and can't be reached without that one.
bool CanReachDuelPass();

// The season: its ranking, and the ways to opponents, reports, rewards, shop and pass.
struct PvpDuelMainUI : Bound<PvpDuelMainUI, PvpDuelMainUIView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

  void OnClickHelpBtn();
  void OnClickBackBtn() { Close(); }
  void OnClickChallengeBtn();
  void OnClickAddBtn();
  void OnClickRecordBtn();
  void OnClickRewardBtn();
  void OnClickStoreBtn();
  void OnClickZhanLingBtn();

 private:
  void RefreshUI();
  void RefreshRankUI();

  Handle<RankTopThreeInfoWidget> m_topThree;
  Handle<UILoopListViewWidget<RankRow>> m_list;
  Handle<RankRow> m_self;
};

// What places win, each day and at the end of the season.
struct PvpRewardPreviewPage : Bound<PvpRewardPreviewPage, PvpRewardPreviewPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t mailType) override;

 private:
  void RefreshRankCfgs();
  int32_t m_mailType = 0;  // the rewards of the chosen tab, as the tables number them
  std::vector<Handle<ComRankRewardItem>> m_rankRewardItems;
  Handle<ComRankRewardItem> m_selfRankItem;
};
struct PvpRewardPreviewMainUI : Bound<PvpRewardPreviewMainUI, PvpRewardPreviewMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;

 private:
  Ref<SwitchPageMgr> m_pages;
};

// An opponent whom the player can fight now.
struct PvpDuelChallengeUIChallengeItem
    : Bound<PvpDuelChallengeUIChallengeItem, PvpDuelChallengeUIChallengeItemView,
            UILoopItemWidget<PvpDuelChallengeUIChallengeItem>> {
  void BindMemberProperty() override;
  void Init(const PvpChallengeDataMgr::Opponent& opponent);
  void OnClickChallengeBtn();
  void OnClickCrashBtn();
  void OnClickInfoBtn();

 private:
  bool CanCrush() const;
  bool CanFight() const;  // else the player hears why, or is offered what he lacks
  void Fight(const PvpChallengeDataMgr::Opponent& opponent);
  void Crush(const PvpChallengeDataMgr::Opponent& opponent);

  PvpChallengeDataMgr::Opponent m_opponent;
  Handle<PlayerHeadItem> m_head;
};
struct PvpDuelChallengeUI : Bound<PvpDuelChallengeUI, PvpDuelChallengeUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

  void OnClickAddBtn();
  void OnClickRefreshBtn();
  void OnClickEmbattleBtn();

 private:
  void RefreshUI();
  void ClaimBox(int32_t place);

  Handle<BoxBar> m_boxes;
  Handle<UILoopListViewWidget<PvpDuelChallengeUIChallengeItem>> m_list;
};

// How many duels the player may still fight today, and how many more he wants to buy.
void ShowDuelsLeft(Handle<Text> text);
void BuyDuels();
// A player's duel score, as rankings show it.
std::string DuelScore(const net::CSPlayerRankData& player);

// The player's last duels, also those in which he was attacked.
struct PvpWarReportUIReportItem
    : Bound<PvpWarReportUIReportItem, PvpWarReportUIReportItemView, UILoopItemWidget<PvpWarReportUIReportItem>> {
  void BindMemberProperty() override;
  void Init(const PvpChallengeDataMgr::Report& report);
  void OnClickDetailsBtn();

 private:
  PvpChallengeDataMgr::Report m_report;
  Handle<PlayerHeadItem> m_head;
};
struct PvpWarReportUI : Bound<PvpWarReportUI, PvpWarReportUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { RefreshUI(); }

 private:
  void RefreshUI();
  Handle<UILoopListViewWidget<PvpWarReportUIReportItem>> m_list;
};

// The line-up of an opponent.
struct PvpStrategyUI : Bound<PvpStrategyUI, PvpStrategyUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  bool PopsIn() override { return false; }
  void UpdateUI(const net::CSNotifyPvpDuelFightEntry& lineUp, const net::CSPvpDuelMatchEntry& opponent);
  void OnClickTechAddBtn();

 private:
  void ShowPlants(const net::CSNotifyPvpDuelFightEntry& lineUp);
  void ShowSpells(const net::CSNotifyPvpDuelFightEntry& lineUp);
  void TapSpell(Handle<AoShuSkillItem> spell);

  int32_t m_techSum = 0;
  std::vector<Handle<PlantCardItem>> m_plantCards;
  std::vector<Handle<AoShuSkillItem>> m_spells;
};

// What hybrids that grow together bring.
struct PvpTechDetailItem : Bound<PvpTechDetailItem, PvpTechDetailItemView, UILoopItemWidget<PvpTechDetailItem>> {
  void Init(const ResDef::PvpDuelTechShowConfig& config, bool isActive);
};
struct PvpTechDetailUI : Bound<PvpTechDetailUI, PvpTechDetailUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  void RegisterEvent() override;
  void Init(int32_t logicType, int32_t techLevel);
};
