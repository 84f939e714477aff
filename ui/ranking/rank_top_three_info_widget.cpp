#include "ui/ranking/rank_top_three_info_widget.h"

#include "base/format.h"
#include "core/log/vq_logger.h"
#include "game/event/IPlayerRankUI.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/rankings/player_rank_net_mgr.h"
#include "proto/rank.h"
#include "proto/rank_like.h"
#include "proto/role.h"
#include "ui/league/league_flag_item.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

void RankUIShowModelItem::BindMemberProperty() {
  m_actorModel = CreateWidgetByType<UIActorWidget>(m_tfModel);
  m_actorModel->SetActorEffMask(kMaskRankUI);
  m_title = CreateWidget<CommTitleWidget>(m_itemTitleWidget);
  m_like = CreateWidget<CommGiveLikeWidget>(m_itemLike);
  m_like->Init(Delegate<void()>::Of<&RankUIShowModelItem::OnClickLikeBtn>(this));
}

Ref<net::CSRoleBaseShowData> RankUIShowModelItem::Player() const {
  const bool isThere = m_curPlayerdata && m_baseDataIndex < m_curPlayerdata->BaseShowCnt;
  return isThere ? m_curPlayerdata->BaseShowData[static_cast<size_t>(m_baseDataIndex)] : nullptr;
}

void RankUIShowModelItem::RefreshItem(int32_t rankType, const Ref<net::CSPlayerRankData>& data, int32_t rank,
                                      int32_t baseDataIndex, const PodiumPlace& place) {
  m_rankListType = rankType;
  m_curPlayerdata = data;
  m_rank = rank;
  m_baseDataIndex = baseDataIndex;
  UISpriteHelper::SetSprite(m_imgRankNum, UICommonCfg::GetRankIcon(rank));
  m_textRankNum->SetText(Format("{0}", rank));

  const bool isThere = static_cast<bool>(Player());
  m_goPlayerTip->SetActive(!isThere);
  m_tfModel->SetActive(isThere);
  m_rectRankInfo->SetActive(isThere);
  m_tfTitle->SetActive(isThere);
  if (isThere) SetPlayerInfo();
  ShowPodiumPlace(place);
}

void RankUIShowModelItem::ShowPodiumPlace(const PodiumPlace& place) {
  constexpr TextId kNobodyYet(20200020);
  const bool isKnown = place.Free || GetRanking(m_rankListType);  // until then somebody may stand there
  m_textFree->SetActive(isKnown && !Player());
  m_textFree->SetText(G::R(place.Free.Or(kNobodyYet)));
  for (Handle<Text> text : {m_textPlayerName, m_textFree}) {
    if (place.Name != kNoColor) text->Tint = place.Name;
    if (place.Outline != kNoColor) text->OutlineColor = place.Outline;
  }
  m_imgFlag->SetActive(Player() && place.League);
  if (!place.League) return;
  LeagueHelper::SetFlag(m_imgFlag, place.League->Flag);
  LeagueHelper::SetTotem(m_imgTotem, place.League->Totem, place.League->Flag);
}

void RankUIShowModelItem::SetPlayerInfo() {
  const net::CSRoleBaseShowData& player = *Player();
  const auto body = static_cast<ResDef::RoleBodyType>(player.Sex == 0 ? 1 : player.Sex);
  m_textPlayerName->SetText(RankedName(player, SpansServers(m_rankListType)));
  m_actorModel->UpdatePlayerModel(body, player.ClothID, player.GunID);
  m_title->Init(player.TitleID, false, false);
  CheckLike();
}

void RankUIShowModelItem::CheckLike() {
  const auto player = Player();
  m_like->Show(player && !m_isCloseLikeBtn && !ActorHelper::IsSelfRoleId(player->RoleID));
  if (!player) return;
  const PlayerRankDataMgr& rankings = PlayerRankData();
  const bool isLiked = rankings.IsLiked(m_rankListType, player->RoleID);
  const auto likes = rankings.GetRankLikeEntry(m_rankListType, player->RoleID);
  m_like->SetGray(isLiked);
  m_like->SetLikeNum(likes ? likes->Like : 0);
  if (!likes || likes->Like == 0) {
    m_like->m_textLikeNum->SetActive(false);
    m_like->m_textLikeNum_Gray->SetActive(false);
  }
  m_like->SetRedPointActive(!isLiked && rankings.GetTodayLikeRemain() > 0);
}

void RankUIShowModelItem::OnClickLikeBtn() {
  if (const auto player = Player()) {
    PlayerRankNetMgr::Instance().SetRankLikeReq(m_rankListType, player->RoleID, 0, m_rank);
  }
}

void RankUIShowModelItem::CloseModelLikeBtn() {
  m_isCloseLikeBtn = true;
  CheckLike();
}

void RankUIShowModelItem::ShowPlayerInfoDetail(bool isShow, bool showPlan) {
  const auto player = Player();
  m_rectRankInfo->SetActive(player && isShow);
  m_goPlan->SetActive(player && showPlan);
  if (!player || !showPlan) return;
  const net::CSShowPlantData& plants = *player->PlantData;
  ShowAll(m_planPlantItems, Entries(plants.FightPlanList, plants.FightPlanNum), m_tfPlanNode,
          [&](auto& head, auto& plant) {
            head.RefreshPlantSimpleData(static_cast<int32_t>(plant->PlantID),
                                        CommHeadItem::ClickId::Plain<&ShowOwnPlant>());
          });
  constexpr float kUsual = 0.3f;
  FitPlants(*m_tfPlanNode, m_planPlantItems.size(), kUsual, m_goPlan->Size().x);
}

void RankUIShowModelItem::ShowFightValInfo(bool isShowFight, uint64_t specVal) {
  const auto player = Player();
  if (!player || !isShowFight) return ShowValue("", "");
  ShowValue(TextConfigMgr::Numdispose(specVal == 0 ? player->FightVal : specVal), "battle");
}

void RankUIShowModelItem::ShowValue(const std::string& value, const std::string& icon) {
  m_goFightVal->SetActive(!value.empty());
  ShowValueOf(m_imgFightVal, m_textFightVal, value, icon);
}

void RankTopThreeInfoWidget::BindMemberProperty() {
  const Handle<Node> stands[] = {m_tfFirst, m_tfSecond, m_tfThird};
  for (size_t i = 0; i < m_playerItems.size(); ++i) {
    m_playerItems[i] = CreateWidgetByPrefab<RankUIShowModelItem>(m_itemRankUIShowModel, stands[i]);
    m_playerItems[i]->BindClickEvent<&RankTopThreeInfoWidget::OnClickPlayer>(this);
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
  const auto ranking = GetRanking(rankType);
  for (int32_t rank = 1; rank <= 3; ++rank) {
    Ref<net::CSPlayerRankData> player;
    if (PlayerAt) {
      player = PlayerAt(rank);
    } else if (ranking && rank <= ranking->Players.Count()) {
      player = ranking->Players[static_cast<size_t>(rank - 1)];
    }
    RankUIShowModelItem& item = *m_playerItems[static_cast<size_t>(rank - 1)];
    item.RefreshItem(rankType, player, rank, 0, LookOf ? LookOf(rank) : PodiumPlace{});
    ShowDetails(item);
  }
  return true;
}

void RankTopThreeInfoWidget::RefreshData(int32_t rankType, bool showDetail, bool showPlan, bool showFightValue,
                                         bool showRankValue) {
  if (RefreshData(rankType)) ShowAllPlayerInfoDetail(showDetail, showPlan, showFightValue, showRankValue);
}

void RankTopThreeInfoWidget::ShowAllPlayerInfoDetail(bool showDetail, bool showPlan, bool showFightValue,
                                                     bool showRankValue) {
  m_showDetail = showDetail;
  m_showPlan = showPlan;
  m_showFightValue = showFightValue;
  m_showRankValue = showRankValue;
  for (Handle<RankUIShowModelItem> item : m_playerItems) ShowDetails(*item);
}

void RankTopThreeInfoWidget::ShowDetails(RankUIShowModelItem& item) {
  item.ShowPlayerInfoDetail(m_showDetail, m_showPlan);
  const Ref<net::CSPlayerRankData>& data = item.m_curPlayerdata;
  if (ValueOf) return item.ShowValue(data ? ValueOf(*data) : "", ValueIcon);
  const bool hasValue = m_showRankValue && data && data->SpecParamCnt > 0;
  item.ShowFightValInfo(m_showFightValue, hasValue ? data->SpecParam[0] : 0);
}

void RankTopThreeInfoWidget::CloseLikes() {
  for (Handle<RankUIShowModelItem> item : m_playerItems) item->CloseModelLikeBtn();
}

void RankTopThreeInfoWidget::RefreshCurWidget() {
  if (m_currRankType != 0) RefreshData(m_currRankType);
}

void RankTopThreeInfoWidget::OnClickPlayer(Handle<RankUIShowModelItem> item) {
  const auto player = item->Player();
  if (player && OnTap) return OnTap(*player);
  if (player) ShowRankedPlayer(*player, Tips);
}
