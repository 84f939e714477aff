#include "features/battle/merge_board/merge_offers.h"

#include "battle/actor/plant_entity.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "client/actor/actor_manager.h"
#include "client/actor/plant_intg_info.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/chapter.h"
#include "config/rows/plant.h"
#include "core/time/game_time.h"
#include "core/util/vq_zunda_util.h"
#include "features/battle/merge_board/merge_board.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/func_open/func_open_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "ui/effect/replay.h"

using BattleCore::BattleItemData;
using BattleCore::BattlePlayer;
using BattleCore::PlantEntity;

namespace {

// One of several equal offers, drawn by the client's own random numbers, never by those of the battle.
template <class T>
const T& AnyOf(const std::vector<T>& all) {
  return all[static_cast<size_t>(VqZundaUtil::RandomRangeInt(0, static_cast<int32_t>(all.size())))];
}

bool IsUniversal(const PlantEntity& plant) {
  return plant.PlantType() == BattleCore::BattlePlantType::UNIVERSAL_PLANT_TYPE;
}

// Whether a perk lets these two different plants merge, one way or the other.
bool ArePair(const MergePart& a, const MergePart& b, const BattlePlayer& player) {
  return IsPair(a, b, player) || IsPair(b, a, player);
}

PlantIntgInfo* InfoOf(uint32_t actorId) {
  const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(actorId);
  return actor ? actor->GetNode()->Get<PlantIntgInfo>() : nullptr;
}

}  // namespace

void MergeOffers::Init(const BattleMergeUIWidget& board) {
  m_board = &board;
  const auto chapter = BattleSys::Instance().DataMgr.ShownChapter();
  m_isHasQuickMergeMainBtn =
      chapter && chapter->IsHasMainQuickMergeBtn == 1 &&
      FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_QUICK_MERGE_MAIN_BTN);
  m_btnRndQuickMerge->SetActive(false);
}

void MergeOffers::RegisterEvent() {
  RefreshOn<&MergeOffers::FindPairs>(IBattleLogicEvent_Event::OnLevelStageChg,
                                     IBattleLogicEvent_Event::OnPlayerPlantEntityCntChg);
  AddUIEvent<&MergeOffers::OnMerged>(IBattleLogicEvent_Event::OnItemMergeSucc);
  AddUIEvent<&MergeOffers::OnMerged>(IBattleLogicEvent_Event::AfterBattleStart);  // the last one answers no more
  AddUIEvent<&MergeOffers::OnRefreshTempActorsArrow>(IBattleUI_Event::OnRefreshTempActorsArrow);
  AddUIEvent<&MergeOffers::OnItemClickQuickMerge>(IBattleUI_Event::OnItemClickQuickMerge);
}

void MergeOffers::OnDestroy() {
  for (uint32_t actorId : m_markedActors) {
    if (PlantIntgInfo* info = InfoOf(actorId)) info->SetCurPlantIsCanQuickMerge(false, {});
  }
}

void MergeOffers::FindPairs() {
  CheckAllPlantQuickMergeState();
  OnRefreshHybridMerge();
  ShowArrows();
}

// Plants that have just come to the field ask for their arrows.
void MergeOffers::OnRefreshTempActorsArrow(bool isShown) {
  m_areArrowsShown = isShown;
  RefreshSoon<&MergeOffers::ShowArrows>();
}

void MergeOffers::ShowArrows() {
  const auto check = CanQuickMerge::Of<&MergeOffers::HasPartner>(this);
  for (uint32_t actorId : m_markedActors) {
    if (PlantIntgInfo* info = InfoOf(actorId)) info->SetCurPlantIsCanQuickMerge(m_areArrowsShown, check);
  }
}

// --- Who can merge

// Marks all plants with a partner. Those of the highest level, universal ones and locked items don't light the
// button that merges whoever can.
void MergeOffers::CheckAllPlantQuickMergeState() {
  const std::set<uint32_t> before = std::exchange(m_markedActors, {});
  std::set<uint32_t> items;
  bool hasPair = false;
  const BattlePlayer* player = OwnBattlePlayer();
  Plants plants;
  if (player) {
    for (PlantEntity* plant : player->m_plantMgr->GetAllPlantEntityList()) plants.push_back(plant);
  }
  const auto isPlain = [](const BattleMergeUIItem& item) {
    return !item.Data().CurLockByAd && !item.Data().IsUniversal();
  };
  for (PlantEntity* a : plants) {
    if (a->IsMaxLv()) continue;
    for (const PlantEntity* b : plants) {
      const bool isSame = a != b && a->PlantID() == b->PlantID() && a->MergeLv() == b->MergeLv();
      if (!isSame && (a == b || !ArePair(PartOf(*a), PartOf(*b), *player))) continue;
      m_markedActors.insert({a->ActorID, b->ActorID});
      hasPair |= isSame && !IsUniversal(*a);
    }
    for (const auto& [uid, item] : m_board->AllAwaitItem()) {
      if (!item->IsPlant()) continue;
      const bool isSame = item->Data().CheckCanMerge(a);
      if (!isSame && !ArePair(PartOf(item->Data()), PartOf(*a), *player)) continue;
      m_markedActors.insert(a->ActorID);
      items.insert(uid);
      hasPair |= isSame && isPlain(*item) && !IsUniversal(*a);
    }
  }
  for (const auto& [uid, item] : m_board->AllAwaitItem()) {
    if (!player || !item->IsPlant() || item->Data().IsMaxLv()) continue;
    for (const auto& [otherUid, other] : m_board->AllAwaitItem()) {
      if (uid == otherUid || !other->IsPlant()) continue;
      const bool isSame = other->Data().CheckCanMerge(&item->Data());
      if (!isSame && !ArePair(PartOf(item->Data()), PartOf(other->Data()), *player)) continue;
      items.insert({uid, otherUid});
      hasPair |= isSame && isPlain(*item) && isPlain(*other);
    }
  }
  const auto check = CanQuickMerge::Of<&MergeOffers::HasPartner>(this);
  for (const auto& [uid, item] : m_board->AllAwaitItem())
    item->SetCurPlantIsCanQuickMerge(items.contains(uid), check);
  for (uint32_t actorId : before) {
    PlantIntgInfo* info = m_markedActors.contains(actorId) ? nullptr : InfoOf(actorId);
    if (info) info->SetCurPlantIsCanQuickMerge(false, {});
  }
  ShowMainButton(m_isHasQuickMergeMainBtn && hasPair);
}

void MergeOffers::ShowMainButton(bool isShown) {
  constexpr uint32_t kBehind = 662, kOver = 663;
  if (m_btnRndQuickMerge->GetNode()->ActiveSelf() == isShown) return;
  m_btnRndQuickMerge->SetActive(isShown);
  if (!isShown) return;
  Replay(m_uiEffGoRndQmBtn1, kBehind, m_tfQmEffect01);
  Replay(m_uiEffGoRndQmBtn2, kOver, m_tfQmEffect02);
}

// --- Merging

// Until the battle has answered, all looks as before: a second plant that is sent to the same cell would drive off
// what the first one makes there.
void MergeOffers::OnClickRndQuickMergeBtn() {
  if (GameTime::time < m_mergesUntil || !MergeFirst()) return;
  m_mergesUntil = GameTime::time + BattleMergeUIWidget::kAnswerSeconds;
}

// It uses up no plant for a different one: only a tap on that plant itself does.
bool MergeOffers::MergeFirst() const {
  for (GameActor* actor : ActorManager::Instance().GetAllActorByType(BattleCore::ActorEntityType::ePlant)) {
    const PlantIntgInfo* info = actor->GetNode()->Get<PlantIntgInfo>();
    if (info && MergeEqual(0, actor->ActorID(), false) && info->ManuallyTriggerQuickMerge()) return true;
  }
  for (const auto& [uid, item] : m_board->AllAwaitItem()) {
    if (item->Data().CurLockByAd || !MergeEqual(uid, 0, false)) continue;
    if (item->ManuallyTriggerQuickMerge()) return true;
  }
  return false;
}

void MergeOffers::OnItemClickQuickMerge(uint32_t uid, uint32_t actorId) {
  GameEvent::Get<IBattleUI>().OnCloseQuickMergeRelevantUI();
  CheckCanRandomlyQuickMerge(uid, actorId, true);
}

MergeOffers::Plants MergeOffers::PlantPartners(const PlantEntity* plant, const BattleMergeUIItem* item) const {
  Plants partners;
  const int32_t id = plant ? plant->PlantID() : item->Data().ItemID;
  if (plant && IsUniversal(*plant)) return partners;
  for (PlantEntity* each : OwnBattlePlayer()->m_plantMgr->GetAllPlantEntityList()) {
    if (each->PlantID() != id || each == plant || each->IsMaxLv() ||
        (plant && each->MergeLv() != plant->MergeLv()))
      continue;
    if (!item || item->Data().CheckCanMerge(each)) partners.push_back(each);
  }
  return partners;
}

MergeOffers::Items MergeOffers::ItemPartners(PlantEntity* plant, const BattleMergeUIItem* item) const {
  Items partners;
  for (const auto& [uid, each] : m_board->AllAwaitItem()) {
    const BattleItemData& data = each->Data();
    if (data.CurLockByAd || data.IsUniversal()) continue;
    const bool fitsItem = item && each.Get() != item && item->Data().CheckCanMerge(&data);
    if (fitsItem || (plant && data.CheckCanMerge(plant))) partners.push_back(each);
  }
  return partners;
}

bool MergeOffers::CheckCanRandomlyQuickMerge(uint32_t uid, uint32_t actorId, bool isNeedRunCmd) const {
  return MergeEqual(uid, actorId, isNeedRunCmd) || MergePair(uid, actorId, isNeedRunCmd);
}

// It merges with a plant of the field if there is one, else with something that waits.
bool MergeOffers::MergeEqual(uint32_t uid, uint32_t actorId, bool isNeedRunCmd) const {
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player) return false;
  PlantEntity* plant = actorId != 0 ? player->m_plantMgr->GetPlantByActorID(actorId) : nullptr;
  const auto found = m_board->AllAwaitItem().find(uid);
  const BattleMergeUIItem* item = found != m_board->AllAwaitItem().end() ? found->second.Get() : nullptr;
  if (!plant && !item) return false;
  const Plants plants = PlantPartners(plant, item);
  const Items items = plants.empty() ? ItemPartners(plant, item) : Items();
  if (!isNeedRunCmd || (plants.empty() && items.empty())) return !plants.empty() || !items.empty();
  if (!plants.empty()) {
    const PlantEntity& partner = *AnyOf(plants);
    return plant ? ShownBattle().MoveItemPlant(0, partner.ActorID, plant->GridIdx())
                 : ShownBattle().MoveItemPlant(uid, 0, partner.GridIdx());
  }
  const uint32_t partner = AnyOf(items)->Uid();
  return plant ? ShownBattle().MoveItemPlant(partner, 0, plant->GridIdx())
               : ShownBattle().MergeItemPlant(partner, uid, 0);
}

// Without an equal partner, a perk may let it merge with a different one: the first of such a pair moves.
bool MergeOffers::MergePair(uint32_t uid, uint32_t actorId, bool isNeedRunCmd) const {
  struct Part : MergePart {
    uint32_t uid, actor;
    int32_t cell;
  };
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player || player->m_GPSkillTempData->m_mergeABPlantDatas.Empty()) return false;
  std::vector<Part> parts;
  for (const PlantEntity* each : player->m_plantMgr->GetAllPlantEntityList()) {
    parts.push_back({PartOf(*each), 0, each->ActorID, each->GridIdx()});
  }
  for (const auto& [itemUid, each] : m_board->AllAwaitItem()) {
    if (!each->Data().CurLockByAd) parts.push_back({PartOf(each->Data()), itemUid, 0, -1});
  }
  for (const Part& a : parts) {
    for (const Part& b : parts) {
      const bool isTapped = (a.uid == uid && a.actor == actorId) || (b.uid == uid && b.actor == actorId);
      if (!isTapped || !IsPair(a, b, *player)) continue;
      if (!isNeedRunCmd) return true;
      if (b.actor != 0) return ShownBattle().MoveItemPlant(a.uid, a.actor, b.cell);
      return ShownBattle().MergeItemPlant(a.uid + a.actor, b.uid, a.actor != 0 ? 1 : 0);
    }
  }
  return false;
}

// --- Hybrids

// Offers each hybrid that can be made now. A plant is part of one offer only.
void MergeOffers::OnRefreshHybridMerge() {
  struct Part {
    int32_t id;
    uint32_t actor, item;
    bool isTaken = false;
  };
  std::vector<Part> parts;
  const BattlePlayer* player = OwnBattlePlayer();
  if (player) {
    for (const PlantEntity* plant : player->m_plantMgr->GetAllPlantEntityList()) {
      if (!plant->IsMaxLv() || plant->PlantType() != BattleCore::BattlePlantType::PLANT_TYPE) continue;
      parts.push_back({plant->PlantID(), plant->ActorID, 0});
    }
  }
  for (const auto& [uid, item] : m_board->AllAwaitItem()) {
    const BattleItemData& data = item->Data();
    const bool isReady = player && data.IsCanHybridMerge && data.IsMaxLv() && !data.CurLockByAd;
    if (isReady && data.PlantType == BattleCore::BattlePlantType::PLANT_TYPE)
      parts.push_back({data.ItemID, 0, uid});
  }
  std::vector<FormulaData> formulas;
  const auto offer = [&](Part& a, Part& b) {
    if (a.isTaken || b.isTaken) return;
    const auto hybrid = PlantTables().GetHybridPlantConfig(a.id, b.id);
    if (!hybrid || !player->m_plantMgr->CheckHasFormula(static_cast<int32_t>(hybrid->PlantID))) return;
    a.isTaken = b.isTaken = true;
    FormulaData& formula = formulas.emplace_back();
    formula.HybridPlantID = static_cast<int32_t>(hybrid->PlantID);
    // A waiting item comes first in the formula; beside one, a plant of the field takes the first place for
    // actors.
    (a.item != 0 ? formula.FormulaItem_1 : formula.FormulaActor_1) = a.item != 0 ? a.item : a.actor;
    if (b.item != 0) formula.FormulaItem_2 = b.item;
    if (b.actor != 0) (a.item != 0 ? formula.FormulaActor_1 : formula.FormulaActor_2) = b.actor;
  };
  // Offers first pairs of plants on the field, then items with them, then pairs of items.
  const auto offerAll = [&](bool isFirstItem, bool isSecondItem) {
    for (Part& a : parts) {
      for (Part& b : parts) {
        if (&a != &b && (a.item != 0) == isFirstItem && (b.item != 0) == isSecondItem) offer(a, b);
      }
    }
  };
  offerAll(false, false);
  offerAll(true, false);
  offerAll(true, true);
  const bool haveMoved = m_hybridMergeItems.size() != formulas.size();
  ShowAll(m_hybridMergeItems, formulas, m_tfHybridContent, m_itemHybridMerge,
          [&](auto& item, auto& formula) { item.Init(formula, haveMoved); });
  m_scrollView->SetActive(!formulas.empty());
}
