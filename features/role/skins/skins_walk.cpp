#include "client/walk/walker.h"
#include "config/rows/fashion.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"

namespace {
constexpr uint32_t kElf = 4;
constexpr auto kCloth = ResDef::FashionType::ClothFashionType;
constexpr int32_t kWaterPark = 4;  // a bond between the elf's clothes and the water gun
const std::string kWindow = "FashionUI/m_rectContainer/";
const std::string kPage = kWindow + "Case/m_tfPageNode/FashionSkinPage/";
const std::string kPlans = kWindow + "Case/m_tfPageNode/FashionSkillPage/";

const FashionInfo& Elf() { return *CurPlayer()->FashionData->GetFashionInfoByID(kElf); }

// The player puts on new clothes: what he can get stands beside what he wears.
bool Dress(Walker& player) {
  return player.Tap(kPage + "Above/m_btnRight") && player.Tap(kPage + "m_goButtons/Actions/m_btnActive") &&
         player.TapBeside("FashionActiveUI") && player.Tap(kPage + "m_goButtons/Actions/m_btnWear") &&
         player.Until([] { return Elf().IsWearing(); });
}
bool AddStar(Walker& player) {
  return player.Tap(kPage + "m_goButtons/Actions/m_btnStarUp") &&
         player.Tap("FashionUpStarUI/m_rectContainer/m_btnUpStar") && player.TapBeside("FashionStarUpSuccessUI") &&
         player.Until([] { return Elf().FashionStar() == 2; }) &&
         player.Tap("FashionUpStarUI/m_rectContainer/m_btnClose");
}
bool Bind(Walker& player) {
  return player.Tap(kPage + "Above/m_btnYuanFen") && player.TapText("FashionYuanFenUI", "激活") &&
         player.Until([] { return CurPlayer()->FashionData->GetFashionYuanFenLv(kWaterPark) == 1; }) &&
         player.Tap("FashionYuanFenUI/m_rectContent/m_btnClose");
}

// The player puts a skin into a slot and takes it out again, then turns to another plan.
bool Plan(Walker& player) {
  auto isInSlot = [] { return CurPlayer()->FashionData->GetSlotEquipedCount(1, kCloth, 1) == 1; };
  const std::string chooser = kPlans + "m_itemSelectRoot";
  return player.TapText("FashionUI", "技能") && player.TapText(kPlans + "m_itemNoSelectRoot", "槽位1") &&
         player.TapText(chooser, "放入") && player.Until(isInSlot) && player.TapText(chooser, "取出") &&
         player.Until([&] { return !isInSlot(); }) && player.Tap(chooser + "/m_btnCloseSelectRoot") &&
         player.TapText("FashionUI", "方案2") &&
         player.Until([] { return CurPlayer()->FashionData->GetUsingPlanIDByFashionType(kCloth) == 2; });
}
}  // namespace

// The player gets new clothes with a star, binds them to a gun, and puts their skill into a slot.
bool Walk_skins(Walker& player) {
  QexUtil::ExcuteGM("openfunc 211 263");
  using enum ResDef::FuncType;
  for (const char* gift : {"wear 23", "additem 3111 5", "addmoney 2 2000"}) QexUtil::ExcuteGM(gift);
  if (!player.Until([] { return Elf().CanActive(); })) return false;
  if (!player.TapMain(FUNC_TYPE_ROLE) || !player.TapText("GameMainUI", "服装")) return false;
  if (!Dress(player) || !AddStar(player) || !Bind(player) || !Plan(player)) return false;
  player.Say("The player is an elf with {0} stars.", Elf().FashionStar());
  return player.Tap(kWindow + "m_btnClose") && player.TapMain(FUNC_TYPE_FIGHT);
}
