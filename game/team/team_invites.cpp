// Who invites whom into a room for two.
#include <algorithm>
#include <utility>

#include "base/format.h"
#include "game/event/ITeamLogic.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/friends/contacts_data.h"
#include "game/save/save_records.h"
#include "game/team/team_sys.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/team_room.h"

static int32_t RespondTime() { return ParamConfigMgr::Instance().GetIntParam(FuncIdDef::TeamInviteRespondTime); }
static void TellLists() { GameEvent::Get<ITeamLogic>().OnInviteTimeChange(); }

// --- from others

void TeamSys::UpdateBeInvitedData(const Ref<net::CSNotifyInviteBattle>& data) {
  const uint64_t role = data->InviteRoleBaseData->RoleID;
  auto invite = MakeRef<TeamInviteData>();
  invite->RoleId = role;
  invite->Notify = data;
  invite->Timer = GameTimerMgr::Instance().CreateUnscaleOnceTimer(
      Format("{0} invited", role), static_cast<float>(RespondTime()),
      GameTimerAction::Fn(this, [this, role] { RemoveInviteData(role); }));
  m_inviteDatas[role] = invite;
  GameEvent::Get<ITeamLogic>().OnInviteInfoChange();
  GameEvent::Get<ITeamUI>().ShowInviteFromOthersUI(false, false);
}
void TeamSys::RemoveInviteData(uint64_t roleId) {
  if (m_inviteDatas.Remove(roleId)) GameEvent::Get<ITeamLogic>().OnInviteInfoChange();
  if (m_inviteDatas.Empty()) GameEvent::Get<ITeamUI>().CloseInviteFromOthersUI();
}
bool TeamSys::NotAcceptInvite() { return SavedSetting(SystemSaveData::teamInvite) == 1; }

// --- to others

const TeamSys::Invites& TeamSys::GetCanInvitePlayerListByType(net::InvitePlayerType type) const {
  static const Invites kNone;
  const Invites* list = m_canInvitePlayerList.Find(static_cast<int32_t>(type));
  return list ? *list : kNone;
}
// A player who was invited a moment ago keeps the time until he can be invited again.
void TeamSys::UpdateCanInvitePlayerList(const List<Ref<net::CSOneFriendData>>& players,
                                        net::InvitePlayerType type) {
  Invites& list = m_canInvitePlayerList[static_cast<int32_t>(type)];
  const Invites before = std::exchange(list, {});
  for (const auto& player : players) {
    const uint64_t role = player->RoleBaseData->RoleID;
    const auto known = std::ranges::find_if(before, [=](const auto& each) { return each->RoleId == role; });
    auto invite = known != before.end() ? *known : MakeRef<TeamInviteData>();
    invite->FriendData = MakeRef<ContactsData>(*player, type);
    invite->RoleId = role;
    list.push_back(invite);
  }
}
List<Ref<net::CSInviteFriendEntry>> TeamSys::GetCurOneClickInviteEntryList() const {
  List<Ref<net::CSInviteFriendEntry>> all;
  for (const auto& [type, list] : m_canInvitePlayerList) {
    for (const auto& invite : list) {
      auto entry = MakeRef<net::CSInviteFriendEntry>();
      entry->RoleID = invite->RoleId;
      entry->Uin = invite->FriendData->Role->Uin;
      all.push_back(entry);
    }
  }
  return all;
}

static void LetRest(TeamInviteData& player) {
  GameTimerMgr::Instance().DestroyTimer(player.Timer);
  player.CdTime = TimeUtil::GetServerSeconds() + RespondTime();
  player.Timer = GameTimerMgr::Instance().CreateUnscaleOnceTimer(Format("{0} invite", player.RoleId),
                                                                 static_cast<float>(RespondTime()),
                                                                 GameTimerAction::Fn(&player, [&player] {
                                                                   player.CdTime = 0;
                                                                   TellLists();
                                                                 }));
}
void TeamSys::HandleInviteFriendBattleRes(const List<Ref<net::CSInviteFriendEntry>>& invited,
                                          std::optional<net::InvitePlayerType> type) {
  for (const auto& [listType, list] : m_canInvitePlayerList) {
    if (type && listType != static_cast<int32_t>(*type)) continue;
    for (const auto& player : list) {
      if (std::ranges::any_of(invited, [&](const auto& entry) { return entry->RoleID == player->RoleId; }))
        LetRest(*player);
    }
  }
  if (!type) {
    OneClickInvite.Start(RespondTime());
    GameEvent::Get<ITeamUI>().UpdateTeamPlayerInfo();
  }
  TellLists();
}
