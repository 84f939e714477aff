// Friends and strangers to play with, and one who invites the player himself.
#include "features/challenges/team_invites/invites.h"
#include "features/challenges/team_invites/match.h"
#include "features/challenges/team_invites/open_invitations.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/team/team_sys.h"
#include "program/window_samples.h"
#include "proto/friend.h"
#include "proto/level.h"
#include "proto/match.h"
#include "proto/matchmaking.h"
#include "proto/role.h"
#include "proto/team_room.h"

namespace {
constexpr struct {
  uint64_t Role;
  const char* Name;
  uint8_t Sex;
  uint32_t Level, Fight, Stamina;
  bool IsOnline;
} kPlayers[] = {{15002, "Moss", 1, 18, 45200, 60, true},
                {15001, "向日葵妈妈", 2, 32, 128000, 1, true},
                {15006, "Clover", 2, 24, 61000, 80, false}};

void Fill(net::CSRoleBaseShowData& role, size_t i) {
  const auto& player = kPlayers[i];
  role.RoleID = player.Role;
  role.RoleName = player.Name;
  role.Sex = role.HeadSex = player.Sex;
  role.Level = player.Level;
  role.FightVal = player.Fight;
  role.Stma = player.Stamina;
  role.Head = static_cast<uint16_t>(1001 + i);
  role.ClothID = static_cast<uint32_t>(1 + i);
}
int32_t Chapter() { return Team().CurSelectCpInfo().ChapterID; }

bool ShowInvites(SamplePlayer&) {
  List<Ref<net::CSOneFriendData>> players;
  for (size_t i = 0; i < std::size(kPlayers); ++i) {
    players.push_back(MakeRef<net::CSOneFriendData>());
    players.back()->IsOnline = kPlayers[i].IsOnline;
    Fill(*players.back()->RoleBaseData, i);
  }
  Team().UpdateCanInvitePlayerList(players, net::InvitePlayerType::FRIEND_TYPE);
  GameEvent::Get<ITeamUI>().ShowTeamInviteInfoUI(Chapter(), 1);
  return true;
}
bool ShowInvitation(SamplePlayer& player, bool isOpened) {
  for (size_t i = 0; i < 2; ++i) {
    auto invite = MakeRef<net::CSNotifyInviteBattle>();
    Fill(*invite->InviteRoleBaseData, i);
    invite->Chapter->ChapterID = Chapter();
    if (!player.Hear(invite)) return false;
  }
  return !isOpened || OpenInvitations(player);
}
bool FindNobody(SamplePlayer& player) {
  return player.Show<TeamMatchUI>([](auto& window) { window.InitError(1, "没有找到合适的伙伴"); });
}
bool FindPartner(SamplePlayer& player) {
  auto found = MakeRef<net::CSNotifyMatchSucc>();
  found->TeamData->PlayerCount = 2;
  for (size_t i = 0; i < 2; ++i) Fill(*found->TeamData->PlayerData[i]->PlayerData->RoleBaseShowData, i);
  return player.Show<TeamMatchSuccessUI>([&](auto& window) { window.InitUI(found); });
}

const WindowSample kSamples[] = {
    {"InviteFriendUI", &ShowInvites},
    {"MainInviteTipUI", [](SamplePlayer& player) { return ShowInvitation(player, false); }},
    {"MainInviteTipUI/list", [](SamplePlayer& player) { return ShowInvitation(player, true); }},
    {"TeamMatchUI",
     [](SamplePlayer& player) { return player.Show<TeamMatchUI>([](auto& window) { window.InitUI(1); }); }},
    {"TeamMatchUI/nobody", &FindNobody},
    {"TeamMatchSuccessUI", &FindPartner},
};
}  // namespace
