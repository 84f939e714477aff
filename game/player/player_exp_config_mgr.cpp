/*
 * Finds the table row for a player level and answers questions about the logged-in player from it.
 * The strict lookup wants the exact level and logs a miss, while the safe one falls back to a
 * lower row. The currency limit builds on the strict lookup, the stamina check on the safe one.
 */
#include "game/player/player_exp_config_mgr.h"

#include "game/player/current_player.h"
#include "game/player/features.h"

using ResDef::PlayerExpConfig;

PlayerExpConfigMgr::PlayerExpConfigMgr() : m_dicExpConfig(&ResDef::PlayerExpConfig::Level) {}

Ptr<const PlayerExpConfig> PlayerExpConfigMgr::GetPlayerExpConfig(uint32_t level) {
  const Ptr<const PlayerExpConfig> row = m_dicExpConfig.TryGetValue(level, true);
  if (!row) VqLogger::Error("get player exp config failed, lv {0}", level);
  return row;
}

Ptr<const PlayerExpConfig> PlayerExpConfigMgr::GetPlayerExpConfigSafely(uint32_t level) {
  Ptr<const PlayerExpConfig> best;
  for (Ptr<const PlayerExpConfig> row : m_dicExpConfig.RawList()) {
    // The whole list is scanned, so the rows needn't be sorted. With rows 1, 5 and 10, level 7
    // gives row 5 and level 0 gives none.
    if (row->Level > 0 && row->Level <= level && (!best || row->Level > best->Level)) best = row;
  }
  return best;
}

Ptr<const ResDef::CurrencyLimit> PlayerExpConfigMgr::GetCurrencyLimit(ResDef::CurrencyType type) {
  const Ptr<const PlayerExpConfig> row = CurPlayer() ? GetPlayerExpConfig(CurPlayer()->Level()) : nullptr;
  if (!row) return nullptr;
  for (const ResDef::CurrencyLimit& limit : row->CurrencyLimit) {
    if (static_cast<ResDef::CurrencyType>(limit.Type) == type) return &limit;
  }
  return nullptr;
}

bool PlayerExpConfigMgr::IsHeroStmaMax() {
  const auto player = CurPlayer();
  if (!player) return false;
  const Ptr<const PlayerExpConfig> row = GetPlayerExpConfigSafely(player->Level());
  // Without a row the stamina counts as full, but without a player it doesn't.
  if (!row) return true;
  constexpr int32_t kAddStmaLimit = 4;
  const uint32_t limit = row->MaxStma + Features().PrivilegeValue(kAddStmaLimit);
  return player->GetMoney(ResDef::CurrencyType::CURRENCY_STMA) >= limit;
}
