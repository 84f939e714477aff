/*
 * Fills the window in which the player picks a game server. Both tabs build their rows through
 * ShowRow, which marks the world selected in WorldDir() and binds a tap to OnPick. OnPick writes
 * the new choice back to WorldDir(), runs the action if there is one, and closes the window. When
 * the directory is loaded again, the tab on show is rebuilt from it.
 */
#include "client/login/server_selector_ui.h"

#include <algorithm>

#include "core/service/vq_event_log_report.h"
#include "engine/ui/arrange.h"
#include "engine/ui/scroll_view.h"
#include "game/data/data_center_sys.h"
#include "game/event/ILoginUI.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/save/save_records.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"

void SvrSelectItem::UpdateUI(const WorldInfo& server) {
  m_textSvrName->SetText(server.name);
  UISpriteHelper::SetSprite(m_imgSvrState, server.StateIconName());
  // The level is shown only where the account has login info for this world; otherwise the pointer
  // is empty.
  Ptr<const AccoundLoginInfo> role = WorldDir().GetAccoundSvrLoginInfo(server.world_id);
  m_rectLevelLayout->SetActive(static_cast<bool>(role));
  if (role) m_textHeroLv->SetText(NumberText(role->m_playerLevel));
}

void SvrSelectItem::SetState(bool selected) {
  m_goSelectNode->SetActive(selected);
  m_goNoSelectNode->SetActive(!selected);
}

void SvrSelectTab::UpdateUI(int32_t beginIdx, int32_t endIdx) {
  std::string label = G::R(20020010, NumberText(beginIdx), NumberText(endIdx));
  m_textSelect->SetText(label);
  m_textNoSelect->SetText(label);
}

void SvrSelectTab::SetState(bool selected) {
  m_goSelectNode->SetActive(selected);
  m_goNoSelectNode->SetActive(!selected);
}

void ServerSelectorUI::Init(Delegate<void()> action) {
  // An empty delegate leaves an action given earlier in place.
  if (action) m_action = std::move(action);
}

void ServerSelectorUI::RegisterEvent() {
  AddUIEvent<&ServerSelectorUI::Refresh>(ILoginUI_Event::OnLoadDirSuccess);
}

void ServerSelectorUI::OnCreate() {
  m_textNormalTips->SetText(G::R(20020008));
  m_textHotTips->SetText(G::R(20020009));
  m_textStopTips->SetText(G::R(20020006));
  SwitchTab(true);
  VqEventLogReport::StartSelectServer(DataCenterSys::Instance().AccountUin());
  // Hidden as long as this window lives; OnDestroy shows the button again.
  GameEvent::Get<IRoleStyleSettingUI>().ShowGameClubButton(false);
}

void ServerSelectorUI::OnDestroy() { GameEvent::Get<IRoleStyleSettingUI>().ShowGameClubButton(true); }

// The chosen tab belongs to the sheet below, so it covers the line between them.
static void ShowTab(const Button& tab, bool isChosen) {
  constexpr float kLine = 3;
  Node& node = *tab.GetNode();
  node.Get<Image>()->SetSprite(isChosen ? "tab_on" : "tab");
  node.GetRect()->Anchored.y = isChosen ? 0 : kLine;
}

void ServerSelectorUI::SwitchTab(bool all) {
  // Kept for Refresh, so that a reload of the directory doesn't move the player to the other tab.
  m_showsAll = all;
  ShowTab(*m_btnAllSvr, all);
  ShowTab(*m_btnRecommendSvr, !all);
  FindChild("Panel/AllSvrNode")->SetActive(all);
  FindChild("Panel/RecommendSvrNode")->SetActive(!all);
  all ? ShowAreas() : ShowRecommended();
}

void ServerSelectorUI::ShowRecommended() {
  List<WorldInfo> servers = WorldDir().GetAllHaveRoleDataSvrInfo();
  // The general recommendations appear only when the account has no role on any server.
  if (servers.empty()) servers = WorldDir().GetAllRecommendSvrInfo();
  AdjustIconNum(m_recommendSvrItems, servers.Count(), m_rectReSvrList, m_itemReSvr);
  for (int32_t i = 0; i < servers.Count(); ++i) ShowRow(m_recommendSvrItems, i, servers[i]);
}

void ServerSelectorUI::ShowAreas() {
  List<ServerAreaData> areas = WorldDir().GetServerAreaList();
  int32_t span = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::SelectSvrGroupSpan);
  AdjustIconNum(m_svrSelectTabItems, areas.Count(), m_rectRootLeft, m_itemLeftBtn);
  // Stays at the first tab when the selected world is in none of the areas.
  int32_t chosen = 0;
  for (int32_t i = 0; i < areas.Count(); ++i) {
    SvrSelectTab& tab = *m_svrSelectTabItems[i];
    tab.AreaIdx = areas[i].m_areaIdx;
    // The label follows from the tab's position, not from the worlds in the area: with a span of
    // 10 the second tab (i = 1) reads 11 to 20.
    tab.UpdateUI(i * span + 1, (i + 1) * span);
    tab.BindClickEvent<&ServerSelectorUI::OnClickTab>(this);
    if (areas[i].IsWorldInArea(WorldDir().SelectWorldId())) chosen = i;
  }
  // Without areas there is no element to index or scroll to, but the rows must still be brought up
  // to date.
  if (areas.empty()) return ShowArea(0);
  ShowArea(areas[chosen].m_areaIdx);
  ScrollTo(*m_scrollLeft, *m_svrSelectTabItems[chosen]->m_go);
}

void ServerSelectorUI::ShowArea(int32_t areaIdx) {
  for (Handle<SvrSelectTab> tab : m_svrSelectTabItems) tab->SetState(tab->AreaIdx == areaIdx);
  Ptr<const ServerAreaData> area = WorldDir().GetSvrAreaData(areaIdx);
  // An unknown area gives an empty list, and so no rows.
  List<WorldInfo> servers = area ? area->m_listServer : List<WorldInfo>();
  std::stable_sort(servers.begin(), servers.end(),
                   [](const WorldInfo& a, const WorldInfo& b) { return a.world_id < b.world_id; });
  AdjustIconNum(m_allSvrItems, servers.Count(), m_rectSvrList, m_itemSvr);
  // ShowRow gives -1 for every row but the selected one, so the maximum is its index: -1, 2, -1
  // gives 2. It stays -1 when the selected world is in another area, and the list isn't scrolled.
  int32_t selected = -1;
  for (int32_t i = 0; i < servers.Count(); ++i)
    selected = std::max(selected, ShowRow(m_allSvrItems, i, servers[i]));
  if (selected >= 0) ScrollTo(*m_scrollSvr, *m_allSvrItems[selected]->m_go);
}

int32_t ServerSelectorUI::ShowRow(const Rows& rows, int32_t index, const WorldInfo& server) {
  bool isSelected = server.world_id == WorldDir().SelectWorldId();
  rows[index]->UpdateUI(server);
  rows[index]->SetState(isSelected);
  // The world id travels with the row; OnPick reads it back as the first parameter, with the same
  // type.
  rows[index]->BindClickEvent<&ServerSelectorUI::OnPick>(this, server.world_id);
  return isSelected ? index : -1;
}

void ServerSelectorUI::OnPick(Handle<SvrSelectItem> row) {
  int32_t worldId = row->EventParam1<int32_t>();
  // Comes before the action, which can then already ask WorldDir() for the new world.
  WorldDir().SetSelectWorldId(worldId);
  if (m_action) {
    auto& record = Saved<LoginSaveData>();
    record.m_switchLoginSvrId = worldId;
    record.Save();
    m_action();
  }
  Close();
}

// Scrolls the list until the row is at its upper edge, if there is enough below it.
void ServerSelectorUI::ScrollTo(ScrollView& list, const Node& row) {
  constexpr int kUpwards = 1;
  // The sizes and edges below are read from the finished layout, so it has to be done now.
  PlaceNow(*m_go);
  const float all = list.Content->Size().y;
  const float above = all - LowEdge(*row.GetRect(), kUpwards, all) - row.Size().y;
  const float hidden = all - list.Content->Parent()->Size().y;
  // Position 1 is the top and 0 the bottom. With 1000 in all, 400 visible and 300 above the row,
  // 600 are hidden and the position is 0.5. With 900 above, the cap at 1 stops at the bottom. A
  // list that fits is left alone.
  if (hidden > 0) list.SetNormalizedPosition({0, 1 - std::min(above / hidden, 1.0f)});
}
