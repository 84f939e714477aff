#include "features/battle/merge_board/board_buttons.h"

#include "battle/board/battle_merge_mgr.h"
#include "battle/board/battle_wish_item_mgr.h"
#include "battle/core/battle.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_view.h"
#include "client/audio/audio_sys.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/activity.h"
#include "core/package/base_config_info.h"
#include "engine/effects/clips.h"
#include "engine/frame/clock.h"
#include "engine/motion/tween.h"
#include "features/battle/hud/watch_ad_data.h"
#include "features/battle/merge_board/merge_board.h"
#include "features/battle/merge_board/wish_pool.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/save/save_records.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"
#include "ui/effect/replay.h"
#include "ui/look/price_look.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

using BattleCore::BattlePlayer;
using ResDef::AdType;
using Freq = BattleCore::BattleParamFuncIdDef;

namespace {

bool SupportsAdverts() { return ShownBattle().Logic() && ShownBattle().Logic()->IsSupportAd(); }
bool IsInAmerica() { return BaseConfigInfo::LocalAreaType == LocalAreaType::US; }

// How often the player may still watch an advert for this, and how often in all.
struct AdvertCount {
  int32_t levelLeft = 0, chapterLeft = 0, chapterLimit = 0;
  explicit AdvertCount(Freq id) {
    const BattlePlayer* player = OwnBattlePlayer();
    if (!player || !AdData().CheckADIsOpen()) return;
    levelLeft = player->GetCurLevelFreqLeftVal(id, true);
    chapterLeft = player->GetChapterFreqLeftVal(id, true);
    chapterLimit = player->GetChapterFreqLimitVal(id, true);
  }
};

// Whether an advert can give the player gold now.
bool IsGoldOffered() {
  return SupportsAdverts() && AdvertCount(Freq::ADGetBattleCurrency).levelLeft > 0 &&
         AdData().GetADRemainCnt(AdType::AD_TYPE_BATTLE_GET_CURRENCY) > 0;
}

Routine SendLessTime() {
  co_await EndOfFrame();
  ShownBattle().GoldNotEnoughChgTime();
}

}  // namespace

void MergeBoardButtons::Init(BattleMergeUIWidget& board) {
  m_board = &board;
  UICommonCfg::SetAreaTypeFit(m_textADRefreshCnt, true, true);
  UICommonCfg::SetAreaTypeFit(m_textRefreshTips, true, true);
  RefreshBtn();
  RefreshChip();
  RefreshButtonLayout();
}

void MergeBoardButtons::RegisterEvent() {
  using Self = MergeBoardButtons;
  using L = IBattleLogicEvent_Event;
  AddUIEvent<&Self::OnGameplayStart>(L::OnGameplayStart);
  AddUIEvent<&Self::RefreshBtn>(L::OnAwaitingItemChg);
  AddUIEvent<&Self::OnLevelStageChg>(L::OnLevelStageChg);
  AddUIEvent<&Self::RefreshRefreshBtn>(L::OnGoldChange);
  AddUIEvent<&Self::RefreshRefreshBtn>(L::OnRefreshRequiredGoldChg);
  AddUIEvent<&Self::RefreshRefreshBtn>(L::OnFreeRefrshIemCntChange);
  AddUIEvent<&Self::RefreshRefreshBtn>(L::OnInfiniteSunEffectStateChg);
  AddUIEvent<&Self::OnInfiniteSunEffectTimeChg>(L::OnInfiniteSunEffectTimeChg);
  AddUIEvent<&Self::RefreshChip>(L::OnChipChange);
  AddUIEvent<&Self::RefreshChip>(L::OnFreeWishSucc);
  AddUIEvent<&Self::OnAdWatchNotify>(IADLogic_Event::AdWatchNotify);
  AddUIEvent<&Self::HideBattleWishPoolWidget>(IBattleUI_Event::HideBattleWishPoolWidget);
}

void MergeBoardButtons::OnGameplayStart() {
  m_hasSendGoldNotEnoughChgTimeCmd = false;
  RefreshBtn();
  RefreshChip();
}

// While the player drags a piece that opens cells, the buttons for new items make room.
void MergeBoardButtons::OnUpdate() {
  const bool isEditorGridMode = m_board->IsEditorGridMode();
  if (std::exchange(m_isEditorGridMode, isEditorGridMode) != isEditorGridMode) RefreshBtn();
  m_price.Update();
  // New items would take the place of a plant that he has won and not seen yet.
  m_btnRefresh->Interactable = m_btnRefreshByAD->Interactable =
      !m_wishPoolWidget || !m_wishPoolWidget->IsWinHidden();
  if (!m_btnRefresh->Interactable) m_board->KeepWaiting();  // so would those that he has asked for before
}

void MergeBoardButtons::RefreshBtn() {
  m_btnRefresh->SetActive(!m_isEditorGridMode);
  RefreshADBtn();
  RefreshRefreshBtn();
  RefreshButtonLayout();
}

void MergeBoardButtons::RefreshADBtn() {
  constexpr int32_t kRefresh = 20100014;
  const bool isReplica =
      ShownBattle().GetCurBattleLevelLogicType() == BattleCore::BattleLevelLogicType::ReplicaType;
  const AdvertCount count(isReplica ? Freq::ReplicaAdRandomBagItem : Freq::ADRandomBagItem);
  m_textADRefreshCnt->SetText(G::R(kRefresh, count.chapterLeft, count.chapterLimit));
  const bool isOffered = SupportsAdverts() && count.levelLeft > 0;
  if (!isOffered && m_btnRefreshByAD->GetNode()->ActiveSelf()) m_price.Restart();  // the other button moves there
  m_btnRefreshByAD->SetActive(isOffered && !m_isEditorGridMode);
}

// --- The face of the refresh button

void MergeBoardButtons::ShowFace(bool hasAdvert, bool hasPrice, float size) {
  m_goRefreshAD->SetActive(hasAdvert);
  m_goRefreshRight->SetActive(hasPrice);
  m_textRefresh->Size = size;
  UISpriteHelper::SetSprite(m_btnRefresh->GetNode()->Get<Image>(), hasPrice ? "btn_blue" : "btn_green");
}
void MergeBoardButtons::ShowPrice(const std::string& price, bool isEnough) {
  m_textRefreshGoldNum->SetText(price);
  ShowPayable(*m_textRefreshGoldNum, isEnough);
}

// Comes while a skill makes new items free, and once more when that is over: he may still be tapping for those.
void MergeBoardButtons::OnInfiniteSunEffectTimeChg() {
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player || GetGPSkillInfiniteSunCDTime(*player).isOn) return;
  m_price.Restart();
  m_board->KeepWaiting();
}

void MergeBoardButtons::RefreshRefreshBtn() {
  constexpr int32_t kForFree = 21210011;
  constexpr float kLarge = 34, kBesideAdvert = 30, kAmericanLarge = 28, kAmericanBesideAdvert = 18;
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player) return;
  if (GetGPSkillInfiniteSunCDTime(*player).isOn) {
    ShowFace(false, true, m_textRefresh->Size);
    UISpriteHelper::SetSprite(m_btnRefresh->GetNode()->Get<Image>(), "btn_green");
    return ShowPrice(TextConfigMgr::GetText(kForFree), true);
  }
  if (player->m_mergeMgr->FreeRefreshCnt() > 0) return ShowFace(false, false, kLarge);
  const int32_t price = player->m_mergeMgr->RefreshRequiredGold();
  const bool isEnough = player->Gold() >= price, hasAdvert = !isEnough && IsGoldOffered();
  const float american = hasAdvert ? kAmericanBesideAdvert : kAmericanLarge;
  ShowFace(hasAdvert, true, IsInAmerica() ? american : hasAdvert ? kBesideAdvert : kLarge);
  ShowPrice(std::to_string(price), isEnough);
  if (!isEnough) AskForLessTime(hasAdvert);
}

// A player without gold has nothing left to prepare: if his settings say so, the monsters come earlier. On a belt
// nothing is refreshed, so it doesn't apply.
void MergeBoardButtons::AskForLessTime(bool hasAdvert) {
  if (!m_board->m_rectBkg->ActiveSelf()) return;
  const bool isHelped = hasAdvert && AdFreeCardDataMgr::Instance().IsInCardTime();
  const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
  if (isHelped || !level || m_hasSendGoldNotEnoughChgTimeCmd || ShownBattle().IsMultiPlayerBattle()) return;
  const float least = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::GoldNotEnoughChgTime);
  const bool isWanted = SavedSetting(SystemSaveData::goldNotEnoughChgTime) > 0;
  if (level->LeftPrepareTime.AsFloat() <= least || !isWanted) return;
  m_hasSendGoldNotEnoughChgTimeCmd = true;
  StartCoroutine("SendGoldNotEnoughChgTimeCmd", SendLessTime());
}

// The buttons stand side by side: the place of each depends on which others are there.
void MergeBoardButtons::RefreshButtonLayout() {
  const bool hasSlot = m_btnSlot->GetNode()->ActiveSelf(), hasAdvert = m_btnRefreshByAD->GetNode()->ActiveSelf(),
             hasRefresh = m_btnRefresh->GetNode()->ActiveSelf();
  float advert = -65, refresh = 213;
  if (hasRefresh && !hasAdvert) {
    refresh = 0;
  } else if (hasRefresh && !hasSlot) {
    advert = -159.5f;
    refresh = 159.5f;
  }
  m_btnRefreshByAD->GetNode()->SetPosition({advert, 0, 0});
  m_btnRefresh->GetNode()->SetPosition({refresh, 0, 0});
}

// --- Taps

void MergeBoardButtons::OnClickRefreshBtn() {
  constexpr int32_t kNotEnoughGold = 21001325, kSysSoundRefreshClick = 214;
  const float interval = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::BattleMainRefreshBtnInvite);
  if (m_oldRefreshTime >= 0 && Clock::UnscaledTime() <= m_oldRefreshTime + interval) return;
  if (m_board->HasUnseen() || (m_price && m_goRefreshRight->ActiveSelf())) return;
  m_oldRefreshTime = Clock::UnscaledTime();
  AudioSys::GameMgr().PlayAudioEffect(kSysSoundRefreshClick);
  m_board->PutDraggedBack();
  if (ShownBattle().CheckBattleGoldEnough()) return m_board->ReplaceWaiting();
  if (!IsGoldOffered()) return ShowTip(kNotEnoughGold);
  GameEvent::Get<IBattleUI>().ShowBattleADTip({.AdType = AdType::AD_TYPE_BATTLE_GET_CURRENCY});
}

void MergeBoardButtons::OnClickRefreshByADBtn() {
  m_board->PutDraggedBack();
  GameEvent::Get<IBattleUI>().ShowBattleADTip({.AdType = AdType::AD_TYPE_BATTLE_RANDOM_BAG});
}
void MergeBoardButtons::OnAdWatchNotify(AdType type) {
  if (type == AdType::AD_TYPE_BATTLE_RANDOM_BAG) ShownBattle().WatchADRandomItems();
}

// The refresh button lights up for a moment when the stage has changed and there is gold for it. A chapter
// begins with what the player has kept from an earlier battle: nothing invites him to throw that away.
void MergeBoardButtons::OnLevelStageChg() {
  constexpr uint32_t kEffectRefreshBtnLight = 148;
  constexpr float kSeconds = 2.42f;
  if (!ShownBattle().CheckBattleGoldEnough()) return;
  if (ShownBattle().CurIsFirstStage() && !OwnBattlePlayer()->CreateParam().BattleSavePlantData.empty()) return;
  Replay(m_effGoRefreshBtn, kEffectRefreshBtnLight, m_tfRefreshEff);
  if (!m_effGoRefreshBtn) return;
  Node* light = m_effGoRefreshBtn->m_GoObj();
  Tween::Cancel(light);
  Tween::Value(light, 0, 1, kSeconds, {})
      .Done(Delegate<void()>::Of<&MergeBoardButtons::HideRefreshLight>(this))
      .Start();
}

// --- The wish pool

bool MergeBoardButtons::RefreshChipState() {
  const BattlePlayer* player = OwnBattlePlayer();
  const bool isOpen = player && ShownBattle().Logic() && ShownBattle().Logic()->IsWishPoolOpen();
  const bool canWish =
      isOpen && (player->m_wishItemMgr->IsChipEnoughToWish() || player->m_wishItemMgr->CanFreeWish());
  m_goWishGlow->SetActive(canWish);
  m_goSlotEff->SetActive(canWish);
  Clips& clips = *m_tfSlotEff->Get<Clips>();
  if (canWish && clips.Playing().empty()) clips.Play("Call");
  if (!canWish) clips.StopAll();
  return isOpen;
}

void MergeBoardButtons::RefreshChip() {
  const bool isOpen = RefreshChipState();
  if (m_btnSlot->GetNode()->ActiveSelf() != isOpen) {
    m_btnSlot->SetActive(isOpen);
    RefreshButtonLayout();
  }
  GameEvent::Get<IBattleUI>().OnRefreshWishPoolIsOpen(isOpen);
}

void MergeBoardButtons::OnClickSlotBtn() {
  constexpr int32_t kNoWishesHere = 20100027, kSysSoundOpenXuYuan = 227;
  if (!ShownBattle().Logic()) return;
  if (!ShownBattle().Logic()->IsWishPoolOpen()) return ShowTip(kNoWishesHere);
  if (!m_wishPoolWidget) {
    m_wishPoolWidget = m_board->CreateWidgetByType<BattleWishPoolWidget>(m_board->m_tfWishPool);
    m_wishPoolWidget->InitStaticEffTrans(m_board->m_rectWishEff);
  }
  m_board->m_tfWishPool->SetActive(true);
  m_wishPoolWidget->Refresh();
  m_btnSlot->Interactable = false;
  AudioSys::GameMgr().PlayAudioEffect(kSysSoundOpenXuYuan);
}

void MergeBoardButtons::HideBattleWishPoolWidget() {
  m_board->m_tfWishPool->SetActive(false);
  if (m_wishPoolWidget) m_wishPoolWidget->SetVisibleState(false);
  m_btnSlot->Interactable = true;
}
