/*
 * Draws the window of the world boss: his figure and the first three places of the ranking.
 * ShowBoss chooses between the podium and the empty notice by whether the activity is there, and
 * ShowTopThree corrects that choice once the ranking is known. The rows are filled all at once but
 * revealed one after another by a chain of timers, with m_shownRows counting how far the chain has
 * come.
 */
#include "config/rows/challenge.h"
#include "features/challenges/bosses/boss_windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/share/subscribe_data_mgr.h"
#include "game/tables/challenge_config_managers.h"
#include "game/text/text_config_mgr.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "proto/shop.h"

namespace {
constexpr size_t kRows = 3;

constexpr BossKind kWorldBoss{[]() -> BossDataMgr& { return WorldBossDataMgr::Instance(); },
                              net::CSRankIDCommonList::RANKID_WORLD_BOSS, net::ShopType::SHOP_TYPE_WORLD_BOSS,
                              ResDef::CurrencyType::CURRENCY_BOSS_COIN, 20450000};
}  // namespace

WorldBossUI::WorldBossUI() : Bound(kWorldBoss) {}

void WorldBossUI::OnCreate() {
  BossWindow::OnCreate();
  MiniGameSubScribeHelper::SubScribeTouch(SubscribeType::WorldBoss);
}
// Takes back the subscription touch that OnCreate has set up.
void WorldBossUI::OnDestroy() { MiniGameSubScribeHelper::RmvSubScribe(); }

void WorldBossUI::ShowBoss() {
  const bool isOpen = static_cast<bool>(ActivityDataMgr::Instance().GetActivityEntry(Boss().Activity));
  m_goZanWu->SetActive(!isOpen);  // until the ranking comes
  m_tfTopThree->SetActive(isOpen);
  const auto look = WorldBossConfigMgr::Instance().GetWorldBossShowCfg();
  if (!look) return;
  ShowFigure(static_cast<uint32_t>(look->ModelID), look->Scale);
  if (!look->AnimName.empty()) m_actorModel->PlayAnimation(look->AnimName, true);
}

void WorldBossUI::ShowTopThree(const Ranking& ranking) {
  constexpr float kFirst = 0.2f;
  const bool isEmpty = ranking.Players.empty();
  m_goZanWu->SetActive(isEmpty);
  m_tfTopThree->SetActive(!isEmpty);
  if (isEmpty) return RemoveUnuseItem(m_rankItems, 0);
  // Must be read before the rows are created in the next line, or it would never be true.
  const bool isFirst = m_rankItems.empty();
  AdjustIconNum(m_rankItems, static_cast<int32_t>(kRows), m_tfTopThree, m_itemRank);
  for (size_t i = 0; i < kRows; ++i) {
    // A place without a player still gets a row: with two players the third row shows only its
    // place, 3.
    RankRowData row{.Place = static_cast<uint32_t>(i) + 1};
    if (i < ranking.Players.size()) {
      const net::CSPlayerRankData& player = *ranking.Players[i];
      row = PlayerRow(player, {.Value = DamageText(static_cast<int64_t>(player.SpecParam[0])),
                               .ValueIcon = "battle",
                               .ShowsPlants = true});
    }
    m_rankItems[i]->Tips.Own = texts::kThatIsYou;
    m_rankItems[i]->Show(row);
    // A ranking that comes again keeps the revealed rows visible and leaves the others to the
    // timer.
    m_rankItems[i]->m_go->SetActive(i < m_shownRows);
  }
  if (!isFirst || m_shownRows > 0) return;
  AfterReal<&WorldBossUI::ShowNextRow>("WorldBossUI.FirstRow", kFirst);
}
// The first call comes 0.2 after the ranking and shows row 0, the next two follow 0.1 apart with
// rows 1 and 2. The counter is then 3 and no further timer is set.
void WorldBossUI::ShowNextRow() {
  constexpr float kBetween = 0.1f;
  // The ranking may have become empty while the timer ran, and then there is no row to show.
  if (m_shownRows < m_rankItems.size()) m_rankItems[m_shownRows]->m_go->SetActive(true);
  if (++m_shownRows >= kRows) return;
  AfterReal<&WorldBossUI::ShowNextRow>("WorldBossUI.NextRow", kBetween);
}
