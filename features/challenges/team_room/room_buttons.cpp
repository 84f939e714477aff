#include "features/challenges/team_room/room_buttons.h"

#include <algorithm>

#include "features/challenges/team_room/teamwork_base_ui.h"
#include "game/chat/chat_sys.h"
#include "game/event/IChatUI.h"
#include "game/event/game_event.h"
#include "game/text/text_config_mgr.h"
#include "proto/team_room.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr auto kRecruits = static_cast<int32_t>(net::CS_CHAT_TYPE::CS_CHAT_RECRUIT);
constexpr auto kTeam = static_cast<int32_t>(net::CS_CHAT_TYPE::CS_CHAT_TEAM);
ChatSys& Chat() { return ChatSys::Instance(); }

// Whether the team's chat has something to read. Messages that only tell who comes and goes don't count.
bool HasNews() {
  int32_t unread = Chat().UnReadCount(ChatSys::UnReadKey(kTeam, 0));
  const ChatList& all = Chat().GetChatData(kTeam);
  for (auto each = all.rbegin(); each != all.rend() && unread > 0; ++each) {
    if ((*each)->isSender) continue;
    if (!(*each)->showAsSys) return true;
    --unread;
  }
  return false;
}
}  // namespace

// --- the chat

void TeamworkChatInfoBlock::RegisterEvent() {
  AddUIEvent<&TeamworkChatInfoBlock::Refresh>(IChatUI_Event::AddChatDetailMsg);  // also when all are forgotten
  AddUIEvent<&TeamworkChatInfoBlock::Refresh>(IChatUI_Event::OnRecruitChatUpdate);
}
// Shows the last messages, the newest at the end.
void TeamworkChatInfoBlock::Refresh() {
  constexpr size_t kLines = 3;
  ChatList all = Chat().GetChatData(kRecruits);
  for (const auto& each : Chat().GetChatData(kTeam)) all.push_back(each);
  std::ranges::stable_sort(all, {}, [](const auto& each) { return each->Message->Time; });
  if (all.size() > kLines) all.erase(all.begin(), all.end() - kLines);
  m_goEmpty->SetActive(all.empty());
  ShowAll(m_lines, all, m_tfChannal, m_itemChannal, [&](auto& item, auto& each) { item.Init(*each); });
  m_tfRedPoint->SetActive(HasNews() && !UISys::Mgr().GetUIWindowByType("ChatUI"));
}
void TeamworkChatInfoBlock::OnClick(Handle<TeamworkChatInfoBlock>) {
  auto shown = MakeRef<ChatShowData>();
  shown->chatType = static_cast<uint32_t>(Team().IsCurRoomHasOtherPlayers() ? kTeam : kRecruits);
  GameEvent::Get<IChatUI>().SeletChatTbale(shown);
  m_tfRedPoint->SetActive(false);
}

// --- the buttons

TeamworkBaseUI& TeamworkBtnWidget::Room() const { return static_cast<TeamworkBaseUI&>(*Parent()); }

void TeamworkBtnWidget::Refresh(const List<Ref<IBattleStartCostParam>>& costs) {
  constexpr int32_t kNobodyYet = 21001278, kNotReadyYet = 21001277, kIsReady = 21001275, kGetReady = 21001276;
  TeamSys& team = Team();
  const TeamSys::Player other = team.GetOther();
  const bool isCaptain = team.CheckCurPlayerIsCaptain(), canStart = other && other->IsBattlePrepare != 0;
  m_goCaptainBtnGroup->SetActive(isCaptain);
  m_goTeammaterBtnGroup->SetActive(!isCaptain);
  m_goCantStart->SetActive(!canStart);
  m_textTxtCantStart->SetText(G::R(other ? kNotReadyYet : kNobodyYet));
  // The buttons stay gray until the battle can begin; a tap tells why it can't.
  UICommonCfg::SetBtnGrayFormat(m_btnChallenge->GetNode(), !canStart, CommonButtonColor::ORANGE);
  UICommonCfg::SetBtnGrayFormat(m_btnTmPrepare->GetNode(), team.IsPrepareToStart, CommonButtonColor::YELLOW);
  m_textPrepare->SetText(G::R(team.IsPrepareToStart ? kIsReady : kGetReady));
  m_hlayCostInfo->SetActive(canStart && !costs.empty());
  m_hlayTmCostInfo->SetActive(team.IsPrepareToStart && !costs.empty());
  ShowCosts(costs, isCaptain);
}
void TeamworkBtnWidget::ShowCosts(const List<Ref<IBattleStartCostParam>>& costs, bool isCaptain) {
  const Handle<Node> row = (isCaptain ? m_hlayCostInfo : m_hlayTmCostInfo)->GetNode();
  if (!m_costItems.empty() && m_costItems[0]->m_go->Parent() != row.Get()) RemoveUnuseItem(m_costItems, 0);
  ShowAll(m_costItems, costs, row, m_itemCostItem, [&](auto& item, auto& cost) {
    item.Show(cost->CheckConditionIsSame(isCaptain));
    item.Show(cost->What);
  });
}

void TeamworkBtnWidget::OnClickDisbandBtn() { Room().DisbandRoom(); }
void TeamworkBtnWidget::OnClickChallengeBtn() { Room().StartChallenge(); }
void TeamworkBtnWidget::OnClickChangePlanBtn() { Room().ChangePlan(); }
void TeamworkBtnWidget::OnClickTmGetOutBtn() { Room().LeaveRoom(); }
void TeamworkBtnWidget::OnClickTmPrepareBtn() { Room().Prepare(); }
void TeamworkBtnWidget::OnClickTmChgPlanBtn() { Room().ChangePlan(); }
