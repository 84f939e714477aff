#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "game/net/qex_util.h"
#include "game/spells/ao_shu_data_mgr.h"

// A spell is learnt, taken into battles and raised.
bool Walk_spell_book(Walker& player) {
  constexpr uint32_t kRain = 1, kFrost = 2;
  QexUtil::ExcuteGM("openfunc 255");
  QexUtil::ExcuteGM("additem 3402 30");
  if (!player.TapRole("奥术")) return false;
  if (!player.TapText("AoShuMainUI", "图鉴") || !player.TapText("AoShuMainUI", "解锁")) return false;
  if (!player.Until([] { return AoShuData().CheckAoShuIsUnLock(kFrost); })) return false;
  player.Say("He has learnt to call the frost.");
  if (!player.TapBeside("FashionActiveUI") || !player.TapText("AoShuMainUI", "上阵")) return false;
  if (!player.TapText("AoShuMainUI", "霜降") ||
      !player.Until([] { return AoShuData().CheckAoShuIsEmbattle(kFrost); }))
    return false;
  const uint32_t level = AoShuData().GetUnLockAoShuEntryLevel(kRain);
  if (!player.TapText("AoShuMainUI", "图鉴") || !player.TapText("AoShuMainUI", "春雨")) return false;
  if (!player.Tap("AoShuDetailsUI/m_rectContent/m_goBottomButton/m_btnUpLevel")) return false;
  if (!player.Until([=] { return AoShuData().GetUnLockAoShuEntryLevel(kRain) == level + 1; })) return false;
  player.Say("The rain heals more: level {0}.", level + 1);
  return player.Tap("AoShuDetailsUI/m_rectContent/m_btnClose") &&
         player.Tap("AoShuMainUI/m_rectContent/m_btnClose") && player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
