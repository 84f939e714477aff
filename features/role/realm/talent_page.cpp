#include "config/rows/talent.h"
#include "engine/motion/tween.h"
#include "features/role/realm/realm_pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/ITalentUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/talent_config_mgr.h"
#include "game/text/tips.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/ui_sys.h"

using ResDef::FuncType;

namespace {
constexpr float kGrowTime = 0.3f;

// Shows a part of the path; it is lit when it leads on from an active talent.
void ShowLink(Handle<Image> link, bool isThere, bool isLit) {
  link->SetActive(isThere);
  UISpriteHelper::SetSprite(link, isLit ? "path_on" : "path_off");
}

void ShowTalent(auto& item, const auto& talent) {
  UISys::Mgr().ShowWindowAsync<TalentLevelUpTipsUI>(
      [&](Handle<TalentLevelUpTipsUI> tip) { tip->Init(talent, *item.m_btnIcon->GetNode()); });
}

// Leads the player to what he lacks for a talent that his level allows. False: nothing, or he is too low for it.
template <class Row>
bool TellMissingPrice(Ptr<const Row> talent) {
  if (!talent || !CurPlayer() || CurPlayer()->Level() < talent->LevelLimt) return false;
  return !ActorHelper::CheckItemEnough(static_cast<uint32_t>(talent->CostItemID),
                                       static_cast<uint32_t>(talent->CostItemCount), true) ||
         !ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(talent->CostCurrencyType),
                                           static_cast<uint32_t>(talent->CostCurrencyNum), true);
}

// The burst of a talent that has just been activated goes on while the list is filled anew.
void PlayUnlock(Handle<Node> place, Handle<UIEffectGo> burst) {
  place->SetActive(true);
  if (burst) burst->ReplayEffect();
}
}  // namespace

// --- a talent on the path

void LevelTalentItem::RegisterEvent() {
  AddMoneyEvent<&LevelTalentItem::ShowRed>();
  AddUIEvent<&LevelTalentItem::OnUnlocked>(IActorLogicEvent_Event::UpdateNormalTalentData);
  AddUIEvent<&LevelTalentItem::HideUnlock>(ITalentUI_Event::OnTalentPageHide);
}
void LevelTalentItem::OnCreate() {
  CreateUIEffect(EffectTalentCanUnLock, m_goCanUnlock);
  m_unlockEffect = CreateUIEffect(EffectTalentUnLock, m_goUnlock);
}

void LevelTalentItem::Init(const ResDef::NormalTalentConfig& talent, int32_t row, int32_t place) {
  if (std::exchange(m_talent, &talent) != &talent) HideUnlock();
  constexpr float kWidth = 144;
  const bool isBack = row % 2 != 0;  // every other row runs from right to left
  m_go->GetRect()->Anchored.x = kWidth * static_cast<float>(isBack ? 3 - place : place - 1);
  m_textID->SetText(std::to_string(talent.TalentID));
  const bool isActive = Talents().isUnLockedNormalTalent(talent.TalentID);
  UISpriteHelper::SetSprite(m_imgIcon, isActive ? talent.TalentIcon : talent.PreTalentIcon);
  m_imgIcon->SetGray(!isActive);
  m_btnIcon->GetNode()->Get<Image>()->SetGray(!isActive);
  ShowLinks(row, place);
  ShowRed();
}
void LevelTalentItem::ShowLinks(int32_t row, int32_t place) {
  const uint32_t id = m_talent->TalentID;
  const bool isActive = Talents().isUnLockedNormalTalent(id);
  ShowLink(m_imgNext, place != 3, isActive);
  float& at = m_imgNext->GetNode()->GetRect()->Anchored.x;
  at = row % 2 != 0 ? -std::abs(at) : std::abs(at);
  ShowLink(m_imgIn, place == 1 && row > 0, Talents().isCanUnLockedNormalTalent(id));
  ShowLink(m_imgOut, place == 3 && row + 1 != TalentTables().GetTalentCount(), isActive);
}
void LevelTalentItem::ShowRed() {
  const bool isDue = m_talent && Talents().CanActivate(*m_talent);
  m_tfRedPoint->SetActive(isDue);
  m_goCanUnlock->SetActive(isDue);
}
void LevelTalentItem::OnUnlocked(uint32_t) {
  if (m_talent && m_talent->TalentID == Talents().NormalTalentID()) PlayUnlock(m_goUnlock, m_unlockEffect);
}
void LevelTalentItem::OnClickIconBtn() { ShowTalent(*this, *m_talent); }

// --- a special talent

void SpecialTalentItem::RegisterEvent() {
  AddMoneyEvent<&SpecialTalentItem::ShowRed>();
  AddUIEvent<&SpecialTalentItem::OnUnlocked>(IActorLogicEvent_Event::UpdateSpecialTalentData);
  AddUIEvent<&SpecialTalentItem::HideUnlock>(ITalentUI_Event::OnTalentPageHide);
}
void SpecialTalentItem::OnCreate() {
  CreateUIEffect(EffectSpecialTalentCanUnLock, m_goCanUnlock);
  m_unlockEffect = CreateUIEffect(EffectSpecialTalentUnLock, m_goUnlock);
}

void SpecialTalentItem::Init(Ptr<const ResDef::SpecialTalentConfig> talent, int32_t row) {
  if (std::exchange(m_talent, talent) != talent) HideUnlock();
  m_btnIcon->SetActive(talent != nullptr);
  ShowRed();
  if (talent) {
    const uint32_t id = talent->SPTalentID;
    const bool isActive = Talents().isUnLockedSpecialTalent(id);
    UISpriteHelper::SetSprite(m_imgIcon, isActive ? talent->TalentIcon : talent->PreTalentIcon);
    m_imgIcon->SetGray(!isActive);
    UISpriteHelper::SetSprite(m_btnIcon->GetNode()->Get<Image>(), isActive ? "btn_violet" : "btn_grey");
    ShowLink(m_imgIn, row > 0, Talents().isCanUnLockedSpecialTalent(id));
    ShowLink(m_imgOut, row + 1 != TalentTables().GetTalentCount(), isActive);
  } else {
    const auto before = TalentTables().GetPreTalentConfigByLevel(static_cast<uint32_t>(row));
    const bool isLit = !before || Talents().isUnLockedSpecialTalent(before->SPTalentID);
    ShowLink(m_imgIn, row > 0, isLit);
    ShowLink(m_imgOut, true, isLit);
  }
}
void SpecialTalentItem::ShowRed() {
  const bool isDue = m_talent && Talents().CanActivate(*m_talent);
  m_tfRedPoint->SetActive(isDue);
  m_goCanUnlock->SetActive(isDue);
}
void SpecialTalentItem::OnUnlocked(uint32_t talent) {
  if (m_talent && m_talent->SPTalentID == talent) PlayUnlock(m_goUnlock, m_unlockEffect);
}
void SpecialTalentItem::OnClickIconBtn() { ShowTalent(*this, *m_talent); }

// --- a level of the path

void CharacterTalentItem::Init(int32_t row) {
  const auto level = static_cast<uint32_t>(row + 1);
  const auto& talents = TalentTables().GetCommonTalentConfigsByLevel(level);
  if (talents.empty()) return;
  if (!m_specialItem) m_specialItem = CreateWidgetByType<SpecialTalentItem>(m_tfSpecial);
  m_specialItem->Init(TalentTables().GetSpecialTalentConfigByLevel(level), row);
  m_textLevel->SetText(std::to_string(level));
  AdjustIconNum(m_talentLis, talents.Count(), m_tfNodes);
  for (int32_t i = 0; i < talents.Count(); ++i) {
    m_talentLis[static_cast<size_t>(i)]->Init(*talents[i], row, i + 1);
  }
  ShowLight(row);
}

// The light lies behind all levels that are complete, and half of the next one.
void CharacterTalentItem::ShowLight(int32_t row) {
  const auto next = static_cast<int32_t>(Talents().NormalTalentID() / 3);
  const float whole = m_go->Size().y;
  const float height = row < next ? whole : row == next ? whole / 2 : 0;
  const float before = m_imgLight->GetNode()->GetRect()->SizeDelta.y;
  const bool isSame = std::exchange(m_row, row) == row;
  Tween::Cancel(m_imgLight->GetNode());
  if (!isSame || before >= height) return SetLight(height);
  Tween::Value(m_imgLight->GetNode(), before, height, kGrowTime,
               Delegate<void(float)>::Of<&CharacterTalentItem::SetLight>(this))
      .Curve(Ease::OutCubic)
      .Start();
}

// --- the page

void CharacterTalentUI::BindMemberProperty() {
  ShowAwakening();
  m_rows = CreateWidget<UILoopListViewWidget<CharacterTalentItem>>(m_scrollTalents->GetNode());
  Refresh();
  m_lightLevel = Talents().NormalTalentID() / 3;
  const int32_t last = (static_cast<int32_t>(Talents().NormalTalentID()) - 1) / 3;
  m_rows->LoopRectView->MovePanelToItemIndex(last < 3 ? 0 : last - 1);
}
void CharacterTalentUI::ShowAwakening() {
  ::ShowAwakening(*this, m_itemAwake, m_awakeEnterItem, FuncType::FUNC_TYPE_TALENT_AWAKE);
}
void CharacterTalentUI::RegisterEvent() {
  using Actor = IActorLogicEvent_Event;
  AddUIEvent<&CharacterTalentUI::OnTalents>(Actor::UpdateTalentData);
  AddUIEvent<&CharacterTalentUI::OnNewTalent>(Actor::UpdateNormalTalentData);
  RefreshOn<&CharacterTalentUI::Refresh>(Actor::OnMainPlayerBagDataChange, Actor::OnMainPlayerLevelChange);
  AddUIEvent<&CharacterTalentUI::ShowAwakening>(IFuncOpenLogic_Event::OnFuncOpenDataChange);
  AddUIEvent<&CharacterTalentUI::MoveLater>(Actor::DelayMoveLastestNormalTalentToMid);
}
void CharacterTalentUI::OnUpdate() { m_hasDragScroll |= m_scrollTalents->IsDragged(); }
void CharacterTalentUI::OnVisible() { RefreshSoon<&CharacterTalentUI::Refresh>(); }
void CharacterTalentUI::OnHidden() { GameEvent::Get<ITalentUI>().OnTalentPageHide(); }
void CharacterTalentUI::OnDestroy() { UISys::Mgr().CloseWindow<TalentLevelUpTipsUI>(); }

void CharacterTalentUI::Refresh() {
  List<int32_t> rows;
  for (int32_t row = 0; row < TalentTables().GetTalentCount(); ++row) rows.push_back(row);
  m_rows->ShowAll(std::move(rows), &CharacterTalentItem::Init);
  m_tfRedPoint->SetActive(Talents().CheckTalentRedNote());
}

void CharacterTalentUI::OnTalents() {
  m_hasDragScroll = false;
  RefreshSoon<&CharacterTalentUI::Refresh>();
}
// The light has grown into another level, or over several at once: the path moves on with it.
void CharacterTalentUI::OnNewTalent(uint32_t) {
  const uint32_t level = Talents().NormalTalentID() / 3;
  if (std::exchange(m_lightLevel, level) != level) {
    GameEvent::Get<IActorLogicEvent>().DelayMoveLastestNormalTalentToMid(kGrowTime);
  }
}
void CharacterTalentUI::MoveLater(float seconds) {
  EndTimer(m_delayTimer);
  m_delayTimer = After<&CharacterTalentUI::MoveLastestNormalTalentToMid>("TalentPageDelayMove", seconds);
}
void CharacterTalentUI::MoveLastestNormalTalentToMid() {
  if (m_hasDragScroll) return;
  const auto last = static_cast<int32_t>(Talents().NormalTalentID());
  m_rows->LoopRectView->MovePanelToItemIndex(last < 4 ? 0 : (last - 4) / 3);
}

void CharacterTalentUI::OnClickDescBtn() {
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(20390001), G::R(20390002));
}
void CharacterTalentUI::OnClickAttrBtn() { UISys::Mgr().ShowWindowAsync<TalentAttributeInfoUI>(); }
void CharacterTalentUI::OnClickUnLockAllBtn() {
  constexpr int32_t kNothing = 21001209;
  if (Talents().CheckTalentRedNote()) return Talents().UnLockAllTalentReq();
  const bool isPriceMissing =
      TellMissingPrice(TalentTables().GetCommonTalentConfigByID(Talents().NormalTalentID() + 1)) ||
      TellMissingPrice(TalentTables().GetSpecialTalentConfigByID(Talents().SpecialTalentID() + 1));
  if (!isPriceMissing) ShowTip(kNothing);
}
