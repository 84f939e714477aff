#include "features/events/sign_in/new_player_login.h"

#include "config/rows/activity.h"
#include "config/rows/plant.h"
#include "game/event/IPlantUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/login_act_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "game/up_pool/up_pool_net_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/login_activity.h"
#include "ui/model/show_figure.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/style/ui_common_cfg.h"

namespace {
constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_SEVEN_LOGIN;
constexpr size_t kDays = 7;

net::LoginActSignStatus StateOf(int32_t day) {
  return static_cast<net::LoginActSignStatus>(WelfareData().GetSevenDayloginStatu(day));
}
void TapCard(int32_t day) {
  constexpr int32_t kTaken = 21001179;
  if (StateOf(day) == net::LoginActSignStatus::LOGIN_ACT_HAD_RECV_STATUS) ShowTip(kTaken);
}
}  // namespace

void NewPlayerLoginUI::BindMemberProperty() {
  for (size_t i = 0; i + 1 < kDays; ++i) {
    m_days.push_back(CreateWidgetByPrefab<ClaimRow>(Handle<Node>(m_itemDay),
                                                    i < kDays / 2 ? m_rectTopAwardNode : m_rectBottomAwardNode));
  }
  m_days.push_back(CreateWidget<ClaimRow>(Handle<Node>(m_itemLastDay)));
}
void NewPlayerLoginUI::RegisterEvent() {
  AddUIEvent<&NewPlayerLoginUI::Refresh>(IWelfareUI_Event::NewPlayerLoginConfigUpdate);
  AddUIEvent<&NewPlayerLoginUI::Refresh>(IWelfareUI_Event::NewPlayerLoginDataUpdate);
}
void NewPlayerLoginUI::OnCreate() {
  Refresh();
  ShowPlant();
}

void NewPlayerLoginUI::Refresh() {
  const auto& config = WelfareData().SevenDayLoginActCfg;
  if (!config) return;
  const auto days = Entries(config->LoginActList, config->LoginActCnt);
  for (size_t i = 0; i < kDays; ++i) {
    m_days[i]->Show(i < days.size());
    if (i < days.size()) ShowDay(*m_days[i], *days[i], i + 1 == kDays);
  }
}
void NewPlayerLoginUI::ShowDay(ClaimRow& card, const net::CSLoginActCfgEntry& day, bool isLast) {
  constexpr int32_t kClaim = 20110003, kDay = 20270001;
  const net::LoginActSignStatus state = StateOf(day.LoginDay);
  const bool canClaim = state == net::LoginActSignStatus::LOGIN_ACT_CAN_RECV_STATUS;
  card.OnClaim = Delegate<void()>::Fn(
      &card, [number = day.LoginDay] { UpPoolNetMgr::Instance().LoginActSignReq(kActivity, number); });
  card.BindClickEvent(ClaimRow::Click::Fn(&card, [number = day.LoginDay](Handle<ClaimRow>) { TapCard(number); }));
  card.Show({.Is = canClaim                                                      ? ClaimData::CanClaim
                   : state == net::LoginActSignStatus::LOGIN_ACT_HAD_RECV_STATUS ? ClaimData::Claimed
                                                                                 : ClaimData::Locked,
             .Title = canClaim ? G::R(kClaim) : G::R(kDay, UICommonCfg::GetInt2Chinese(day.LoginDay)),
             .Rewards = day.LoginBootyList,
             .GlowsReady = true,
             .MarksTaken = isLast,  // only the last day has room for a mark
             .TitleColors = {.Fill = !isLast    ? kNoColor
                                     : canClaim ? "74633d"_rgb
                                                : "4d6a35"_rgb}});
}

// Shows the plant as the player's data has it; without such data there is nothing to see.
void NewPlayerLoginUI::ShowPlant() {
  constexpr int32_t kShownPlant = 1;
  const auto shown = LoginActCfgMgr::Instance().GetLoginActParamCfg(kShownPlant);
  if (shown && CurPlayer())
    m_plant = CurPlayer()->PlantDataMgr->GetPlantData(static_cast<int32_t>(shown->FuncVal));
  m_btnRewardTips->SetActive(static_cast<bool>(m_plant));
  if (!m_plant) return;
  ShowFigure(*this, m_figure, m_tfModelNode, {.Model = static_cast<uint32_t>(m_plant->GetModelID())});
  m_textRewardName->SetText(m_plant->PlantCfg->Name);
  CreateWidgetByType<PlantAttrTypeItem>(m_tfPlantAttrIcon)
      ->ShowElement(static_cast<int32_t>(m_plant->PlantCfg->MagicType));
}
void NewPlayerLoginUI::OnClickRewardTipsBtn() {
  if (!m_plant) return;
  const IPlantUI& windows = GameEvent::Get<IPlantUI>();
  m_plant->IsNormal() ? windows.OnShowNormalDetailUI(m_plant) : windows.OnShowHybridDetailUI(m_plant);
}
