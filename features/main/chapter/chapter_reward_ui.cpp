#include <algorithm>

#include "config/rows/build.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "features/main/chapter/chapter_rewards_ui.h"
#include "features/main/chapter/chapter_windows.h"
#include "game/chapter/chapter_boxes.h"
#include "game/event/ITeamUI.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/claim/claim_row.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ChapterBoxConfig;
using ResDef::ChapterConfig;

// One tab for each chapter of the group, below it the boxes of that chapter.
struct ChapterRewardUI : Bound<ChapterRewardUI, ChapterRewardUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override {
    AddUIEvent<&ChapterRewardUI::OnBoxesChange>(ITeamUI_Event::UpdateChapterBoxData);
  }
  void OnCreate() override {
    constexpr int32_t kOpenSound = 1000;
    UIButton::PlaySound(kOpenSound);
  }

  void Init(int32_t chapterId) {
    LevelCfgMgr& tables = LevelTables();
    Ptr<const ChapterConfig> row = tables.GetChapterCfg(chapterId);
    if (!row) return;
    m_chapter = chapterId;
    m_chapters = tables.GetChapterCfgsByChapterGroupId(row->ChapterType, row->Difficult, row->ChapterGroupID);
    MakeTabs();
    OnBoxesChange();
  }

  void OnClickConfirmBtn() {
    constexpr int32_t kNothingThere = 21001122;
    m_canClaim ? Claim() : ShowTip(kNothingThere);
  }

 private:
  static const RowList<ChapterBoxConfig>& BoxesOf(int32_t chapterId) {
    return LevelTables().GetChapterBoxCfg(chapterId);
  }
  void Claim() { ChapterBoxes::Claim(m_chapters.front()->ChapterType, m_chapters.front()->Difficult); }

  void MakeTabs() {
    ShowAll(m_tabs, m_chapters, m_tfTabContent, Handle<Node>(m_itemSwitchTable),
            [&](SwitchTabItem& tab, auto& each) {
              const ChapterConfig& chapter = *each;
              int32_t place = chapter.ChapterID - m_chapters.front()->ChapterID + 1;
              tab.UpdateTabName(G::R(21001123, chapter.ChapterGroupID, place), false);
              tab.BindClickEvent<&ChapterRewardUI::OnClickTab>(this, chapter.ChapterID);
            });
  }

  // The window leads to the last chapter whose last box waits.
  void OnBoxesChange() {
    if (m_chapters.empty()) return;
    m_canClaim = ChapterBoxes::FindClaimable(m_chapters.front()->ChapterType, m_chapters.front()->Difficult,
                                             m_chapters.front()->ChapterGroupID) > 0;
    for (size_t i = 0; i < m_tabs.size(); ++i) {
      const auto& boxes = BoxesOf(m_chapters[i]->ChapterID);
      int32_t difficult = m_chapters[i]->Difficult;
      m_canClaim |= std::ranges::any_of(boxes, [&](auto box) { return ChapterBoxes::CanClaim(*box, difficult); });
      bool waits = !boxes.empty() && ChapterBoxes::CanClaim(*boxes.back(), difficult);
      m_tabs[i]->SetRedNote(waits);
      if (waits) m_chapter = m_chapters[i]->ChapterID;
    }
    ShowChapter();
    UISpriteHelper::SetGray(m_btnConfirm->GetNode(), !m_canClaim);
  }

  void OnClickTab(Handle<SwitchTabItem> tab) {
    m_chapter = tab->EventParam1<int32_t>();
    ShowChapter();
  }

  void ShowChapter() {
    for (size_t i = 0; i < m_tabs.size(); ++i) {
      bool isShown = m_chapters[i]->ChapterID == m_chapter;
      m_tabs[i]->SetState(isShown);
      if (isShown) m_tabs[i]->SetRedNote(false);
    }
    const auto& boxes = BoxesOf(m_chapter);
    int32_t difficult = m_chapters.front()->Difficult;
    ShowAll(m_rows, boxes, m_tfProNode, m_itemPro, [&](auto& row, auto& box) { ShowBox(row, *box, difficult); });
    bool isLastTaken = !boxes.empty() && ChapterBoxes::IsReceived(*boxes.back(), difficult);
    m_btnConfirm->SetActive(!isLastTaken);
    m_goGet->SetActive(isLastTaken);
    m_tfCanGetAllRedPoint->SetActive(!boxes.empty() && ChapterBoxes::CanClaim(*boxes.back(), difficult));
  }

  void ShowBox(ClaimRow& row, const ChapterBoxConfig& box, int32_t difficult) {
    row.OnClaim = Delegate<void()>::Of<&ChapterRewardUI::Claim>(this);
    bool isTaken = ChapterBoxes::IsReceived(box, difficult);
    bool isReached = ChapterBoxes::IsReached(box, difficult);
    row.Show({.Is = isTaken     ? ClaimData::Claimed
                    : isReached ? ClaimData::CanClaim
                                : ClaimData::Locked,
              .Title = G::R(21001124, box.ChapterPro),
              .Why = G::R(21001150),
              .RewardId = box.RewardID});
  }

  int32_t m_chapter = 0;
  LevelCfgMgr::Chapters m_chapters;
  bool m_canClaim = false;
  std::vector<Handle<SwitchTabItem>> m_tabs;
  std::vector<Handle<ClaimRow>> m_rows;
};

void ShowChapterRewards(int32_t chapterId) {
  UISys::Mgr().ShowWindowAsync<ChapterRewardUI>([=](auto window) { window->Init(chapterId); });
}

void RegisterChapterRewards() { RegisterWindows<ChapterRewardUI>(); }
