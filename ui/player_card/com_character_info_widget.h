// A player's figure with what he wears, how strong he is and his title: the player himself or another one.
#pragma once

#include "game/player/other_player_data.h"
#include "ui/equip_slot/slot_equip_item.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/player_card/player_card_ui.h"
#include "ui/popup/fight_info.h"
#include "ui/social/comm_title_widget.h"

struct ComCharacterInfoWidget : Bound<ComCharacterInfoWidget, ComCharacterInfoWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;

  void InitPlayerData(bool showAllAttr);  // the player himself, who may look at all his attributes
  void InitPlayerData(Ref<OtherPlayerData> playerData);
  void ShowCurPlayerTitleWidget(float scale);
  void ShowTitleWidget(uint32_t titleID, float scale);  // 0: none
  void SetLocalScale(float scale) { m_go->Scale = {scale, scale, scale}; }

 private:
  void Init();
  void UpdatePlayerModel();
  void UpdateData();
  void RefreshTitleWidget();
  void OnShowFightChange(uint64_t oldFight, uint64_t newFight);

  Ref<OtherPlayerData> m_otherPlayerData;  // none: the player himself
  Handle<CommonFightInfoWidget> m_comFightInfoWidget;
  Handle<CommTitleWidget> m_commTitleWidget;
  Handle<UIActorWidget> m_actorModel;
  std::vector<Handle<SlotEquipItem>> m_slotEquipItemList;
  uint32_t m_titleID = 0;
};
