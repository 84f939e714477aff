/*
 * Draws the map of star chapters in rows of three, the list of boxes that stars open, and the star
 * that flies to the counter after a battle. The window picks the chapters and gives each row an
 * index into its list; the row then fills its places from there. Star totals and claims are read
 * from EliteChallengeData, and its update event redraws the counter and the boxes but doesn't pick
 * the chapters again. While a flight is pending, the counter holds the old total until the star
 * lands or turns out to have no start.
 */
#include "client/challenges/challenge_data_mgr.h"
#include "client/challenges/elite_challenge_data_mgr.h"
#include "config/rows/chapter.h"
#include "config/rows/elite_challenge.h"
#include "config/rows/function.h"
#include "engine/motion/tween.h"
#include "engine/ui/toggle.h"
#include "features/challenges/three_star/three_star_windows.h"
#include "game/event/ICommUI.h"
#include "game/event/IEliteChallengeUI.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/IThreeStarUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"
#include "proto/rank.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr uint32_t kStarFlies = 500, kStarArrives = 501;

// The box that is shown first: the next one behind the last that was claimed.
int32_t DefaultBox(const RowList<ResDef::EliteChallengeBootyCfg>& boxes) {
  // Takes the first box between the claimed and the earned stars, with rows in ascending order.
  // With boxes at 3, 6 and 9, 7 stars earned and 3 claimed, the box at 3 matches the claim, so the
  // answer is index 1. With nothing claimed it is index 0. When no box fits, as with 2 stars
  // earned, the list starts at its first box.
  const int32_t claimed = EliteChallengeData().GetAwardedStars();
  for (int32_t i = 0; i < boxes.Count(); ++i) {
    const int32_t stars = boxes[static_cast<size_t>(i)]->CumuStar;
    if (stars < claimed || stars > EliteChallengeData().TotalStarCnt) continue;
    return stars == claimed && i + 1 < boxes.Count() ? i + 1 : i;
  }
  return 0;
}
}  // namespace

// --- a chapter on the map

void ThreeStarChallengeUIChapterItem::BindMemberProperty() {
  // The place of an icon in this list is the star's index that UpdateItem passes to HasStar, so
  // the three stars run from 0 to 2.
  AdjustIconNum(m_starItemList, 3, m_tfStarNode, m_itemStar);
  BindClickEvent<&ThreeStarChallengeUIChapterItem::OnClick>(this);
}

void ThreeStarChallengeUIChapterItem::UpdateItem(const ResDef::EliteChallengeConfig& config) {
  const auto chapter = LevelTables().GetChapterCfg(config.ChapterID);
  if (!chapter) return;
  m_curChapterID = chapter->ChapterID;
  UISpriteHelper::SetSprite(m_imgChapterIcon, chapter->IconName);
  m_textChapter->SetText(chapter->Name);
  // Kept for OnClick, so that a tap follows the same answer as the lock and the grey picture.
  // Without a player the chapter counts as locked.
  m_canChallenge = CurPlayer() && CurPlayer()->CanChallengeChapter(chapter);
  m_imgChapterIcon->Tint = m_canChallenge ? Color{255, 255, 255, 255} : Color{128, 128, 128, 255};
  m_goLock->SetActive(!m_canChallenge);
  for (size_t i = 0; i < m_starItemList.size(); ++i) {
    m_starItemList[i]->m_goStar->SetActive(EliteChallengeData().HasStar(m_curChapterID, static_cast<int32_t>(i)));
  }
}

// An open chapter leads to its own window. A locked one only gets a tip with the chapter that must
// be passed first, written as group, number and name: group 1, number 3 gives "1-3." and then the
// name.
void ThreeStarChallengeUIChapterItem::OnClick(Handle<ThreeStarChallengeUIChapterItem>) {
  if (m_canChallenge) return GameEvent::Get<IThreeStarUI>().OpenChapterDetailUI(m_curChapterID);
  constexpr int32_t kPassFirst = 21050008;
  LevelCfgMgr& levels = LevelTables();
  const auto chapter = levels.GetChapterCfg(m_curChapterID);
  // Only the first condition is looked at. A 0 means that it names no chapter, and then no tip
  // appears.
  const int32_t needed = chapter ? chapter->UnlockChapterCondition[0] : 0;
  const auto first = needed == 0 ? nullptr : levels.GetChapterCfg(needed);
  if (first) ShowTip(kPassFirst, Format("{0}-{1}.{2}", first->ChapterGroupID, first->ChapterNum, first->Name));
}

void ThreeStarChallengeUIGroupItem::BindMemberProperty() {
  for (const auto& place : {m_itemChapter, m_itemChapter_1, m_itemChapter_2}) {
    m_chapterItemList.push_back(CreateWidget<ThreeStarChallengeUIChapterItem>(place));
  }
}
// Fills the three places from `first` on and draws the roads between them. With 5 chapters and
// first = 3, places 0 and 1 are shown and place 2 is hidden; the road from above is there because
// first > 0, and the one to the second place too, but not those to the third place and to the next
// row.
void ThreeStarChallengeUIGroupItem::ShowChapters(const List<Ptr<const ResDef::EliteChallengeConfig>>& chapters,
                                                 int32_t first) {
  const auto isThere = [&](int32_t place) { return first + place < chapters.Count(); };
  for (int32_t i = 0; i < kChapters; ++i) {
    m_chapterItemList[static_cast<size_t>(i)]->Show(isThere(i));
    if (isThere(i))
      m_chapterItemList[static_cast<size_t>(i)]->UpdateItem(*chapters[static_cast<size_t>(first + i)]);
  }
  m_goRoadTop->SetActive(first > 0);
  m_goRoad2->SetActive(isThere(1));
  m_goRoad3->SetActive(isThere(2));
  // Place kChapters is the first one of the next row, so this road appears only if another row
  // follows.
  m_goRoadBottom->SetActive(isThere(kChapters));
}
// A hidden item keeps the number of the chapter it showed last, because ShowChapters updates only
// the places in use. Without the test for Visible a reused row could return a place that nobody
// sees.
Handle<ThreeStarChallengeUIChapterItem> ThreeStarChallengeUIGroupItem::Find(int32_t chapterId) const {
  for (const auto& item : m_chapterItemList)
    if (item->Visible() && item->ChapterID() == chapterId) return item;
  return nullptr;
}

// --- a box

void EliteChallengeBootyItem::Refresh(Ptr<const ResDef::EliteChallengeBootyCfg> config) {
  // Puts the box into one of three states. With 7 stars earned and 3 claimed, the box at 3 is
  // marked as claimed, the one at 6 can be taken, and the one at 9 is locked. Only the first
  // reward of the booty is drawn.
  constexpr uint32_t kCanBeTaken = 95;
  m_textStarNum->SetText(Format("{0}", config->CumuStar));
  const auto& rewards = BootyConfigMgr::Instance().GetBootyConfigByBootyID(static_cast<uint32_t>(config->BootyID));
  m_rewardItem->Show(rewards.empty() ? nullptr : rewards[0]);
  const bool isReached = EliteChallengeData().TotalStarCnt >= config->CumuStar;
  const bool isClaimed = isReached && EliteChallengeData().GetAwardedStars() >= config->CumuStar;
  const bool canGet = isReached && !isClaimed;
  m_goLock->SetActive(!isReached);
  m_goGet->SetActive(isClaimed);
  m_btnCanGet->SetActive(canGet);
  m_rewardItem->ShowRedPoint(canGet);
  // Refresh runs again at each update of the data, so the handle keeps a second glow from being
  // laid over the first.
  if (canGet && !m_glow) m_glow = CreateUIEffect(kCanBeTaken, m_tfGlow);
}
// The request names no box, so it makes no difference to it which of the boxes was tapped.
void EliteChallengeBootyItem::OnClickCanGetBtn() { EliteChallengeNetMgr::Instance().OneKeyAwardECumuStarReq(); }

// --- the map

void ThreeStarChallengeUI::BindMemberProperty() {
  m_loopScrollWidget =
      CreateWidget<UILoopListViewWidget<ThreeStarChallengeUIGroupItem>>(m_scrollChapter->GetNode());
  m_bootyLoopListViewWidget =
      CreateWidget<UILoopListViewWidget<EliteChallengeBootyItem>>(m_scrollBooty->GetNode());
  // No handle is kept: the ticket draws itself when it is created and listens for changes of the
  // bag.
  CreateWidget<ThreeStarTicket>(m_itemTicket);
}

void ThreeStarChallengeUI::OnCreate() {
  constexpr float kBeforeStar = 0.5f;
  SetFit(m_rectContainer, true);
  // Set silently, so that restoring the saved filter doesn't run the change handler, which would
  // save it again.
  m_toggleFilterThreeStar->SetIsOnSilently(SavedSetting(SystemSaveData::ToggleFilterThreeStar) > 0);
  // Without a player or the limits of this mode the map stays empty, and m_inited stays false so
  // that the filter doesn't build it either.
  if (!CurPlayer() ||
      !ChallengeDataMgr::Instance().GetGamePlayCfgBySysOpenID(ResDef::FuncType::FUNC_TYPE_THREE_STAR)) {
    return;
  }
  m_inited = true;
  RefreshOn<&ThreeStarChallengeUI::Refresh>(IEliteChallengeUI_Event::OnEliteChallengeDataUpdate);
  // Compares the total last shown with the present one: 3 before and 5 now starts a flight, while
  // a negative old total doesn't. This has to be settled before the first Refresh, which picks the
  // number for the counter by this flag.
  m_bShowGetStar = EliteChallengeData().OldTotalStarCnt >= 0 &&
                   EliteChallengeData().OldTotalStarCnt < EliteChallengeData().TotalStarCnt;
  if (m_bShowGetStar) {
    After<&ThreeStarChallengeUI::FlyStar>("ThreeStarChallengeUI.Star", kBeforeStar);
  }
  ShowChapters();
  // Needs the list that ShowChapters has just built. The chapter at index 4 lies in row 4 / 3 = 1.
  // If the filter has hidden the last chapter played, the map isn't moved.
  const auto last = std::ranges::find(m_rowConfigList, EliteChallengeData().LastBattleChapterID,
                                      [](const Chapter& chapter) { return chapter->ChapterID; });
  if (last != m_rowConfigList.end()) {
    m_loopScrollWidget->LoopRectView->MovePanelToItemIndex(static_cast<int32_t>(last - m_rowConfigList.begin()) /
                                                           ThreeStarChallengeUIGroupItem::kChapters);
  }
  // Fills the boxes first, so that there are rows for the move to the default box.
  Refresh();
  m_bootyLoopListViewWidget->LoopRectView->MovePanelToItemIndex(
      DefaultBox(ThreeStarCfgMgr::Instance().GetEliteChallengeBootyConfigList()));
}

void ThreeStarChallengeUI::Refresh() {
  constexpr int32_t kAttempts = 20450003;
  m_textStarNum->SetText(
      Format("{0}", m_bShowGetStar ? EliteChallengeData().OldTotalStarCnt : EliteChallengeData().TotalStarCnt));
  m_textAddCnt->SetText(G::R(kAttempts, EliteChallengeData().GetAttempts().Left()));
  m_tfRedPoint->SetActive(EliteChallengeData().HasSaoDangRedPoint());
  m_bootyLoopListViewWidget->ShowAll(ThreeStarCfgMgr::Instance().GetEliteChallengeBootyConfigList(),
                                     &EliteChallengeBootyItem::Refresh);
}

// Shows all chapters that are open, and some that come next.
void ThreeStarChallengeUI::ShowChapters() {
  int32_t ahead = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::ThreeStarShowNextCnt);
  m_rowConfigList.clear();
  for (const Chapter& chapter : ThreeStarCfgMgr::Instance().GetEliteChallengeConfigList()) {
    // Only a locked chapter reaches the countdown, because && stops at an open one. With a count
    // of 1, the first locked chapter is kept and lowers it to 0, and the later locked ones are
    // dropped.
    if (!EliteChallengeData().CheckUnlockCondition(chapter) && ahead-- <= 0) continue;
    // The filter comes after the countdown, so hiding mastered chapters doesn't bring more locked
    // ones into view.
    if (m_toggleFilterThreeStar->IsOn() && EliteChallengeData().CheckChapterMaxStar(chapter->ChapterID)) continue;
    m_rowConfigList.push_back(chapter);
  }
  // Each row gets the index of its first chapter: 5 chapters give the rows 0 and 3.
  List<int32_t> firsts;
  for (int32_t i = 0; i < m_rowConfigList.Count(); i += ThreeStarChallengeUIGroupItem::kChapters)
    firsts.push_back(i);
  // The rows look into m_rowConfigList when they are drawn, so the list must be complete by now
  // and any change to it needs the rows shown anew.
  m_loopScrollWidget->ShowAll(std::move(firsts), [this](ThreeStarChallengeUIGroupItem& row, int32_t first) {
    row.ShowChapters(m_rowConfigList, first);
  });
  m_loopScrollWidget->LoopRectView->ResetListView();
}

// The star flies from the chapter that has earned it, if that is in sight.
void ThreeStarChallengeUI::FlyStar() {
  constexpr float kSeconds = 1;
  // Stored before the flight begins, so that opening the window again doesn't repeat it.
  EliteChallengeData().OldTotalStarCnt = EliteChallengeData().TotalStarCnt;
  m_bShowGetStar = false;
  Handle<ThreeStarChallengeUIChapterItem> from;
  // Rows that aren't active are passed over, since they have no place on the screen from which a
  // star could start.
  for (const auto& row : m_loopScrollWidget->GetItemList()) {
    if (!from && row->m_go->Active()) from = row->Find(EliteChallengeData().LastBattleChapterID);
  }
  // With no visible start there is no flight, and the counter goes straight to the new total.
  if (!from) return Refresh();
  CreateUIEffect(kStarFlies, m_goFly);
  m_goFly->SetActive(true);
  m_goFly->SetWorldPosition(from->m_tfStarNode->WorldPosition());
  Tween::Move(m_goFly.Get(), m_tfStarNode->WorldPosition(), kSeconds)
      .Done(Delegate<void()>::Of<&ThreeStarChallengeUI::OnStarArrived>(this))
      .Start();
}
void ThreeStarChallengeUI::OnStarArrived() {
  m_goFly->SetActive(false);
  m_goHit->SetWorldPosition(m_tfStarNode->WorldPosition());
  CreateUIEffect(kStarArrives, m_goHit);
  // The counter still shows the old total here, because FlyStar clears the flag but doesn't redraw
  // when it finds a start.
  Refresh();
}

void ThreeStarChallengeUI::OnClickRuleBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(21050003)); }
void ThreeStarChallengeUI::OnClickRankBtn() {
  GameEvent::Get<IPlayerRankUI>().ShowPlayerRankUI(net::CSRankIDCommonList::RANKID_THREE_STAR, true, true);
}
void ThreeStarChallengeUI::OnClickSaoDanBtn() { UISys::Mgr().ShowWindowAsync<ThreeStarChallengeSaoDangUI>(); }
// The choice is saved in any case; the map is rebuilt only if OnCreate got past its checks.
void ThreeStarChallengeUI::OnToggleFilterThreeStarChange(bool isOn) {
  SaveSetting(SystemSaveData::ToggleFilterThreeStar, isOn);
  if (m_inited) ShowChapters();
}
