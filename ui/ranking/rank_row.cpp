#include "ui/ranking/rank_row.h"

#include "base/format.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/role.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr uint32_t kFirstThree = 3;
constexpr uint32_t kGlowBehind = 358, kGlowBefore = 421;  // of the first place; the second and third follow
constexpr float kSecondHead = 76, kToMiddle = -26;
constexpr Vec2 kTeamName{120, 96};  // a name of two lines
constexpr int32_t kNobodyYet = 20200020;
constexpr int32_t kWithoutPlace = 21150117;

std::string NamesOf(const RankRowData& data) {
  std::string names = data.Name;
  if (!names.empty()) return names;
  for (const auto& player : data.Players)
    names += (names.empty() ? "" : "\n") + RankedName(*player, data.ShowsServer);
  return names.empty() && data.IsOwn && CurPlayer() ? CurPlayer()->roleName : names;
}
}  // namespace

void RankRow::BindMemberProperty() {
  m_nameAt = m_textName->GetNode()->GetRect()->Anchored;
  m_nameSize = m_textName->GetNode()->GetRect()->SizeDelta;
  m_league = CreateWidget<LeagueFlagItem>(m_itemLeague);
}

void RankRow::Show(const RankRowData& data) {
  m_isOwn = data.IsOwn;
  ShowPlace(data);
  ShowHeads(data);
  ShowName(data);
  m_imgOwn->SetActive(data.IsOwn);
  m_league->Show(data.League.has_value());
  if (data.League) m_league->Init(data.League->Flag, data.League->Totem, data.League->Level, data.OnTap);
  m_textEmpty->SetActive(data.IsEmpty());
  m_textEmpty->SetText(data.Empty.empty() ? G::R(kNobodyYet) : data.Empty);
  m_goValue->SetActive(!data.Value.empty());
  ShowValueOf(m_imgValue, m_textValue, data.Value, data.ValueIcon);
  constexpr float kAboveGain = 24, kAbovePlants = 37;
  const bool showsPlants = data.ShowsPlants && !data.Players.empty();
  m_goValue->GetRect()->Anchored.y = showsPlants ? kAbovePlants : data.Gain.empty() ? 0 : kAboveGain;
  m_btnGain->SetActive(!data.Gain.empty());
  m_btnGain->Interactable = static_cast<bool>(data.OnTapGain);
  m_tapGain = data.OnTapGain;
  m_textGain->SetText(data.Gain);
  UISpriteHelper::SetSprite(m_imgGain, data.GainIcon);

  m_tfPlants->SetActive(showsPlants);
  if (showsPlants) ShowPlants(*data.Players[0]);
}

void RankRow::ShowPlace(const RankRowData& data) {
  const bool isFirst = data.Place >= 1 && data.Place <= kFirstThree;
  m_imgPlace->SetActive(isFirst);
  if (isFirst) UISpriteHelper::SetSprite(m_imgPlace, UICommonCfg::GetRankIcon(static_cast<int32_t>(data.Place)));
  m_textPlace->SetActive(!isFirst);
  m_textPlace->SetText(data.Place != 0 ? Format("{0}", data.Place) : G::R(kWithoutPlace));
  ShowGlow(isFirst && !data.IsEmpty() ? data.Place : 0);
}

void RankRow::ShowGlow(uint32_t place) {
  for (Handle<UIEffectGo> glow : m_glows) {
    if (glow) glow->SetActive(false);
  }
  if (place == 0) return;
  Replay(m_glows[place - 1], kGlowBehind + place - 1, m_tfGlowBehind);
  Replay(m_glows[kFirstThree + place - 1], kGlowBefore + place - 1, m_tfGlowBefore);
}

void RankRow::ShowHeads(const RankRowData& data) {
  const bool isUnknown = data.IsOwn && data.Players.empty() && !data.League;  // the server told nothing of him
  AdjustIconNum(m_heads, isUnknown ? 1 : data.Players.Count(), m_tfHeads, m_itemHead);
  if (isUnknown) m_heads[0]->SetSelfValue();
  for (int32_t i = 0; i < data.Players.Count(); ++i) {
    PlayerHeadItem& head = *m_heads[static_cast<size_t>(i)];
    head.SetValue(data.Players[i], data.ShowsLevel);
    head.BinkAction(Delegate<void()>::Fn(this, [this, player = data.Players[i]] { TapHead(player); }));
  }
}

void RankRow::TapHead(const Ref<net::CSRoleBaseShowData>& player) {
  if (!m_isOwn) ShowRankedPlayer(*player, Tips);
}

void RankRow::ShowName(const RankRowData& data) {
  const uint32_t title = data.ShowsTitle && !data.Players.empty() ? data.Players[0]->TitleID : 0;
  if (title != 0 && !m_title) m_title = CreateWidget<CommTitleWidget>(m_itemTitle);
  if (m_title) m_title->Init(title, false, false);

  const bool isTeam = data.Players.size() > 1, hasSecond = !data.Second.empty();
  const bool isAlone = !isTeam && !data.ShowsPlants && !hasSecond && title == 0;
  m_textSecond->SetActive(hasSecond);
  m_textSecond->SetText(data.Second);
  Rect& name = *m_textName->GetNode()->GetRect();
  name.Anchored = m_nameAt + Vec2{isTeam ? kSecondHead : 0, isAlone ? kToMiddle : 0};
  name.SizeDelta = isTeam ? kTeamName : m_nameSize;
  m_textName->SetText(NamesOf(data));
}

void RankRow::ShowPlants(const net::CSRoleBaseShowData& player) {
  const net::CSShowPlantData& plants = *player.PlantData;
  ShowAll(m_plants, Entries(plants.FightPlanList, plants.FightPlanNum), m_tfPlants, [&](auto& head, auto& plant) {
    head.RefreshPlantData(*plant, CommHeadItem::ClickId::Plain<&ShowOwnPlant>());
    head.EnlargeLevel();
    head.SetAttrTypeActive(false);  // the signs of elements would be too small here
    head.SetShapeActive(false);
  });
  constexpr float kUsual = 0.52f, kEdge = 14;
  FitPlants(*m_tfPlants, m_plants.size(), kUsual, m_go->Size().x - m_tfPlants->GetRect()->Anchored.x - kEdge);
}

RankRowData PlayerRow(const net::CSPlayerRankData& player, RankRowData data) {
  data.Place = player.Ranking;
  data.Players = Entries(player.BaseShowData, player.BaseShowCnt);
  return data;
}

RankRowData OwnRow(const Ranking& ranking, int32_t shownPlaces, RankRowData data) {
  data = PlayerRow(*ranking.Self, std::move(data));
  const bool hasPlace = ranking.SelfRanking >= 1 && ranking.SelfRanking <= shownPlaces;
  data.Place = hasPlace ? static_cast<uint32_t>(ranking.SelfRanking) : 0;
  data.IsOwn = true;
  return data;
}
