#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "config/rows/realm.h"
#include "core/time/game_time.h"
#include "features/role/realm/find_talent.h"
#include "game/net/qex_util.h"
#include "game/realm/dan_yao_data_mgr.h"
#include "game/realm/jing_jie_sys_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/talents/talent_mgr.h"
#include "game/text/text_config_mgr.h"

namespace {
const std::string kWindow = "JingJieUI/m_rectContainer/";
const std::string kTalents = kWindow + "Case/m_tfPageRoot/CharacterTalentUI/";
constexpr int32_t kNothingToActivate = 21001209;

bool IsDue() { return IsRed(ResDef::FuncType::FUNC_TYPE_JINGJIE); }

// The player buys both items that the breakthrough takes.
bool BuysItems(Walker& player) {
  const std::string shop = "ShopBuyGoodsUI/m_rectContainer/";
  return player.Tap(shop + "m_goCount/More") && player.Tap(shop + "m_goBtn/m_btnConfirm") &&
         player.TapBeside("GetRewardUI") && player.Until([] { return JingJieSysData().HasBreakthroughItems(); });
}
// The player practises ten steps at a time, up to the end of the realm. The first breakthrough fails; for the next
// one he buys what it takes.
bool Practises(Walker& player) {
  const JingJieState& realm = JingJieSysData().JingJieData;
  const std::string page = kWindow + "Case/m_tfPageRoot/JingJieXiuLianPage/";
  // The button takes no second tap at once.
  auto breakThrough = [&] {
    player.Wait(0.7f);
    return player.Tap(page + "m_goDuJie/m_btnToDuJie");
  };
  for (const char* gift : {"addmoney 10 5000", "additem 3701 2", "addmoney 3 100", "failrealm"})
    QexUtil::ExcuteGM(gift);
  for (bool isSuccess : {false, true}) {
    while (!realm.IsAtBreakthrough()) {
      const uint32_t level = realm.Level, exp = realm.Exp;
      if (!player.Tap(page + "m_goXiuLian/m_btnInfuseX10") ||
          !player.Until([&] { return realm.Level != level || realm.Exp != exp; })) {
        return false;
      }
    }
    if (isSuccess && (!breakThrough() || !BuysItems(player))) return false;
    if (!breakThrough()) return false;
    if (!isSuccess && !player.Read(realm.ThroughCfg->TupoFailDesc)) return false;
  }
  // However early he taps, he sees his figure, and then for a second what has changed.
  constexpr float kAtLeast = 2;
  if (!player.Until([] { return Walker::IsOpen("JingJieBreakSuccessUI"); })) return false;
  const double from = GameTime::time;
  return player.TapBeside("JingJieBreakSuccessUI") && GameTime::time > from + kAtLeast &&
         player.Until([&] { return realm.Level == 5; });
}

// The player eats pills of one kind, then of all kinds.
bool EatsPills(Walker& player) {
  auto eaten = [](uint32_t pill) { return DanYaoDataMgr::Instance().GetDanYaoUseCnt(pill); };
  for (const char* gift : {"additem 3711 3", "additem 3712 2"}) QexUtil::ExcuteGM(gift);
  return player.TapText("JingJieUI", "丹药") &&
         player.Until([] { return DanYaoDataMgr::Instance().CheckCanEatingById(3711); }) &&
         player.TapText("JingJieUI", "力量丹") && player.Until([&] { return eaten(3711) == 3; }) &&
         player.TapText("JingJieUI", "全部服用") && player.Until([&] { return eaten(3712) == 2; });
}

// The player activates one talent by its tip, then all that he can pay for.
bool ActivatesTalents(Walker& player) {
  const uint32_t next = Talents().NormalTalentID() + 1;
  if (!player.Until([&] { return FindTalent(next); }) || !player.Tap(*FindTalent(next)) ||
      !player.Tap("TalentLevelUpTipsUI/m_rectBg/m_btnLevelUp") || !player.Until([&] {
        return Talents().NormalTalentID() == next && !Walker::IsOpen("TalentLevelUpTipsUI");
      })) {
    return false;
  }
  player.Say("Talent {0} is active.", next);
  const std::string all = kTalents + "m_btnUnLockAll";
  if (!player.Tap(all) ||
      !player.Until([&] { return Talents().NormalTalentID() > next && !Talents().CheckTalentRedNote(); }))
    return false;
  player.Say("All are active that his level allows: {0} talents, {1} greater ones.", Talents().NormalTalentID(),
             Talents().SpecialTalentID());
  return player.Tap(all) && player.Read(G::R(kNothingToActivate));
}

bool Awakens(Walker& player) {
  QexUtil::ExcuteGM("additem 3015 10");  // the talents of a high level take all he has
  const uint32_t before = Talents().AwakeLv;
  return player.Tap(kTalents + "m_itemAwake") &&
         player.Tap(kWindow + "Case/m_tfPageRoot/AttrAwakeUI/Bottom/m_btnInfuse") &&
         player.Until([&] { return Talents().AwakeLv == before + 1; });
}
}  // namespace

// The player practises up to the next realm and eats pills. His talents grow along their path, and are awakened.
bool Walk_realm(Walker& player) {
  QexUtil::ExcuteGM("openfunc 218 219 220 272 273 274");
  QexUtil::ExcuteGM("addmoney 2 20000");
  if (!player.Until(&IsDue)) return false;
  using enum ResDef::FuncType;
  if (!player.TapMain(FUNC_TYPE_ROLE) || !player.TapText("GameMainUI", "境界")) return false;
  if (!Practises(player) || !EatsPills(player)) return false;
  player.Say("The player is in the next realm, and has eaten five pills.");
  if (!player.TapText("JingJieUI", "天赋") || !ActivatesTalents(player) || !Awakens(player)) return false;
  player.Say("They are awakened to level {0}.", Talents().AwakeLv);
  return player.Tap(kWindow + "m_btnClose") && player.TapMain(FUNC_TYPE_FIGHT);
}
