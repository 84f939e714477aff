/*
 * Builds the parts that the result pages are put together from: titles, progress, rewards and ways
 * to grow stronger. A page creates a part, whose OnCreate starts fades and effects, and then hands
 * it the result through Init, which looks the chapter up by its id and picks texts and figures by
 * its mode. Most figures come from the MVP functions, while ResultRewards turns the result's
 * separate lists into the one that is shown. Widgets made in an Init are kept in a member and used
 * again if Init is called once more.
 */
#include "features/battle/result/result_blocks.h"

#include <algorithm>

#include "battle/level/battle_level_logic.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/challenges/world_boss_data_mgr.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "core/package/base_config_info.h"
#include "engine/motion/tween.h"
#include "engine/text/colored.h"
#include "game/player/features.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/chapter_result.h"
#include "proto/level.h"
#include "proto/result.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_window.h"

namespace {

// Where there are two numbers, each effect goes to a node of its own.
constexpr uint32_t kVictoryHits[] = {89, 90}, kVictorySweep = 91, kDefeatSun = 153, kDefeatLines = 154;
constexpr int32_t kProgress = 20100023;
constexpr uint32_t kBossBacks[] = {177, 178}, kBossDamage = 179;

void FadeIn(Handle<Text> text) {
  // The text is made invisible first, or it would stand there in full before the fade begins.
  UICommonCfg::SetAlpha(text, false);
  Tween::Fade(text.Get(), 1, 1).Start();
}

using ResDef::ChapterType;

bool IsOneOf(const ResDef::ChapterConfig& chapter, std::initializer_list<ChapterType> types) {
  return std::find(types.begin(), types.end(), static_cast<ChapterType>(chapter.ChapterType)) != types.end();
}

// Group 3, number 12 and name "Dusk" give "3-12 Dusk". Replicas and three-star chapters put the
// challenge's name in front instead, and show their own name alone if the challenge isn't in the
// tables.
std::string ChapterName(const ResDef::ChapterConfig& chapter) {
  if (IsOneOf(chapter, {ChapterType::CHAPTER_TYPE_TEAM_WORK})) return chapter.Name;
  if (!IsOneOf(chapter, {ChapterType::CHAPTER_TYPE_REPLICA, ChapterType::CHAPTER_TYPE_THREE_STAR})) {
    return Format("{0}-{1} {2}", chapter.ChapterGroupID, chapter.ChapterNum, chapter.Name);
  }
  auto challenge = ChallengeConfigMgr::Instance().GetChallengeCfg(chapter.ChallengeID);
  return (challenge ? challenge->ChallengeName + "-" : "") + chapter.Name;
}

// Modes with a single stage would have little to tell in stages, so they count waves. The others
// count stages: stage 2 of 5 gives 2 and 5. For an unknown chapter the total is 0.
ResultProgress ProgressOf(const net::CSNotifyFinChapter& result, bool isWin) {
  const auto chapter = LevelTables().GetChapterCfg(result.Chapter->ChapterID);
  if (!chapter) return {result.Stage, 0};
  const bool isOneStage =
      IsOneOf(*chapter, {ChapterType::CHAPTER_TYPE_ELEMENT_TOWER, ChapterType::CHAPTER_TYPE_REPLICA});
  return isOneStage ? WavesOf(*chapter, isWin) : ResultProgress{result.Stage, chapter->StageCount};
}

}  // namespace

ResultProgress WavesOf(const ResDef::ChapterConfig& chapter, bool isWin) {
  if (const BattleCore::BattleLevelLogic* logic = ShownBattle().Logic()) {
    const auto waves = static_cast<int32_t>(logic->GetMaxVisualValue());
    const auto begun = static_cast<int32_t>(logic->GetCurVisualWave());
    // A lost battle counts only the waves before the current one: falling in wave 7 of 10 gives 6
    // of 10. The lower bound keeps a defeat before the first wave at 0 instead of -1.
    return {isWin ? waves : std::max(begun - 1, 0), waves};
  }
  // Without a battle's logic only the total can be found, from the last wave of the chapter's
  // first level, or else from its stage count. What was done stays 0, whatever isWin says.
  LevelCfgMgr& levels = LevelTables();
  const auto level = levels.GetLevelBaseCfg(chapter.ChapterID, 1);
  if (!level || levels.GetLevelWaves(level->LevelID).empty()) return {0, chapter.StageCount};
  return {0, levels.GetLevelWaves(level->LevelID).back()->VisualWaveID};
}

void CommResultTitleCom::OnCreate() { FadeIn(m_textChapterName); }

void CommResultTitleCom::Init(const net::CSNotifyFinChapter& result, bool isShowOtherMvpModel) {
  auto chapter = LevelTables().GetChapterCfg(result.Chapter->ChapterID);
  SetChapterName(chapter ? ChapterName(*chapter) : "");
  // Duels hide the name; an unknown chapter leaves it shown but empty.
  SetChapterNameActive(!chapter || !IsOneOf(*chapter, {ChapterType::CHAPTER_TYPE_PVP}));
  // Only a finished chapter gets the MVP here; after a defeat the node isn't even created.
  if (result.IsFinChapter != 1) return;
  if (!m_mvpNode) m_mvpNode = CreateWidget<CommResultMvpNode>(m_itemMvpNode);
  m_mvpNode->Init(result, isShowOtherMvpModel);
}

void CommResultWinTitleCom::OnCreate() {
  CommResultTitleCom::OnCreate();
  CreateUIEffect(kVictoryHits[0], m_tfWinHit1);
  CreateUIEffect(kVictoryHits[1], m_tfWinHit2);
}

void CommResultLoseTitleCom::OnCreate() {
  constexpr float kWait = 0.2f;
  CommResultTitleCom::OnCreate();
  // The two effects come a moment after the title has begun to fade in.
  const auto shine = [this] {
    CreateUIEffect(kDefeatSun, m_tfEffTaiYang);
    CreateUIEffect(kDefeatLines, m_tfEffXianTiao);
  };
  AfterReal("CommResultLoseTitleCom", kWait, shine);
}

void TeamHellResultTitleCom::OnCreate() {
  CommResultTitleCom::OnCreate();
  CreateUIEffect(kBossBacks[0], m_tfEffBg01);
  CreateUIEffect(kBossBacks[1], m_tfEffBg02);
}

// This title has a damage text in place of the chapter's name, and isn't built on
// CommResultTitleCom, so it starts its own fade.
void CommResultWorldBossTitleCom::OnCreate() {
  FadeIn(m_textDamage);
  CreateUIEffect(kBossBacks[0], m_tfEffBg01);
  CreateUIEffect(kBossBacks[1], m_tfEffBg02);
  CreateUIEffect(kBossDamage, m_tfEffDamage);
}

void CommResultWorldBossTitleCom::Init(const net::CSNotifyFinChapter& result, bool isBattle) {
  const bool hasPlayer = isBattle && result.PlayerCount > 0;
  // The first entry of the list is taken, whoever it is; with no players the damage is 0.
  const int64_t fought = hasPlayer ? result.PlayerStatDataList[0]->StatData->TotalDamage : 0;
  const auto boss = LevelTables().GetChapterCfg(result.Chapter->ChapterID);
  // The damage of a sweep comes from the boss's own data, chosen by chapter. If the chapter is
  // unknown, the number falls back to fought, which is 0 for a sweep.
  ShowNumber(result, isBattle, isBattle || !boss ? fought : BossDataMgr::Of(*boss).GetSaoDangDamage());
}

void LeaguetBossTitleCom::Init(const net::CSNotifyFinChapter& result, bool isBattle) {
  ShowNumber(result, isBattle, result.Score);
}

void CommResultWorldBossTitleCom::ShowNumber(const net::CSNotifyFinChapter& result, bool isBattle,
                                             int64_t number) {
  constexpr float kPlantX = 0, kHeroX = 23;
  m_textDamage->SetText(TextConfigMgr::Numdispose(static_cast<uint64_t>(number)));
  auto chapter = LevelTables().GetChapterCfg(result.Chapter->ChapterID);
  const bool isOfAllServers = chapter && IsOneOf(*chapter, {ChapterType::CHAPTER_TYPE_CROSS_WORLD_BOSS});
  // After a battle the figure is the one that did the most for this player. For a sweep the number
  // itself is passed on as the figure's damage, so the test below hides the figure when the number
  // is 0.
  const ResultMvp mvp = isBattle ? FindMvp(result, OwnRole()) : FindSweptMvp(isOfAllServers, number);
  m_goModelNode->SetActive(mvp.damage > 0);
  if (mvp.damage <= 0) return;
  if (!m_mvpActorWidget) m_mvpActorWidget = CreateWidgetByType<UIActorWidget>(m_tfModelNode);
  ShowMvp(*m_mvpActorWidget, mvp, kPlantX, kHeroX);
}

void CommResultChallengeFinishCom::Init(const net::CSNotifyFinChapter& result, bool isWin) {
  auto chapter = LevelTables().GetChapterCfg(result.Chapter->ChapterID);
  if (!chapter) return;
  if (!m_mvpNode) m_mvpNode = CreateWidget<CommResultMvpNode>(m_itemMvpNode);
  // Unlike the common title, this one shows the MVP after a defeat too.
  m_mvpNode->Init(result, true);
  if (!IsOneOf(*chapter, {ChapterType::CHAPTER_TYPE_ELEMENT_TOWER})) return;
  m_textTip->SetText(G::R(21006027));
  // Winning floor 12 reports 12, losing it reports 11, the last floor that was passed. Losing
  // floor 1 gives 0, and the bound keeps it from going lower.
  m_textContent->SetText(G::R(21006028, isWin ? chapter->ChapterNum : std::max(chapter->ChapterNum - 1, 0)));
}

void CommResultRewardItem::Init(const Ref<BootyBaseShowData>& data, bool showFirstFlag) {
  // An entry with a count below 1 is hidden, though it is still filled in.
  Show(data->Num >= 1);
  m_reward->Show(data);
  m_imgFirst->SetActive(showFirstFlag);
}

std::vector<CommResultRewardItemInfo> ResultRewards(const net::CSNotifyFinChapter& result) {
  std::vector<CommResultRewardItemInfo> rewards;
  const auto add = [&](const Ref<net::CSBootyAwardList>& list, bool isFirst) {
    const Ref<BootyBaseShowDataList> shown = BootyHelper::GetBootyBaseShowDataList(list, true);
    // A list that yields nothing to show is skipped.
    if (!shown) return;
    for (const Ref<BootyBaseShowData>& data : shown->List) rewards.push_back({data, isFirst});
  };
  add(result.FirstBootyAwardList, true);
  add(result.FirstFinWaveBootyAwardList, true);
  add(result.FirstFinStageBootyAwardList, true);
  add(result.SpecialChapterBootyList, false);
  add(result.ShowBootyList, false);
  add(result.BootyAwardList, false);
  const auto rank = [](const CommResultRewardItemInfo& each) {
    // Tuples compare from left to right, and false comes before true: flagged rewards lead, then
    // higher quality through the minus sign, then the smaller item id. As the flag is part of the
    // rank, a first-pass reward is never merged with an ordinary one of the same item.
    return std::tuple(!each.ShowFirstFlag, -each.Data->Quality, each.Data->ItemId);
  };
  std::stable_sort(rewards.begin(), rewards.end(),
                   [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
  // Sorting has put equal ranks side by side, so comparing neighbours is enough. Going backwards
  // lets each sum move on to the front: counts 2, 3, 5 become 2, 8 and then 10. Erasing at i
  // doesn't disturb the smaller positions still to come, and an empty or single-entry list never
  // enters the loop.
  for (size_t i = rewards.size(); i-- > 1;) {
    if (rank(rewards[i]) != rank(rewards[i - 1])) continue;
    rewards[i - 1].Data->Num += rewards[i].Data->Num;
    rewards.erase(rewards.begin() + static_cast<ptrdiff_t>(i));
  }
  return rewards;
}

void CommResultRewardCom::OnCreate() {
  FadeIn(m_textTitle);
  // The background waits for Init, so no empty panel is seen before the rewards are known.
  m_imgBg->SetActive(false);
}

void CommResultRewardCom::Init(const net::CSNotifyFinChapter& result, bool isWin, bool isNormalResult,
                               bool showTitle) {
  if (isNormalResult) {
    UICommonCfg::SetSprite(m_imgTitle, isWin ? "fight_win_di3" : "fight_fail_di3");
    m_textTitle->OutlineColor = isWin ? "714e24"_rgb : "23456b"_rgb;
  }
  m_imgBg->SetActive(true);
  const ResultProgress progress = ProgressOf(result, isWin);
  m_textTitle->SetText(G::R(kProgress, progress.done, progress.all));
  ShowTitle(showTitle);
  // Made only for a shown title, and once, so a second Init doesn't lay another effect over it.
  if (showTitle && !m_effSaoGuang) m_effSaoGuang = CreateUIEffect(kVictorySweep, m_tfSaoGuang);

  const std::vector<CommResultRewardItemInfo> rewards = ResultRewards(result);
  m_textNothing->SetActive(rewards.empty());
  ShowAll(m_rewardList, rewards, m_tfRewardContent, m_itemReward,
          [&](auto& item, auto& reward) { item.Init(reward.Data, reward.ShowFirstFlag); });
}

void CommResultRewardCom::ShowTitle(bool isShown) {
  m_imgTitle->SetActive(isShown);
  m_textTitle->SetActive(isShown);
}

void CommResultRewardCom::SetTitleAndEffectActive(bool isActive) {
  // The node is switched and not the effect, which works even if Init never created one.
  m_tfSaoGuang->SetActive(isActive);
  ShowTitle(isActive);
}

// Replaces the progress text, so it has to come after Init, which would write the progress again.
// It also shows a title that Init was told to hide.
void CommResultRewardCom::SetTitleName(std::string_view titleName) {
  ShowTitle(true);
  m_textTitle->SetText(titleName);
}

void StrengthenWayItem::InitItem(Ptr<const ResDef::StrengthenWaysConfig> cfg) {
  // OnClickSelf reads the jump from here without a test, so an item must be filled before it can
  // be clicked.
  m_cfg = cfg;
  UICommonCfg::SetSprite(m_imgIcon, cfg->IconName);
  m_textName->SetText(cfg->Name);
  m_imgNameBg->SetActive(!BaseConfigInfo::IsOtherLanguageAreaType());
}

// The jump goes on once the battle is left.
void StrengthenWayItem::OnClickSelf(Handle<StrengthenWayItem>) {
  // Taken before the window that owns this item closes, so that nothing has to be read from the
  // item afterwards.
  const int32_t jump = m_cfg->JumpID;
  OwnerWindow()->Close();
  BattleSys::Instance().LeaveBattle({.jumpToMain = true, .keepsWindows = true, .jumpId = jump});
}

void CommResultStrengthWayCom::Init() {
  const auto& ways = LevelTables().GetAllStrengthenWaysCfgs();
  ShowAll(m_waysItemList, ways, m_tfWayContent, m_itemWay, &StrengthenWayItem::InitItem);
}
