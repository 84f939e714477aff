#include "features/main/screen/role_info.h"

#include "base/number.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IFashionUI.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/heads/head_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/player_exp_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/player_head/player_head_item.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"

using Self = LevelPageRoleInfoUI;

void LevelPageRoleInfoUI::RegisterEvent() {
  using Actor = IActorLogicEvent_Event;
  AddUIEvent<&Self::UpdateUI>(Actor::OnMainPlayerNameChange);
  AddUIEvent<&Self::UpdateUI>(Actor::OnMainPlayerLevelChange);
  AddUIEvent<&Self::UpdateUI>(Actor::OnMainPlayerSignDataChange);
  AddUIEvent<&Self::UpdateUI>(Actor::OnMainPlayerSexDataChange);
  AddUIEvent<&Self::UpdateUI>(IRoleStyleSettingUI_Event::HeadInfoChange);
  AddUIEvent<&Self::UpdateExp>(Actor::OnMainPlayerExpChange);
  AddUIEvent<&Self::UpdateFight>(Actor::OnShowFigthChange);
  AddUIEvent<&Self::UpdateHead>(IRoleStyleSettingUI_Event::UpdateHeadInfo);
  RefreshOn<&Self::RefreshHeadPoint>(Actor::OnMainPlayerBagDataChange, Actor::OnMainPlayerCurrencyChange,
                                     IRoleStyleSettingUI_Event::HandleNotifySettingInfo);
  AddUIEvent<&Self::UpdateHead>(IFashionUI_Event::UpdateFashionData);
}

void LevelPageRoleInfoUI::OnCreate() {
  m_head = CreateWidgetByType<PlayerHeadItem>(m_tfHeadIcon);
  if (m_head) m_head->BinkAction(Delegate<void()>::Of<&Self::OnClickHead>(this));
  UpdateUI();
}

void LevelPageRoleInfoUI::UpdateUI() {
  const Ref<PlayerData>& player = CurPlayer();
  m_textPlayerName->SetText(player ? player->roleName : "");
  if (!player) return;
  m_textLv->SetText(G::R(21001065, player->Level()));
  UICommonCfg::SetSprite(m_imgSex, UICommonCfg::GetSexIcon(ToInt(player->BodyType)));
  UpdateExp();
  UpdateFight();
  UpdateHead();
}

void LevelPageRoleInfoUI::UpdateExp() {
  auto level =
      CurPlayer() ? PlayerExpConfigMgr::Instance().GetPlayerExpConfigSafely(CurPlayer()->Level()) : nullptr;
  if (!level) return;
  const auto exp = static_cast<float>(CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_EXP));
  m_sliderExp->SetValue(level->Exp > 0 ? exp / static_cast<float>(level->Exp) : 1);  // the last needs nothing more
}

void LevelPageRoleInfoUI::UpdateFight() {
  if (CurPlayer()) m_textFight->SetText(TextConfigMgr::Numdispose(CurPlayer()->FightVal));
}

void LevelPageRoleInfoUI::UpdateHead() {
  if (!m_head) return;
  m_head->SetSelfValue();
  m_head->ActiveSex(false);  // the sign of his sex stands beside his name
  RefreshSoon<&Self::RefreshHeadPoint>();
}

// Once the player has looked at his settings, the red point doesn't call him again, whatever else comes.
void LevelPageRoleInfoUI::RefreshHeadPoint() {
  if (m_head) m_head->SetRedPoint(!m_isRedViewedOnce && HeadDataMgr::Instance().CheckRoleHeadRedPoint());
}

void LevelPageRoleInfoUI::OnClickHead() {
  m_isRedViewedOnce = true;
  RefreshSoon<&Self::RefreshHeadPoint>();
  OpenWindow("PersonSettingUI");
}
