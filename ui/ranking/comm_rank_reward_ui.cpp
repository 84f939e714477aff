#include "ui/ranking/comm_rank_reward_ui.h"

#include "game/event/IWorldBossUI.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/rank.h"
#include "ui/item/reward_list.h"
#include "ui/ranking/comm_huo_jiang_history_ui.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/window_classes.h"

void ComRankRewardItem::Refresh(const net::CSRankBootyCfgEntry& cfg, const std::string& places) {
  constexpr int32_t kMedals = 3;
  const bool isOnePlace = cfg.MaxRank == cfg.MinRank && cfg.MaxRank <= kMedals;
  m_goTopThree->SetActive(isOnePlace);
  m_goTopNoThree->SetActive(!isOnePlace);
  UICommonCfg::SetSprite(m_imgTopIcon, UICommonCfg::GetRankIcon(cfg.MaxRank));
  UICommonCfg::SetSprite(m_imgTopBg, UICommonCfg::GetRankBg(cfg.MaxRank));
  m_textRankRange->SetText(cfg.MaxRank == cfg.MinRank ? std::to_string(cfg.MaxRank)
                           : places.empty()           ? G::R(21001037, cfg.MaxRank, cfg.MinRank)
                                                      : places);
  ShowRewards(*cfg.BootyList);
}

void ComRankRewardItem::RefreshOwn(const Ref<net::CSRankBootyCfgEntry>& cfg, int32_t ownRank) {
  constexpr int32_t kWithoutPlace = 21108017;
  m_imgOwn->SetActive(true);
  cfg ? Refresh(*cfg) : ShowRewards({});
  if (!cfg) m_goTopThree->SetActive(false);
  if (!cfg) m_goTopNoThree->SetActive(true);
  m_textRankRange->SetText(cfg ? Format("{0}", ownRank) : G::R(kWithoutPlace));
}

void ComRankRewardItem::ShowRewards(const net::CSBootyAwardList& rewards) {
  ::ShowRewards(*this, m_rewardItems, rewards, m_tfRewardNode, m_itemReward);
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
  const auto rewards = PlayerRankData().GetRankBootyCfgs(m_curRankType);
  ShowAll(m_rankRewardItems, rewards, m_tfRankNode, m_itemReward,
          [&](auto& item, auto& reward) { item.Refresh(*reward); });
}

void InGame_ranking() { RegisterWindows<CommHuoJiangHistoryUI, CommRankRewardUI>(); }
