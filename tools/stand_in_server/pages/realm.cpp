// The realm, its breakthroughs, and pills.
#include <algorithm>
#include <array>

#include "config/rows/attribute.h"
#include "config/rows/function.h"
#include "config/rows/pet.h"
#include "config/rows/pill.h"
#include "config/rows/realm.h"
#include "game/tables/awake_cfg_mgr.h"
#include "game/tables/dan_yao_config_mgr.h"
#include "game/tables/jing_jie_config_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "proto/attribute.h"
#include "proto/battle_player.h"
#include "proto/realm.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"

namespace stand_in {
namespace {
// The first two pick the rows of an awakening, the third is a currency, and the last two are codes
// handed to RefuseUnless.
constexpr uint32_t kPotency = 273, kPhysique = 274, kXiuWei = 10, kNoXiuWei = 20590009, kTooMany = 20600007;

// State runs from 1 to 5, and Step uses it less one as an index, so it must never be 0. Awake is
// the level of the physique awakening, Potency that of the other. Eaten feeds both the limit in
// Eat and the attributes in Strengthen.
struct Hermit {
  uint32_t Level = 1, Exp = 0, State = 1, Awake = 0;
  std::map<uint32_t, uint32_t> Eaten;  // how many of each pill
  uint32_t Potency = 0;
  bool NextFails = false;
};

// Keeps one Hermit for each account. The methods take no account: they work on whoever the server
// names as asking at that moment.
class Hermits {
 public:
  explicit Hermits(GameServer& server) : m_server(server) {}

  // Both messages are needed after an awakening too, since the physique level travels with the
  // realm and the potency level with the pills.
  void Enter() {
    TellRealm();
    TellPills();
  }

  void Practise(uint32_t steps) {
    Repeat(static_cast<int32_t>(steps), [this] { Step(); });
    TellRealm();
  }
  // The price is paid before the outcome is known, so a failure costs the items as well. A failure
  // keeps level and state and takes some experience, after which the player must practise until
  // the level is full again.
  void BreakThrough(bool& isSuccess) {
    auto level = Row(Mine().Level);
    // IsFull also holds for a level without a row, so the row is tested first. The last condition
    // keeps the player from rising past the end of the table.
    Require(level && level->Operate == 1 && IsFull() && Row(Mine().Level + 1),
            "there is nothing to break through");
    auto row =
        Known(JingJieTables().GetDuJieConfigById(static_cast<uint32_t>(level->JingJieID)), "the realm has no end");
    Pay(m_server, {.Item = row->TupoCfg[0].ItemID, .Items = row->TupoCfg[0].ItemNum});
    // Reads the flag and clears it in one go, so one order to fail spoils exactly one
    // breakthrough.
    isSuccess = !std::exchange(Mine().NextFails, false);
    if (isSuccess) {
      ++Mine().Level;
      Mine().Exp = 0;
      Mine().State = 1;
    } else {
      // The experience is unsigned: with 50 left and a loss of 80 it ends at 0 instead of wrapping
      // round.
      Mine().Exp -= std::min(Mine().Exp, row->TupoFailSubExp);
    }
    TellRealm();
  }
  void LetNextFail() { Mine().NextFails = true; }

  // Eats as many pills as the player may.
  void Eat(uint32_t pill, uint32_t count) {
    Require(DanYaoTables().GetDanYaoCfg(pill) != nullptr, "this is no pill");
    auto limit = DanYaoTables().GetDanYaoItemLimitCntCfg(pill, m_server.AskingPlayer().Level);
    uint32_t& eaten = Mine().Eaten[pill];
    // A MaxUseCnt of 0 means no limit. Otherwise eaten is below the limit from here on, which
    // keeps the subtraction two lines down from wrapping.
    RefuseUnless(limit && (limit->MaxUseCnt == 0 || eaten < limit->MaxUseCnt), kTooMany);
    // The wish is cut to what the bag holds and then to what the limit leaves: of 20 asked with 12
    // in the bag, a limit of 10 and 4 already eaten, 12 and then 6 remain.
    count = std::min(count, ItemsOf(m_server, pill));
    if (limit->MaxUseCnt != 0) count = std::min(count, limit->MaxUseCnt - eaten);
    RefuseUnless(count != 0, kNoItems);
    GiveItems(m_server, pill, -static_cast<int32_t>(count));
    eaten += count;
    TellPills();
  }
  void EatAll() {
    bool hasEaten = false;
    for (auto pill : DanYaoTables().GetDanYaoCfgList()) {
      // A kind that is refused, because none is in the bag or its limit is reached, only counts as
      // not eaten, and the loop goes on. The request fails as a whole only if no kind was eaten.
      hasEaten |= IsGranted([&] { Eat(pill->DanYaoItemID, ItemsOf(m_server, pill->DanYaoItemID)); });
    }
    RefuseUnless(hasEaten, kNoItems);
  }

  // The level goes to Awake by reference, so the one method raises either of the two.
  void AwakePotency() { Awake(kPotency, Mine().Potency); }
  void AwakePhysique() { Awake(kPhysique, Mine().Awake); }

  // Adds what the player's realm, his pills and his awakenings give.
  void Strengthen(GameServer::Attributes& all) {
    if (auto level = Row(Mine().Level)) AddImpacts(level->Attr, all);
    for (auto [pill, eaten] : Mine().Eaten) AddPills(pill, eaten, all);
    // A level without a row adds nothing here, so a player who hasn't awakened needs no special
    // case.
    for (auto [function, level] : {std::pair{kPotency, Mine().Potency}, {kPhysique, Mine().Awake}}) {
      auto row = AwakeCfgMgr::Instance().GetAwakeConfig(static_cast<int32_t>(function), level);
      if (row) AddImpacts(row->AttrList, all);
    }
  }
  // Potency is for the hero himself, physique for his pets. The page "gear" has filled in the hero's attributes
  // before.
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    constexpr uint32_t kOfElement = 1, kAllPets = 2;
    constexpr int32_t kAttack = 1, kHitPoints = 2;
    net::CSActorBattleAttrData& hero = *fighter.AttrData;
    // The hero's own values must grow first, because the pets below inherit from the result. With
    // an attack of 1000 and a bonus of 0.25 he has 1250 from here on.
    const float more = BonusOf(kPotency, Mine().Potency);
    hero.Atk += static_cast<int32_t>(static_cast<float>(hero.Atk) * more);
    hero.Hp += static_cast<int32_t>(static_cast<float>(hero.Hp) * more);
    const float share = BonusOf(kPhysique, Mine().Awake);
    AddToGroup(*fighter.PetExtraGlobalAttrData, kAllPets, 0, Bonus(share));
    // What pets inherit from the hero comes after that: for this part the bonus is a number. Each pet has an
    // element of its own.
    for (const auto& [id, pet] : m_server.AskingPlayer().Of<Fighters>().Pets) {
      const auto star = PetTables().GetPetUpStarCfg(id, static_cast<uint32_t>(pet.Star));
      // Without a row for the pet's star nothing is inherited. With a share of 0.25, a conversion
      // rate of 0.5 and the hero's attack at 1250, the pet's part is 0.125 * 1250 = 156.25.
      const float inherited = star ? share * star->ConversionRate : 0;
      AddToGroup(*fighter.PetExtraGlobalAttrData, kOfElement, PetTables().GetPetBaseCfg(id)->MagicType,
                 std::array{Impact{kAttack, inherited * static_cast<float>(hero.Atk)},
                            Impact{kHitPoints, inherited * static_cast<float>(hero.Hp)}});
    }
  }

 private:
  // The first access creates the entry, so a new account starts with the defaults of Hermit.
  // References into the map stay valid when other accounts are added.
  Hermit& Mine() { return m_all[m_server.Asking()]; }
  static float BonusOf(uint32_t awakening, uint32_t level) {
    auto row = AwakeCfgMgr::Instance().GetAwakeConfig(static_cast<int32_t>(awakening), level);
    return row ? row->AddAttrPre : 0;
  }
  // Adds what the eaten pills of a kind give: many of them bring more.
  static void AddPills(uint32_t pill, uint32_t eaten, GameServer::Attributes& all) {
    auto row = DanYaoTables().GetDanYaoCfg(pill);
    auto more = DanYaoTables().GetSameDanYaoAttrAddCfg(pill, eaten);
    for (size_t i = 0; row && i < static_cast<size_t>(row->AttrList.Count()); ++i) {
      const ResDef::ResAttrImpactData& attr = row->AttrList[i];
      // AddRate runs parallel to AttrList and raises the whole sum: 5 pills of value 10 with a
      // rate of 0.2 give 1.2 * 10 * 5 = 60. Without such a row the pills simply add up.
      const float rate = more ? 1 + more->AddRate[i] : 1;
      if (attr.DataType != 0) all[attr.DataType] += rate * attr.Value * static_cast<float>(eaten);
    }
  }
  // Null for a level that isn't in the table. The callers use that to find the end of the realm.
  static Ptr<const ResDef::JingJieExpConfig> Row(uint32_t level) {
    return JingJieTables().GetExpConfigByLevel(level);
  }
  // The realm has no further step: only a breakthrough leads on.
  bool IsFull() {
    // An ordinary level is never full, as Step carries its experience over into the next. Full are
    // a level that waits for a breakthrough and the last one, once they hold what they need.
    auto row = Row(Mine().Level);
    return !row || (Mine().Exp >= row->UpNeed && (row->Operate == 1 || !Row(Mine().Level + 1)));
  }
  // One step in the realm: the better the state, the more it brings. Each step may change the state.
  void Step() {
    RefuseUnless(!IsFull(), kHighest);
    auto row = Row(Mine().Level);
    RefuseUnless(static_cast<int32_t>(m_server.AskingPlayer().Level) >= row->MinPlayerLevel, kTooLow);
    // Both balances are checked before either is charged, so that a player short of one currency
    // doesn't lose the other.
    RefuseUnless(MoneyOf(m_server, kGold) >= row->UpGoldCost, kNoMoney);
    RefuseUnless(MoneyOf(m_server, kXiuWei) >= row->UpCost, kNoXiuWei);
    Pay(m_server, {kXiuWei, row->UpCost});
    Pay(m_server, {kGold, row->UpGoldCost});
    auto states = JingJieTables().GetStateConfigsById(static_cast<uint32_t>(row->JingJieID), 5);
    auto state = states[Mine().State - 1];
    // The state before the step decides the gain, and only then does the state change. Without a
    // row for it the step brings 1.
    Mine().Exp += state ? state->Exp : 1;
    // One time in four the state falls back to 1, otherwise it climbs by one and stays at 5.
    Mine().State = Random(4) == 0 ? 1 : std::min(Mine().State + 1, 5u);
    if (Mine().Exp < row->UpNeed) return;
    // Say 100 are needed and the step leads to 105. An ordinary level passes the 5 on to the next
    // one, while a level that needs a breakthrough, or the last one, stops at 100.
    if (row->Operate == 1 || !Row(Mine().Level + 1)) {
      Mine().Exp = row->UpNeed;
    } else {
      Mine().Exp -= row->UpNeed;
      ++Mine().Level;
    }
  }
  void Awake(uint32_t function, uint32_t& level) {
    AwakeCfgMgr& tables = AwakeCfgMgr::Instance();
    auto row = tables.GetAwakeConfig(static_cast<int32_t>(function), level);
    // The price stands in the row of the present level, but the next level must exist too, or the
    // player would pay for nothing.
    RefuseUnless(row && tables.GetAwakeConfig(static_cast<int32_t>(function), level + 1), kHighest);
    const Cost cost{row->CostCurrencyID, row->CostCurrencyCnt, row->CostItemID, row->CostItemCnt};
    Pay(m_server, cost);
    ++level;
    Enter();
  }

  void TellRealm() {
    Tell<net::CSJingJieDataNotify>(m_server, [&](auto& notify) {
      notify.Exp = Mine().Exp;
      notify.State = static_cast<uint8_t>(Mine().State);
      notify.Level = Mine().Level;
      notify.AwakeLevel = Mine().Awake;
    });
  }
  void TellPills() {
    Tell<net::CSNotifyDanYaoUseData>(m_server, [&](auto& notify) {
      notify.Total = 1;
      notify.AwakeLevel = Mine().Potency;
      for (auto [pill, eaten] : Mine().Eaten) {
        // The counter is both the next free place and, at the end, the length of the list.
        net::CSDanYaoUseEntry& entry = *notify.DanYaoUseList[notify.DanYaoUseCnt++];
        entry.DanYaoItemID = pill;
        entry.UseCnt = eaten;
      }
    });
  }

  GameServer& m_server;
  std::map<uint32_t, Hermit> m_all;  // by account
};
}  // namespace

void Page_realm(GameServer& server) {
  // The handlers hold copies of this pointer, which keeps the state alive after the function has
  // returned.
  auto hermits = std::make_shared<Hermits>(server);
  server.OnEnter([=] { hermits->Enter(); });
  server.AddAttributes([=](auto& all) { hermits->Strengthen(all); });
  AddToBattle(server, [=](auto& fighter) { hermits->Equip(fighter); });
  Answer<net::CSJingJiePracticeReq, net::CSJingJiePracticeRes>(
      server, [=](const auto& asked, auto&) { hermits->Practise(asked.Num); });
  // A failed breakthrough is still a regular answer, with IsSucc false. Only a request that wasn't
  // allowed is turned down.
  Answer<net::CSJingJiePojingReq, net::CSJingJiePojingRes>(server, [=](const auto&, auto& reply) {
    bool isSuccess = false;
    hermits->BreakThrough(isSuccess);
    reply.IsSucc = isSuccess;
  });
  Answer<net::CSJingJieAwakeReq, net::CSJingJieAwakeRes>(server,
                                                         [=](const auto&, auto&) { hermits->AwakePhysique(); });
  Answer<net::CSDanYaoUseItemReq, net::CSDanYaoUseItemRes>(server, [=](const auto& asked, auto&) {
    hermits->Eat(static_cast<uint32_t>(asked.DanYaoItemID), static_cast<uint32_t>(asked.ItemCnt));
  });
  Answer<net::CSDanYaoUseAllReq, net::CSDanYaoUseAllRes>(server, [=](const auto&, auto&) { hermits->EatAll(); });
  Answer<net::CSDanYaoAwakeReq, net::CSDanYaoAwakeRes>(server,
                                                       [=](const auto&, auto&) { hermits->AwakePotency(); });
  server.Gm("practise", [=](const GmWords& words) {  // practise 10
    hermits->Practise(NumberIn(words, 0));
  });
  server.Gm("eat", [=](const GmWords& words) {  // eat 3712 20
    hermits->Eat(NumberIn(words, 0), NumberIn(words, 1));
  });
  server.Gm("failrealm", [=](const GmWords&) {  // lets the next breakthrough fail
    hermits->LetNextFail();
  });
}
}  // namespace stand_in
