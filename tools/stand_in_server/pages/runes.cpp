// Runes: set into slots, composed, rerolled, and their resonance.
#include <algorithm>

#include "config/rows/chapter.h"
#include "config/rows/rune.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/battle_player.h"
#include "proto/result.h"
#include "proto/rune.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/chapters.h"
#include "tools/stand_in_server/gear.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"

namespace stand_in {
namespace {
using RuneRow = ResDef::FuWenBaseConfig;

// Why a request fails: texts that the player reads.
constexpr uint32_t kNoReroll = 21001116, kNothingRolled = 21001118, kOneOfGroup = 21001114;

// Known deals with a missing row, so the callers use the result without a test of their own.
Ptr<const RuneRow> KnownRune(uint32_t rune) {
  return Known(FuWenTables().GetFuWenBaseCfg(rune), "there is no such rune");
}

// An offer belongs to the rune that lies in the slot, so whatever changes Rune must also reset
// Rolled.
struct RuneSlot {
  uint32_t Rune = 0;
  uint32_t Rolled = 0;  // the rune offered for this one; 0: none
};
// Looking up a slot by its id creates it, so entries with Rune 0 occur. They mean an empty slot,
// and code that goes through Slots has to skip them where a rune is needed.
struct Stones {
  std::map<int32_t, RuneSlot> Slots;
  uint32_t Resonance = 0;
};

class Runes {
 public:
  explicit Runes(GameServer& server) : m_server(server) {}

  void Tell() {
    // The namespace must be named, since the method's own name hides the function.
    stand_in::Tell<net::CSNotifyFuWenSlotData>(m_server, [&](auto& notify) {
      for (auto [id, slot] : Mine().Slots) {
        net::CSFuWenSlotEntry& entry = *notify.SlotList[notify.SlotCnt++];
        entry.SlotID = id;
        entry.FuWenID = slot.Rune;
        entry.XiLianFuWenID = slot.Rolled;
      }
      notify.ResonanceLevel = Mine().Resonance;
      notify.FuWenTotalLevel = TotalLevel();
    });
  }

  void Equip(net::CSBattlePlayerBaseData& fighter) {
    for (auto [id, slot] : Mine().Slots) {
      // Empty slots are left out, so the list has no gaps and its places aren't slot ids.
      if (slot.Rune != 0) fighter.FuWeiList[fighter.FuWeiCnt++]->FuWenID = slot.Rune;
    }
  }

  // Sets a rune into a slot. The one that was there goes back into the bag.
  void Set(uint32_t gid, uint32_t slotId) {
    uint32_t rune = Known(Bag::Of(m_server).Find(gid), "there is no such rune in the bag")->ItemID;
    auto row = KnownRune(rune);
    auto slot = Known(FuWenTables().GetSlotConfig(static_cast<int32_t>(slotId)), "there is no such slot");
    // All checks come before the first change, so a refused request leaves slot and bag as they
    // were.
    Require(slot->FuWenType == row->FuWenType && slot->MagicType == row->MagicType, "it doesn't fit there");
    RefuseUnless(!IsLocked(*slot), kTooLow);
    RefuseUnless(IsAllowed(*row, slot->SlotID), kOneOfGroup);
    // The new entry starts without an offer, so one made for the old rune is dropped. If the slot
    // held A and B is set, the bag loses one B and gets one A back.
    uint32_t before = std::exchange(Mine().Slots[slot->SlotID], {rune, 0}).Rune;
    GiveItems(m_server, rune, -1);
    if (before != 0) GiveItems(m_server, before, 1);
    Tell();
  }
  void Remove(uint32_t slotId) {
    RuneSlot& slot = SetIn(slotId);
    // The slot is emptied, offer included, before the rune goes to the bag.
    GiveItems(m_server, std::exchange(slot, {}).Rune, 1);
    Tell();
  }

  // Offers another rune of the same element, kind and quality, but not the one that is on offer.
  void Roll(const net::CSFuWenXilianReq& asked, uint32_t& offered) {
    auto row = KnownRune(RuneIn(asked));
    auto price = FuWenTables().GetXiLianCfg(row->FuWenType, row->Quality);
    // RuneIn has already made sure that the slot is filled or the item exists, which OfferFor and
    // the code below rely on.
    const uint32_t before = OfferFor(asked);
    std::vector<uint32_t> others;
    for (auto other : FuWenTables().GetTargetMagicFuWenCfgList(row->MagicType, row->Quality, false)) {
      // With three runes A, B and C, A held and B on offer, only C can come now, and B again after
      // that. With just two runes a second roll finds nothing and is refused.
      const bool isNew = other != row && other->FuWenID != before;
      if (other->FuWenType == row->FuWenType && isNew) others.push_back(other->FuWenID);
    }
    // Nothing is paid unless there is something to offer. It also keeps Random from being asked to
    // choose among none.
    RefuseUnless(price && price->CanXiLian != 0 && !others.empty(), kNoReroll);
    Pay(m_server, {.Item = price->CostItemID, .Items = price->CostItemCnt});
    offered = others[Random(static_cast<uint32_t>(others.size()))];
    // The offer is kept where the rune is, in the slot or in the details of the bag's item, and
    // the player is told by the matching way. Accept later looks in the same place.
    if (asked.XiLianType == kOfSlot) {
      SetIn(asked.SlotID).Rolled = offered;
      Tell();
    } else {
      auto item = Bag::Of(m_server).Find(asked.ItemGID);
      item->Detail->FuWenDetail->XiLianFuwenID = static_cast<int32_t>(offered);
      Bag::Of(m_server).Changed(item);
    }
  }
  void Accept(const net::CSFuWenReplaceReq& asked) {
    uint32_t rune = RuneIn(asked);
    if (asked.XiLianType == kOfSlot) {
      RuneSlot& slot = SetIn(asked.SlotID);
      RefuseUnless(slot.Rolled != 0, kNothingRolled);
      // A rune in a slot must fit with the others at once, so its group is checked here. For one
      // in the bag this waits until Set. If refused, the offer stays.
      RefuseUnless(IsAllowed(*KnownRune(slot.Rolled), static_cast<int32_t>(asked.SlotID)), kOneOfGroup);
      slot = {slot.Rolled, 0};
      return Tell();
    }
    auto item = Bag::Of(m_server).Find(asked.ItemGID);
    // The offer is taken out of the item before the exchange, in which one old rune leaves the bag
    // and one new rune enters it.
    auto rolled = static_cast<uint32_t>(std::exchange(item->Detail->FuWenDetail->XiLianFuwenID, 0));
    RefuseUnless(rolled != 0, kNothingRolled);
    GiveItems(m_server, rune, -1);
    GiveItems(m_server, rolled, 1);
  }

  // Composes runes. Those that are too few for a new one stay.
  void Compose(const net::CSFuWenComposeReq& asked, net::CSBootyAwardList& made) {
    // Different runes of the same element and quality count together, even if they come from
    // several entries of the request.
    std::map<std::pair<uint32_t, uint8_t>, uint32_t> counts;  // by element and quality
    for (int32_t i = 0; i < asked.ComposeCnt; ++i) {
      auto row = KnownRune(asked.ComposeList[static_cast<size_t>(i)]->ItemID);
      Require(row->FuWenType == asked.ComposeFuWenType, "runes of two kinds aren't composed");
      counts[{row->MagicType, row->Quality}] += asked.ComposeList[static_cast<size_t>(i)]->ItemCnt;
    }
    const auto need =
        static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(FuncIdDef::FuWenComposeNeedNum));
    for (auto [kind, count] : counts) {
      // The result has the quality one above. Where there is no such rune, those of this kind are
      // left alone.
      auto result = FuWenTables().GetComposeShowCfg(kind.first, asked.ComposeFuWenType, kind.second + 1);
      if (!result || count < need) continue;
      // Only whole sets are taken: with 8 runes and 3 needed for one, 8 / 3 * 3 = 6 go, 2 new ones
      // are made and 2 stay.
      TakeForCompose(asked, kind, count / need * need);
      GiveItems(m_server, result->FuWenID, static_cast<int32_t>(count / need));
      AddReward(made, kRuneReward, result->FuWenID, count / need);
    }
    // One kind that yields something is enough for success. The list of what was made serves as
    // the test.
    RefuseUnless(made.AwardItemCnt != 0, kNothingToCompose);
  }

  void Resonate() {
    // The row of the present level holds the price, that of the next one the total it demands.
    // Both must exist, also for level 0, where everybody starts.
    auto now = FuWenTables().GetResonanceCfg(Mine().Resonance),
         next = FuWenTables().GetResonanceCfg(Mine().Resonance + 1);
    RefuseUnless(now && next, kHighest);
    RefuseUnless(TotalLevel() >= next->FuWenTotalLevel, kTooLow);
    Pay(m_server, {now->CostMoneyType, now->CostMoneyCnt});
    ++Mine().Resonance;
    Tell();
  }
  // What they give to plants counts as if the player had it himself.
  uint32_t Strength() {
    GameServer::Attributes all;
    for (const auto& [id, slot] : Mine().Slots) {
      if (slot.Rune != 0) AddImpacts(KnownRune(slot.Rune)->ImpactData, all);
    }
    return StrengthOf(all);
  }
  void Strengthen(GameServer::Attributes& all) {
    // Resonate reads a row for level 0 as well, but it gives no attributes.
    if (Mine().Resonance == 0) return;
    if (auto row = FuWenTables().GetResonanceCfg(Mine().Resonance)) AddImpacts(row->ImpactData, all);
  }

  void Lock(uint32_t rune, bool isLocked) {
    // The lock goes by the kind of rune, so every item of that kind in the bag is changed, not
    // just one.
    for (const Bag::Item& item : Bag::Of(m_server).Items()) {
      if (item->ItemID != rune) continue;
      item->Detail->FuWenDetail->IsLock = isLocked;
      Bag::Of(m_server).Changed(item);
    }
  }

 private:
  // The value of XiLianType that means a rune in a slot, found by SlotID. Any other value means an
  // item in the bag, found by ItemGID.
  static constexpr uint8_t kOfSlot = 2;

  Stones& Mine() { return m_all[m_server.Asking()]; }
  RuneSlot& SetIn(uint32_t slotId) {
    // A slot that was never used is created empty here and then fails the same test as one that
    // was cleared.
    RuneSlot& slot = Mine().Slots[static_cast<int32_t>(slotId)];
    Require(slot.Rune != 0, "the slot is empty");
    return slot;
  }
  uint32_t RuneIn(const auto& asked) {
    if (asked.XiLianType == kOfSlot) return SetIn(asked.SlotID).Rune;
    return Known(Bag::Of(m_server).Find(asked.ItemGID), "there is no such rune in the bag")->ItemID;
  }
  // Call RuneIn first: the item is used here without a test whether it exists.
  uint32_t OfferFor(const net::CSFuWenXilianReq& asked) {  // 0: none yet
    if (asked.XiLianType == kOfSlot) return SetIn(asked.SlotID).Rolled;
    return static_cast<uint32_t>(Bag::Of(m_server).Find(asked.ItemGID)->Detail->FuWenDetail->XiLianFuwenID);
  }
  // The sum of the qualities, not a count of runes: qualities 2, 2 and 4 make 8.
  uint32_t TotalLevel() {
    uint32_t total = 0;
    for (auto [id, slot] : Mine().Slots) total += slot.Rune != 0 ? KnownRune(slot.Rune)->Quality : 0;
    return total;
  }
  bool IsLocked(const ResDef::FuWenSlotConfig& slot) {
    const GameServer::Role& player = m_server.AskingPlayer();
    if (player.Level < slot.LevelLimit) return true;
    auto chapter = LevelTables().GetChapterCfg(slot.ChapterLimit);
    // A limit that names no known chapter is no limit, so only the player's level counts then.
    if (!chapter) return false;
    const ChapterProgress& now = player.Of<ChapterProgress>();
    // The chapter must be finished, not just reached. With a limit of chapter 3 and 10 stages in
    // it, the slot is locked at stage 9 and open at stage 10 or in chapter 4.
    return now.Chapter < slot.ChapterLimit ||
           (now.Chapter == slot.ChapterLimit && now.Stage < chapter->StageCount);
  }
  // A unique rune stands alone in its group.
  bool IsAllowed(const RuneRow& rune, int32_t place) {
    return std::none_of(Mine().Slots.begin(), Mine().Slots.end(), [&](const auto& entry) {
      // The rune in the place itself is about to be replaced, so it can't stand in the way.
      if (entry.first == place || entry.second.Rune == 0) return false;
      auto other = KnownRune(entry.second.Rune);
      // One unique rune of the two is enough to forbid the pair. Runes of a group that are both
      // not unique may be set together.
      return other->FuWenGroupID == rune.FuWenGroupID && (rune.IsUnique == 1 || other->IsUnique == 1);
    });
  }
  void TakeForCompose(const net::CSFuWenComposeReq& asked, std::pair<uint32_t, uint8_t> kind, uint32_t count) {
    // Goes through the entries in the order of the request: to take 6 from entries of 4 and 5, it
    // takes 4 and then 2. The caller never asks for more than the entries of this kind hold
    // together.
    for (int32_t i = 0; i < asked.ComposeCnt && count > 0; ++i) {
      const net::CSFuWenComposeEntry& entry = *asked.ComposeList[static_cast<size_t>(i)];
      auto row = KnownRune(entry.ItemID);
      if (std::pair(row->MagicType, row->Quality) != kind) continue;
      uint32_t part = std::min(count, entry.ItemCnt);
      GiveItems(m_server, entry.ItemID, -static_cast<int32_t>(part));
      count -= part;
    }
  }

  GameServer& m_server;
  std::map<uint32_t, Stones> m_all;  // by account
};
}  // namespace

void Page_runes(GameServer& server) {
  auto runes = std::make_shared<Runes>(server);
  server.OnEnter([runes] { runes->Tell(); });
  AddToBattle(server, [runes](auto& fighter) { runes->Equip(fighter); });

  Answer<net::CSFuWenInlayReq, net::CSFuWenInlayRes>(
      server, [runes](const auto& asked, auto&) { runes->Set(asked.ItemGID, asked.SlotID); });
  Answer<net::CSFuWenInlayOneKeyReq, net::CSFuWenInlayOneKeyRes>(server, [runes](const auto& asked, auto&) {
    uint32_t at = 0;
    // The index is captured by reference, so each call takes the next entry of the list.
    Repeat(static_cast<int32_t>(asked.InlayCnt), [&] {
      const net::CSFuWenInlayEntry& rune = *asked.InlayList[at++];
      runes->Set(rune.ItemGID, rune.SlotID);
    });
  });
  Answer<net::CSRemoveFuWenReq, net::CSRemoveFuWenRes>(
      server, [runes](const auto& asked, auto&) { runes->Remove(asked.SlotID); });
  Answer<net::CSFuWenXilianReq, net::CSFuWenXilianRes>(
      server, [runes](const auto& asked, auto& reply) { runes->Roll(asked, reply.NewFuWenID); });
  Answer<net::CSFuWenReplaceReq, net::CSFuWenReplaceRes>(
      server, [runes](const auto& asked, auto&) { runes->Accept(asked); });
  Answer<net::CSFuWenComposeReq, net::CSFuWenComposeRes>(
      server, [runes](const auto& asked, auto& reply) { runes->Compose(asked, *reply.BootyList); });
  Answer<net::CSFuWenResonanceActiveReq, net::CSFuWenResonanceActiveRes>(
      server, [runes](const auto&, auto&) { runes->Resonate(); });
  // Resonance and the runes themselves reach the server by separate ways: Strengthen adds only the
  // former to the attributes, and Strength counts only the latter.
  server.AddAttributes([runes](auto& all) { runes->Strengthen(all); });
  server.AddStrength([runes] { return runes->Strength(); });
  Answer<net::CSFuWenLockReq, net::CSFuWenLockRes>(
      server, [runes](const auto& asked, auto&) { runes->Lock(asked.FuWenID, true); });
  Answer<net::CSFuWenUnLockReq, net::CSFuWenUnLockRes>(
      server, [runes](const auto& asked, auto&) { runes->Lock(asked.FuWenID, false); });

  server.Gm("addrune", [&server](const GmWords& words) {  // of one quality, so many of each
    for (auto rune : FuWenTables().GetTargetMagicFuWenCfgList(0, NumberIn(words, 0), false)) {
      GiveItems(server, rune->FuWenID, static_cast<int32_t>(NumberIn(words, 1)));
    }
  });
}
}  // namespace stand_in
