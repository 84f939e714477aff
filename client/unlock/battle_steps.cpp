#include <deque>
#include <optional>

#include "client/battle/control/battle_net_mgr.h"
#include "client/battle/talk/battle_talk.h"
#include "client/unlock/unlock_steps.h"
#include "config/rows/build.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "core/service/upcalls.h"
#include "game/data/keep_skill_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IFuncOpenUI.h"
#include "game/event/ILevelUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/net/game_client.h"
#include "game/player/actor_helper.h"
#include "game/player/features.h"
#include "game/share/dou_yin_data_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/battle_request.h"
#include "proto/level.h"

namespace {
// The player may keep a plant from the last battle.
class KeepBattlePlantProgress : public UnlockProgress {
  void Init() override {
    GameEvent::AddListener<&KeepBattlePlantProgress::OnClose>(ICommUI_Event::OnKeepPlantUIClose, this);
  }
  void StartProgress() override {
    if (!KeepSkillDataMgr::Instance().CheckKeepSkillOpen()) return EndProgress();
    GameEvent::Get<ICommUI>().ShowKeepSkillUI();
  }
  void OnClose() {
    KeepSkillDataMgr::Instance().ClearKeepData();
    EndProgress();
  }
};

// The player came through a card that promises something, so he is led there. Not every window reports that it
// closes: the step also ends when the main screen is seen again.
class DyRewardProgress : public UnlockProgress {
  void Init() override {
    GameEvent::AddListener<&DyRewardProgress::OnClose>(IWelfareUI_Event::OnSevenDayClose, this);
    GameEvent::AddListener<&DyRewardProgress::OnWindowsChange>(ICommUI_Event::OnActivityMainUI, this);
  }
  void OnRoleLogout() override { m_isWaiting = false; }
  void StartProgress() override {
    m_isWaiting = Jump();
    // Some jumps only open another tab of the main screen, so no window closes.
    m_isWaiting ? OnWindowsChange(true) : EndProgress();
  }
  bool Jump() {
    uint32_t jumpId = DouYinData().GetCardJumpID();
    Ptr<const ResDef::GetGoodsWayConfig> way = jumpId ? ItemTables().GetGetGoodsWayConfig(jumpId) : nullptr;
    return way && !Features().IsRunningBattle() && FuncOpenMgr::Instance().CheckFuncOpen(way->FuncID) &&
           UIJumpMgr::Instance().JumpUI(UIJumpMgr::ParamsOf(*way));
  }
  // The player is back, wherever the card has led him.
  void OnWindowsChange(bool) {
    if (m_isWaiting && Upcall<IUiUpcalls>().IsMainScreenOnTop()) OnClose();
  }
  void OnClose() {
    if (!std::exchange(m_isWaiting, false)) return;
    DouYinData().CardId.clear();
    EndProgress();
  }
  bool m_isWaiting = false;
};

// Asks the player whether he goes on with an unfinished level. BattleTalk knows when to ask, and what follows.
class ShowContinueLastLevelProgress : public UnlockProgress {
  void Init() override {
    using Step = ShowContinueLastLevelProgress;
    GameEvent::AddListener<&Step::OnUnfinished>(ICommUI_Event::CacheUnFinishLevelData, this);
    GameEvent::AddListener<&Step::OnBattle>(IBattleLogicEvent_Event::AfterBattleStart, this);
    GameEvent::AddListener<&Step::OnMainScreen>(ICommUI_Event::MainUIShowed, this);
    GameEvent::AddListener<&Step::OnLineIsBack>(ICommLogicEvent_Event::OnRoleResumed, this);
    GameEvent::AddListener<&Step::OnLineIsBack>(ICommLogicEvent_Event::OnRoleReconnected, this);
  }
  void OnRoleLogout() override { m_waitsForLine.reset(); }
  void OnUnfinished(Ref<net::CSNotifyUnFinishLevelData> level) {
    if (!level || !LevelTables().GetChapterCfg(level->Chapter->ChapterID)) return;
    Do(Talk().OnOffered(level->Chapter->ChapterID));
  }
  void StartProgress() override {
    if (!Talk().AskHim()) return EndProgress();
    using Step = ShowContinueLastLevelProgress;
    auto question = MakeQuestion(G::R(20090011), G::R(texts::kNotice));
    question->HaveCloseBtn = false;
    question->BtnAction = {Delegate<void()>::Of<&Step::Refuse>(this), Delegate<void()>::Of<&Step::Continue>(this)};
    GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
  }
  void Refuse() {
    BattleNetMgr::Instance().RefuseContinueChapterReq(Talk().EndOffer());
    EndProgress();
  }
  void Continue() {
    Talk().AcceptOffer();
    const auto hear = [this, offer = Talk().CurOffer()](bool isContinued) {
      if (!isContinued) Do(Talk().OnNoBattle(offer));
    };
    BattleNetMgr::Instance().ContinueChapterReq(Delegate<void(bool)>::Fn(this, hear));
  }
  void OnMainScreen() { Do(Talk().OnNoBattle(Talk().CurOffer())); }
  // The battle may also be one that his team has begun. The question was closed with all windows, or comes too
  // late now.
  void OnBattle() {
    Talk().EndOffer();
    EndProgress();
  }
  // Does what BattleTalk answers. The other steps don't wait for it.
  void Do(BattleTalk::Next next) {
    if (next == BattleTalk::Next::Nothing) return;
    const uint32_t offer = Talk().CurOffer();
    if (next == BattleTalk::Next::OfferAtHome) RequestReCheck();
    EndProgress();
    if (next == BattleTalk::Next::AskWhatIsLeft) AskWhatIsLeft(offer);
  }
  // Without an answer the server may still have the level, so it counts as there. Without a line it is asked once
  // that is back: until then the player's question would cover the one whether he connects again.
  void AskWhatIsLeft(uint32_t offer) {
    const auto hear = [this, offer](bool isThere) { Do(Talk().OnAskedWhatIsLeft(offer, isThere)); };
    const auto onFailed = [this, hear, offer] {
      GameClient::Instance().IsEntered() ? hear(true) : void(m_waitsForLine = offer);
    };
    BattleNetMgr::Instance().QueryUnFinishLevelReq(Delegate<void(bool)>::Fn(this, hear),
                                                   Delegate<void()>::Fn(this, onFailed));
  }
  void OnLineIsBack() {
    if (m_waitsForLine) AskWhatIsLeft(*std::exchange(m_waitsForLine, std::nullopt));
  }
  std::optional<uint32_t> m_waitsForLine;  // an offer that he has accepted in vain
};

// Opens a window for each function that was unlocked, one after another.
class UnlockFuncProgress : public UnlockProgress {
  void Init() override {
    GameEvent::AddListener<&UnlockFuncProgress::OnFuncOpen>(IFuncOpenLogic_Event::OnFuncOpen, this);
    GameEvent::AddListener<&UnlockFuncProgress::StartProgress>(IFuncOpenUI_Event::OnFuncOpenUIClose, this);
  }
  void OnRoleLogout() override { m_waitToShowQueue.clear(); }
  void OnFuncOpen(ResDef::FuncType type) {
    auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(type));
    if (!row || row->UseOpenHint != 1) return;
    m_waitToShowQueue.push_back(type);
    RequestReCheck();
  }
  void StartProgress() override {
    // If a battle has begun meanwhile, it has closed all windows: the other functions wait for the main screen.
    if (m_waitToShowQueue.empty() || !UnlockUIController::InMainUI()) return EndProgress();
    ResDef::FuncType next = m_waitToShowQueue.front();
    m_waitToShowQueue.pop_front();
    GameEvent::Get<IFuncOpenUI>().ShowFuncOpenUI(next);
  }
  std::deque<ResDef::FuncType> m_waitToShowQueue;
};

// Shows the skills that a new chapter brings. The first chapter that the server names after a login isn't new.
class UnlockChapterSkillProgress : public UnlockProgress {
  void Init() override {
    GameEvent::AddListener<&UnlockChapterSkillProgress::OnLevelData>(
        IActorLogicEvent_Event::OnMainPlayerLevelDataChange, this);
    GameEvent::AddListener<&UnlockChapterSkillProgress::OnClose>(ILevelUI_Event::OnUnlockChapterResultUIClose,
                                                                 this);
  }
  void OnRoleLogout() override {
    m_needShowUnlockUI = false;
    m_lastMaxUnlockChapterId = -1;
  }
  static int32_t CurChapter() {
    return ActorHelper::GetCurUnlockChapterID(ResDef::LevelDifficultType::DifficultNormal,
                                              ResDef::ChapterType::CHAPTER_TYPE_NORMAL, 0);
  }
  void OnLevelData() {
    int32_t last = std::exchange(m_lastMaxUnlockChapterId, CurChapter());
    if (last != -1 && last != m_lastMaxUnlockChapterId) {
      auto config = LevelTables().GetChapterCfg(m_lastMaxUnlockChapterId);
      if (config && config->IsLocked != 1) m_needShowUnlockUI = true;
    }
    if (m_needShowUnlockUI) RequestReCheck();
  }
  void StartProgress() override {
    if (!std::exchange(m_needShowUnlockUI, false) || !ShowSkills()) EndProgress();
  }
  static bool ShowSkills() {
    auto config = LevelTables().GetChapterCfg(CurChapter());
    if (!config) return false;
    std::vector<int32_t> skills;
    for (int32_t id : config->UnlockSkillList) {
      if (id != 0 && SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(id))) skills.push_back(id);
    }
    return !skills.empty() && Upcall<IUiUpcalls>().ShowWindow("UnlockChapterSkilltUI", false, skills);
  }
  void OnClose() { EndProgress(); }
  bool m_needShowUnlockUI = false;
  int32_t m_lastMaxUnlockChapterId = -1;
};
}  // namespace

void AddBattleSteps(std::vector<std::unique_ptr<UnlockProgress>>& steps) {
  steps.push_back(std::make_unique<KeepBattlePlantProgress>());
  steps.push_back(std::make_unique<DyRewardProgress>());
  steps.push_back(std::make_unique<ShowContinueLastLevelProgress>());
  steps.push_back(std::make_unique<UnlockFuncProgress>());
  steps.push_back(std::make_unique<UnlockChapterSkillProgress>());
}
