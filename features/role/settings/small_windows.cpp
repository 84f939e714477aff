// A new name, a gift code, and what the player wants to tell the makers.
#include "client/login/input_role_name_ui.h"
#include "client/login/login_share_data.h"
#include "core/package/base_config_info.h"
#include "core/service/upcalls.h"
#include "features/role/settings/person_setting_data.h"
#include "features/role/settings/settings_windows.h"
#include "game/event/ICommUI.h"
#include "game/event/ILoginUI.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/typed_text.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
// The value is read from the configuration on every call and handed out as a plain signed number,
// so callers cast it to the type they need.
int32_t Param(ResDef::FuncIdDef id) { return ParamConfigMgr::Instance().GetIntParam(id); }
void ShowClubButton(bool isShown) { GameEvent::Get<IRoleStyleSettingUI>().ShowGameClubButton(isShown); }

// Both arguments are ids of parameters, not values: the first leads to the kind of currency, the
// second to the amount. Swapping them would still compile, since both have the same type.
bool CanPay(ResDef::FuncIdDef type, ResDef::FuncIdDef amount) {
  return ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(Param(type)),
                                          static_cast<uint32_t>(Param(amount)), true);
}
}  // namespace

// --- name and body

void ChangePlayerInfoUI::RegisterEvent() {
  // OnClickRandomBtn only sends a request and leaves the input alone; a new name is taken up by
  // OnRandomName when this event comes.
  AddUIEvent<&ChangePlayerInfoUI::OnRandomName>(ILoginUI_Event::UpdateRandomName);
}
// Hides the club button for as long as the window lives; OnDestroy is the counterpart that shows
// it again, so the two must stay paired.
void ChangePlayerInfoUI::OnCreate() {
  constexpr int32_t kOpens = 1000;
  Upcall<IUiUpcalls>().PlaySound(kOpens);
  ShowClubButton(false);
  if (CurPlayer()) {
    m_selectSex = CurPlayer()->BodyType;
    m_inputNode->SetText(CurPlayer()->roleName);
  }
  LetHostCheck(*m_inputNode);
  ShowBody();
  ShowPrice();

  // A red point on the main screen leads to this window until the player has opened it once.
  auto& seen = Saved<CommAccountSaveData>();
  // Everything below runs only until the flag is set, so steps needed at each opening belong above
  // this return.
  if (seen.IsCheckPersonSetting >= 1) return;
  seen.IsCheckPersonSetting = 1;
  // The flag is set and saved before the notice goes out, so a listener that reads it during the
  // call already finds it set.
  seen.Save();
  GameEvent::Get<IRoleStyleSettingUI>().HandleNotifySettingInfo();
}
void ChangePlayerInfoUI::OnDestroy() { ShowClubButton(true); }

// Switching a toggle off doesn't change the choice, but ShowBody still runs and puts the toggle
// back. With male chosen, Choose(false, male) keeps m_selectSex and turns the male toggle on
// again, so the window is never left without a choice.
void ChangePlayerInfoUI::Choose(bool isOn, RoleBodyType body) {
  if (isOn) m_selectSex = body;
  ShowBody();
}
void ChangePlayerInfoUI::ShowBody() {
  m_toggleMale->SetIsOnSilently(m_selectSex == RoleBodyType::ROLE_BODY_MALE);
  m_toggleFemale->SetIsOnSilently(m_selectSex == RoleBodyType::ROLE_BODY_FEMALE);
}
void ChangePlayerInfoUI::ShowPrice() {
  // A count of 0 means that the change is free: the free label then replaces the cost. The cost is
  // filled in either way, only hidden.
  const bool isFree = PersonSettingDataMgr::Instance().ChangePlayerInfoCnt == 0;
  UISpriteHelper::SetSprite(m_btnChangeInfo->GetNode()->Get<Image>(), isFree ? "btn_green" : "btn_gold");
  m_textDisplay->SetActive(isFree);
  m_goCost->SetActive(!isFree);
  m_textCost->SetText(std::to_string(Param(FuncIdDef::ChangeNameMoney)));
  const auto money = static_cast<ResDef::CurrencyType>(Param(FuncIdDef::ChangeNameMoneyType));
  UISpriteHelper::SetSprite(m_imgCost, UICommonCfg::GetCurrencyIconName(money));
}

void ChangePlayerInfoUI::OnClickRandomBtn() {
  const LocalAreaType area = BaseConfigInfo::LocalAreaType;
  // For JP and VN the button does nothing. Elsewhere the request carries the body chosen in the
  // window, saved or not.
  if (area != LocalAreaType::JP && area != LocalAreaType::VN)
    LoginShareData::Instance().ReqRandomName(m_selectSex);
}
// The window closes in any case; a tip says what was wrong.
void ChangePlayerInfoUI::OnClickChangeInfoBtn() {
  constexpr int32_t kNotToday = 20170025;
  const PersonSettingDataMgr& changes = PersonSettingDataMgr::Instance();
  // Copied before Close, so the checks below work on a string of their own and not on the input's
  // text.
  const std::string name = m_inputNode->GetText();
  Close();
  if (!InputRoleNameUI::CheckRoleName(name, true)) return;
  if (!changes.CheckCanChangePlayerInfo()) return ShowTip(kNotToday);
  // The first change of name costs nothing: with a count of 0 the test stops before CanPay.
  if (changes.ChangeNameCnt != 0 && !CanPay(FuncIdDef::ChangeNameMoneyType, FuncIdDef::ChangeNameMoney)) return;
  if (changes.ChangeBodyTypeCnt != 0 &&
      !CanPay(FuncIdDef::ChangeBodyTypeMoneyType, FuncIdDef::ChangeBodyTypeMoney))
    return;
  // Name and body travel together, even when only one of them differs from what the player has.
  PersonSettingNetMgr::Instance().ChangeRoleNameAndSexReq(name, static_cast<uint8_t>(m_selectSex));
}

// --- gift codes

void ExChangeGiftUI::OnCreate() {
  ShowClubButton(false);
  // Enter takes the same path as the button, with the same checks.
  m_inputNode->OnEnter.Add<&ExChangeGiftUI::OnClickExchangeBtn>(this);
}
void ExChangeGiftUI::OnDestroy() { ShowClubButton(true); }

void ExChangeGiftUI::OnClickExchangeBtn() {
  constexpr int32_t kNoCode = 20170003, kTooLong = 20170007;
  // The length is counted in bytes, not characters: a code of 29 bytes is sent, one of 30 gets the
  // tip.
  constexpr size_t kMost = 29;
  const std::string& code = m_inputNode->GetText();
  if (code.empty()) return ShowTip(kNoCode);
  if (code.size() > kMost) return ShowTip(kTooLong);
  PersonSettingNetMgr::Instance().ExchangeGiftReq(code);
}

// --- feedback

void FeedBackUI::OnClickSendBtn() {
  constexpr int32_t kNothing = 20170010, kWait = 20010147;
  const std::string& text = m_inputField->GetText();
  if (text.empty()) return ShowTip(kNothing);
  const int32_t wait = TimeUtil::GetCanFeedBackCoolTime();
  // Only a negative wait lets the text through. At 0 the player still gets the tip, with 0 as its
  // number.
  if (wait >= 0) return ShowTip(kWait, wait);
  PersonSettingNetMgr::Instance().SendReflectionReq(text);
}

void InGame_player_settings() {
  RegisterWindows<PersonSettingUI, ChangePlayerInfoUI, ExChangeGiftUI, FeedBackUI>();
  AddSystem<PersonSettingDataMgr>();
  AddModule<PersonSettingNetMgr>();
}
