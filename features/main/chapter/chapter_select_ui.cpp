/*
 * Lists the groups of chapters, a few locked ones included, and lets the player look around before
 * he settles on one. ShowChapterList opens the window and calls Init, which collects m_groups and
 * makes the list; the list then asks MakeRow for its rows, and each ChapterItem draws itself from
 * the tables and the player's progress. A click on a row runs through Choose, which changes
 * m_chosen and m_chapter and redraws. Nothing outside the window changes until the confirm button
 * hands m_chapter to SelectChapterDataMgr.
 */
#include <algorithm>

#include "config/rows/effect.h"
#include "features/main/chapter/chapter_box_strip.h"
#include "features/main/chapter/chapter_windows.h"
#include "game/chapter/select_chapter_data_mgr.h"
#include "game/event/ITeamUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/animation_helper.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using Chapters = LevelCfgMgr::Chapters;

namespace {
constexpr auto kNormal = ResDef::LevelDifficultType::DifficultNormal;
constexpr auto kChapters = ResDef::ChapterType::CHAPTER_TYPE_NORMAL;
// An empty result means that there is no such group. ShowState and Init test for that; Choose
// takes the first chapter at once, so its id must belong to an existing group.
Chapters GroupWith(int32_t id) {
  return LevelTables().GetChapterCfgsByChapterGroupId(ToInt(kChapters), ToInt(kNormal), id);
}
}  // namespace

// One group of chapters.
struct ChapterItem : Bound<ChapterItem, ChapterItemView, UILoopItemWidget<ChapterItem>> {
  // Needs a group that isn't empty, since its first and last chapters are read without a test. It
  // can run again on the same row with another group, so the box strip is made only once.
  void SetValue(const Chapters& group) {
    m_group = group;
    const ResDef::ChapterConfig& first = *group.front();
    if (!m_boxes) m_boxes = CreateWidget<ChapterBoxReward>(m_itemBox);
    m_boxes->Show(group);
    m_textMapName->SetText(Format("{0}.{1}", first.ChapterGroupID, first.Name));
    m_imgMapIcon->SetSprite(first.IconName);
    ShowState();
  }
  // Valid only after SetValue, because Group() reads the first chapter of m_group.
  void SetSelectState(int32_t group) { m_goSelectImage->SetActive(group == Group()); }
  int32_t Group() const { return m_group.front()->ChapterGroupID; }

  // Tells about the chapter of this group that the player fights in now, else about its first or last one.
  void OnClickChapterTipBtn() {
    int32_t furthest = ActorHelper::GetMaxPassChapterID(kNormal, kChapters);
    int32_t first = m_group.front()->ChapterID, last = m_group.back()->ChapterID;
    ShowChapterDetail(furthest >= last ? last : furthest > first ? furthest + 1 : first, ToInt(kChapters));
  }

 private:
  void ShowState() {
    int32_t newest = ActorHelper::GetMaxNoPassChapterId(kNormal, kChapters);
    int32_t newestGroup = ActorHelper::GetMaxNoPassChapterGroupID(kNormal, kChapters);
    // A group is passed when the next one is open. Behind the very last chapter there is none, so the chapter
    // itself tells.
    bool isLastGroup = GroupWith(newestGroup + 1).empty();
    int32_t last = m_group.back()->ChapterID;
    bool isLocked = Group() > newestGroup;
    bool isDone = Group() < newestGroup || (!isLocked && (isLastGroup ? newest >= last : newest > last));
    m_goFin->SetActive(isDone);
    m_goMask->SetActive(isLocked);
    m_textCurrStateState->SetActive(!isDone);
    if (isLocked) return m_textCurrStateState->SetText(G::R(20230002));
    // Only the group equal to newestGroup gets here: earlier ones are done, later ones are locked.
    if (!isDone) ShowProgress(std::min(newest, last));
  }
  void ShowProgress(int32_t chapterId) {
    Ptr<const ResDef::ChapterConfig> row = LevelTables().GetChapterCfg(chapterId);
    // Guards both dereferences: without a table row or a player the progress is null, and
    // LevelData isn't touched.
    Ptr<ChapterInfo> progress = row && CurPlayer() ? CurPlayer()->LevelData->GetChapterInfo(chapterId) : nullptr;
    if (progress) m_textCurrStateState->SetText(G::R(21001126, row->ChapterNum, progress->MaxPassStage()));
  }

  Chapters m_group;
  Handle<ChapterBoxReward> m_boxes;
};

struct ChapterSelectUI : Bound<ChapterSelectUI, ChapterSelectUIView, UIWindow> {
  void RegisterEvent() override { AddUIEvent<&ChapterSelectUI::ShowRows>(ITeamUI_Event::UpdateChapterBoxData); }
  void OnCreate() override { SetFit(m_rectContainer, true, 0, true); }

  // Meant to run once per window, as m_groups is added to and not cleared first.
  void Init(int32_t group) {
    if (!CurPlayer()) return;
    m_chosen = group;
    int32_t furthest = ActorHelper::GetMaxPassChapterID(kNormal, kChapters);
    m_furthestGroup = ActorHelper::GetMaxPassChapterGroupID(kNormal, kChapters);
    // With the furthest group at 3 and a count of 2, groups up to 5 are listed.
    int32_t shown = m_furthestGroup + ParamConfigMgr::Instance().GetIntParam(FuncIdDef::ShowLockChapterCnt);
    for (const Chapters& each : LevelTables().GetDiffcultAllChapterGroupCfgs(ToInt(kNormal), ToInt(kChapters))) {
      // Dropping empty groups here is what lets MakeRow, MoveTo and the rows call front() freely.
      // The position in m_groups is also the row's index in the list.
      if (!each.empty() && each.front()->ChapterGroupID <= shown) m_groups.push_back(each);
    }
    Chapters now = GroupWith(m_furthestGroup);
    m_btnTopLevel->SetActive(!now.empty());
    if (!now.empty()) {
      // The place of the furthest chapter within its group: if the group begins at chapter 4 and 5
      // is passed, this gives 2. It relies on consecutive ids inside a group.
      m_textTopLevel->SetText(G::R(21001125, m_furthestGroup, furthest - now.front()->ChapterID + 1));
    }
    m_list = CreateWidget<UILoopListViewWidget<ChapterItem>>(m_scrollRect->GetNode());
    m_list->LoopRectView->InitListView(m_groups.Count(),
                                       LoopListView::Supplier::Of<&ChapterSelectUI::MakeRow>(this));
    MoveTo(m_chosen);
    // Rows asked for during the two calls above still play their entrance; rows made later, by
    // scrolling or a refresh, appear at once.
    m_isNew = false;
  }

  void OnClickConfirmBtn() {
    // Zero means that no other group was chosen, so the player's current chapter stays as it is.
    if (m_chapter > 0) SelectChapterDataMgr::Instance().ChangeSelectChpater(m_chapter, true);
    Close();
  }
  void OnClickTopLevelBtn() {
    // Scrolls separately, because Choose returns early when this group is already the chosen one.
    MoveTo(m_furthestGroup);
    Choose(m_furthestGroup);
  }

 private:
  LoopListItem* MakeRow(LoopListView&, int32_t index) {
    if (index < 0 || index >= m_groups.Count()) return nullptr;
    Handle<ChapterItem> row = m_list->CreateItem();
    if (m_isNew)
      m_comesIn.FadeAndScaleAnimation(ResDef::AnimationHelperType::ChapterSelectUI, row->m_goAnim, index);
    // The value goes in first, since the selection mark compares m_chosen with the row's own
    // group.
    row->SetValue(m_groups[index]);
    row->SetSelectState(m_chosen);
    row->BindClickEvent<&ChapterSelectUI::OnClickItem>(this);
    return row->LoopItem.Get();
  }
  void OnClickItem(Handle<ChapterItem> row) { Choose(row->Group()); }

  // The chosen group is only looked at; the button below makes it the player's choice.
  void Choose(int32_t group) {
    if (group == m_chosen) return;
    m_chosen = group;
    m_chapter = GroupWith(group).front()->ChapterID;
    m_list->LoopRectView->RefreshAllShownItem();
  }
  void ShowRows() {
    // The event can come before Init has made the list, or after Init gave up for want of a
    // player.
    if (!m_list) return;
    m_list->LoopRectView->RefreshAllShownItem();
    MoveTo(m_chosen);
  }
  void MoveTo(int32_t group) {
    auto row =
        std::ranges::find(m_groups, group, [](const Chapters& each) { return each.front()->ChapterGroupID; });
    // A group that isn't listed scrolls to the top.
    auto index = row != m_groups.end() ? static_cast<int32_t>(row - m_groups.begin()) : 0;
    m_list->LoopRectView->MovePanelToItemIndex(index, 0);
  }

  List<Chapters> m_groups;
  int32_t m_chosen = 0;   // the group that is looked at
  int32_t m_chapter = 0;  // a chapter of another group than the one with which the window opened; 0: none
  int32_t m_furthestGroup = 0;
  bool m_isNew = true;  // the window's rows come in one after another
  Handle<UILoopListViewWidget<ChapterItem>> m_list;
  AnimationHelper m_comesIn;
};

void ShowChapterList(int32_t group) {
  // The group is captured by value, because the window opens after this function has returned.
  UISys::Mgr().ShowFullWindowAsync<ChapterSelectUI>([=](auto window) { window->Init(group); });
}

void RegisterChapterList() { RegisterWindows<ChapterSelectUI>(); }
