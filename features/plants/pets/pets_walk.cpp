#include "client/walk/walker.h"
#include "config/rows/pet.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/tables/ladder_price_cfg_mgr.h"

namespace {
constexpr uint32_t kDog = 1, kRabbit = 3;
const std::string kCards = "PetMainUI/m_rectContainer/Case/Pets/m_scrollPets";
const std::string kWindow = "PetFosterMainUI/m_rectContainer/";
const std::string kPage = kWindow + "Case/m_tfPageNode/PetGrowthPage/";

Ref<PetData> Pet(uint32_t id) { return PetDataMgr::Instance().GetPetData(id); }

// The pet gets all levels that its star allows, then a star.
bool Raise(Walker& player) {
  if (!player.TapText(kCards, Pet(kDog)->PetName)) return false;
  for (uint32_t level = Pet(kDog)->PetLevel + 1;
       Pet(kDog)->GetPetUpStarCfg()->LvLimit >= static_cast<int32_t>(level); ++level) {
    if (!player.Tap(kPage + "m_goUpgrade/m_goCost/m_btnUp") ||
        !player.Until([&] { return Pet(kDog)->PetLevel == level; }))
      return false;
  }
  uint32_t star = Pet(kDog)->PetStar;
  return player.Tap(kPage + "m_goUpgrade/m_goNeedStar/m_btnToStar") &&
         player.Tap(kPage + "m_goUpgrade/m_goCost/m_btnUp") && player.TapBeside("PetUpStarSucceedUI") &&
         player.Until([&] { return Pet(kDog)->PetStar == star + 1; });
}

// The first three resets are free; then the server takes the price that the window tells.
bool Reset(Walker& player) {
  auto fourth = LadderPriceCfgMgr::Instance().GetLadderPriceCfg(PetDataMgr::PET_RESET_PRICE_ID(), 4);
  auto price = static_cast<uint32_t>(fourth->CurrencyNum);
  auto diamonds = [] { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND); };
  auto isOn = [](uint32_t level) { return [level] { return Pet(kDog)->PetLevel == level; }; };
  if (!player.Tap(kWindow + "Case/m_tfTabNode/m_itemTab[0]")) return false;
  for (int32_t time = 1; time <= 4; ++time) {
    if (time > 1 && (!player.Tap(kPage + "m_goUpgrade/m_goCost/m_btnUp") || !player.Until(isOn(2)))) return false;
    uint32_t left = diamonds() - (time > 3 ? price : 0);
    if (!player.Tap(kPage + "m_btnReset") || !player.Tap("ResetPetLevelUI/Panel/m_btnReset") ||
        !player.TapBeside("GetRewardUI") || !player.Until(isOn(1)) ||
        !player.Until([&] { return diamonds() == left; }))
      return false;
  }
  return player.Tap(kWindow + "m_btnClose");
}

bool Wake(Walker& player) {
  return player.TapText(kCards, Pet(kRabbit)->PetName) && player.Tap(kPage + "m_goActive/m_btnActive") &&
         player.TapBeside("PetActiveUI") && player.Until([] { return Pet(kRabbit)->IsActive; }) &&
         player.Tap(kWindow + "m_btnClose");
}
}  // namespace

// The dog gets levels and a star, then its levels are given back until that costs money; the rabbit is woken.
bool Walk_pets(Walker& player) {
  QexUtil::ExcuteGM("openfunc 212");
  QexUtil::ExcuteGM("additem 3006 200");
  QexUtil::ExcuteGM("addmoney 2 5000");
  QexUtil::ExcuteGM("addmoney 3 20");
  using enum ResDef::FuncType;
  bool isThere = player.TapMain(FUNC_TYPE_ROLE) && player.TapText("GameMainUI", "宠物");
  if (!isThere || !Raise(player) || !Reset(player) || !Wake(player)) return false;
  player.Say("The dog has {0} stars; the rabbit is awake.", Pet(kDog)->PetStar);
  return player.Tap("PetMainUI/m_rectContainer/m_btnClose") && player.TapMain(FUNC_TYPE_FIGHT);
}
