/*
 * Tracks how far the player's talents are activated and sends the requests to go further. The
 * server's notice is what sets the two highest numbers and the awakening level; OnTalents stores
 * them and then raises events. Answers to requests merely give feedback, so nothing is active
 * until the notice arrives. Activation checks, the red dot and the sums of attributes are all
 * worked out from these stored numbers and the talent tables.
 */
#include "game/talents/talent_mgr.h"

#include "config/rows/attribute.h"
#include "config/rows/function.h"
#include "config/rows/talent.h"
#include "core/service/upcalls.h"
#include "core/singleton/game_parts.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/request.h"
#include "game/player/actor_helper.h"
#include "game/player/attributes/actor_attributes.h"
#include "game/player/current_player.h"
#include "game/tables/talent_config_mgr.h"
#include "game/talents/awakening.h"
#include "game/text/tips.h"
#include "proto/talent.h"

namespace {
// A template because both kinds of rows name their level and cost fields alike. It leaves out
// whether the talent is next in order, which callers must ensure. Without a player nothing can be
// paid.
template <class Row>
bool CanPay(const Row& talent) {
  if (!CurPlayer() || CurPlayer()->Level() < talent.LevelLimt) return false;
  return ActorHelper::HasItems(talent.CostItemID, talent.CostItemCount) &&
         ActorHelper::HasMoney(talent.CostCurrencyType, talent.CostCurrencyNum);
}

// Without an answer, and after a refusal, the player reads why, and the window stays open.
template <class Reply>
void OnActivated(CSMsgResult result, const Ref<Reply>& reply) {
  constexpr int32_t kTalentUnlock = 218;
  // A failed call may come without a reply, so this has to precede the look at reply->Result.
  if (result != CSMsgResult::NoError || !reply) return ShowTip(result);
  if (IsRefused(*reply->Result)) return;
  Upcall<IUiUpcalls>().PlaySound(kTalentUnlock);
  Upcall<IUiUpcalls>().CloseWindow("TalentLevelUpTipsUI");
}
}  // namespace

void TalentMgr::Init() { RegCmdHandle<&TalentMgr::OnTalents>(this); }

void TalentMgr::OnTalents(const Ref<net::CSNotifyTalentData>& talents) {
  // exchange stores the new number and returns the old one, which is needed below to tell what
  // changed. All three values are in place before the first event, so listeners that read
  // Talents() see the new state.
  const uint32_t normal = std::exchange(m_normalTalentID, static_cast<uint32_t>(talents->NormalTalentID));
  const uint32_t special = std::exchange(m_specialTalentID, static_cast<uint32_t>(talents->SpecialTalentID));
  AwakeLv = talents->AwakeLevel;
  const IActorLogicEvent& tell = GameEvent::Get<IActorLogicEvent>();
  tell.UpdateTalentData();
  if (special != m_specialTalentID) tell.UpdateSpecialTalentData(m_specialTalentID);
  // Turns the number of a talent into its level, at three talents a level: 1 to 3 give 1, 4 to 6
  // give 2, and 7 gives (7 - 1) / 3 + 1 = 3.
  if (normal != m_normalTalentID) tell.UpdateNormalTalentData((m_normalTalentID - 1) / 3 + 1);
}

bool TalentMgr::CanActivate(const ResDef::NormalTalentConfig& talent) const {
  // Talents go strictly in order: with 4 as the highest active one, only 5 passes, however much
  // the player can pay.
  return talent.TalentID == m_normalTalentID + 1 && CanPay(talent);
}
bool TalentMgr::CanActivate(const ResDef::SpecialTalentConfig& talent) const {
  return talent.SPTalentID == m_specialTalentID + 1 && CanPay(talent);
}
bool TalentMgr::CheckTalentRedNote() const {
  if (!FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_CHARACTER_TALENT)) return false;
  // After the last talent there is no next row. The lookup is silent and gives null, so that kind
  // no longer lights the dot.
  const auto normal = TalentTables().GetCommonTalentConfigByID(m_normalTalentID + 1);
  const auto special = TalentTables().GetSpecialTalentConfigByID(m_specialTalentID + 1);
  return (normal && CanPay(*normal)) || (special && CanPay(*special));
}

// Walks both tables in full and adds the rows up to the highest active number, so the result is
// always computed afresh. Entries of DataType 0 are skipped.
TalentMgr::Impacts TalentMgr::GetActiveAttrs() const {
  ExtraGlobalAttrData sums;
  auto add = [&](const ResDef::ResAttrImpactData& impact) {
    if (impact.DataType != 0) sums.AddAttrData({&impact, 1});
  };
  for (auto row : TalentTables().CommonTalents()) {
    if (isUnLockedNormalTalent(row->TalentID)) add(row->AttrList);
  }
  for (auto row : TalentTables().SpecialTalents()) {
    if (isUnLockedSpecialTalent(row->SPTalentID)) add(row->AttrList);
  }
  // attrData is a member of a local, which the language doesn't move by itself on return; without
  // std::move the list would be copied.
  return std::move(sums.attrData);
}

// --- requests. What they change comes with the next notice.

void TalentMgr::RequestActiveNormalTalent(uint32_t id) {
  Request<net::CSActiviteNormalTalentReq> request;
  request->TalentID = static_cast<int32_t>(id);
  // OnActivated shows the outcome and closes the window, but leaves the stored numbers alone.
  request.Send<net::CSActiviteNormalTalentRes>(this, &OnActivated<net::CSActiviteNormalTalentRes>);
}
void TalentMgr::RequestActiveSepeialTalent(uint32_t id) {
  Request<net::CSActiviteSpecialTalentReq> request;
  request->TalentID = static_cast<int32_t>(id);
  request.Send<net::CSActiviteSpecialTalentRes>(this, &OnActivated<net::CSActiviteSpecialTalentRes>);
}
void TalentMgr::UnLockAllTalentReq() {
  // Sent without a handler for the answer; the effect shows when OnTalents runs.
  Request<net::CSOneKeyActiviteAllTalentReq>().Send<net::CSOneKeyActiviteAllTalentRes>();
}
void TalentMgr::TalentAwakeReq() { Request<net::CSTalentAwakeReq>().Send<net::CSTalentAwakeRes>(); }

void InGame_game_talents() {
  AddModule<TalentMgr>();
  // The lambda reads AwakeLv at each call, so the list of awakenings follows later notices. It
  // must capture nothing, or it wouldn't convert to the plain function pointer in Awakening.
  AddAwakening(
      {ResDef::FuncType::FUNC_TYPE_TALENT_AWAKE, [] { return Talents().AwakeLv; }, &TalentMgr::TalentAwakeReq});
}
