#include "features/battle/main/battle_walk.h"

#include <algorithm>

#include "battle/actor/plant_entity.h"
#include "battle/board/battle_item_data.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/map_info.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/random_build_ctrl.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "client/walk/walker.h"
#include "engine/scene/scene.h"
#include "engine/ui/camera.h"
#include "features/battle/after/look_at_news.h"
#include "features/battle/merge_board/merge_board.h"
#include "game/chapter/select_chapter_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/text/param_config_mgr.h"
#include "ui/window/ui_sys.h"

namespace {
using BattleCore::BattleItemData;
using BattleCore::BattleMapGridData;

constexpr const char* kRefresh =
    "BattleMainUI/m_rectContainer/m_rectMergeNode/BattleMergeUIWidget/m_rectBkg/m_rectBtnRoot/m_btnRefresh";

Vec2 PlaceOfCell(int32_t cell) {
  BattleCore::TSVector place =
      ShownBattle().Logic()->GetMapInfo().GridIdxToWorldPos(cell, OwnBattlePlayer()->FlipY);
  return Vec2(UISys::Instance().WorldCamera->WorldToScreen(BattleCoreUtil::ToPlace(place)));
}
// Where the finger has to be to drop something on a cell: what is dragged hovers above the finger.
Vec2 CellOnScreen(int32_t cell) {
  const float above = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::SelectPlantPositionOffset);
  return PlaceOfCell(cell) - Vec2{0, above * static_cast<float>(UISys::ScreenWidth) / 750};
}

const Node* FindShown(std::string_view name) {
  const Node* root = Scene::Find("UIRoot");
  return root ? root->FindBelow(name) : nullptr;
}

// The node of an item that waits. None when the item or the battle is gone.
const Node* FindItem(uint32_t uid) {
  if (!BattleHud::Open() || !OwnBattlePlayer() || !OwnBattlePlayer()->m_mergeMgr->GetItemDataByUid(uid))
    return nullptr;
  const auto* board = dynamic_cast<const BattleMergeUIWidget*>(BattleHud::Open()->Board());
  const auto shown = board->AllAwaitItem().find(uid);
  return shown == board->AllAwaitItem().end() ? nullptr : shown->second->m_go.Get();
}

// Pieces open cells; plants stand on free ones, or make an equal plant stronger. Nobody watches adverts here.
bool Fits(const BattleItemData& item, const BattleMapGridData& cell) {
  if (item.CurLockByAd) return false;
  if (!item.IsPlant()) return !cell.IsUnlock;
  return cell.IsUnlock && (!cell.LinkPlantEntity || item.CheckCanMerge(cell.LinkPlantEntity));
}

struct Place {
  uint32_t item;
  int32_t cell;
};
std::vector<Place> Places() {
  std::vector<Place> places;
  if (!OwnBattlePlayer()) return places;
  for (const Ref<BattleItemData>& item : OwnBattlePlayer()->m_mergeMgr->AllAwitingItemDatas()) {
    for (const BattleMapGridData& cell : OwnBattlePlayer()->m_mapGridMgr->GetMapGridDatas()) {
      if (Fits(*item, cell)) places.push_back({item->Uid, cell.GridIdx});
    }
  }
  return places;
}

// False when the item still waits afterwards. The stage may end at any moment.
bool Put(Walker& player, uint32_t uid, Vec2 place) {
  const Node* item = FindItem(uid);
  if (!item) return false;
  player.Drag(LocalToScreen(*item, {}), place);
  return player.Until([&] { return !FindItem(uid); }, 0.5f);
}

// Drags the first item that finds its place. False when none does.
bool PlaceOne(Walker& player) {
  return std::ranges::any_of(
      Places(), [&](const Place& place) { return Put(player, place.item, CellOnScreen(place.cell)); });
}

// Two equal plants of the board become one. False when there are none.
bool MergeTwo(Walker& player) {
  if (!OwnBattlePlayer()) return false;
  const auto& cells = OwnBattlePlayer()->m_mapGridMgr->GetMapGridDatas();
  for (const BattleMapGridData& from : cells) {
    for (const BattleMapGridData& to : cells) {
      const auto *one = from.LinkPlantEntity, *other = to.LinkPlantEntity;
      if (!one || !other || one == other || one->PlantID() != other->PlantID() ||
          one->MergeLv() != other->MergeLv())
        continue;
      const int32_t cell = from.GridIdx;
      player.Drag(PlaceOfCell(from.GridIdx), CellOnScreen(to.GridIdx));
      return player.Until(
          [=] { return !OwnBattlePlayer() || !OwnBattlePlayer()->m_plantMgr->GetPlantEntityByGridIdx(cell); },
          0.5f);
    }
  }
  return false;
}

bool IsOver() { return Walker::IsOpen("BattleResultUI"); }

void TakeSkills(Walker& player) {
  constexpr const char *kWindow = "BattleLvUpRandomSkillUI", *kBox = "BattleGetBoxSkillUI";
  if (Walker::IsOpen(kBox)) player.TapBeside(kBox);
  if (!Walker::IsOpen(kWindow)) return;
  player.Tap(Format("{0}/m_rectContainer/m_rectItemGrid/m_itemSkill[1]", kWindow));
  player.Until([] { return !Walker::IsOpen(kWindow); });
}

}  // namespace

bool BeginBattle(Walker& player) {
  if (!player.Tap("GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/MainLevelPage/m_goFightBtns/m_btnMatch") ||
      !player.Tap("ChapterStartUI/m_rectContainer/Buttons/m_btnBattle")) {
    return false;
  }
  if (!player.Until(
          [] { return OwnBattlePlayer() && !OwnBattlePlayer()->m_mergeMgr->AllAwitingItemDatas().Empty(); }))
    return false;
  if (!player.Until([] { return BattleHud::Open(); })) {
    player.Say("The battle has no window.");
    return false;
  }
  player.Say("A battle begins.");
  return true;
}

// New items come as long as there is gold for them.
void Fight(Walker& player, float seconds, float pace) {
  for (float time = 0; time < seconds && !player.Until(&IsOver, pace); time += pace) {
    TakeSkills(player);
    while (!IsOver() && (PlaceOne(player) || MergeTwo(player))) {
    }
    TakeSkills(player);                               // the window with the skills covers the button
    const Node* refresh = FindShown("m_btnRefresh");  // some modes have a belt in its place
    const bool canRefresh = refresh && refresh->Active() && ShownBattle().CheckBattleGoldEnough();
    if (!IsOver() && canRefresh) player.Tap(kRefresh);
  }
}

// Reads the tip about a plant that waits.
static bool ReadTip(Walker& player) {
  const auto* board = dynamic_cast<const BattleMergeUIWidget*>(BattleHud::Open()->Board());
  if (!player.Until([&] { return !board->AllAwaitItem().empty(); })) return false;
  for (const auto& [uid, item] : board->AllAwaitItem()) {
    if (item->IsPlant()) return player.Tap(*item->m_btnAd->GetNode()) && player.TapBeside("BattlePlantTipUI");
  }
  return false;
}

// The battle stands still while the pause and its settings are open.
static bool PauseAndGoOn(Walker& player) {
  const auto frame = [] { return ShownBattle().CurFrameId(); };
  if (!player.Tap("BattleMainUI/m_rectContainer/m_goLeftTopInfo/Top/m_btnPause") ||
      !player.Until([] { return Walker::IsOpen("BattlePauseUI"); })) {
    return false;
  }
  const uint32_t stopped = frame();
  return player.Tap("BattlePauseUI/m_rectContainer/m_rectBtnNode/m_btnSetting") &&
         player.Tap("BattleSettingUI/m_rectContainer/m_btnClose") && frame() == stopped &&
         player.Tap("BattlePauseUI/m_rectContainer/m_rectBtnNode/m_btnContinue") &&
         player.Until([&] { return frame() > stopped; });
}

bool DragItem(Walker& player, int32_t itemId, int32_t cell) {
  for (const Ref<BattleItemData>& item : OwnBattlePlayer()->m_mergeMgr->AllAwitingItemDatas()) {
    if (item->ItemID != itemId) continue;
    const int32_t last = cell + item->GraphData().W - 1;  // the item is held in its middle
    return Put(player, item->Uid, (CellOnScreen(cell) + CellOnScreen(last)) * 0.5f);
  }
  return false;
}

static constexpr float kLongestBattle = 600;
static bool ComeBack(Walker& player) {
  return player.Tap("BattleResultUI/m_rectContainer/m_tfBottom/Main/m_btnBGClose") &&
         player.Until([] { return Walker::IsOpen("GameMainUI") && !Walker::IsOpen("LoadingUI"); });
}

bool Win(Walker& player) {
  Fight(player, kLongestBattle);
  if (!player.Until([] { return FindShown("NormalWinResultPage"); })) return false;
  player.Say("The battle is won.");
  return ComeBack(player) && SeeWhatBattleBrought(player);
}

bool FightToTheEnd(Walker& player, float pace, bool& isWon) {
  const auto won = [] { return FindShown("NormalWinResultPage") != nullptr; };
  Fight(player, kLongestBattle, pace);
  if (!player.Until([&] { return won() || FindShown("NormalLoseResultPage"); })) return false;
  isWon = won();
  return ComeBack(player);
}

bool Lose(Walker& player) {
  for (float time = 0; time < kLongestBattle && !player.Until(&IsOver, 1); ++time) TakeSkills(player);
  if (!player.Until([] { return FindShown("NormalLoseResultPage"); })) return false;
  player.Say("The battle is lost.");
  return ComeBack(player);
}

// The wish pool gives a plant for chips; the first one is free for players with a month card.
static bool Wish(Walker& player, bool isFree) {
  const std::string board = "BattleMainUI/m_rectContainer/m_rectMergeNode/BattleMergeUIWidget/";
  const std::string pool = board + "m_tfWishPool/BattleWishPoolWidget/m_rectContainer/";
  const int32_t waiting = OwnBattlePlayer()->m_mergeMgr->AllAwitingItemDatas().Count(),
                chips = OwnBattlePlayer()->Chip;
  if (!player.Tap(board + "m_rectBkg/m_rectBtnRoot/m_btnSlot") || !player.Tap(pool + "Click/m_btnWish"))
    return false;
  if (!player.Until([&] {
        return OwnBattlePlayer() && OwnBattlePlayer()->m_mergeMgr->AllAwitingItemDatas().Count() == waiting + 1;
      }))
    return false;
  player.Say("A wish for {0} chips comes true.", chips - OwnBattlePlayer()->Chip);
  return (OwnBattlePlayer()->Chip == chips) == isFree && player.Tap(pool + "m_btnClose") &&
         player.Until([&] { return !FindShown("m_tfWishPool")->ActiveSelf(); });
}

// The player has skills drawn anew that he doesn't like: twice for free, then for an advert. Another advert brings
// him all of them.
static bool ChooseSkills(Walker& player) {
  using Key = BattleCore::BattleParamFuncIdDef;
  const std::string window = "BattleLvUpRandomSkillUI",
                    buttons = window + "/m_rectContainer/m_rectRandom/Buttons/";
  constexpr int32_t kLongest = 60;
  for (int32_t second = 0; !player.Until([&] { return Walker::IsOpen(window); }, 1); ++second) {
    if (second > kLongest) return false;
    PlaceOne(player);
  }
  const struct {
    const char* button;
    Key key;
    bool isAdvert;
  } kWays[] = {{"m_goRerandom/m_btnReRand", Key::NormalRandomSkillCnt, false},
               {"m_goRerandom/m_btnReRand", Key::NormalRandomSkillCnt, false},
               {"m_goRerandomAd/m_btnReRandAd", Key::ADRandomSkillCnt, true}};
  for (const auto& way : kWays) {
    const auto left = [&] { return OwnBattlePlayer()->GetCurLevelFreqLeftVal(way.key, way.isAdvert); };
    const int32_t before = left();
    if (!player.Tap(buttons + way.button) || !player.Until([&] { return left() < before; })) return false;
  }
  const auto learned = [] { return OwnBattlePlayer()->m_randomBuildCtrl->GetSelectedBuildIdList().Count(); };
  const int32_t before = learned();
  if (!player.Tap(buttons + "m_goRerandomAdGetAll/m_btnReRandAdGetAll")) return false;
  if (!player.Until([&] { return learned() > before; })) return false;
  player.Say("An advert brings {0} skills at once.", learned() - before);
  return true;
}

// Begins a battle, reads about what waits, plants it, wins and comes back, where the next chapter waits.
bool Walk_battle(Walker& player) {
  const int32_t& chapter = SelectChapterDataMgr::Instance().CurSelectChapterId;
  const int32_t before = chapter;
  QexUtil::ExcuteGM("monthcard 2");
  return player.TapBeside("GetRewardUI") && BeginBattle(player) && ReadTip(player) && Wish(player, true) &&
         Wish(player, false) && PauseAndGoOn(player) && ChooseSkills(player) && Win(player) &&
         chapter == before + 1;
}
