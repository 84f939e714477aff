#include "ui/ranking/rank_row.h"
#include "game/text/tips.h"

#include "base/format.h"
#include "game/event/IChatUI.h"
#include "game/player/actor_helper.h"
#include "proto/role.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr uint32_t kFirstThree = 3;
constexpr float kSecondHead = 76;
constexpr Vec2 kTeamName{120, 96};  // two lines
constexpr int32_t kThatIsYou = 20200001;

std::string NamesOf(const RankRowData& data) {
  std::string names = data.Name;
  if (!names.empty()) return names;
  for (const auto& player : data.Players) names += (names.empty() ? "" : "\n") + player->RoleName;
  return names;
}
}  // namespace

void RankRow::BindMemberProperty() {
  m_nameAt = m_textName->GetNode()->GetRect()->Anchored.x;
  m_nameSize = m_textName->GetNode()->GetRect()->SizeDelta;
}

void RankRow::Show(const RankRowData& data) {
  bool isFirst = data.Place >= 1 && data.Place <= kFirstThree;
  m_imgPlace->SetActive(isFirst);
  if (isFirst) UISpriteHelper::SetSprite(m_imgPlace, UICommonCfg::GetRankIcon(static_cast<int32_t>(data.Place)));
  m_textPlace->SetActive(!isFirst);
  m_textPlace->SetText(data.Place != 0 ? Format("{0}", data.Place) : "-");
  m_imgOwn->SetActive(data.IsOwn);

  AdjustIconNum(m_heads, data.Players.Count(), m_tfHeads, m_itemHead);
  for (int32_t i = 0; i < data.Players.Count(); ++i) {
    PlayerHeadItem& head = *m_heads[static_cast<size_t>(i)];
    head.SetValue(data.Players[i], true);
    head.BinkAction(Delegate<void()>::Fn(this, [this, player = data.Players[i]] { TapHead(player); }));
  }
  const bool isTeam = data.Players.size() > 1;
  Rect& name = *m_textName->GetNode()->GetRect();
  name.Anchored.x = m_nameAt + (isTeam ? kSecondHead : 0);
  name.SizeDelta = isTeam ? kTeamName : m_nameSize;
  m_imgLeague->SetActive(!data.Picture.empty());
  UISpriteHelper::SetSprite(m_imgLeague, data.Picture);

  m_textEmpty->SetActive(data.IsEmpty());
  m_textName->SetText(NamesOf(data));
  m_goValue->SetActive(!data.Value.empty());
  m_textValue->SetText(data.Value);
  m_imgValue->SetActive(!data.ValueIcon.empty());
  UISpriteHelper::SetSprite(m_imgValue, data.ValueIcon);

  bool showsPlants = data.ShowsPlants && !data.Players.empty();
  m_tfPlants->SetActive(showsPlants);
  if (showsPlants) ShowPlants(*data.Players[0]);
}

void RankRow::ShowPlants(const net::CSRoleBaseShowData& player) {
  const net::CSShowPlantData& plants = *player.PlantData;
  AdjustIconNum(m_plants, static_cast<int32_t>(plants.FightPlanNum), m_tfPlants);
  for (size_t i = 0; i < m_plants.size(); ++i) m_plants[i]->RefreshPlantData(*plants.FightPlanList[i]);
}

void RankRow::TapHead(const Ref<net::CSRoleBaseShowData>& player) {
  if (OnPlayer) return OnPlayer(player);
  if (ActorHelper::IsSelfRoleId(player->RoleID)) return ShowTip(kThatIsYou);
  GameEvent::Get<IChatUI>().ShowPlayerDetail(player->RoleID, player->WorldID, player->Uin, player->RoleName);
}

RankRowData PlayerRow(const net::CSPlayerRankData& player, RankRowData data) {
  data.Place = player.Ranking;
  data.Players.clear();
  for (int32_t i = 0; i < player.BaseShowCnt; ++i) data.Players.push_back(player.BaseShowData[i]);
  return data;
}
