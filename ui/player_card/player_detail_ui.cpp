/*
 * Shows the card of another player and offers what can be done with him. Init stores the player
 * and then fills the card part by part: head and names, progress, the plants of his current plan,
 * and a list of sections with skins, beasts and pets. Everything is read from m_otherPlayerData,
 * so it must be set before the other steps run. Afterwards only the friend buttons and the red dot
 * follow events; the rest stays as it was until the next Init. The button handlers check the
 * player again, since a window can be open before it has one.
 */
#include "ui/player_card/player_detail_ui.h"

#include "config/rows/challenge.h"
#include "config/rows/divine_beast.h"
#include "config/rows/fashion.h"
#include "config/rows/function.h"
#include "config/rows/handbook.h"
#include "config/rows/reward.h"
#include "config/rows/title.h"
#include "core/package/mini_game_lib.h"
#include "engine/platform/platform.h"
#include "game/chat/chat_sys.h"
#include "game/event/IChatUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IFriendUI.h"
#include "game/event/chat_base_data.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/friends/friend_mgr.h"
#include "game/friends/friend_net_msg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/player_head_info.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/head_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/item/booty_helper.h"
#include "ui/plant_item/plant_item_style1.h"
#include "ui/skin_item/background.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"
#include "ui/window/window_classes.h"

using ResDef::FuncType;

namespace {
using enum ResDef::FashionType;

bool IsOpen(FuncType function, bool showTips = false) {
  return FuncOpenMgr::Instance().CheckFuncOpen(function, showTips);
}

// Shows the plant at its highest merge level.
void OnClickPlant(Handle<PlantCardItem> card) {
  // Takes the last entry as the highest merge level, so it relies on the table's order. A plant
  // without entries is shown with level 0.
  const auto& entries = TuJianTables().GetPlantTJCfgsByPlantID(card->PlantID());
  ShowPlantTip(card->PlantID(), entries.empty() ? 0 : entries.back()->MergeLv);
}
void OnClickPet(Handle<PetCardItem> card) {
  // Pets share this window with the plants: the pet's id goes second, with 0 in the first place.
  OpenWindow("PlantTipUI", {0, static_cast<int32_t>(card->CurPetID())});
}
}  // namespace

// --- Sections

// Shows so many cards, or a text when there are none. Sections differ in the height of their cards.
void PlayerDetailInfoItem::ShowCount(size_t skins, size_t beasts, size_t pets, float height) {
  constexpr float kTitle = 46, kBorder = 28;
  bool isEmpty = skins + beasts + pets == 0;
  // The given height is that of the cards alone: clothes with 188 make a section of 262, an empty
  // one with 100 makes 174.
  m_go->GetRect()->SizeDelta.y = kTitle + kBorder + height;
  m_goZanWu->SetActive(isEmpty);
  m_scrollView->SetActive(!isEmpty);
  // All three lists are adjusted, also to 0, because a section can be used again for another kind.
  // If beasts open between two calls of Init, the third section changes from pets to beasts and
  // must drop its pet cards.
  AdjustIconNum(m_cardItems, static_cast<int32_t>(skins), m_tfContent, m_itemFashion);
  AdjustIconNum(m_shengwuItems, static_cast<int32_t>(beasts), m_tfContent, m_itemShengWu);
  AdjustIconNum(m_petItems, static_cast<int32_t>(pets), m_tfContent, m_itemPet);
}

void PlayerDetailInfoItem::InitFashions(const Ref<OtherPlayerData>& player, ResDef::FashionType fashionType) {
  List<uint32_t> fashions = player->FashionData->GetFashionsOfType(fashionType);
  // Creates the cards first, as the loop below indexes m_cardItems by the number of fashions.
  ShowCount(fashions.size(), 0, 0, fashions.empty() ? 100 : 188);
  for (size_t i = 0; i < fashions.size(); ++i) {
    uint32_t id = fashions[i];
    m_cardItems[i]->Refresh(player->FashionData->GetFashionInfoByID(id), player.Get());
    m_cardItems[i]->SetRedPointActive(false);
    // The handler holds its own reference to the player, so his data lasts as long as the card can
    // be tapped.
    m_cardItems[i]->BindClickEvent(FashionCardItem::Click::Fn(
        this, [id, player](Handle<FashionCardItem>) { BootyHelper::CommonClickFunc(id, player); }));
  }
}

void PlayerDetailInfoItem::InitShengWu(const OtherPlayerData& player) {
  // The lowest quality worth showing comes from the parameter table; weaker beasts are left out by
  // the query.
  int32_t lowest = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::PlayerInfoShengwuShowQuility);
  auto qualityOf = [](const Ref<ShengWuData>& beast) {
    // A beast without a base row counts as quality 0 instead of breaking the sort.
    return beast->ConfigData.BaseConfig ? beast->ConfigData.BaseConfig->Quality : 0;
  };
  auto beasts = player.ShengwuDataMgr->GetAllShengWuDataByQuilityRange(lowest);
  // The sort is stable, so beasts of equal quality keep the order of the data manager.
  std::stable_sort(beasts.begin(), beasts.end(),
                   [&](const auto& a, const auto& b) { return qualityOf(a) > qualityOf(b); });
  ShowCount(0, beasts.size(), 0, beasts.empty() ? 100 : 130);
  for (size_t i = 0; i < beasts.size(); ++i) {
    m_shengwuItems[i]->InitItem(beasts[i], ScrollType::Main, false);
    // The beast is captured by value, because the list it comes from ends with this method.
    m_shengwuItems[i]->BindClickAction(Delegate<void()>::Fn(this, [beast = beasts[i]] { ShowBeastTip(beast); }));
  }
}

void PlayerDetailInfoItem::InitPets(const OtherPlayerData& player) {
  PetDataMgr::Pets pets = player.PetDataMgr->GetActivePetDataList();
  // Best quality first: 3, 5, 3 becomes 5, 3, 3, and the two equal pets keep their order.
  std::stable_sort(pets.begin(), pets.end(),
                   [](const auto& a, const auto& b) { return a->PetQuality > b->PetQuality; });
  ShowCount(0, 0, pets.size(), pets.empty() ? 100 : 226);
  for (size_t i = 0; i < pets.size(); ++i) {
    m_petItems[i]->Init(pets[i]);
    m_petItems[i]->ShowName(false);
    m_petItems[i]->BindClickEvent(PetCardItem::Click::Plain<&OnClickPet>());
  }
}

// --- The card

void PlayerDetailUI::BindMemberProperty() {
  m_PlayerItem = CreateWidget<PlayerHeadItem>(m_itemPlayerHead);
  m_PlayerItem->ActiveSex(false);  // the sign of his sex stands beside his name
  m_characterInfoWidget = CreateWidget<ComCharacterInfoWidget>(m_itemComCharactor);
  m_characterInfoWidget->SetLocalScale(0.7f);
  m_commGiveLikeShowWidget = CreateWidgetByType<CommGiveLikeShowWidget>(m_tfGiveLike);
  m_itemTitle = CreateWidgetByType<CommTitleWidget>(m_tfPlayerTitle, false);
}

void PlayerDetailUI::RegisterEvent() {
  AddUIEvent<&PlayerDetailUI::RefreshFriendButtons>(IFriendUI_Event::UpdateFriendData);
  AddUIEvent<&PlayerDetailUI::RefreshChatRedPoint>(IChatUI_Event::OnPrivateChatUpdate);
}

void PlayerDetailUI::Init(const Ref<OtherPlayerData>& otherPlayerData) {
  // Without a player the card keeps what it shows, and m_otherPlayerData never goes back to none.
  if (!otherPlayerData) return;
  m_otherPlayerData = otherPlayerData;
  m_characterInfoWidget->InitPlayerData(otherPlayerData);
  ShowPlayerInfo();
  ShowProgress();
  ShowPlants();
  ShowSections();
  RefreshFriendButtons();
  RefreshChatRedPoint();
  m_btnGoHomeFarm->SetActive(IsOpen(FuncType::FUNC_TYPE_HOME));
  // A negative count would wrap round in the cast: -1 would show as 4294967295 likes instead of 0.
  m_commGiveLikeShowWidget->Init(static_cast<uint32_t>(std::max(otherPlayerData->LikeCnt, 0)));
}

void PlayerDetailUI::ShowPlayerInfo() {
  const OtherPlayerData& player = *m_otherPlayerData;
  m_PlayerItem->SetValue(player);
  m_textPlayerName->SetText(player.roleName);
  m_textLv->SetText(Format("{0}", player.Level));
  m_textServer->SetText(G::R(21001066, player.WorldID));
  m_textUID->SetText(G::R(21001067, player.roleid));
  UICommonCfg::SetSprite(m_imgSex, player.BodyType == RoleBodyType::ROLE_BODY_FEMALE ? "ty_nv" : "ty_nan");
  m_itemTitle->Init(player.TitleID, false, false);
  auto title = HeadTables().GetTitleFrameCfg(player.TitleID);
  constexpr float kBesideHead = 0.78f;
  // The scale of the title's own row wins if it is above 0; otherwise the size that fits beside
  // the head is used.
  m_itemTitle->SetScale(title && title->Scale > 0 ? static_cast<float>(title->Scale) : kBesideHead);
  SetBgFashion(m_imgPlayerBg, player.FashionData->GetWearingFashionIdByFashionType(BgFashionType),
               player.BodyType);
}

void PlayerDetailUI::ShowProgress() {
  const OtherPlayerData& player = *m_otherPlayerData;
  int32_t id = player.GetCurUnlockChapterID(ResDef::ChapterType::CHAPTER_TYPE_NORMAL);
  auto chapter = LevelTables().GetChapterCfg(id);
  m_textChapter->SetText(chapter ? G::R(20160031, chapter->ChapterGroupID, chapter->ChapterNum, chapter->Name,
                                        player.GetMaxPassStage(id))
                                 : "");
  // Hides the whole line, not just its text, when the chapter has no row.
  m_textChapter->GetNode()->Parent()->SetActive(chapter != nullptr);
  m_textLeague->SetText(player.LeagueName.empty() ? G::R(21150042) : G::R(21150043, player.LeagueName));
}

void PlayerDetailUI::ShowPlants() {
  const PlantDataMgr& owner = *m_otherPlayerData->PlantDataMgr;
  const Ref<PlantFightPlanData> plan = owner.GetCurFightPlanData();
  // Without a plan there are no cards. The loop runs over the cards, so it doesn't touch the
  // missing plan.
  AdjustIconNum(m_fightPlantCard, plan ? plan->PlantIDList.Count() : 0, m_tfFightInfoRoot, m_itemPlantCard);
  for (size_t i = 0; i < m_fightPlantCard.size(); ++i) {
    PlantCardItem& card = *m_fightPlantCard[i];
    const int32_t plant = plan->PlantIDList[i];
    // Plant and skin both come from the shown player's data. The skins of the one who looks must
    // not appear here.
    card.RefreshData(owner.GetPlantData(plant),
                     m_otherPlayerData->FashionData->GetPlantWearingFashionId(static_cast<uint32_t>(plant)));
    // These follow RefreshData so that they have the last word: the card shows a stranger's plant,
    // with nothing to upgrade.
    card.SetNeedLvUpArrowShow(false);
    card.m_goIsFight->SetActive(false);
    card.m_sliderLvChip->SetActive(false);
    card.BindClickEvent(PlantCardItem::Click::Plain<&OnClickPlant>());
  }
}

void PlayerDetailUI::ShowSections() {
  const Ref<OtherPlayerData>& player = m_otherPlayerData;
  // The text ids of the titles also serve as keys for the switch below. Clothes and weapon skins
  // are always listed, beasts and pets only once their function is open.
  std::vector<int32_t> titles{20160032, 20160033};
  if (IsOpen(FuncType::FUNC_TYPE_SHENGWU)) titles.push_back(20160034);
  if (IsOpen(FuncType::FUNC_TYPE_PET)) titles.push_back(21150064);
  ShowAll(m_infoItemList, titles, m_rectGroupRoot, m_itemInfo, [&](auto& section, int32_t title) {
    section.RefreshTitleName(G::R(title));
    switch (title) {
      case 20160032: section.InitFashions(player, ClothFashionType); break;
      case 20160033: section.InitFashions(player, GunFashionType); break;
      case 20160034: section.InitShengWu(*player); break;
      // Whatever has no case of its own is filled with pets, so a new title needs a case too.
      default: section.InitPets(*player);
    }
  });
}

// --- What can be done

void PlayerDetailUI::RefreshFriendButtons() {
  // Friend data can arrive before Init. With no player both flags are false, so the buttons look
  // as for a stranger, but their handlers do nothing yet. A friend gets delete instead of add, and
  // the player's own card offers none of the four.
  bool isFriend = m_otherPlayerData && FriendMgr::Instance().IsFriend(m_otherPlayerData->roleid);
  bool isOwn = m_otherPlayerData && ActorHelper::IsSelfRoleId(m_otherPlayerData->roleid);
  m_btnAdd->SetActive(!isOwn && !isFriend);
  m_btnDelete->SetActive(!isOwn && isFriend);
  m_btnLaHei->SetActive(!isOwn);
  m_btnChat->SetActive(!isOwn);
}

void PlayerDetailUI::RefreshChatRedPoint() {
  m_tfChatRedPoint->SetActive(m_otherPlayerData &&
                              ChatSys::Instance().HasUnReadPrivateChatData(m_otherPlayerData->roleid));
}

void PlayerDetailUI::OnClickCopyBtn() {
  if (!m_otherPlayerData) return;
  // The bare digits are copied, not the worded text that ShowPlayerInfo puts on the card.
  std::string id = Format("{0}", m_otherPlayerData->roleid);
  if (MiniGameLib::IsMiniGame()) {
    MiniGameLib::Host().SetClipboardData(id, {}, {});
  } else {
    Platform::Get().SetClipboard(id);
  }
  ShowDone(20170027);
}

bool PlayerDetailUI::CanBefriend() const {
  // The function is checked last and with tips on: if friends are still locked, the tap tells why,
  // but only when there is a player to befriend.
  return m_otherPlayerData && m_otherPlayerData->roleid != 0 && IsOpen(FuncType::FUNC_TYPE_FRIEND, true);
}

void PlayerDetailUI::OnClickAddBtn() {
  if (CanBefriend()) FriendNetMsgMgr::Instance().FriendAddReq(m_otherPlayerData->roleid);
}
void PlayerDetailUI::OnClickDeleteBtn() {
  // Nothing is sent yet: the request goes out when the question is confirmed.
  if (CanBefriend()) AskWithButtons(20160008, 20160010, Delegate<void()>::Of<&PlayerDetailUI::Delete>(this));
}
void PlayerDetailUI::OnClickLaHeiBtn() {
  if (CanBefriend()) AskWithButtons(20160015, 20160014, Delegate<void()>::Of<&PlayerDetailUI::Block>(this));
}
// Runs from the confirm button only. CanBefriend has made sure of a player before the question was
// asked, and Init doesn't take him away again.
void PlayerDetailUI::Delete() { FriendNetMsgMgr::Instance().SendDeleteFriendReq({m_otherPlayerData->roleid}); }
void PlayerDetailUI::Block() { FriendNetMsgMgr::Instance().SetFriendBlackReq(m_otherPlayerData->roleid); }

void PlayerDetailUI::AskWithButtons(int32_t titleId, int32_t contentId, Delegate<void()> onConfirm) {
  auto question = MakeRef<CommonButtonTipUIParam>();
  question->Title = G::R(titleId);
  question->Content = G::R(contentId);
  question->BtnName = {G::R(texts::kOk), G::R(texts::kCancel)};
  question->BtnColor = {CommonButtonColor::ORANGE, CommonButtonColor::BLUE};
  // The three lists go by the same index: 0 is the orange confirm button, 1 the blue cancel
  // button, which gets no action here.
  question->BtnAction[0] = std::move(onConfirm);
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
}

void PlayerDetailUI::OnClickChatBtn() {
  // A chat needs an id and a name for the partner; without either the tap does nothing.
  if (!m_otherPlayerData || m_otherPlayerData->roleid == 0 || m_otherPlayerData->roleName.empty()) return;
  if (ActorHelper::IsSelfRoleId(m_otherPlayerData->roleid)) return;
  // The partner is described in full from the card's data, so that the chat doesn't depend on this
  // window.
  ChatBaseData partner;
  partner.roleId = m_otherPlayerData->roleid;
  partner.roleName = m_otherPlayerData->roleName;
  partner.WorldID = static_cast<uint32_t>(m_otherPlayerData->WorldID);
  partner.bodyType = ToInt(m_otherPlayerData->BodyType);
  partner.level = m_otherPlayerData->Level;
  partner.HeadID = m_otherPlayerData->HeadInfo->HeadID;
  partner.HeadFrameiD = m_otherPlayerData->HeadInfo->HeadFrameiD;
  GameEvent::Get<IChatUI>().CreatePrivateChatChannal(partner);
}

void PlayerDetailUI::OnClickGoHomeFarmBtn() {
  constexpr int32_t kNoFriend = 21130004;
  if (!m_otherPlayerData || m_otherPlayerData->roleid == 0 || !CurPlayer()) return;
  uint64_t role = m_otherPlayerData->roleid;
  // Only the player's own farm and those of friends can be visited. Anyone else's gives a tip, and
  // no request is sent.
  const bool isLetIn = ActorHelper::IsSelfRoleId(role) || FriendMgr::Instance().IsFriend(role);
  isLetIn ? Features().AskForFarm(role) : ShowTip(kNoFriend);
}

void InGame_player_card() { RegisterWindows<PlayerDetailUI>(); }
