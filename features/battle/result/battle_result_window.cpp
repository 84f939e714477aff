/*
 * Shows how a chapter ended and carries out what the player picks there. The controller takes the
 * ShowBattleResultUI event and opens the window, unless a tower goes straight on. InitFrame then
 * keeps a copy of the result and looks up its chapter; from these two, either of which may be
 * null, ShowPage picks the page and RefreshAdBtnState decides on the advert button. Adverts, likes
 * and shares come back as events or callbacks while the window is open. The background button and
 * a jump asked for from outside both end in LeaveBattle.
 */
#include "features/battle/result/battle_result_window.h"

#include "client/audio/audio_sys.h"
#include "client/battle/control/battle_result_data_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/challenges/element_tower_net_mgr.h"
#include "config/rows/activity.h"
#include "core/package/mini_game_lib.h"
#include "engine/ui/canvas.h"
#include "features/battle/result/battle_result_data.h"
#include "features/battle/result/result_pages.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IShareUI.h"
#include "game/event/ITeamUI.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/player/features.h"
#include "game/share/share_data_mgr.h"
#include "game/share/subscribe_data_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/tips.h"
#include "proto/chapter_result.h"
#include "proto/level.h"
#include "proto/role.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/social/main_give_like_tips_ui.h"
#include "ui/window/open_window.h"
#include "ui/window/window_classes.h"

namespace {

using ResDef::ChapterType;

constexpr auto kTwice = ResDef::AdType::AD_TYPE_BATTLE_BOOTY_DOUBLE;
constexpr int32_t kVictory = 229, kDefeat = 230;
// Victory, 229, is followed by tone 4, and defeat, 230, by tone 5. A new sound must keep this
// distance to its tone.
constexpr int32_t kToneAfter = 225;  // the closing tone has the sound's number less this
constexpr auto kHost = net::SharePlatformType::SHARE_PLATFORM_TYPE_DOUYIN;
constexpr float kShortestRecording = 3000;  // milliseconds

bool IsWithoutTone(ChapterType mode) {
  return mode == ChapterType::CHAPTER_TYPE_TEAM_HELL || mode == ChapterType::CHAPTER_TYPE_LEAGUE_BOSS;
}

void PlaySounds(ChapterType mode, bool isVictory) {
  const int32_t sound = isVictory ? kVictory : kDefeat;
  AudioSys::GameMgr().PlayAudioEffect(sound);
  if (!IsWithoutTone(mode)) AudioSys::GameMgr().PlayAudioEffect(sound - kToneAfter);
}

}  // namespace

void BattleResultUI::RegisterEvent() {
  AddUIEvent<&BattleResultUI::OnWatchNotify>(IADLogic_Event::AdWatchNotify);
  AddUIEvent<&BattleResultUI::OnGiveLikeRes>(ITeamUI_Event::OnGiveLikeRes);
  AddUIEvent<&BattleResultUI::OnUpdateShareData>(IShareUI_Event::UpdateShareData);
}

void BattleResultUI::OnCreate() {
  m_textAddReward->SetText(G::R(21003013));
  // Both buttons stay hidden until there is something behind them: InitGiveLikeData shows the
  // first, RefreshAdBtnState the second.
  m_btnGiveLike->SetActive(false);
  m_btnAddReward->SetActive(false);
  // The host has recorded the battle, but only its own games can share that.
  IMiniGameLib& host = MiniGameLib::Host();
  const bool canShare = MiniGameLib::IsDyGame() && !MiniGameLib::IsIosPlatform() &&
                        BattleSys::Instance().DataMgr.ChapterType() == ChapterType::CHAPTER_TYPE_NORMAL;
  if (canShare) host.DYStopRecord({});
  // The duration is asked for only if canShare holds, as && stops at the first false.
  m_btnShareReward->SetActive(canShare && host.GetRecordDuration() > kShortestRecording);
  ShowShareAward();
  MiniGameSubScribeHelper::SubScribeTouch(SubscribeType::BattleResult);
}

// While a share is still rewarded today.
void BattleResultUI::ShowShareAward() {
  const ShareDataMgr& shares = ShareDataMgr::Instance();
  // Without share data, or with no share left to count, the platform is null and the reward stays
  // hidden.
  const Ref<net::CSPlatformEntry> platform =
      shares.GetFbShareData() && shares.CheckHaveShareCount(kHost) ? shares.GetPlatformEntry(kHost) : nullptr;
  // The count is checked here because the first item is read below without another test.
  const bool isRewarded = platform && platform->BootyList->AwardItemCnt > 0;
  m_goShareReward->SetActive(isRewarded);
  if (!isRewarded) return;
  const Ref<BootyBaseShowData> reward = BootyHelper::GetBaseShowData(*platform->BootyList->AwardItem[0]);
  UISpriteHelper::SetSprite(m_imgShareRewardIcon, reward->Icon);
  m_textShareRewardNum->SetText(Format("{0}", reward->Num));
  m_textShareRewardTip->SetText(G::R(21007062));
}

void BattleResultUI::OnUpdateShareData() {
  // Until this window has asked for the share reward, an update leaves the reward as it is.
  if (m_isGetSharedAward) m_goShareReward->SetActive(false);
}

// When a battle ends, the player may still be tapping on plants: before he has seen his rewards, he means no
// button here. They don't come while the game stands still: he can leave all the same.
void BattleResultUI::OnUpdate() {
  m_mayRewardsCome.Update();
  // While the page is still coming, each update starts m_areRewardsNew afresh, so its time runs
  // only from the moment the page has come. m_mayRewardsCome limits this: once it has lapsed, a
  // page that never finishes coming can't hold the taps back any longer.
  if (m_mayRewardsCome && m_page && m_page->IsComing()) m_areRewardsNew.Restart();
  m_areRewardsNew.Update();
  // A sweep had no plants to tap on, so its buttons work at once.
  m_rectContainer->Get<CanvasGroup>()->BlocksTaps = !(m_isBattle && m_areRewardsNew);
}

// The numbers that come with the request play no part; the stored result is shown as one that was
// fought.
void BattleResultUI::OnAsked(const std::vector<int32_t>&) {
  InitFrame(BattleResultDataMgr::Instance().GetFinData(), true);
}

void BattleResultUI::InitFrame(const Ref<net::CSNotifyFinChapter>& finData, bool isBattle) {
  m_isBattle = isBattle;
  // Both timers start before the null check, so the taps are held back even when no result came.
  m_mayRewardsCome.Restart();
  m_areRewardsNew.Restart();
  if (!finData) return;
  // The window fills an object of its own instead of holding on to the caller's, as the advert
  // button and the data window read it long after this call.
  m_finData = MakeRef<net::CSNotifyFinChapter>();
  finData->CopyTo(m_finData);
  m_chapterCfg = LevelTables().GetChapterCfg(m_finData->Chapter->ChapterID);
  m_btnData->SetActive(isBattle);
  // ShowPage reads m_chapterCfg without a test, so it may run only when the chapter is in the
  // tables. For an unknown chapter there is no page, no sound and no advert button.
  if (m_chapterCfg) ShowPage();
  RefreshAdBtnState();
}

void BattleResultUI::ShowPage() {
  const auto mode = static_cast<ChapterType>(m_chapterCfg->ChapterType);
  const bool isWin = m_finData->IsFinChapter == 1;
  const ResultPages pages = FindResultPages(mode);
  // A mode may have no page for one of the outcomes; the maker is then null, and the method ends
  // without page or sounds.
  const MakeResultPage make = isWin ? pages.Won : pages.Lost;
  if (m_page) m_page->Destroy();  // the server has told the result once more
  m_page = make ? make(*this, m_tfPageNode) : nullptr;
  if (!m_page) return;
  m_page->Init(m_finData, isWin, m_isBattle);
  // In a mode that can't be lost the victory sound is played even when the chapter isn't finished.
  PlaySounds(mode, isWin || !pages.CanBeLost());
}

// Works the button out from scratch, so it can be called whenever one of the conditions may have
// changed: after a new result and after an advert. m_isWatchAd is never reset, so one window
// offers the double reward until it was watched once, even if the result is told again.
void BattleResultUI::RefreshAdBtnState() {
  const bool isNormal =
      m_chapterCfg && static_cast<ChapterType>(m_chapterCfg->ChapterType) == ChapterType::CHAPTER_TYPE_NORMAL;
  const bool hasRewards = m_finData && m_finData->BootyAwardList->AwardItemCnt > 0;
  m_btnAddReward->SetActive(isNormal && hasRewards && !m_isWatchAd && AdData().IsCanWatchAD(kTwice));
}

// Nothing changes here yet: the button goes when AdWatchNotify brings the same advert type.
void BattleResultUI::OnClickAddRewardBtn() { AdData().ShowAd(kTwice); }

void BattleResultUI::OnWatchNotify(ResDef::AdType adType) {
  if (adType != kTwice) return;
  m_isWatchAd = true;
  RefreshAdBtnState();
}

void BattleResultUI::OnClickShareRewardBtn() {
  IMiniGameLib& host = MiniGameLib::Host();
  if (!MiniGameLib::IsDyGame()) return;
  if (host.GetRecordDuration() < kShortestRecording) return ShowTip(21130007);
  const Ref<net::CSSharedData> activity = ShareDataMgr::Instance().GetFbShareData();
  // 0 stands for no activity. The video can still be shared then, but OnShared asks for no reward.
  const uint32_t activityId = activity ? activity->ActivityID : 0;
  // The number is captured by value, so the callback uses the activity that was running at the
  // click.
  host.DYShareRecordVideo(IMiniGameLib::Then<const std::string&, const IMiniGameLib::Texts&>::Fn(
      this, [this, activityId](const std::string& error, const auto&) { OnShared(activityId, error); }));
}

void BattleResultUI::OnShared(uint32_t activityId, const std::string& error) {
  if (!error.empty()) return ShowTip(21007063, error);
  ShowDone(21130008);
  // The exchange sets the flag and returns its old value: the first successful share goes on to
  // the request, a second one stops here. Without an activity the test ends before the exchange,
  // and the flag stays false.
  if (activityId == 0 || std::exchange(m_isGetSharedAward, true)) return;
  ShareNetMgr::Instance().ShareSucceedRewardReq(static_cast<int32_t>(activityId), kHost);
}

void BattleResultUI::InitGiveLikeData(const Ref<net::CSRoleBaseShowData>& showData) {
  m_roleBaseShowData = showData;
  m_btnGiveLike->SetActive(static_cast<bool>(showData));
}

void BattleResultUI::OnClickGiveLikeBtn() {
  if (m_roleBaseShowData) Features().LikeTeammate(*m_roleBaseShowData);
}

void BattleResultUI::OnGiveLikeRes(int32_t likeCnt) {
  // The name in the tip is that of the player offered by InitGiveLikeData, so without one there is
  // nothing to show.
  if (!m_roleBaseShowData) return;
  UISys::Mgr().ShowNoTweenWindow<MainGiveLikeTipsUI>([&](Handle<MainGiveLikeTipsUI> window) {
    window->Init(Format("{0}", likeCnt), m_roleBaseShowData->RoleName);
  });
}

void BattleResultUI::OnClickDataBtn() {
  if (!m_finData || !m_chapterCfg) return;
  // Duels compare both sides.
  const bool isDuel = m_chapterCfg->ChapterType == static_cast<int32_t>(ChapterType::CHAPTER_TYPE_PVP);
  // The window for duels is opened by its name and gets no result from here, unlike the one below.
  if (isDuel) return (void)OpenWindow("PvpBattleResultDataUI");
  UISys::Mgr().ShowWindowAsync<BattleResultDataUI>(
      [&](Handle<BattleResultDataUI> window) { window->Init(m_finData); }, false, true);
}

// Leaves the battle whose result this is, also while its next stage loads. After a sweep there is none, and a jump
// begins at once.
void BattleResultUI::LeaveBattle(int32_t jumpId) {
  Close();
  BattleSys& battle = BattleSys::Instance();
  const bool isOwn = battle.IsRunningBattle() && battle.IsOver();  // another one may have begun since
  // A running battle that isn't over belongs to something else and must go on; then only the jump
  // is made, if there is one. With jumpId 0 after a sweep, neither branch runs and the window just
  // closes.
  if (isOwn || ShownBattle().IsVisitMode()) {
    battle.LeaveBattle({.jumpToMain = true, .jumpId = jumpId});
  } else if (jumpId != 0) {
    UIJumpMgr::Instance().JumpUIWithDelay(static_cast<uint32_t>(jumpId), 0);
  }
  // Takes back the subscription that OnCreate made.
  MiniGameSubScribeHelper::RmvSubScribe();
  GameEvent::Get<ICommUI>().OnRefreshMainUIBgmAudio();
}

void BattleResultController::RegUIMessage() {
  GameEvent::AddListener<&BattleResultController::ShowBattleResultUI>(IBattleUI_Event::ShowBattleResultUI, this);
}

// A floor of a tower that was won leads to the next floor without a result, unless the player has given up
// meanwhile.
void BattleResultController::ShowBattleResultUI(Ref<net::CSNotifyFinChapter> result, bool isBattle) {
  const bool goesOn = isBattle && !BattleSys::Instance().HasLeftChapter();
  // The call both asks for the next floor and tells whether one follows. goesOn is tested first,
  // so a sweep or a chapter already left never sends that request.
  if (goesOn && ElementTowerNetMgr::Instance().StartNextChapterReq(result)) return;
  UISys::Mgr().ShowWindowAsync<BattleResultUI>(
      [&](Handle<BattleResultUI> window) { window->InitFrame(result, isBattle); }, true, false);
}

void InGame_battle_result() {
  RegisterWindows<BattleResultUI, BattleResultDataUI>();
  AddController<BattleResultController>();
  // Both hooks look the window up when they are called, not now, and do nothing while it isn't
  // there. Other features can so reach the result without knowing its class.
  Features().LeaveBattleResult = [](uint32_t jumpId) {
    const Handle<BattleResultUI> window = UISys::Mgr().GetWindow<BattleResultUI>();
    if (window) window->OnLeaveBattleJump(static_cast<int32_t>(jumpId));
  };
  Features().OfferLike = [](const Ref<net::CSRoleBaseShowData>& role) {
    if (Handle<BattleResultUI> window = UISys::Mgr().GetWindow<BattleResultUI>()) window->InitGiveLikeData(role);
  };
}
