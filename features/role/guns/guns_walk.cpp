#include "client/walk/walker.h"
#include "game/net/qex_util.h"
#include "game/player/guns/gun_data_mgr.h"

namespace {
const std::string kPage = "WeaponUI/m_rectContainer/Case/m_tfPageNode/WeaponMasteryPage/";

// The player raises his gun up to the first break level and through it.
bool Raise(Walker& player) {
  constexpr int32_t kBreak = 4;
  while (GunData().GetGunLv() < kBreak) {
    const int32_t next = GunData().GetGunLv() + 1;
    if (!player.Tap(kPage + "m_btnUpLv") || !player.Until([=] { return GunData().GetGunLv() == next; }))
      return false;
  }
  return player.Tap(kPage + "m_btnBreak") && player.TapBeside("WeaponMasteryBreakSuccUI") &&
         player.Until([] { return GunData().GetGunLv() == kBreak + 1; });
}

// The player raises the skill that the breakthrough has brought.
bool RaiseSkill(Walker& player) {
  constexpr int32_t kSkill = 1;
  return player.TapText(kPage + "m_scrollSkill", "升级") && player.Tap("WeaponMasteryUpSkillUI/Panel/m_btnUp") &&
         player.Until([] { return GunData().GetGunSkillLv(kSkill) == 2; }) &&
         player.Tap("WeaponMasteryUpSkillUI/Panel/m_btnClose");
}
}  // namespace

// The player masters his gun up to its first skill, which gets a level.
bool Walk_guns(Walker& player) {
  QexUtil::ExcuteGM("openfunc 209 267");
  using enum ResDef::FuncType;
  for (const char* gift : {"additem 3221 60", "additem 3222 2", "additem 3223 5"}) QexUtil::ExcuteGM(gift);
  if (!player.TapMain(FUNC_TYPE_ROLE) || !player.TapText("GameMainUI", "武器")) return false;
  if (!player.TapText("WeaponUI", "武器精通") || !Raise(player) || !RaiseSkill(player)) return false;
  player.Say("The gun has level {0} and a better skill.", GunData().GetGunLv());
  return player.Tap("WeaponUI/m_rectContainer/m_btnClose") && player.TapMain(FUNC_TYPE_FIGHT);
}
