#include "features/battle/skill_offer/level_up_skills.h"

#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/random_build_ctrl.h"
#include "client/battle/control/battle_net_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/activity.h"
#include "config/rows/chapter.h"
#include "config/rows/function.h"
#include "core/service/vq_bugly.h"
#include "core/util/vq_zunda_util.h"
#include "engine/frame/clock.h"
#include "engine/motion/tween.h"
#include "engine/ui/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/event_trigger.h"
#include "engine/ui/stage.h"
#include "features/battle/skill_offer/skill_offer.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/ui_common_cfg.h"

using ResDef::AdType;
using Frequency = BattleCore::BattleParamFuncIdDef;

namespace {

enum ReRandSkillType : uint32_t { NORMAL_TYPE = 1, AD_TYPE = 2 };
constexpr int32_t kPickSound = 223;

BattleSys& Battles() { return BattleSys::Instance(); }

int32_t SecondsInAll() {
  return ParamConfigMgr::Instance().GetIntParam(ResDef::FuncIdDef::TeamAutoSelectSkillTime);
}
bool AreAdvertsAllowed() { return ShownBattle().Logic() && ShownBattle().Logic()->IsSupportAd(); }

// How often the player may still draw anew, and how often in all.
struct Uses {
  int32_t left = 0, limit = 0;
  std::string Text() const { return G::R(20360141, left, limit); }
};
Uses UsesOf(Frequency key, bool useAd) {
  const BattleCore::BattlePlayer* player = OwnBattlePlayer();
  return player ? Uses{player->GetCurLevelFreqLeftVal(key, useAd), player->GetCurLevelFreqLimitVal(key, useAd)}
                : Uses();
}

void ReportEmpty(const BattleCore::RandomBuildNormalData& offer) {
  VqBugly::ReportException(
      "BattleLvUpRandomSkillUI",
      Format("升级随机出0个技能。 gid:{0}, logicType:{1}, boxLibId:{2}, selectSkillType:{3}, triggerTime:{4}",
             offer.GID, offer.LogicType, offer.BoxLibId, offer.SelectSkillType, offer.TriggerTime.AsFloat()),
      "");
}

}  // namespace

// Teams fight on while one player chooses: his window is smaller, and the field stays in sight.
ModalType BattleLvUpRandomSkillUI::GetModalType() {
  return ShownBattle().IsTeamBattle() ? ModalType::NoneType : ModalType::NormalType;
}

void BattleLvUpRandomSkillUI::BindMemberProperty() {
  m_animData = m_go->Get<BattleLvUpRandomSkillAnimData>();
  EventTrigger& look = m_goHide->GetOrAdd<EventTrigger>();
  look.Down.Add<&BattleLvUpRandomSkillUI::OnPointerDown>(this);
  look.Up.Add<&BattleLvUpRandomSkillUI::OnPointerUp>(this);
}

void BattleLvUpRandomSkillUI::RegisterEvent() {
  AddUIEvent<&BattleLvUpRandomSkillUI::OnAdWatchNotify>(IADLogic_Event::AdWatchNotify);
}

void BattleLvUpRandomSkillUI::OnCreate() {
  constexpr int32_t kOpenSound = 209;
  if (ShownBattle().IsTeamBattle()) {
    constexpr float kSize = 0.78f, kBelowTop = 94;
    Rect& place = *m_rectContainer->GetRect();
    place.AnchorMin = place.AnchorMax = place.Pivot = {0.5f, 1};
    place.Anchored = {0, -kBelowTop};
    m_rectContainer->Scale = {kSize, kSize, 1};
    m_goMask->SetActive(true);
    m_goImgTips->SetActive(false);
    m_goGold->SetActive(false);  // its counter is in sight
  }
  // The window comes by itself: the player may be tapping a button for wishes there.
  for (const auto& button : {m_btnReRandAd, m_btnReRandAdGetAll}) UISys::Mgr().SetNewlyPaid(button->GetNode());
  UIButton::PlaySound(kOpenSound);
  GameEvent::Get<IBattleUI>().OnRandomSkillUIShow();
}

void BattleLvUpRandomSkillUI::OnDestroy() {
  m_pause.LetGo();
  GameEvent::Get<IBattleUI>().OnRandomSkillUIClose();
}

// While the battle goes on, the player may open its panels, and reads them above the cards.
void BattleLvUpRandomSkillUI::OnSortingOrderChg() {
  const UIWindow* battle = ShownBattle().IsTeamBattle() ? UISys::Mgr().GetUIWindowByType("BattleMainUI") : nullptr;
  if (battle) SetSortingOrder(battle->SortingOrder() + 1);
}

void BattleLvUpRandomSkillUI::RefreshUI(const BattleCore::RandomBuildNormalData& offer) {
  if (offer.GID == m_gid) {
    m_reRandGid = 0;  // it wasn't drawn anew
    return;
  }
  if (m_isPicking) return Battles().Offers.ShowLater(offer.GID);
  const bool isFirst = m_gid == 0;
  m_gid = offer.GID;
  m_pause.Hold();
  ShowAll(m_cards, offer.BuildIDs, m_rectItemGrid, m_itemSkill, [&](Card& card, uint32_t build, int32_t place) {
    card.Init(build);
    card.BindClickEvent<&BattleLvUpRandomSkillUI::ClickItem>(this, static_cast<uint32_t>(place));
    card.HideAnimEff();
    if (!isFirst) card.PlayReRand();
  });
  ShowsNews();
  if (isFirst) StartCoroutine("BattleLvUpRandomSkillAppear", Appear(this));
  OnSetReRandStatus();
  const BattleCore::BattlePlayer* player = OwnBattlePlayer();
  m_textGold->SetText(std::to_string(player ? player->Gold() : 0));
  ShowAuto();
  m_btnClose->SetActive(m_cards.empty());
  if (m_cards.empty()) ReportEmpty(offer);
}

Routine BattleLvUpRandomSkillUI::Appear(BattleLvUpRandomSkillUI* self) {
  for (Handle<Card> card : self->m_cards) card->SetActiveAnimGo(false);
  for (size_t i = 0; i < self->m_cards.size(); ++i) {
    self->m_cards[i]->SetActiveAnimGo(true);
    self->m_cards[i]->PlayAppearAnim();
    co_await WaitRealSeconds(self->m_animData->AppearIntervalTime);
  }
  self->ShowsNews();  // whoever still taps his plants takes no card that he hasn't read
}

// --- Taking a skill

void BattleLvUpRandomSkillUI::OnClickCloseBtn() {
  ShownBattle().SelectRandomSkill(m_gid, 0);
  Close();
}

void BattleLvUpRandomSkillUI::ClickItem(Handle<Card> card) {
  if (!card || !TakesTaps()) return;
  m_isPicking = true;
  EndTimer(m_autoTimer);
  ShownBattle().SelectRandomSkill(m_gid, card->EventParam1<uint32_t>());
  UIButton::PlaySound(kPickSound);
  StartCoroutine("BattlelvRandomSkillClick", Pick(this, card));
}

// A team's battle hears of his choice only when the relay has answered. Until then it may tell of the offer again,
// and the same cards would open once more.
bool BattleLvUpRandomSkillUI::IsStillOffered() const {
  const BattleCore::BattlePlayer* player = ShownBattle().IsTeamBattle() ? OwnBattlePlayer() : nullptr;
  return player && player->m_randomBuildCtrl->GetSkillData(m_gid);
}

Routine BattleLvUpRandomSkillUI::Pick(BattleLvUpRandomSkillUI* self, Handle<Card> card) {
  const float scale = self->m_animData->ClickFinalScale, seconds = self->m_animData->ClickScaleAnimTime;
  card->SetActiveAnimGo(true);
  card->PlayClickEff();
  Tween::Cancel(card->m_go.Get());  // as a button it still springs back from the tap
  Tween::Scale(card->m_go.Get(), {scale, scale, scale}, seconds).Unscaled().Start();
  co_await WaitRealSeconds(seconds + self->m_animData->WaitTime);
  const double patience = Clock::UnscaledTime() + 1;
  while (self->IsStillOffered() && Clock::UnscaledTime() < patience) co_await NextFrame();
  self->Close();
}

// --- Drawing other skills

void BattleLvUpRandomSkillUI::OnSetReRandStatus() {
  const AdDataMgr& adverts = AdData();
  const Uses free = UsesOf(Frequency::NormalRandomSkillCnt, false);
  const Uses paid = UsesOf(Frequency::ADRandomSkillCnt, true);
  const Uses all = UsesOf(Frequency::ADGetAllSkillCnt, true);
  const bool isAllowed = AreAdvertsAllowed();
  m_goRerandom->SetActive(free.left > 0);
  m_textRemainCnt->SetText(free.Text());
  m_textRemainAdCnt->SetText(paid.Text());
  // The advert's button takes the place of the one for a free redraw.
  const bool isForOthers =
      isAllowed && free.left <= 0 && paid.left > 0 && adverts.IsCanWatchAD(AdType::AD_TYPE_REFRESH_BATTLE_SKILL);
  const bool isForAll = isAllowed && all.left > 0 && adverts.IsCanWatchAD(AdType::AD_TYPE_GET_ALL_BATTLE_SKILL);
  m_goRerandomAd->SetActive(isForOthers);
  m_goRerandomAdGetAll->SetActive(isForAll);
  UISys::Mgr().SetPaid(m_btnReRandAd->GetNode(), isForOthers);
  UISys::Mgr().SetPaid(m_btnReRandAdGetAll->GetNode(), isForAll);
}

bool BattleLvUpRandomSkillUI::TakesTaps() const { return !IsAnswered() && !AdData().IsBusy(); }
void BattleLvUpRandomSkillUI::OnClickReRandBtn() {
  if (!TakesTaps()) return;
  if (m_autoTimer) CountDown(true);  // nothing is chosen for the player while he waits for other skills
  BattleNetMgr::Instance().BattleFreqLimitReq(ToInt(Frequency::NormalRandomSkillCnt),
                                              Delegate<void()>::Of<&BattleLvUpRandomSkillUI::ReRandFree>(this));
}
void BattleLvUpRandomSkillUI::OnClickReRandAdBtn() { ShowAd(AdType::AD_TYPE_REFRESH_BATTLE_SKILL); }
void BattleLvUpRandomSkillUI::OnClickReRandAdGetAllBtn() {
  if (ShowAd(AdType::AD_TYPE_GET_ALL_BATTLE_SKILL)) UIButton::PlaySound(kPickSound);
}

bool BattleLvUpRandomSkillUI::ShowAd(AdType type) {
  if (!TakesTaps() || !AreAdvertsAllowed()) return false;
  AdData().ShowAd(type, this);
  return true;
}

void BattleLvUpRandomSkillUI::OnAdWatchNotify(AdType type) {
  if (type == AdType::AD_TYPE_REFRESH_BATTLE_SKILL) return ReRand(AD_TYPE);
  if (type != AdType::AD_TYPE_GET_ALL_BATTLE_SKILL || IsAnswered()) return;
  ShownBattle().LearnAllRandomSkill(m_gid);
  Close();
}

void BattleLvUpRandomSkillUI::ReRandFree() { ReRand(NORMAL_TYPE); }

// Asks for other skills. The new offer comes by itself, for which the battle has to run.
void BattleLvUpRandomSkillUI::ReRand(uint32_t type) {
  if (IsAnswered()) return;
  m_reRandGid = m_gid;
  GameEvent::Get<IBattleUI>().OnRandomSkillUIReRand();
  ShownBattle().ReRandSkill(type, m_gid);
  m_pause.LetGo();
}

// --- Players may leave the choice to the game

void BattleLvUpRandomSkillUI::ShowAuto() {
  const auto chapter = Battles().DataMgr.ShownChapter();
  const bool isOffered = (chapter && chapter->IsCanAutoLearnSkill == 1) ||
                         (ShownBattle().IsTeamBattle() &&
                          FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_TEAM_WORK));
  m_toggleAuto->GetNode()->SetActive(isOffered);
  m_toggleAuto->SetIsOnSilently(Battles().Offers.IsAutoSelectSkill());
  CountDown(isOffered && Battles().Offers.IsAutoSelectSkill());
}

void BattleLvUpRandomSkillUI::OnToggleAutoChange(bool isOn) {
  Battles().Offers.SetAutoSelectSkill(isOn);
  CountDown(isOn);
}

void BattleLvUpRandomSkillUI::CountDown(bool isOn) {
  EndTimer(m_autoTimer);
  m_textAutoTip->SetActive(isOn && !m_cards.empty());
  if (!isOn || m_cards.empty()) return;
  m_secondsLeft = SecondsInAll();
  ShowSecondsLeft();
  m_autoTimer = EveryReal<&BattleLvUpRandomSkillUI::OnSecond>("AutoSelectRandomSkill", 1);
}
void BattleLvUpRandomSkillUI::ShowSecondsLeft() {
  constexpr int32_t kLeft = 21001327;
  m_textAutoTip->SetText(G::R(kLeft, m_secondsLeft));
}
// Nothing is chosen for the player while something lies above his seconds, such as a panel, the pause or a
// question, while he watches a video, or waits for other skills. Then his time begins anew.
void BattleLvUpRandomSkillUI::OnSecond() {
  const bool isSeen = Stage::At(MiddleOnScreen(*m_textAutoTip->GetNode())) == m_textAutoTip.Get();
  m_secondsLeft = isSeen && TakesTaps() ? m_secondsLeft - 1 : SecondsInAll();
  ShowSecondsLeft();
  if (m_secondsLeft < 1) ClickItem(AutoCandidate());
}

// The card that is taken by itself: one of the best; cards for plants come first.
Handle<BattleLvUpRandomSkillUIItem> BattleLvUpRandomSkillUI::AutoCandidate() const {
  const auto rank = [](const Card& card) { return std::pair(card.Quality(), card.IsForPlants()); };
  std::vector<Handle<Card>> best;
  for (Handle<Card> card : m_cards) {
    if (!best.empty() && rank(*card) < rank(*best.front())) continue;
    if (!best.empty() && rank(*card) > rank(*best.front())) best.clear();
    best.push_back(card);
  }
  return best[static_cast<size_t>(VqZundaUtil::RandomRangeInt(0, static_cast<int32_t>(best.size())))];
}

// --- While the player holds the eye he sees the battlefield, and nothing is chosen for him

void BattleLvUpRandomSkillUI::OnPointerDown(const PointerEvent&) {
  UICommonCfg::SetAlpha(&m_rectContainer->GetOrAdd<CanvasGroup>(), false);  // so other fingers take no card
  FadeModal(1, 0, {});
  m_toggleAuto->SetIsOn(false);
}
void BattleLvUpRandomSkillUI::OnPointerUp(const PointerEvent&) {
  UICommonCfg::SetAlpha(&m_rectContainer->GetOrAdd<CanvasGroup>(), true);
  FadeModal(0, 1, Delegate<void()>::Of<&BattleLvUpRandomSkillUI::ResetModal>(this));
}
void BattleLvUpRandomSkillUI::FadeModal(float from, float to, Delegate<void()> done) {
  constexpr float kSeconds = 0.3f;
  Tween::Cancel(m_fade);
  m_fade = Tween::Value(m_go.Get(), from, to, kSeconds,
                        Delegate<void(float)>::Of<&BattleLvUpRandomSkillUI::ShowModal>(this))
               .Unscaled()
               .Done(std::move(done))
               .Start();
}
