/*
 * Shows a window of up to five rows around the highest open level and starts the fight from the
 * current one. The progress comes from the host and the contents of the rows from LevelManager;
 * InitLevelUI puts both together whenever the screen appears or the host's data change. Rows and
 * award places are kept and filled again, so filling them has to set each state anew. A row hands
 * its clicks on to GameLogic or back to the list.
 */
#include "features/challenges/mini_game/level_ui.h"

#include <algorithm>

#include "base/format.h"
#include "client/mini_games/mini_game_play.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/game_logic.h"
#include "features/challenges/mini_game/level_manager.h"
#include "features/challenges/mini_game/sprites_animation.h"

namespace MiniGame_10 {

namespace {
// The LevelIDs at both ends of the list. Rows are found by adding to the first, so the ids between
// have to be without gaps.
constexpr int32_t kFirst = 1001, kLast = 1015;

IMiniGamePlay& Host() { return VqMiniGamePlay::Host(); }

// The highest open level. Without any progress that is the first.
int32_t OpenLevel() { return std::clamp(Host().GetMaxUnLockLevel(kGameId), kFirst, kLast); }
// The level that can be fought: the highest open one, or the next when that has been won.
int32_t CurrentLevel() {
  const int32_t open = OpenLevel();
  // With 1005 open and won this gives 1006. After the last level it gives 1016, which no row has,
  // so 1015 is shown as passed as well.
  return open == Host().GetMaxFinishLevel(kGameId) ? open + 1 : open;
}
}  // namespace

void AwardItem::ShowAll(const LevelData& level, std::vector<Handle<AwardItem>>& items, UIWindowBase& screen,
                        Handle<Node> parent, Item<AwardItemView> from) {
  // Must not exceed the length of RewardItem and RewardItemCount, which are read by the same
  // index.
  constexpr int32_t kMost = 3;
  screen.AdjustIconNum(items, kMost, parent, from);
  for (size_t i = 0; i < items.size(); ++i) {
    const int32_t id = level.RewardItem[i];
    items[i]->Show(id != 0);
    if (id == 0) continue;
    items[i]->m_imgFrame->SetSprite(Game::Get<LevelManager>().GetQualityIcon(id));
    items[i]->m_imgIcon->SetSprite(LevelManager::GetAwardIcon(id));
    items[i]->m_textCount->SetText(std::to_string(level.RewardItemCount[i]));
  }
}

// --- a row

void StageItem::Init(const Ref<LevelData>& level, LevelUI& list) {
  const Color kLocked = Color::Hex(0x6F5F7C), kInk = Color::Hex(0x3A2A4D);
  levelData = level;
  m_list = &list;
  m_textStageNum->SetText(level ? Format("第{0}层", level->LevelNum) : "");
  m_textStageNum->Tint = kInk;
  m_btnAwardPreview->SetActive(static_cast<bool>(level));
  m_imgBlank->SetActive(!level);
  // With 1005 as the current level, 1004 is passed, 1005 can be fought and 1006 is locked. A blank
  // row also goes this way: with its award button hidden above and the fight button hidden in
  // ShowPassed, no click can reach the empty levelData.
  if (!level || level->LevelID < CurrentLevel()) return ShowPassed();
  const bool isCurrent = level->LevelID == CurrentLevel();
  m_imgStageType->SetSprite(isCurrent ? "stage_current" : "stage_locked");
  m_imgBossPreview->SetActive(isCurrent);
  m_btnFight->SetActive(isCurrent);
  m_imgAward->SetSprite("gift");
  m_btnAwardPreview->Interactable = true;
  if (isCurrent) {
    m_imgBossPreview->GetNode()->Get<SpritesAnimation>()->ShowIdle(level->UIModelID);
  } else {
    m_textStageNum->Tint = kLocked;
  }
}

void StageItem::ShowPassed() {
  m_imgStageType->SetSprite("stage_passed");
  m_imgBossPreview->SetActive(false);
  m_btnFight->SetActive(false);
  m_imgAward->SetSprite("glyph_check");
  m_btnAwardPreview->Interactable = false;
}

void StageItem::OnClickFightBtn() {
  PlayClick();
  // StartGame would refuse without a word, so the tip is shown from here.
  if (!Game::Get<LevelManager>().canChanllenge()) return SlideIn(m_list->m_goTip);
  Game::Get<GameLogic>().StartGame(levelData->LevelID);
}

void StageItem::OnClickAwardPreviewBtn() {
  PlayClick();
  m_list->ShowAwards(*levelData);
}

// --- the list

void LevelUI::OnCreate() {
  SetFit(m_rectContent, true, 0, true);
  Host().AddDataChgCallback(Delegate<void()>::Of<&LevelUI::OnDataChg>(this));
}
// The host holds a delegate to this screen, so it has to be removed with the same method and
// object before the screen goes.
void LevelUI::OnDestroy() { Host().RmvDataChgCallback(Delegate<void()>::Of<&LevelUI::OnDataChg>(this)); }

// The server may tell of a victory after the player has come back.
void LevelUI::OnDataChg() {
  // A hidden list needs no update, since OnVisible fills it anew.
  if (Visible()) InitLevelUI();
}

// The current level stands in the middle, as far as there are others.
void LevelUI::InitLevelUI() {
  const LevelManager& levels = Game::Get<LevelManager>();
  m_textLeftChallenge->SetText(Format("今日剩余挑战次数:{0}", levels.GetChallengeCnt()));
  const int32_t middle = OpenLevel();
  const int32_t first = std::max(middle - 2, kFirst), last = std::min(middle + 2, kLast);
  // Blank rows fill the space above the first levels. For 1001 there are two, followed by 1001 to
  // 1003; for 1002 there is one, followed by 1001 to 1004. At the end nothing is added: 1015 gives
  // just 1013 to 1015.
  const int32_t blank = std::max(kFirst + 2 - middle, 0);
  AdjustIconNum(m_rows, blank + last - first + 1, m_tfRows, m_itemStage);
  for (int32_t i = 0; i < static_cast<int32_t>(m_rows.size()); ++i) {
    // The blanks come off the index again: with two of them, row 2 shows 1001 + 2 - 2 = 1001.
    m_rows[static_cast<size_t>(i)]->Init(i < blank ? nullptr : levels.GetLevelData(first + i - blank), *this);
  }
}

void LevelUI::ShowAwards(const LevelData& level) {
  AwardItem::ShowAll(level, m_awards, *this, m_tfAwards, m_itemAward);
  m_btnAwardPanel->SetActive(true);
  m_textAwardTitle->SetText(Format("第{0}层奖励", level.LevelNum));
}

void LevelUI::OnClickBackBtn() {
  // After this Game::Get raises, so the remaining steps use only the host.
  Game::End();
  Host().StopAllAudioEffect();
  Host().StopBgm();
  Host().ExitGame();
}

}  // namespace MiniGame_10
