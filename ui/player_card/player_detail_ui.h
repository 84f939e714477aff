// The card of another player: who he is, how far he has come, what he owns, and what can be done about him.
// Whoever opens it has asked the server for the data.
#pragma once

#include "ui/beast_item/sheng_wu_item.h"
#include "ui/plant_card/pet_card_item.h"
#include "ui/plant_card/plant_card_item.h"
#include "ui/player_card/com_character_info_widget.h"
#include "ui/player_head/player_head_item.h"
#include "ui/skin_item/fashion_card_item.h"
#include "ui/social/comm_give_like_show_widget.h"
#include "ui/window/ui_window.h"

// A section with things of one kind, the best first.
struct PlayerDetailInfoItem : Bound<PlayerDetailInfoItem, PlayerDetailInfoItemView, UIWindowWidget> {
  void InitFashions(const Ref<OtherPlayerData>& player, ResDef::FashionType fashionType);
  void InitShengWu(const OtherPlayerData& player);
  void InitPets(const OtherPlayerData& player);
  void RefreshTitleName(std::string_view text) { m_textInfoTitle->SetText(text); }

 private:
  void ShowCount(size_t skins, size_t beasts, size_t pets, float height);

  std::vector<Handle<FashionCardItem>> m_cardItems;
  std::vector<Handle<ShengWuItem>> m_shengwuItems;
  std::vector<Handle<PetCardItem>> m_petItems;
};

struct PlayerDetailUI : Bound<PlayerDetailUI, PlayerDetailUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;

  void Init(const Ref<OtherPlayerData>& otherPlayerData);

  void OnClickCopyBtn();
  void OnClickAddBtn();
  void OnClickDeleteBtn();
  void OnClickLaHeiBtn();
  void OnClickChatBtn();
  void OnClickGoHomeFarmBtn();

 private:
  void ShowPlants();
  void ShowSections();
  void ShowPlayerInfo();
  void ShowProgress();
  void RefreshFriendButtons();
  void RefreshChatRedPoint();
  void AskWithButtons(int32_t titleId, int32_t contentId, Delegate<void()> onConfirm);
  bool CanBefriend() const;
  void Delete();
  void Block();

  Ref<OtherPlayerData> m_otherPlayerData;
  Handle<PlayerHeadItem> m_PlayerItem;
  Handle<CommTitleWidget> m_itemTitle;
  Handle<ComCharacterInfoWidget> m_characterInfoWidget;
  Handle<CommGiveLikeShowWidget> m_commGiveLikeShowWidget;
  std::vector<Handle<PlayerDetailInfoItem>> m_infoItemList;
  std::vector<Handle<PlantCardItem>> m_fightPlantCard;
};

void InGame_player_card();
