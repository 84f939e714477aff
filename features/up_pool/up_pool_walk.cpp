#include "client/walk/walker.h"
#include "config/rows/activity.h"
#include "game/player/actor_helper.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "ui/window/ui_sys.h"

namespace {
using ResDef::ActivityType;
constexpr uint32_t kDrawTicket = 3802;
const std::string kWindow = "UpPoolUI/Case/";
const std::string kPages = kWindow + "m_tfPageNode/";
const UpPoolDataMgr& Data() { return UpPoolDataMgr::Instance(); }
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }

// The first shown row of a list, behind its template.
const Node* InFirstRow(const char* page, const char* part) {
  for (const Node* row :
       UISys::Mgr().GetUIWindowByType("UpPoolUI")->m_go->FindBelow(page)->FindBelow("Content")->Children()) {
    if (row->ActiveSelf()) return row->FindBelow(part);
  }
  return nullptr;
}

bool SignsIn(Walker& player) {
  const int32_t before = ActorHelper::GetItemCountByItemId(kDrawTicket);
  return player.Tap(kPages + "UpPoolLoginWelfareUI/m_tfFoot/m_btnOneKeyGet") && CloseRewards(player) &&
         player.Until(
             [] { return !Data().HaveLoginWelfareRewardToGet(ActivityType::ACTIVITY_TYPE_LOGIN_BOOTY); }) &&
         ActorHelper::GetItemCountByItemId(kDrawTicket) == before + 1;
}
bool ClaimsLevel(Walker& player) {
  return player.TapText("UpPoolUI", "玫瑰") && player.Tap(*InFirstRow("UpPoolUpLevelUI", "m_itemFreeReward")) &&
         CloseRewards(player) && player.Until([] {
           const auto data = Data().GetPlantUpLevelActDataByType(ActivityType::ACTIVITY_TYPE_HERO_UPSTAR);
           return data && Data().IsCurUpLevelHaveCanGet(ActivityType::ACTIVITY_TYPE_HERO_UPSTAR);
         });
}
bool TakesGift(Walker& player) {
  const int32_t before = ActorHelper::GetItemCountByItemId(kDrawTicket);
  return player.TapText("UpPoolUI", "庆典特惠") && player.Tap(*InFirstRow("UpPoolSaleGiftUI", "m_btnBuy")) &&
         CloseRewards(player) && ActorHelper::GetItemCountByItemId(kDrawTicket) == before + 1;
}
}  // namespace

bool Walk_up_pool(Walker& player) {
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_UP_POOL_ACT_ENTRANCE) || !SignsIn(player)) return false;
  player.Say("The reward of the day is taken.");
  if (!ClaimsLevel(player) || !TakesGift(player)) return false;
  player.Say("So are one for the plant's level and a gift.");
  return player.Tap(kWindow + "m_btnClose");
}
