/*
 * Builds the result pages of a three-star battle from the server's CSNotifyFinChapter. Both pages
 * show their title at once and bring in the other blocks after short delays. The list of stars is
 * common to both, as a lost battle is shown with its stars too.
 */
#include "client/challenges/elite_challenge_data_mgr.h"
#include "config/rows/chapter.h"
#include "config/rows/elite_challenge.h"
#include "features/battle/result/result_blocks.h"
#include "features/challenges/three_star/three_star_battle.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/chapter_result.h"
#include "proto/level.h"
#include "proto/result.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"

static constexpr float kStarsAfter = 0.25f, kRewardsAfter = 0.5f, kWaysAfter = 0.25f;

// The stars that this battle has earned light up one after another.
void ThreeStarResultTipsWidget::Init(const net::CSNotifyFinChapter& finData, bool isWin) {
  constexpr float kBetween = 0.3f;
  const int32_t chapterId = finData.Chapter->ChapterID;
  m_imgBg->Tint = isWin ? "6d3c15"_rgb : "395087"_rgb;
  UISpriteHelper::SetSprite(m_imgTitle, isWin ? "fight_win_di3" : "fight_fail_di3");
  if (const auto chapter = LevelTables().GetChapterCfg(chapterId)) {
    // WavesOf gets isWin as well as the chapter, as the count of finished waves depends on the
    // outcome.
    const ResultProgress waves = WavesOf(*chapter, isWin);
    m_textTitle->SetText(G::R(20100023, waves.done, waves.all));
  }
  const auto config = ThreeStarCfgMgr::Instance().GetEliteChallengeConfig(chapterId);
  if (!config) return;
  int32_t earned = 0;
  ShowAll(m_tipList, config->StarEntryList, m_tfTipContent, m_itemTip, [&](auto& tip, auto& entry, int32_t star) {
    // BattleStar holds one bit per star, with star 0 in the lowest bit. A value of 5, binary 101,
    // means that stars 0 and 2 were earned now.
    const bool isNow = (finData.BattleStar >> star & 1) != 0;
    const bool isBefore = EliteChallengeData().HasStar(chapterId, star);
    // Counted before the delay is worked out, so for the value 5 star 0 lights up after 0.3
    // seconds and star 2 after 0.6. Stars from earlier battles are lit without delay and don't
    // hold up the others.
    earned += isNow;
    tip.InitResultTipItem(entry, isNow || isBefore, isNow ? kBetween * static_cast<float>(earned) : 0);
  });
}

void ThreeStarWinResultPage::Init(const Ref<net::CSNotifyFinChapter>& finData, bool isWin, bool) {
  CreateWidget<CommResultWinTitleCom>(m_itemChapterCom)->Init(*finData, true);
  // A battle without rewards gets no block for them.
  if (finData->FirstBootyAwardList->AwardItemCnt > 0) {
    Later(Time::Game, kRewardsAfter, [=, this] { ShowRewards(m_itemRewardCom, *finData, isWin, true, true); });
  }
  Later(Time::Real, kStarsAfter,
        [=, this] { CreateWidget<ThreeStarResultTipsWidget>(m_itemTipCom)->Init(*finData, isWin); });
}
void ThreeStarLoseResultPage::Init(const Ref<net::CSNotifyFinChapter>& finData, bool isWin, bool) {
  CreateWidget<CommResultLoseTitleCom>(m_itemLoseChapterCom)->Init(*finData, true);
  Later(Time::Real, kWaysAfter, [this] { CreateWidget<CommResultStrengthWayCom>(m_itemStrengthWayCom)->Init(); });
  Later(Time::Real, kStarsAfter,
        [=, this] { CreateWidget<ThreeStarResultTipsWidget>(m_itemTipCom)->Init(*finData, isWin); });
}
