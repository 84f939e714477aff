#include "client/guide/guide_targets.h"
#include "config/rows/function.h"
#include "features/farm/scene/home_page.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/farm/farm_activity.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/red_point/red_points.h"

using ResDef::FuncType;

namespace {
Handle<Node> FindFirstLand(const std::string&) { return HomePage::FirstLand(); }
}  // namespace

void InGame_farm() {
  AddMainPage<HomePage>(GameMainButton::BtnHome);
  for (auto trigger : {ForceGuideTriggerType::SHOW_HOMEFARMPLANT, ForceGuideTriggerType::SHOW_HOMEFARMMANUREUI}) {
    AddGuideTarget(trigger, FindGuideTarget::Plain<&FindFirstLand>());
  }
  AddRedPoint(FuncType::FUNC_TYPE_HOME, &HasFreeFarmGoods, IShopLogicEvent_Event::OnShopItemChange);
  AddRedPoint(
      FuncType::FUNC_TYPE_HOME,
      [] { return IsOffered(FuncType::FUNC_TYPE_FARM_ZHANLING, kFarmPass) && PassRed(kFarmPass); },
      IWelfareUI_Event::UpdateTiLiZhanLingData, ICommUI_Event::OnActivityOpenChg);
}
