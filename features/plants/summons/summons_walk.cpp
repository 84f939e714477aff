#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "features/plants/summons/summon_button.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/summons/draw_card_data_mgr.h"
#include "proto/plant_box.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kUsual = 1, kPineapple = 112;
constexpr uint32_t kTicket = 3003;
const std::string kHall = "DrawCardMainUI/m_rectContent/";
const std::string kPage = kHall + "m_tfActivityNodeContent/DrawPlantBoxPage/";
const std::string kCards = "DrawPlantDisplayAllUI/m_rectContent/m_goBtnRoot/";

const net::CSBuyPlantBoxEntry& Box() { return *DrawCardData().GetDrawCardPoolData(kUsual); }
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }

bool Like(Walker& player) {
  Node* plants = UISys::Mgr().GetUIWindowByType("DrawCardMainUI")->m_go->FindBelow("m_tfPlantInfoRoot");
  return player.Until([&] { return plants->Children().size() > 2; }) &&  // the template, and two plants
         player.Tap(*plants->Children()[2]->FindBelow("m_btnLike")) && player.Until([] {
           return DrawCardData().GetDbCSUpPoolLikeEntry(kLikes, kPineapple)->MineLikeCnt == 1;
         }) &&
         CloseRewards(player);
}

// The player watches until all cards are turned; new plants are seen one by one.
bool Watch(Walker& player) {
  auto isNew = [] { return Walker::IsOpen("DrawPlantDisplayPlantUI"); };
  auto areTurned = [] {
    UIWindow* cards = UISys::Mgr().GetUIWindowByType("DrawPlantDisplayAllUI");
    return cards && cards->m_go->FindBelow("m_goBtnRoot")->Active();
  };
  while (player.Until([&] { return isNew() || areTurned(); })) {
    if (!isNew()) return true;
    if (!player.Tap("DrawPlantDisplayPlantUI/m_btnNext") || !player.Until([&] { return !isNew(); })) return false;
  }
  return false;
}

// The player draws once for nothing, then ten times, with diamonds for the tickets that he lacks.
bool Draw(Walker& player) {
  const int32_t draws = Box().WishPlantData->BuyCnt;
  if (!player.Tap(kPage + "m_itemDraws/m_itemOne") || !Watch(player)) return false;
  if (!player.Tap(kCards + "m_itemDraws/m_itemTen") ||
      !player.Tap("ButtonTipTitleConfirmUI/m_rectBkg/m_hlayBtn/Confirm"))
    return false;
  return player.Until([] { return !Walker::IsOpen("DrawPlantDisplayAllUI"); }) && Watch(player) &&
         player.Tap(kCards + "m_btnReturn") && CloseRewards(player) &&
         player.Until([&] { return Box().WishPlantData->BuyCnt == draws + 11; }) &&
         ActorHelper::GetItemCountByItemId(kTicket) == 0;
}

bool DrawForAdvert(Walker& player) {
  const int32_t draws = Box().WishPlantData->BuyCnt;
  return player.Tap(kPage + "m_btnADBuy") && Watch(player) && player.Tap(kCards + "m_btnReturn") &&
         CloseRewards(player) && Box().WishPlantData->BuyCnt == draws + 1;
}

// The player chooses the plant of the blessing, fills it and sees the plant that it gives: two points are left. He
// doesn't want to watch the box any more.
bool Bless(Walker& player) {
  const std::string cards = "DrawPlantBlessingUI/m_rectContent/";
  if (!player.Tap(kPage + "m_itemBlessing") || !player.TapText(cards + "m_scrollPlants", "菠萝") ||
      !player.Tap(cards + "m_btnConfirm") ||
      !player.Until([] { return Box().BlessPlantData->BlessPlantID == kPineapple; })) {
    return false;
  }
  QexUtil::ExcuteGM("additem 3003 10");
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kTicket) == 10; })) return false;
  return player.Tap(kPage + "m_toggleSkipAnim") && player.Tap(kPage + "m_itemDraws/m_itemTen") && Watch(player) &&
         player.Tap(kCards + "m_btnReturn") && CloseRewards(player) && player.Tap(kPage + "m_itemBlessing") &&
         player.Until([] { return Box().BlessPlantData->BlessValue == 2; }) &&
         player.Tap("DrawPlantDisplayPlantUI/m_btnNext") && CloseRewards(player);
}
}  // namespace

// The player draws plants, likes one of them, and fills a blessing.
bool Walk_summons(Walker& player) {
  for (const char* gift : {"level 12", "additem 3003 2", "addmoney 3 500"}) QexUtil::ExcuteGM(gift);
  constexpr auto kLimited = ResDef::FuncType::FUNC_TYPE_DRAW_UP_BOX;
  if (!player.Until([] { return FuncOpenMgr::Instance().CheckFuncOpen(kLimited); }) ||
      !SeeWhatBattleBrought(player))
    return false;
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_NATURE_CALL) || !Like(player) ||
      !player.TapText("DrawCardMainUI", "召唤") || !Draw(player) || !DrawForAdvert(player)) {
    return false;
  }
  player.Say("Twelve plants have been drawn, one of them for an advert.");
  if (!Bless(player) || !player.Tap(kPage + "m_btnChanceView")) return false;
  player.Say("The blessing has given its plant.");
  return player.Tap("DrawPlantChancePreviewUI/m_rectContent/m_btnClose") && player.Tap(kHall + "m_btnClose");
}
