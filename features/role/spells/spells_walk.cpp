#include "client/walk/walker.h"
#include "game/player/current_player.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "game/text/text_config_mgr.h"

namespace {
constexpr uint32_t kRain = 1, kFrost = 2, kSun = 3, kFrostPage = 3402;
constexpr uint8_t kSecondSlot = 2;
constexpr int32_t kNoItems = 20010151;
}  // namespace

// The player learns a spell, takes it along, and raises another one until its pages are used up.
bool Walk_spells(Walker& player) {
  AoShuDataMgr& spells = AoShuData();
  AoShuNetMgr& server = AoShuNetMgr::Instance();
  if (!spells.CheckAoShuIsEmbattle(kRain) || !spells.CheckHasCanUnLockAoShu()) return false;
  const int32_t pages = CurPlayer()->GetItemCountByItemId(kFrostPage);

  server.StudyAoShuReq(kFrost);
  if (!player.Until([&] { return spells.CheckAoShuIsUnLock(kFrost); })) return false;
  if (CurPlayer()->GetItemCountByItemId(kFrostPage) != pages - 10 || !spells.CheckNeedShowRedPoint()) return false;
  if (!player.TapBeside("FashionActiveUI")) return false;
  player.Say("A spell is learnt, and a free slot waits for it.");

  server.InstallAoShuReq(kFrost, kSecondSlot);
  if (!player.Until([&] { return spells.GetEmbattleAoShuSlotId(kFrost) == kSecondSlot; })) return false;
  server.UpAoShuLevelReq(kRain);
  if (!player.Until([&] { return spells.GetUnLockAoShuEntryLevel(kRain) == 3; })) return false;
  server.StudyAoShuReq(kSun);
  if (!player.Read(G::R(kNoItems)) || spells.CheckAoShuIsUnLock(kSun)) return false;
  player.Say("It is laid into its slot, the first one grows, and the third one has to wait for its pages.");

  server.UnInstallAoShuReq(kSecondSlot);
  return player.Until([&] { return !spells.CheckAoShuIsEmbattle(kFrost); });
}
