/*
 * Shows the skills offered during a battle as cards and passes the player's choice back to the
 * battle core. The controller hears of an offer, drops the kinds that belong elsewhere and hands
 * the rest to the window, whose RefreshUI fills the cards. A tap and the end of the automatic
 * countdown both go through ClickItem, which answers with the index of the card and closes the
 * window after a short delay. A reroll keeps the window open until an offer with another GID
 * arrives. m_gid and m_isPicking keep repeated offers and second choices out.
 */
#include "features/skill_offer/skill_offer.h"

#include <algorithm>

#include "base/format.h"
#include "battle/config/build.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/random_build_ctrl.h"
#include "client/battle/control/battle_net_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "config/rows/build.h"
#include "config/rows/param.h"
#include "core/language/ui_text_helper.h"
#include "core/service/vq_bugly.h"
#include "core/time/game_timer.h"
#include "core/util/vq_zunda_util.h"
#include "engine/effects/clips.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/event_trigger.h"
#include "features/skill_offer/skill_offer_ui.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/tables/battle_config_managers.h"
#include "game/tables/build_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/plant_item/skill_item.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

namespace {

constexpr int32_t kOpenSound = 209, kPickSound = 223;
constexpr int32_t kTextLeft = 20360141, kTextAuto = 21001327, kTextOfSet = 21210094;
constexpr float kPickedScale = 1.1f, kPickSeconds = 0.15f, kWaitSeconds = 0.35f, kAppearInterval = 0.08f;
constexpr uint32_t kFlipEffect = 87, kPickEffect = 86, kPickIconEffect = 85;

BattleSys& Battles() { return BattleSys::Instance(); }
BattleCoreSys& Core() { return BattleCoreSys::Instance(); }

}  // namespace

// One of the skills.
struct BattleLvUpRandomSkillUIItem : Bound<BattleLvUpRandomSkillUIItem, BattleLvUpRandomSkillUIItemView,
                                           UIEventItem<BattleLvUpRandomSkillUIItem>> {
  void BindMemberProperty() override { m_skillItem = CreateWidget<SkillItem>(m_itemSkill); }
  // Called again on the same card after a reroll, so each part sets its state both ways. For an
  // unknown build it stops early, and Quality then returns 0.
  void Init(uint32_t buildId) {
    m_build = SkillConfigMgr::Instance().GetBuildConfig(buildId);
    if (!m_build) return;
    m_skillItem->Init(m_build, false, false, true);
    ShowDescription();
    m_textSkillName->SetText(m_build->Name);
    const int32_t quality = static_cast<int32_t>(m_build->ShowQuality);
    m_textSkillName->OutlineColor =
        UICommonCfg::ParseColor(UICommonCfg::GetBuildNameQualityOutline(quality, true));
    m_imgBkg->SetSprite(UICommonCfg::GetBuildQualityImgName(quality, true));
    m_imgSkillNameBg->SetSprite(UICommonCfg::GetBuildQualityNameBgImg(quality, true));
    ShowPlant();
    ShowFetter();
  }
  uint32_t Quality() const { return m_build ? m_build->ShowQuality : 0; }
  void SetActiveAnimGo(bool isActive) { m_goAnim->SetActive(isActive); }
  void Play(std::string_view clip) { m_goAnim->Get<Clips>()->SetTrigger(clip); }
  void PlayEffect(uint32_t effect) { CreateUIEffect(effect, m_tfEffFrame); }
  void PlayClickEff() {
    CreateUIEffect(kPickIconEffect, m_skillItem->m_go);
    PlayEffect(kPickEffect);
  }

 private:
  // Lines break where numbers and their signs stay together.
  void ShowDescription() {
    // The breaks depend on the width that the text node has at this moment, so the layout must
    // already have sized it.
    const int32_t width = static_cast<int32_t>(m_textDesc->GetNode()->Size().x);
    const std::string text = Format(m_build->Desc, m_build->DescVal);
    m_textDesc->SetText(
        UITextHelper::GetFormatText(text, static_cast<int32_t>(m_textDesc->Size), width, width + 15));
  }

  // The set of builds that the player collects, when this one would count towards it.
  void ShowFetter() {
    const BattleCore::BattlePlayer* player = Core().GetCurBattlePlayer();
    const BattleCore::GPSkillTempData* state = player ? player->m_GPSkillTempData.get() : nullptr;
    const auto set = state && state->m_buildFetterCfg
                         ? BuildFetterCfgMgr::Instance().GetBuildFetterCfg(state->m_buildFetterCfg->FetterID)
                         : nullptr;
    // True only if the build meets the set's condition and isn't among those already collected; a
    // build that is already in would add nothing.
    const bool counts =
        set && BuildFetterCfgMgr::Instance().CheckCurBuildIDIsValidInCond(set->BuildConLibID, m_build->BuildID) &&
        !state->m_fetterInCondBuilds.Contains(m_build->BuildID);
    m_goBuildFetterGroup->SetActive(counts);
    if (!counts) return;
    m_imgBuildFetterIcon->SetSprite(set->Icon);
    m_textBuildFetterName->SetText(G::R(kTextOfSet, set->Title));
  }

  // The plant that it is for, and how many of them fight.
  void ShowPlant() {
    // An id of 0 means that the skill belongs to no plant, and then both the head and the number
    // are hidden.
    const int32_t itemId = static_cast<int32_t>(m_build->RelevanceID);
    const auto item = itemId != 0 ? BattlePlantCfgMgr::Instance().GetItemCfg(itemId) : nullptr;
    const BattleCore::BattlePlayer* player = Core().GetCurBattlePlayer();
    const bool isShown = item && item->LinkPlantID != 0 && player;
    m_tfActor->SetActive(isShown);
    m_textActorNum->SetActive(isShown);
    if (!isShown) return;
    // Created at the first need and kept, because the card is filled again after each reroll.
    if (!m_commHeadItem) m_commHeadItem = CreateWidgetByType<CommHeadItem>(m_tfActor);
    m_commHeadItem->RefreshPlantSimpleData(item->LinkPlantID);
    m_textActorNum->SetText(Format("x{0}", player->m_plantMgr->GetFightPlantCount(item->LinkPlantID)));
  }

  Ptr<const ResDef::BuildConfig> m_build;
  Handle<SkillItem> m_skillItem;
  Handle<CommHeadItem> m_commHeadItem;
};

struct BattleLvUpRandomSkillUI : Bound<BattleLvUpRandomSkillUI, BattleLvUpRandomSkillUIView, UIWindow> {
  using Card = BattleLvUpRandomSkillUIItem;

  // In a team the battle goes on beside it.
  static bool StopsBattle() {
    // Both team modes answer false. That removes the modal layer in GetModalType and makes
    // automatic choice available whatever the chapter says in ShowAuto.
    const auto type = Core().GetCurBattleLevelLogicType();
    return type != BattleCore::BattleLevelLogicType::TeamworkType &&
           type != BattleCore::BattleLevelLogicType::TeamHellType;
  }
  ModalType GetModalType() override { return StopsBattle() ? ModalType::NormalType : ModalType::NoneType; }
  bool IsFixedUI() override { return true; }
  bool IsCanClear() override { return false; }

  void BindMemberProperty() override {
    EventTrigger& look = m_goHide->GetOrAdd<EventTrigger>();
    look.Down.Add<&BattleLvUpRandomSkillUI::OnPointerDown>(this);
    look.Up.Add<&BattleLvUpRandomSkillUI::OnPointerUp>(this);
  }
  // Offers are numbered anew in each battle, so none outlives its own.
  void RegisterEvent() override {
    AddUIEvent<&BattleLvUpRandomSkillUI::OnBattleLeft>(IBattleUI_Event::CloseAllBattleUI);
    AddUIEvent<&BattleLvUpRandomSkillUI::Close>(IBattleLogicEvent_Event::OnBattleFinish);
  }
  void OnCreate() override {
    UIButton::PlaySound(kOpenSound);
    GameEvent::Get<IBattleUI>().OnRandomSkillUIShow();
  }
  // The timer calls into this window, so it must be gone before the window is. The pause is
  // released here too, so that every way of closing lets the battle go on.
  void OnDestroy() override {
    GameTimerMgr::Instance().DestroyTimer(m_autoTimer);
    m_pause.LetGo();
    GameEvent::Get<IBattleUI>().OnRandomSkillUIClose();
  }

  // The same offer comes again and again until it is answered.
  void RefreshUI(const BattleCore::RandomBuildNormalData& offer) {
    // Filling the cards anew for the same GID would restart the countdown each time. After a pick
    // the window is about to close, so a later offer isn't taken either.
    if (offer.GID == m_gid || m_isPicking) return;
    // A GID of 0 stands for no offer yet. The first offer makes the cards appear one by one; later
    // ones flip the cards that are there.
    const bool isFirst = m_gid == 0;
    m_gid = offer.GID;
    // Taken for each new offer, because ReRand has let go of it in between.
    m_pause.Hold();
    AdjustIconNum(m_cards, static_cast<int32_t>(offer.BuildIDs.size()), m_rectItemGrid, m_itemSkill);
    for (size_t i = 0; i < m_cards.size(); ++i) {
      m_cards[i]->Init(offer.BuildIDs[i]);
      // The index is bound to the card, since the battle core expects the position in the offer
      // and not the id of the build.
      m_cards[i]->BindClickEvent<&BattleLvUpRandomSkillUI::ClickItem>(this, static_cast<uint32_t>(i));
      if (isFirst) continue;
      m_cards[i]->Play("FanPai");
      m_cards[i]->PlayEffect(kFlipEffect);
    }
    if (isFirst) StartCoroutine("BattleLvUpRandomSkillAppear", Appear(this));
    ShowReRand();
    ShowAuto();
    // Closing without a choice is possible only when there is nothing to choose; otherwise the
    // player has to pick a card.
    m_btnClose->SetActive(m_cards.empty());
    if (m_cards.empty()) ReportEmpty(offer);
  }

  void OnClickCloseBtn() {
    // The offer is answered even though it is empty, with index 0, so that it doesn't stay open in
    // the core.
    Core().SelectRandomSkill(m_gid, 0);
    Close();
  }
  void OnClickReRandBtn() {
    if (m_isPicking) return;
    const auto key = ToInt(ResDef::BattleParamFuncIdDef::NormalRandomSkillCnt);
    // The reroll is counted against a limit first; ReRand is handed over as the callback and isn't
    // called directly.
    BattleNetMgr::Instance().BattleFreqLimitReq(key, Delegate<void()>::Of<&BattleLvUpRandomSkillUI::ReRand>(this));
  }
  void OnToggleAutoChange(bool isOn) {
    Battles().Offers.SetAutoSelectSkill(isOn);
    CountDown(isOn);
  }

 private:
  void OnBattleLeft(bool) { Close(); }
  static Routine Appear(BattleLvUpRandomSkillUI* self) {
    // All cards are hidden before the first wait, or the later ones would be visible ahead of
    // their turn. They then start 0.08 s apart in real time: three cards at 0, 0.08 and 0.16 s.
    for (Handle<Card> card : self->m_cards) card->SetActiveAnimGo(false);
    for (size_t i = 0; i < self->m_cards.size(); ++i) {
      self->m_cards[i]->SetActiveAnimGo(true);
      self->m_cards[i]->Play("Appear");
      co_await WaitRealSeconds(kAppearInterval);
    }
  }

  void ClickItem(Handle<Card> card) {
    if (m_isPicking || !card) return;
    // Set before anything else and never reset: from here on taps, rerolls and new offers are
    // refused until the window closes.
    m_isPicking = true;
    GameTimerMgr::Instance().DestroyTimer(m_autoTimer);
    Core().SelectRandomSkill(m_gid, card->EventParam1<uint32_t>());
    UIButton::PlaySound(kPickSound);
    card->PlayClickEff();
    const Vec3 picked(kPickedScale, kPickedScale, kPickedScale);
    // Unscaled, like the timer below, so that both run even while battle time stands still. The
    // card grows for 0.15 s and the window closes after 0.35 s, which leaves the result visible
    // for a moment.
    Tween::Scale(card->m_go.Get(), picked, kPickSeconds).Unscaled().Start();
    GameTimerMgr::Instance().CreateUnscaleOnceTimer("BattlelvRandomSkillClick", kWaitSeconds,
                                                    GameTimerAction::Of<&BattleLvUpRandomSkillUI::Close>(this));
  }

  // The new offer comes by itself.
  void ReRand() {
    constexpr uint32_t kNormalType = 1;
    GameEvent::Get<IBattleUI>().OnRandomSkillUIReRand();
    Core().ReRandSkill(kNormalType, m_gid);
    // The battle has to move on for the new offer to arrive; RefreshUI then holds it again.
    m_pause.LetGo();
  }
  void ShowReRand() {
    const BattleCore::BattlePlayer* player = Core().GetCurBattlePlayer();
    const auto key = BattleCore::BattleParamFuncIdDef::NormalRandomSkillCnt;
    const int32_t left = player ? player->GetCurLevelFreqLeftVal(key, false) : 0;
    m_goRerandom->SetActive(left > 0);
    // A positive number implies a player, as it is 0 without one, so the pointer can be used here.
    if (left > 0) m_textRemainCnt->SetText(G::R(kTextLeft, left, player->GetCurLevelFreqLimitVal(key, false)));
  }

  // Players may leave the choice to the game.
  void ShowAuto() {
    const auto chapter = Battles().DataMgr.ChapterCfg;
    const auto row = chapter ? LevelCfgMgr::Instance().GetChapterCfg(chapter->ChapterID) : nullptr;
    // In a team the choice is offered in any case; elsewhere the chapter's row must allow it, and
    // a missing chapter or row counts as no.
    const bool isOffered = !StopsBattle() || (row && row->IsCanAutoLearnSkill == 1);
    m_toggleAuto->GetNode()->SetActive(isOffered);
    // Set silently, because a normal change would run OnToggleAutoChange, which saves the setting
    // and starts a countdown even where none is offered.
    m_toggleAuto->SetIsOnSilently(Battles().Offers.IsAutoSelectSkill());
    CountDown(isOffered && Battles().Offers.IsAutoSelectSkill());
  }
  void CountDown(bool isOn) {
    // Stopping the old timer first means that there is never more than one, however often this is
    // called.
    GameTimerMgr::Instance().DestroyTimer(m_autoTimer);
    m_textAutoTip->SetActive(isOn && !m_cards.empty());
    // Without cards no countdown starts, and AutoCandidate relies on that: it indexes its list
    // without checking for an empty one.
    if (!isOn || m_cards.empty()) return;
    m_secondsLeft = ParamConfigMgr::Instance().GetIntParam(ResDef::FuncIdDef::TeamAutoSelectSkillTime);
    m_textAutoTip->SetText(G::R(kTextAuto, m_secondsLeft));
    m_autoTimer = GameTimerMgr::Instance().CreateUnscaleLoopTimer(
        "AutoSelectRandomSkill", 1, GameTimerAction::Of<&BattleLvUpRandomSkillUI::OnSecond>(this));
  }
  void OnSecond() {
    // Starting from 5, the ticks show 4, 3, 2, 1 and 0, and the choice falls with the 0. ClickItem
    // then destroys the timer.
    m_textAutoTip->SetText(G::R(kTextAuto, --m_secondsLeft));
    if (m_secondsLeft < 1) ClickItem(AutoCandidate());
  }
  // One of the best.
  Handle<Card> AutoCandidate() const {
    // Keeps all cards that share the highest quality so far. Qualities 2, 4, 3, 4 give {2}, then
    // {4}, skip the 3 and end with both 4s, between which chance decides.
    std::vector<Handle<Card>> best;
    for (Handle<Card> card : m_cards) {
      if (!best.empty() && card->Quality() < best.front()->Quality()) continue;
      if (!best.empty() && card->Quality() > best.front()->Quality()) best.clear();
      best.push_back(card);
    }
    return best[static_cast<size_t>(VqZundaUtil::RandomRangeInt(0, static_cast<int32_t>(best.size())))];
  }

  // While the player holds the eye he sees the battlefield, and nothing is chosen for him.
  void OnPointerDown(const PointerEvent&) {
    // Made transparent and not deactivated, so the window stays alive and OnPointerUp merely
    // restores the alpha.
    m_rectContainer->GetOrAdd<CanvasGroup>().Alpha = 0;
    SetModalAlphaImmediatly(0);
    // Not silent, unlike in ShowAuto: the change goes through OnToggleAutoChange, which saves the
    // setting as off and stops the countdown. Letting go of the eye doesn't turn it on again.
    m_toggleAuto->SetIsOn(false);
  }
  void OnPointerUp(const PointerEvent&) {
    m_rectContainer->GetOrAdd<CanvasGroup>().Alpha = 1;
    ResetModalAlpha();
  }

  static void ReportEmpty(const BattleCore::RandomBuildNormalData& offer) {
    VqBugly::ReportException(
        "BattleLvUpRandomSkillUI",
        Format("升级随机出0个技能。 gid:{0}, logicType:{1}, boxLibId:{2}, selectSkillType:{3}, triggerTime:{4}",
               offer.GID, offer.LogicType, offer.BoxLibId, offer.SelectSkillType, offer.TriggerTime.AsFloat()),
        "");
  }

  BattlePause m_pause;
  std::vector<Handle<Card>> m_cards;
  uint32_t m_gid = 0;
  bool m_isPicking = false;
  Handle<GameTimer> m_autoTimer;
  int32_t m_secondsLeft = 0;
};

void SkillOfferUIController::RegUIMessage() {
  GameEvent::AddListener<&SkillOfferUIController::ShowRandomSkillUI>(IBattleUI_Event::ShowRandomSkillUI, this);
}

// Other kinds of offers have windows of their own.
void SkillOfferUIController::ShowRandomSkillUI(const BattleCore::RandomBuildNormalData* offer) {
  // Offers from both sources look alike to the window; any other type is left without a reaction
  // here.
  constexpr int32_t kRandomSelect = 1, kDropBox = 2;
  if (offer->SelectSkillType != kRandomSelect && offer->SelectSkillType != kDropBox) return;
  UISys::Mgr().ShowNoTweenWindow<BattleLvUpRandomSkillUI>(
      [offer](Handle<BattleLvUpRandomSkillUI> window) { window->RefreshUI(*offer); });
}

// Makes the window class and its controller known; the controller starts to listen only when its
// RegUIMessage is called.
void InGame_skill_offer() {
  RegisterWindows<BattleLvUpRandomSkillUI>();
  AddController<SkillOfferUIController>();
}
