// Divine beasts: greeted, raised, refined and in resonance, at the prices of the tables.
#include <algorithm>

#include "config/rows/divine_beast.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "proto/attribute.h"
#include "proto/chain_gift.h"
#include "proto/plant_box.h"
#include "proto/role_data.h"
#include "proto/sheng_wu.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battle_skills.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/owned.h"
#include "tools/stand_in_server/rankings.h"

namespace stand_in {
namespace {
using DivineBeast = OwnBeasts::Beast;
// What an account has besides the beasts themselves. ClaimedSteps is also the index of the next
// step to claim, and goes back to 0 when the last one has been claimed.
struct BeastPack {
  int32_t Resonance = 0;
  int32_t Draws = 0;
  size_t ClaimedSteps = 0;
};

// Boxes that fill with each draw of a beast: after so many draws, so many of an item.
constexpr int32_t kDrawActivity = 151;
// Draws has to rise from step to step, since ClaimSteps stops at the first one that isn't due. The
// last value, 80, is also the length of a round.
constexpr struct {
  uint32_t Draws, Item, Count;
} kSteps[] = {{5, 3601, 20}, {10, 3602, 5}, {20, 3613, 5}, {30, 3614, 5}, {50, 3615, 6}, {80, 3602, 30}};

// Keeps the rules for the beasts of whichever player is being served. The beasts lie in the
// player's OwnBeasts, and resonance and draws in m_packs. A request that changes a beast checks
// the tables first, then takes the price, then changes the beast and at last sends the whole state
// with Tell, which also renews the score for the ranking.
class BeastPacks {
 public:
  explicit BeastPacks(GameServer& server) : m_server(server) {}

  void Tell() {
    // The reference stays bound to the player's score, which starts from 0 and is summed up while
    // the message is filled. Without the reset each call would add all beasts again. Beasts of 520
    // and 280 give 800.
    uint64_t& strength = m_server.AskingPlayer().Of<Ranked>().Scores[RANKID_SVR_OPEN_SHENG_WU_LEVEL] = 0;
    stand_in::Tell<net::CSNotifyShengWuData>(m_server, [&](auto& notify) {
      notify.IsAll = 1;
      notify.SmeltActiveTotalLv = Mine().Resonance;
      for (const auto& [id, beast] : Owned()) {
        net::CSShengWuEntry& entry = *notify.ShengWuList[static_cast<size_t>(notify.ShengWuCnt++)];
        Fill(entry, id, beast);
        strength += entry.FightVal;
      }
    });
  }

  void Show(net::CSShowShengwuData& shown) {
    for (const auto& [id, beast] : Owned()) {
      // Tell sends sleeping beasts too, with IsActive unset, but others see only those that have
      // been greeted.
      if (beast.IsGreeted) Fill(*shown.ShengwuList[shown.ShengwuNum++], id, beast);
    }
  }

  // Gives a beast, or more pieces of one that the player has.
  void Give(int32_t id, int32_t chips) {
    // Has to come before the next line, where operator[] creates a beast that isn't there. Other
    // methods read the base row of an owned beast without asking whether it exists.
    Require(ShengWuTables().GetBaseConfig(static_cast<uint32_t>(id)) != nullptr, "there is no such beast");
    Owned()[id].Chips += chips;
    Tell();
  }
  void Greet(int32_t id) {
    Own(id).IsGreeted = true;  // perhaps again, after a late answer
    Tell();
  }
  void Raise(int32_t id) {
    DivineBeast& beast = Own(id);
    uint8_t quality = QualityOf(id);
    // The stars set how far the level may go. At a limit of 20 a beast of level 19 can be raised
    // once more, and one of level 20 is refused before it pays.
    auto limit = ShengWuTables().GetLimitConfig(quality, static_cast<uint8_t>(beast.Star));
    auto row = ShengWuTables().GetShengWuLevelConfig(quality, beast.Level);
    RefuseUnless(row && limit && beast.Level < limit->LevelLimit, kHighest);
    PayFor(*row);
    ++beast.Level;
    Tell();
  }
  void AddStar(int32_t id) {
    DivineBeast& beast = Own(id);
    auto row = ShengWuTables().GetShengWuStarConfig(id, beast.Star);
    // The price stands in the row of the present star, but the next star needs a row as well.
    // Without one, Strengthen and Equip would pass over the beast.
    RefuseUnless(row && ShengWuTables().GetShengWuStarConfig(id, beast.Star + 1), kHighest);
    // Pieces are counted before PayFor takes anything, so a lack of them costs nothing.
    RefuseUnless(beast.Chips >= row->CostChipNum, kNoItems);
    PayFor(*row);
    beast.Chips -= row->CostChipNum;
    ++beast.Star;
    Tell();
  }

  // A material raises as many attributes as its row says, one after another, but none that is full. Once all are,
  // no more of it is used.
  void Refine(int32_t id, int32_t times, uint32_t item) {
    DivineBeast& beast = Own(id);
    auto row = RefineRow(id);
    RefuseUnless(row && !IsFull(beast, *row), kHighest);
    RefuseUnless(beast.Star >= row->NeedShengWuStarLv, kTooLow);
    auto material = std::find_if(row->RefineItemList.begin(), row->RefineItemList.end(),
                                 [&](const auto& each) { return each.ItemID == item; });
    // An item of 0 is refused by itself, because it would match a list entry whose ItemID is 0.
    Require(item != 0 && material != row->RefineItemList.end(), "it isn't refined with that");
    // The rounds are tried on a copy, since the price is known only when it's clear how many are
    // used. If five are asked for and all is full after three, used is 3 and three times ItemCnt
    // is paid. The beast gets the new values after the payment.
    DivineBeast refined = beast;
    int32_t used = 0;
    for (; used < times && !IsFull(refined, *row); ++used) RefineOnce(refined, *row, material->AddAttrCnt);
    Pay(m_server, {.Item = item, .Items = static_cast<uint32_t>(material->ItemCnt * used)});
    beast = refined;
    Tell();
  }
  void BreakThrough(int32_t id) {
    DivineBeast& beast = Own(id);
    auto row = RefineRow(id);
    // A row without a needed item is the last one, from which no step leads on.
    RefuseUnless(row && row->NeedItemID != 0, kHighest);
    // The reverse of Refine, which refuses a beast that is full: here all attributes of the row
    // must have reached their maximum.
    RefuseUnless(IsFull(beast, *row), kTooLow);
    Pay(m_server, {row->NeedCurrencyType, row->NeedCurrencyCnt, row->NeedItemID, row->NeedItemCnt});
    // RefineRow now finds the next row, and IsFull measures the values gained so far against its
    // maximum.
    ++beast.Refine;  // what has been refined stays
    Tell();
  }
  void Resonate(int32_t level) {
    // A repeated request no longer fits, as Resonance has moved on, so the same step isn't paid
    // for twice.
    Require(level == Mine().Resonance + 1, "one step after another");
    // The price stands in the row of the present step, the needed sum in the row of the next.
    // Going from 0 to 1 costs what row 0 says and needs the RefineTotalLevel of row 1.
    auto now = ShengWuTables().GetShengWuResonanceConfig(Mine().Resonance);
    auto next = ShengWuTables().GetShengWuResonanceConfig(level);
    RefuseUnless(now && next, kHighest);
    int32_t refined = 0;
    // Sleeping beasts count here as well.
    for (const auto& [id, beast] : Owned()) refined += beast.Refine;
    RefuseUnless(refined >= next->RefineTotalLevel, kTooLow);
    Pay(m_server, {now->NeedCurrencyType, now->NeedCurrencyCnt});
    Mine().Resonance = level;
    Tell();
  }

  // Adds the attributes of the beasts that the player has greeted, and of their resonance.
  void Strengthen(GameServer::Attributes& all) {
    // Resonance belongs to the player and not to a single beast, so it's added once, outside the
    // loop.
    if (auto step = ShengWuTables().GetShengWuResonanceConfig(Mine().Resonance)) AddImpacts(step->ImpactData, all);
    for (const auto& [id, beast] : Owned()) {
      auto star = ShengWuTables().GetShengWuStarConfig(id, beast.Star);
      if (!beast.IsGreeted || !star) continue;
      AddImpacts(star->ShengWuUpStarAttr, all);
      auto level = ShengWuTables().GetShengWuLevelConfig(QualityOf(id), beast.Level);
      if (level) AddImpacts(level->ShengWuRoleAttr, all);
      if (auto row = RefineRow(id)) AddImpacts(row->RefineAttr, all);
      // What was gained with materials comes on top of what the row itself gives.
      for (auto [attribute, refined] : beast.Refined) all[attribute] += refined;
    }
  }
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    for (const auto& [id, beast] : Owned()) {
      auto star = ShengWuTables().GetShengWuStarConfig(id, beast.Star);
      if (!star) continue;
      // Added for sleeping beasts too; only the skill below asks for a greeting.
      AddToSums(*fighter.GlobalAttrData, star->ShengWuGlobalPlantAttr);
      if (beast.IsGreeted) Learn(fighter, star->BuildID);
    }
  }

  // Sends the steps with their rewards, and after them how far the player has come.
  void TellSteps() {
    stand_in::Tell<net::CSNotyfyBuyBoxProgressConfig>(m_server, [](auto& notify) {
      notify.ActivityType = kDrawActivity;
      for (const auto& step : kSteps) {
        net::CSNotyfyBuyBoxProgressCfgEntry& entry = *notify.BuyBoxProgressCfgList[notify.BuyBoxProgressCfgCnt++];
        entry.BuyBoxCnt = step.Draws;
        AddReward(*entry.BootyAwardList, kItem, step.Item, step.Count);
      }
    });
    TellDraws();
  }
  void CountDraws(uint32_t draws) {
    Mine().Draws += static_cast<int32_t>(draws);
    TellDraws();
  }
  // Claims all steps that are due. After the last one they begin anew.
  void ClaimSteps(net::CSBootyAwardList& rewards) {
    // A reference, so the loop moves the stored index on. With 12 draws and nothing claimed, the
    // steps of 5 and 10 are paid and the index becomes 2.
    size_t& claimed = Mine().ClaimedSteps;
    const size_t before = claimed;
    for (; claimed < std::size(kSteps) && Mine().Draws >= static_cast<int32_t>(kSteps[claimed].Draws); ++claimed) {
      AddReward(rewards, kItem, kSteps[claimed].Item, kSteps[claimed].Count);
    }
    RefuseUnless(claimed != before, kNothingDue);
    if (claimed == std::size(kSteps)) {
      // Draws beyond the last step count for the next round: 90 become 10. The steps of 5 and 10
      // are due again then, but only another request claims them.
      Mine().Draws -= static_cast<int32_t>(kSteps[claimed - 1].Draws);
      claimed = 0;
    }
    // The same list fills the reply and is given to the player, so both agree.
    GiveRewards(m_server, rewards);
    TellDraws();
  }

 private:
  void TellDraws() {
    stand_in::Tell<net::CSNotyfyBuyBoxProgressData>(m_server, [this](auto& notify) {
      notify.ActivityType = kDrawActivity;
      notify.ActivityBuyBoxCnt = Mine().Draws;
      for (size_t i = 0; i < std::size(kSteps); ++i) {
        net::CSBuyBoxProgressEntry& entry =
            *notify.BuyBoxRecordList[static_cast<size_t>(notify.BuyBoxRecordCnt++)];
        entry.BuyBoxCnt = static_cast<int32_t>(kSteps[i].Draws);
        // The steps below the index have been claimed: an index of 2 marks the first two.
        entry.HaveDrawn = i < Mine().ClaimedSteps;
      }
    });
  }
  // Creates an empty pack when an account is first asked about. It holds only while a player is
  // being served, as the account comes from Asking().
  BeastPack& Mine() { return m_packs[m_server.Asking()]; }
  std::map<int32_t, DivineBeast>& Owned() { return m_server.AskingPlayer().Of<OwnBeasts>().All; }
  DivineBeast& Own(int32_t id) { return Known(Owned(), id, "he hasn't got that beast"); }
  static uint8_t QualityOf(int32_t id) {
    return ShengWuTables().GetBaseConfig(static_cast<uint32_t>(id))->Quality;
  }
  // Gives null when the table has no row for this Refine, which the callers have to test.
  Ptr<const ResDef::ShengWuRefineConfig> RefineRow(int32_t id) {
    uint32_t scheme = ShengWuTables().GetBaseConfig(static_cast<uint32_t>(id))->RefineSchemeID;
    return ShengWuTables().GetShengWuRefineConfig(scheme, Own(id).Refine);
  }
  // An entry without a DataType counts as full, or a row with such entries could never be full.
  // The beast isn't const because operator[] adds a missing attribute with 0.
  static bool IsFull(DivineBeast& beast, const ResDef::ShengWuRefineAttrEntry& attr) {
    return attr.DataType == 0 || beast.Refined[attr.DataType] >= attr.MaxValue;
  }
  static bool IsFull(DivineBeast& beast, const ResDef::ShengWuRefineConfig& row) {
    return std::ranges::all_of(row.RefineAttr, [&](const auto& attr) { return IsFull(beast, attr); });
  }
  static void RefineOnce(DivineBeast& beast, const ResDef::ShengWuRefineConfig& row, int32_t attributes) {
    for (const auto& attr : row.RefineAttr) {
      // The order of the two conditions matters: a full attribute is passed over before the count
      // goes down. If two may be raised and the first is full, the second and third are.
      if (IsFull(beast, attr) || attributes-- <= 0) continue;
      float& refined = beast.Refined[attr.DataType];
      // Each gain is the greatest that the row allows. With gains from 2 to 5 and a maximum of
      // 100, 94 becomes 99, which is above 98 and so is set to 100.
      refined += attr.RandMaxValue;
      // No material has to be spent on a rest that is smaller than any gain.
      if (refined > attr.MaxValue - attr.RandMinValue) refined = attr.MaxValue;
    }
  }
  // Takes both items of the row or nothing: the second item is asked for before anything is taken.
  template <class Row>
  void PayFor(const Row& row) {
    const ResDef::CostItem &first = row.CostItemArr[0], &second = row.CostItemArr[1];
    RefuseUnless(second.ItemID == 0 || ItemsOf(m_server, second.ItemID) >= second.ItemCnt, kNoItems);
    // The currency and the first item are taken together, the second item by a call of its own.
    Pay(m_server, {static_cast<uint32_t>(row.CostCurrencyType), static_cast<uint32_t>(row.CostCurrencyCnt),
                   first.ItemID, first.ItemCnt});
    if (second.ItemID != 0) Pay(m_server, {.Item = second.ItemID, .Items = second.ItemCnt});
  }
  static void Fill(net::CSShengWuEntry& entry, int32_t id, const DivineBeast& beast) {
    entry.ShengWuID = id;
    entry.Level = beast.Level;
    entry.StarLv = beast.Star;
    entry.SmeltLevel = beast.Refine;
    entry.ChipNum = beast.Chips;
    entry.IsActive = beast.IsGreeted;
    // Level 4 with one star and no refinement gives 320 + 200 = 520.
    entry.FightVal = static_cast<uint32_t>(80 * beast.Level + 200 * beast.Star + 150 * beast.Refine);
    for (auto [attr, value] : beast.Refined) {
      net::CSActorAttrKvFloatItem& item =
          *entry.SmeltAttrData->AttrItem[static_cast<size_t>(entry.SmeltAttrData->AttrItemNum++)];
      item.AttrID = static_cast<uint16_t>(attr);
      item.Value = value;
    }
  }

  GameServer& m_server;
  std::map<uint32_t, BeastPack> m_packs;  // by account
};
}  // namespace

void Page_beasts(GameServer& server) {
  // Each handler holds a copy of this pointer, so the packs live as long as one of the handlers
  // does.
  auto packs = std::make_shared<BeastPacks>(server);
  server.OpenActivity(kDrawActivity);
  server.OnEnter([=] {
    packs->Tell();
    packs->TellSteps();
  });
  server.AddAttributes([=](auto& all) { packs->Strengthen(all); });
  AddToBattle(server, [=](auto& fighter) { packs->Equip(fighter); });
  server.ShowBeasts = [=](auto& shown) { packs->Show(shown); };
  // Lets rewards from elsewhere bring beasts by the same way as the command below.
  server.Of<OtherRewards>().Give[kBeastReward] = [=](uint32_t beast, uint32_t pieces) {
    packs->Give(static_cast<int32_t>(beast), static_cast<int32_t>(pieces));
  };
  // Draws are made elsewhere and only counted here, for the boxes.
  server.Of<Deeds>().AfterBeasts.push_back([=](uint32_t draws) { packs->CountDraws(draws); });
  Answer<net::CSBuyBoxProgressArardReq, net::CSBuyBoxProgressArardRes>(
      server, [=](const auto&, auto& reply) { packs->ClaimSteps(*reply.BootyAwardList); });
  Answer<net::CSShengwuActiveReq, net::CSShengwuActiveRes>(
      server, [=](const auto& asked, auto&) { packs->Greet(asked.ShengwuID); });
  Answer<net::CSShengwuUpLevelReq, net::CSShengwuUpLevelRes>(
      server, [=](const auto& asked, auto&) { packs->Raise(asked.ShengwuID); });
  Answer<net::CSShengwuUpStarLevelReq, net::CSShengwuUpStarLevelRes>(
      server, [=](const auto& asked, auto&) { packs->AddStar(asked.ShengwuID); });
  Answer<net::CSShengWuSmeltReq, net::CSShengWuSmeltRes>(server, [=](const auto& asked, auto&) {
    // Five is the most that is tried; Refine stops sooner when the beast is full, and then charges
    // less.
    packs->Refine(asked.ShengWuID, asked.IsFive ? 5 : 1, asked.ItemID);
  });
  Answer<net::CSShengWuSmeltTuPoReq, net::CSShengWuSmeltTuPoRes>(
      server, [=](const auto& asked, auto&) { packs->BreakThrough(asked.ShengWuID); });
  Answer<net::CSShengWuSmeltTotalLevelReq, net::CSShengWuSmeltTotalLevelRes>(
      server, [=](const auto& asked, auto&) { packs->Resonate(static_cast<int32_t>(asked.Level)); });
  server.Gm("addbeast", [=](const GmWords& words) {
    packs->Give(static_cast<int32_t>(NumberIn(words, 0)), static_cast<int32_t>(NumberIn(words, 1, 10)));
  });
}

}  // namespace stand_in
