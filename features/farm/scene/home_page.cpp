#include "features/farm/scene/home_page.h"

#include <algorithm>
#include <utility>

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "core/service/upcalls.h"
#include "engine/effects/clips.h"
#include "features/farm/guard/buffs.h"
#include "features/farm/guard/warning.h"
#include "features/farm/lands/crop_list.h"
#include "features/farm/lands/land_tap.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IChatUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/farm/farm_activity.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/friends/friend_mgr.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/player/current_player.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/farm_state.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "ui/chat_line/home_chat_info_block.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/social/main_give_like_tips_ui.h"
#include "ui/style/house.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

using ResDef::HomeConstantType;
using State = HomeFarmLandOperState;

namespace {
constexpr auto kPassFunction = ResDef::FuncType::FUNC_TYPE_FARM_ZHANLING;

int32_t Constant(HomeConstantType type) { return static_cast<int32_t>(FarmConstant(type)); }
bool HasLiked(uint64_t role) { return HomeData().SendLikesList().Contains(role); }
}  // namespace

void HomePage::RegisterEvent() {
  using E = IHomeUI_Event;
  using A = IActorLogicEvent_Event;
  RefreshOn<&HomePage::Refresh>(
      E::OnHomeFarmDataChange, E::OnBoomDegreeDataChange, E::RefreshLikesData, E::OnHomeLogDataChange,
      E::OnHomeFriendDataChange, E::OnNewFriendHelpInvitationListChange, E::OnStealLeftCntRedViewed,
      A::OnMainPlayerNameChange, A::OnMainPlayerSexDataChange, A::OnMainPlayerBagDataChange,
      A::OnMainPlayerLevelChange, A::OnMainPlayerLevelDataChange, E::OnHomeFarmFriendDataChange,
      E::OnHomeDecorationNewUnlockStateChange, E::OnFarmLevelOrExpChange,
      IWelfareUI_Event::UpdateTiLiZhanLingData);
  AddUIEvent<&HomePage::OnVisit>(E::OnHomeFarmEnterFriendFarm);
  AddUIEvent<&HomePage::OnWork>(E::OnHomeFarmLandOperStateChange);
  AddUIEvent<&HomePage::OnEditor>(E::OnDecorationUIOpen);
  AddUIEvent<&HomePage::OnEditorEnd>(E::OnDecorationUIClose);
  AddUIEvent<&HomePage::OnTheft>(E::OnStealCropStart);
  AddUIEvent<&HomePage::OnTheftEnd>(E::OnStealCropEnd);
  AddUIEvent<&HomePage::OnFound>(E::OnStealCropBeCatched);
  AddUIEvent<&HomePage::OnLiked>(E::HomeLikesRes);
}

void HomePage::OnCreate() {
  s_page = this;
  m_scene = CreateWidget<FarmScene>(m_itemScene);
  m_crops = CreateWidgetByType<HomeFarmGrowthCropListWidget>(m_tfCropList);
  m_buffs = CreateWidgetByType<HomeStealUsingItemListWidget>(m_tfBuffs);
  m_ownBuffs = CreateWidgetByType<HomeStealUsingItemListWidget>(m_tfOwnBuffs);
  m_warning = CreateWidgetByType<HomePageTopWarningTip>(m_tfWarning, false);
  CreateWidgetByType<HomeChatInfoBlock>(m_tfChat);
  ShowFarm(std::exchange(HomeData().NeedEnterFriendRoleID, 0));
}
void HomePage::OnDestroy() { HomeLands().EndWork(); }

void HomePage::OnVisible() {
  if (!HomeData().HasHomeData()) PlayClouds();
  RefreshSoon<&HomePage::Refresh>();
  m_scene->OnPageVisible();
}

Handle<Node> HomePage::FirstLand() { return s_page && s_page->Visible() ? s_page->m_scene->FirstLand() : nullptr; }

// Ends the work: a figure that nobody sees must not keep the next work waiting, nor what it has brought.
void HomePage::OnHidden() {
  m_canGuidesBegin = m_isGiftOffered = false;
  m_goCloudAnim->SetActive(false);
  HomeLands().EndWork();
  HomeLands().ChangeLandOperState(State::None, nullptr);
  GameEvent::Get<IHomeUI>().OnPlayerCancelStealCrop();
  if (!IsHome()) ShowFarm(0);
  HideFarm();
  Upcall<IUiUpcalls>().CloseWindow("HomeDecorationUI");
}

void HomePage::OnUpdate() { TellGuides(); }

// The farm's guides begin on the player's own farm, once nothing lies over it.
void HomePage::TellGuides() {
  const bool canBegin = IsHome() && HomeData().HasHomeData() && UISys::Mgr().IsGameMainInTop();
  if (!std::exchange(m_canGuidesBegin, canBegin) && canBegin) GameEvent::Get<IHomeUI>().OnHomePageShow();
}

bool HomePage::IsFriend() const { return !IsHome() && FriendMgr::Instance().IsFriend(m_owner); }

void HomePage::HideFarm() {
  EndTimer(m_cloudTimer);
  m_warning->ShowTip(HomePageTopWarningTipType::None);
  m_scene->OnPageHide();
}

void HomePage::ShowFarm(uint64_t owner) {
  constexpr float kClouds = 0.6f;
  if (m_owner != owner) {
    HomeLands().EndWork();
    HideFarm();
  }
  const bool isOther = std::exchange(m_owner, owner) != owner;
  HomeData().ShownRoleID = owner;
  m_crops->Init(owner);
  if (Visible()) PlayClouds();
  m_scene->ShowFarm(owner);
  if (isOther) {  // a page that is made for a visit will be seen soon
    if (Visible()) m_scene->OnPageVisible();
    m_cloudTimer = After<&HomePage::WarnOfDog>("HomePageCloudFadeOutTimer", kClouds);
  }
  Refresh();
}

void HomePage::OnVisit(uint64_t role, bool isUnlocked) {
  if (isUnlocked) ShowFarm(role);
  HomeData().NeedEnterFriendRoleID = 0;
}

void HomePage::PlayClouds() {
  constexpr uint32_t kClouds = 515;
  constexpr int32_t kSound = 286;
  m_goCloudAnim->SetActive(true);
  if (const auto closed = std::exchange(m_closedClouds, {})) closed->Destroy();
  if (HomeData().HasHomeData()) {
    PlayOnce(kClouds, m_tfClouds);
    return Upcall<IUiUpcalls>().PlaySound(kSound);
  }
  m_closedClouds = CreateUIEffect(kClouds, m_tfClouds);
  if (!m_closedClouds) return;
  for (Clips* clips : m_closedClouds->GetNode()->GetAll<Clips>()) clips->Speed = 0;
}

// --- The dog of a stranger

void HomePage::WarnOfDog() {
  const auto guard = IsHome() || IsFriend() ? nullptr : HomeData().GetRoleGuardPubDataById(m_owner);
  if (!guard) return;
  using enum HomePageTopWarningTipType;
  const bool isSafe = guard->PetTiLi < HomeDataMgr::DogStateNormalTiLiValue;
  m_warning->ShowTip(isSafe ? Safe : HomeData().IsDogDangerous(m_owner) ? Dangerous : None);
}
void HomePage::OnFound() { m_warning->ShowTip(HomePageTopWarningTipType::Catched); }

// --- What is told

void HomePage::Refresh() {
  if (IsHome()) HomeData().ClearInvalidFriendAssistInvitation();
  m_goLoading->SetActive(!HomeData().HasHomeData());
  if (m_closedClouds && HomeData().HasHomeData()) PlayClouds();
  RefreshOwner();
  RefreshLikes();
  RefreshButtons();
  RefreshBuffs();
  RefreshRedPoints();
  if (Visible()) OfferGift();
}

// The present is offered once in each visit: without an answer of the server, or after its refusal, it is still
// there.
void HomePage::OfferGift() {
  const bool hasGift = HomeData().HasInitGift();
  const bool wasOffered = std::exchange(m_isGiftOffered, hasGift);
  if (hasGift && !wasOffered) OpenWindow("HomeGiftUI");
}

void HomePage::RefreshOwner() {
  constexpr int32_t kFarmOf = 21006009, kFriendsFarm = 21006010;
  const auto player = CurPlayer();
  const auto other = HomeData().GetRoleHomePubData(m_owner);
  const bool isKnown = IsHome() || (other && other->FarmData);
  const int32_t level = IsHome() ? HomeData().FarmLevel : isKnown ? other->FarmData->BaseData->FarmLevel : 0;
  const int32_t prosperity = IsHome() ? HomeData().ProsperousVal : isKnown ? other->FarmData->ProsperousVal : 0;
  const std::string name = IsHome() ? (player ? player->roleName : "") : isKnown ? other->RoleName : "";
  m_textPlayerName->SetText(isKnown ? G::R(kFarmOf, name) : G::R(kFriendsFarm));
  m_textLevel->SetText(NumberText(level));
  m_textBoomDegree->SetText(isKnown ? NumberText(prosperity) : "");
  const auto row = IsHome() ? HomeTables().GetHomeLevelConfig(level) : nullptr;
  m_sliderExp->SetValue(!row ? 0
                        : row->NeedExp == 0
                            ? 1
                            : static_cast<float>(HomeData().FarmExp) / static_cast<float>(row->NeedExp));
}

// The first likes of each day are rewarded.
void HomePage::RefreshLikes() {
  const auto other = HomeData().GetRolePublicFarmData(m_owner);
  const bool isLiked = !IsHome() && (!other || HasLiked(m_owner));
  UISpriteHelper::SetGray(m_btnLike->GetNode(), isLiked);
  m_textLikeNum->SetText(NumberText(IsHome() ? HomeData().RecvLikesCnt
                                    : other  ? other->BaseData->RecvLikesCnt
                                             : 0));
  m_goLikeRedDot->SetActive(!IsHome() && !isLiked &&
                            Constant(HomeConstantType::FARM_PARAM_TYPE_DAILY_LIKES_AWARD_CNT) >
                                HomeData().LikesCnt);
}

void HomePage::RefreshButtons() {
  constexpr int32_t kLeft = 21210055, kNoneLeft = 21210056;
  const bool isStranger = !IsHome() && !IsFriend();
  const auto player = CurPlayer();
  const auto pass = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(kPassFunction));

  m_goQuickBtnNode->SetActive(IsHome());
  m_btnRank->SetActive(IsHome());
  m_btnLog->SetActive(IsHome());
  m_btnDecoration->SetActive(IsHome());
  m_goNeighbourHomeNode->SetActive(!IsHome());
  m_btnQuickAssist->SetActive(IsFriend());
  m_goStealInfo->SetActive(isStranger);
  m_btnZhanLing->SetActive(IsHome() && FuncOpenMgr::Instance().CheckFuncOpen(kPassFunction) &&
                           ActivityDataMgr::Instance().IsActivtyOpen(kFarmPass));
  if (pass) m_textZhanLingBtnName->SetText(G::R(pass->FuncNameID));
  m_btnSeedProcessing->SetActive(IsHome() && Constant(HomeConstantType::FAME_PARAM_TYPE_FACTORY_OPEN_FARM_LEVEL) <=
                                                 HomeData().FarmLevel);
  m_btnAssistInvitation->SetActive(IsHome() && !HomeData().GetAllValidHelpInvitationList().empty());
  if (!isStranger) return;
  const int32_t left = HomeData().GetTodayLeftCanStealOtherPlayerCnt(m_owner);
  m_textStealLeftCnt->SetText(G::R(left < 1 ? kNoneLeft : kLeft, left));
  UISpriteHelper::SetSprite(m_imgStealUseItem, player && player->BodyType == RoleBodyType::ROLE_BODY_MALE
                                                   ? "zy_djicon_1"
                                                   : "zy_djicon_2");
}

void HomePage::RefreshBuffs() {
  m_buffs->InitWidget({.Role = m_owner, .WithArrest = true, .IsTop = true});
  if (m_goStealInfo->ActiveSelf()) m_ownBuffs->InitWidget({.Type = FarmBuffType::STEALL_ITEM_BUFF_TYPE_ATK});
}

void HomePage::RefreshRedPoints() {
  m_goQuickAssistRed->SetActive(IsFriend() && HomeData().CheckCanOneKeyAssistFriend(m_owner));
  m_goPlayerInfoPoint->SetActive(IsHome() && HomeData().CheckHasCanActiveBoomDegreeLevel());
  m_tfFriendRedPoint->SetActive(HomeData().CheckLeftStealCntRed());
  if (!IsHome()) return;
  m_goQuickPlantRed->SetActive(HomeData().CheckHasCanOneKeyPlantLand());
  m_goQuickFertilizeRed->SetActive(HomeData().CheckHasCanOneKeyManureLand());
  m_goQuickCollectRed->SetActive(!HomeData().GetAllCanCollectLandList().empty());
  m_goDecorationRed->SetActive(HomeData().CheckHasNewUnlockDecoration());
  m_goZhanLingRed->SetActive(PassRed(kFarmPass));
  m_goHomeLogRed->SetActive(HomeData().IsShowHelpLogRedPoint() || HomeData().IsShowStealLogRedPoint());
  m_goAssistInvitationRedPoint->SetActive(HomeData().CheckHasNewFriendHelpInvitation());
}

// --- What the player does elsewhere

// The panels for the lands need the place of the buttons.
void HomePage::OnWork(State, State now) {
  if (now != State::Assist) m_goDownNode->SetActive(now == State::None);
}
void HomePage::OnEditor() {
  if (IsHome() && m_crops->IsAnimOn()) m_crops->PlayAnimOnly(false);
  m_goDownNode->SetActive(false);
}
void HomePage::OnEditorEnd() {
  if (IsHome() && m_crops->IsAnimOn()) m_crops->PlayAnimOnly(true);
  m_goDownNode->SetActive(true);
}

// While a thief is at work, the back key does what a tap does.
void HomePage::CloseMenu() { m_btnBlocker->GetNode()->ActiveSelf() ? OnClickBlockerBtn() : OnClickBackHomeBtn(); }
void HomePage::OnClickBlockerBtn() {
  if (HomeLands().Work().Type == HomeFarmRoleNPCAnimType::Steal)
    GameEvent::Get<IHomeUI>().OnPlayerCancelStealCrop();
}

void HomePage::OnLiked(int32_t likesToday) {
  constexpr int32_t kFirst = 21108033, kLater = 21006011;
  constexpr float kTipY = 270;
  const auto other = HomeData().GetRoleHomePubData(m_owner);
  if (IsHome() || !other) return;
  const int32_t left = Constant(HomeConstantType::FARM_PARAM_TYPE_DAILY_SEND_LIKES_CNT) - likesToday;
  const auto coloured = [](const std::string& text) { return Colored("f8e762"_rgb, text); };
  const std::string tip = likesToday == 1 ? G::R(kFirst, other->RoleName)
                                          : G::R(kLater, coloured(other->RoleName), coloured(NumberText(left)));
  UISys::Mgr().ShowNoTweenWindow<MainGiveLikeTipsUI>([&](auto window) {
    window->InitTips(tip);
    window->SetTipsNodeY(kTipY);
  });
}

// --- Buttons

void HomePage::OnClickBoomDegreeBtn() {
  if (IsHome()) return GameEvent::Get<IHomeUI>().ShowHomeFarmDetailUI();
  const auto other = HomeData().GetRoleHomePubData(m_owner);
  if (!other || !other->RoleBaseShowData) return;
  const net::CSRoleBaseShowData& role = *other->RoleBaseShowData;
  GameEvent::Get<IChatUI>().ShowPlayerDetail(m_owner, role.WorldID, role.Uin, role.RoleName);
}

void HomePage::OnClickLikeBtn() {
  constexpr int32_t kReceived = 21104005;
  if (!IsHome()) {
    if (!HasLiked(m_owner)) HomeNetMgr::Instance().HomeLikesReq(m_owner);
    return;
  }
  UISys::Mgr().ShowNoTweenWindow<MainGiveLikeTipsUI>(
      [&](auto window) { window->InitPersonSettingTips(G::R(kReceived), NumberText(HomeData().RecvLikesCnt)); });
}

void HomePage::OnClickRankBtn() {
  GameEvent::Get<IPlayerRankUI>().ShowPlayerRankUI(net::CSRankIDCommonList::RANKID_FARM_PROSPEROUSVAL, true, true);
}
void HomePage::OnClickLogBtn() { GameEvent::Get<IHomeUI>().ShowHomeLogUI(); }
void HomePage::OnClickZhanLingBtn() { OpenWindow("HomeZhanLingMainUI"); }
void HomePage::OnClickDecorationBtn() { GameEvent::Get<IHomeUI>().ShowHomeDecorationUI(0, 0); }
void HomePage::OnClickNeighbourBtn() {
  const bool isStranger = !IsHome() && !IsFriend();
  GameEvent::Get<IHomeUI>().ShowHomeNeighbourUI(isStranger ? HomeNeighboursUIPageType::Stranger
                                                           : HomeNeighboursUIPageType::Friend);
}
void HomePage::OnClickAssistInvitationBtn() { GameEvent::Get<IHomeUI>().ShowAssistInvitationUI(); }
void HomePage::OnClickSeedProcessingBtn() { OpenWindow("HomeSeedProcessingMainUI"); }
void HomePage::OnClickStealUseItemBtn() { GameEvent::Get<IHomeUI>().ShowHomeStealUseItemUI(); }

void HomePage::OnClickQuickPlantBtn() { HomeLands().ChangeLandOperState(State::Plant, nullptr); }
void HomePage::OnClickQuickFertilizeBtn() { HomeLands().ChangeLandOperState(State::Manure, nullptr); }

void HomePage::OnClickQuickCollectBtn() {
  constexpr int32_t kNothingRipe = 21006005;
  if (IsKeptFromLands()) return;
  List<int32_t> ripe;
  for (const auto& land : HomeData().GetAllCanCollectLandList()) ripe.push_back(land->LandID);
  if (ripe.empty()) return ShowTip(kNothingRipe);
  HomeNetMgr::Instance().HomeFarmCollectReq(ripe, true);
}

// The friend takes only so much help a day, and the player may give only so much.
void HomePage::OnClickQuickAssistBtn() {
  constexpr int32_t kTakesNoMore = 21006007, kNothingToHelp = 21006008;
  if (IsKeptFromLands()) return;
  if (HomeData().CheckTodayCanAssistFriendLimit(m_owner, true)) return;
  const int32_t takes = HomeData().GetFriendCanAcceptAssitMaxCnt(m_owner);
  if (takes == 0) return ShowTip(kTakesNoMore);
  const int32_t most = std::min(takes, HomeData().GetTodayCanAssistFriendCnt(m_owner));
  List<int32_t> lands;
  for (const auto& land : HomeData().GetFriendCanHelpLandEntryList(m_owner)) {
    if (lands.Count() < most) lands.push_back(land->LandID);
  }
  if (lands.empty()) return ShowTip(kNothingToHelp);
  HomeNetMgr::Instance().HomeFarmHelpFertilizeReq(m_owner, lands, true);
}
