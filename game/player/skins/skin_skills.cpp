// The skills that skins give: plans, in which skins are put into slots; and all red points of skins.
#include "base/number.h"
#include "config/rows/fashion.h"
#include "config/rows/function.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/guns/gun_data_mgr.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "proto/fashion.h"

using Skin = PlayerFashionData::Skin;
using Skins = PlayerFashionData::Skins;
using SkinPlaces = List<Ref<net::CSFashionSlotEntry>>;
using ResDef::FashionType;
using ResDef::FashionYuanfenConfig;
using ResDef::FuncType;

namespace {
// Passed as `slotID`, it makes GetPlanSlotEntryListByType take the places of all slots of the
// plan.
constexpr int32_t kAnySlot = -1;

bool IsOpen(FuncType function) { return FuncOpenMgr::Instance().CheckFuncOpen(function); }

// An empty place has the id 0, so asking for skin 0 answers whether there is an empty place.
bool Holds(const SkinPlaces& places, uint32_t fashionID) {
  return std::any_of(places.begin(), places.end(),
                     [&](auto& place) { return static_cast<uint32_t>(place->FashionID) == fashionID; });
}
// A message also lists empty places, so the size of the list says nothing about how many skins are
// in it: {2, 0} has two places and counts 1.
int32_t Filled(const SkinPlaces& places) {
  return static_cast<int32_t>(
      std::count_if(places.begin(), places.end(), [](auto& place) { return place->FashionID != 0; }));
}
// The last skin there; 0: none.
uint32_t LastIn(const SkinPlaces& places) {
  // `i` runs one above the index, so that the unsigned counter ends at 0 instead of wrapping
  // round, also for an empty list. {2, 0} gives 2.
  for (size_t i = places.size(); i > 0; --i) {
    if (places[i - 1]->FashionID != 0) return static_cast<uint32_t>(places[i - 1]->FashionID);
  }
  return 0;
}
// A skin without a row is of no element, so it matches nothing.
bool IsOfElement(uint32_t fashionID, uint32_t magicType) {
  Ptr<const ResDef::FashionConfig> row = FashionTables().GetFashionConfig(fashionID);
  return row && row->MagicType == magicType;
}
}  // namespace

// --- plans

uint32_t PlayerFashionData::GetUsingPlanIDByFashionType(FashionType fashionType) const {
  // Until a choice is known for the type, plan 1 counts as the used one.
  const uint32_t* plan = m_curSelectedPlanIdDict.Find(fashionType);
  return plan ? *plan : 1;
}
const PlayerFashionData::Plans& PlayerFashionData::GetSkillPlanListByFashionType(FashionType fashionType) const {
  // Static, because the method returns a reference, which must outlive the call also when the type
  // has no plans.
  static const Plans kNone;
  const Plans* plans = m_skillPlanEntryDic.Find(fashionType);
  return plans ? *plans : kNone;
}

// Puts the places of the matching slots into one flat list, in the order of the message. An
// unknown type, plan or slot gives an empty list, on which the methods below rely: they need no
// check of their own.
SkinPlaces PlayerFashionData::GetPlanSlotEntryListByType(FashionType fashionType, uint32_t planID,
                                                         int32_t slotID) const {
  SkinPlaces places;
  for (const auto& plan : GetSkillPlanListByFashionType(fashionType)) {
    if (plan->PlanID != planID) continue;
    for (const auto& slot : Entries(plan->SlotTypeList, plan->SlotTypeCnt)) {
      if (slotID != kAnySlot && slot->SlotID != slotID) continue;
      for (const auto& place : Entries(slot->SlotList, slot->SlotCnt)) places.push_back(place);
    }
  }
  return places;
}
Ref<net::CSFashionSlotEntry> PlayerFashionData::GetFashionSlotEntry(int32_t slotID, int32_t subSlotID,
                                                                    FashionType fashionType,
                                                                    uint32_t planID) const {
  SkinPlaces places = GetPlanSlotEntryListByType(fashionType, planID, slotID);
  // Checked while it is still signed: 0 or less would turn into a huge index after the cast. The
  // number is the position in the list, so it counts on across slots when `slotID` is kAnySlot.
  if (subSlotID < 1 || subSlotID > places.Count()) return nullptr;
  return places[static_cast<size_t>(subSlotID) - 1];
}
int32_t PlayerFashionData::GetSlotEquipedCount(int32_t slotID, FashionType fashionType, uint32_t planID) const {
  return Filled(GetPlanSlotEntryListByType(fashionType, planID, slotID));
}
bool PlayerFashionData::CheckFashionSkillIsEquiped(uint32_t fashionID, FashionType fashionType,
                                                   uint32_t planID) const {
  return Holds(GetPlanSlotEntryListByType(fashionType, planID, kAnySlot), fashionID);
}
bool PlayerFashionData::CheckFashionIDIsEquipInSlot(int32_t slotID, uint32_t fashionID, FashionType fashionType,
                                                    uint32_t planID) const {
  return Holds(GetPlanSlotEntryListByType(fashionType, planID, slotID), fashionID);
}

// Starts from the active skins and drops those that have no skill (no star row, or a BuildID of 0)
// and those that are in some slot of this plan already. With skin 2 in slot 1, it is offered for
// slot 2 neither.
Skins PlayerFashionData::GetAllCanEquipFashionInfo(uint32_t planID, FashionType fashionType) const {
  Skins skins = GetFashionInfosByFashionType(fashionType, true, false);
  // Collected once before the loop, since each call builds a new list.
  SkinPlaces places = GetPlanSlotEntryListByType(fashionType, planID, kAnySlot);
  std::erase_if(skins, [&](const Skin& skin) {
    Ptr<const ResDef::FashionUpStarConfig> star = skin->FashionCfgData.FashionUpStarConfig;
    return !star || star->BuildID == 0 || Holds(places, skin->FashionID());
  });
  return skins;
}
// The list is the same for each slot.
Skins PlayerFashionData::GetSlotCanEquipFashionList(int32_t, FashionType fashionType, uint32_t planID) const {
  Skins skins = GetAllCanEquipFashionInfo(planID, fashionType);
  // Hidden skins go here and not in GetAllCanEquipFashionInfo, whose callers still get them.
  std::erase_if(skins,
                [](const Skin& skin) { return skin->FashionCfgData.ShowType() == ToInt(FashionShowType::Hide); });
  return skins;
}

// --- red points of skills

namespace {
// A slot of a plan as its red point sees it.
struct SlotView {
  int32_t Id;
  SkinPlaces Of;
  // Measured against the places that are unlocked, not against those that the plan lists. The
  // number of unlocked places can grow with the player's level.
  bool IsFull;
  uint32_t Last;  // the last skin in it; 0: none
};
// Goes by the slots in the tables, not by those in the plan: a slot that the plan doesn't mention
// appears too, without places. The order of the tables is kept, and IsNewsFor depends on it.
std::vector<SlotView> ViewsOf(const PlayerFashionData& skins, FashionType fashionType, uint32_t planID) {
  std::vector<SlotView> slots;
  for (int32_t id : FashionTables().GetSlotIDListByFashionType(fashionType)) {
    SkinPlaces places = skins.GetPlanSlotEntryListByType(fashionType, planID, id);
    // At least, not equal: a slot without an unlocked place has 0 of 0 and counts as full, so no
    // skin lights it.
    const bool isFull = Filled(places) >= FashionTables().GetSubSlotUnlockCntBySlotID(id, fashionType);
    // Taken before `places` is moved into the view below, which leaves nothing to look at.
    const uint32_t last = LastIn(places);
    slots.push_back({id, std::move(places), isFull, last});
  }
  return slots;
}

// Whether a skin lights the red point of a slot. A slot takes skins of one element: for an empty slot a skin is no
// news while a slot of its element has a free place.
bool IsNewsFor(const std::vector<SlotView>& slots, int32_t slotID, uint32_t fashionID) {
  auto slot = std::find_if(slots.begin(), slots.end(), [&](const SlotView& each) { return each.Id == slotID; });
  // A slot that isn't in the tables gets no red point, nor does one that is full or has the skin
  // already.
  if (slot == slots.end() || Holds(slot->Of, fashionID) || slot->IsFull) return false;
  Ptr<const ResDef::FashionConfig> row = FashionTables().GetFashionConfig(fashionID);
  // Without a row there is no element to compare, so a free place is enough.
  if (!row) return true;
  // The last skin in a slot stands for the element of the whole slot.
  if (slot->Last != 0) return IsOfElement(slot->Last, row->MagicType);

  // Say slot 1 is full with a skin of element 3, and slots 2 and 3 are empty. Asked for slot 2, a
  // skin of element 3 passes slot 1, which is full, but slot 3 counts as of element 3 and has
  // room: no news. A skin of element 5 matches neither and is news. Empty slots before the first
  // filled one have no element, so in an empty plan each skin is news.
  uint32_t remembered = 0;  // an empty slot counts as of the element of the one before it
  for (const SlotView& other : slots) {
    if (other.Id == slotID) continue;
    if (other.Last != 0) remembered = other.Last;
    if (remembered != 0 && IsOfElement(remembered, row->MagicType) && !other.IsFull) return false;
  }
  return true;
}
}  // namespace

// Works the views out anew at each call and keeps nothing. It doesn't ask whether the player owns
// the skin or whether it has a skill; RedSlots gets that from its list of skins.
bool PlayerFashionData::CheckFashionSkillNeedRedPoint(uint32_t fashionID, int32_t slotID, FashionType fashionType,
                                                      uint32_t planID) const {
  return IsNewsFor(ViewsOf(*this, fashionType, planID), slotID, fashionID);
}

// Asked again after each notice about the bag, but only skins and the player's level change the answer: it is
// kept.
const List<int32_t>& PlayerFashionData::RedSlots(FashionType fashionType, uint32_t planID) const {
  const uint32_t level = CurPlayer() ? CurPlayer()->Level() : 0;
  // Stores the new level and compares the old one in one step. A new level can unlock places,
  // which makes the answers for all types and plans stale. Changed skins or plans aren't noticed
  // here: whoever changes them has to clear m_redSlots.
  if (std::exchange(m_levelOfRedSlots, level) != level) m_redSlots.clear();
  // Inserts an empty list when the key is new, so that "no red slot" is kept as well and isn't
  // worked out again. The returned reference holds until the map is cleared; further insertions
  // don't move it.
  const auto [kept, isNew] = m_redSlots.try_emplace({fashionType, planID});
  if (!isNew) return kept->second;
  // Views and skins are made once for all slots, because the loop below compares each slot with
  // the skins until one is news.
  const std::vector<SlotView> slots = ViewsOf(*this, fashionType, planID);
  const Skins skins = GetSlotCanEquipFashionList(kAnySlot, fashionType, planID);
  for (const SlotView& slot : slots) {
    const bool isRed = std::any_of(skins.begin(), skins.end(),
                                   [&](const Skin& skin) { return IsNewsFor(slots, slot.Id, skin->FashionID()); });
    if (isRed) kept->second.push_back(slot.Id);
  }
  return kept->second;
}
bool PlayerFashionData::CheckSlotNeedRedPoint(int32_t slotID, FashionType fashionType, uint32_t planID) const {
  return RedSlots(fashionType, planID).Contains(slotID);
}
bool PlayerFashionData::CheckSkillPageRedPoint(FashionType fashionType) const {
  uint32_t used = GetUsingPlanIDByFashionType(fashionType);
  const Plans& plans = GetSkillPlanListByFashionType(fashionType);
  // Without this check a type that has no plan yet would look like one whose slots are all empty,
  // since ViewsOf takes the slots from the tables, and any skin with a skill would light the page.
  if (std::none_of(plans.begin(), plans.end(), [&](auto& plan) { return plan->PlanID == used; })) return false;
  return !RedSlots(fashionType, used).empty();
}

// --- red points of skins

bool PlayerFashionData::CheckAllCanActiveFashionByType(FashionType type) const {
  // The list holds locked skins of all types, hence the comparison.
  return std::any_of(m_lockFashionInfo.begin(), m_lockFashionInfo.end(),
                     [&](const Skin& skin) { return skin->FashionType() == type && skin->CanActive(); });
}
bool PlayerFashionData::CheckFashionCanUpStarByType(FashionType type) const {
  Skins skins = GetFashionInfosByFashionType(type, true, false);
  return std::any_of(skins.begin(), skins.end(), [](const Skin& skin) { return skin->IsCanUpStar(); });
}
bool PlayerFashionData::CheckSkinPageRedPoint(FashionType fashionType) const {
  return CheckAllCanActiveFashionByType(fashionType) || CheckFashionCanUpStarByType(fashionType);
}
bool PlayerFashionData::CheckClothFashionRedPoint() const {
  constexpr auto kCloth = FashionType::ClothFashionType;
  return IsOpen(FuncType::FUNC_TYPE_FASHION) && (CheckSkinPageRedPoint(kCloth) || CheckSkillPageRedPoint(kCloth));
}
bool PlayerFashionData::CheckGunFashionRedPoint() const {
  constexpr auto kGun = FashionType::GunFashionType;
  // Mastery has a lock of its own as well, so its point needs both functions to be open.
  return IsOpen(FuncType::FUNC_TYPE_GUN) &&
         (CheckSkinPageRedPoint(kGun) || CheckSkillPageRedPoint(kGun) || CheckWeaponMasteryRedPoint());
}
bool PlayerFashionData::CheckWeaponMasteryRedPoint() const {
  return IsOpen(FuncType::FUNC_TYPE_WEAPON_MASTERY) && GunData().CheckWeaponMasteryRed();
}

// --- red points of bonds

bool PlayerFashionData::CheckYuanFenRedPoint() const {
  if (!IsOpen(FuncType::FUNC_TYPE_FASHION_YUANFEN) || !CurPlayer()) return false;
  // Whether the bond can go up one level: its demanded skins are active and have their stars, the
  // stars together suffice, and the price is there.
  auto canGrow = [&](uint32_t id) {
    // A bond that the player doesn't have yet is at level 0, so its first row is the one for level
    // 1.
    uint32_t level = GetFashionYuanFenLv(static_cast<int32_t>(id));
    Ptr<const FashionYuanfenConfig> next = ItemTables().GetFashionYuanfenConfig(id, level + 1);
    // No row for the next level: the bond is at its highest.
    if (!next) return false;
    uint32_t stars = 0;
    for (const ResDef::FashionYuanfenDemandInfo& demand : next->UpNeedDemand) {
      Skin skin = demand.FashionID != 0 ? GetFashionInfoByID(demand.FashionID) : nullptr;
      // An unused demand, with id 0, and a skin that isn't known both add no stars and don't hold
      // the bond back.
      if (!skin) continue;
      if (!skin->IsActive() || skin->FashionStar() < demand.FashionLevel) return false;
      stars += skin->FashionStar();
    }
    // In spite of its name, MaxStarNum is the least sum of stars needed. With a demand of star 2
    // for one skin and a MaxStarNum of 2, that skin at star 2 is just enough.
    return stars >= next->MaxStarNum && ActorHelper::HasMoney(next->UpLvNeedCurrencyId, next->UpLvNeedCurrencyNum);
  };
  List<uint32_t> bonds = ItemTables().GetYuanFenIDList();
  return std::any_of(bonds.begin(), bonds.end(), canGrow);
}
// Whether the skins for its next level are there; the price isn't asked.
bool PlayerFashionData::CheckYuanFenElemRed(uint32_t yuanfenID) const {
  uint32_t level = GetFashionYuanFenLv(static_cast<int32_t>(yuanfenID));
  auto next = ItemTables().GetFashionYuanfenConfig(yuanfenID, level + 1);
  if (!next) return false;
  // Each demand is judged alone; the sum of the stars isn't asked either. A demand with id 0 is an
  // unused one and passes.
  return std::all_of(next->UpNeedDemand.begin(), next->UpNeedDemand.end(), [&](auto& demand) {
    if (demand.FashionID == 0) return true;
    Skin skin = GetFashionInfoByID(demand.FashionID);
    return skin && skin->IsActive() && skin->FashionStar() >= demand.FashionLevel;
  });
}

// --- what skins and their bonds give to plants

namespace {
// Owning a skin is enough, it needn't be worn. The row is that of the skin's present star, so its
// gift can change with each star.
void GiveSkins(FashionType type, const PlantAttrSources::Give& give) {
  if (!CurPlayer()) return;
  for (const Skin& skin : CurPlayer()->FashionData->GetFashionInfosByFashionType(type, true, false)) {
    Ptr<const ResDef::FashionUpStarConfig> star = skin->FashionCfgData.FashionUpStarConfig;
    // A skin without a star row has nothing to give, and a target of 0 marks a row without a gift.
    if (!star || star->ExtraAttrTarget == 0) continue;
    give({star->ExtraAttrTarget, skin->FashionCfgData.FashionConfig->MagicType, 0, star->ExtraAttr});
  }
}
void GiveBonds(const PlantDataMgr&, const PlantAttrSources::Give& give) {
  if (!CurPlayer()) return;
  for (Ptr<const FashionYuanfenConfig> bond : CurPlayer()->FashionData->GetAllActiveFashionYuanFenCfg()) {
    if (bond->ExtraAttrTarget != 0) give({bond->ExtraAttrTarget, bond->MagicType, 0, bond->ExtraAttr});
  }
}
}  // namespace

// The callbacks capture no player and ask CurPlayer() each time they run. So they can be added
// before anybody has logged in, and go on working after another player has.
void PlayerFashionData::AddPlantAttrSources() {
  using Give = PlantAttrSources::Give;
  // Clothes and guns share GiveSkins and differ in the type, which the lambdas bind. The plants
  // themselves don't matter for what is given, so the first argument is ignored.
  PlantAttrSources::Add(PlantAttrSource::Clothes, [](const PlantDataMgr&, const Give& give) {
    GiveSkins(FashionType::ClothFashionType, give);
  });
  PlantAttrSources::Add(PlantAttrSource::Bonds, GiveBonds);
  PlantAttrSources::Add(PlantAttrSource::Guns, [](const PlantDataMgr&, const Give& give) {
    GiveSkins(FashionType::GunFashionType, give);
  });
}
