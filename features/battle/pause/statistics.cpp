#include "features/battle/pause/statistics.h"

#include <algorithm>
#include <cmath>

#include "battle/frame/battle_context.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "battle/player/player_view.h"
#include "client/battle/core/battle_core_sys.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/style/house.h"

using BattleCore::BattlePlayer;

void BattleStatActor::BindMemberProperty() { m_commHeadItem = CreateWidgetByType<CommHeadItem>(m_tfActor); }

void BattleStatActor::InitPlayerInfo(uint64_t roleId) {
  m_textName->SetText(TextConfigMgr::GetText(texts::kHero));
  ShowHeroHead(*m_commHeadItem, roleId);
}
void BattleStatActor::InitActorInfo(const BattleActorData& data) {
  m_data = data;
  m_textName->SetText(NameOf(data));
  ShowActorHead(*m_commHeadItem, data);
}
void BattleStatActor::SetSliderColor(Color color) { m_imgSlider->Tint = color; }

void BattleStatActor::Refresh(const BattlePlayer& player, int64_t total) {
  Damage = (m_data.Id == 0 ? DamageOfHero(player) : DamageOf(player, m_data)).Total();
  m_textDamage->SetText(TextConfigMgr::Numdispose(static_cast<uint64_t>(Damage)));
  m_imgSlider->FillAmount =
      total <= 0 ? 0 : std::min(1.0f, static_cast<float>(Damage) / static_cast<float>(total));
}

void BattleStatisticsWidget::RegisterEvent() {
  AddUIEvent<&BattleStatisticsWidget::OnGameplayStart>(IBattleLogicEvent_Event::OnGameplayStart);
}
void BattleStatisticsWidget::OnClickCloseBtn() { GameEvent::Get<IBattleUI>().HideBattleStatisticsWidget(); }

void BattleStatisticsWidget::OnGameplayStart() {
  if (m_go->Active()) Refresh();
}

void BattleStatisticsWidget::Refresh() {
  const BattlePlayer* own = OwnBattlePlayer();
  if (!own) return;
  const auto& players = own->Context().playerMgr->Players();
  m_isMultiPlayers = players.Count() > 1;
  m_goSelfTitle->SetActive(m_isMultiPlayers);
  m_rectOtherContainer->SetActive(m_isMultiPlayers);
  for (const BattlePlayer* player : players) {
    Side& side = m_sides[player->PlayerID];
    side.stats.Refresh(player->PlayerID);
    side.stats.ReCalcAllTotalDamage();
    AddRows(side);
    Sort(side);
  }
  if (m_isMultiPlayers) ShowShares();
}

// Adds rows for new plants and pets. Those that have left the field keep their rows.
void BattleStatisticsWidget::AddRows(Side& side) {
  if (side.rows.empty()) AddRow(side)->InitPlayerInfo(side.stats.RoleId());
  for (const BattleActorData& actor : side.stats.ActorDataList()) {
    const auto isSame = [&](Handle<BattleStatActor> row) { return row->Is(actor); };
    if (std::none_of(side.rows.begin(), side.rows.end(), isSame)) AddRow(side)->InitActorInfo(actor);
  }
}

Handle<BattleStatActor> BattleStatisticsWidget::AddRow(Side& side) {
  const Handle<Node> parent = IsOwn(side) ? m_tfSelfContent : m_tfOtherContent;
  const Handle<BattleStatActor> row = CreateWidgetByPrefab<BattleStatActor>(m_itemActor, parent);
  row->Index = static_cast<int32_t>(side.rows.size());
  if (m_isMultiPlayers) row->SetSliderColor(IsOwn(side) ? "9ed35f"_rgb : "57caea"_rgb);
  side.rows.push_back(row);
  return row;
}

bool BattleStatisticsWidget::IsOwn(const Side& side) const {
  return CurPlayer() && side.stats.RoleId() == CurPlayer()->roleid;
}

// Sorts by damage. The nodes of the rows are moved only when the order has changed.
void BattleStatisticsWidget::Sort(Side& side) {
  const BattlePlayer* player = side.stats.CurBattlePlayer();
  if (!player) return;
  for (Handle<BattleStatActor> row : side.rows) row->Refresh(*player, side.stats.GetTotalDamage());
  std::sort(side.rows.begin(), side.rows.end(), [](Handle<BattleStatActor> a, Handle<BattleStatActor> b) {
    return std::tuple(b->Damage, a->Index, b->Id()) < std::tuple(a->Damage, b->Index, a->Id());
  });
  bool hasMoved = false;
  for (size_t i = 0; i < side.rows.size(); ++i) {
    hasMoved |= std::exchange(side.rows[i]->Index, static_cast<int32_t>(i)) != static_cast<int32_t>(i);
  }
  if (!hasMoved) return;
  for (Handle<BattleStatActor> row : side.rows)
    row->m_go->SetIndex(static_cast<int32_t>(row->m_go->Parent()->Children().size()));
}

void BattleStatisticsWidget::OnUpdate() {
  const BattleCoreSys& core = ShownBattle();
  if (!core.GetCurBattlePlayer() || std::exchange(m_lastFrameId, core.CurFrameId()) == core.CurFrameId()) return;
  bool hasChanged = false;
  for (auto& [role, side] : m_sides) {
    side.stats.ReCalcAllTotalDamage();
    if (std::exchange(side.shownTotal, side.stats.GetTotalDamage()) == side.stats.GetTotalDamage()) continue;
    Sort(side);
    hasChanged = true;
  }
  if (hasChanged && m_isMultiPlayers) ShowShares();
}

// The player's own share is rounded up, that of the others down.
void BattleStatisticsWidget::ShowShares() {
  int64_t all = 0;
  for (const auto& [role, side] : m_sides) all += side.stats.GetTotalDamage();
  for (const auto& [role, side] : m_sides) {
    const float share =
        all <= 0 ? 0 : static_cast<float>(side.stats.GetTotalDamage()) * 100 / static_cast<float>(all);
    const Handle<Text> text = IsOwn(side) ? m_textSelfDmgRatio : m_textOtherDmgRatio;
    text->SetText(Format("{0}%", static_cast<int32_t>(IsOwn(side) ? std::ceil(share) : std::floor(share))));
  }
}
