#include "client/walk/walker.h"
#include "game/chapter/chapter_boxes.h"
#include "game/chapter/select_chapter_data_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/text_config_mgr.h"

namespace {
const std::string kPage = "GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/MainLevelPage/";
const std::string kCard = kPage + "m_itemChapter/";

bool IsChosen(int32_t chapter) { return SelectChapterDataMgr::Instance().CurSelectChapterId == chapter; }

bool TakeBoxes(Walker& player) {
  constexpr int32_t kAll = 100;
  if (!player.Tap(kCard + "m_btnReward") || !player.TapBeside("GetRewardUI")) return false;
  bool areTaken = player.Until([] { return ChapterBoxes::FindClaimable(1, 1, kAll) == 0; });
  if (areTaken) player.Say("The boxes of the chapters are taken.");
  return areTaken;
}

bool IsLocked(Walker& player) { return player.Read(G::R(20230012)); }

// From the second page on all groups are locked, up to the page that tells of more to come. Comes back to the
// fourth.
bool SeesAll(Walker& player) {
  constexpr int32_t kMoreToCome = 20230010;
  const int32_t last = LevelTables().GetDiffcultAllChapterGroupCfgs(1, 1).Count() + 1;
  for (int32_t page = 3; page <= last; ++page) {
    if (!player.Tap(kCard + "m_btnRightselect") || !player.Tap(kCard + "m_btnSelectChapter")) return false;
    if (page < last ? !IsLocked(player) : !player.Read(G::R(kMoreToCome))) return false;
  }
  for (int32_t page = last; page > 4; --page) {
    if (!player.Tap(kCard + "m_btnLeftselect")) return false;
  }
  return true;
}

// The player goes back to the first group, and on to the last page. Locked chapters stay locked.
bool LookAround(Walker& player) {
  return player.Tap(kCard + "m_btnLeftselect") && IsChosen(4) &&
         player.Tap(kCard + "m_itemLevel/m_tfLevelParent/m_itemLevel[1]") && IsChosen(2) &&
         player.Tap(kCard + "m_btnRightselect") && IsChosen(6) &&
         player.Tap(kCard + "m_itemLevel/m_tfLevelParent/m_itemLevel[3]") && IsLocked(player) && SeesAll(player) &&
         player.Tap(kCard + "m_btnLeftselect") && player.Tap(kCard + "m_btnLeftselect") && IsChosen(6);
}

// Some ways lead into a battle, even while the player looks at a chapter that is locked; tasks into the newest
// one, even if he has chosen an earlier one.
bool GoesToBattle(Walker& player) {
  constexpr uint32_t kToBattle = 19, kToNewest = 63;
  return player.Tap(kCard + "m_btnRightselect") && !IsChosen(6) && UIJumpMgr::Instance().JumpUI(kToBattle) &&
         player.Tap("ChapterStartUI/m_rectContainer/m_btnClose") && IsChosen(6) &&
         player.Tap(kCard + "m_btnLeftselect") && !IsChosen(6) && UIJumpMgr::Instance().JumpUI(kToNewest) &&
         player.Tap("ChapterStartUI/m_rectContainer/m_btnClose") && IsChosen(6);
}

bool ChooseFromList(Walker& player) {
  const std::string window = "ChapterSelectUI/m_rectContainer/Case/";
  return player.Tap(kCard + "m_btnSelectChapter") &&
         player.Tap(window + "m_scrollRect/m_tfContent/ChapterItem[0]") && player.Tap(window + "m_btnConfirm") &&
         IsChosen(1);
}

bool LookAtMonsters(Walker& player) {
  const std::string window = "ChapterDetailUI/m_rectContainer/";
  return player.Tap(kCard + "m_btnChapterDetail") &&
         player.Tap(window + "m_rectBody/Scroll/m_rectImageBg/m_goMonsters/m_tfMonsterNode/m_itemMoster[0]") &&
         player.Tap("ChapterDetailUI/m_itemMonsterInfo/m_btnClosePanel") && player.Tap(window + "m_btnClose");
}
}  // namespace

// A player who has come to the second group takes his boxes and looks at all chapters.
bool Walk_chapter(Walker& player) {
  QexUtil::ExcuteGM("chapter 5");
  if (!player.Until([] { return IsChosen(6); })) return false;
  player.Say("Five chapters are passed; the sixth is chosen by itself.");
  return TakeBoxes(player) && LookAround(player) && GoesToBattle(player) && ChooseFromList(player) &&
         LookAtMonsters(player);
}
