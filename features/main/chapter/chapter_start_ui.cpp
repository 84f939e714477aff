/*
 * Shows what a chapter demands and offers, and takes the player from there to the request that
 * starts the battle. OnAsked passes the numbers to Init, which finds the chapter and lets the Show
 * methods draw their parts from m_chapter. The battle button runs through OnClickBattleBtn, Start
 * and Send, and may be held up by a free place in the line-up, missing stamina or a team. The
 * current line-up in PlantDataMgr is shared with other windows, so ShowPlants switches it to
 * m_fightPlan and OnDestroy sets it back to the default.
 */
#include <algorithm>

#include "client/battle/control/battle_net_mgr.h"
#include "client/challenges/world_boss_data_mgr.h"
#include "config/rows/build.h"
#include "config/rows/challenge.h"
#include "config/rows/function.h"
#include "config/rows/plant.h"
#include "features/main/chapter/chapter_start_ui.h"
#include "features/main/chapter/chapter_windows.h"
#include "game/event/ICommUI.h"
#include "game/event/IPlantUI.h"
#include "game/event/IShopUI.h"
#include "game/event/IWorldBossUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/embattle_page_type.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/pet.h"
#include "proto/plant.h"
#include "ui/attr/chapter_attr_items.h"
#include "ui/claim/box_bar.h"
#include "ui/item/reward_list.h"
#include "ui/plant_card/fight_plant_item.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ChapterType;

namespace {
// Binds only click action 1. A caller that wants other button names or another layout sets them on
// the result, as AskToLeaveTeam does.
Ref<ButtonTipTitleConfirmUIParam> Question(int32_t text, Delegate<void()> onYes) {
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_content = G::R(text);
  question->SetClickAction(1, std::move(onYes));
  return question;
}

// Gives 0 when no challenge row belongs to the boss, and ShowRewards passes that on as the booty
// id.
int32_t RewardOfBoss(ResDef::FuncType boss) {
  auto challenge = ChallengeConfigMgr::Instance().GetChallengeCfgBySysOpenID(boss);
  return challenge ? challenge->RewardBootyID : 0;
}
}  // namespace

// A box of the chapter, at its place among the others.
struct ChapterItemWave : Bound<ChapterItemWave, ChapterItemWaveView, UIWindowWidget> {
  void InitData(bool isComplete, int32_t stage, bool isLast) {
    m_goComplete->SetActive(isComplete);
    m_textLevelWave->SetText(G::R(21001127, stage));
    if (isLast) UICommonCfg::SetSprite(m_imgIcon, "main_bociboss");
  }
};

struct ChapterStartUI : Bound<ChapterStartUI, ChapterStartUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override {
    AddUIEvent<&ChapterStartUI::ShowPlants>(IPlantUI_Event::RefreshFightPlantData);
    AddUIEvent<&ChapterStartUI::OnBossData>(IWorldBossUI_Event::OnPlayerWorldBossDataUpdate);
  }
  void OnDestroy() override {
    // Empty when Init never got as far as the player's plants; then no line-up was switched, and
    // there is nothing to set back.
    if (m_plants) m_plants->ChangeFightPlan(ToInt(net::FIGHT_PLAN_TYPE::FIGHT_PLAN_TYPE_DEFAULT));
  }
  // `numbers`: the chapter and its difficulty.
  void OnAsked(const std::vector<int32_t>& numbers) override {
    // Both numbers are needed, and only the first valid request fills the window. {6, 1} means
    // chapter 6 at difficulty 1.
    if (!m_chapter && numbers.size() > 1) Init(numbers[0], numbers[1]);
  }

  void OnClickDetailsBtn() { ShowChapterDetail(m_chapter->ChapterID, m_chapter->ChapterType); }
  void OnClickEmbattleBtn() {
    GameEvent::Get<ICommUI>().ShowEmbattleUI(static_cast<net::FIGHT_PLAN_TYPE>(m_fightPlan),
                                             EmbattlePageType::Plant, {});
  }
  void OnClickBattleBtn() {
    constexpr int32_t kHasMorePlants = 21001078;
    if (!m_chapter) return;
    // While this holds, a press ends with the question, and its handler opens the line-up window
    // instead of the battle.
    if (CanFillPlan()) {
      auto onYes = Delegate<void()>::Of<&ChapterStartUI::OnClickEmbattleBtn>(this);
      return GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(Question(kHasMorePlants, onYes));
    }
    // Battles of teams start from their room.
    if (Type() != ChapterType::CHAPTER_TYPE_TEAM_WORK) Start();
  }

 private:
  ChapterType Type() const { return static_cast<ChapterType>(m_chapter->ChapterType); }

  // Runs a second time when OnBossData brings another chapter, so whatever is called from here has
  // to replace what an earlier call has drawn.
  void Init(int32_t chapterId, int32_t difficult) {
    m_chapter = LevelTables().GetChapterCfg(chapterId);
    // Closes the window for an unknown chapter or a missing player. The Show methods below depend
    // on this, since they use m_chapter and mostly CurPlayer() without asking again.
    if (!m_chapter || !CurPlayer()) return Close();
    m_difficult = difficult;
    m_fightPlan = LevelTables().GetFightPlanByChapterType(chapterId);
    // Must be set before ShowPlants, which does nothing without it.
    m_plants = CurPlayer()->PlantDataMgr;
    ShowPlants();
    ShowTitle();
    ShowWaves();
    ShowAttributes();
    ShowRewards();
    m_textCost->SetText(NumberText(m_chapter->StartCostStma));
  }

  // The boss of all servers may make room for the next one while the player gets ready.
  void OnBossData() {
    if (!m_chapter || Type() != ChapterType::CHAPTER_TYPE_CROSS_WORLD_BOSS) return;
    const int32_t boss = CrossWorldBossDataMgr::Instance().ChapterID();
    // The same boss needs no redraw. For a new one the difficulty is kept, and if the tables have
    // no such chapter, Init closes the window.
    if (boss != m_chapter->ChapterID) Init(boss, m_difficult);
  }

  void ShowPlants() {
    // The event can arrive before Init has run.
    if (!m_plants) return;
    // Comes before the drawing, because another window may have left its own line-up as the
    // current one. The slots are made once and only shown anew afterwards.
    m_plants->ChangeFightPlan(static_cast<uint32_t>(m_fightPlan));
    if (!m_slots) m_slots = CreateWidgetByType<PlantFightItemWeight>(m_tfPlantFightContent);
    m_slots->Show(m_plants);
  }

  // A normal chapter reads like "2-1.Pond": group, number, name. A replica puts the name of its
  // challenge in front, and falls back to the plain name if it has no challenge row; other types
  // show the plain name.
  void ShowTitle() {
    bool isNormal = Type() == ChapterType::CHAPTER_TYPE_NORMAL;
    m_btnDetails->SetActive(isNormal);
    if (isNormal) {
      return m_textTitle->SetText(
          Format("{0}-{1}.{2}", m_chapter->ChapterGroupID, m_chapter->ChapterNum, m_chapter->Name));
    }
    auto challenge =
        m_chapter->ChallengeID ? ChallengeConfigMgr::Instance().GetChallengeCfg(m_chapter->ChallengeID) : nullptr;
    bool isReplica = Type() == ChapterType::CHAPTER_TYPE_REPLICA;
    m_textTitle->SetText(isReplica && challenge ? Format("{0}-{1}", challenge->ChallengeName, m_chapter->Name)
                                                : m_chapter->Name);
  }

  // The boxes of the chapter are the milestones of its stages.
  void ShowWaves() {
    const auto& boxes = LevelTables().GetChapterBoxCfg(m_chapter->ChapterID);
    m_goLevelWaves->SetActive(!boxes.empty());
    auto progress = CurPlayer()->LevelData->GetChapterInfo(m_chapter->ChapterID);
    // A chapter without a record counts as zero stages passed.
    int32_t passed = progress ? progress->MaxPassStage() : 0;
    // Cast before the subtraction, so that a chapter without boxes gives -1 and not a huge
    // unsigned number.
    const auto last = static_cast<int32_t>(boxes.size()) - 1;
    std::vector<int32_t> stages;
    ShowAll(m_waves, boxes, m_tfProgressContent, m_itemProgress, [&](auto& wave, auto& box, int32_t place) {
      int32_t stage = box->ChapterPro;
      stages.push_back(stage);
      wave.InitData(passed >= stage, stage, place == last);
      // Boxes are spread evenly by their place, not by their stage: three of them stand at 0, 0.5
      // and 1. A single box goes to the end, which also avoids a division by zero.
      PlaceAlong(*wave.m_go, last > 0 ? static_cast<float>(place) / static_cast<float>(last) : 1);
    });
    // Has to follow ShowAll, whose callback fills `stages`. With milestones 1, 3 and 5 and three
    // stages passed the bar gets 0.5, just where the second box stands.
    m_sliderLevelProgress->SetValue(QexUtil::CalculateProgressBarValue(passed, stages));
    m_textWaveCnt->SetText(G::R(21001127, passed));
  }

  void ShowAttributes() {
    bool isDescribed =
        Type() == ChapterType::CHAPTER_TYPE_REPLICA || Type() == ChapterType::CHAPTER_TYPE_WORLD_BOSS;
    m_textLevelDesc->SetActive(isDescribed);
    m_textLevelDesc->SetText(m_chapter->ChapterDes);
    m_tfAttributeNode->SetActive(!isDescribed);
    // A described chapter skips the call altogether, so its attribute rows are neither looked up
    // nor made.
    bool hasChanges = !isDescribed && ShowChapterAttributes(*this, m_attributes, m_chapter->ChapterID,
                                                            m_tfAttributeNode, m_itemAttribute);
    m_goLevelAttribute->SetActive(isDescribed || hasChanges);
  }

  void ShowRewards() {
    using enum ChapterType;
    // First-pass rewards are for replicas that the player hasn't passed yet; otherwise that list
    // stays empty and the loop below does nothing.
    bool isFirst = Type() == CHAPTER_TYPE_REPLICA && !CurPlayer()->LevelData->IsChapterPass(m_chapter->ChapterID);
    if (isFirst) Show(m_firstRewards, m_chapter->FirstPassBootyID);
    for (Handle<RewardItem> reward : m_firstRewards) reward->AddIconComponent(IconSys::IconType::FirstPass);
    switch (Type()) {
      case CHAPTER_TYPE_NORMAL: Show(m_rewards, m_chapter->TourBootyID); break;
      case CHAPTER_TYPE_REPLICA: Show(m_rewards, m_chapter->ShowBootyID); break;
      case CHAPTER_TYPE_WORLD_BOSS: Show(m_rewards, RewardOfBoss(ResDef::FuncType::FUNC_TYPE_WORLD_BOSS)); break;
      case CHAPTER_TYPE_CROSS_WORLD_BOSS:
        Show(m_rewards, RewardOfBoss(ResDef::FuncType::FUNC_TYPE_CROSS_WORLD_BOSS));
        break;
      default: break;
    }
    // Types without a case above, such as team chapters, put nothing into either list, so the
    // whole block is hidden.
    m_goReward->SetActive(!m_rewards.empty() || !m_firstRewards.empty());
  }
  using UIWindow::Show;
  // The scope operator in the body is needed: a plain ShowRewards would find the member without
  // parameters and not the free function.
  void Show(std::vector<Handle<RewardItem>>& items, int32_t booty) {
    ::ShowRewards(*this, items, booty, m_tfRewardContent, m_itemReward);
  }

  // --- the way into the battle

  // Whether the line-up has a free place, and the player a plant for it.
  bool CanFillPlan() const {
    if (!m_plants) return false;
    auto plan = m_plants->GetFightPlanData(static_cast<uint32_t>(m_fightPlan));
    // Places without a plant may stand in the list as ids that aren't positive, so its length says
    // nothing. A missing plan counts as nobody fighting.
    auto fights = plan ? std::ranges::count_if(plan->PlantIDList, [](int32_t plant) { return plant > 0; }) : 0;
    if (fights >= m_plants->UnlockSlotCnt) return false;
    return m_plants->GetActivePlantData(net::PlantType::PLANT_TYPE_NORMAL, 0).Count() > m_plants->UnlockSlotCnt;
  }

  bool HasStamina() const {
    constexpr int32_t kNoStamina = 21001080;
    if (int64_t{CurPlayer()->Stma} >= m_chapter->StartCostStma) return true;
    bool canBuy =
        CurPlayer()->DailyBuyStmaCount < ParamConfigMgr::Instance().GetIntParam(FuncIdDef::DailyBuyStmaNum);
    // Both ways end the attempt. After buying stamina the player has to press the battle button
    // again.
    canBuy ? GameEvent::Get<IShopUI>().ShowBuyPowerUI() : ShowTip(kNoStamina);
    return false;
  }

  void Start() {
    // The player is tested first because HasStamina reads him. Stamina also comes before the team
    // question, so nobody is asked to leave a team for a battle he can't pay for.
    if (!CurPlayer() || !HasStamina()) return;
    if (Team().IsCurRoomHasOtherPlayers()) return AskToLeaveTeam();
    Send(m_difficult);
  }

  void AskToLeaveTeam() {
    constexpr int32_t kTeamEnds = 21001128, kLeavesTeam = 21001129;
    // The captain reads another text than a member, but a yes leads both to StartAlone.
    auto question = Question(Team().CheckCurPlayerIsCaptain() ? kTeamEnds : kLeavesTeam,
                             Delegate<void()>::Of<&ChapterStartUI::StartAlone>(this));
    question->m_arrBtnName = {G::R(20360006), G::R(20360005), ""};
    question->m_contentVLayTop = question->m_contentVLayBtm = 80;
    question->m_pivotType = TextAlign::Left;
    question->m_oneLineWidth = 500;
    GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
  }
  void StartAlone() {
    // Asked again, since the player may be gone by the time the question is answered.
    if (!CurPlayer()) return;
    // The team is left before the battle is requested.
    TeamworkNetMgr::Instance().SendLeaveTeamRoomReq();
    TeamworkNetMgr::Instance().SendRecycleTeamCardReq(CurPlayer()->roleid);
    Send(ToInt(ResDef::LevelDifficultType::DifficultNormal));
  }

  // The server opens the stage, and the battle begins by itself; the player reads a refusal.
  void Send(int32_t difficult) {
    BattleNetMgr::Instance().StartChapterReq({.id = m_chapter->ChapterID, .difficult = difficult});
    if (Type() == ChapterType::CHAPTER_TYPE_NORMAL) {
      TeamworkNetMgr::Instance().TeamChangeSelectChapterReq(m_chapter->ChapterID, difficult);
    }
  }

  Ptr<const ResDef::ChapterConfig> m_chapter;  // none until the window is filled
  int32_t m_difficult = 1;
  // Kept as a plain number, because PlantDataMgr takes it as uint32_t and the line-up window as
  // FIGHT_PLAN_TYPE.
  int32_t m_fightPlan = 1;
  // Held here so that OnDestroy can set the line-up back without going through CurPlayer().
  Ref<PlantDataMgr> m_plants;
  Handle<PlantFightItemWeight> m_slots;
  std::vector<Handle<ChapterItemWave>> m_waves;
  std::vector<Handle<ChapterAttributeItem>> m_attributes;
  std::vector<Handle<RewardItem>> m_firstRewards, m_rewards;
};

void RegisterChapterStart() { RegisterWindows<ChapterStartUI>(); }
