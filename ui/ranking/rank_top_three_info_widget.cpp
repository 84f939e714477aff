#include "ui/ranking/rank_top_three_info_widget.h"

#include "core/log/vq_logger.h"
#include "game/event/IChatUI.h"
#include "game/event/IPlayerRankUI.h"
#include "game/player/actor_helper.h"
#include "game/player/features.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/role.h"
#include "ui/style/ui_common_cfg.h"

void RankUIShowModelItem::RefreshItem(const Ref<net::CSPlayerRankData>& data, int32_t place) {
  m_curPlayerdata = data && data->BaseShowCnt > 0 ? data : nullptr;
  UICommonCfg::SetSprite(m_imgPlace, UICommonCfg::GetRankIcon(place));
  m_tfModel->SetActive(static_cast<bool>(m_curPlayerdata));
  m_textName->SetText(m_curPlayerdata ? m_curPlayerdata->BaseShowData[0]->RoleName : "");
  if (!m_curPlayerdata) return;
  const net::CSRoleBaseShowData& player = *m_curPlayerdata->BaseShowData[0];
  if (!m_actor) m_actor = CreateWidgetByType<UIActorWidget>(m_tfModel);
  m_actor->UpdatePlayerModel(static_cast<ResDef::RoleBodyType>(player.Sex), player.ClothID, player.GunID);
  m_textLevel->SetText(G::R(21001155, player.Level));
  const net::CSShowPlantData& plants = *player.PlantData;
  AdjustIconNum(m_plants, static_cast<int32_t>(plants.FightPlanNum), m_tfPlan);
  for (size_t i = 0; i < m_plants.size(); ++i) m_plants[i]->RefreshPlantData(*plants.FightPlanList[i]);
}

void RankUIShowModelItem::ShowPlayerInfoDetail(bool showDetail, bool showPlan) {
  m_textLevel->SetActive(showDetail);
  m_tfPlan->SetActive(showPlan);
}

void RankUIShowModelItem::ShowFightValInfo(bool isShown, uint64_t value) {
  m_goFight->SetActive(isShown);
  m_textFight->SetText(TextConfigMgr::Numdispose(value));
}

void RankTopThreeInfoWidget::BindMemberProperty() {
  const Handle<Node> stands[] = {m_tfFirst, m_tfSecond, m_tfThird};
  for (size_t i = 0; i < m_playerItems.size(); ++i) {
    m_playerItems[i] = CreateWidgetByPrefab<RankUIShowModelItem>(m_itemRankUIShowModel, stands[i]);
  }
}

void RankTopThreeInfoWidget::RegisterEvent() {
  AddUIEvent<&RankTopThreeInfoWidget::RefreshCurWidget>(IPlayerRankUI_Event::OnPlayerRankChanged);
}

bool RankTopThreeInfoWidget::RefreshData(int32_t rankType) {
  if (rankType < 1) {
    VqLogger::Warning("当前排行榜类型异常！RankTopThreeInfoWidget");
    return false;
  }
  m_currRankType = rankType;
  auto players = Features().ShownRanking();
  for (size_t i = 0; i < m_playerItems.size(); ++i) {
    auto place = static_cast<int32_t>(i);
    m_playerItems[i]->RefreshItem(players && place < players->Count() ? (*players)[place] : nullptr, place + 1);
    m_playerItems[i]->BindClickEvent<&RankTopThreeInfoWidget::OnClickPlayer>(this);
  }
  return true;
}

void RankTopThreeInfoWidget::RefreshData(int32_t rankType, bool showDetail, bool showPlan, bool showFightValue,
                                         bool showRankValue) {
  if (RefreshData(rankType)) ShowAllPlayerInfoDetail(showDetail, showPlan, showFightValue, showRankValue);
}

void RankTopThreeInfoWidget::ShowAllPlayerInfoDetail(bool showDetail, bool showPlan, bool showFightValue,
                                                     bool showRankValue) {
  for (Handle<RankUIShowModelItem> item : m_playerItems) {
    const Ref<net::CSPlayerRankData>& data = item->m_curPlayerdata;
    item->ShowPlayerInfoDetail(data && showDetail, data && showPlan);
    bool hasValue = data && showRankValue && data->SpecParamCnt > 0;
    item->ShowFightValInfo(data && showFightValue, hasValue ? data->SpecParam[0] : 0);
  }
}

void RankTopThreeInfoWidget::RefreshCurWidget() {
  if (Features().ShownRankType() == m_currRankType) RefreshData(m_currRankType);
}

void RankTopThreeInfoWidget::OnClickPlayer(Handle<RankUIShowModelItem> item) {
  if (!item->m_curPlayerdata) return;
  const net::CSRoleBaseShowData& player = *item->m_curPlayerdata->BaseShowData[0];
  if (ActorHelper::IsSelfRoleId(player.RoleID)) return ShowTip(20200001);
  GameEvent::Get<IChatUI>().ShowPlayerDetail(player.RoleID, player.WorldID, player.Uin, player.RoleName);
}
