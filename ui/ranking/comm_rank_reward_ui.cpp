#include "ui/ranking/comm_rank_reward_ui.h"

#include "game/event/IWorldBossUI.h"
#include "game/player/features.h"
#include "game/text/text_config_mgr.h"
#include "proto/rank.h"
#include "ui/ranking/comm_huo_jiang_history_ui.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/window_classes.h"

void ComRankRewardItem::Refresh(const net::CSRankBootyCfgEntry& cfg) {
  constexpr int32_t kMedals = 3;
  bool isOnePlace = cfg.MaxRank == cfg.MinRank;
  m_goTopThree->SetActive(isOnePlace);
  m_goTopNoThree->SetActive(!isOnePlace);
  UICommonCfg::SetSprite(m_imgTopIcon, UICommonCfg::GetRankIcon(cfg.MaxRank));
  UICommonCfg::SetSprite(m_imgTopBg, cfg.MaxRank <= kMedals ? UICommonCfg::GetRankBg(cfg.MaxRank) : "pz_G2_3");
  m_textRankRange->SetText(G::R(21210138, cfg.MaxRank));

  int32_t count = cfg.BootyList->AwardItemCnt;
  AdjustIconNum(m_rewardItems, count, m_tfRewardNode, m_itemReward);
  for (int32_t i = 0; i < count; ++i) {
    const Ref<net::CSBootyAwardItem>& award = cfg.BootyList->AwardItem[i];
    m_rewardItems[i]->InitItem(award);
    m_rewardItems[i]->SetNumStr(Format("{0}", award->AwardItemCnt));
  }
}

void CommRankRewardUI::RegisterEvent() {
  AddUIEvent<&CommRankRewardUI::RefreshRewards>(IWorldBossUI_Event::OnWorldBossRankCfgUpdate);
}

void CommRankRewardUI::Init(int32_t rankType) {
  m_curRankType = rankType;
  m_textTips->SetActive(rankType == ToInt(net::CSRankIDCommonList::RANKID_LEAGUE_BOSS_SCORE));
  RefreshRewards();
}

void CommRankRewardUI::RefreshRewards() {
  auto rewards = Features().RankRewards(m_curRankType);
  if (!rewards) return;
  AdjustIconNum(m_rankRewardItems, rewards->Count(), m_tfRankNode, m_itemReward);
  for (int32_t i = 0; i < rewards->Count(); ++i) m_rankRewardItems[i]->Refresh(*(*rewards)[i]);
}

void InGame_ranking() { RegisterWindows<CommHuoJiangHistoryUI, CommRankRewardUI>(); }
