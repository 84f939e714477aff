#include "features/main/chapter/chapter_card.h"

#include <algorithm>

#include "config/rows/build.h"
#include "features/main/chapter/chapter_windows.h"
#include "game/chapter/chapter_boxes.h"
#include "game/chapter/select_chapter_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IGuideLogicEvent.h"
#include "game/event/ILevelUI.h"
#include "game/event/ITeamUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/style/festival_theme_change_helper.h"

using ResDef::ChapterConfig;

namespace {
constexpr int32_t kLockedChapter = 20230012;

SelectChapterDataMgr& Choice() { return SelectChapterDataMgr::Instance(); }
auto Kind(int32_t type) { return static_cast<ResDef::ChapterType>(type); }
auto Level(int32_t difficult) { return static_cast<ResDef::LevelDifficultType>(difficult); }
}  // namespace

// --- the chapters of a group

void ChapterLevelItem::SetData(Ptr<const ChapterConfig> chapter, int32_t firstOfGroup, bool isLocked) {
  Chapter = chapter;
  m_imgLevel->SetSprite(chapter->GridIconName);
  m_imgLevel->SetGray(isLocked);
  m_textNum->SetText(NumberText(chapter->ChapterID - firstOfGroup + 1));
  m_goSelect->SetActive(false);
}

bool ChapterLevel::IsLocked(const ChapterConfig& chapter) const {
  return chapter.ChapterID >
         ActorHelper::GetMaxNoPassChapterId(Level(chapter.Difficult), Kind(chapter.ChapterType));
}

void ChapterLevel::RefreshUI(int32_t chapterId) {
  Ptr<const ChapterConfig> chosen = CurPlayer() ? LevelTables().GetChapterCfg(chapterId) : nullptr;
  if (!chosen) return;
  LevelCfgMgr::Chapters chapters =
      LevelTables().GetChapterCfgsByChapterGroupId(chosen->ChapterType, chosen->Difficult, chosen->ChapterGroupID);
  bool isGroupOpen = !IsLocked(*chapters.front());
  ShowAll(m_items, chapters, m_tfLevelParent, m_itemLevel, [&](ChapterLevelItem& item, auto& chapter) {
    item.SetData(chapter, chapters.front()->ChapterID, IsLocked(*chapter));
    item.BindClickEvent<&ChapterLevel::OnClickLevel>(this);
    if (isGroupOpen) item.Select(chapterId);
  });
}

void ChapterLevel::OnClickLevel(Handle<ChapterLevelItem> item) {
  if (IsLocked(*item->Chapter)) return ShowTip(kLockedChapter);
  for (Handle<ChapterLevelItem> each : m_items) each->Select(item->Chapter->ChapterID);
  Choice().ChangeSelectChpater(item->Chapter->ChapterID, false);
}

// --- the card

void ChapterSelectWidget::RegisterEvent() {
  AddUIEvent<&ChapterSelectWidget::OnSelectChapter>(ILevelUI_Event::OnSelectChapter);
  AddUIEvent<&ChapterSelectWidget::RefreshBoxes>(ITeamUI_Event::UpdateChapterBoxData);
}

void ChapterSelectWidget::OnCreate() {
  m_levels = CreateWidget<ChapterLevel>(m_itemLevel);
  FestivalThemeChangeHelper::CheckImageChangeFestivalTexture(m_imgRecordBg);
}

void ChapterSelectWidget::OnDestroy() {
  if (m_tellsGuide) GameEvent::Get<IGuideLogicEvent>().OnChapterRewardRedPointStateChg(false, {});
}

void ChapterSelectWidget::Init(bool tellsGuide) {
  m_tellsGuide = tellsGuide;
  FollowChoice();
  EnterGroup(m_group);
}

// Shows the chapter that the player has chosen, here or elsewhere.
void ChapterSelectWidget::FollowChoice() {
  m_chapter = Choice().CurSelectChapterId;
  Ptr<const ChapterConfig> row = m_chapter ? LevelTables().GetChapterCfg(m_chapter) : nullptr;
  if (!row) return;
  m_group = row->ChapterGroupID;
  m_type = row->ChapterType;
  m_difficult = row->Difficult;
}

void ChapterSelectWidget::OnSelectChapter() {
  FollowChoice();
  SetChapterState(!ChaptersOfGroup().empty());
  RefreshChapterUI();
}

LevelCfgMgr::Chapters ChapterSelectWidget::ChaptersOfGroup() const {
  return LevelTables().GetChapterCfgsByChapterGroupId(m_type, m_difficult, m_group);
}

bool ChapterSelectWidget::IsGroupLocked() const {
  return m_group > std::max(ActorHelper::GetMaxNoPassChapterGroupID(Level(m_difficult), Kind(m_type)), 1);
}

// Groups far ahead stay hidden; behind the last one there is a page that tells of more to come.
bool ChapterSelectWidget::HasNextGroup() const {
  int32_t furthest = ActorHelper::GetMaxPassChapterGroupID(Level(m_difficult), Kind(m_type));
  return m_group <= furthest ||
         m_group < furthest + ParamConfigMgr::Instance().GetIntParam(FuncIdDef::ShowLockChapterCnt);
}

// Shows a group, and chooses the newest of its chapters that the player can fight in; the first one when all are
// locked.
void ChapterSelectWidget::EnterGroup(int32_t group) {
  if (group < 1) return;
  m_group = group;
  LevelCfgMgr::Chapters chapters = ChaptersOfGroup();
  SetChapterState(!chapters.empty());
  if (chapters.empty()) return ShowEmptyPage();
  int32_t newest = ActorHelper::GetCurUnlockChapterID(Level(m_difficult), Kind(m_type), 0);
  m_chapter = std::clamp(newest, chapters.front()->ChapterID, chapters.back()->ChapterID);
  if (m_chapter != Choice().CurSelectChapterId) return Choice().ChangeSelectChpater(m_chapter, true);
  RefreshChapterUI();
}

void ChapterSelectWidget::ShowEmptyPage() {
  m_btnRightselect->SetActive(false);
  m_btnLeftselect->SetActive(true);
  m_imgSelectChapter->SetSprite("zjm_jqqd_icon");
  m_imgSelectChapter->SetGray(false);
  if (m_model) m_model->Show(false);
  m_imgSelectChapter->SetActive(true);
  RefreshBoxes();
}

void ChapterSelectWidget::SetChapterState(bool isChapter) {
  for (Handle<Node> part : {m_rectTitleName, m_goLockState}) part->SetActive(isChapter);
  m_btnReward->SetActive(isChapter);
  m_btnChapterDetail->SetActive(isChapter);
  m_imgRecordBg->SetActive(isChapter);
  m_goEmptyTip->SetActive(!isChapter);
  GameEvent::Get<ICommUI>().ChangeChapterState(isChapter);
}

void ChapterSelectWidget::RefreshChapterUI() {
  LevelCfgMgr::Chapters chapters = ChaptersOfGroup();
  Ptr<ChapterInfo> progress = CurPlayer() ? CurPlayer()->LevelData->GetChapterInfo(m_chapter) : nullptr;
  if (!progress || chapters.empty()) return;
  const ChapterConfig& first = *chapters.front();
  m_textChapterRecord->SetText(ActorHelper::ChapterIsFin(m_chapter) ? G::R(20230009)
                                                                    : G::R(20230008, progress->MaxPassStage()));
  m_textTitleNum->SetText(Format("{0}-{1}", m_group, m_chapter - first.ChapterID + 1));
  m_textTitleName->SetText(first.Name);

  bool isLocked = IsGroupLocked();
  m_imgSelectChapter->SetSprite(first.IconName);
  m_imgSelectChapter->SetGray(isLocked);
  m_goLockState->SetActive(isLocked);
  m_btnLeftselect->SetActive(m_group > 1);
  m_btnRightselect->SetActive(HasNextGroup());
  RefreshModel(first);
  RefreshBoxes();
}

// A model that moves takes the place of the picture.
void ChapterSelectWidget::RefreshModel(const ChapterConfig& first) {
  m_imgSelectChapter->SetActive(first.ChapterModelPath.empty());
  if (m_model && m_model->ComparePathStr(first.ChapterModelPath)) return m_model->Show(true);
  if (m_model) m_model->Destroy();
  m_model = nullptr;
  if (first.ChapterModelPath.empty()) return;
  m_model = CreateWidgetByResPath<UISpineWidget>(first.ChapterModelPath, m_tfChapterModel);
  if (m_model) m_model->SetPathStr(first.ChapterModelPath);
}

// --- boxes

void ChapterSelectWidget::RefreshBoxes() {
  LevelCfgMgr::Chapters chapters = ChaptersOfGroup();
  m_boxChapter = ChapterBoxes::FindClaimable(m_type, m_difficult, m_group);
  m_btnBoxTip->SetActive(m_boxChapter > 0);
  if (chapters.empty()) return;
  bool canClaim = m_boxChapter > 0, isAllTaken = true;
  for (Ptr<const ChapterConfig> chapter : chapters) {
    for (Ptr<const ResDef::ChapterBoxConfig> box : LevelTables().GetChapterBoxCfg(chapter->ChapterID)) {
      canClaim |= ChapterBoxes::CanClaim(*box, chapter->Difficult);
      isAllTaken &= ChapterBoxes::IsReceived(*box, chapter->Difficult);
    }
  }
  m_tfRewardRedPoint->SetActive(canClaim);
  m_btnReward->GetNode()->Get<Image>()->SetSprite(isAllTaken ? "box_101_2" : "box_101_1");
  if (std::exchange(m_canRecv, canClaim) != canClaim) ResendGuideEvent(m_isSeen);
}

void ChapterSelectWidget::ResendGuideEvent(bool isSeen) {
  m_isSeen = isSeen;
  if (!m_tellsGuide) return;
  auto target = Delegate<Handle<Button>()>::Fn(this, [this] { return m_btnReward; });
  GameEvent::Get<IGuideLogicEvent>().OnChapterRewardRedPointStateChg(isSeen && m_canRecv, target);
}

void ChapterSelectWidget::OnClickRewardBtn() {
  if (m_tellsGuide) GameEvent::Get<IGuideLogicEvent>().OnClickChapterRewardBtn();
  if (m_canRecv) return ChapterBoxes::Claim(m_type, m_difficult);
  ShowChapterRewards(m_chapter);
}

void ChapterSelectWidget::OnClickBoxTipBtn() {
  if (m_boxChapter <= 0) return;
  // The chapter may be chosen already, but on the page behind the last group it isn't seen.
  if (m_boxChapter == Choice().CurSelectChapterId) return OnSelectChapter();
  Choice().ChangeSelectChpater(m_boxChapter, true);
}

// --- what the card leads to

void ChapterSelectWidget::OnClickSelectChapterBtn() {
  constexpr int32_t kMoreToCome = 20230010;
  if (ChaptersOfGroup().empty()) return ShowTip(kMoreToCome);
  if (IsGroupLocked()) return ShowTip(kLockedChapter);
  ShowChapterList(m_group);
}

void ChapterSelectWidget::OnClickChapterDetailBtn() { ShowChapterDetail(m_chapter, m_type); }

void ChapterSelectWidget::RefreshChapterLevel(bool isShown, int32_t chapterId) {
  m_levels->Show(isShown);
  if (isShown) m_levels->RefreshUI(chapterId);
}
