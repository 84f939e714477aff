/*
 * Shows one three-star chapter before the fight, with its conditions, rewards and remaining
 * attempts, and decides whether the fight can start. InitUI stores the chapter ID that the other
 * methods rely on, so it has to run before any of them is of use. The fight button checks in turn
 * that the mode is open, that the line-up can earn every star, and that an attempt or a ticket is
 * left. When stars are out of reach, ThreeStarPlanErrorTip takes over and lets the player fight
 * anyway or change the line-up.
 */
#include "client/challenges/elite_challenge_data_mgr.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/elite_challenge.h"
#include "config/rows/function.h"
#include "config/rows/reward.h"
#include "features/challenges/three_star/three_star_windows.h"
#include "game/event/IEliteChallengeUI.h"
#include "game/event/IThreeStarUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/open_window.h"

// The mark is removed before it may be added, so an item that is filled a second time doesn't keep
// an old one.
void ThreeStarChapterDetailUIRewardItem::Init(Ptr<const ResDef::BootyConfig> row, bool isGot) {
  m_rewardItem->Show(row);
  m_rewardItem->RemoveIconComponent(IconSys::IconType::FirstPass);
  if (!isGot) m_rewardItem->AddIconComponent(IconSys::IconType::FirstPass);
  m_goGot->SetActive(isGot);
}

void ThreeStarChapterDetailUI::RegisterEvent() {
  AddUIEvent<&ThreeStarChapterDetailUI::RefreshAttempts>(IEliteChallengeUI_Event::OnEliteChallengeDataUpdate);
}

void ThreeStarChapterDetailUI::InitUI(int32_t chapterID) {
  m_curChapterID = chapterID;
  const auto chapter = LevelTables().GetChapterCfg(chapterID);
  if (!chapter) return;
  if (!m_shapanSpine)
    m_shapanSpine = CreateWidgetByResPath<UISpineWidget>(chapter->ChapterModelPath, m_tfChapterModel);
  m_textChapterName->SetText(chapter->Name);
  // ShowChapterAttributes fills the list and also tells whether the block is to be seen at all.
  m_goAttributes->SetActive(ShowChapterAttributes(*this, m_attrItemList, chapterID, m_tfAttrNode, m_itemAttr));
  ShowConditions();
  ShowRewards(chapter->FirstPassBootyID);
  RefreshAttempts();
}

void ThreeStarChapterDetailUI::ShowConditions() {
  const auto config = ThreeStarCfgMgr::Instance().GetEliteChallengeConfig(m_curChapterID);
  // Without a config the list gets no items, so the loop below doesn't run and never touches the
  // null config.
  AdjustIconNum(m_tipList, config ? config->StarEntryList.Count() : 0, m_tfConditionNode, m_itemCondition);
  for (size_t i = 0; i < m_tipList.size(); ++i) {
    // The place in StarEntryList is also the star's number in the player's data.
    m_tipList[i]->InitItem(config->StarEntryList[i],
                           EliteChallengeData().HasStar(m_curChapterID, static_cast<int32_t>(i)));
  }
}
void ThreeStarChapterDetailUI::ShowRewards(int32_t bootyId) {
  const auto& rows = BootyConfigMgr::Instance().GetBootyConfigByBootyID(static_cast<uint32_t>(bootyId));
  m_goRewards->SetActive(!rows.empty());
  ShowAll(m_rewardItemList, rows, m_tfRewardNode, m_itemReward,
          [&](auto& item, auto& row) { item.Init(row, EliteChallengeData().CheckChapterIsPass(m_curChapterID)); });
}

// Without attempts a fight is paid with a ticket. Only who has neither can buy an attempt.
void ThreeStarChapterDetailUI::RefreshAttempts() {
  constexpr int32_t kAttempts = 20450003;
  const int32_t left = EliteChallengeData().GetAttempts().Left(), tickets = ThreeStarTicket::Count();
  m_textLastCnt->SetText(G::R(kAttempts, left));
  // With 2 attempts left the add button is shown in grey and the ticket price is hidden. With 0
  // attempts and 3 tickets the button gives way to the price. With neither, the button is shown in
  // full colour.
  m_goAddCnt->SetActive(left != 0 || tickets < 1);
  UISpriteHelper::SetGray(m_btnAddCnt->GetNode(), left != 0);
  m_goCostShow->SetActive(left == 0 && tickets > 0);
  UISpriteHelper::SetSprite(m_imgIconUse, ThreeStarTicket::Icon());
}

void ThreeStarChapterDetailUI::OnClickHelpBtn() {
  const auto mode = static_cast<int32_t>(ResDef::ChapterType::CHAPTER_TYPE_THREE_STAR);
  OpenWindow("ChapterDetailUI", {m_curChapterID, mode});
}
void ThreeStarChapterDetailUI::OnClickFightBtn() {
  if (!FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_THREE_STAR, true)) return;
  const List<int32_t> stars = EliteChallengeData().GetStarsOutOfReach(m_curChapterID);
  // The tip starts the fight by itself if the player insists, so nothing more is done here.
  if (!stars.empty())
    return GameEvent::Get<IThreeStarUI>().OpenPlanErrorTip(m_curChapterID, MakeRef<Boxed<List<int32_t>>>(stars));
  EliteChallengeData().LastBattleChapterID = m_curChapterID;
  if (!HasNoAttempts()) StartThreeStarChapter(m_curChapterID);
}
// More than a question: when neither tickets nor attempts are left, it also offers the player an
// attempt to buy. Call it only when a fight is really wanted.
bool ThreeStarChapterDetailUI::HasNoAttempts() {
  if (ThreeStarTicket::Count() > 0 || EliteChallengeData().GetAttempts().Left() > 0) return false;
  OfferThreeStarAttempt();
  return true;
}

// --- stars that the player's line-up can't earn

void ThreeStarPlanErrorTip::InitTip(int32_t chapterID, const List<int32_t>& idxList) {
  m_curChapterID = chapterID;
  const auto config = ThreeStarCfgMgr::Instance().GetEliteChallengeConfig(chapterID);
  if (!config) return;
  ShowAll(m_tipList, idxList, m_tfTipNode, m_itemCondition, [&](auto& item, int32_t star) {
    // A star number beyond the config's list has no entry to show, so its item isn't filled.
    if (star < config->StarEntryList.Count()) {
      item.InitItem(config->StarEntryList[static_cast<size_t>(star)], false);
    }
  });
}
void ThreeStarPlanErrorTip::OnClickFightBtn() {
  // OnClickFightBtn of the chapter window returned before it set this, so it has to be set here.
  EliteChallengeData().LastBattleChapterID = m_curChapterID;
  StartThreeStarChapter(m_curChapterID);
  Close();
}
void ThreeStarPlanErrorTip::OnClickPlanBtn() {
  ShowThreeStarLineUp();
  Close();
}
