#include <algorithm>

#include "config/rows/player_level.h"
#include "features/events/celebrations/windows.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/red_point/red_points.h"
#include "game/text/tips.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/celebration_config.h"
#include "ui/currency/currency_display_block.h"
#include "ui/look/ui_sprite_helper.h"

std::string PageName(const ActivityTab& tab) {
  if (const auto theme = WelfareData().GetNowQingDianActTypeCfg()) {
    for (const auto& told : WelfareData().GetQingDianActCfgsByQingDianType(theme->Type)) {
      if (static_cast<ResDef::ActivityType>(told->ActivityType) != tab.Activity) continue;
      if (!told->Name.empty()) return told->Name;
      break;
    }
  }
  const auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(tab.Function));
  return row ? row->FuncNameID : "";
}

void CelebrationPages::RegisterEvent() { AddUIEvent<&CelebrationPages::ShowSky>(*m_celebration.Changed); }
void CelebrationPages::OnCreate() {
  SetFit(m_rectContent, true, 0, true);
  ShowSky();
  CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency)
      ->SetShowType(ResDef::CurrencyType::CURRENCY_GOLD, ResDef::CurrencyType::CURRENCY_DIAMOND);
  m_pages = MakeRef<ActivityTabs>(m_rectTabContent, m_tfActivityPageNode, this);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&CelebrationPages::OnSwitch>(this));
  m_pages->Make(m_celebration.Tabs, m_itemTab, ActivityTabs::Unnamed::EndTabs);
  for (const ActivityTab& tab : m_celebration.Tabs) {
    const Handle<SwitchTabItem> made = m_pages->HasPage(tab.Page) ? m_pages->GetTabById(tab.Page) : nullptr;
    if (!made) continue;
    made->UpdateTabName(PageName(tab), false);
    ShowRedPoint(made->FindChild("m_goRedNote"), tab.Function);
  }
}
// Shows the sky of the scene from which the player comes.
void CelebrationPages::ShowSky() {
  if (const auto theme = m_celebration.Theme()) UISpriteHelper::SetSprite(m_imgTopBg, theme->Background);
}
void CelebrationPages::OnAsked(const std::vector<int32_t>& numbers) {
  if (!m_pages->ShowPage(numbers.empty() ? 0 : numbers.front())) ShowTip(kNothingOn);
}
void CelebrationPages::OnSwitch(int32_t, int32_t page) {
  const auto tab = std::find_if(m_celebration.Tabs.begin(), m_celebration.Tabs.end(),
                                [=](const ActivityTab& each) { return each.Page == page; });
  m_textTitle->SetText(PageName(*tab));
}
