#include "features/role/runes/rune_plans.h"

#include <algorithm>
#include <map>
#include <set>
#include <tuple>

#include "config/rows/rune.h"
#include "game/player/items/item_info.h"
#include "game/tables/fu_wen_config_mgr.h"

// --- filling the slots

namespace {
struct Candidate {
  Ptr<const ResDef::FuWenBaseConfig> Rune;
  int64_t Count = 0;    // in the slots and in the bag
  int64_t InSlots = 0;  // how many of these are in slots
  bool operator<(const Candidate& other) const {
    auto key = [](const Candidate& each) {
      return std::tuple(each.Rune->Quality, each.Rune->FuWenType, each.Rune->IsUnique == 1, each.InSlots,
                        each.Count, each.Rune->FuWenID);
    };
    return key(*this) > key(other);  // the best first
  }
};

std::vector<Candidate> CandidatesFor(const List<RuneSlot>& slots, const List<Ref<ItemInfo>>& bag) {
  std::vector<Candidate> all;
  auto add = [&all](uint32_t id, int64_t count, bool isInSlot) {
    auto rune = id != 0 ? FuWenTables().GetFuWenBaseCfg(id) : nullptr;
    if (!rune) return;
    auto known = std::find_if(all.begin(), all.end(), [&](auto& each) { return each.Rune == rune; });
    if (known == all.end()) known = all.insert(all.end(), {rune});
    known->Count += count;
    known->InSlots += isInSlot ? count : 0;
  };
  for (const RuneSlot& slot : slots) add(slot.FuWenID, 1, true);
  for (const Ref<ItemInfo>& item : bag) add(item->ItemID(), item->ItemNum(), false);
  std::sort(all.begin(), all.end());
  return all;
}

struct Pick {
  Ptr<const ResDef::FuWenBaseConfig> Rune;
  int64_t Count;  // still without a slot
};
// The best runes, as many as there are free slots of their kind. A unique rune stands alone in its group.
std::vector<Pick> BestOf(const std::vector<Candidate>& candidates, const List<RuneSlot>& slots) {
  std::map<uint8_t, int64_t> room;  // free slots by kind
  for (const RuneSlot& slot : slots) room[slot.FuWenType] += slot.IsLocked ? 0 : 1;
  std::vector<Pick> picks;
  for (const Candidate& each : candidates) {
    const bool isUnique = each.Rune->IsUnique == 1;
    bool isBarred = std::any_of(picks.begin(), picks.end(), [&](const Pick& pick) {
      return pick.Rune->FuWenGroupID == each.Rune->FuWenGroupID && (isUnique || pick.Rune->IsUnique == 1);
    });
    int64_t& left = room[each.Rune->FuWenType];
    int64_t count = std::min({left, each.Count, isUnique ? int64_t{1} : left});
    if (isBarred || count < 1) continue;
    picks.push_back({each.Rune, count});
    left -= count;
  }
  return picks;
}

// Whether the rune can't be set as long as that slot keeps what it has.
bool Bars(const RuneSlot& slot, const ResDef::FuWenBaseConfig& rune) {
  auto other = slot.FuWenID != 0 ? FuWenTables().GetFuWenBaseCfg(slot.FuWenID) : nullptr;
  return other && other->FuWenGroupID == rune.FuWenGroupID && (rune.IsUnique == 1 || other->IsUnique == 1);
}
}  // namespace

List<FuWenNetMgr::Inlay> PlanInlays(const List<RuneSlot>& slots, const List<Ref<ItemInfo>>& bag) {
  std::vector<Pick> picks = BestOf(CandidatesFor(slots, bag), slots);
  std::set<int32_t> decided;
  for (Pick& pick : picks) {
    for (const RuneSlot& slot : slots) {
      if (pick.Count > 0 && slot.FuWenID == pick.Rune->FuWenID && decided.insert(slot.SlotID).second) --pick.Count;
    }
  }
  List<FuWenNetMgr::Inlay> moves;
  for (const Pick& pick : picks) {
    auto stack =
        std::find_if(bag.begin(), bag.end(), [&](auto& item) { return item->ItemID() == pick.Rune->FuWenID; });
    int64_t count = stack == bag.end() ? 0 : std::min(pick.Count, int64_t{(*stack)->ItemNum()});
    for (bool onlyBarring : {true, false}) {
      for (const RuneSlot& slot : slots) {
        if (count == 0 || slot.IsLocked || slot.FuWenType != pick.Rune->FuWenType) continue;
        if ((onlyBarring && !Bars(slot, *pick.Rune)) || !decided.insert(slot.SlotID).second) continue;
        moves.push_back({(*stack)->ItemGID(), slot.SlotID});
        --count;
      }
    }
  }
  return moves;
}

// --- composing

namespace {
// The runes by element and quality: the lowest quality first, and within it the last element.
using Groups = std::map<std::pair<uint8_t, int64_t>, List<RunePortion>>;

int64_t CountOf(const List<RunePortion>& runes) {
  int64_t count = 0;
  for (const RunePortion& each : runes) count += each.Count;
  return count;
}

// Takes `count` runes out, from the smallest stacks on.
void HoldBack(List<RunePortion>& runes, int64_t count) {
  while (count > 0) {
    const auto part = std::min(count, int64_t{runes[0].Count});
    runes[0].Count -= static_cast<uint32_t>(part);
    count -= part;
    if (runes[0].Count == 0) runes.erase(runes.begin());
  }
}
// Keeps only `count` runes, from the largest stacks on.
void CutTo(List<RunePortion>& runes, int64_t count) {
  std::reverse(runes.begin(), runes.end());
  for (RunePortion& each : runes) {
    each.Count = static_cast<uint32_t>(std::min(count, int64_t{each.Count}));
    count -= each.Count;
  }
  std::erase_if(runes, [](const RunePortion& each) { return each.Count == 0; });
}

bool StandsBefore(const RunePortion& a, const RunePortion& b) {
  auto key = [](const RunePortion& each) {
    auto rune = FuWenTables().GetFuWenBaseCfg(each.FuWenID);
    return std::tuple(rune->Quality, rune->MagicType, each.Count, each.FuWenID);
  };
  return key(a) > key(b);
}
}  // namespace

List<RunePortion> PickForCompose(const List<RunePortion>& runes, int32_t need, int32_t most) {
  List<RunePortion> picked;
  if (need <= 0) return picked;
  Groups groups;
  for (const RunePortion& each : runes) {
    auto rune = each.Count != 0 ? FuWenTables().GetFuWenBaseCfg(each.FuWenID) : nullptr;
    if (rune) groups[{rune->Quality, -int64_t{rune->MagicType}}].push_back(each);
  }
  int64_t left = std::max(most, 0);
  for (auto& [kind, group] : groups) {
    const int64_t total = CountOf(group), whole = total / need * need;
    if (whole == 0) continue;
    std::stable_sort(group.begin(), group.end(), [](auto& a, auto& b) { return a.Count < b.Count; });
    whole <= left ? HoldBack(group, total - whole) : CutTo(group, left);
    left -= CountOf(group);
    picked.insert(picked.end(), group.begin(), group.end());
  }
  std::stable_sort(picked.begin(), picked.end(), &StandsBefore);
  return picked;
}

List<RunePortion> ComposedOf(const List<RunePortion>& picked, int32_t need) {
  List<RunePortion> made;
  if (need <= 0) return made;
  for (size_t i = 0; i < picked.size();) {
    const auto rune = FuWenTables().GetFuWenBaseCfg(picked[i].FuWenID);
    uint32_t count = 0;
    for (; i < picked.size(); ++i) {
      auto next = FuWenTables().GetFuWenBaseCfg(picked[i].FuWenID);
      if (next->Quality != rune->Quality || next->MagicType != rune->MagicType) break;
      count += picked[i].Count;
    }
    auto result = FuWenTables().GetComposeShowCfg(rune->MagicType, rune->FuWenType, rune->Quality + 1);
    if (result) made.push_back({result->FuWenID, count / static_cast<uint32_t>(need)});
  }
  std::stable_sort(made.begin(), made.end(), &StandsBefore);
  return made;
}
