#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "game/event/IShengWuUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/beasts/sheng_wu_data_mgr.h"
#include "game/red_point/red_points.h"
#include "proto/chain_gift.h"

namespace {
const std::string kPage = "ShengWuUpUI/m_rectContainer/Case/m_tfPageNode/";
constexpr int32_t kFox = 501, kTiger = 503;

ShengWuDataMgr& Mine() { return ShengWuDataMgr::Instance(); }
const ShengWuData& Fox() { return *Mine().GetShengWuData(kFox); }
bool IsDue() { return IsRed(ResDef::FuncType::FUNC_TYPE_SHENGWU); }

bool CloseNews(Walker& player) { return player.TapBeside("ShengWuBreakSuccessUI"); }

// The beast gets levels up to its limit, over a breakthrough; a star moves that limit.
bool Rises(Walker& player) {
  const std::string up = "BeastLevelPage/m_itemStep/m_btnOp";
  while (!Fox().IsMaxLevel()) {
    const int32_t level = Fox().Level;
    const bool isBreak = level == 5;
    if (!player.Tap(kPage + up) || !player.Until([&] { return Fox().Level == level + 1; })) return false;
    if (isBreak && !CloseNews(player)) return false;
  }
  const int32_t star = Fox().StarLv;
  return player.Tap(kPage + "BeastLevelPage/m_itemStep/m_btnGoUpStar") &&
         player.Tap(kPage + "BeastStarPage/m_itemStep/m_btnOp") &&
         player.Until([&] { return Fox().StarLv == star + 1 && !Fox().IsMaxLevel(); });
}

// The player refines with one material, then with five at a time, until a breakthrough is due.
bool Refines(Walker& player) {
  const std::string page = kPage + "BeastRefinePage/";
  if (!player.TapText("ShengWuUpUI", "精炼") || !player.Tap(page + "m_goRefine/m_btnRefineOne") ||
      !player.Until([] { return Fox().GetAttrValue(1, 0) > 0; })) {
    return false;
  }
  while (!Fox().IsFullyRefined()) {
    const float before = Fox().GetAttrValue(1, 0);
    if (!player.Tap(page + "m_goRefine/m_btnRefineFive") ||
        !player.Until([&] { return Fox().GetAttrValue(1, 0) > before || Fox().IsFullyRefined(); })) {
      return false;
    }
  }
  return player.Tap(page + "m_itemStep/m_btnOp") && CloseNews(player) &&
         player.Until([] { return Fox().RefineLv == 1; });
}
// The player draws ten at a time, after the beasts have stirred; then he takes the boxes for five and ten draws.
bool Draws(Walker& player) {
  const std::string page = "ShengWuMainUI/m_rectContent/Case/m_tfPageNode/ShengWuDrawCardUI/m_rectContainer/";
  auto draws = [] { return Mine().DrawCardProgressData->ActivityBuyBoxCnt; };
  return player.TapText("ShengWuMainUI", "召唤") && player.Tap(page + "m_btnTenDraw") &&
         player.Until([&] { return draws() == 10; }) && player.TapBeside("GetRewardUI") &&
         player.Tap(page +
                    "m_goJifenInfo/m_scrollRectProgress/m_tfContentAccum/m_itemBoxes/m_tfBoxes/m_itemBox[0]") &&
         player.TapBeside("GetRewardUI") &&
         player.Until([] { return Mine().DrawCardProgressData->BuyBoxRecordList[1]->HaveDrawn == 1; });
}
}  // namespace

// The player wakes a beast, raises another one, refines it, draws some, and takes what all
// give together.
bool Walk_beasts(Walker& player) {
  QexUtil::ExcuteGM("openfunc 257 258 259");
  for (const char* gift : {"addmoney 2 90000", "addbeast 501 60", "additem 3601 90", "additem 3602 20",
                           "additem 3614 90", "additem 3615 9", "additem 3801 20"}) {
    QexUtil::ExcuteGM(gift);
  }
  using enum ResDef::FuncType;
  if (!player.Until(&IsDue) || !player.TapRole("神兽")) return false;
  if (!player.TapText("ShengWuMainUI", "神兽") || !player.TapText("ShengWuMainUI", "激活") ||
      !player.Until([] { return Mine().GetShengWuData(kTiger)->IsSvrActive; })) {
    return false;
  }
  player.Say("The tiger is awake.");
  GameEvent::Get<IShengWuUI>().ShowShengWuUpUI(kFox);
  if (!Rises(player) || !Refines(player)) return false;
  player.Say("The fox is on level {0}, with {1} stars, and refined.", Fox().Level, Fox().StarLv);
  if (!player.Tap("ShengWuUpUI/m_rectContainer/m_btnClose") || !Draws(player)) return false;
  player.Say("He has {0} beasts.", Mine().GetCollectCount());
  return player.TapText("ShengWuMainUI", "共鸣") && player.Tap("ShengWuResonanceUI/Panel/m_btnActive") &&
         player.Until([] { return Mine().GetResonanceLv() == 1; }) &&
         player.Tap("ShengWuResonanceUI/Panel/m_btnClose") &&
         player.Tap("ShengWuMainUI/m_rectContent/m_btnClose") && player.TapMain(FUNC_TYPE_FIGHT);
}
