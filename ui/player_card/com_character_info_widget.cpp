/*
 * Fills a figure with model, equipment, strength and title from one of two sources:
 * m_otherPlayerData if it is set, else the current player. Both InitPlayerData overloads set or
 * clear that field before Init, because the refreshes read it to choose their source. Later events
 * rerun single refreshes, which make the same choice again. The title is not part of Init: the
 * owner asks for it separately.
 */
#include "ui/player_card/com_character_info_widget.h"

#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/event/IFashionUI.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"

void ComCharacterInfoWidget::BindMemberProperty() {
  for (Node* place : m_tfEquipNode->Children()) {
    m_slotEquipItemList.push_back(CreateWidgetByPrefab<SlotEquipItem>(m_itemSlotEquip, place));
  }
  m_comFightInfoWidget = CreateWidget<CommonFightInfoWidget>(m_itemFightInfo);
  m_actorModel = CreateWidgetByType<UIActorWidget>(m_tfModel);
}

void ComCharacterInfoWidget::RegisterEvent() {
  using Self = ComCharacterInfoWidget;
  using Actor = IActorLogicEvent_Event;
  AddUIEvent<&Self::OnShowFightChange>(Actor::OnShowFigthChange);
  AddUIEvent<&Self::UpdatePlayerModel>(IFashionUI_Event::UpdateFashionData);
  AddUIEvent<&Self::UpdatePlayerModel>(Actor::OnMainPlayerSexDataChange);
  AddUIEvent<&Self::UpdateData>(IEquipUI_Event::NotifyEquipGemInlayData);
  AddUIEvent<&Self::UpdateData>(Actor::OnMainPlayerEquipChange);
  AddUIEvent<&Self::UpdateData>(IEquipUI_Event::ChangeUsingPage);
  AddUIEvent<&Self::RefreshTitleWidget>(IRoleStyleSettingUI_Event::TitleInfoChange);
}

void ComCharacterInfoWidget::InitPlayerData(bool showAllAttr) {
  // A widget that showed another player before would otherwise go on drawing his model and
  // equipment.
  m_otherPlayerData = nullptr;
  m_comFightInfoWidget->RefreshPlayerFight(CurPlayer(), showAllAttr);
  Init();
}

void ComCharacterInfoWidget::InitPlayerData(Ref<OtherPlayerData> playerData) {
  m_otherPlayerData = std::move(playerData);
  m_comFightInfoWidget->SetAttrShowActive(false);
  m_comFightInfoWidget->UpdateFight(m_otherPlayerData->FightVal, true);
  Init();
}

void ComCharacterInfoWidget::Init() {
  UpdatePlayerModel();
  UpdateData();
}

void ComCharacterInfoWidget::UpdatePlayerModel() {
  m_otherPlayerData ? m_actorModel->UpdatePlayerModel(m_otherPlayerData) : m_actorModel->UpdateMainPlayerModel();
}

void ComCharacterInfoWidget::UpdateData() {
  Ref<EquipData> equips = m_otherPlayerData ? m_otherPlayerData->EquipData
                          : CurPlayer()     ? CurPlayer()->EquipData
                                            : nullptr;
  // Without equipment data the slots keep what they showed before.
  if (!equips) return;
  int32_t position = 0;
  for (Handle<SlotEquipItem> slot : m_slotEquipItemList) {
    // Positions count from 1: the first child of m_tfEquipNode gets 1, the second 2. The order of
    // the children must therefore follow EquipPosDefine.
    auto pos = static_cast<ResDef::EquipPosDefine>(++position);
    slot->RefreshData(equips->GetEquippedEquipDataByPos(pos), pos, m_otherPlayerData);
  }
}

void ComCharacterInfoWidget::ShowTitleWidget(uint32_t titleID, float scale) {
  m_titleID = titleID;
  m_tfTitle->SetActive(titleID != 0);
  if (titleID == 0) return;
  // Created with the first title that isn't 0 and used again afterwards. Title 0 just hides the
  // node.
  if (!m_commTitleWidget) m_commTitleWidget = CreateWidgetByType<CommTitleWidget>(m_tfTitle);
  m_commTitleWidget->Init(titleID, false, false);
  m_commTitleWidget->SetScale(scale);
}
void ComCharacterInfoWidget::ShowCurPlayerTitleWidget(float scale) {
  if (CurPlayer()) ShowTitleWidget(CurPlayer()->TitleID, scale);
}

// For another player this repeats the title shown last; as m_titleID starts at 0, the node stays
// hidden if there was none. The player's own title is read afresh, since it may be what has
// changed.
void ComCharacterInfoWidget::RefreshTitleWidget() {
  constexpr float kScale = 0.8f;
  m_otherPlayerData ? ShowTitleWidget(m_titleID, kScale) : ShowCurPlayerTitleWidget(kScale);
}

// The event tells of the player's own strength, which the card of another player ignores.
void ComCharacterInfoWidget::OnShowFightChange(uint64_t, uint64_t newFight) {
  if (!m_otherPlayerData) m_comFightInfoWidget->UpdateFight(static_cast<double>(newFight), true);
}
