#include "ui/reward/show_reward.h"

#include "config/rows/goods.h"
#include "config/rows/plant.h"
#include "config/rows/reward.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "ui/reward/box_windows.h"
#include "ui/reward/new_plants.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/reward/show_prizes.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
bool HasShown(const net::CSBootyAwardList& awardList, bool bShowExp) {
  for (int32_t i = 0; i < awardList.AwardItemCnt; ++i) {
    if (bShowExp || awardList.AwardItem[i]->AwardItemType != ToInt(BootyItemType::BOOTY_ITEM_TYPE_EXP))
      return true;
  }
  return false;
}

// New plants are celebrated, and the best ones each time.
bool IsCelebrated(int32_t plantId) {
  Ref<PlantData> owned = CurPlayer()->PlantDataMgr->GetPlantData(plantId);
  if (owned && owned->IsNew()) return true;
  auto plant = PlantTables().GetPlantConfig(plantId);
  return plant && (plant->Quality == COLOR_CHEN || plant->Quality == COLOR_RED);
}

std::vector<int32_t> NewPlantsOf(const net::CSBootyAwardList& awardList) {
  std::vector<int32_t> plants;
  for (int32_t i = 0; i < awardList.AwardItemCnt; ++i) {
    auto id = static_cast<uint32_t>(awardList.AwardItem[i]->AwardItemID);
    auto goods = ItemTables().GetGoodsConfig(id);
    if (!goods || goods->Func.FuncValue != GOODS_FUNCTYPE_SHOW_PLANT_CLIP) continue;
    if (IsCelebrated(goods->Func.ArrFuncParam[0])) plants.push_back(goods->Func.ArrFuncParam[0]);
  }
  return plants;
}

// While they wait for others, new plants may become his: which ones are new was decided when they came.
void ShowPlantsFirst(const Ref<DrawPlantDisplayPlantParam>& param, bool popsIn) {
  const auto next = Delegate<void()>::Fn(&UISys::Mgr(), [=] { ShowPlantsFirst(param, popsIn); });
  if (GetRewardUI::HoldsBack(next) || (!param->newList.empty() && OpenNewPlants(param))) return;
  ShowPrizes({.Awards = param->awardList,
              .PopsIn = popsIn,
              .WithExperience = param->bShowExp,
              .IsApart = param->isApartAward});
}
}  // namespace

bool OpenNewPlants(const Ref<DrawPlantDisplayPlantParam>& param) {
  auto* plants = OpenWindowAtOnceWith<ShowsNewPlants>("DrawPlantDisplayPlantUI");
  if (plants) plants->ShowNewPlants(param);
  return plants;
}

void ShowReward(const Ref<net::CSBootyAwardList>& awardList, bool bShowExp, bool isApartAward, bool popsIn) {
  if (!awardList || !HasShown(*awardList, bShowExp) || !CurPlayer()) return;
  auto param = MakeRef<DrawPlantDisplayPlantParam>();
  param->awardList = awardList;
  param->newList = NewPlantsOf(*awardList);
  param->bShowExp = bShowExp;
  param->isApartAward = isApartAward;
  ShowPlantsFirst(param, popsIn);
}

void InGame_reward() {
  RegisterWindows<GetRewardUI, CommonBoxInfoUI, CommonBoxRewardTipsUI>();
  AddController<RewardsAfterBattle>();
}
