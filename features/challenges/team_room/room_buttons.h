// The buttons at the foot of a room, with what the battle costs, and the chat below them.
#pragma once

#include "features/challenges/team_room/battle_start_cost.h"
#include "features/challenges/team_room/team_room_ui.h"
#include "game/chat/chat_data.h"
#include "ui/item/cost_item.h"
#include "ui/window/ui_event_item.h"

class TeamworkBaseUI;

struct TeamworkChatInfoChannelItem
    : Bound<TeamworkChatInfoChannelItem, TeamworkChatInfoChannelItemView, UIWindowWidget> {
  void Init(const ChatData& message) { m_richTextMsg->SetText(message.InOneLine()); }
};

// The last messages of the team and of those who look for one. A tap opens the chat there.
struct TeamworkChatInfoBlock
    : Bound<TeamworkChatInfoBlock, TeamworkChatInfoBlockView, UIEventItem<TeamworkChatInfoBlock>> {
  void BindMemberProperty() override { BindClickEvent<&TeamworkChatInfoBlock::OnClick>(this); }
  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }

 private:
  void Refresh();
  void OnClick(Handle<TeamworkChatInfoBlock>);

  std::vector<Handle<TeamworkChatInfoChannelItem>> m_lines;
};

struct TeamworkBtnWidget : Bound<TeamworkBtnWidget, TeamworkBtnWidgetView, UIWindowWidget> {
  void BindMemberProperty() override { CreateWidget<TeamworkChatInfoBlock>(m_itemChatBlock); }
  void Refresh(const List<Ref<IBattleStartCostParam>>& costs);

  void OnClickDisbandBtn();
  void OnClickChallengeBtn();
  void OnClickChangePlanBtn();
  void OnClickTmGetOutBtn();
  void OnClickTmPrepareBtn();
  void OnClickTmChgPlanBtn();

 private:
  TeamworkBaseUI& Room() const;
  void ShowCosts(const List<Ref<IBattleStartCostParam>>& costs, bool isCaptain);

  std::vector<Handle<CostItem>> m_costItems;
};
