// What each player level needs and allows.
#pragma once

#include "config/rows/player_level.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class PlayerExpConfigMgr : public Singleton<PlayerExpConfigMgr> {
 public:
  PlayerExpConfigMgr();
  // None, with a line in the log, when there is no such level.
  Ptr<const ResDef::PlayerExpConfig> GetPlayerExpConfig(uint32_t level);
  // The highest level up to this one; none below the first.
  Ptr<const ResDef::PlayerExpConfig> GetPlayerExpConfigSafely(uint32_t level);
  // How much the player may gain of a currency until the day or week is over; none without a limit.
  Ptr<const ResDef::CurrencyLimit> GetCurrencyLimit(ResDef::CurrencyType type);
  // Whether the player's stamina grows no further by itself.
  bool IsHeroStmaMax();

 private:
  ResDictionary<uint32_t, ResDef::PlayerExpConfig> m_dicExpConfig;
};
