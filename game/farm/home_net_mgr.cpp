#include "game/farm/home_net_mgr.h"

#include "config/rows/farm.h"
#include "game/event/ICommUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/farm_notify.h"
#include "proto/farm_own.h"
#include "proto/farm_state.h"
#include "proto/farm_visit.h"

namespace {
using Kind = HomeFarmRoleNPCAnimType;

// Copies as many values as the message holds, and returns how many that are.
template <class Slots>
int32_t Fill(Slots& slots, const List<int32_t>& values) {
  const int32_t count = std::min(values.Count(), slots.Max());
  for (int32_t i = 0; i < count; ++i) slots[i] = values[i];
  return count;
}

// The rewards of a reply; none for replies that have no such field.
template <class Reply>
Ref<net::CSBootyAwardList> RewardsOf(const Reply& reply) {
  if constexpr (requires { reply.BootyList; }) {
    return reply.BootyList;
  } else {
    return nullptr;
  }
}
}  // namespace

void HomeNetMgr::Init() {
  HomeDataMgr* data = &HomeData();
  RegCmdHandle<&HomeDataMgr::UpdateHomeFarmData>(data);
  RegCmdHandle<&HomeDataMgr::UpdatePlayerFarmData>(data);
  RegCmdHandle<&HomeNetMgr::OnFarms>(this);
  RegCmdHandle<&HomeNetMgr::OnNeighbours>(this);
  RegCmdHandle<&HomeDataMgr::UpdateFarmPrivilegeData>(data);
  RegCmdHandle<&HomeDataMgr::UpdateFarmHelpData>(data);
  RegCmdHandle<&HomeDataMgr::UpdateSelfLogData>(data);
  RegCmdHandle<&HomeDataMgr::UpdateStealData>(data);
  RegCmdHandle<&HomeDataMgr::OnNotifyBadNeighboursData>(data);
  RegCmdHandle<&HomeDataMgr::OnNotifySeedProcessingData>(data);
  RegCmdHandle<&HomeNetMgr::OnInitGift>(this);
}
void HomeNetMgr::OnRoleLogout() {
  m_needEnterRoleId = 0;
  m_missesNeighbours = false;
}

// What the player wanted there is refused: its owner, or somebody else, has been at work since he saw it.
static void LookAgainAt(uint64_t farm) {
  Request<net::CSFarmGetFriendDataReq> request;
  request->RoleID = farm;
  request.Send();
}

// --- The own lands

// The lands change by a notice, before the reply or after it. After a refusal, or without an answer, the work is
// forgotten.
template <class Reply, class R>
void HomeNetMgr::SendWork(R& request, Kind type, uint64_t farm, const List<int32_t>& landIds) {
  const int32_t work = HomeLands().BeginWork({.Type = type, .Farm = farm, .Lands = landIds});
  request.template Send<Reply>(this, [work, farm](CSMsgResult result, const Ref<Reply>& reply) {
    HomeFarmLandMgr& lands = HomeLands();
    if (HasSucceeded(result, reply)) return lands.OnWorkAnswer(work, RewardsOf(*reply));
    lands.ForgetWork(work);
    if (farm != 0 && result == CSMsgResult::NoError) LookAgainAt(farm);
  });
}

void HomeNetMgr::FarmDataReq() { Request<net::CSFarmDataReq>().Send(); }
void HomeNetMgr::HomeFarmLandUnlockReq(int32_t landId) {
  Request<net::CSFarmLandUnlockReq> request;
  request->LandID = landId;
  SendWork<net::CSFarmLandUnlockRes>(request, Kind::UnlockLand, 0, {landId});
}
void HomeNetMgr::HomeFarmLandLvUpReq(int32_t landId) {
  Request<net::CSFarmLandLevelUpReq> request;
  request->LandID = landId;
  request.Send<net::CSFarmLandLevelUpRes>();
}
void HomeNetMgr::HomeFarmPlantReq(int32_t seedId, const List<int32_t>& landIds, bool isOneKey) {
  Request<net::CSFarmSeedReq> request;
  request->SeedID = seedId;
  request->LandCnt = Fill(request->LandList, landIds);
  SendWork<net::CSFarmSeedRes>(request, isOneKey ? Kind::OneKeyPlant : Kind::Plant, 0, landIds);
}
void HomeNetMgr::HomeFarmFertilizeReq(int16_t manureId, const Dict<int32_t, int32_t>& usesOfLands, bool isOneKey) {
  Request<net::CSFarmManureReq> request;
  request->MansureID = manureId;
  request->LandCnt = std::min(usesOfLands.Count(), request->LandList.Max());
  List<int32_t> landIds;
  for (const auto& [landId, uses] : usesOfLands) {
    if (landIds.Count() < request->LandCnt) {
      request->LandList[landIds.size()]->LandID = landId;
      request->LandList[landIds.size()]->UseCnt = static_cast<int16_t>(uses);
    }
    landIds.push_back(landId);
  }
  const auto manure = HomeTables().GetFarmManureConfig(manureId);
  const int32_t kind = !manure ? 0 : isOneKey ? manure->OneKeyAnimType : manure->AnimType;
  SendWork<net::CSFarmManureRes>(request, static_cast<Kind>(kind), 0, landIds);
}
void HomeNetMgr::HomeFarmCollectReq(const List<int32_t>& landIds, bool isOneKey) {
  Request<net::CSFarmHarvestReq> request;
  request->LandCnt = Fill(request->LandIDList, landIds);
  SendWork<net::CSFarmHarvestRes>(request, isOneKey ? Kind::OneKeyCollect : Kind::Collect, 0, landIds);
}

// --- Other farms

void HomeNetMgr::HomeFarmGetRolePubDataReq(uint64_t roleId) {
  if (roleId != 0 && HomeData().IsSelfArrested()) return GameEvent::Get<IHomeUI>().ShowHomeArrestedUI();
  m_needEnterRoleId = roleId;
  Request<net::CSFarmGetFriendDataReq> request;
  request->IsAll = roleId == 0 ? 1 : 0;
  request->RoleID = roleId;
  request.Send<&HomeNetMgr::OnFarmsAsked>(this);
}
// The farms themselves come by a notice (OnFarms).
void HomeNetMgr::OnFarmsAsked(CSMsgResult result, const Ref<net::CSFarmGetFriendDataRes>& reply) {
  if (!HasSucceeded(result, reply)) {
    m_needEnterRoleId = 0;
  } else if (reply->IsAll == 1) {
    HomeData().LastRefreshFriendDataTime = TimeUtil::GetServerSeconds();
    GameEvent::Get<IHomeUI>().OnHomeFriendDataChange();
  }
}
// Notices about other farms may come before the one that was asked for. An empty notice is an answer, too: there
// is no such farm.
void HomeNetMgr::OnFarms(const Ref<net::CSFriendFarmDataNotify>& notify) {
  const auto farms = Entries(notify->FriendDataList, notify->FriendCnt);
  const bool isAnswer = farms.empty() || std::ranges::any_of(farms, [this](const auto& farm) {
                          return farm->RoleID == m_needEnterRoleId;
                        });
  HomeData().UpdateHomeFarmPubRoleData(notify, isAnswer ? std::exchange(m_needEnterRoleId, 0) : 0);
}

void HomeNetMgr::HomeFarmHelpFertilizeReq(uint64_t roleId, const List<int32_t>& landIds, bool isOneKey) {
  Request<net::CSFarmHelpManureReq> request;
  request->HelpRoleID = roleId;
  request->LandCnt = Fill(request->LandList, landIds);
  SendWork<net::CSFarmHelpManureRes>(request, isOneKey ? Kind::OneKeyAssist : Kind::Assist, roleId, landIds);
}
void HomeNetMgr::HomeFarmStealReq(uint64_t roleId, int32_t landId) {
  Request<net::CSFarmStealVegetableReq> request;
  request->StealRoleID = roleId;
  request->LandID = landId;
  using Reply = net::CSFarmStealVegetableRes;
  const auto hear = [roleId, landId](CSMsgResult result, const Ref<Reply>& reply) {
    const bool isAnswered = !QexUtil::CheckHaveError<Reply>(result, reply);
    if (isAnswered && IsRefused(*reply->Result)) LookAgainAt(roleId);  // the player reads why
    HomeData().CacheStealCropRes(isAnswered ? reply : nullptr, landId, roleId);
  };
  request.Send<Reply>(this, hear, false);  // by itself, while the thief is at work
}
void HomeNetMgr::HomeLikesReq(uint64_t roleId) {
  Request<net::CSFarmLikesReq> request;
  request->RoleID = roleId;
  request.Claim<net::CSFarmLikesRes>();
}
void HomeNetMgr::SendOneKeyInviteFriendHelpReq() {
  Request<net::CSFarmNeedHelpReq>().Send<net::CSFarmNeedHelpRes>(this, [](const auto&) { ShowDone(21150010); });
}
void HomeNetMgr::SendRefreshGoodNeighboursDataReq(bool isGetNewList, bool isFirstGet) {
  m_asksForNew = isGetNewList;
  m_isFirstGet = isFirstGet;
  Request<net::CSFarmRefreshStealListReq> request;
  request->IsRefreshRole = isGetNewList ? 1 : 0;
  request.Send<net::CSFarmRefreshStealListRes>(this, [this](CSMsgResult result, const auto& reply) {
    if (HasSucceeded(result, reply) || result == CSMsgResult::NoError) return;
    m_missesNeighbours = true;
    GameEvent::Get<IHomeUI>().OnGoodNeighboursDataChange();
  });
}
void HomeNetMgr::OnNeighbours(CSMsgResult result, const Ref<net::CSFarmRefreshStealListRes>& reply) {
  if (result != CSMsgResult::NoError || reply->Result->Ret != 0) return;
  if (std::exchange(m_missesNeighbours, false)) GameEvent::Get<IHomeUI>().OnGoodNeighboursDataChange();
  if (m_asksForNew && reply->StealListCnt == 0) ShowTip(21210008);
  HomeData().OnRecvSendRefreshGoodNeighboursDataRes(reply, m_asksForNew, m_isFirstGet);
}

// --- Thieves and the dog

void HomeNetMgr::HomeFarmStealItemUseReq(uint32_t itemId) {
  Request<net::CSFarmUseStealItemReq> request;
  request->ItemID = itemId;
  request.Send<net::CSFarmUseStealItemRes>(this, [](const auto&) { GameEvent::Get<IHomeUI>().OnFeedDog(); });
}
void HomeNetMgr::ReqFarmAlterLevelUp() {
  Request<net::CSFarmAlterLevelUpReq>().Send<net::CSFarmAlterLevelUpRes>();
}
void HomeNetMgr::GetCatchAwardReq() {
  Request<net::CSFarmCatchAwardReq>().Send<net::CSFarmCatchAwardRes>(this, [](const auto& reply) {
    GameEvent::Get<IHomeUI>().OnRecvCatchAwardRes();
    ShowFarmRewards(reply->BootyList);
  });
}
void HomeNetMgr::HomeFarmRecoverArrestedReq() {
  Request<net::CSFarmCatchFreeReq>().Send<net::CSFarmCatchFreeRes>(this, [](const auto&) {
    ShowDone(21210007);
    GameEvent::Get<IHomeUI>().OnHomeFarmRecoverFreedomRes();
  });
}

// --- The farm itself

void HomeNetMgr::HomeInitGiftReq() {
  using Reply = net::CSFarmGetInitGiftRes;
  Request<net::CSFarmGetInitGiftReq>().Send<Reply>(this, &QexUtil::CheckHaveError<Reply, Reply>);
}
// However late: its window has shown the gift already.
void HomeNetMgr::OnInitGift(const Ref<net::CSFarmGetInitGiftRes>&) { GameEvent::Get<IHomeUI>().CloseInitGift(); }
void HomeNetMgr::HomeDecorationUsingReq(const List<int32_t>& decorationIds, Delegate<void()> onSaved) {
  Request<net::CSFarmSelectDecorationReq> request;
  request->DecorationNum = Fill(request->DecorationList, decorationIds);
  request.Send<net::CSFarmSelectDecorationRes>(this, [onSaved](const auto&) { onSaved(); });
}
void HomeNetMgr::HomeBoomDegreeUpLvReq() {
  Request<net::CSFarmProsperousLevelReq>().Send<net::CSFarmProsperousLevelRes>();
}
void HomeNetMgr::FarmGodStatueUpLevelReq() {
  Request<net::CSFarmGodStatueLevelReq>().Send<net::CSFarmGodStatueLevelRes>();
}
void HomeNetMgr::HomeTaskAwardReq(int32_t taskId) {
  Request<net::CSFarmTaskAwardReq> request;
  request->TaskID = taskId;
  request.Send<net::CSFarmTaskAwardRes>(this, [](const auto& reply) { ShowFarmRewards(reply->BootyList); });
}
void HomeNetMgr::FarmTaskProgressReq() {
  Request<net::CSFarmTaskProgressReq>().Send<net::CSFarmTaskProgressRes>(
      this, [](const auto& reply) { ShowFarmRewards(reply->BootyList); });
}
void HomeNetMgr::HomeRandomEventReq(int32_t eventId, int32_t optionId) {
  Request<net::CSFarmRandEventReq> request;
  request->EventID = eventId;
  request->SelectID = optionId;
  request.Send<net::CSFarmRandEventRes>(this, [](const auto& reply) {
    GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList);
    GameEvent::Get<IHomeUI>().OnCloseRandomEventUI();
  });
}
void HomeNetMgr::HomeFarmSeedProcessingReq(const Dict<Ptr<const ResDef::FarmSeedConfig>, int32_t>& seeds) {
  Request<net::CSFarmSeedProcessReq> request;
  request->SeedNum = std::min(seeds.Count(), request->SeedList.Max());
  for (int32_t i = 0; i < request->SeedNum; ++i) {
    request->SeedList[i]->SeedID = seeds.At(i).Key->ID;
    request->SeedList[i]->Count = seeds.At(i).Value;
  }
  request.Send<net::CSFarmSeedProcessRes>(this, [](const auto& reply) {
    if (reply->BootyList->AwardItemCnt > 0) GameEvent::Get<IHomeUI>().PlaySeedProcessAnim(reply->BootyList);
  });
}
void HomeNetMgr::HomeFarmSeedTuJianActiveReq(int32_t seedId) {
  Request<net::CSFarmSeedTuJianActiveReq> request;
  request->SeedID = seedId;
  request.Claim<net::CSFarmSeedTuJianActiveRes>();
}
