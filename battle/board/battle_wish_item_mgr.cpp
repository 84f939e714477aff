/*
 * Sells a player random plants for chips, with free wishes and a guaranteed hybrid partner as
 * special cases. The constructor reads the chapter's pool and weighs the plants that the player
 * brought; if the chapter has no pool or its tables are incomplete, the pool stays closed.
 * GenWishItem then runs a whole wish: it settles who pays, asks WishGuarantee and otherwise
 * WishItem for a plant, puts it among the waiting items, and books the cost. WishNum ties the
 * wishes together, as both the price and the level weights depend on it.
 */
#include "battle/board/battle_wish_item_mgr.h"

#include "battle/actor/plant_entity.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/config/param_config_mgr.h"
#include "battle/config/player_config_mgr.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/random_util.h"
#include "battle/level/battle_level_logic.h"
#include "battle/perk/game_play_skill_type.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/task_event_data_mgr.h"

namespace BattleCore {
namespace {

// These values are matched with FuncID in the config rows, so they can't be renumbered on their
// own.
enum WishItemParamType { InitPrice = 1, AddPriceStep = 2, BuyStep = 3, MaxPrice = 4 };

// Reported as the slot number of a guaranteed wish, which has no drawn level row to take it from.
constexpr int32_t kGuaranteedSlots = 3;

}  // namespace

BattleWishItemMgr::BattleWishItemMgr(BattlePlayer& owner) : m_owner(owner) {
  const ChapterConfig* chapter = owner.Context().logic->GetCurChapterConfig();
  if (!chapter || chapter->IsOpenWish != 1) return;
  m_libID = chapter->WishLibId;
  const WishPoolConfigMgr& cfg = owner.Context().cfg->WishPool;
  const auto& params = cfg.GetFuncCfgList(m_libID);
  for (const WishFuncConfig* row : params) {
    const int32_t value = row->Value.AsInt();
    // If a parameter has several rows, the last one counts; without a row it stays 0.
    if (row->FuncID == InitPrice) m_initPrice = value;
    if (row->FuncID == AddPriceStep) m_addPriceStep = value;
    if (row->FuncID == BuyStep) m_buyStep = value;
    if (row->FuncID == MaxPrice) m_maxPrice = value;
  }
  // All three tables are needed: parameters for the price, and weights for the level and for the
  // plant.
  m_isOpenWishPool = !params.Empty() && !cfg.GetMergeLvWeightCfgList(m_libID).Empty() &&
                     !cfg.GetQualityWeightCfgList(m_libID).Empty();
  if (m_isOpenWishPool) {
    InitItems();
  } else {
    owner.Context().Report(ReportLevel::Fatal, Format("许愿池配置错误! 许愿池库ID:{0}", m_libID));
  }
}

void BattleWishItemMgr::InitItems() {
  const ConfigSet& cfg = *m_owner.Context().cfg;
  for (const BattleBasePlantData& plant : m_owner.CreateParam().BasePlantData) {
    const BattleItemConfig* item = cfg.Plant.GetItemCfg(plant.PlantId);
    // A wish uses one id both for the item it creates and for the plant, so a plant whose item has
    // another id is reported and left out.
    if (!item || item->LinkPlantID != plant.PlantId) {
      m_owner.Context().Report(ReportLevel::Fatal, Format("植物ID和物品ID对应不上! 植物ID:{0}", plant.PlantId));
      continue;
    }
    const PlantConfig* row = cfg.Plant.GetPlantCfg(plant.PlantId);
    if (!row) continue;
    // Stays 0 when the plant's quality has no weight row; the plant is still added to the list.
    uint32_t weight = 0;
    for (const WishQualityWeightConfig* quality : cfg.WishPool.GetQualityWeightCfgList(m_libID)) {
      if (quality->Quality == row->Quality) weight = quality->Weight;
    }
    m_initWishItemList.Add({plant.PlantId, weight});
  }
}

int32_t BattleWishItemMgr::WishRequireChip() const {
  // Whole steps only. With a first price of 10, 5 more every 2 wishes and a maximum of 20, wishes
  // 1 and 2 cost 10, 3 and 4 cost 15, and later ones 20. A step of 0 keeps the first price and
  // avoids a division by zero.
  const int32_t steps = m_buyStep > 0 ? m_owner.WishNum / m_buyStep : 0;
  return std::min(m_initPrice + steps * m_addPriceStep, m_maxPrice);
}

bool BattleWishItemMgr::IsChipEnoughToWish() const { return m_owner.Chip >= WishRequireChip(); }

bool BattleWishItemMgr::HasCardWish() const {
  return m_owner.HasHighMonthCard && !m_owner.IsReachMaxLimitVal(BattleParamFuncIdDef::YueKaFreeWishCnt, false);
}

bool BattleWishItemMgr::HasPerkWish() const {
  const GPSkillTempData& perks = *m_owner.m_GPSkillTempData;
  return perks.GetFreqData(GPSkillFreqType::UseFreeWishCnt) < perks.m_freeWishCnt;
}

// Wishes of the month card are used up first. Those of a perk and guaranteed ones are counted even if nothing
// comes.
bool BattleWishItemMgr::GenWishItem() {
  if (!m_isOpenWishPool) return false;
  GPSkillTempData& perks = *m_owner.m_GPSkillTempData;
  const auto countUp = [&](GPSkillFreqType type) { perks.SetFreqData(type, perks.GetFreqData(type) + 1); };
  // At most one source pays: a perk's free wish is left alone while the card still has one, and
  // chips are needed only without either.
  const bool byCard = HasCardWish(), byPerk = !byCard && HasPerkWish();
  if (!byCard && !byPerk && !IsChipEnoughToWish()) return false;
  if (byPerk) countUp(GPSkillFreqType::UseFreeWishCnt);

  // The guarantee goes first and draws no random number. An itemID of 0 means that it doesn't
  // apply.
  Wish wish = WishGuarantee();
  if (wish.itemID != 0) {
    countUp(GPSkillFreqType::WishPoolGuaranteeNum);
  } else {
    wish = WishItem();
  }
  // Leaves before the card or the chips are charged, so an empty draw costs neither.
  if (wish.itemID == 0) return false;
  const uint32_t uid = m_owner.m_mergeMgr->CreateItemToAwating(wish.itemID, wish.mergeLv, 0).Uid;
  if (byCard) m_owner.AddBattleFreqLimitData(BattleParamFuncIdDef::YueKaFreeWishCnt, false);
  if (byCard || byPerk) {
    m_owner.SendVisualEvent(EntityVisualEvent::LEVEL_FREE_WISH_SUCC);
  } else {
    // The price must be read before WishNum goes up. With a step of 2, the second wish would
    // otherwise cost the price of the third. Free wishes don't raise WishNum, so they don't make
    // later ones dearer.
    const int32_t price = WishRequireChip();
    ++m_owner.WishNum;
    m_owner.DecChip(price);
  }
  m_owner.SendVisualEvent(EntityVisualEvent::LEVEL_AWAITING_ITEM_CHG);
  m_owner.Context().logic->SendVisualRecord<PlayerWishSuccParam>(
      EntityVisualEvent::LEVEL_WISH_SUCC, [&](auto& record) {
        record = {m_owner.PlayerID, uid, wish.sameSlotNum, wish.itemID, wish.mergeLv};
      });
  m_owner.m_taskEventDataMgr->RecordWish();
  // Comes after the payment, and for free wishes too. Its random numbers follow those of the wish
  // itself.
  WishReturnChip();
  return true;
}

// The plant that would make a hybrid with one of the highest level, on the board or waiting. Works a few times a
// chapter.
BattleWishItemMgr::Wish BattleWishItemMgr::WishGuarantee() const {
  const BattleContext& context = m_owner.Context();
  const int32_t used = m_owner.m_GPSkillTempData->GetFreqData(GPSkillFreqType::WishPoolGuaranteeNum);
  if (context.logic->GetCurChapterConfig()->IsOpenWishGuarantee != 1) return {};
  if (used >= context.cfg->Param.GetIntParam(FuncIdDef::WishGuarantNum)) return {};
  int32_t partner = 0;
  // The first match wins: once a partner is found, further plants are skipped. The board is
  // searched before the waiting items.
  const auto tryPlant = [&](BattlePlantType type, bool isMaxLv, int32_t plantID) {
    if (partner == 0 && type == BattlePlantType::PLANT_TYPE && isMaxLv) partner = GetGuranteePlantId(plantID);
  };
  for (const PlantEntity* plant : m_owner.m_plantMgr->GetAllPlantEntityList()) {
    tryPlant(plant->PlantType(), plant->IsMaxLv(), plant->PlantID());
  }
  for (const Ref<BattleItemData>& item : m_owner.m_mergeMgr->AllAwitingItemDatas()) {
    tryPlant(item->PlantType, item->IsMaxLv(), item->ItemID);
  }
  // Without a partner the itemID is 0, and GenWishItem goes on to WishItem whatever the other
  // fields hold.
  return {partner, context.cfg->Plant.GetItemMaxMergeLv(partner), kGuaranteedSlots};
}

// Looks through the player's hybrids for one made with plantID and returns another part of its
// formula, or 0. If a hybrid has no suitable part, the search goes on with the next.
int32_t BattleWishItemMgr::GetGuranteePlantId(int32_t plantID) const {
  const BattlePlantCfgMgr& cfg = m_owner.Context().cfg->Plant;
  for (const BattleHybridPlantData& hybrid : m_owner.HybridPlantDatas) {
    const PlantConfig* row = cfg.GetPlantCfg(hybrid.PlantID);
    if (!row || !cfg.CheckIsOtherPlantFormula(plantID, row->PlantID)) continue;
    for (int32_t part : row->FormulaPlantID) {
      // Formula slots may be empty (0), and plantID itself is no partner.
      if (part != 0 && part != plantID && m_owner.m_plantMgr->CheckGoIntoBattlePlant(part)) return part;
    }
  }
  return 0;
}

// Draws the level first and then the plant, independently of each other. The order matters,
// because swapping them would give other results from the same random numbers.
BattleWishItemMgr::Wish BattleWishItemMgr::WishItem() const {
  BattleContext& context = m_owner.Context();
  Wish wish;
  RowList<WishMergeLvWeightConfig> level;
  RandomUtil::RandomItem(
      context, context.cfg->WishPool.GetMergeLvWeightCfgList(m_libID), 1,
      [&](const WishMergeLvWeightConfig* row) { return GetMergeLvConfigWeight(*row); },
      [](const WishMergeLvWeightConfig*) { return true; }, level, true);
  if (!level.Empty()) {
    wish.mergeLv = level[0]->MergeLv;
    wish.sameSlotNum = level[0]->Num;
  }
  OrderedList<WishItemInfo> drawn;
  RandomUtil::RandomItem(
      context, m_initWishItemList, 1, [](const WishItemInfo& item) { return item.Weight; },
      [](const WishItemInfo&) { return false; }, drawn, true);
  if (!drawn.Empty()) wish.itemID = drawn[0].ItemID;
  return wish;
}

uint32_t BattleWishItemMgr::GetMergeLvConfigWeight(const WishMergeLvWeightConfig& row) const {
  const FP rate = 1 + m_dicSameSlotAddRatio.Get(row.Num);
  // For example, a weight of 100 with an added ratio of 0.5, an AddWeight of 10 and 4 paid wishes
  // gives 1.5 * 100 + 4 * 10 = 190. A negative AddWeight can push the sum below zero, which would
  // become a huge number as uint32_t, hence the floor of 0.
  return std::max((rate * row.Weight + m_owner.WishNum * row.AddWeight).AsInt(), 0);
}

// A perk may give some chips back, or twice as many. A random number is drawn for each of the two chances.
void BattleWishItemMgr::WishReturnChip() {
  GPSkillTempData& perks = *m_owner.m_GPSkillTempData;
  const int32_t returned = perks.GetFreqData(GPSkillFreqType::WishReturnChip);
  const int32_t room = perks.m_wishReturnChipLimit - returned;
  // Returns before any draw, so a player without this perk, or with its limit used up, uses no
  // random numbers here.
  if (perks.m_wishReturnChipNum < 1 || room < 1) return;
  int32_t chips = m_owner.Context().Next01() < perks.m_wishReturnChipRate ? perks.m_wishReturnChipNum : 0;
  // Replaces the first result instead of adding to it, and may succeed where the first chance
  // failed. Both numbers are drawn either way, so the first outcome doesn't shift later draws.
  if (m_owner.Context().Next01() < perks.m_wishReturnDoubleChipRate) chips = 2 * perks.m_wishReturnChipNum;
  if (chips <= 0) return;
  // The limit covers all returned chips together. With 4 chips won, a limit of 5 and 4 already
  // returned, 1 is paid out.
  chips = std::min(chips, room);
  perks.SetFreqData(GPSkillFreqType::WishReturnChip, returned + chips);
  m_owner.AddChip(chips, true);
  m_owner.Context().logic->SendVisualRecord<GPSkillCommReportParam>(
      EntityVisualEvent::LEVEL_GP_SKILL_COMM_REPORT, [&](auto& record) {
        record = {m_owner.PlayerID, GamePlaySkillFuncType::GPSF_WishRateReturnChip, chips};
      });
}

}  // namespace BattleCore
